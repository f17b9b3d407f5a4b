// Clocks, dates, money and time as texts, and the shape of the screen.
#pragma once
#include <cstdint>
#include <string>

namespace SdkUtil {
int64_t CurrentTimeMilis();  // the device's clock, UTC

// Calendar days between two local dates, in Unix milliseconds; below 10^12 they are read as seconds.
int SubDay(int64_t from, int64_t to);

bool isDevicesStrong();
int getAndroidBuildVersion();  // a desktop counts as a new device
bool isiPad();                 // a screen shaped like a tablet's

std::string converMoney(int64_t value);           // 1.234.567
std::string converMoneyK(int value);              // the same in thousands from 1000 on
std::string convertMoneyToString(int64_t value);  // 9999, 10K, 12M, 3B
std::string int2TimeString(int seconds);          // 25:01:01
std::string genPlayerName();

struct Day {
  int year = 0, month = 0, day = 0, dayOfYear = 0;
  auto operator<=>(const Day&) const = default;
};
Day localDay(int64_t milliseconds);
}  // namespace SdkUtil
