/*
 * Compares both clocks and sets the flag before logging, so later calls return at once.
 */
#include "server/time_check.h"

#include <cstdlib>

#include "engine/core/time.h"
#include "sdk/fir_helper.h"

void timeCheck::CheckTimeSync() {
  if (isFakeTime || loginServerTime == -1 || std::abs(loginServerTime - loginClientTime) <= kHour) return;
  isFakeTime = true;
  FIRhelper::logEvent("user_fake_time");
}
