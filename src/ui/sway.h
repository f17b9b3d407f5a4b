// Keeps its object in motion, to and fro, also while the game is frozen: a hand that points, a heart that beats, a light that flashes.
#pragma once
#include "engine/core/tween.h"

class Sway : public Component {
 public:
  vec2 way{0, 0};              // these are reached at the far end
  float scale = 1, alpha = 1;  // alpha: of the Group on its object
  float seconds = 0.5f;        // there; as many back

  void onEnable() override;
  void onDisable() override;

 private:
  void show(float t);
  vec2 home{0, 0};
  Tween motion;
};
