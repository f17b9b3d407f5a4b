// Which matches the player still finds in his history.
#include "account/user_record.h"
#include "engine/app/robot.h"
#include "lane/commander.h"
#include "tests/ui/game_scene.h"

class LaneHistory : public GameSceneTest {
 protected:
  DataMG_ModeCommander& manager() { return *DataMG_ModeCommander::Instance(); }
};

TEST_F(LaneHistory, OutlivesAClockThatIsTurnedForward) {
  constexpr int64_t kWeek = 604'800'000;
  Robot::act("attacked 2");
  clocks().utc += kWeek;
  EXPECT_TRUE(manager().history().record.empty());
  Robot::act("attacked 1");
  clocks().utc -= kWeek;
  EXPECT_EQ(manager().history().record.size(), 3u);
}
TEST_F(LaneHistory, IsThatOfThePlayerWhoseProgressCame) {
  DataUserInfor other = DataUserInfor::withSave();
  other.userId = "other";
  other.Init();
  Robot::act("attacked 2");
  manager().result.isNew = true;  // he closed the game in the middle of a match
  other.SynData();
  EXPECT_TRUE(manager().history().record.empty());
  EXPECT_FALSE(manager().result.isNew);
  Robot::act("attacked 1");
  EXPECT_EQ(manager().history().record.size(), 1u);
}
