// What bursts into small shots, which fly up in a fan and fall: cluster bombs and mines.
#pragma once
#include "battle/units/projectile.h"
#include "engine/core/template.h"

class ScatteringProjectile : public Projectile {
 public:
  Template miniBullet;
  int miniBulletNum = 5;
  float range = 2.5f;         // sideways, units a second
  int explodeType = 0;        // 1: each one wider than the last
  float miniDameRate = 0.2f;  // of its own damage

 protected:
  void scatter(float least, float most);  // upwards, units a second
};
