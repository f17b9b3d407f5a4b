// Templates: object trees in files. instantiate makes a copy of one, or of a living object, with the authored fields of its components.
#pragma once
#include "engine/core/object.h"

class Template {
 public:
  static constexpr const char* kKind = "template";
  static Template named(std::string_view path);  // read when it is first needed
  static bool exists(std::string_view path);

  std::string_view path() const;
  explicit operator bool() const { return entry != nullptr; }
  bool operator==(const Template&) const = default;

  Object& original() const;  // never active; throws when the file is missing or can't be read
  template <class T>
  Found<T> get() const {
    return original().getInChildren<T>();
  }  // what its copies will have
  void readAhead(Ahead&) const;

  struct Entry;

 private:
  Entry* entry = nullptr;
};
std::vector<Template> templatesIn(std::string_view folder);  // by name

Object& instantiate(const Object& original, Object* parent = nullptr);  // where the original stands in its parent
Object& instantiate(const Object& original, vec2 position, float angle = 0, Object* parent = nullptr);  // a place in the world
inline Object& instantiate(const Template& t, Object* parent = nullptr) { return instantiate(t.original(), parent); }
inline Object& instantiate(const Template& t, vec2 position, float angle = 0, Object* parent = nullptr) {
  return instantiate(t.original(), position, angle, parent);
}

// Disabled at once, and references to it read as none; its memory goes at the end of the frame.
void destroy(Object& object);
void destroy(Component& component);
void destroy(Object& object, float delay);  // game time

// The first active one in the world, in order of creation; none when there is none.
Component* findComponent(bool (*fits)(Component&));
template <class T>
T* find() {
  Component* found = findComponent([](Component& c) { return as<T>(&c) != nullptr; });
  return found ? as<T>(found) : nullptr;
}
Object* findObject(std::string_view path);  // from a root: "Battle/Tank/Gun"

// In a .cpp, NEEDS(SingleWheel, CircleCollider): the code counts on both being on one object. A template that lacks the second is reported,
// and gets one.
struct Need {
  bool (*unmet)(const Object&);
  const char *cls, *other;
};
int registerNeed(Need);
#define NEEDS(cls, other) \
  LIST_UNIQUE(need_) = registerNeed({[](const Object& o) { return o.get<cls>() && !o.get<other>(); }, #cls, #other});

// An object from JSON text that is in no file; mistakes are logged. Never active: make copies of it.
Object* buildObject(Json node, const std::string& fileForMessages, const std::string& name, std::vector<std::string>* uses = nullptr);

// For tests of assets: reads a template and reports its mistakes; returns how many.
int checkTemplate(std::string_view path);
