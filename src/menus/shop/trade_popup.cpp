/*
 * Lets the player choose how many units of an offer to take, then settles the exchange through a
 * purse supplied by the opener. The buttons, the typed number and Initialized all go through
 * choose(), which bounds the number and redraws everything that depends on it. A purchase checks
 * the purse once more, spends, grants the gifts, tells the opener and closes.
 */
#include "menus/shop/trade_popup.h"

#include <charconv>

#include "data/data_manager.h"
#include "data/event_tasks.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/input_field.h"
#include "engine/ui/label.h"
#include "ui/reward_list.h"

COMPONENT(TradeItemPopup, UIBase, rewardListUI, priceText, buyIcon, textInput, buyButton, addTradeItem, addAllTradeItem, removeTradeItem,
          removeAllTradeItem)

void TradeItemPopup::SetUp() {
  UIBase::SetUp();
  buyButton->click.listen(*this, [this] { BuyItemClick(); });
  addTradeItem->click.listen(*this, [this] { choose(chosen + 1); });
  addAllTradeItem->click.listen(*this, [this] { choose(most()); });
  removeTradeItem->click.listen(*this, [this] { choose(chosen - 1); });
  removeAllTradeItem->click.listen(*this, [this] { choose(1); });
  textInput->ended.listen(*this, [this](const std::string& typed) {
    // Text such as "12x" yields 12 but stops before the end, so it is refused like an empty field.
    // choose(chosen) then puts the old number back.
    int wanted = chosen;
    auto [end, error] = std::from_chars(typed.data(), typed.data() + typed.size(), wanted);
    choose(error == std::errc() && end == typed.data() + typed.size() ? wanted : chosen);
  });
}
// Must come before any choice: most() calls the purse, and an empty std::function throws.
void TradeItemPopup::Initialized(const ItemBuy& item, int claimable, Purse from, std::function<void(int)> onBought) {
  currentItem = item;
  maxAmount = claimable;
  purse = std::move(from);
  hideCallback = std::move(onBought);
  choose(1);
}
// So many can be paid and are still to be had.
int TradeItemPopup::most() const {
  // With 70 in the purse, a price of 20 and 5 left, this makes 3. A price of 0 allows none and is
  // never divided by.
  int affordable = currentItem.price > 0 ? purse.amount() / currentItem.price : 0;
  return std::max(0, std::min(affordable, maxAmount));
}

void TradeItemPopup::choose(int amount) {
  // The lower bound drops to 0 when nothing can be had; std::clamp needs it no higher than the
  // upper one.
  chosen = std::clamp(amount, std::min(1, most()), most());
  Gifts pack = currentItem.allGift;
  for (GiftData& gift : pack) gift.amount *= std::max(1, chosen);
  rewardListUI->Initialized(pack, false);
  priceText->text = std::to_string(currentItem.price * std::max(1, chosen));
  buyIcon->picture = currentItem.priceIcon;
  textInput->set(std::to_string(chosen));
  for (Ref<Button> more : {addTradeItem, addAllTradeItem}) more->interactable = chosen < most();
  for (Ref<Button> less : {removeTradeItem, removeAllTradeItem}) less->interactable = chosen > 1;
  buyButton->interactable = chosen > 0;
}
void TradeItemPopup::BuyItemClick() {
  int taken = chosen, cost = currentItem.price * taken;
  if (taken <= 0 || purse.amount() < cost) return;
  // Cleared before the calls that follow, so a second click finds nothing to buy.
  chosen = 0;  // it is done
  purse.spend(cost);
  onEventTask(ETaskName::EXCHANGE_REWARD_EVENT, taken);
  Gifts pack = currentItem.allGift;
  for (GiftData& gift : pack) gift.amount *= taken;
  DataManager::ReceiveGift(true, false, "event_gift_exchange", {}, pack);
  if (auto told = std::exchange(hideCallback, nullptr)) told(taken);
  Hide();
}
