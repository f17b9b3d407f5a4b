/*
 * Tests the display shown during a battle: the fire dial, the boss's health bar and clock, the
 * chest, the aiming lesson and the offer to revive. The fixture builds the managers first, then a
 * canvas with the display on it, and begins the battle last. Each test then sets the battle,
 * settings or level values directly and reads what the display makes of them.
 */
#include "battle/hud/controller.h"
#include "battle/hud/gameplay_ui.h"
#include "battle/hud/revive_ui.h"
#include "battle/level/level_manager.h"
#include "battle/player/player_controller.h"
#include "battle/run/game_manager.h"
#include "data/data_manager.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "tests/engine/world_fixture.h"
#include "ui/ui_manager.h"

namespace {
// The battle's managers and its display, without a battle.
class HudTest : public WorldTest {
 protected:
  void SetUp() override {
    WorldTest::SetUp();
    make("Data").add<DataManager>();
    instantiate(Template::named("Prefabs/Battle/Battle"));
    Object& canvas = make("UI");
    UIManager& screens = canvas.add<UIManager>();
    // The canvas is its own root here, so that screens shown by a test have a place to go.
    screens.rootOb = {Ref<Object>(canvas)};
    screens.setEnabled(false);  // or it would open the home screen
    hud = instantiate(Template::named("Prefabs/UI/GameplayUI"), &canvas).get<GameplayUI>();
    game = GameManager::Instance();
    battle.begin();
  }
  Ref<GameplayUI> hud;
  Ref<GameManager> game;
};
}  // namespace

// The dial shows the distance from the middle of the reload: 0.5 at either end and 0 halfway.
TEST(FireDial, ClosesAndOpensAgainWithEachShot) {
  EXPECT_FLOAT_EQ(Controller::fireDial(0), 0.5f);
  EXPECT_FLOAT_EQ(Controller::fireDial(0.5f), 0);
  EXPECT_FLOAT_EQ(Controller::fireDial(1), 0.5f);
}

TEST_F(HudTest, ABossThatComesBackCountsTheDamageAndOthersTheHealthLeft) {
  struct Case {
    GameMode mode;
    const char *full, *hit;
    float fullBar, hitBar;
  };
  // With 3750 of 5000 left, the boss fight shows the 1250 dealt, a quarter of the bar, and the
  // adventure shows the 3750 left, three quarters.
  for (const Case& c :
       {Case{GameMode::BOSSFIGHT, "0/5000", "1250/5000", 0, 0.25f}, {GameMode::ADVENTURE, "5000/5000", "3750/5000", 1, 0.75f}}) {
    battle.gameMode = c.mode;
    // With false the bar is set at once and is checked without waiting. With true it slides, which
    // 0.7 seconds must cover.
    hud->UpdateHpBoss(false, 5000, 5000);
    EXPECT_EQ(hud->healthText->text, c.full);
    EXPECT_FLOAT_EQ(hud->hpBossFill->amount, c.fullBar);
    hud->UpdateHpBoss(true, 3750, 5000);
    pass(0.7f);
    EXPECT_EQ(hud->healthText->text, c.hit);
    EXPECT_FLOAT_EQ(hud->hpBossFill->amount, c.hitBar);
  }
}

TEST_F(HudTest, ASecondHitGoesOnFromWhereTheBarStands) {
  battle.gameMode = GameMode::ADVENTURE;
  hud->UpdateHpBoss(false, 1000, 1000);
  hud->UpdateHpBoss(true, 500, 1000);
  pass(0.3f);
  float shown = hud->hpBossFill->amount;
  // The second hit has to come while the bar is still on its way from 1 to 0.5, or the test would
  // prove nothing.
  EXPECT_GT(shown, 0.5f);
  EXPECT_LT(shown, 1);
  hud->UpdateHpBoss(true, 400, 1000);
  pass(0.12f);
  // The new slide must begin where the bar was seen, not jump back to full or ahead to the first
  // goal.
  EXPECT_NEAR(hud->hpBossFill->amount, shown, 0.1f);
  pass(0.6f);
  EXPECT_FLOAT_EQ(hud->hpBossFill->amount, 0.4f);
}

TEST_F(HudTest, ABossFightIsLostWhenItsTimeIsUpAndPausingHoldsIt) {
  battle.gameMode = GameMode::BOSSFIGHT;
  LevelManager::Instance()->timePlayBoss = 60;
  hud->ActiveHpBoss(true);
  pass(0.1f);
  // 59.9 seconds are shown as 59, so the fraction is cut off.
  EXPECT_EQ(hud->timeText->text, "00:59");
  Pause halted(false);
  halted.hold();
  pass(1);
  // A second has passed, and without the pause about 58.9 would be left.
  EXPECT_GT(LevelManager::Instance()->timePlayBoss, 59);
  halted.release();
  LevelManager::Instance()->timePlayBoss = 0.1f;
  pass(0.2f);
  EXPECT_EQ(battle.gameState(), GameState::GAMEOVER);
}

TEST_F(HudTest, TheChestGrowsWithEveryFourthOneWon) {
  // The picture is the number of chests divided by four, rounded down, and at most 3: 7 gives 1,
  // and 16 would give 4 but stays at 3.
  for (auto [chests, picture] : {std::pair{0, 0}, {3, 0}, {4, 1}, {7, 1}, {16, 3}, {40, 3}}) {
    LevelManager::Instance()->chestAmount = chests;
    hud->UpdateBossChest();
    EXPECT_EQ(hud->chestIcon->picture, hud->bossChestIcon[picture]) << chests;
  }
}

TEST_F(HudTest, AimingIsTaughtWhereSomethingOnTheScreenAims) {
  using enum TutorialStep;
  battle.Player = instantiate(Template::named("Units/Tanks/Tank_1")).get<PlayerController>();
  battle.Player->Initialized();
  battle.gameMode = GameMode::ADVENTURE;
  DataManager::TutorialControl = 1;
  struct Case {
    int barrel, move;
    TutorialStep step;
  };
  for (Case c : {Case{2, 1, aimHint}, {1, 1, aimHint}, {0, 1, aimed}, {0, 2, aimHint}}) {
    ConfigStats::cfTypeBarrel = c.barrel;
    ConfigStats::cfTypeMove = c.move;
    // Every case starts again from the same step, since the frame below moves it on.
    game->stepTutorial = driven;
    frames(1);
    EXPECT_EQ(game->stepTutorial, c.step) << c.barrel << " " << c.move;
  }
}

TEST_F(HudTest, TheOfferToReviveEndsOnce) {
  Pause halted(false);
  halted.hold();
  auto offer = []() -> UIRevive& {
    battle.begin();
    return *UIManager::Instance()->ShowUI<UIRevive>(UIName::SECOND_CHANCE);
  };
  int gems = DataManager::GetGem();
  // Brings the gems to exactly 7, whatever was there before.
  GameRes::AddRes(RES_type::CRYSTAL, 7 - gems, "test");

  UIRevive& screen = offer();
  screen.ClickGemRevive();  // one gem short
  EXPECT_TRUE(screen.object->active());
  EXPECT_EQ(DataManager::GetGem(), 7);
  // The offer stands for three seconds: still open after 2.9, lost after 3.1. The refused click
  // must not stop this clock.
  pass(2.9f);
  EXPECT_EQ(battle.gameState(), GameState::PAUSE);
  pass(0.2f);
  EXPECT_EQ(battle.gameState(), GameState::GAMEOVER);
  EXPECT_FALSE(screen.object->active());

  // The eighth gem pays the price in full, so the count falls to 0.
  GameRes::AddRes(RES_type::CRYSTAL, 1, "test");
  offer().ClickGemRevive();
  EXPECT_EQ(DataManager::GetGem(), 0);
  screen.ClickNoThanks();
  screen.ClickGemRevive();
  // Longer than the three seconds of the offer, so neither the late clicks nor its clock may end a
  // run that was paid for.
  pass(4);
  EXPECT_EQ(battle.gameState(), GameState::PAUSE) << "a loss after a revive";  // without a map nothing was revived
}

TEST_F(HudTest, TheLessonPointsAtTheDriveButtonWhereverItIs) {
  auto at = [&](const char* path) { return rectOf(*hud->object->child(path)).at; };
  for (int barrel : {2, 0}) {
    ConfigStats::cfTypeBarrel = barrel;
    // Called by hand so that the controls are laid out anew for the changed setting.
    hud->getInChildren<Controller>()->onStart();
    EXPECT_EQ(at("Controls/DriveHint"), at("Controls/Right")) << barrel;
  }
  // The setting is static, and without this a later test would start with the 0 of the last round.
  ConfigStats::cfTypeBarrel = 2;
}
