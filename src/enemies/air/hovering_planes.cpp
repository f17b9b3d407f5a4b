// Aircraft that stay: they hop from point to point in the upper right quarter of the screen and fire from each.
#include "base/vectors.h"
#include "battle/player/player_controller.h"
#include "enemies/air/base_plane.h"
#include "engine/core/random.h"
#include "engine/physics/body.h"
#include "engine/stage/camera.h"

class PlaneGunFire : public BasePlane {
 public:
  float rotateForce = 50;              // degrees a second while it travels
  Ref<Object> BarrelPoint, BarrelRot;  // where its gun points, and around what
  float multipleRandom = 2;            // how much it trembles
  float stay = 1.5f;                   // seconds at a point

  void Initialized(vec2 place, bool resetHealBar) override {
    BasePlane::Initialized(place, resetHealBar);
    rbPlane->kind = BodyKind::Kinematic;
    InitMove();
  }

 protected:
  virtual vec2 aimedAt(const PlayerController& player) const { return player.object->position(); }

  void fly(float time) override {
    constexpr float kThere = 0.1f, kGlide = 4;  // it slows down before it arrives
    vec2 at = object->position(), way = currentTargetMove - at;
    float distance = glm::length(way), step = std::min(moveSpeed, 1 + kGlide * distance) * time;
    object->setPosition(distance <= step ? currentTargetMove : at + way / distance * step);
    BarrelForcusPlayer();
    if (distance > kThere) {
      object->setAngle(std::clamp(upright() + (way.x >= 0 ? 1 : -1) * rotateForce * time, -20.0f, 20.0f));
      return;
    }
    bool sees = onSigh();
    if (sees) NewAttack();
    LookAtPlayer();
    if (timer >= stay || !sees) return InitMove();
    timer += time;
  }

 private:
  float upright() const { return std::remainder(object->angle(), 360.0f); }

  void InitMove() {
    constexpr float kInside = 2.5f;
    Box view = Camera::main()->view();
    vec2 from = view.centre() + vec2(kInside), to = view.max - vec2(kInside);
    currentTargetMove = {playRandom().range(from.x, to.x), playRandom().range(from.y, to.y)};
    timer = 0;
  }
  bool onSigh() const {  // in the right part of the screen
    Box view = Camera::main()->view();
    float x = object->position().x;
    return x > view.min.x + view.size().x / 2.5f && x < view.max.x;
  }
  void LookAtPlayer() {
    constexpr float kShare = 0.1f;
    if (!player()) return;
    vec2 way = player()->object->position() - object->position();
    float wanted = std::clamp(std::remainder(degrees(std::atan2(way.y, way.x)) + 180, 360.0f), -20.0f, 20.0f);
    object->setAngle(upright() + (wanted - upright()) * kShare);
  }
  void BarrelForcusPlayer() {
    constexpr float kShare = 0.05f;
    if (!player() || !BarrelPoint) return;
    vec2 root = BarrelRot->position(), aim = root + 2.0f * Normalized(aimedAt(*player()) - root);
    aim += vec2(playRandom().range(0.0f, multipleRandom));
    BarrelPoint->setPosition(glm::mix(BarrelPoint->position(), aim, kShare));
  }

  vec2 currentTargetMove{0, 0};
  float timer = 0;
};
COMPONENT(PlaneGunFire, BasePlane, rotateForce, BarrelPoint, BarrelRot, multipleRandom, stay)

// Larger, and aims at the body instead of the ground below it.
class MidAirEnemy : public PlaneGunFire {
 protected:
  vec2 aimedAt(const PlayerController& player) const override { return player.object->position() + vec2(0, player.offsetUp); }
};
COMPONENT(MidAirEnemy, PlaneGunFire)
