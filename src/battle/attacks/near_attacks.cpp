// Attacks that act by themselves when somebody comes near: an aura that burns, and a volley.
#include "battle/units/aid.h"
#include "battle/units/base_attack.h"
#include "battle/units/base_tank.h"
#include "battle/units/projectile.h"
#include "engine/core/need.h"
#include "engine/core/time.h"
#include "engine/physics/collider.h"
#include "engine/stage/particles.h"

// Burns while curentDuration is above zero; OnShoot refills it to shieldDuration, and onFrame
// calls that itself when a target is in range. Of several targets only the first in the list is
// hurt.
class AuraDmgAttack : public BaseAttack {
 public:
  Ref<Particles> Shield;
  float rangeAttack = 3, shieldDuration = 3;
  float delay = 5;  // until it comes up again by itself

  void OnShoot(int, float, bool, LayerMask) override {
    Shield->play();
    curentDuration = shieldDuration;
  }
  void onFrame(float time) override {
    constexpr float kHitsPerSecond = 60;
    if (!bossBase || time <= 0) return;
    if (bossBase->isDeath) return down();
    static const LayerMask player = layerMask({"Player"}), enemy = layerMask({"Enemy"});
    // The side comes from the owner's targets: one that doesn't hunt the Player layer burns the
    // Enemy layer instead.
    bool hostile = bossBase->layerTarget.has(layerNumber("Player"));
    auto near = targetsAmong(overlapCircle(object->position(), rangeAttack, hostile ? player : enemy), object->layer);
    // The first start needs no wait, as delayAutoSkill is still 0. Later the wait counts from the
    // last automatic start, not from the aura's end: 5 seconds less 3 of burning leave about 2 of
    // rest.
    if (!near.empty() && curentDuration <= 0 && secondsSince(lastTimeAutoSkill) >= delayAutoSkill) {
      lastTimeAutoSkill = gameTime();
      delayAutoSkill = delay;
      OnShoot(0, speed, false, bossBase->layerTarget);
    }
    if (curentDuration <= 0) return;
    if (!near.empty()) {
      invokeCbResult1(true, near[0].where->closestPoint(object->position()));
      // Scaled by time, so the frame rate doesn't change the total. Only whole points are sent and
      // the fraction is kept: at 0.4 a frame, three frames send 0, 0 and 1, and 0.2 stays.
      owed += dameRate * float(bossBase->damage) * time * kHitsPerSecond;
      near[0].who->TakeDamgeFlame(int(owed));
      owed -= std::floor(owed);
    }
    curentDuration -= time;
    if (curentDuration <= 0) down();
  }

 private:
  void down() {
    curentDuration = 0;
    // A dead owner comes here every frame, so the effect is stopped only while it still plays.
    if (Shield->isPlaying()) Shield->stop();
  }
  float curentDuration = 0, delayAutoSkill = 0;
  float owed = 0;  // less than a whole point of damage
  double lastTimeAutoSkill = 0;
};
COMPONENT(AuraDmgAttack, BaseAttack, Shield, rangeAttack, shieldDuration, delay)

class AutoAttackOnRange : public BaseAttack {
 public:
  float firstDelay = 0;
  vec2 offsetDetect{0, 0};  // of the circle in which it looks
  float detectRadius = 3;
  LayerMask layerDetect;
  float timeCD = 1.5f;  // from the moment that it saw somebody

  void Init(int dicMove, int layer, LayerMask layerTarget) override {
    BaseAttack::Init(dicMove, layer, layerTarget);
    // Overwrites the layerDetect that was set on the component, so that it looks for those it will
    // shoot at.
    layerDetect = unitsAmong(layerTarget);
  }
  void OnShoot(int damage, float bulletSpeed, bool, LayerMask layerTarget) override { run(volley(damage, bulletSpeed, layerTarget)); }
  void onFrame(float time) override {
    if (!bossBase || bossBase->isDeath) return;
    if (waits > 0) {
      waits -= time;
    } else if (firstInCircle(object->position() + bossBase->ahead(offsetDetect), detectRadius, layerDetect)) {
      // Set before the volley starts, so the wait includes firstDelay and the shots themselves.
      waits = timeCD;
      OnShoot(int(dameRate * float(bossBase->damage)), speed, false, bossBase->layerTarget);
    }
  }

 private:
  Routine volley(int damage, float bulletSpeed, LayerMask layerTarget) {
    co_await seconds(firstDelay);
    for (int i = 0; i < bullTotal; ++i) {
      PlayFXFire();
      // Read anew for each shot, so the volley follows a gun that turns meanwhile.
      vec2 way = gunPoint->position() - shootOrigin->position();
      need<Projectile>(SpawnBullet()).Init(way, int(dameRate * float(damage)), bulletSpeed, layerTarget, bulletLayer, cbProjectile);
      co_await seconds(shootDelay);
    }
  }
  float waits = 0;
};
COMPONENT(AutoAttackOnRange, BaseAttack, firstDelay, offsetDetect, detectRadius, layerDetect, timeCD)
