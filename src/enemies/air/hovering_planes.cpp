#include "enemies/air/hovering_planes.h"

#include "base/vectors.h"
#include "battle/player/player_controller.h"
#include "engine/core/random.h"
#include "engine/physics/body.h"
#include "engine/stage/camera.h"

COMPONENT(PlaneGunFire, BasePlane, rotateForce, BarrelPoint, BarrelRot, multipleRandom, stay)

void PlaneGunFire::Initialized(vec2 place, bool resetHealBar) {
  BasePlane::Initialized(place, resetHealBar);
  rbPlane->kind = BodyKind::Kinematic;
  InitMove();
}
vec2 PlaneGunFire::aimedAt(const PlayerController& player) const { return player.object->position(); }

void PlaneGunFire::fly(float time) {
  constexpr float kGlide = 4;  // it slows down before it arrives
  vec2 way = currentTargetMove - object->position();
  bool there = travel(std::min(moveSpeed, 1 + kGlide * glm::length(way)) * time);
  BarrelForcusPlayer();
  if (there) return stand(time);
  object->setAngle(std::clamp(upright() + (way.x >= 0 ? 1 : -1) * rotateForce * time, -20.0f, 20.0f));
}
bool PlaneGunFire::travel(float step) {
  constexpr float kThere = 0.1f;
  vec2 at = object->position(), way = currentTargetMove - at;
  float distance = glm::length(way);
  object->setPosition(distance <= step ? currentTargetMove : at + way / distance * step);
  return distance <= kThere;
}
void PlaneGunFire::stand(float time) {
  bool sees = onSigh();
  if (sees) attack();
  LookAtPlayer();
  if (timer >= stay || !sees) return InitMove();
  timer += time;
}

void PlaneGunFire::InitMove() {
  constexpr float kInside = 2.5f;
  Box view = Camera::main()->view();
  vec2 from = view.centre() + vec2(kInside), to = view.max - vec2(kInside);
  currentTargetMove = {playRandom().range(from.x, to.x), playRandom().range(from.y, to.y)};
  timer = 0;
}
bool PlaneGunFire::onSigh() const {  // in the right part of the screen
  Box view = Camera::main()->view();
  float x = object->position().x;
  return x > view.min.x + view.size().x / 2.5f && x < view.max.x;
}
void PlaneGunFire::LookAtPlayer() {
  constexpr float kShare = 0.1f;
  if (!player()) return;
  vec2 way = player()->object->position() - object->position();
  float wanted = std::clamp(std::remainder(degrees(std::atan2(way.y, way.x)) + 180, 360.0f), -20.0f, 20.0f);
  object->setAngle(upright() + (wanted - upright()) * kShare);
}
void PlaneGunFire::BarrelForcusPlayer() {
  constexpr float kShare = 0.05f;
  if (!player() || !BarrelPoint) return;
  vec2 root = BarrelRot->position(), aim = root + 2.0f * Normalized(aimedAt(*player()) - root);
  aim += vec2(playRandom().range(0.0f, multipleRandom));
  BarrelPoint->setPosition(glm::mix(BarrelPoint->position(), aim, kShare));
}

// Larger, and aims at the body instead of the ground below it.
class MidAirEnemy : public PlaneGunFire {
 protected:
  vec2 aimedAt(const PlayerController& player) const override { return player.object->position() + vec2(0, player.offsetUp); }
};
COMPONENT(MidAirEnemy, PlaneGunFire)
