// A whole battle without a window: real managers, tanks and ground. The player's tank takes no harm unless a test hurts it.
#pragma once
#include "battle/level/level_data.h"
#include "battle/level/level_manager.h"
#include "battle/level/raid.h"
#include "battle/level/spawn_enemy_ctl.h"
#include "battle/player/player_controller.h"
#include "battle/run/game_manager.h"
#include "battle/run/gameplay_ctrl.h"
#include "engine/core/json.h"
#include "engine/input/input.h"
#include "engine/physics/physics.h"
#include "engine/state/settings.h"
#include "sdk/game_res.h"
#include "tests/engine/world_fixture.h"

// Builds a battle scene from JSON and gives tests short ways to run it. SetUp() makes the scene
// and its managers, but there is no map until start() has been called, and map(), waves() and
// player() dereference what it creates. After that tests move time with frames(), pass() or
// until() and bring tanks down with kill(). Settings and the raid are shared beyond one test, so
// they are cleared around it.
class RunTest : public WorldTest {
 protected:
  // The screens that follow a battle are empty ones.
  static constexpr const char* kScene = R"({ "children": [
    { "name": "Data", "ConfigStats": {}, "DataManager": {} },
    { "extends": "Prefabs/Battle/Battle" },
    { "name": "UI", "Canvas": {}, "Rect": { "anchors": "stretch" },
      "UIManager": { "listScreen": ["Game", "Main", "Revive", "Lose", "Victory"], "rootOb": ["."] },
      "children": [
        { "name": "Game", "active": false, "extends": "Prefabs/UI/GameplayUI" },
        { "name": "Main", "active": false, "Rect": {}, "UIBase": { "uiName": "MAIN" } },
        { "name": "Revive", "active": false, "Rect": {}, "UIBase": { "uiName": "SECOND_CHANCE" } },
        { "name": "Lose", "active": false, "Rect": {}, "UIBase": { "uiName": "LOSE" } },
        { "name": "Victory", "active": false, "Rect": {}, "UIBase": { "uiName": "ShowTextVictory2Lose" } } ] } ] })";

  void SetUp() override {
    WorldTest::SetUp();
    // Drops settings left from before. The tutorial mark is set next, ahead of the scene, so that
    // it is in place when the objects start.
    settings().close();
    settings().set("tutorial_control", 1);
    raid().currentIslandAttack.reset();
    startPhysics();
    std::unique_ptr<Object> scene(buildObject(parseJson(kScene, "test"), "test", "Scene"));
    // What the tests play with is made here; the parsed scene is only its pattern and is freed
    // when SetUp() returns.
    instantiate(*scene);
    frames(2);
  }
  void TearDown() override {
    WorldTest::TearDown();
    settings().close();
  }

  void start(GameMode mode, int level) {
    battle.gameMode = mode;
    LevelManager::Instance()->ChooseDiffLevel(GameMode::ADVENTURE, ELevelDiff::EASY);
    game().PlayGame(level, false);
    frames(2);
    // Keeps the tank from harm for the whole run. It comes after PlayGame() and two frames, when
    // the run's tank is there, and has to be set again for each run. kill() still works, as it
    // calls UpdateHealth() directly.
    player().spawnCD = 1e9f;
  }
  GameManager& game() { return *GameManager::Instance(); }
  GameplayCtrl& play() { return *GameplayCtrl::Instance(); }
  LevelData& map() { return *LevelManager::Instance()->currentMap; }
  SpawnEnemyCtl& waves() { return *map().spawnEnemy; }
  PlayerController& player() { return *battle.Player; }

  // Leaves out references that have gone empty and tanks that are dead but still listed. The
  // pointers are good for the moment only, so ask again after time has passed.
  std::vector<BaseTank*> enemies() {
    std::vector<BaseTank*> living;
    for (Ref<BaseTank> enemy : map().ListEnemy)
      if (enemy && !enemy->isDeath) living.push_back(enemy.get());
    return living;
  }
  static void kill(BaseTank& tank) { tank.UpdateHealth(tank.maxHealth + 1, 0, 0); }
  // All that come until the wave is out are beaten; then a moment for the spawner to see it.
  void beatWave() {
    // An empty field alone isn't the end, since more may come while the state is Spawning. Both
    // must hold: spawning is over and nobody lives.
    while (waves().spawnState == SpawnState::Spawning || !enemies().empty()) {
      for (BaseTank* enemy : enemies()) kill(*enemy);
      pass(0.2f);
    }
    pass(1.1f);
  }
  bool until(const std::function<bool()>& happens, float seconds) {
    // Looks before each step of 0.1 seconds, so something already true costs no time, and once
    // more at the end for what the last step brought.
    for (float t = 0; t < seconds && !happens(); t += 0.1f) pass(0.1f);
    return happens();
  }
};
