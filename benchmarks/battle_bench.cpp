// Battles at their fullest, without drawing; beside Box2D alone.
#include "battle/level/crowd.h"
#include "battle/level/level_data.h"
#include "battle/level/level_manager.h"
#include "battle/level/spawn_enemy_ctl.h"
#include "battle/player/player_controller.h"
#include "battle/presentation/camera_controller.h"
#include "battle/run/game_manager.h"
#include "battle/units/projectile.h"
#include "benchmarks/beside_box2d.h"
#include "engine/core/random.h"
#include "engine/core/scene.h"
#include "engine/core/template.h"
#include "engine/core/world.h"
#include "engine/input/input.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/state/settings.h"

namespace {
// 1 << 30 is 1073741824, about half of what an int holds, so whoever has that much health outlasts
// the whole run and the load stays the same from the first measured frame to the last.
constexpr int kEnemies = 12, kShots = 60, kOnLane = 20, kForever = 1 << 30;

// Nobody comes but those that the benchmark brings, and nobody falls.
void startRun(GameMode mode) {
  world().clear();
  startPhysics();
  settings().set("tutorial_control", 1);  // or the first lesson would hold the tank
  // Both sequences start from the same seed, so each run draws the same numbers.
  playRandom() = looksRandom() = Random(1);
  // The scene loads while frames go by, so the loop below has to turn them; a failed load ends it
  // too.
  auto load = loadScene("Scenes/Battle");
  while (!load->done && !load->failed) world().frame();
  GameManager& game = *GameManager::Instance();
  battle.gameMode = mode;
  game.PlayGame(1, false);
  world().frame();
  LevelManager::Instance()->currentMap->spawnEnemy->spawnState = SpawnState::End;
  battle.Player->maxHealth = battle.Player->currentHealth = kForever;
}
// Releases all that the benchmarks here hold, so that the next one in this process doesn't start
// with a control pressed.
void holdNothing() {
  for (Control control : {Control::right, Control::left, Control::fire}) input().hold(control, Input::robot, false);
}
// Frames 0 to 119 hold right, 120 to 239 left, and 240 starts over, so exactly one of the two is
// held at a time.
void driveToAndFro(int frame) {
  input().hold(Control::right, Input::robot, frame / 120 % 2 == 0);
  input().hold(Control::left, Input::robot, frame / 120 % 2 == 1);
}

void startWave() {
  startRun(GameMode::SURVIVAL);
  LevelManager& levels = *LevelManager::Instance();
  for (int i = 0; i < kEnemies; ++i) {
    // i % 3 goes round the sizes while i / 3 rises from 0 to 3: enemy 7 is a MEDIUM with 2 and
    // stands 14 to the right of the spawn point.
    TypeEnemy kinds[] = {TypeEnemy::SMALL, TypeEnemy::MEDIUM, TypeEnemy::BIG};
    Object& enemy = instantiate(levels.GetRandomEnemy(kinds[i % 3], i / 3), levels.GetSpawnPoint() + vec2(2 * i, 0), 0, mapObject());
    enemy.get<BaseEnemy>()->InitializedStarts(kForever, 10, EWaveType::Main);
  }
}

// Shots live until they strike; those that are missing are fired again, from the player's side.
void fillShots(std::vector<Ref<Object>>& shots) {
  for (Ref<Object>& shot : shots) {
    // A shot is in flight while its reference is filled and its body is Dynamic. On the first call
    // all references are empty, so all the shots are fired at once.
    if (shot && shot->get<Body>()->kind == BodyKind::Dynamic) continue;
    vec2 from = battle.Player->object->position() + vec2(looksRandom().range(-10.0f, 10.0f), 4);
    // Static, so the template is looked up by name for the first shot only and not in the measured
    // frames.
    static const Template shell = Template::named("Units/Shots/Shell");
    shot = instantiate(shell, from, 0, mapObject());
    shot->get<Projectile>()->Init({looksRandom().range(0.1f, 0.6f), 1}, 1, 16, layerMask({"Enemy", "Ground"}), 0, nullptr);
  }
}

// The heaviest boss and the tanks that it sends, four aircraft, two drones and a tank that spits fire.
void startBossFight() {
  // These come before startRun, which starts the battle that is to be played with them.
  settings().set("CurrentTank", "Tank_8");
  settings().set("Drone_1DroneEquipPosition", "Tank_8,0");
  settings().set("Drone_8DroneEquipPosition", "Tank_8,1");
  startRun(GameMode::ADVENTURE);
  LevelManager& levels = *LevelManager::Instance();
  auto bring = [&](const char* unit, vec2 place) {
    BaseEnemy* enemy = instantiate(Template::named(unit), place, 0, mapObject()).get<BaseEnemy>();
    // BaseEnemy gets to its Component side by a dynamic_cast; on a reference, this throws if the
    // unit has none.
    levels.currentMap->AddToList(*dynamic_cast<Component*>(enemy), TypeEnemy::NONE);
    enemy->InitializedStarts(kForever, 10, EWaveType::Main);
  };
  bring("Units/Bosses/Fortress", levels.GetSpawnPoint());
  for (const char* plane : {"Units/Air/Raider", "Units/Air/Wasp", "Units/Air/Zeppelin", "Units/Air/Wasp"})
    bring(plane, levels.currentMap->spawnEnemy->pointSpawnPlane());
}

// The first ten kinds of tanks on each side, led by their drivers.
using Side = std::vector<Ref<PlayerController>>;
std::array<Side, 2> startLane() {
  startRun(GameMode::SURVIVAL);
  // The run starts in SURVIVAL and turns to COMMANDER only here, once the level stands and its
  // player has been taken out.
  destroy(*battle.Player->object);
  battle.gameMode = GameMode::COMMANDER;
  CameraController::seesAll = true;
  Object& ground = instantiate(Object("Lane"));
  ground.layer = layerNumber("Ground");
  ground.add<EdgeCollider>().points = {{-50, 100}, {110, 100}};
  std::array<Side, 2> sides;
  for (int i = 0; i < kOnLane; ++i) {
    // Even i go to the left side and odd ones to the right, in pairs of one kind: 6 and 7 both
    // take kind 3, at x -6 facing right and at x 67 facing left. The sides reach from -18 to 0 and
    // from 61 to 79, within the ground's -50 to 110.
    int side = i % 2, way = side ? -1 : 1;
    const Tank& kind = PlayerTank::all().at(size_t(i / 2));
    vec2 at(side ? 60 + i : -i, 101.2f);
    auto& tank = *instantiate(PlayerController::prefab(kind, 1), at).get<PlayerController>();
    const char *own = side ? "Enemy" : "Player", *others = side ? "Player" : "Enemy";
    tank.Initialized(side, {kind.rewardType, 20, 1}, own, layerMask({others, "Ground"}), layerMask({others}), way, true, 0);
    tank.maxHealth = tank.currentHealth = kForever;
    sides[side].push_back(&tank);
  }
  return sides;
}
}  // namespace

// The player, 12 enemies and 60 shots in flight.
static void LateWave(benchmark::State& state) {
  startWave();
  std::vector<Ref<Object>> shots(kShots);
  // This has to be a std::function: BesideBox2d::frame takes one by reference, while a bare lambda
  // would be copied into a new one at each call and number would not count on.
  std::function<void()> frame = [&, number = 0]() mutable {
    driveToAndFro(number++);
    fillShots(shots);
    world().frame();
  };
  for (int i = 0; i < 300; ++i) frame();
  BesideBox2d beside;
  for (auto _ : state) beside.frame(state, frame);
  beside.report(state);
  holdNothing();
  world().clear();
}
// With a fixed count the library calls the function once and doesn't set up the battle again to
// find a count. The time is what BesideBox2d::frame reports, without the copies.
BENCHMARK(LateWave)->Iterations(12000)->UseManualTime()->Unit(benchmark::kMicrosecond);

static void BossFight(benchmark::State& state) {
  startBossFight();
  Object& fighter = instantiate(Object("Fighter"));
  fighter.add(*componentType("RobotFighter"));
  auto frame = [] { world().frame(); };
  for (int i = 0; i < 900; ++i) frame();  // until the boss has made its entry
  // The fighter leaves before anything is measured; from here on the fire control is simply held
  // down.
  destroy(fighter);
  input().hold(Control::fire, Input::robot, true);
  BesideBox2d beside;
  for (auto _ : state) beside.frame(state, frame);
  beside.report(state);
  holdNothing();
  world().clear();
}
BENCHMARK(BossFight)->Iterations(12000)->UseManualTime()->Unit(benchmark::kMicrosecond);

static void LaneBattle(benchmark::State& state) {
  std::array<Side, 2> sides = startLane();
  std::function<void()> frame = [&, number = 0]() mutable {
    // Numbers 1 to 5 call keepApart and 6 leaves it out, so 60 frames make 50 calls for each side.
    if (++number % 6)  // as often as there are steps
      for (const Side& side : sides) keepApart(side);
    world().frame();
  };
  for (int i = 0; i < 900; ++i) frame();  // until they have met
  BesideBox2d beside;
  for (auto _ : state) beside.frame(state, frame);
  beside.report(state);
  world().clear();
}
BENCHMARK(LaneBattle)->Iterations(12000)->UseManualTime()->Unit(benchmark::kMicrosecond);
