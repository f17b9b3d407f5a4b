// The legs of whatever walks from the start. They feel for the ground leaning into the way of the body, so that they get up steep slopes.
#include "base/vectors.h"
#include "battle/units/aid.h"
#include "enemies/bosses/stepping_legs.h"

class StickLegs : public SteppingLegs {
 public:
  void onStart() override { run(IE_InitFirst()); }

 protected:
  vec2 footing(vec2 aim) const override;

 private:
  Routine IE_InitFirst();
};
COMPONENT(StickLegs, SteppingLegs)

Routine StickLegs::IE_InitFirst() {
  co_await seconds(1);
  for (Ref<Object> foot : legTargets) {
    vec2 above = foot->position() + vec2(0, 1);
    RayHit ground = groundBelow(above, raycastRange);
    foot->setPosition(ground ? ground.point : above);
  }
  run(Walk());
}

vec2 StickLegs::footing(vec2 aim) const {
  constexpr float kLean = 10, kAbove = 50;
  static const LayerMask ground = layerMask({"Ground"});
  vec2 up = object->parent()->up(), from = aim + velocity * velocityMultiplier;
  for (float lean : {-kLean, kLean}) {
    vec2 way = Normalized(up + velocity * lean);
    if (RayHit hit = castRay(from + way * (raycastRange / 2 + kAbove), -way, kUnlimited, ground)) return hit.point;
  }
  return aim;  // over a hole
}
