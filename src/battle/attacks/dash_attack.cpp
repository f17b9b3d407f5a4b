// The whole unit darts forward, as far as the target stood when it took aim, but not past the player, and hurts whoever is near this attack
// on the way. It hangs directly on its unit; shootOrigin looks where it goes.
#include "battle/battle.h"
#include "battle/player/player_controller.h"
#include "battle/units/aid.h"
#include "battle/units/base_attack.h"
#include "battle/units/base_tank.h"
#include "engine/core/need.h"
#include "engine/core/tween.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"

class DashAttack : public BaseAttack {
 public:
  float maxDistance = 10;
  float firstDelay = 0;
  float dmgRadius = 2;

  void OnShoot(int damage, float, bool, LayerMask layerTarget) override {
    InitAttack(damage, layerTarget);
    if (isPlaySound) playShot();
    run(OnShootRoutine());
  }
  void onStep(float) override {
    if (!activeArea) return;
    constexpr size_t kMost = 4;
    for (Collider* near : overlapCircle(object->position(), dmgRadius, layerTarget, kMost))
      if (auto* target = near->object->getInParents<CanTakeDamage>(); target && target->CheckCanTakeDamage(object->layer))
        target->TakeDamage(dmg, {0, 0}, 0);
  }
  void onDisable() override {
    arrive();
    BaseAttack::onDisable();
  }

 private:
  void InitAttack(int damage, LayerMask mask) {
    layerTarget = mask;
    moveDuration = maxDistance / speed;
    RayHit hit = castRay(shootOrigin->position(), shootOrigin->right(), maxDistance, mask);
    distance = hit ? glm::distance(hit.collider->object->position(), object->position()) : maxDistance;
    dmg = int(dameRate * damage);
  }
  Routine OnShootRoutine() {
    co_await seconds(firstDelay);
    Move2Target();
  }

  // Over hills, not through them, and turned as they are: what ends below the ground falls out of the world.
  void Move2Target() {
    Object& unit = *object->parent();
    float from = unit.position().x, to = shootOrigin->position().x + shootOrigin->right().x * distance;
    float height = unit.position().y - groundAt(unit.position()).y;
    activeArea = true;
    if (auto body = unit.get<Body>()) body->kind = BodyKind::Kinematic;  // nobody pushes it now
    move = tween(*this, moveDuration,
                 [=, this, &unit](float share) {
                   if (bossBase && bossBase->isDeath) return arrive();
                   constexpr float kHalf = 2.5f;  // of the length on which it stands
                   vec2 at(beforePlayer(unit.position().x, mix(from, to, share)), unit.position().y);
                   vec2 left = groundAt(at - vec2(kHalf, 0)), right = groundAt(at + vec2(kHalf, 0)), way = right - left;
                   float ground = std::max((left.y + right.y) / 2, groundAt(at).y);
                   unit.setPlace({at.x, ground + height}, {-way.y, way.x});
                 })
               .ease(Ease::OutQuart)
               .onEnd([this] { arrive(); });
  }
  // The next x of the unit: no farther than its nose, this attack, reaches him. Who stands behind it already doesn't hold it up.
  float beforePlayer(float x, float next) const {
    PlayerController* player = battle.Player.get();
    if (!player || player->isDeath) return next;
    Box tank = need<Collider>(*player).box();
    float way = next < x ? -1.0f : 1.0f, edge = way < 0 ? tank.max.x : tank.min.x;
    if (way * (tank.centre().x - x) < 0) return next;
    return x + way * std::clamp(way * (edge - object->position().x), 0.0f, way * (next - x));
  }
  static vec2 groundAt(vec2 at) {
    constexpr float kAbove = 12;  // hills on the way are lower
    RayHit hit = groundBelow(at + vec2(0, kAbove));
    return hit ? hit.point : at;
  }
  void arrive() {
    if (!activeArea) return;
    activeArea = false;
    move.stop();
    if (auto body = object->parent()->get<Body>(); body && !(bossBase && bossBase->isDeath)) body->kind = BodyKind::Dynamic;
  }

  LayerMask layerTarget;
  float distance = 0, moveDuration = 0;
  int dmg = 0;  // each physics step
  bool activeArea = false;
  Tween move;
};
COMPONENT(DashAttack, BaseAttack, maxDistance, firstDelay, dmgRadius)
