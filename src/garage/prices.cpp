#include "garage/prices.h"

#include "data/data_manager.h"
#include "ui/ui_manager.h"

bool Price::affordable() const { return (gems ? DataManager::GetGem() : DataManager::GetGold()) >= amount; }
bool Price::take(const std::string& where) const {
  if (!affordable()) {
    UIManager& screens = *UIManager::Instance();
    if (UIManager::IsBuilt(UIName::SHOP)) screens.ShowUI(UIName::SHOP, 0);
    screens.ShowToast(gems ? "not_enough_gems" : "not_enough_gold");
    return false;
  }
  gems ? DataManager::AddGem(-amount, 0, where, true) : DataManager::AddCoin(-amount, 0, where, true);
  return true;
}
