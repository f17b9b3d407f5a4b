// The game's worked numbers, with the default settings.
#include "data/formulas.h"

#include "data/data_manager.h"
#include "data/records.h"
#include "engine/state/settings.h"

#include <gtest/gtest.h>

using namespace formulas;
using R = Rality;

TEST(Formulas, StatsGrowWithTheLevel) {
  // A level adds 2 to a base of 100 for D and 6 for SSS. Each tenth level adds a leap on top: D
  // goes from 116 to 132 at level 10 and from 150 to 204 at level 20, SSS from 148 to 196 at level
  // 10.
  struct {
    R rality;
    int level, value;
  } cases[] = {{R::D, 1, 100},  {R::D, 2, 102},   {R::D, 9, 116},   {R::D, 10, 132},  {R::D, 11, 134},  {R::D, 19, 150},
               {R::D, 20, 204}, {R::SSS, 1, 100}, {R::SSS, 2, 106}, {R::SSS, 9, 148}, {R::SSS, 10, 196}};
  for (auto& [rality, level, value] : cases)
    EXPECT_EQ((TankStats{100, 0, 1}.CalculatorDmg(level, rality)), value) << nameOf(rality) << level;
}

TEST(Formulas, PricesAndRewards) {
  // The pairs sit on both sides of the levels where a rule changes. An upgrade costs 100 more per
  // level up to 10, then the step to 11 is 175 and the one to 21 is 250. A victory on NORMAL pays
  // three quarters of HARD and on EASY half: 615 and 410 of 820 at level 10. The evolution cards
  // fit 2 plus one for each full 50 levels: 2 at 49, 3 at 50, 20 at 900.
  struct {
    int got, wanted;
  } cases[] = {{GetTankUpgradeGold(1, R::D), 100},
               {GetTankUpgradeGold(9, R::D), 900},
               {GetTankUpgradeGold(10, R::D), 1000},
               {GetTankUpgradeGold(11, R::D), 1175},
               {GetTankUpgradeGold(20, R::D), 2675},
               {GetTankUpgradeGold(21, R::D), 2925},
               {GetTankUpgradeGold(30, R::D), 5025},
               {GetTankUpgradeGem(5, R::D), 10},
               {GetTankUpgradeGem(50, R::D), 100},
               {GetTankUpgradeGem(70, R::A), 250},
               {GetTankUpgradeGem(100, R::SSS), 545},
               {GetGoldPassLevel(1, ELevelDiff::HARD), 500},
               {GetGoldPassLevel(9, ELevelDiff::HARD), 660},
               {GetGoldPassLevel(10, ELevelDiff::HARD), 820},
               {GetGoldPassLevel(20, ELevelDiff::HARD), 1672},
               {GetGoldPassLevel(30, ELevelDiff::HARD), 2872},
               {GetGoldPassLevel(10, ELevelDiff::NORMAL), 615},
               {GetGoldPassLevel(10, ELevelDiff::EASY), 410},
               {GetGemPassLevel(8), 15},
               {GetGemPassLevel(9), 10},
               {GetEvolveCardLevel(49), 2},
               {GetEvolveCardLevel(50), 3},
               {GetEvolveCardLevel(900), 20},
               {GetGoldPassBossLevel(1), 250},
               {GetGoldPassBossLevel(2), 525},
               {GetGoldPassBossLevel(10), 4000},
               {GetGoldPassBossLevel(12), 5500},
               {GetGemPassBossLevel(8), 8},
               {GetGemPassBossLevel(9), 10},
               {GetGemPassBossLevel(17), 27}};
  // The formulas ran when the table was built, so a failure can name its row but not the call.
  for (size_t i = 0; i < std::size(cases); ++i) EXPECT_EQ(cases[i].got, cases[i].wanted) << "case " << i;
}

TEST(Formulas, NoRemoteListTakesFromThePlayer) {
  // Lists with no number, with empty parts, with zero, with negative numbers and with the ends of
  // the int range, where a careless product or sum would wrap and turn a price into a payment.
  for (const char* list : {"", ",", "0", "-100000", "2147483647", "-2147483648,2147483647"}) {
    for (const char* key : {"gold_in_milestone", "gold_rate_in_milestone", "gold_upgrade_in_milestone", "tank_S_stats_rate_in_up_level",
                            "tank_S_stats_rate_in_up_milestone"})
      settings().set(key, list);
    settings().set("gold_boss_rate", -5.0f);
    for (int level : {1, 8, 44, 99}) {
      SCOPED_TRACE(std::string(list) + " at level " + std::to_string(level));
      EXPECT_GE(GetTankUpgradeGold(level, Rality::S), 0) << "an upgrade would pay";
      EXPECT_GE(GetGoldPassLevel(level, ELevelDiff::EASY), 0) << "a victory would cost";
      EXPECT_GE((TankStats{500, 9000, 1}).CalculatorDmg(level, Rality::S), 500) << "upgrades would weaken";
    }
  }
  // The store is shared by the whole program, so the odd values must go before the next test reads
  // its defaults.
  settings().close();
}

TEST(Formulas, EnemiesHurtAndCanBeHurtWhateverTheSettings) {
  // Nine combinations of base and growth, each applied to health and damage at once. An enemy with
  // no health or no damage would make a wave meaningless, so both must stay above zero even where
  // the product leaves the range of int.
  for (int base : {0, INT32_MIN, INT32_MAX})
    for (float growth : {-2e6f, 0.0f, 2e6f}) {
      for (const char* key : {"enemy_base_dmg", "enemy_base_hp"}) settings().set(key, base);
      for (const char* of : {"hp", "dmg"})
        for (const char* with : {"level", "wave"}) settings().set("enemy_" + std::string(of) + "_" + with + "_multiple", growth);
      for (const WaveData& wave : survivalLevel().listWave)
        for (const TankStats& enemy : wave.listTank) ASSERT_TRUE(enemy.tankDmg > 0 && enemy.tankHp > 0) << base << " " << growth;
    }
  settings().close();
}

// Checks both sides of each threshold: the third wave's count rises between 4 and 5, and planes
// join the list from 16 on. The first campaign wave holds two tanks, as EnemyInWave(1, 1) says,
// and the guild's boss has three times the health of the one in boss mode, 4200 to 1400.
TEST(Formulas, LevelsAndBosses) {
  EXPECT_EQ(EnemyInWave(1, 1), 2);
  EXPECT_EQ(EnemyInWave(2, 5), 3);
  EXPECT_EQ(EnemyInWave(3, 4), 3);
  EXPECT_EQ(EnemyInWave(3, 5), 4);
  EXPECT_EQ(GenEnemyRate(16).back().type, TypeEnemy::PLANE);
  EXPECT_EQ(GenEnemyRate(15).back().type, TypeEnemy::BIG);
  EXPECT_EQ(survivalLevel().listWave[10].listTank[0].tankHp, tankStatsInWave(1, 315)[0].tankHp);
  EXPECT_EQ(currentLevel(1, ELevelDiff::EASY).listWave[0].listTank.size(), 2u);
  EXPECT_EQ(currentLevel(1, ELevelDiff::EASY).listWave[0].listTank[0].tankHp, 750);
  EXPECT_EQ(CalculatorBossStats(2).tankDmg, 120);
  EXPECT_EQ(CalculatorBossStats(2).tankHp, 11200);
  EXPECT_EQ(CalculatorStatsBossMode(2).tankDmg, 90);
  EXPECT_EQ(CalculatorStatsBossMode(2).tankHp, 1400);
  EXPECT_EQ(CalculatorStatsBossGuild(2).tankHp, 4200);
}

TEST(Formulas, NoCampaignBossFallsFarBehindTheOneBeforeOrLeapsAhead) {
  settings().close();
  int round = int(bosses().size());
  // Compares each boss with the one before, for health and damage alike: more than half of it and
  // less than two and a half times.
  for (int boss = 4; boss <= 500; ++boss) {
    TankStats now = CampaignBossStats(boss), before = CampaignBossStats(boss - 1);
    for (auto [value, last] : {std::pair(now.tankHp, before.tankHp), {now.tankDmg, before.tankDmg}}) {
      EXPECT_GT(value, 0.5 * last) << boss;
      EXPECT_LT(value, 2.5 * last) << boss;
    }
    // One round later the same boss returns, so it is compared with its own last visit and must
    // have gained health.
    if (boss > round) {
      EXPECT_GT(now.tankHp, CampaignBossStats(boss - round).tankHp) << boss << " is no stronger than when it came last";
    }
  }
  // A boss number this large would push an unbounded growth past the int range and make the health
  // negative.
  EXPECT_GT(CampaignBossStats(INT32_MAX / 4).tankHp, 0);
  int damage = CampaignBossStats(10).tankDmg;
  // The hook returns the amount to take off, here a tenth of the value, so nine tenths of the
  // damage remain. It is static and must be cleared for the tests that follow.
  DataManager::islandStats = [](float value, EStats type) { return type == EStats::ReduceDmgBossMode ? value / 10 : 0; };
  EXPECT_NEAR(CampaignBossStats(10).tankDmg, damage * 0.9, 1);
  DataManager::islandStats = nullptr;
}

TEST(Formulas, TheMazeAndTheCastle) {
  settings().close();
  EXPECT_EQ(CalculatorStatsBossMoD(1).tankHp, 2 * 30'000);
  EXPECT_EQ(CalculatorStatsBossMoD(1).tankDmg, 2 * 250);
  const std::vector<Tank> before = PlayerTank::all();
  // Gives D tanks a damage of 100 and the others 7000, so a castle that looked at the wrong rarity
  // would stand out. Its health is 30 times the D damage: 3000 at level 1, and 30 * 132 = 3960 at
  // level 10.
  for (Tank& tank : PlayerTank::all()) tank.stats.tankDmg = tank.rality == R::D ? 100 : 7000;
  EXPECT_EQ(CalculatorHpCastle(1, R::D), 3000);
  EXPECT_EQ(CalculatorHpCastle(10, R::D), 3960);
  PlayerTank::all() = before;
}
TEST(Formulas, ListsOfSettings) {
  settings().close();
  // Replaces the default list, under which this tank has 132 at level 10.
  ConfigStats::TankStatsRateInUpMileStone(R::D) = "1100,1200";
  EXPECT_EQ((TankStats{100, 0, 1}.CalculatorDmg(10, R::D)), 152);
  saved::write("gold_rate_in_milestone", std::string("nonsense"));
  EXPECT_EQ(GetGoldPassLevel(20, ELevelDiff::HARD), 1672) << "its default counts";
  // Far beyond the last entry of the list the reward must still not wrap below zero.
  EXPECT_GT(GetGoldPassLevel(1'000'000, ELevelDiff::HARD), 0);
  settings().close();
}
