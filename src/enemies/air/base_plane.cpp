/*
 * Runs the life of a hostile plane, from setting its health and place to its wreck.
 * InitializedStarts takes the wave's numbers and hands over to Initialized, which resets body,
 * collider and flags. After that onFrame calls the derived kind's fly until Death sets isDeath,
 * and damage reaches Death through UpdateHealth.
 */
#include "enemies/air/base_plane.h"

#include "battle/battle.h"
#include "battle/player/player_controller.h"
#include "battle/units/enemy_death.h"
#include "battle/units/player_death.h"
#include "engine/core/template.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/stage/particles.h"
#include "engine/stage/sprite.h"
#include "sound/audio_manager.h"

COMPONENT(BasePlane, Gunner, startPoint, endPoint, MainBody, ColBody, planeDeath, moveSpeed, hpRate, healthBar, sprHealtBar, sprShrinkBar,
          gradient, FXFlame)

bool playerBelow(vec2 point) {
  constexpr float kReach = 100;
  RayHit below = castRay(point, {0, -1}, kReach);
  return below && below.collider->object->layer == layerNumber("Player");
}

void BasePlane::InitializedStarts(int hp, int dmg, EWaveType wave) {
  waveType = wave;
  damage = dmg;
  // At least 1, so a small hpRate can't produce a plane that begins with no health.
  maxHealth = currentHealth = std::max(1, int(float(hp) * hpRate));
  Initialized(object->position(), true);
}
void BasePlane::Initialized(vec2 place, bool resetHealBar) {
  AttackInitialized();
  if (skeletonAnimation) OnIdle();
  rbPlane = get<Body>();
  rbPlane->freeze = rbPlane->freezeX = rbPlane->freezeRotation = false;
  ColBody->trigger = false;
  active = true;
  isDeath = false;
  object->setPosition(place);
  object->setAngle(0);
  // The whole way between the points, not a direction of length 1, so a longer way also means a
  // faster plane.
  vel = endPoint->position() - startPoint->position();
  if (resetHealBar) fullHealth();
}
PlayerController* BasePlane::player() { return battle.Player.get(); }
void BasePlane::onFrame(float time) {
  constexpr float kSpared = 1.5f;
  // Held at 1.5 seconds while the player is dead and counted down only afterwards; attack() waits
  // until it has run out.
  spares = player() && player()->isDeath ? kSpared : spares - time;
  if (!isDeath && active && time > 0) fly(time);
}
void BasePlane::attack() {
  if (spares <= 0) NewAttack();
}

void BasePlane::UpdateHealth(int damage, float trail) {
  if (isDeath) return;
  // The 64-bit difference can't overflow, and negative damage heals up to maxHealth at most.
  currentHealth = int(std::clamp<int64_t>(int64_t(currentHealth) - damage, 0, maxHealth));
  if (currentHealth == 0) return Death(true);
  if (MainBody && damage > 0) flash(*MainBody);
  showHealth(healthShare(currentHealth, maxHealth), 0);
  trailHealth(healthShare(currentHealth, maxHealth), trail);
}
void BasePlane::Death(bool destroyOndeath) {
  constexpr float kPiecesFall = 3.5f;
  // Several hits may arrive together; only the first gets past here, so the death is reported
  // once.
  if (std::exchange(isDeath, true)) return;
  stopHealth();
  for (Ref<Object> part : {healthBar, MainBody})
    if (part) part->setActive(false);
  if (FXFlame) FXFlame->stop();
  ColBody->trigger = true;
  ColBody->setEnabled(false);
  object->layer = layerNumber("Explode");
  rbPlane->kind = BodyKind::Static;
  if (destroyOndeath) destroy(*object, kPiecesFall);
  reportDeath(*this);
  audio().PlayDeadFx(false);
  if (planeDeath) planeDeath->OnExplosion();
}
