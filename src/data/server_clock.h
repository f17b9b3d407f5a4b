// The time by which days, energy and free spins are counted. The server's clock hangs itself in here.
#pragma once
#include <functional>

#include "base/numbers.h"
#include "engine/core/time.h"
#include "sdk/sdk_util.h"

namespace serverClock {
inline std::function<bool()> online = [] { return false; };  // it holds a time that counts
inline std::function<int64_t()> now = [] { return SdkUtil::CurrentTimeMilis(); };
inline std::string leftToday() { return online() ? clockText(kDay - now() % kDay) : "----"; }

// Stored while the device's clock was wrong: it must not hold the player up until that day comes.
inline bool isAhead(int64_t stored, int64_t now) { return stored > now + kDay; }
}  // namespace serverClock
