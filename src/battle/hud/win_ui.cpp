#include "battle/hud/win_ui.h"

#include "battle/level/level_manager.h"
#include "battle/run/game_manager.h"
#include "battle/run/item_manager.h"
#include "battle/run/raid.h"
#include "data/data_manager.h"
#include "engine/ui/button.h"
#include "engine/ui/kit.h"
#include "engine/ui/label.h"
#include "engine/ui/motion.h"
#include "sdk/fir_helper.h"
#include "sdk/sdk_manager.h"
#include "sound/audio_manager.h"
#include "ui/bars.h"
#include "ui/curtain.h"
#include "ui/reward_popups.h"
#include "ui/text_mutil.h"
#include "ui/ui_manager.h"

COMPONENT(UIWin, UIBase, x2Coin, btnTapToContinue, btnBuild, btnPlay, btnHome, coinTxt, gemTxt, cardEvoTxt, x2CoinTxt, x4CountText, gemRow,
          cardRow, pointRow, objShield, txtPointHouse, txtPointMinus, txtBonusGold, txtBonusGem, ojLight, opponent)
COMPONENT(UIShowTextVictory2Lose, UIBase, seconds)

// --- a campaign level was won ------------------------------------------------------------------------------------------------------------
// The first gold and the wheel's first turn come before the next battle: the way on leads past them.
static bool newsWaits() {
  constexpr int kFirstWon = 2, kWheelFrom = 5;
  int level = GameRes::GetLevel(Level_type::Normal);
  return level == kFirstWon ? DataManager::TutorialUpgrade == 1 : level == kWheelFrom && DataManager::TutorialSpin == 0;
}
void UIWin::SetUp() {
  UIBase::SetUp();
  auto home = [] {
    UIManager::Instance()->HideUI(UIName::IslandEnd);
    GameManager::Instance()->BackMenu(false);
  };
  x2Coin->click.listen(*this, [this] { ClickX2Coin(); });
  btnHome->click.listen(*this, [this, home] { leave(home); });
  btnTapToContinue->click.listen(*this, [this, home] {
    if (!pending("Bar")) leave(raidSteps.goOn ? raidSteps.goOn : home);  // while it still counts, the tap was meant for the battle
  });
  btnBuild->click.listen(*this, [this] { leave(raidSteps.build); });
  btnPlay->click.listen(*this, [this, home] { leave(!newsWaits() ? playNextRaid : raidSteps.goOn ? raidSteps.goOn : home); });
}
void UIWin::Back() { btnHome->press(); }
void UIWin::leave(std::function<void()> to) {
  UIChangeScene::cover([self = Ref<UIWin>(this), to] {
    if (!self || !self->object->active()) return;  // two taps lead only once
    self->Hide();
    to();
  });
}

void UIWin::Show() {
  UIBase::Show();
  extraTaken = std::make_shared<bool>(false);
  showOffer(ConfigStats::cfMaxCountX4WinInDay > 0);
  opponent.show(raid().currentUserAttack);
  UIExtention::SetText(btnPlay->getInChildren<Label>(), newsWaits() ? "go_on" : "Next_raid");
  txtPointMinus->text = "-" + std::to_string(raid().pointMinus);
  txtPointMinus->object->setActive(raid().pointMinus > 0);
  btnBuild->object->setActive(raidSteps.build && raid().pointEarnToBuildHouse > 0);
  objShield->setActive(raid().shieldEarn > 0);
  LevelManager::Instance()->countLose = 0;
  cancel("Jingle");
  later("Jingle", 0.4f, [] {
    if (AudioManager* audio = AudioManager::IfExists()) audio->PlayEndUI(true);
  });
  cancel("Active");
  later("Active", 0.75f, [] {
    int level = GameRes::GetLevel(Level_type::Normal);
    if (SDKManager* sdk = SDKManager::Instance(); sdk && sdk->isShowRate(level)) sdk->showRate();
  });
}
void UIWin::showOffer(bool available) {
  x2Coin->interactable = available;
  ojLight->setActive(available);
  x4CountText->text = std::to_string(DataManager::CountX4WinInDay()) + "/" + std::to_string(ConfigStats::cfMaxCountX4WinInDay);
}

void UIWin::SetCoinEarn(int coin, int gem, int evolveCard) {
  auto bonus = [this](RewardType type, Ref<Object> mark) {
    auto found = std::find_if(m_bonusGift.begin(), m_bonusGift.end(), [&](const GiftData& gift) { return gift.rewardType == type; });
    mark->setActive(found != m_bonusGift.end());
    return found != m_bonusGift.end() ? found->amount : 0;
  };
  coin += bonus(RewardType::GOLD, txtBonusGold);
  gem += bonus(RewardType::GEM, txtBonusGem);
  m_bonusGift.clear();
  gemRow->setActive(gem > 0);
  cardRow->setActive(evolveCard > 0);
  pointRow->setActive(raid().pointEarnToBuildHouse > 0);
  x2CoinTxt->text = "+" + std::to_string(ItemManager::Instance()->TotalGoldDrop * 4);
  countRows(coin, gem, evolveCard);
  if (TopUI* bar = UIManager::Instance()->topUI.get()) bar->UpdateAllText2(raid().lastGold, raid().lastGem);
  raid().lastGold = DataManager::GetGold();  // a second fill counts on from here
  raid().lastGem = DataManager::GetGem();
}
// One after the other, as the rows come in; the curtain is still opening when the screen is filled.
void UIWin::countRows(int coin, int gem, int evolveCard) {
  constexpr float kFirst = 0.8f, kNext = 0.25f, kCounts = 0.6f;
  float delay = kFirst;
  for (auto [label, amount] : {std::pair(coinTxt, coin), std::pair(txtPointHouse, raid().pointEarnToBuildHouse), std::pair(gemTxt, gem),
                               std::pair(cardEvoTxt, evolveCard)}) {
    stopTweens(*label);
    label->text = "0";
    if (amount <= 0) continue;
    countTo(*label, 0, amount, kCounts).delay(delay).onStart([] {
      if (AudioManager* audio = AudioManager::IfExists()) audio->PlayPickItemFx();
    });
    delay += kNext;
  }
  cancel("Bar");
  later("Bar", delay, [] {
    TopUI* bar = UIManager::Instance()->topUI.get();
    if (!bar) return;
    bar->coin->set(DataManager::GetGold());
    bar->gem->set(DataManager::GetGem());
  });
}

// The film pays once for each showing, whenever it reports.
void UIWin::ClickX2Coin() {
  if (DataManager::CountX4WinInDay() <= 0) return UIManager::Instance()->ShowToast("no_ads");
  watchFilm("win_ui", [self = Ref<UIWin>(this), taken = extraTaken, gold = ItemManager::Instance()->TotalGoldDrop * 4] {
    if (std::exchange(*taken, true)) return;
    DataManager::CountX4WinInDay() -= 1;
    if (self && self->extraTaken == taken) self->showOffer(false);
    DataManager::AddCoin(gold, 0, "winx4", true);
    if (AudioManager* audio = AudioManager::IfExists()) audio->PlayReceiveRewardFx();
  });
  char name[48];
  std::snprintf(name, sizeof name, "level_%03d_click_x2_in_win", LevelManager::Instance()->levelIndex);
  FIRhelper::logEvent(name);
}
void UIWin::Hide(bool hasShowOutAnim) {
  if (AudioManager* audio = AudioManager::IfExists()) {
    audio->StopSoundFx();
    audio->PlayGameplayBg(0);
  }
  UIBase::Hide(hasShowOutAnim);
}

void UIShowTextVictory2Lose::Show() {
  UIBase::Show();
  cancel("Hide");
  later("Hide", seconds, [this] { Hide(); });
}
