/*
 * Steers and fires a tank on its own, one physics step at a time. While the battle is being
 * played, a step runs the driving states, then looks after the target, then attacks; in other game
 * states the tank is stopped. Driving therefore works with the target left by the step before.
 * Reports about shots come in separately through OnCbProjectile and are weighed when a stand is
 * over.
 */
#include "battle/player/ai_character.h"

#include "battle/battle.h"
#include "battle/player/player_controller.h"
#include "battle/player/power_guns.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/physics/collider.h"
#include "sound/audio_manager.h"

COMPONENT(AICharacter, Component)

constexpr float kNear = 2;  // it keeps this far from its target, and goes back no farther behind where it began

// The driver sits on a child object of its own, so it can be removed without the tank. The tank's
// place at this moment becomes the start that limits its retreat, so the tank must already stand
// where it begins.
AICharacter& AICharacter::make(PlayerController& tank) {
  Object& seat = *new Object("AI Player");
  seat.setParent(tank.object, false);
  AICharacter& driver = seat.add<AICharacter>();
  driver.player = &tank;
  driver.initSpawn = tank.object->position().x;
  return driver;
}
// Misses overwrite one another, but the first hit is kept until decide listens again. Without
// that, a later miss would hide that the range was right.
void AICharacter::OnCbProjectile(bool struck, vec2 at) {
  if (!m_canDetect) return;
  isTarget = struck;
  tfPos = at;
  if (struck) m_canDetect = false;  // until it decides again
}

void AICharacter::ActionAIFixupdate() {
  if (battle.gameState() == GameState::PLAYING) {
    player->RbMovement();
    moveCtrl();
    findEnemyTarget();
    attack();
    player->OnSlow();
  } else {
    player->StopMove();
  }
  player->MotorMovement();
  player->Balance();
  player->PlayFXDirt();
  player->ChangeAngleBarrel();
}

// --- driving -----------------------------------------------------------------------------------------------------------------------------
float AICharacter::ahead(float from, float to) const { return (to - from) * float(player->dicMove); }
bool AICharacter::hasTarget() const { return target && as<CanTakeDamage>(target.get())->CheckCanTakeDamage(player->object->layer); }
float AICharacter::distance() const {
  vec2 own = player->object->position();
  return ahead(own.x, target->get<Collider>()->closestPoint(own).x);
}

// Turns forward and back into right and left. With dicMove at -1, way 1 gives -1, so forward is to
// the left.
void AICharacter::drive(int way) {
  if (player->horizontalMove == 0) audio().PlayMove(true, player->tankData->AudioMove);
  way * player->dicMove > 0 ? player->MoveRight() : player->MoveLeft();
}
void AICharacter::change(EStateMove next) {
  state = next;
  curTime = 0;
}
void AICharacter::moveCtrl() {
  constexpr float kStands = 1.8f, kMoves = 0.8f;
  switch (state) {
    case EStateMove::moveForward:
      drive(1);
      if (hasTarget()) change(EStateMove::stopMove);
      return;
    case EStateMove::stopMove:
      player->StopMove();
      if (curTime >= kStands) return decide();
      break;
    case EStateMove::moveBackward:
      if (curTime >= kMoves) return change(EStateMove::stopMove);
      // Facing right with a start at 10, a tank at 7.5 has its start 2.5 ahead, more than the 2
      // allowed, so it drives forward instead of farther back.
      drive(ahead(player->object->position().x, initSpawn) > kNear ? 1 : -1);
      break;
    case EStateMove::moveForwardAttack:
      if (curTime >= kMoves) return change(EStateMove::stopMove);
      // A target that is too near, or already behind with a distance below 0, makes it back off
      // instead of closing in.
      drive(hasTarget() && distance() <= kNear ? -1 : 1);
      break;
  }
  // Reached only while a timed state goes on; a change returns earlier, so the new state begins at
  // exactly 0.
  curTime += kStepTime;
}
void AICharacter::decide() {
  m_canDetect = true;
  if (!hasTarget()) return change(EStateMove::moveForward);
  if (isTarget) return change(EStateMove::stopMove);
  // A place of (0, 0) counts as no report yet, and chance picks 0 or 1. Otherwise a shot that went
  // past the target sends the tank back and one that fell short sends it on: facing right, with
  // the target at 20 and the shot at 23, ahead gives 3 and it backs up.
  bool unknown = tfPos == vec2(0, 0), tooFar = unknown ? playRandom().range(0, 2) : ahead(target->object->position().x, tfPos.x) > 0;
  change(tooFar ? EStateMove::moveBackward : EStateMove::moveForwardAttack);
}

// --- fighting ----------------------------------------------------------------------------------------------------------------------------
void AICharacter::findEnemyTarget() {
  constexpr float kFurther = 2;  // than it looks for one
  // The limit for letting go lies beyond the search area, so a target at its edge isn't lost and
  // found by turns. For a tank set up with a sight of 10 it is 6 + 8 + 2 = 16.
  if (!hasTarget())
    target = player->FindEnemy();
  else if (distance() < 0 || distance() > player->m_offsetPivot.x + player->m_boundDetect.x + kFurther)
    target = {};
}
void AICharacter::attack() {
  constexpr float kFills = 1.5f;  // seconds of fire, each second
  bool fights = hasTarget();
  if (fights) {
    player->NewAttack(0);
    player->SpecialSkill();
  }
  auto guns = player->powerGuns();
  // charged has two places, so powerGuns may return two guns at most. An empty place is skipped
  // but keeps its index.
  for (size_t i = 0; i < guns.size(); ++i) {
    PowerGun* gun = guns[i];
    if (!gun) continue;
    if (fights && charged[i] && gun->powerAttack > 0) {
      player->firePower(*gun, true);
      continue;
    }
    gun->off();
    if (gun->powerAttack >= gun->power) {
      charged[i] = true;
    } else {
      // At a delay rate of 1, a gun with a power of 6 fills in 4 seconds; at a rate of 2 it takes
      // 8.
      gun->powerAttack += kStepTime * kFills / player->GetDelayRate();
      // Running empty in a fight means filling up completely before the next burst. Without a
      // target the mark stays, so a half-spent gun can open fire at once when somebody appears.
      if (fights) charged[i] = false;
    }
  }
}
