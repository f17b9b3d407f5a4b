/*
 * Decides whether a film that pays may show, and asks the networks in turn until one does.
 * showGift checks the refusals first, then passes one shared request through showGiftCircle to the
 * screen, which takes the answers of the network. Showing and loading follow the same giftStep and
 * idxGiftShowCircle, so what is loaded ahead is what will be asked first. Some configurations add
 * an interstitial as a second ad.
 */
#include "ads/films.h"

#include "ads/ad_clock.h"
#include "ads/ad_counts.h"
#include "ads/ad_networks.h"
#include "ads/ads_helper.h"
#include "ads/interstitials.h"
#include "ads/networks/ads_base.h"
#include "ads/removed_ads.h"
#include "engine/outside/device.h"
#include "sdk/fir_helper.h"

Films::Films(AdsHelper& helper)
    : helper(helper),
      config(helper.currConfig),
      networks(*helper.networks),
      removed(*helper.removed),
      screen(*helper.screen),
      interstitials(*helper.interstitials) {}

int Films::showGift(const std::string& name, int level, AdCallBack report) {
  enum { kShows = 0, kNotNow = -1, kNone = -2, kOtherShows = -3, kOff = -4 };
  std::string placement = withKind("gift_", name);
  if (removed.isRemoveAds(1)) {
    if (report) report(AD_State::AD_REWARD_OK);
    return kShows;
  }
  if (removed.isDisableAds(AdKind::film)) return kOff;
  if (screen.isShowing()) return kOtherShows;
  adCounts::beginDay(config);
  levelCurr4Gift = level;
  if (adCounts::giftsLeft <= 0) return kNotNow;
  // The pause is in milliseconds and counts from the last film that showed. The load gets an empty
  // callback, because a refused caller hears nothing.
  if (adClock::since(screen.tGiftShow) < config.giftDeltatime) {
    loadGift4ThisTurn(placement, level, {});
    return kNotNow;
  }

  auto request = std::make_shared<AdRequest>();
  request->placement = placement;
  request->level = level;
  request->report = std::move(report);
  request->isFull = false;
  request->isAllowShow2 = true;
  request->how.isShowLoad = true;
  FIRhelper::logEvent("show_ads_reward_call");
  if (!showGiftCircle(request)) {
    if (!device::networkReachable()) FIRhelper::logEvent("show_ads_reward_fail_not_con");
    loadGift4ThisTurn(placement, level, {});
    return kNone;
  }
  if (config.full2TypeShow == 2 || config.full2TypeShow == 3) interstitials.showFull2(request, Interstitials::kSecondDelay);
  adCounts::logShown(false, placement);
  AdsHelper::CBShowFullGift(2);
  return kShows;
}

bool Films::showGiftCircle(const AdScreen::Request& request) {
  const std::string& placement = request->placement;
  std::string second = interstitials.full2WillShow(placement, request->level);
  auto tryOne = [&](AdsBase& ads) {
    constexpr float kAfterOther = 0.1f;
    // Written anew for each network tried, before the screen gets the request.
    request->network = ads.giftAdNetwork;
    float delay = AdNetworks::checkAdShowIsSame(request->network, second) ? kAfterOther : 0;
    if (!screen.show(request, AdScreen::Turn::first, [&](const AdCallBack& hear) { return ads.showGift(placement, delay, hear); }))
      return false;
    // Reached only when the screen took the ad, so networks that fail cost neither a film of the
    // day nor a new pause.
    adCounts::giftsLeft -= 1;
    screen.tGiftShow = adClock::now();
    FIRhelper::logEvent("show_ads_reward");
    FIRhelper::logEvent("show_ads_reward_" + std::to_string(ads.adsType));
    return true;
  };

  AdsBase* main = networks.getAdsFromId(kAdmob);
  // A film loaded at 2 on the main network goes ahead of the turn while statusLogicIron is above
  // 0. If it fails to show, the usual round still follows.
  bool isDear = main && main->getGiftLoaded(placement) == 2 && helper.statusLogicIron > 0;
  if (isDear && tryOne(*main)) {
    FIRhelper::logEvent("show_ads_reward_0_high");
    return true;
  }
  return AdNetworks::showInTurn(config.giftStep, idxGiftShowCircle, [&](int type) {
    AdsBase* ads = networks.getAdsFromId(type);
    return ads && ads->getGiftLoaded(placement) > 0 && tryOne(*ads);
  });
}

void Films::loadGift4ThisTurn(const std::string& name, int level, AdCallBack report) {
  std::string placement = withKind("gift_", name);
  if (!networks.isinitCall || removed.isDisableAds(AdKind::film) || adCounts::giftsLeft <= 0) return;
  networks.loadInTurn(
      AdNetworks::inTurn(config.giftStep, idxGiftShowCircle),
      [placement](int, AdsBase& ads, const AdCallBack& answer) {
        ads.loadGift(placement, answer);
        return true;
      },
      std::move(report));
  // The second ad is asked for without waiting for the film, under the same types 2 and 3 that
  // showGift tests.
  if (level >= config.full2LevelStart && (config.full2TypeShow == 2 || config.full2TypeShow == 3))
    interstitials.loadFull2(placement, level);
}

// Looks only at what is loaded. The pause, the day's count and an ad on the screen are not
// checked, so showGift can still refuse after a true.
bool Films::isGift4Show(const std::string& name, bool isAll) {
  return !removed.isDisableAds(AdKind::film) &&
         networks.isLoaded(config.giftStep, isAll, [&](AdsBase& ads) { return ads.getGiftLoaded(withKind("gift_", name)) > 0; });
}
