/*
 * Runs a level once its root exists. InitLevel empties the enemy lists and starts a routine that
 * finds the starting place, puts the tank there, asks LevelManager for the background and then
 * sets up billboards. After that the player's steps reach LevelManager and shift the billboards,
 * deaths take enemies off the lists, and onFrame times the boost and looks for ground below the
 * player. The point found there is also where bringBack returns a fallen tank. LevelManager must
 * have chosen the landscape before InitLevel runs, because the routine draws the background from
 * it.
 */
#include "battle/level/level_data.h"

#include "ads/inworld/ad_canvas_helper.h"
#include "battle/battle.h"
#include "battle/level/battle_mode.h"
#include "battle/level/crowd.h"
#include "battle/level/level_manager.h"
#include "battle/level/repair_kit.h"
#include "battle/level/spawn_enemy_ctl.h"
#include "battle/player/hover_drone.h"
#include "battle/player/player_controller.h"
#include "battle/presentation/camera_controller.h"
#include "battle/units/enemy_death.h"
#include "data/data_manager.h"
#include "data/tanks.h"
#include "engine/core/need.h"
#include "engine/core/random.h"
#include "engine/physics/body.h"
#include "engine/physics/physics.h"
#include "engine/stage/camera.h"

COMPONENT(LevelData, Component, spawnEnemy, PointSpawn, offsetRevive, layerGround, planeHealer, boostEach)

void LevelData::onCreate() {
  onPlayerStep.listen(*this, [this](const PlayerController& player) {
    vec2 at = player.object->position();
    if (player.horizontalMove != 0) LevelManager::Instance()->OnPlayerMove(at);
    // exchange hands back the old x while storing the new one, so the billboards get just the
    // distance since the last step. They follow a tank that is pushed, too, while the ground above
    // grows only when it is steered.
    AdMixPosChange(at.x - std::exchange(lastPointX, at.x));
  });
  onEnemyDeath.listen(*this, [this](Component& unit, auto&) { RemoveToList(unit, TypeEnemy::NONE); });
}
void LevelData::InitLevel() {
  ListEnemy.clear();
  ListPlane.clear();
  run(place());
}
// Boss fights begin somewhere on the way, all others at the start.
Routine LevelData::place() {
  vec2 start = PointSpawn->position();
  if (currentMode().boss) {
    co_await seconds(0.001f);
    vec2 above = start + vec2(playRandom().range(66, 150), 15);
    // The ray starts 66 to 150 to the right of the usual start and 15 above it. If it meets no
    // ground, the usual start stays.
    if (RayHit ground = castRay(above, {0, -1}, 100, layerGround)) start = ground.point + vec2(0, 1.5f);
  }
  // Set before InitPlayer: with a player present, onFrame may call bringBack, which compares
  // heights with this point.
  revivePoint = start;
  InitPlayer(start, 1);
  LevelManager::Instance()->GenerateBackGround();
  co_await seconds(0.1f);
  if (battle.Player) GenAdMix(battle.Player->object->position());
}

// --- billboards --------------------------------------------------------------------------------------------------------------------------
void LevelData::GenAdMix(vec2 sPoint) {
  constexpr float kBehind = 10;  // the ground
  AdCanvasHelper::OnChangeCamera(Camera::main());
  AdCanvasHelper::InitClick(true, 100, "SafeArea");
  // With the 15 added below, the boards stand at 5, 35, 95, 115 and -25 from the player. A place
  // without ground, or for which no board comes, is left out.
  for (float offset : {-10, 20, 80, 100, -40}) {
    RayHit ground = castRay(sPoint + vec2(15 + offset, 15), {0, -1}, 100, layerGround);
    if (!ground) continue;
    BaseAdCanvasObject* board = AdCanvasHelper::GenAd(AdCanvasSize::Size6x5, {.position = vec3(ground.point, kBehind)});
    if (!board) continue;
    board->object->setLocalTurn({0, 180, 0});  // towards the player
    baseAdCanvasObjects.push_back(board);
  }
}
void LevelData::AdMixPosChange(float way) {
  // When the tank goes 6 to the right, a board goes 1 the same way, so it slips back by 5 as seen
  // from the tank.
  for (Ref<BaseAdCanvasObject> board : baseAdCanvasObjects) board->object->setPosition(board->object->position3() + vec3(way / 6, 0, 0));
}
void LevelData::onDestroy() { AdCanvasHelper::FreeAll(); }

// --- the player --------------------------------------------------------------------------------------------------------------------------
void LevelData::InitPlayer(vec2 spawnPoint, float hpRate) {
  if (battle.Player) destroy(*battle.Player->object);
  const Tank& tank = PlayerTank::GetCurrentTank();
  Template prefab = PlayerController::prefab(tank, tank.evolveLevel());
  PlayerController& player = need<PlayerController>(instantiate(prefab, spawnPoint, 0, object));
  battle.Player = &player;
  // Without this, the first step after a revive would shift the billboards by the whole jump to
  // the new place.
  lastPointX = spawnPoint.x;
  if (CameraController* camera = CameraController::IfExists()) {
    camera->target = player.object;
    camera->ResetPosition();
  }
  player.Initialized();
  // The first argument is the health that is missing: with a maximum of 300 and a rate of 0.5 it
  // is 150, and with a rate of 1 it is 0.
  player.UpdateHealth(player.maxHealth - int(float(player.maxHealth) * hpRate), 0, 1);
  InitDrone(player);
}
void LevelData::InitDrone(PlayerController& player) {
  std::vector<Drone*> drones = DataManager::GetCurrentDrone();
  for (size_t i = 0; i < drones.size(); ++i) {
    const Drone& drone = *drones[i];
    auto& made = need<BaseDroneNew>(instantiate(Template::named(drone.prefabDroneDir), player.object));
    made.Initialized(player, drone.damageBeside(player.damage, drone.level()), drones.size() < 2 ? -1 : int(i));
  }
}

void LevelData::SpawnBoostItem() {
  if (!planeHealer || lastBoostItem || object->getInChildren<RepairKit>()) return;
  vec2 ahead{30, playRandom().range(5.0f, 8.0f)};
  lastBoostItem = instantiate(planeHealer, Camera::main()->object->position() + ahead, 0, object);
}

void LevelData::onFrame(float time) {
  if (battle.gameState() != GameState::PLAYING || !battle.Player) return;
  untilBoost += time;
  if (untilBoost >= boostEach) {
    // The wait starts over even if SpawnBoostItem declines because a plane or a kit is still
    // there; the next try comes a full boostEach later.
    untilBoost = 0;
    SpawnBoostItem();
  }
  constexpr float kAbove = 2.5f, kLooksEach = 0.2f;
  if ((untilLook -= time) > 0) return;
  untilLook = kLooksEach;
  RayHit ground = castRay(battle.Player->object->position() + offsetRevive, {0, -1}, 200, layerGround);
  // Over a gap revivePoint keeps its last value, which is what bringBack needs.
  if (!ground) return bringBack(*battle.Player);
  vec2 start = PointSpawn->position(), candidate = ground.point;
  // Where the way back is closed, ground to the left of the start doesn't count: with the start at
  // 0 and ground found at -12, the tank would come back at 0.
  bool behind = start.x > candidate.x && !ConfigStats::cfUnlimitBackward;
  revivePoint = (behind ? start : candidate) + vec2(0, kAbove);
}

// Who fell off the end of the road stands on it again.
void LevelData::bringBack(PlayerController& player) {
  constexpr float kFell = 20;
  // With revivePoint at height 5, the tank is fetched once it is at -15 or lower; until then it
  // may still land somewhere.
  if (player.isDeath || player.object->position().y > revivePoint.y - kFell) return;
  player.object->setPosition(revivePoint);
  player.object->setAngle(0);
  // The speed of the fall would otherwise carry on from the new place, in the hull or in a part
  // with a body of its own.
  for (Body* part : player.object->all<Body>()) part->setVelocity({0, 0});
}

bool LevelData::enemyBetween(float left, float right) const {
  return std::any_of(ListEnemy.begin(), ListEnemy.end(), [&](Ref<BaseTank> enemy) {
    return enemy && !enemy->isDeath && enemy->object->position().x > left && enemy->object->position().x < right;
  });
}

void LevelData::onStep(float) { keepApart(*this); }

void LevelData::AddToList(Component& enemy, TypeEnemy) {
  // The class decides which list takes the enemy; the TypeEnemy argument isn't read, here or in
  // RemoveToList.
  if (auto* tank = dynamic_cast<BaseTank*>(&enemy))
    ListEnemy.push_back(tank);
  else
    ListPlane.push_back(dynamic_cast<BaseEnemy*>(&enemy));
}
void LevelData::RemoveToList(Component& enemy, TypeEnemy) {
  // Entries whose enemy is already gone are swept out along with the one that was asked for.
  std::erase_if(ListEnemy, [&](Ref<BaseTank> e) { return !e || static_cast<Component*>(e.get()) == &enemy; });
  std::erase_if(ListPlane, [&](Ref<BaseEnemy> e) { return !e || dynamic_cast<Component*>(e.get()) == &enemy; });
}
