// A short burst that hits everyone around on each physics step: small blows, many of them.
#include "battle/units/aid.h"
#include "battle/units/base_attack.h"
#include "battle/units/base_tank.h"
#include "engine/physics/collider.h"

// OnShoot stores damage and targets for onStep, and its routine holds activeHydraulic up for the
// duration. While the flag is up and the boss lives, each physics step searches the circle again
// and deals the full damage to those in it. The total therefore depends on the step length: with
// steps of 0.02 s, 0.067 s gives three or four blows.
class HydraulicAttack : public BaseAttack {
 public:
  vec2 offsetDetect{0, 0};
  float detectRadius = 3;
  float duration = 0.067f;

  void OnShoot(int shotDamage, float, bool, LayerMask targets) override {
    damage = int(dameRate * float(shotDamage));
    layerTarget = targets;
    run(OnShootRoutine());
  }
  void onStep(float) override;
  void onDisable() override {
    // Lowered here as well, so that an attack switched off in mid-burst does not come back still
    // hitting.
    activeHydraulic = false;
    BaseAttack::onDisable();
  }

 private:
  Routine OnShootRoutine() {
    activeHydraulic = true;
    if (subFX) subFX->play();
    co_await seconds(duration);
    activeHydraulic = false;
  }

  LayerMask layerTarget;
  int damage = 0;
  bool activeHydraulic = false;
};
COMPONENT(HydraulicAttack, BaseAttack, offsetDetect, detectRadius, duration)

void HydraulicAttack::onStep(float) {
  if (!activeHydraulic || (bossBase && bossBase->isDeath)) return;
  for (Target target : targetsAmong(overlapCircle(object->position() + offsetDetect, detectRadius, layerTarget), object->layer)) {
    invokeCbResult1(true, target.where->closestPoint(object->position()));
    target.who->TakeDamage(damage, {0, 0}, 0);
  }
}
