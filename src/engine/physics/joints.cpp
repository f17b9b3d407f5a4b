/*
 * Ties two bodies together with a Box2D joint that can be dropped and made again at any step.
 * refresh() has make() find the two bodies and measure where they hold, the kind's build() creates
 * the native joint, and tune() then runs each step. The measured anchors and angle outlive the
 * native joint: after undo() alone the same pair is joined as before, while clearing placed has
 * them measured anew.
 */
#include "engine/physics/joints.h"

#include <box2d/box2d.h>

#include "engine/core/log.h"
#include "engine/core/template.h"
#include "engine/physics/collider.h"
#include "engine/physics/simulation.h"

COMPONENT(Joint, Component, connected, anchor)
COMPONENT(WheelJoint, Joint, frequency, damping, suspensionAngle, motor, motorSpeed, maxTorque)
NEEDS(WheelJoint, CircleCollider)
COMPONENT(HingeJoint, Joint, limited, lowest, highest, motor, motorSpeed, maxTorque)
COMPONENT(FixedJoint, Joint, frequency, damping)
COMPONENT(DistanceJoint, Joint, length, rope)

struct Joint::Ends {
  b2Vec2 anchorA, anchorB;
  float angle;  // of the second, as seen from the first
  glm::mat2 shape;

  template <class Def>
  Def def() const {
    Def def;
    def.localAnchorA = anchorA;
    def.localAnchorB = anchorB;
    return def;
  }
};

// --- life --------------------------------------------------------------------------------------------------------------------------------
void Joint::join() { simulation().joints.push_back(this); }
void Joint::leave() {
  undo();
  auto& all = simulation().joints;
  // Searched from the back. base() of a reverse iterator points one past the element, hence the -
  // 1; the joint must be in the list.
  all.erase(std::find(all.rbegin(), all.rend(), this).base() - 1);
}
void Joint::undo() {
  if (!native) return;
  simulation().world->DestroyJoint(std::exchange(native, nullptr));
  for (Body* end : {first.get(), second.get()})
    if (end) end->reshaped = true;
}

void Joint::refresh() {
  // Another partner needs anchors of its own, so placed is cleared along with the native joint.
  if (native && usedConnected != connected) {
    undo();
    placed = false;
  }
  if (!native) make();
  if (native) tune();
}

void Joint::make() {
  Body* own = nearestBody(object);
  if (!own) return;
  Body* other = connected ? connected.get() : nearestBody(own->object->parent());
  // A joint that was placed between two bodies and has lost the other one isn't tied to the world
  // instead.
  bool gone = (connected.anchor && !connected) || (placed && !toWorld && !other);
  if (gone || other == own || (other && !other->native)) return;  // it is free; or the other isn't active yet
  // The lower body in the tree becomes the second, whichever of the two carries the joint.
  if (other && other->object->isBelow(*own->object)) std::swap(own, other);
  if (first != other || second != own) placed = false;
  first = other;
  second = own;
  toWorld = !other;

  Stand standing(*second->object);
  Stand base = first ? Stand(*first->object) : standing;
  if (!first) base.position = {0, 0}, base.up = {0, 1}, base.shape = glm::mat2(1);
  firstShape = base.shape;
  secondShape = standing.shape;
  side = glm::determinant(firstShape) < 0 ? -1.0f : 1.0f;
  if (!placed) {
    if (glm::determinant(firstShape) == 0 || glm::determinant(secondShape) == 0) return;  // too small to have a place
    vec2 point = object->toWorld(anchor);
    // Kept with the scale divided out; build() gets it multiplied by the current scale. At a scale
    // of 2 a point 3 to the right is kept as 1.5, and at a scale of 4 it then holds at 6.
    firstAnchor = glm::inverse(firstShape) * base.inside(point - base.position);
    secondAnchor = glm::inverse(secondShape) * standing.inside(point - standing.position);
    angle = nearAngle(standing.angle() - base.angle(), 0) * side;
    usedConnected = connected;
    placed = true;
  }

  b2Body* a = first ? first->native : simulation().ground;
  b2Body* b = second->native;
  // The angle was kept without the sign of the mirroring, so the present side puts it back.
  // Box2D's angles aren't wrapped to one turn, so the bodies' present difference goes in too.
  float turns = nearAngle(angle * side, b->GetAngle() - a->GetAngle());
  native = build({boxOf(firstShape * firstAnchor), boxOf(secondShape * secondAnchor), turns, firstShape});
}

void Joint::follow(bool rescaled) {
  if (!native) return;
  if (toWorld) {  // held by the world: at its new place from now on
    undo();
    placed = false;
    return;
  }
  if (!rescaled) return;
  Body* own = nearestBody(object);
  Body* other = connected ? connected.get() : own ? nearestBody(own->object->parent()) : nullptr;
  bool same = (first == own && second == other) || (second == own && first == other);
  // Anchors are fixed in a native joint, so a new scale calls for another one. placed stays set,
  // so for the same pair make() scales the old anchors instead of measuring.
  if (!same || Stand(*first->object).shape != firstShape || Stand(*second->object).shape != secondShape) undo();
}

static b2Joint* create(b2JointDef& def, Joint* joint, const Ref<Body>& first, const Ref<Body>& second) {
  for (Body* end : {first.get(), second.get()})
    if (end) end->land(), end->reshaped = true;
  def.bodyA = first ? first->native : simulation().ground;
  def.bodyB = second->native;
  def.userData.pointer = reinterpret_cast<uintptr_t>(joint);
  return simulation().world->CreateJoint(&def);
}

float Joint::softMass() const {
  bool a = first && first->kind == BodyKind::Dynamic, b = second->kind == BodyKind::Dynamic;
  // Two masses on one spring swing like a single mass of this size: 2 and 6 give 12 / 8 = 1.5.
  if (a && b) return first->mass * second->mass / (first->mass + second->mass);
  return a ? first->mass : second->mass;
}

// --- kinds -------------------------------------------------------------------------------------------------------------------------------
b2Joint* WheelJoint::build(const Ends& ends) {
  auto def = ends.def<b2WheelJointDef>();
  vec2 axis = ends.shape * vec2(std::cos(radians(suspensionAngle)), std::sin(radians(suspensionAngle)));
  // A scale of zero can leave no direction, and normalizing that would divide by zero.
  def.localAxisA = glm::length(axis) > 0 ? boxOf(glm::normalize(axis)) : b2Vec2(0, 1);
  return create(def, this, first, second);
}
void WheelJoint::tune() {
  auto& joint = static_cast<b2WheelJoint&>(*native);
  // Stiffness is mass times the square of the swing's angular speed. At 10 swings a second that
  // speed is 62.8, so a mass of 1 gets about 3948, and 125.7 of damping at a ratio of 1.
  float speed = 2 * kPi * frequency, mass = softMass();
  joint.SetStiffness(mass * speed * speed);
  joint.SetDamping(2 * mass * damping * speed);
  joint.EnableMotor(motor);
  joint.SetMotorSpeed(radians(motorSpeed));
  joint.SetMaxMotorTorque(maxTorque);
}
float WheelJoint::speed() const { return native ? degrees(static_cast<b2WheelJoint*>(native)->GetJointAngularSpeed()) : 0; }

b2Joint* HingeJoint::build(const Ends& ends) {
  auto def = ends.def<b2RevoluteJointDef>();
  def.referenceAngle = ends.angle;
  return create(def, this, first, second);
}
void HingeJoint::tune() {
  auto& joint = static_cast<b2RevoluteJoint&>(*native);
  // Under a mirrored first body the limits change sign and places: -10 to 30 becomes -30 to 10.
  // The min and max below keep the order that Box2D asserts, even when lowest is above highest.
  float low = radians(side > 0 ? lowest : -highest), high = radians(side > 0 ? highest : -lowest);
  joint.SetLimits(std::min(low, high), std::max(low, high));
  joint.EnableLimit(limited);
  joint.EnableMotor(motor);
  joint.SetMotorSpeed(radians(motorSpeed) * side);
  joint.SetMaxMotorTorque(maxTorque);
}
float HingeJoint::turned() const { return native ? degrees(static_cast<b2RevoluteJoint*>(native)->GetJointAngle()) * side : 0; }

b2Joint* FixedJoint::build(const Ends& ends) {
  auto def = ends.def<b2WeldJointDef>();
  def.referenceAngle = ends.angle;
  return create(def, this, first, second);
}
void FixedJoint::tune() {
  auto& joint = static_cast<b2WeldJoint&>(*native);
  float stiffness = 0, resistance = 0;
  // Without a frequency both stay 0, which makes the weld rigid; otherwise Box2D derives them from
  // the bodies' rotational inertia.
  if (frequency > 0) b2AngularStiffness(stiffness, resistance, frequency, damping, native->GetBodyA(), native->GetBodyB());
  joint.SetStiffness(stiffness);
  joint.SetDamping(resistance);
}

b2Joint* DistanceJoint::build(const Ends& ends) {
  auto def = ends.def<b2DistanceJointDef>();
  b2Body* a = first ? first->native : simulation().ground;
  def.length = length > 0 ? length : b2Distance(a->GetWorldPoint(def.localAnchorA), second->native->GetWorldPoint(def.localAnchorB));
  def.length = std::max(def.length, b2_linearSlop);
  // A rod of length 3 has 3 as both ends of its range, a rope 0 to 3.
  def.maxLength = def.length;
  def.minLength = rope ? 0 : def.length;
  return create(def, this, first, second);
}
void DistanceJoint::tune() {}
