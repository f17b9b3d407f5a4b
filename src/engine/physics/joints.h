// Joints hold the nearest body at or above them to another one: the next body up the tree, or the one that is named.
// Where they hold is where the two stand when the joint becomes active; it follows their scale. Joined bodies don't collide.
// The plain fields may be changed at any time; the next step goes by them.
#pragma once
#include "engine/physics/part.h"

class b2Joint;
class Body;

class Joint : public PhysicsPart {
 public:
  Ref<Body> connected;  // none: the next body above, or the world itself
  vec2 anchor{0, 0};    // around the joint's object

  // For the physics itself.
  void join() override;
  void leave() override;
  void follow(bool rescaled) override;
  void refresh();  // goes by the fields, and is made again when it is missing
  void undo();

 protected:
  struct Ends;
  virtual b2Joint* build(const Ends& ends) = 0;
  virtual void tune() = 0;
  float softMass() const;  // what a spring between the two moves

  Ref<Body> first, second;  // the second is the one that is held: a wheel, a gun
  b2Joint* native = nullptr;
  float side = 1;  // -1 when the first is mirrored

 private:
  void make();
  bool placed = false, toWorld = false;
  Ref<Body> usedConnected;
  vec2 firstAnchor{0, 0}, secondAnchor{0, 0};  // around the objects of the two, before their scale
  glm::mat2 firstShape{1}, secondShape{1};     // their scale
  float angle = 0;                             // between the two
};

// A sprung wheel. Negative speeds drive towards +x.
class WheelJoint : public Joint {
 public:
  float frequency = 10, damping = 1;  // of the suspension: swings a second, and 1 for none that is left over
  float suspensionAngle = 90;         // its direction on the other body
  bool motor = true;
  float motorSpeed = 0;  // degrees a second
  float maxTorque = 100;

  float speed() const;  // at which it turns now

 protected:
  b2Joint* build(const Ends& ends) override;
  void tune() override;
};

class HingeJoint : public Joint {
 public:
  bool limited = false;
  float lowest = 0, highest = 0;  // degrees from where it was placed
  bool motor = false;
  float motorSpeed = 0;  // degrees a second
  float maxTorque = 100;

  float turned() const;  // degrees from where it was placed

 protected:
  b2Joint* build(const Ends& ends) override;
  void tune() override;
};

// Holds the two as if they were one.
class FixedJoint : public Joint {
 public:
  float frequency = 0, damping = 1;  // 0: stiff

 protected:
  b2Joint* build(const Ends& ends) override;
  void tune() override;
};

// Keeps a distance between the two objects' anchors, like a rod, or a rope when they may come closer.
class DistanceJoint : public Joint {
 public:
  float length = 0;  // 0: as they were placed
  bool rope = false;

 protected:
  b2Joint* build(const Ends& ends) override;
  void tune() override;
};
