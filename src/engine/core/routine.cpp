/*
 * Keeps what has to happen later: actions for the main thread, delayed calls, and routines that
 * wait for a time, a moment in the frame or a condition. Whoever waits puts an entry in one of the
 * lists here, and the timers functions take out what is due and run or resume it. Entries hold
 * routines and components by Ref, so one whose target has ended is skipped when its turn comes.
 * Delayed calls and game waits go by ticks and are held back while the game is frozen; real waits
 * and queued actions go by real time.
 */
#include "engine/core/routine.h"

#include "engine/core/event.h"
#include "engine/core/log.h"
#include "engine/core/template.h"
#include "engine/core/time.h"
#include "engine/core/timers.h"

// --- clocks and freezing -----------------------------------------------------------------------------------------------------------------
namespace {
int freezes = 0;
}  // namespace
Clocks& clocks() {
  static Clocks all;
  return all;
}
bool frozen() { return freezes > 0; }
void Freeze::hold() {
  // held_ lets one Freeze count once however often it holds, so that a single release() undoes it.
  if (!held_) ++freezes;
  held_ = true;
}
void Freeze::release() {
  if (held_) --freezes;
  held_ = false;
}
// At least one tick, so that a call or wait of 0 seconds made during a pass is not yet due in that
// same pass, which would otherwise go on taking it.
int64_t toTicks(float seconds) { return std::max<int64_t>(1, std::llround(double(seconds) * kTicksPerSecond)); }

// --- things that are due at a time -------------------------------------------------------------------------------------------------------
namespace {
template <class Time, class What>
class DueList {
 public:
  void add(Time due, What what) {
    heap.push_back({due, next++, std::move(what)});
    std::push_heap(heap.begin(), heap.end(), later);
  }
  bool ready(Time now) const { return !heap.empty() && heap.front().due <= now; }
  What take() {
    std::pop_heap(heap.begin(), heap.end(), later);
    What what = std::move(heap.back().what);
    heap.pop_back();
    return what;
  }
  template <class Call>
  void each(Call call) {
    // Visits in heap order, not by time. The call may change an entry's contents, but the heap
    // stays valid only because due and order are out of its reach.
    for (auto& entry : heap) call(entry.what);
  }
  void clear() { heap.clear(); }

 private:
  struct Entry {
    Time due;
    uint64_t order;
    What what;
  };
  // The standard heap keeps the greatest in front, so the comparison is turned round to bring the
  // earliest there. Entries due at the same time come out in the order they were added.
  static bool later(const Entry& a, const Entry& b) { return a.due != b.due ? a.due > b.due : a.order > b.order; }
  std::vector<Entry> heap;
  uint64_t next = 0;
};

struct Call {
  Ref<Trackable> owner;  // a component, or an object that is to be destroyed
  Object* object;
  uint32_t sleeps;
  const char* name;
  std::function<void()> call;
};
DueList<int64_t, Call> calls;

struct Queued {
  std::mutex guard;
  DueList<double, std::function<void()>> list;
};
Queued& queued() {
  static Queued& one = *new Queued;  // never ends: when the process does, another thread may still have something to say
  return one;
}
}  // namespace

void runOnMain(std::function<void()> action, double delay) {
  // Read atomically, since this may be called from another thread.
  double now = std::atomic_ref(clocks().real).load();
  std::lock_guard lock(queued().guard);
  // Without a delay the action is due at 0, ahead of the delayed ones that are waiting.
  queued().list.add(delay <= 0 ? 0 : now + delay, std::move(action));
}
void timers::runQueued() {
  // The limit keeps actions that queue further actions from holding up the frame for ever; the
  // rest wait for the next run.
  for (int most = 0; most < 10'000; ++most) {
    std::function<void()> action;
    {
      // The lock covers only the taking. The action runs without it, so it can call runOnMain
      // itself.
      std::lock_guard lock(queued().guard);
      if (!queued().list.ready(clocks().real)) return;
      action = queued().list.take();
    }
    try {
      action();
    } catch (...) {
      logException("an action for the main thread");
    }
  }
}

// --- delayed calls -----------------------------------------------------------------------------------------------------------------------
void Component::later(const char* name, float seconds, std::function<void()> call) {
  // Notes how often the object has slept. If that was 2 and is 3 when the call is due, the call is
  // dropped, even if the object is active again.
  calls.add(clocks().ticks + toTicks(seconds), {this, object, object->sleeps, name, std::move(call)});
}
void Component::cancel(const char* name) {
  calls.each([&](Call& c) {
    // The entry stays in the heap without an owner until it is due, and runCalls then passes over
    // it.
    if (c.name && c.owner.get() == this && std::string_view(c.name) == name) c.owner = nullptr;
  });
}
bool Component::pending(const char* name) const {
  bool found = false;
  calls.each([&](Call& c) { found |= c.name && c.owner.get() == this && c.sleeps == object->sleeps && std::string_view(c.name) == name; });
  return found;
}
// A call without a name stands for a destruction. It goes ahead on an inactive object too, as
// runCalls handles it before it looks at sleeps and activity.
void destroy(Object& object, float delay) { calls.add(clocks().ticks + toTicks(delay), {&object, &object, 0, nullptr, nullptr}); }

void timers::runCalls() {
  while (!frozen() && calls.ready(clocks().ticks)) {
    Call call = calls.take();
    if (!call.owner) continue;
    if (!call.name) {
      destroy(*call.object);
      continue;
    }
    if (call.sleeps != call.object->sleeps || !call.object->activeInTree()) continue;  // its object was inactive meanwhile
    try {
      call.call();
    } catch (...) {
      logException(("the delayed call " + std::string(call.name) + " of " + call.object->path()).c_str());
    }
  }
}

// --- routines ----------------------------------------------------------------------------------------------------------------------------
namespace {
struct Condition {
  Ref<RoutineRun> run;
  bool (*check)(void*);
  void* condition;
};
DueList<int64_t, Ref<RoutineRun>> gameWaits;
DueList<double, Ref<RoutineRun>> realWaits;
std::vector<Ref<RoutineRun>> frameWaits, stepWaits, endWaits;
std::vector<Condition> conditions;

void resumeAll(std::vector<Ref<RoutineRun>>& list) {
  // The list is emptied first, so routines that wait again while being resumed land in the fresh
  // one, for the next time. The Refs skip those that an earlier one has stopped.
  for (Ref<RoutineRun> run : std::exchange(list, {}))
    if (run) run->resume();
}
template <RoutineRun* RoutineRun::*next>
void unlink(RoutineRun*& head, RoutineRun* run) {
  // Walks the links themselves rather than the runs, so that the head needs no case of its own.
  for (RoutineRun** at = &head; *at; at = &((*at)->*next))
    if (*at == run) {
      *at = run->*next;
      return;
    }
}
}  // namespace

void Routine::promise_type::unhandled_exception() {
  // Logged and not thrown on: the routine ends here, and whoever resumed it carries on.
  logException(("a routine of " + (run && run->owner ? run->owner->path() : std::string("nobody"))).c_str());
}

void RoutineRun::resume() {
  // While this is set, stop() only leaves a mark, because the routine's frame is in use. The stop
  // is completed below, after which this run no longer exists.
  inside = true;
  handle.resume();
  inside = false;
  if (handle.done()) stopped = true;
  if (stopped) stop();
}
void RoutineRun::stop() {
  stopped = true;
  if (inside) return;  // a routine that ends its own owner still runs to its next wait
  if (gone()) return;
  // Comes before the frame is destroyed: destructors of the routine's locals may lead back to
  // stop(), which then returns at the check above.
  loosen();
  if (owner) unlink<&RoutineRun::nextOfOwner>(owner->routines, this);
  if (member) unlink<&RoutineRun::nextOfMember>(member->members, this);
  handle.destroy();
  delete this;
}

static Running start(Object& owner, Component* component, Routine routine) {
  Routine::Handle handle = routine.release();
  if (!owner.activeInTree()) {
    logWarning("a routine of " + owner.path() + " can't start: an inactive object runs nothing");
    handle.destroy();
    return {};
  }
  auto* run = new RoutineRun;
  run->handle = handle;
  run->owner = &owner;
  run->component = component;
  run->member = handle.promise().member;
  handle.promise().run = run;
  run->nextOfOwner = std::exchange(owner.routines, run);
  if (run->member) run->nextOfMember = std::exchange(run->member->members, run);
  // Made before the first resume, as the routine may finish in it and delete the run. The Running
  // then simply reads as ended.
  Running running(run);
  run->resume();
  return running;
}
Running Component::run(Routine routine) { return start(*object, this, std::move(routine)); }
Running run(Object& owner, Routine routine) { return start(owner, nullptr, std::move(routine)); }

static void stopAll(RoutineRun* head, RoutineRun* RoutineRun::*next, const Component* of = nullptr) {
  // Gathered as Refs first, because stop() unlinks and deletes runs, and ending one may end others
  // in the list.
  std::vector<Ref<RoutineRun>> all;
  for (RoutineRun* run = head; run; run = run->*next)
    if (!of || run->component == of) all.push_back(run);
  for (Ref<RoutineRun> run : all)
    if (run) run->stop();
}
void Component::stopRoutines() { stopAll(object->routines, &RoutineRun::nextOfOwner, this); }
void timers::stopRoutinesOf(Object& object) {
  if (object.routines) stopAll(object.routines, &RoutineRun::nextOfOwner);
}
void timers::stopMembersOf(Component& component) {
  if (!component.members) return;
  stopAll(component.members, &RoutineRun::nextOfMember);
  // Such a run was only marked and ends once control returns to resume(). By then the component
  // may be gone, so the run must not try to unlink itself from it.
  for (RoutineRun* run = component.members; run; run = run->nextOfMember) run->member = nullptr;  // one that is on the stack
  component.members = nullptr;
}

Running::Running(RoutineRun* run) : state(run) {}
void Running::stop() {
  if (Trackable* run = state.get()) static_cast<RoutineRun*>(run)->stop();
}
void Running::await_suspend(Routine::Handle h) {
  waiting::untilTrue(
      h, [](void* self) { return !static_cast<Running*>(self)->state.alive(); }, this);
}

void waiting::Seconds::await_suspend(Routine::Handle h) {
  if (real)
    realWaits.add(clocks().real + std::max(length, 1e-6f), h.promise().run);
  else
    gameWaits.add(clocks().ticks + toTicks(length), h.promise().run);
}
void waiting::Next::await_suspend(Routine::Handle h) {
  (moment == Moment::Frame ? frameWaits : moment == Moment::Step ? stepWaits : endWaits).push_back(h.promise().run);
}
void waiting::untilTrue(Routine::Handle h, bool (*check)(void*), void* condition) {
  conditions.push_back({h.promise().run, check, condition});
}

void timers::runWaits() {
  // Waits that begin during this pass are due in a later frame: game time stands still meanwhile.
  double real = clocks().real;
  // Both lists are taken before any routine runs, so that what the timed waits resume below can't
  // add to this pass.
  auto frames = std::exchange(frameWaits, {});
  auto checks = std::exchange(conditions, {});
  // Asked again each time, since a resumed routine may freeze the game. Real waits, frame waits
  // and conditions go on regardless.
  while (!frozen() && gameWaits.ready(clocks().ticks))
    if (Ref<RoutineRun> run = gameWaits.take()) run->resume();
  while (realWaits.ready(real))
    if (Ref<RoutineRun> run = realWaits.take()) run->resume();
  resumeAll(frames);
  for (Condition& each : checks) {
    if (!each.run) continue;
    RoutineRun& run = *each.run;
    bool met = false;
    run.inside = true;  // the condition lies in its memory
    try {
      met = each.check(each.condition);
    } catch (...) {
      logException(("a routine's condition of " + run.owner->path()).c_str());
      run.stopped = true;
    }
    run.inside = false;
    // A stop() during the check left only its mark, as inside was set; it is carried out now. A
    // condition not yet met goes back on the list.
    if (run.stopped)
      run.stop();
    else if (met)
      run.resume();
    else
      conditions.push_back(each);
  }
}
void timers::runStepWaits() { resumeAll(stepWaits); }
void timers::runEndOfFrame() { resumeAll(endWaits); }

void clearTweens();
// Forgets the entries without running them. Routines that were waiting are not ended by this:
// their runs stay linked to their owners.
void timers::clear() {
  calls.clear();
  gameWaits.clear();
  realWaits.clear();
  frameWaits.clear();
  stepWaits.clear();
  endWaits.clear();
  conditions.clear();
  clearTweens();
  std::lock_guard lock(queued().guard);
  queued().list.clear();
}
