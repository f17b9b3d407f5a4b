// A late wave at its fullest: the player, 12 enemies and 60 shots in flight, without drawing; beside Box2D alone.
#include "battle/level/level_data.h"
#include "battle/level/level_manager.h"
#include "battle/level/spawn_enemy_ctl.h"
#include "battle/player/player_controller.h"
#include "battle/run/game_manager.h"
#include "battle/units/projectile.h"
#include "benchmarks/beside_box2d.h"
#include "engine/core/random.h"
#include "engine/core/scene.h"
#include "engine/core/template.h"
#include "engine/core/world.h"
#include "engine/input/input.h"
#include "engine/physics/body.h"
#include "engine/physics/physics.h"

namespace {
// Health of 1 << 30, over a thousand million, keeps the player and the enemies alive to the end,
// so their number doesn't change while frames are measured.
constexpr int kEnemies = 12, kShots = 60, kForever = 1 << 30;

void startWave() {
  world().clear();
  startPhysics();
  playRandom() = looksRandom() = Random(1);
  // Loading goes on from frame to frame, so the loop below turns frames until it is done or has
  // failed.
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
    // Four rounds of three sizes: enemy 5 is a BIG with 1 and stands 10 to the right of the spawn
    // point.
    TypeEnemy kinds[] = {TypeEnemy::SMALL, TypeEnemy::MEDIUM, TypeEnemy::BIG};
    Object& enemy = instantiate(levels.GetRandomEnemy(kinds[i % 3], i / 3), levels.GetSpawnPoint() + vec2(2 * i, 0), 0, levels.mapObject());
    enemy.get<BaseEnemy>()->InitializedStarts(kForever, 10, EWaveType::Main);
  }
}

// Shots live until they strike; those that are missing are fired again, from the player's side.
void fillShots(std::vector<Ref<Object>>& shots) {
  GameManager& game = *GameManager::Instance();
  for (Ref<Object>& shot : shots) {
    // Only a missing shot, or one whose body is no longer Dynamic, is replaced; the others fly on.
    // The first call finds 60 empty references and fills them all.
    if (shot && shot->get<Body>()->kind == BodyKind::Dynamic) continue;
    vec2 from = game.Player->object->position() + vec2(looksRandom().range(-10.0f, 10.0f), 4);
    // Looked up once, for the first shot, and kept for all later calls.
    static const Template shell = Template::named("Units/Shots/Shell");
    shot = instantiate(shell, from, 0, LevelManager::mapObject());
    shot->get<Projectile>()->Init({looksRandom().range(0.1f, 0.6f), 1}, 1, 16, layerMask({"Enemy", "Ground"}), 0, nullptr);
  }
}
}  // namespace

static void LateWave(benchmark::State& state) {
  startWave();
  std::vector<Ref<Object>> shots(kShots);
  auto frame = [&, number = 0]() mutable {
    input().hold(Control::right, Input::robot, number / 120 % 2 == 0);
    input().hold(Control::left, Input::robot, number++ / 120 % 2 == 1);
    fillShots(shots);
    world().frame();
  };
  // Run before beside exists, so these frames enter none of its figures.
  for (int i = 0; i < 300; ++i) frame();
  BesideBox2d beside;
  for (auto _ : state) beside.frame(state, frame);
  beside.report(state);
  input().hold(Control::right, Input::robot, false);
  input().hold(Control::left, Input::robot, false);
  world().clear();
}
// The library takes its time from BesideBox2d::frame, which leaves out what the copies cost.
BENCHMARK(LateWave)->Iterations(12000)->UseManualTime()->Unit(benchmark::kMicrosecond);
