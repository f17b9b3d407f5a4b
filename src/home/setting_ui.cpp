/*
 * Connects the switches to the sound, vibration and language settings and, in a battle, offers the
 * ways out of it. SetUp() wires those buttons that the screen has, while the three toggles must
 * exist. Show() reads the current values into the toggles, and each change goes straight to its
 * setting without a confirming step. The way home passes through ask() first if losesBattle() says
 * so.
 */
#include "home/setting_ui.h"

#include "base/app_version.h"
#include "battle/level/battle_mode.h"
#include "battle/run/game_manager.h"
#include "battle/run/gameplay_ctrl.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "sdk/game_helper.h"
#include "sdk/languages.h"
#include "sdk/sdk_manager.h"
#include "sdk/settings_access.h"
#include "sound/audio_manager.h"
#include "ui/text_mutil.h"
#include "ui/toast.h"
#include "ui/ui_manager.h"

COMPONENT(SettingUI, UIBase, ButtonHome, ButtonResume, ButtonRate, musicBtn, soundBtn, vibrateBtn, languageBtn, versionText)

void SettingUI::SetUp() {
  UIBase::SetUp();
  if (versionText) versionText->text = "v" + std::to_string(kAppVersion);
  if (ButtonHome) ButtonHome->click.listen(*this, [this] { losesBattle() ? ask() : goHome(); });
  if (ButtonResume) ButtonResume->click.listen(*this, [this] { Hide(); });
  if (ButtonRate)
    ButtonRate->click.listen(*this, [this] {  // a desktop has no review of its own
      SDKManager* sdk = SDKManager::Instance();
      // Without an SDK, or when showRate() gives false, the screen stays open and a toast answers
      // instead.
      sdk && sdk->showRate() ? Hide() : UIManager::Instance()->ShowToast("rated");
    });
  if (languageBtn) languageBtn->click.listen(*this, [this] { nextLanguage(); });
  musicBtn->changed.listen(*this, [](bool on) { audio().setMusicEnable(on); });
  soundBtn->changed.listen(*this, [](bool on) { audio().setSoundEnable(on); });
  vibrateBtn->changed.listen(*this, [](bool on) { GameHelper::ChangeSettingVibrate(on); });
}
void SettingUI::Show() {
  UIBase::Show();
  musicBtn->set(audio().musicEnable());
  soundBtn->set(audio().soundEnable());
  vibrateBtn->set(PlayerPrefsUtil::VibrateSetting != 0);
  showLanguage();
}
void SettingUI::Hide(bool hasShowOutAnim) {
  UIBase::Hide(hasShowOutAnim);
  GameManager* game = GameManager::IfExists();
  // The Resume button marks the pause screen, so the plain settings screen doesn't release a
  // pause.
  if (ButtonResume && game) game->pauseScreen.release();
}

// Each tap brings the next language, and all texts change at once.
static std::string language() {
  const std::string& code = MutilLanguage::Instance().languageCode4mutil;
  // nextLanguage() steps on from where it finds this code, so the code must be in the list; "en"
  // takes the place of one that isn't.
  return std::ranges::count(MutilLanguage::languages(), code) ? code : "en";
}
void SettingUI::showLanguage() {
  if (languageBtn) UIExtention::SetText(languageBtn->getInChildren<Label>(), "language_name_" + language());
}
void SettingUI::nextLanguage() {
  std::vector<std::string> all = MutilLanguage::languages();
  auto now = std::ranges::find(all, language());
  // Steps first and then wraps: of three languages, the third leads back to the first.
  MutilLanguage::Instance().setLang(++now == all.end() ? all.front() : *now);
  showLanguage();
}

// Whoever has only just begun a raid loses nothing.
bool SettingUI::losesBattle() { return battle.enemyKill > 0 || !currentMode().isRaid; }
// Enter and Escape stay, as in the lane battle.
void SettingUI::ask() {
  UIToast& asks = *UIManager::Instance()->uiToast;
  asks.ShowPopNoti(
      currentMode().whenLeft, "",
      [&asks, self = Ref<SettingUI>(this)] {
        asks.HidePopupNoti();
        // The question may outlast this screen, so it keeps a Ref and goes home only if the screen
        // is still there and open.
        if (self && self->object->active()) self->goHome();
      },
      [&asks] { asks.HidePopupNoti(); }, "leave_now", "stay");
  asks.escapes = asks.btnRight;
}
void SettingUI::goHome() {
  // The battle's routines stop before the menu returns, so that none runs on against a battle
  // being left.
  GameplayCtrl::Instance()->stopRoutines();
  GameManager::Instance()->BackMenu(true);
  Hide();
  audio().PlayGameplayBg(0);
}
