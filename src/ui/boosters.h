/*
 * Declares the slots and their popup: a strip fills its slots each time it is enabled, and a slot
 * with no booster held opens the popup and gives it a callback to run on closing.
 */
#pragma once
#include "data/gift_data.h"
#include "ui/ui_base.h"

class Image;
class Label;

class BoosterObjectUI : public Component {  // a slot
 public:
  Ref<Image> boosterImage;
  Ref<Object> chooseBoosterImage, icBuyBooster;  // marks: it comes along; there is none
  Ref<Label> boosterText;
  Ref<Button> btnBooster;

  void SetUpBoosterUI(RewardType type);
  void onStart() override;

 private:
  void onChooseBooster();
  RewardType kind = RewardType::NONE;
};

class BoosterCtrlUI : public Component {
 public:
  std::vector<Ref<BoosterObjectUI>> boosters;  // in the order of Tables/boosters

  void SetUpBooster();
  void onEnable() override { SetUpBooster(); }
};

class BuyBoosterPopup : public UIBase {
 public:
  Ref<Image> item;
  Ref<Label> amount, about, priceText;
  Ref<Button> getAdsButton, buyButton;

  void Initialized(RewardType type, std::function<void()> onHide);
  void SetUp() override;
  void Hide(bool hasShowOutAnim = false) override;

 private:
  void BuyItemClick();
  void give();
  GiftData offer;
  int priceItem = 0;  // gems
  // Set by Initialized and emptied by Hide, so each opening needs its own.
  std::function<void()> hideCallback;
};
