// The bar over a unit: the health, and behind it a second fill that trails after a hit. Units have these among their own fields.
#pragma once
#include "engine/core/object.h"
#include "engine/core/tween.h"
#include "engine/stage/gradient.h"

class Particles;
class Sprite;

struct HealthBars {
  Ref<Object> healthBar;
  Ref<Sprite> sprHealtBar, sprShrinkBar;
  Gradient gradient;       // by the share that is left
  Ref<Particles> FXFlame;  // burns when little is left

  void showHealth(float share, float duration);
  void trailHealth(float share, float duration);
  void fullHealth();
  void stopHealth();  // it may light the fire again

 private:
  void show(float share);
  Tween tw_Health, tw_Shrink;
};

inline float healthShare(int now, int all) { return all > 0 ? std::clamp(float(now) / float(all), 0.0f, 1.0f) : 0; }
