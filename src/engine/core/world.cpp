#include "engine/core/world.h"

#include "engine/core/event.h"
#include "engine/core/log.h"
#include "engine/core/pace.h"
#include "engine/core/routine.h"
#include "engine/core/template.h"
#include "engine/core/timers.h"

World& world() {
  static World& one = *new World;  // never freed: objects in static storage may still refer to it at the end
  return one;
}

template <class Call>
static void guarded(Component& c, const char* hook, Call call) {
  try {
    call();
  } catch (...) {
    logException((c.type->name + "::" + hook + " of " + c.object->path()).c_str());
  }
}

// What fails outside all hooks, say while a screen is laid out, costs that part of the frame and not the game.
template <class... Args>
static void run(const std::function<void(Args...)>& phase, const char* name, Args... args) {
  if (!phase) return;
  try {
    phase(args...);
  } catch (...) {
    logException(name);
  }
}

// --- hook lists --------------------------------------------------------------------------------------------------------------------------
void HookList::add(Component& c, uint64_t number) { arrived.push_back({number, &c}); }
void HookList::remove(Component& c, uint64_t number) {
  auto at = std::lower_bound(entries.begin(), entries.end(), number, [](const Entry& e, uint64_t n) { return e.number < n; });
  if (at != entries.end() && at->component == &c) {
    at->component = nullptr;
    gaps = true;
    return;
  }
  std::erase_if(arrived, [&](const Entry& e) { return e.component == &c; });
}
void HookList::settle() {
  if (gaps) std::erase_if(entries, [](const Entry& e) { return !e.component; });
  gaps = false;
  if (arrived.empty()) return;
  auto earlier = [](const Entry& a, const Entry& b) { return a.number < b.number; };
  std::sort(arrived.begin(), arrived.end(), earlier);
  size_t old = entries.size();
  entries.insert(entries.end(), arrived.begin(), arrived.end());
  if (old && entries[old].number < entries[old - 1].number)
    std::inplace_merge(entries.begin(), entries.begin() + old, entries.end(), earlier);
  arrived.clear();
}
template <class Call>
void HookList::each(Call call) {
  settle();
  for (size_t i = 0; i < entries.size(); ++i)  // components that arrive meanwhile wait for the next pass
    if (Component* c = entries[i].component) call(*c);
}

static double slowUntil = 0;  // real time
void slowDown(float realSeconds) { slowUntil = realTime() + realSeconds; }

// --- the frame ---------------------------------------------------------------------------------------------------------------------------
void World::frame(double realSeconds) {
  Clocks& time = clocks();
  ++time.frames;
  std::atomic_ref(time.real).store(time.real + realSeconds);  // other threads read it for runOnMain
  run(phases.input, "input");
  timers::runQueued();

  float passed = 0;
  if (!frozen()) {
    constexpr int kSlow = 2;
    int ticks = time.real < slowUntil ? kSlow : kTicksPerFrame - int(time.ticks % kTicksPerFrame);  // then in whole frames again
    time.ticks += ticks;
    passed = float(ticks) / kTicksPerSecond;
    while (!frozen() && (int64_t(time.steps) + 1) * kTicksPerStep <= time.ticks) step();
  }
  startNew();
  frames_.each([&](Component& c) { guarded(c, "onFrame", [&] { c.onFrame(passed); }); });

  if (!frozen()) timers::runCalls();
  timers::runTweens();
  timers::runWaits();

  startNew();
  lateFrames_.each([&](Component& c) { guarded(c, "onLateFrame", [&] { c.onLateFrame(passed); }); });
  run(phases.layout, "the layout");
  run(phases.hear, "sound");
  run(phases.draw, "drawing");
  timers::runEndOfFrame();
  run(std::exchange(swapScene, nullptr), "the change of scenes");

  if (!graveyard_.empty()) {
    std::erase_if(movedObjects, [](Object* o) { return o->gone(); });
    for (Object* object : std::exchange(graveyard_, {})) delete object;
  }
  for (Component* c : std::exchange(buriedComponents_, {})) delete c;
  run(phases.store, "saving");
}

void World::step() {
  ++clocks().steps;
  inStep_ = true;
  startNew();
  steps_.each([&](Component& c) { guarded(c, "onStep", [&] { c.onStep(kStepTime); }); });
  run(phases.simulate, "the physics", kStepTime);
  timers::runStepWaits();
  inStep_ = false;
}

float World::stepFraction() const {
  return std::clamp(float(clocks().ticks - int64_t(clocks().steps) * kTicksPerStep) / kTicksPerStep, 0.0f, 1.0f);
}

void World::startNew() {
  while (!starting_.empty())
    for (Ref<Component> each : std::exchange(starting_, {})) {
      Component* c = each.get();
      if (!c || !c->running_ || c->started_) continue;
      c->started_ = true;
      guarded(*c, "onStart", [&] { c->onStart(); });
    }
}

void World::appPause(bool paused) {
  pauses_.each([&](Component& c) { guarded(c, "onAppPause", [&] { c.onAppPause(paused); }); });
}

void World::destroyRoots(bool keptToo) {
  constexpr int kRounds = 10;  // what they leave behind as they go, say a wreck, goes too
  for (int i = 0; i < kRounds; ++i)
    for (Object* root : std::vector<Object*>(roots_))
      if (keptToo || !root->keep) destroyNow(*root);
}

void World::clear() {
  destroyRoots(true);
  timers::clear();
  movedObjects.clear();
  starting_.clear();
  for (Object* object : std::exchange(graveyard_, {})) delete object;
  for (Component* c : std::exchange(buriedComponents_, {})) delete c;
  created_ = 0;
  clocks() = Clocks{};
  slowUntil = 0;
}

// --- life and activity -------------------------------------------------------------------------------------------------------------------
void World::enter(std::span<Object* const> objects) {
  auto mark = [&](auto& self, Object& o) -> void {
    o.inWorld_ = true;
    o.bornInStep = clocks().steps;
    for (Object* child : o.children_) self(self, *child);
  };
  std::vector<Object*> awake;
  for (Object* object : objects) {
    mark(mark, *object);
    if (!object->parent_) roots_.push_back(object);
    if (object->active_ && (!object->parent_ || object->parent_->awake_)) awake.push_back(object);
  }
  wakeAll(awake);
}
void World::enter(Object& object) {
  Object* one = &object;
  enter({&one, 1});
}
void World::reroot(Object& object, bool isRoot) {
  if (isRoot)
    roots_.push_back(&object);
  else
    std::erase(roots_, &object);
}

void World::gather(Object& object, std::vector<Component*>& into) {
  into.insert(into.end(), object.components_.begin(), object.components_.end());
  for (Object* child : object.children_)
    if (child->awake_) gather(*child, into);
}

void World::refreshActivity(Object& object) {
  bool awake = object.active_ && object.inWorld_ && !object.destroyed_ && (!object.parent_ || object.parent_->awake_);
  if (awake == object.awake_) return;
  Object* one = &object;
  if (awake) return wakeAll({&one, 1});
  std::vector<Component*> all;
  gather(object, all);
  std::vector<Object*> busy;
  auto mark = [&](auto& self, Object& o) -> void {
    if (!o.awake_) return;
    o.awake_ = false;
    ++o.sleeps;
    if (o.routines) busy.push_back(&o);
    for (Object* child : o.children_) self(self, *child);
  };
  mark(mark, object);
  for (Component* c : all) setRunning(*c, c->enabled_ && c->object->awake_);  // a hook may have set some of them free
  for (Object* o : busy)
    if (!o->awake_) timers::stopRoutinesOf(*o);
}

// All are active before the first is created, and all created before the first is enabled, so that they can find each other.
void World::wakeAll(std::span<Object* const> objects) {
  auto mark = [](auto& self, Object& o) -> void {
    o.awake_ = true;
    for (Object* child : o.children_)
      if (child->active_) self(self, *child);
  };
  std::vector<Component*> all;
  for (Object* object : objects) {
    mark(mark, *object);
    gather(*object, all);
  }
  for (Component* c : all)
    if (c->object->awake_ && !c->created_ && !c->destroyed_) create(*c);
  for (Component* c : all)
    if (c->object->awake_ && c->enabled_) setRunning(*c, true);
}

void World::create(Component& c) {
  c.created_ = true;
  c.number_ = ++created_;
  c.object->hooks |= c.type->hooks;
  guarded(c, "onCreate", [&] { c.onCreate(); });
}

void World::wake(Component& c) {
  if (!c.created_) create(c);
  if (c.enabled_ && c.object->awake_) setRunning(c, true);
}

void World::setRunning(Component& c, bool running) {
  if (c.running_ == running || (running && c.destroyed_)) return;
  c.running_ = running;
  int hooks = c.type->hooks;
  auto change = [&](HookList& list, int hook) {
    if (!(hooks & hook)) return;
    if (running)
      list.add(c, c.number_);
    else
      list.remove(c, c.number_);
  };
  change(steps_, ComponentType::Step);
  change(frames_, ComponentType::Frame);
  change(lateFrames_, ComponentType::LateFrame);
  change(pauses_, ComponentType::AppPause);
  if (running) {
    if ((hooks & ComponentType::Start) && !c.started_) starting_.push_back(&c);
    guarded(c, "onEnable", [&] { c.onEnable(); });
  } else {
    guarded(c, "onDisable", [&] { c.onDisable(); });
  }
}

void World::destroyNow(Object& object) {
  if (object.destroyed_) return;
  object.destroyed_ = true;
  refreshActivity(object);
  auto end = [&](auto& self, Object& o) -> void {
    o.destroyed_ = true;
    for (size_t i = 0; i < o.components_.size(); ++i) {
      Component* c = o.components_[i];
      if (std::exchange(c->destroyed_, true)) continue;  // by itself, and this happens in one of its last hooks
      setRunning(*c, false);                             // when this happens while the object becomes inactive, not all of them know yet
      if (c->created_) guarded(*c, "onDestroy", [&] { c->onDestroy(); });
      timers::stopMembersOf(*c);
    }
    for (Object* child : std::vector<Object*>(o.children_))  // any of them may set others free, or change their order
      if (child->parent_ == &o) self(self, *child);
    for (Component* c : o.components_) c->loosen();
    o.loosen();
  };
  end(end, object);
  if (object.parent_)
    std::erase(object.parent_->children_, &object);
  else if (object.inWorld_)
    std::erase(roots_, &object);
  object.parent_ = nullptr;
  graveyard_.push_back(&object);
}
void World::release(Object& object) { destroyNow(object); }
void World::release(Component& c) {
  if (c.destroyed_) return;
  c.destroyed_ = true;
  setRunning(c, false);
  if (c.created_) guarded(c, "onDestroy", [&] { c.onDestroy(); });
  timers::stopMembersOf(c);
  c.loosen();
  std::erase(c.object->components_, &c);
  buriedComponents_.push_back(&c);
}

void destroy(Object& object) { world().release(object); }
void destroy(Component& component) { world().release(component); }

Component* World::findComponent(bool (*fits)(Component&)) {
  Component* first = nullptr;
  auto order = [](Component* c) { return c->number_ - 1; };  // those that are only being made have no number, and come last
  auto search = [&](auto& self, Object& o) -> void {
    if (!o.awake_) return;
    for (Component* c : o.components_)
      if ((!first || order(c) < order(first)) && fits(*c)) first = c;
    for (Object* child : o.children_) self(self, *child);
  };
  for (Object* root : roots_) search(search, *root);
  return first;
}
Component* findComponent(bool (*fits)(Component&)) { return world().findComponent(fits); }

Object* findObject(std::string_view path) {
  std::string_view first = path.substr(0, path.find('/'));
  for (Object* root : world().roots())
    if (root->name == first) {
      if (first.size() == path.size()) return root;
      if (Object* found = root->findChild(path.substr(first.size() + 1))) return found;
    }
  return nullptr;
}
