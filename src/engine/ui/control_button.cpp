/*
 * Holds a control until the last thumb leaves its button.
 */
#include "engine/ui/control_button.h"

COMPONENT(ControlButton, Component, control)

void ControlButton::hold() {
  input().hold(control, Input::buttons, !thumbs.empty());
  object->setScale(thumbs.empty() ? 1.0f : 0.92f);
}
