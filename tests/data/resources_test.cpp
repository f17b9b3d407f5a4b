/*
 * Exercises GameRes: totals and their log entries, changes that wait for game time, level
 * counters, and the player's id and name. The fixture puts a recording sink in place of the event
 * log, so a test can compare what was asked for with what was stored.
 */
#include "engine/core/time.h"
#include "player_fixture.h"
#include "sdk/reports.h"

using G = GameRes;

namespace {
struct Log : EventLogSink {
  std::vector<Resource> all;
  void logResource(const Resource& resource) override { all.push_back(resource); }
};
}  // namespace

class Resources : public PlayerTest {
 protected:
  void SetUp() override {
    PlayerTest::SetUp();
    setEventLog(&log);
  }
  void TearDown() override {
    // The sink is a member of the fixture, so it is detached before the fixture goes away.
    setEventLog(nullptr);
    PlayerTest::TearDown();
  }
  Log log;
};

TEST_F(Resources, TotalsNeverFallBelowZero) {
  EXPECT_EQ(G::getRes(RewardType::ITEM_HP), 0);
  EXPECT_FALSE(settings().has("game_res_item_hp"));
  // Reading with a default stores it, as the next plain read shows; the read without one above
  // leaves no entry.
  EXPECT_EQ(G::getRes(RewardType::ITEM_HP, 500), 500);
  EXPECT_EQ(G::getRes(RewardType::ITEM_HP), 500);

  EXPECT_TRUE(G::AddRes(RES_type::GOLD, 30, "win_campain"));
  EXPECT_FALSE(G::isAddRes(RES_type::GOLD, -31));
  // Taking more than there is returns false but still empties the total: 30 - 50 is stored as 0
  // and logged as -20.
  EXPECT_FALSE(G::AddRes(RewardType::GOLD, -50, "test"));
  EXPECT_EQ(G::getRes(RES_type::GOLD), 0);
  ASSERT_EQ(log.all.size(), 2u);
  EXPECT_EQ(log.all[0].flowType, "source");
  EXPECT_EQ(log.all[1].flowType, "sink");
  EXPECT_EQ(log.all[1].before, 30);
  EXPECT_EQ(log.all[1].after, -20) << "the log shows what was asked for";
  EXPECT_EQ(log.all[1].currency, "gold");
}

TEST_F(Resources, DelayedChangesWaitForGameTime) {
  std::pair<int, int> told;
  Freeze freeze;
  EXPECT_TRUE(G::AddRes(RES_type::GOLD, 10, "test", true, 1, [&](int before, int after) { told = {before, after}; }));
  pass(0.5f);
  freeze.hold();
  // Frozen time does not count: 0.5 s has passed before the freeze, and the 0.6 s after it
  // completes the delay of 1 s.
  pass(2);
  EXPECT_EQ(G::getRes(RES_type::GOLD), 0);
  freeze.release();
  pass(0.6f);
  EXPECT_EQ(G::getRes(RES_type::GOLD), 10);
  EXPECT_EQ(told, std::pair(0, 10));

  G::AddRes(RES_type::GOLD, 5, "test", true, 60);
  // Applies the change at once instead of after its 60 s, giving 10 + 5.
  G::finishPending();
  EXPECT_EQ(G::getRes(RES_type::GOLD), 15);
}

TEST_F(Resources, Levels) {
  settings().set("game_res_level", 37);
  G::transLevelOld2New();
  EXPECT_EQ(G::GetLevel(Level_type::Normal), 37);
  G::IncreaseLevel(Level_type::Survival);
  G::IncreaseLevel(Level_type::Common);
  // One increase gives 2, so an unset Survival level counts from 1.
  EXPECT_EQ(G::GetLevel(Level_type::Survival), 2);
  EXPECT_EQ(G::LevelCommon(), 3);
}

TEST_F(Resources, PlayersHaveAnIdAndAName) {
  std::string id = G::PlayerId(), name = G::PlayerName();
  EXPECT_EQ(id.size(), 36u);
  EXPECT_EQ(G::PlayerId(), id);
  // The prefix has 7 characters, which leaves 6 for the rest.
  EXPECT_TRUE(name.starts_with("Player#") && name.size() == 13) << name;
  EXPECT_EQ(G::PlayerName(), name);
  settings().set("PlayerId", 0);  // damaged
  // A number where text belongs is replaced by a new id of full length.
  EXPECT_EQ(G::PlayerId().size(), 36u);
}
