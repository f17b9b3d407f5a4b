#include "engine/ui/joystick.h"

#include "engine/ui/rect.h"

COMPONENT(Joystick, Component, plate, knob, reach, wanders)

void Joystick::onCreate() { home = rectOf(*plate).at; }
void Joystick::pressed(const Touch& touch) {
  middle = wanders ? touch.at : rectOf(*plate).middle();
  lean(touch.at);
}
void Joystick::dragged(const Touch& touch) {
  dragging = true;
  lean(touch.at);
}
void Joystick::released(const Touch&) {
  if (!dragging) rest();  // else the drag's end does it: a press also ends when it becomes a drag
}
void Joystick::lean(vec2 point) {
  way = (point - middle) / reach;
  if (float length = glm::length(way); length > 1) {
    way /= length;
    if (wanders) middle = point - way * reach;
  }
  if (wanders) rectOf(*plate).goTo(middle);
  knob->setLocalPosition(way * reach);
}
void Joystick::rest() {
  way = {0, 0};
  dragging = false;
  if (!knob) return;
  knob->setLocalPosition(vec2(0, 0));
  rectOf(*plate).at = home;
  rectOf(*plate).place();
}
