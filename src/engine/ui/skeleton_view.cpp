/*
 * Draws a skeleton into the rectangle of a UI element and advances it each frame, on game time or
 * real time.
 */
#include "engine/ui/skeleton_view.h"

#include "engine/draw/painter.h"

COMPONENT(SkeletonView, Element, data, skin, animation, timeScale, fit, zoom, realTime)

constexpr float kUnit = 64;  // canvas units to a world unit, as in the drawings

void SkeletonView::onFrame(float passed) { advance(seconds.get(passed, realTime)); }

void SkeletonView::paint(Painter& painter, const Affine& place, const Box& area, Color tint) {
  float scale = kUnit * zoom;
  vec2 origin(0, 0);
  if (Box bounds = fit ? setUpBounds() : Box{}; bounds.size().x > 0 && bounds.size().y > 0) {
    // The tighter side decides: bounds of 2 x 4 in an area of 300 x 200 allow 150 and 50, so 50.
    // The origin then brings their centre to the middle; empty bounds would divide by zero.
    vec2 room = area.size() / bounds.size();
    scale = std::min(room.x, room.y) * zoom;
    origin = bounds.centre() * -scale;
  }
  SkeletonFigure::draw(painter, place * Affine({scale, 0}, {0, scale}, origin), tint * color);
}
