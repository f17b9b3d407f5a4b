// The end of an enemy. However it comes, it is reported here, once: the wave that waits for it, its loot, quests and the display listen.
#pragma once
#include "battle/units/contracts.h"
#include "engine/core/event.h"

class Component;

inline Event<Component&, BaseEnemy&> onEnemyDeath;  // both are the same unit: as part of its object, and as an enemy
void reportDeath(BaseEnemy& enemy);
