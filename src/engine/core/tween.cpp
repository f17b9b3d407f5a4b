/*
 * Changes values over time, along a curve, and calls back when a tween starts, steps and ends.
 * tween() puts a State into one list and returns a handle that refers to it without owning it;
 * timers::runTweens advances the list and deletes what is over. Ending goes through State::close,
 * which only marks the state, so callbacks may stop or create tweens while the list is being
 * walked. The ready-made tweens at the end are small functions of t handed to tween().
 */
#define GLM_ENABLE_EXPERIMENTAL
#include "engine/core/tween.h"

#include <glm/gtx/easing.hpp>

#include "engine/core/event.h"
#include "engine/core/time.h"
#include "engine/core/timers.h"

float eased(Ease ease, float t) {
  // Only the input is limited. The Back and Elastic curves still return values outside 0 to 1, so
  // whatever is applied must bear an overshoot.
  t = std::clamp(t, 0.0f, 1.0f);
  switch (ease) {
    case Ease::Linear:
      return t;
    case Ease::InSine:
      return glm::sineEaseIn(t);
    case Ease::OutSine:
      return glm::sineEaseOut(t);
    case Ease::InOutSine:
      return glm::sineEaseInOut(t);
    case Ease::InQuad:
      return glm::quadraticEaseIn(t);
    case Ease::OutQuad:
      return glm::quadraticEaseOut(t);
    case Ease::InOutQuad:
      return glm::quadraticEaseInOut(t);
    case Ease::InCubic:
      return glm::cubicEaseIn(t);
    case Ease::OutCubic:
      return glm::cubicEaseOut(t);
    case Ease::InOutCubic:
      return glm::cubicEaseInOut(t);
    case Ease::InQuart:
      return glm::quarticEaseIn(t);
    case Ease::OutQuart:
      return glm::quarticEaseOut(t);
    case Ease::InOutQuart:
      return glm::quarticEaseInOut(t);
    case Ease::InExpo:
      return glm::exponentialEaseIn(t);
    case Ease::OutExpo:
      return glm::exponentialEaseOut(t);
    case Ease::InOutExpo:
      return glm::exponentialEaseInOut(t);
    case Ease::InCirc:
      return glm::circularEaseIn(t);
    case Ease::OutCirc:
      return glm::circularEaseOut(t);
    case Ease::InOutCirc:
      return glm::circularEaseInOut(t);
    case Ease::InBack:
      return glm::backEaseIn(t);
    case Ease::OutBack:
      return glm::backEaseOut(t);
    case Ease::InOutBack:
      return glm::backEaseInOut(t);
    case Ease::InElastic:
      return glm::elasticEaseIn(t);
    case Ease::OutElastic:
      return glm::elasticEaseOut(t);
    case Ease::InBounce:
      return glm::bounceEaseIn(t);
    case Ease::OutBounce:
      return glm::bounceEaseOut(t);
    case Ease::Flash:
      // Six straight legs, up and down in turn: t = 0.25 gives 1.5, halfway down the second leg,
      // so 0.5. The last leg falls towards 0, and t = 1 then jumps to 1.
      return t < 1 ? std::fmod(t * 6, 2.0f) < 1 ? std::fmod(t * 6, 1.0f) : 1 - std::fmod(t * 6, 1.0f) : 1;
    case Ease::InOutFlash:
      // The same idea with a cosine: 1 at t = 0.2, 0 at 0.4, 1 at 0.6, 0 at 0.8, and it arrives at
      // 1 smoothly.
      return t < 1 ? 0.5f - 0.5f * std::cos(t * 5 * kPi) : 1;
  }
  return t;
}
ENUM(Ease, Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic, InQuart, OutQuart, InOutQuart,
     InExpo, OutExpo, InOutExpo, InCirc, OutCirc, InOutCirc, InBack, OutBack, InOutBack, InElastic, OutElastic, InBounce, OutBounce, Flash,
     InOutFlash)

// Lengths are kept in ticks, like those of waits, so that a tween ends in the same frame as a wait of equal length.
struct Tween::State final : Trackable {
  // Not owned. Once it is gone the tween ends without calling anything more.
  Ref<Trackable> target;
  std::function<void(float)> apply;
  std::function<void()> start, step, end, gone;
  // In ticks of whichever clock now() reads. length is at least 1, which the divisions in
  // advance() rely on.
  int64_t begun, length, delay = 0;
  // Below zero it repeats without end.
  int loops = 1;
  Ease curve = Ease::OutQuad;
  bool real = false, mirrored = false, started = false, over = false;

  // Real seconds are turned into ticks as well, 2.5 s into 750, so the rest of the code needn't
  // know which clock it is.
  int64_t now() const { return real ? std::llround(clocks().real * kTicksPerSecond) : clocks().ticks; }
  void show(float t) {
    apply(eased(curve, t));
    // What apply calls may have stopped the tween, hence the second look at over.
    if (step && !over) step();
  }
  void close(bool reached) {
    if (over) return;
    // Set before any callback runs, so that a stop() or finish() from inside one finds the work
    // done, and so does guarded when one throws.
    over = true;
    // Moved into locals, so what they captured is released when this returns and not when the
    // state is deleted.
    auto atEnd = std::move(end), atGone = std::move(gone);
    loosen();
    if (!target) return;  // what they were given may be gone with it
    // onEnd needs the end to be reached; onGone also follows a stop.
    if (reached && atEnd) atEnd();
    if (atGone) atGone();
  }
  void advance() {
    if (!target) return close(false);
    if (!real && frozen()) return;
    int64_t passed = now() - begun - delay;
    // During the delay nothing is applied, so the value stays free for others to change.
    if (passed < 0) return;
    if (!started) {
      started = true;
      if (start) start();
      if (over) return;
    }
    // With a length of 60 and 150 ticks passed, turn is 2 and t is 30 / 60 = 0.5. Mirrored, odd
    // turns run backwards, so this one runs forwards.
    int64_t turn = passed / length;
    if (loops >= 0 && turn >= loops) {
      // Shows the exact last value however far the frame overshot. An even number of mirrored
      // turns ends where it began, at 0.
      show(mirrored && loops % 2 == 0 ? 0.0f : 1.0f);
      return close(true);
    }
    float t = float(passed % length) / length;
    show(mirrored && turn % 2 ? 1 - t : t);
  }
};

namespace {
std::vector<Tween::State*> tweens;

// Keeps an exception in one tween from stopping the others. Closing runs callbacks that may throw
// too, so it is guarded again; over is set by then, which ends the recursion.
void guarded(Tween::State& state, const std::function<void()>& call) {
  try {
    call();
  } catch (...) {
    logException("a tween");
    if (!state.over) guarded(state, [&] { state.close(false); });
  }
}
}  // namespace

void clearTweens() {
  // Neither onEnd nor onGone is called here.
  for (Tween::State* state : std::exchange(tweens, {})) delete state;
}
void timers::runTweens() {
  // By index, as a callback may add to the vector and move its contents. The states themselves
  // stay where they are.
  for (size_t i = 0; i < tweens.size(); ++i)  // tweens that are made meanwhile begin in this frame, at their start
    if (!tweens[i]->over) guarded(*tweens[i], [state = tweens[i]] { state->advance(); });
  // Deleting waits until all have run, since a callback can close a state that is still in use
  // further up the stack. The others keep their order.
  auto ended = std::stable_partition(tweens.begin(), tweens.end(), [](Tween::State* state) { return !state->over; });
  std::for_each(ended, tweens.end(), [](Tween::State* state) { delete state; });
  tweens.erase(ended, tweens.end());
}

// Calls nothing yet; apply first runs in runTweens, so the settings chained onto the handle are in
// place by then.
Tween tween(Trackable& target, float seconds, std::function<void(float)> apply) {
  auto* state = new Tween::State;
  state->target = &target;
  state->apply = std::move(apply);
  state->length = toTicks(seconds);
  state->begun = state->now();
  tweens.push_back(state);
  Tween handle;
  handle.state = Ref<Trackable>(state);
  return handle;
}

// Null when the handle no longer refers to a tween; the settings below then do nothing.
Tween::State* Tween::get() const { return static_cast<State*>(state.get()); }
Tween& Tween::ease(Ease ease) {
  if (State* s = get()) s->curve = ease;
  return *this;
}
Tween& Tween::delay(float seconds) {
  // Zero is handled apart because toTicks gives at least 1.
  if (State* s = get()) s->delay = seconds > 0 ? toTicks(seconds) : 0;
  return *this;
}
Tween& Tween::loop(int times) {
  if (State* s = get()) s->loops = times;
  return *this;
}
Tween& Tween::backAndForth() {
  if (State* s = get()) s->mirrored = true;
  return *this;
}
Tween& Tween::realTime() {
  if (State* s = get()) {
    s->real = true;
    // The two clocks count from different points, so the start must be read again from the new
    // one.
    s->begun = s->now();
  }
  return *this;
}
Tween& Tween::onStart(std::function<void()> call) {
  if (State* s = get()) s->start = std::move(call);
  return *this;
}
Tween& Tween::onStep(std::function<void()> call) {
  if (State* s = get()) s->step = std::move(call);
  return *this;
}
Tween& Tween::onEnd(std::function<void()> call) {
  if (State* s = get()) s->end = std::move(call);
  return *this;
}
Tween& Tween::onGone(std::function<void()> call) {
  if (State* s = get()) s->gone = std::move(call);
  return *this;
}
// Leaves the value where it is and skips onEnd.
void Tween::stop() {
  if (State* s = get()) guarded(*s, [s] { s->close(false); });
}
// Jumps to the value that the last turn would end on, then calls onStep, onEnd and onGone as if
// the time had passed.
void Tween::finish() {
  if (State* s = get())
    guarded(*s, [s] {
      if (s->target) s->show(s->mirrored && s->loops % 2 == 0 ? 0.0f : 1.0f);
      s->close(true);
    });
}
void Tween::await_suspend(Routine::Handle h) {
  // Hands over the address of this handle, which must stay in place while the routine waits.
  waiting::untilTrue(
      h, [](void* self) { return !static_cast<Tween*>(self)->running(); }, this);
}
// Compares the target itself: a tween on a component isn't stopped through its object.
void stopTweens(Trackable& target) {
  for (size_t i = 0; i < tweens.size(); ++i)
    if (!tweens[i]->over && tweens[i]->target.get() == &target) guarded(*tweens[i], [state = tweens[i]] { state->close(false); });
}

// --- the usual ones ----------------------------------------------------------------------------------------------------------------------
// Where a value starts is read when the tween does, after its delay.
template <class V, class Read, class Write>
static Tween towards(Object& object, V to, float seconds, Read read, Write write) {
  return tween(object, seconds, [&object, to, read, write, from = std::optional<V>()](float t) mutable {
    // Kept between calls, so each turn of a loop starts from the same value. A delayed tween
    // begins where an earlier one has left the object.
    if (!from) from = read(object);
    write(object, *from + (to - *from) * t);
  });
}

Tween count(Trackable& owner, float from, float to, float seconds, std::function<void(float)> apply) {
  return tween(owner, seconds, [=](float t) { apply(from + (to - from) * t); });
}
Tween moveTo(Object& object, vec2 to, float seconds) {
  return towards(
      object, to, seconds, [](Object& o) { return vec2(o.localPosition()); }, [](Object& o, vec2 p) { o.setLocalPosition(p); });
}
Tween moveTo3(Object& object, vec3 to, float seconds) {
  return towards(
      object, to, seconds, [](Object& o) { return o.localPosition(); }, [](Object& o, vec3 p) { o.setLocalPosition(p); });
}
// Writes the place in the world each time, so a parent that moves meanwhile doesn't carry the
// object off its path.
Tween moveInWorld(Object& object, vec2 to, float seconds) {
  return towards(
      object, to, seconds, [](Object& o) { return o.position(); }, [](Object& o, vec2 p) { o.setPosition(p); });
}
Tween scaleTo(Object& object, vec2 to, float seconds) {
  return towards(
      object, to, seconds, [](Object& o) { return vec2(o.scale()); }, [](Object& o, vec2 s) { o.setScale(s); });
}
Tween scaleTo(Object& object, float to, float seconds) {
  return towards(
      object, vec3(to), seconds, [](Object& o) { return o.scale(); }, [](Object& o, vec3 s) { o.setScale(s); });
}
// Angles are plain numbers here: from 350 to 10 it goes down through 180, not the short way round.
Tween turnTo(Object& object, float angle, float seconds) {
  return towards(
      object, angle, seconds, [](Object& o) { return o.localAngle(); }, [](Object& o, float a) { o.setLocalAngle(a); });
}
Tween jumpTo(Object& object, vec2 to, float power, int hops, float seconds) {
  return tween(object, seconds,
               [&object, to, power, hops, from = std::optional<vec2>()](float t) mutable {
                 if (!from) from = vec2(object.localPosition());
                 float hop = t >= 1 ? 0 : std::fmod(t * hops, 1.0f);
                 // A straight line plus a parabola that is 1 in the middle of each hop. With power
                 // 2 and two hops, t = 0.25 is halfway through the first: 2 * 4 * 0.5 * 0.5 = 2
                 // high.
                 object.setLocalPosition(*from + (to - *from) * t + vec2(0, power * 4 * hop * (1 - hop)));
               })
      .ease(Ease::Linear);
}

namespace {
// A swing that dies away; different for each axis, and the same in every run.
float swing(float t, int vibrato, float phase) { return std::sin(t * vibrato * 2 * kPi + phase); }

// Adds the change since the last call instead of setting a value, so it mixes with other movement
// of the object. At t = 1 the offset is zero, which takes back what is left: offsets of 3, -1 and
// 0 add 3, -4 and 1.
template <class Value, class Add>
Tween shake(Object& object, float seconds, Value offset, Add add) {
  return tween(object, seconds,
               [&object, offset, add, last = decltype(offset(0.0f)){}](float t) mutable {
                 auto now = t >= 1 ? decltype(offset(0.0f)){} : offset(t);
                 add(object, now - last);
                 last = now;
               })
      .ease(Ease::Linear);
}
void addPosition(Object& o, vec2 by) { o.setLocalPosition(vec2(o.localPosition()) + by); }
}  // namespace

Tween shakePosition(Object& object, vec2 strength, float seconds, int vibrato, bool fadeOut) {
  return shake(
      object, seconds,
      [=](float t) {
        float size = fadeOut ? 1 - t : 1;
        // The second axis runs 1.37 times as fast and from another phase, so the two don't move
        // along one line.
        return strength * size * vec2(swing(t, vibrato, 1.3f), swing(t * 1.37f, vibrato, 4.1f));
      },
      addPosition);
}
Tween shakeScale(Object& object, float strength, float seconds, int vibrato) {
  return shake(
      object, seconds, [=](float t) { return vec2(strength * (1 - t) * swing(t, vibrato, 0), strength * (1 - t) * swing(t, vibrato, 2)); },
      [](Object& o, vec2 by) { o.setScale(vec2(o.scale()) + by); });
}
Tween punchPosition(Object& object, vec2 punch, float seconds, int vibrato, float elasticity) {
  return shake(
      object, seconds,
      [=](float t) {
        // vibrato counts half swings, rounded up to whole ones: 5 gives 3. Phase 0 makes it start
        // from rest, in the direction of the punch.
        float s = swing(t, (vibrato + 1) / 2, 0) * (1 - t);
        // elasticity scales just the swing to the far side: at 0.5, -0.4 becomes -0.2, and at 0 it
        // never passes behind the start.
        return punch * (s < 0 ? s * elasticity : s);
      },
      addPosition);
}
