// A value that the player drags. The part named "Filled" reaches up to it, and the one named "Knob" stands on it.
#pragma once
#include "engine/ui/pointing.h"

class Rect;

class Slider final : public Component, public PointerTaker {
 public:
  float low = 0, high = 1, value = 0;
  bool whole = false;  // only whole numbers
  bool interactable = true;
  Ref<Rect> filled, knob;

  Event<float> changed;  // also when set by code

  void set(float value);

  bool takesDrag(vec2) const override { return true; }
  void pressed(const Touch& t) override { follow(t); }
  void dragged(const Touch& t) override { follow(t); }
  void onCreate() override { show(); }

 private:
  void follow(const Touch&);
  void show();
};
