// A picture on a canvas; without one, a plain box of its colour.
#pragma once
#include "engine/draw/picture.h"
#include "engine/ui/element.h"

enum class Fill { right, left, up, down, clockwise };  // which way it grows

class Image final : public Element {
 public:
  Picture picture;
  vec4 border{0, 0, 0, 0};  // left, bottom, right, top: corners that keep their size while the rest stretches
  float borderScale = 1;    // of the corners; 0: as the height demands, for bars with round ends
  bool keepAspect = false;
  bool covers = false;      // keeps its proportions, too, and fills the rectangle: what stands out is cut off
  bool nativeSize = false;  // its rectangle takes the picture's size
  bool flip = false;
  bool glow = false;
  Fill fill = Fill::right;
  float amount = 1;  // how much of it shows

  void paint(Painter& painter, const Affine& place, const Box& area, Color tint) override;
  void fitRect(Rect& rect) override;

 private:
  void paintWedge(Painter& painter, const Affine& place, const Box& area, Color tint) const;
};
