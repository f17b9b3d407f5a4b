#include "ads/ad_screen.h"

#include "ads/ad_clock.h"
#include "ads/ads_helper.h"
#include "ads/interstitials.h"
#include "engine/core/time.h"
#include "sdk/sdk_manager.h"

void AdScreen::setIsAdsShowing(bool isshow) {
  ads.count4AdShowing = std::max(0, ads.count4AdShowing + (isshow ? 1 : -1));
  if (GameHelper* helper = GameHelper::Instance()) helper->setFlagAdShowing();
}
void AdScreen::fill(AdRequest& request, bool screen) {
  if (std::exchange(request.counted, screen) != screen) setIsAdsShowing(screen);
}
// An ad whose end was never reported holds the screen for half a minute only.
bool AdScreen::isShowing() {
  constexpr double kLongest = 30;
  if (ads.count4AdShowing <= 0) return false;
  if (realTime() - tShowAdsCheckContinue < kLongest) return true;
  if (auto last = showing.lock())
    fill(*last, false);
  else
    setIsAdsShowing(false);
  return false;
}

// One ad of a request.
struct AdScreen::Course {
  Request request;
  bool second = false;
  bool expected = false;  // it shows, or may still come
  bool seen = false, paid = false, over = false;

  void tell(AD_State state) const {
    if (AdCallBack report = request->report) report(state);
  }
};
void AdScreen::expect(Course& course, bool expected) {
  if (std::exchange(course.expected, expected) != expected) course.request->expected += expected ? 1 : -1;
  fill(*course.request, course.request->expected > 0);
}

// What was promised may never come, and holds the screen for so long only. Beside another ad it may wait for that one's end.
void AdScreen::watch(const std::shared_ptr<Course>& course) {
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
bool AdScreen::show(const Request& request, Turn turn, const std::function<bool(const AdCallBack&)>& ask) {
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

void AdScreen::onEnd(Course& course, AD_State state) {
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

  int when = ads.currConfig.full2TypeShow;
  bool another = !second && request->isAllowShow2 && (when == 6 || when == (request->isFull ? 4 : 5));
  if (another) ads.interstitials->showFull2(request, 0);
  expect(course, false);
  if (--request->statusAds2 > 0) return;
  AdCallBack report = std::exchange(request->report, nullptr);
  if (second) state = state == AD_State::AD_CLOSE ? AD_State::AD_CLOSE2 : AD_State::AD_SHOW_FAIL2;
  if (report) report(state);
}
