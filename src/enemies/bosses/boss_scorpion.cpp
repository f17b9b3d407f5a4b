#include "enemies/bosses/boss_scorpion.h"

#include "battle/player/player_controller.h"
#include "engine/skeleton/skeleton.h"
#include "engine/stage/line.h"
#include "engine/stage/sprite.h"

COMPONENT(BossScorpion, BossBase, scorpionMoveSpeed, indexSkill, ObjLegs, SprWheels, skeletonUtilityLegs)

void BossScorpion::Initialized() {
  BossBase::Initialized();
  state = StateBoss::Tank;
  DeactiveWheels(true);
  for (Ref<Object> legs : ObjLegs) legs->setActive(false);
}
void BossScorpion::DeactiveWheels(bool show) {
  if (!lr) return;
  for (Ref<Sprite> wheel : SprWheels) wheel->setEnabled(show);
  lr->setEnabled(show);
  for (Ref<Line> track : OtherLrs) track->setEnabled(show);
}

// --- the change --------------------------------------------------------------------------------------------------------------------------
void BossScorpion::UpdateHealth(int damage, float t1, float t2) {
  if (state == StateBoss::Tank && !isDeath && currentHealth <= maxHealth / changesAt) OnTransform();
  BossBase::UpdateHealth(damage, t1, t2);
}
void BossScorpion::OnTransform() {
  constexpr float kTakes = 7.4f;
  state = StateBoss::Changing;
  cancel("OnIdle");
  skeletonAnimation->clearTrack(0);
  playAnimation("Transform", false, 1, 0);
  DeactiveWheels(false);
  for (Ref<Object> legs : ObjLegs) legs->setActive(true);
  for (Ref<BoneFollower> foot : skeletonUtilityLegs) foot->mode = BoneMode::Reach;
  detectRadius = reachChanged;
  run(IE_WaitTransformDone(kTakes));
}
Routine BossScorpion::IE_WaitTransformDone(float wait) {
  co_await seconds(wait);
  if (isDeath) co_return;
  state = StateBoss::Scorpion;
  OnIdle();
  MoveLeft();
}
void BossScorpion::TakeDamgeFlame(int damage) {
  if (state != StateBoss::Changing) BossBase::TakeDamgeFlame(damage);
}

// --- the fight ---------------------------------------------------------------------------------------------------------------------------
void BossScorpion::onFrame(float time) {
  constexpr float kNearest = 8;
  if (state == StateBoss::Changing) {
    StopMove();
    if (!isDeath) MotorMovement();
    return;
  }
  BossBase::onFrame(time);
  if (state == StateBoss::Tank || !playerController || horizontalMove >= 0) return;
  // After the change it walks on without a goal: not through the player.
  if (object->position().x - playerController->object->position().x < kNearest) StopMove();
}
void BossScorpion::RbMovement() { state == StateBoss::Tank ? BossBase::RbMovement() : walk(scorpionMoveSpeed); }
void BossScorpion::NewAttack(int) {
  if (state == StateBoss::Tank) attackWithAny(0, indexSkill);
  if (state == StateBoss::Scorpion) attackWithAny(indexSkill, int(skillCf.size()));
}
void BossScorpion::OnIdle() {
  if (state != StateBoss::Changing) playAnimation(state == StateBoss::Tank ? "Idle" : "Idle_Scorpion", true, 1, 0);
}
