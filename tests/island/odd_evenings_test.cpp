// A player who raids and builds, taps anywhere with several fingers, leaves at any time and turns his clock, with a server that has its
// moods: he always gets on, and no build point is lost or counted twice.
#include "battle/level/level_data.h"
#include "battle/level/level_manager.h"
#include "battle/player/player_controller.h"
#include "battle/run/game_manager.h"
#include "battle/run/gameplay_ctrl.h"
#include "battle/run/raid.h"
#include "engine/core/random.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/rect.h"
#include "island/mg_pvp.h"
#include "server/standin/standin.h"
#include "tests/battle/whole_game_fixture.h"

class OddEvenings : public WholeGameTest {
 protected:
  void SetUp() override {
    WholeGameTest::SetUp();
    onRaidOver.listen(*MGPvP::Instance(), [this](bool isWin) { won += isWin ? raid().pointEarnToBuildHouse : 0; });
    points = allPoints();
  }
  void TearDown() override {
    letGo();
    StandIn::test = ServerTest::ok;
    WholeGameTest::TearDown();
  }
  GameManager& game() { return *GameManager::Instance(); }

  // Those that wait and those that were built.
  static int allPoints() {
    int sum = MGPvP::PointIsland + MGPvP::IslandProgress;
    for (int id = 0; id < MGPvP::IslandId; ++id) sum += islands::GetDataIsland(id).require();
    return sum;
  }
  // In each frame the points change by what was won, claimed from the idle chest or taken by others, and by nothing else.
  void live(int n, std::function<void()> first = {}) {
    static const Saved<int64_t> claimed{"last_time_receive_idlechest", 0};
    for (; n > 0; --n) {
      int64_t before = claimed;
      int meter = MGPvP::ProgressIslandToFix;
      won = 0;
      clocks().utc += 17;
      input().beginFrame();
      if (auto act = std::exchange(first, {})) act();
      frames(1);
      int change = allPoints() - points - won;
      if (MGPvP::ProgressIslandToFix < meter) change = std::max(0, change);  // he was raided
      if (claimed == before) {
        ASSERT_EQ(change, 0);
      }
      points = allPoints();
    }
  }
  void letGo() {
    for (int control = 0; control <= int(Control::back); ++control) input().hold(Control(control), Input::robot, false);
    for (int finger = 0; finger < 3; ++finger) input().liftPointer(finger);
  }
  void defeatEnemies() {
    if (!LevelManager::mapObject()) return;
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
  void doAnything() {
    int roll = dice.range(0, 100);
    for (int finger = 0; finger < 3; ++finger)
      if (dice.chance(0.8f)) input().liftPointer(finger);
    if (earnest && game().gameState == GameState::PLAYING)
      return dice.chance(0.2f) ? GameplayCtrl::Instance()->OnGameWin() : defeatEnemies();
    if (earnest && shown(UIName::MAIN)) return input().pressPointer(0, findByPath("MainUI/Play").middle, true);
    if (roll < 8) return input().hold(Control(dice.range(0, int(Control::back))), Input::robot, dice.chance(0.6f));
    if (roll < 40) return defeatEnemies();
    if (roll < 80) return tapAnything();
    if (roll < 84) return letGo();
    if (roll < 90) return input().hold(Control::back, Input::robot, !input().held(Control::back));
    if (roll < 94) return void(StandIn::test = ServerTest(dice.range(0, 5)));
    if (roll < 97) return void(clocks().utc += int64_t(dice.range(-30, 31)) * 3'600'000 * (dice.chance(0.3f) ? 300 : 1));
    AdsHelper::test = AdTest(dice.range(0, 4));
  }
  std::string whatIsShown() {
    std::string text = "state " + std::to_string(int(game().gameState)) + (frozen() ? ", frozen" : "");
    for (Object* top : elementsAt(canvasToScreen({0, 0}))) text += "\n  " + top->path();
    return text;
  }
  bool atHome() { return shown(UIName::MAIN) && game().gameState == GameState::MENU && !frozen(); }

  Random dice{20};
  bool earnest = false;  // he wants to win this evening
  int points = 0, won = 0;
};

TEST_F(OddEvenings, TheRaiderAlwaysGetsOnAndNoPointIsLost) {
  for (int evening = 0; evening < 25; ++evening) {
    SCOPED_TRACE(evening);
    earnest = evening % 3 > 0;
    MGPvP::SaveDataUser();  // as at each start
    for (int i = 0; i < 100; ++i) {
      int length = dice.chance(0.3f) ? dice.range(1, 4) : dice.range(1, 100);
      ASSERT_NO_FATAL_FAILURE(live(length, [this] { doAnything(); }));
    }
    letGo();
    live(2);
    for (int i = 0; i < 25 && !atHome(); ++i) {
      if (game().gameState == GameState::PLAYING && game().Player && !game().Player->isDeath) GameplayCtrl::Instance()->OnGameLose();
      live(240);
      if (atHome()) break;
      for (bool held : {true, false}) live(1, [held] { input().hold(Control::back, Input::robot, held); });
    }
    ASSERT_TRUE(atHome()) << whatIsShown();
    EXPECT_FALSE(LevelManager::mapObject());
  }
}
