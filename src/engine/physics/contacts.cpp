// Which colliders meet, and how they are told.
#include <box2d/box2d.h>

#include "engine/core/event.h"
#include "engine/core/layers.h"
#include "engine/physics/simulation.h"

namespace {
TouchingPair& pairOf(Collider* a, Collider* b) {
  if (a->number > b->number) std::swap(a, b);
  auto [at, fresh] = simulation().pairs.try_emplace((uint64_t(a->number) << 32) + b->number, TouchingPair{a, b});
  if (fresh) ++a->touching, ++b->touching;
  return at->second;
}

class Meetings : public b2ContactFilter {
  bool ShouldCollide(b2Fixture* a, b2Fixture* b) override {
    Collider &first = colliderOf(*a), &second = colliderOf(*b);
    if (a->GetFilterData().groupIndex == kFilling && !second.trigger) return false;
    if (b->GetFilterData().groupIndex == kFilling && !first.trigger) return false;
    return layersMeet(first.layer, second.layer) != Meeting::Nothing;
  }
} meetings;

// Nothing may change while Box2D is at work: contacts are only counted here, and told after the step.
class Touches : public b2ContactListener {
  static TouchingPair& pairOf(b2Contact& c) { return ::pairOf(&colliderOf(*c.GetFixtureA()), &colliderOf(*c.GetFixtureB())); }
  void BeginContact(b2Contact* contact) override { ++pairOf(*contact).shapes; }
  void EndContact(b2Contact* contact) override { --pairOf(*contact).shapes; }
  void PreSolve(b2Contact* contact, const b2Manifold*) override {
    int a = colliderOf(*contact->GetFixtureA()).layer, b = colliderOf(*contact->GetFixtureB()).layer;
    if (layersMeet(a, b) == Meeting::Felt) contact->SetEnabled(false);
  }
} touches;
}  // namespace

void listenTo(b2World& world) {
  world.SetContactFilter(&meetings);
  world.SetContactListener(&touches);
}

void forgetPairs(Collider& collider) {
  for (auto at = simulation().pairs.begin(); collider.touching && at != simulation().pairs.end();) {
    TouchingPair& pair = at->second;
    if (pair.a != &collider && pair.b != &collider) {
      ++at;
      continue;
    }
    --pair.a->touching;
    --pair.b->touching;
    at = simulation().pairs.erase(at);
  }
}

static bool listens(const Collider& collider, int hook) {
  return (collider.object->hooks | (collider.owner ? collider.owner->object->hooks : 0)) & hook;
}

// Tells all on the collider's object and on its body's. Any of them may destroy anything.
static void tell(Collider& collider, Collider& other, int hook) {
  std::vector<Component*> listeners;
  auto gather = [&](Object& object) {
    for (Component* c : object.components())
      if (c->type->hooks & hook) listeners.push_back(c);
  };
  gather(*collider.object);
  if (collider.owner && collider.owner->object != collider.object) gather(*collider.owner->object);
  for (Component* c : listeners) {
    if (!collider.running() || !other.running()) return;
    if (!c->running()) continue;
    try {
      hook == ComponentType::Touch ? c->onTouch(other) : c->onTouching(other);
    } catch (...) {
      logException((c->type->name + "::onTouch of " + c->object->path()).c_str());
    }
  }
}

void reportTouches() {
  struct Event {
    Collider *a, *b;
    int hook;
  };
  std::vector<Event> events;
  auto& pairs = simulation().pairs;
  for (auto at = pairs.begin(); at != pairs.end();) {
    TouchingPair& pair = at->second;
    if (pair.told && !pair.shapes) {
      --pair.a->touching;
      --pair.b->touching;
      at = pairs.erase(at);
      continue;
    }
    for (int hook : {ComponentType::Touch, ComponentType::Touching})
      if ((hook == ComponentType::Touching || !pair.told) && (listens(*pair.a, hook) || listens(*pair.b, hook)))
        events.push_back({pair.a, pair.b, hook});
    pair.told = true;
    ++at;
  }
  for (const Event& event : events) {  // what was destroyed in this frame still has its memory
    tell(*event.a, *event.b, event.hook);
    tell(*event.b, *event.a, event.hook);
  }
}

bool Collider::touches(const Collider& other) const {
  auto [low, high] = std::minmax(number, other.number);
  auto pair = simulation().pairs.find((uint64_t(low) << 32) + high);
  return pair != simulation().pairs.end() && pair->second.shapes > 0;
}

// --- filled ground -----------------------------------------------------------------------------------------------------------------------
// The nearest line of ground on the way that this body meets.
static Collider* groundOnWay(const Body& body, vec2 from, vec2 to, vec2& point) {
  if (from == to) return nullptr;
  struct Caster : b2RayCastCallback {
    const Body& body;
    Collider* found = nullptr;
    b2Vec2 point{0, 0};
    explicit Caster(const Body& body) : body(body) {}
    float ReportFixture(b2Fixture* fixture, const b2Vec2& at, const b2Vec2&, float fraction) override {
      Collider& ground = colliderOf(*fixture);
      if (fixture->GetType() != b2Shape::e_chain || layersMeet(body.colliders->layer, ground.layer) == Meeting::Nothing) return -1;
      found = &ground;
      point = at;
      return fraction;
    }
  } caster(body);
  simulation().world->RayCast(&caster, boxOf(from), boxOf(to));
  point = glmOf(caster.point);
  return caster.found;
}

// The ground that fills this point, if the body meets it.
static Collider* groundAt(const Body& body, vec2 point) {
  struct Finder : b2QueryCallback {
    const Body& body;
    b2Vec2 point;
    Collider* found = nullptr;
    Finder(const Body& body, b2Vec2 point) : body(body), point(point) {}
    bool ReportFixture(b2Fixture* fixture) override {
      Collider& ground = colliderOf(*fixture);
      if (fixture->GetFilterData().groupIndex == kFilling && fixture->TestPoint(point) &&
          layersMeet(body.colliders->layer, ground.layer) != Meeting::Nothing)
        found = &ground;
      return !found;
    }
  } finder(body, boxOf(point));
  simulation().world->QueryAABB(&finder, {finder.point, finder.point});
  return finder.found;
}

static bool onlyTriggers(const Body& body) {
  for (Collider* c = body.colliders; c; c = c->neighbour)
    if (!c->trigger) return false;
  return body.colliders != nullptr;
}

// Box2D stops fast solid bodies at the ground, but not triggers.
void stopAtGround(Body& body) {
  constexpr float kFast = 0.2f;
  vec2 from = body.lastPosition, to = glmOf(body.native->GetPosition()), point = from;
  if (body.kind != BodyKind::Dynamic || glm::distance(from, to) < kFast || !onlyTriggers(body)) return;
  Collider* ground = groundAt(body, from);
  if (!ground) ground = groundOnWay(body, from, to, point);
  if (!ground || pairOf(ground, body.colliders).told) return;
  body.native->SetTransform(boxOf(point), body.native->GetAngle());  // the pair is told after this step; by the next one the two touch
}

// A solid body that code puts below the line would fall for ever. It starts on the surface, as a shot from a barrel that reaches into a
// hill.
void raiseFromGround(Body& body) {
  if (body.kind != BodyKind::Dynamic || !body.colliders || onlyTriggers(body)) return;
  vec2 at = glmOf(body.native->GetPosition()), surface;
  Collider* ground = groundAt(body, at);
  if (!ground || ground->trigger || layersMeet(ground->layer, body.colliders->layer) != Meeting::Solid) return;
  constexpr float kDeepest = 100, kAbove = 0.02f;
  vec2 up = ground->object->up();
  if (groundOnWay(body, at + up * kDeepest, at, surface)) body.object->setPosition(surface + up * kAbove);
}
