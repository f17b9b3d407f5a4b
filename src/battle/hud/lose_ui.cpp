#include "battle/hud/lose_ui.h"

#include "battle/level/level_manager.h"
#include "battle/run/game_manager.h"
#include "data/tanks.h"
#include "engine/core/tween.h"
#include "engine/ui/button.h"
#include "engine/ui/skeleton_view.h"
#include "sdk/fir_helper.h"
#include "sound/audio_manager.h"
#include "ui/bars.h"
#include "ui/ui_manager.h"

COMPONENT(UILose, UIBase, upgrade, home, skelGraphic)

void UILose::SetUp() {
  UIBase::SetUp();
  upgrade->click.listen(*this, [this] { ClickUpgrade(); });
  home->click.listen(*this, [this] { ClickHome(); });
}
void UILose::Show() {
  UIBase::Show();
  TopUI::showPlusButtons(false);
  PlayerTank::dress(*skelGraphic, PlayerTank::GetCurrentTank());
  skelGraphic->play("Die");
  onLostAgain(++LevelManager::Instance()->countLose);
  if (AudioManager* audio = AudioManager::IfExists()) audio->PlayEndUI(false);
  isActive = false;
  cancel("Active");
  later("Active", 0.7f, [this] { isActive = true; });
  stopTweens(*home->object);
  home->object->setScale(0);
  scaleTo(*home->object, 1, 0.5f).delay(1.5f).ease(Ease::OutBack);
}
void UILose::Hide(bool hasShowOutAnim) {
  if (AudioManager* audio = AudioManager::IfExists()) {
    audio->StopSoundFx();
    audio->PlayGameplayBg(0);
  }
  UIBase::Hide(hasShowOutAnim);
  TopUI::showPlusButtons(true);
}

void UILose::ClickHome() {
  if (!isActive) return;
  GameManager::Instance()->BackMenu(true);
  Hide();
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
