#include "server/mg_time.h"

#include <ctime>

#include "data/server_clock.h"
#include "engine/core/time.h"
#include "server/api_manager.h"

COMPONENT(MGTime, T_Singleton<MGTime>)

[[maybe_unused]] static const bool hung = [] {
  serverClock::online = [] { return MGTime::Instance() && MGTime::Instance()->statusOnline; };
  serverClock::now = [] { return MGTime::Instance() ? MGTime::Instance()->GetCurrentUtcTime() : clocks().utc; };
  return true;
}();

int64_t MGTime::GetCurrentUtcTime() const { return clocks().utc; }
int64_t MGTime::GetCurrentUtcTimeLocal() const { return clocks().utc; }
void MGTime::RequestTimeOnline(std::function<void()> onDone) {
  constexpr int kLongest = 5;
  ApiManager::getTimeOnline(
      [onDone](bool, int64_t) {  // the device's clock counts, whatever came
        if (onDone) onDone();
      },
      kLongest);
}

static constexpr int64_t kDay = 86'400'000;
static std::tm dateOf(int64_t milliseconds) {
  time_t seconds = milliseconds / 1000;
  std::tm date{};
  gmtime_r(&seconds, &date);
  return date;
}
bool MGTime::IsNewDay(int64_t stored) const {
  std::tm then = dateOf(stored), now = dateOf(GetCurrentUtcTime());
  bool later = then.tm_mday < now.tm_mday || then.tm_mon < now.tm_mon || then.tm_year < now.tm_year;
  return statusOnline && (later || serverClock::isAhead(stored, GetCurrentUtcTime()));
}
bool MGTime::IsNewWeek(int64_t stored) const {
  auto monday = [](int64_t time) { return time / kDay - (time / kDay + 3) % 7; };  // the first day of 1970 was a Thursday
  int64_t now = GetCurrentUtcTime();
  return statusOnline && (monday(now) - monday(stored) >= 7 || serverClock::isAhead(stored, now));
}
