#include "battle/units/wheels.h"

#include "engine/core/template.h"
#include "engine/physics/collider.h"
#include "engine/stage/stage.h"

ENUM(WheelRole, front, back, top, bottom, hidden, both)
COMPONENT(SingleWheel, Component, Type, tension_radius, num_points, diff1, diff2, angleRot)
NEEDS(SingleWheel, CircleCollider)
COMPONENT(TrackMain, Line)

std::vector<std::vector<vec2>> SingleWheel::points() const {
  float r = get<CircleCollider>()->radius * tension_radius;
  if (Type == WheelRole::both) return {{{0, r}}, {{0, -r}}};
  if (Type == WheelRole::top) return {{{0, r}}};
  if (Type != WheelRole::front && Type != WheelRole::back) return {{{0, -r}}};
  std::vector<vec2> arc;
  for (int k = num_points - 1; k >= 0; --k) {
    float angle = float(k + diff1) * kPi / float(num_points + diff2) + radians(angleRot);
    arc.push_back(vec2(std::cos(angle), std::sin(angle)) * r);
  }
  return {arc};
}

// The wheels stand in the order in which the track meets them. Those with a track above and below go in at their own number, so that the
// way back passes them in the opposite order; the ends of the track go in at the last wheel's, which is between the two ways.
void TrackMain::InitTrack() {
  holders.clear();
  int number = 0, last = int(object->children().size()) - 1;
  for (Object* child : object->children()) {
    auto wheel = child->get<SingleWheel>();
    if (!wheel) continue;
    auto groups = wheel->points();
    bool isEnd = wheel->Type == WheelRole::front || wheel->Type == WheelRole::back;
    size_t at = wheel->Type == WheelRole::both ? number : isEnd ? last : holders.size();
    auto place = holders.begin() + std::min(at, holders.size());
    for (auto group = groups.rbegin(); group != groups.rend(); ++group) place = holders.insert(place, {child, std::move(*group)});
    ++number;
  }
  if (!texture) return;
  constexpr float kOutside = 0.36f;  // share of its width that lies outside the rims: on that it stands
  for (Object* child : object->children())
    if (auto rim = child->get<CircleCollider>()) rim->radius += width * kOutside;
}

void TrackMain::draw(Painter& painter, const mat4& place) {
  points.clear();
  for (const Holder& holder : holders) {
    vec2 middle = shownInParent(*holder.wheel)[3];
    for (vec2 point : holder.points) points.push_back(middle + point);
  }
  Line::draw(painter, place);
}
