// What there is to play besides the raid of the home screen's big button.
#pragma once
#include "ui/ui_base.h"

class Label;

class ModeUI : public UIBase {
 public:
  Ref<Button> ButtonAdventure, ButtonSurvival, ButtonBossFight, ButtonCommander, ButtonMazeOfDeath;
  Ref<Label> level;
  Ref<Object> lockBoss, lockSurvival, lockModeCommander, lockMaze;
  Ref<Object> tutorialCommander, hint;  // the others darken, and a hand points at the lane battle, once
  Ref<Object> newAttack;                // somebody fought the player there

  void UpdateUI();

  void SetUp() override;
  void Show() override;
  void RefreshUI() override { UpdateUI(); }

 private:
  void ClickButtonSurvival();
  void OnClickBtnModeCommander();
  void TutorialCommander(bool points);
};
