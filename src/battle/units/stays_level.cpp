// On what hangs over a unit: it stays level there while the unit climbs and tumbles.
#include "engine/core/object.h"
#include "engine/stage/stage.h"

class StaysLevel : public Component {
 public:
  void onCreate() override { place = object->localPosition(); }
  void onLateFrame(float) override {
    mat4 unit = shownPlace(*object->parent());
    float tilt = std::atan2(-unit[1].x, unit[1].y);
    bool mirrored = unit[0].x * unit[1].y < unit[0].y * unit[1].x;
    float back = mirrored ? tilt : -tilt, c = std::cos(back), s = std::sin(back);
    object->setLocalAngle(degrees(back));
    object->setLocalPosition(vec2(c * place.x - s * place.y, s * place.x + c * place.y));
  }

 private:
  vec2 place{0, 0};
};
COMPONENT(StaysLevel, Component)
