/*
 * Moves small gunners around a tank and lets them fire. onFrame chooses the point to fly to, the
 * speed and the lean; onStep does the flying, searches for enemies and hands those it finds to
 * attackOne, which each kind of drone writes for itself. Both stay idle until the delayed part of
 * begin sets activeDrone. The drone holds on to its tank through player and destroys itself once
 * that is gone or dead.
 */
#include "battle/player/hover_drone.h"

#include "base/vectors.h"
#include "battle/battle.h"
#include "battle/player/player_controller.h"
#include "battle/units/aid.h"
#include "battle/units/base_attack.h"
#include "engine/core/random.h"
#include "engine/core/template.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/skeleton/skeleton.h"

COMPONENT(HoverDrone, Gunner, moveArea, offsetArea, attackRange, moveSpeed, moveSpeedOut, rotateForce, diff, delayMove, TransEngine)
COMPONENT(BaseDroneNew, HoverDrone, moveAreaLeft, offsetAreaLeft, moveAreaRight, offsetAreaRight, canLookAt, canAutoTarget, aimsAhead)

constexpr float kShare = 0.1f;  // of a turn, each time

void HoverDrone::begin(PlayerController& tank, int dmg) {
  constexpr float kWithTheTank = 0.5f;
  // Set before the delay, because onStep destroys a drone without a player even when it isn't
  // active yet.
  player = &tank;
  later("Init", kWithTheTank, [this, dmg] {
    // The tank may have gone during the delay.
    if (!player) return;
    damage = dmg;
    layerTarget = player->layerTarget;
    layerDetect = player->layerAttack;
    currentMoveSpeed = moveSpeed;
    // Under the map the drone no longer moves and turns with the tank, so it can lag behind and
    // catch up.
    object->setParent(mapObject());
    AttackInitialized();
    OnIdle();
    // The callback holds the tank and not the drone, since a shot may land after the drone is
    // gone. The tank passes the report to its driver, if it has one.
    for (auto& skill : skillCf)
      skill->attackType->InitCB([tank = player](bool struck, vec2 at) {
        if (tank) tank->OnCBProjectile(struck, at);
      });
    activeDrone = true;
    firstTargetMove = RandomPos();
    secondTargetMove = RandomPos();
  });
}

// --- hovering ----------------------------------------------------------------------------------------------------------------------------
vec2 HoverDrone::middle() const { return player->object->position() + player->ahead(offsetArea); }
// Only the sideways distance counts; height is ignored. A width of 5 allows 2.51 to either side of
// the middle.
bool HoverDrone::inArea(vec2 point) const {
  constexpr float kEdge = 0.01f;  // one that has caught up stands on it
  return std::abs(point.x - middle().x) < moveArea.x / 2 + kEdge;
}
// moveArea is the full size, so 5 by 2.5 gives points up to 2.5 to the side and 1.25 up or down.
vec2 HoverDrone::RandomPos() const {
  Random& chance = playRandom();
  return middle() + vec2(chance.range(-0.5f, 0.5f), chance.range(-0.5f, 0.5f)) * moveArea;
}
void HoverDrone::onFrame(float time) {
  if (!activeDrone || !player || time <= 0) return;
  vec2 at = object->position();
  // The goal is tested too, because the area travels with the tank and can leave behind a point
  // drawn earlier.
  if (inArea(at) && inArea(firstTargetMove)) {
    wander(time);
    // After a chase the higher speed is kept until wander has finished its pause at the goal and
    // clears speedUp.
    if (!speedUp) currentMoveSpeed = moveSpeed;
  } else {  // to the near edge, as fast as the tank drives
    float side = firstTargetMove.x > at.x ? 0.5f : -0.5f;
    // Set anew each frame, since the middle moves with the tank. With the middle at 20 and a width
    // of 4 the goal is 22 when the old one lies to the drone's right, else 18.
    firstTargetMove = secondTargetMove = middle() + vec2(side * moveArea.x, 0);
    currentMoveSpeed = std::max(std::abs(player->velocity().x), moveSpeedOut);
    speedUp = true;
  }
  if (TransEngine) TransEngine->setLocalAngle(-object->angle());
}
void HoverDrone::wander(float time) {
  constexpr float kThere = 0.01f, kMost = 25;
  if (glm::distance(object->position(), firstTargetMove) > kThere) {
    // In a fight attackOne turns the drone, and leaning would pull against its aim.
    if (attack) return;
    // The lean grows from the present tilt up to the limit, and the angle covers a tenth of the
    // way each frame. From level, at 200 degrees a second and a frame of 0.02 seconds, lean is 4;
    // with the goal to the left the drone turns to 0.4.
    float lean = std::min(kMost, std::abs(std::remainder(object->angle(), 360.0f)) + rotateForce * time);
    float wanted = firstTargetMove.x < object->position().x ? lean : -lean, now = std::remainder(object->angle(), 360.0f);
    object->setAngle(now + (wanted - now) * kShare);
    return;
  }
  timer += time;
  if (timer < delayMove) return;
  timer = 0;
  speedUp = false;
  firstTargetMove = secondTargetMove;
  secondTargetMove = RandomPos();
}

// --- fighting ----------------------------------------------------------------------------------------------------------------------------
bool HoverDrone::isTarget(Collider& found) const {
  if (!player) return false;
  if (player->teamId >= 0) return !targetsAmong({&found}, object->layer).empty();  // on the lane nobody comes in waves
  auto* enemy = found.object->getInParents<BaseEnemy>();
  return enemy && enemy->worthAShot();
}
void HoverDrone::lookAt(vec2 point) {
  vec2 way = (point - object->position()) * float(player->dicMove);  // one that is mirrored looks the other way
  float wanted = degrees(std::atan2(way.y, way.x)) + diff, now = object->angle();
  // The remainder takes the short way round: from 170 to -170 it is 20 and not -340, so this call
  // turns to 172.
  object->setAngle(now + std::remainder(wanted - now, 360.0f) * kShare);
  bool back = std::abs(std::remainder(object->angle(), 360.0f)) > 90;  // then it would fly on its head
  if (skeletonAnimation) skeletonAnimation->object->setScale({1, back ? -1 : 1});
}
void HoverDrone::onStep(float time) {
  if (!player || player->isDeath) return destroy(*object);
  if (!activeDrone) return;
  if (battle.gameState() == GameState::PLAYING) {
    std::vector<Collider*> found = overlapCircle(object->position(), attackRange, layerDetect);
    // The layer alone isn't enough: the circle can also find colliders that are no valid target,
    // and attackOne relies on a list that has at least one.
    std::erase_if(found, [this](Collider* c) { return !isTarget(*c); });
    attack = !found.empty();
    if (attack) attackOne(found);
  }
  vec2 way = firstTargetMove - object->position();
  float distance = glm::length(way), step = currentMoveSpeed * time;
  // With less than a step left it lands exactly on the point. That prevents overshooting, lets
  // wander see that it has arrived, and keeps a distance of 0 out of the division.
  object->setPosition(distance <= step ? firstTargetMove : object->position() + way / distance * step);
}

void BaseDroneNew::Initialized(PlayerController& tank, int dmg, int position) {
  // Any other position leaves the general area in place. The choice comes before begin, whose
  // delayed part draws the first points from it.
  if (position == 0) moveArea = moveAreaLeft, offsetArea = offsetAreaLeft;
  if (position == 1) moveArea = moveAreaRight, offsetArea = offsetAreaRight;
  begin(tank, dmg);
}
void BaseDroneNew::attackOne(const std::vector<Collider*>& targets) {
  // The old target is kept while it is valid and within the wandering area, which is not the same
  // as attackRange. This stops the aim from jumping when the search returns its finds in another
  // order.
  bool stays = col2D && isTarget(*col2D) && inArea(col2D->object->position());
  if (!stays) col2D = targets.front();
  vec2 at = col2D->object->position();
  if (canLookAt)
    lookAt(at);
  else
    object->setAngle(std::remainder(object->angle(), 360.0f) * (1 - kShare));  // it keeps level to aim
  BaseAttack& gun = *skillCf.at(0)->attackType;
  // Without automatic aim the gun point keeps its direction and only its distance from the muzzle
  // is set. With it, a muzzle at (0, 0), a target at (6, 8) and aimsAhead 2 put the point at (1.2,
  // 1.6).
  vec2 origin = gun.shootOrigin->position(), aim = canAutoTarget ? at : gun.gunPoint->position();
  gun.gunPoint->setPosition(origin + Normalized(aim - origin) * aimsAhead);
  NewAttack();
}

// The devil's own drone, which belongs to a tank's template. It turns to each enemy in reach, and fires at the last.
class DroneDevilKabut : public HoverDrone {
 public:
  // The tank is found among the parents, so this has to happen before begin moves the drone to the
  // map. Without a tank nothing is begun, and the next step destroys the drone.
  void onStart() override {
    auto* tank = getInParents<PlayerController>();
    if (tank) begin(*tank, tank->damage);
  }

 protected:
  void attackOne(const std::vector<Collider*>& targets) override {
    vec2 at = targets.back()->object->position();
    lookAt(at);
    BaseAttack& gun = *skillCf.at(0)->attackType;
    gun.gunPoint->setPosition(gun.shootOrigin->position() + Normalized(at - gun.shootOrigin->position()));
    NewAttack();
  }
};
COMPONENT(DroneDevilKabut, HoverDrone)
