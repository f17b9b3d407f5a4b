// What interstitials and films that pay share: the day's numbers, who holds the screen, and how an end reaches whoever asked.
#include "ads/ad_clock.h"
#include "ads/ads_helper.h"
#include "ads/networks/ads_base.h"
#include "base/saved.h"
#include "data/server_clock.h"
#include "engine/core/time.h"
#include "sdk/fir_helper.h"
#include "sdk/reports.h"
#include "sdk/sdk_manager.h"

// --- days and first times ----------------------------------------------------------------------------------------------------------------
static const Saved<int> dayOfCounts{"mem_ads_day_showGift", 0}, firstOpen{"mem_topen_game", -1}, countTotalShowAds{"mem_count_to_show", 0};

// How many more ads the day has. Days are the device's, and one to which its clock was set back brings no new ones; a configuration that
// came since may allow fewer.
void AdsHelper::beginDay() {
  int today = int(clocks().utc / kDay);
  bool isNew = dayOfCounts < today;
  if (isNew || serverClock::isAhead(dayOfCounts * kDay, clocks().utc)) dayOfCounts = today;
  auto refill = [&](const Saved<int>& left, int total) {
    if (isNew || left > total) left = total;
  };
  refill(countFullShowOfDay, currConfig.fullTotalOfday);
  refill(countGiftShowOfDay, currConfig.giftTotalOfday);
}
int64_t AdsHelper::sinceFirstOpen() {
  int64_t now = adClock::now(), began = int64_t(firstOpen) * 1000;
  if (firstOpen >= 0 && began < now) return now - began;
  firstOpen = int(now / 1000);
  return 0;
}

// --- the screen --------------------------------------------------------------------------------------------------------------------------
void AdsHelper::setIsAdsShowing(bool isshow) {
  count4AdShowing = std::max(0, count4AdShowing + (isshow ? 1 : -1));
  if (GameHelper* helper = GameHelper::Instance()) helper->setFlagAdShowing();
}
void AdsHelper::fill(AdRequest& request, bool screen) {
  if (std::exchange(request.counted, screen) != screen) setIsAdsShowing(screen);
}
// An ad whose end was never reported holds the screen for half a minute only.
bool AdsHelper::isShowing() {
  constexpr double kLongest = 30;
  if (count4AdShowing <= 0) return false;
  if (realTime() - tShowAdsCheckContinue < kLongest) return true;
  if (auto last = showing.lock())
    fill(*last, false);
  else
    setIsAdsShowing(false);
  return false;
}

// One ad of a request.
struct AdsHelper::Course {
  Request request;
  bool second = false;
  bool expected = false;  // it shows, or may still come
  bool seen = false, paid = false, over = false;

  void tell(AD_State state) const {
    if (AdCallBack report = request->report) report(state);
  }
};
void AdsHelper::expect(Course& course, bool expected) {
  if (std::exchange(course.expected, expected) != expected) course.request->expected += expected ? 1 : -1;
  fill(*course.request, course.request->expected > 0);
}

// What was promised may never come, and holds the screen for so long only. Beside another ad it may wait for that one's end.
void AdsHelper::watch(const std::shared_ptr<Course>& course) {
  constexpr double kPatience = 3;
  runOnMain(
      [self = Ref(this), course] {
        if (!self || course->over) return;
        if (!course->seen) self->expect(*course, false);
        if (!course->seen && course->request->expected > 0) return self->watch(course);
        course->tell(AD_State::AD_SHOW_MISS_CB);
      },
      kPatience);
}

// Asks a network for one ad of a request. What it reports later is passed on once: networks may repeat themselves, and come late.
bool AdsHelper::show(const Request& request, Turn turn, const std::function<bool(const AdCallBack&)>& ask) {
  auto course = std::make_shared<Course>(request, turn == Turn::second);
  AdCallBack hear = [self = Ref(this), course](AD_State state) {
    using S = AD_State;
    if (!self || course->over) return;
    if (state == S::AD_CLOSE || state == S::AD_SHOW_FAIL) {
      course->over = true;
      self->onEnd(*course, state);
    } else if (state == S::AD_SHOW) {
      if (std::exchange(course->seen, true)) return;
      self->expect(*course, true);
      if (SDKManager* sdk = SDKManager::Instance()) sdk->closeWaitShowFull();
      course->tell(course->second ? S::AD_SHOW2 : S::AD_SHOW);
    } else if (!course->second) {
      bool isResult = state == S::AD_REWARD_OK || state == S::AD_REWARD_FAIL;
      if (!isResult || !std::exchange(course->paid, true)) course->tell(state);
    }
  };

  ++request->statusAds2;
  if (!ask(hear)) {
    --request->statusAds2;
    course->over = true;
    return false;
  }
  if (course->over) return true;
  expect(*course, true);
  showing = request;
  tShowAdsCheckContinue = realTime();
  watch(course);
  return true;
}

void AdsHelper::onEnd(Course& course, AD_State state) {
  const Request& request = course.request;
  bool second = course.second;
  if (SDKManager* sdk = SDKManager::Instance()) sdk->closeWaitShowFull();
  int64_t now = adClock::now();
  if (!request->isFull) {
    tGiftShow = now;
  } else if (second || request->how.typeShowOnPlaying != 2) {
    tFullImgShow = now;
    if (second || !request->replacesImage) tFullShow = now;
  }
  if (second) tFull2Show = now;

  int when = currConfig.full2TypeShow;
  bool another = !second && request->isAllowShow2 && (when == 6 || when == (request->isFull ? 4 : 5));
  if (another) showFull2(request, 0);
  expect(course, false);
  if (--request->statusAds2 > 0) return;
  AdCallBack report = std::exchange(request->report, nullptr);
  if (second) state = state == AD_State::AD_CLOSE ? AD_State::AD_CLOSE2 : AD_State::AD_SHOW_FAIL2;
  if (report) report(state);
}

// --- counts for the makers ---------------------------------------------------------------------------------------------------------------
void AdsHelper::logShown(const AdRequest& request) {
  countTotalShowAds += 1;
  int count = countTotalShowAds;
  char name[24];
  std::snprintf(name, sizeof name, "show_ads_total_%03d", count);
  FIRhelper::logEvent("show_ads_total");
  FIRhelper::logEvent(name);
  if (count == 3 || count == 5 || count == 15 || count % 10 == 0) attribution().logEvent(name, {});

  attribution().LogEvent(request.isFull ? AdjustEvent::AdsFull : AdjustEvent::AdsGift, {});
  attribution().LogEvent(AdjustEvent::AdsTotal, {});
  eventLog().LogAds(!request.isFull, request.placement);
  const Saved<int>& seen = request.isFull ? fullsSeen : giftsSeen;
  seen += 1;
  (request.isFull ? AnalyticCommonParam::countShowAdsFull : AnalyticCommonParam::countShowAdsGift) = seen.get();
  checkLogVipAds();
  CBShowFullGift(request.isFull ? 1 : 2);
}

// Who watches many is told of every five points.
void AdsHelper::checkLogVipAds() {
  static const Saved<int> pointsTold{"point_last_log_vipads", 0};
  constexpr int kFirst = 15, kStep = 5;
  int points = 2 * fullsSeen + 3 * giftsSeen;
  if (points <= kFirst) return;
  points -= points % kStep;
  if (points == pointsTold) return;
  pointsTold = points;
  char name[16];
  std::snprintf(name, sizeof name, "SR_%03d", points);
  FIRhelper::logEvent(name);
}
