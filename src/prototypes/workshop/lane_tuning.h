// ./play --scene LaneTuning: the lobby of the lane battle with a panel for trying other levels, cards and rates of its tanks. What is set
// is kept; what is applied changes every tank until the game is closed. So the player's own lobby has no such panel.
#pragma once
#include "data/tanks.h"
#include "engine/core/object.h"

class Button;
class Label;
class RecycleList;
class Slider;
class Tabs;
class UIBase;
struct TuningValue;

class Test_UIModeCommander : public Component {
 public:
  Ref<Button> openBtn, applyBtn;
  Ref<UIBase> panel;
  Ref<Tabs> sides;          // 0: the player's tanks, 1: the enemy's
  Ref<RecycleList> blocks;  // one for each tank
  Ref<Slider> cfTimeCDSlider;
  Ref<Label> power;  // of all tanks of a side

  void Show();
  void UpdateUserInfor();  // applies the player's rates
  static bool isUsed(RewardType tank, int side);
  static bool CheckTickToggle(bool use, RewardType tank, int side);  // false: a deck has as many cards as it may have, or as few

  void onStart() override;

 private:
  void showBlock(Object& block, const Tank& tank);
  void showRow(Object& row, const TuningValue& value, const Tank& tank);
  void showPower();
};
