// What a store would sell for real money. None is connected to this game, so each pack is a gift, once: its words are the texts
// `offer_free` and `take`. Where a store is connected, the price takes their place, and remote configuration says so.
#pragma once
#include "base/saved.h"

struct Store {
  inline static const Saved<bool> connected{"cf_store_connected", false, remote};     // then there are prices to choose among
  inline static const Saved<bool> everBought{"is_ever_bought_pack", false, travels};  // anything, timed offers too
  inline static const SavedEach<int> firstBuy{"first_buy_*", 1, travels};             // by pack: 0 once it was bought
  static bool canBuy(const std::string& pack) { return firstBuy(pack) != 0; }
  static void buy(const std::string& pack, std::function<void()> give);  // after the player has agreed
};

void openShop(int tab);  // 0 offers, 1 gold and gems, 2 chests and cards, 3 boosters
int takeShopTab();       // for the shop: the tab that was asked for last; 1 when nobody did
