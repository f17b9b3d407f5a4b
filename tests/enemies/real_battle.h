// The battle's own scene, where a test brings the enemies.
#pragma once
#include "battle/level/level_data.h"
#include "battle/level/level_manager.h"
#include "battle/level/spawn_enemy_ctl.h"
#include "battle/player/player_controller.h"
#include "battle/run/game_manager.h"
#include "data/data_manager.h"
#include "engine/core/scene.h"
#include "engine/physics/physics.h"
#include "tests/engine/world_fixture.h"

class RealBattle : public WorldTest {
 protected:
  static constexpr int kMuch = 1 << 29;

  // Physics must run before the scene loads, and the load needs frames to finish. The spawner is
  // put to its end last, once the level has begun, so that the enemies are those a test brings.
  void start(int level) {
    startPhysics();
    auto load = loadScene("Scenes/Battle");
    while (!load->done && !load->failed) frames(1);
    DataManager::TutorialControl = 1;
    GameManager::Instance()->PlayGame(level, false);
    frames(1);
    map().spawnEnemy->spawnState = SpawnState::End;
  }
  static LevelData& map() { return *LevelManager::Instance()->currentMap; }
  static PlayerController& player() { return *battle.Player; }
  // Both counts include their root. With 10 objects in the player and 5 others in the map, it is 1
  // + 10 + 5 - 10 = 6.
  static int objects() { return below(*map().object) - below(*player().object); }  // but for the player's own

 private:
  static int below(const Object& from) {
    int sum = 1;
    for (const Object* child : from.children()) sum += below(*child);
    return sum;
  }
};
