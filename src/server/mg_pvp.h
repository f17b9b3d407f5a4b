// The raid: every campaign level attacks another player's island. Without the island's server the opponent is made up, and has no garrison.
#pragma once
#include "data/formulas.h"

struct RaidUser {
  std::string name, country = "us";
  int avaId = 0, frameId = 0;
};
struct RaidIsland {
  int Id = 0;
  std::vector<TypeEnemy> typeEnemySpawn;
};

class MGPvP {
 public:
  static RaidUser GetMyData();
  static void findOpponent();  // before a raid

  inline static RaidUser currentUserAttack;
  inline static std::optional<RaidIsland> currentIslandAttack;  // none: an island without a garrison of its own
  inline static bool isRevenge = false;

  // What the last raid brought, and what the player had before.
  inline static int coinEarn = 0, gemEarn = 0, evoEarn = 0, lastGold = 0, lastGem = 0;
};
