// The last attack of a unit: it glows red and explodes on the spot, or jumps where a marker shows it, and dies of it. Whoever shoots it in
// time, or drives off, isn't hurt.
#include "battle/battle.h"
#include "battle/player/player_controller.h"
#include "battle/units/aid.h"
#include "battle/units/base_attack.h"
#include "battle/units/projectile.h"
#include "engine/core/need.h"
#include "engine/core/tween.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/skeleton/skeleton.h"

class SelfDestructAttack : public BaseAttack {
 public:
  float firstDelay = 0.8f;  // seconds of warning
  float delayDeath = 0.25f;
  bool isJump = false;
  Template WarningPref;      // the marker goes by itself
  bool targetPlayer = true;  // else whoever of the other side is near

  void OnShoot(int damage, float bulletSpeed, bool autoCalculateFireDir, LayerMask layerTarget) override;
  void onDisable() override;

 private:
  Routine OnShootRoutine(int damage, LayerMask layerTarget);
  vec2 target(LayerMask layerTarget) const;
  void prepareJump(vec2 to);
  void Hot();
  void OnExplode(int damage, LayerMask layerTarget);
  Tween sq_Jump;
};

COMPONENT(SelfDestructAttack, BaseAttack, firstDelay, delayDeath, isJump, WarningPref, targetPlayer)

void SelfDestructAttack::OnShoot(int damage, float, bool, LayerMask layerTarget) { run(OnShootRoutine(damage, layerTarget)); }
void SelfDestructAttack::onDisable() {
  sq_Jump.stop();
  BaseAttack::onDisable();
}

vec2 SelfDestructAttack::target(LayerMask layerTarget) const {
  constexpr float kReach = 6;
  auto player = battle.Player;
  if (targetPlayer && player) return player->object->position() + vec2(0, player->offsetUp);
  Collider* near = targetPlayer ? nullptr : firstInCircle(object->position(), kReach, unitsAmong(layerTarget));
  bool isSomebody = near && near->object->getInParents<CanTakeDamage>();
  return isSomebody ? near->object->position() + vec2(0, 1) : object->position() + bossBase->ahead({2, 1});
}

Routine SelfDestructAttack::OnShootRoutine(int damage, LayerMask layerTarget) {
  constexpr float kHeight = 3;
  if (isPlaySound) playShot();
  vec2 to = target(layerTarget);
  if (isJump)
    prepareJump(to);
  else
    Hot();
  co_await seconds(firstDelay);  // shot in time, it never gets further
  if (isJump) {
    sq_Jump = jumpTo(*bossBase->object, to, kHeight, 1, delayDeath).ease(Ease::InSine).onEnd([this, damage, layerTarget] {
      OnExplode(damage, layerTarget);
    });
  } else {
    OnExplode(damage, layerTarget);
  }
  co_await seconds(delayDeath);
  bossBase->Death(true);
}
void SelfDestructAttack::prepareJump(vec2 to) {
  bossBase->StopMove();
  bossBase->isStun = true;
  Body& body = need<Body>(*bossBase);
  body.setVelocity({0, 0});
  body.kind = BodyKind::Static;
  if (bossBase->skeletonAnimation && bossBase->skeletonAnimation->hasAnimation("Jump")) bossBase->skeletonAnimation->play("Jump", true);
  if (WarningPref) instantiate(WarningPref, to + vec2(0, 0.5f), 0, mapObject());
}
// Flickers red, faster and faster.
void SelfDestructAttack::Hot() {
  constexpr float kFlickers = 5;
  Skeleton& figure = *bossBase->skeletonAnimation;
  count(figure, 0, 1, firstDelay, [&figure](float passed) {
    float rest = 0.5f + 0.5f * std::cos(passed * passed * kFlickers * 2 * kPi);
    figure.tint = {1, rest, rest};
  }).ease(Ease::Linear);
}
void SelfDestructAttack::OnExplode(int damage, LayerMask layerTarget) {
  Projectile& blast = need<Projectile>(SpawnBullet());
  blast.Init({0, 0}, int(dameRate * float(damage)), 0, layerTarget, bulletLayer, cbProjectile);
  blast.onFrame(0);  // whoever is near is hurt at once
}
