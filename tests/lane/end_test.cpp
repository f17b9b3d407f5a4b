// What a lane battle does to the player's rating, his streaks and his points.
#include "lane/end_ui.h"

#include "data/data_manager.h"
#include "tests/data/player_fixture.h"

using LaneEnd = PlayerTest;

TEST_F(LaneEnd, RatingGoesByBothPlayers) {
  struct Case {
    bool isWin;
    int own, enemy, least, most, after;  // after: -1 where it follows from chance
  };
  // Beating somebody 500 points weaker is worth 5, somebody 500 points stronger 45, and a defeat
  // mirrors this with -35 and -5. The row with 1399 gives a range instead, because chance has a
  // part in it.
  for (Case c : {Case{true, 1399, 1000, 80, 99, -1},
                 {true, 1500, 1000, 5, 5, 1505},
                 {true, 1500, 2000, 45, 45, 1545},
                 {false, 1500, 1000, -35, -35, 1465},
                 {false, 1500, 2000, -5, -5, 1495},
                 {false, 1200, 1500, -1, -1, 1199},
                 {false, 0, 1500, -1, -1, 0}}) {
    SCOPED_TRACE(std::to_string(c.own) + " against " + std::to_string(c.enemy));
    DataManager::eloRankCommander = c.own;
    LaneOutcome outcome = settleMatch(c.isWin, c.enemy);
    EXPECT_GE(outcome.eloChange, c.least);
    EXPECT_LE(outcome.eloChange, c.most);
    // The last row starts at 0 and loses 1: the outcome still reports -1, but the stored rating
    // stays at 0. That is why the rating is checked apart from the change.
    EXPECT_EQ(int(DataManager::eloRankCommander), c.after < 0 ? c.own + outcome.eloChange : c.after);
  }
}
TEST_F(LaneEnd, OnlyWinsPayAndStreaksEndEachOther) {
  int before = GameRes::getRes(RewardType::POINT_PVP);
  // The defeat comes first so that there is a losing streak for the next win to end. The second
  // win then has to report a streak of 2, and the points grow by two bonuses, not three.
  settleMatch(false, 1000);
  EXPECT_EQ(GameRes::getRes(RewardType::POINT_PVP), before);
  settleMatch(true, 1000);
  EXPECT_EQ(settleMatch(true, 1000).streak, 2);
  EXPECT_EQ(int(DataManager::loseStreakCM), 0);
  EXPECT_EQ(GameRes::getRes(RewardType::POINT_PVP), before + 2 * ConfigStats::cfBonusGoldCM);
}
TEST_F(LaneEnd, ADefeatTeachesWhatWasMissing) {
  // Takes the first tank of each kind, so a kind that no tank has would dereference the end of the
  // list.
  auto deck = [](int level, std::initializer_list<LaneKind> kinds) {
    std::vector<DataTankInfor> tanks;
    for (LaneKind kind : kinds)
      tanks.push_back({std::ranges::find(PlayerTank::all(), kind, [](const Tank& tank) { return tank.statsCM.kind; })->rewardType, level});
    return tanks;
  };
  using enum LaneKind;
  EXPECT_STREQ(lessonOf(deck(10, {none}), deck(40, {none})), "strengthen");
  EXPECT_STREQ(lessonOf(deck(10, {none, hunter, sturdy}), deck(10, {none})), "lane_lesson_kinds");
  EXPECT_STREQ(lessonOf(deck(10, {longGun, hunter, sturdy}), deck(14, {none})), "lane_lesson_answer");
}
