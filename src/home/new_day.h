// What a new day brings: daily counters, quests and bosses begin again, and with them now and then a week or a month. It begins wherever
// the player is, but not in a battle: what that began with holds until it is over.
#pragma once
#include "engine/core/event.h"

namespace newDay {
// Looks whether midnight has passed, as each frame does, and is true when it had. While no clock counts nothing happens.
bool begin();

// For the features that keep something by the day, in their places within the order.
inline Event<> onGuild, onFirstLoginInDay, onCommanderShop;
inline Event<> begun;  // all of it

inline bool giftOpens = false;  // today's, by itself, as soon as home is free
}  // namespace newDay
