// ./play --scene Island: a small scene in perspective that one can tap.
#include "engine/core/time.h"
#include "engine/core/tween.h"
#include "engine/input/input.h"
#include "engine/stage/solids.h"
#include "engine/ui/pointing.h"

namespace {
class IslandSample : public Component {
 public:
  Ref<Object> land, buildings;

  void onStart() override { build(*buildings->children()[0]); }
  void onFrame(float) override {
    land->setLocalTurn({0, 12 * float(gameTime()), 0});
    const Pointer* finger = input().pointer();
    if (!finger || !finger->pressed || pointerOnUi()) return;
    Object* tapped = get<Diorama>()->objectAt(finger->at);
    if (tapped && tapped->parent() == buildings.get()) build(*tapped);
  }

 private:
  // The colour rises, or sinks when it was there.
  void build(Object& building) {
    Solid& solid = *building.get<Solid>();
    count(solid, solid.fill, solid.fill < 0.5f ? 1 : 0, 1.2f, [&solid](float fill) { solid.fill = fill; }).ease(Ease::InOutSine);
    shakeScale(building, 0.08f, 0.4f);
  }
};
COMPONENT(IslandSample, Component, land, buildings)
}  // namespace
