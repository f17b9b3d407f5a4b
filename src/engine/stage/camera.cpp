#include "engine/stage/camera.h"

#include "engine/core/template.h"
#include "engine/stage/drawable.h"
#include "engine/stage/stage.h"

ENUM(Sorting, sky, back, ground, object, effect, front)
COMPONENT(Drawable, Component, sorting, order)
COMPONENT(CanvasBase, Component, order)
COMPONENT(Camera, Component, size, viewport, order, sees)

static Box pixels(const Camera& c) { return {c.viewport.min * screenSize(), c.viewport.max * screenSize()}; }

vec2 Camera::toScreen(vec2 world) const {
  Box area = pixels(*this);
  return area.centre() + (world - object->position()) * (area.size().y / (2 * size));
}
vec2 Camera::toWorld(vec2 screen) const {
  Box area = pixels(*this);
  return object->position() + (screen - area.centre()) * (2 * size / area.size().y);
}
Box Camera::view() const {
  Box area = pixels(*this);
  return {toWorld(area.min), toWorld(area.max)};
}
bool Camera::isInView(vec2 p, float margin) const {
  Box box = view();
  return Box{box.min - margin, box.max + margin}.contains(p);
}
Camera* Camera::main() {
  static Ref<Camera> known;
  if (!known || !known->running()) known = find<Camera>();
  return known.get();
}
