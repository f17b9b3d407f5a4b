/*
 * Turns colliders into Box2D fixtures and keeps these in step with the fields, the layer and the
 * place of the object. Joining only queues a collider; attach later hangs it on its nearest body,
 * or on a static one of its own, and calls shape, which hands a Shapes to the virtual build. From
 * then on refresh answers changed settings and follow answers changed transforms, and both call
 * shape when the geometry differs. Several colliders can share one native body, so loops over its
 * fixtures pick out their own through the user data.
 */
#include "engine/physics/collider.h"

#include <box2d/b2_distance.h>
#include <box2d/box2d.h>
#include <cstring>

#include "engine/core/log.h"
#include "engine/physics/outline.h"
#include "engine/physics/simulation.h"

COMPONENT(Collider, Component, trigger, friction, bounce, offset)
COMPONENT(CircleCollider, Collider, radius)
COMPONENT(BoxCollider, Collider, size, angle)
COMPONENT(PolygonCollider, Collider, points)
COMPONENT(EdgeCollider, Collider, points, closed, filled)

constexpr float kSmallest = 0.02f;
// What is larger, for it hangs below something scaled to almost nothing, is off too: Box2D ends the process where numbers get too coarse.
constexpr float kLargest = 1e4f;
// Infinity and NaN fail these comparisons too, so a broken transform gives no shape.
static bool within(vec2 p) { return std::abs(p.x) < kLargest && std::abs(p.y) < kLargest; }

// Takes the shapes of a collider, and puts them into its old ones where it can: contacts live on.
struct Collider::Shapes {
  Collider& collider;
  glm::mat2 turn;
  vec2 place;
  std::vector<b2Fixture*>& old;
  size_t taken = 0;

  // The offset is added before the turn, so it scales and rotates with the object.
  vec2 operator()(vec2 p) const { return turn * (p + collider.offset) + place; }
  bool mirrored() const { return glm::determinant(turn) < 0; }

  template <class Shape>
  void add(const Shape& shape, bool filling = false) {
    // Old fixtures are used up in the order they were built. A reused one keeps its friction,
    // bounce and sensor flag; refresh sets those afterwards.
    if (taken < old.size() && replace(*old[taken], shape, filling)) {
      ++taken;
      return;
    }
    b2FixtureDef def;
    def.shape = &shape;
    def.friction = collider.friction;
    def.restitution = collider.bounce;
    // Filling is always a sensor: it pushes nothing, and the contact filter lets only triggers
    // meet it.
    def.isSensor = collider.trigger || filling;
    def.filter.groupIndex = filling ? kFilling : 0;
    def.userData.pointer = reinterpret_cast<uintptr_t>(&collider);
    collider.native->CreateFixture(&def);
  }
  // A convex one, of at most 8 points.
  void addPolygon(std::span<const vec2> points, bool filling = false) {
    b2Vec2 corners[b2_maxPolygonVertices];
    int count = 0;
    for (vec2 point : points) {
      // One point out of range drops the whole polygon, not just that corner.
      if (!within(point)) return;
      bool apart = std::none_of(corners, corners + count, [&](b2Vec2 c) { return glm::distance(glmOf(c), point) < b2_linearSlop; });
      if (apart) corners[count++] = boxOf(point);
    }
    float area = 0, longest = 0;
    for (int i = 0; i < count; ++i) {
      b2Vec2 a = corners[i], b = corners[(i + 1) % count];
      area += b2Cross(a - corners[0], b - corners[0]) / 2;
      longest = std::max(longest, (b - a).Length());
    }
    // Area divided by the longest side measures thickness, whichever way the points run. A box of
    // 1 by 0.02 has area 0.02 against a limit of 0.01998 and stays; at 1 by 0.01 it is dropped.
    // The factor 0.999 leaves room for rounding.
    if (count < 3 || std::abs(area) < kSmallest * longest * 0.999f) return;
    b2PolygonShape shape;
    shape.Set(corners, count);
    add(shape, filling);
  }

 private:
  template <class Shape>
  static bool replace(b2Fixture& fixture, const Shape& shape, bool filling) {
    if (fixture.GetType() != shape.GetType() || (fixture.GetFilterData().groupIndex == kFilling) != filling) return false;
    static_cast<Shape&>(*fixture.GetShape()) = shape;
    return true;
  }
  static bool replace(b2Fixture&, const b2ChainShape&, bool) { return false; }  // copies would share its points
};

// --- life --------------------------------------------------------------------------------------------------------------------------------
void Collider::join() {
  static uint32_t created = 0;
  // A collider that joins again keeps its number, for pairs of touching colliders are keyed by it.
  if (!number) number = ++created;
  simulation().newColliders.push_back(this);  // its body may come after it
}
void Collider::leave() {
  if (native)
    detach();
  else
    std::erase(simulation().newColliders, this);
  // Comes after detach: destroying touching fixtures reports the end of their contacts, which
  // looks the pairs up and would enter them anew.
  if (touching) forgetPairs(*this);
}

void Collider::attach() {
  Simulation& all = simulation();
  owner = nearestBody(object);
  if (owner) {
    // A flying body takes its steps without Box2D, so it must be handed back before it gets
    // fixtures.
    owner->land();
    native = owner->native;
    neighbour = std::exchange(owner->colliders, this);
  } else {
    Stand stand(*object);
    // The type stays at Box2D's default, static.
    b2BodyDef def;
    def.position = boxOf(stand.position);
    def.angle = stand.angle();
    native = all.ready().CreateBody(&def);
  }
  used = *this;
  layer = object->layer;
  all.colliders.push_back(this);
  shape();
  if (!owner) wakeAround(*native);
}

void Collider::detach() {
  Simulation& all = simulation();
  if (owner) {
    // The next fixture is read first, because destroying one frees it. Those of other colliders on
    // the body stay.
    for (b2Fixture* fixture = native->GetFixtureList(); fixture;) {
      b2Fixture* next = fixture->GetNext();
      if (&colliderOf(*fixture) == this) native->DestroyFixture(fixture);
      fixture = next;
    }
    Collider** link = &owner->colliders;
    while (*link != this) link = &(*link)->neighbour;
    *link = neighbour;
    owner->reshaped = true;
  } else {
    // Has to happen while the native body still exists.
    wakeAround(*native);
    all.world->DestroyBody(native);
  }
  native = nullptr;
  owner = nullptr;
  // Searches from the back, where attach puts the newest. The base of a reverse iterator points
  // one past its element, hence the step back.
  all.colliders.erase(std::find(all.colliders.rbegin(), all.colliders.rend(), this).base() - 1);
  // One that is still active only lost its body, so it queues again and attach looks for the
  // nearest one anew.
  if (running() && object->activeInTree()) all.newColliders.push_back(this);
}

// --- settings ----------------------------------------------------------------------------------------------------------------------------
void Collider::refresh() {
  const ColliderSettings& now = *this;
  if (now == used && layer == object->layer && !changed()) return;
  // Asked before shape runs, since build records the current values and changed would then say no.
  bool reshape = changed() || now.offset != used.offset;
  used = now;
  layer = object->layer;
  if (reshape) shape();
  for (b2Fixture* fixture = native->GetFixtureList(); fixture; fixture = fixture->GetNext()) {
    if (&colliderOf(*fixture) != this) continue;
    fixture->SetSensor(trigger || fixture->GetFilterData().groupIndex == kFilling);
    fixture->SetFriction(friction);
    fixture->SetRestitution(bounce);
    // Makes Box2D ask the contact filter again, which goes by the layer stored above.
    fixture->Refilter();
  }
  // A contact keeps the friction and bounce it mixed when it began, so existing ones have to mix
  // them again from the new values.
  for (b2ContactEdge* edge = native->GetContactList(); edge; edge = edge->next) {
    edge->contact->ResetFriction();
    edge->contact->ResetRestitution();
  }
  native->SetTransform(native->GetPosition(), native->GetAngle());  // looks for new contacts
  wakeAround(*native);
  if (owner) owner->reshaped = true;
}

static std::pair<glm::mat2, vec2> fromTo(const Object& object, const Object& body) {
  Stand stand(body);
  const mat4& m = object.world();
  if (&object == &body) return {stand.shape, {0, 0}};
  // The first two columns are the object's axes, which are directions, so only the origin in the
  // last has the body's position taken off.
  return {{stand.inside(vec2(m[0])), stand.inside(vec2(m[1]))}, stand.inside(vec2(m[3]) - stand.position)};
}

bool Collider::shifted() const {
  auto [turn, place] = fromTo(*object, owner ? *owner->object : *object);
  constexpr float kRounding = 1e-4f;
  vec2 a = glm::abs(turn[0] - usedTurn[0]), b = glm::abs(turn[1] - usedTurn[1]), c = glm::abs(place - usedPlace);
  // Compares with what was last built, not with the last step, so slow drift still adds up to a
  // rebuild while rounding causes none.
  return std::max({a.x, a.y, b.x, b.y, c.x, c.y}) > kRounding;
}

void Collider::shape() {
  static std::vector<b2Fixture*> old;
  old.clear();
  for (b2Fixture* fixture = native->GetFixtureList(); fixture; fixture = fixture->GetNext())
    if (&colliderOf(*fixture) == this) old.push_back(fixture);
  std::reverse(old.begin(), old.end());  // the oldest first, as they were built

  std::tie(usedTurn, usedPlace) = fromTo(*object, owner ? *owner->object : *object);
  Shapes shapes{*this, usedTurn, usedPlace, old};
  build(shapes);
  for (size_t i = shapes.taken; i < old.size(); ++i) native->DestroyFixture(old[i]);
  // A reused fixture still has its old bounds in the broad phase; setting the same transform
  // computes them afresh.
  if (shapes.taken) native->SetTransform(native->GetPosition(), native->GetAngle());  // looks for new contacts
  if (owner) owner->reshaped = true;
}

void Collider::follow(bool rescaled) {
  if (!native) return;
  if (rescaled && nearestBody(object) != owner) return detach();
  if (!owner) {
    Stand stand(*object);
    if (stand.position != glmOf(native->GetPosition()) || stand.angle() != native->GetAngle()) {
      // Woken at the old place and again at the new one, as different things may rest there.
      wakeAround(*native);  // what leant on it
      native->SetTransform(boxOf(stand.position), stand.angle());
      wakeAround(*native);
    }
  } else if (owner->object == object && !rescaled) {
    // A collider on the body's own object can't shift against it unless the scale changes.
    return;
  }
  if (!shifted()) return;
  shape();
  wakeAround(*native);
}

// --- shapes ------------------------------------------------------------------------------------------------------------------------------
void CircleCollider::build(Shapes& shapes) {
  usedRadius = radius;
  b2CircleShape shape;
  shape.m_p = boxOf(shapes({0, 0}));
  // With radius 0.5 and axes of length 2 and 3 this gives 1.5.
  shape.m_radius = radius * std::max(glm::length(shapes.turn[0]), glm::length(shapes.turn[1]));
  if (shape.m_radius * 2 >= kSmallest && within(glmOf(shape.m_p) + shape.m_radius)) shapes.add(shape);
}

void BoxCollider::build(Shapes& shapes) {
  usedSize = size;
  usedAngle = angle;
  vec2 half = size / 2.0f, x = half.x * vec2(std::cos(radians(angle)), std::sin(radians(angle)));
  vec2 y = half.y * vec2(-std::sin(radians(angle)), std::cos(radians(angle)));
  vec2 corners[] = {shapes(-x - y), shapes(x - y), shapes(x + y), shapes(y - x)};
  shapes.addPolygon(corners);
}

void PolygonCollider::build(Shapes& shapes) {
  usedPoints = points;
  std::vector<std::vector<vec2>> pieces = convexPieces(points);
  if (pieces.empty() && !points.empty()) logError("the outline of " + object->path() + " crosses itself or has no area");
  for (std::vector<vec2>& piece : pieces) {
    // Cut before they are transformed; scaling, turning and mirroring keep a convex piece convex.
    for (vec2& p : piece) p = shapes(p);
    shapes.addPolygon(piece);
  }
}

bool EdgeCollider::changed() const {
  if (closed != usedClosed || filled != usedFilled || points.size() != usedPoints.size()) return true;
  // Compares bytes: 0 and -0 differ, which costs one rebuild, while a NaN equals itself and
  // doesn't cause one each step.
  return std::memcmp(points.data(), usedPoints.data(), points.size() * sizeof(vec2)) != 0;  // many, and asked each step
}
void EdgeCollider::build(Shapes& shapes) {
  usedPoints = points;
  usedClosed = closed;
  usedFilled = filled;
  std::vector<b2Vec2> line;
  // Points out of range or too close to the last kept one are skipped, and the line runs straight
  // on to the next.
  for (vec2 point : points)
    if (vec2 p = shapes(point); within(p) && (line.empty() || glm::distance(p, glmOf(line.back())) > b2_linearSlop * 2))
      line.push_back(boxOf(p));
  if (closed && line.size() > 1 && b2Distance(line.front(), line.back()) <= b2_linearSlop * 2) line.pop_back();
  // Mirroring swaps the sides of the line, so the order is turned round to keep the ground on the
  // same side.
  if (shapes.mirrored()) std::reverse(line.begin(), line.end());
  size_t count = line.size();
  if (count < (closed ? 3 : 2)) return;

  if (!filled) {
    // Four points give three edges when open, and four when closed, the last one wrapping to the
    // first point.
    for (size_t i = 0; i + !closed < count; ++i) {
      b2EdgeShape edge;
      edge.SetTwoSided(line[i], line[(i + 1) % count]);
      shapes.add(edge);
    }
    return;
  }

  if (closed) {
    std::vector<vec2> outline;
    for (b2Vec2 p : line) outline.push_back(glmOf(p));
    for (const std::vector<vec2>& piece : convexPieces(outline)) shapes.addPolygon(piece, true);
  } else {
    vec2 down = -glm::normalize(shapes.turn[1]);
    float bottom = -INFINITY;
    for (b2Vec2 p : line) bottom = std::max(bottom, glm::dot(glmOf(p), down));
    constexpr float kDepth = 50;
    // Drops a point to a common floor, 50 under the lowest point of the line. With down as (0, -1)
    // and the lowest point at y = -2, bottom is 2, and (3, 1) moves by 53 to (3, -52).
    auto below = [&](vec2 p) { return p + down * (bottom + kDepth - glm::dot(p, down)); };
    // In as few convex pieces as it can be: all that moves near the ground is compared with them.
    auto way = [&](size_t i) { return line[i + 1] - line[i]; };
    // True for a segment that goes straight up or down or runs backwards: it has no ground of its
    // own below it.
    auto overhangs = [&](size_t i) { return way(i).x * -down.y + way(i).y * down.x <= 0; };
    // A left turn would make a dent in the piece, so a new one starts there. From (0, 0) over (1,
    // 0) to (2, 1) the cross product is 1, a cut; nearly straight bends pass.
    auto bendsUp = [&](size_t i) { return b2Cross(way(i - 1), way(i)) > 0.001f * b2Distance(line[i - 1], line[i + 1]); };
    for (size_t i = 0; i + 1 < count; ++i) {
      if (overhangs(i)) continue;
      std::vector<vec2> piece{glmOf(line[i]), glmOf(line[i + 1])};
      // Stops at six surface points, as the two floor corners bring the piece to Box2D's limit of
      // eight. The index moves along, so the next piece starts at the point where this one ends.
      while (i + 2 < count && piece.size() + 2 < b2_maxPolygonVertices && !overhangs(i + 1) && !bendsUp(i + 1))
        piece.push_back(glmOf(line[++i + 1]));
      piece.insert(piece.end(), {below(piece.back()), below(piece.front())});
      shapes.addPolygon(piece, true);
    }
  }
  // Box2D has the open side to the right of the way.
  std::reverse(line.begin(), line.end());
  // The line is reversed by now, so its start is continued by after and its end by before. Where
  // these are unset the neighbour lies straight on: a start of (10, 0), (9, 0) gets (11, 0).
  b2ChainShape chain;
  if (closed)
    chain.CreateLoop(line.data(), int(count));
  else
    chain.CreateChain(line.data(), int(count), after ? boxOf(shapes(*after)) : 2 * line[0] - line[1],
                      before ? boxOf(shapes(*before)) : 2 * line[count - 1] - line[count - 2]);
  shapes.add(chain);
}

// --- questions ---------------------------------------------------------------------------------------------------------------------------
Body* Collider::body() const { return native ? owner : nearestBody(object); }

template <class Call>
static void eachShape(const Collider& collider, Call call) {
  settle();
  // Without shapes the call is never made, and the callers return what they started with.
  if (!collider.native) return;
  for (b2Fixture* f = collider.native->GetFixtureList(); f; f = f->GetNext())
    if (&colliderOf(*f) == &collider)
      for (int child = 0; child < f->GetShape()->GetChildCount(); ++child) call(*f->GetShape(), child, collider.native->GetTransform());
}

vec2 Collider::closestPoint(vec2 point) const {
  vec2 best = object->position();
  float nearest = INFINITY;
  eachShape(*this, [&](const b2Shape& shape, int child, const b2Transform& place) {
    b2Vec2 at = boxOf(point);
    b2DistanceInput input;
    input.proxyA.Set(&shape, child);
    input.proxyB.Set(&at, 1, 0);
    input.transformA = place;
    input.transformB.SetIdentity();
    // Measures to the bare core, leaving out the thin skin Box2D puts around polygons; a circle's
    // core is its centre, so its radius is taken off below.
    input.useRadii = false;
    b2SimplexCache cache;
    cache.count = 0;
    b2DistanceOutput found;
    b2Distance(&found, &cache, &input);
    float radius = shape.GetType() == b2Shape::e_circle ? shape.m_radius : 0;
    float distance = std::max(found.distance - radius, 0.0f);
    if (distance >= nearest) return;
    nearest = distance;
    vec2 core = glmOf(found.pointA);
    // For a circle of radius 1 at the origin and the point (3, 0), the core is (0, 0) and the
    // factor 1/3, which gives (1, 0). A distance of zero takes the other branch, so nothing is
    // divided by zero.
    best = distance == 0 ? point : core + (point - core) * (radius / found.distance);
  });
  return best;
}

bool Collider::contains(vec2 point) const {
  bool inside = false;
  // Box2D's lines contain no point, so filled ground answers through its filling and a thin line
  // says no.
  eachShape(*this, [&](const b2Shape& shape, int, const b2Transform& place) { inside |= shape.TestPoint(place, boxOf(point)); });
  return inside;
}

Box Collider::box() const {
  vec2 at = object->position();
  Box all{at, at};
  bool any = false;
  eachShape(*this, [&](const b2Shape& shape, int child, const b2Transform& place) {
    b2AABB one;
    shape.ComputeAABB(&one, place, child);
    Box found{glmOf(one.lowerBound), glmOf(one.upperBound)};
    // The first box replaces the starting one, because the object's position may lie outside its
    // shapes.
    all = any ? Box{glm::min(all.min, found.min), glm::max(all.max, found.max)} : found;
    any = true;
  });
  return all;
}
