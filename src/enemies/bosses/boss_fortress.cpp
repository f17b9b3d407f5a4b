/*
 * Fights from one spot: both movement steps are empty, and stand() puts it one unit above the
 * ground at the start and again whenever comeBack() reports true. Each frame refreshes the
 * detection radius before the AI runs.
 */
#include "battle/battle.h"
#include "battle/player/player_controller.h"
#include "battle/units/aid.h"
#include "enemies/bosses/boss_base.h"
#include "engine/physics/body.h"

// A boss that never moves, and reaches everywhere.
class BossFortress : public BossBase {
 public:
  void MotorMovement() override {}
  void RbMovement() override {}
  bool givesWay() const override { return !isDeath; }  // it pushes, and is too heavy to be pushed
  void NewAttack(int) override { attackWithAny(0, int(skillCf.size())); }

  void onStart() override {
    Initialized();
    stand();
  }
  void onFrame(float time) override {
    if (isDeath || stillComing(time)) return;
    if (comeBack()) stand();
    SetDetectRadius();
    ai->Update(time);
  }
  void onStep(float) override {}

 private:
  void stand() {
    if (RayHit ground = groundBelow(object->position())) object->setPosition(ground.point + vec2(0, 1));
  }
  void SetDetectRadius() {
    // The frame that finds the player only stores it. From the next one on, the radius equals the
    // real distance.
    if (!player)
      player = battle.Player;
    else
      detectRadius = glm::distance(player->object->position(), object->position());
  }
  Ref<PlayerController> player;
};
COMPONENT(BossFortress, BossBase)
