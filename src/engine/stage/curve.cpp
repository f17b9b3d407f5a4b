/*
 * Reads, writes and samples a smooth curve through keys. Sampling relies on places that rise
 * strictly, which read checks before it hands the curve over; keys set in code must keep to it
 * themselves. Before the first key and after the last the value stays level.
 */
#include "engine/stage/curve.h"

#include "engine/core/json.h"

float Curve::at(float progress) const {
  if (keys.empty()) return 1;
  size_t next = 0;
  while (next < keys.size() && keys[next].x <= progress) ++next;
  if (next == 0) return keys.front().y;
  if (next == keys.size()) return keys.back().y;

  auto slope = [&](size_t i) { return (keys[i + 1].y - keys[i].y) / (keys[i + 1].x - keys[i].x); };
  // Level where the curve turns, and nowhere steeper than both sides allow: so it stays between its keys.
  auto tangent = [&](size_t i) {
    if (i == 0) return slope(0);
    if (i + 1 == keys.size()) return slope(i - 1);
    float before = slope(i - 1), after = slope(i);
    // The harmonic mean leans to the gentler side: slopes 1 and 3 give 1.5. The test for 0 also
    // keeps two level sides from dividing 0 by 0.
    return before * after <= 0 ? 0 : 2 * before * after / (before + after);
  };
  const vec2 &a = keys[next - 1], &b = keys[next];
  float width = b.x - a.x, t = (progress - a.x) / width;
  float t2 = t * t, t3 = t2 * t;
  return a.y * (2 * t3 - 3 * t2 + 1) + b.y * (3 * t2 - 2 * t3) +
         width * (tangent(next - 1) * (t3 - 2 * t2 + t) + tangent(next) * (t3 - t2));
}
float Curve::most() const {
  // The curve never passes its keys, so the highest key is the highest value.
  float most = keys.empty() ? 1 : keys[0].y;
  for (vec2 key : keys) most = std::max(most, key.y);
  return most;
}

void CurveType::read(void* to, const Json& from, Reader& reader) const {
  Curve curve;
  if (from.is_number()) {
    curve = Curve(from.get<float>());
  } else if (from.is_array()) {
    for (size_t i = 0; i < from.size(); ++i)
      if (from[i].is_number())
        curve.keys.push_back({from.size() > 1 ? float(i) / float(from.size() - 1) : 0, from[i].get<float>()});
      else
        typeOf<vec2>().read(&curve.keys.emplace_back(), from[i], reader);
  } else {
    return reader.problem("a curve is written as a number, a list of numbers, or a list of [progress, value]");
  }
  // Equal places are refused too, as slope divides by the distance between them.
  for (size_t i = 1; i < curve.keys.size(); ++i)
    if (curve.keys[i].x <= curve.keys[i - 1].x) return reader.problem("the places in a curve must rise");
  *static_cast<Curve*>(to) = std::move(curve);
}
void CurveType::write(const void* from, Json& to, JsonStyle) const {
  to = Json::array();
  for (vec2 key : static_cast<const Curve*>(from)->keys) to.push_back({key.x, key.y});
}
