// The frame of hostile aircraft: a body without wheels that flies from one of its two points towards the other, with a small bar above it
// and skills like a tank's. It can be shot down. The kinds say how it moves and when it fires.
#pragma once
#include "battle/units/contracts.h"
#include "battle/units/gunner.h"
#include "battle/units/health_bars.h"

class Body;
class Collider;
class PlayerDeath;
class PlayerController;

bool playerBelow(vec2 point);  // the first thing under it is the player

class BasePlane : public Gunner, public BaseEnemy, public CanTakeDamage, public IDropItem, public HealthBars {
 public:
  Ref<Object> startPoint, endPoint;
  Ref<Object> MainBody;  // all that is gone when it was shot down
  Ref<Collider> ColBody;
  Ref<PlayerDeath> planeDeath;
  float moveSpeed = 20;  // times the distance of the two points; of those that hover, units a second
  float hpRate = 1;      // share of the wave's health

  bool isDeath = false;
  int maxHealth = 0, currentHealth = 0;

  EWaveType WaveType() const override { return waveType; }
  void InitializedStarts(int hp, int damage, EWaveType waveType) override;
  virtual void Initialized(vec2 place, bool resetHealBar);
  bool worthAShot() const override { return !isDeath; }
  bool CheckCanTakeDamage(int) const override { return !isDeath; }
  void TakeDamage(int damage, vec2, float) override { UpdateHealth(damage, 1); }
  void TakeDamgeFlame(int damage) override { UpdateHealth(damage, 0); }
  virtual void Death(bool destroyOndeath);

  void onFrame(float time) override;

 protected:
  virtual void fly(float time) = 0;  // each frame while it lives
  void attack();                     // unless it spares the player
  static PlayerController* player();

  Ref<Body> rbPlane;
  vec2 vel{0, 0};
  bool active = false;

 private:
  void UpdateHealth(int damage, float trail);
  float spares = 0;  // seconds: nobody fires at a wreck, nor at once at whoever comes back
  EWaveType waveType = EWaveType::Main;
};
