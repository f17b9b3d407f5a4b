// What the physics components cost on top of Box2D alone, for the same bodies and steps; and what a shot costs.
// The frame of 31 tanks must stay below 2.5 times Box2D alone, and a shot below 5 microseconds.
#include <benchmark/benchmark.h>
#include <box2d/box2d.h>

#include "engine/core/layers.h"
#include "engine/core/template.h"
#include "engine/core/world.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/joints.h"
#include "engine/physics/physics.h"

namespace {
struct Plain : Component {
  float value = 1;
};
COMPONENT(Plain, Component, value)

constexpr int kTanks = 31, kWheels = 5;
constexpr float kSpeed = -300;

std::vector<vec2> hills() {
  std::vector<vec2> line;
  for (float x = -50; x < 1000; x += 0.5f) line.push_back({x, std::sin(x * 0.2f)});
  return line;
}
vec2 startOf(int tank) { return {tank * 5.0f, 2.5f}; }
vec2 wheelAt(int wheel) { return {wheel * 0.6f - 1.2f, -0.7f}; }

void build() {
  world().clear();
  startPhysics();
  Object& ground = instantiate(Object("Ground"));
  ground.layer = layerNumber("Ground");
  ground.add<EdgeCollider>().points = hills();
  for (int i = 0; i < kTanks; ++i) {
    Object& tank = instantiate(Object("Tank"), startOf(i));
    tank.layer = layerNumber(i ? "Enemy" : "Player");
    tank.add<BoxCollider>().size = {3, 1};
    tank.add<Body>().mass = 10;
    Object& gun = instantiate(Object("Gun"), startOf(i) + vec2(0, 0.8f), 0, &tank);
    gun.layer = tank.layer;
    gun.add<BoxCollider>().size = {1, 0.3f};
    gun.add<Body>();
    gun.add<FixedJoint>();
    for (int w = 0; w < kWheels; ++w) {
      Object& wheel = instantiate(Object("Wheel"), startOf(i) + wheelAt(w), 0, &tank);
      wheel.layer = layerNumber("EnemiesWheel");
      wheel.add<CircleCollider>().radius = 0.3f;
      wheel.add<Body>();
      wheel.add<WheelJoint>().motorSpeed = kSpeed;
    }
  }
}

struct OnlyGround : b2ContactFilter {
  bool ShouldCollide(b2Fixture* a, b2Fixture* b) override {
    return a->GetBody()->GetType() == b2_staticBody || b->GetBody()->GetType() == b2_staticBody;
  }
};
struct Alone {
  b2World world{{0, kGravity}};
  OnlyGround filter;

  b2Body* body(vec2 at, const b2Shape& shape, float mass) {
    b2BodyDef def;
    def.type = b2_dynamicBody;
    def.position = {at.x, at.y};
    def.angularDamping = 0.05f;
    b2Body* body = world.CreateBody(&def);
    b2MassData size;
    shape.ComputeMass(&size, 1);
    b2FixtureDef fixture;
    fixture.shape = &shape;
    fixture.density = mass / size.mass;
    fixture.friction = 0.4f;
    body->CreateFixture(&fixture);
    return body;
  }
  Alone() {
    world.SetContactFilter(&filter);
    b2BodyDef def;
    std::vector<b2Vec2> line;
    for (vec2 p : hills()) line.insert(line.begin(), {p.x, p.y});
    b2ChainShape chain;
    chain.CreateChain(line.data(), int(line.size()), line.front(), line.back());
    world.CreateBody(&def)->CreateFixture(&chain, 0);
    b2PolygonShape hull, barrel;
    hull.SetAsBox(1.5f, 0.5f);
    barrel.SetAsBox(0.5f, 0.15f);
    b2CircleShape round;
    round.m_radius = 0.3f;
    for (int i = 0; i < kTanks; ++i) {
      b2Body* tank = body(startOf(i), hull, 10);
      b2WeldJointDef weld;
      b2Body* gun = body(startOf(i) + vec2(0, 0.8f), barrel, 1);
      weld.Initialize(tank, gun, gun->GetPosition());
      world.CreateJoint(&weld);
      for (int w = 0; w < kWheels; ++w) {
        b2Body* wheel = body(startOf(i) + wheelAt(w), round, 1);
        b2WheelJointDef joint;
        joint.Initialize(tank, wheel, wheel->GetPosition(), {0, 1});
        joint.enableMotor = true;
        joint.motorSpeed = radians(kSpeed);
        joint.maxMotorTorque = 100;
        b2LinearStiffness(joint.stiffness, joint.damping, 10, 1, tank, wheel);
        world.CreateJoint(&joint);
      }
    }
  }
};
constexpr int kFrames = 1200;  // 20 seconds of play
}  // namespace

static void TanksBox2dAlone(benchmark::State& state) {
  for (auto _ : state) {
    state.PauseTiming();
    auto alone = std::make_unique<Alone>();
    state.ResumeTiming();
    for (int i = 0; i < kFrames * 5 / 6; ++i) alone->world.Step(0.02f, 8, 3);
    state.PauseTiming();
    state.counters["x"] = alone->world.GetBodyList()->GetPosition().x;
    alone.reset();
    state.ResumeTiming();
  }
}
static void TanksFrames(benchmark::State& state) {
  for (auto _ : state) {
    state.PauseTiming();
    build();
    state.ResumeTiming();
    for (int i = 0; i < kFrames; ++i) world().frame();
    state.PauseTiming();
    state.counters["x"] = world().roots().back()->position().x;
    state.ResumeTiming();
  }
}
BENCHMARK(TanksBox2dAlone)->Unit(benchmark::kMillisecond);
BENCHMARK(TanksFrames)->Unit(benchmark::kMillisecond);

// Three objects, four components, one body with one circle: made, taken into the simulation, destroyed, and its memory freed.
static void Shots(benchmark::State& state) {
  constexpr int kShots = 100;
  world().clear();
  startPhysics();
  Object shot("Shot");
  for (const char* name : {"Tip", "Glow"}) {
    auto* part = new Object(name);
    part->setParent(&shot, false);
    part->add<Plain>();
  }
  shot.add<Body>();
  shot.add<CircleCollider>().radius = 0.1f;
  std::vector<Object*> shots;
  for (auto _ : state) {
    shots.clear();
    for (int i = 0; i < kShots; ++i) shots.push_back(&instantiate(shot, {i * 3.0f, 5}, 30));
    benchmark::DoNotOptimize(firstInCircle({0, 50}, 0.1f));
    for (Object* each : shots) destroy(*each);
    world().frame();
  }
  state.counters["each"] =
      benchmark::Counter(double(state.iterations()) * kShots, benchmark::Counter::kIsRate | benchmark::Counter::kInvert);
}
BENCHMARK(Shots);

// Queries in the middle of 31 tanks.
static void Queries(benchmark::State& state) {
  build();
  for (int i = 0; i < 60; ++i) world().frame();
  LayerMask enemies = layerMask({"Enemy"});
  for (auto _ : state) {
    if (state.range(0))
      benchmark::DoNotOptimize(castRay({60, 1}, {1, 0}, 30, enemies));
    else
      benchmark::DoNotOptimize(overlapCircle({60, 1}, 5, enemies));
  }
}
BENCHMARK(Queries)->Arg(0)->Arg(1);
