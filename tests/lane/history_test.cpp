// Which matches the player still finds in his history.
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
