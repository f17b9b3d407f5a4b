// What follows a boss fight, and a fight in the maze. Both were paid before these show.
#pragma once
#include "ui/ui_base.h"

struct DataMazeOfDeath;
class Label;
class RewardListUI;
class SkeletonView;

class UIEndBossFight : public UIBase {
 public:
  Ref<Label> coinTxt, gemTxt, x2CoinTxt, totalDameText, timeText, bestText;
  Ref<Object> gemRow;
  Ref<Button> x2Coin, next, home;

  void SetCoinEarn(int coin, int gem);
  void SetUp() override;
  void Show() override;
  void Hide(bool hasShowOutAnim = false) override;
  void Back() override;

 private:
  void leave(UIName to);
  int currentCoin = 0;
};

class UIEndMazeOfDeath : public UIBase {
 public:
  Ref<Label> caption, about;
  Ref<RewardListUI> listReward;
  Ref<SkeletonView> boss;  // instead of rewards, the one that was too strong
  Ref<Button> next, home;

  void SetReward(bool won, const DataMazeOfDeath& stage);
  void SetUp() override;
  void Hide(bool hasShowOutAnim = false) override;
  void Back() override;
};
