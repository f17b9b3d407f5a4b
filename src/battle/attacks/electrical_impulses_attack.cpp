// A row of impulses that grow on the muzzle, and hurt whoever they reach.
#include "battle/attacks/spike.h"
#include "battle/units/base_attack.h"
#include "engine/core/need.h"

class Electrical_ImpulsesAttack : public BaseAttack {
 public:
  Template prefImpulse;                   // with a Spike
  std::vector<Template> prefImpulseEvLv;  // by evolution level, from 1
  float firstDelay = 0;

  // It has no shots whose level could change.
  void ChangeLvBullet(int level) override { evLevel = level - 1; }
  void OnShoot(int damage, float, bool, LayerMask layerTarget) override {
    if (!prefImpulseEvLv.empty() && evLevel >= 0) prefImpulse = prefImpulseEvLv[std::min(size_t(evLevel), prefImpulseEvLv.size() - 1)];
    run(OnShootRoutine(dameRate * float(damage), layerTarget));
  }

 private:
  Routine OnShootRoutine(float damage, LayerMask layerTarget) {
    co_await seconds(firstDelay);
    for (int i = 0; i < bullTotal; ++i) {
      Object& impulse = instantiate(prefImpulse, object->position(), 0, gunPoint.get());
      impulse.setLocalPosition(vec2(0, 0));
      need<Spike>(impulse).Initialized(damage, 0, layerTarget, bulletLayer, cbProjectile);
      if (isPlaySound) playShot();
      co_await seconds(shootDelay);
    }
  }
};
COMPONENT(Electrical_ImpulsesAttack, BaseAttack, prefImpulse, prefImpulseEvLv, firstDelay)
