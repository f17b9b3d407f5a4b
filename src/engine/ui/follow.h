// Keeps an element over something in the battle: a health bar, a name, a tutorial hand.
#pragma once
#include "engine/core/object.h"

class FollowWorld final : public Component {
 public:
  Ref<Object> target;
  vec2 offset{0, 0};  // canvas units
  vec2 worldOffset{0, 0};

  void follow();  // happens before each frame is drawn
};
