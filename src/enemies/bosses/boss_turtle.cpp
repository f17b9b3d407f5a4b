/*
 * Fights first as a ball, then as one of two turtles. In the ball, hits and fire both end in
 * UpdateBallHealth, which moves a single value between two ends; reaching either one calls
 * OnTransform, and InitForms swaps figure, collider outline, fire point and state together. After
 * that, damage and movement go to BossBase. Two flags cut across the forms: isStun halts the
 * frame's work and new attacks, and carried hands its movement to an attack.
 */
#include "enemies/bosses/boss_turtle.h"

#include "battle/level/battle_mode.h"
#include "battle/player/player_controller.h"
#include "battle/units/aid.h"
#include "battle/units/player_death.h"
#include "engine/core/time.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/skeleton/skeleton.h"
#include "engine/stage/particles.h"
#include "engine/stage/sprite.h"

RECORD(TurtleForm, figure, outline, hideSlots)
COMPONENT(BossTurtle, BossBase, forms, PointRed, PointBlue, FXBreakRedShield, FXBreakBlueShield, indexSkillSplit1, indexSkillSplit2,
          SpeedRot, ObjHealthBallBar, sprBallHealth)

void BossTurtle::Initialized() {
  BossBase::Initialized();
  InitForms(BossForms::Ball);
  // A maxHealth of 1000 gives a shield of 250 that starts at 125, so either half breaks after 125
  // more damage than the other has taken.
  ballHealth = maxHealth / 4;
  currentBallHealth = float(ballHealth) / 2;
  sprBallHealth->fill = 0.5f;
  ObjHealthBallBar->setActive(true);
}

// --- forms -------------------------------------------------------------------------------------------------------------------------------
void BossTurtle::InitForms(BossForms form) {
  constexpr float kUnrolls = 1.5f;
  bossForms = form;
  // forms must hold three entries in the order ball, red, blue. The loop below compares addresses,
  // so exactly the chosen entry's figure stays active.
  const TurtleForm& shown = forms[form == BossForms::Ball ? 0 : form == BossForms::Red ? 1 : 2];
  for (const TurtleForm& each : forms) each.figure->object->setActive(&each == &shown);
  get<PolygonCollider>()->points = shown.outline;
  rb->freezeRotation = form == BossForms::Ball;  // only its look spins
  skeletonAnimation = shown.figure;
  FirePoint = shown.figure->object->child("FirePoint");
  if (form != BossForms::Ball) {
    // Rotation is no longer frozen from here on, so it starts upright and at rest.
    object->setAngle(0);
    rb->setVelocity({0, 0});
    MoveLeft();
    // A stun from the ball must not outlast it: onFrame and NewAttack both return early while it
    // is set.
    isStun = false;
    lastTimeAttack = gameTime();
    delayAttack = kUnrolls;  // and not what the ball's last skill would take
  }
  AttackInitialized();
  for (const std::string& slot : shown.hideSlots) skeletonAnimation->emptySlot(slot);
}
void BossTurtle::OnTransform() {
  StopMove();
  // An empty bar means that the red half gave way, and then the blue turtle comes out; a full one
  // brings the red.
  bool redBroke = currentBallHealth <= 0;
  (redBroke ? FXBreakRedShield : FXBreakBlueShield)->OnExplosion();
  InitForms(redBroke ? BossForms::Blue : BossForms::Red);
  if (FXFlame) FXFlame->stop();
  if (healthBar) healthBar->setActive(true);
  ObjHealthBallBar->setActive(false);
  TrackMain->setActive(true);
}

// --- the shield --------------------------------------------------------------------------------------------------------------------------
void BossTurtle::TakeDamage(int damage, vec2 direc, float push) {
  // The ball takes no push: direc and push are dropped, and only the damage reaches the shield.
  if (bossForms != BossForms::Ball) return BossBase::TakeDamage(damage, direc, push);
  if (!isDeath) flash(*MainBody);
  UpdateBallHealth(damage);
}
void BossTurtle::TakeDamgeFlame(int damage) { bossForms == BossForms::Ball ? UpdateBallHealth(damage) : BossBase::TakeDamgeFlame(damage); }
// The half nearer to where its own last shot struck takes the damage.
void BossTurtle::UpdateBallHealth(int damage) {
  if (isDeath) return;
  // At equal distances the red half takes it.
  bool red = glm::distance(hitPoint, PointRed->position()) <= glm::distance(hitPoint, PointBlue->position());
  // From 125 of 250, a hit of 40 on red leaves 85 and one on blue 165. The clamp makes an
  // oversized hit land exactly on 0 or 250, which the next line and OnTransform test for.
  currentBallHealth = std::clamp(currentBallHealth + float(red ? -damage : damage), 0.0f, float(ballHealth));
  currentBallHealth <= 0 || currentBallHealth >= float(ballHealth) ? OnTransform() : HealthBarBall();
}
void BossTurtle::HealthBarBall() {
  constexpr float kBurns = 0.3f;
  sprBallHealth->fill = currentBallHealth / float(ballHealth);
  // Acts only when the flame's state differs from the wanted one: at a fill of 0.25 it is started
  // once, and at 0.5 it is stopped if it still plays.
  if (!FXFlame || FXFlame->isPlaying() == (sprBallHealth->fill < kBurns)) return;
  FXFlame->isPlaying() ? FXFlame->stop() : FXFlame->play();
}
void BossTurtle::Death(bool destroyOndeath) {
  if (isDeath) return;
  // Where bosses return, nextTurn() takes the place of the base death, and neither the bar nor the
  // break effect below is touched.
  if (currentMode().bossReturns) return nextTurn();
  BossBase::Death(destroyOndeath);
  ObjHealthBallBar->setActive(false);
  (bossForms == BossForms::Red ? FXBreakRedShield : FXBreakBlueShield)->OnExplosion();
}

// --- the fight ---------------------------------------------------------------------------------------------------------------------------
vec2 BossTurtle::standing(vec2 point) {
  constexpr float kAbove = 100, kMiddle = 3.5f;
  // The search starts 100 above the point, so one that has sunk below the surface still finds it.
  // Ground at height 2 puts the middle at 5.5.
  RayHit ground = groundBelow(point + vec2(0, kAbove));
  return (ground ? ground.point : point) + vec2(0, kMiddle);
}
void BossTurtle::carry(bool now) {
  carried = now;
  if (isDeath) return;
  // Gravity and solid contact go off together and come back together. The speed is cleared both
  // ways, so no motion leaks from one mode into the other. A dead one only has the flag stored.
  rb->gravityScale = now ? 0 : 1;
  rb->setVelocity({0, 0});
  get<Collider>()->trigger = now;
}
void BossTurtle::onFrame(float time) {
  constexpr float kSunk = 1, kTurn = 5, kNearest = 9;
  if (isDeath || time <= 0) return;
  if (isStun) {
    if (bossForms == BossForms::Ball) skeletonAnimation->clearTrack(0);
    return;
  }
  if (bossForms == BossForms::Ball) {
    Object& ball = *skeletonAnimation->object;
    // The default SpeedRot of 10 turns it 50 degrees a frame, which is also the limit for larger
    // values.
    ball.setLocalAngle(ball.localAngle() + kTurn * std::min(SpeedRot, 10.0f));
  }
  BossBase::onFrame(time);
  // Out of its ball it drives on without a goal: not through the player.
  float away = playerController ? object->position().x - playerController->object->position().x : kNearest;
  // Without a player, away equals kNearest, so the test fails and it drives on.
  if (bossForms != BossForms::Ball && horizontalMove < 0 && away < kNearest) StopMove();
  // Others come with their feet where its middle is.
  vec2 stands = standing(object->position());
  // Over ground at 0 the middle belongs at 3.5, and it is lifted only from below 2.5; smaller dips
  // are left to the physics. A carried one is exempt, since the attack decides its height.
  if (!carried && object->position().y < stands.y - kSunk) object->setPosition(stands);
}
void BossTurtle::RbMovement() {
  if (carried) return rb->setVelocity({0, 0});
  if (bossForms != BossForms::Ball) return BossBase::RbMovement();
  // The vertical speed is kept, so that the ball still falls and follows the ground.
  rb->setVelocity({horizontalMove * moveSpeed / 5, rb->velocity().y});
}
// Lasts until StunDone() is called or the ball opens.
void BossTurtle::TakeStun() {
  isStun = true;
  StopMove();
  rb->setVelocity({0, 0});
}
void BossTurtle::NewAttack(int) {
  if (isStun) return;
  int count = int(skillCf.size());
  // With splits at 3 and 6 and nine skills, the ball picks from 0 to 2, red from 3 to 5 and blue
  // from 6 to 8.
  if (bossForms == BossForms::Ball) attackWithAny(0, indexSkillSplit1);
  if (bossForms == BossForms::Red) attackWithAny(indexSkillSplit1, indexSkillSplit2);
  if (bossForms == BossForms::Blue) attackWithAny(indexSkillSplit2, count);
}
void BossTurtle::OnIdle() {
  bool ball = bossForms == BossForms::Ball;
  playAnimation(ball ? "Rotate_Move" : "Idle", true, ball ? 0.5f : 1, 0);
}
