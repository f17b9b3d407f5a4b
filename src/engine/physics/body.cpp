#include "engine/physics/body.h"

#include <box2d/box2d.h>

#include "engine/core/time.h"
#include "engine/physics/physics.h"
#include "engine/physics/simulation.h"

ENUM(BodyKind, Dynamic, Kinematic, Static)
COMPONENT(Body, Component, kind, mass, gravityScale, drag, angularDrag, freezeX, freezeRotation, freeze, simulated)

constexpr float kLightest = 1e-4f;

static b2BodyType nativeKind(BodyKind kind) {
  return kind == BodyKind::Dynamic ? b2_dynamicBody : kind == BodyKind::Kinematic ? b2_kinematicBody : b2_staticBody;
}

// --- life --------------------------------------------------------------------------------------------------------------------------------
void Body::join() {
  Simulation& all = simulation();
  Stand stand(*object);
  b2BodyDef def;
  def.type = nativeKind(kind);
  def.position = boxOf(lastPosition = stand.position);
  def.angle = lastAngle = stand.angle();
  def.linearVelocity = boxOf(std::exchange(firstVelocity, {0, 0}));
  def.angularVelocity = std::exchange(firstSpin, 0.0f);
  def.gravityScale = gravityScale;
  def.linearDamping = drag;
  def.angularDamping = angularDrag;
  def.fixedRotation = freezeRotation;
  def.userData.pointer = reinterpret_cast<uintptr_t>(this);
  native = all.ready().CreateBody(&def);
  used = BodySettings{kind, mass, gravityScale, drag, angularDrag, false, freezeRotation};
  reshaped = true;
  all.bodies.push_back(this);
  all.unsorted = true;
  all.placed.push_back(this);

  // What was there before and belongs to it from now on.
  auto claim = [this](auto& self, Object& o) -> void {
    for (PhysicsPart* part = o.physics; part; part = part->next)
      if (part != this) part->follow(true);
    for (Object* child : o.children()) self(self, *child);
  };
  claim(claim, *object);
}

void Body::leave() {
  Simulation& all = simulation();
  for (b2JointEdge* edge = native->GetJointList(); edge;) {
    auto* joint = reinterpret_cast<Joint*>(edge->joint->GetUserData().pointer);
    edge = edge->next;
    if (joint) joint->undo();
  }
  while (colliders) colliders->detach();
  all.world->DestroyBody(native);
  native = nullptr;
  rail = nullptr;
  all.bodies.erase(std::find(all.bodies.rbegin(), all.bodies.rend(), this).base() - 1);
  all.unsorted = true;
  std::erase(all.placed, this);
}

// --- settings ----------------------------------------------------------------------------------------------------------------------------
void Body::refresh() {
  const BodySettings& now = *this;
  if (now == used) {
    if (reshaped) weigh();
    return;
  }
  BodySettings old = std::exchange(used, now);
  land();
  if (kind != old.kind) native->SetType(nativeKind(kind));
  native->SetGravityScale(freeze ? 0 : gravityScale);
  native->SetLinearDamping(drag);
  native->SetAngularDamping(angularDrag);
  native->SetFixedRotation(freezeRotation);
  if (freeze) {
    native->SetLinearVelocity({0, 0});
    native->SetAngularVelocity(0);
  }
  if (simulated != old.simulated) native->SetEnabled(simulated);
  if (freezeX != old.freezeX) keepX();
  weigh();
  native->SetTransform(native->GetPosition(), native->GetAngle());  // looks for new contacts
  wake();
}

static float halfThickness(const b2Shape& shape) {
  if (shape.GetType() != b2Shape::e_polygon) return shape.m_radius;
  auto& polygon = static_cast<const b2PolygonShape&>(shape);
  float least = INFINITY;
  for (int side = 0; side < polygon.m_count; ++side) {
    float depth = 0;
    for (int i = 0; i < polygon.m_count; ++i)
      depth = std::max(depth, b2Dot(polygon.m_normals[side], polygon.m_vertices[side] - polygon.m_vertices[i]));
    least = std::min(least, depth / 2);
  }
  return least;
}

void Body::weigh() {
  reshaped = false;
  thin = INFINITY;
  if (kind != BodyKind::Dynamic) return;
  b2MassData sum{0, {0, 0}, 0};
  for (bool triggers : {false, true}) {
    if (sum.mass > 0) break;  // triggers weigh only where there is nothing else
    for (b2Fixture* f = native->GetFixtureList(); f; f = f->GetNext()) {
      if (f->IsSensor() != triggers || f->GetFilterData().groupIndex == kFilling) continue;
      if (!triggers) thin = std::min(thin, halfThickness(*f->GetShape()));
      b2MassData one;
      f->GetShape()->ComputeMass(&one, 1);
      sum.mass += one.mass;
      sum.center += one.mass * one.center;
      sum.I += one.I;
    }
  }
  // One that is frozen is too heavy to be moved, rather than static: it can still be touched by what is static.
  constexpr float kFrozen = 1e9f;
  float weight = freeze ? kFrozen : std::max(mass, kLightest);
  if (sum.mass > 0) {
    sum.center *= 1 / sum.mass;
    float least = sum.center.LengthSquared() * 1.00001f + 1e-5f;  // far from the object, rounding could leave less than nothing
    sum.I = weight * std::max(sum.I / sum.mass, least);
  } else {
    sum.I = weight / 8;  // a disc one unit wide
  }
  sum.mass = weight;
  // A light one on a long arm would swing ever wilder: joints take small steps for granted.
  for (b2JointEdge* edge = native->GetJointList(); edge; edge = edge->next) {
    constexpr float kLeast = 0.2f;  // a rod that reaches to the joint has a third
    b2Vec2 anchor = edge->joint->GetBodyA() == native ? edge->joint->GetAnchorA() : edge->joint->GetAnchorB();
    float arm = (native->GetLocalPoint(anchor) - sum.center).LengthSquared();
    sum.I = std::max(sum.I, weight * (sum.center.LengthSquared() + kLeast * arm));
  }
  native->SetMassData(&sum);
}

// A wheel joint along an upright axis, without a spring: it may turn and rise, but not leave the line.
void Body::keepX() {
  if (rail) simulation().world->DestroyJoint(rail);
  rail = nullptr;
  if (!freezeX) return;
  b2WheelJointDef def;
  def.bodyA = simulation().ground;
  def.bodyB = native;
  def.localAnchorA = native->GetPosition();
  def.localAxisA = {0, 1};
  def.collideConnected = true;
  rail = simulation().world->CreateJoint(&def);
  native->SetLinearVelocity({0, native->GetLinearVelocity().y});
}

// --- steps -------------------------------------------------------------------------------------------------------------------------------
bool Body::mayPassGround() const {
  if (kind != BodyKind::Dynamic || thin == INFINITY) return false;
  constexpr float kFalls = 0.1f, kFlies = 0.24f;  // in one step: what is slower sinks in so little that it doesn't show
  vec2 way = kStepTime * (glmOf(native->GetLinearVelocity()) + pushed + vec2(0, kStepTime * kGravity * gravityScale));
  return std::abs(way.y) > std::min(kFalls, thin) || std::abs(way.x) > std::min(kFlies, thin);
}

// Most shots need no more than this; Box2D would take longer over one than over a wheel.
void Body::fly(float seconds) {
  pushed = {0, 0};
  b2Vec2 speed = native->GetLinearVelocity();
  bool moves = speed.x != 0 || speed.y != 0;
  if (!flying) {
    flying = moves && !colliders && kind == BodyKind::Dynamic && simulated && !native->GetJointList();
    if (flying) native->SetEnabled(false);
    return;
  }
  if (!moves) return land();
  speed = 1 / (1 + seconds * drag) * (speed + b2Vec2(0, seconds * kGravity * gravityScale));
  float spin = native->GetAngularVelocity() / (1 + seconds * angularDrag), way = seconds * speed.Length();
  if (way > b2_maxTranslation) speed *= b2_maxTranslation / way;
  native->SetLinearVelocity(speed);
  native->SetAngularVelocity(spin);
  native->SetTransform(native->GetPosition() + seconds * speed, native->GetAngle() + seconds * spin);
}
void Body::land() {
  if (std::exchange(flying, false)) native->SetEnabled(simulated);
}

// --- places ------------------------------------------------------------------------------------------------------------------------------
void Body::place() {
  Stand stand(*object);
  constexpr float kRounding = 1e-5f;
  const b2Transform& now = native->GetTransform();
  vec2 way = glm::abs(stand.position - glmOf(now.p)), turn = glm::abs(stand.up - vec2(-now.q.s, now.q.c));
  float slack = kRounding * (1 + std::abs(stand.position.x) + std::abs(stand.position.y)) / 8;
  if (std::max(way.x, way.y) <= slack && std::max(turn.x, turn.y) <= kRounding) return;
  float angle = nearAngle(stand.angle(), native->GetAngle());
  if (kind == BodyKind::Static) wakeAround(*native);  // what leant on it
  native->SetTransform(boxOf(stand.position), angle);
  lastPosition = stand.position;
  lastAngle = angle;
  if (kind == BodyKind::Static)
    wakeAround(*native);
  else
    native->SetAwake(true);
  if (rail) keepX();
  if (kind == BodyKind::Dynamic) simulation().placed.push_back(this);
}

void Body::follow(bool rescaled) {
  simulation().unsorted |= rescaled;
  place();
}

bool Body::moved() const { return native->GetAngle() != lastAngle || glmOf(native->GetPosition()) != lastPosition; }

// Joints that pull against each other may throw a body much farther than anything can move. Soon it would be nowhere.
void Body::holdBack() {
  constexpr float kFarthest = b2_maxTranslation * 1.01f, kMostTurned = b2_maxRotation * 1.01f;
  vec2 way = glmOf(native->GetPosition()) - lastPosition;
  float length = glm::length(way), turned = native->GetAngle() - lastAngle;
  if (length <= kFarthest && std::abs(turned) <= kMostTurned) return;
  way *= std::min(1.0f, kFarthest / length);
  native->SetTransform(boxOf(lastPosition + way), lastAngle + std::clamp(turned, -kMostTurned, kMostTurned));
}

void Body::write() {
  bool moves = moved();
  carried = above && above->carried;
  if (!carried && !moves) return;
  const b2Transform& now = native->GetTransform();
  vec2 position = glmOf(now.p);
  float angle = native->GetAngle();
  if (kind != BodyKind::Dynamic && carried) {  // goes along, and its own way besides
    if (position != lastPosition) object->setPosition(object->position() + position - lastPosition);
    if (angle != lastAngle) object->setAngle(object->angle() + degrees(angle - lastAngle));
    place();
    return;
  }
  object->setPlace(position, vec2(-now.q.s, now.q.c));
  lastPosition = position;
  lastAngle = angle;
  carried = true;
}

// --- velocity and forces -----------------------------------------------------------------------------------------------------------------
vec2 Body::velocity() const { return native ? glmOf(native->GetLinearVelocity()) : firstVelocity; }
float Body::angularVelocity() const { return degrees(native ? native->GetAngularVelocity() : firstSpin); }
void Body::setVelocity(vec2 v) {
  if (!native)
    firstVelocity = v;
  else if (loose())
    native->SetLinearVelocity({freezeX ? 0 : v.x, v.y});
}
void Body::setAngularVelocity(float speed) {
  if (!native)
    firstSpin = radians(speed);
  else if (loose() && !freezeRotation)
    native->SetAngularVelocity(radians(speed));
}

// Whether anything can move it, by the fields as they are now: code often sets it free and pushes it in one go.
bool Body::loose() {
  if (native) refresh();
  return native && !freeze;
}
void Body::addForce(vec2 force) {
  if (!loose()) return;
  native->ApplyForceToCenter(boxOf(force), true);
  push(force);
}
void Body::addForceAt(vec2 force, vec2 point) {
  settle();  // its centre of mass hangs on its colliders
  if (!loose()) return;
  native->ApplyForce(boxOf(force), boxOf(point), true);
  push(force);
}
void Body::push(vec2 force) {
  pushed += force * (kStepTime / std::max(mass, kLightest));
  land();
}
void Body::addTorque(float torque) {
  if (!loose()) return;
  native->ApplyTorque(torque, true);
  land();
}
void Body::addImpulse(vec2 impulse) {
  if (kind == BodyKind::Dynamic) setVelocity(velocity() + impulse / std::max(mass, kLightest));
}

bool Body::awake() const { return native && native->IsAwake(); }
void Body::wake() {
  if (native) native->SetAwake(true);
}
