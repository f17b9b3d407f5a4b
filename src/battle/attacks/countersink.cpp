// An attack that rams: whoever its collider touches is hurt, again and again while that lasts. Bosses are not pushed away.
#include "battle/units/aid.h"
#include "battle/units/base_attack.h"
#include "battle/units/base_tank.h"
#include "engine/core/time.h"
#include "engine/physics/collider.h"

class Countersink : public BaseAttack {
 public:
  void Init(int, int, LayerMask) override { object->setActive(false); }  // the lane weighs its tanks by their guns
  void onTouching(Collider& other) override;

 private:
  double lastTimeAttack = -1;
};

COMPONENT(Countersink, BaseAttack)

void Countersink::onTouching(Collider& other) {
  constexpr float kPause = 0.35f, kPush = -200, kAhead = -50;  // degrees, for the sparks
  auto* target = other.object->getInParents<CanTakeDamage>();
  vec2 closest = other.closestPoint(object->position());
  if (!target || !bossBase || secondsSince(lastTimeAttack) <= kPause || !target->CheckCanTakeDamage(object->layer))
    return invokeCbResult1(false, closest);
  lastTimeAttack = gameTime();
  invokeCbResult1(true, closest);
  playEffect("Effects/saw-sparks", closest, kAhead);
  playShot();
  auto own = get<Collider>();
  auto* unit = other.object->getInParents<BaseTank>();
  bool heavy = unit && (unit->type == TypeEnemy::BOSS || unit->type == TypeEnemy::MINI_BOSS);
  target->TakeDamage(int(dameRate * float(bossBase->damage)), {0, 0}, heavy || other.trigger || (own && own->trigger) ? 0 : kPush);
}
