/*
 * Builds a ribbon along a path and hands it to the painter. draw leaves out repeated points, then
 * has Ribbon append cross sections from start to end: caps or flat cuts at open ends, joints at
 * the corners. Colours and texture places are filled in last, once the whole length is known.
 * Plain ribbons go through drawSmooth, textured ones straight to the painter.
 */
#include "engine/stage/line.h"

#include "engine/draw/painter.h"

COMPONENT(Line, Drawable, points, inWorld, closed, width, color, endColor, texture, textureOffset, textureScale, additive)

static vec2 leftOf(vec2 way) { return {-way.y, way.x}; }

float Line::length() const {
  float sum = 0;
  for (size_t i = 1; i < points.size(); ++i) sum += glm::distance(points[i - 1], points[i]);
  return closed && points.size() > 2 ? sum + glm::distance(points.back(), points.front()) : sum;
}

Box Line::bounds() const {
  if (inWorld || points.empty()) return {};
  Box box{points[0], points[0]};
  for (vec2 p : points) box = {glm::min(box.min, p), glm::max(box.max, p)};
  return {box.min - width, box.max + width};
}

namespace {
struct Ribbon {
  std::vector<RibbonPoint> sections;
  float half;

  void cut(vec2 low, vec2 high, float along) { sections.push_back({low, high, along, {}}); }
  // Half a disc, from its tip to the full width or back.
  void cap(vec2 at, vec2 way, float along, bool start) {
    constexpr int kSteps = 6;
    for (int i = 0; i <= kSteps; ++i) {
      // At the start the angle grows from 0, a tip of no width, to 90 degrees, the full width; at
      // the end it runs back.
      float angle = (start ? i : kSteps - i) * (kPi / 2 / kSteps);
      vec2 middle = at + way * (std::cos(angle) * half * (start ? -1.0f : 1.0f)), side = leftOf(way) * (std::sin(angle) * half);
      cut(middle - side, middle + side, along);
    }
  }
  // The outer side goes round the corner, the inner one stays where both edges meet.
  void joint(vec2 at, vec2 from, vec2 to, float along, float reach) {
    float turn = std::atan2(from.x * to.y - from.y * to.x, glm::dot(from, to));
    vec2 middle = glm::normalize(leftOf(from) + leftOf(to) + vec2(1e-6f));
    // A right angle gives half / cos 45 degrees, about 1.41 * half. The cosine is held at 0.05 or
    // more, and the result by the shorter neighbouring stretch, so that a sharp turn does not
    // throw the corner far away.
    float inner = std::min(half / std::max(0.05f, std::cos(turn / 2)), std::max(half, reach));
    // At most 0.35 radians a step: a right angle takes 5.
    int steps = std::max(1, int(std::ceil(std::abs(turn) / 0.35f)));
    for (int i = 0; i <= steps; ++i) {
      float angle = turn * (float(i) / steps);
      vec2 normal = leftOf(from) * std::cos(angle) - from * std::sin(angle);
      if (turn >= 0)
        cut(at - normal * half, at + middle * inner, along);
      else
        cut(at - middle * inner, at + normal * half, along);
    }
  }
};
}  // namespace

void Line::draw(Painter& painter, const mat4& matrix) {
  Affine place = inWorld ? Affine() : Affine(matrix);
  std::vector<vec2> path;
  // Two points in one place would give no direction to normalize.
  for (vec2 p : points)
    if (path.empty() || glm::distance(path.back(), place(p)) > 1e-4f) path.push_back(place(p));
  bool ring = closed && path.size() > 2;
  if (ring) path.push_back(path[0]);
  if (path.size() < 2) return;

  Ribbon ribbon{{}, width / 2 * (inWorld ? 1 : place.scale())};
  std::vector<vec2> ways;
  for (size_t i = 1; i < path.size(); ++i) ways.push_back(glm::normalize(path[i] - path[i - 1]));
  auto distance = [&](size_t i) { return glm::distance(path[i], path[i + 1]); };
  auto jointAt = [&](size_t i, size_t before, size_t after, float along) {
    ribbon.joint(path[i], ways[before], ways[after], along, std::min(distance(before), distance(after)));
  };
  float along = 0;
  size_t last = path.size() - 1;
  // A ring gets the same joint at its start and at its end, so that both meet there.
  if (ring)
    jointAt(0, last - 1, 0, 0);
  else if (!texture)
    ribbon.cap(path[0], ways[0], 0, true);
  else
    ribbon.cut(path[0] - leftOf(ways[0]) * ribbon.half, path[0] + leftOf(ways[0]) * ribbon.half, 0);
  for (size_t i = 1; i <= last; ++i) {
    along += distance(i - 1);
    if (i < last)
      jointAt(i, i - 1, i, along);
    else if (ring)
      jointAt(i, last - 1, 0, along);
    else if (!texture)
      ribbon.cap(path[i], ways[i - 1], along, false);
    else
      ribbon.cut(path[i] - leftOf(ways[i - 1]) * ribbon.half, path[i] + leftOf(ways[i - 1]) * ribbon.half, along);
  }

  vec2 own = texture ? texture.size() : vec2(1);
  bool turned = (place.x.x * place.y.y < place.x.y * place.y.x) != (textureScale.y < 0);  // a mirrored object mirrors its line
  // In the world, with a width of 0.2 and a picture twice as wide as high, one repeat takes 0.4
  // units: 2.5 a unit at a scale of 1.
  float repeats = textureScale.x / (ribbon.half * 2 * own.x / own.y);
  for (RibbonPoint& section : ribbon.sections) {
    // Must come before the next line, which turns along from units into repeats.
    section.color = mix(color, endColor, section.along / along);
    section.along = section.along * repeats + textureOffset.x;
    if (turned) std::swap(section.low, section.high);
  }
  Blend blend = additive ? Blend::add : Blend::normal;
  texture ? painter.ribbon(texture, ribbon.sections, blend) : drawSmooth(painter, ribbon.sections, blend);
}

void drawSmooth(Painter& painter, std::span<const RibbonPoint> sections, Blend blend) {
  float soft = 0.5f / painter.pixelsPerUnit();  // each side fades from so much inside to so much outside
  std::vector<Vertex> vertices;
  std::vector<int> indices;
  for (const RibbonPoint& s : sections) {
    float width = glm::distance(s.low, s.high);
    // A section of no width, such as the tip of a cap, has no direction and gets 0. The inner step
    // stops at the middle, so that the two sides of a very thin ribbon do not cross.
    vec2 up = width > 0 ? (s.high - s.low) / width : vec2(0), rim = up * soft, in = up * std::min(soft, width / 2);
    Color clear = s.color.withAlpha(0);
    for (const Vertex& v :
         {Vertex{s.low - rim, {}, clear}, {s.low + in, {}, s.color}, {s.high - in, {}, s.color}, {s.high + rim, {}, clear}})
      vertices.push_back(v);
    // Joins this section to the one before; v is -4 at the first, which has none.
    int v = int(vertices.size()) - 8;
    for (int band = 0; v >= 0 && band < 3; ++band, ++v) indices.insert(indices.end(), {v, v + 1, v + 5, v, v + 5, v + 4});
  }
  painter.triangles({}, vertices, indices, blend);
}
