#include "battle/hud/trial_ends.h"

#include "battle/level/level_manager.h"
#include "battle/run/game_manager.h"
#include "data/data_manager.h"
#include "data/records.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "engine/ui/motion.h"
#include "engine/ui/skeleton_view.h"
#include "sound/audio_manager.h"
#include "ui/bars.h"
#include "ui/reward_list.h"
#include "ui/reward_popups.h"
#include "ui/text_mutil.h"
#include "ui/ui_manager.h"

COMPONENT(UIEndBossFight, UIBase, coinTxt, gemTxt, x2CoinTxt, totalDameText, timeText, bestText, gemRow, x2Coin, next, home)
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

// --- boss fight --------------------------------------------------------------------------------------------------------------------------
void UIEndBossFight::SetUp() {
  UIBase::SetUp();
  home->click.listen(*this, [this] { leave(UIName::None); });
  next->click.listen(*this, [this] { leave(UIName::BossMap); });
  x2Coin->click.listen(*this, [this] {
    watchFilm("win_ui", [self = Ref<UIEndBossFight>(this), gold = currentCoin * 4] {
      if (!self || !self->x2Coin->interactable) return;
      self->x2Coin->interactable = false;
      DataManager::AddCoin(gold, 0, "win_boss_fight", true);
    });
  });
}
void UIEndBossFight::Show() {
  constexpr float kFight = 90;
  UIBase::Show();
  sounds(*this, true);
  x2Coin->interactable = true;
  const LevelManager& levels = *LevelManager::Instance();
  int lasted = std::max(0, int(kFight - levels.timePlayBoss));
  char time[16];
  std::snprintf(time, sizeof time, "%02d:%02d", lasted / 60, lasted % 60);
  timeText->text = time;
  totalDameText->text = std::to_string(levels.damageBossMode);
  bestText->text = std::to_string(DataManager::BossModeHighScore);
}
void UIEndBossFight::SetCoinEarn(int coin, int gem) {
  currentCoin = coin;
  countTo(*coinTxt, 0, coin, 0.9f);
  countTo(*gemTxt, 0, gem, 0.9f);
  gemRow->setActive(gem > 0);
  x2CoinTxt->text = "+" + std::to_string(coin * 4);
}
void UIEndBossFight::Hide(bool hasShowOutAnim) {
  quiet();
  UIBase::Hide(hasShowOutAnim);
}
void UIEndBossFight::Back() { leave(UIName::None); }
void UIEndBossFight::leave(UIName to) {
  GameManager::Instance()->BackMenu(true);
  if (to != UIName::None) UIManager::Instance()->Open(to, 0);
  Hide();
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
