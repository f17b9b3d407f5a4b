/*
 * A SpikeAttack shell bursts on its first valid touch, sets a Spike on the ground below and hands
 * it damage, targets, side and callback through Initialized. The Spike then either grows itself
 * and hurts by its own onTouch, or makes SpikeTrigger blades that each deal the damage. Growing,
 * waiting and fading run on tweens and a timer, and end with the spike being destroyed.
 */
#include "battle/attacks/spike.h"

#include "battle/presentation/camera_controller.h"
#include "battle/units/aid.h"
#include "engine/core/need.h"
#include "engine/core/random.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/stage/particles.h"
#include "engine/stage/sprite.h"

COMPONENT(Spike, Projectile, spikeTrigger, damgeRate, duration, delay, scaleDuration, heightMin, heightMax, ease)

void Spike::Initialized(float dmg, int blades, LayerMask targets, int layer, HitCallback report) {
  constexpr float kImpulse = 0.1f, kBlade = 0.2f;
  // The fraction is dropped: a rate of 0.5 makes 7 of 15. The blades get this product, so the rate
  // counts once.
  damage = int(damgeRate * dmg);
  layerTarget = targets;
  active = true;
  takeSide(layer);
  if (sideLayer) cbResult1 = report;
  if (!spikeTrigger) {
    object->setScale(kImpulse);
    return grow(*object);
  }
  for (int i = 0; i < blades; ++i) {
    // The blades are children of the spike, so destroying it removes them too.
    Object& blade = instantiate(spikeTrigger, object);
    blade.setActive(true);
    blade.setScale(kBlade);
    blade.setLocalAngle(float(playRandom().range(-45, 45)));
    need<Projectile>(blade).Init(damage, layerTarget, layer, report);
    grow(blade);
  }
}
// The first blade to fade takes the whole spike along.
void Spike::grow(Object& blade) {
  constexpr float kFades = 0.2f;
  // Each blade draws its own height. By default a spike lasts 0.2 seconds to grow, 1 to stand and
  // 0.2 to fade, 1.4 in all.
  scaleTo(blade, playRandom().range(heightMin, heightMax), scaleDuration)
      .ease(ease)
      .delay(delay)
      .onEnd([this, look = Ref<Sprite>(blade.getInChildren<Sprite>())] {
        later("Fade", duration, [this, look] {
          if (look) fadeTo(*look, 0, kFades);
          active = false;
          destroy(*object, kFades);
        });
      });
}
void Spike::onTouch(Collider& other) {
  if (!layerTarget.has(other.object->layer)) return;
  // Anything on a target layer shakes, even if it can't be hurt.
  shake();
  auto* target = other.object->getInParents<CanTakeDamage>();
  if (!target || !target->CheckCanTakeDamage(object->layer)) return;
  if (FXExplosion && !FXExplosion->isPlaying()) FXExplosion->play();
  invokeCbResult1(true, other.closestPoint(object->position()));
  target->TakeDamage(damage, {0, 0}, 0);
}

// One blade of a spike: each entry is a hit.
class SpikeTrigger : public Projectile {
 public:
  void onTouch(Collider& other) override {
    // Looks only at the touched object itself, not at its parents as Spike and SpikeAttack do, so
    // a collider on a child part doesn't count.
    auto target = other.object->get<CanTakeDamage>();
    if (!layerTarget.has(other.object->layer) || !target || !target->CheckCanTakeDamage(object->layer)) return;
    vec2 closest = other.closestPoint(object->position());
    if (hitMetal) playEffect(hitMetal.path(), closest);
    invokeCbResult1(true, closest);
    target->TakeDamage(damage, {0, 0}, 0);
  }
  void onFrame(float) override {}
};
COMPONENT(SpikeTrigger, Projectile)

// A shell that raises a spike from the ground where it bursts.
class SpikeAttack : public Projectile {
 public:
  Template PrebSpike;
  int spikeNum = 2;

  void onTouch(Collider& other) override {
    // Touches off screen are ignored and leave the shell active, so it can still burst later.
    if (!active || CameraController::IsOutOfScreen(object->position().x, -1, 1) || !layerTarget.has(other.object->layer)) return;
    active = false;
    PlayFX(nullptr);
    stop();
    shake();
    SpawnSpike();
    exploding = true;
    if (auto* target = other.object->getInParents<CanTakeDamage>(); target && target->CheckCanTakeDamage(object->layer)) {
      invokeCbResult1(true, other.closestPoint(object->position()));
      target->TakeDamage(damage, vel, 0);
    }
    life.stop();
    destroy(*object, 2);
  }

 protected:
  // Replaces the base behaviour with nothing; the burst is handled in onTouch alone.
  void Colision() override {}

 private:
  void SpawnSpike() {
    constexpr float kReach = 20;
    RayHit ground = groundBelow(object->position(), kReach);
    // Without ground within 20 units there is no spike, but whoever was touched is still hurt by
    // the shell.
    if (!ground) return;
    Object& spike = instantiate(PrebSpike, ground.point + vec2(0, 0.3f), 0, object->parent());
    need<Spike>(spike).Initialized(float(damage), spikeNum, layerTarget, sideLayer, cbResult1);
  }
};
COMPONENT(SpikeAttack, Projectile, PrebSpike, spikeNum)
