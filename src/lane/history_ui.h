// The matches that were played lately: the player's own attacks, and those of others on him. Each can be watched again, and who attacked
// can be paid back.
#pragma once
#include "lane/match_record.h"
#include "ui/ui_base.h"

class Label;
class Image;
class Rect;
class RecycleList;
class RewardListUI;
class RewardScrollViewCM;
class Tabs;

class UIPopupHistoryCM : public UIBase {
 public:
  Ref<Tabs> tabs;  // his attacks, those of others
  Ref<RecycleList> historyScrollView;
  Ref<Object> none;

  void SetUp() override;
  void Show() override;  // what is new comes first

 private:
  const char* whyNoAttacks = "";  // a text; none until the server has answered
  void list(bool battleLog);
};

class PopupNotiBattleLog : public UIBase {  // greets who was attacked since he looked last
 public:
  Ref<Rect> frame;
  Ref<RecycleList> historyScrollView;

  void Show() override;
};

class PopupRewardCM : public UIBase {  // what the season's places bring
 public:
  Ref<Image> imgAva, imgFrame;
  Ref<Label> txtName, txtRankIndex;
  Ref<RewardListUI> mine;  // what his place would bring now
  Ref<RewardScrollViewCM> rewardScrollViewCM;

  void Show() override;
  void updateInfor(const std::string& ranking);
};
