// A mine that lies and waits: who comes near arms it, for good. It flashes red, and a moment later it goes off.
#include "battle/presentation/camera_controller.h"
#include "battle/units/projectile.h"
#include "engine/core/tween.h"
#include "engine/physics/body.h"
#include "engine/physics/physics.h"
#include "engine/stage/sprite.h"

// Turns a projectile into something that stays put and counts down. Init gives the base no
// direction or speed, and onStep first looks for somebody within explosionRadius, then runs
// delayExplosion down and calls goOff() once. Whom it looks for follows from the target layers
// given to Init.
class Bomb : public Projectile {
 public:
  float delayExplosion = 0.5f;

  void Init(vec2, int dmg, float, LayerMask targets, int myLayer, HitCallback report) override {
    isAutoMove = false;
    Projectile::Init({0, 0}, dmg, 0, targets, myLayer, std::move(report));
    rbBullet->kind = BodyKind::Static;
  }
  void onFrame(float) override {}
  void onStep(float time) override {
    if (!active) return;
    static const LayerMask player = layerMask({"Player"}), enemy = layerMask({"Enemy"});
    bool hostile = layerTarget.has(layerNumber("Player"));
    if (!activeMine) {
      activeMine = bool(firstInCircle(object->position(), explosionRadius, hostile ? player : enemy));
      if (activeMine && sprBullet) colorTo(*sprBullet, {1, 0, 0}, 0.1f).ease(Ease::Linear).loop();
      // The step that arms it takes nothing off the delay: with 0.5 and steps of 0.25 it goes off
      // two steps later.
      return;
    }
    delayExplosion -= time;
    if (delayExplosion <= 0) goOff();
  }

 private:
  void goOff() {
    // Cleared before the screen check, so a mine out of sight ends without a blast and no later
    // step tries again.
    active = false;
    if (CameraController::IsOutOfScreen(object->position().x, -1, 1)) return;
    CameraController::shake(0.25f, 0.5f);
    PlayFX(nullptr);
    stop();
    exploding = true;
    Explosding(nullptr);
    invokeCbResult1(false, object->position());
    life.stop();
    destroy(*object, LifeTime);
  }
  bool activeMine = false;
};
COMPONENT(Bomb, Projectile, delayExplosion)
