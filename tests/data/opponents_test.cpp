// How strong the campaign's opponents are beside what their level says.
#include "data/opponents.h"

#include "data/formulas.h"
#include "player_fixture.h"

class Opponents : public PlayerTest {
 protected:
  // The adjustment works with this setting at 1; with 0 the strength is plainly 1, as the last
  // test shows.
  void SetUp() override {
    PlayerTest::SetUp();
    settings().set("cf_suited_opponents", 1);
  }
};

TEST_F(Opponents, FollowThePlayerButNotInFull) {
  using namespace opponents;
  for (int level : {20, 100, 500})
    for (double player : {10.0, 30.0, 100.0}) {
      // Doubling the player's strength must not lower what he meets, and must raise it by less
      // than double.
      double once = wanted(player, level), twice = wanted(2 * player, level);
      EXPECT_GE(twice, once) << level;
      EXPECT_LT(twice, 2 * once) << level << ": what he bought would be worth nothing";
    }
  EXPECT_EQ(wanted(0, 100), 1) << "nobody is weaker than his level says, until he has won";
  double now = 1;
  // Each win moves the value part of the way to 8, so it closes in on 8 over 30 wins; one defeat
  // lowers it.
  for (int wins = 0; wins < 30; ++wins) now = moved(now, true, 8);
  EXPECT_NEAR(now, 8, 0.05);
  EXPECT_LT(moved(now, false, 8), now);
}

TEST_F(Opponents, KnowTheBestThatThePlayerHas) {
  const Tank &weak = PlayerTank::all()[0], &strong = *PlayerTank::GetTank(RewardType::TANK_13);
  double before = opponents::ofPlayer(30);
  strong.UnLock();
  double with = opponents::ofPlayer(30);
  EXPECT_GT(with, before);
  EXPECT_NE(DataManager::CurrentTank.get(), strong.keyData) << "it isn't even in use";
  // The best tank counts, not the sum: raising the weak one changes nothing.
  weak.Upgrade();
  EXPECT_EQ(opponents::ofPlayer(30), with);
  std::vector<double> drones;
  for (int i : {0, 1, 2}) {
    PlayerDrone::all()[size_t(i)].UnLock();
    drones.push_back(opponents::ofPlayer(30));
  }
  // Two drones each add strength. For the third no rule is checked.
  EXPECT_GT(drones[0], with);
  EXPECT_GT(drones[1], drones[0]);
}

TEST_F(Opponents, StayWithinBoundsWhateverIsSaved) {
  // The strength is saved in thousandths: 200 is 0.2 and 30'000 is 30, the two bounds. Zero,
  // negative and far too large values count as 1.
  struct {
    int saved;
    float strength;
  } cases[] = {{200, 0.2f}, {30'000, 30}, {0, 1}, {-5, 1}, {INT32_MAX, 1}};
  for (auto& [saved, strength] : cases) {
    settings().set("opponents_strength", saved);
    EXPECT_EQ(opponents::strength(), strength);
    // Level 10 leaves the strength alone; from level 11 on each result moves it, and fifty in a
    // row must not leave the bounds.
    opponents::fought(10, false);
    EXPECT_EQ(opponents::strength(), strength) << "the first levels teach";
    for (bool isWin : {true, false}) {
      for (int i = 0; i < 50; ++i) opponents::fought(11, isWin);
      EXPECT_GE(opponents::strength(), 0.2f);
      EXPECT_LE(opponents::strength(), 30);
    }
  }
  for (const char* key : {"enemy_base_dmg", "enemy_base_hp"}) settings().set(key, 0);
  PlayerTank::all()[0].level() = 1000;
  for (int i = 0; i < 50; ++i) opponents::fought(11, true);
  EXPECT_EQ(opponents::strength(), 30) << "enemies whom remote configuration made harmless";
  settings().set("cf_suited_opponents", 0);
  EXPECT_EQ(opponents::strength(), 1);
}
