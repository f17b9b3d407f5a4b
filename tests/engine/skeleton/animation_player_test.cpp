/*
 * Feeds three small hand-written clips to an animation player and checks it in two ways: pass()
 * moves time on and returns the events and ends as text, and part() applies the current state to a
 * new pose. Tests depend on exact sums of the seconds passed so far.
 */
#include "engine/skeleton/animation_player.h"

#include <gtest/gtest.h>

#include "engine/core/json.h"
#include "engine/skeleton/clip_player.h"

namespace {
class AnimationPlayerTest : public testing::Test {
 protected:
  void SetUp() override {
    clips = Clips::build(parseJson(R"({
      "Idle":  {"a.x": [[0, 10], [1, 10]], "a.angle": [[0, 350], [1, 350]]},
      "Move":  {"a.x": [[0, 20], [1, 30, "Linear"]], "mix": 0.5},
      "Shoot": {"b.x": [[0, 0], [0.2, 5, "Jump"]], "events": [[0, "start"], [0.1, "shoot"], [0.2, "end"]]}})",
                                   "T"),
                         "T");
    player.use(clips.animations, "T");
  }
  // What came up: events by name, ends with a full stop.
  std::string pass(float seconds) {
    AnimationPlayer::Happenings list;
    player.advance(seconds, list);
    std::string text;
    for (auto& [name, end, left] : list) text += (text.empty() ? "" : " ") + *name + (end ? "." : "");
    return text;
  }
  Shift part(int number) {
    Pose pose(clips.parts.size());
    player.apply(pose);
    return pose[number];
  }

  Clips clips;
  AnimationPlayer player;
};
}  // namespace

TEST_F(AnimationPlayerTest, EachEventComesOnce) {
  player.play("Shoot");
  // The event at time 0 waits until time really moves.
  EXPECT_EQ(pass(0), "");
  EXPECT_EQ(pass(0.1f), "start shoot");
  EXPECT_EQ(pass(0.05f), "");
  EXPECT_EQ(pass(9), "end Shoot.");
  EXPECT_EQ(pass(1), "");
  EXPECT_TRUE(player.current()->finished());

  player.play("Shoot", true, 2);
  // 0.45 s is two rounds of 0.2 s and 0.05 s of a third, so its start has come but not its shot at
  // 0.1.
  EXPECT_EQ(pass(0.225f), "start shoot end start shoot end start");  // 0.45 s of it, at twice its speed
  EXPECT_NEAR(player.current()->time, 0.05f, 1e-5);
  EXPECT_EQ(pass(0.03f), "shoot");
}

TEST_F(AnimationPlayerTest, QueuedOnesStartWhenTheOneBeforeEnds) {
  player.play("Shoot");
  player.play("Move", false, 1, 0, true);
  player.play("Idle", true, 1, 0, true);
  EXPECT_EQ(player.current()->next->name, "Move");
  pass(0.5f);  // no time is lost between them
  EXPECT_EQ(player.current()->name, "Move");
  EXPECT_NEAR(player.current()->time, 0.3f, 1e-5);
  EXPECT_EQ(pass(1), "Move.");
  EXPECT_EQ(player.current()->name, "Idle");

  player.play("Shoot", false, 1, 0, true);  // after a loop: at the end of its round
  // Idle got the 0.3 s left over from Move, so it stands at 0.9 here, and the next 0.15 s crosses
  // its end at 1.
  EXPECT_EQ(pass(0.6f), "");
  EXPECT_EQ(pass(0.15f), "start");
  player.play("Idle");  // drops what was queued
  EXPECT_FALSE(player.current()->next);
}

TEST_F(AnimationPlayerTest, OneMixesIntoTheNext) {
  player.play("Idle", true);
  pass(0.1f);
  player.play("Move");
  EXPECT_NEAR(part(0).at.x, 10, 1e-4);
  pass(0.25f);
  // Move has reached 22.5 on its line from 20 to 30, and 0.25 s is half of its 0.5 s mix.
  EXPECT_NEAR(part(0).at.x, (10 + 22.5f) / 2, 1e-4);
  EXPECT_NEAR(part(0).angle, 355, 1e-3);  // back to the set-up by the shorter way
  player.play("Idle")->mix = 0.1f;        // interrupts the mixing without a jump
  EXPECT_NEAR(part(0).at.x, (10 + 22.5f) / 2, 1e-4);
  pass(0.11f);
  EXPECT_NEAR(part(0).at.x, 10, 1e-4);
}

TEST_F(AnimationPlayerTest, HigherTracksLieOverLowerOnes) {
  player.play("Idle", true);
  player.play("Shoot", false, 1, 2);
  pass(0.19f);
  // The "Jump" key holds 0 until 0.2 s; the two passes reach 0.19 and 0.21.
  EXPECT_EQ(part(1).at.x, 0);  // jumps when its time has come
  pass(0.02f);
  EXPECT_EQ(part(1).at.x, 5);
  EXPECT_EQ(part(0).at.x, 10);
  player.playEmpty(2, 0.2f);
  pass(0.1f);
  // Half of the 0.2 s fade leaves half of 5.
  EXPECT_NEAR(part(1).at.x, 2.5f, 1e-4);
  pass(0.1f);
  EXPECT_EQ(player.current(2), nullptr);
  // An unknown name gives null and leaves the playing clip alone.
  EXPECT_EQ(player.play("Idel"), nullptr);
  EXPECT_EQ(player.current()->name, "Idle");
}
