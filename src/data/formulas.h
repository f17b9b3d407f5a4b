// Every number of the game that grows with a level is computed here: stats, prices, rewards, enemies and the layout of levels.
// The steps are in 32-bit floats and cut to whole numbers where they always were: balance and stored records depend on it.
#pragma once
#include "data/gift_data.h"
#include "data/tanks.h"

enum class TypeEnemy { SMALL, MEDIUM, BIG, BOSS, PLANE, AIRENEMY, MINI_BOSS, NONE };
enum class ELevelDiff { NONE, EASY, NORMAL, HARD };

struct TypeSpawn {  // which kind of enemy comes: the first entry whose rate is above a roll of 0 to 99
  int rate = 100;
  TypeEnemy type = TypeEnemy::SMALL;
};
struct WaveData {
  std::vector<TankStats> listTank;
  std::vector<TypeSpawn> typeSpawns;
};
struct Level {
  std::vector<WaveData> listWave;
};

namespace formulas {
// Upgrades: gold for the step from that level, or gems for the step to it. Which of the two is asked, `upgradePrice` tells
// (garage/prices.h).
int GetMaxLevelUpgrade(Rality rality);
int GetMaxLevelDroneUpgrade(Rality rality);
int GetTankUpgradeGold(int level, Rality rality);
int GetTankUpgradeGem(int level, Rality rality);
int GetDroneUpgradeGold(int level, Rality rality);
int GetDroneUpgradeGem(int level, Rality rality);

// What runs pay.
int GetGoldPassLevel(int level, ELevelDiff difficulty);
int GetGoldOfBoss(int level, ELevelDiff difficulty);  // his part of it
int goldOfLevel(int amount);                          // what pays so much on the first level pays as much more now as a win does
Gifts goldOfLevel(Gifts gifts);                       // their gold
int goldInChest(int amount);                          // as it is, until an eighth of it has grown beyond that
int goldForFilm(int gold);                            // of what is paid out there: never more than two wins
int GetGemPassLevel(int level);
int GetEvolveCardLevel(int level);
int GetGoldPassBossLevel(int chestCount);
int GetGemPassBossLevel(int chestCount);
inline int GetGoldPassSurvival(int wave) { return 400 * wave; }
inline int GetGemPassSurvival(int wave) { return wave / 3 * 5; }

// Enemies and levels.
int strength(double wanted);  // damage or health of an enemy, whatever remote configuration makes of it
std::vector<TankStats> tankStatsInWave(int wave, int level);
std::vector<TankStats> NewStatsInWave(int wave, int level, int count, float rate);
int EnemyInWave(int wave, int level);
Level currentLevel(int level, ELevelDiff difficulty);
Level survivalLevel();
Level bossLevel();
std::vector<TypeSpawn> GenEnemyRate(int level);
int levelFor(const Tank& tank);  // the player's for the tank in use; for another of his, the last one up to there on which it wins

// Bosses.
TankStats CampaignBossStats(int boss);    // from Tables/boss-stats, and beyond its end
TankStats CalculatorBossStats(int boss);  // what their waves are recorded with
TankStats CalculatorStatsBossMode(int turn);
TankStats CalculatorStatsBossGuild(int turn);
TankStats CalculatorStatsBossMoD(int turn);

int CalculatorHpCastle(int level, Rality rality);
}  // namespace formulas
