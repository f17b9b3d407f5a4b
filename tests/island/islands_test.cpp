// What houses cost and give, and how building goes on over several islands.
#include "island/islands.h"

#include <gtest/gtest.h>

using namespace islands;

TEST(Islands, ThoseBeyondTheDesignedOnesHaveHousesOfTheirOwnAndCostMore) {
  int first = GetDataIsland(0).dataComponent[0].require, third = GetDataIsland(3).require();
  for (int id = 0; id < 12; ++id) {
    SCOPED_TRACE(id);
    DataIsland island = GetDataIsland(id);
    ASSERT_EQ(island.dataComponent.size(), 5u);
    EXPECT_EQ(island.Id, id);
    // Island 0 is compared with itself; from then on none may cost less than the one before it.
    EXPECT_GE(island.require(), GetDataIsland(std::max(0, id - 1)).require());
  }
  EXPECT_EQ(GetDataIsland(0).dataComponent[0].require, first);
  EXPECT_EQ(GetDataIsland(3).require(), third) << "looking at others changes nothing";
}

TEST(Islands, PointsThatAreLeftGoOnToTheNextIsland) {
  int whole = GetDataIsland(0).require(), stars = 0;
  for (const auto& house : GetDataIsland(0).dataComponent) stars += house.starsObtained;
  struct Case {
    int progress, points;
    BuildState after;
  };
  // The stars are those earned by this one call: reaching 400 pays 8, going on from 400 to 500
  // pays none. With whole + 50 points island 0 is finished, all its stars are paid and 50 points
  // lie in island 1.
  for (const Case& c : {Case{0, 399, {0, 399, 0}},
                        {0, 400, {0, 400, 8}},
                        {400, 100, {0, 500, 0}},
                        {0, whole + 50, {1, 50, stars}},
                        {whole - 1, 1, {1, 0, 20}}}) {
    BuildState after = AddProgressIsland({0, c.progress, 0}, c.points);
    EXPECT_EQ(std::tuple(after.idIsland, after.progress, after.stars), std::tuple(c.after.idIsland, c.after.progress, c.after.stars));
  }
  // One call may finish many islands. What is left must be less than the last one costs, or that
  // one would be finished too.
  BuildState far = AddProgressIsland({0, 0, 0}, 100'000);
  EXPECT_GT(far.idIsland, 8);
  EXPECT_LT(far.progress, GetDataIsland(far.idIsland).require());
}

TEST(Islands, OpponentsAreAsHardAsTheirIslands) {
  int whole = GetDataIsland(0).require();
  // Difficulty follows the share that is built: 65 percent is still easy, 75 normal and 90 hard.
  EXPECT_EQ(ConvertProgressIslandToLevel(0, whole * 65 / 100).diff, ELevelDiff::EASY);
  EXPECT_EQ(ConvertProgressIslandToLevel(0, whole * 75 / 100).diff, ELevelDiff::NORMAL);
  EXPECT_EQ(ConvertProgressIslandToLevel(0, whole * 9 / 10).diff, ELevelDiff::HARD);
  // Nothing of island 1 is built yet, but what island 0 cost counts towards the level, 800 points
  // for each, rounded down.
  EXPECT_EQ(ConvertProgressIslandToLevel(1, 0).level, whole / 800);
  using enum TypeEnemy;
  DataIsland island = GetDataIsland(0);
  EXPECT_EQ(garrison(island, 100), (std::vector{SMALL, MEDIUM}));
  EXPECT_EQ(garrison(island, 300), (std::vector{MEDIUM, BIG}));
  EXPECT_EQ(garrison(island, whole), (std::vector{MINI_BOSS, BIG, PLANE, BOSS}));
}

TEST(Islands, HousesOfTheIslandBeforeCountUntilTheyAreBuiltAgain) {
  EXPECT_EQ(SetCurrentStats(0, 0).size(), 1u);
  auto second = SetCurrentStats(1, 0);
  ASSERT_EQ(second.size(), 5u);
  EXPECT_FLOAT_EQ(second[0].data[0].value, 0.03f);
  EXPECT_FLOAT_EQ(second[1].data[0].value, 0.02f);
}

TEST(Islands, ARevengeIsAboutAsHardAsTheCampaign) {
  struct Case {
    int campaign;
    BuildState own, theirs;
    int level;
  };
  // An opponent equally far on leaves the campaign's level as it is; one far behind takes off a
  // tenth (240 to 216), one far ahead adds a tenth (264). At 1000 nothing is added, though the
  // opponent is further on.
  for (const Case& c : {Case{240, {9, 500, 0}, {9, 500, 0}, 240},
                        {240, {9, 500, 0}, {1, 0, 0}, 216},
                        {240, {9, 500, 0}, {30, 0, 0}, 264},
                        {1, {}, {}, 1},
                        {1000, {1, 0, 0}, {9, 0, 0}, 1000}})
    EXPECT_EQ(levelOfRevenge(c.campaign, c.own, c.theirs), c.level);
}
