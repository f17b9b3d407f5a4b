// A player who does anything at any time: taps whatever can be tapped, drives about, leaves, dies. There is always a way home, and nothing
// of the battle stays behind.
#include "battle/level/level_data.h"
#include "battle/level/level_manager.h"
#include "battle/player/player_controller.h"
#include "battle/run/game_manager.h"
#include "battle/run/gameplay_ctrl.h"
#include "engine/core/random.h"
#include "engine/ui/button.h"
#include "tests/battle/whole_game_fixture.h"

// Forty days of random deeds are played in one running game, and after each the test has to find
// its way to the main screen. doAnything throws the dice for one deed, and a random number of
// frames follows before the next. The dice have a fixed seed, so a failure comes again in the same
// way, and the traced day tells where. Controls that are still held at the end are let go in
// TearDown, before the game itself is taken down.
class OddRuns : public WholeGameTest {
 protected:
  void TearDown() override {
    for (int control = 0; control <= int(Control::back); ++control) input().hold(Control(control), Input::robot, false);
    WholeGameTest::TearDown();
  }
  GameManager& game() { return *GameManager::Instance(); }
  void begin() {
    screens().HideAll();
    battle.gameMode = dice.chance(0.3f) ? GameMode::SURVIVAL : GameMode::ADVENTURE;
    game().PlayGame(dice.range(1, 9), false);
  }
  void defeat(BaseTank* tank) {
    // One more than the maximum is enough even for a tank in full health; the dead are left alone.
    if (tank && !tank->isDeath) tank->UpdateHealth(tank->maxHealth + 1, 0, 0);
  }
  void defeatEnemies() {
    if (!mapObject()) return;
    // Deaths may change ListEnemy, so the loop goes over a copy, and the Refs in it turn empty if
    // a tank disappears meanwhile.
    for (Ref<BaseTank> enemy : std::vector(LevelManager::Instance()->currentMap->ListEnemy)) defeat(enemy.get());
    PlayerController::distanceMove += 3;
  }
  void tapAnything() {
    std::vector<Button*> free;
    for (Object* root : world().roots())
      for (Button* button : root->all<Button>()) {
        if (!button->object->activeInTree() || !button->interactable) continue;
        // A button is pressed only if the search for its path leads to this very object and
        // nothing covers it, since a player couldn't tap it otherwise.
        Sight seen = findByPath(button->object->path());
        if (seen.object.get() == button->object && seen.coveredBy.empty()) free.push_back(button);
      }
    if (!free.empty()) dice.pick(free)->press();
  }
  void doAnything() {
    // The roll is split by thresholds: below 30 a control, to 65 the enemies, to 70 the player's
    // own defeat, to 90 a tap, to 95 Escape, and the rest changes how ads behave. In an unfrozen
    // menu a roll below 40 starts a battle instead.
    int roll = dice.range(0, 100);
    if (battle.gameState() == GameState::MENU && !frozen() && roll < 40) return begin();
    if (roll < 30) return input().hold(Control(dice.range(0, int(Control::back))), Input::robot, dice.chance(0.6f));
    if (roll < 65) return defeatEnemies();
    if (roll < 70) return defeat(battle.Player.get());
    if (roll < 90) return tapAnything();
    if (roll < 95) return escape();
    adTest = AdTest(dice.range(0, int(AdTest::count)));
  }
  bool fights() { return battle.gameState() == GameState::PLAYING && battle.Player && !battle.Player->isDeath; }
  bool atHome() { return shown(UIName::MAIN) && battle.gameState() == GameState::MENU && !frozen(); }

  Random dice{1};
};

TEST_F(OddRuns, ThereIsAlwaysAWayHome) {
  for (int day = 0; day < 40; ++day) {
    SCOPED_TRACE(day);
    for (int i = 0; i < 40; ++i) {
      doAnything();
      // Three times in ten at most a few frames pass, so that deeds also fall into the middle of
      // openings and changes of scene.
      frames(dice.chance(0.3f) ? dice.range(0, 4) : dice.range(0, 200));
    }
    for (int i = 0; i < 20 && !atHome(); ++i) {
      // A fight that still runs is lost on purpose, as Escape is meant for the screens after it.
      // Twenty tries of four seconds have to do.
      if (fights()) GameplayCtrl::Instance()->OnGameLose();
      pass(4);
      if (!atHome()) escape();
    }
    ASSERT_TRUE(atHome());
    EXPECT_FALSE(mapObject());
    EXPECT_FALSE(battle.Player);
    EXPECT_EQ(battle.subState, SubState::NONE);
  }
}
