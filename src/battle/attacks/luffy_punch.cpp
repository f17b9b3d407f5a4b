// A fist that flies. On the ground it bursts like a shell; a tank it grabs, and then more hands come down on that one, blow by blow.
#include "battle/battle.h"
#include "battle/player/player_controller.h"
#include "battle/presentation/camera_controller.h"
#include "battle/units/projectile.h"
#include "engine/core/random.h"
#include "engine/core/template.h"
#include "engine/core/tween.h"
#include "engine/physics/collider.h"
#include "engine/stage/sprite.h"

class LuffyPunch : public Projectile {
 public:
  LayerMask layerTargetPunch;
  int hitNum = 10;
  float delayHit = 0.1f;
  Template ObjHand;        // removes itself, should the fist go before it lands
  Ref<Object> pointSpawn;  // where the hands come from
  Preset<Effect> subFX;    // of each blow

  void onTouch(Collider& other) override {
    if (!active) return;
    if (other.object->layer == layerNumber("Ground")) {
      activeHand = true;
      Oncolision(other);
    } else if (layerTargetPunch.has(other.object->layer)) {
      TargetCollision(other);
    }
  }

 protected:
  void Oncolision(Collider&) override {  // what it only flies past isn't hurt
    if (!activeHand) return;
    rest();
    PlayFX(nullptr);
    Explosding(nullptr);
  }

 private:
  void rest() {
    active = false;
    stop();
  }
  void TargetCollision(Collider& other) {
    rest();
    auto* target = other.object->getInParents<CanTakeDamage>();
    if (!target) return destroy(*object);
    object->setParent(dynamic_cast<Component&>(*target).object);
    run(punch(target));
  }
  Routine punch(Ref<CanTakeDamage> target) {
    for (int hit = 0; hit == 0 || hit < hitNum; ++hit) {
      co_await seconds(delayHit);
      run(HitAnim(target));
    }
  }
  Routine HitAnim(Ref<CanTakeDamage> target) {
    constexpr float kWay = 0.1f, kAside = 2;
    vec2 from = pointSpawn->position() + vec2(playRandom().range(-kAside, kAside), 0);
    Ref<Object> hand = instantiate(ObjHand, from, 90, mapObject());
    auto* player = dynamic_cast<PlayerController*>(target.get());
    vec2 goal = object->parent()->position() + vec2(0, player ? player->offsetUp : 0);
    co_await moveInWorld(*hand, goal, kWay);
    CameraController::shake(0.25f, 0.25f);
    if (subFX) playEffect(subFX.path(), goal);
    invokeCbResult1(true, goal);
    if (target) target->TakeDamage(hitNum ? damage / hitNum : 0, {0, 0}, 0);
    if (!hand) co_return;
    if (auto look = hand->getInChildren<Sprite>()) co_await fadeTo(*look, 0, kWay);
    if (hand) destroy(*hand);
  }

  bool activeHand = false;
};
COMPONENT(LuffyPunch, Projectile, layerTargetPunch, hitNum, delayHit, ObjHand, pointSpawn, subFX)
