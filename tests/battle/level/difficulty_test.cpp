// Which difficulty a level was passed on, and the stars for it.
#include "battle/level/level_diff.h"
#include "engine/state/settings.h"
#include "sdk/game_res.h"
#include "tests/engine/world_fixture.h"

// Checks how the best difficulty passed on each campaign level is stored and turned into stars.
// Each test sets how far the campaign has come through GameRes, then asks one ADVENTURE group to
// pass, unlock or sum levels, and compares the totals with the stored records. Those records live
// in the settings and not in the group, so the settings are closed before and after each test.
class DifficultyTest : public WorldTest {
 protected:
  void SetUp() override {
    WorldTest::SetUp();
    settings().close();
    campaign.groupType = GameMode::ADVENTURE;
  }
  void TearDown() override {
    settings().close();
    WorldTest::TearDown();
  }
  static int stored(int level) { return LevelDiffGroup::passed(GameMode::ADVENTURE, level); }
  LevelDiffGroup campaign;
};

TEST_F(DifficultyTest, KeepsTheBestAndCountsItsStars) {
  GameRes::SetLevel(Level_type::Normal, 7);
  campaign.UnLockNextLevelDiff(7, ELevelDiff::EASY);
  int stars = campaign.GetStarTotal();
  EXPECT_TRUE(campaign.PassLevelDiff(7, ELevelDiff::HARD));
  // EASY had left one star and HARD is worth three, so the total grows by two.
  EXPECT_EQ(campaign.GetStarTotal(), stars + 2);
  EXPECT_FALSE(campaign.PassLevelDiff(7, ELevelDiff::NORMAL));
  campaign.UnLockNextLevelDiff(7, ELevelDiff::NORMAL);
  EXPECT_EQ(stored(7), int(ELevelDiff::HARD));
  EXPECT_EQ(campaign.GetStarTotal(), stars + 2);
  EXPECT_EQ(settings().get("level_diff_passADVENTURE_7", 0), 3);
}

TEST_F(DifficultyTest, LevelsPassedBeforeAnythingWasStoredCountOnce) {
  GameRes::SetLevel(Level_type::Normal, 10);
  EXPECT_EQ(campaign.DiffPassedLevel(10), 0);
  EXPECT_EQ(stored(10), 0) << "the one to be played next";
  // Levels 1 to 9 give one star each; level 10 is still to be played.
  EXPECT_EQ(campaign.GetStarTotal(), 9);
  EXPECT_EQ(campaign.DiffPassedLevel(5), 1);
  EXPECT_EQ(campaign.GetStarTotal(), 9);
}
TEST_F(DifficultyTest, AskingForOneLevelFirstCountsItOnceToo) {
  GameRes::SetLevel(Level_type::Normal, 10);
  // The first question still gets 0, the second gets 1.
  EXPECT_EQ(campaign.DiffPassedLevel(5), 0);
  EXPECT_EQ(campaign.DiffPassedLevel(5), 1);
  EXPECT_EQ(campaign.GetStarTotal(), 9);
}

TEST_F(DifficultyTest, SumsWhatIsStoredUpToTheCampaignsLevel) {
  GameRes::SetLevel(Level_type::Normal, 3);
  for (auto [level, best] : {std::pair(1, 3), {2, 1}, {4, 3}}) LevelDiffGroup::passed(GameMode::ADVENTURE, level) = best;
  // 3 for level 1 and 1 for level 2; level 4 lies beyond the campaign's level 3 and adds nothing.
  EXPECT_EQ(campaign.SumStar(1), 4);
  EXPECT_EQ(campaign.GetStarTotal(), 4);
}
