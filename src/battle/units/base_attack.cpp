/*
 * Fires the shots of a unit. Its owner sets the layer with Init, the bullet with ChangeLvBullet
 * and the report with InitCB, before OnShoot. The base class shoots nothing by itself;
 * NormalAttack starts a routine that spawns each bullet at the origin and hands its Projectile the
 * direction, damage, speed, layers and callback.
 */
#include "battle/units/base_attack.h"

#include "base/vectors.h"
#include "battle/battle.h"
#include "battle/presentation/camera_controller.h"
#include "battle/units/base_tank.h"
#include "battle/units/projectile.h"
#include "engine/core/need.h"
#include "engine/core/random.h"
#include "engine/physics/body.h"
#include "engine/physics/physics.h"
#include "sound/audio_manager.h"

COMPONENT(BaseAttack, Component, bullet, PrebBulletEvol, gunPoint, shootOrigin, fireFx, bullTotal, dameRate, shootDelay, speed, shootFx,
          isPlaySound, isPlaySoundFirst, hasTargetBarrel, isNearSkill, target_Barrel, bulletLayer, subFX, bossBase)
COMPONENT(NormalAttack, BaseAttack, firstDelay, playFXFirst, isShake, streng, duration, recoil)

void BaseAttack::onCreate() {
  if (!bossBase) bossBase = getInParents<BaseTank>();
}
void BaseAttack::Init(int, int layer, LayerMask) {
  bulletLayer = layer;
  object->layer = layer;
}
// Read from the bullet's template, so it is known before a shot exists; without a bullet or a body
// it is 0.
float BaseAttack::fall() const {
  const Body* body = bullet ? bullet.get<Body>() : nullptr;
  return body ? -kGravity * body->gravityScale : 0;
}
void BaseAttack::OnShoot(int, float, bool, LayerMask) {}

void BaseAttack::ChangeLvBullet(int level) {
  if (PrebBulletEvol.empty()) return;
  evLevel = level - 1;
  // With three bullets, level 1 takes the first and level 5 the last. Level 0 leaves the bullet as
  // it was.
  if (evLevel >= 0) bullet = PrebBulletEvol[std::min(size_t(evLevel), PrebBulletEvol.size() - 1)];
}

Object& BaseAttack::SpawnBullet() { return instantiate(bullet, shootOrigin->position(), shootOrigin->angle(), mapObject()); }
void BaseAttack::PlayFXFire() {
  // The flash is made at the first shot and kept, so its effect is picked once for this attack and
  // not anew for each shot.
  if (!FXFire && !fireFx.empty()) {
    Object& flash = *new Object("FXFire");
    flash.setParent(shootOrigin.get(), false);
    FXFire = &flash.add<Particles>();
    FXFire->playOnEnable = false;
    FXFire->effect = looksRandom().pick(fireFx);
  }
  if (subFX) subFX->play();
  if (FXFire) FXFire->play();
  if (isPlaySound) playShot();
}
void BaseAttack::PlaySoundFirst() {
  if (isPlaySoundFirst) playShot();
}
void BaseAttack::playShot() { audio().PlaySFX(shootFx); }
void BaseAttack::invokeCbResult1(bool isOnTarget, vec2 point) const {
  if (cbProjectile) cbProjectile(isOnTarget, point);
}
void BaseAttack::onDisable() {
  // Whoever waits for a result hears of a miss at the attack's own place. The callback is dropped
  // afterwards, so disabling it again reports nothing.
  invokeCbResult1(false, object->position());
  cbProjectile = nullptr;
}

void NormalAttack::OnShoot(int damage, float, bool, LayerMask layerTarget) { run(OnShootRoutine(damage, layerTarget)); }

Routine NormalAttack::OnShootRoutine(int damage, LayerMask layerTarget) {
  if (playFXFirst && subFX) subFX->play();
  co_await seconds(firstDelay);
  for (int i = 0; i < bullTotal; ++i) {
    if (isShake) CameraController::shake(duration, streng);
    Object& shot = SpawnBullet();
    if (!playFXFirst)
      PlayFXFire();
    else if (isPlaySound)
      playShot();
    // The direction keeps its length, which scales the shot's speed. The recoil normalizes it, so
    // the distance between the two points does not change the push.
    vec2 way = gunPoint->position() - shootOrigin->position();
    if (auto* unit = recoil > 0 ? object->getInParents<Body>() : nullptr)
      unit->addForceAt(-Normalized(way) * recoil, shootOrigin->position());
    need<Projectile>(shot).Init(way, int(dameRate * damage), speed, layerTarget, bulletLayer, cbProjectile);
    co_await seconds(shootDelay);
  }
}
