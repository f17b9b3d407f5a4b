// What follows survival, a boss fight and a fight in the maze. All were paid before these show.
#pragma once
#include "engine/ui/button.h"
#include "ui/ui_base.h"

struct DataMazeOfDeath;
class Label;
class RewardListUI;
class SkeletonView;

// What survival and a boss fight have in common: two figures, the best so far, and four times the gold for a film.
class RunResult : public UIBase {
 public:
  Ref<Label> firstText, secondText, bestText, coinTxt, gemTxt, x2CoinTxt, x4CountText;
  Ref<Object> gemRow;
  Ref<Button> x2Coin, next, home;

  void SetCoinEarn(int coin, int gem);
  void SetUp() override;
  void Show() override;
  void Hide(bool hasShowOutAnim = false) override;
  void Back() override { home->press(); }

 protected:
  virtual bool countsFilms() const { return false; }  // with those of other victories: so many a day
  virtual const char* reason() const = 0;
  virtual void ClickNext() = 0;

 private:
  void showOffer(bool available);
  int currentCoin = 0;
  std::shared_ptr<bool> extraTaken;  // of this showing
};

class UIEndBossFight : public RunResult {
 public:
  void Show() override;

 protected:
  const char* reason() const override { return "win_boss_fight"; }
  void ClickNext() override;
};

class UIEndSurvival : public RunResult {
 public:
  void Show() override;

 protected:
  bool countsFilms() const override { return true; }
  const char* reason() const override { return "win_survival"; }
  void ClickNext() override;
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
