// The last attack of a unit: it glows red and explodes on the spot, or jumps where a marker shows it, and dies of it. Whoever shoots it in
// time, or drives off, isn't hurt.
#pragma once
#include "battle/units/base_attack.h"
#include "engine/core/tween.h"

class SelfDestructAttack : public BaseAttack {
 public:
  float firstDelay = 0.8f;  // seconds of warning
  float delayDeath = 0.25f;
  bool isJump = false;
  Template WarningPref;      // the marker goes by itself
  bool targetPlayer = true;  // else whoever of the other side is near

  void OnShoot(int damage, float bulletSpeed, bool autoCalculateFireDir, LayerMask layerTarget) override;
  void onDisable() override;

 private:
  Routine OnShootRoutine(int damage, LayerMask layerTarget);
  vec2 target(LayerMask layerTarget) const;
  void prepareJump(vec2 to);
  void Hot();
  void OnExplode(int damage, LayerMask layerTarget);
  Tween sq_Jump;
};
