// A beam that sweeps over the place where the player stood when it began, from one side to the other.
#include "battle/battle.h"
#include "battle/player/player_controller.h"
#include "battle/units/aid.h"
#include "battle/units/base_attack.h"
#include "engine/physics/collider.h"
#include "engine/stage/line.h"

class LaserBeamAttack : public BaseAttack {
 public:
  float firstDelay = 0;
  bool playFXFirst = false;        // the side effect comes before the delay, and there is no flash
  Ref<Object> TargetLaser;         // goes along the sweep; the beam points at it
  Ref<Object> CurrentTargetLaser;  // the middle of the sweep, which follows its right side
  float LaserFar = 10;             // length of the sweep
  float smooth = 0.15f;            // how far it gets in a physics step
  Ref<Line> LrLaser;
  LayerMask layerLaserTarget;  // what stops the beam
  Ref<Particles> FXEndLaser;
  float tick = 0.1f;

  void OnShoot(int damage, float, bool, LayerMask) override { run(OnShootRoutine(damage)); }
  void onStep(float time) override {
    if (activeLaser) LaserBeam(time);
  }
  void onDisable() override;

 private:
  Routine OnShootRoutine(int damage);
  void InitLaser(int damage);
  void LaserBeam(float time);
  void show(bool lit);

  vec2 TargetEndLaser{0, 0};
  TickTimer timer;
  int damage = 0;
  bool activeLaser = false;
};
COMPONENT(LaserBeamAttack, BaseAttack, firstDelay, playFXFirst, TargetLaser, CurrentTargetLaser, LaserFar, smooth, LrLaser,
          layerLaserTarget, FXEndLaser, tick)

Routine LaserBeamAttack::OnShootRoutine(int damage) {
  if (playFXFirst && subFX) subFX->play();
  co_await seconds(firstDelay);
  InitLaser(damage);
  if (!playFXFirst)
    PlayFXFire();
  else if (isPlaySound)
    playShot();
}
void LaserBeamAttack::InitLaser(int newDamage) {
  PlayerController* player = battle.Player.get();
  if (!player) return;
  CurrentTargetLaser->setPosition(player->object->position());
  vec2 half = CurrentTargetLaser->right() * (LaserFar / 2);
  TargetEndLaser = CurrentTargetLaser->position() - half;
  TargetLaser->setPosition(CurrentTargetLaser->position() + half);
  damage = newDamage;
  activeLaser = true;
}

void LaserBeamAttack::LaserBeam(float time) {
  constexpr float kArrived = 0.1f;
  vec2 from = shootOrigin->position(), left = TargetEndLaser - TargetLaser->position();
  float way = glm::length(left);
  TargetLaser->setPosition(way <= smooth ? TargetEndLaser : TargetLaser->position() + left * (smooth / way));
  RayHit hit = castRay(from, TargetLaser->position() - from, kUnlimited, layerLaserTarget);
  vec2 end = hit ? hit.point : from;
  LrLaser->points = {from, end};
  show(true);
  if (hit) {
    FXEndLaser->object->setPosition(end);
    if (timer.due(time, tick))
      if (auto* tank = hit.collider->object->getInParents<BaseTank>()) tank->TakeDamgeFlame(int(dameRate * float(damage)));
  }
  if (way - smooth > kArrived) return;
  activeLaser = false;
  show(false);
}
void LaserBeamAttack::show(bool lit) {
  LrLaser->object->setActive(lit);
  FXEndLaser->object->setActive(lit);
}
void LaserBeamAttack::onDisable() {
  activeLaser = false;
  show(false);
  BaseAttack::onDisable();
}
