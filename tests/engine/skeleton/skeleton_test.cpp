/*
 * Checks skeleton files and the figures made from them. The first tests build rigs from JSON text
 * and look at the logged mistakes or the merged result; the rest instantiate the toy tank and test
 * its events, time, skins and the objects tied to its bones. Those tests compare bone places in
 * the figure's own space with object places in the world, so they convert between the two.
 */
#include "engine/skeleton/skeleton.h"

#include "engine/core/assets.h"
#include "engine/core/json.h"
#include "engine/core/log.h"
#include "tests/engine/world_fixture.h"

TEST(Assets, EverySkeletonIsWithoutMistakes) {
  for (const std::string& path : assetsIn("", Rig::kEnding)) EXPECT_EQ(SkeletonData::check(path), 0) << path;
}

TEST(SkeletonData, MistakesNameTheirPlace) {
  struct {
    const char *json, *message;
  } cases[] = {
      {R"({"bnoes": {}})", R"(T: a skeleton has no "bnoes"; did you mean "bones"?)"},
      {R"({"bones": {"gun": {"parent": "hull"}, "hull": {}}})", R"(T: bones.gun: no bone "hull" stands above it)"},
      {R"({"bones": {"gun": {"att": 1}}})", R"(T: bones.gun: Bone has no field "att"; did you mean "at"?)"},
      {R"({"bones": {"gun": {}}, "slots": {"gnu": {"picture": ""}}})", R"(T: slots.gnu: there is no bone "gnu"; did you mean "gun"?)"},
      {R"({"bones": {"gun": {}}, "slots": {"gun": {}}})", R"(T: slots.gun: there is no picture "gun")"},
      {R"({"bones": {"gun": {}}, "skins": {"red": {"gum": "#ff0000"}}})", R"(T: skins.red.gum: there is no slot "gum")"},
      {R"({"bones": {"gun": {}}, "animations": {"Shoot": {"gum.x": [[0, 1]]}}})",
       R"(T: animations.Shoot.gum.x: there is no bone "gum"; did you mean "gun"?)"},
      {R"({"bones": {"gun": {}}, "animations": {"Shoot": {"gun.angel": [[0, 1]]}}})",
       R"(nothing is named "angel" here; did you mean "angle"?)"},
      {R"({"bones": {"gun": {}}, "animations": {"Shoot": {"gun.at": [[0, 1, 2], [1, 5]]}}})",
       R"(T: animations.Shoot.gun.at[1]: a key is written as [time, x, y])"},
      {R"({"bones": {"gun": {}}, "animations": {"Shoot": {"gun.x": [[1, 1], [0, 5]]}}})", "times start at 0 and grow"},
      {R"({"bones": {"gun": {}}, "animations": {"Shoot": {"gun.x": [[1, 1, "OutQad"]]}}})", R"(did you mean "OutQuad"?)"},
      {R"({"extends": "Units/none"})", R"(T: extends "Units/none", which doesn't exist)"},
  };
  for (auto& [json, message] : cases) {
    // The built rig is thrown away, since the logged errors are what counts. Some rows hold just a
    // part of the message, hence the search below instead of a comparison.
    Rig::build(parseJson(json, "T"), "T");
    std::string errors = takeErrors();
    EXPECT_NE(errors.find(message), std::string::npos) << "expected " << message << "\ngot " << errors;
  }
}

TEST(SkeletonData, ExtendingKeepsTheRigAndItsOrder) {
  Rig rig = Rig::build(parseJson(R"({
    "extends": "Samples/toy-tank", "pictures": "Samples/toy-tank/rust-",
    "bones": {"gun": {"at": [64, 0]}, "flag": {"parent": "hull"}},
    "skins": {"Third": {"gun": {"angle": 5}}}, "animations": {"Move": null}})",
                                 "T"),
                       "T");
  // Positions are written in pixels, 64 to a unit, so [64, 0] becomes (1, 0). The gun gives no
  // parent here and keeps the inherited one.
  EXPECT_EQ(rig.bones[rig.bone("gun")].at, vec2(1, 0));
  EXPECT_EQ(rig.bones[rig.bone("gun")].parent, rig.bone("turret"));
  EXPECT_EQ(rig.bones.back().name, "flag");
  // The new skin comes after the two that the toy tank has, at 0 and 1.
  EXPECT_EQ(rig.skin("Third"), 2);
  // A null entry removes the inherited animation.
  EXPECT_EQ(rig.animations.names(), (std::vector<std::string>{"Idle", "Shoot"}));
  // "Third" changes just the gun, so its hull is the inherited look, but found under the new
  // picture prefix.
  EXPECT_EQ(rig.skins[2].pictures[rig.skins[2].looks[rig.slot("hull")].picture].path(), "Samples/toy-tank/rust-hull");
}

namespace {
class SkeletonTest : public WorldTest {
 protected:
  Skeleton& toy() { return *instantiate(Template::named("Samples/toy-tank")).get<Skeleton>(); }
};
void expectNear(vec2 a, vec2 b) { EXPECT_LT(glm::length(a - b), 1e-3f) << a.x << ", " << a.y << " instead of " << b.x << ", " << b.y; }
}  // namespace

TEST_F(SkeletonTest, InitialisingAgainDropsListenersAndChanges) {
  Skeleton& tank = toy();
  int shots = 0;
  auto listen = [&] { tank.events.listen(tank, [&](const std::string& name, float) { shots += name == "shoot"; }); };
  listen();
  tank.takeBone("gun", {.angle = 90});
  tank.initialise();
  // Were the first listener still there, one shot would count twice.
  listen();
  EXPECT_EQ(tank.current()->name, "Idle");
  EXPECT_NEAR(tank.bonePlace("gun").x.y, 0, 0.01);
  tank.play("Shoot");
  pass(1);
  EXPECT_EQ(shots, 1);

  // A listener that starts the figure anew hears no more of the same frame.
  tank.events.listen(tank, [&](const std::string&, float) { tank.initialise(); });
  tank.play("Shoot", true);
  // One call covers five seconds of a loop, yet the count rises by one, because the second
  // listener cuts it short at the first event.
  tank.advance(5);
  EXPECT_EQ(shots, 2);
}

TEST_F(SkeletonTest, StandsStillWhileFrozenUnlessOnRealTime) {
  Skeleton &frozen = toy(), &real = toy();
  real.realTime = true;
  frames(1);
  Freeze freeze;
  freeze.hold();
  // Both figures have run for the same single frame, so this time is the starting point for the
  // real one too.
  float before = frozen.current()->time;
  pass(0.5f);
  EXPECT_EQ(frozen.current()->time, before);
  EXPECT_NEAR(real.current()->time, before + 0.5f, 0.01);
}

TEST_F(SkeletonTest, SkinsGoByNameAndPosition) {
  Skeleton& tank = toy();
  EXPECT_TRUE(tank.setSkin("Level_2"));
  EXPECT_FALSE(tank.setSkin("Level_9"));
  // The tank has two skins, so position 2 is past the end. A refused skin leaves the current one
  // in place, as the next line shows.
  EXPECT_FALSE(tank.setSkin(2));
  EXPECT_EQ(tank.currentSkin(), "Level_2");
  EXPECT_TRUE(tank.setSkin(0));
  EXPECT_EQ(tank.currentSkin(), "default");
}

TEST_F(SkeletonTest, ObjectsFollowLeadAndAreReached) {
  Skeleton& tank = toy();
  // No animation may move the bones while their places are compared.
  tank.clearTracks();
  tank.object->setPosition(vec2(10, 0));
  tank.object->setScale(vec2(-2, 2));  // looks to the left
  BoneFollower* muzzle = tank.getInChildren<BoneFollower>();
  // Bone places are in the figure's space; toWorld adds the object's position and its mirrored,
  // doubled scale.
  auto inWorld = [&](const char* bone) { return tank.object->toWorld(tank.bonePlace(bone).at); };

  tank.takeBone("gun", {.angle = 90});
  frames(1);
  // The muzzle sits 114 pixels along the gun, which points up now: 114 / 64 units, doubled by the
  // scale, is about 3.56.
  expectNear(muzzle->object->position(), inWorld("gun") + vec2(0, 2 * 114 / 64.0f));

  // Lead turns the direction round: the bone now goes where the object is.
  muzzle->mode = BoneMode::Lead;
  muzzle->object->setPosition(vec2(3, 7));
  frames(1);
  expectNear(inWorld("muzzle"), {3, 7});

  muzzle->mode = BoneMode::Reach;  // turret and gun bend
  vec2 goal = inWorld("turret") + vec2(-1, 3);
  muzzle->object->setPosition(goal);
  frames(1);
  expectNear(inWorld("muzzle"), goal);
  muzzle->object->setPosition(inWorld("turret") + vec2(0, 100));  // too far: stretched towards it
  frames(1);
  // The tip can't get there, but it must lie on the straight line up from the turret, so x is
  // compared and y is not.
  EXPECT_NEAR(inWorld("muzzle").x, inWorld("turret").x, 1e-2);

  muzzle->mode = BoneMode::Follow;
  tank.setUpPose();
  frames(1);
  expectNear(muzzle->object->position(), inWorld("muzzle"));

  Object& bird = make("Bird");  // not below the tank
  tank.link(bird, "antenna", BoneMode::Follow);
  // Linking puts the object in place at once, without a frame in between.
  expectNear(bird.position(), inWorld("antenna"));
  bird.setActive(false);
  // A link made while the object is inactive must still work once it is active again.
  tank.link(bird, "antenna", BoneMode::Lead);
  bird.setPosition(vec2(1, 9));
  bird.setActive(true);
  frames(1);
  expectNear(inWorld("antenna"), {1, 9});

  muzzle->mode = BoneMode::Reach;
  frames(1);
  // The muzzle's follower is still in Reach mode and names bones that are gone; the steps and
  // frames after this must cope with that.
  tank.data = {};  // without those bones
  tank.initialise();
  tank.advance(1);
  EXPECT_EQ(tank.widestBounds(), Box());
  frames(1);
}

TEST_F(SkeletonTest, FollowersAreInPlaceWhenAnEventComes) {
  Skeleton& tank = toy();
  Object* muzzle = tank.object->child("FirePoint");
  vec2 seen;
  tank.events.listen(tank, [&](const std::string&, float) { seen = muzzle->position(); });
  tank.play("Shoot");
  tank.advance(0.05f);  // the gun is back by 26
  // The world position can be compared directly with the bone's place because the tank stands
  // unmoved and unscaled.
  expectNear(seen, tank.bonePlace("muzzle").at);
}
