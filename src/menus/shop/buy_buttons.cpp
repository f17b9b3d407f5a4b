// What the shop sells, each a card that looks after itself: packs of gems, gold for gems, items for gems, and gold for a film.
#include "data/data_manager.h"
#include "data/formulas.h"
#include "data/gift_data.h"
#include "data/name_ctrl.h"
#include "engine/core/random.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "sdk/fir_helper.h"
#include "sound/audio_manager.h"
#include "ui/store.h"
#include "ui/text_mutil.h"
#include "ui/ui_manager.h"
#include "ui/watch_film.h"

static void ring() { audio().PlaySFX(audio().upgradeTank); }
// Checks and takes the gems in one step. On false nothing was taken and the toast has been shown,
// so a caller must return before it gives anything.
static bool pay(int gems, const char* where) {
  if (DataManager::GetGem() < gems) {
    UIManager::Instance()->ShowToast("not_enough_gems");
    return false;
  }
  DataManager::AddGem(-gems, 0, where, true);
  return true;
}

// The base wires the click and draws the card once at start; a subclass says what buying does and
// what the labels read. Subclasses that redraw in onEnable test amount first where the labels may
// not be set yet.
class ShopCard : public Component {
 public:
  Ref<Button> buyButton;
  Ref<Label> amount, priceText;

  void onStart() override {
    buyButton->click.listen(*this, [this] { buy(); });
    show();
  }

 protected:
  virtual void buy() = 0;
  virtual void show() = 0;
};

// Costs real money: see Store. The first time it brings twice as much.
class InappButton final : public ShopCard {
 public:
  std::string pack;
  int giftAmount = 0, resType = 1;  // 0 gold, 1 gems
  bool isX2IfFirst = true;
  float vip = 0;  // points
  Ref<Object> firstObject, soldOut;
  Ref<Label> firstAmount;

  void onEnable() override {
    if (!Store::canBuy(pack)) object->toFront();  // behind all that can still be had
    if (amount) show();
  }

 private:
  // With giftAmount 500 this gives 1000 while the pack can be bought and isX2IfFirst is set,
  // otherwise 500.
  int worth() const { return giftAmount * (isX2IfFirst && Store::canBuy(pack) ? 2 : 1); }
  void show() override {
    bool open = Store::canBuy(pack);
    firstObject->setActive(open && isX2IfFirst);
    // The bonus is shown apart from the base amount: "+500" beside "500" adds up to the 1000 of
    // worth().
    firstAmount->text = "+" + std::to_string(giftAmount);
    amount->text = std::to_string(giftAmount);
    buyButton->object->setActive(open);
    soldOut->setActive(!open);
  }
  void buy() override {
    // Worked out before the purchase, because canBuy may answer differently once it has gone
    // through, and worth() would then lose the doubling.
    int value = worth();
    // The amount, type and points are copied, so a finished purchase is credited even if the card
    // is gone by then. Only the redraw needs the card, hence the test of self.
    Store::buy(pack, [self = Ref<InappButton>(this), value, type = resType, points = vip] {
      type == 1 ? DataManager::AddGem(value, 0, "inapp", true) : DataManager::AddCoin(value, 0, "inapp", true);
      DataManager::AddPointVip(points);
      ring();
      if (self) self->show();
    });
  }
};

class BuyGoldButton final : public ShopCard {
 public:
  int giftAmount = 0, price = 0;  // gold on the first level, gems

  void onEnable() override {
    if (amount) show();
  }

 private:
  // Asked anew by both show() and buy(), so the gold follows the formula at that moment; onEnable
  // redraws the label for the same reason.
  int worth() const { return formulas::goldOfLevel(giftAmount); }
  void show() override {
    priceText->text = std::to_string(price);
    amount->text = std::to_string(worth());
  }
  void buy() override {
    if (!pay(price, "buy_gold")) return;
    DataManager::AddCoin(worth(), 0, "buy_gold", true);
    ring();
    FIRhelper::logEvent("buy_gold");
  }
};

class BuyItemButton final : public ShopCard {
 public:
  int price = 0;  // gems
  Gifts allGift;
  Ref<Image> icon;

 private:
  void show() override {
    priceText->text = std::to_string(price);
    // Only the first gift is named and pictured, while buy() hands over the whole list. The list
    // must not be empty.
    amount->text = allGift.at(0).Name() + " x" + std::to_string(allGift[0].amount);
    icon->picture = allGift[0].Icon();
  }
  void buy() override {
    if (!pay(price, NameCtrl::BuyBooster)) return;
    DataManager::ReceiveGift(true, false, NameCtrl::BuyBooster, {}, allGift);
    ring();
  }
};

class AdRandomRewardButton final : public ShopCard {
 public:
  int resType = 0;

  void onEnable() override { show(); }

 private:
  static int low() { return formulas::goldOfLevel(800); }
  static int good() { return formulas::goldOfLevel(960); }
  static int high() { return formulas::goldOfLevel(1280); }
  void show() override { amount->text = std::to_string(low()) + " - " + std::to_string(high()); }
  void buy() override {
    FIRhelper::logEvent("click_ads_random_gold");
    // Nothing of the card but its resType is captured, so the reward doesn't depend on the card
    // still being there.
    watchFilm("shop", [type = resType] {
      constexpr int kEach = 10;  // each tenth is a good one
      // The count is read before it goes up: at 0, 10 and 20 the draw starts from good(), at 1 to
      // 9 from low(). The very first film is thus a good one.
      int value = playRandom().range(DataManager::CountFreeGold % kEach == 0 ? good() : low(), high() + 1);
      DataManager::CountFreeGold += 1;
      type == 1 ? DataManager::AddGem(value, 0, "click_ads_shop", true) : DataManager::AddCoin(value, 0, "click_ads_shop", true);
      ring();
    });
  }
};

COMPONENT(InappButton, Component, buyButton, amount, priceText, pack, giftAmount, resType, isX2IfFirst, vip, firstObject, soldOut,
          firstAmount)
COMPONENT(BuyGoldButton, Component, buyButton, amount, priceText, giftAmount, price)
COMPONENT(BuyItemButton, Component, buyButton, amount, priceText, price, allGift, icon)
COMPONENT(AdRandomRewardButton, Component, buyButton, amount, priceText, resType)
