// The proving ground with all its tanks at once, against Box2D alone with the same bodies and steps.
#include <benchmark/benchmark.h>
#include <box2d/box2d.h>

#include <ctime>

#include "engine/core/log.h"
#include "engine/core/scene.h"
#include "engine/core/world.h"
#include "engine/input/input.h"
#include "engine/physics/physics.h"
#include "engine/stage/ground.h"

static float heightAt(const std::vector<vec2>& edge, float x) {
  return std::partition_point(edge.begin(), edge.end() - 1, [&](vec2 p) { return p.x < x; })->y;
}

// Processor time: other programs on the machine don't count.
static double now() {
  timespec time;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return time.tv_sec + time.tv_nsec * 1e-9;
}

// Tanks of the same build on the same ground, without anything of ours around them.
static double bareBox2D(int tanks, int steps, const std::vector<vec2>& edge) {
  b2World world({0, -9.81f});
  for (size_t from = 0; from + 1 < edge.size(); from += 24) {  // in pieces, as ours is: Box2D is slow with many contacts on one body
    std::vector<b2Vec2> line;
    for (size_t i = from; i <= std::min(from + 24, edge.size() - 1); ++i) line.push_back({edge[i].x, edge[i].y});
    std::reverse(line.begin(), line.end());
    b2ChainShape chain;
    chain.CreateChain(line.data(), int(line.size()), line.front() + line.front() - line[1], line.back());
    b2BodyDef fixed;
    world.CreateBody(&fixed)->CreateFixture(&chain, 0)->SetFriction(1);
  }
  std::vector<b2WheelJoint*> wheels;
  for (int t = 0; t < tanks; ++t) {
    b2BodyDef def;
    def.type = b2_dynamicBody;
    float x = 10.0f + 7 * t, y = heightAt(edge, x);
    def.position = {x, y + 1};
    b2Body* hull = world.CreateBody(&def);
    b2PolygonShape box;
    box.SetAsBox(1.8f, 0.8f);
    b2FixtureDef solid;
    solid.shape = &box;
    solid.density = 1;
    solid.filter.groupIndex = -1;
    hull->CreateFixture(&solid);
    def.position = {x + 0.4f, y + 2};
    b2Body* gun = world.CreateBody(&def);
    b2CircleShape round;
    round.m_radius = 0.1f;
    solid.shape = &round;
    gun->CreateFixture(&solid);
    b2RevoluteJointDef hinge;
    hinge.Initialize(hull, gun, gun->GetPosition());
    hinge.enableMotor = true;
    hinge.maxMotorTorque = 400;
    world.CreateJoint(&hinge);
    for (int w = 0; w < 5; ++w) {
      def.position = {x + w * 0.8f - 1.6f, y + 0.5f};
      b2Body* wheel = world.CreateBody(&def);
      round.m_radius = 0.45f;
      solid.friction = 2.4f;
      wheel->CreateFixture(&solid);
      b2WheelJointDef joint;
      joint.Initialize(hull, wheel, wheel->GetPosition(), {0, 1});
      joint.enableMotor = true;
      joint.maxMotorTorque = 26;
      joint.motorSpeed = 4;
      b2LinearStiffness(joint.stiffness, joint.damping, 7, 0.8f, hull, wheel);
      wheels.push_back(static_cast<b2WheelJoint*>(world.CreateJoint(&joint)));
    }
  }
  for (int i = 0; i < 100; ++i) world.Step(0.02f, 8, 3);
  double start = now();
  for (int i = 0; i < steps; ++i) {
    if (i % 100 == 0)
      for (b2WheelJoint* wheel : wheels) wheel->SetMotorSpeed(i % 200 ? 4.0f : -4.0f);  // to and fro, or they would sleep
    world.Step(0.02f, 8, 3);
  }
  return (now() - start) / steps;
}

static void ProvingGround(benchmark::State& state) {
  world().clear();
  startPhysics();
  auto load = loadScene("Scenes/ProvingCrowd");
  while (!load->done && !load->failed) world().frame();
  for (int i = 0; i < 120; ++i) world().frame();
  double ours = 0;
  int frames = 0;
  for (auto _ : state) {
    input().hold(Control::right, Input::robot, frames / 120 % 2 == 0);
    input().hold(Control::left, Input::robot, frames / 120 % 2 == 1);
    double start = now();
    world().frame();
    ours += now() - start;
    ++frames;
  }
  double step = bareBox2D(31, 2000, find<Ground>()->edge());
  state.counters["box2d_ratio"] = ours / frames * 6 / 5 / step;  // 5 steps in 6 frames
  state.counters["times_real_time"] = frames / 60.0 / ours;
  world().clear();
}
BENCHMARK(ProvingGround)->Iterations(3000)->Unit(benchmark::kMicrosecond);
