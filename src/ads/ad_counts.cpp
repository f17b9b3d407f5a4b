/*
 * Keeps saved counts of ads and tells the analytics services of each one shown. beginDay refills
 * or lowers what the day has left, while logShown raises the counts that only grow and leaves the
 * day's alone. The points for frequent viewers come from those growing counts.
 */
#include "ads/ad_counts.h"

#include "ads/ad_clock.h"
#include "data/server_clock.h"
#include "engine/core/time.h"
#include "sdk/ads_config.h"
#include "sdk/fir_helper.h"
#include "sdk/reports.h"

static const Saved<int> dayOfCounts{"mem_ads_day_showGift", 0}, firstOpen{"mem_topen_game", -1}, countTotalShowAds{"mem_count_to_show", 0};

// How many more ads the day has. Days are the device's, and one to which its clock was set back brings no new ones; a configuration that
// came since may allow fewer.
void adCounts::beginDay(const ObjectAdsCf& config) {
  int today = int(clocks().utc / kDay);
  bool isNew = dayOfCounts < today;
  // After a clock set back from day 20000 to 19990 the stored day follows it without a refill, so
  // day 19991 brings new ads again instead of day 20001.
  if (isNew || serverClock::isAhead(dayOfCounts * kDay, clocks().utc)) dayOfCounts = today;
  auto refill = [&](const Saved<int>& left, int total) {
    // Within a day a total of 5 cuts 7 left to 5 but leaves 3 as they are; a higher total waits
    // for the next day.
    if (isNew || left > total) left = total;
  };
  refill(fullsLeft, config.fullTotalOfday);
  refill(giftsLeft, config.giftTotalOfday);
}
int64_t adCounts::sinceFirstOpen() {
  int64_t now = adClock::now(), began = int64_t(firstOpen) * 1000;
  // The start is kept in whole seconds, so the answer may be up to 999 ms too long. A start that
  // isn't in the past is replaced by now.
  if (firstOpen >= 0 && began < now) return now - began;
  firstOpen = int(now / 1000);
  return 0;
}

// Who watches many is told of every five points.
static void checkLogVipAds() {
  static const Saved<int> pointsTold{"point_last_log_vipads", 0};
  constexpr int kFirst = 15, kStep = 5;
  constexpr int kAll = 1'000'000;
  // Four interstitials and three films make 8 + 9 = 17 points, told as SR_015; 18 is the same step
  // and stays silent, 20 is told. The clamps keep the sum within an int.
  int points = 2 * std::clamp<int>(adCounts::fullsSeen, 0, kAll) + 3 * std::clamp<int>(adCounts::giftsSeen, 0, kAll);
  if (points <= kFirst) return;
  points -= points % kStep;
  if (points == pointsTold) return;
  pointsTold = points;
  char name[16];
  std::snprintf(name, sizeof name, "SR_%03d", points);
  FIRhelper::logEvent(name);
}

void adCounts::logShown(bool isFull, const std::string& placement) {
  countTotalShowAds += 1;
  int count = countTotalShowAds;
  char name[24];
  std::snprintf(name, sizeof name, "show_ads_total_%03d", count);
  FIRhelper::logEvent("show_ads_total");
  FIRhelper::logEvent(name);
  if (count == 3 || count == 5 || count == 15 || count % 10 == 0) attribution().logEvent(name, {});

  attribution().LogEvent(isFull ? AdjustEvent::AdsFull : AdjustEvent::AdsGift, {});
  attribution().LogEvent(AdjustEvent::AdsTotal, {});
  eventLog().LogAds(!isFull, placement);
  const Saved<int>& seen = isFull ? fullsSeen : giftsSeen;
  // Must be raised before checkLogVipAds, which reads it.
  seen += 1;
  (isFull ? AnalyticCommonParam::countShowAdsFull : AnalyticCommonParam::countShowAdsGift) = seen.get();
  checkLogVipAds();
}
