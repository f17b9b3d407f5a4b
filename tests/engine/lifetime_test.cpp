// Whatever a hook does to the tree, nothing runs on what is gone, and the rest goes on.
#include "engine/core/routine.h"
#include "engine/core/tween.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "tests/engine/world_fixture.h"

namespace {
// The order matters: the loop below runs from Enable up to kHooks, which is also the length of the
// array. Create stays out, as an active object has passed it before a test can set its call.
enum Hook { Create, Enable, Disable, Start, Step, Frame, LateFrame, Destroy, kHooks };

// Lets a test put its own code into each hook. A hook without any does nothing.
class Hooked : public Component {
 public:
  std::function<void()> calls[kHooks];
  int frames = 0;

  void call(Hook hook) {
    if (calls[hook]) calls[hook]();
  }
  void onCreate() override { call(Create); }
  void onEnable() override { call(Enable); }
  void onDisable() override { call(Disable); }
  void onStart() override { call(Start); }
  void onStep(float) override { call(Step); }
  // Counts before the call, so that a frame in which the hook destroys its object is still
  // counted.
  void onFrame(float) override { ++frames, call(Frame); }
  void onLateFrame(float) override { call(LateFrame); }
  void onDestroy() override { call(Destroy); }
};
COMPONENT(Hooked, Component)

class LifetimeTest : public WorldTest {
 protected:
  void SetUp() override {
    WorldTest::SetUp();
    startPhysics();
  }
};

// Never ends by itself: it runs until its object is hidden or destroyed. It counts after each
// wait, and the number it points to must live as long as it does.
Routine count(int* frames) {
  while (true) {
    co_await nextFrame();
    ++*frames;
  }
}
}  // namespace

TEST_F(LifetimeTest, AnyHookMayDestroyAnything) {
  // Seven hooks with four victims each: the parent, the object itself, its child and its sibling.
  for (int hook = Enable; hook < kHooks; ++hook)
    for (int who = 0; who < 4; ++who) {
      Object& root = make("Root");
      Object& own = make("Own", &root);
      std::array<Object*, 4> all{&root, &own, &make("Below", &own), &make("Beside", &root)};
      for (Object* each : all) {  // what comes after the hook's own component must hear of it too
        each->add<Hooked>();
        each->add<Body>();
        each->add<CircleCollider>();
        each->add<Hooked>();
      }
      bool called = false;
      // The reference turns empty once the victim is gone, so a hook that runs in every frame
      // doesn't destroy it twice.
      own.get<Hooked>()->calls[hook] = [&called, victim = Ref<Object>(all[who])] {
        called = true;
        if (victim) destroy(*victim);
      };
      frames(2);
      // Hooks not reached by plain frames are brought about: hiding calls Disable, showing calls
      // Enable. Once the hook has run, root may be gone and must not be touched.
      if (!called) root.setActive(false);
      frames(2);
      if (!called) root.setActive(true);
      frames(2);
      // Comes before the check, because Destroy is called only here, and before the flag it sets
      // goes out of scope.
      world().clear();
      EXPECT_TRUE(called) << hook;
    }
}

TEST_F(LifetimeTest, WhatAHookSetsFreeGoesOn) {
  Object& tank = make("Tank");
  Object& smoke = make("Smoke", &tank);
  tank.add<Hooked>().calls[Disable] = [&] { smoke.setParent(nullptr); };
  Hooked& puffs = smoke.add<Hooked>();
  frames(1);
  destroy(tank);
  frames(3);
  // One frame before and three after: the smoke misses none while its former parent is destroyed.
  EXPECT_EQ(puffs.frames, 4);
}

TEST_F(LifetimeTest, AllBelowHearOfTheirEndWhateverTheirOrder) {
  Object& tank = make("Tank");
  int ended = 0;
  for (const char* name : {"Gun", "Hull", "Track"}) {
    Object& part = make(name, &tank);
    // Each part moves to the front of its siblings while these are being told, which must neither
    // skip one nor tell one twice.
    part.add<Hooked>().calls[Destroy] = [&ended, &part] { ++ended, part.toFront(); };
  }
  destroy(tank);
  EXPECT_EQ(ended, 3);
}

TEST_F(LifetimeTest, TheFirstOneIsFoundAlsoWhileOthersAreMade) {
  Hooked& first = make("First").add<Hooked>();
  Object& second = make("Second");
  second.setActive(false);
  Hooked* found = nullptr;
  // The object is inactive, so Create waits until setActive(true). The search then runs while this
  // object's components are being made, and must still find the older one.
  second.add<Hooked>().calls[Create] = [&] { found = find<Hooked>(); };
  second.add<Hooked>();
  second.setActive(true);
  EXPECT_EQ(found, &first);
}

TEST_F(LifetimeTest, NothingStartsOnWhatIsGone) {
  Object& tank = make("Tank");
  tank.setActive(false);
  tank.add<Hooked>();
  Hooked& late = tank.add<Hooked>();
  late.calls[Create] = [] { ADD_FAILURE() << "it was destroyed before"; };
  // The first component destroys the second before its turn has come, so the second must not be
  // created any more.
  tank.get<Hooked>()->calls[Create] = [&] { destroy(late); };
  tank.setActive(true);

  Object& flag = make("Flag");
  flag.add<Body>();
  Ref<Object> ref = flag;
  destroy(tank);
  flag.setParent(&tank);  // goes with it
  // Empty at once, without waiting for a frame. The frames after it must get along without the
  // flag's body.
  EXPECT_FALSE(ref);
  frames(2);

  // An object made while the world is being cleared has to go as well.
  make("Enemy").add<Hooked>().calls[Destroy] = [&] { make("Wreck"); };
  world().clear();
  EXPECT_TRUE(world().roots().empty());
}

TEST_F(LifetimeTest, RoutinesOfPlainObjectsEndWithThem) {
  Object& object = make("Plain");
  int hidden = 0, gone = 0;
  run(object, count(&hidden));
  frames(2);
  object.setActive(false);
  // Showing the object again doesn't bring the first routine back: its count stays at 2 through
  // the frames that follow.
  object.setActive(true);
  run(object, count(&gone));
  frames(2);
  destroy(object);
  frames(2);
  EXPECT_EQ(hidden, 2);
  EXPECT_EQ(gone, 2);
}
