// The player's switches: music, sound and vibration, and his language. The same class is the pause screen of a battle, which has Resume and
// Home besides.
#pragma once
#include "ui/ui_base.h"

class Label;
class Toggle;

class SettingUI : public UIBase {
 public:
  Ref<Button> ButtonHome, ButtonResume, ButtonRate;  // a screen has those that it needs
  Ref<Toggle> musicBtn, soundBtn, vibrateBtn;
  Ref<Button> languageBtn;
  Ref<Label> versionText;

  void SetUp() override;
  void Show() override;
  void Hide(bool hasShowOutAnim = false) override;  // the battle goes on, unless the player went home
  void Back() override { Hide(); }

 private:
  static bool losesBattle();  // by going home
  void ask();
  void goHome();
  void showLanguage();
  void nextLanguage();
};
