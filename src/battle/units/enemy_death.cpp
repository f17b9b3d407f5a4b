/*
 * Marks an enemy as reported before the listeners run, so repeats are dropped.
 */
#include "battle/units/enemy_death.h"

#include "engine/core/object.h"

void reportDeath(BaseEnemy& enemy) {
  if (!std::exchange(enemy.reported, true)) onEnemyDeath(dynamic_cast<Component&>(enemy), enemy);
}
