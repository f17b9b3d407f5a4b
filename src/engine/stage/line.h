// A ribbon through points, with round joins and ends when it has no texture: beams, ropes, lightning, the track of a tank.
#pragma once
#include <span>

#include "engine/draw/picture.h"
#include "engine/stage/drawable.h"

struct RibbonPoint;
enum class Blend;

class Line : public Drawable {
 public:
  std::vector<vec2> points;
  bool inWorld = true;  // the points are places in the world; else around the object
  bool closed = false;  // the last one leads back to the first
  float width = 0.2f;
  Color color, endColor;
  Picture texture;           // repeated along the line, its lower side on the right of the way
  vec2 textureOffset{0, 0};  // scrolls it, in repeats along the line
  vec2 textureScale{1, 1};   // x: repeats for each stretch that would show it undistorted; a negative y turns it over
  bool additive = false;

  float length() const;
  void draw(Painter& painter, const mat4& place) override;
  Box bounds() const override;
};

// A ribbon of plain colours whose long sides are smooth.
void drawSmooth(Painter& painter, std::span<const RibbonPoint> sections, Blend blend);
