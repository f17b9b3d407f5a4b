// On the one button that a screen is about: Enter or Space presses it, while a tap would reach it.
#pragma once
#include "engine/core/object.h"

bool enterPressed();  // or Space

class MainButton : public Component {
 public:
  void onEnable() override;
  void onFrame(float) override;

 private:
  bool reachable() const;
  double shown = 0;
};
