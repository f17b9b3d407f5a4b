// Billboards belong to a level: they come with it, pass more slowly than the ground, and leave with it.
#include "ads/inworld/ad_canvas_helper.h"
#include "tests/battle/run_fixture.h"

class LevelBillboards : public RunTest {
 protected:
  std::vector<float> places() {
    std::vector<float> all;
    for (BaseAdCanvasObject* board : AdCanvasHelper::Instance()->listAdRes[0]->used()) all.push_back(board->object->position().x);
    return all;
  }
};

TEST_F(LevelBillboards, SlideAlongAndLeaveWithTheirLevel) {
  instantiate(Template::named("Ads/Billboards"));
  frames(1);
  start(GameMode::ADVENTURE, 1);
  pass(0.3f);
  std::vector<float> before = places();
  ASSERT_EQ(before.size(), 1u) << "our own posters take one of five places";
  player().object->setPosition(player().object->position() + vec2(12, 0));
  pass(0.1f);
  EXPECT_NEAR(places()[0] - before[0], 2, 0.1f);
  destroy(*map().object);
  EXPECT_TRUE(places().empty());
}
