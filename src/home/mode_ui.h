// What there is to play besides the raid of the home screen's big button.
#pragma once
#include "ui/ui_base.h"

class Label;

class ModeUI : public UIBase {
 public:
  Ref<Button> ButtonAdventure, ButtonSurvival, ButtonBossFight, ButtonMazeOfDeath;
  Ref<Label> level;
  Ref<Object> lockBoss, lockSurvival, lockMaze;

  void UpdateUI();

  void SetUp() override;
  void Show() override;

 private:
  void ClickButtonSurvival();
};
