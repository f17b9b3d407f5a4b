// Body: makes its object move by the laws of physics, with the colliders on it and below it, down to the next body.
// The plain fields may be changed at any time; the next step goes by them.
#pragma once
#include "engine/physics/part.h"

class b2Body;
class b2Joint;

enum class BodyKind {
  Dynamic,    // falls, is pushed
  Kinematic,  // moves by its velocity or by code, and pushes without being pushed
  Static      // stands still, or is moved by code
};

struct BodySettings {
  BodyKind kind = BodyKind::Dynamic;
  float mass = 1;
  float gravityScale = 1;
  float drag = 0, angularDrag = 0.05f;  // share of the velocity that is lost each second
  bool freezeX = false, freezeRotation = false;
  bool freeze = false;    // held where it is, but still touched
  bool simulated = true;  // else as if neither it nor its colliders were there

  bool operator==(const BodySettings&) const = default;
};

class Body : public PhysicsPart, public BodySettings {
 public:
  // Units and degrees per second. Nothing moves faster than 100 units a second.
  vec2 velocity() const;
  float angularVelocity() const;
  void setVelocity(vec2 velocity);
  void setAngularVelocity(float degreesPerSecond);

  // A force acts for one step: 400 on a mass of 1 gives 8 units a second.
  void addForce(vec2 force);
  void addForceAt(vec2 force, vec2 point);
  void addTorque(float torque);
  void addImpulse(vec2 impulse);  // changes the velocity at once, by impulse / mass

  bool awake() const;  // one that lies still for half a second sleeps until something moves it
  void wake();

  // For the physics itself.
  void join() override;
  void leave() override;
  void follow(bool rescaled) override;
  Body* asBody() override { return this; }
  void refresh();              // goes by the fields, where they changed
  bool mayPassGround() const;  // within the next step
  void fly(float seconds);     // takes a step without Box2D, if nothing can touch or hold it
  void land();                 // Box2D takes the next one
  void holdBack();             // when it was thrown farther than anything moves
  bool moved() const;          // by the simulation
  void write();                // gives the simulated place to the object
  b2Body* native = nullptr;
  Collider* colliders = nullptr;  // the first of those that belong to it
  Body* above = nullptr;          // the next body up the tree
  int slot = 0;
  bool carried = false;  // its object was moved by this step
  bool reshaped = false;
  vec2 pushed{0, 0};        // the speed that forces add in the next step
  vec2 lastPosition{0, 0};  // as its object has it
  float lastAngle = 0;
  BodySettings used;

 private:
  void weigh();  // spreads the mass over its colliders
  void place();  // where its object is
  void keepX();
  bool loose();
  void push(vec2 force);
  b2Joint* rail = nullptr;   // keeps x
  bool flying = false;       // without Box2D
  float thin = INFINITY;     // half the least thickness of its solid shapes
  vec2 firstVelocity{0, 0};  // set before it became active
  float firstSpin = 0;
};
