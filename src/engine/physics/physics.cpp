/*
 * Runs one step of the physics and keeps the objects and Box2D in agreement around it. simulate()
 * takes in waiting moves through settle(), has the parts refresh themselves, steps the world and
 * then lets the bodies write their places back. Stand and nearestBody() give the parts an object's
 * place and its body, and arrange() keeps a body behind the one above it in the list, so the upper
 * one is handled first.
 */
#include "engine/physics/physics.h"

#include <box2d/box2d.h>

#include "engine/core/log.h"
#include "engine/core/world.h"
#include "engine/physics/simulation.h"

namespace {
constexpr int kVelocityRounds = 8, kPositionRounds = 3;

void simulate(float seconds) {
  Simulation& all = simulation();
  settle();
  for (size_t i = 0; i < all.colliders.size(); ++i) all.colliders[i]->refresh();
  for (Joint* joint : all.joints) joint->refresh();
  for (Body* body : all.bodies) body->refresh();
  all.arrange();
  b2World& box = all.ready();
  // Looking for the moment of each impact costs as much as a third of everything else.
  box.SetContinuousPhysics(std::any_of(all.bodies.begin(), all.bodies.end(), [](Body* body) { return body->mayPassGround(); }));
  box.Step(seconds, kVelocityRounds, kPositionRounds);
  all.stepped = true;

  for (Body* body : all.bodies) {
    body->fly(seconds);
    if (body->moved()) {
      body->holdBack();
      stopAtGround(*body);
    }
    body->write();
  }
  for (Object* object : world().movedObjects) {  // by the bodies, which know
    // Cleared here so that the next settle() doesn't hand the bodies' own moves to follow() as if
    // they came from outside.
    object->reported = object->scaled = false;
    object->world();  // what isn't up to date doesn't report its next move
  }
  world().movedObjects.clear();
  reportTouches();
}
}  // namespace

void startPhysics() { world().phases.simulate = simulate; }

// --- the parts ---------------------------------------------------------------------------------------------------------------------------
void PhysicsPart::onEnable() {
  PhysicsPart** link = &object->physics;
  while (*link) link = &(*link)->next;
  *link = this;
  next = nullptr;
  // Linked in before join(), so nearestBody() already finds a body here.
  join();
}
void PhysicsPart::onDisable() {
  PhysicsPart** link = &object->physics;
  while (*link != this) link = &(*link)->next;
  *link = next;
  leave();
}

Body* nearestBody(const Object* object) {
  for (; object; object = object->parent())
    for (PhysicsPart* part = object->physics; part; part = part->next)
      if (Body* body = part->asBody()) return body;
  return nullptr;
}

Stand::Stand(const Object& object) {
  const mat4& m = object.world();
  position = vec2(m[3]);
  if (!std::isfinite(position.x + position.y)) {  // Box2D would end the process
    logError(object.path() + " stands nowhere");
    position = {0, 0};
  }
  up = vec2(m[1]);
  float height = glm::length(up);
  up = height > 1e-9f ? up / height : vec2(0, 1);
  // The axes as seen from up: rotation drops out, while scale, mirroring and shear stay. Turned by
  // 90 degrees and doubled, they are (0,2) and (-2,0), with up at (-1,0), and give (2,0) and
  // (0,2).
  shape = {inside(vec2(m[0])), inside(vec2(m[1]))};
}
vec2 Stand::inside(vec2 way) const { return {way.x * up.y - way.y * up.x, way.x * up.x + way.y * up.y}; }

// --- the simulation ----------------------------------------------------------------------------------------------------------------------
Simulation& simulation() {
  static Simulation& one = *new Simulation;  // never freed: objects in static storage may still be part of it at the end
  return one;
}

b2World& Simulation::ready() {
  // A count of 1 is the ground alone. stepped keeps a new world alive until its first step;
  // without it, each call before a body is added would build another.
  if (world && stepped && world->GetBodyCount() == 1) delete std::exchange(world, nullptr);
  if (!world) {
    world = new b2World({0, kGravity});
    listenTo(*world);
    b2BodyDef def;
    ground = world->CreateBody(&def);
    stepped = false;
  }
  return *world;
}

void Simulation::arrange() {
  if (!unsorted) return;
  unsorted = false;
  bool late = false;
  for (size_t i = 0; i < bodies.size(); ++i) bodies[i]->slot = int(i);
  for (Body* body : bodies) {
    body->above = nearestBody(body->object->parent());
    late |= body->above && body->above->slot > body->slot;
  }
  // Slots are indices so far, and late means that a body comes before the one above it; then they
  // become depths to sort by. A child at 0 and its parent at 1 get 1 and 0 and change places.
  if (!late) return;
  for (Body* body : bodies) {
    body->slot = 0;
    for (Body* b = body->above; b; b = b->above) ++body->slot;
  }
  std::stable_sort(bodies.begin(), bodies.end(), [](Body* a, Body* b) { return a->slot < b->slot; });
}

static void followMoves() {
  std::vector<Object*>& moved = world().movedObjects;
  for (size_t i = 0; i < moved.size(); ++i) {
    Object* object = moved[i];
    object->reported = false;
    bool rescaled = std::exchange(object->scaled, false);
    object->world();  // what isn't up to date doesn't report its next move
    for (PhysicsPart* part = object->physics; part;) {
      PhysicsPart* next = part->next;
      part->follow(rescaled);
      part = next;
    }
  }
  moved.clear();
}

void settle() {
  Simulation& all = simulation();
  followMoves();
  for (size_t i = 0; i < all.newColliders.size(); ++i) all.newColliders[i]->attach();
  all.newColliders.clear();
  for (size_t i = 0; i < all.placed.size(); ++i) raiseFromGround(*all.placed[i]);
  all.placed.clear();
  // Takes in what was moved while attaching and raising.
  followMoves();
}

// A static body that was moved doesn't notice what it meets.
void wakeAround(b2Body& body) {
  body.SetAwake(true);
  for (b2ContactEdge* edge = body.GetContactList(); edge; edge = edge->next)
    if (edge->other->GetType() == b2_dynamicBody) edge->other->SetAwake(true);
  if (body.GetType() != b2_staticBody) return;
  struct Waker : b2QueryCallback {
    bool ReportFixture(b2Fixture* fixture) override {
      if (fixture->GetBody()->GetType() == b2_dynamicBody) fixture->GetBody()->SetAwake(true);
      return true;
    }
  } waker;
  // Contacts may not exist yet at the new place, so bodies whose boxes overlap are woken as well.
  // Fixtures of a disabled body have no boxes in the broad phase to ask for.
  for (b2Fixture* f = body.GetFixtureList(); f && body.IsEnabled(); f = f->GetNext())
    for (int child = 0; child < f->GetShape()->GetChildCount(); ++child) simulation().world->QueryAABB(&waker, f->GetAABB(child));
}
