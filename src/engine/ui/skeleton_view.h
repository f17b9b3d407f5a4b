// A skeleton on a canvas: the tank in the garage, the boss on a poster. What stands on its object moves with the rectangle, not the bones.
#pragma once
#include "engine/skeleton/skeleton_figure.h"
#include "engine/ui/element.h"

class SkeletonView final : public Element, public SkeletonFigure {
 public:
  bool fit = true;  // as large as its rectangle allows, in its middle; else its origin is there, 64 canvas units to a world unit
  float zoom = 1;
  bool realTime = false;  // goes on while the game is frozen

  void paint(Painter& painter, const Affine& place, const Box& area, Color tint) override;
  void onFrame(float passed) override;

 private:
  FrameSeconds seconds;
};
