// Boss fights and the maze, from their screens to their ends: what a fight costs, how it ends, and that each reward comes once.
#include "battle/level/level_data.h"
#include "battle/level/level_manager.h"
#include "battle/player/player_controller.h"
#include "battle/run/game_manager.h"
#include "data/records.h"
#include "engine/ui/button.h"
#include "engine/ui/pointing.h"
#include "tests/battle/whole_game_fixture.h"

// Goes through boss fights and the maze by the buttons a player would press, and compares gold,
// gems and counters before and after. open() brings up a screen, button() finds what is visible on
// it, and fightUntil() drives the battle until its closing screen shows. SetUp() puts the campaign
// at level 8, because the boss fights stay locked for a newcomer at level 7. Records live in
// DataManager and GameRes, so tests set the ones they depend on before they open a screen that
// shows them.
class Trials : public WholeGameTest {
 protected:
  void SetUp() override {
    WholeGameTest::SetUp();
    GameRes::SetLevel(Level_type::Normal, 8);
  }
  GameManager& game() { return *GameManager::Instance(); }
  Button& button(const std::string& path) {
    Sight seen = findByPath(path);
    // Throws with the path in the message, so a button that can't be seen fails the test by name
    // instead of through a null pointer.
    if (!seen.object) throw std::runtime_error("nobody sees " + path);
    return *seen.object->get<Button>();
  }
  void open(UIName screen) {
    screens().ShowUI(screen, 0);
    frames(2);
  }
  // Whoever stands against him falls, or he himself; the rest is the game's.
  void fightUntil(UIName end, bool wins) {
    auto defeat = [](BaseTank* tank) {
      // One more than full health is enough whatever the tank has left. The checks skip empty
      // references and those already dead, so that nobody dies twice.
      if (tank && !tank->isDeath) tank->UpdateHealth(tank->maxHealth + 1, 0, 0);
    };
    // At most 200 rounds of 0.3 seconds, so a battle that doesn't end fails after 60 seconds of
    // game time instead of hanging.
    for (int i = 0; i < 200 && !shown(end); ++i) {
      // Counts as distance covered, so that the fight moves on although nobody drives the tank.
      PlayerController::distanceMove += 3;
      if (!wins) {
        defeat(battle.Player.get());
      } else if (mapObject()) {
        // Walks over a copy, because a death may change ListEnemy and make the loop's iterators
        // invalid.
        for (Ref<BaseTank> enemy : std::vector(LevelManager::Instance()->currentMap->ListEnemy)) defeat(enemy.get());
      }
      pass(0.3f);
    }
    // A failed ASSERT leaves only this helper. Callers wrap it in ASSERT_NO_FATAL_FAILURE so that
    // the test stops as well.
    ASSERT_TRUE(shown(end));
  }
};

TEST_F(Trials, AVictoryInTheMazeLeadsUpAndADefeatToItsStart) {
  int last = int(mazeStages().size()) - 1;
  // A win leads to the next stage, 0 to 1, and a defeat on stage 1 back to 0. A win on the last
  // stage also leads to 0, as there is none above it.
  struct {
    int stage;
    bool wins;
    int next;
  } cases[] = {{0, true, 1}, {1, false, 0}, {last, true, 0}};
  for (auto [stage, wins, next] : cases) {
    SCOPED_TRACE(stage);
    DataManager::SetIdxBossMoD(stage, false);
    // Money carries over from one case to the next, so only the difference is compared. The
    // stage's first reward is in gold and its second in gems, and a defeat brings neither.
    int gold = DataManager::GetGold(), gems = DataManager::GetGem();
    open(UIName::MazeOfDeath);
    button("UIMazeOfDeath/Fight").press();
    ASSERT_NO_FATAL_FAILURE(fightUntil(UIName::EndMazeOfDeath, wins));
    pass(3);
    EXPECT_EQ(DataManager::GetIdxBossMoD(), next);
    const Gifts& rewards = mazeStages()[size_t(stage)].rewards;
    EXPECT_EQ(DataManager::GetGold() - gold, wins ? rewards[0].amount : 0);
    EXPECT_EQ(DataManager::GetGem() - gems, wins ? rewards[1].amount : 0);
    button("UIEndMazeOfDeath/Buttons/Next").press();
    pass(1);
    EXPECT_TRUE(shown(UIName::MazeOfDeath));
    EXPECT_EQ(battle.gameState(), GameState::MENU);
    EXPECT_FALSE(mapObject());
    escape();
    EXPECT_TRUE(shown(UIName::MAIN));
  }
}

TEST_F(Trials, ABossFightEndsWithThePlayersDeathAndTheDayHasOnlySoMany) {
  constexpr int kADay = 2;
  for (int fight = 1; fight <= kADay; ++fight) {
    SCOPED_TRACE(fight);
    open(UIName::BossMap);
    button("BossModeUI/Fight").press();
    ASSERT_EQ(battle.gameState(), GameState::PLAYING);
    ASSERT_NO_FATAL_FAILURE(fightUntil(UIName::BOSSMODE, false));
    pass(3);
    // The player falls in both fights, and still each one counts towards the day's limit and adds
    // 5000 to ExpBossMode: 5000 after the first, 10000 after the second.
    EXPECT_EQ(DataManager::KillsOfBossInDay(1), fight);
    EXPECT_EQ(DataManager::ExpBossMode, 5000 * fight);
    button("EndBossFight/Buttons/Next").press();
    pass(1);
    ASSERT_TRUE(shown(UIName::BossMap));
  }
  Button& attack = button("BossModeUI/Fight");
  EXPECT_FALSE(attack.interactable);
  // The click goes straight to the button's action although it is disabled, so the game itself has
  // to refuse a third fight.
  attack.click();  // whoever gets past the button
  frames(2);
  EXPECT_EQ(battle.gameState(), GameState::MENU);
  EXPECT_TRUE(shown(UIName::BossMap));
  // The limit is kept for each boss on its own, and the same button serves whichever boss is on
  // view.
  button("BossModeUI/Arena/After").press();
  EXPECT_TRUE(attack.interactable) << "the day's other boss still waits";
  GameRes::SetLevel(Level_type::Normal, 7);
  screens().RefreshUI();
  EXPECT_TRUE(attack.interactable) << "who has fought one may go on";
  // With the campaign at 7 it is the BossFight level that decides: above 1 the fights stay open,
  // at 1 they are locked. RefreshUI() is needed for the button to take in the new values.
  GameRes::SetLevel(Level_type::BossFight, 1);
  screens().RefreshUI();
  EXPECT_FALSE(attack.interactable) << "bosses wait for whoever has passed seven levels";
}

TEST_F(Trials, ABossComesBackStrongerWhereverTheCampaignPutsIt) {
  ConfigStats::BossHpRate(1) = 30;
  ConfigStats::BossDamageRate(1) = 30;
  game().PlayMode(GameMode::BOSSFIGHT, 1, false);
  // Looks up the head of the list anew on each call, since the boss may not have come yet and the
  // list may change when it falls. Null means that nobody is there.
  auto boss = []() -> BaseTank* {
    auto& enemies = LevelManager::Instance()->currentMap->ListEnemy;
    return enemies.empty() ? nullptr : enemies[0].get();
  };
  for (int i = 0; i < 50 && !boss(); ++i) {
    PlayerController::distanceMove += 3;
    pass(0.3f);
  }
  ASSERT_TRUE(boss());
  int health = boss()->maxHealth, damage = boss()->damage;
  pass(5);  // its entrance
  // The values from before the blow are kept in health and damage. Whoever heads the list
  // afterwards must exceed both, and one chest has been counted.
  boss()->UpdateHealth(health + 1, 0, 0);
  pass(0.3f);
  EXPECT_EQ(LevelManager::Instance()->chestAmount, 1);
  EXPECT_GT(boss()->maxHealth, health);
  EXPECT_GT(boss()->damage, damage);
}

TEST_F(Trials, ATierOfTheBossFightsPaysOnce) {
  DataManager::ExpBossMode = 5000;
  GameRes::SetLevel(Level_type::Normal, 100);
  open(UIName::BossMap);
  const int gold = formulas::goldOfLevel(1500);
  EXPECT_TRUE(findByText(std::to_string(gold)).object) << "it shows what it gives";
  Ref<Button> claim = &button("BossModeUI/0/Claim");
  vec2 at = findByPath("BossModeUI/0/Claim").middle;
  // The first round puts both fingers on the button in one frame and the second lifts both in one
  // frame, which makes two presses at the same moment. The gold may come once.
  for (bool held : {true, false}) {  // with two fingers at once
    input().beginFrame();
    for (int finger : {0, 1}) held ? input().pressPointer(finger, at, true) : input().liftPointer(finger);
    frames(1);
  }
  EXPECT_EQ(DataManager::GetGold(), gold);
  // A click past the screen, on the button kept from before, must not pay again either.
  claim->click();
  EXPECT_EQ(DataManager::GetGold(), gold);
  screens().HideUI(UIName::GIFTPOPUP);
  open(UIName::BossMap);
  EXPECT_FALSE(findByPath("BossModeUI/0/Claim").object);
}
