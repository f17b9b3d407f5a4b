// A cluster bomb: bursts by its clock or where it strikes, into small shots.
#include "battle/attacks/scatter.h"
#include "battle/presentation/camera_controller.h"
#include "engine/core/random.h"
#include "engine/physics/collider.h"

// Two triggers race to burst it, the clock set in onEnable and a collision. Each takes the active
// flag with an exchange, so whichever comes second finds it false and does nothing.
class BulletsHatch : public ScatteringProjectile {
 public:
  float power = 3.5f;  // throws them up
  float timeExplode = 1;

  void onEnable() override {
    // With timeExplode at 1 it bursts after 0.8 to 1. The flag is read when the clock runs out,
    // not when it is set.
    later("Explode", playRandom().range(timeExplode - 0.2f, timeExplode), [this] {
      if (std::exchange(active, false)) Explode();
    });
  }

 protected:
  void Oncolision(Collider& col) override {
    if (!std::exchange(active, false)) return;
    Explode();
    auto* target = col.object->getInParents<CanTakeDamage>();
    bool hurts = target && target->CheckCanTakeDamage(object->layer);
    invokeCbResult1(hurts, col.closestPoint(object->position()));
    if (hurts) target->TakeDamage(damage, vel, 0);
  }

 private:
  void Explode() {
    if (std::exchange(exploding, true)) return;
    // After a strike the clock is no longer needed.
    cancel("Explode");
    PlayFX(nullptr);
    stop();
    CameraController::shake(0.15f, 0.15f);
    life.stop();
    destroy(*object, 2);
    // A power of 3.5 passes 1.75 and 5.25.
    scatter(0.5f * power, 1.5f * power);
  }
};
COMPONENT(BulletsHatch, ScatteringProjectile, power, timeExplode)
