/*
 * Fills and runs the screen after a won campaign level. SetBonusGift() has to come before
 * SetCoinEarn(), which adds those gifts, sets the figures and starts the counts; Show() sets up
 * the stars, the pass, the offer and the buttons from raid(). Buttons that lead away go through
 * leave(), which hides the screen behind the curtain before the next step runs. The counts are
 * kept in counting, so that a tap can finish them early, and extraTaken ties a film's pay to the
 * showing it was started from.
 */
#include "battle/hud/win_ui.h"

#include "battle/level/level_manager.h"
#include "battle/level/raid.h"
#include "battle/player/player_controller.h"
#include "battle/run/game_manager.h"
#include "data/data_manager.h"
#include "data/records.h"
#include "engine/ui/button.h"
#include "engine/ui/kit.h"
#include "engine/ui/label.h"
#include "engine/ui/motion.h"
#include "events/pass_progress.h"
#include "sdk/fir_helper.h"
#include "sdk/sdk_manager.h"
#include "sound/audio_manager.h"
#include "ui/bars.h"
#include "ui/celebration.h"
#include "ui/curtain.h"
#include "ui/just_opened.h"
#include "ui/reward_popups.h"
#include "ui/text_mutil.h"
#include "ui/ui_manager.h"
#include "ui/watch_film.h"

COMPONENT(UIWin, UIBase, x2Coin, btnTapToContinue, btnGarage, btnBuild, btnPlay, btnHome, coinTxt, gemTxt, cardEvoTxt, x2CoinTxt,
          x4CountText, gemRow, cardRow, pointRow, objShield, txtPointHouse, txtPointMinus, txtBonusGold, txtBonusGem, ojLight, opponent,
          title, bossName, stars, moreStars, bounty, pass, passPoints)
COMPONENT(UIShowTextVictory2Lose, UIBase, seconds)

// --- a campaign level was won ------------------------------------------------------------------------------------------------------------
static void home() {
  UIManager::Instance()->HideUI(UIName::IslandEnd);
  GameManager::Instance()->BackMenu(false);
}
// Where a result can't be shown, or the pause, nothing else would lead on. A chest that can't be opened ends its own pause first.
static void leadOn() {
  // A battle goes on while the state is PLAYING and the player lives. Then, or while controllerUI
  // is active in the tree, the player is not sent home.
  bool fights = battle.gameState() == GameState::PLAYING && battle.Player && !battle.Player->isDeath;
  if (GameManager::IfExists() && !fights && !UIManager::Instance()->controllerUI->object->activeInTree()) home();
}
// The comma expression gives the static a value, so that the listener is registered during static
// initialisation, without a call from elsewhere.
[[maybe_unused]] static const bool waysHome = (UIManager::onGiveUp.listenForever([] { runOnMain(leadOn); }), true);
// The first gold and the wheel's first turn come before the next battle: the way on leads past them.
static bool newsWaits() {
  // At level 2 the answer hangs on TutorialUpgrade alone; the wheel's test below is not reached,
  // even if the wheel were unlocked at the same level.
  constexpr int kFirstWon = 2;
  int level = GameRes::GetLevel(Level_type::Normal);
  if (level == kFirstWon) return DataManager::TutorialUpgrade == 1;
  return level == unlockLevel(UnlockFeature::Wheel) && DataManager::TutorialSpin == 0;
}
static bool modeOpened() {  // home tells of it, once
  int level = GameRes::GetLevel(Level_type::Normal);
  // The first test fails once told has reached the level, so the same opening is not announced
  // again.
  return shownLevels::told < level &&
         std::ranges::any_of(unlockObjects(), [=](const UnlockObject& each) { return each.hasNotice() && each.unlockLevel == level; });
}
void UIWin::SetUp() {
  UIBase::SetUp();
  x2Coin->click.listen(*this, [this] { ClickX2Coin(); });
  btnHome->click.listen(*this, [this] { leave(home); });
  btnGarage->click.listen(*this, [this] {
    leave([] {
      home();
      UIManager::Instance()->Open(UIName::UPGRADE, 0);
    });
  });
  btnTapToContinue->click.listen(*this, [this] { tapped(); });
  btnBuild->click.listen(*this, [this] { leave(raidSteps.build); });
  // News comes first: with a goOn step it leads there, without one home. A newly opened mode also
  // leads home. Otherwise the next raid starts, and home is the fallback when playNextRaid()
  // returns false.
  btnPlay->click.listen(*this, [this] {
    if (newsWaits() && raidSteps.goOn) return leave(raidSteps.goOn);
    if (newsWaits() || modeOpened()) return leave(home);
    leave([] {
      if (!playNextRaid()) home();
    });
  });
}
void UIWin::Back() { btnHome->press(); }
// The first tap ends the counting, the next one leads on.
void UIWin::tapped() {
  if (pending("Fresh")) return;  // it was meant for the battle, or for the count
  // With no count running, also when all amounts were zero and counting is empty, the tap leads
  // on: to goOn if it is set, else home.
  if (std::none_of(counting.begin(), counting.end(), [](const Tween& each) { return each.running(); }))
    return leave(raidSteps.goOn ? raidSteps.goOn : home);
  // Finishing the counts opens a new pause of 0.4 seconds, so that a quick double tap doesn't also
  // leave the screen.
  later("Fresh", 0.4f, [] {});
  for (Tween& each : counting) each.finish();
}
void UIWin::leave(std::function<void()> to) {
  UIChangeScene::cover([self = Ref<UIWin>(this), to] {
    // The first callback hides the screen, so a second one finds it inactive and stops. The Ref
    // covers a screen that is gone by the time the curtain has closed.
    if (!self || !self->object->active()) return;  // two taps lead only once
    self->Hide();
    to();
  });
}

void UIWin::Show() {
  UIBase::Show();
  // A new flag for each showing: a film started in an earlier one still holds the old flag, and
  // can neither use up this one nor switch off its offer.
  extraTaken = std::make_shared<bool>(false);
  showOffer(ConfigStats::cfMaxCountX4WinInDay > 0 && DataManager::CountX4WinInDay() > 0);
  opponent.show(raid().currentUserAttack);
  showVictory();
  showPass();
  // The same conditions choose the way in the click handler of btnPlay; change both together, or
  // the label promises something else.
  UIExtention::SetText(btnPlay->getInChildren<Label>(), newsWaits() || modeOpened() ? "go_on" : "Next_raid");
  txtPointMinus->text = "-" + std::to_string(raid().pointMinus);
  txtPointMinus->object->parent()->setActive(raid().pointMinus > 0);
  btnGarage->object->setActive(!newsWaits());
  // leave() calls what it is given without a check, so the button stays hidden while
  // raidSteps.build is unset.
  btnBuild->object->setActive(raidSteps.build && raid().pointEarnToBuildHouse > 0);
  objShield->setActive(raid().shieldEarn > 0);
  LevelManager::Instance()->countLose = 0;
  // Each timer is cancelled before it is set, so that one left from an earlier showing can't fire
  // into this one.
  cancel("Fresh");
  later("Fresh", 1, [] {});
  cancel("Jingle");
  later("Jingle", 0.4f, [] { audio().PlayEndUI(true); });
  cancel("Active");
  constexpr float kCounted = 3;  // who is asked for a rating has seen what the battle brought
  later("Active", kCounted, [this] {
    if (!object->active()) return;
    int level = GameRes::GetLevel(Level_type::Normal);
    if (SDKManager* sdk = SDKManager::Instance(); sdk && sdk->isShowRate(level)) sdk->showRate();
  });
}
void UIWin::showVictory() {
  bool boss = !raid().beatenBoss.empty();
  UIExtention::SetText(title.get(), boss ? "boss_defeated" : "Victory");
  bossName->object->parent()->setActive(boss);
  if (boss) UIExtention::SetText(bossName.get(), raid().beatenBoss);
  showStars();
}
// Those of the level; the new ones fly in.
void UIWin::showStars() {
  constexpr float kFirst = 1.2f, kNext = 0.3f, kLands = 0.35f;
  // Stars held before are the total less the new ones: with 3 stars and 2 new, known is 1. The
  // first stands at full size at once, the second starts after 1.2 seconds and the third after
  // 1.5.
  int known = raid().stars - raid().newStars, i = 0;
  moreStars->object->setActive((raid().stars == 1 || raid().stars == 2) && homeLeadsTo.contains(UIName::MODE_SLT));
  UIExtention::SetText(moreStars.get(), raid().stars == 1 ? "more_stars" : "last_star");
  for (Object* place : stars->children()) {
    Object& star = *place->child("Star");
    // A tween left from an earlier showing would go on changing the scale set below.
    stopTweens(star);
    star.setActive(i < raid().stars);
    // New stars stay at scale 0 during their delay; the tween then shrinks them from 4 to 1.
    star.setScale(i < known ? 1 : 0);
    if (i >= known && i < raid().stars)
      tween(rectOf(star), kLands, [&star](float t) { star.setScale(4 - 3 * t); })
          .delay(kFirst + kNext * float(i - known))
          .ease(Ease::InQuad)
          .onEnd([&star] {
            // The screen may have been hidden while the star flew; then there is no effect and no
            // sound.
            if (!star.activeInTree()) return;
            sparkle("Effects/upgrade", star);
            jump(*star.parent());
            audio().PlayPickItemFx();
          });
    ++i;
  }
}
void UIWin::showPass() {
  const EventData* event = tankPass::event();
  // The early return below guards both dereferences at the end: without an event or an earlier
  // state of the pass there is nothing to count from.
  bool counts = event && raid().passBefore && homeLeadsTo.contains(UIName::BATTLEPASS);
  pass->object->setActive(counts);
  if (!counts) return;
  passPoints->text = "+" + std::to_string(ConfigStats::cfPointErnBattlePass);
  pass->showFrom(*event, *raid().passBefore);
}
void UIWin::showOffer(bool available) {
  x2Coin->interactable = available;
  ojLight->setActive(available);
  // The first figure is what is left today, not what was used: ClickX2Coin() lowers it by one for
  // each film paid.
  x4CountText->text = std::to_string(DataManager::CountX4WinInDay()) + "/" + std::to_string(ConfigStats::cfMaxCountX4WinInDay);
}

// Four times what lay about, but no less than the battle paid, and no more than two battles like it.
static int goldOfFilm() {
  // Pay is kept from going below zero because clamp needs its lower bound under the upper one.
  // With pay 500, a drop of 100 gives 500, 200 gives 800, and 300 gives 1000 instead of 1200. The
  // sums are 64 bits wide and capped before they return to int.
  int64_t pay = std::max(0, raid().coinEarn);
  return int(std::min<int64_t>(std::clamp<int64_t>(4ll * raid().TotalGoldDrop, pay, 2 * pay), INT32_MAX));
}
void UIWin::SetCoinEarn(int coin, int gem, int evolveCard) {
  auto bonus = [this](RewardType type, Ref<Object> mark) {
    // Takes the first gift of the type; a second one of the same type would not be added.
    auto found = std::find_if(m_bonusGift.begin(), m_bonusGift.end(), [&](const GiftData& gift) { return gift.rewardType == type; });
    mark->setActive(found != m_bonusGift.end());
    return found != m_bonusGift.end() ? found->amount : 0;
  };
  coin += bonus(RewardType::GOLD, txtBonusGold);
  gem += bonus(RewardType::GEM, txtBonusGem);
  // Emptied once added, so that a second fill doesn't add the same gifts again.
  m_bonusGift.clear();
  gemRow->setActive(gem > 0);
  cardRow->setActive(evolveCard > 0);
  pointRow->setActive(raid().pointEarnToBuildHouse > 0);
  x2CoinTxt->text = "+" + std::to_string(goldOfFilm());
  countRows(coin, gem, evolveCard);
  // The bar is set to the sums from before the win, so that the gains can still be seen arriving.
  if (TopUI* bar = UIManager::Instance()->topUI.get()) bar->UpdateAllText2(raid().lastGold, raid().lastGem);
  raid().lastGold = DataManager::GetGold();  // a second fill counts on from here
  raid().lastGem = DataManager::GetGem();
}
// One after the other, as the rows come in; the curtain is still opening when the screen is filled.
void UIWin::countRows(int coin, int gem, int evolveCard) {
  constexpr float kNext = 0.3f, kBounty = 2.2f;
  float delay = 0.8f;
  counting.clear();
  auto next = [&](Label& number, int amount, RewardType what) {
    // An empty row takes no turn: the delay doesn't grow, and the next row moves up in its place.
    if (amount <= 0) return void(number.text = "0");
    counting.push_back(countEarned(number, amount, what, delay));
    delay += kNext;
  };
  int more = raid().bounty;  // comes on top, once the rest is counted
  // With 700 gold of which 200 is bounty, the row first counts to 500 after 0.8 seconds, then from
  // 500 to 700 after 2.2.
  next(*coinTxt, coin - more, RewardType::GOLD);
  bounty->setActive(more > 0);
  bounty->child("Text")->get<Label>()->text = "+" + std::to_string(more);
  if (more > 0)
    counting.push_back(countTo(*coinTxt, coin - more, coin, 0.6f).delay(kBounty).onEnd([this] {
      if (!object->activeInTree()) return;
      jump(*coinTxt->object);
      flyToTopBar(*coinTxt->object->parent()->child("Icon"), RewardType::GOLD);
    }));
  next(*txtPointHouse, raid().pointEarnToBuildHouse, RewardType::NONE);
  next(*gemTxt, gem, RewardType::GEM);
  next(*cardEvoTxt, evolveCard, RewardType::NONE);
}

// The film pays once for each showing, whenever it reports.
void UIWin::ClickX2Coin() {
  if (DataManager::CountX4WinInDay() <= 0) return UIManager::Instance()->ShowToast("no_more_films");
  // The gold is fixed at the click, so a later change to raid() doesn't alter what the film pays.
  watchFilm("win_ui", [self = Ref<UIWin>(this), taken = extraTaken, gold = goldOfFilm()] {
    // The flag is set before anything is granted; a second report for the same showing ends here.
    if (std::exchange(*taken, true)) return;
    DataManager::CountX4WinInDay() -= 1;
    DataManager::AddCoin(gold, 0.5f, "winx4", true);
    tellInFight({{RewardType::GOLD, gold}});
    // The gold is granted even if the screen has gone or been shown again; just the button and the
    // flying coins belong to the showing that started the film.
    if (self && self->extraTaken == taken) {
      self->showOffer(false);
      flyToTopBar(*self->x2Coin->object->child("Gold"), RewardType::GOLD);
    }
    audio().PlayReceiveRewardFx();
  });
  char name[48];
  // Logged at the click, whether or not the film pays later; level 7 gives
  // "level_007_click_x2_in_win".
  std::snprintf(name, sizeof name, "level_%03d_click_x2_in_win", LevelManager::Instance()->levelIndex);
  FIRhelper::logEvent(name);
}
void UIWin::Hide(bool hasShowOutAnim) {
  audio().StopSoundFx();
  audio().PlayGameplayBg(0);
  PlayerTank::takeBack();
  UIBase::Hide(hasShowOutAnim);
}

void UIShowTextVictory2Lose::Show() {
  UIBase::Show();
  UIExtention::SetText(object->getInChildren<Label>(), raid().beatenBoss.empty() ? "Victory" : "boss_defeated");
  // Without this, the timer of an earlier showing could hide the word too soon.
  cancel("Hide");
  later("Hide", seconds, [this] { Hide(); });
}
