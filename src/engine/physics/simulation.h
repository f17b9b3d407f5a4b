// What the files of this folder share: the Box2D world and who takes part in it. Include Box2D before it.
#pragma once
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/joints.h"

inline vec2 glmOf(const b2Vec2& v) { return {v.x, v.y}; }
inline b2Vec2 boxOf(vec2 v) { return {v.x, v.y}; }

// Two colliders that touch. Several of their shapes may; and shapes that are replaced don't make it a new contact.
struct TouchingPair {
  Collider *a, *b;
  int shapes = 0;
  bool told = false;
};

struct Simulation {
  b2World* world = nullptr;
  b2Body* ground = nullptr;  // fixed, without a shape: what joints to the world hold on to
  bool stepped = false;

  std::vector<Body*> bodies;  // those further up the tree first, once arranged
  bool unsorted = false;
  std::vector<Collider*> colliders, newColliders;
  std::vector<Joint*> joints;
  std::vector<Body*> placed;               // new, or moved by code
  std::map<uint64_t, TouchingPair> pairs;  // by the numbers of the two: the same order in every run

  b2World& ready();  // a new one when nothing is left in the old, so that the same scene runs the same again
  void arrange();
};
Simulation& simulation();

void settle();  // takes over what code has made and moved since the last step or query
void wakeAround(b2Body& body);
void forgetPairs(Collider& collider);
void reportTouches();
void listenTo(b2World& world);
void stopAtGround(Body& body);
void raiseFromGround(Body& body);

Body* nearestBody(const Object* object);  // on it or above
inline Collider& colliderOf(b2Fixture& fixture) { return *reinterpret_cast<Collider*>(fixture.GetUserData().pointer); }

// Where an object stands, without its scale; and what is left of its axes then: scale, mirroring and, at an angle to its parent's, shear.
struct Stand {
  vec2 position, up;
  glm::mat2 shape;
  explicit Stand(const Object& object);
  float angle() const { return std::atan2(-up.x, up.y); }
  vec2 inside(vec2 world) const;  // a direction, as seen from it
};
// The same angle, with as many whole turns as the other: hinges count them.
inline float nearAngle(float angle, float other) { return angle + 2 * kPi * std::round((other - angle) / (2 * kPi)); }

// Marks the shapes that fill the ground below its line: only triggers and queries meet them.
constexpr int16_t kFilling = 1;
