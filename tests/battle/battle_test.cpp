/*
 * Checks pauses held for several reasons at once: holding twice counts once, play resumes when the
 * last reason goes, a Pause made with false doesn't freeze time, and releasing after the end
 * leaves GAMEOVER standing.
 */
#include "battle/battle.h"

#include <gtest/gtest.h>

TEST(PauseTest, OneReasonNeverEndsAnothersPauseNorBringsBackARunThatIsOver) {
  Pause chest, revive(false);
  battle.begin();
  revive.hold();
  EXPECT_EQ(battle.gameState(), GameState::PAUSE);
  EXPECT_FALSE(frozen());
  chest.hold();
  chest.hold();
  revive.release();
  EXPECT_EQ(battle.gameState(), GameState::PAUSE);
  EXPECT_TRUE(frozen());
  chest.release();
  chest.release();
  EXPECT_EQ(battle.gameState(), GameState::PLAYING);
  EXPECT_FALSE(frozen());
  revive.hold();
  battle.end();
  revive.release();
  EXPECT_EQ(battle.gameState(), GameState::GAMEOVER);
  battle.leave();
}
