#include "battle/hud/trial_ends.h"

#include "battle/level/level_manager.h"
#include "battle/run/game_manager.h"
#include "battle/run/gameplay_ctrl.h"
#include "data/data_manager.h"
#include "data/records.h"
#include "engine/ui/label.h"
#include "engine/ui/motion.h"
#include "engine/ui/skeleton_view.h"
#include "sound/audio_manager.h"
#include "ui/bars.h"
#include "ui/reward_list.h"
#include "ui/reward_popups.h"
#include "ui/text_mutil.h"
#include "ui/ui_manager.h"

COMPONENT(RunResult, UIBase, firstText, secondText, bestText, coinTxt, gemTxt, x2CoinTxt, x4CountText, gemRow, x2Coin, next, home)
COMPONENT(UIEndBossFight, RunResult)
COMPONENT(UIEndSurvival, RunResult)
COMPONENT(UIEndMazeOfDeath, UIBase, caption, about, listReward, boss, next, home)

static void sounds(UIBase& end, bool won) {
  TopUI::showPlusButtons(false);  // there is no way back here from the shop
  end.cancel("Jingle");
  end.later("Jingle", 0.4f, [won] {
    if (AudioManager* audio = AudioManager::IfExists()) audio->PlayEndUI(won);
  });
}
static void quiet() {
  TopUI::showPlusButtons(true);
  AudioManager* audio = AudioManager::IfExists();
  if (!audio) return;
  audio->StopSoundFx();
  audio->PlayGameplayBg(0);
}

// --- survival and boss fight --------------------------------------------------------------------------------------------------------------
void RunResult::SetUp() {
  UIBase::SetUp();
  home->click.listen(*this, [this] {
    GameManager::Instance()->BackMenu(true);
    Hide();
  });
  next->click.listen(*this, [this] { ClickNext(); });
  x2Coin->click.listen(*this, [this] {
    bool counts = countsFilms();
    if (counts && DataManager::CountX4WinInDay() <= 0) return UIManager::Instance()->ShowToast("no_ads");
    watchFilm("win_ui", [self = Ref<RunResult>(this), taken = extraTaken, gold = currentCoin * 4, where = reason(), counts] {
      if (std::exchange(*taken, true)) return;
      if (counts) DataManager::CountX4WinInDay() -= 1;
      if (self && self->extraTaken == taken) self->showOffer(false);
      DataManager::AddCoin(gold, 0, where, true);
    });
  });
}
void RunResult::showOffer(bool available) {
  x2Coin->interactable = available;
  x4CountText->text.clear();
  if (countsFilms())
    x4CountText->text = std::to_string(DataManager::CountX4WinInDay()) + "/" + std::to_string(ConfigStats::cfMaxCountX4WinInDay);
}
void RunResult::Show() {
  UIBase::Show();
  sounds(*this, true);
  extraTaken = std::make_shared<bool>(false);
  showOffer(!countsFilms() || DataManager::CountX4WinInDay() > 0);
}
void RunResult::SetCoinEarn(int coin, int gem) {
  currentCoin = coin;
  countTo(*coinTxt, 0, coin, 0.9f);
  countTo(*gemTxt, 0, gem, 0.9f);
  gemRow->setActive(gem > 0);
  x2CoinTxt->text = "+" + std::to_string(coin * 4);
}
void RunResult::Hide(bool hasShowOutAnim) {
  quiet();
  UIBase::Hide(hasShowOutAnim);
}

void UIEndBossFight::Show() {
  constexpr float kFight = 90;
  RunResult::Show();
  const LevelManager& levels = *LevelManager::Instance();
  int lasted = std::max(0, int(kFight - levels.timePlayBoss));
  char time[16];
  std::snprintf(time, sizeof time, "%02d:%02d", lasted / 60, lasted % 60);
  firstText->text = time;
  secondText->text = std::to_string(levels.damageBossMode);
  bestText->text = std::to_string(DataManager::BossModeHighScore);
}
void UIEndBossFight::ClickNext() {
  GameManager::Instance()->BackMenu(true);
  UIManager::Instance()->Open(UIName::BossMap, 0);
  Hide();
}

void UIEndSurvival::Show() {
  RunResult::Show();
  firstText->text = std::to_string(LevelManager::Instance()->GetWaveCount());
  secondText->text = std::to_string(GameplayCtrl::Instance()->enemyKill);
  bestText->text = std::to_string(DataManager::SurvivalHighScore);
}
// Once, the way on leads home, where the wheel is shown.
void UIEndSurvival::ClickNext() {
  constexpr int kWheelFrom = 5;
  if (GameRes::GetLevel(Level_type::Normal) >= kWheelFrom && DataManager::TutorialSpin == 0) {
    DataManager::TutorialSpin = 1;
    return home->press();
  }
  Hide();
  GameManager::Instance()->NextLevel();
}

// --- the maze ----------------------------------------------------------------------------------------------------------------------------
void UIEndMazeOfDeath::SetUp() {
  UIBase::SetUp();
  home->click.listen(*this, [this] { Back(); });
  next->click.listen(*this, [this] {
    GameManager::Instance()->BackMenu(false);
    UIManager::Instance()->Open(UIName::MazeOfDeath, 0);
    Hide();
  });
}
void UIEndMazeOfDeath::SetReward(bool won, const DataMazeOfDeath& stage) {
  sounds(*this, won);
  UIExtention::SetText(caption.get(), won ? "maze_won" : "maze_lost");
  UIExtention::SetText(about.get(), won ? "maze_won_text" : "maze_lost_text");
  listReward->object->setActive(won);
  boss->object->setActive(!won);
  if (won) return listReward->Initialized(stage.rewards, true);
  const BossData& winner = bosses().at(size_t(stage.bossId));
  boss->data = SkeletonData::named(winner.bossSkeletonDir);
  boss->animation = winner.animName;
  boss->initialise();
}
void UIEndMazeOfDeath::Hide(bool hasShowOutAnim) {
  quiet();
  UIBase::Hide(hasShowOutAnim);
}
void UIEndMazeOfDeath::Back() {
  GameManager::Instance()->BackMenu(true);
  Hide();
}
