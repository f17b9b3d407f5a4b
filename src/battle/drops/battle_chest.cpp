/*
 * Moves a dropped reward from its first hop to the player and, if it is a chest, opens it.
 * CanClaim gates both the flight and the touch, so nothing happens before the timer has set it.
 * Opening holds a Pause until the reward popup reports back.
 */
#include "battle/drops/battle_chest.h"

#include "base/vectors.h"
#include "battle/battle.h"
#include "battle/player/player_controller.h"
#include "data/formulas.h"
#include "data/rewards.h"
#include "engine/core/template.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "ui/reward_popups.h"
#include "ui/ui_manager.h"

COMPONENT(DropItemFlyIntoCharater, Component, speed)
NEEDS(DropItemFlyIntoCharater, Body)

void DropItemFlyIntoCharater::onStart() {
  get<Body>()->setVelocity({-1.5f, 7});
  later("CanClaim", 0.5f, [this] { CanClaim = true; });
}
void DropItemFlyIntoCharater::onStep(float) {
  auto player = battle.Player;
  if (!CanClaim || !player || player->isDeath) return;
  constexpr vec2 kOverHills{0, 1.5f};
  vec2 way = player->object->position() - object->position();
  // More than 4 units away sideways it aims 1.5 higher; normalizing keeps the speed the same
  // either way.
  get<Body>()->setVelocity(Normalized(way + (std::abs(way.x) > 4 ? kOverHills : vec2(0))) * speed);
}
void DropItemFlyIntoCharater::onTouching(Collider& other) {
  auto* player = other.getInParents<PlayerController>();
  if (!CanClaim || !player || player->isDeath || battle.gameState() != GameState::PLAYING) return;
  // Cleared before anything else, so a second touch can't open the chest again.
  CanClaim = false;
  object->setActive(false);
  if (giftData.rewardType == RewardType::CHEST_DROP) openChest();
}

void DropItemFlyIntoCharater::openChest() {
  // The callback shares ownership, so the pause outlives this function; if the callback is dropped
  // uncalled, the destructor releases it.
  auto open = std::make_shared<Pause>();
  open->hold();
  openedDroppedChest();
  Gifts plain = RewardData::GetGiftChest(RewardType::CHEST_DROP), richer = plain;
  for (GiftData& gift : richer) {
    // Just the richer copy is raised: 5 gems become 10 there and stay 5 in plain.
    if (gift.rewardType == RewardType::GOLD) gift.amount += formulas::goldForFilm(gift.amount);
    if (gift.rewardType == RewardType::GEM) gift.amount *= 2;
  }
  UIManager::Instance()->ShowUI<UIInGameGift>(UIName::INGAME_GIFT, kKeepTopBar, 1)->Initialized(plain, richer, [open] { open->release(); });
}
