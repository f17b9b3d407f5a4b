/*
 * Draws an element with the size, tint and clip settled in its rectangle, unless it's transparent
 * or wholly outside the clip.
 */
#include "engine/ui/element.h"

#include "engine/draw/painter.h"
#include "engine/ui/canvas.h"

COMPONENT(Element, Drawable, color, touchable)
COMPONENT(Group, Component, alpha, tappable)

void Element::onCreate() { rectOf(*object); }

void Element::draw(Painter& painter, const mat4& place) {
  const Rect::Shown& shown = rect().shown;
  if (shown.tint.a <= 0) return;
  Box area = Box::around({0, 0}, shown.size);
  if (!shown.clip) return paint(painter, place, area, shown.tint);
  if (!shown.clip->overlaps(boxAround(area, place))) return;
  // Clips are kept in canvas units, but set in screen pixels.
  painter.setClip({canvasToScreen(shown.clip->min), canvasToScreen(shown.clip->max)});
  paint(painter, place, area, shown.tint);
  painter.clearClip();
}
