// Smashes: fists or hooves come down, and the ground breaks up where they land, or in a row that runs towards the target.
#include "battle/presentation/camera_controller.h"
#include "battle/units/aid.h"
#include "battle/units/base_attack.h"
#include "battle/units/projectile.h"
#include "engine/core/need.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"

// Broken ground. It hurts the first who is in it, once, and closes after two seconds.
class GorillaSmash : public Projectile {
 public:
  using Projectile::Init;
  void Init(int damage, LayerMask layerTarget, int, HitCallback) override {
    constexpr float kLasts = 2;
    this->damage = damage;
    this->layerTarget = layerTarget;
    exploding = false;
    active = true;
    PlayFX(nullptr);
    destroy(*object, kLasts);
  }

 protected:
  void Oncolision(Collider& col) override {
    if (!active || CameraController::IsOutOfScreen(object->position().x, -1, 1)) return;
    active = false;
    rbBullet->kind = BodyKind::Static;
    auto* target = col.object->getInParents<CanTakeDamage>();
    if (!target || !target->CheckCanTakeDamage(object->layer)) return;
    invokeCbResult1(true, col.closestPoint(object->position()));
    target->TakeDamage(damage, vel, 0);
    CameraController::shake(0.25f, 0.25f);
  }
};
COMPONENT(GorillaSmash, Projectile)

class GorillaSmashAttack : public BaseAttack {
 public:
  void OnShoot(int damage, float, bool, LayerMask layerTarget) override {
    need<GorillaSmash>(SpawnBullet()).Init(int(dameRate * damage), layerTarget, bulletLayer, cbProjectile);
  }
};
COMPONENT(GorillaSmashAttack, BaseAttack)

class HozGorillaSmashAttack : public BaseAttack {
 public:
  float firstX = 0, offsetX = 0;  // where the first one breaks out, and how far each is from the one before
  float firstDelay = 0;
  int dicMove = 1;  // -1 to the left

  void Init(int way, int layer, LayerMask layerTarget) override {
    BaseAttack::Init(way, layer, layerTarget);
    dicMove = way;
  }
  void OnShoot(int damage, float, bool, LayerMask layerTarget) override { run(OnShootRoutine(damage, layerTarget)); }

 private:
  Routine OnShootRoutine(int damage, LayerMask layerTarget) {
    constexpr float kReach = 20;
    co_await seconds(firstDelay);
    PlayFXFire();
    for (int i = 0; i < bullTotal; ++i) {
      Object& smash = SpawnBullet();
      vec2 at = smash.position() + vec2((firstX + offsetX * float(i)) * float(dicMove), 0);
      if (RayHit ground = groundBelow(at, kReach)) at = ground.point;
      smash.setPosition(at);
      need<GorillaSmash>(smash).Init(int(dameRate * damage), layerTarget, bulletLayer, cbProjectile);
      co_await seconds(shootDelay);
    }
  }
};
COMPONENT(HozGorillaSmashAttack, BaseAttack, firstX, offsetX, firstDelay, dicMove)
