/*
 * Draws a picture or a plain box, cut down to its filled part, and makes the tweens that change
 * its colour, alpha and fill. draw() gives the bounds to drawOnce(), which applies the flips and
 * cuts the area straight, or leaves a round cut to drawSwept(). The tweens only write the sprite's
 * fields, which the next draw reads.
 */
#include "engine/stage/sprite.h"

#include "engine/draw/painter.h"

ENUM(FillWay, right, left, up, down, clockwise, counterclockwise)
COMPONENT(Sprite, Drawable, picture, color, size, pivot, flipX, flipY, tiled, additive, fill, fillWay)

vec2 Sprite::drawnSize() const {
  // Each axis is settled by itself: with size {3, 0} and a picture of 128 by 64, the result is 3
  // by 1.
  if (size.x != 0 && size.y != 0) return size;
  vec2 own = picture ? picture.size() * kUnitsPerPictureUnit : vec2(0);
  return {size.x != 0 ? size.x : own.x, size.y != 0 ? size.y : own.y};
}
Box Sprite::bounds() const {
  vec2 drawn = drawnSize();
  return {-pivot * drawn, (vec2(1) - pivot) * drawn};
}

// The area as far as a hand has swept it, starting at the top.
static void drawSwept(Painter& painter, const Sprite& s, const Affine& place, const Box& area, Blend blend) {
  float turn = s.fill * 2 * kPi, side = s.fillWay == FillWay::clockwise ? 1.0f : -1.0f;
  std::vector<float> angles{0};
  // The fan needs a point at each corner the hand has passed, or it would cut the corner off. A
  // fill of 0.5 gives the angles 0, 45, 135 and 180 degrees.
  for (float corner : {0.25f, 0.75f, 1.25f, 1.75f})
    if (corner * kPi < turn) angles.push_back(corner * kPi);
  angles.push_back(turn);

  std::vector<Vertex> vertices{{place(area.centre()), {0.5f, 0.5f}, s.color}};
  std::vector<int> indices;
  for (float angle : angles) {
    vec2 way{side * std::sin(angle), std::cos(angle)};
    // Dividing by the longer side pushes the direction out to the square's edge: 45 degrees lands
    // on (1, 1).
    vec2 part = vec2(0.5f) + way * (0.5f / std::max(std::abs(way.x), std::abs(way.y)));
    vertices.push_back({place(area.min + part * area.size()), part, s.color});
    int last = int(vertices.size()) - 1;
    if (last > 1) indices.insert(indices.end(), {0, last - 1, last});
  }
  painter.triangles(s.picture, vertices, indices, blend);
}

static void drawOnce(Painter& painter, const Sprite& s, Affine place, Box area, Blend blend) {
  // Mirrors about the middle of the area, not the pivot, so the sprite stays where it is.
  if (s.flipX) place = place * Affine({-1, 0}, {0, 1}, {area.min.x + area.max.x, 0});
  if (s.flipY) place = place * Affine({1, 0}, {0, -1}, {0, area.min.y + area.max.y});
  // The comparisons here and below rely on the order of FillWay.
  if (s.fillWay >= FillWay::clockwise && s.fill < 1) return drawSwept(painter, s, place, area, blend);

  FillWay way = s.fillWay;  // as seen: a flip of the picture doesn't turn it
  // With flipX, a quarter filled to the right is cut as 0.75 to 1, which the mirror shows on the
  // left.
  if (s.flipX && way <= FillWay::left) way = way == FillWay::right ? FillWay::left : FillWay::right;
  if (s.flipY && (way == FillWay::up || way == FillWay::down)) way = way == FillWay::up ? FillWay::down : FillWay::up;
  Box part{{0, 0}, {1, 1}};
  if (way == FillWay::right) part.max.x = s.fill;
  if (way == FillWay::left) part.min.x = 1 - s.fill;
  if (way == FillWay::up) part.max.y = s.fill;
  if (way == FillWay::down) part.min.y = 1 - s.fill;
  // The quad gets the same part of the picture, so it is cut and not squeezed.
  area = {area.min + part.min * area.size(), area.min + part.max * area.size()};

  if (!s.picture)
    painter.box(place, area, s.color, blend);
  else if (s.tiled)
    painter.tiled(s.picture, place, area, s.picture.size() * kUnitsPerPictureUnit, s.color, blend);
  else
    painter.quad(s.picture, cornersOf(place, area), s.color, blend, part);
}

void Sprite::draw(Painter& painter, const mat4& place) {
  if (fill <= 0 || color.a <= 0) return;
  drawOnce(painter, *this, place, bounds(), additive ? Blend::add : Blend::normal);
  if (flashing())
    for (int i = 0; i < 2; ++i) drawOnce(painter, *this, place, bounds(), Blend::add);  // once isn't white enough for dark colours
}

// From how it is when the tween begins, which may be after a delay.
template <class Value>
static Tween change(Sprite& sprite, Value Sprite::*what, Value to, float seconds) {
  return tween(sprite, seconds, [&sprite, what, to, from = std::optional<Value>()](float part) mutable {
    if (!from) from = sprite.*what;
    if constexpr (std::is_same_v<Value, Color>)
      sprite.*what = mix(*from, to, part);
    else
      sprite.*what = *from + (to - *from) * part;
  });
}
Tween colorTo(Sprite& sprite, Color to, float seconds) { return change(sprite, &Sprite::color, to, seconds); }
Tween fillTo(Sprite& sprite, float to, float seconds) { return change(sprite, &Sprite::fill, to, seconds); }
// Touches alpha alone, so the other channels can change meanwhile; colorTo() writes alpha too.
Tween fadeTo(Sprite& sprite, float alpha, float seconds) {
  return tween(sprite, seconds, [&sprite, alpha, from = std::optional<float>()](float part) mutable {
    if (!from) from = sprite.color.a;
    sprite.color.a = *from + (alpha - *from) * part;
  });
}
