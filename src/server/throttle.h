// How often the server is asked for the same thing. A feature keeps the time at which its last record came, and asks here before it sends:
//   inline const Saved<int64_t> lastTimeGetMail{"last_time_get_mail", 0};
//   if (isThrottled(lastTimeGetMail, kHour)) return;
// Only a record that came moves that time: after a failure one may ask again at once.
#pragma once
#include "engine/core/time.h"

// In milliseconds, by the device's clock. A time to come was stored while that clock was wrong.
inline bool isThrottled(int64_t last, int64_t interval) { return last <= clocks().utc && clocks().utc <= last + interval; }
