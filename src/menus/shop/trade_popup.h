// How many of something the player takes, for a currency of its own. Whoever opens it knows that currency.
#pragma once
#include "data/gift_data.h"
#include "engine/draw/picture.h"
#include "ui/ui_base.h"

class Image;
class InputField;
class Label;
class RewardListUI;

struct ItemBuy {
  int price = 0;  // of one
  Picture priceIcon;
  Gifts allGift;  // what one brings
};

class TradeItemPopup : public UIBase {
 public:
  Ref<RewardListUI> rewardListUI;
  Ref<Label> priceText;
  Ref<Image> buyIcon;
  Ref<InputField> textInput;
  Ref<Button> buyButton, addTradeItem, addAllTradeItem, removeTradeItem, removeAllTradeItem;

  struct Purse {
    std::function<int()> amount;
    std::function<void(int)> spend;
  };
  void Initialized(const ItemBuy& item, int claimable, Purse purse, std::function<void(int)> onBought);
  int tradeAmount() const { return chosen; }
  void SetUp() override;

 private:
  int most() const;
  void choose(int amount);
  void BuyItemClick();

  ItemBuy currentItem;
  Purse purse;
  std::function<void(int)> hideCallback;
  int maxAmount = 0, chosen = 1;
};
