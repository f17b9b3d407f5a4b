// Spikes that grow out of the ground, hurt whoever touches them, and fade.
#pragma once
#include "battle/units/projectile.h"
#include "engine/core/template.h"
#include "engine/core/tween.h"

class Spike : public Projectile {
 public:
  Template spikeTrigger;  // a blade; without one it grows itself, as an impulse
  float damgeRate = 1;    // of the damage that it is given
  float duration = 1, delay = 0, scaleDuration = 0.2f;
  float heightMin = 1, heightMax = 1.4f;
  Ease ease = Ease::OutBack;

  void Initialized(float damage, int blades, LayerMask layerTarget, int layer, HitCallback report);
  bool CheckCanTakeDamage(int) const override { return spikeTrigger || canDestroysByOther; }
  void onTouch(Collider& other) override;
  void onFrame(float) override {}

 private:
  void grow(Object& blade);
};
