// What follows survival, a boss fight and a fight in the maze. All were paid before these show.
#pragma once
#include "data/gift_data.h"
#include "engine/ui/button.h"
#include "sdk/game_res.h"
#include "ui/ui_base.h"

struct DataMazeOfDeath;
class CopyList;
class Label;
class RewardListUI;
class SkeletonView;

struct RunPay {
  int gold = 0, gems = 0;
  Gifts ofPass, ofEvents;  // the pass's part of it; and currencies of timed events
};
RunPay payRun(int gold, int gems, const char* reason);  // grants it, with what the tank pass adds

void clickUpgrade(UIBase& end);  // from a result to the garage

// What survival and a boss fight have in common: two figures, the best so far, and four times the gold for a film.
class RunResult : public UIBase {
 public:
  Ref<Label> firstText, secondText, bestText, coinTxt, gemTxt, x2CoinTxt, x4CountText;
  Ref<Object> gemRow, txtBonusGold, txtBonusGem;
  Ref<Object> record;      // beside the best, when it is this one
  Ref<CopyList> holdItem;  // currencies of timed events
  Ref<Button> x2Coin, next, home, upgrade;

  void SetCoinEarn(const RunPay& pay);
  void SetUp() override;
  void Show() override;
  void Hide(bool hasShowOutAnim = false) override;
  void Back() override { home->press(); }

 protected:
  void showScores(const std::string& first, int score, int best);
  virtual bool countsFilms() const { return false; }  // with those of other victories: so many a day
  virtual Level_type counter() const = 0;             // whose levels ask for a rating
  virtual const char* reason() const = 0;
  virtual void ClickNext() = 0;

 private:
  void showOffer(bool available);
  void ClickX2Coin();
  int currentCoin = 0;
  bool isActive = false;             // not yet: a tap may still be meant for the battle
  std::shared_ptr<bool> extraTaken;  // of this showing
};

class UIEndBossFight : public RunResult {
 public:
  void Show() override;

 protected:
  Level_type counter() const override { return Level_type::Normal; }
  const char* reason() const override { return "win_boss_fight"; }
  void ClickNext() override;
};

class UIEndSurvival : public RunResult {
 public:
  void Show() override;

 protected:
  bool countsFilms() const override { return true; }
  Level_type counter() const override { return Level_type::Common; }
  const char* reason() const override { return "win_survival"; }
  void ClickNext() override;
};

class UIEndMazeOfDeath : public UIBase {
 public:
  Ref<Label> caption, about;
  Ref<RewardListUI> listReward;
  Ref<Object> tank;        // the winner
  Ref<SkeletonView> boss;  // or the one that was too strong
  Ref<Button> next, home, upgrade;

  void SetReward(bool won, const DataMazeOfDeath& stage);
  void SetUp() override;
  void Hide(bool hasShowOutAnim = false) override;
  void Back() override;
};
