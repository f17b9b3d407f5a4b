/*
 * Runs routines, tweens, delayed calls and events in a small world, and advances it by a set
 * number of frames or seconds. Each of them writes a word into the diary when it does something,
 * so a test compares the order of words, and a missing word shows that something was stopped. Most
 * tests work through one Sleeper component, whose object is hidden or destroyed to see what ends
 * with it.
 */
#include "engine/core/event.h"
#include "engine/core/log.h"
#include "engine/core/pace.h"
#include "engine/core/routine.h"
#include "engine/core/tween.h"
#include "tests/engine/world_fixture.h"

namespace {
// Shared by all tests here and cleared in SetUp(), so no words carry over.
std::vector<std::string> diary;

class Sleeper : public Component {
 public:
  int value = 0;

  // The word is taken by value so that the routine owns it; a reference could outlive its text
  // during the wait.
  Routine sleep(float length, std::string word) {
    diary.push_back(word + " begins");
    co_await seconds(length);
    diary.push_back(word);
  }
  Routine hideThenGoOn() {
    // Hiding the object doesn't interrupt the running code. The routine gets as far as its next
    // wait and isn't resumed from there.
    object->setActive(false);
    diary.push_back("after hiding");
    co_await nextFrame();
    diary.push_back("never");
  }
  Routine fail() {
    // Waits first, so that the exception comes while frames run and not inside run().
    co_await nextFrame();
    throw std::runtime_error("on purpose");
  }
  Routine waitForValue() {
    co_await until([this] { return value > 2; });
    diary.push_back("value");
  }
  Routine endItself() {
    co_await until([this] {
      // Destroys the object that owns this routine while its condition is being asked, and still
      // answers true.
      if (value) destroy(*object);
      return value > 0;
    });
    diary.push_back("never");
  }
  Routine steps(int n) {
    for (int i = 0; i < n; ++i) co_await nextStep();
    diary.push_back("steps " + std::to_string(clocks().steps));
  }
  Routine nested() {
    Running inner = run(sleep(0.1f, "inner"));
    co_await inner;
    diary.push_back("outer");
    Tween t = moveTo(*object, {4, 0}, 0.1f);
    co_await t;
    diary.push_back("moved");
  }
};
COMPONENT(Sleeper, Component)

class TimeTest : public WorldTest {
 protected:
  void SetUp() override {
    WorldTest::SetUp();
    diary.clear();
    sleeper = &make("Sleeper").add<Sleeper>();
  }
  using Words = std::vector<std::string>;
  Sleeper* sleeper;
};
}  // namespace

TEST_F(TimeTest, CallsThenTweensThenWaitsOfEqualLengthEndInOneFrame) {
  sleeper->run(sleeper->sleep(0.33f, "wait"));
  tween(*sleeper, 0.33f, [](float) {}).onEnd([] { diary.push_back("tween"); });
  sleeper->later("Call", 0.33f, [] { diary.push_back("call"); });
  // Drops "wait begins", which the routine wrote as soon as it was started.
  diary.clear();
  frames(19);
  EXPECT_TRUE(diary.empty());
  frames(1);
  // The order is the reverse of that in which they were started above, so it can't come from the
  // order of starting.
  EXPECT_EQ(diary, (Words{"call", "tween", "wait"}));
}

TEST_F(TimeTest, FreezingStopsGameTimeOnly) {
  Freeze pause, ad;
  pause.hold();
  ad.hold();
  sleeper->run(sleeper->sleep(0.1f, "wait"));
  tween(*sleeper, 0.1f, [](float) {}).realTime().onEnd([] { diary.push_back("real tween"); });
  runOnMain([] { diary.push_back("queued"); }, 0.05);
  frames(10);
  EXPECT_EQ(diary, (Words{"wait begins", "queued", "real tween"}));
  pause.release();
  // Releasing twice must not use up the hold of the other Freeze.
  pause.release();
  frames(10);
  EXPECT_EQ(diary.size(), 3u) << "another reason is still held";
  ad.release();
  frames(10);
  EXPECT_EQ(diary.back(), "wait");
}

TEST_F(TimeTest, RoutinesAndCallsEndWithActivity) {
  sleeper->run(sleeper->sleep(0.1f, "wait"));
  sleeper->later("Call", 0.1f, [] { diary.push_back("call"); });
  sleeper->object->setActive(false);
  // Being active again doesn't bring back what ended with the hiding.
  sleeper->object->setActive(true);
  pass(0.3f);
  EXPECT_EQ(diary, (Words{"wait begins"}));
  sleeper->run(sleeper->hideThenGoOn());
  pass(0.3f);
  EXPECT_EQ(diary, (Words{"wait begins", "after hiding"}));
  EXPECT_FALSE(sleeper->run(sleeper->sleep(0.1f, "hidden"))) << "it is inactive now";
  sleeper->later("Call", 0.1f, [] { diary.push_back("call"); });
  pass(0.3f);
  // Not even "hidden begins" was written, so the routine's body was not entered.
  EXPECT_EQ(diary.size(), 2u);
}

TEST_F(TimeTest, AMemberEndsWithItsOwnComponentWhereverItRuns) {
  auto& other = make("Other").add<Sleeper>();
  // The routine is a member of other but is run by sleeper. It uses other's data, so it has to end
  // when other is destroyed, even though its runner lives on.
  Running running = sleeper->run(other.sleep(0.1f, "wait"));
  EXPECT_TRUE(running);
  destroy(*other.object);
  EXPECT_FALSE(running);
  pass(0.3f);
  EXPECT_EQ(diary, (Words{"wait begins"}));
}

TEST_F(TimeTest, CallsAreCancelledByName) {
  for (int i = 0; i < 2; ++i) sleeper->later("A", 0.1f, [] { diary.push_back("A"); });
  sleeper->later("B", 0.1f, [] { diary.push_back("B"); });
  // One cancel removes both calls of that name.
  sleeper->cancel("A");
  EXPECT_TRUE(sleeper->pending("B"));
  pass(0.2f);
  EXPECT_EQ(diary, (Words{"B"}));
}

TEST_F(TimeTest, WaitingForManyThings) {
  sleeper->run(sleeper->waitForValue());
  sleeper->run(sleeper->steps(3));
  sleeper->run(sleeper->nested());
  frames(30);
  // "value" is missing because its condition is still false; the other two routines went on
  // regardless.
  EXPECT_EQ(diary, (Words{"inner begins", "steps 3", "inner", "outer", "moved"}));
  EXPECT_EQ(sleeper->object->position(), vec2(4, 0));
  sleeper->value = 3;
  frames(1);
  EXPECT_EQ(diary.back(), "value");
}

TEST_F(TimeTest, AConditionMayEndItsOwnRoutine) {
  Running running = sleeper->run(sleeper->endItself());
  frames(2);
  EXPECT_TRUE(running);
  sleeper->value = 1;
  frames(2);
  EXPECT_FALSE(running);
  EXPECT_TRUE(diary.empty());
}

TEST_F(TimeTest, AFailingRoutineStopsNoOther) {
  sleeper->run(sleeper->fail());
  sleeper->run(sleeper->sleep(0.1f, "wait"));
  pass(0.3f);
  EXPECT_EQ(diary.back(), "wait");
  EXPECT_NE(takeErrors().find("routine of Sleeper: on purpose"), std::string::npos);
}

TEST_F(TimeTest, TweensEndSilentlyWithTheirTarget) {
  Tween t = moveTo(*sleeper->object, {9, 0}, 0.1f).onEnd([] { diary.push_back("end"); }).onGone([] { diary.push_back("gone"); });
  frames(1);
  destroy(*sleeper->object);
  pass(0.3f);
  // Neither onEnd nor onGone is called when the target is destroyed.
  EXPECT_TRUE(diary.empty());
  EXPECT_FALSE(t.running());

  // Whoever still holds one may stop or finish it before it was noticed.
  Object& target = make("Target");
  Tween held = tween(target, 1, [](float) { diary.push_back("shown"); }).onGone([] { diary.push_back("gone"); });
  destroy(target);
  held.finish();
  EXPECT_TRUE(diary.empty());
}

TEST_F(TimeTest, ATweenStoppedByItsOwnValueStepsNoMore) {
  // The value function stops its own tween, so onStep must not follow even in that same frame.
  Tween t = tween(*sleeper, 1, [&](float) { t.stop(); }).onStep([] { diary.push_back("step"); });
  frames(3);
  EXPECT_TRUE(diary.empty());
}

TEST_F(TimeTest, LoopsAndTurns) {
  float value = -1;
  // One way takes 6 frames: the value is 1 after 6, halfway back at 0.5 after 9, and rests at 0
  // after 13.
  tween(*sleeper, 0.1f, [&](float t) { value = t; }).ease(Ease::Linear).loop(2).backAndForth();
  frames(6);
  EXPECT_FLOAT_EQ(value, 1);
  frames(3);
  EXPECT_FLOAT_EQ(value, 0.5f);
  frames(4);
  EXPECT_FLOAT_EQ(value, 0);
}

TEST_F(TimeTest, ListenersComeAndGoWhileRaised) {
  Event<int> event;
  Object& owner = make("Listener");
  event.listen(owner, [&](int n) {
    diary.push_back("first " + std::to_string(n));
    destroy(owner);
    // Added while the event is being raised, so it is first called by the second one.
    event.listen(*sleeper, [](int) { diary.push_back("late"); });
  });
  event.listen(*sleeper, [](int) { throw std::runtime_error("on purpose"); });
  event.listen(*sleeper, [](int) { diary.push_back("third"); });
  event(1);
  event(2);
  // The first listener is gone after one call, and the one that throws doesn't keep "third" from
  // being called.
  EXPECT_EQ(diary, (Words{"first 1", "third", "third", "late"}));
  EXPECT_NE(takeErrors(), "");
}

TEST_F(TimeTest, FramesAndStepsMeetAgainAfterSlowMotion) {
  for (float length : {0.02f, 0.05f, 0.9f}) {
    slowDown(length);
    // 1.5 seconds outlast even the longest slow motion of 0.9, so ordinary frames have to be back
    // on whole multiples of their ticks.
    pass(1.5f);
    EXPECT_EQ(clocks().ticks % kTicksPerFrame, 0) << length;
  }
}
