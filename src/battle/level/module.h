// A piece of terrain. Its two upper corners let the level chain pieces end to end.
#pragma once
#include "engine/core/object.h"

class Ground;
class Picture;
struct GroundLook;
template <class T>
class Preset;

class Module : public Component {
 public:
  int startPoint = 1;  // the ground's point that is its left corner; the right one is the last but one

  vec2 topLeft{0, 0}, topRight{0, 0};  // around the object

  void Initialized();
  void setLook(const Preset<GroundLook>& look, Color light);
  void scatter(const std::vector<Picture>& things, Color light);  // along the way, a few units apart
};
