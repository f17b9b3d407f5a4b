// A grenade stops, or sticks, where it hits. A moment later it hurts everyone around, the nearer the more.
#include "battle/battle.h"
#include "battle/units/aid.h"
#include "battle/units/projectile.h"
#include "engine/core/template.h"
#include "engine/core/tween.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/stage/sprite.h"

// Projectile does the flying until onTouch meets a target layer. That clears active, so later
// touches are ignored, halts the shot and starts the routine that waits out the delay and calls
// Exploding. A sticky one hangs on what it struck in the meantime and is moved back to the map
// before it bursts. The blast asks anew who is near, so the one that was hit may have left by
// then.
class Grenade : public Projectile {
 public:
  float delayExPlosion = 0.8f;
  Ref<Particles> FX_Explosion, FX_Missle;  // from the hit on; while it flies
  bool sticky = false;

  void Init(vec2 direc, int damage, float bulletSpeed, LayerMask layerTarget, int myLayer, HitCallback report) override {
    Projectile::Init(direc, damage, bulletSpeed, layerTarget, myLayer, std::move(report));
    Moving();
  }
  void onTouch(Collider& other) override {
    if (!active || !layerTarget.has(other.object->layer)) return;
    active = false;
    life.stop();  // its fuse runs to the end
    rbBullet->setVelocity({0, 0});
    if (sticky) {
      if (FX_Missle) FX_Missle->stop();
      // Kinematic and without a collider, it follows its new parent instead of being moved or
      // touched by others.
      rbBullet->kind = BodyKind::Kinematic;
      get<Collider>()->setEnabled(false);
      object->setParent(other.object);
    }
    run(IE_DelayExplosion());
  }

 protected:
  // Nothing happens here: the burst comes from the routine that onTouch starts.
  void Colision() override {}

 private:
  Routine IE_DelayExplosion() {
    if (FX_Explosion) FX_Explosion->play();
    co_await seconds(delayExPlosion);
    object->setParent(mapObject());
    Exploding();
  }
  void Exploding() {
    constexpr float kNearest = 0.25f;
    vec2 middle = object->position();
    PlayFX(nullptr);
    shake();
    stop();
    for (const Target& target : targetsAmong(overlapCircle(middle, explosionRadius, layerTarget), object->layer)) {
      // The floor of 0.25 limits the blow to four times the damage: 60 becomes 240 at 0.1 and 40
      // at 1.5.
      float distance = std::max(kNearest, glm::distance(middle, target.where->object->position()));
      target.who->TakeDamage(int(std::nearbyint(float(damage) / distance)), {0, 0}, 0);
    }
    if (sprExplosion)
      scaleTo(*sprExplosion, explosionRadius, explosionDuration).ease(Ease::OutQuad).onEnd([disc = sprExplosion] {
        if (disc) disc->setActive(false);
      });
    destroy(*object, 2);
  }
};
COMPONENT(Grenade, Projectile, delayExPlosion, FX_Explosion, FX_Missle, sticky)
