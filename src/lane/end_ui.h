// Closes a lane battle: what it did to the player's rating, how many he won or lost in a row, and the points of a win. From here he plays
// another one, watches this one, or goes home.
#pragma once
#include "ui/ui_base.h"

class CopyList;
class Image;
class Label;
class SkeletonView;
struct DataTankInfor;

// What a match changes; it counts once.
struct LaneOutcome {
  bool isWin = false;
  int eloBefore = 0, eloChange = 0, streak = 0, bonus = 0;
};
LaneOutcome settleMatch(bool isWin, int eloEnemy);
std::optional<LaneOutcome> settleLast();  // the match that was begun last, unless it has counted

const char* lessonOf(const std::vector<DataTankInfor>& own, const std::vector<DataTankInfor>& others);  // of a defeat, as a text's key

class UIEndModeCommander : public UIBase {
 public:
  Ref<Label> txtTitle, notiLose, txtEloCM, txtResultValue, txtStreak, txtBonusValue;
  Ref<Image> ribbon, rays;
  Ref<Object> holdBonus, fxWin, proud;  // the last is the player's tank after a win
  Ref<SkeletonView> wreck;              // and this after a defeat
  Ref<Button> homeBtn, upgradeBtn, watchBtn, nextBtn;

  void SetUp() override;
  void Show() override;
  void Hide(bool hasShowOutAnim = false) override;
  void Back() override;

 private:
  void show(const LaneOutcome& outcome);
  void leave(UIName to);
};
