// Cameras show a part of the world in a part of the screen. Screen points are in pixels from the lower left.
#pragma once
#include "engine/core/layers.h"
#include "engine/core/object.h"

class CameraBase : public Component {
 public:
  Box viewport{{0, 0}, {1, 1}};  // the part of the screen it fills, from the lower left
  int order = 0;                 // later ones draw over earlier ones
  LayerMask sees = LayerMask::all();

  Box area() const;  // its viewport in pixels
};

// The eye of the battle: shows so many units from top to bottom, around its object's place.
class Camera : public CameraBase {
 public:
  float size = 9.5f;  // units from the middle to the top

  vec2 toScreen(vec2 world) const;
  vec2 toWorld(vec2 screen) const;
  Box view() const;                                                          // what it shows of the world: the screen's edges
  Object* objectAt(vec2 screen, LayerMask layers = LayerMask::all()) const;  // the topmost one with a sprite there

  static Camera* main();  // the first running one; none when there is none
};
