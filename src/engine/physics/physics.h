// 2D physics: the simulation, and questions about what is where. Bodies, colliders and joints are components (body.h, collider.h,
// joints.h). Queries see every collider, triggers too, with all moves made so far. Pointers that they give are for use at once; keep a Ref.
#pragma once
#include "engine/core/basics.h"
#include "engine/core/layers.h"

class Collider;

void startPhysics();  // once, at the start of the program

constexpr float kGravity = -9.81f;
constexpr float kUnlimited = 1e5f;  // a length beyond everything

struct RayHit {
  Collider* collider = nullptr;
  vec2 point{0, 0};
  vec2 normal{0, 0};   // of the surface; against the ray when it starts inside
  float distance = 0;  // 0 when it starts inside

  explicit operator bool() const { return collider != nullptr; }
};

// The direction may have any length. The nearest hit, or all of them from near to far, one for each collider.
RayHit castRay(vec2 from, vec2 direction, float length = kUnlimited, LayerMask layers = LayerMask::all());
std::vector<RayHit> castRayAll(vec2 from, vec2 direction, float length = kUnlimited, LayerMask layers = LayerMask::all());
RayHit castSegment(vec2 from, vec2 to, LayerMask layers = LayerMask::all());
// Moves a box until it meets something; the distance is how far it came.
RayHit castBox(vec2 centre, vec2 size, float angle, vec2 direction, float length = kUnlimited, LayerMask layers = LayerMask::all());

// Colliders in order of their creation, at most so many.
std::vector<Collider*> overlapCircle(vec2 centre, float radius, LayerMask layers = LayerMask::all(), size_t most = SIZE_MAX);
std::vector<Collider*> overlapBox(vec2 centre, vec2 size, float angle = 0, LayerMask layers = LayerMask::all(), size_t most = SIZE_MAX);
// The first of them, or none.
Collider* firstInCircle(vec2 centre, float radius, LayerMask layers = LayerMask::all());
Collider* firstInBox(vec2 centre, vec2 size, float angle = 0, LayerMask layers = LayerMask::all());
