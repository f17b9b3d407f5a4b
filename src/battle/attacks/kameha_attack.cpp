// A beam as thick as a tank, with the damage of one shot spread over all the time that it burns.
#include "battle/units/aid.h"
#include "battle/units/base_attack.h"
#include "engine/physics/collider.h"
#include "engine/stage/line.h"

class KamehaAttack : public BaseAttack {
 public:
  Ref<Object> RootLaser;                       // where it begins, and its direction
  vec2 sizeDetect{10, 2}, offsetDetect{5, 0};  // of the box that it fills, and of its middle, along the root
  float firstDelay = 0, laserDuration = 0, tick = 0.2f;
  Ref<Line> lineRenderer;  // drawn through the box, down to the ground
  Ref<Particles> FXEndLaser;

  void OnShoot(int damage, float, bool, LayerMask layerTarget) override;
  void onStep(float time) override {
    if (isActive) ActiveLaser(time);
  }
  void onDisable() override;

 private:
  Routine OnShootRoutine();
  void ActiveLaser(float time);
  void show(bool lit);

  LayerMask LayerTarget;
  TickTimer timer;
  int damagePerTick = 0;
  bool isActive = false;
};
COMPONENT(KamehaAttack, BaseAttack, RootLaser, sizeDetect, offsetDetect, firstDelay, laserDuration, tick, lineRenderer, FXEndLaser)

void KamehaAttack::OnShoot(int damage, float, bool, LayerMask layerTarget) {
  LayerTarget = layerTarget;
  float ticks = tick > 0 ? laserDuration / tick : 0;
  damagePerTick = int(float(int(dameRate * float(damage))) / (ticks > 0 ? ticks : 1));
  run(OnShootRoutine());
}
Routine KamehaAttack::OnShootRoutine() {
  PlaySoundFirst();
  if (subFX) subFX->play();
  co_await seconds(firstDelay);
  if (isPlaySound) playShot();
  isActive = true;
  co_await seconds(laserDuration);
  show(isActive = false);
}

// One timer for all that is in it, and nobody behind something that can't be hurt.
void KamehaAttack::ActiveLaser(float time) {
  const Object& root = *RootLaser;
  vec2 middle = root.position() + root.right() * offsetDetect.x + root.up() * offsetDetect.y;
  for (Collider* collider : overlapBox(middle, sizeDetect, root.angle(), LayerTarget)) {
    auto* target = collider->object->getInParents<CanTakeDamage>();
    if (!target) break;
    if (!timer.due(time, tick)) continue;
    invokeCbResult1(true, collider->closestPoint(object->position()));
    target->TakeDamgeFlame(damagePerTick);
  }
  if (!lineRenderer) return;
  static const LayerMask ground = layerMask({"Ground"});
  float length = offsetDetect.x + sizeDetect.x / 2;
  RayHit hit = castRay(root.position(), root.right(), length, ground);
  vec2 end = hit ? hit.point : root.position() + root.right() * length;
  lineRenderer->points = {root.position(), end};
  if (FXEndLaser) FXEndLaser->object->setPosition(end);
  show(true);
}
void KamehaAttack::show(bool lit) {
  if (lineRenderer) lineRenderer->object->setActive(lit);
  if (FXEndLaser) FXEndLaser->object->setActive(lit);
}
void KamehaAttack::onDisable() {
  show(isActive = false);
  BaseAttack::onDisable();
}
