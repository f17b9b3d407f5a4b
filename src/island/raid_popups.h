// Who attacked the player, how he stands among the others, and the chest that fills while he is away.
#pragma once
#include "ui/ui_base.h"

class Image;
class Label;
class RecycleList;
struct DataUser;

class UIAttackHistory : public UIBase {
 public:
  Ref<RecycleList> scrollAttack;
  Ref<Object> notHistory;

  void SetUp() override;
  void Show() override;

 private:
  void list();
  void row(Object& cell, const DataUser& attacker);
};

class UIRankingPvP : public UIBase {
 public:
  Ref<RecycleList> scrollRankPvP;
  Ref<Object> myRank, notRanking;

  void SetUp() override;
  void Show() override;

 private:
  void list();
};

void showHeap(Image& heap, int64_t elapsed);  // on the idle chest's picture: one sees from afar how full it is

class UiIdleChest : public UIBase {
 public:
  Ref<Label> txtGoldPerMinus, txtGemPerMinus, txtPointPerMinus, txtCurGold, txtCurGem, txtCurPoint, txtTime, txtBonus;
  Ref<Image> fillGold, fillGem, fillPoint, imgDecorChest;
  Ref<Button> btnClaim;

  void SetUp() override;
  void Show() override;
  void RefreshUI() override;
  void onFrame(float) override;
};
