/*
 * Fills the screen after a lost battle and leads on from it. Show counts the loss, and showBattle
 * and showAdvice then draw the opponent, the progress and a hint from the state that the battle
 * has left behind. The buttons answer only once isActive is set, 0.7 seconds later. Another try or
 * another opponent goes through leave, which acts under the curtain, while home and the garage are
 * opened directly.
 */
#include "battle/hud/lose_ui.h"

#include "battle/battle.h"
#include "battle/level/level_manager.h"
#include "battle/level/raid.h"
#include "battle/run/game_manager.h"
#include "data/tanks.h"
#include "engine/core/random.h"
#include "engine/ui/button.h"
#include "engine/ui/motion.h"
#include "engine/ui/skeleton_view.h"
#include "sdk/fir_helper.h"
#include "sound/audio_manager.h"
#include "ui/bars.h"
#include "ui/celebration.h"
#include "ui/curtain.h"
#include "ui/text_mutil.h"
#include "ui/ui_manager.h"

COMPONENT(UILose, UIBase, upgrade, home, again, other, skelGraphic, opponent, taunt, beaten, advice, progress, adviceSign, canUpgrade)

void UILose::SetUp() {
  UIBase::SetUp();
  upgrade->click.listen(*this, [this] { ClickUpgrade(); });
  home->click.listen(*this, [this] { ClickHome(); });
  again->click.listen(*this, [this] { ClickRetry(); });
  other->click.listen(*this, [this] { leave(raidSteps.another); });
}
void UILose::Show() {
  UIBase::Show();
  TopUI::showPlusButtons(false);
  PlayerTank::dress(*skelGraphic, PlayerTank::GetCurrentTank());
  skelGraphic->play("Die");
  sparkle("Effects/explosion", *skelGraphic->object);
  shakePosition(*skelGraphic->object, {16, 10}, 0.5f);
  // Raised before it is used, so the first loss counts as 1 both for the tip and for the listeners
  // of onLostAgain.
  int lost = ++LevelManager::Instance()->countLose;
  showBattle();
  showAdvice(lost);
  onLostAgain(lost);
  audio().PlayEndUI(false);
  isActive = false;
  // A timer left from an earlier showing would otherwise unlock the buttons too soon.
  cancel("Active");
  later("Active", 0.7f, [this] { isActive = true; });
  stopTweens(*home->object);
  home->object->setScale(0);
  scaleTo(*home->object, 1, 0.5f).delay(1.5f).ease(Ease::OutBack);
}
void UILose::showBattle() {
  constexpr int kTaunts = 4;
  opponent.show(raid().currentUserAttack);
  UIExtention::SetText(taunt.get(), "taunt_" + std::to_string(looksRandom().range(1, kTaunts + 1)));
  // The total is at least 1, as it divides below, and kills are held to it: 12 of 10 show as 10/10
  // and a full bar.
  int all = std::max(1, battle.enemyCount), kills = std::min(battle.enemyKill, all);
  std::string of = "/" + std::to_string(all);
  stopTweens(*beaten);
  stopTweens(*progress);
  countTo(*beaten, 0, kills, 0.8f, [of](int64_t now) { return std::to_string(now) + of; }).delay(0.4f);
  progress->amount = 0;
  fillTo(*progress, float(kills) / float(all), 0.8f).delay(0.4f);
}
void UILose::showAdvice(int lost) {
  constexpr int kTips = 3;
  // The function may never have been set; then the screen gives a general tip.
  bool helps = garageHelps && garageHelps();
  canUpgrade->setActive(helps);
  bool newest = LevelManager::Instance()->levelIndex == GameRes::GetLevel(Level_type::Normal);
  // The click calls raidSteps.another without a test, so the button must be hidden while that is
  // empty. It is offered only at the newest level and not in a revenge.
  other->object->setActive(raidSteps.another && newest && !raid().isRevenge);
  adviceSign->picture = Picture::named(helps ? "Icons/arrow-up" : "Icons/info");
  // The tips take turns with the losses: 1 gives lose_tip_2, 2 gives lose_tip_3, and 3 gives
  // lose_tip_1.
  UIExtention::SetText(advice.get(), helps ? "lose_upgrade" : "lose_tip_" + std::to_string(lost % kTips + 1));
}
void UILose::Hide(bool hasShowOutAnim) {
  audio().StopSoundFx();
  audio().PlayGameplayBg(0);
  UIBase::Hide(hasShowOutAnim);
  TopUI::showPlusButtons(true);
}

void UILose::ClickHome() {
  if (!isActive) return;
  GameManager::Instance()->BackMenu(true);
  Hide();
}
void UILose::leave(std::function<void()> to) {
  if (!isActive) return;
  // The step is copied and the screen held by a Ref, because the curtain may call back after this
  // method has returned.
  UIChangeScene::cover([self = Ref<UILose>(this), to] {
    if (!self || !self->object->active()) return;  // two taps lead only once
    self->Hide();
    to();
  });
}
void UILose::ClickRetry() {
  leave(raidSteps.again ? raidSteps.again : [] { GameManager::Instance()->Retry(); });
}
void UILose::ClickUpgrade() {
  if (!isActive) return;
  GameManager::Instance()->BackMenu(true);
  UIManager::Instance()->Open(UIName::UPGRADE, 0);
  char event[48];
  std::snprintf(event, sizeof event, "level_%03d_click_upgrade_in_lose", LevelManager::Instance()->levelIndex);
  FIRhelper::logEvent(event);
  Hide();
}
