// A button on the screen that holds one of the game's controls, as its key does, while any thumb is on it.
#pragma once
#include <set>

#include "engine/input/input.h"
#include "engine/ui/pointing.h"

class ControlButton final : public Component, public PointerTaker {
 public:
  Control control = Control::fire;

  bool slidesOn() const override { return true; }
  void pressed(const Touch& touch) override { thumbs.insert(touch.pointer), hold(); }
  void released(const Touch& touch) override { thumbs.erase(touch.pointer), hold(); }
  void onDisable() override { thumbs.clear(), hold(); }

 private:
  void hold();
  std::set<int> thumbs;  // on it
};
