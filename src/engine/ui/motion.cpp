/*
 * Makes tweens for single values of rectangles, elements, groups, images and labels. All but
 * countTo go through towards, which blends from the value found at its first step to the given
 * one; the slides also place the rectangle after each write.
 */
#include "engine/ui/motion.h"

// Where a value starts is read when the tween does, after its delay.
template <class V, class Read, class Write>
static Tween towards(Trackable& target, V to, float seconds, Read read, Write write) {
  // from lives in the mutable lambda, so later steps keep the start that the first one read. From
  // 10 to 30, t = 0.25 writes 15.
  return tween(target, seconds, [to, read, write, from = std::optional<V>()](float t) mutable {
    if (!from) from = read();
    write(V(*from + (to - *from) * t));
  });
}

Tween slideTo(Rect& rect, vec2 at, float seconds) {
  return towards(
      rect, at, seconds, [&rect] { return rect.at; }, [&rect](vec2 p) { rect.at = p, rect.place(); });
}
// Writes x alone, so it can run together with slideYTo on one rectangle.
Tween slideXTo(Rect& rect, float x, float seconds) {
  return towards(
      rect, x, seconds, [&rect] { return rect.at.x; }, [&rect](float v) { rect.at.x = v, rect.place(); });
}
Tween slideYTo(Rect& rect, float y, float seconds) {
  return towards(
      rect, y, seconds, [&rect] { return rect.at.y; }, [&rect](float v) { rect.at.y = v, rect.place(); });
}
Tween fadeTo(Element& element, float alpha, float seconds) {
  return towards(
      element, alpha, seconds, [&element] { return element.color.a; }, [&element](float a) { element.color.a = a; });
}
Tween fadeTo(Group& group, float alpha, float seconds) {
  return towards(
      group, alpha, seconds, [&group] { return group.alpha; }, [&group](float a) { group.alpha = a; });
}
Tween fillTo(Image& image, float amount, float seconds) {
  return towards(
      image, amount, seconds, [&image] { return image.amount; }, [&image](float a) { image.amount = a; });
}
Tween countTo(Label& label, int64_t from, int64_t to, float seconds, std::function<std::string(int64_t)> text) {
  return tween(label, seconds, [&label, from, to, text = std::move(text)](float t) {
    // The end is given as it is, since a double can't hold every large int64_t. Before that it
    // rounds: 0 to 5 at t = 0.5 shows 3.
    int64_t now = t >= 1 ? to : from + std::llround(double(to - from) * t);
    label.text = text ? text(now) : std::to_string(now);
  });
}
