// Leads a side of the lane battle by a rule, to tell what deciding is worth there: docs/balance.md, "The lane battle".
#pragma once
#include "lane/match.h"

class LaneLeader {
 public:
  // answer: what beats the foremost enemy for the least mana, by a table of all duels, else the one behind him, once they have left the
  // first quarter of their road; when nothing beats any, the dearest, from seven tenths of a bar on. kinds: the same, by what the cards
  // show. tap: whatever lights up. cheapest, dearest, sturdiest: always that one of the rested cards. highest: whichever lights up of the
  // two that have come furthest in the player's garage.
  static bool knows(std::string_view way);
  std::string way;

  void lead(LevelDataModeCommander& match, int side);

  // How all duels end: what is left of the first one's health, or less than 0 of the other's.
  inline static std::map<std::pair<RewardType, RewardType>, float> duels;

 private:
  void answer(LevelDataModeCommander& match, int side);
  float against(const PlayerController& enemy, RewardType own) const;

  Random dice{1};
};
