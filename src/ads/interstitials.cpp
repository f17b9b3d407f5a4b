/*
 * Decides whether an interstitial may show now, takes it from the networks in turn and lets a
 * second one follow. A request passes the gates in showFull, becomes an AdRequest and goes through
 * showFullCircle to the screen, where the first network whose ad comes ends the search. With none
 * loaded, an online request waits under a sign while networks load, and the operator's own ad is
 * the last resort. Loading uses the same orders and turn indices as showing, so both begin at the
 * same network. Times of the last ads live in the shared AdScreen and the day's numbers in
 * adCounts, while the counts of requests are kept here.
 */
#include "ads/interstitials.h"

#include "ads/ad_clock.h"
#include "ads/ad_counts.h"
#include "ads/ad_networks.h"
#include "ads/ads_helper.h"
#include "ads/loading_ads.h"
#include "ads/networks/ads_base.h"
#include "ads/removed_ads.h"
#include "base/pieces.h"
#include "base/saved.h"
#include "engine/outside/device.h"
#include "sdk/fir_helper.h"
#include "sdk/sdk_manager.h"

// Of some networks there are only native interstitials.
static bool isNative(int type) { return type == kAdmobNative || type == kMaxMy; }

static std::string full2Name(const std::string& placement) {
  // Both "gift_end" and "full_end" become "full_2_end". A name that already has "full_2_" also
  // starts with "full_", so it is held back here or it would get the 2 twice.
  for (const char* kind : {"gift_", "full_"})
    if (placement.starts_with(kind) && !placement.starts_with("full_2_")) return replaced(placement, kind, "full_2_");
  return withKind("full_2_", placement);
}
// Seconds until a native one lets itself be closed.
static const Saved<int> closesAfter{"cf_time_close_ntfull", 5, remoteStrict}, secondClosesAfter{"cf_time_close_ntfull2", 3, remoteStrict};
constexpr float kAfterOther = 0.1f;  // seconds: two ads of one network don't start at once

// The references are taken from what the helper's pointers hold, so its networks, removed and
// screen must exist before this is built.
Interstitials::Interstitials(AdsHelper& helper)
    : helper(helper), config(helper.currConfig), networks(*helper.networks), removed(*helper.removed), screen(*helper.screen) {}

// --- may one show? -----------------------------------------------------------------------------------------------------------------------
bool Interstitials::isOff() const { return removed.isOff(AdKind::interstitial); }
int Interstitials::requestsForFull(int level) const {
  // The first range that holds the level wins, both ends included. With 3 for levels 10 to 20,
  // level 20 shows at every third counted request.
  for (const IntervalLevelShowfull& one : config.fullListIntervalShow)
    if (one.startlevel <= level && level <= one.endLevel) return one.deltal4Show;
  return config.fullDefaultNumover;
}
// The time since the first start is passed in, because loading hands over twice the real one and
// so may begin at half of fullTimeStart. Without an SDKManager the number of sessions isn't asked
// about.
bool Interstitials::isTooEarlyForFull(int level, int64_t sinceFirst) const {
  SDKManager* sdk = SDKManager::Instance();
  return (sdk && sdk->counSessionGame < config.fullSessionStart) || level < config.fullLevelStart || sinceFirst < config.fullTimeStart;
}

Interstitials::Verdict Interstitials::checkShowFull(bool isSplash, int level, bool isCheckDeltaTime) {
  constexpr int64_t kSplashPause = 5000;
  // A splash needs only five seconds since the last interstitial; start level, daily number and
  // the usual pause don't hold it back.
  if (isSplash) return adClock::since(screen.tFullShow) > kSplashPause ? Verdict::yes : Verdict::no;
  if (isTooEarlyForFull(level, adCounts::sinceFirstOpen()) || adCounts::fullsLeft <= 0) return Verdict::no;
  if (!isCheckDeltaTime || adClock::since(screen.tFullShow) >= networks.fullDeltalTimeCurr) return Verdict::yes;
  // Here the full pause hasn't passed. With pauses of 30 and 10 seconds, 12 seconds after the last
  // ad gives imageOnly and 8 seconds gives notYet.
  return adClock::since(screen.tFullImgShow) >= config.fullImgDeltatime ? Verdict::imageOnly : Verdict::notYet;
}

// The usual order, or the level's own.
const NetworkOrder& Interstitials::fullOrder(int level) {
  const StepLevelShowfull* own = config.GetStepLevelShowfull(level);
  // An order of the level's own counts only if its circle has networks; one with nothing but a
  // rest is passed over for the usual order.
  if (!own || own->order.circle.empty()) return config.fullStep;
  if (own->startlevel != lvFullStepStart && own->endLevel != lvFullStepEnd) {
    idxFullShowCircle = 0;
    lvFullStepStart = own->startlevel;
    lvFullStepEnd = own->endLevel;
  }
  return own->order;
}

// --- showing -----------------------------------------------------------------------------------------------------------------------------
bool Interstitials::showFull(const std::string& name, int level, AdCallBack report, const FullOptions& how) {
  // False is itself the answer that nothing shows. True means that the outcome comes through
  // report, even if so far only the waiting sign is up.
  std::string placement = withKind("full_", name);
  if (isOff() || removed.isRemoveAdsInterval()) return false;
  if ((how.typeShowOnPlaying >= 1 && config.fullShowPlaying != 1) || screen.isShowing()) return false;
  // While the sign of an earlier request is up, that request is still open and a second one is
  // refused.
  if (waiting && waiting->object->activeInTree()) return false;
  // Must come before checkShowFull, which reads what the day has left.
  adCounts::beginDay(config);
  bool isSplash = placement == AdsBase::PLFullSplash;
  // Only requests that got past the gates above are counted, and a splash isn't. The count goes
  // back to 0 when an ad shows, not when a later gate refuses, so after such a refusal the next
  // request passes here at once.
  if (!isSplash && how.ischecknumover && ++deltaloverCountFull < requestsForFull(level)) return false;
  int flag = helper.getCfAdsPlacement(placement, 1)->flagShow;
  if (flag <= 0) return false;

  auto preload = [&] { loadFull4ThisTurn(placement, isSplash, level, 0, how.ischecknumover, {}); };
  // Of the refusals only notYet loads, since there just the pause is missing and the ad can be
  // ready when it ends.
  Verdict verdict = checkShowFull(isSplash, level, how.isCheckDeltaTime);
  if (verdict == Verdict::notYet) preload();
  if (verdict != Verdict::yes && verdict != Verdict::imageOnly) return false;

  auto request = std::make_shared<AdRequest>();
  request->placement = placement;
  request->level = level;
  request->report = std::move(report);
  request->how = how;
  // The placement's flag also picks the networks: 1 becomes 0, the level's order, while 2 and more
  // become an index into the short lists of showFullCircle.
  request->how.typeShowImg = flag - 1;
  request->replacesImage = verdict == Verdict::imageOnly;
  // An ad that comes before the full pause has passed must be from a short list. If the flag names
  // none, it gets the fourth, which holds all three networks.
  if (request->replacesImage && flag <= 1) request->how.typeShowImg = 4;
  request->isAllowShow2 = how.isAllowShow2 && !request->replacesImage && !isSplash;
  levelCurr4Full = level;
  FIRhelper::logEvent("show_ads_full_call");
  if (isSplash) FIRhelper::logEvent("show_ads_full_resume_call");

  if (showFullCircle(request)) {
    onFirstShown(request);
    return true;
  }
  bool isConnected = device::networkReachable();
  // Waiting makes sense only with a connection, and a splash doesn't wait. Otherwise the networks
  // load for next time, and all but a splash may still get the operator's own ad.
  if (isConnected && !isSplash) return waitForFull(request);
  if (!isConnected) FIRhelper::logEvent("show_ads_full_fail_not_con");
  preload();
  return !isSplash && showOwnFull(request);
}
void Interstitials::onFirstShown(const Request& request) {
  deltaloverCountFull = 0;
  // Types 1 and 3 put the second ad beside the first, two seconds after its start, so it is asked
  // for now and not when the first ends.
  if (request->isAllowShow2 && (config.full2TypeShow == 1 || config.full2TypeShow == 3)) showFull2(request, kSecondDelay);
  adCounts::logShown(true, request->placement);
  AdsHelper::CBShowFullGift(1);
}

// --- none is loaded ----------------------------------------------------------------------------------------------------------------------
bool Interstitials::waitForFull(const Request& request) {
  auto load = [&](AdCallBack report) {
    loadFull4ThisTurn(request->placement, false, request->level, 0, request->how.ischecknumover, std::move(report));
  };
  SDKManager* sdk = SDKManager::Instance();
  // There is no sign to wait under, so the load serves a later request and this one gets the
  // operator's own ad or nothing.
  if (!sdk) {
    load({});
    return showOwnFull(request);
  }
  if (!waiting) waiting = sdk->openPopup("Ads/LoadingAds", sdk->popupParent()).getInChildren<LoadingAdsCtr>();
  // The sign must be up before load is called, because a refused load reports its failure at once
  // and giveUp needs a sign that is already waiting.
  waiting->showPgr(request->placement, [self = Ref(this), request](int isThere) {
    if (!self) return;
    if (isThere && self->showFullCircle(request)) return self->onFirstShown(request);
    // showFull has long returned true by now, so a failure can reach whoever asked only through
    // report.
    if (!self->showOwnFull(request) && request->report) request->report(AD_State::AD_SHOW_FAIL);
  });
  load([sign = waiting](AD_State state) {
    if (sign && state == AD_State::AD_LOAD_FAIL) sign->giveUp();
  });
  return true;
}
bool Interstitials::showOwnFull(const Request& request) {
  // No second ad follows the operator's own. This is set before the show, so that it already holds
  // should the end be reported early.
  request->isAllowShow2 = false;
  if (!showOwn || !screen.show(request, AdScreen::Turn::first, showOwn)) return false;
  // It costs one of the day's ads, like one from a network.
  adCounts::fullsLeft -= 1;
  FIRhelper::logEvent("show_ads_full_own");
  return true;
}

bool Interstitials::showFullCircle(const Request& request) {
  // Index 0 is a mere placeholder, since typeShowImg 0 takes the level's order. Values above 4 are
  // cut to 4, the list with all three.
  static const NetworkOrder kImages[] = {
      {}, {{}, {kAdmobNative}}, {{}, {kMaxMy}}, {{}, {kAdmobLow}}, {{}, {kAdmobNative, kAdmobLow, kMaxMy}}};
  const std::string& placement = request->placement;
  int images = std::min(request->how.typeShowImg, 4);
  // The start is put off by a tenth of a second if full2WillShow names a network for the second
  // ad. Only showFull takes this delay; native ads are shown without it.
  float delay = full2WillShow(placement, request->level).empty() ? 0 : kAfterOther;

  return AdNetworks::showInTurn(images > 0 ? kImages[images] : fullOrder(request->level), idxFullShowCircle, [&](int type) {
    AdsBase* ads = networks.getAdsFromId(type);
    if (!ads || (isNative(type) ? ads->getNativeFullLoaded(placement) : ads->getFullLoaded(placement)) <= 0) return false;
    // Written for each network tried, so in the end it names the one that showed. showFull2Circle
    // compares the second ad with it.
    request->network = ads->fullAdNetwork;
    bool comes = screen.show(request, AdScreen::Turn::first, [&](const AdCallBack& hear) {
      if (!isNative(type)) return ads->showFull(placement, false, delay, hear);
      return ads->showNativeFull(placement, false, closesAfter, 0, true, hear);
    });
    if (!comes) return false;

    adCounts::fullsLeft -= 1;
    // An ad with typeShowOnPlaying 2 leaves the times alone and doesn't push back the next. One
    // that replaced an image moves only the image time, so the longer pause runs on as before.
    if (request->how.typeShowOnPlaying != 2) {
      screen.tFullImgShow = adClock::now();
      if (!request->replacesImage) screen.tFullShow = screen.tFullImgShow;
    }
    onShown(*request, "show_ads_full",
            !isNative(type)        ? "show_ads_full_" + std::to_string(ads->adsType)
            : type == kAdmobNative ? "show_ads_full_nt"
                                   : "show_ads_full_nt6");
    if (placement == AdsBase::PLFullSplash) FIRhelper::logEvent("show_ads_full_resume");
    return true;
  });
}
void Interstitials::onShown(const AdRequest& request, const char* event, const std::string& eventOfNetwork) {
  helper.isShowFulled = true;
  if (request.how.isShowLoad) SDKManager::Instance()->showWait4ShowFull();
  FIRhelper::logEvent(event);
  FIRhelper::logEvent(eventOfNetwork);
}

// --- loading -----------------------------------------------------------------------------------------------------------------------------
void Interstitials::loadFull4ThisTurn(const std::string& name, bool isSplash, int level, int typeImg, bool ischecknumover,
                                      AdCallBack report) {
  std::string placement = withKind("full_", name);
  if (!networks.isinitCall) return;
  adCounts::beginDay(config);
  // Asks about the next request, not this one: if every third shows, loading is refused at a count
  // of 1 and allowed at 2. The doubled time lets it begin at half the waiting time after the first
  // start.
  bool refused = isOff() || adCounts::fullsLeft <= 0 ||
                 (!isSplash && ((ischecknumover && deltaloverCountFull + 1 < requestsForFull(level)) ||
                                isTooEarlyForFull(level, 2 * adCounts::sinceFirstOpen())));
  if (refused) {
    if (report) report(AD_State::AD_LOAD_FAIL);
    return;
  }
  // typeImg is a set of bits: 1 loads the native ad, 2 the low one, 3 both, and then the turns are
  // left out. With 0 the turns follow, and a splash loads the low one besides.
  bool withNative = (typeImg & 1) && helper.adsAdmobMy, withLow = ((typeImg & 2) || isSplash) && helper.adsAdmobMyLower;
  if (withNative) helper.adsAdmobMy->loadNativeFull(placement, {});
  if (withLow) helper.adsAdmobMyLower->loadFull(placement, {});
  if (typeImg > 0) return;

  networks.loadInTurn(
      AdNetworks::inTurn(fullOrder(level), idxFullShowCircle),
      [placement](int, AdsBase& ads, const AdCallBack& answer) {
        ads.loadFull(placement, answer);
        return true;
      },
      std::move(report));
  // A second ad of type 1 or 3 starts soon after the first, so it has to be loaded along with it.
  // In the other cases a native one is fetched, unless the low one already was.
  bool mayFollow = config.full2TypeShow == 1 || config.full2TypeShow == 3;
  if (level >= config.full2LevelStart && mayFollow && placement != AdsBase::PLFullSplash)
    loadFull2(placement, level);
  else if (!withLow && helper.adsAdmobMy)
    helper.adsAdmobMy->loadNativeFull(placement, {});
}
bool Interstitials::isFull4Show(const std::string& name, bool isAll) {
  // Tells only what is loaded in the usual order. Pauses, counts and the level's own order aren't
  // looked at, so showFull may still refuse.
  return networks.isLoaded(config.fullStep, isAll, [&](AdsBase& ads) { return ads.getFullLoaded(withKind("full_", name)) > 0; });
}

// --- a second one after another ad -------------------------------------------------------------------------------------------------------
Interstitials::Verdict Interstitials::checkShowFull2(int level) {
  constexpr int64_t kYoung = 20'000;
  if (level < config.full2LevelStart || adCounts::fullsLeft <= 0 || adCounts::fullsSeen < config.full2CountFull) return Verdict::no;
  int64_t game = adCounts::sinceFirstOpen(), session = adClock::since(timeOpenSession);
  // notYet still lets the second ad load, while no stops that too. Before the start times are
  // reached, it is notYet only as long as game and session are both younger than 20 seconds.
  if (game < config.full2Starttime || session < config.full2Sessiontime)
    return game < kYoung && session < kYoung ? Verdict::notYet : Verdict::no;
  return adClock::since(screen.tFull2Show) >= config.full2Deltatime ? Verdict::yes : Verdict::notYet;
}

bool Interstitials::showFull2(const Request& request, int timeDelay) {
  if (isOff() || removed.isRemoveAdsInterval() || request->how.typeShowOnPlaying > 0) return false;
  Verdict verdict = checkShowFull2(request->level);
  if (verdict == Verdict::yes) {
    // Counted apart from the first ads, and only when all else allows a second. With full2Numover
    // 2, the request right after a second ad is refused and the next one passes.
    if (request->how.ischecknumover && ++deltaloverCountFull2 < config.full2Numover) return false;
    FIRhelper::logEvent("show_ads_full2_call");
    if (showFull2Circle(request, timeDelay)) {
      // The count of the first ads starts over too, so the next interstitial has to wait for its
      // full number of requests again.
      deltaloverCountFull = deltaloverCountFull2 = 0;
      AdsHelper::CBShowFullGift(1);
      return true;
    }
    if (!device::networkReachable()) FIRhelper::logEvent("show_ads_full2_fail_not_con");
  }
  // Reached when the pause isn't over or no network had one; either way the ad is fetched for a
  // later request.
  if (verdict != Verdict::no) loadFull2(request->placement, request->level);
  return false;
}

bool Interstitials::showFull2Circle(const Request& request, int timeDelay) {
  static const std::map<int, const char*> kEvents = {{kAdmobLow, "show_ads_full2_10"},
                                                     {kAdmobNative, "show_ads_full2_nt"},
                                                     {kAdmobOpen, "show_ads_full2_open"},
                                                     {kMaxMy, "show_ads_full2_nt6"},
                                                     {kMaxMyOpen, "show_ads_full2_open6"}};
  if (!helper.adsAdmobMy) return false;
  // The first ad's network matters only while both are up together. With no delay the first is
  // already over, and an empty name is compared.
  std::string placement = full2Name(request->placement), first = timeDelay > 0 ? request->network : "";
  // A copy, as the loop below adds to it: a native network that is in the order gets one more try
  // after all others. A circle of kAdmobNative with a rest of kAdmobLow gets the rest kAdmobLow,
  // kAdmobNative.
  NetworkOrder order = config.full2Step;
  for (int again : {int(kAdmobNative), int(kMaxMy)})
    if (std::ranges::count(order.circle, again) + std::ranges::count(order.rest, again) > 0) order.rest.push_back(again);

  return AdNetworks::showInTurn(order, idxFull2ShowCircle, [&](int type) {
    // Types not named here fall to the last branch, so the look into kEvents below is what keeps
    // unknown ones from being shown.
    AdsBase* ads = type == kAdmobLow                            ? helper.adsAdmobMyLower.get()
                   : type == kAdmobNative || type == kAdmobOpen ? helper.adsAdmobMy.get()
                                                                : helper.adsApplovinMaxMy.get();
    if (!ads || !kEvents.contains(type)) return false;
    if (type == kAdmobLow && config.full2TypeShow < 4 && AdNetworks::checkAdShowIsSame("admob", first)) return false;
    bool comes = screen.show(request, AdScreen::Turn::second, [&](const AdCallBack& hear) {
      if (type == kAdmobLow) return ads->showFull(placement, true, 0, hear);
      if (!isNative(type)) return ads->showOpenAd(placement, true, true, hear);
      return ads->showNativeFull(placement, true, secondClosesAfter, timeDelay, true, hear);
    });
    if (!comes) return false;
    // A second ad restarts all three pauses, so neither an interstitial nor an image comes right
    // after it.
    screen.tFullShow = screen.tFullImgShow = screen.tFull2Show = adClock::now();
    onShown(*request, "show_ads_full2", kEvents.at(type));
    return true;
  });
}

// The network of the second ad, as far as the first must wait for it.
std::string Interstitials::full2WillShow(const std::string& name, int level) {
  if (!helper.adsAdmobMy || config.full2TypeShow <= 0 || checkShowFull2(level) != Verdict::yes) return "";
  std::string placement = full2Name(name);
  // Goes through the order as showFull2Circle would and stops at the first ad that is loaded. A
  // native one gives an empty name, since it is shown with a delay of its own and the first
  // needn't wait.
  for (int type : AdNetworks::inTurn(config.full2Step, idxFull2ShowCircle)) {
    AdsBase* other = helper.adsApplovinMaxMy.get();
    if (type == kAdmobLow && helper.adsAdmobMyLower && helper.adsAdmobMyLower->getFullLoaded(placement) > 0) return "admob";
    if (type == kAdmobNative && helper.adsAdmobMy->getNativeFullLoaded(placement) > 0) return "";
    if (type == kAdmobOpen && helper.adsAdmobMy->getOpenAdLoaded(placement) > 0) return "admob";
    if (type == kMaxMy && other && other->getNativeFullLoaded(placement) > 0) return "";
    if (type == kMaxMyOpen && other && other->getOpenAdLoaded(placement) > 0) return other->fullAdNetwork;
  }
  return "";
}

void Interstitials::loadFull2(const std::string& name, int level) {
  if (isOff() || level < config.full2LevelStart || checkShowFull2(level + 1) == Verdict::no) return;
  // Each kind has its own load call. False marks a type that can't be a second ad, for which no
  // load was started.
  networks.loadInTurn(AdNetworks::inTurn(config.full2Step, idxFull2ShowCircle),
                      [placement = full2Name(name)](int type, AdsBase& ads, const AdCallBack& answer) {
                        if (type == kAdmobLow)
                          ads.loadFull(placement, answer);
                        else if (isNative(type))
                          ads.loadNativeFull(placement, answer);
                        else if (type == kAdmobOpen || type == kMaxMyOpen)
                          ads.loadOpenAd(placement, answer);
                        else
                          return false;
                        return true;
                      },
                      {});
}
