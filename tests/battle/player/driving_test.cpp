// How the player's tanks drive: heavy and quick, over all ground that the game has, without tipping over.
#include "battle/level/module.h"
#include "engine/input/input.h"
#include "tests/battle/battle_fixture.h"

namespace {
// Tanks are set on flat ground or on a piece of a level, told to drive through horizontalMove and
// left to the physics while the tests sample speed and angle. The tests of DrivingTest run once
// for each prefab path in the list at the end, whereas the last test goes through
// PlayerTank::all() by itself. Where several tanks follow each other in one test, the old one is
// destroyed and two frames run before the next is placed.
class DrivingTest : public BattleTest, public testing::WithParamInterface<const char*> {};
}  // namespace

TEST_P(DrivingTest, QuickToStartAndToStop) {
  flatGround();
  PlayerController& t = tank({0, 1.2f}, GetParam());
  pass(1);
  for (int way : {1, -1}) {
    t.horizontalMove = float(way);
    pass(0.6f);
    // Multiplying by way makes forward speed positive in both directions: driving left at -6
    // counts as 6, so one pair of bounds serves both.
    EXPECT_GE(way * t.velocity().x, 5.5f) << way;
    pass(1.5f);
    EXPECT_GE(way * t.velocity().x, 6) << way;
    EXPECT_LE(way * t.velocity().x, 8.5f) << way;
    EXPECT_LT(std::abs(t.object->angle()), 8) << way;
    t.StopMove();
    pass(0.5f);
    EXPECT_LT(std::abs(t.velocity().x), 0.5f) << way;
    pass(0.5f);
  }
}

TEST_P(DrivingTest, CrossesEveryPieceOfGroundBothWays) {
  for (Template piece : templatesIn("Level/Module"))
    for (int way : {1, -1}) {
      SCOPED_TRACE(std::string(piece.path()) + (way > 0 ? " to the right" : " to the left"));
      Module& module = *instantiate(piece).get<Module>();
      module.Initialized();
      // The loop runs over a copy of the child list, so it doesn't depend on that list staying as
      // it is while children are switched off.
      for (Object* child : std::vector<Object*>(module.object->children())) child->setActive(false);  // the barrier at the start
      vec2 left = module.topLeft, right = module.topRight;
      float from = way > 0 ? left.x + 4 : right.x - 4, goal = way > 0 ? right.x - 4 : left.x + 4;
      // The ray falls from a height of 60 to find the ground under the starting point, since the
      // pieces differ in height there.
      PlayerController& t = tank({from, castRay({from, 60}, {0, -1}).point.y + 1.3f}, GetParam());
      t.horizontalMove = float(way);
      float steepest = 0, slowest = 99, seconds = 0;
      // The limit of 120 seconds ends the loop for a tank that is stuck; the check behind it then
      // fails and names the place.
      while ((goal - t.object->position().x) * way > 0 && seconds < 120) {
        pass(0.1f);
        seconds += 0.1f;
        steepest = std::max(steepest, std::abs(t.object->angle()));
        if (seconds > 1) slowest = std::min(slowest, t.velocity().x * way);
      }
      EXPECT_GT((t.object->position().x - goal) * way, 0) << "it is stuck at " << t.object->position().x;
      EXPECT_LT(steepest, 50);
      destroy(*t.object);
      destroy(*module.object);
      frames(2);
    }
}

// From the moment that it lands, also when a blow has raised it on its tail.
TEST_F(BattleTest, EveryTankKeepsItsWheelsDown) {
  flatGround();
  input().hold(Control::fire, Input::robot, true);
  for (const Tank& each : PlayerTank::all()) {
    for (int way : {1, -1})
      for (float tilt : {0, 20, 70}) {
        PlayerController& t = tank({0, 1.2f}, each.prefabTankDir);
        t.object->setAngle(way * tilt);
        t.horizontalMove = float(way);
        float steepest = 0;
        for (int i = 0; i < 30; ++i) pass(0.1f), steepest = std::max(steepest, std::abs(t.object->angle()));
        // The nose may rise 25 degrees beyond the tilt at the start. After 70 degrees that allows
        // 95, and a tank that goes on over its back exceeds it.
        EXPECT_LE(steepest, tilt + 25) << each.name << " drives " << way << " after " << tilt << " degrees";
        EXPECT_LT(std::abs(t.object->angle()), 10) << each.name << " drives " << way << " after " << tilt << " degrees";
        destroy(*t.object);
        frames(2);
      }
  }
  input().hold(Control::fire, Input::robot, false);
}

// substr(12) cuts "Units/Tanks/" off the path, because GoogleTest allows no slash in the name of a
// test.
INSTANTIATE_TEST_SUITE_P(All, DrivingTest,
                         testing::Values("Units/Tanks/Tank_1", "Units/Tanks/Tank_1_v2", "Units/Tanks/Tank_2", "Units/Tanks/Tank_3"),
                         [](auto& info) { return std::string(info.param).substr(12); });
