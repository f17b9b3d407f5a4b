/*
 * Reads the clock, splits times into local dates, writes money and describes the device.
 */
#include "sdk/sdk_util.h"

#include <ctime>

#include "engine/core/time.h"
#include "engine/outside/device.h"
#include "engine/ui/canvas.h"

int64_t SdkUtil::CurrentTimeMilis() { return clocks().utc; }

SdkUtil::Day SdkUtil::localDay(int64_t milliseconds) {
  time_t seconds = milliseconds / 1000;
  std::tm local{};
  localtime_r(&seconds, &local);
  // tm counts years from 1900, and months and days of the year from 0.
  return {local.tm_year + 1900, local.tm_mon + 1, local.tm_mday, local.tm_yday + 1};
}
int SdkUtil::getAndroidBuildVersion() { return 34; }
bool SdkUtil::isDevicesStrong() { return device::memoryMB() >= 4000; }
bool SdkUtil::isiPad() { return tabletShape(); }

std::string SdkUtil::converMoney(int64_t value) {
  std::string text = std::to_string(value);
  // Works from the right: 1234567 becomes 1234.567, then 1.234.567. Starting after the sign keeps
  // -123 from becoming -.123.
  for (int at = int(text.size()) - 3, first = value < 0 ? 1 : 0; at > first; at -= 3) text.insert(text.begin() + at, '.');
  return text;
}
