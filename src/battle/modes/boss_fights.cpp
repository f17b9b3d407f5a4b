// A single boss, somewhere on the way. In the boss fight it comes back stronger after each defeat, until the time is up; in the maze one
// victory leads to the next boss.
#include "battle/modes/battle_mode.h"
#include "battle/run/game_manager.h"

static Routine end(bool) {  // their own screens come with the menus
  GameManager::Instance()->BackMenu(true);
  co_return;
}
static Level level(int, ELevelDiff) { return formulas::bossLevel(); }

static const EnterMode bossFight({.mode = GameMode::BOSSFIGHT,
                                  .logName = "boss_mode",
                                  .ownLevel = "Level/BossFight/Level_B ",
                                  .emptyLevel = "Level/BossFight/Level_Empty",
                                  .level = level,
                                  .boss = formulas::CalculatorStatsBossMode,
                                  .bossReturns = true,
                                  .withoutGround = 3,
                                  .end = end});
static const EnterMode maze({.mode = GameMode::MazeOfDeath,
                             .ownLevel = "Level/BossMoD/Level/Level ",
                             .emptyLevel = "Level/BossMoD/Level_Empty",
                             .level = level,
                             .boss = formulas::CalculatorStatsBossMoD,
                             .end = end});
