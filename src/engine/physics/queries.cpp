/*
 * Answers what a ray, a moving box or a resting shape meets. Each question goes through settle()
 * first, so waiting moves count; then candidates are found by their boxes, filtered with meant()
 * and tested by their real shapes. Rays and moving boxes gather their answers in Hits, overlaps in
 * a list sorted by number, so equal cases don't depend on the order of the search.
 */
#include <box2d/b2_distance.h>
#include <box2d/box2d.h>

#include "engine/physics/physics.h"
#include "engine/physics/simulation.h"

namespace {
// Every shape whose box meets this one, with the number of the part: a chain has many.
template <class Call>
void eachNear(const b2AABB& box, Call call) {
  // Goes to the broad phase itself because b2World::QueryAABB doesn't tell the part. Its boxes are
  // larger than the shapes, so call has to test exactly; ready() makes a world when there is none.
  const b2BroadPhase& shapes = simulation().ready().GetContactManager().m_broadPhase;
  struct Visitor {
    const b2BroadPhase& shapes;
    Call& call;
    bool QueryCallback(int32 id) {
      auto* proxy = static_cast<b2FixtureProxy*>(shapes.GetUserData(id));
      call(*proxy->fixture, proxy->childIndex);
      return true;
    }
  } visitor{shapes, call};
  shapes.Query(&visitor, box);
}

bool meant(b2Fixture& fixture, LayerMask layers) {
  const Collider& collider = colliderOf(fixture);
  return layers.has(collider.object->layer) && (!collider.owner || collider.owner->simulated);
}

// Keeps the nearest hit of each collider.
struct Hits {
  std::vector<RayHit> all;
  bool onlyNearest;

  void add(const RayHit& hit) {
    for (RayHit& old : all) {
      // With onlyNearest the list never grows past one entry, and any collider competes for it.
      if (!onlyNearest && old.collider != hit.collider) continue;
      if (before(hit, old)) old = hit;
      return;
    }
    all.push_back(hit);
  }
  static bool before(const RayHit& a, const RayHit& b) {
    // Equal distances go to the lower number, so the order in which the tree is walked doesn't
    // show.
    return a.distance != b.distance ? a.distance < b.distance : a.collider->number < b.collider->number;
  }
};

void cast(vec2 from, vec2 direction, float length, LayerMask layers, Hits& hits) {
  settle();
  direction = glm::length(direction) > 0 ? glm::normalize(direction) : vec2(0, 0);
  b2Vec2 start = boxOf(from);
  eachNear({start, start}, [&](b2Fixture& fixture, int) {  // rays don't see the shape that they start in
    if (meant(fixture, layers) && fixture.TestPoint(start)) hits.add({&colliderOf(fixture), from, -direction, 0});
  });
  // Box2D asserts that a ray has some length, and a tiny way added to a large position can change
  // nothing. When only the nearest counts, a start inside a shape is at distance 0, which no later
  // hit beats.
  if (from + direction * length == from || (hits.onlyNearest && !hits.all.empty())) return;

  struct Caster {
    const b2BroadPhase& shapes;
    LayerMask layers;
    Hits& hits;
    float length;
    float RayCastCallback(const b2RayCastInput& ray, int id) {
      auto* proxy = static_cast<b2FixtureProxy*>(shapes.GetUserData(id));
      b2RayCastOutput hit;
      if (!meant(*proxy->fixture, layers) || !proxy->fixture->RayCast(&hit, ray, proxy->childIndex)) return ray.maxFraction;
      b2Vec2 point = (1 - hit.fraction) * ray.p1 + hit.fraction * ray.p2;
      hits.add({&colliderOf(*proxy->fixture), glmOf(point), glmOf(hit.normal), hit.fraction * length});
      // The returned fraction shortens the ray for the rest of the search. 0 would end it at once,
      // before a collider at the same distance with a lower number is seen; the full fraction
      // leaves the ray as it is.
      return hits.onlyNearest ? std::max(hit.fraction, 1e-9f) : ray.maxFraction;
    }
  } caster{simulation().world->GetContactManager().m_broadPhase, layers, hits, length};
  caster.shapes.RayCast(&caster, {start, boxOf(from + direction * length), 1});

  constexpr float kExact = 100;  // over longer ways the numbers get coarse: look again, just as far as needed
  float reach = 1;
  for (const RayHit& hit : hits.all) reach = std::max(reach, hit.distance + 1);
  // A hit at 7 on a way of 100000 gives a reach of 8, and the second cast stops here because 8 is
  // below 100. Each repeat at least halves the length, so it ends.
  if (hits.all.empty() || length < kExact || reach > length / 2) return;
  hits.all.clear();
  cast(from, direction, reach, layers, hits);
}

// A wide box meets hundreds of the ground's parts, mostly to find one tank. Asking each collider for its layer is quicker, unless
// the ground itself is meant: then this does nothing and says so.
template <class Call>
bool eachOfFew(const b2AABB& box, LayerMask layers, Call call) {
  static std::vector<b2Fixture*> few;
  few.clear();
  for (Collider* collider : simulation().colliders) {
    if (!layers.has(collider->object->layer) || !collider->native || !collider->native->IsEnabled()) continue;
    for (b2Fixture* fixture = collider->native->GetFixtureList(); fixture; fixture = fixture->GetNext()) {
      // A body can carry the fixtures of several colliders.
      if (&colliderOf(*fixture) != collider) continue;
      if (fixture->GetType() == b2Shape::e_chain) return false;
      few.push_back(fixture);
    }
  }
  // Called only once all are gathered, so the early return for a chain has reported nothing and
  // eachNear() can start afresh. Without chains each fixture has just the part 0.
  for (b2Fixture* fixture : few)
    if (b2TestOverlap(fixture->GetAABB(0), box)) call(*fixture, 0);
  return true;
}

// Whether a box lies within the shape, corner by corner.
bool holds(const b2Shape& shape, const b2Transform& place, const b2AABB& box) {
  // Four corners suffice only for a convex shape, which the circles and boxes passed in here are.
  b2Vec2 low = box.lowerBound, high = box.upperBound;
  return shape.TestPoint(place, low) && shape.TestPoint(place, high) && shape.TestPoint(place, {low.x, high.y}) &&
         shape.TestPoint(place, {high.x, low.y});
}

void overlap(const b2Shape& shape, const b2Transform& place, LayerMask layers, std::vector<Collider*>& found) {
  settle();
  b2AABB box;
  shape.ComputeAABB(&box, place, 0);
  constexpr float kWide = 40;  // around it
  bool wide = box.GetPerimeter() >= kWide;
  auto test = [&](b2Fixture& fixture, int part) {
    Collider* collider = &colliderOf(fixture);
    // A collider with several parts is listed once.
    if (!meant(fixture, layers) || std::find(found.begin(), found.end(), collider) != found.end()) return;
    bool within = wide && holds(shape, place, fixture.GetAABB(part));  // most of what a wide one meets, and quickly told
    if (within || b2TestOverlap(fixture.GetShape(), part, &shape, 0, fixture.GetBody()->GetTransform(), place)) found.push_back(collider);
  };
  if (!wide || !eachOfFew(box, layers, test)) eachNear(box, test);
  std::sort(found.begin(), found.end(), [](Collider* a, Collider* b) { return a->number < b->number; });
}

b2PolygonShape boxShape(vec2 size) {
  b2PolygonShape shape;
  constexpr float kThinnest = 0.01f;
  // Negative sizes count as positive, and a side of 0 becomes 0.01 wide, so the polygon keeps some
  // area: 4 by 0 gives halves of 2 and 0.005.
  vec2 half = glm::max(glm::abs(size) / 2.0f, vec2(kThinnest / 2));
  shape.SetAsBox(half.x, half.y);
  return shape;
}
}  // namespace

// --- rays --------------------------------------------------------------------------------------------------------------------------------
RayHit castRay(vec2 from, vec2 direction, float length, LayerMask layers) {
  Hits hits{{}, true};
  cast(from, direction, length, layers, hits);
  return hits.all.empty() ? RayHit{} : hits.all[0];
}
std::vector<RayHit> castRayAll(vec2 from, vec2 direction, float length, LayerMask layers) {
  Hits hits{{}, false};
  cast(from, direction, length, layers, hits);
  std::sort(hits.all.begin(), hits.all.end(), Hits::before);
  return hits.all;
}
// Two equal points leave direction and length at 0: then only shapes around the point are found.
RayHit castSegment(vec2 from, vec2 to, LayerMask layers) { return castRay(from, to - from, glm::distance(from, to), layers); }

RayHit castBox(vec2 centre, vec2 size, float angle, vec2 direction, float length, LayerMask layers) {
  settle();
  direction = glm::length(direction) > 0 ? glm::normalize(direction) : vec2(0, 0);
  b2PolygonShape shape = boxShape(size);
  b2Transform start(boxOf(centre), b2Rot(radians(angle))), end = start;
  end.p += boxOf(direction * length);
  b2AABB box, there;
  shape.ComputeAABB(&box, start, 0);
  shape.ComputeAABB(&there, end, 0);
  // Both ends together cover the whole way, as the box doesn't turn on it.
  box.Combine(there);

  Hits hits{{}, true};
  eachNear(box, [&](b2Fixture& fixture, int part) {
    if (!meant(fixture, layers)) return;
    const b2Transform& place = fixture.GetBody()->GetTransform();
    if (b2TestOverlap(fixture.GetShape(), part, &shape, 0, place, start)) return hits.add({&colliderOf(fixture), centre, -direction, 0});
    // No further than past this shape: over long ways the numbers get coarse.
    const b2AABB& around = fixture.GetAABB(part);
    // The part's centre along the way, plus its half diagonal, plus the whole diagonal of the box.
    // A part 20 ahead with a half diagonal of 1 and a box of 3 by 4 give 26. A reach of zero or
    // less means that the part lies behind, or that there is no way to go.
    float reach = glm::dot(glmOf(around.GetCenter()) - centre, direction) + around.GetExtents().Length() + glm::length(size);
    reach = std::min(reach, length);
    if (reach <= 0) return;
    b2ShapeCastInput input;
    input.proxyA.Set(fixture.GetShape(), part);
    input.proxyB.Set(&shape, 0);
    input.transformA = place;
    input.transformB = start;
    input.translationB = boxOf(direction * reach);
    b2ShapeCastOutput hit;
    if (b2ShapeCast(&hit, &input)) hits.add({&colliderOf(fixture), glmOf(hit.point), glmOf(hit.normal), hit.lambda * reach});
  });
  return hits.all.empty() ? RayHit{} : hits.all[0];
}

// --- overlaps ----------------------------------------------------------------------------------------------------------------------------
std::vector<Collider*> overlapCircle(vec2 centre, float radius, LayerMask layers, size_t most) {
  b2CircleShape shape;
  shape.m_radius = std::max(radius, 0.0f);
  std::vector<Collider*> found;
  overlap(shape, b2Transform(boxOf(centre), b2Rot(0)), layers, found);
  // Cut after sorting, so the lowest numbers stay; a small most doesn't shorten the search.
  if (found.size() > most) found.resize(most);
  return found;
}
std::vector<Collider*> overlapBox(vec2 centre, vec2 size, float angle, LayerMask layers, size_t most) {
  std::vector<Collider*> found;
  overlap(boxShape(size), b2Transform(boxOf(centre), b2Rot(radians(angle))), layers, found);
  if (found.size() > most) found.resize(most);
  return found;
}
static Collider* firstOf(const std::vector<Collider*>& found) { return found.empty() ? nullptr : found[0]; }
// With most at 1 this is the collider with the lowest number, not the nearest.
Collider* firstInCircle(vec2 centre, float radius, LayerMask layers) { return firstOf(overlapCircle(centre, radius, layers, 1)); }
Collider* firstInBox(vec2 centre, vec2 size, float angle, LayerMask layers) { return firstOf(overlapBox(centre, size, angle, layers, 1)); }
