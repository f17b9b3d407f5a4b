/*
 * Paints a picture, or a box without one, in the first way that applies: covering, clockwise
 * wedge, box, nine-slice or plain quad. For the straight fills, partShown gives the visible part
 * as fractions, which paint lays over the area; the wedge builds triangles of its own.
 */
#include "engine/ui/image.h"

#include "engine/draw/painter.h"

ENUM(Fill, right, left, up, down, clockwise)
COMPONENT(Image, Element, picture, border, borderScale, keepAspect, covers, nativeSize, flip, glow, fill, amount)

void Image::fitRect(Rect& rect) {
  if (nativeSize && picture) rect.size = picture.size();
}

// The part that shows, as fractions from the lower left.
static Box partShown(Fill fill, float amount) {
  switch (fill) {
    case Fill::right:
      return {{0, 0}, {amount, 1}};
    case Fill::left:
      return {{1 - amount, 0}, {1, 1}};
    case Fill::up:
      return {{0, 0}, {1, amount}};
    case Fill::down:
      return {{0, 1 - amount}, {1, 1}};
    case Fill::clockwise:
      break;
  }
  return {{0, 0}, {1, 1}};
}

void Image::paint(Painter& painter, const Affine& place, const Box& whole, Color tint) {
  tint = tint * color;
  float shown = std::clamp(amount, 0.0f, 1.0f);
  // Nothing at 0, though the least length below would still show a bar's two ends.
  if (tint.a <= 0 || shown == 0) return;
  Box area = whole;
  if (keepAspect && picture) {
    vec2 size = picture.size(), room = whole.size() / size;
    // The smaller ratio makes it fit: 100 by 50 in 300 by 100 has room (3, 2) and becomes 200 by
    // 100.
    area = Box::around(whole.centre(), size * std::min(room.x, room.y));
  }
  if (covers && picture) {
    // A square picture in 200 by 100 has room (2, 1), so its full width and the middle half of its
    // height show. Fill plays no part here.
    vec2 room = whole.size() / picture.size();
    return painter.quad(picture, cornersOf(place, whole), tint, glow ? Blend::add : Blend::normal,
                        Box::around(vec2(0.5f), room / std::max(room.x, room.y)));
  }
  if (fill == Fill::clockwise && shown < 1) return paintWedge(painter, place, area, tint);

  Blend blend = glow ? Blend::add : Blend::normal;
  Box part = partShown(fill, shown);
  // With borderScale 0, a picture 40 high in a rectangle 20 high gets corners at half size.
  float scale = borderScale > 0 || !picture ? borderScale : whole.size().y / picture.size().y;
  vec4 ends = border * scale;
  if (picture && border != vec4(0)) {  // a bar with round ends is never shorter than them
    // Ends of 20 each on a bar 200 long make 0.2 the least part, even at an amount of 0.05. The
    // cap at 1 keeps it inside an area shorter than its ends.
    vec2 least = glm::min(vec2(1), vec2(ends.x + ends.z, ends.y + ends.w) / area.size());
    if (fill == Fill::right) part.max.x = std::max(part.max.x, least.x);
    if (fill == Fill::left) part.min.x = std::min(part.min.x, 1 - least.x);
    if (fill == Fill::up) part.max.y = std::max(part.max.y, least.y);
    if (fill == Fill::down) part.min.y = std::min(part.min.y, 1 - least.y);
  }
  Box box{area.min + part.min * area.size(), area.min + part.max * area.size()};
  if (!picture) return painter.box(place, box, tint, blend);
  if (border != vec4(0)) return painter.nineSlice(picture, place, box, border, tint, blend, scale);
  Corners corners = cornersOf(place, box);
  if (flip) std::swap(corners[0], corners[1]), std::swap(corners[2], corners[3]);
  painter.quad(picture, corners, tint, blend, part);
}

// From the top around the middle, as a clock's hand goes.
void Image::paintWedge(Painter& painter, const Affine& place, const Box& area, Color tint) const {
  std::vector<Vertex> points;
  auto add = [&](vec2 uv) { points.push_back({place(area.min + uv * area.size()), uv, tint}); };
  auto onEdge = [](float turn) {
    vec2 way(std::sin(turn * 2 * kPi), std::cos(turn * 2 * kPi));
    // Stretched until the longer side is a half, which puts the point on the square's edge: a turn
    // of 0.125 lands on the corner (1, 1).
    return vec2(0.5f) + way * (0.5f / std::max(std::abs(way.x), std::abs(way.y)));
  };
  add({0.5f, 0.5f});
  add(onEdge(0));
  // Corners already passed need points of their own, or the triangles would cut them off. At 0.5
  // two are added, which makes three triangles.
  for (float corner : {0.125f, 0.375f, 0.625f, 0.875f})
    if (corner < amount) add(onEdge(corner));
  add(onEdge(amount));
  std::vector<int> indices;
  for (int i = 1; i + 1 < int(points.size()); ++i) indices.insert(indices.end(), {0, i, i + 1});
  painter.triangles(picture, points, indices, glow ? Blend::add : Blend::normal);
}
