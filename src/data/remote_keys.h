// The game's own keys of remote configuration. Each fetched value goes into its setting, where it counts from the next read on and in
// later launches too. Managers that keep something made from a setting listen here; one that doesn't exist yet reads it when it starts.
#pragma once
#include "engine/core/event.h"

namespace remoteKeys {
void parse();                          // runs by itself after each fetch
inline Event<> onPromoData;            // timed offers are new
inline Event<> onTimespanUpdateEvent;  // the list of events is fetched at another pace: do it now
}  // namespace remoteKeys
