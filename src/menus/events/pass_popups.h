// What lies over the tank pass: its tasks, its premium row, and levels for sale. And the bar of its level, here and there.
#pragma once
#include "engine/core/event.h"
#include "engine/core/object.h"

class Button;
class CopyList;
struct EventData;
class Image;
class Label;
class PassTask;
class RecycleList;
class RewardListUI;

class PassProgress : public Component {
 public:
  Ref<Label> level, points;
  Ref<Image> fill, icon;

  void show(const EventData& pass);

 private:
  int pass = 0, before = 0;  // what it shows
};

class UIPopupTaskBattlePass : public Component {
 public:
  Ref<RecycleList> holdQuest;
  Ref<PassProgress> progress;
  Event<> changed;

  void Show();
  void onStart() override;

 private:
  void row(PassTask& cell, int task, int step);
};

class UIPopupTankPassVip : public Component {
 public:
  Ref<RewardListUI> holdFirstGift, holdGiftVip;  // at once, and for levels that were reached
  Ref<Object> reached;
  Ref<Object> ojChristmas, ojTet;  // its dress while the winter event runs, and that of the new year
  Ref<Button> btnBuy;
  Event<> changed;

  void Show();
  void onStart() override;
};

class PopupPurchaseLevel : public Component {
 public:
  std::vector<Ref<Button>> btnChoosePurchase;  // one for each offer
  Ref<RewardListUI> rewardListUI;
  Ref<Button> btnBuy;
  Event<> changed;

  void Show();
  void onStart() override;

 private:
  void choose(int offer);
  int m_idx = -1;
};
