#include "sdk/sdk_util.h"

#include <chrono>
#include <ctime>

#include "base/saved.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/outside/device.h"
#include "engine/ui/canvas.h"
#include "sdk/game_helper.h"

int64_t SdkUtil::CurrentTimeMilis() { return clocks().utc; }

SdkUtil::Day SdkUtil::localDay(int64_t milliseconds) {
  time_t seconds = milliseconds / 1000;
  std::tm local{};
  localtime_r(&seconds, &local);
  return {local.tm_year + 1900, local.tm_mon + 1, local.tm_mday, local.tm_yday + 1};
}
int SdkUtil::SubDay(int64_t from, int64_t to) {
  auto count = [](int64_t time) {
    Day d = localDay(time > 1'000'000'000'000 ? time : time * 1000);
    return std::chrono::sys_days(std::chrono::year(d.year) / d.month / d.day).time_since_epoch().count();
  };
  return int(count(from) - count(to));
}

int SdkUtil::getAndroidBuildVersion() { return 34; }
bool SdkUtil::isDevicesStrong() { return device::memoryMB() >= 4000; }
bool SdkUtil::isiPad() { return tabletShape(); }

std::string SdkUtil::converMoney(int64_t value) {
  std::string text = std::to_string(value);
  for (int at = int(text.size()) - 3, first = value < 0 ? 1 : 0; at > first; at -= 3) text.insert(text.begin() + at, '.');
  return text;
}
std::string SdkUtil::converMoneyK(int value) { return converMoney(value >= 1000 ? value / 1000 : value); }
std::string SdkUtil::convertMoneyToString(int64_t value) {
  if (value < 10'000) return std::to_string(value);
  if (value < 1'000'000) return std::to_string(value / 1'000) + "K";
  if (value < 1'000'000'000) return std::to_string(value / 1'000'000) + "M";
  return std::to_string(value / 1'000'000'000) + "B";
}
std::string SdkUtil::int2TimeString(int seconds) {
  char text[32];
  std::snprintf(text, sizeof text, "%d:%02d:%02d", seconds / 3600, seconds / 60 % 60, seconds % 60);
  return text;
}
std::string SdkUtil::genPlayerName() {
  std::string known = saved::read("mem_name_player", std::string());
  if (!known.empty()) return known;
  std::string name = "Player_";
  for (int i = 0; i < 2; ++i) name += char('a' + playRandom().range(0, 26));
  return name + std::to_string(GameHelper::CurrentTimeMilisReal() / 1000 % 10'000);
}
