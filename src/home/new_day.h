// What a new day brings: daily counters, quests and bosses begin again, and with them now and then a week or a month.
#pragma once
#include "engine/core/event.h"

namespace newDay {
// True when it was one. Without a clock that counts nothing happens, and the next call tries again.
bool begin();

// For the features that keep something by the day, in their places within the order.
inline Event<> onGuild, onFirstLoginInDay, onCommanderShop;
}  // namespace newDay
