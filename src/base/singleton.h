// One process-wide point of access to each manager. The scene owns the object; the slot only refers to it.
#pragma once
#include "engine/core/log.h"
#include "engine/core/object.h"
#include "engine/core/template.h"

// A scene manager that may be asked for before it was created: then the world is searched for it.
template <class T>
class Singleton : public Component {
 public:
  using BaseWithoutFields = Component;

  static T* Instance() {
    if (!slot) slot = find<T>();
    return &*slot;  // which throws when there is none
  }
  static T* IfExists() {  // for callers that can do without it
    if (!slot) slot = find<T>();
    return slot.get();
  }
  void onCreate() override { slot = static_cast<T*>(this); }
  void onDestroy() override { slot = nullptr; }

 private:
  inline static Ref<T> slot;
};

// Known only once it was created; the last one created holds the slot.
template <class T>
class T_Singleton : public Component {
 public:
  using BaseWithoutFields = Component;

  static T* Instance() { return slot.get(); }
  void onCreate() override { slot = static_cast<T*>(this); }

 private:
  inline static Ref<T> slot;
};
