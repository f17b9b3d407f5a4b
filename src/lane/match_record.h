// A match of the lane battle, written down card by card: it can be watched again, and is sent to whom it was played against. The bytes are
// a head of 21, seven for each card, and both players as JSON. Others send them too, so each record is looked through before it counts.
#pragma once
#include "account/user_record.h"

struct ActionUserInGame {  // a card
  uint8_t idxUser = 0;
  uint32_t idxFrame = 0;  // the step of the match
  RewardType tanktype = RewardType::NONE;
  int dicMove = 1;  // 1 to the right, -1 to the left
};

struct RecordDataMatchCM {
  std::vector<uint8_t> data;  // all that is sent and kept

  // What it says.
  int randSeed = 0;
  int64_t timeStartGame = 0;  // Unix milliseconds; no two of a player are the same
  uint32_t endFrame = 0;
  int idxUserWin = 0;                     // 0 the attacker, 1 the defender
  bool isExitMap = false;                 // the attacker left
  std::vector<DataUserInfor> Users = {};  // in this order
  std::vector<ActionUserInGame> actions = {};

  void SaveByte();  // writes data from the rest
  bool check();     // and the other way round; false: no sense
};

struct FileCacheRecordDataMatchCM {
  std::string token;
  std::vector<std::string> records;       // as another server sends them: texts with a record's bytes
  std::vector<RecordDataMatchCM> record;  // the oldest first

  bool check();
  void AddRecord(const RecordDataMatchCM& match);            // keeps the newest, once there are too many
  void AddRecord(const FileCacheRecordDataMatchCM& others);  // those that are new
  bool hasDropped(const RecordDataMatchCM& match) const;     // it is older than those that were kept
  void UpdateCache(int64_t span);                            // without those that are older
};
