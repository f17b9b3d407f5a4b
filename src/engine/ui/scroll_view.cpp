/*
 * Moves a content Rect behind a window by drag, throw, wheel or scrollTo. All of them end in
 * move(), which turns the offset into the content's position and tells listeners. While a finger
 * holds it, onFrame measures the speed; after that it lets the throw run out and pulls the content
 * back from beyond its ends, unless a tween is running.
 */
#include "engine/ui/scroll_view.h"

#include "engine/ui/canvas.h"
#include "engine/ui/rect.h"

COMPONENT(ScrollView, Component, horizontal, vertical, content)

constexpr float kSlowing = 3.5f;     // a throw loses so much of its speed a second, as a power of e
constexpr float kSpring = 14;        // and comes back from beyond the end
constexpr float kResistance = 0.4f;  // beyond the end, the content follows the finger only so much
constexpr float kNotch = 130;        // of the wheel

void ScrollView::onCreate() {
  if (!content) return;
  vec2 upperLeft(0, 1);
  // Both anchors on one point make the content keep its own size on this axis, so it can be larger
  // than the window.
  if (horizontal) content->anchors.min.x = content->anchors.max.x = upperLeft.x;
  if (vertical) content->anchors.min.y = content->anchors.max.y = upperLeft.y;
  content->pivot.reset();
  move(offset_);
}

vec2 ScrollView::range() const {
  if (!content) return {0, 0};
  // Content 1000 high in a window of 400 can go 600; smaller content can't go at all.
  vec2 more = glm::max(vec2(0), content->fullSize() - rectOf(*object).fullSize());
  return {horizontal ? more.x : 0, vertical ? more.y : 0};
}

void ScrollView::move(vec2 offset) {
  if (!content) return;
  if (horizontal) content->at.x = -offset.x;
  // The canvas counts upwards and the offset downwards, hence no minus here. Nothing is clamped,
  // since drags may go beyond the end.
  if (vertical) content->at.y = offset.y;
  content->place();
  if (offset == offset_) return;
  offset_ = offset;
  scrolled(offset_);
}
void ScrollView::scrollTo(vec2 to, float seconds) {
  goal = glm::clamp(to, vec2(0), range());
  speed = {0, 0};
  motion.stop();
  if (seconds <= 0) return move(goal);
  motion = tween(*this, seconds, [this, from = offset_, to = goal](float t) { move(from + (to - from) * t); }).realTime();
}

bool ScrollView::takesDrag(vec2 way) const {
  vec2 far = range();
  // The longer direction decides, so a drag along an axis with nothing to scroll isn't taken.
  return std::abs(way.x) > std::abs(way.y) ? far.x > 0 : far.y > 0;
}
void ScrollView::dragBegan(const Touch&) {
  held = true;
  motion.stop();
  before = offset_;
  speed = {0, 0};
}
void ScrollView::dragged(const Touch& touch) {
  vec2 moved = object->toLocal(touch.at) - object->toLocal(touch.at - touch.moved);
  vec2 way(-moved.x, moved.y), far = range();
  for (int axis : {0, 1}) {
    if (far[axis] <= 0) way[axis] = 0;
    // Only the way further out is slowed, 10 becoming 4; the way back follows the finger fully.
    bool outwards = way[axis] < 0 ? offset_[axis] < 0 : offset_[axis] > far[axis];
    if (outwards) way[axis] *= kResistance;
  }
  move(offset_ + way);
}
void ScrollView::dragEnded(const Touch&) { held = false; }

bool ScrollView::wheel(float notches) {
  vec2 far = range();
  if (far == vec2(0)) return false;
  // Quick notches add up from the goal, not from wherever the tween has got to.
  vec2 from = motion.running() ? goal : offset_;
  scrollTo(from - (far.y > 0 ? vec2(0, notches) : vec2(notches, 0)) * kNotch, 0.2f);
  return true;
}

// On real time: lists scroll while the game is frozen.
void ScrollView::onFrame(float) {
  float passed = realFrameTime();
  if (passed <= 0 || motion.running()) return;
  if (held) {
    // Smoothed over frames; a finger that rests for three frames leaves 0.4 * 0.4 * 0.4, about 6%,
    // of the throw.
    speed = speed * 0.4f + (offset_ - before) / passed * 0.6f;
    before = offset_;
    return;
  }
  vec2 far = range(), now = offset_;
  for (int axis : {0, 1}) {
    float end = std::clamp(now[axis], 0.0f, far[axis]);
    if (end != now[axis]) {
      speed[axis] = 0;
      // The exponent makes the pull independent of the frame rate. It would never quite arrive, so
      // the last half unit is jumped.
      now[axis] += (end - now[axis]) * (1 - std::exp(-kSpring * passed));
      if (std::abs(end - now[axis]) < 0.5f) now[axis] = end;
    } else if (speed[axis] != 0) {
      now[axis] += speed[axis] * passed;
      speed[axis] *= std::exp(-kSlowing * passed);
      if (std::abs(speed[axis]) < 8) speed[axis] = 0;
    }
  }
  if (now != offset_) move(now);
}
