// Poison: shells that leave clouds on the ground, and darts that stick and hurt again and again.
#include "battle/units/aid.h"
#include "battle/units/base_attack.h"
#include "battle/units/projectile.h"
#include "engine/core/need.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/stage/particles.h"

// A cloud: hurts the first one who stands in it, in short ticks.
class Poison : public Projectile {
 public:
  vec2 sizeBox{4, 2};
  float damageRate = 0.1f, duration = 5, tick = 0.05f;

  // Takes the place of Init for a cloud, which doesn't fly. It must be called after spawning: it
  // brings the damage and the targets, and starts the countdown to removal.
  void Initialized(int dmg, LayerMask targets) {
    damage = dmg;
    layerTarget = targets;
    destroy(*object, duration);
  }
  void onFrame(float time) override {
    // The tick is waited out only after a hit. A cloud with nobody in it stays ready, so whoever
    // steps in is hurt at once, and the box isn't searched during the wait.
    if (!ready2SendDamage) {
      ready2SendDamage = timer.due(time, tick);
      return;
    }
    if (time <= 0) return;
    auto inside = targetsAmong(overlapBox(object->position() + offset, sizeBox, 0, layerTarget), object->layer);
    if (inside.empty()) return;
    ready2SendDamage = false;
    // Cut to whole points: at a rate of 0.1, damage 25 gives 2 a tick, and anything below 10 gives
    // 0.
    inside[0].who->TakeDamgeFlame(int(damageRate * float(damage)));
  }

 private:
  TickTimer timer;
  bool ready2SendDamage = true;
};
COMPONENT(Poison, Projectile, sizeBox, damageRate, duration, tick)

class PoisonAttack : public Projectile {
 public:
  Template PrefPoison;
  int spikeNum = 1;  // clouds

  void onTouch(Collider& other) override {
    if (!active) return;
    auto* target = other.object->getInParents<CanTakeDamage>();
    // It flies on through whatever is neither ground nor able to take damage.
    if (!target && other.object->layer != layerNumber("Ground")) return;
    // Cleared before anything else, as the shell stays for two more seconds and a second touch
    // must not leave more clouds or hurt again.
    active = false;
    PlayFX(nullptr);
    stop();
    shake();
    SpawnPoison();
    if (target && target->CheckCanTakeDamage(object->layer)) {
      invokeCbResult1(true, other.closestPoint(object->position()));
      target->TakeDamage(damage, vel, 0);
    }
    life.stop();
    destroy(*object, 2);
  }

 protected:
  // Does nothing, because onTouch alone decides what a hit does.
  void Colision() override {}

 private:
  void SpawnPoison() {
    constexpr float kReach = 20, kAbove = 0.4f;
    RayHit ground = groundBelow(object->position(), kReach);
    // A shell that bursts in the air still leaves its clouds on the ground, if there is some
    // within kReach below; otherwise they hang where it burst.
    vec2 at = (ground ? ground.point : object->position()) + vec2(0, kAbove);
    // All clouds lie on the same spot, each with its own timer, so more of them means more damage
    // and not more room. They get the shell's full damage and apply their own rate.
    for (int i = 0; i < spikeNum; ++i) need<Poison>(instantiate(PrefPoison, at, 0, object->parent())).Initialized(damage, layerTarget);
  }
};
COMPONENT(PoisonAttack, Projectile, PrefPoison, spikeNum)

class StickPoison : public Projectile {
 public:
  float damageRate = 1, duration = 3;  // of all doses together
  int damageNum = 3;
  Ref<Particles> FX_Missle;  // while it flies

  void Init(vec2 direc, int dmg, float bulletSpeed, LayerMask targets, int myLayer, HitCallback report) override {
    Projectile::Init(direc, dmg, bulletSpeed, targets, myLayer, std::move(report));
    Moving();
  }
  void onTouch(Collider& other) override {
    if (!active || !layerTarget.has(other.object->layer)) return;
    active = false;
    life.stop();
    rbBullet->setVelocity({0, 0});
    rbBullet->setAngularVelocity(0);
    // From here the dart is moved by its new parent: it has no speed left, physics no longer
    // drives it, and without its collider it touches nothing else.
    rbBullet->kind = BodyKind::Kinematic;
    if (FX_Missle) FX_Missle->stop();
    get<Collider>()->setEnabled(false);
    PlaySFX(&other);
    object->setParent(other.object);
    run(doses(dynamic_cast<Component*>(other.object->getInParents<CanTakeDamage>())));
  }

 protected:
  void Colision() override {}

 private:
  Routine doses(Ref<Component> target) {
    float each = duration / float(std::max(1, damageNum));
    // Whole division drops the rest: damage 10 in 3 doses gives 3 each, 9 in all. The check on
    // damageNum also keeps it from dividing by zero.
    int dose = damageNum > 0 ? int(damageRate * float(damage)) / damageNum : 0;
    for (int i = 0; i < damageNum; ++i) {
      co_await seconds(each);
      // Looked up again after each wait, since the target may have gone or become immune
      // meanwhile; then the remaining doses are dropped.
      auto* who = target ? dynamic_cast<CanTakeDamage*>(target.get()) : nullptr;
      if (!who || !who->CheckCanTakeDamage(object->layer)) break;
      invokeCbResult1(true, object->position());
      who->TakeDamage(dose, {0, 0}, 0);
    }
    // One more interval before it goes: with the defaults it hurts at 1, 2 and 3 seconds and
    // disappears at 4.
    co_await seconds(each);
    destroy(*object);
  }
};
COMPONENT(StickPoison, Projectile, damageRate, duration, damageNum, FX_Missle)

class PoisonStickAttack : public BaseAttack {
 public:
  bool isCone = false;  // all at once, in a fan
  float multipleDirect = 0.2f;
  bool randomDirec = false;

  // The bullet speed passed in is ignored; darts fly at the attack's own speed. dameRate is
  // applied here, once for the whole volley.
  void OnShoot(int damage, float, bool, LayerMask layerTarget) override {
    PlaySoundFirst();
    run(volley(int(dameRate * float(damage)), layerTarget));
  }

 private:
  void dart(vec2 way, int damage, LayerMask layerTarget) {
    PlayFXFire();
    need<Projectile>(SpawnBullet()).Init(way, damage, speed, layerTarget, bulletLayer, cbProjectile);
  }
  Routine volley(int damage, LayerMask layerTarget) {
    vec2 ahead = gunPoint->position() - shootOrigin->position();
    if (isCone) {
      // The whole fan leaves in one frame from a single reading of the aim, while the darts below
      // read it again for each shot.
      for (vec2 way : fanOf(bullTotal, ahead, multipleDirect, randomDirec)) dart(way, damage, layerTarget);
      co_return;
    }
    for (int i = 0; i < bullTotal; ++i) {
      dart(gunPoint->position() - shootOrigin->position(), damage, layerTarget);
      co_await seconds(shootDelay);
    }
  }
};
COMPONENT(PoisonStickAttack, BaseAttack, isCone, multipleDirect, randomDirec)
