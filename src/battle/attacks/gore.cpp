// A horn. What it touches is hurt and thrown back; the attack adds only what is seen and heard of the thrust.
#include "battle/units/aid.h"
#include "battle/units/base_attack.h"
#include "battle/units/base_tank.h"
#include "engine/core/time.h"
#include "engine/physics/collider.h"

class Gore : public Component {
 public:
  LayerMask layerTarget;
  Ref<BaseTank> baseTank;  // whose damage it deals; unless told, the one above it
  float damageRate = 1;

  void onCreate() override {
    if (!baseTank) baseTank = getInParents<BaseTank>();
  }
  void onTouch(Collider& other) override {
    constexpr float kOneBlow = 1, kPush = 100;  // thrown back, a tank may touch it again before the thrust is over
    auto* target = other.object->getInParents<CanTakeDamage>();
    if (!layerTarget.has(other.object->layer) || !target || !target->CheckCanTakeDamage(object->layer)) return;
    if (baseTank->isDeath || secondsSince(lastHit) < kOneBlow) return;
    lastHit = gameTime();
    target->TakeDamage(int(damageRate * baseTank->damage), {0, 0}, kPush);
  }

 private:
  double lastHit = -1;
};
COMPONENT(Gore, Component, layerTarget, baseTank, damageRate)

class GoreAttack : public BaseAttack {
 public:
  float firstDelay = 0;
  bool playFXFirst = false;  // the side effect comes before the delay, and there is no flash

  void OnShoot(int, float, bool, LayerMask) override { run(OnShootRoutine()); }

 private:
  Routine OnShootRoutine() {
    if (playFXFirst && subFX) subFX->play();
    co_await seconds(firstDelay);
    if (!playFXFirst)
      PlayFXFire();
    else if (isPlaySound)
      playShot();
  }
};
COMPONENT(GoreAttack, BaseAttack, firstDelay, playFXFirst)
