/*
 * Shows a sign that flickers flickCount times, while each frame puts it back at the level's
 * warning point; a caller hands in the Ref it got before, so that its sign is used again instead
 * of a second being made.
 */
#include "enemies/air/warning.h"

#include "battle/level/level_data.h"
#include "battle/level/level_manager.h"
#include "battle/level/spawn_enemy_ctl.h"
#include "engine/core/template.h"
#include "sound/audio_manager.h"

COMPONENT(Warning, Component, ObjWarning, flickCount, time, engines)

Ref<Warning> Warning::show(const Template& sign, Ref<Warning> before) {
  LevelData* map = LevelManager::Instance()->currentMap.get();
  if (!map) return before;
  Ref<Warning> shown = before ? before : Ref<Warning>(instantiate(sign, map->object).get<Warning>());
  audio().PlaySFX(shown->engines);
  // Two flickers at once would switch the same object against each other.
  shown->flicking.stop();
  shown->flicking = shown->run(shown->IE_Flick());
  return shown;
}
void Warning::onFrame(float) { object->setPosition(LevelManager::Instance()->currentMap->spawnEnemy->pointSpawnWarning()); }
Routine Warning::IE_Flick() {
  for (int i = 0; i < flickCount; ++i) {
    co_await seconds(time);
    ObjWarning->setActive(true);
    co_await seconds(time);
    ObjWarning->setActive(false);
  }
}
