/*
 * Throws out miniBulletNum new shots from where the bursting one is, each with a cut of its damage
 * and a random velocity.
 */
#include "battle/attacks/scatter.h"

#include "engine/core/need.h"
#include "engine/core/random.h"
#include "engine/physics/body.h"

COMPONENT(ScatteringProjectile, Projectile, miniBullet, miniBulletNum, range, explodeType, miniDameRate)

void ScatteringProjectile::scatter(float least, float most) {
  if (!miniBullet) return;
  for (int i = 1; i <= miniBulletNum; ++i) {
    Object& made = instantiate(miniBullet, object->position(), object->angle(), object->parent());
    need<Projectile>(made).Init(int(miniDameRate * float(damage)), layerTarget, sideLayer, cbResult1);
    // For type 1 and a range of 2.5, the limits are 2.5, 5, 7.5 and so on.
    float wide = explodeType == 1 ? range * float(i) : range;
    need<Body>(made).setVelocity({playRandom().range(-wide, wide), playRandom().range(least, most)});
  }
}
