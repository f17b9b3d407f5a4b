// Guns that burn as long as their power lasts: it drains while they fire and fills up while they rest. The player's tank holds one of each
// at most, and steers them.
#pragma once
#include "battle/units/contracts.h"
#include "engine/audio/mixer.h"
#include "engine/core/layers.h"
#include "engine/core/object.h"
#include "engine/core/time.h"
#include "engine/draw/picture.h"

class Line;
class Particles;

class PowerGun : public Component {
 public:
  float dameRate = 0.09f;       // of the tank's damage, each time
  float delayTakeDame = 0.05f;  // seconds between two
  float delayAttack = 1;        // until an empty one is full again, when it fires by itself
  float power = 2;              // seconds of fire

  float powerAttack = 2;
  float each = kFrameTime;  // seconds between two calls of step
  int dicMove = 1;          // of its tank
  HitCallback cbResult1;
  double lastTimeAttack = 0;

  float share() const { return std::clamp(powerAttack / power, 0.0f, 1.0f); }
  void recharge(float time) {
    if (powerAttack < power) powerAttack += 2.75f * time;
  }
  virtual void off() = 0;
  void onFrame(float time) override;

 protected:
  void hum(Sound clip);  // until the sound is stopped
  SoundSource sound;
  int fired = 0;  // not long ago: frames that it still burns. Some frames have no step of those who fire in steps
};

// Burns everything in a box before the barrel, which grows while it fires.
class FlameGunAttack : public PowerGun {
 public:
  Ref<Object> FirePoint, RootBarrel;  // the box begins at the first, and lies along the way to the second
  Ref<Particles> VFXFlame;
  float smooth = 0.1f;  // units that the box grows in a frame
  vec2 damageArea{8, 2};
  LayerMask layerTarget;
  Sound burnFx;  // while it burns
  int damage = 0;
  bool active = false;

  void step(bool held);
  void off() override { active = false; }
  void onFrame(float time) override;
  void onDisable() override;

 private:
  float reach = 0;  // along the box's diagonal
};

// A bolt that jumps from one target to the next, four at most, each time weaker.
class ThunderAttack : public PowerGun {
 public:
  Ref<Object> FirePoint, MidlePoint;
  Ref<Line> m_LineRenderer;
  Ref<Object> m_EndObject;
  std::vector<Picture> m_SpriteList;  // they flicker
  Sound SfxThunder;

  void step(bool held, vec2 middle, vec2 size, LayerMask targets, int damage);
  void off() override;
  void onFrame(float time) override;
  void onDisable() override { off(); }

 private:
  float away(const Component& other) const;
  int strike(const std::vector<Ref<Component>>& found, float firstReach, int damage);
  void show(const std::vector<vec2>& points);
  float timer = 0;
  int currentIndex = 0;
};
