// Interstitials between screens and runs, and the second one that may follow an ad.
#include "ads/ad_clock.h"
#include "ads/ads_helper.h"
#include "ads/networks/ads_base.h"
#include "base/pieces.h"
#include "base/saved.h"
#include "engine/outside/device.h"
#include "sdk/fir_helper.h"
#include "sdk/sdk_manager.h"

// Networks by their numbers in the orders: some are a format of another one.
enum { kLow = 10, kNative = 20, kOpen = 21, kOtherNative = 60, kOtherOpen = 61 };
static bool isNative(int type) { return type == kNative || type == kOtherNative; }

static std::string fullName(const std::string& placement) { return placement.starts_with("full_") ? placement : "full_" + placement; }
static std::string full2Name(const std::string& placement) {
  if (placement.starts_with("gift_")) return replaced(placement, "gift_", "full_2_");
  if (placement.starts_with("full_2_")) return placement;
  return placement.starts_with("full_") ? replaced(placement, "full_", "full_2_") : "full_2_" + placement;
}
// Seconds until a native one lets itself be closed.
static const Saved<int> closesAfter{"cf_time_close_ntfull", 5, remoteStrict}, secondClosesAfter{"cf_time_close_ntfull2", 3, remoteStrict};
constexpr float kAfterOther = 0.1f;  // seconds: two ads of one network don't start at once

// --- may one show? -----------------------------------------------------------------------------------------------------------------------
bool AdsHelper::isOffForFull() { return isRemoveAds(0) || isNoAdsTime() || isDisableAds(1); }

int AdsHelper::requestsForFull(int level) const {
  for (const IntervalLevelShowfull& one : currConfig.fullListIntervalShow)
    if (one.startlevel <= level && level <= one.endLevel) return one.deltal4Show;
  return currConfig.fullDefaultNumover;
}
bool AdsHelper::isTooEarlyForFull(int level, int64_t sinceFirst) const {
  SDKManager* sdk = SDKManager::Instance();
  return (sdk && sdk->counSessionGame < currConfig.fullSessionStart) || level < currConfig.fullLevelStart ||
         sinceFirst < currConfig.fullTimeStart;
}

AdsHelper::Verdict AdsHelper::checkShowFull(bool isSplash, int level, bool isCheckDeltaTime) {
  constexpr int64_t kSplashPause = 5000;
  if (isSplash) return adClock::since(tFullShow) > kSplashPause ? Verdict::yes : Verdict::no;
  if (isTooEarlyForFull(level, sinceFirstOpen()) || countFullShowOfDay <= 0) return Verdict::no;
  if (!isCheckDeltaTime || adClock::since(tFullShow) >= fullDeltalTimeCurr) return Verdict::yes;
  return adClock::since(tFullImgShow) >= currConfig.fullImgDeltatime ? Verdict::imageOnly : Verdict::notYet;
}

// The usual order, or the level's own.
const NetworkOrder& AdsHelper::fullOrder(int level) {
  const StepLevelShowfull* own = currConfig.GetStepLevelShowfull(level);
  if (!own || own->order.circle.empty()) return currConfig.fullStep;
  if (own->startlevel != lvFullStepStart && own->endLevel != lvFullStepEnd) {
    idxFullShowCircle = 0;
    lvFullStepStart = own->startlevel;
    lvFullStepEnd = own->endLevel;
  }
  return own->order;
}

// --- showing -----------------------------------------------------------------------------------------------------------------------------
bool AdsHelper::showFull(const std::string& name, int level, AdCallBack report, const FullOptions& how) {
  std::string placement = fullName(name);
  if (isOffForFull() || isRemoveAdsInterval()) return false;
  if ((how.typeShowOnPlaying >= 1 && currConfig.fullShowPlaying != 1) || isShowing()) return false;
  beginDay();
  bool isSplash = placement == AdsBase::PLFullSplash;
  if (!isSplash && how.ischecknumover && ++deltaloverCountFull < requestsForFull(level)) return false;
  int flag = getCfAdsPlacement(placement, 1)->flagShow;
  if (flag <= 0) return false;

  auto preload = [&] { loadFull4ThisTurn(placement, isSplash, level, 0, how.ischecknumover, {}); };
  Verdict verdict = checkShowFull(isSplash, level, how.isCheckDeltaTime);
  if (verdict == Verdict::notYet) preload();
  if (verdict != Verdict::yes && verdict != Verdict::imageOnly) return false;

  auto request = std::make_shared<AdRequest>();
  request->placement = placement;
  request->level = level;
  request->report = std::move(report);
  request->how = how;
  request->how.typeShowImg = flag - 1;
  request->replacesImage = verdict == Verdict::imageOnly;
  if (request->replacesImage && flag <= 1) request->how.typeShowImg = 4;
  request->isAllowShow2 = how.isAllowShow2 && !request->replacesImage && !isSplash;
  levelCurr4Full = level;
  FIRhelper::logEvent("show_ads_full_call");
  if (isSplash) FIRhelper::logEvent("show_ads_full_resume_call");

  if (!showFullCircle(request)) {
    if (!device::networkReachable()) FIRhelper::logEvent("show_ads_full_fail_not_con");
    preload();
    return false;
  }
  deltaloverCountFull = 0;
  if (request->isAllowShow2 && (currConfig.full2TypeShow == 1 || currConfig.full2TypeShow == 3)) showFull2(request, kSecondDelay);
  logShown(*request);
  return true;
}

bool AdsHelper::showFullCircle(const Request& request) {
  static const std::vector<int> kImages[] = {{}, {kNative}, {kOtherNative}, {kLow}, {kNative, kLow, kOtherNative}};
  const std::string& placement = request->placement;
  const NetworkOrder& order = fullOrder(request->level);
  int images = std::min(request->how.typeShowImg, 4), turns = images > 0 ? 0 : int(order.circle.size());
  std::vector<int> types = images > 0 ? kImages[images] : inTurn(order, idxFullShowCircle);
  float delay = full2WillShow(placement, request->level).empty() ? 0 : kAfterOther;

  for (size_t i = 0; i < types.size(); ++i) {
    int type = types[i];
    if (int(i) < turns) idxFullShowCircle = (idxFullShowCircle + 1) % turns;
    AdsBase* ads = getAdsFromId(type);
    if (!ads || (isNative(type) ? ads->getNativeFullLoaded(placement) : ads->getFullLoaded(placement)) <= 0) continue;
    request->network = ads->fullAdNetwork;
    bool comes = show(request, Turn::first, [&](const AdCallBack& hear) {
      if (!isNative(type)) return ads->showFull(placement, false, delay, hear);
      return ads->showNativeFull(placement, false, closesAfter, 0, true, hear);
    });
    if (!comes) continue;

    isShowFulled = true;
    countFullShowOfDay -= 1;
    if (request->how.typeShowOnPlaying != 2) {
      tFullImgShow = adClock::now();
      if (!request->replacesImage) tFullShow = tFullImgShow;
    }
    if (request->how.isShowLoad) SDKManager::Instance()->showWait4ShowFull();
    FIRhelper::logEvent("show_ads_full");
    FIRhelper::logEvent(isNative(type) ? type == kNative ? "show_ads_full_nt" : "show_ads_full_nt6"
                                       : "show_ads_full_" + std::to_string(ads->adsType));
    if (placement == AdsBase::PLFullSplash) FIRhelper::logEvent("show_ads_full_resume");
    return true;
  }
  return false;
}
bool AdsHelper::showFullLower(const std::string& placement, AdCallBack report) {
  return adsAdmobMyLower && adsAdmobMyLower->showFull(placement, false, 0, std::move(report));
}

// --- loading -----------------------------------------------------------------------------------------------------------------------------
void AdsHelper::loadFull4ThisTurn(const std::string& name, bool isSplash, int level, int typeImg, bool ischecknumover, AdCallBack report) {
  std::string placement = fullName(name);
  if (!isinitCall) return;
  beginDay();
  bool refused = isOffForFull() || countFullShowOfDay <= 0 ||
                 (!isSplash &&
                  ((ischecknumover && deltaloverCountFull + 1 < requestsForFull(level)) || isTooEarlyForFull(level, 2 * sinceFirstOpen())));
  if (refused) {
    if (report) report(AD_State::AD_LOAD_FAIL);
    return;
  }
  bool withNative = (typeImg & 1) && adsAdmobMy, withLow = ((typeImg & 2) || isSplash) && adsAdmobMyLower;
  if (withNative) adsAdmobMy->loadNativeFull(placement, {});
  if (withLow) adsAdmobMyLower->loadFull(placement, {});
  if (typeImg > 0) return;

  loadInTurn(
      inTurn(fullOrder(level), idxFullShowCircle),
      [placement](int, AdsBase& ads, const AdCallBack& answer) {
        ads.loadFull(placement, answer);
        return true;
      },
      std::move(report));
  bool mayFollow = currConfig.full2TypeShow == 1 || currConfig.full2TypeShow == 3;
  if (level >= currConfig.full2LevelStart && mayFollow && placement != AdsBase::PLFullSplash)
    loadFull2(placement, level);
  else if (!withLow && adsAdmobMy)
    adsAdmobMy->loadNativeFull(placement, {});
}
bool AdsHelper::isFull4Show(const std::string& name, bool isAll) {
  auto loaded = [&](int type) {
    AdsBase* ads = getAdsFromId(type);
    return ads && ads->getFullLoaded(fullName(name)) > 0;
  };
  const NetworkOrder& order = currConfig.fullStep;
  return std::any_of(order.circle.begin(), order.circle.end(), loaded) ||
         ((isAll || order.circle.empty()) && std::any_of(order.rest.begin(), order.rest.end(), loaded));
}

// --- a second one after another ad -------------------------------------------------------------------------------------------------------
AdsHelper::Verdict AdsHelper::checkShowFull2(int level) {
  constexpr int64_t kYoung = 20'000;
  if (level < currConfig.full2LevelStart || countFullShowOfDay <= 0 || fullsSeen < currConfig.full2CountFull) return Verdict::no;
  int64_t game = sinceFirstOpen(), session = adClock::since(timeOpenSession);
  if (game < currConfig.full2Starttime || session < currConfig.full2Sessiontime)
    return game < kYoung && session < kYoung ? Verdict::notYet : Verdict::no;
  return adClock::since(tFull2Show) >= currConfig.full2Deltatime ? Verdict::yes : Verdict::notYet;
}

bool AdsHelper::showFull2(const Request& request, int timeDelay) {
  if (isOffForFull() || isRemoveAdsInterval() || request->how.typeShowOnPlaying > 0) return false;
  Verdict verdict = checkShowFull2(request->level);
  if (verdict == Verdict::yes) {
    if (request->how.ischecknumover && ++deltaloverCountFull2 < currConfig.full2Numover) return false;
    FIRhelper::logEvent("show_ads_full2_call");
    if (showFull2Circle(request, timeDelay)) {
      deltaloverCountFull = deltaloverCountFull2 = 0;
      CBShowFullGift(1);
      return true;
    }
    if (!device::networkReachable()) FIRhelper::logEvent("show_ads_full2_fail_not_con");
  }
  if (verdict != Verdict::no) loadFull2(request->placement, request->level);
  return false;
}

bool AdsHelper::showFull2Circle(const Request& request, int timeDelay) {
  static const std::map<int, const char*> kEvents = {{kLow, "show_ads_full2_10"},
                                                     {kNative, "show_ads_full2_nt"},
                                                     {kOpen, "show_ads_full2_open"},
                                                     {kOtherNative, "show_ads_full2_nt6"},
                                                     {kOtherOpen, "show_ads_full2_open6"}};
  if (!adsAdmobMy) return false;
  std::string placement = full2Name(request->placement), first = timeDelay > 0 ? request->network : "";
  const NetworkOrder& order = currConfig.full2Step;
  std::vector<int> types = inTurn(order, idxFull2ShowCircle);
  for (int again : {int(kNative), int(kOtherNative)})
    if (std::find(types.begin(), types.end(), again) != types.end()) types.push_back(again);

  for (size_t i = 0; i < types.size(); ++i) {
    int type = types[i];
    if (i < order.circle.size()) idxFull2ShowCircle = (idxFull2ShowCircle + 1) % int(order.circle.size());
    AdsBase* ads = type == kLow ? adsAdmobMyLower.get() : type == kNative || type == kOpen ? adsAdmobMy.get() : adsApplovinMaxMy.get();
    if (!ads || !kEvents.contains(type)) continue;
    if (type == kLow && currConfig.full2TypeShow < 4 && checkAdShowIsSame("admob", first)) continue;
    bool comes = show(request, Turn::second, [&](const AdCallBack& hear) {
      if (type == kLow) return ads->showFull(placement, true, 0, hear);
      if (!isNative(type)) return ads->showOpenAd(placement, true, true, hear);
      return ads->showNativeFull(placement, true, secondClosesAfter, timeDelay, true, hear);
    });
    if (!comes) continue;
    isShowFulled = true;
    tFullShow = tFullImgShow = tFull2Show = adClock::now();
    if (request->how.isShowLoad) SDKManager::Instance()->showWait4ShowFull();
    FIRhelper::logEvent("show_ads_full2");
    FIRhelper::logEvent(kEvents.at(type));
    return true;
  }
  return false;
}

// The network of the second ad, as far as the first must wait for it.
std::string AdsHelper::full2WillShow(const std::string& name, int level) {
  if (!adsAdmobMy || currConfig.full2TypeShow <= 0 || checkShowFull2(level) != Verdict::yes) return "";
  std::string placement = full2Name(name);
  for (int type : inTurn(currConfig.full2Step, idxFull2ShowCircle)) {
    AdsBase* other = adsApplovinMaxMy.get();
    if (type == kLow && adsAdmobMyLower && adsAdmobMyLower->getFullLoaded(placement) > 0) return "admob";
    if (type == kNative && adsAdmobMy->getNativeFullLoaded(placement) > 0) return "";
    if (type == kOpen && adsAdmobMy->getOpenAdLoaded(placement) > 0) return "admob";
    if (type == kOtherNative && other && other->getNativeFullLoaded(placement) > 0) return "";
    if (type == kOtherOpen && other && other->getOpenAdLoaded(placement) > 0) return other->fullAdNetwork;
  }
  return "";
}

void AdsHelper::loadFull2(const std::string& name, int level) {
  if (isOffForFull() || level < currConfig.full2LevelStart || checkShowFull2(level + 1) == Verdict::no) return;
  loadInTurn(inTurn(currConfig.full2Step, idxFull2ShowCircle),
             [placement = full2Name(name)](int type, AdsBase& ads, const AdCallBack& answer) {
               if (type == kLow)
                 ads.loadFull(placement, answer);
               else if (isNative(type))
                 ads.loadNativeFull(placement, answer);
               else if (type == kOpen || type == kOtherOpen)
                 ads.loadOpenAd(placement, answer);
               else
                 return false;
               return true;
             },
             {});
}
