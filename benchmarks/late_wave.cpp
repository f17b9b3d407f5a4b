// A late wave at its fullest: the player, 12 enemies and 60 shots in flight, without drawing; against Box2D alone with the same bodies.
#include <benchmark/benchmark.h>
#include <box2d/box2d.h>
#include <time.h>

#include "battle/level/level_data.h"
#include "battle/level/level_manager.h"
#include "battle/level/spawn_enemy_ctl.h"
#include "battle/player/player_controller.h"
#include "battle/run/game_manager.h"
#include "battle/units/projectile.h"
#include "engine/core/random.h"
#include "engine/core/scene.h"
#include "engine/core/template.h"
#include "engine/core/world.h"
#include "engine/input/input.h"
#include "engine/physics/body.h"
#include "engine/physics/physics.h"

namespace {
constexpr int kEnemies = 12, kShots = 60, kForever = 1 << 30;

double processorTime() {
  timespec now;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
  return double(now.tv_sec) + double(now.tv_nsec) * 1e-9;
}

void startWave() {
  world().clear();
  startPhysics();
  playRandom() = looksRandom() = Random(1);
  auto load = loadScene("Scenes/Battle");
  while (!load->done && !load->failed) world().frame();
  GameManager& game = *GameManager::Instance();
  game.gameMode = GameMode::SURVIVAL;
  game.PlayGame(1, false);
  world().frame();
  LevelManager& levels = *LevelManager::Instance();
  levels.currentMap->spawnEnemy->spawnState = SpawnState::End;  // this is all
  game.Player->maxHealth = game.Player->currentHealth = kForever;
  for (int i = 0; i < kEnemies; ++i) {
    TypeEnemy kinds[] = {TypeEnemy::SMALL, TypeEnemy::MEDIUM, TypeEnemy::BIG};
    Object& enemy = instantiate(levels.GetRandomEnemy(kinds[i % 3], i / 3), levels.GetSpawnPoint() + vec2(2 * i, 0), 0, levels.mapObject());
    enemy.get<BaseEnemy>()->InitializedStarts(kForever, 10, EWaveType::Main);
  }
}

// Shots live until they strike; those that are missing are fired again, from the player's side.
void fillShots(std::vector<Ref<Object>>& shots) {
  GameManager& game = *GameManager::Instance();
  for (Ref<Object>& shot : shots) {
    if (shot && shot->get<Body>()->kind == BodyKind::Dynamic) continue;
    vec2 from = game.Player->object->position() + vec2(looksRandom().range(-10.0f, 10.0f), 4);
    static const Template shell = Template::named("Units/Shots/Shell");
    shot = instantiate(shell, from, 0, LevelManager::mapObject());
    shot->get<Projectile>()->Init({looksRandom().range(0.1f, 0.6f), 1}, 1, 16, layerMask({"Enemy", "Ground"}), 0, nullptr);
  }
}

// The same world without anything of ours around it.
struct Bare {
  b2World world{{0, kGravity}};
  std::vector<b2WheelJoint*> wheels;
  struct Shot {
    b2Body* body;
    b2Vec2 at, speed;
  };
  std::vector<Shot> shots;
  struct Layers : b2ContactFilter {  // only the ground is solid
    bool ShouldCollide(b2Fixture* a, b2Fixture* b) override {
      return a->GetBody()->GetType() == b2_staticBody || b->GetBody()->GetType() == b2_staticBody;
    }
  } layers;

  explicit Bare(b2World& from) {
    world.SetContactFilter(&layers);
    std::map<b2Body*, b2Body*> copies;
    for (b2Body* body = from.GetBodyList(); body; body = body->GetNext()) {
      b2BodyDef def;
      def.type = body->GetType();
      def.position = body->GetPosition();
      def.angle = body->GetAngle();
      def.linearVelocity = body->GetLinearVelocity();
      def.angularDamping = body->GetAngularDamping();
      def.gravityScale = body->GetGravityScale();
      def.enabled = body->IsEnabled();
      b2Body* copy = copies[body] = world.CreateBody(&def);
      for (b2Fixture* shape = body->GetFixtureList(); shape; shape = shape->GetNext()) {
        b2FixtureDef fixture;
        fixture.shape = shape->GetShape();
        fixture.density = shape->GetDensity();
        fixture.friction = shape->GetFriction();
        fixture.isSensor = shape->IsSensor();
        copy->CreateFixture(&fixture);
      }
      b2MassData mass;
      body->GetMassData(&mass);
      if (def.type == b2_dynamicBody) copy->SetMassData(&mass);
      if (def.type == b2_dynamicBody && !body->GetJointList()) shots.push_back({copy, def.position, def.linearVelocity});
    }
    for (b2Joint* joint = from.GetJointList(); joint; joint = joint->GetNext()) {
      if (joint->GetType() != e_wheelJoint) continue;
      auto* wheel = static_cast<b2WheelJoint*>(joint);
      b2WheelJointDef def;
      def.bodyA = copies[joint->GetBodyA()];
      def.bodyB = copies[joint->GetBodyB()];
      def.localAnchorA = wheel->GetLocalAnchorA();
      def.localAnchorB = wheel->GetLocalAnchorB();
      def.localAxisA = wheel->GetLocalAxisA();
      def.enableMotor = wheel->IsMotorEnabled();
      def.maxMotorTorque = wheel->GetMaxMotorTorque();
      def.stiffness = wheel->GetStiffness();
      def.damping = wheel->GetDamping();
      wheels.push_back(static_cast<b2WheelJoint*>(world.CreateJoint(&def)));
    }
  }
  double step(int steps) {
    double spent = 0;
    for (int i = 0; i < steps; ++i) {
      if (i % 100 == 0)
        for (b2WheelJoint* wheel : wheels) wheel->SetMotorSpeed(i % 200 ? 6.0f : -6.0f);  // to and fro, or they would sleep
      if (i % 50 == 0)
        for (Shot& shot : shots) {
          shot.body->SetTransform(shot.at, 0);
          shot.body->SetLinearVelocity(shot.speed);
          shot.body->SetAwake(true);
        }
      double start = processorTime();
      world.Step(kStepTime, 8, 3);
      spent += processorTime() - start;
    }
    return spent / steps;
  }
};
}  // namespace

static void LateWave(benchmark::State& state) {
  startWave();
  std::vector<Ref<Object>> shots(kShots);
  auto frame = [&, number = 0]() mutable {
    input().hold(Control::right, Input::robot, number / 120 % 2 == 0);
    input().hold(Control::left, Input::robot, number++ / 120 % 2 == 1);
    double start = processorTime();
    fillShots(shots);
    world().frame();
    return processorTime() - start;
  };
  for (int i = 0; i < 300; ++i) frame();
  std::vector<double> times;
  for (auto _ : state) times.push_back(frame());
  b2World& ours = *GameManager::Instance()->Player->get<Body>()->native->GetWorld();
  double step = Bare(ours).step(2000), sum = std::accumulate(times.begin(), times.end(), 0.0), each = sum / double(times.size());
  std::sort(times.begin(), times.end());
  state.counters["box2d_ratio"] = each * 6 / 5 / step;  // 5 steps in 6 frames
  state.counters["p999_frame_ms"] = times[times.size() * 999 / 1000] * 1000;
  state.counters["times_real_time"] = 1 / 60.0 / each;
  input().hold(Control::right, Input::robot, false);
  input().hold(Control::left, Input::robot, false);
  world().clear();
}
BENCHMARK(LateWave)->Iterations(12000)->Unit(benchmark::kMicrosecond);
