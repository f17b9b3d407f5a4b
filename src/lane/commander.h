// The lane battle outside of a match: who is attacked, which matches were played, who stands where, and what the shop sells today.
#pragma once
#include "base/saved.h"
#include "base/singleton.h"
#include "engine/core/routine.h"
#include "lane/match_record.h"
#include "server/reply.h"

struct DataUserModeCommander {  // players, as opponents or as a ranking
  std::vector<DataUserInfor> data;
  int64_t time = 0;  // a ranking as it was then, in Unix milliseconds; 0: as it is

  bool check();
};

struct DataItemShopCM {
  std::string id;  // "2_0": the first of the third day
  GiftData item;
  int resAmount = 1;  // can be bought so often a day
  int price = 0;      // points that raids and lane battles bring

  GiftData given() const;  // gold grows as all that is given
};
struct DataItemShopCMInDay {
  std::vector<DataItemShopCM> data;
};

class DataMG_ModeCommander : public Singleton<DataMG_ModeCommander> {
 public:
  static bool IsUnlockModeCommander();  // from a campaign level on, for whoever has an account

  // --- the opponent
  enum class ERequestState { NOT_REQUEST, WAITING, ERROR, SUCCESS } requestState{};
  std::optional<DataUserInfor> userAttack;
  bool isHeard = true;                                // else there was no connection, and therefore nobody
  void GetUser();                                     // somebody near the player's rating
  void RequestAttackUser(const DataUserInfor& user);  // this one: a revenge
  void ResetRequestState();                           // forgets him, and ends a search
  static bool UserHasShield(const DataUserInfor& user);
  void AddUserCacheHasAttack(const DataUserInfor& user);

  // --- matches
  bool isPlayGame = true;       // false: a record is watched
  RecordDataMatchCM curRecord;  // that one, or the match that was just played
  void PlayMatch();             // against userAttack
  void OnWatchRecord(const RecordDataMatchCM& match);
  void EndRecord(RecordDataMatchCM match);         // a match was played: into the history, and to the other when he lost
  FileCacheRecordDataMatchCM history();            // the player's attacks of the last days
  FileCacheRecordDataMatchCM battleLog();          // those of others on him
  std::vector<RecordDataMatchCM> newBattleLog;     // that the player hasn't seen
  std::vector<RecordDataMatchCM> seeNewAttacks();  // now he does
  void requestBattleLog(std::function<void(bool isHeard)> done = {});
  void onStart() override;

  // Of the match that was begun last. Saved, and lost until it is won: closing the game saves nobody from a defeat.
  struct Result {
    Saved<bool> isWin{"result_cm_is_win", false};
    Saved<int> eloEnemy{"result_cm_elo_enemy", 0};
    Saved<bool> isNew{"result_cm_is_new", false};  // it hasn't changed the rating yet
  } result;

  // --- the ranking; the best first
  const DataUserModeCommander& ranking();
  // With the player where his rating puts him now. Place 101: not among them; 0: there is no ranking.
  std::vector<DataUserInfor> ranked(int& place);
  void requestRanking(std::function<void(bool isHeard)> done = {});
  Reply<DataUserModeCommander> requestRankingAt(int64_t time);
  inline static const Saved<int64_t> lastRanking{"last_time_get_rank_commander", 0};

  // --- the shop of the day
  static const std::vector<DataItemShopCM>& GetDataItemInShop();
  inline static const SavedEach<int> Consumption{"res_amount_item_in_shop_*", 0, travels};  // by item: bought today
  inline static const Saved<int> CountResetShopItem{"count_reset_shop_item_inday", 0, travels};
  static int PriceResetShopItem();  // gems
  static int MaxResetShopItem();    // a day
  static void ResetDataConsumption();

 private:
  Routine watchBattleLog();  // so that home can tell of it
  Routine watchSeasons();
  Routine search(std::optional<DataUserInfor> only);
  Running searching;
  DataUserModeCommander near;   // the player's rating
  int64_t timeStartAttack = 0;  // when userAttack was found
};

inline DataMG_ModeCommander& modeCommander() { return *DataMG_ModeCommander::Instance(); }
