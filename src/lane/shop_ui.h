// What the points of raids and lane battles buy: six things a day.
#pragma once
#include "ui/ui_base.h"

class CopyList;
class Counter;
class Label;
struct DataItemShopCM;

class UIShopCommander : public UIBase {
 public:
  Ref<Button> btnGetMore;  // for gems everything can be bought once more
  Ref<Label> txtGetMore, txtResetTime, txtCountResetShop;
  Ref<CopyList> scrollItemShopCM;
  Ref<Counter> points;

  void SetUp() override;
  void Show() override;
  void RefreshUI() override;
  void onFrame(float) override;

 private:
  void onClickResetShop();
  void OnBuyItem(const DataItemShopCM& item);
};
