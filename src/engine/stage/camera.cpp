/*
 * Turns places in the world into pixels and back, with one scale for both directions: a viewport
 * 1080 pixels high and a size of 9.5 give 1080 / 19, about 57 pixels a unit.
 */
#include "engine/stage/camera.h"

#include "engine/core/template.h"
#include "engine/stage/stage.h"

COMPONENT(CameraBase, Component, viewport, order, sees)
COMPONENT(Camera, CameraBase, size)

Box CameraBase::area() const { return {viewport.min * screenSize(), viewport.max * screenSize()}; }

vec2 Camera::toScreen(vec2 world) const {
  Box pixels = area();
  return pixels.centre() + (world - object->position()) * (pixels.size().y / (2 * size));
}
vec2 Camera::toWorld(vec2 screen) const {
  Box pixels = area();
  return object->position() + (screen - pixels.centre()) * (2 * size / pixels.size().y);
}
Box Camera::view() const {
  Box pixels = area();
  return {toWorld(pixels.min), toWorld(pixels.max)};
}
Camera* Camera::main() {
  // Kept between calls, and searched for again only once it is gone or no longer runs.
  static Ref<Camera> known;
  if (!known || !known->running()) known = find<Camera>();
  return known.get();
}
