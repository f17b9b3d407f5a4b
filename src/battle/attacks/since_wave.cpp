// Shots that swing up and down on their way.
#include "battle/units/aid.h"
#include "battle/units/base_attack.h"
#include "battle/units/projectile.h"
#include "engine/core/need.h"
#include "engine/core/time.h"
#include "engine/physics/body.h"

// Each OnShoot runs one routine that both spawns the shots, shootDelay apart, and steers those
// still flying. They all get the same velocity in each frame, so they swing in step, and turning
// shootOrigin turns them all.
class SinceWave : public BaseAttack {
 public:
  float frequency = 20, magnitude = 0.5f;  // radians a second; units a second

  void OnShoot(int damage, float bulletSpeed, bool, LayerMask layerTarget) override { run(volley(damage, bulletSpeed, layerTarget)); }

 private:
  Routine volley(int damage, float bulletSpeed, LayerMask layerTarget);
};
COMPONENT(SinceWave, BaseAttack, frequency, magnitude)

Routine SinceWave::volley(int damage, float bulletSpeed, LayerMask layerTarget) {
  std::vector<Ref<Projectile>> shots;
  int spawned = 0;
  // A time so long ago lets the first shot go without waiting.
  double begun = gameTime(), lastShot = -1e9;
  while (spawned < bullTotal || !shots.empty()) {
    // Must come before the steering, which dereferences every shot left in the list.
    std::erase_if(shots, [](Ref<Projectile> shot) { return !shot || !shot->flying(); });
    vec2 ahead = shootOrigin->right() * speed * kFrameTime, up(0, std::cos(float(secondsSince(begun)) * frequency) * magnitude);
    for (Ref<Projectile> shot : shots) need<Body>(*shot).setVelocity(ahead + up);
    if (spawned < bullTotal && secondsSince(lastShot) > shootDelay) {
      PlayFXFire();
      Projectile& shot = need<Projectile>(SpawnBullet());
      shot.Init({0, 1}, int(dameRate * float(damage)), bulletSpeed, layerTarget, bulletLayer, cbProjectile);
      // The steering above ran before this shot was made, so it gets its velocity here.
      need<Body>(shot).setVelocity(ahead + up);
      shots.push_back(&shot);
      ++spawned;
      lastShot = gameTime();
    }
    co_await endOfFrame();
  }
}
