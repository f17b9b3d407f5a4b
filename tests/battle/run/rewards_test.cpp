// What battles pay: once, and exactly what was shown.
#include "battle/drops/battle_chest.h"
#include "battle/drops/item_manager.h"
#include "battle/hud/lose_ui.h"
#include "battle/hud/win_ui.h"
#include "battle/level/level_manager.h"
#include "battle/level/raid.h"
#include "battle/run/game_manager.h"
#include "battle/run/gameplay_ctrl.h"
#include "data/formulas.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "sdk/prompts.h"
#include "sdk/sdk_manager.h"
#include "tests/battle/run_fixture.h"
#include "tests/battle/whole_game_fixture.h"
#include "ui/reward_list.h"
#include "ui/reward_popups.h"

namespace {
// Battles are started in the whole game, ended by hand through GameplayCtrl, and the gold, gems
// and screens that follow are compared with what was promised. play sets the mode before PlayGame
// and gives the scene two frames. Most checks compare gold before and after, because a total would
// hide a payment made twice. The last test uses the smaller RunTest with FullAds, whose stored
// callback lets it decide when and how an ad ends.
class BattleRewards : public WholeGameTest {
 protected:
  void play(GameMode mode, int level) {
    battle.gameMode = mode;
    GameManager::Instance()->PlayGame(level, false);
    frames(2);
  }
  Object& openRating() {
    SDKManager::Instance()->showRate();
    frames(1);
    return *SDKManager::Instance()->PopupShowFirstAds->parent()->getInChildren<PopupRateCtl>()->object;
  }
};

// Accepts an interstitial and reports what the test says.
class FullAds : public AdsHelper {
 public:
  AdCallBack told;
  bool showFull(const std::string&, int, AdCallBack report, const FullOptions&) override {
    // The report is kept and not called, so the game goes on waiting until the test calls told.
    // Returning true tells it that an ad is on its way.
    told = std::move(report);
    return true;
  }
};
COMPONENT(FullAds, AdsHelper)
}  // namespace

TEST_F(BattleRewards, EscapeLeadsHomeFromEachEnd) {
  for (UIName end : {UIName::WIN, UIName::LOSE, UIName::ENDSURVIVAl}) {
    SCOPED_TRACE(nameOf(end));
    play(end == UIName::ENDSURVIVAl ? GameMode::SURVIVAL : GameMode::ADVENTURE, 2);
    end == UIName::WIN ? GameplayCtrl::Instance()->OnGameWin() : GameplayCtrl::Instance()->OnGameLose();
    pass(5);
    if (end == UIName::WIN) escape(), pass(1);  // from the opponent's island, through the curtain
    ASSERT_TRUE(shown(end));
    Object& popup = openRating();
    // The popup lies above, so this Escape must not reach the end screen. After the popup is
    // switched off the same key leads home.
    escape();
    pass(3);
    EXPECT_TRUE(shown(end)) << "a popup lies above";
    popup.setActive(false);
    escape();
    pass(3);
    EXPECT_TRUE(shown(UIName::MAIN));
    EXPECT_FALSE(shown(end));
    EXPECT_EQ(battle.gameState(), GameState::MENU);
  }
}

TEST_F(BattleRewards, DropsAreCountedWhenTheyFallAndFlyToTheDisplay) {
  ItemManager& items = *ItemManager::Instance();
  play(GameMode::SURVIVAL, 1);
  EXPECT_EQ(raid().TotalGoldDrop, 0);
  play(GameMode::ADVENTURE, 2);
  EXPECT_GT(raid().TotalGoldDrop, 0);
  int enemies = battle.enemyCount;
  // The loop asks for enemyCount + 1 drops. The gold has to equal the planned total all the same,
  // so the surplus drop pays nothing.
  for (int i = 0; i <= enemies; ++i) items.SpawnDropItem({float(i), 4});  // one more than planned
  pass(0.7f);
  // The gold is already in the account after 0.7 seconds, while the display still waits for coins
  // in flight and is compared four seconds later.
  EXPECT_EQ(DataManager::GetGold(), raid().TotalGoldDrop);
  pass(4);
  auto* display = screens().GetUIActive<GameplayUI>(UIName::GAMEPLAY);
  EXPECT_EQ(display->goldDrop->text, "x" + std::to_string(raid().TotalGoldDrop)) << "one never arrived";
}

TEST_F(BattleRewards, AllPlannedGoldFallsSmallBossesIncluded) {
  play(GameMode::ADVENTURE, 7);
  raid().currentIslandAttack = RaidIsland{1, {TypeEnemy::MINI_BOSS}};
  battle.Player->spawnCD = 1e9f;
  int before = DataManager::GetGold(), small = 0;
  for (int i = 0; i < 200 && battle.gameState() == GameState::PLAYING; ++i) {
    // The distance is raised by hand, so that the waves come on without waiting for the tank to
    // drive there.
    PlayerController::distanceMove += 2;
    // UpdateHealth may take a fallen enemy off the map's list, so the loop uses a copy.
    std::vector<Ref<BaseTank>> living = LevelManager::Instance()->currentMap->ListEnemy;
    for (Ref<BaseTank> enemy : living) small += enemy->type == TypeEnemy::MINI_BOSS, enemy->UpdateHealth(enemy->maxHealth, 0, 0);
    pass(0.5f);
  }
  EXPECT_GT(small, 0);
  pass(2);
  // The pay for the win is in the account too. Taking coinEarn off leaves the gold that fell,
  // which has to be the whole plan.
  EXPECT_EQ(DataManager::GetGold() - before - raid().coinEarn, raid().TotalGoldDrop);
}

// The display goes with the last kill.
TEST_F(BattleRewards, TheLastCoinsStillFlyWhenTheRunIsOver) {
  play(GameMode::ADVENTURE, 2);
  ItemManager& items = *ItemManager::Instance();
  for (int i = 0; i < battle.enemyCount; ++i) items.SpawnDropItem({float(i), 4});
  GameplayCtrl::Instance()->OnGameLose();
  pass(2);
  Object* map = mapObject();
  EXPECT_TRUE(map);
  int left = 0;
  // Coins are recognised by the name of their prefab. After two seconds none may still be active,
  // even though the run ended right after they fell.
  for (Object* item : map->children()) left += item->active() && item->name == items.dropItemPrefab.original().name;
  EXPECT_EQ(left, 0);
}

TEST_F(BattleRewards, CoinsOfARunThatWasLeftDontFallIntoTheNext) {
  play(GameMode::ADVENTURE, 2);
  ItemManager& items = *ItemManager::Instance();
  for (int i = 0; i < battle.enemyCount; ++i) items.SpawnDropItem({float(i), 4});
  pass(0.2f);
  // The gold is noted while the coins are still on their way. Leaving and starting the next battle
  // must not add to it.
  int before = DataManager::GetGold();
  GameManager::Instance()->BackMenu(false);
  play(GameMode::ADVENTURE, 2);
  pass(1);
  EXPECT_EQ(DataManager::GetGold(), before);
}

TEST_F(BattleRewards, AWinPaysOnceAndOnlyTheNewestLevelLeadsOn) {
  GameRes::SetLevel(Level_type::Normal, 5);
  // Level 5 is the newest and moves the campaign to 6. Level 2 is played again afterwards, pays
  // its own amount and leaves the 6 as it is.
  for (int level : {5, 2}) {
    SCOPED_TRACE(level);
    play(GameMode::ADVENTURE, level);
    int before = DataManager::GetGold();
    GameplayCtrl::Instance()->OnGameWin();
    // The second call stands for a win that is reported twice; the pay below is compared with a
    // single one.
    GameplayCtrl::Instance()->OnGameWin();
    pass(4);
    int pay = formulas::GetGoldPassLevel(level, ELevelDiff::EASY);
    EXPECT_EQ(DataManager::GetGold() - before, pay);
    EXPECT_EQ(GameRes::GetLevel(Level_type::Normal), 6);
    escape();
    pass(3);
    ASSERT_TRUE(shown(UIName::WIN));
    EXPECT_EQ(screens().GetUIActive<UIWin>(UIName::WIN)->coinTxt->text, std::to_string(pay));
  }
}

TEST_F(BattleRewards, OpponentsFollowTheBattlesOnThePlayersOwnLevel) {
  settings().set("cf_suited_opponents", 1);
  PlayerTank::all()[0].level() = 100;
  GameplayCtrl& run = *GameplayCtrl::Instance();
  // Level and strength are set anew before each battle, so the five results don't build on each
  // other. isRevenge is set after play, once the raid has begun, and before the end that evaluates
  // it.
  auto after = [&](int level, bool isRevenge, auto end) {
    GameRes::SetLevel(Level_type::Normal, 20);
    settings().set("opponents_strength", 2000);
    play(GameMode::ADVENTURE, level);
    raid().isRevenge = isRevenge;
    end();
    pass(4);
    return settings().get("opponents_strength", 0);
  };
  auto win = [&] { run.OnGameWin(); };
  auto lose = [&] { run.OnGameLose(); };
  auto leave = [] { GameManager::Instance()->BackMenu(false); };
  EXPECT_NE(after(20, false, win), 2000);
  // A loss on the player's own level lowers the strength by a tenth, from 2000 to 1800. Leaving,
  // playing an older level and a revenge leave it alone.
  EXPECT_EQ(after(20, false, lose), 1800);
  EXPECT_EQ(after(20, false, leave), 2000);
  EXPECT_EQ(after(19, false, lose), 2000);
  EXPECT_EQ(after(20, true, lose), 2000);
}

TEST_F(BattleRewards, AFilmPaysOneToTwoBattlesLikeTheWon) {
  play(GameMode::ADVENTURE, 2);
  raid().TotalGoldDrop = 120;
  // The numbers fit four times the 120 that fell, held between one and two times the pay. 480 lies
  // between 300 and 600 and stays, 1000 is raised to its lower bound, and for 50 the upper bound
  // of 100 holds.
  for (auto [pay, film] : {std::pair(300, "+480"), {1000, "+1000"}, {50, "+100"}}) {
    raid().coinEarn = pay;
    auto& screen = *screens().ShowUI<UIWin>(UIName::WIN, 0);
    screen.SetCoinEarn(pay, 0, 0);
    EXPECT_EQ(screen.x2CoinTxt->text, film);
    screen.Hide();
  }
}

TEST_F(BattleRewards, AFilmMultipliesTheGoldOfAWinOnce) {
  play(GameMode::ADVENTURE, 2);
  raid().TotalGoldDrop = 120;
  raid().coinEarn = 300;
  // A refused or silent ad pays nothing and costs nothing of the daily number. One that succeeds,
  // even late, pays 480 and uses up one.
  for (auto [how, pays] : {std::pair(AdTest::refuse, 0), {AdTest::silent, 0}, {AdTest::late, 480}, {AdTest::ok, 480}}) {
    SCOPED_TRACE(nameOf(how));
    adTest = how;
    auto& screen = *screens().ShowUI<UIWin>(UIName::WIN, 0);
    // The screen shows 100 here while coinEarn is 300. The offer still reads 480, so it follows
    // the raid: from a pay of 100 no more than 200 could come.
    screen.SetCoinEarn(100, 0, 0);
    EXPECT_EQ(screen.x2CoinTxt->text, "+480");
    int before = DataManager::GetGold(), left = DataManager::CountX4WinInDay();
    for (int i = 0; i < 3; ++i) {
      if (screen.x2Coin->interactable) screen.x2Coin->press();
      // The first wait is short, so that the second press can come while a late ad is still
      // running. The longer ones give it time to end.
      pass(i == 0 ? 1 : 20);
    }
    screen.x2Coin->interactable = true;  // even then
    screen.x2Coin->press();
    pass(pays ? 20 : 0);
    EXPECT_EQ(DataManager::GetGold() - before, pays);
    EXPECT_EQ(left - DataManager::CountX4WinInDay(), pays ? 1 : 0);
    screen.Hide();
  }
  DataManager::CountX4WinInDay() = 0;
  EXPECT_FALSE(screens().ShowUI<UIWin>(UIName::WIN, 0)->x2Coin->interactable) << "the day has no more";
}

TEST_F(BattleRewards, AGiftMayFollowAGift) {
  int closed = 0;
  // The second gift is asked for from within the callback that closes the first. The popup must
  // therefore stay open for it and not hide itself after the callback.
  auto second = [&] { DataManager::ReceiveGift(true, false, "test", [&] { ++closed; }, {{RewardType::GEM, 5}}); };
  DataManager::ReceiveGift(true, true, "test",
                           [&] {
                             ++closed;
                             second();
                           },
                           {{RewardType::GOLD, 100}});
  frames(2);
  auto* popup = screens().GetUIActive<UIGiftPopup>(UIName::GIFTPOPUP);
  popup->x2Button->press();
  pass(6);
  // The film doubles the 100, and closing the popup afterwards must not pay them again.
  EXPECT_EQ(DataManager::GetGold(), 200);
  EXPECT_FALSE(popup->x2Button->object->active());
  popup->closeBtn->press();
  EXPECT_EQ(closed, 1);
  EXPECT_TRUE(shown(UIName::GIFTPOPUP)) << "it shows the second gift";
  popup->closeBtn->press();
  EXPECT_EQ(closed, 2);
  EXPECT_FALSE(shown(UIName::GIFTPOPUP));
  EXPECT_EQ(DataManager::GetGold(), 200);
  EXPECT_EQ(DataManager::GetGem(), 5);
}

TEST_F(BattleRewards, ATankComesAloneAndBeforeTheRest) {
  int closed = 0;
  DataManager::ReceiveGift(true, false, "test", [&] { ++closed; },
                           {{RewardType::GOLD, 100}, {RewardType::TANK_9, 1}, {RewardType::GEM, 5}});
  frames(2);
  auto* popup = screens().GetUIActive<UIGiftPopup>(UIName::GIFTPOPUP);
  // The tank is shown by itself first, with the list hidden. One Escape moves on to the gold and
  // gems, the next closes the popup, and only then may the callback come.
  EXPECT_FALSE(popup->rewardList->object->activeInTree());
  escape();
  EXPECT_TRUE(popup->rewardList->object->activeInTree());
  EXPECT_EQ(closed, 0);
  escape();
  EXPECT_FALSE(shown(UIName::GIFTPOPUP));
  EXPECT_EQ(closed, 1);
  EXPECT_EQ(DataManager::GetGold(), 100);
  EXPECT_EQ(DataManager::GetGem(), 5);
}

TEST_F(BattleRewards, TheFirstTapOnAWinEndsTheCountAndTheNextLeadsOn) {
  play(GameMode::ADVENTURE, 2);
  auto& win = *screens().ShowUI<UIWin>(UIName::WIN, 0);
  win.SetCoinEarn(300, 0, 0);
  frames(2);
  // tap returns the text a tenth of a second after the press, so a count that was cut short shows
  // its final value at once. A count that still runs or hasn't begun shows less.
  auto tap = [&] {
    win.btnTapToContinue->press();
    pass(0.1f);
    return win.coinTxt->text;
  };
  EXPECT_EQ(tap(), "0") << "meant for the battle";
  pass(1);
  EXPECT_EQ(tap(), "300");
  // This tap comes too soon after the one that ended the count and is ignored. The same tap 1.5
  // seconds later leads on.
  tap();
  pass(1.5f);
  EXPECT_TRUE(shown(UIName::WIN)) << "the same impatient finger";
  tap();
  pass(1.5f);
  EXPECT_FALSE(shown(UIName::WIN));
}

TEST_F(BattleRewards, AgainLeadsIntoTheSameBattleOnce) {
  GameRes::SetLevel(Level_type::Normal, 5);
  play(GameMode::ADVENTURE, 3);
  std::string opponent = raid().currentUserAttack.name;
  GameplayCtrl::Instance()->OnGameLose();
  pass(3);
  auto& lost = *screens().GetUIActive<UILose>(UIName::LOSE);
  // Three quick clicks may start only one battle. Level and opponent are compared because the
  // campaign stands at 5, and a wrong start would lead there.
  for (int i = 0; i < 3; ++i) lost.ClickRetry(), frames(3);
  pass(2);
  EXPECT_FALSE(shown(UIName::LOSE));
  EXPECT_TRUE(shown(UIName::GAMEPLAY));
  EXPECT_EQ(battle.gameState(), GameState::PLAYING);
  EXPECT_EQ(LevelManager::Instance()->levelIndex, 3);
  EXPECT_EQ(raid().currentUserAttack.name, opponent);
}

TEST_F(BattleRewards, ALossAdvisesOnlyAnUpgradeThatCanBePaid) {
  // Without gold the advice stays hidden, with a million it shows: the button depends on the
  // price, not on the loss.
  for (int gold : {0, 1000000}) {
    settings().set("game_res_gold", gold);
    PlayerTank::unvisited = "Tank_2";  // won, but no help
    play(GameMode::ADVENTURE, 3);
    GameplayCtrl::Instance()->OnGameLose();
    pass(3);
    EXPECT_EQ(screens().GetUIActive<UILose>(UIName::LOSE)->canUpgrade->active(), gold > 0);
  }
}

// Driven over, it stops the battle; a battle that is over stays over.
TEST_F(BattleRewards, AChestOnTheBattlefieldOpens) {
  play(GameMode::ADVENTURE, 2);
  // The chest is put right onto the tank, so that it is touched at once, and gets its gift after
  // it was made. Two seconds let the screen open and the battle stop.
  auto drop = [&] {
    Object& chest = instantiate(Template::named("Units/Parts/Chest"), battle.Player->object->position(), 0, mapObject());
    chest.get<DropItemFlyIntoCharater>()->giftData = {RewardType::CHEST_DROP, 1};
    pass(2);
  };
  drop();
  ASSERT_TRUE(shown(UIName::INGAME_GIFT));
  EXPECT_EQ(battle.gameState(), GameState::PAUSE);
  EXPECT_TRUE(frozen());
  screens().GetUIActive<UIInGameGift>(UIName::INGAME_GIFT)->claimButton->press();
  EXPECT_EQ(battle.gameState(), GameState::PLAYING);
  EXPECT_FALSE(frozen());
  EXPECT_GE(DataManager::GetGold(), 1000);
  drop();
  int before = DataManager::GetGold();
  escape();
  EXPECT_EQ(battle.gameState(), GameState::PLAYING);
  EXPECT_GT(DataManager::GetGold(), before) << "Escape takes the plain gifts";
  battle.end();
  // The chest is placed as before, but the battle is over, so no screen may open and bring it back
  // into a pause.
  drop();
  EXPECT_FALSE(shown(UIName::INGAME_GIFT));

  battle.begin();
  before = DataManager::GetGold();
  drop();
  ASSERT_TRUE(shown(UIName::INGAME_GIFT));
  auto startAgain = [&] {
    loadScene("Scenes/Game");
    pass(2);
    return DataManager::GetGold();
  };
  // The scene is loaded while the chest is open and unclaimed. The gift has to be granted at the
  // next start, and a second start must not grant it again.
  int granted = startAgain();
  EXPECT_GT(granted, before) << "the game ended before the tap";
  EXPECT_TRUE(shown(UIName::GIFTPOPUP));
  EXPECT_EQ(startAgain(), granted) << "once is enough";
}

TEST_F(RunTest, TheLoseScreenFollowsEveryEndOfAnAd) {
  auto& ads = make("Ads").add<FullAds>();
  for (AD_State end : {AD_State::AD_CLOSE, AD_State::AD_SHOW_FAIL, AD_State::AD_CLOSE2, AD_State::AD_SHOW_FAIL2, AD_State::AD_NONE}) {
    SCOPED_TRACE(int(end));
    start(GameMode::ADVENTURE, 2);
    play().OnGameLose();
    pass(2);
    ads.told(AD_State::AD_SHOW);
    // While the ad is on the screen the lose screen must wait, since it would otherwise open
    // beneath it.
    EXPECT_FALSE(UIManager::Instance()->GetUIActive(UIName::LOSE));
    ads.told(end);
    // AD_NONE doesn't count as an end, so the game has to give up waiting by itself within a
    // minute.
    if (end == AD_State::AD_NONE) pass(60);  // it never tells
    EXPECT_TRUE(UIManager::Instance()->GetUIActive(UIName::LOSE));
    UIManager::Instance()->HideUI(UIName::LOSE);
  }
}
