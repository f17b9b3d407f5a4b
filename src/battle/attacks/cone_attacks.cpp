// Attacks that spread their shots: a fan at once or a spray, missiles pushed apart, and darts.
#include "base/vectors.h"
#include "battle/presentation/camera_controller.h"
#include "battle/units/aid.h"
#include "battle/units/base_attack.h"
#include "battle/units/base_tank.h"
#include "battle/units/projectile.h"
#include "engine/core/need.h"
#include "engine/core/random.h"
#include "engine/physics/body.h"

// Out of a muzzle of some width into a cone that widens towards its far end. Shots from the upper half fly upwards, those from the lower
// half downwards, so they never cross.
struct Spray {
  vec2 from, way;
};
static Spray spray(const Object& muzzle, float length, float halfWidth, float widening) {
  float start = playRandom().range(-halfWidth, halfWidth), end = std::abs(playRandom().range(-widening - halfWidth, widening + halfWidth));
  vec2 from = muzzle.position() + muzzle.up() * start;
  vec2 to = muzzle.position() + muzzle.right() * length + muzzle.up() * (start > 0 ? end : -end);
  return {from, Normalized(to - from)};
}

class ConeAttack : public BaseAttack {
 public:
  bool isCone1 = true;  // a fan, all at once; else a spray, one by one, and the attack's speed is how far away the cone ends
  float firstDelay = 0;
  float multipleDirect = 0.2f;  // of the fan: how much higher each shot aims than the one before
  bool randomDirec = false;     // each up to that much
  bool randomStartPos = false;  // of the spray: shots leave from all over the muzzle
  float multipleAngle = 1, multipleY = 1;
  bool limitSfx = false;
  int multipleLimitSfx = 2;  // heard with every so manieth shot; 0: only with the first, -1: with each

  void OnShoot(int damage, float bulletSpeed, bool, LayerMask layerTarget) override {
    PlaySoundFirst();
    run(OnShootRoutine(int(dameRate * damage), bulletSpeed, layerTarget));
  }

 private:
  Routine OnShootRoutine(int damage, float bulletSpeed, LayerMask layerTarget) {
    co_await seconds(firstDelay);
    if (isCone1)
      fan(damage, bulletSpeed, layerTarget);
    else
      for (int i = 0; i < bullTotal; ++i) {
        one(i, damage, bulletSpeed, layerTarget);
        co_await seconds(shootDelay);
      }
  }
  void fan(int damage, float bulletSpeed, LayerMask layerTarget) {
    for (vec2 way : fanOf(bullTotal, gunPoint->position() - shootOrigin->position(), multipleDirect, randomDirec)) {
      auto& shot = need<Projectile>(SpawnBullet());
      PlayFXFire();
      shot.Init(way, damage, bulletSpeed, layerTarget, bulletLayer, cbProjectile);
    }
  }
  void one(int i, int damage, float bulletSpeed, LayerMask layerTarget) {
    if (isPlaySound) playShot();
    if (limitSfx && (multipleLimitSfx <= 0 ? multipleLimitSfx < 0 || i == 0 : i % multipleLimitSfx == 0)) playShot();
    if (subFX) subFX->play();
    auto* unit = getInParents<BaseTank>();
    Spray drawn = spray(*shootOrigin, speed * float(unit ? unit->dicMove : 1), multipleY, multipleAngle);
    Object& shot = SpawnBullet();
    if (randomStartPos) shot.setPosition(drawn.from);
    need<Projectile>(shot).Init(drawn.way, damage, bulletSpeed, layerTarget, bulletLayer, cbProjectile);
  }
};
COMPONENT(ConeAttack, BaseAttack, isCone1, firstDelay, multipleDirect, randomDirec, randomStartPos, multipleAngle, multipleY, limitSfx,
          multipleLimitSfx)

// Only pushes its missiles off; where they fly from there is up to them.
class ConeHommingMissleAttack : public BaseAttack {
 public:
  float firstDelay = 0;
  float multipleDirect = 0.2f;
  bool randomDirec = false;

  void OnShoot(int damage, float, bool, LayerMask layerTarget) override { run(OnShootRoutine(int(dameRate * damage), layerTarget)); }

 private:
  Routine OnShootRoutine(int damage, LayerMask layerTarget) {
    co_await seconds(firstDelay);
    PlaySoundFirst();
    for (int i = 0; i < bullTotal; ++i) {
      Object& missile = SpawnBullet();
      PlayFXFire();
      vec2 way = fanOf(bullTotal, gunPoint->position() - shootOrigin->position(), multipleDirect, randomDirec)[i];
      need<Projectile>(missile).Init(damage, layerTarget, bulletLayer, cbProjectile);
      need<Body>(missile).addImpulse(way * speed);
      co_await seconds(shootDelay);
    }
  }
};
COMPONENT(ConeHommingMissleAttack, BaseAttack, firstDelay, multipleDirect, randomDirec)

// Its speed is how far away the cone ends.
class DartAttack : public BaseAttack {
 public:
  float firstDelay = 0;
  float multipleAngle = 1, multipleY = 1;
  bool isShake = false;
  float duration = 0.25f, streng = 0.25f;  // of the camera's shake

  void OnShoot(int damage, float bulletSpeed, bool, LayerMask layerTarget) override {
    run(OnShootRoutine(int(dameRate * damage), bulletSpeed, layerTarget));
  }

 private:
  Routine OnShootRoutine(int damage, float bulletSpeed, LayerMask layerTarget) {
    constexpr int kSameEffect = 2;  // the skill that goes on with it
    if (subFX) subFX->play();
    co_await seconds(firstDelay);
    for (int i = 0; i < bullTotal; ++i) {
      if (isShake) CameraController::shake(duration, streng);
      if (isPlaySound) playShot();
      vec2 way = spray(*shootOrigin, speed, multipleY, multipleAngle).way;
      need<Projectile>(SpawnBullet()).Init(way, damage, bulletSpeed, layerTarget, bulletLayer, cbProjectile);
      co_await seconds(shootDelay);
    }
    co_await seconds(shootDelay * float(bullTotal));
    if (subFX && !(bossBase && bossBase->GetCurrentAttack() == kSameEffect)) subFX->stop();
  }
};
COMPONENT(DartAttack, BaseAttack, firstDelay, multipleAngle, multipleY, isShake, duration, streng)
