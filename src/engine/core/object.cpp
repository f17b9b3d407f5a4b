/*
 * Keeps the tree of objects, their places, their components and the registry of component kinds.
 * Places are stored relative to the parent; the world matrix is worked out on demand and cached
 * until touch marks it stale, together with those below. A setter therefore changes the local
 * values and then calls touch, and within a physics step beforeMove saves the old place first. An
 * object owns its components and children and deletes them with itself.
 */
#include "engine/core/object.h"

#include <glm/gtc/quaternion.hpp>

#include "engine/core/log.h"
#include "engine/core/template.h"
#include "engine/core/time.h"
#include "engine/core/world.h"

// The area of an object that is scaled to nothing, but for rounding: all places in it are one.
constexpr float kNothing = 1e-10f;

// Flat things that were scaled to nothing and grew again may have no depth left. That changes nothing for them.
static mat4 withDepth(mat4 m) {
  // A scale of (2, 2, 0) has a zero third column and determinant 0; with depth 1 it is 4, and the
  // matrix can be inverted.
  if (m[2] == vec4(0)) m[2].z = 1;
  return m;
}

Object::Object(std::string name) : name(std::move(name)) {}
Object::~Object() {
  for (Component* c : components_) delete c;
  for (Object* child : children_) delete child;
}

// --- tree --------------------------------------------------------------------------------------------------------------------------------
// Both the file to look into and the object itself: cells of lists, for one, all have a number for a name.
[[noreturn]] static void throwMissing(const Object& in, const std::string& what) {
  std::string way;
  const Object* top = &in;
  // Climbs to the nearest object made from a template and collects the names on the way: a
  // "barrel" below "gun" gives "gun.barrel" behind the file's name.
  for (; top && !top->madeFrom; top = top->parent()) way = "." + top->name + way;
  std::string file = top ? std::string(top->madeFrom) + ".json" + (way.empty() ? "" : ": " + way.substr(1)) : "the object";
  throw std::runtime_error(file + " has no " + what + " (" + in.path() + ")");
}
void throwMissing(const Object* in, std::string_view function) {
  // Cuts the type out of a function signature: "[with T = Body; From = Object]" gives "Body".
  std::string_view part = function.substr(function.find("T = ") + 4);
  std::string type(part.substr(0, part.find_first_of(";]")));
  in ? throwMissing(*in, type) : throw std::runtime_error("there is no " + type);
}
Object* Object::child(std::string_view path) const {
  // Goes down step by step only when the whole path fails, so that the error comes from the object
  // where the path breaks off and can suggest one of its children.
  if (Object* found = findChild(path)) return found;
  size_t slash = path.find('/');
  if (Object* next = slash == path.npos ? nullptr : findChild(path.substr(0, slash))) return next->child(path.substr(slash + 1));
  std::string name(path.substr(0, slash));
  std::vector<std::string> names;
  for (Object* child : children_) names.push_back(child->name);
  throwMissing(*this, "\"" + name + "\"" + closestName(name, names));
}
Object* Object::findChild(std::string_view path) const {
  const Object* at = this;
  while (at && !path.empty()) {
    std::string_view step = path.substr(0, path.find('/'));
    // The + 1 removes the slash as well; the last step has none, hence the min.
    path.remove_prefix(std::min(path.size(), step.size() + 1));
    if (step == "..") {
      at = at->parent_;
      continue;
    }
    auto found = std::find_if(at->children_.begin(), at->children_.end(), [&](Object* o) { return o->name == step; });
    at = found == at->children_.end() ? nullptr : *found;
  }
  return const_cast<Object*>(at);
}

void Object::setParent(Object* parent, bool keepPlace) {
  if (parent == parent_ || destroyed_) return;
  if (parent && parent->destroyed_) return destroy(*this);
  // Checked before anything changes, so a throw leaves the tree as it was. isBelow doesn't count
  // the object itself, which is why that case is asked separately.
  if (parent && (parent == this || parent->isBelow(*this))) throw std::logic_error("an object can't hang below itself: " + path());
  // Must be taken before parent_ changes: a stale matrix would be worked out from the new parent.
  mat4 place = withDepth(world());
  if (parent_) std::erase(parent_->children_, this);
  if (inWorld_ && !parent_) ::world().reroot(*this, false);
  parent_ = parent;
  if (parent_)
    parent_->children_.push_back(this);
  else if (inWorld_)
    ::world().reroot(*this, true);

  // A parent scaled to nothing has no usable inverse, so the object goes to its origin and keeps
  // its own scale and rotation.
  if (keepPlace && parent && parent->vanished()) {
    position_ = {0, 0, 0};
  } else if (keepPlace) {
    mat4 local = parent ? glm::inverse(withDepth(parent->world())) * place : place;
    position_ = vec3(local[3]);
    // Lengths lose the sign, so a mirror is put on x. A local scale of (1, -2, 1) has determinant
    // -2 and becomes (-1, 2, 1) with a half turn about z, which is the same matrix.
    float mirror = glm::determinant(glm::mat3(local)) < 0 ? -1.0f : 1.0f;
    scale_ = {glm::length(vec3(local[0])) * mirror, glm::length(vec3(local[1])), glm::length(vec3(local[2]))};
    // With a zero in the scale the axes can't be divided by it; the old rotation stays.
    if (scale_.x != 0 && scale_.y != 0 && scale_.z != 0)
      rotation_ =
          glm::normalize(glm::quat_cast(glm::mat3(vec3(local[0]) / scale_.x, vec3(local[1]) / scale_.y, vec3(local[2]) / scale_.z)));
  }
  // What was remembered is relative to the old parent.
  before.step = 0;
  stale_ = false;
  touch(true);
  bool lives = parent ? parent->inWorld_ : inWorld_;
  if (lives && !inWorld_)
    ::world().enter(*this);
  else
    ::world().refreshActivity(*this);
}

int Object::sibling() const {
  const auto& list = parent_ ? parent_->children_ : ::world().roots();
  return int(std::find(list.begin(), list.end(), this) - list.begin());
}
void Object::setSibling(int index) {
  auto& list = parent_ ? parent_->children_ : ::world().roots_;
  auto at = std::find(list.begin(), list.end(), this);
  if (at == list.end()) return;
  list.erase(at);
  // The size is taken after the erase, so an index beyond the end puts the object last.
  list.insert(list.begin() + std::clamp(index, 0, int(list.size())), this);
}
bool Object::isBelow(const Object& other) const {
  for (const Object* o = parent_; o; o = o->parent_)
    if (o == &other) return true;
  return false;
}
std::string Object::path() const { return (parent_ ? parent_->path() + "/" : "") + name; }

void Object::setActive(bool active) {
  if (active_ == active) return;
  active_ = active;
  ::world().refreshActivity(*this);
}

// --- place -------------------------------------------------------------------------------------------------------------------------------
// Remembers where a physics step found the object, so that frames between two steps can be drawn in between.
void Object::beforeMove() {
  // Only the first move of a step saves the place; a later one would replace it with one from
  // halfway. An object born in this step has no earlier place.
  if (!::world().inStep() || before.step == clocks().steps || bornInStep == clocks().steps) return;
  before = {position_, scale_, rotation_, clocks().steps};
}

// world() refreshes the parents as well, so nothing below a stale object is fresh, and a plain
// move can stop there. A change of scale goes on to the bottom, because each object with physics
// must get its `scaled` mark.
void Object::touch(bool rescaled) {
  if (stale_ && !rescaled) return;  // then all below are stale too, and reported
  stale_ = true;
  if (physics) {
    scaled |= rescaled;
    // Keeps an object that moves repeatedly from being listed again.
    if (!reported) {
      reported = true;
      ::world().movedObjects.push_back(this);
    }
  }
  for (Object* child : children_) child->touch(rescaled);
}

void Object::setLocalPosition(vec3 p) {
  beforeMove();
  position_ = p;
  // Outside a step the remembered place moves along, so the object jumps instead of being drawn on
  // its way. The other setters do the same.
  if (!::world().inStep()) before.position = p;
  touch();
}
void Object::setLocalRotation(quat q) {
  beforeMove();
  rotation_ = q;
  if (!::world().inStep()) before.rotation = q;
  touch();
}
void Object::setScale(vec3 s) {
  // Spares the walk through everything below that touch(true) makes.
  if (s == scale_) return;
  beforeMove();
  scale_ = s;
  if (!::world().inStep()) before.scale = s;
  touch(true);
}
void Object::setLocalAngle(float angle) {
  // A quaternion holds half the angle: 90 degrees gives w = z = 0.707.
  float half = radians(angle) / 2;
  setLocalRotation(quat(std::cos(half), 0, 0, std::sin(half)));
}
void Object::setLocalTurn(vec3 turn) {
  // The turn about x is applied first, then y, then z.
  setLocalRotation(glm::angleAxis(radians(turn.z), vec3(0, 0, 1)) * glm::angleAxis(radians(turn.y), vec3(0, 1, 0)) *
                   glm::angleAxis(radians(turn.x), vec3(1, 0, 0)));
}
// Holds for turns about z alone. It can exceed 180: an angle of 270 is stored as w = -0.707, z =
// 0.707 and comes back as 270.
float Object::localAngle() const { return degrees(2 * std::atan2(rotation_.z, rotation_.w)); }

mat4 placeMatrix(const vec3& p, const quat& q, const vec3& s) {
  mat4 m;
  if (q.x == 0 && q.y == 0) {  // flat: most objects
    // Cosine and sine of the whole angle, from those of its half. For a quarter turn w = z =
    // 0.707, so c = 0 and n = 1. This needs a quaternion of length 1.
    float c = q.w * q.w - q.z * q.z, n = 2 * q.w * q.z;
    m[0] = vec4(c * s.x, n * s.x, 0, 0);
    m[1] = vec4(-n * s.y, c * s.y, 0, 0);
    m[2] = vec4(0, 0, s.z, 0);
  } else {
    glm::mat3 r = glm::mat3_cast(q);
    m[0] = vec4(r[0] * s.x, 0);
    m[1] = vec4(r[1] * s.y, 0);
    m[2] = vec4(r[2] * s.z, 0);
  }
  m[3] = vec4(p, 1);
  return m;
}

const mat4& Object::world() const {
  if (!stale_) return world_;
  stale_ = false;
  world_ = placeMatrix(position_, rotation_, scale_);
  if (parent_) world_ = parent_->world() * world_;
  return world_;
}
// Depth is filled in first, so a scale of (1, 1, 0) doesn't count as vanished.
bool Object::vanished() const { return std::abs(glm::determinant(withDepth(world()))) < kNothing; }
static float angleOf(vec2 up) { return degrees(std::atan2(-up.x, up.y)); }  // the up axis keeps its sense when x is mirrored
float Object::angle() const { return angleOf(vec2(world()[1])); }
vec2 Object::worldScale() const {
  const mat4& m = world();
  // A negative cross product of the two axes means mirrored; as in setParent, x carries the sign.
  float mirror = m[0].x * m[1].y - m[0].y * m[1].x < 0 ? -1.0f : 1.0f;
  return {mirror * glm::length(vec2(m[0])), glm::length(vec2(m[1]))};
}
vec2 Object::right() const { return glm::normalize(vec2(world()[0])); }
vec2 Object::up() const { return glm::normalize(vec2(world()[1])); }

void Object::setPosition(vec2 p) { setPosition(vec3(p, position3().z)); }
void Object::setPosition(vec3 p) { setLocalPosition(parent_ ? parent_->toLocal3(p) : p); }
void Object::setAngle(float angle) {
  if (!parent_) return setLocalAngle(angle);
  const mat4& m = parent_->world();
  vec2 up(-std::sin(radians(angle)), std::cos(radians(angle)));
  // The determinant of the parent's flat part, used to bring the up axis into the parent's space.
  // Its size doesn't matter to angleOf, but its sign does: under a mirrored parent it is negative
  // and turns the axis round. Near 0 there is no inverse, and the angle stays.
  float size = m[0].x * m[1].y - m[1].x * m[0].y;
  if (std::abs(size) < kNothing) return;
  setLocalAngle(angleOf(vec2(m[1].y * up.x - m[1].x * up.y, m[0].x * up.y - m[0].y * up.x) / size));
}
void Object::setPlace(vec2 p, vec2 up) {
  vec3 at(p, position_.z);
  if (parent_) {
    const mat4& m = parent_->world();
    float size = m[0].x * m[1].y - m[1].x * m[0].y;
    if (std::abs(size) < kNothing) return;
    at = vec3((m[1].y * (p.x - m[3].x) - m[1].x * (p.y - m[3].y)) / size, (m[0].x * (p.y - m[3].y) - m[0].y * (p.x - m[3].x)) / size,
              position_.z);
    up = vec2(m[1].y * up.x - m[1].x * up.y, m[0].x * up.y - m[0].y * up.x) / size;
  }
  up = glm::normalize(up);
  // Finds the half angle's cosine and sine without trigonometry. Taking |up.y| keeps half at 0.707
  // or more, so the division is sound; when up points down, the two swap roles. up = (-1, 0) gives
  // 0.707 twice, a turn of 90 degrees; up = (0, -1) gives w = 0, z = 1, a turn of 180.
  float half = std::sqrt((1 + std::abs(up.y)) / 2), other = std::abs(up.x) / (2 * half);
  float sense = up.x > 0 ? -1.0f : 1.0f;
  beforeMove();
  position_ = at;
  rotation_ = up.y >= 0 ? quat(half, 0, 0, other * sense) : quat(other, 0, 0, half * sense);
  if (!::world().inStep()) before.position = position_, before.rotation = rotation_;
  touch();
}
vec3 Object::toWorld3(vec3 p) const { return vec3(world() * vec4(p, 1)); }
vec3 Object::toLocal3(vec3 p) const {
  const mat4& m = world();
  // When x and y don't mix with z, a 2 by 2 inverse and one division for depth are enough. A depth
  // of 0 counts as 1, as in withDepth.
  bool flat = m[0].z == 0 && m[1].z == 0 && m[2].x == 0 && m[2].y == 0;
  float size = m[0].x * m[1].y - m[1].x * m[0].y, depth = m[2].z != 0 ? m[2].z : 1;
  if (flat && std::abs(size * depth) < kNothing) return {0, 0, 0};
  if (!flat) return vec3(glm::inverse(m) * vec4(p, 1));
  vec3 d = p - vec3(m[3]);
  return {(m[1].y * d.x - m[1].x * d.y) / size, (m[0].x * d.y - m[0].y * d.x) / size, d.z / depth};
}
vec2 Object::toWorld(vec2 p) const { return vec2(toWorld3(vec3(p, 0))); }
vec2 Object::toLocal(vec2 p) const { return vec2(toLocal3(vec3(p, position3().z))); }

// --- components --------------------------------------------------------------------------------------------------------------------------
Component& Object::add(const ComponentType& type) {
  if (!type.create) throw std::logic_error(type.name + " is abstract");
  Component* c = type.create();
  c->object = this;
  c->type = &type;
  components_.push_back(c);
  // On an object that is already awake the component is woken at once, so its object and type must
  // be set by now.
  if (awake_) ::world().wake(*c);
  return *c;
}

void Component::setEnabled(bool enabled) {
  if (enabled_ == enabled) return;
  enabled_ = enabled;
  // Before the component is created only the flag is kept.
  if (object && created_) world().setRunning(*this, enabled_ && object->activeInTree());
}

// --- kinds of component ------------------------------------------------------------------------------------------------------------------
namespace {
// Built on first use, so that it exists even when the initialiser of a global registers a
// component. A map keeps its entries in place, which the pointers to types held by components rely
// on.
auto& kinds() {
  static std::map<std::string, ComponentType, std::less<>> all;
  return all;
}
}  // namespace

int registerComponent(ComponentType type) {
  // Drops namespaces: "game::Body" becomes "Body". Two classes that differ only in namespace
  // therefore clash below.
  if (size_t colon = type.name.rfind(':'); colon != std::string::npos) type.name.erase(0, colon + 1);
  std::string name = type.name;
  type.number = int(kinds().size());
  if (!kinds().emplace(name, std::move(type)).second) {
    std::fprintf(stderr, "two component classes are named %s\n", name.c_str());
    std::abort();
  }
  return 0;
}
const ComponentType* componentType(std::string_view name) {
  auto found = kinds().find(name);
  return found == kinds().end() ? nullptr : &found->second;
}
const ComponentType& componentType(const std::type_info& cpp) {
  static std::unordered_map<std::string_view, const ComponentType*> byClass;
  const ComponentType*& known = byClass[cpp.name()];
  // A new slot is null, so the search runs on the first request for a class. If none fits, the
  // slot stays null and the next request searches and throws again.
  if (!known)
    for (auto& [name, type] : kinds())
      if (*type.cpp == cpp) known = &type;
  if (!known) throw std::logic_error(std::string("no COMPONENT line for ") + cpp.name());
  return *known;
}
size_t componentKinds() { return kinds().size(); }
std::vector<std::string> componentNames() {
  std::vector<std::string> names;
  for (auto& [name, type] : kinds()) names.push_back(name);
  return names;
}

// Runs once per type, and needs a live component because offsets are measured on it. The base is
// prepared first and its fields lead the list; it must be registered too, or componentType throws.
void ComponentType::prepare(Component& sample) const {
  if (ready) return;
  ready = true;
  if (*base != typeid(Component)) {
    const ComponentType& below = componentType(*base);
    below.prepare(sample);
    fields = below.fields;
  }
  fields.insert(fields.end(), ownFields.begin(), ownFields.end());
  for (const Field& field : fields) {
    size_t offset = static_cast<char*>(field.place(&sample)) - reinterpret_cast<char*>(&sample);
    const Type& type = field.type();
    if (type.hasRefs()) refs.emplace_back(offset, &type);
    size_t plain = type.plainSize();
    // Plain fields that touch become one block: 4 bytes at offset 16 and 4 at 20 make 8 at 16,
    // while a next field at 28 starts a new one. A null type marks such blocks.
    if (plain && !copies.empty() && !copies.back().type && copies.back().offset + copies.back().size == offset)
      copies.back().size += plain;
    else
      copies.push_back({offset, plain, plain ? nullptr : &type});
  }
}

// Goes through the list in order, and add appends, so of two that fit the one added earlier wins.
Component* firstComponent(Object& object, bool (*fits)(Component&)) {
  for (Component* c : object.components())
    if (fits(*c)) return c;
  return nullptr;
}
