// What the physics components cost on top of Box2D alone, and what a shot costs.
#include "benchmarks/beside_box2d.h"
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

// 2100 points, half a unit apart, with heights between -1 and 1 and a crest about every 31 units.
std::vector<vec2> hills() {
  std::vector<vec2> line;
  for (float x = -50; x < 1000; x += 0.5f) line.push_back({x, std::sin(x * 0.2f)});
  return line;
}
// Tanks start 5 apart, the last at x 150. Their wheels reach down to 2.5 - 0.7 - 0.3 = 1.5, above
// the highest crest, so nothing starts inside the ground.
vec2 startOf(int tank) { return {tank * 5.0f, 2.5f}; }
vec2 wheelAt(int wheel) { return {wheel * 0.6f - 1.2f, -0.7f}; }

// Hull, gun and five wheels make seven bodies and six joints a tank, so 217 bodies and 186 joints
// beside the ground.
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
}  // namespace

static void Tanks(benchmark::State& state) {
  build();
  // Gives the tanks time to drop onto the hills before anything is measured.
  for (int i = 0; i < 60; ++i) world().frame();
  BesideBox2d beside;
  for (auto _ : state) beside.frame(state, [] { world().frame(); });
  beside.report(state);
}
BENCHMARK(Tanks)->Iterations(12000)->UseManualTime()->Unit(benchmark::kMicrosecond);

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
    // The pointers of the round before lead to destroyed objects, so they go first.
    shots.clear();
    // At 3 apart and with a radius of 0.1, the shots don't touch one another.
    for (int i = 0; i < kShots; ++i) shots.push_back(&instantiate(shot, {i * 3.0f, 5}, 30));
    // Asked while all the shots exist, so the physics has to answer with them in place.
    benchmark::DoNotOptimize(firstInCircle({0, 50}, 0.1f));
    for (Object* each : shots) destroy(*each);
    world().frame();
  }
  // A rate turned upside down is the time for one shot: 100 rounds of 100 shots in 0.1 s are
  // 100000 a second, shown as 10 microseconds.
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
    // Arg(1) casts a ray to the right and Arg(0) looks for overlaps with a circle, both from x 60,
    // where tank 12 started.
    if (state.range(0))
      benchmark::DoNotOptimize(castRay({60, 1}, {1, 0}, 30, enemies));
    else
      benchmark::DoNotOptimize(overlapCircle({60, 1}, 5, enemies));
  }
}
BENCHMARK(Queries)->Arg(0)->Arg(1);
