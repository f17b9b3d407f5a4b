// The game's own keys of remote configuration. A saved value that is `remote` (base/saved.h) enters itself; each fetched value goes into
// its setting, where it counts from the next read on and in later launches too.
//   static const Saved<float> growth{"enemy_growth", 0.15f, remoteAs("cf_enemy_growth")};  // floats come in thousandths: 150
//   static const OnRemote changed{growth.key, [] { rebuild(); }};  // for what is made of it and kept
#pragma once
#include <functional>

#include "base/saved.h"

// Called after a fetch that changed the setting, when all its values are in place. Who doesn't exist yet reads it when he starts.
struct OnRemote {
  OnRemote(const std::string& settingsKey, std::function<void()> call);
};

namespace remoteKeys {
// Those whose keys are made at run time are entered by hand: enter("cf_boss_hp_rate_7", BossHpRate(7)).
// Runs by itself after each fetch: first for those that are strict. An empty text: there is none.
void take(const std::function<std::string(const std::string& key)>& text, bool strictOnes = false);
}  // namespace remoteKeys
