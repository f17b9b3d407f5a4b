// What can be seen: sprites, lines, ground, particles, skeletons, and the elements of the user interface.
// The stage walks the tree, sorts what it finds by layer, order and place in the tree, and has each draw itself.
#pragma once
#include "engine/core/object.h"

class Painter;

enum class Sorting { sky, back, ground, object, effect, front };

class Drawable : public Component {
 public:
  Sorting sorting = Sorting::object;
  int order = 0;  // higher is nearer; equal ones stand in tree order

  // place: the object's place in the world as it is to be shown now, between two physics steps. Code must never keep it.
  virtual void draw(Painter& painter, const mat4& place) = 0;
  // What it covers around the object's origin, so that what no camera sees is skipped; an empty box is always drawn.
  virtual Box bounds() const { return {}; }
};
