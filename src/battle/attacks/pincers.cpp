// A pinch that stuns the player's tank, when something is between the claws.
#include "battle/battle.h"
#include "battle/player/player_controller.h"
#include "battle/units/base_attack.h"
#include "engine/physics/physics.h"

class Pincers : public BaseAttack {
 public:
  float firstsDelay = 0, stunTime = 1;
  Ref<Object> ThisCrab;
  vec2 sizeDetect{4, 3}, offsetDetect{0, 0};  // of the box between the claws, around the crab
  LayerMask layerTarget;

  void OnShoot(int, float, bool, LayerMask) override { run(OnShootRoutine()); }
  void onStep(float time) override {
    if (stuning && (timer += time) >= stunTime) StopStun();
  }
  void onDisable() override {
    StopStun();  // or the player would never move again
    BaseAttack::onDisable();
  }

 private:
  Routine OnShootRoutine();
  void StopStun();

  Ref<PlayerController> player;
  float timer = 0;
  bool stuning = false;
};
COMPONENT(Pincers, BaseAttack, firstsDelay, stunTime, ThisCrab, sizeDetect, offsetDetect, layerTarget)

Routine Pincers::OnShootRoutine() {
  co_await seconds(firstsDelay);
  playShot();
  if (!firstInBox(ThisCrab->position() + offsetDetect, sizeDetect, 0, layerTarget)) co_return;
  player = battle.Player;
  if (!player || player->isDeath) co_return;
  player->TakeStun();
  stuning = true;
}
void Pincers::StopStun() {
  if (stuning && player) player->StopStun();
  stuning = false;
  timer = 0;
}
