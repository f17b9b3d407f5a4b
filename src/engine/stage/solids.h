// Small scenes in perspective, made of untextured solids: an island of houses that fill with colour as they are built.
// A Diorama shows everything below its object through its eye; the ordinary cameras leave that out. Things stand in it by the usual
// places in 3D: x to the right, y up, z towards the viewer. Sprites and particles in it face the eye; those sorted as sky
// or back lie behind all solids, and front ones over them.
#pragma once
#include "engine/stage/camera.h"
#include "engine/stage/gradient.h"

class Painter;

enum class Shape { box, cylinder, cone, roof, outline };  // outline: stands up from its points on the ground (x, z)

struct SolidPart {
  Shape shape = Shape::box;
  vec3 at{0, 0, 0};    // the middle of its lower side
  vec3 size{1, 1, 1};  // width, height, depth
  float turn = 0;      // degrees about the upright axis
  float top = 1;       // width of the upper side as a part of the lower one, for boxes, cylinders and outlines
  int sides = 12;      // of cylinders and cones
  Color color;
  std::vector<vec2> points;  // of an outline, convex

  bool operator==(const SolidPart&) const = default;
};
struct SolidBody;  // a part's corners and sides

class Solid : public Component {
 public:
  std::vector<SolidPart> parts;
  float fill = 1;  // its colours are there up to this part of its height; grey above
  Color unfilled = Color::hex(0xbac5d8);
  Color tint;
  bool outline = true;
  bool ground = false;  // what hangs below its object casts shadows on it

  float height() const;  // of its highest part
  const std::vector<SolidBody>& bodies() const;

 private:
  mutable std::shared_ptr<const std::vector<SolidBody>> built;
};

class Diorama : public CameraBase {
 public:
  Ref<Object> eye;   // looks along its own -z
  float angle = 40;  // degrees from the lower to the upper side of the picture
  Gradient sky;      // behind everything, from below; no keys: nothing

  // Screen points are in pixels from the lower left.
  vec2 toScreen(vec3 world) const;
  vec3 toWorld(vec2 screen, float distance) const;              // so far from the eye
  bool onGround(vec2 screen, float height, vec3& world) const;  // where the line of sight meets a level plane; false when it doesn't
  Object* objectAt(vec2 screen, LayerMask layers = LayerMask::all()) const;  // the nearest one with a solid or sprite there
  float pixelsPerUnit(vec3 world) const;

  void draw(Painter& painter);
};
