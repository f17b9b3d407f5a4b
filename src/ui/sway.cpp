// Keeps its object in motion, to and fro, also while the game is frozen: a hand that points, a heart that beats, a light that flashes.
#include "engine/core/tween.h"
#include "engine/ui/element.h"

class Sway : public Component {
 public:
  vec2 way{0, 0};              // these are reached at the far end
  float scale = 1, alpha = 1;  // alpha: of the Group on its object
  float turn = 0;              // degrees to either side, and it begins upright
  float seconds = 0.5f;        // there; as many back

  void onEnable() override;
  void onDisable() override;

 private:
  void show(float t);
  vec2 home{0, 0};
  Tween motion;
};

COMPONENT(Sway, Component, way, scale, alpha, turn, seconds)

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
  if (turn != 0) object->setLocalAngle(std::lerp(-turn, turn, t));
  if (Group* group = get<Group>()) group->alpha = std::lerp(1.0f, alpha, t);
}
