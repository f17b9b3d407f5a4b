// Today's bosses, how often each may still be fought, and what the experience from these fights has earned.
#pragma once
#include "ui/ui_base.h"

class Image;
class Label;
class Leaderboard;
class RecycleList;
class SkeletonView;
class Tabs;

class BossMapUI : public UIBase {
 public:
  Ref<SkeletonView> boss;
  Ref<Label> bossName, attempts, reset, level, exp;
  Ref<Image> expFill;
  Ref<Button> btnLeft, btnRight, btnAttack;
  Ref<RecycleList> rewardList;
  Ref<Tabs> tabs;  // rewards, ranking
  Ref<Leaderboard> board;

  static int MaxKillInDay();

  void SetUp() override;
  void Show() override;
  void RefreshUI() override;
  void onFrame(float) override;

 private:
  double lastTimeRefresh = -1;  // of the ranking
  void LoadBossData();
  void PlayBossMode();
  void showTab(int tab);
  void tier(Object& cell, int index);
};
