// How the proving ground's tank drives. Later tanks are tuned against it.
#include "engine/core/log.h"
#include "engine/core/scene.h"
#include "engine/draw/painter.h"
#include "engine/draw/screen.h"
#include "engine/input/input.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/stage/stage.h"
#include "prototypes/proving/proving_ground.h"
#include "prototypes/proving/proving_tank.h"
#include "tests/engine/physics/ground_fixture.h"

namespace {
class ProvingTankTest : public GroundTest {
 protected:
  // The world owns the tank; the reference is good until the world is torn down.
  ProvingTank& tank(vec2 at) { return *instantiate(Template::named("Prototypes/Proving/Player"), at).get<ProvingTank>(); }
};
}  // namespace

TEST_F(ProvingTankTest, QuickToStartAndToStop) {
  ground({{-100, 0}, {400, 0}});
  ProvingTank& t = tank({0, 1.2f});
  // The tank starts a little above the ground and needs a moment to settle on its wheels.
  pass(1);
  t.drive = 1;
  pass(0.6f);
  EXPECT_GE(t.speed(), 6);
  pass(2);
  EXPECT_LE(t.speed(), 8.2f);
  EXPECT_LT(std::abs(t.object->angle()), 8);
  t.drive = 0;
  // Measured from where the drive is let go, so the 4 units are the whole way of braking.
  float from = t.object->position().x;
  pass(2);
  EXPECT_LT(t.object->position().x - from, 4);
  EXPECT_LT(std::abs(t.speed()), 0.05f);
}

TEST_F(ProvingTankTest, ClimbsAndLandsOnItsWheels) {
  // Height gained per unit of width, about 0.577: the ramp from 10 to 40 climbs some 17.3 units.
  // After the plateau the ground drops 3 units within half a unit.
  float rise = std::tan(radians(30));
  ground({{-100, 0}, {10, 0}, {40, 30 * rise}, {60, 30 * rise}, {60.5f, 30 * rise - 3}, {400, 30 * rise - 3}});
  ProvingTank& t = tank({0, 1.2f});
  t.drive = 1;
  // Stops as soon as the goal is reached, and after 20 seconds at the latest, so a stuck tank
  // fails the test instead of hanging it.
  for (int i = 0; i < 40 && t.object->position().x < 75; ++i) pass(0.5f);
  EXPECT_GE(t.object->position().x, 75) << "it climbs 30 degrees and drives over a step of 3 units";
  t.drive = 0;
  pass(2);
  EXPECT_LT(std::abs(t.object->angle()), 5) << "it landed on its wheels";
}

TEST_F(ProvingTankTest, ABusyBattleNeedsFewDrawCalls) {
  screen().open(ScreenMode::offscreen);
  auto load = loadScene("Scenes/Proving");
  int most = 0;
  for (int i = 0; i < 4; ++i) {
    input().hold(Control::right, Input::robot, true);
    input().hold(Control::fire, Input::robot, true);
    pass(3);
    Painter* painter = screen().beginFrame();
    ASSERT_TRUE(painter);
    drawStage(*painter);
    screen().endFrame();
    // The busiest of four frames counts. More than one call shows that something was drawn at all.
    most = std::max(most, painter->drawCalls());
  }
  input() = Input();
  screen().close();
  EXPECT_GT(most, 1);
  EXPECT_LE(most, 60);
}
