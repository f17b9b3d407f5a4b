#include "battle/attacks/self_destruct_attack.h"

#include "battle/units/base_tank.h"
#include "battle/units/projectile.h"
#include "engine/core/tween.h"
#include "engine/skeleton/skeleton.h"

COMPONENT(SelfDestructAttack, BaseAttack, firstDelay, delayDeath)

void SelfDestructAttack::OnShoot(int damage, float, bool, LayerMask layerTarget) { run(OnShootRoutine(damage, layerTarget)); }

Routine SelfDestructAttack::OnShootRoutine(int damage, LayerMask layerTarget) {
  Ref<BaseTank> owner = getInParents<BaseTank>();
  if (isPlaySound) playShot();
  Hot(*owner);
  co_await seconds(firstDelay);  // shot in time, it never gets further
  OnExplode(damage, layerTarget);
  co_await seconds(delayDeath);
  owner->Death(true);
}
// Flickers red, faster and faster.
void SelfDestructAttack::Hot(BaseTank& owner) {
  constexpr float kFlickers = 5;
  Skeleton& figure = *owner.skeletonAnimation;
  count(figure, 0, 1, firstDelay, [&figure](float passed) {
    float rest = 0.5f + 0.5f * std::cos(passed * passed * kFlickers * 2 * kPi);
    figure.tint = {1, rest, rest};
  }).ease(Ease::Linear);
}
void SelfDestructAttack::OnExplode(int damage, LayerMask layerTarget) {
  Projectile& blast = *SpawnBullet().get<Projectile>();
  blast.Init({0, 0}, int(dameRate * damage), 0, layerTarget, bulletLayer, cbProjectile);
  blast.onFrame(0);  // whoever is near is hurt at once
}
