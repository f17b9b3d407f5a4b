#include "ads/ads_helper.h"

#include "ads/film.h"
#include "base/saved.h"
#include "engine/app/robot.h"
#include "engine/core/template.h"
#include "sdk/fir_helper.h"
#include "sdk/reports.h"
#include "sdk/sdk_manager.h"

COMPONENT(AdsHelper, Component, film)
ENUM(AdTest, ok, refuse, late, silent)

// How many more films the day has. Days are the device's.
static const Saved<int> filmsLeft{"mem_ads_count_showGift", 0}, filmsDay{"mem_ads_day_showGift", 0};
static void beginDay(int films) {
  constexpr int64_t kDay = 86'400'000;
  int today = int(clocks().utc / kDay);
  if (filmsDay == today) return;
  filmsDay = today;
  filmsLeft = films;
}

static Ref<AdsHelper> instance;
AdsHelper* AdsHelper::Instance() { return instance.get(); }

void AdsHelper::onCreate() {
  if (instance) return;
  instance = this;
  setAdLayer(this);
  Robot::teach("ad", [](const Robot::Words& words) {
    if (!enumFromName(words.at(1), test)) throw std::runtime_error("an ad can be ok, refuse, late or silent");
  });
}
void AdsHelper::onDestroy() {
  if (&adLayer() == this) setAdLayer(nullptr);
}

int AdsHelper::showGift(const std::string& placement, int, AdCallBack callBack) {
  beginDay(currConfig.giftTotalOfday);
  if (test == AdTest::refuse || isShowing() || !film || filmsLeft <= 0) return -1;
  FIRhelper::logEvent("ad_reward_" + placement);
  eventLog().LogAds(true, placement);
  if (test == AdTest::silent) return 0;  // never reports
  count4AdShowing = 1;
  report = std::move(callBack);
  freeze.hold();
  FilmCtr& playing = *instantiate(film, SDKManager::Instance()->PopupShowFirstAds->parent()).getInChildren<FilmCtr>();
  if (test == AdTest::late) playing.length *= 4;
  playing.onEnd = [self = Ref<AdsHelper>(this)](bool watched) {
    if (self) self->end(watched);
  };
  runOnMain(
      [callBack = report] {
        if (callBack) callBack(AD_State::AD_SHOW);
      },
      0.001);
  return 0;
}
void AdsHelper::end(bool rewarded) {
  count4AdShowing = 0;
  freeze.release();
  AdCallBack callBack = std::exchange(report, nullptr);
  if (!callBack) return;
  if (rewarded) filmsLeft -= 1;
  callBack(rewarded ? AD_State::AD_REWARD_OK : AD_State::AD_REWARD_FAIL);
  callBack(AD_State::AD_CLOSE);
}

bool AdsHelper::showFull(const std::string&, int, AdCallBack) { return false; }
