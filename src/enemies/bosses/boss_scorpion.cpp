/*
 * Changes from tank to scorpion through the state machine in form. Each health update asks for
 * Changing, which is granted only once health is low enough; OnTransform then swaps wheels for
 * legs and starts a timed routine that asks for Scorpion. The current state decides how it moves,
 * which skills it picks and whether fire hurts it.
 */
#include "enemies/bosses/boss_scorpion.h"

#include "battle/player/player_controller.h"
#include "engine/skeleton/skeleton.h"
#include "engine/stage/line.h"
#include "engine/stage/sprite.h"

COMPONENT(BossScorpion, BossBase, scorpionMoveSpeed, indexSkill, ObjLegs, SprWheels, skeletonUtilityLegs)

BossScorpion::BossScorpion() {
  using enum StateBoss;
  form.AddState(Tank);
  form.AddState(Changing, [this] { OnTransform(); });
  form.AddState(Scorpion, [this] {
    OnIdle();
    MoveLeft();
  });
  // With a maxHealth of 1000 and changesAt 2, 500 passes and 501 doesn't. UpdateHealth can
  // therefore ask at every hit.
  form.Transition(Tank, Changing, [this] { return !isDeath && currentHealth <= maxHealth / changesAt; });
  form.Transition(Changing, Scorpion, [this] { return !isDeath; });
}
void BossScorpion::Initialized() {
  BossBase::Initialized();
  // No transition leads back to Tank, so the state is set directly, and wheels and legs are put
  // back by hand to match it.
  form.CurrentState = StateBoss::Tank;
  DeactiveWheels(true);
  for (Ref<Object> legs : ObjLegs) legs->setActive(false);
}
void BossScorpion::DeactiveWheels(bool show) {
  // Without lr nothing is switched, the wheel sprites and further tracks included.
  if (!lr) return;
  for (Ref<Sprite> wheel : SprWheels) wheel->setEnabled(show);
  lr->setEnabled(show);
  for (Ref<Line> track : OtherLrs) track->setEnabled(show);
}

// --- the change --------------------------------------------------------------------------------------------------------------------------
void BossScorpion::UpdateHealth(int damage, float t1, float t2) {
  form.ChangeState(StateBoss::Changing);
  BossBase::UpdateHealth(damage, t1, t2);
}
void BossScorpion::OnTransform() {
  constexpr float kTakes = 7.4f;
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
  form.ChangeState(StateBoss::Scorpion);
}
void BossScorpion::TakeDamgeFlame(int damage) {
  if (stateBoss() != StateBoss::Changing) BossBase::TakeDamgeFlame(damage);
}

// --- the fight ---------------------------------------------------------------------------------------------------------------------------
void BossScorpion::onFrame(float time) {
  constexpr float kNearest = 8;
  // The base frame is skipped during the change; only MotorMovement still runs, after StopMove.
  if (stateBoss() == StateBoss::Changing) {
    StopMove();
    if (!isDeath) MotorMovement();
    return;
  }
  BossBase::onFrame(time);
  // Only a move to the left is checked. At x 20 with the player at 13, the gap of 7 is below 8 and
  // it stops; a player behind it gives a negative gap and stops it too.
  if (stateBoss() == StateBoss::Tank || !playerController || horizontalMove >= 0) return;
  // After the change it walks on without a goal: not through the player.
  if (object->position().x - playerController->object->position().x < kNearest) StopMove();
}
void BossScorpion::RbMovement() { stateBoss() == StateBoss::Tank ? BossBase::RbMovement() : walk(scorpionMoveSpeed); }
void BossScorpion::NewAttack(int) {
  // With indexSkill 3 and seven skills, the tank picks from 0 to 2 and the scorpion from 3 to 6.
  // While Changing, neither line applies.
  if (stateBoss() == StateBoss::Tank) attackWithAny(0, indexSkill);
  if (stateBoss() == StateBoss::Scorpion) attackWithAny(indexSkill, int(skillCf.size()));
}
void BossScorpion::OnIdle() {
  // Silent while Changing, so a late idle call can't replace the Transform animation.
  if (stateBoss() != StateBoss::Changing) playAnimation(stateBoss() == StateBoss::Tank ? "Idle" : "Idle_Scorpion", true, 1, 0);
}
