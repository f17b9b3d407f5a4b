// What a component implements so that clips can change more than its object's angle, scale and activity.
#pragma once
#include "engine/core/basics.h"

// Pictures, texts, groups of elements: whatever has a colour, or only an alpha.
class ClipColored {
 public:
  virtual ~ClipColored() = default;
  virtual Color clipColor() const = 0;
  virtual void setClipColor(Color color) = 0;
};

// Whatever sets its object's place by itself, as rectangles on a canvas do.
class ClipPlaced {
 public:
  virtual ~ClipPlaced() = default;
  virtual vec2 clipPlace() const = 0;
  virtual void setClipPlace(vec2 at) = 0;
};
