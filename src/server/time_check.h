// Notices once when the device's clock is off by more than an hour.
#pragma once
#include <cstdint>

namespace timeCheck {
inline int64_t loginServerTime = -1, loginClientTime = 0;  // the same moment, by both clocks; -1: not known yet
inline bool isFakeTime = false;
void CheckTimeSync();
}  // namespace timeCheck
