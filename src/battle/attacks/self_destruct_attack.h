// The last attack of a unit: it glows red, explodes on the spot, and dies of it. Whoever shoots it in time, or drives off, isn't hurt.
#pragma once
#include "battle/attacks/base_attack.h"

class BaseTank;

class SelfDestructAttack : public BaseAttack {
 public:
  float firstDelay = 0.8f;  // seconds of warning
  float delayDeath = 0.25f;

  void OnShoot(int damage, float bulletSpeed, bool autoCalculateFireDir, LayerMask layerTarget) override;

 private:
  Routine OnShootRoutine(int damage, LayerMask layerTarget);
  void Hot(BaseTank& owner);
  void OnExplode(int damage, LayerMask layerTarget);
};
