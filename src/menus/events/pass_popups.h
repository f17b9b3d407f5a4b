// What lies over the tank pass: its tasks, its premium row, and levels for sale.
#pragma once
#include "engine/core/event.h"
#include "engine/core/object.h"

class Button;
class CopyList;
struct EventData;
class Label;
class PassProgress;
class RecycleList;
class RewardListUI;
struct ShownQuest;

class UIPopupTaskBattlePass : public Component {
 public:
  Ref<RecycleList> holdQuest;
  Ref<PassProgress> progress;
  Ref<Label> how;
  Event<> changed;

  void Show();
  void onStart() override;

 private:
  void Refresh();
  ShownQuest shown(const EventData& pass, size_t task, int step);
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
