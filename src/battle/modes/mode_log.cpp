/*
 * Both functions add the current level index to the mode's name, so they log whichever level the
 * manager holds when they are called.
 */
#include "battle/modes/mode_log.h"

#include "battle/level/level_manager.h"
#include "sdk/game_res.h"

void logResult(const char* mode, LevelPassStatus status) {
  eventLog().logLevel(LevelManager::Instance()->levelIndex, mode, 0, int(status), 0, "");
}
void logSession(const char* mode) {
  constexpr int kRun = 8;
  eventLog().logSessionMode(LevelManager::Instance()->levelIndex, mode, GameRes::timeStartGame, GameRes::timeEndGame, kRun);
}
