// A rain of shots: they appear anywhere in a box above the field and all fly one way.
#include "battle/units/base_attack.h"
#include "battle/units/projectile.h"
#include "engine/core/need.h"
#include "engine/core/random.h"

class ChaosMeteorAttack : public BaseAttack {
 public:
  vec2 offsetSpawn{0, 0}, boxSpawn{1, 1};  // the middle of the box, from the object above, and its size
  vec2 direction{0, -1};

  void OnShoot(int damage, float bulletSpeed, bool, LayerMask layerTarget) override {
    run(OnShootRoutine(damage, bulletSpeed, layerTarget));
  }

 private:
  Routine OnShootRoutine(int damage, float bulletSpeed, LayerMask layerTarget) {
    for (int i = 0; i < bullTotal; ++i) {
      Object& meteor = SpawnBullet();
      vec2 half = boxSpawn * 0.5f, middle = object->parent()->position() + offsetSpawn;
      float x = playRandom().range(-half.x, half.x), y = playRandom().range(-half.y, half.y);
      meteor.setPosition(middle + vec2(x, y));
      PlayFXFire();
      need<Projectile>(meteor).Init(direction, int(dameRate * damage), bulletSpeed, layerTarget, bulletLayer, cbProjectile);
      co_await seconds(shootDelay);
    }
  }
};
COMPONENT(ChaosMeteorAttack, BaseAttack, offsetSpawn, boxSpawn, direction)
