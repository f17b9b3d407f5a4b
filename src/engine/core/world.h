// The one world that everything lives in, and the frame that moves it. Only the engine itself, its tests and benchmarks call this.
#pragma once
#include <span>

#include "engine/core/object.h"
#include "engine/core/time.h"

// Components that take part in one hook, in order of creation.
class HookList {
 public:
  void add(Component& c, uint64_t number);
  void remove(Component& c, uint64_t number);
  template <class Call>
  void each(Call call);

 private:
  struct Entry {
    uint64_t number;
    Component* component;
  };
  void settle();
  std::vector<Entry> entries, arrived;
  bool gaps = false;
};

// What other parts of the engine do within a frame; they set themselves here when they start.
struct Phases {
  std::function<void()> input;          // 1
  std::function<void(float)> simulate;  // 2, with its contacts
  std::function<void()> layout;         // 5
  std::function<void()> hear;
  std::function<void()> draw;
  std::function<void()> store;  // 6
};

class World {
 public:
  void frame(double realSeconds = 1 / 60.0);
  void appPause(bool paused);
  void clear();  // destroys everything, the clocks start again
  void destroyRoots(bool keptToo);

  const std::vector<Object*>& roots() const { return roots_; }
  bool inStep() const { return inStep_; }
  float stepFraction() const;  // how far the frame is past the last step, 0 to 1

  Phases phases;
  std::vector<Object*> movedObjects;  // those with physics parts whose place changed since the physics last looked
  std::function<void()> swapScene;    // set by the scene loader, called at the end of a frame

  // Used by objects and components.
  void enter(Object& object);  // a new tree, with its place set, becomes part of the world
  void enter(std::span<Object* const> objects);
  void reroot(Object& object, bool isRoot);
  void refreshActivity(Object& object);
  void setRunning(Component& c, bool running);
  void wake(Component& c);
  void release(Object& object);
  void release(Component& c);
  Component* findComponent(bool (*fits)(Component&));

 private:
  friend class Object;
  void step();
  void startNew();
  void destroyNow(Object& object);
  void wakeAll(std::span<Object* const> objects);
  void create(Component& c);
  void gather(Object& object, std::vector<Component*>& into);

  std::vector<Object*> roots_, graveyard_;
  std::vector<Component*> buriedComponents_;
  HookList steps_, frames_, lateFrames_, pauses_;
  std::vector<Ref<Component>> starting_;
  uint64_t created_ = 0;
  bool inStep_ = false;
};
World& world();
