/*
 * Each physics step drives the unit and, once spawnCD has run out, asks the subclass's AIBot what
 * to do. AIBot can call comeBack for a unit that is behind or has fallen, and keepDistance for one
 * that is near enough. A stun stops both driving and deciding; flight uses one while a light unit
 * is thrown.
 */
#include "enemies/ground/ground_unit.h"

#include "battle/battle.h"
#include "battle/level/level_manager.h"
#include "battle/units/aid.h"
#include "engine/core/tween.h"
#include "engine/physics/body.h"

COMPONENT(GroundUnit, BaseTank, detectRadius, layerPlayer, offset, rayLen, tooClose)

bool GroundUnit::rests() const { return isDeath || isStun || battle.subState == SubState::INTROBOSS; }
void GroundUnit::onStep(float time) {
  if (rests()) return;
  if (!isKnockBack) RbMovement();
  if (spawnCD > 0)
    spawnCD -= time;
  else
    AIBot();
}
void GroundUnit::halt() {
  StopMove();
  MotorMovement();
  PlayFXDirt();
}
void GroundUnit::stunned() {
  isStun = true;
  ++stuns;
  rb->setVelocity({0, 0});
  halt();
}

// With two stuns at once the first end leaves the count at 1 and the unit stunned; the second sets
// it free.
void GroundUnit::StopStun() { isStun = --stuns > 0; }

void GroundUnit::ThrownAway(float way) {
  bool heavy = type == TypeEnemy::MEDIUM || type == TypeEnemy::BIG;
  // The stun that flight begins makes rests() true, so a unit in the air isn't thrown again.
  if (!heavy && !rests() && spawnCD <= 0) run(flight(way));
}
// Over the ground in a somersault; there it lies, until it hops back on its wheels.
Routine GroundUnit::flight(float way) {
  constexpr vec2 kThrow{5, 8};
  constexpr float kLies = 5, kSpin = 150, kHop = 5, kTurns = 0.6f;
  auto toss = [this](vec2 velocity) {
    // Every part gets the same velocity, so the wheels fly along with the body.
    for (Ref<Body> part : bodies()) part->setVelocity(velocity);
  };
  stunned();
  toss({kThrow.x * way, kThrow.y});
  rb->setAngularVelocity(-kSpin * way);
  // It lies for 4.4 seconds and turns upright in 0.6, five in all.
  co_await seconds(kLies - kTurns);
  if (isDeath) co_return;
  toss({0, kHop});
  Tween upright = turnTo(*object, 0, kTurns);
  co_await upright;
  StopStun();
}

void GroundUnit::toSpawnPoint() {
  object->setPosition(LevelManager::Instance()->GetSpawnPoint());
  for (Body* part : object->all<Body>()) part->setVelocity({0, 0});  // one that fell would shoot through the ground
}
void GroundUnit::comeBack(vec2 player, bool charges) {
  constexpr float kLeftBehind = -20, kFell = 55, kBelowGround = 15, kSky = 100;
  vec2 at = object->position();
  if (at.x < player.x) {
    charges ? MoveLeft() : MoveRight();
    // With the player at x 100, a unit at 90 only drives, while one at 79 starts again from the
    // spawn point.
    if (at.x - player.x < kLeftBehind) toSpawnPoint();
  }
  // The position is read afresh, since toSpawnPoint may just have changed it.
  if (object->position().y >= player.y - kFell) return;
  RayHit ground = groundBelow(object->position() + vec2(0, kSky));
  // Being 55 below the player isn't enough: in a deep valley there is ground close by. With the
  // ground at y 20, a unit at 6 stays and one at 4 is brought back.
  if (ground && object->position().y >= ground.point.y - kBelowGround) return;
  StopMove();
  rb->freeze = true;
  // An earlier timer would end this freeze too soon.
  cancel("UnFreezeMove");
  later("UnFreezeMove", 0.25f, [this] { UnFreezeMove(); });
  toSpawnPoint();
  object->setAngle(0);
}

// Near enough: it stops, backs off when the other one comes closer, and climbs on while a hill is in the way.
void GroundUnit::keepDistance(vec2 player, LayerMask targets, bool charges) {
  constexpr float kSteep = 0.25f;
  float away = object->position().x - player.x;
  vec2 left = -object->right(), middle = MidlePoint->position();
  bool steep = std::abs(left.y) > kSteep;
  // On a slope with left.y 0.3, 10 away and 3 above him, it looks 3 + 3 = 6 over him: more than
  // 5.5, so it climbs on.
  float over = middle.y + left.y * away - player.y;  // how far above him it looks
  auto backOff = [&] { charges ? MoveLeft() : MoveRight(); };
  auto climb = [&] {
    MoveLeft();
    lastHitGround = true;
  };
  // Before its first climb, a unit on a steep slope whose level ray already finds the target goes
  // no nearer.
  if (!lastHitGround && away > tooClose && steep && castRay(FirePoint->position() + offset, {-1, 0}, rayLen, targets)) return backOff();
  if (castRay(GunPoint->position() - vec2(0, 1.5f), left, 7, layerMask({"Ground"}))) return climb();
  if (over > 5.5f && away > 6.5f && steep) return climb();
  if (away >= tooClose) return StopMove();
  backOff();
}
