/*
 * Each frame it decides whether the boss drives left, drives right or stands, and has it aim and
 * attack while the player is in reach. Update brings it nearer from outside the detect radius;
 * inside, check goes by the current move. go starts a move together with the distance that ends
 * it, and drive gives the order again every frame. How long it stands, and where it goes next,
 * hangs on the time since stop and on the health that the player has lost meanwhile.
 */
#include "enemies/bosses/ai_boss_base.h"

#include "battle/battle.h"
#include "battle/level/battle_mode.h"
#include "battle/level/level_manager.h"
#include "battle/player/player_controller.h"
#include "enemies/bosses/boss_base.h"
#include "engine/core/random.h"
#include "engine/core/time.h"

static float between(float least, float most) { return playRandom().range(least, most); }

// The higher the difficulty, the faster it drives and the more often it aims.
AiBossBase::AiBossBase(BossBase& boss) : boss(boss), lastAimed(gameTime()) {
  ELevelDiff difficulty = currentMode().hasDifficulties ? LevelManager::Instance()->currentLeveDiff.dataType : ELevelDiff::HARD;
  float faster = 1;
  switch (difficulty) {
    case ELevelDiff::NONE:
      // With 0 it aims in every frame within the radius; level and speed stay as the boss has
      // them.
      aimsEach = 0;
      break;
    case ELevelDiff::EASY:
      boss.BossLevel = 3, aimsEach = 1;
      break;
    case ELevelDiff::NORMAL:
      boss.BossLevel = 4, aimsEach = 0.6f, faster = 1.1f;
      break;
    case ELevelDiff::HARD:
      boss.BossLevel = 5, aimsEach = 0.2f, faster = 1.2f;
  }
  boss.moterSpeed *= faster;
}

bool AiBossBase::unhurt() const { return boss.currentHealth >= boss.maxHealth; }
bool AiBossBase::near() const { return boss.isNearSkill; }
int AiBossBase::lost() const { return healthPlayerOnStop - boss.playerController->currentHealth; }

void AiBossBase::Update(float time) {
  constexpr float kFirstReach = 1.2f, kReach = 1.5f;
  if (time <= 0) return;  // a pause changes nothing
  if (battle.gameState() != GameState::PLAYING || !boss.playerController) {
    move = Move::stands;
    boss.playerController = battle.Player;
    return boss.StopMove();
  }
  float distance = boss.object->position().x - boss.playerController->object->position().x;
  // The first attack waits for 1.2 times the radius, later ones reach to 1.5: with a radius of 10,
  // up to 12 and then up to 15.
  if (distance <= boss.detectRadius * (boss.TurnAttack() == 0 ? kFirstReach : kReach)) {
    if (boss.spawnCD > 0)
      boss.spawnCD -= time;
    else
      boss.NewAttack(0);
  }
  if (distance <= boss.detectRadius) {
    check(distance, time);
    if (gameTime() - lastAimed >= aimsEach) {
      boss.aimAtPlayer();
      lastAimed = gameTime();
    }
  } else if (holds || (move != Move::comes && move != Move::shiftsLeft)) {
    go(Move::comes, between(12, 18));
  }
  if (!holds) drive();  // a stun or a charge may have stopped it on its way
}

void AiBossBase::stop() {
  boss.StopMove();
  timeStop = 0;
}
void AiBossBase::go(Move to, float until) {
  move = to;
  holds = false;
  limit = until;
  drive();
}
void AiBossBase::drive() {
  if (move == Move::comes || move == Move::shiftsLeft) boss.MoveLeft();
  if (move == Move::backsOff || move == Move::shiftsRight) boss.MoveRight();
}

void AiBossBase::check(float distance, float time) {
  auto arrive = [&](float wait) {
    move = Move::stands;
    stop();
    patience = wait;
    healthPlayerOnStop = boss.playerController->currentHealth;
    comeFrom = unhurt() ? between(12, 15) : between(16, 20);
  };
  // Moves to the left shrink the distance and end below the limit; those to the right end at or
  // above it.
  bool left = move == Move::comes || move == Move::shiftsLeft, there = left ? distance < limit : distance >= limit;
  switch (move) {
    case Move::stands:
      return standing(distance, time);
    case Move::comes:
      if (!there) return;
      // patience is negative until it is first set, so a first arrival stands for 10 to 14
      // seconds, a later one for 8 to 10.
      arrive(patience < 0 ? between(10, 14) : between(8, 10));
      return boss.aimAtPlayer();
    case Move::backsOff:
      if (there) arrive(between(10, 14));
      return;
    case Move::shiftsLeft:
    case Move::shiftsRight:
      if (holds) return shifted(distance, time);
      if (!there) return;
      holds = true;
      stop();
      boss.aimAtPlayer();
  }
}

void AiBossBase::standing(float distance, float time) {
  constexpr float kLeast = 5, kShift = 1.5f;
  timeStop += time;
  if (timeStop < kLeast) return;
  if (distance >= comeFrom) return go(Move::comes, unhurt() ? between(8, 14) : between(12, 20));
  if (timeStop < patience) return;
  if (distance < 9 && !near()) return go(Move::backsOff, between(16, 20));
  // With a damage of 100 it shifts if the player lost 50 or less: from a distance of 10 back to
  // 11.5, from 14 forward to 12.5.
  if (float(boss.damage) * 0.5f >= float(lost())) {  // its shots don't strike from here
    boss.aimAtPlayer();
    return distance < 12 ? go(Move::shiftsRight, distance + kShift) : go(Move::shiftsLeft, distance - kShift);
  }
  if (distance < 15 || timeStop < 8) return;
  boss.aimAtPlayer();
  go(Move::comes, between(8, 12));
}
// The loss still counts from the stand before the shift, as neither go nor stop resets
// healthPlayerOnStop. More than one full damage makes it stand here and count anew; otherwise it
// holds, and shifts the other way only when the distance has grown above 15 or shrunk to 8.
void AiBossBase::shifted(float distance, float time) {
  constexpr float kLeast = 5, kShift = 1.5f;
  timeStop += time;
  if (near()) return go(Move::comes, unhurt() ? between(8, 14) : between(12, 20));
  if (timeStop < kLeast) return;
  if (lost() > boss.damage) {
    move = Move::stands;
    stop();
    patience = between(7, 10);
    healthPlayerOnStop = boss.playerController->currentHealth;
  } else if (move == Move::shiftsRight && distance > 15) {
    boss.aimAtPlayer();
    go(Move::shiftsLeft, distance - kShift);
  } else if (move == Move::shiftsLeft && distance <= 8) {
    boss.aimAtPlayer();
    go(Move::shiftsRight, distance + kShift);
  }
}
