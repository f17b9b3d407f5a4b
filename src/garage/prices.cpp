/*
 * Works out what an upgrade costs and takes the payment. Price::take checks the purse, and either
 * subtracts the whole amount or leaves it untouched and lets tellMissing say how much is lacking.
 * tellCost gives a button the look of its currency.
 */
#include "garage/prices.h"

#include "data/data_manager.h"
#include "data/formulas.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "ui/bars.h"
#include "ui/store.h"
#include "ui/toast.h"
#include "ui/ui_manager.h"

static int owned(bool gems) { return gems ? DataManager::GetGem() : DataManager::GetGold(); }
bool Price::affordable() const { return owned(gems) >= amount; }
static void tellMissing(const Price& price) {
  UIToast& asks = *UIManager::Instance()->uiToast;
  std::string text = price.gems ? "gems_missing_x" : "gold_missing_x", amount = std::to_string(price.amount - owned(price.gems));
  UIToast::Action close = [&asks] { asks.HidePopupNoti(); };
  // While isOpen says no to the shop there is nowhere to send the player, so the notice gets just
  // the closing action.
  if (!UIManager::Instance()->controllerUI->isOpen(UIName::SHOP)) return asks.ShowPopNoti(text, amount, nullptr, close, "", "ok");
  auto shop = [&asks] {
    asks.HidePopupNoti();
    openShop(1);
  };
  asks.ShowPopNoti(text, amount, close, shop, "ok", "Shop");
}
bool Price::take(const std::string& where) const {
  if (!affordable()) {
    tellMissing(*this);
    return false;
  }
  gems ? DataManager::AddGem(-amount, 0, where, true) : DataManager::AddCoin(-amount, 0, where, true);
  return true;
}

// Levels 4, 9 and 14 match, so the steps to 5, 10 and 15 cost gems.
static bool costsGems(int level) { return level % 5 == 4; }
Price upgradePrice(const Tank& tank, int level) {
  // The gem formula takes the level reached, the gold formula the level left: 5 for the step from
  // 4, but 3 for the step from 3.
  if (costsGems(level)) return {true, formulas::GetTankUpgradeGem(level + 1, tank.rality)};
  return {false, formulas::GetTankUpgradeGold(level, tank.rality)};
}
Price upgradePrice(const Drone& drone, int level) {
  if (costsGems(level)) return {true, formulas::GetDroneUpgradeGem(level + 1, drone.rality)};
  return {false, formulas::GetDroneUpgradeGold(level, drone.rality)};
}

void tellCost(Button& button, const std::string& icon) {
  bool gems = icon == "Icons/gem", film = icon == "Icons/film";
  button.get<Image>()->picture = Picture::named(gems ? "UI/button-cyan" : film ? "UI/button-violet" : "UI/button-orange");
  Object& sign = *button.object->child("Icon");
  sign.setActive(gems || film);
  sign.get<Image>()->picture = Picture::named(icon);
}
