// Today's bosses, how often each may still be fought, and what the experience from these fights has earned.
#pragma once
#include "ui/ui_base.h"

class Image;
class Label;
class RecycleList;
class SkeletonView;

class BossMapUI : public UIBase {
 public:
  Ref<SkeletonView> boss;
  Ref<Label> bossName, attempts, reset, level, exp;
  Ref<Image> expFill;
  Ref<Button> btnLeft, btnRight, btnAttack;
  Ref<RecycleList> rewardList;

  static int MaxKillInDay();

  void SetUp() override;
  void Show() override;
  void RefreshUI() override;
  void onFrame(float) override;

 private:
  void LoadBossData();
  void PlayBossMode();
  void tier(Object& cell, int index);
};
