/*
 * Builds an enemy that picks its own firing distance at the start and then keeps to it. onStep
 * lets AIBot choose a direction and an attack and times the leaps; onFrame turns that direction
 * into wheel speeds and moves the gun. In AIBot the order of the questions is the order of
 * importance: tutorial, coming back, attacking, retreating, cover, and only then the distance. The
 * chosen place is kept in stand and half, which the enemies that come later read to find their
 * gap.
 */
#include "enemies/ground/single_enemy.h"

#include "base/vectors.h"
#include "battle/level/level_data.h"
#include "battle/level/level_manager.h"
#include "battle/player/player_controller.h"
#include "battle/run/game_manager.h"
#include "battle/units/base_attack.h"
#include "engine/core/need.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/joints.h"
#include "engine/physics/physics.h"
#include "engine/skeleton/skeleton.h"
#include "engine/stage/camera.h"

COMPONENT(SingleEnemy, GroundUnit, hideSlots, rdDetect, escapeSpeed, isSuicide, hpRate, seeksCover, leaps, retreats, lowersGun)

void SingleEnemy::InitializedStarts(int hp, int dmg, EWaveType wave) { GroundUnit::InitializedStarts(int(hpRate * float(hp)), dmg, wave); }
void SingleEnemy::onStart() {
  Initialized();
  for (const std::string& slot : hideSlots) skeletonAnimation->emptySlot(slot);
  vec2 gun = skeletonAnimation->bonePlace(gunBone).x;
  // Measured from straight left, with a raised muzzle negative: a bone pointing to (-0.87, 0.5)
  // gives -30.
  carriesGun = gunAngle = degrees(std::atan2(-gun.y, -gun.x));
  chooseDistance();
  // One random number widens both distances: with 2, a detectRadius of 14 becomes 16 and a
  // tooClose of 6 becomes 9. It comes after chooseDistance, which reckons with the plain radius.
  float more = playRandom().range(0.0f, rdDetect);
  detectRadius += more;
  tooClose += 1.5f * more;
}
// Half of them come as near as they like. Where another one stands already, this one looks for the best gap.
void SingleEnemy::chooseDistance() {
  constexpr int kTries = 16;
  // kFarthest stays below the reach of 1.15 in AIBot, so even the farthest place allows firing.
  constexpr float kNearest = 0.7f, kSqueezed = 0.5f, kFarthest = 1.1f, kApart = 0.5f;
  float toMuzzle = std::max(0.0f, -skeletonAnimation->bonePlace("muzzle").at.x * object->scale().x);  // the distance is measured from there
  half = get<Collider>()->box().size().x / 2;
  // The free space beside the nearest neighbour, at most kApart, negative where the two would
  // overlap. Places 3 apart with halves of 1 and 1.8 leave 0.2. Enemies whose half is still 0 have
  // no place yet and don't count.
  auto room = [this, map = LevelManager::Instance()->currentMap](float place) {
    float least = kApart;
    if (!map) return least;
    for (Ref<BaseTank> other : map->ListEnemy)
      if (auto* enemy = other ? dynamic_cast<SingleEnemy*>(other.get()) : nullptr; enemy && enemy != this && enemy->half > 0)
        least = std::min(least, std::abs(place - enemy->stand) - half - enemy->half);
    return least;
  };
  auto near = [this](float least, float most) { return playRandom().range(least * detectRadius, most * detectRadius); };
  float chosen = playRandom().range(0, 100) < 50 ? near(kNearest, 1) : detectRadius, widest = -100;
  // The first try is its own wish. Later ones lie between 7 and 15.4 for a radius of 14, until one
  // leaves 0.5 free; after 16 tries the widest gap found is taken.
  for (int i = 0; i < kTries && widest < kApart; ++i, chosen = near(kSqueezed, kFarthest)) {
    float gap = room(chosen + toMuzzle);
    if (gap <= widest) continue;
    widest = gap;
    moveRadius = chosen;
  }
  // Kept as the body's distance, since moveRadius counts from the muzzle and bodies are what must
  // not overlap.
  stand = moveRadius + toMuzzle;
}

void SingleEnemy::onFrame(float time) {
  if (isDeath) return;
  if (rests()) {  // its wheels would roll on
    if (lowersGun > 0) skeletonAnimation->releaseBone(gunBone);
    return halt();
  }
  if (!isKnockBack) Balance();
  MotorMovement();
  PlayFXDirt();
  OnSlow();
  if (lowersGun > 0 && battle.Player) lowerGun(time);
}
// Nobody is safe below a high muzzle, or too near for shots that fly far: the gun comes down to whoever drives up to it.
void SingleEnemy::lowerGun(float time) {
  constexpr float kClose = 8, kTurns = 150;  // degrees a second
  const BaseAttack& gun = *skillCf[0]->attackType;
  vec2 target = need<Collider>(*battle.Player).box().centre();
  float away = object->position().x - target.x, goal = carriesGun;
  bool close = away > 0 && away < kClose;
  if (close) {
    vec2 way = skeletonAnimation->bonePlace(gunBone).at - skeletonAnimation->object->toLocal(target);
    // Reckons with the faster of the two speeds, and at least 1 so that nothing is divided by 0.
    // At 6 away and speed 12 the shot flies 0.5, so gravity enters with 0.5 * 0.5 / 2 = 0.125.
    float flies = glm::length(way) / std::max({1.0f, gun.speed, speedBullet});
    way.y += kGravity * need<Body>(gun.bullet).gravityScale * flies * flies / 2;
    // The gun never rises above the way it is carried; lowersGun must not be less than carriesGun.
    goal = std::clamp(degrees(std::atan2(way.y, way.x)), carriesGun, lowersGun);
  }
  gunAngle += std::clamp(goal - gunAngle, -kTurns * time, kTurns * time);
  // The bone is given back only when the gun has returned to its carried angle, or it would jump
  // there.
  if (!close && gunAngle == carriesGun) return skeletonAnimation->releaseBone(gunBone);
  skeletonAnimation->takeBone(gunBone, {.angle = 180 + gunAngle});
}
// Wheels of all sizes roll equally fast: moterSpeed is meant for the usual ones.
void SingleEnemy::MotorMovement() {
  constexpr float kUsualRadius = 0.45f;
  BaseTank::MotorMovement();
  float way = driving();
  // To the right it drives at escapeSpeed, otherwise at what moterSpeed means for a usual wheel. A
  // wheel twice as large then turns half as fast.
  float speed = way > 0 ? escapeSpeed : radians(moterSpeed) * kUsualRadius;
  for (Ref<WheelJoint> wheel : wheels)
    wheel->motorSpeed = -way * degrees(speed / (wheel->get<CircleCollider>()->radius * object->scale().x));
}
void SingleEnemy::onStep(float time) {
  GroundUnit::onStep(time);
  // The time until the next leap is counted last in this condition, so it stands still during a
  // stun and before arrival.
  if (rests() || leaps <= 0 || spawnCD > 0 || (untilLeap -= time) > 0) return;
  untilLeap = leaps;
  leap();
}

// --- what it does ------------------------------------------------------------------------------------------------------------------------
void SingleEnemy::AIBot() {
  if (battle.gameState() != GameState::PLAYING || !battle.Player) return StopMove();
  if (lead()) return;
  vec2 player = battle.Player->object->position();
  comeBack(player, isSuicide);
  constexpr float kReach = 1.15f;
  vec2 from = FirePoint->position();
  std::vector<Collider*> inReach = overlapCircle(from, detectRadius * kReach, layerPlayer);
  if (!inReach.empty()) isSuicide ? SelfDestruct() : NewAttack(0);
  // The attack just made may have stunned it, as SelfDestruct means to; then it must not be driven
  // on.
  if (isStun) return;
  constexpr double kStrikes = 0.6;
  double since = gameTime() - lastTimeAttack;
  // With retreats at 2 it backs off from 0.6 to 2 seconds after an attack. A value of 0.6 or less
  // means it never does.
  if (turnAttack > 0 && since > kStrikes && since < retreats) return MoveRight();
  if (seeksCover && !inReach.empty() && hidden(player)) return StopMove();
  constexpr float kEdge = 0.5f;
  auto within = [&](float radius) {
    // Measured to the nearest point of a collider, not its centre, so a large target counts as
    // near sooner.
    return std::any_of(inReach.begin(), inReach.end(), [&](Collider* c) { return glm::distance(c->closestPoint(from), from) <= radius; });
  };
  if (!within(moveRadius)) return MoveLeft();
  keepDistance(player, layerPlayer, isSuicide);
  // Behind the edge it would come again, and rock to and fro on its slope.
  if (horizontalMove > 0 && object->position().x - player.x >= tooClose && !within(moveRadius - kEdge)) StopMove();
}

bool SingleEnemy::hidden(vec2 player) const {
  vec2 from = MidlePoint->position();
  // Cover counts only beyond tooClose; nearer than that, keepDistance must still be able to back
  // off.
  return from.x - player.x > tooClose && castSegment(from, player + vec2(0, 1), layerMask({"Ground"}));
}

void SingleEnemy::leap() {
  constexpr float kAhead = 5, kUp = 8.5f;
  // The wheels get the same push as the body, or they would hold it back. One that stands still
  // leaps straight up, as horizontalMove is 0.
  for (Body* part : object->all<Body>()) part->setVelocity({kAhead * horizontalMove, kUp});
  playAnimation("Jump", false, 1, 0);
  idleAfter(0);
}

// In the first battle all wait until the player has learned to aim; then the first one comes close, to be shot.
bool SingleEnemy::lead() {
  constexpr float kInSight = 8;  // from the screen's edge
  // A reference: setting it below moves the whole game's tutorial on.
  TutorialStep& step = GameManager::Instance()->stepTutorial;
  if (step == TutorialStep::over) return false;
  if (step != TutorialStep::aimed || !isTutorialEnemy) return true;
  // With the screen's edge at x 16 it comes on until it is left of 8.
  if (object->position().x < Camera::main()->view().max.x - kInSight) {
    StopMove();
    step = TutorialStep::fireHint;
  } else {
    MoveLeft();
  }
  return true;
}

void SingleEnemy::SelfDestruct() {
  TakeStun();
  NewAttack(0);
}

// --- what happens to it ------------------------------------------------------------------------------------------------------------------
void SingleEnemy::TakeDamage(int damage, vec2 direc, float push) {
  // Until it has arrived nothing hurts it; flames are held off in the same way below.
  if (spawnCD > 0) return;
  BaseTank::TakeDamage(damage, direc, push);
}
void SingleEnemy::TakeDamgeFlame(int damage) {
  if (spawnCD <= 0) BaseTank::TakeDamgeFlame(damage);
}
void SingleEnemy::GunRecoil() {
  // A larger multiplier makes the push flatter: 1 gives (-0.71, 0.71), 3 gives (-0.95, 0.32).
  KnockBack(Gun.get(), Normalized({-multiplier, 1}), knockBack);
  slideBarrel();
}
