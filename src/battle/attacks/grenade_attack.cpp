// Throws grenades, one after the other or all at once in a fan.
#include "battle/units/aid.h"
#include "battle/units/base_attack.h"
#include "battle/units/projectile.h"
#include "engine/core/need.h"
#include "engine/core/random.h"

// OnShoot plays the first sound at once, scales the damage and starts volley, which waits for
// firstDelay. A cone then leaves within one frame from a single aim, while a row waits shootDelay
// after each throw and aims anew. Both go through toss, which plays the firing effect and launches
// one grenade, so a cone of five plays it five times.
class GrenadeAttack : public BaseAttack {
 public:
  float firstDelay = 0;
  bool randomDir = false;  // each a little harder or softer
  float multipleRandomMin = 0.9f, multipleRandomMax = 1.1f;
  bool isCone = false;
  float multipleDirect = 0.2f;
  bool randomDirec = false;

  void OnShoot(int damage, float bulletSpeed, bool, LayerMask layerTarget) override {
    PlaySoundFirst();
    run(volley(int(dameRate * float(damage)), bulletSpeed, layerTarget));
  }

 private:
  void toss(vec2 way, int damage, float bulletSpeed, LayerMask layerTarget) {
    PlayFXFire();
    need<Projectile>(SpawnBullet()).Init(way, damage, bulletSpeed, layerTarget, bulletLayer, cbProjectile);
  }
  Routine volley(int damage, float bulletSpeed, LayerMask layerTarget) {
    co_await seconds(firstDelay);
    vec2 ahead = gunPoint->position() - shootOrigin->position();
    if (isCone) {
      for (vec2 way : fanOf(bullTotal, ahead, multipleDirect, randomDirec)) toss(way, damage, bulletSpeed, layerTarget);
      co_return;
    }
    for (int i = 0; i < bullTotal; ++i) {
      // Scales the whole throw vector, so the direction stays: 0.9 to 1.1 is up to a tenth weaker
      // or stronger. Without randomDir no number is drawn from playRandom.
      float harder = randomDir ? playRandom().range(multipleRandomMin, multipleRandomMax) : 1;
      toss((gunPoint->position() - shootOrigin->position()) * harder, damage, bulletSpeed, layerTarget);
      co_await seconds(shootDelay);
    }
  }
};
COMPONENT(GrenadeAttack, BaseAttack, firstDelay, randomDir, multipleRandomMin, multipleRandomMax, isCone, multipleDirect, randomDirec)
