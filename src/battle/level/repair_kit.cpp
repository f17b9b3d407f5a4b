#include "battle/level/repair_kit.h"

#include "ads/ads_helper.h"
#include "base/saved.h"
#include "battle/battle.h"
#include "battle/level/level_data.h"
#include "battle/level/level_manager.h"
#include "battle/player/player_controller.h"
#include "battle/presentation/camera_controller.h"
#include "engine/core/template.h"
#include "engine/physics/collider.h"
#include "sdk/fir_helper.h"
#include "sdk/game_res.h"
#include "ui/ui_manager.h"
#include "ui/watch_film.h"

COMPONENT(RepairKit, Component, healPercent, parachute, glow, film)

static const Saved<int> freeCount{"free_repair_kit", 0, travels};
static constexpr int kMaxFreeGet = 2;

static bool heal(int percent) {
  auto player = battle.Player;
  if (!player || player->isDeath) return false;
  player->OnHealing(percent);
  return true;
}
void RepairKit::Heal() {
  if (heal(healPercent)) destroy(*object);
}
bool RepairKit::IsFree() const { return paid || freeCount < kMaxFreeGet; }
void RepairKit::onTouch(Collider& other) {
  if (parachute && other.object->layer == layerNumber("Ground")) parachute->setActive(false);
  if (IsFree() && other.object->getInParents<PlayerController>()) OnActive();  // nobody wants a film for driving on
}
// Shots pass while the tank is whole, or a stray one would waste the kit. One that costs a film waits until the tank lacks all that it
// gives, and nobody stands behind it whom the shots are meant for.
bool RepairKit::Wanted() const {
  constexpr float kSight = 35;
  auto player = battle.Player;
  int lacks = player ? player->maxHealth - player->currentHealth : 0;
  if (offered || lacks <= 0) return false;
  if (IsFree()) return true;
  const LevelData* map = LevelManager::Instance()->currentMap.get();
  float x = object->position().x;
  return lacks >= player->maxHealth / 100 * healPercent && !(map && map->enemyBetween(x, x + kSight));
}
void RepairKit::Aim() {
  bool wanted = Wanted();
  object->layer = wanted ? aimedAt : layerNumber("Explode");
  if (glow) glow->setActive(wanted);
}
void RepairKit::onCreate() {
  aimedAt = object->layer;
  if (film) film->setActive(freeCount >= kMaxFreeGet);
}
void RepairKit::onFrame(float) {
  Aim();
  if (CameraController::IsOutOfScreen(object->position().x, -8, 100)) destroy(*object);
}
void RepairKit::OnActive() {
  constexpr float kOffered = 6;  // then shots find it again
  if (offered || !object->active()) return;
  if (IsFree()) {
    if (!paid) freeCount += 1;
    return Heal();
  }
  offered = true;
  Aim();
  later("Again", kOffered, [this] { offered = false; });
  onKitOffered(*this);
}
void RepairKit::Watch() {
  auto report = [self = Ref<RepairKit>(this), percent = healPercent](AD_State state) {
    if (state != AD_State::AD_REWARD_OK) return;
    if (!self) return void(heal(percent));  // left behind while the film was late
    self->paid = true;                      // a tank that was lost meanwhile takes it when it is back
    self->Heal();
  };
  AdsHelper* ads = AdsHelper::Instance();  // without waiting for the next one: the battle goes on
  if (!ads || ads->showGift("repair_kit", GameRes::LevelCommon(), report) < 0) tellNoFilm();
  FIRhelper::logEvent("repair_kit_ads_click");
}
