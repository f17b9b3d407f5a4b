// A small gunner that hovers beside the player's tank: it wanders through an area that goes with the tank, hurries after it when it was
// left behind, turns to enemies in reach and fires. It is gone with its tank.
#pragma once
#include "battle/units/gunner.h"

class Body;
class Collider;
class PlayerController;

class HoverDrone : public Gunner {
 public:
  vec2 moveArea{5, 2.5f}, offsetArea{-1, 5.5f};  // around the tank
  float attackRange = 5;
  float moveSpeed = 2, moveSpeedOut = 6;  // wandering; at least, when it hurries
  float rotateForce = 200;                // how fast it leans, degrees a second
  float diff = 0;                         // added to where it looks, for pictures that face elsewhere
  float delayMove = 0.5f;                 // at each point
  Ref<Object> TransEngine;                // kept level

  LayerMask layerDetect;  // whom it looks for, once it hovers
  bool isTarget(Collider& found) const;

  void onFrame(float time) override;
  void onStep(float time) override;

 protected:
  void begin(PlayerController& tank, int damage);  // from then on it hovers on its own
  virtual void attackOne(const std::vector<Collider*>& targets) = 0;
  void lookAt(vec2 point);
  bool inArea(vec2 point) const;

  Ref<PlayerController> player;
  bool attack = false;

 private:
  vec2 middle() const;
  vec2 RandomPos() const;
  void wander(float time);

  vec2 firstTargetMove{0, 0}, secondTargetMove{0, 0};
  float currentMoveSpeed = 0, timer = 0;
  bool activeDrone = false, speedUp = false;
};

// One that the player has fitted to his tank. Two share the space.
class BaseDroneNew : public HoverDrone {
 public:
  vec2 moveAreaLeft{3, 2.5f}, offsetAreaLeft{-3, 5.5f}, moveAreaRight{3, 2.5f}, offsetAreaRight{2, 5.5f};
  bool canLookAt = true, canAutoTarget = true;
  float aimsAhead = 1;  // how far its gun point is held from the muzzle, which multiplies the speed of its shots

  void Initialized(PlayerController& tank, int damage, int position);  // 0 left, 1 right, else it is alone

 protected:
  void attackOne(const std::vector<Collider*>& targets) override;

 private:
  Ref<Collider> col2D;  // it stays with its target while that one is within its area
};
