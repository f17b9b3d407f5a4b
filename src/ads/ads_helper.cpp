/*
 * The one entry through which the game reaches its ads: it owns the configuration and the
 * networks, and hands each call to the class for that kind of ad. onCreate enters the networks and
 * loads the saved configuration; onStart then refills the day's counts, reads the orders, starts
 * the networks and sets timers for the first loads. Later changes come in through configWithRegion
 * and checkChangeSpecialCon, which have the orders read again.
 */
#include "ads/ads_helper.h"

#include "ads/ad_clock.h"
#include "ads/ad_counts.h"
#include "ads/ad_networks.h"
#include "ads/ad_screen.h"
#include "ads/banners.h"
#include "ads/films.h"
#include "ads/interstitials.h"
#include "ads/networks/ads_base.h"
#include "ads/removed_ads.h"
#include "engine/core/template.h"
#include "engine/core/time.h"
#include "sdk/ad_settings.h"
#include "sdk/game_res.h"
#include "sdk/sdk_manager.h"

COMPONENT(AdsHelper, Component, adsAdmob, adsAdmobMy, adsAdmobMyLower, adsIron, adsApplovinMax, adsApplovinMaxMy, adsApplovinMaxLow,
          adsMyTarget, adsMyYandex, adsToponMe, OpenAdIdAndroid, isFullLoadStart, isGiftLoadStart, isFullLoadWhenClose, isGiftLoadWhenClose)

static Ref<AdsHelper> instance;
AdsHelper* AdsHelper::Instance() { return instance.get(); }

// The parts are built while this object is still unfinished and keep references to it or to
// currConfig, so they must not outlive it.
AdsHelper::AdsHelper()
    : networks(std::make_unique<AdNetworks>(currConfig)),
      removed(std::make_unique<RemovedAds>(*this)),
      screen(std::make_unique<AdScreen>(*this)),
      interstitials(std::make_unique<Interstitials>(*this)),
      films(std::make_unique<Films>(*this)),
      banners(std::make_unique<Banners>(*this)) {}
// Stands here because unique_ptr needs the complete classes of the parts to delete them.
AdsHelper::~AdsHelper() = default;

void AdsHelper::onCreate() {
  // The first helper stays in charge; another enters no networks, and its onStart returns at once
  // too.
  if (instance) return;
  instance = this;
  setAdLayer(this);
  // kAdmob is served by adsAdmobMy, but only when adsAdmob is set as well. The calls below need no
  // such check, for enter skips empty ones.
  if (adsAdmob) networks->enter(kAdmob, adsAdmobMy);
  networks->enter(kAdmobLow, adsAdmobMyLower);
  networks->enter(kIron, adsIron);
  networks->enter(kMax, adsApplovinMax);
  networks->enter(kMaxMy, adsApplovinMaxMy);
  networks->enter(kMaxLow, adsApplovinMaxLow);
  networks->enter(kMyTarget, adsMyTarget);
  networks->enter(kYandex, adsMyYandex);
  networks->enter(kTopon, adsToponMe);
  currConfig.loadFromPlayerPrefs();
  isNewlogFirtOpen = adKept::firstAdMayBeLow;
  interstitials->timeOpenSession = adClock::now();
  // Called for its effect: the first call ever stores the moment from which the time is counted.
  adCounts::sinceFirstOpen();
  if (isRemoveAds(0)) GameHelper::setRemoveAds4OpenAds(true);
}
void AdsHelper::onDestroy() {
  // A helper that never became the ad layer leaves the one in use alone.
  if (&adLayer() == this) setAdLayer(nullptr);
}

// The order matters: the day's counts need the configuration loaded in onCreate, and the network
// orders must be fitted before initAds sets the first loads going.
void AdsHelper::onStart() {
  if (instance != this) return;
  if (SDKManager::launches == 1) removed->setStartTimeNoAds();
  adCounts::beginDay(currConfig);
  networks->checkSpecialCon(true);
  // A text of up to three characters counts as no rules.
  if (std::string rules = adKept::placementRules; rules.size() > 3) parserConfigAdsPlacement(rules);
  initAds();
  constexpr double kPatience = 7;
  runOnMain(
      [self = Ref(this)] {
        // Comes after seven seconds, whatever the networks have reported by then, and is dropped
        // if the helper is gone.
        if (self) self->onAdsInitSuc();
      },
      kPatience);
  removed->checkRemoveAdsInterval();
}

// Once; then the first ads are loaded, one after another.
void AdsHelper::initAds() {
  if (networks->isinitCall) return;
  networks->initAds();
  // The loads are plain functions that capture nothing; they get the helper only after the timer
  // has found it still there.
  auto at = [this](double seconds, void (*load)(AdsHelper&)) {
    runOnMain(
        [self = Ref(this), load] {
          if (self) load(*self);
        },
        seconds);
  };
  at(0.2, [](AdsHelper& ads) {
    // Asks about the very first ad, so this goes by the number kept under kOpenFirst, and 0 loads
    // nothing.
    if (ads.isShowOpenAds(true) <= 0) return;
    GameHelper::Instance()->loadAppOpenAdFull4First();
    if (ads.adsAdmobMyLower && !ads.isRemoveAds(0)) ads.adsAdmobMyLower->loadFull(AdsBase::PLFullSplash, {});
  });
  // The loads start at 0.2, 2.3 and 4.3 seconds, so they don't all begin at once. None waits for
  // the one before to finish.
  if (isFullLoadStart)
    at(2.3, [](AdsHelper& ads) { ads.loadFull4ThisTurn(AdsBase::PLFullSplash, false, GameRes::LevelCommon(), 0, false, {}); });
  if (isGiftLoadStart) at(4.3, [](AdsHelper& ads) { ads.loadGift4ThisTurn(AdsBase::PLGiftDefault, GameRes::LevelCommon(), {}); });
}

// Goes over listAds itself and not through getAdsFromId, so networks that are switched off are
// cleared too.
void AdsHelper::clearCurrAds(const std::string& placement) {
  for (const AdNetworks::Network& network : networks->listAds) {
    network.ads->clearCurrFull(placement);
    network.ads->clearCurrGift(placement);
  }
}

// --- the door: each kind of ad has its own class behind it -------------------------------------------------------------------------------
int AdsHelper::showGift(const std::string& placement, int level, AdCallBack report) {
  return films->showGift(placement, level, std::move(report));
}
void AdsHelper::loadGift4ThisTurn(const std::string& placement, int level, AdCallBack report) {
  films->loadGift4ThisTurn(placement, level, std::move(report));
}
bool AdsHelper::isGift4Show(const std::string& placement, bool isAll) { return films->isGift4Show(placement, isAll); }

bool AdsHelper::showFull(const std::string& placement, int level, AdCallBack report, const FullOptions& how) {
  return interstitials->showFull(placement, level, std::move(report), how);
}
void AdsHelper::loadFull4ThisTurn(const std::string& placement, bool isSplash, int level, int typeImg, bool ischecknumover,
                                  AdCallBack report) {
  interstitials->loadFull4ThisTurn(placement, isSplash, level, typeImg, ischecknumover, std::move(report));
}
bool AdsHelper::isFull4Show(const std::string& placement, bool isAll) { return interstitials->isFull4Show(placement, isAll); }
// Goes straight to adsAdmobMyLower, past the orders and turns of the interstitials. Without that
// network it returns false and report is never called.
bool AdsHelper::showFullLower(const std::string& placement, AdCallBack report) {
  return adsAdmobMyLower && adsAdmobMyLower->showFull(placement, false, 0, std::move(report));
}
bool AdsHelper::isShowing() { return screen->isShowing(); }

void AdsHelper::showBanner(const std::string& placement, AD_BANNER_POS location, int orien, bool isCollapse, int width, float dxCenter) {
  banners->showBanner(placement, location, orien, isCollapse, width, dxCenter);
}
bool AdsHelper::showBannerCollapse(const std::string& placement, const std::string& bnPlReplace, AD_BANNER_POS location, int orien,
                                   int width, float dxCenter, int dfFlagShow, int lvShow) {
  return banners->showBannerCollapse(placement, bnPlReplace, location, orien, width, dxCenter, dfFlagShow, lvShow);
}
void AdsHelper::loadBannerCollapse(const std::string& placement, int dfFlagShow, int lvShow) {
  banners->loadBannerCollapse(placement, dfFlagShow, lvShow);
}
void AdsHelper::showBannerRect(const std::string& placement, AD_BANNER_POS location, float width, float dxCenter, float dyVertical,
                               int dfFlagShow) {
  banners->showBannerRect(placement, location, width, dxCenter, dyVertical, dfFlagShow);
}
void AdsHelper::hideBanner() { banners->hideBanner(); }
// Needs no helper at hand and does nothing when there is none.
void AdsHelper::noBanner() {
  if (AdsHelper* ads = Instance()) ads->hideBanner();
}
void AdsHelper::hideBannerCollapse(bool isDestroy) { banners->hideBannerCollapse(isDestroy); }
void AdsHelper::hideBannerRect() { banners->hideBannerRect(); }
void AdsHelper::onAdsInitSuc() { banners->onAdsInitSuc(); }

bool AdsHelper::isRemoveAds(int flagCheckGift) { return removed->isRemoveAds(flagCheckGift); }
// True while at least one of the two kinds is still on; films that pay don't matter here.
bool AdsHelper::comeUnasked() { return !removed->isOff(AdKind::interstitial) || !removed->isOff(AdKind::banner); }
bool AdsHelper::hasFilmsToday() {
  // The day may have changed since the start, and without this the count left from yesterday would
  // answer.
  adCounts::beginDay(currConfig);
  return adCounts::giftsLeft > 0 || isRemoveAds(1);
}
void AdsHelper::setRemoveAds(int flag, int hours, int start) { removed->setRemoveAds(flag, hours, start); }
void AdsHelper::resetAdsSub() { removed->resetAdsSub(); }
void AdsHelper::removeAdsWithTimeInterval(int hours, std::function<void(bool)> done) {
  removed->removeAdsWithTimeInterval(hours, std::move(done));
}
void AdsHelper::onFrame(float seconds) { removed->onFrame(seconds); }

// --- the ad at the start, and native ones ------------------------------------------------------------------------------------------------
int AdsHelper::isShowOpenAds(bool isShowFirst) {
  int from = saved::read(adKept::kOpenFrom, -1), first = saved::read(adKept::kOpenFirst, 0);
  if (from <= 0 || SDKManager::launches < from || GameRes::LevelCommon() < saved::read(adKept::kOpenLevel, 3)) return 0;
  return isShowFirst ? std::max(0, first) : 1;
}

// The view fills itself; here it's only decided whether it may stay.
void AdsHelper::showNative(const std::string& placement, Object* view, bool stillShowWhenRmAd, int dfShow) {
  AdCfPlacement* rule = getCfAdsPlacement(withKind("nt_", placement), dfShow);
  // stillShowWhenRmAd outweighs removed ads, but not a rule whose flagShow is 0. Without a rule,
  // which needs a negative dfShow, the view may stay.
  bool may = (stillShowWhenRmAd || !isRemoveAds(0)) && (!rule || rule->flagShow != 0);
  // Only ever hides: a view that was inactive isn't switched on here.
  if (!may && view) view->setActive(false);
}

// --- configuration -----------------------------------------------------------------------------------------------------------------------
void AdsHelper::configWithRegion(bool iSFromFir) {
  currConfig.saveAllConfig();
  networks->checkSpecialCon(true);
  for (AdsBase* ads : {adsAdmobMy.get(), adsAdmobMyLower.get()})
    if (ads && iSFromFir) ads->checkFloorInitRemote();
  if (removed->isDisableAds(AdKind::banner)) hideBanner();
  // At -1 the settings of the ad at the start aren't passed on.
  if (currConfig.OpenAdShowat == -1) return;
  if (GameHelper* helper = GameHelper::Instance())
    helper->configAppOpenAd(currConfig.OpenAdShowtype, currConfig.OpenAdShowat, currConfig.OpenAdIsShowFirstOpen,
                            currConfig.OpenAdDelTimeOpen, saved::read(adKept::openAdUnit.key, OpenAdIdAndroid));
}
void AdsHelper::setUnitId(const std::string& network, const std::string& format, const std::string& id) {
  // Any name other than admob and applovin ends at adsIron, so a misspelt network changes the
  // units there.
  Ref<AdsBase>& ads = network == "admob" ? adsAdmobMy : network == "applovin" ? adsApplovinMax : adsIron;
  if (!ads) return;
  if (format == "banner") ads->setBannerId(id);
  if (format == "full") ads->setFullId(id);
  if (format == "gift") ads->setGiftId(id);
}
void AdsHelper::setCfNtFull(const std::string& numbers) {
  if (adsAdmobMy) adsAdmobMy->setCfNtFull(numbers);
}
// Reads the orders again only when progress has led into another range, so it can be called often.
void AdsHelper::checkChangeSpecialCon() { networks->checkSpecialCon(false); }
void AdsHelper::parserConfigAdsPlacement(const std::string& text) { readPlacementRules(listAdCf, text); }
// The pointer leads into listAdCf, so changes made through it last. A default is stored as well:
// after a first call with 1, a later one with 0 still gets flagShow 1. A negative default stores
// nothing and gives null.
AdCfPlacement* AdsHelper::getCfAdsPlacement(const std::string& placement, int dfValue) {
  auto found = listAdCf.find(placement);
  if (found != listAdCf.end()) return &found->second;
  if (dfValue < 0) return nullptr;
  AdCfPlacement rule;
  rule.flagShow = dfValue;
  return &(listAdCf[placement] = rule);
}
