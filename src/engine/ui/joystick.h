// A stick under the player's thumb. A fixed one stays where it is; one that wanders comes to where its area is pressed, and follows a thumb
// that goes too far.
#pragma once
#include "engine/ui/pointing.h"

class Joystick final : public Component, public PointerTaker {
 public:
  Ref<Object> plate;  // carries the knob
  Ref<Object> knob;
  float reach = 90;  // of the knob
  bool wanders = false;

  vec2 direction() const { return way; }  // up to length 1
  void rest();

  bool takesDrag(vec2) const override { return true; }
  void pressed(const Touch& touch) override;
  void dragBegan(const Touch& touch) override;
  void dragged(const Touch& touch) override { lean(touch.at); }
  void dragEnded(const Touch&) override { rest(); }
  void released(const Touch&) override { rest(); }
  void onCreate() override;
  void onDisable() override { rest(); }

 private:
  void lean(vec2 canvasPoint);
  vec2 way{0, 0}, middle{0, 0}, home{0, 0};
  bool held = false;
};
