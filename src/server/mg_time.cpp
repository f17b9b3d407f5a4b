/*
 * Keeps the time by the network and answers whether a new day or week has begun. RequestTimeOnline
 * fetches a time, onRequestOK stores it with the moment it came, and GetCurrentUtcTime counts on
 * from there. The first time that arrives sets statusOnline, on which the day and week checks
 * depend. Other code reaches the clock through the serverClock hooks.
 */
#include "server/mg_time.h"

#include "base/data_changed.h"
#include "data/config_stats.h"
#include "data/server_clock.h"
#include "engine/core/time.h"
#include "engine/outside/device.h"
#include "sdk/fir_helper.h"
#include "server/single_ton_api.h"
#include "server/standin/standin.h"
#include "server/time_check.h"

COMPONENT(MGTime, T_Singleton<MGTime>)

[[maybe_unused]] static const bool clockHooks = [] {
  serverClock::online = [] { return MGTime::Instance() && MGTime::Instance()->statusOnline; };
  serverClock::now = [] { return MGTime::Instance() ? MGTime::Instance()->GetCurrentUtcTime() : clocks().utc; };
  return true;
}();

namespace {
class APIGetTimeOnline : public SingleTonApi<APIGetTimeOnline, int64_t> {
 public:
  void Request(int timeout, CallBack done) { GetRequest("/api/tank/getservertime", {}, timeout, std::move(done)); }
};
const ServerAnswer answer{"/api/tank/getservertime", [](const ServerQuestion&) { return std::to_string(clocks().utc); }};
}  // namespace

void MGTime::onCreate() {
  T_Singleton::onCreate();
  // Without network time the device's clock counts, and the status is online from the start.
  byNetwork = ConfigStats::cfUseTimeOnline;
  statusOnline = !byNetwork;
}
void MGTime::onStart() {
  if (!byNetwork) return onFirstTime();
  // The Ref is checked because the answer may come after this object is gone. A first failure is
  // followed by one more try at once.
  RequestTimeOnline([self = Ref<MGTime>(this)] {
    FIRhelper::logEvent("rq_time_server");
    if (self && !self->statusOnline) self->RequestTimeOnline([] { FIRhelper::logEvent("rq_time_server_err"); });
  });
  run(keepAsking());
}
Routine MGTime::keepAsking() {
  for (;;) {
    // Chosen anew each round: 11 seconds until a time has come, 61 from then on.
    co_await realSeconds(statusOnline ? 61 : 11);
    RequestTimeOnline({});
  }
}

bool MGTime::isConnected() const { return statusOnline && device::networkReachable(); }
int64_t MGTime::GetCurrentUtcTimeLocal() const { return clocks().utc; }
// With timestamp 1000000, taken at 50 s, the result at 52.5 s is 1002500.
int64_t MGTime::GetCurrentUtcTime() const { return timestamp == 0 ? clocks().utc : timestamp + int64_t((realTime() - cameAt) * 1000); }
// A web page tells the time by the date of its answer. Once that failed, the game's own server is asked.
void MGTime::RequestTimeOnline(std::function<void()> onDone) {
  constexpr int kLongest = 5;
  constexpr int64_t kYear2200 = 7'258'118'400'000;  // what lies beyond is no date, and would overflow
  auto end = [self = Ref<MGTime>(this), onDone](int64_t time) {
    // Zero or less stands for a failed request and leaves the clock as it was.
    if (self && time > 0 && time < kYear2200) self->onRequestOK(time);
    if (onDone) onDone();
  };
  if (pageFailed)
    return APIGetTimeOnline::Instance().Request(kLongest, [end](const std::optional<int64_t>& time) { end(time.value_or(0)); });
  ApiManager::getTimeOnline(
      [self = Ref<MGTime>(this), end](bool success, int64_t time) {
        // Being offline doesn't count against the page. This request still ends without a time;
        // the next one goes to the game's server.
        if (self && !success && device::networkReachable()) self->pageFailed = true;
        end(success ? time : 0);
      },
      kLongest);
}
void MGTime::onRequestOK(int64_t time) {
  timeCheck::loginServerTime = time;
  timeCheck::loginClientTime = clocks().utc;
  if (!byNetwork) return;  // the device's clock counts, whatever came
  timestamp = time;
  cameAt = realTime();
  // Later answers only correct the clock; what follows runs once, at the first.
  if (std::exchange(statusOnline, true)) return;
  onFirstTime();
  dataChanged();
}

bool MGTime::IsNewDay(int64_t stored) const {
  int64_t now = GetCurrentUtcTime();
  // Compares whole UTC days, so a minute across midnight is enough. While offline no day is new.
  return statusOnline && (stored / kDay < now / kDay || serverClock::isAhead(stored, now));
}
bool MGTime::IsNewWeek(int64_t stored) const {
  // Day 0 gives -3, the Monday before it; day 3, a Sunday, gives -3 too, and day 4 gives 4.
  auto monday = [](int64_t time) { return time / kDay - (time / kDay + 3) % 7; };  // the first day of 1970 was a Thursday
  int64_t now = GetCurrentUtcTime();
  return statusOnline && (monday(now) - monday(stored) >= 7 || serverClock::isAhead(stored, now));
}
