#include "enemies/air/warning.h"

#include "battle/level/level_data.h"
#include "battle/level/level_manager.h"
#include "battle/level/spawn_enemy_ctl.h"
#include "engine/core/template.h"

COMPONENT(Warning, Component, ObjWarning, flickCount, time)

Ref<Warning> Warning::show(const Template& sign, Ref<Warning> before) {
  LevelData* map = LevelManager::Instance()->currentMap.get();
  if (!map) return before;
  Ref<Warning> shown = before ? before : Ref<Warning>(instantiate(sign, map->object).get<Warning>());
  shown->object->setPosition(map->spawnEnemy->pointSpawnWarning());
  shown->flicking.stop();
  shown->flicking = shown->run(shown->IE_Flick());
  return shown;
}
Routine Warning::IE_Flick() {
  for (int i = 0; i < flickCount; ++i) {
    co_await seconds(time);
    ObjWarning->setActive(true);
    co_await seconds(time);
    ObjWarning->setActive(false);
  }
}
