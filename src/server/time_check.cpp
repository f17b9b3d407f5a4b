#include "server/time_check.h"

#include <cstdlib>

#include "sdk/fir_helper.h"

void timeCheck::CheckTimeSync() {
  constexpr int64_t kHour = 3600000;
  if (isFakeTime || loginServerTime == -1 || std::abs(loginServerTime - loginClientTime) <= kHour) return;
  isFakeTime = true;
  FIRhelper::logEvent("user_fake_time");
}
