/*
 * Plays clips on a small tree of real objects and checks that children move, appear and fade, that
 * events arrive, and that stopping or hiding puts the set-up back. SetUp gives the children
 * unusual starting values so that a wrong restore shows.
 */
#include "engine/skeleton/clip_player.h"

#include "engine/core/assets.h"
#include "engine/stage/sprite.h"
#include "tests/engine/world_fixture.h"

TEST(Assets, EveryClipFileIsWithoutMistakes) {
  for (const std::string& path : assetsIn("", Clips::kEnding)) EXPECT_EQ(ClipData::check(path), 0) << path;
}

namespace {
class ClipPlayerTest : public WorldTest {
 protected:
  void SetUp() override {  // the world is empty already
    lid.setLocalPosition(vec2(3, 40));
    glow.add<Sprite>().color.a = 0.5f;
    glow.setActive(false);
    player.clips = ClipData::named("Samples/chest");
  }
  // Members are built in this order, and the later ones need the chest: as a parent, or to hold
  // the player.
  Object &chest = make("Chest"), &lid = make("Lid", &chest), &glow = make("Glow", &chest);
  ClipPlayer& player = chest.add<ClipPlayer>();
};
}  // namespace

TEST_F(ClipPlayerTest, MovesChildrenFromWhereTheyAre) {
  int opened = 0;
  player.events.listen(player, [&](const std::string& name) { opened += name == "open"; });
  player.play("Open");
  EXPECT_FALSE(glow.active());
  pass(0.2f);
  EXPECT_TRUE(glow.active());
  // The clip's opacity multiplies the sprite's own 0.5 instead of replacing it.
  EXPECT_NEAR(glow.get<Sprite>()->color.a, 0.5f * 0.146f, 0.01);
  EXPECT_TRUE(player.playing());
  pass(0.5f);
  EXPECT_EQ(vec2(lid.localPosition()), vec2(3, 100));
  EXPECT_EQ(opened, 1);
  EXPECT_FALSE(player.playing());
  chest.setLocalPosition(vec2(7, 7));  // no clip keys it: it belongs to the code
  frames(1);
  EXPECT_EQ(chest.position(), vec2(7, 7));
  // Until stop is called, the finished clip holds its last pose.
  player.stop();
  EXPECT_EQ(vec2(lid.localPosition()), vec2(3, 40));
  EXPECT_FALSE(glow.active());
  EXPECT_EQ(glow.get<Sprite>()->color.a, 0.5f);
}

TEST_F(ClipPlayerTest, EndsUprightWhenItIsHidden) {
  player.play("Idle");
  pass(0.1f);
  EXPECT_GT(chest.localAngle(), 2);
  chest.setActive(false);
  EXPECT_NEAR(chest.localAngle(), 0, 1e-4);
}
