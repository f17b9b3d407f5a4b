// Two shots of small enemies: a thrown charge, and one that slows the tank it strikes.
#include "battle/units/base_tank.h"
#include "battle/units/projectile.h"
#include "engine/physics/collider.h"

class Bom : public Projectile {};
COMPONENT(Bom, Projectile)

class BulletSlow : public Projectile {
 public:
  float slowDuration = 1, slowPercent = 20;

 protected:
  void Oncolision(Collider& other) override {
    bool flew = active;
    Projectile::Oncolision(other);
    if (!flew || active) return;  // beyond the screen it strikes nobody
    if (auto* tank = other.object->getInParents<BaseTank>()) tank->TakeSlow(slowDuration, slowPercent);
  }
};
COMPONENT(BulletSlow, Projectile, slowDuration, slowPercent)
