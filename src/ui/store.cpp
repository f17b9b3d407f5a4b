/*
 * Gives each pack once as a gift, after the player agrees in a toast, and remembers which shop tab
 * to open.
 */
#include "ui/store.h"

#include "base/cloud_save.h"
#include "ui/toast.h"
#include "ui/ui_manager.h"

// i counts from 0, the packs from 1: gem_1 to gem_5.
static const CloudList gemPacks{"listStateFirstPurchaseGem", 14, [] { return size_t(5); },
                                [](size_t i) { return Store::firstBuy("gem_" + std::to_string(i + 1)); }};

void Store::buy(const std::string& pack, std::function<void()> give) {
  UIToast& asks = *UIManager::Instance()->uiToast;
  if (!canBuy(pack)) return UIManager::Instance()->ShowToast("store_once");
  asks.ShowPopNoti(
      "offer_free", "", [&asks] { asks.HidePopupNoti(); },
      [&asks, pack, give] {
        asks.HidePopupNoti();
        // Asked again, as the pack may have been taken while the question was open.
        if (!canBuy(pack)) return;
        firstBuy(pack) = 0;
        everBought = true;
        give();
      },
      "key_cancel", "take");
}

static int wanted = 1;
void openShop(int tab) {
  wanted = tab;
  UIManager::Instance()->Open(UIName::SHOP, 0);
}
int takeShopTab() { return std::exchange(wanted, 1); }
