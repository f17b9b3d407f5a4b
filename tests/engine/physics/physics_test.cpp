/*
 * Tests bodies, colliders, joints and queries by running whole frames of a small world. Helpers
 * build balls, tanks and ground; pass and frames let time go by, and then places, speeds and
 * touches are compared with values worked out from sizes and speeds. Feeler records touches and
 * can run code in the middle of one, which is how changes during a simulation step are tried. Many
 * checks come right after a change without a frame between, because queries and getters must
 * already know of it.
 */
#include "engine/physics/physics.h"

#include "engine/core/json.h"
#include "engine/core/layers.h"
#include "engine/core/log.h"
#include "engine/core/tween.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/joints.h"
#include "engine/stage/stage.h"
#include "tests/engine/world_fixture.h"

namespace {
struct Feeler : Component {  // writes down what it touches
  std::vector<std::string> began;
  int touching = 0;
  // Lets a test act from within the touch itself, for example destroy one of the two objects.
  std::function<void(Collider&)> then;
  void onTouch(Collider& other) override {
    // Written down before then runs, as that may destroy the other object or this one; nothing is
    // used after it.
    began.push_back(other.object->name);
    if (then) then(other);
  }
  void onTouching(Collider&) override { ++touching; }
};
COMPONENT(Feeler, Component)

class PhysicsTest : public WorldTest {
 protected:
  void SetUp() override {
    WorldTest::SetUp();
    startPhysics();
  }
  Object& at(const std::string& name, vec2 place, const char* layer = "Ground", Object* parent = nullptr) {
    Object& object = make(name, parent);
    object.layer = layerNumber(layer);
    // A place in the world, also for an object with a parent, so helpers needn't work out local
    // values.
    object.setPosition(place);
    return object;
  }
  Object& ground(float height = 0) {
    Object& object = at("Ground", {0, height});
    // Level, but made of several edges, so things also roll and land where two of them meet.
    object.add<EdgeCollider>().points = {{-100, 0}, {-20, 0}, {0, 0}, {20, 0}, {400, 0}};
    return object;
  }
  Body& ball(const std::string& name, vec2 place, const char* layer = "Ground", float radius = 0.5f) {
    Object& object = at(name, place, layer);
    object.add<CircleCollider>().radius = radius;
    return object.add<Body>();
  }
  // A 3 by 1 hull with five wheels as children, each with its own body. They sit at x = -1.2,
  // -0.6, 0, 0.6 and 1.2, 0.7 below the middle, with radius 0.3, so on level ground the hull rests
  // at 0.7 + 0.3 = 1. Several tests below check for that height.
  Object& tank(vec2 place, float motorSpeed = 0) {
    Object& tank = at("Tank", place, "Player");
    tank.add<BoxCollider>().size = {3, 1};
    tank.add<Body>().mass = 10;
    for (int i = 0; i < 5; ++i) {
      Object& wheel = at("Wheel" + std::to_string(i), place + vec2(i * 0.6f - 1.2f, -0.7f), "AlliesWheel", &tank);
      wheel.add<CircleCollider>().radius = 0.3f;
      wheel.add<Body>();
      wheel.add<WheelJoint>().motorSpeed = motorSpeed;
    }
    return tank;
  }
};
void expectNear(vec2 a, vec2 b, float slack) {
  EXPECT_NEAR(a.x, b.x, slack);
  EXPECT_NEAR(a.y, b.y, slack);
}
}  // namespace

TEST_F(PhysicsTest, ForcesActForOneStepAndImpulsesAtOnce) {
  Body& body = ball("Ball", {0, 0});
  body.gravityScale = 0;
  body.kind = BodyKind::Static;
  pass(0.1f);
  body.kind = BodyKind::Dynamic;  // set free and pushed in one go
  body.addForce({400, 0});
  pass(0.5f);
  // The push of 400 adds 8 once; the rest of the half second adds nothing. It must not be lost
  // either, although the body was static until just before.
  EXPECT_NEAR(body.velocity().x, 8, 1e-4f);
  body.mass = 4;
  body.addImpulse({0, 8});
  // An impulse of 8 on a mass of 4 adds 2, and it shows without a frame.
  expectNear(body.velocity(), {8, 2}, 1e-4f);
  body.setVelocity({500, 0});
  frames(3);
  // Speeds are capped at 100, whatever is set.
  EXPECT_LE(body.velocity().x, 100.01f);
}

TEST_F(PhysicsTest, TankDrivesStopsAndSleeps) {
  ground();
  // A negative motor speed drives to the right, a positive one to the left.
  Object& mine = tank({0, 1.5f}, -500);
  pass(2);
  EXPECT_GT(mine.position().x, 3);
  EXPECT_NEAR(mine.position().y, 1, 0.2f);
  EXPECT_NEAR(mine.angle(), 0, 5);
  for (WheelJoint* wheel : mine.all<WheelJoint>()) wheel->motorSpeed = 0;
  pass(4);
  float x = mine.position().x;
  EXPECT_FALSE(mine.get<Body>()->awake());
  // The tank is asleep by now, so a new motor speed has to wake it.
  for (WheelJoint* wheel : mine.all<WheelJoint>()) wheel->motorSpeed = 500;
  pass(2);
  EXPECT_LT(mine.position().x, x - 3);
}

TEST_F(PhysicsTest, MovedByCodeATankKeepsItsWheelsAlsoMirroredAndGrown) {
  ground();
  Object& mine = tank({0, 1.2f});
  pass(2);
  std::vector<vec2> before;
  for (Object* wheel : mine.children()) before.push_back(wheel->position() - mine.position());
  // Wheels have bodies of their own, yet when code moves the hull they must go along instead of
  // being dragged back by their joints.
  mine.setPosition({50, mine.position().y});
  pass(1);
  EXPECT_NEAR(mine.position().x, 50, 0.05f);
  for (size_t i = 0; i < before.size(); ++i) expectNear(mine.children()[i]->position() - mine.position(), before[i], 0.05f);

  mine.setScale(vec2(-1, 1));
  pass(1);
  for (size_t i = 0; i < before.size(); ++i)
    expectNear(mine.children()[i]->position() - mine.position(), {-before[i].x, before[i].y}, 0.05f);

  // Twice the size doubles the wheel offsets and radii, so the hull rests at 2 × (0.7 + 0.3) = 2.
  scaleTo(mine, {-2, 2}, 1);
  pass(3);
  for (size_t i = 0; i < before.size(); ++i)
    expectNear(mine.children()[i]->position() - mine.position(), {-2 * before[i].x, 2 * before[i].y}, 0.2f);
  EXPECT_NEAR(mine.position().y, 2, 0.2f);
}

TEST_F(PhysicsTest, SimulationTakesKinematicBodiesAlongButNotDynamicOnes) {
  Body& top = ball("Top", {0, 0}, "UI");
  // Both Ram and Loose are children of the falling ball. The kinematic one keeps its offset of (1,
  // 0), while the dynamic one moves by its own physics and, without gravity, stays at (2, 0).
  Body& ram = at("Ram", {1, 0}, "UI", top.object).add<Body>();
  ram.kind = BodyKind::Kinematic;
  ram.object->add<BoxCollider>();
  Body& loose = at("Loose", {2, 0}, "UI", top.object).add<Body>();
  loose.gravityScale = 0;
  pass(1);
  EXPECT_LT(top.object->position().y, -4);
  expectNear(ram.object->position(), top.object->position() + vec2(1, 0), 1e-4f);
  expectNear(loose.object->position(), {2, 0}, 1e-4f);
  // Asks physics rather than the object, so the shape must have moved along too.
  Collider* found = firstInCircle(ram.object->position(), 0.1f);
  ASSERT_TRUE(found);
  EXPECT_EQ(found->object, ram.object);
}

TEST_F(PhysicsTest, WhatDrivesIsDrawnWithoutJudder) {
  Body& top = ball("Top", {0, 0}, "UI");
  // Below is a child of Top and has the same speed; if its parent's movement were added to its
  // own, it would show twice the way.
  Body& below = at("Below", {1, 0}, "UI", top.object).add<Body>();
  for (Body* body : {&top, &below}) {
    body->gravityScale = 0;
    body->setVelocity({6, 0});
  }
  frames(4);
  for (int i = 0; i < 12; ++i) {
    // The last column of the matrix is the drawn place. At 6 units a second and 60 frames a second
    // it must advance by 0.1 in each frame, though steps and frames don't come in pairs.
    vec2 before[] = {shownPlace(*top.object)[3], shownPlace(*below.object)[3]};
    frames(1);
    EXPECT_NEAR(shownPlace(*top.object)[3].x - before[0].x, 0.1f, 1e-4f) << i;
    EXPECT_NEAR(shownPlace(*below.object)[3].x - before[1].x, 0.1f, 1e-4f) << i;
  }
}

TEST_F(PhysicsTest, GrowingShapesGiveNoNewContactAndTinyOnesAreOff) {
  ground();
  Body& body = ball("Ball", {0, 0.5f});
  Feeler& feeler = body.object->add<Feeler>();
  pass(1);
  EXPECT_EQ(feeler.began, std::vector<std::string>{"Ground"});
  EXPECT_GT(feeler.touching, 40);
  // Radius 0.5 grows to 1.5, and the ball's middle rises with it. The contact with the ground has
  // to survive the changing shape, so began stays at one entry.
  scaleTo(*body.object, 3, 1);
  pass(2);
  EXPECT_NEAR(body.object->position().y, 1.5f, 0.03f);
  EXPECT_EQ(feeler.began.size(), 1u);
  // The top of the ball is now at 3, so a small circle at 2.9 finds it alone.
  EXPECT_EQ(overlapCircle({0, 2.9f}, 0.05f).size(), 1u);
  body.object->setScale(0.01f);
  // The ball still hangs at 1.5, in the way of the ray, but at radius 0.005 its collider is off.
  // The ray ends 0.1 above the ground so as not to hit that.
  EXPECT_TRUE(castRayAll({0, 5}, {0, -1}, 5 - 0.1f).empty());
}

TEST_F(PhysicsTest, FeltLayersPassAndTellOnceAndTriggersToo) {
  // The same outcome is expected from the layers alone and from a trigger.
  for (bool trigger : {false, true}) {
    world().clear();
    Body& mine = ball("Mine", {-2, 0}, "Player");
    Body& enemy = ball("Enemy", {0, 0}, "Enemy");
    Body& other = ball("Other", {1, 0}, "Player");
    for (Body* body : {&mine, &enemy, &other}) body->gravityScale = 0;
    mine.object->get<Collider>()->trigger = trigger;
    Feeler &feels = mine.object->add<Feeler>(), &felt = enemy.object->add<Feeler>();
    mine.setVelocity({4, 0});
    pass(1);
    // From -2 at speed 4 for one second: it has gone through Enemy and Other unhindered.
    expectNear(mine.object->position(), {2, 0}, 0.1f);
    expectNear(enemy.object->position(), {0, 0}, 1e-4f);
    EXPECT_EQ(feels.began, std::vector<std::string>{"Enemy"});
    // Other stands 1 away from Enemy, which is the sum of their radii, so they touch from the
    // start and it comes before Mine.
    EXPECT_EQ(felt.began, (std::vector<std::string>{"Other", "Mine"}));
    pass(1);
    EXPECT_FALSE(enemy.awake());
  }
}

TEST_F(PhysicsTest, TouchedThingsMayChangeAndDestroyEverything) {
  ground();
  Body &a = ball("A", {0, 0.6f}), &b = ball("B", {0, 1.8f}), &c = ball("C", {3, 0.6f});
  Feeler &first = a.object->add<Feeler>(), &third = c.object->add<Feeler>();
  Ref<Object> gone = b.object;
  first.then = [&](Collider& other) {
    // Only for the ground: at its new place A touches New at once, as they are 1 apart with radii
    // of 0.5, and without this check all would be done again.
    if (other.object->name == "Ground") {
      destroy(*b.object);
      a.kind = BodyKind::Static;
      a.object->setPosition({10, 10});
      ball("New", {10, 11});
    }
  };
  // The ball destroys itself while its own touch is being reported.
  third.then = [&](Collider&) { destroy(*c.object); };
  Ref<Object> third_ = c.object;
  pass(1);
  EXPECT_FALSE(gone);
  EXPECT_FALSE(third_);
  EXPECT_EQ(first.began, (std::vector<std::string>{"Ground", "New"}));
  expectNear(a.object->position(), {10, 10}, 1e-4f);
}

TEST_F(PhysicsTest, NothingPassesTheGround) {
  ground();
  for (bool trigger : {false, true}) {
    // 60.3 and 1 start above the ground, -0.3 already below it, where a shot must still hit
    // instead of falling on.
    for (float start : {60.3f, 1.0f, -0.3f}) {  // the last one: its barrel reaches into a hill
      Body& shot = ball("Shot", {0, start}, "AlliesProjectile", 0.05f);
      shot.object->get<Collider>()->trigger = trigger;
      int hits = 0;
      float lowest = 1000;
      shot.object->add<Feeler>().then = [&](Collider&) {
        ++hits;
        lowest = shot.object->position().y;
        destroy(*shot.object);
      };
      // At this speed a shot moves over 1.6 units in a frame but is just 0.1 wide, so checking
      // places after each step would miss the line.
      shot.setVelocity({0, -100});
      pass(1);
      EXPECT_EQ(hits, 1) << trigger << " " << start;
      // A shot from above may sink to -0.1, the one from -0.3 to -0.4.
      EXPECT_GT(lowest, std::min(start, 0.0f) - 0.1f) << trigger << " " << start;
      EXPECT_LT(lowest, 1) << trigger << " " << start;
      frames(1);
    }
  }
  // The distance is 500 although the direction has length 7, so it is counted in units, not in
  // lengths of the direction. The second ray starts beneath the line, which counts as inside the
  // ground: distance 0.
  RayHit above = castRay({3, 500}, {0, -7}), below = castRay({3, -1}, {0, -1}, 1);
  EXPECT_NEAR(above.distance, 500, 0.01f);
  expectNear(above.normal, {0, 1}, 1e-3f);
  ASSERT_TRUE(below);
  EXPECT_EQ(below.distance, 0);
  EXPECT_TRUE(firstInCircle({3, -5}, 0.1f));
  EXPECT_FALSE(firstInCircle({3, 0.2f}, 0.1f));
}

TEST_F(PhysicsTest, NeitherHardPushesNorTinyThingsPassTheGround) {
  ground();
  Body& pushed = ball("Pushed", {0, 0.8f});
  pushed.addForce({0, -1e5f});
  pass(1);
  EXPECT_GT(pushed.object->position().y, 0.4f);
  std::vector<Object*> tiny;
  // Heights rise by 0.01 from ball to ball, so they reach the ground at different moments of a
  // step; the one at x = 20 lands where two edges meet.
  for (int i = 0; i < 20; ++i) tiny.push_back(ball("Tiny", {2.0f + i, 0.65f + i * 0.01f}, "Ground", 0.05f).object);
  pass(2);
  for (Object* each : tiny) EXPECT_GT(each->position().y, 0) << each->position().x;
}

TEST_F(PhysicsTest, WhatHasNoShapeFliesLikeTheRestUntilItGetsOne) {
  ground();
  // Plain has no collider and Round has one. Drag, gravity, spin, force and the speed cap must
  // work alike on both, so each frame compares them.
  Body &plain = at("Plain", {0, 20}, "UI").add<Body>(), &round = ball("Round", {0, 20}, "UI");
  for (Body* body : {&plain, &round}) {
    body->drag = 0.5f;
    body->gravityScale = 0.7f;
    body->setVelocity({30, 10});
    body->setAngularVelocity(90);
  }
  for (int i = 0; i < 90; ++i) {
    for (Body* body : {&plain, &round}) {
      if (i == 30) body->addForce({-900, 400});
      // Above the cap of 100, so that the limit is compared too.
      if (i == 60) body->setVelocity({500, 0});
    }
    frames(1);
    expectNear(plain.object->position(), round.object->position(), 1e-3f);
    EXPECT_NEAR(plain.object->angle(), round.object->angle(), 1e-2f);
  }
  plain.object->layer = layerNumber("Explode");
  // From now on it is an ordinary ball, which has to land and rest on its radius.
  plain.object->add<CircleCollider>();
  pass(10);
  EXPECT_NEAR(plain.object->position().y, 0.5f, 0.02f);
}

TEST_F(PhysicsTest, QueriesSeeAllMovesTriggersAndMasksInOrderOfCreation) {
  // Far is made before Near, so the order of creation differs from the order by distance.
  Object& far = at("Far", {8, 0}, "Enemy");
  Object& near = at("Near", {4, 0}, "Enemy");
  Object& friendly = at("Friend", {2, 0}, "Player");
  for (Object* object : {&far, &near, &friendly}) object->add<BoxCollider>().trigger = object == &near;
  auto names = [](const std::vector<Collider*>& found) {
    std::string all;
    for (Collider* c : found) all += c->object->name + " ";
    return all;
  };
  LayerMask enemies = layerMask({"Enemy"});
  EXPECT_EQ(names(overlapCircle({5, 0}, 4)), "Far Near Friend ");
  EXPECT_EQ(names(overlapBox({5, 0}, {20, 0.5f}, 0, enemies)), "Far Near ");
  // Turned upright, the box covers x from 4.75 to 5.25 and fits between Near, ending at 4.5, and
  // Far, starting at 7.5.
  EXPECT_EQ(names(overlapBox({5, 0}, {20, 0.5f}, 90, enemies)), "");
  EXPECT_EQ(names(overlapCircle({5, 0}, 4, LayerMask::all(), 2)), "Far Near ");
  EXPECT_EQ(firstInCircle({5, 0}, 4)->object, &far);

  // A short direction doesn't shorten the ray. The mask skips Friend, and Near is hit at 4 - 0.5 =
  // 3.5 even though it is a trigger.
  RayHit hit = castRay({0, 0}, {0.01f, 0}, kUnlimited, enemies);
  EXPECT_EQ(hit.collider->object, &near);
  expectNear(hit.point, {3.5f, 0}, 1e-3f);
  expectNear(hit.normal, {-1, 0}, 1e-3f);
  EXPECT_FALSE(castSegment({0, 0}, {3.4f, 0}, enemies));
  auto all = castRayAll({0, 0}, {5, 0});
  ASSERT_EQ(all.size(), 3u);
  // Rays list what they hit by distance, unlike the overlaps above: Far was made first and comes
  // last.
  EXPECT_EQ(all[2].collider->object, &far);

  near.setPosition({4, 10});
  far.layer = friendly.layer;
  friendly.get<BoxCollider>()->size = {1, 6};
  // Without a frame since the changes: Near has left the line and Far is no longer on the "Enemy"
  // layer.
  EXPECT_FALSE(castRay({0, 0}, {1, 0}, kUnlimited, enemies));
  frames(2);
  EXPECT_TRUE(castRay({0, 2.9f}, {1, 0}));

  RayHit box = castBox({0, 10}, {1, 1}, 45, {1, 0});
  ASSERT_TRUE(box);
  // Turned by 45 degrees, the unit box reaches √0.5, about 0.71, ahead of its middle, so it meets
  // the side at 3.5 after about 2.79.
  EXPECT_NEAR(box.distance, 3.5f - std::sqrt(0.5f), 0.03f);
  // The lower side at 11.5 is 1 above Near's upper side at 10.5, so 0.9 isn't enough.
  EXPECT_EQ(castBox({4, 12}, {1, 1}, 0, {0, -1}, 0.9f).collider, nullptr);
  EXPECT_NEAR(castBox({4, 12}, {1, 1}, 0, {0, -1}).distance, 1, 0.03f);
  expectNear(near.get<Collider>()->closestPoint({0, 10.2f}), {3.5f, 10.2f}, 1e-3f);
  // A point inside the shape is its own closest point.
  expectNear(near.get<Collider>()->closestPoint({4.1f, 10.2f}), {4.1f, 10.2f}, 1e-3f);
}

TEST_F(PhysicsTest, WhatATweenMovesTouchesSleepers) {
  ground();
  for (int kind = 0; kind < 3; ++kind) {
    Body& body = ball("Ball", {0, 0.5f});
    Feeler& feeler = body.object->add<Feeler>();
    pass(2);
    EXPECT_FALSE(body.awake());
    Object& wall = at("Wall", {-5, 0.5f});
    wall.add<BoxCollider>();
    // Kind 0 leaves the wall without a body; 1 is kinematic and 2 static.
    if (kind) wall.add<Body>().kind = kind == 1 ? BodyKind::Kinematic : BodyKind::Static;
    // The wall's right side ends at x = 0, so the sleeping ball must wake and be pushed to about
    // its radius, 0.5.
    moveTo(wall, {-0.5f, 0.5f}, 1);
    pass(2);
    EXPECT_EQ(feeler.began, (std::vector<std::string>{"Ground", "Wall"})) << kind;
    EXPECT_GT(body.object->position().x, 0.4f) << kind;
    destroy(wall);
    destroy(*body.object);
  }
}

TEST_F(PhysicsTest, FreezingHoldsExactlyAndLetsGo) {
  ground();
  Body& body = ball("Ball", {1, 3});
  body.freezeX = true;
  for (int i = 0; i < 60; ++i) {
    // Pushed anew in each frame, as a force lasts for one step.
    body.addForce({50, 0});
    frames(1);
    ASSERT_NEAR(body.object->position().x, 1, 1e-4f);
  }
  EXPECT_NEAR(body.object->position().y, 0.5f, 0.02f);
  body.freezeX = false;
  body.freeze = true;
  // Freezing holds against physics, not against code: the new place is taken and then kept.
  body.object->setPosition({2, 5});
  Feeler& feeler = body.object->add<Feeler>();
  Body& other = ball("Other", {2, 7});
  pass(2);
  expectNear(body.object->position(), {2, 5}, 1e-4f);
  EXPECT_EQ(feeler.began, std::vector<std::string>{"Other"});
  // Other lies on the frozen ball at 5 + 0.5 + 0.5 = 6.
  EXPECT_GT(other.object->position().y, 5.9f);
  body.freeze = false;
  pass(2);
  EXPECT_LT(body.object->position().y, 1);
}

TEST_F(PhysicsTest, PartsFindTheirBodyAgainWhenTheTreeChanges) {
  ground();
  Object& mine = tank({0, 1});
  Object& wheel = *mine.child("Wheel0");
  Object& plate = at("Plate", {0, 2}, "Player", &mine);
  plate.add<BoxCollider>();
  pass(0.5f);
  // Without a body of its own, the plate belongs to the nearest one above it, the hull's.
  EXPECT_EQ(plate.get<Collider>()->body(), mine.get<Body>());
  plate.setParent(nullptr);
  wheel.setParent(nullptr);
  wheel.get<Body>()->setVelocity({-5, 5});
  pass(1);
  EXPECT_EQ(plate.get<Collider>()->body(), nullptr);
  // Off the tank it has no body and stays where it was, so the ray from above meets it first.
  EXPECT_EQ(castRay({0, 10}, {0, -1}).collider->object, &plate);
  EXPECT_LT(wheel.position().x, -3);
  mine.setActive(false);
  EXPECT_FALSE(firstInCircle(mine.position(), 0.1f, layerMask({"Player"})));
  mine.setActive(true);
  pass(1);
  // Switched off and on again, the tank must stand on its remaining wheels as before.
  EXPECT_NEAR(mine.position().y, 1, 0.2f);
  destroy(*mine.get<Body>());
  mine.setPosition({0, 20});
  pass(0.2f);
  // With its body gone the hull no longer falls, but its collider can still be found.
  EXPECT_NEAR(mine.position().y, 20, 1e-4f);
  EXPECT_EQ(firstInCircle({0, 20}, 0.1f)->object, &mine);
}

TEST_F(PhysicsTest, HingesTurnWithinTheirLimits) {
  Object& base = at("Base", {0, 0}, "UI");
  base.add<Body>().kind = BodyKind::Static;
  Object& gun = at("Gun", {0, 0}, "UI", &base);
  // The box lies to one side of the hinge, so its weight pulls on the motor and the limits.
  gun.add<BoxCollider>().offset = {1, 0};
  gun.add<Body>();
  HingeJoint& hinge = gun.add<HingeJoint>();
  // The motor could turn 90 degrees in the second; the limit stops it at 30.
  hinge.limited = hinge.motor = true;
  hinge.lowest = -10;
  hinge.highest = 30;
  hinge.motorSpeed = 90;
  pass(1);
  EXPECT_NEAR(gun.angle(), 30, 2.5f);
  EXPECT_NEAR(hinge.turned(), 30, 2.5f);
  base.setScale(vec2(-1, 1));
  pass(1);
  // A mirrored base mirrors the turn as well: 30 becomes -30, and the gun points to the left.
  EXPECT_NEAR(gun.angle(), -30, 2.5f);
  EXPECT_NEAR(gun.right().x, -std::cos(radians(30)), 0.05f);
}

TEST_F(PhysicsTest, LightThingsHoldHeavyOnesOnLongArms) {
  constexpr float kArm = 16;
  std::vector<Object*> chain;
  for (int i = 0; i < 4; ++i) {
    Object& link = at("Link", {kArm * i, 0}, "UI", i ? chain.back() : nullptr);
    link.add<CircleCollider>().radius = 0.1f;
    // The first link, on a hinge, weighs 1 and carries three of 10 fixed to each other on arms of
    // 16, a load under which joints are easily drawn apart.
    link.add<Body>().mass = i ? 10 : 1;
    link.add(*componentType(i ? "FixedJoint" : "HingeJoint"));
    chain.push_back(&link);
  }
  for (int i = 0; i < 600; ++i) {
    frames(1);
    // Checked in every frame, because a joint that stretches and recovers would go unnoticed at
    // the end.
    for (int k = 1; k < 4; ++k) ASSERT_NEAR(glm::distance(chain[k]->position(), chain[k - 1]->position()), kArm, 0.1f) << i << " " << k;
  }
}

TEST_F(PhysicsTest, PartsAreReadFromTemplates) {
  ground();
  // The template is only a pattern to copy from; the tank that drives is the instance. Only its
  // back wheel has a running motor.
  std::unique_ptr<Object> original(buildObject(Json::parse(R"({ "layer": "Player", "at": [0, 1.2], "Body": { "mass": 10, "drag": 0.1 },
      "BoxCollider": { "size": [3, 1] }, "children": [
        { "name": "Back", "layer": "AlliesWheel", "at": [-1, -0.7], "Body": {}, "CircleCollider": { "radius": 0.3 }, "WheelJoint": { "motorSpeed": -500 } },
        { "name": "Front", "layer": "AlliesWheel", "at": [1, -0.7], "Body": {}, "CircleCollider": { "radius": 0.3 }, "WheelJoint": { "motor": false } },
        { "name": "Ram", "layer": "AlliesCounterSink", "at": [2, 0], "Body": { "kind": "Kinematic" }, "BoxCollider": { "trigger": true } }] })"),
                                               "Test", "Tank"));
  Object& mine = instantiate(*original);
  pass(2);
  EXPECT_GT(mine.position().x, 1);
  EXPECT_NEAR(mine.position().y, 1, 0.2f);
  expectNear(mine.child("Ram")->position(), mine.toWorld(vec2(2, 0)), 1e-3f);
}

TEST_F(PhysicsTest, OutlinesWithDentsAreSolidOnlyWhereTheyAre) {
  Object& cup = at("Cup", {0, 0});
  cup.add<PolygonCollider>().points = {{-2, 0}, {2, 0}, {2, 2}, {1.5f, 2.5f}, {1, 2}, {1, 1}, {0, 0.8f}, {-1, 1}, {-1, 2}, {-2, 2}};
  Collider& collider = *cup.get<Collider>();
  // Only the right wall has a peak, up to 2.5; the left one is flat at 2. So (1.5, 2.3) is inside
  // and (-1.5, 2.3) isn't, while (0, 1) lies in the hollow above the floor at 0.8.
  EXPECT_TRUE(collider.contains({1.5f, 2.3f}));
  EXPECT_TRUE(collider.contains({-1.5f, 1.9f}));
  EXPECT_FALSE(collider.contains({0, 1}));
  EXPECT_FALSE(collider.contains({-1.5f, 2.3f}));
  cup.setScale(vec2(-1, 1));
  // Mirrored, the peak is on the left, and contains knows it without a frame.
  EXPECT_TRUE(collider.contains({-1.5f, 2.3f}));
  // The outline crosses itself, which must be reported with the object's name.
  cup.get<PolygonCollider>()->points = {{0, 0}, {2, 2}, {2, 0}, {0, 2.1f}, {-1, 1}, {1, 1.5f}, {3, -2}};
  frames(2);
  EXPECT_NE(takeErrors().find("Cup"), std::string::npos);
}

TEST_F(PhysicsTest, TheSameRunGivesTheSamePlaces) {
  std::vector<vec2> places[2];
  for (auto& run : places) {
    world().clear();
    ground();
    for (int i = 0; i < 12; ++i) ball("Ball", {i % 3 * 0.7f, 1 + i * 0.9f});
    Object& mine = tank({6, 1.2f}, 500);
    pass(1.5f);
    destroy(*findObject("Ball"));
    pass(1.5f);
    for (Object* root : world().roots()) run.push_back(root->position());
    for (Object* wheel : mine.children()) run.push_back(wheel->position());
  }
  // Compared without any slack: the smallest difference in order or rounding between the runs
  // counts as a failure.
  EXPECT_EQ(places[0], places[1]);
}

// Whatever code does to the parts, in whatever order: nothing may be left behind, and Box2D's own checks end the process.
TEST_F(PhysicsTest, PartsMayBeChangedInAnyOrder) {
  for (unsigned seed = 0; seed < 100; ++seed) {
    world().clear();
    // The same seed repeats the same changes, and the ASSERT below names seed and turn, so a
    // failure can be replayed.
    std::srand(seed);
    auto dice = [](int n) { return std::rand() % n; };
    ground();
    std::vector<Ref<Object>> all;
    for (int turn = 0; turn < 300; ++turn) {
      // Objects destroyed in the last turn read as null and are removed before new ones are
      // picked.
      std::erase(all, nullptr);
      if (all.size() < 25) {
        vec2 place(dice(20), dice(8) - 1);
        // Two in three are balls, with a radius that may be 0; the rest are tanks, whose wheels
        // join the list as targets of their own.
        Object& made = dice(3) ? *ball("Ball", place, dice(2) ? "Player" : "Enemy", 0.1f * dice(8)).object : tank(place, -300);
        if (const char* joint = std::array{"HingeJoint", "FixedJoint", "DistanceJoint", "WheelJoint", ""}[dice(5)]; *joint)
          made.add(*componentType(joint));
        made.add<Feeler>().then = [=](Collider& other) {
          // Spares the ground, which is made once per seed.
          if (dice(10) == 0 && other.object->name != "Ground") destroy(*other.object);
          if (dice(10) == 0) other.setEnabled(false);
        };
        all.push_back(&made);
        for (Object* child : made.children()) all.push_back(child);
      }
      // Both may be the same object, so the change of parent below checks for that and for loops
      // in the tree.
      Object &one = *all[dice(all.size())], &two = *all[dice(all.size())];
      Body* body = one.get<Body>();
      Collider* collider = one.get<Collider>();
      const std::function<void()> changes[] = {
          [&] { destroy(one); },
          [&] { one.setActive(!one.active()); },
          [&] { one.setParent(&one == &two || two.isBelow(one) ? nullptr : &two); },
          [&] { one.setParent(nullptr); },
          [&] { one.setScale(vec2(dice(2) ? 1 : -1, 1) * (dice(4) * 0.7f)); },
          [&] { one.setPosition(vec2(dice(20), dice(8) - 2)); },
          [&] { body ? destroy(*body) : void(one.add<Body>()); },
          [&] { body->kind = BodyKind(dice(3)); },
          [&] { body->freezeX = !body->freezeX; },
          [&] { body->freeze = !body->freeze; },
          [&] { body->simulated = !body->simulated; },
          [&] { body->setEnabled(!body->enabled()); },
          [&] { body->setVelocity(vec2(dice(300) - 150, dice(300) - 150)); },
          [&] { collider->trigger = !collider->trigger; },
          [&] { collider->setEnabled(!collider->enabled()); },
          [&] {
            if (auto joint = one.get<Joint>()) joint->connected = two.get<Body>();
          },
      };
      // The first seven changes work without a body; the others use it or belong to objects that
      // have one. No change removes a collider by itself, so that pointer needs no check.
      changes[dice(body ? std::size(changes) : 7)]();
      if (dice(3)) castRay(two.position(), {1, dice(3) - 1});
      // About half the turns run no frame, so changes pile up and the ray above meets a world that
      // hasn't been stepped since.
      if (dice(2)) frames(1 + dice(5));
      for (auto& each : all) ASSERT_TRUE(!each || std::isfinite(each->position().x + each->angle())) << seed << " " << turn;
    }
  }
}
