/*
 * Starts the tank's idle and shooting clips and holds two small helpers for looks. Each frame the
 * tank's movement picks IDLE or MOVE, unless SHOOT was set from outside; then the shot routine has
 * control until it puts the state back to IDLE.
 */
#include "battle/player/anim_state.h"

#include "battle/player/player_controller.h"
#include "engine/core/random.h"
#include "engine/skeleton/skeleton.h"
#include "engine/stage/sprite.h"

COMPONENT(SpineAnimCtl, Component)
COMPONENT(PointFollowPoint, Component, point, followPoint)
COMPONENT(RandomSprite, Component, randomRot, spriteRenderers, scale)

void SpineAnimCtl::onCreate() {
  skeletonAnimation = get<Skeleton>();
  tank = getInParents<PlayerController>();
}

void SpineAnimCtl::onFrame(float) {
  if (!tank) return;
  if (animState == AnimState::SHOOT) {
    // The state stays SHOOT for the whole shot, so without isShoot each frame would start another
    // routine.
    if (!isShoot) run(shot());
    return;
  }
  if (std::abs(tank->horizontalMove) >= 0.05f) {
    animState = AnimState::MOVE;
  } else {
    animState = AnimState::IDLE;
    // Started once and left looping. The shot is played on track 1 and cleared from there, so idle
    // needs no new start.
    if (!idles) skeletonAnimation->play("Idle", true);
    idles = true;
  }
}
Routine SpineAnimCtl::shot() {
  isShoot = true;
  skeletonAnimation->play("Shoot", false, 1, 1);
  co_await seconds(0.233f);
  animState = AnimState::IDLE;
  isShoot = false;
  skeletonAnimation->clearTrack(1);
}

void PointFollowPoint::onLateFrame(float) { point->setPosition(followPoint->position()); }

void RandomSprite::onCreate() {
  Random& chance = looksRandom();
  if (randomRot) object->setLocalAngle(float(chance.range(0, 360)));
  int a = chance.range(0, int(spriteRenderers.size()));
  // One index picks both picture and scale, so the lists must run in the same order. The size
  // varies by a fifth: 1.5 becomes 1.2 to 1.8.
  if (scale.size() == spriteRenderers.size()) object->setScale(scale[a] + chance.range(-scale[a] / 5, scale[a] / 5));
  get<Sprite>()->picture = spriteRenderers.at(a);
}
