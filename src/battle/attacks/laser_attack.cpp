// An eye that looks up and down for a while, turns to whom it saw, narrows its gaze, and burns along it.
#include "battle/units/aid.h"
#include "battle/units/base_attack.h"
#include "battle/units/base_tank.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/core/tween.h"
#include "engine/physics/collider.h"
#include "engine/stage/line.h"
#include "engine/stage/sprite.h"

class LaserAttack : public BaseAttack {
 public:
  Ref<Object> Eye;                          // looks along its own right
  Ref<Sprite> imgEye;                       // a disc, filled against the clock, of which the gaze shows a part
  float laserDelay = 3, laserDuration = 3;  // seconds that it looks around, and burns
  Ref<Line> LrLaser;
  LayerMask layerLaserPatrol, layerLaserTarget;  // whom it looks for, and what ends the beam
  float patrolFar = 15;                          // how far away it looks
  bool remembers = false;                        // whom it saw at any time while it looked around, and not only at the end
  float tick = 0.1f, laserLenght = 40;
  Ref<Particles> FXEndLaser;

  void OnShoot(int damage, float, bool, LayerMask) override { run(OnShootRoutine(damage)); }
  void onFrame(float time) override {
    if (activeLaser && time > 0) ActiveLaser(time);
  }
  void onDisable() override {
    DeactiveLaser();
    BaseAttack::onDisable();
  }

 private:
  static constexpr float kOpen = 30;  // degrees that it sees at once

  Routine OnShootRoutine(int shotDamage) {
    PlayFX();
    co_await seconds(shootDelay);
    damage = float(shotDamage);  // also of a beam that burns already
    if (!activeLaser) Patrol();
  }
  void PlayFX() {
    if (!FXStartLaser && !fireFx.empty()) {
      Object& start = *new Object("FXStartLaser");
      start.setParent(Eye.get(), false);
      FXStartLaser = &start.add<Particles>();
      FXStartLaser->effect = looksRandom().pick(fireFx);
    }
    if (FXStartLaser) FXStartLaser->play();
  }

  void Patrol() {
    constexpr float kUp = 90, kDown = 130, kSwing = 2;
    patrolDone = channeling = false;
    angle = kOpen;
    timerLaser = 0;
    ticks = {};
    Eye->setLocalAngle(kUp);
    activeLaser = true;
    imgEye->object->setActive(true);
    tw_Eye.stop();
    tw_Eye = turnTo(*Eye, kDown, kSwing).ease(Ease::Linear).loop().backAndForth();
    run(IE_Patrol());
  }
  Routine IE_Patrol() {
    constexpr float kTurn = 1;
    co_await seconds(laserDelay);
    patrolDone = true;
    tw_Eye.stop();
    vec2 way = target - Eye->position();
    float off = std::remainder(degrees(std::atan2(way.y, way.x)) - Eye->angle(), 360.0f);
    tw_Eye = turnTo(*Eye, Eye->localAngle() + off, kTurn);
    co_await tw_Eye;
    channeling = true;
    if (isPlaySound) playShot();
  }

  vec2 point(float offset) const {
    float at = radians(Eye->angle() + offset);
    return patrolFar * vec2(std::cos(at), std::sin(at));
  }
  void ActiveLaser(float time) {
    if (bossBase && bossBase->isDeath) return DeactiveLaser();
    if (channeling) Channelling(time);
    imgEye->fill = angle / 360;
    imgEye->object->setLocalAngle(-90 - angle / 2);
    if (patrolDone) return;
    vec2 ahead = point(0);
    float radius = glm::distance(point(-angle / 2), point(angle / 2)) / 2;
    Collider* seen = firstInCircle(Eye->position() + ahead, radius, layerLaserPatrol);
    if (seen || !remembers) target = seen ? seen->object->position() : ahead;
  }
  void Channelling(float time) {
    constexpr float kNarrow = 1, kShare = 0.1f;  // of what is left, each frame
    angle += (kNarrow - angle) * kShare;
    if (std::abs(angle - kNarrow) > 0.01f) return;
    imgEye->object->setActive(false);
    LaserBeam(time);
  }
  void LaserBeam(float time) {
    vec2 from = Eye->position();
    LrLaser->object->setActive(true);
    LrLaser->points.resize(2, from);
    LrLaser->points[0] = from;
    LrLaser->points[1] = from + point(0) / patrolFar * laserLenght;
    if (!FXEndLaser->isPlaying()) FXEndLaser->play();
    if (RayHit hit = castRay(from, point(0), laserLenght, layerLaserTarget)) {
      LrLaser->points[1] = hit.point;
      auto* tank = ticks.due(time, tick) ? hit.collider->object->getInParents<BaseTank>() : nullptr;
      if (tank) tank->TakeDamgeFlame(int(dameRate * damage));
    }
    FXEndLaser->object->setPosition(LrLaser->points[1]);
    timerLaser += time;
    if (timerLaser >= laserDuration) DeactiveLaser();
  }
  void DeactiveLaser() {
    activeLaser = false;
    tw_Eye.stop();
    if (LrLaser) LrLaser->object->setActive(false);
    if (imgEye) imgEye->object->setActive(false);
    if (FXEndLaser) FXEndLaser->stop();
  }

  bool activeLaser = false, patrolDone = false, channeling = false;
  float angle = kOpen, damage = 0, timerLaser = 0;
  vec2 target{-1, 0};
  TickTimer ticks;
  Tween tw_Eye;
  Ref<Particles> FXStartLaser;
};
COMPONENT(LaserAttack, BaseAttack, Eye, imgEye, laserDelay, laserDuration, LrLaser, layerLaserPatrol, layerLaserTarget, patrolFar,
          remembers, tick, laserLenght, FXEndLaser)
