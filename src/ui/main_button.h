// On the one button that a screen is about: Enter or Space presses it, while a tap would reach it.
#pragma once
#include "engine/core/object.h"

bool enterPressed();  // or Space

class MainButton : public Component {
 public:
  void onEnable() override;
  void onFrame(float) override;

 private:
  double shown = 0;
};

// On a button that has to be quick: the key with this name presses it, while a tap would reach it.
class KeyButton : public Component {
 public:
  std::string key;

  void onFrame(float) override;
};
