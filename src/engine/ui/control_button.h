// A button on the screen that holds one of the game's controls, as its key does.
#pragma once
#include "engine/input/input.h"
#include "engine/ui/pointing.h"

class ControlButton final : public Component, public PointerTaker {
 public:
  Control control = Control::fire;

  void pressed(const Touch&) override { hold(true); }
  void released(const Touch&) override { hold(false); }
  void onDisable() override { hold(false); }

 private:
  void hold(bool down);
};
