// Where a level is started: its difficulty, what passing it for the first time brings, and the boosters that come along.
#pragma once
#include "data/formulas.h"
#include "engine/core/object.h"

class BoosterCtrlUI;
class Button;
class Label;

class LevelSltPopup : public Component {
 public:
  Ref<Label> title, goldText, gemText, cardText, energyText;
  std::vector<Ref<Button>> GroupBtnDiff;       // easy, normal, hard
  Ref<Object> rewards, cardRow, done, energy;  // done: this difficulty was passed before
  Ref<BoosterCtrlUI> boosterCtrl;
  Ref<Button> fight, close;

  void ShowLevel(int level, const Tank* with = nullptr);  // none: the one that he drives
  void onStart() override;

 private:
  void onClickLevelDiff(ELevelDiff diff);
  void OnClickFight();

  int thisLevel = 1;
  const Tank* lent = nullptr;
  ELevelDiff diff = ELevelDiff::EASY;
};
