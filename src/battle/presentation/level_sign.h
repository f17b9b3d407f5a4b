// Tells a tank's level above its health bar, in the lane battle, where tanks of the same kind differ.
#pragma once
#include "engine/draw/text.h"
#include "engine/stage/drawable.h"

class LevelSign : public Drawable {
 public:
  LevelSign() { sorting = Sorting::effect; }
  void show(int level);
  void draw(Painter& painter, const mat4& place) override;

 private:
  TextBlock text;
};
