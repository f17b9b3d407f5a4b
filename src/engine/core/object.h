// Object and Component: a scene is a tree of objects, and what an object does is in its components.
// Objects have no behaviour of their own: a name, a tag, a layer, a place in the tree and a place in space.
#pragma once
#include "engine/core/basics.h"
#include "engine/core/ref.h"
#include "engine/core/type.h"

class Object;
class Component;
class Collider;
class PhysicsPart;
class Template;
struct ComponentType;
struct RoutineRun;
class Routine;
class Running;

// The component that a look-up found: used like a pointer, and none when there is none. But -> and * on none throw, and say which template
// lacks what: row.get<Label>()->text = "5".
template <class T>
class Found {
 public:
  Found(T* to, const Object& in) : to(to), in(&in) {}
  Found(std::nullptr_t) {}
  operator T*() const { return to; }
  T* operator->() const { return &**this; }
  T& operator*() const {
    if (!to) throwMissing(in, __PRETTY_FUNCTION__);
    return *to;
  }

 private:
  T* to = nullptr;
  const Object* in = nullptr;
};
[[noreturn]] void throwMissing(const Object* in, std::string_view function);  // its T

class Object final : public Trackable {
 public:
  explicit Object(std::string name = "");
  ~Object() override;

  std::string name;
  int layer = 0;
  bool keep = false;  // as a root it stays when another scene is loaded

  // --- tree: children are drawn in their order
  Object* parent() const { return parent_; }
  const std::vector<Object*>& children() const { return children_; }
  Object* child(std::string_view path) const;             // "Gun/FirePoint"; throws when it's missing, and says which template lacks it
  Object* findChild(std::string_view path) const;         // none when it's missing
  void setParent(Object* parent, bool keepPlace = true);  // keepPlace: where it is in the world, else its place in the parent
  int sibling() const;
  void setSibling(int index);
  void toFront() { setSibling(INT32_MAX); }  // drawn last
  bool isBelow(const Object& other) const;
  std::string path() const;  // for messages

  // --- activity: its own flag, and that of all its parents
  bool active() const { return active_; }
  bool activeInTree() const { return awake_; }
  void setActive(bool active);

  // --- place. Local: in the parent. 2D code uses x, y and the angle in degrees; a negative x scale mirrors.
  const vec3& localPosition() const { return position_; }
  const quat& localRotation() const { return rotation_; }
  const vec3& scale() const { return scale_; }
  float localAngle() const;
  void setLocalPosition(vec2 p) { setLocalPosition(vec3(p, position_.z)); }
  void setLocalPosition(vec3 p);
  void setLocalAngle(float degrees);
  void setLocalRotation(quat q);
  void setLocalTurn(vec3 degrees);  // about x, then y, then z
  void setScale(float s) { setScale(vec3(s)); }
  void setScale(vec2 s) { setScale(vec3(s, scale_.z)); }
  void setScale(vec3 s);

  // In the world.
  const mat4& world() const;
  vec2 position() const { return vec2(world()[3]); }
  vec3 position3() const { return vec3(world()[3]); }
  float angle() const;
  vec2 worldScale() const;  // x is negative when mirrored
  bool vanished() const;    // scaled to nothing: all places in it are one
  vec2 right() const;       // where the object's own x axis points; length 1
  vec2 up() const;
  void setPosition(vec2 p);
  void setPosition(vec3 p);
  void setAngle(float degrees);
  void setPlace(vec2 position, vec2 up);  // both at once; up: a direction
  vec2 toWorld(vec2 local) const;
  vec2 toLocal(vec2 world) const;
  vec3 toWorld3(vec3 local) const;
  vec3 toLocal3(vec3 world) const;

  // --- components
  const std::vector<Component*>& components() const { return components_; }
  template <class T>
  Found<T> get() const;  // on this object: a class or an interface
  template <class T>
  T* getInParents() const;  // on this object, or on the nearest one above
  template <class T>
  Found<T> getInChildren() const;  // on this object or below; the first in tree order, active or not
  template <class T>
  std::vector<T*> all() const;  // on this object and below
  template <class T>
  T& add();
  Component& add(const ComponentType& type);

 private:
  friend class World;
  friend class Copier;

  void touch(bool scaled = false);  // its world place changed, and so did that of all below
  void beforeMove();

  Object* parent_ = nullptr;
  std::vector<Object*> children_;
  std::vector<Component*> components_;
  vec3 position_{0, 0, 0}, scale_{1, 1, 1};
  quat rotation_{1, 0, 0, 0};
  mutable mat4 world_{1};
  mutable bool stale_ = false;  // world_ must be computed again
  bool active_ = true;
  bool awake_ = false;    // active, and so are all its parents
  bool inWorld_ = false;  // not a template
  bool destroyed_ = false;

 public:
  // For physics and drawing; game code has no use for these.
  struct Before {  // its place in the parent before the last physics step, for drawing between two steps
    vec3 position, scale;
    quat rotation;
    uint32_t step = 0;
  } before;
  PhysicsPart* physics = nullptr;  // its bodies, colliders and joints: the physics is told when its place changes
  bool reported = false;           // already on the physics' list
  bool scaled = false;             // since the physics last looked
  int hooks = 0;                   // that its components have had
  RoutineRun* routines = nullptr;
  uint32_t sleeps = 0;             // times it became inactive: delayed calls made before no longer count
  Object* copy = nullptr;          // while it is being copied
  const char* madeFrom = nullptr;  // the template whose root it is, for messages
  uint32_t bornInStep = 0;
};

class Component : public Trackable {
 public:
  ~Component() override = default;

  Object* object = nullptr;
  const ComponentType* type = nullptr;

  bool enabled() const { return enabled_; }
  void setEnabled(bool enabled);
  bool running() const { return running_; }  // enabled, and its object is active

  // Hooks, all optional. Override them in public; nobody needs to call the base's.
  virtual void onCreate() {}             // once, when the object is first active; at once inside instantiate
  virtual void onEnable() {}             // each time it becomes active
  virtual void onDisable() {}            // each time it becomes inactive, and on destruction
  virtual void onStart() {}              // once, before its first step or frame
  virtual void onStep(float) {}          // each physics step
  virtual void onFrame(float) {}         // each frame, with the game time that passed: 0 while the game is frozen
  virtual void onLateFrame(float) {}     // after delayed calls, tweens and waits
  virtual void onTouch(Collider&) {}     // a contact began, with the other's collider
  virtual void onTouching(Collider&) {}  // each step while it lasts
  virtual void onAppPause(bool) {}       // the app went to the background, or came back
  virtual void onDestroy() {}            // once

  template <class T>
  Found<T> get() const {
    return object->get<T>();
  }
  template <class T>
  T* getInParents() const {
    return object->getInParents<T>();
  }
  template <class T>
  Found<T> getInChildren() const {
    return object->getInChildren<T>();
  }

  // Runs a routine up to its first wait. It ends when this component's object becomes inactive or is destroyed; on an inactive one it
  // doesn't start.
  Running run(Routine routine);
  void stopRoutines();

  // Calls after so many seconds of game time, unless the object becomes inactive before. Several of one name may be pending.
  void later(const char* name, float seconds, std::function<void()> call);
  void cancel(const char* name);
  bool pending(const char* name) const;

 private:
  friend class World;
  friend class Copier;
  bool enabled_ = true;
  bool created_ = false, running_ = false, started_ = false, destroyed_ = false;
  uint64_t number_ = 0;  // order of creation

 public:
  RoutineRun* members = nullptr;  // running routines that are members of this component
};

struct ComponentType {
  enum Hook { Start = 1, Step = 2, Frame = 4, LateFrame = 8, Touch = 16, Touching = 32, AppPause = 64 };

  std::string name;
  const std::type_info* cpp;
  const std::type_info* base;
  std::vector<Field> ownFields;
  Component* (*create)();  // none for abstract classes
  int hooks;
  bool drawable;
  int number = 0;

  // Worked out when first needed.
  struct Copy {
    size_t offset, size;  // plain memory when type is none
    const Type* type;
  };
  mutable bool ready = false;
  mutable std::vector<Field> fields = {};  // with those of the base classes
  mutable std::vector<Copy> copies = {};
  mutable std::vector<std::pair<size_t, const Type*>> refs = {};
  void prepare(Component& sample) const;
};
const ComponentType* componentType(std::string_view name);
const ComponentType& componentType(const std::type_info&);
std::vector<std::string> componentNames();
size_t componentKinds();
int registerComponent(ComponentType);

class Drawable;
template <class Class, auto Member>
void* placeInComponent(void* owner) {
  return &(static_cast<Class*>(static_cast<Component*>(owner))->*Member);
}
template <class Class, class Base>
ComponentType describeComponent(const char* name, std::vector<Field> fields) {
  static_assert(std::is_base_of_v<Base, Class> && std::is_base_of_v<Component, Base>);
  ComponentType type{name, &typeid(Class), &typeid(Base), std::move(fields), nullptr, 0, std::is_base_of_v<Drawable, Class>};
  if constexpr (requires { typename Base::BaseWithoutFields; })
    type.base = &typeid(typename Base::BaseWithoutFields);  // files never name it
  if constexpr (!std::is_abstract_v<Class>) type.create = []() -> Component* { return new Class; };
#define HAS_HOOK(hook, ...) !std::is_same_v<decltype(&Class::hook), void (Component::*)(__VA_ARGS__)>
  type.hooks = (HAS_HOOK(onStart) ? ComponentType::Start : 0) | (HAS_HOOK(onStep, float) ? ComponentType::Step : 0) |
               (HAS_HOOK(onFrame, float) ? ComponentType::Frame : 0) | (HAS_HOOK(onLateFrame, float) ? ComponentType::LateFrame : 0) |
               (HAS_HOOK(onTouch, Collider&) ? ComponentType::Touch : 0) | (HAS_HOOK(onTouching, Collider&) ? ComponentType::Touching : 0) |
               (HAS_HOOK(onAppPause, bool) ? ComponentType::AppPause : 0);
#undef HAS_HOOK
  return type;
}
#define COMPONENT_FIELD(cls, f) Field{#f, &typeOf<decltype(cls::f)>, &placeInComponent<cls, &cls::f>},
// Once in the class's .cpp: the base, then the fields that files may set.
#define COMPONENT(cls, base, ...) \
  LIST_UNIQUE(component_) = registerComponent(describeComponent<cls, base>(#cls, {LIST_EACH(COMPONENT_FIELD, cls, __VA_ARGS__)}));

// --- look-ups ----------------------------------------------------------------------------------------------------------------------------
// What dynamic_cast gives, but many times as fast: where a T lies in a component is the same for all of its kind, and asked only once.
template <class T>
T* as(Component* c) {
  constexpr ptrdiff_t kUnknown = PTRDIFF_MIN, kNone = PTRDIFF_MAX;
  static auto& places = *new std::vector<ptrdiff_t>(componentKinds(), kUnknown);
  ptrdiff_t& place = places[c->type->number];
  if (place == kUnknown) {
    T* found = dynamic_cast<T*>(c);
    place = found ? reinterpret_cast<char*>(found) - reinterpret_cast<char*>(c) : kNone;
  }
  return place == kNone ? nullptr : reinterpret_cast<T*>(reinterpret_cast<char*>(c) + place);
}
template <class T>
Found<T> Object::get() const {
  for (Component* c : components_)
    if (T* found = as<T>(c)) return {found, *this};
  return {nullptr, *this};
}
template <class T>
T* Object::getInParents() const {
  for (const Object* o = this; o; o = o->parent_)
    if (T* found = o->get<T>()) return found;
  return nullptr;
}
template <class T>
Found<T> Object::getInChildren() const {
  if (T* found = get<T>()) return {found, *this};
  for (Object* child : children_)
    if (T* found = child->getInChildren<T>()) return {found, *this};
  return {nullptr, *this};
}
template <class T>
std::vector<T*> Object::all() const {
  std::vector<T*> found;
  auto search = [&](auto& self, const Object& o) -> void {
    for (Component* c : o.components_)
      if (T* fits = as<T>(c)) found.push_back(fits);
    for (Object* child : o.children_) self(self, *child);
  };
  search(search, *this);
  return found;
}
template <class T>
T& Object::add() {
  return static_cast<T&>(add(componentType(typeid(T))));
}
