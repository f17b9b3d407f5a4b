// An attack that rams: hurts what its collider touches. Bosses are not pushed away.
#include "battle/units/aid.h"
#include "battle/units/base_attack.h"
#include "battle/units/base_tank.h"
#include "engine/core/time.h"
#include "engine/physics/collider.h"

class Countersink : public BaseAttack {
 public:
  void onTouch(Collider& other) override;

 private:
  double lastTimeAttack = -1;
};

COMPONENT(Countersink, BaseAttack)

void Countersink::onTouch(Collider& other) {
  constexpr int kDamage = 200;
  constexpr float kPause = 0.35f, kPush = -200;
  auto* target = other.object->getInParents<CanTakeDamage>();
  vec2 closest = other.closestPoint(object->position());
  if (!target || secondsSince(lastTimeAttack) <= kPause || !target->CheckCanTakeDamage(object->layer))
    return invokeCbResult1(false, closest);
  lastTimeAttack = gameTime();
  invokeCbResult1(true, closest);
  auto own = get<Collider>();
  auto* unit = other.object->getInParents<BaseTank>();
  bool heavy = unit && (unit->type == TypeEnemy::BOSS || unit->type == TypeEnemy::MINI_BOSS);
  target->TakeDamage(kDamage, {0, 0}, heavy || other.trigger || (own && own->trigger) ? 0 : kPush);
}
