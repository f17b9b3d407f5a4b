#include "engine/ui/control_button.h"

COMPONENT(ControlButton, Component, control)

void ControlButton::hold(bool down) {
  input().hold(control, Input::buttons, down);
  object->setScale(down ? 0.92f : 1.0f);
}
