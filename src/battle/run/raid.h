// The raid that each campaign level is: who is attacked, and what it brought. The battle and the win screen read it; the island fills it,
// and while there is none, the opponent is made up.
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

struct Raid {
  RaidUser currentUserAttack;
  std::optional<RaidIsland> currentIslandAttack;  // none: an island without a garrison of its own
  bool isRevenge = false;

  // What the last raid brought, and what the player had before.
  int coinEarn = 0, gemEarn = 0, evoEarn = 0, lastGold = 0, lastGem = 0, lastEvo = 0;
  int pointEarnToBuildHouse = 0, pointMinus = 0, shieldEarn = 0;
};
Raid& raid();

RaidUser myRaidUser();  // the player, as the other side sees him
RaidUser madeUpOpponent();
