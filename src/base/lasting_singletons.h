// Managers that stay when the scene changes. base/singleton.h has those that belong to one.
#pragma once
#include "engine/core/template.h"

// One that comes while another lives is removed.
template <class T>
class T_SingletonDDOL : public Component {
 public:
  using BaseWithoutFields = Component;

  static T* Instance() { return slot.get(); }
  void onCreate() override {
    if (slot) return destroy(*object);
    slot = static_cast<T*>(this);
    if (!object->parent()) object->keep = true;
  }

 private:
  inline static Ref<T> slot;
};

// Makes itself when it is first asked for.
template <class T>
class TC_SingletonDDOL : public Component {
 public:
  using BaseWithoutFields = Component;

  static T& Instance() {
    if (!slot) {
      Object& own = instantiate(Object(componentType(typeid(T)).name + "DDOL"));
      own.keep = true;
      slot = own.add<T>();
    }
    return *slot;
  }

 private:
  inline static Ref<T> slot;
};
