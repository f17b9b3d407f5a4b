// Marks a row of places around the player, and drops a shell on each of them from high above. Whoever drives on in time isn't hurt.
#include "battle/battle.h"
#include "battle/player/player_controller.h"
#include "battle/units/aid.h"
#include "battle/units/base_attack.h"
#include "battle/units/projectile.h"
#include "engine/core/need.h"

class CannonBarrageAttack : public BaseAttack {
 public:
  float firstDelay = 0;
  float distanceBtwBullet = 5;
  Template WarningPref;      // removes itself
  bool warningFirst = true;  // all marks come before the first shell

  void OnShoot(int damage, float bulletSpeed, bool, LayerMask layerTarget) override {
    run(OnShootRoutine(int(dameRate * damage), bulletSpeed, layerTarget));
  }

 private:
  Routine OnShootRoutine(int damage, float bulletSpeed, LayerMask layerTarget) {
    co_await seconds(firstDelay);
    Ref<PlayerController> player = battle.Player;
    if (!player) co_return;
    vec2 target = player->object->position();
    int half = bullTotal / 2;  // on either side of him
    if (warningFirst) {
      for (int i = half; i >= -half; --i) {
        ActiveWarning(column(target, i));
        co_await seconds(shootDelay * 0.5f);
      }
      co_await seconds(shootDelay * 0.5f * float(bullTotal));
    }
    for (int i = half; i >= -half; --i) {
      if (!warningFirst) ActiveWarning(column(target, i));
      co_await seconds(shootDelay);
      SpawnBulletCannon(column(target, i), damage, bulletSpeed, layerTarget);
    }
  }
  // Where its shell starts.
  vec2 column(vec2 target, int i) const {
    constexpr float kHigh = 50;
    return target + vec2(distanceBtwBullet * float(i), kHigh);
  }
  void ActiveWarning(vec2 start) {
    constexpr float kReach = 100;
    RayHit ground = groundBelow(start, kReach);
    instantiate(WarningPref, (ground ? ground.point : start) + vec2(0, 1), 0, mapObject()).setActive(true);
  }
  void SpawnBulletCannon(vec2 start, int damage, float bulletSpeed, LayerMask layerTarget) {
    Object& shell = instantiate(bullet, start, 0, mapObject());
    need<Projectile>(shell).Init({0, -1}, damage, bulletSpeed * 0.5f, layerTarget, bulletLayer, cbProjectile);
  }
};
COMPONENT(CannonBarrageAttack, BaseAttack, firstDelay, distanceBtwBullet, WarningPref, warningFirst)
