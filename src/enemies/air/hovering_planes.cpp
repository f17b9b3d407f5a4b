#include "enemies/air/hovering_planes.h"

#include <limits>

#include "base/vectors.h"
#include "battle/level/level_data.h"
#include "battle/level/level_manager.h"
#include "battle/level/spawn_enemy_ctl.h"
#include "battle/player/player_controller.h"
#include "battle/units/base_attack.h"
#include "engine/core/random.h"
#include "engine/physics/body.h"
#include "engine/stage/camera.h"
#include "sound/audio_manager.h"

COMPONENT(PlaneGunFire, BasePlane, rotateForce, BarrelPoint, BarrelRot, multipleRandom, stay)

void PlaneGunFire::Initialized(vec2 place, bool resetHealBar) {
  BasePlane::Initialized(place, resetHealBar);
  rbPlane->kind = BodyKind::Kinematic;
  InitMove();
}
vec2 PlaneGunFire::aimedAt(const PlayerController& player) const { return player.object->position(); }

void PlaneGunFire::fly(float time) {
  constexpr float kGlide = 4;  // it slows down before it arrives
  keepUp(moveSpeed * time);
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

// With the player, who would else drive on below it.
void PlaneGunFire::keepUp(float step) {
  vec2 now = Camera::main()->view().centre(), way = now - seenFrom;
  seenFrom = now;
  currentTargetMove += way;
  float distance = glm::length(way);
  object->setPosition(object->position() + (distance > step ? way * (step / distance) : way));
}
float PlaneGunFire::roomAt(vec2 place) const {
  float room = std::numeric_limits<float>::max();
  for (Ref<BaseEnemy> each : LevelManager::Instance()->currentMap->ListPlane)
    if (auto* other = dynamic_cast<const Component*>(each.get()); other && other != this)
      room = std::min(room, glm::distance(other->object->position(), place));
  return room;
}
void PlaneGunFire::InitMove() {
  constexpr int kTries = 4;                         // for a place where it hides nobody
  constexpr float kInside = 2.5f, kDisplay = 1.5f;  // its health is seen below the display
  Box view = Camera::main()->view();
  seenFrom = view.centre();
  vec2 from = seenFrom + vec2(kInside), to = view.max - vec2(kInside, kInside + kDisplay);
  float most = -1;
  for (int i = 0; i < kTries; ++i) {
    vec2 place{playRandom().range(from.x, to.x), playRandom().range(from.y, to.y)};
    float room = roomAt(place);
    if (room > most) most = room, currentTargetMove = place;
  }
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

// Larger, and aims at the body instead of the ground below it. Now and then it crosses the screen with a row of bombs for the player, and
// is gone for a while. Nobody has to wait for it: it does so only while others fight on, and is back when they are beaten.
class MidAirEnemy : public PlaneGunFire {
 public:
  Ref<BaseAttack> bombs;
  vec2 offset{0, -1};   // from there it looks down for the player
  float runSpeed = 8;   // units a second, while it crosses
  float untilRun = 10;  // seconds that it hovers before
  float returnTime = 10;
  Sound runFx;  // its engines

  void Initialized(vec2 place, bool resetHealBar) override {
    PlaneGunFire::Initialized(place, resetHealBar);
    where = Where::Hovers;
    since = 0;
    drop = false;
  }
  bool worthAShot() const override { return PlaneGunFire::worthAShot() && where != Where::Away; }

 protected:
  vec2 aimedAt(const PlayerController& player) const override { return player.object->position() + vec2(0, player.offsetUp); }
  void fly(float time) override;

 private:
  enum class Where { Hovers, Crosses, Away };
  bool othersFight() const;
  void cross(float time);

  Where where = Where::Hovers;
  float since = 0;  // it went there
  bool drop = false;
};
COMPONENT(MidAirEnemy, PlaneGunFire, bombs, offset, runSpeed, untilRun, returnTime, runFx)

bool MidAirEnemy::othersFight() const {
  const LevelData& map = *LevelManager::Instance()->currentMap;
  auto fights = [this](const auto& each) {
    auto* enemy = dynamic_cast<const BaseEnemy*>(each.get());
    auto* airship = dynamic_cast<const MidAirEnemy*>(enemy);
    return enemy && enemy != this && enemy->WaveType() != EWaveType::Obs && (!airship || airship->where == Where::Hovers);
  };
  return std::any_of(map.ListEnemy.begin(), map.ListEnemy.end(), fights) || std::any_of(map.ListPlane.begin(), map.ListPlane.end(), fights);
}
void MidAirEnemy::fly(float time) {
  since += time;
  if (where == Where::Crosses) return cross(time);
  if (where == Where::Hovers) {
    PlaneGunFire::fly(time);
    if (since < untilRun || !bombs || !othersFight()) return;
    where = Where::Crosses;
    since = 0;
    audio().PlaySFX(runFx);
    return;
  }
  vec2 start = LevelManager::Instance()->currentMap->spawnEnemy->pointSpawnPlane();
  object->setPosition(start);  // whoever turns back doesn't find it
  if (since >= returnTime || !othersFight()) Initialized(start, false);
}
void MidAirEnemy::cross(float time) {
  constexpr float kStarts = 1.5f, kBeyond = 4, kLean = 8, kShare = 0.05f;
  vec2 at = object->position();
  object->setPosition(at - vec2(runSpeed * std::min(1.0f, since / kStarts) * time, 0));
  object->setAngle(upright() + (kLean - upright()) * kShare);
  BarrelForcusPlayer();
  if (!drop && playerBelow(at + offset)) {
    drop = true;
    bombs->OnShoot(damage, bombs->speed, false, layerTarget);
  }
  if (at.x > Camera::main()->view().min.x - kBeyond) return;
  where = Where::Away;
  since = 0;
}
