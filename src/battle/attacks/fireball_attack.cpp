// Balls of fire that grow, roll along the ground, and burst at whoever they meet, or after a while.
#include "base/vectors.h"
#include "battle/presentation/camera_controller.h"
#include "battle/units/aid.h"
#include "battle/units/base_attack.h"
#include "battle/units/projectile.h"
#include "engine/core/need.h"
#include "engine/core/tween.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/stage/sprite.h"

// The attack waits, then spawns the balls one by one and hands them damage and speed through Init;
// from there a ball runs itself. Its sideways speed is set again per frame, while touches and a
// timer compete to end it. Both lead into OnExplosion, where the active flag lets the first
// through and turns later ones away. Whom the blast hurts comes from the ball's own layerTarget,
// not from the mask that the attack passes.
class FireBall : public Projectile {
 public:
  float force = 10, dir = -1;  // how fast it rolls, and where to: 1 is right
  Ref<Sprite> sprNade;
  Preset<Effect> FX_Explosion;
  Ref<Particles> FXLava;  // where it first meets the ground
  float startedScale = 0.1f;

  // It hurts whom its template names: units aim at the ground as well, and there it only rolls.
  void Init(vec2 direc, int damage, float bulletSpeed, LayerMask, int, HitCallback report) override {
    constexpr float kGrows = 0.5f, kRolls = 5;
    cbResult1 = std::move(report);
    vel = direc;
    force = bulletSpeed;
    this->damage = damage;
    active = true;
    if (sprExplosion) sprExplosion->setScale(0);
    object->setScale(startedScale);
    scaleTo(*object, 1, kGrows).ease(Ease::InSine);
    later("OnExplosion", kRolls, [this] { OnExplosion(); });
  }
  void onFrame(float time) override {
    if (!active || time == 0) return;
    // The vertical speed is kept, so that a fall goes on while the sideways part is forced.
    rbBullet->setVelocity({dir * force, rbBullet->velocity().y});
    // Turns like a wheel of radius 1, whose angle in radians equals the way it rolled: force 10
    // over 0.02 s gives 0.2, about 11.5 degrees.
    if (sprNade) sprNade->object->setLocalAngle(sprNade->object->localAngle() - dir * degrees(force * time));
  }
  void onTouch(Collider& other) override {
    if (!active) return;
    if (other.object->layer == layerNumber("Ground") && !std::exchange(landed, true)) {
      if (FXLava) FXLava->play();
      CameraController::shake(0.5f, 0.5f);
    }
    if (layerTarget.has(other.object->layer)) OnExplosion();
  }

 private:
  void OnExplosion() {
    constexpr float kGone = 2;
    if (!std::exchange(active, false)) return;
    cancel("OnExplosion");
    playEffect(FX_Explosion.path(), object->position());
    PlaySFX(nullptr);
    hurt();
    stop();
    if (sprNade) sprNade->object->setActive(false);
    // Init shrank the disc to 0; now it grows to the same radius within which hurt() looked for
    // targets.
    if (sprExplosion)
      scaleTo(*sprExplosion, explosionRadius, explosionDuration).onEnd([disc = sprExplosion] {
        if (disc) disc->setActive(false);
      });
    destroy(*object, kGone);
  }
  // The nearer, the more.
  void hurt() {
    constexpr float kNearest = 0.25f;
    vec2 middle = object->position();
    for (const Target& target : targetsAmong(overlapCircle(middle, explosionRadius, layerTarget), object->layer)) {
      // Measured to the target's origin, not to its edge. The floor of 0.25 caps the blow at four
      // times the damage: 100 becomes 400 at a distance of 0.1, 50 at 2 and 33 at 3.
      float distance = std::max(kNearest, glm::distance(middle, target.where->object->position()));
      invokeCbResult1(true, target.where->closestPoint(middle));
      target.who->TakeDamage(int(std::nearbyint(float(damage) / distance)), {0, 0}, 0);
    }
  }

  bool landed = false;
};
COMPONENT(FireBall, Projectile, layerTarget, force, dir, sprNade, FX_Explosion, FXLava, startedScale)

class FireballAttack : public BaseAttack {
 public:
  float firstDelay = 0;
  void OnShoot(int damage, float, bool, LayerMask layerTarget) override { run(OnShootRoutine(int(dameRate * damage), layerTarget)); }

 private:
  Routine OnShootRoutine(int damage, LayerMask layerTarget) {
    co_await seconds(firstDelay);
    for (int i = 0; i < bullTotal; ++i) {
      Object& ball = SpawnBullet();
      PlayFXFire();
      // Taken anew for each ball, so a gun that turns during the volley aims the later ones
      // differently.
      vec2 way = gunPoint->position() - shootOrigin->position();
      need<Projectile>(ball).Init(way, damage, speed, layerTarget, bulletLayer, cbProjectile);
      co_await seconds(shootDelay);
    }
  }
};
COMPONENT(FireballAttack, BaseAttack, firstDelay)
