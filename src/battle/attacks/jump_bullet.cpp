// A shot that goes from one enemy on the screen to the next, the nearest first. Where the camera shows the whole field, it looks as far.
#include "battle/presentation/camera_controller.h"
#include "battle/units/aid.h"
#include "battle/units/projectile.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/stage/camera.h"

// Init launches the shot and lists its targets once; afterwards onFrame moves it towards the entry
// at next, and a hit raises next. It ends when the list or jumpCount is used up, when it leaves
// the screen, or when a target is gone or cannot be hurt. An empty list ends it in its first
// frame.
class JumpBullet : public Projectile {
 public:
  int jumpCount = 3;
  float offsetUpTarget = 0.25f;
  float Mul = 1;  // how far it looks, in screens

  void Init(vec2 direc, int dmg, float bulletSpeed, LayerMask targets, int myLayer, HitCallback report) override {
    Projectile::Init(direc, dmg, bulletSpeed, targets, myLayer, std::move(report));
    FindingTarget();
  }
  void onFrame(float time) override {
    if (!active) return;
    bool done = next == listTarget.size() || int(next) == jumpCount;
    if (done || CameraController::IsOutOfScreen(object->position().x, -1, 1))
      Stopmove();
    else
      MoveToTarget(time);
  }

 private:
  void FindingTarget() {
    constexpr vec2 kScreen{34, 19};
    Box view = CameraController::seesAll ? Box::around(object->position(), kScreen) : Camera::main()->view();
    // Mul stretches both sides of the box, so 2 covers four times the area.
    for (const Target& each : targetsAmong(overlapBox(view.centre(), view.size() * Mul, 0, unitsAmong(layerTarget)), object->layer))
      listTarget.push_back(each.where->object);
    vec2 from = object->position();
    // Sorted by distance from the starting point, not from one target to the next, so the path may
    // double back.
    std::sort(listTarget.begin(), listTarget.end(),
              [&](Ref<Object> a, Ref<Object> b) { return glm::distance(a->position(), from) < glm::distance(b->position(), from); });
  }
  void MoveToTarget(float time) {
    constexpr float kThere = 0.01f;
    Ref<Object> target = listTarget[next];
    auto* who = target ? target->getInParents<CanTakeDamage>() : nullptr;
    if (!who) return Stopmove();
    vec2 goal = target->position() + vec2(0, offsetUpTarget), way = goal - object->position();
    float distance = glm::length(way), step = speed * time;
    // Within one step of the goal it is put exactly there, which avoids overshooting. At speed 20
    // and 0.016 s the step is 0.32, so it arrives from 0.33 or less. The margin also keeps the
    // division below away from a zero distance.
    if (distance > step + kThere) {
      object->setAngle(degrees(std::atan2(way.y, way.x)));
      return object->setPosition(object->position() + way / distance * step);
    }
    object->setPosition(goal);
    bool hurts = who->CheckCanTakeDamage(object->layer);
    invokeCbResult1(hurts, goal);
    // One that cannot be hurt ends the chain; it is not skipped.
    if (!hurts) return Stopmove();
    if (hitMetal) playEffect(hitMetal.path(), goal);
    PlaySFX(nullptr);
    who->TakeDamage(damage, {0, 0}, 0);
    ++next;
  }
  void Stopmove() {
    // Keeps onFrame idle during the second before the object is destroyed.
    active = false;
    PlayFX(nullptr);
    stop();
    life.stop();
    destroy(*object, 1);
  }

  std::vector<Ref<Object>> listTarget;
  size_t next = 0;
};
COMPONENT(JumpBullet, Projectile, jumpCount, offsetUpTarget, Mul)
