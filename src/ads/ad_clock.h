// The ads' clock: the device's, in local milliseconds. A time that lies ahead counts as long ago, for then the clock was set back.
#pragma once
#include <cstdint>

#include "sdk/game_helper.h"

namespace adClock {
inline int64_t now() { return GameHelper::CurrentTimeMilisReal(); }
inline int minutes() { return int(now() / 60'000); }
inline int64_t since(int64_t time) {
  int64_t passed = now() - time;
  return passed < 0 ? INT64_MAX : passed;
}
}  // namespace adClock
