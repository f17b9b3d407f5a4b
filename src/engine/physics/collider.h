// Colliders: the shapes that touch each other and that queries find. A collider belongs to the nearest body at or above it; without one it
// stands still in the world. Its layer is its object's. It follows its object's scale, and is off while it is smaller than 0.02 units.
// The plain fields may be changed at any time; the next step goes by them.
#pragma once
#include "engine/physics/part.h"

class b2Body;
class Body;

struct ColliderSettings {
  bool trigger = false;  // felt, but pushes nothing
  float friction = 0.4f, bounce = 0;
  vec2 offset{0, 0};

  bool operator==(const ColliderSettings&) const = default;
};

class Collider : public PhysicsPart, public ColliderSettings {
 public:
  Body* body() const;                   // none when it stands in the world by itself
  vec2 closestPoint(vec2 point) const;  // of the collider; the point itself when it lies inside
  bool contains(vec2 point) const;
  bool touches(const Collider& other) const;  // at the end of the last step
  Box box() const;                            // upright, around all of it

  // For the physics itself.
  void join() override;
  void leave() override;
  void follow(bool rescaled) override;
  void refresh();  // goes by the fields, where they changed
  void attach();   // finds its body and takes shape
  void detach();
  uint32_t number = 0;            // order of creation
  int layer = -1;                 // the one that the simulation goes by
  int touching = 0;               // pairs that it is part of
  b2Body* native = nullptr;       // its body's, or its own
  Body* owner = nullptr;          // none when it stands in the world by itself
  Collider* neighbour = nullptr;  // the next one of the same body

 protected:
  struct Shapes;
  virtual void build(Shapes& shapes) = 0;  // its shapes, around its object
  virtual bool changed() const = 0;        // since they were built

 private:
  void shape();
  bool shifted() const;
  ColliderSettings used;
  glm::mat2 usedTurn{0};  // from its object to its body
  vec2 usedPlace{0, 0};
};

class CircleCollider : public Collider {
 public:
  float radius = 0.5f;  // an uneven scale gives the larger one

 protected:
  void build(Shapes& shapes) override;
  bool changed() const override { return radius != usedRadius; }
  float usedRadius = 0;
};

class BoxCollider : public Collider {
 public:
  vec2 size{1, 1};
  float angle = 0;

 protected:
  void build(Shapes& shapes) override;
  bool changed() const override { return size != usedSize || angle != usedAngle; }
  vec2 usedSize{0, 0};
  float usedAngle = 0;
};

// Any outline that doesn't cross itself, dents included.
class PolygonCollider : public Collider {
 public:
  std::vector<vec2> points;

 protected:
  void build(Shapes& shapes) override;
  bool changed() const override { return points != usedPoints; }
  std::vector<vec2> usedPoints;
};

// The surface of ground, from left to right, or clockwise around a closed piece. What moves rolls over its points without a jolt.
class EdgeCollider : public Collider {
 public:
  std::vector<vec2> points;
  bool closed = false;                // the last point leads back to the first
  bool filled = true;                 // all that is below, or inside, counts as ground; else it is a thin line, solid from both sides
  std::optional<vec2> before, after;  // where the surface comes from and goes on, when this is one piece of several

 protected:
  void build(Shapes& shapes) override;
  bool changed() const override;
  std::vector<vec2> usedPoints;
  bool usedClosed = false, usedFilled = true;
};
