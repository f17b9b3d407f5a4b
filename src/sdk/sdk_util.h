// The clock, dates, money as text, and what the device is like.
#pragma once
#include <cstdint>
#include <string>

namespace SdkUtil {
int64_t CurrentTimeMilis();  // the device's clock, UTC

bool isDevicesStrong();
int getAndroidBuildVersion();  // a desktop counts as a new device
bool isiPad();                 // a screen shaped like a tablet's

std::string converMoney(int64_t value);  // 1.234.567

struct Day {
  int year = 0, month = 0, day = 0, dayOfYear = 0;
  auto operator<=>(const Day&) const = default;
};
Day localDay(int64_t milliseconds);
}  // namespace SdkUtil
