/*
 * Works out the state that others see from the run's own state and the number of held pauses, anew
 * whenever either changes.
 */
#include "battle/battle.h"

void Battle::enter(GameState next) {
  run = next;
  now = run == GameState::PLAYING && pauses > 0 ? GameState::PAUSE : run;
}

void Pause::hold() {
  // Holding twice counts once, so that one release is enough and the count can't drift; release
  // keeps the same rule.
  if (std::exchange(held_, true)) return;
  ++battle.pauses;
  battle.enter(battle.run);
  if (stopsTime) time.hold();
}
void Pause::release() {
  if (!std::exchange(held_, false)) return;
  --battle.pauses;
  battle.enter(battle.run);
  time.release();
}
