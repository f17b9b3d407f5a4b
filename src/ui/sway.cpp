#include "ui/sway.h"

#include "engine/ui/element.h"

COMPONENT(Sway, Component, way, scale, alpha, seconds)

void Sway::onEnable() {
  home = rectOf(*object).at;
  motion = tween(*this, seconds, [this](float t) { show(t); }).ease(Ease::InOutSine).loop().backAndForth().realTime();
}
void Sway::onDisable() {
  motion.stop();
  show(0);
}
void Sway::show(float t) {
  if (way != vec2(0)) {
    Rect& rect = rectOf(*object);
    rect.at = home + way * t;
    rect.place();
  }
  if (scale != 1) object->setScale(std::lerp(1.0f, scale, t));
  if (Group* group = get<Group>()) group->alpha = std::lerp(1.0f, alpha, t);
}
