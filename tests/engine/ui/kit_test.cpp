/*
 * Plays the kit's scene as a finger would, on screens of several shapes. open() sets the screen
 * size before it loads the scene, steps frames until the load is done or has failed, and lets 60
 * more pass. tap() looks a text up on the screen and puts finger 0 down and up at its middle. Both
 * tests call open() before they look anything up.
 */
#include "engine/core/scene.h"
#include "engine/input/input.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/label.h"
#include "tests/engine/world_fixture.h"

namespace {
class KitTest : public WorldTest {
 protected:
  void SetUp() override {
    WorldTest::SetUp();
    input() = Input();
  }
  void TearDown() override {
    WorldTest::TearDown();
    setScreenSize({1920, 1080});
  }
  void open(vec2 screen) {
    setScreenSize(screen);
    auto load = loadScene("Scenes/Kit");
    while (!load->done && !load->failed) frames(1);
    frames(60);
  }
  void tap(std::string_view text) {
    Sight seen = findByText(text);
    ASSERT_TRUE(seen.object) << text;
    ASSERT_EQ(seen.coveredBy, "") << text;
    input().pressPointer(0, seen.middle, true);
    frames(2);
    // Called by hand here, because frames() of the fixture steps the world alone.
    input().beginFrame();
    input().pressPointer(0, seen.middle, false);
    frames(1);
    input().beginFrame();
    frames(40);
  }
};
}  // namespace

TEST_F(KitTest, EverythingIsOnScreenAndInReach) {
  for (vec2 screen : {vec2(1920, 1080), vec2(1440, 1080), vec2(2400, 1080)}) {
    world().clear();
    open(screen);
    Object& kit = *findObject("Kit");
    for (Button* button : kit.all<Button>()) {
      if (!button->running() || button->object->path().find("/List/") != std::string::npos) continue;  // rows may be cut by the list's end
      EXPECT_EQ(findByPath(button->object->path()).coveredBy, "") << button->object->path();
      for (vec2 corner : rectOf(*button->object).corners())
        EXPECT_TRUE((Box{{0, 0}, screen}).contains(canvasToScreen(corner))) << button->object->path();
    }
  }
}

TEST_F(KitTest, APopupOpensTakesTheTapsAndCloses) {
  open({1920, 1080});
  EXPECT_FALSE(findByText("Daily reward").object);
  tap("Play");
  EXPECT_TRUE(findByText("Daily reward").object);
  // The button is still found behind the popup; coveredBy names what would take the tap.
  EXPECT_EQ(findByText("Upgrade").coveredBy, "Kit/Popup");
  tap("Claim");
  EXPECT_FALSE(findByText("Daily reward").object);
  pass(1);
  EXPECT_TRUE(findByText("390").object);  // 50 gems more
  tap("Store");
  EXPECT_TRUE(findByText("x1").object);
}
