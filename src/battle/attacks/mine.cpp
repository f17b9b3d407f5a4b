// A mine: where it lands it counts down with its lights, then it blows up. A contact mine also goes off when somebody touches it in flight.
#include "battle/attacks/scatter.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/stage/sprite.h"

class Mine : public ScatteringProjectile {
 public:
  float timeDelay = 2;  // of all its lights together
  int tickCount = 4;
  std::vector<Ref<Sprite>> sprPin;  // the lights
  Ref<Sprite> subSpr;               // gone when it has landed
  bool canDelay = true;             // else it is a contact mine
  float speedMini = 5;

  void onTouch(Collider& other) override {
    if (!landed && other.object->layer == layerNumber("Ground")) {
      land();
      run(IE_TickDelay());
    }
    auto* target = other.object->getInParents<CanTakeDamage>();
    if (canDelay || activeMine || !layerTarget.has(other.object->layer) || !target || !target->CheckCanTakeDamage(object->layer)) return;
    if (!landed) land();
    explode();
  }

 protected:
  void Colision() override {}  // only its clock and contacts count

 private:
  void land() {
    landed = true;
    active = false;
    if (subSpr) subSpr->object->setActive(false);
    get<Collider>()->setEnabled(false);
    rbBullet->setVelocity({0, 0});
    rbBullet->kind = BodyKind::Kinematic;
  }
  Routine IE_TickDelay() {
    int ticks = std::max(1, tickCount);
    for (int count = 0; count < ticks; ++count) {
      co_await seconds(timeDelay / float(ticks));
      if (!sprPin.empty()) sprPin[std::min(size_t(count), sprPin.size() - 1)]->color = {};
    }
    explode();
  }
  void explode() {
    if (std::exchange(activeMine, true)) return;
    if (sprBullet) sprBullet->object->setActive(false);
    exploding = true;
    scatter(speedMini, 3 * speedMini);
    PlayFX(nullptr);
    shake();
    Explosding(nullptr);
  }
  bool landed = false, activeMine = false;
};
COMPONENT(Mine, ScatteringProjectile, timeDelay, tickCount, sprPin, subSpr, canDelay, speedMini)
