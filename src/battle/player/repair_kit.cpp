/*
 * Heals the player by a percentage of full health and then removes itself. OnActive heals at once
 * while free uses remain; after that it asks for an ad, whose report leads to Heal or to Rest.
 * Until that is settled asking blocks further calls.
 */
#include "battle/player/repair_kit.h"

#include "ads/ads_helper.h"
#include "base/saved.h"
#include "battle/player/player_controller.h"
#include "battle/presentation/camera_controller.h"
#include "battle/run/game_manager.h"
#include "engine/core/template.h"
#include "engine/physics/collider.h"
#include "sdk/fir_helper.h"
#include "sdk/game_res.h"

COMPONENT(RepairKit, Component, healPercent, parachute)

static const Saved<int> freeCount{"free_repair_kit", 0};

void RepairKit::Heal() {
  auto player = GameManager::Instance()->Player;
  if (!player || player->isDeath) return;
  player->OnHealing(healPercent);
  destroy(*object);
}
void RepairKit::onTouch(Collider& other) {
  if (parachute && other.object->layer == layerNumber("Ground")) parachute->setActive(false);
}
void RepairKit::onFrame(float) {
  // Kept until 8 units past the left edge, but 100 past the right one.
  if (CameraController::IsOutOfScreen(object->position().x, -8, 100)) destroy(*object);
}
// Who wanted no film and fires on isn't asked at once again.
void RepairKit::Rest() {
  constexpr float kPause = 5;
  later("Again", kPause, [this] {
    object->layer = aimedAt;
    asking = false;
  });
}
void RepairKit::OnActive() {
  constexpr int MaxFreeGet = 2;
  if (asking || !object->active()) return;
  if (freeCount < MaxFreeGet) {
    freeCount += 1;
    return Heal();
  }
  AdsHelper* ads = AdsHelper::Instance();
  asking = true;
  // The old layer is kept in aimedAt, for Rest to put back.
  aimedAt = std::exchange(object->layer, layerNumber("Explode"));  // meanwhile shots pass
  auto report = [self = Ref<RepairKit>(this)](AD_State state) {
    if (!self) return;
    if (state == AD_State::AD_REWARD_OK) self->Heal();
    // Heal destroys the kit, so the Ref is tested a second time.
    if (state == AD_State::AD_CLOSE && self) self->Rest();
  };
  // Without a helper, or with a negative answer, Rest is called here, or asking would stay set.
  if (!ads || ads->showGift("repair_kit", GameRes::LevelCommon(), report) < 0) Rest();
  FIRhelper::logEvent("repair_kit_ads_click");
}
