// Shots that call fighters: where one lands on the ground, small units come out of it.
#include "battle/battle.h"
#include "battle/presentation/camera_controller.h"
#include "battle/units/aid.h"
#include "battle/units/base_attack.h"
#include "battle/units/base_tank.h"
#include "battle/units/projectile.h"
#include "engine/core/need.h"
#include "engine/core/random.h"
#include "engine/core/tween.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"

// MiniSnowAttack lobs a shot with a jump tween and notes its own unit as Source. When a
// SummonBullet touches something it bursts once: somebody who can be hurt takes damage, while
// units come out only if the thing touched is on the ground layer. The new units take their side
// and health from Source.
class SummonBullet : public Projectile {
 public:
  std::vector<Template> summonUnit;  // one of them each time
  int miniBulletNum = 1;

  void onTouch(Collider& other) override {
    if (!active) return;
    auto* target = other.object->getInParents<CanTakeDamage>();
    bool hurts = target && target->CheckCanTakeDamage(object->layer), ground = other.object->layer == layerNumber("Ground");
    if (!hurts && !ground) return;
    active = false;
    Explode(ground);
    if (hurts) target->TakeDamage(damage, vel, 0);
  }

 protected:
  void Colision() override {}

 private:
  void Explode(bool spawnUnit) {
    // Sets the flag and reads its old value in one go, so a second call does nothing.
    if (std::exchange(exploding, true)) return;
    PlayFX(nullptr);
    stop();
    CameraController::shake(0.15f, 0.15f);
    life.stop();
    destroy(*object, 2);
    // Spreads the units evenly about the point of impact: three get the places -1, 0 and 1, two
    // get -0.5 and 0.5, which puts those two 1.1 units apart.
    for (int i = 0; spawnUnit && i < miniBulletNum; ++i) SpawnSummonUnit(float(i) - 0.5f * float(miniBulletNum - 1));
  }
  void SpawnSummonUnit(float place) {
    constexpr float kAbove = 0.75f, kApart = 1.1f;  // in one place they would look like one
    vec2 at = object->position() + vec2(place * kApart, kAbove);
    Object& made = instantiate(playRandom().pick(summonUnit), at, 0, mapObject());
    // A negative teamId, or no Source, leaves the unit on the side that its template gives it.
    if (Source && Source->teamId >= 0)
      need<BaseTank>(made).takeSide(Source->teamId, Source->object->layer, Source->layerTarget, Source->dicMove);
    // Without a Source the damage serves as health, too.
    need<BaseEnemy>(made).InitializedStarts(Source ? Source->maxHealth : damage, damage, EWaveType::Sub);
  }
};
COMPONENT(SummonBullet, Projectile, summonUnit, miniBulletNum)

// Lobs one such shot onto the ground below its muzzle.
class MiniSnowAttack : public BaseAttack {
 public:
  float firstDelay = 0;

  void OnShoot(int damage, float bulletSpeed, bool, LayerMask layerTarget) override { run(lob(damage, bulletSpeed, layerTarget)); }

 private:
  Routine lob(int damage, float bulletSpeed, LayerMask layerTarget) {
    constexpr float kHeight = 2.5f, kTime = 0.5f, kReach = 50;
    co_await seconds(firstDelay);
    PlayFXFire();
    Projectile& shot = need<Projectile>(SpawnBullet());
    shot.Source = bossBase;
    // The tween below carries the shot, so it mustn't move by itself as well.
    shot.isAutoMove = false;
    shot.dirMove = bossBase ? bossBase->dicMove : 1;
    shot.Init(gunPoint->position() - shootOrigin->position(), int(dameRate * float(damage)), bulletSpeed, layerTarget, bulletLayer,
              cbProjectile);
    // The arc rises 2.5 units, takes half a second and ends one unit above the ground. With no
    // ground within 50 units, no jump starts.
    if (RayHit ground = groundBelow(gunPoint->position(), kReach)) jumpTo(*shot.object, ground.point + vec2(0, 1), kHeight, 1, kTime);
  }
};
COMPONENT(MiniSnowAttack, BaseAttack, firstDelay)
