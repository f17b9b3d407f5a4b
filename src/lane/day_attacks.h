// Each day somebody has attacked the player, server or not. The match is fought by a second process of the game, off screen and with a data
// folder of its own: clock, chance and battle exist once in a process.
#pragma once
#include "engine/core/event.h"
#include "engine/outside/process.h"
#include "lane/match_record.h"

class DayAttack {
 public:
  inline static std::string game;                              // the program; none: nobody attacks
  static constexpr const char* kPlayers = "lane-players.txt";  // who fights, for the other process: a record without cards

  inline static Event<> onFought;  // the battle log has something new

  bool begin(const DataUserInfor& attacker, const DataUserInfor& defender);  // false: it can't be, or another one isn't taken yet
  bool isFought();                                                           // or failed, or took too long
  // Waits until it is over. None: it failed, and nothing is lost but this attack.
  std::optional<RecordDataMatchCM> take(int64_t time);

 private:
  Process process;
  bool isBegun = false;
  double began = 0;
};
