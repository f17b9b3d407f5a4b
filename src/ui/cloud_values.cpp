// What the player's record carries of purchases that are made once, of a battle's chest that waits to be claimed, and of what was shown as
// new.
#include "base/cloud_save.h"
#include "ui/store.h"

static const CloudKeys keys{"first_buy_*", "new_tank", "open_chest_gifts", "home_level", "tabs_level", "unlock_told"};
static const CloudList gemPacks{"listStateFirstPurchaseGem", 14, [] { return size_t(5); },
                                [](size_t i) { return Store::firstBuy("gem_" + std::to_string(i + 1)); }};
