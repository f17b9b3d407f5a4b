// A small fighter that a shot or an attack calls: it grows, drives at whoever it is after, fires or jumps at him, and is gone when its time
// is up.
#include "battle/battle.h"
#include "battle/player/player_controller.h"
#include "battle/presentation/camera_controller.h"
#include "battle/units/aid.h"
#include "enemies/ground/ground_unit.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/stage/sprite.h"

class BaseSummonerUnit : public GroundUnit {
 public:
  Ref<BaseTank> Summoner;  // who owns it, where it was placed below one: its strength comes from there
  float hpRate = 1, dmgRate = 1;
  float lifeTime = 3;
  Ref<Sprite> sprLifeTime;  // its fill
  LayerMask layerEnemy;     // whom it goes for, and behind whom it queues, unless it goes for the player
  float rayLen2 = 3;        // how far it keeps from the one before it
  bool targetPlayer = true;
  bool isNormalSpeed = false;  // glides on at moveSpeed, to the side that it faces
  Ref<Object> legs;            // of one that stays: they come out once it has grown

  void InitializedStarts(int hp, int dmg, EWaveType wave) override {
    GroundUnit::InitializedStarts(int(hpRate * float(hp)), int(dmgRate * float(dmg)), wave);
  }
  void Initialized() override;
  bool givesWay() const override { return false; }
  void RbMovement() override;
  void TakeStun() override { stunned(); }

  void onStart() override;
  void onFrame(float time) override;

 private:
  void live(float time);
  void AIBot() override;
  float currentLifeTime = 3;
  vec2 endScale{1, 1};
};
COMPONENT(BaseSummonerUnit, GroundUnit, Summoner, hpRate, dmgRate, lifeTime, sprLifeTime, layerEnemy, rayLen2, targetPlayer, isNormalSpeed,
          legs)

void BaseSummonerUnit::Initialized() {
  BaseTank::Initialized();
  spawnCD = 1;
  currentLifeTime = lifeTime;
  if (teamId >= 0) layerEnemy = unitsAmong(layerTarget);
  if (!Summoner) return;
  InitializedStarts(Summoner->maxHealth, Summoner->damage, EWaveType::Sub);
  layerTarget = Summoner->layerTarget;
}
void BaseSummonerUnit::onStart() {
  constexpr float kSeed = 0.5f;
  Initialized();
  moveRadius = 0.8f * detectRadius;
  endScale = object->scale();
  object->setScale(endScale * kSeed);
}
void BaseSummonerUnit::onFrame(float time) {
  if (time <= 0 || isDeath || isStun || battle.gameState() != GameState::PLAYING || (Summoner && Summoner->isDeath)) return;
  live(time);
  if (isDeath) return;
  if (!isKnockBack) Balance();
  MotorMovement();
  PlayFXDirt();
}
void BaseSummonerUnit::live(float time) {
  constexpr float kGrows = 0.0075f;  // in a frame
  vec2 scale = object->scale(), missing = endScale - scale;
  float length = glm::length(missing);
  object->setScale(length <= kGrows ? endScale : scale + missing / length * kGrows);
  if (length <= kGrows && moveSpeed == 0) {
    rb->kind = BodyKind::Static;
    if (legs) legs->setActive(true);
  }
  currentLifeTime -= time;
  if (sprLifeTime) sprLifeTime->fill = std::clamp(currentLifeTime / lifeTime, 0.0f, 1.0f);
  if (currentLifeTime <= 0) Death(true);
}
void BaseSummonerUnit::RbMovement() {
  if (!isNormalSpeed) return BaseTank::RbMovement();
  rb->setVelocity({targetPlayer ? horizontalMove : moveSpeed * float(dicMove) * kStepTime, rb->velocity().y});
}

void BaseSummonerUnit::AIBot() {
  constexpr float kReach = 1.15f;
  if (battle.gameState() != GameState::PLAYING || (targetPlayer && !battle.Player)) return StopMove();
  vec2 player = targetPlayer ? battle.Player->object->position() : vec2(0, 0), from = FirePoint->position();
  if (targetPlayer) comeBack(player, true);
  LayerMask after = targetPlayer ? layerPlayer : layerEnemy;
  std::vector<Collider*> inReach = overlapCircle(from, detectRadius * kReach, after);
  if (!inReach.empty()) {
    if (CameraController::IsOutOfScreen(object->position().x, -1, 1)) return;
    if (targetPlayer || !targetsAmong(inReach, object->layer).empty()) NewAttack(0);
  }
  if (isStun || !targetPlayer) return;  // the player's own never stop
  if (firstInCircle(from, moveRadius, after)) return keepDistance(player, after, true);
  RayHit ahead = castRay(from, {-1, 0}, rayLen2, layerEnemy);
  auto* other = ahead ? ahead.collider->object->getInParents<BaseTank>() : nullptr;
  if (other && other != this) return StopMove();
  MoveLeft();
  lastHitGround = false;
}
