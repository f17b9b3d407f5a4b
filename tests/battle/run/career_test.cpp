// Whether the campaign is worth going on with: a player who upgrades comes far within an evening, one who doesn't is stopped.
#include "battle/level/level_data.h"
#include "battle/level/level_manager.h"
#include "battle/level/spawn_enemy_ctl.h"
#include "battle/run/game_manager.h"
#include "battle/run/gameplay_ctrl.h"
#include "data/data_manager.h"
#include "data/remote_keys.h"
#include "engine/physics/physics.h"
#include "engine/ui/button.h"
#include "garage/upgrade_ui.h"
#include "sdk/services.h"
#include "tests/ui/game_scene.h"

// The campaign is played at length by the component RobotFighter, with or without purchases
// between the battles, and the level reached is the result. winsBattle plays the next level and
// goes back to the menu, upgrade then spends the gold on the current tank. SetUp starts the
// physics before the scene and reads the remote values before the first battle.
class CareerTest : public GameSceneTest {
 protected:
  void SetUp() override {
    startPhysics();
    GameSceneTest::SetUp();
    DataManager::TutorialControl = 1;
    remoteValues().fetch([](bool, const std::string&) { remoteKeys::parse(); });
    frames(2);
  }
  // As the robot of tests/robot/ fights: it drives right and aims at the nearest enemy. Nobody revives it.
  bool winsBattle() {
    constexpr int kLongest = 300;
    GameManager& game = *GameManager::Instance();
    game.NextLevel();
    GameplayCtrl::Instance()->isRevive = true;
    instantiate(Object("Fighter")).add(*componentType("RobotFighter"));
    // A battle lasts up to 300 seconds and counts as won if its waves came to their end. This is
    // read from the current map before BackMenu leaves the battle.
    for (int s = 0; s < kLongest && game.gameState != GameState::GAMEOVER; ++s) pass(1);
    bool won = LevelManager::Instance()->currentMap->spawnEnemy->spawnState == SpawnState::End;
    pass(0.6f);
    game.BackMenu(false);
    return won;
  }
  int upgrade() {
    auto& garage = *screens().ShowUI<UpgradeUI>(UIName::UPGRADE, 0);
    frames(2);
    int bought = 0;
    // It buys as long as the current tank can be upgraded, so one visit may bring several steps or
    // none.
    for (; UpgradeUI::CheckCurrentTankCanUpgrade(); ++bought) garage.upgrade->press();
    garage.Hide();
    return bought;
  }
  static int level() { return GameRes::GetLevel(Level_type::Normal); }
};

TEST_F(CareerTest, WhoUpgradesComesToLevelTenWithinTwentyBattles) {
  int spent = 0, without = 0;
  std::string career;
  for (int battle = 1; battle <= 20; ++battle) {
    winsBattle();
    int before = DataManager::GetGold();
    // Any purchase sets the count of empty visits back to 0, so a fourth one in a row is what
    // fails.
    without = upgrade() ? 0 : without + 1;
    spent += before - DataManager::GetGold();
    // What was earned is what was spent and what is left: 300 spent and 50 in hand make 350.
    career += "battle " + std::to_string(battle) + ": level " + std::to_string(level()) + ", earned " +
              std::to_string(spent + DataManager::GetGold()) + ", spent " + std::to_string(spent) + "\n";
    EXPECT_LE(without, 3) << "battles without anything to buy\n" << career;
  }
  EXPECT_GE(level(), 10) << career;
}

TEST_F(CareerTest, WhoNeverUpgradesIsStoppedByLevelEight) {
  for (int battle = 1; battle <= 20; ++battle) winsBattle();
  EXPECT_LE(level(), 8);
}
