// Aircraft that stay: they hop from point to point in the upper right quarter of the screen and fire from each.
#pragma once
#include "enemies/air/base_plane.h"

class PlaneGunFire : public BasePlane {
 public:
  float rotateForce = 50;              // degrees a second while it travels
  Ref<Object> BarrelPoint, BarrelRot;  // where its gun points, and around what
  float multipleRandom = 2;            // how much it trembles
  float stay = 1.5f;                   // seconds at a point

  void Initialized(vec2 place, bool resetHealBar) override;

 protected:
  virtual vec2 aimedAt(const PlayerController& player) const;
  void fly(float time) override;

  float upright() const { return std::remainder(object->angle(), 360.0f); }
  void InitMove();
  bool travel(float step);  // that far towards its next point; true when it was there already
  void stand(float time);   // at a point: it fires, until it has been there long enough
  void BarrelForcusPlayer();
  vec2 currentTargetMove{0, 0};

 private:
  bool onSigh() const;
  void keepUp(float step);
  float roomAt(vec2 place) const;  // units to the next one that flies
  void LookAtPlayer();
  float timer = 0;
  vec2 seenFrom{0, 0};  // the middle of the screen, when it last moved
};
