// What can be seen: sprites, lines, ground, particles, skeletons, and the elements of the user interface.
// The stage walks the tree, sorts what it finds by layer, order and place in the tree, and has each draw itself.
#pragma once
#include "engine/core/object.h"

class Painter;

enum class Sorting { sky, back, ground, object, effect, front };

inline constexpr Color kInk = Color::hex(0x1b2030);  // the outline of everything

class Drawable : public Component {
 public:
  Sorting sorting = Sorting::object;
  int order = 0;  // higher is nearer; equal ones stand in tree order

  // White for a moment, as after a hit. Those that can flash draw themselves once more, additively, while flashing.
  void flash(float seconds = 0.06f);
  bool flashing() const;

  // place: the object's place in the world as it is to be shown now, between two physics steps. Code must never keep it.
  virtual void draw(Painter& painter, const mat4& place) = 0;
  // What it covers around the object's origin, so that what no camera sees is skipped; an empty box is always drawn.
  virtual Box bounds() const { return {}; }
  // Whether a point around the object's origin lies on it, for those that can be pointed at.
  virtual bool covers(vec2) const { return false; }

 private:
  double flashEnd = 0;  // game time
};
void flash(Object& all, float seconds = 0.06f);  // everything on the object and below
