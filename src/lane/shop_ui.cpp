/*
 * Shows what can be bought for points, and sells it. RefreshUI draws everything from the counts
 * that DataMG_ModeCommander holds, and both buying and resetting change those counts first and
 * then call it, so the window keeps no state of its own about the goods. Only the time left until
 * the reset is written each frame.
 */
#include "lane/shop_ui.h"

#include "data/data_manager.h"
#include "data/server_clock.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/kit.h"
#include "engine/ui/label.h"
#include "engine/ui/lists.h"
#include "lane/commander.h"
#include "ui/text_mutil.h"
#include "ui/toast.h"
#include "ui/ui_manager.h"

COMPONENT(UIShopCommander, UIBase, btnGetMore, txtGetMore, txtResetTime, txtCountResetShop, scrollItemShopCM, points)

using Shop = DataMG_ModeCommander;
static int pointsHeld() { return GameRes::getRes(RewardType::POINT_PVP); }
static int bought(const DataItemShopCM& item) { return Shop::Consumption(item.id); }
// 2 used of 5 gives "3/5"; more used than allowed gives 0 and not a negative number.
static std::string leftOf(int used, int all) { return std::to_string(std::max(0, all - used)) + "/" + std::to_string(all); }

void UIShopCommander::SetUp() {
  UIBase::SetUp();
  btnGetMore->click.listen(*this, [this] { onClickResetShop(); });
}
void UIShopCommander::Show() {
  UIBase::Show();
  points->set(pointsHeld(), true);
  RefreshUI();
}
void UIShopCommander::RefreshUI() {
  points->set(pointsHeld());
  txtGetMore->text = std::to_string(Shop::PriceResetShopItem());
  UIExtention::SetText(txtCountResetShop.get(), "remaining_x", {leftOf(Shop::CountResetShopItem, Shop::MaxResetShopItem())});
  btnGetMore->interactable = Shop::CountResetShopItem < Shop::MaxResetShopItem();
  const std::vector<DataItemShopCM>& items = Shop::GetDataItemInShop();
  scrollItemShopCM->show(int(items.size()), [&](Object& card, int i) {
    const DataItemShopCM& item = items[size_t(i)];
    bool open = bought(item) < item.resAmount;
    card.child("Icon")->get<Image>()->picture = item.item.Icon();
    card.child("Amount")->get<Label>()->text = std::to_string(item.given().amount);
    UIExtention::SetText(card.child("Left")->get<Label>(), "remaining_x", {leftOf(bought(item), item.resAmount)});
    Label& price = *card.child("Buy/Text")->get<Label>();
    price.text = std::to_string(item.price);
    price.color = Color::hex(pointsHeld() < item.price ? 0xff8a76 : 0xffffff);
    card.child("Buy")->get<Image>()->picture = Picture::named(open ? "UI/button-green" : "UI/button-grey");
    Button& buy = *card.child("Buy")->get<Button>();
    // RefreshUI runs after each purchase, and a card that still had its former listener would buy
    // twice at one tap.
    buy.click.clear();
    // The item is captured as a copy, so the tap doesn't depend on the list that was drawn from.
    buy.click.listen(*this, [this, item] { OnBuyItem(item); });
  });
}

// Written down before it is given: a game that is killed in between loses one thing rather than giving it twice.
void UIShopCommander::OnBuyItem(const DataItemShopCM& item) {
  // A grey button still takes taps, so both conditions are tested here again. Too few points and a
  // sold-out item get the same message.
  if (pointsHeld() < item.price || bought(item) >= item.resAmount) return UIManager::Instance()->uiToast->GetNoti("not_resource");
  GameRes::AddRes(RewardType::POINT_PVP, -item.price, "item_pvp");
  Shop::Consumption(item.id) += 1;
  DataManager::ReceiveGift(true, false, "trade_item_pvp", {}, {item.given()});
  // Stays the last step: it clears the listener that holds the very item this method was given.
  RefreshUI();
}
void UIShopCommander::onClickResetShop() {
  // Read once, before the count goes up, so that the gems tested and the gems paid are the same
  // number.
  int price = Shop::PriceResetShopItem();
  if (Shop::CountResetShopItem >= Shop::MaxResetShopItem()) return;
  if (DataManager::GetGem() < price) return UIManager::Instance()->ShowToast("not_enough_gems");
  DataManager::AddGem(-price, 0, "reset_shop_pvp", true);
  Shop::CountResetShopItem += 1;
  Shop::ResetDataConsumption();
  RefreshUI();
}
void UIShopCommander::onFrame(float) { UIExtention::SetText(txtResetTime.get(), "reset_in_x", {serverClock::leftToday()}); }
