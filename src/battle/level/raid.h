// The raid that each campaign level is: who is attacked, and what it brought. The battle and the win screen read it; the island fills it,
// and while there is none, the opponent is made up.
#pragma once
#include "data/formulas.h"
#include "engine/core/event.h"
#include "events/tank_pass.h"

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
  bool again = false;           // the level was passed on this difficulty before: it pays a twentieth
  int TotalGoldDrop = 0;        // that enemies leave behind in all
  std::string beatenBoss;       // the key of his name
  int bounty = 0;               // his part of the gold
  int stars = 0, newStars = 0;  // of the level, and how many of them this win brought

  // What the last raid brought, and what the player had before.
  int coinEarn = 0, gemEarn = 0, evoEarn = 0, lastGold = 0, lastGem = 0, lastEvo = 0;
  std::optional<tankPass::Progress> passBefore;  // none: it brought no points of the tank pass
  int pointEarnToBuildHouse = 0, pointMinus = 0, shieldEarn = 0;
};
Raid& raid();

inline Event<bool> onRaidOver;  // won? Before anything is paid

// What the island does around a battle. Without one, the opponent is made up and brings nothing but gold.
struct RaidSteps {
  std::function<void()> search;   // ends in a battle
  std::function<void()> another;  // as well, and not against whom it found before
  std::function<void()> again;    // after a defeat: mostly against the same one
  std::function<void()> begin;    // an opponent for a battle that no search led to
  std::function<void()> result;   // of a won one; it shows the win screen
  std::function<void()> goOn;     // from there
  std::function<void()> build;    // or at once
};
inline RaidSteps raidSteps;

RaidUser myRaidUser();  // the player, as the other side sees him
RaidUser madeUpOpponent();
