// What floats in the way: it drifts from point to point, always a little to the left, turns, and fires when the player is near. Left
// behind, it goes. Waves don't wait for it.
#include "battle/battle.h"
#include "battle/player/player_controller.h"
#include "battle/presentation/camera_controller.h"
#include "battle/units/aid.h"
#include "enemies/enemy_tank.h"
#include "engine/core/random.h"
#include "engine/physics/body.h"
#include "engine/physics/physics.h"

class BaseObstacle : public EnemyTank {
 public:
  float attackRange = 10;
  float stepDistance = 2;
  float minY = 2, maxY = 10;  // above the player
  float delayMove = 1;        // at each point
  LayerMask layerDetect;
  bool canRotate = false;
  float speedRotate = 1;  // degrees a second
  float offsetUp = 0;     // where it comes, above the ground

  bool givesWay() const override { return false; }
  void RbMovement() override {}

  void onStart() override {
    Initialized();
    firstTargetMove = RandomPos();
    rotDir = playRandom().chance(0.5f) ? 1 : -1;
    later("Up", 0.1f, [this] { object->setPosition(object->position() + vec2(0, offsetUp)); });
  }
  void onStep(float time) override {
    if (spawnCD > 0) spawnCD -= time;
    if (isDeath || spawnCD > 0 || battle.gameState() != GameState::PLAYING || battle.subState == SubState::INTROBOSS) return;
    if (moveSpeed != 0) RandomMove(time);
    if (isDeath) return;
    if (firstInCircle(object->position(), attackRange, layerDetect)) NewAttack(0);
    vec2 way = firstTargetMove - object->position();
    float distance = glm::length(way), step = moveSpeed * time;
    object->setPosition(distance <= step ? firstTargetMove : object->position() + way / distance * step);
    if (canRotate && MainBody) MainBody->setLocalAngle(MainBody->localAngle() + speedRotate * float(rotDir) * time);
  }

 private:
  vec2 RandomPos() {
    constexpr float kSky = 100, kHullAboveGround = 1;
    auto player = battle.Player;
    vec2 at = object->position();
    float low = player ? player->object->position().y : at.y - minY;
    vec2 next(at.x - playRandom().range(0.5f, 1.0f) * stepDistance, low + playRandom().range(minY, maxY));
    RayHit ground = groundBelow(next + vec2(0, kSky));  // over hills that the player has yet to climb
    if (ground) next.y = std::max(next.y, ground.point.y + kHullAboveGround + minY);
    return next;
  }
  bool outOfZone() const {
    auto player = battle.Player;
    if (!player) return true;
    float above = object->position().y - player->object->position().y;
    return above > maxY || above < minY;
  }
  void RandomMove(float time) {
    constexpr float kThere = 0.01f;
    if (glm::distance(object->position(), firstTargetMove) > kThere && !outOfZone()) return;
    waited += time;
    if (waited >= delayMove) {
      waited = 0;
      firstTargetMove = RandomPos();
    }
    auto player = battle.Player;
    float x = object->position().x;
    if (player && x < player->object->position().x && CameraController::IsOutOfScreen(x, -5, 1))
      BaseTank::Death(true);  // nobody sees it burst
  }

  vec2 firstTargetMove{0, 0};
  float waited = 0;
  int rotDir = 1;
};
COMPONENT(BaseObstacle, BaseTank, attackRange, stepDistance, minY, maxY, delayMove, layerDetect, canRotate, speedRotate, offsetUp)
