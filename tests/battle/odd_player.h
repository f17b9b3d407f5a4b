// Someone who does anything at any time: taps anywhere with several fingers, holds keys, leaves, turns his clock. Tests say what must hold
// all the same.
#pragma once
#include "battle/level/level_data.h"
#include "battle/level/level_manager.h"
#include "battle/player/player_controller.h"
#include "battle/run/game_manager.h"
#include "battle/run/gameplay_ctrl.h"
#include "engine/core/random.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/rect.h"
#include "server/standin/standin.h"
#include "tests/battle/whole_game_fixture.h"

class OddPlayer : public WholeGameTest {
 protected:
  void TearDown() override {
    letGo();
    StandIn::test = ServerTest::ok;
    WholeGameTest::TearDown();
  }
  GameManager& game() { return *GameManager::Instance(); }

  // n frames; what he does comes first. Checks what must hold in each.
  virtual void live(int n, std::function<void()> first = {}) = 0;

  // He puts everything down and presses Back until he is there; a battle he loses.
  void goHome() {
    letGo();
    live(2);
    for (int i = 0; i < 25 && !atHome(); ++i) {
      if (battle.gameState() == GameState::PLAYING && battle.Player && !battle.Player->isDeath) GameplayCtrl::Instance()->OnGameLose();
      live(240);
      if (atHome()) break;
      for (bool held : {true, false}) live(1, [held] { input().hold(Control::back, Input::robot, held); });
    }
    ASSERT_TRUE(atHome()) << whatIsShown();
    EXPECT_FALSE(mapObject());
  }

  void letGo() {
    for (int control = 0; control <= int(Control::back); ++control) input().hold(Control(control), Input::robot, false);
    for (int finger = 0; finger < 3; ++finger) input().liftPointer(finger);
  }
  void defeatEnemies() {
    if (!mapObject()) return;
    for (Ref<BaseTank> enemy : std::vector(LevelManager::Instance()->currentMap->ListEnemy))
      if (enemy && !enemy->isDeath) enemy->UpdateHealth(enemy->maxHealth + 1, 0, 0);
    PlayerController::distanceMove += 3;
  }
  // Two fingers at once, now and then: each on a button, or anywhere.
  void tapAnything() {
    std::vector<vec2> places;
    for (Object* root : world().roots())
      for (Button* button : root->all<Button>())
        if (button->object->activeInTree()) places.push_back(canvasToScreen(rectOf(*button->object).middle()));
    for (int finger = 0; finger < 3; ++finger) {
      if (finger > 0 && dice.chance(0.6f)) continue;
      vec2 size = canvasSize() * pixelsPerUnit();
      vec2 at = places.empty() || dice.chance(0.3f) ? vec2(dice.range(0.0f, size.x), dice.range(0.0f, size.y)) : dice.pick(places);
      input().pressPointer(finger, at, true);
    }
  }
  void turnClock() { clocks().utc += int64_t(dice.range(-30, 31)) * 3'600'000 * (dice.chance(0.3f) ? 300 : 1); }

  std::string whatIsShown() {
    std::string text = "state " + std::to_string(int(battle.gameState())) + (frozen() ? ", frozen" : "");
    for (Object* top : elementsAt(canvasToScreen({0, 0}))) text += "\n  " + top->path();
    return text;
  }
  bool atHome() { return shown(UIName::MAIN) && battle.gameState() == GameState::MENU && !frozen(); }

  Random dice{20};
};
