// Tweens: values that move to their goal over time. One whose target is gone ends silently.
//   moveTo(panel, {0, 80}, 0.3f).ease(Ease::OutBack).delay(0.1f).onEnd([] { ... });
#pragma once
#include "engine/core/object.h"
#include "engine/core/routine.h"

enum class Ease {
  Linear,
  InSine,
  OutSine,
  InOutSine,
  InQuad,
  OutQuad,
  InOutQuad,
  InCubic,
  OutCubic,
  InOutCubic,
  InQuart,
  OutQuart,
  InOutQuart,
  InExpo,
  OutExpo,
  InOutExpo,
  InCirc,
  OutCirc,
  InOutCirc,
  InBack,
  OutBack,
  InOutBack,
  InElastic,
  OutElastic,
  InBounce,
  OutBounce,
  Flash,
  InOutFlash
};
float eased(Ease ease, float t);

class Tween {
 public:
  Tween& ease(Ease ease);  // out-quad unless told
  Tween& delay(float seconds);
  Tween& loop(int times = -1);                 // each time from the start; -1 for ever
  Tween& backAndForth();                       // every second time backwards
  Tween& realTime();                           // goes on while the game is frozen
  Tween& onStart(std::function<void()> call);  // after the delay
  Tween& onStep(std::function<void()> call);
  Tween& onEnd(std::function<void()> call);   // reached its goal
  Tween& onGone(std::function<void()> call);  // ended in either way: reached or stopped

  void stop();    // where it is
  void finish();  // at its goal
  bool running() const { return state.alive(); }

  bool await_ready() const { return !running(); }
  void await_suspend(Routine::Handle);
  void await_resume() const {}

  struct State;
  Ref<Trackable> state;

 private:
  State* get() const;
};

// The one that all others are made of: apply gets 0 to 1, eased (some curves overshoot), from the first frame after the delay.
Tween tween(Trackable& target, float seconds, std::function<void(float)> apply);
Tween count(Trackable& owner, float from, float to, float seconds, std::function<void(float)> apply);

Tween moveTo(Object& object, vec2 to, float seconds);  // in its parent
Tween moveTo3(Object& object, vec3 to, float seconds);
Tween moveInWorld(Object& object, vec2 to, float seconds);
Tween scaleTo(Object& object, vec2 to, float seconds);
Tween scaleTo(Object& object, float to, float seconds);  // in depth too
Tween turnTo(Object& object, float angle, float seconds);
Tween jumpTo(Object& object, vec2 to, float power, int hops, float seconds);
Tween shakePosition(Object& object, vec2 strength, float seconds, int vibrato = 10, bool fadeOut = true);
Tween shakeScale(Object& object, float strength, float seconds, int vibrato = 10);
Tween punchPosition(Object& object, vec2 punch, float seconds, int vibrato = 10, float elasticity = 1);

void stopTweens(Trackable& target);  // where they are
