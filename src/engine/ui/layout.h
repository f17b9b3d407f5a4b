// Arranges the active children of its object in a row, a column or a grid. Happens before a frame is drawn when a size or the number of
// children changed. In between, children move freely, so they can be tweened.
#pragma once
#include "engine/ui/rect.h"

enum class Flow { row, column, grid };

class Layout final : public Component {
 public:
  Flow flow = Flow::row;
  vec2 spacing{0, 0};
  vec4 padding{0, 0, 0, 0};                  // left, bottom, right, top
  Anchors align;                             // where the children lie in the space that is left: "top", "left"...
  vec2 cell{0, 0};                           // of a grid; 0: the first child's size
  int columns = 0;                           // of a grid; 0: as many as fit
  int rows = 0;                              // of a grid that grows sideways once so many are full
  bool fill = false;                         // a row's children are as high as it is, a column's as wide; the lines of a grid share its height
  bool fitWidth = false, fitHeight = false;  // its own size follows from the children

  bool arrange(vec2 full);                 // by its own size; whether anything changed
  vec2 spaceFor(const Rect& child) const;  // beside the others; endless where its own size follows from them

 private:
  using Line = std::vector<Rect*>;
  vec2 edges() const { return {padding.x + padding.z, padding.y + padding.w}; }
  std::vector<Line> lines(vec2 room) const;
  size_t state(vec2 full) const;
  size_t arranged = 0;
};
