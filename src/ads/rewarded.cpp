// Films that pay, when the player asks for one.
#include "ads/ad_clock.h"
#include "ads/ads_helper.h"
#include "ads/networks/ads_base.h"
#include "engine/outside/device.h"
#include "sdk/fir_helper.h"
#include "sdk/sdk_manager.h"

static std::string giftName(const std::string& placement) { return placement.starts_with("gift_") ? placement : "gift_" + placement; }

// Answers 0 when a film begins or the reward is given without one, and a negative number for each
// reason why not. The loads on the way out get an empty report, so the caller's isn't called for
// them.
int AdsHelper::showGift(const std::string& name, int level, AdCallBack report) {
  enum { kShows = 0, kNotNow = -1, kNone = -2, kOtherShows = -3, kOff = -4 };
  std::string placement = giftName(name);
  if (isRemoveAds(1)) {
    if (report) report(AD_State::AD_REWARD_OK);
    return kShows;
  }
  if (isDisableAds(2)) return kOff;
  if (isShowing()) return kOtherShows;
  beginDay();
  levelCurr4Gift = level;
  if (countGiftShowOfDay <= 0) return kNotNow;
  if (adClock::since(tGiftShow) < currConfig.giftDeltatime) {
    // Too soon after the last film, but the pause is used to load the next one.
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
  if (currConfig.full2TypeShow == 2 || currConfig.full2TypeShow == 3) showFull2(request, kSecondDelay);
  logShown(*request);
  return kShows;
}

// Offers the request to one network after another until one takes it: first the main one if its
// answer for this placement is 2, then the circle and the rest.
bool AdsHelper::showGiftCircle(const Request& request) {
  const std::string& placement = request->placement;
  std::string second = full2WillShow(placement, request->level);
  auto tryOne = [&](AdsBase& ads) {
    constexpr float kAfterOther = 0.1f;
    request->network = ads.giftAdNetwork;
    // The second ad's network is worked out beforehand, because the film gets a delay of 0.1 when
    // both come from the same one.
    float delay = checkAdShowIsSame(request->network, second) ? kAfterOther : 0;
    if (!show(request, Turn::first, [&](const AdCallBack& hear) { return ads.showGift(placement, delay, hear); })) return false;
    // Counted only once the show was accepted, so a network that fails costs neither one of the
    // day's films nor a new pause.
    countGiftShowOfDay -= 1;
    tGiftShow = adClock::now();
    FIRhelper::logEvent("show_ads_reward");
    FIRhelper::logEvent("show_ads_reward_" + std::to_string(ads.adsType));
    return true;
  };

  AdsBase* main = getAdsFromId(0);
  bool isDear = main && main->getGiftLoaded(placement) == 2 && statusLogicIron > 0;
  if (isDear && tryOne(*main)) {
    FIRhelper::logEvent("show_ads_reward_0_high");
    return true;
  }
  const NetworkOrder& order = currConfig.giftStep;
  std::vector<int> types = inTurn(order, idxGiftShowCircle);
  for (size_t i = 0; i < types.size(); ++i) {
    // types was made before the loop, so moving the index doesn't disturb it. The index moves for
    // each place of the circle looked at, even an empty one: from 1 in a circle of 3, two places
    // leave it at 0, and three bring it back to 1.
    if (i < order.circle.size()) idxGiftShowCircle = (idxGiftShowCircle + 1) % int(order.circle.size());
    AdsBase* ads = getAdsFromId(types[i]);
    if (ads && ads->getGiftLoaded(placement) > 0 && tryOne(*ads)) return true;
  }
  return false;
}

void AdsHelper::loadGift4ThisTurn(const std::string& name, int level, AdCallBack report) {
  std::string placement = giftName(name);
  // On this way out nothing is loaded and report isn't called.
  if (!isinitCall || isDisableAds(2) || countGiftShowOfDay <= 0) return;
  loadInTurn(
      inTurn(currConfig.giftStep, idxGiftShowCircle),
      [placement](int, AdsBase& ads, const AdCallBack& answer) {
        ads.loadGift(placement, answer);
        return true;
      },
      std::move(report));
  if (level >= currConfig.full2LevelStart && (currConfig.full2TypeShow == 2 || currConfig.full2TypeShow == 3)) loadFull2(placement, level);
}

bool AdsHelper::isGift4Show(const std::string& name, bool isAll) {
  auto loaded = [&](int type) {
    AdsBase* ads = getAdsFromId(type);
    return ads && ads->getGiftLoaded(giftName(name)) > 0;
  };
  const NetworkOrder& order = currConfig.giftStep;
  // Places after the circle count only with isAll or when the circle is empty. True means that a
  // film is loaded; showGift may still decline because of the day's count or the pause.
  return !isDisableAds(2) && (std::any_of(order.circle.begin(), order.circle.end(), loaded) ||
                              ((isAll || order.circle.empty()) && std::any_of(order.rest.begin(), order.rest.end(), loaded)));
}
