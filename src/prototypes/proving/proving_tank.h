// The tank of the proving ground: a body, a gun on a hinge, and five wheels with motors. The player's and all enemies are of this build.
#pragma once
#include "engine/audio/mixer.h"
#include "engine/core/template.h"
#include "engine/stage/line.h"

class Body;
class CircleCollider;
class HingeJoint;
class Image;
class WheelJoint;

class ProvingTank : public Component {
 public:
  float topSpeed = 900;                    // of the wheels, degrees a second
  float response = 16;                     // how quickly the wheels follow the stick: share of the way in a second
  float grip = 110;                        // presses it down while its wheels touch, so that it neither slips nor rears
  float lowestAim = -12, highestAim = 40;  // of the gun, in degrees
  float reload = 0.45f, recoil = 260;
  int health = 5;
  bool enemy = false;
  Template shot;
  std::vector<Picture> scraps;  // what is left of it
  Sound shootSound, hitSound, deathSound;
  Ref<HingeJoint> gun;
  Ref<Object> firePoint;

  // What the driver wants, from -1 to 1.
  float drive = 0, aim = 0;
  bool fire = false;

  void hit(int damage, vec2 from);
  float speed() const;
  float share() const { return health / float(fullHealth); }

  void onCreate() override;
  void onStep(float time) override;

 private:
  void shoot();
  void burst();

  Ref<Body> body;
  bool onGround() const;

  std::vector<Ref<WheelJoint>> wheels;
  float throttle = 0, aimAngle = 0;
  double loadedAt = 0;
  int fullHealth = 5;
};

class ProvingShot : public Component {
 public:
  float speed = 34;
  int damage = 1;

  void onStart() override;
  void onStep(float) override;
  void onTouch(Collider& other) override;
};

// The chain around a tank's wheels. Drawn anew each time, since the wheels spring.
class ProvingTrack : public Line {
 public:
  void onCreate() override;
  void draw(Painter& painter, const mat4& place) override;

 private:
  std::vector<Ref<CircleCollider>> wheels;
};
