/*
 * Measures the processor time of the game's frames and sets it against a bare Box2D world that
 * does the same physics. The constructor puts step() in place of the world's simulate phase, so
 * the simulation steps within frame() pass through it. After 50 recorded steps, compare() copies
 * the game's world and times ten steps of the copy; what this costs is taken off the frame in
 * which it happens. report() comes last and needs at least one measured frame and one comparison,
 * since it divides by both counts.
 */
#include "benchmarks/beside_box2d.h"

#include <box2d/box2d.h>
#include <time.h>

#include <numeric>

#include "engine/core/layers.h"
#include "engine/core/time.h"
#include "engine/core/world.h"
#include "engine/physics/physics.h"
#include "engine/physics/simulation.h"

// Seconds that the calling thread has run; sleep and the work of other threads don't count.
static double processorTime() {
  timespec now;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
  return double(now.tv_sec) + double(now.tv_nsec) * 1e-9;
}

namespace {
// The world keeps pointers to this object as its filter and listener, so a Copy has to stay where
// it was built.
struct Copy : b2ContactFilter, b2ContactListener {
  struct Shot {  // has no shape: whoever fires it looks what it strikes
    b2Body* body;
    b2Vec2 from, velocity;
    int layer;
  };
  b2World world{{0, kGravity}};
  std::vector<Shot> shots;
  std::vector<std::pair<b2Body*, b2Vec2>> forces;

  explicit Copy(b2World& game) {
    world.SetContactFilter(this);
    world.SetContactListener(this);
    // Joints need the copies of both their bodies, so all bodies are copied first and looked up
    // here by the game's own.
    std::map<b2Body*, b2Body*> copies;
    for (b2Body* body = game.GetBodyList(); body; body = body->GetNext()) copies[body] = copyBody(*body);
    for (b2Joint* joint = game.GetJointList(); joint; joint = joint->GetNext()) {
      b2Body *a = copies[joint->GetBodyA()], *b = copies[joint->GetBodyB()];
      if (joint->GetType() == e_wheelJoint) copyJoint(static_cast<b2WheelJoint&>(*joint), a, b);
      if (joint->GetType() == e_revoluteJoint) copyJoint(static_cast<b2RevoluteJoint&>(*joint), a, b);
      if (joint->GetType() == e_weldJoint) copyJoint(static_cast<b2WeldJoint&>(*joint), a, b);
    }
  }

  b2Body* copyBody(b2Body& body) {
    b2BodyDef def;
    def.type = body.GetType();
    def.position = body.GetPosition();
    def.angle = body.GetAngle();
    def.linearVelocity = body.GetLinearVelocity();
    def.angularVelocity = body.GetAngularVelocity();
    def.linearDamping = body.GetLinearDamping();
    def.angularDamping = body.GetAngularDamping();
    def.gravityScale = body.GetGravityScale();
    def.fixedRotation = body.IsFixedRotation();
    def.awake = body.IsAwake();
    bool shot = def.type == b2_dynamicBody && !body.GetFixtureList() && !body.GetJointList();
    // Box2D doesn't move a disabled body, so a shot is enabled in the copy whatever it is in the
    // game.
    def.enabled = shot || body.IsEnabled();
    b2Body* copy = world.CreateBody(&def);
    for (b2Fixture* shape = body.GetFixtureList(); shape; shape = shape->GetNext()) {
      if (shape->GetFilterData().groupIndex == kFilling) continue;
      // Density stays 0 and the filter data at its defaults: the mass is set below, and
      // ShouldCollide decides by the layers of the game's colliders, which userData leads to.
      // CreateFixture clones the shape, so the copy doesn't share it.
      b2FixtureDef fixture;
      fixture.shape = shape->GetShape();
      fixture.friction = shape->GetFriction();
      fixture.restitution = shape->GetRestitution();
      fixture.isSensor = shape->IsSensor();
      fixture.userData = shape->GetUserData();
      copy->CreateFixture(&fixture);
    }
    // Has to come before the forces, which are worked out from the copy's mass.
    b2MassData mass;
    body.GetMassData(&mass);
    if (def.type == b2_dynamicBody) copy->SetMassData(&mass);
    if (auto* own = reinterpret_cast<Body*>(body.GetUserData().pointer)) {
      // Turns a change of velocity per step into the force that brings it about: with mass 10, a
      // step of 0.02 s and a push of 0.1, the force is 10 / 0.02 * 0.1 = 50, and 50 / 10 * 0.02
      // gives 0.1 again.
      if (own->pushed != vec2(0, 0)) forces.emplace_back(copy, copy->GetMass() / kStepTime * boxOf(own->pushed));
      if (shot) shots.push_back({copy, def.position, def.linearVelocity, own->object->layer});
    }
    return copy;
  }
  void copyJoint(const b2WheelJoint& joint, b2Body* a, b2Body* b) {
    b2WheelJointDef def;
    def.localAxisA = joint.GetLocalAxisA();
    def.enableMotor = joint.IsMotorEnabled();
    def.motorSpeed = joint.GetMotorSpeed();
    def.maxMotorTorque = joint.GetMaxMotorTorque();
    def.stiffness = joint.GetStiffness();
    def.damping = joint.GetDamping();
    create(def, joint, a, b);
  }
  void copyJoint(const b2RevoluteJoint& joint, b2Body* a, b2Body* b) {
    b2RevoluteJointDef def;
    // The copy is made in mid-motion, so the angle from which the limits count is taken over and
    // not derived from how the bodies stand now.
    def.referenceAngle = joint.GetReferenceAngle();
    def.enableMotor = joint.IsMotorEnabled();
    def.motorSpeed = joint.GetMotorSpeed();
    def.maxMotorTorque = joint.GetMaxMotorTorque();
    def.enableLimit = joint.IsLimitEnabled();
    def.lowerAngle = joint.GetLowerLimit();
    def.upperAngle = joint.GetUpperLimit();
    create(def, joint, a, b);
  }
  void copyJoint(const b2WeldJoint& joint, b2Body* a, b2Body* b) {
    b2WeldJointDef def;
    def.referenceAngle = joint.GetReferenceAngle();
    def.stiffness = joint.GetStiffness();
    def.damping = joint.GetDamping();
    create(def, joint, a, b);
  }
  // A template, because Box2D declares the anchors in each kind of joint and definition and not in
  // their common bases.
  template <class Def, class Joint>
  void create(Def& def, const Joint& joint, b2Body* a, b2Body* b) {
    def.bodyA = a;
    def.bodyB = b;
    def.localAnchorA = joint.GetLocalAnchorA();
    def.localAnchorB = joint.GetLocalAnchorB();
    world.CreateJoint(&def);
  }

  bool ShouldCollide(b2Fixture* a, b2Fixture* b) override {
    return layersMeet(colliderOf(*a).layer, colliderOf(*b).layer) != Meeting::Nothing;
  }
  void PreSolve(b2Contact* contact, const b2Manifold*) override {
    int a = colliderOf(*contact->GetFixtureA()).layer, b = colliderOf(*contact->GetFixtureB()).layer;
    // Box2D enables a contact again whenever it updates it, so this is repeated in each step. The
    // contact is still found, but doesn't push.
    if (layersMeet(a, b) == Meeting::Felt) contact->SetEnabled(false);
  }

  // The shot counts as a box of 0.9 by 0.4, turned the way it flies. The broad phase yields the
  // shapes whose bounds touch the box's, and only those on layers that meet it get the exact test.
  bool strikes(const Shot& shot) {
    b2PolygonShape box;
    box.SetAsBox(0.45f, 0.2f);
    b2Vec2 way = shot.body->GetLinearVelocity();
    b2Transform place(shot.body->GetPosition(), b2Rot(std::atan2(way.y, way.x)));
    b2AABB around;
    box.ComputeAABB(&around, place, 0);
    struct Finder {
      const b2BroadPhase& shapes;
      std::function<bool(b2Fixture&, int)> fits;
      bool found = false;
      bool QueryCallback(int id) {
        auto* proxy = static_cast<b2FixtureProxy*>(shapes.GetUserData(id));
        // Returning false ends the query, so the first hit is enough.
        return !(found = fits(*proxy->fixture, proxy->childIndex));
      }
    } finder{world.GetContactManager().m_broadPhase, [&](b2Fixture& fixture, int part) {
               return layersMeet(shot.layer, colliderOf(fixture).layer) != Meeting::Nothing &&
                      b2TestOverlap(fixture.GetShape(), part, &box, 0, fixture.GetBody()->GetTransform(), place);
             }};
    finder.shapes.Query(&finder, around);
    return finder.found;
  }
  void step(bool continuous) {
    world.SetContinuousPhysics(continuous);
    // Box2D clears the forces at the end of a step, so they are applied before each one; true
    // wakes the body.
    for (auto& [body, force] : forces) body->ApplyForceToCenter(force, true);
    world.Step(kStepTime, 8, 3);
    for (Shot& shot : shots) {
      if (!strikes(shot)) continue;
      shot.body->SetTransform(shot.from, 0);  // fired again
      shot.body->SetLinearVelocity(shot.velocity);
    }
  }
};
}  // namespace

BesideBox2d::BesideBox2d() {
  // The lambda holds this, so the object must neither move nor go before its destructor has put
  // the game's function back.
  simulate = std::exchange(world().phases.simulate, [this](float seconds) { step(seconds); });
}
BesideBox2d::~BesideBox2d() { world().phases.simulate = simulate; }

void BesideBox2d::step(float seconds) {
  constexpr size_t kEach = 50;  // rarely, for the game finds the processor's caches cold after it
  if (continuous.size() == kEach) {
    double start = processorTime();
    compare();
    aside += processorTime() - start;
  }
  simulate(seconds);
  // Read after the step, so it is the setting that the game left for it; compare() replays the
  // first ten of the fifty.
  continuous.push_back(simulation().world->GetContinuousPhysics());
}
void BesideBox2d::compare() {
  Copy copy(*simulation().world);
  copy.step(false);           // finds its contacts
  constexpr int kSteps = 10;  // later the two have gone different ways
  double start = processorTime();
  for (int i = 0; i < kSteps; ++i) copy.step(continuous[i]);
  alone += processorTime() - start;
  compared += kSteps;
  continuous.clear();
}

void BesideBox2d::frame(benchmark::State& state, const std::function<void()>& play) {
  // A frame may hold several steps or none, so step() adds up what the copies cost and each frame
  // starts from zero.
  aside = 0;
  double start = processorTime();
  play();
  frames.push_back(processorTime() - start - aside);
  state.SetIterationTime(frames.back());
}
void BesideBox2d::report(benchmark::State& state) {
  double each = std::accumulate(frames.begin(), frames.end(), 0.0) / double(frames.size());
  // Brings the time of a frame to that of a step before dividing: if 6 frames hold 5 steps, 1 ms a
  // frame is 1.2 ms a step, and against 0.4 ms for Box2D alone the ratio is 3.
  state.counters["box2d_ratio"] = each * kTicksPerStep / kTicksPerFrame / (alone / compared);
  state.counters["times_real_time"] = kFrameTime / each;
  std::sort(frames.begin(), frames.end());
  // Of 12000 sorted frames this takes index 11988, which leaves 11 slower ones; times 1000 makes
  // milliseconds.
  state.counters["p999_frame_ms"] = frames[frames.size() * 999 / 1000] * 1000;
}
