/*
 * Turns a thumb's place into a direction: its offset from the middle in units of reach, at most 1
 * long.
 */
#include "engine/ui/joystick.h"

#include "engine/ui/rect.h"

COMPONENT(Joystick, Component, plate, knob, reach, wanders)

void Joystick::onCreate() { home = rectOf(*plate).at; }
void Joystick::pressed(const Touch& touch) {
  held = true;
  middle = wanders ? touch.at : rectOf(*plate).middle();
  lean(touch.at);
}
void Joystick::dragBegan(const Touch& touch) {
  if (!held) pressed(touch);  // this thumb came second, and waited for the first one to let go
}
void Joystick::lean(vec2 point) {
  way = (point - middle) / reach;
  if (float length = glm::length(way); length > 1) {
    way /= length;
    // With reach 90 and a thumb 135 to the right, way is cut from 1.5 to 1 and the middle moves 45
    // after it.
    if (wanders) middle = point - way * reach;
  }
  if (wanders) rectOf(*plate).goTo(middle);
  knob->setLocalPosition(way * reach);
}
void Joystick::rest() {
  way = {0, 0};
  held = false;
  if (!knob) return;
  knob->setLocalPosition(vec2(0, 0));
  rectOf(*plate).at = home;
  rectOf(*plate).place();
}
