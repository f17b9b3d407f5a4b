// Routines: sequences that wait, written from top to bottom as C++20 coroutines.
//   Routine BossBase::Enter() {
//     PlayAnimation("Intro");
//     co_await seconds(4.5f);
//     StartFight();
//   }
//   run(Enter());
// Parameters by value, never a capturing lambda as a coroutine, and name anything that owns memory on the line before a co_await:
// g++ 12 frees twice what a temporary inside one owns.
#pragma once
#include <coroutine>

#include "engine/core/object.h"

class Routine {
 public:
  struct promise_type {
    RoutineRun* run = nullptr;
    Component* member = nullptr;  // the component whose member function this is

    promise_type() = default;
    template <class First, class... Rest>
    explicit promise_type(First& first, Rest&...) {  // g++ hands *this over as a reference type
      if constexpr (std::is_base_of_v<Component, std::remove_cvref_t<First>>) member = &first;
    }
    Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception();
  };
  using Handle = std::coroutine_handle<promise_type>;

  explicit Routine(Handle h) : handle(h) {}
  Routine(Routine&& other) noexcept : handle(std::exchange(other.handle, nullptr)) {}
  ~Routine() {
    if (handle) handle.destroy();
  }
  Handle release() { return std::exchange(handle, nullptr); }

 private:
  Handle handle;
};

// A routine that runs. Copy it freely; it reads as ended once it is.
class Running {
 public:
  Running() = default;
  explicit Running(RoutineRun* run);
  void stop();
  explicit operator bool() const { return state.alive(); }

  bool await_ready() const { return !state.alive(); }
  void await_suspend(Routine::Handle);
  void await_resume() const {}

 private:
  Ref<Trackable> state;
};

// Runs a routine that belongs to an object rather than to one of its components.
Running run(Object& owner, Routine routine);

// --- what a routine can wait for
namespace waiting {
struct Seconds {
  float length;
  bool real;
  bool await_ready() const { return false; }
  void await_suspend(Routine::Handle);
  void await_resume() const {}
};
enum class Moment { Frame, Step, EndOfFrame };
struct Next {
  Moment moment;
  bool await_ready() const { return false; }
  void await_suspend(Routine::Handle);
  void await_resume() const {}
};
void untilTrue(Routine::Handle, bool (*check)(void*), void* condition);
template <class F>
struct Until {
  F condition;
  bool await_ready() { return condition(); }
  void await_suspend(Routine::Handle h) {
    untilTrue(
        h, [](void* f) -> bool { return (*static_cast<F*>(f))(); }, &condition);
  }
  void await_resume() const {}
};
}  // namespace waiting

inline waiting::Seconds seconds(float length) { return {length, false}; }  // game time; 0 waits for the next frame
inline waiting::Seconds realSeconds(float length) { return {length, true}; }
inline waiting::Next nextFrame() { return {waiting::Moment::Frame}; }
inline waiting::Next nextStep() { return {waiting::Moment::Step}; }  // after the simulation and its contacts
inline waiting::Next endOfFrame() { return {waiting::Moment::EndOfFrame}; }
template <class F>
waiting::Until<F> until(F condition) {
  static_assert(std::is_trivially_copyable_v<F> && sizeof(F) <= 64,
                "capture only this, numbers and Refs: g++ 12 frees twice what this owns");
  return {condition};
}
