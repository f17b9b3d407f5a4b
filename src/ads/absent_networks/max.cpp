/*
 * Runs interstitials, rewarded ads and the banner through one auction service. On start each kind
 * gets a single placement with all its units; once the service is ready, its reports are heard,
 * and the main network has the first ads loaded. Reports carry a unit's id, by which the placement
 * is found, and go on to the full-screen base class or to the banner's handling. The id in banner
 * names the one that exists now; empty means none, and late reports of loading are then ignored.
 */
#include "ads/absent_networks/max.h"

#include "ads/ads_helper.h"
#include "ads/banners.h"
#include "base/saved.h"
#include "engine/core/time.h"
#include "sdk/ad_settings.h"
#include "sdk/fir_helper.h"
#include "sdk/game_helper.h"
#include "sdk/game_res.h"
#include "sdk/sdk_manager.h"
#include "sdk/sdk_util.h"

COMPONENT(AdsMax, FullScreenAds)

constexpr int kMain = 6;  // the network that starts the service; others only join in

// One placement of each kind has all its units.
template <class Placement>
static void fill(AdPlacements<Placement>& table, const char* name, const std::string& units) {
  table.clear();
  table.emplace_back().placement = name;
  table.back().adECPM.listFromDstring(units);
}
void AdsMax::onStart() {
  fill(dicPLBanner, PLBnDefault, bannerId);
  fill(dicPLFull, PLFullDefault, fullId);
  fill(dicPLGift, PLGiftDefault, giftId);
}

void AdsMax::InitAds() {
  if (!auction) return;
  // Listens before the start, so that a service that is ready at once isn't missed. A network
  // other than the main one just waits for that.
  auction->onReady.listen(*this, [this] { begin(); });
  if (adsType == kMain) auction->start(appId);
}
void AdsMax::begin() {
  // Being ready may be told more than once; a second pass would listen twice and handle each
  // report double.
  if (std::exchange(isAdsInited, true)) return;
  auction->onReport.listen(*this, [this](const AdReport& report) { hear(report); });
  AdsHelper* ads = AdsHelper::Instance();
  if (adsType != kMain || !ads) return;
  ads->onAdsInitSuc();
  constexpr double kSoon = 0.1;
  runOnMain(
      [ads = Ref(ads)] {
        if (!ads) return;
        ads->loadFull4ThisTurn(PLFullDefault, false, GameRes::LevelCommon(), 0, false, {});
        ads->loadGift4ThisTurn(PLGiftDefault, GameRes::LevelCommon(), {});
      },
      kSoon);
  if (adKept::consentShown != 0) return;
  if (adKept::mayTrack == -1)
    GameHelper::CBRequestGDPR(0, "0");
  else
    GameHelper::showCMP();
}

// --- what fills the screen ---------------------------------------------------------------------------------------------------------------
int AdsMax::getGiftLoaded(const std::string& placement) {
  int loaded = FullScreenAds::getGiftLoaded(placement);
  // What the base class counts as loaded stands only while the service still has the film of the
  // first unit ready; otherwise it is 0.
  return loaded && auction->isFilmReady(getPlGift(placement)->adECPM.list.at(0).adsId) ? loaded : 0;
}
// Before the service is ready nothing is asked for, and false says so.
bool AdsMax::ask(AdFormat format, const std::string&, const std::string& unit) {
  if (isAdsInited) auction->load(format, unit);
  return isAdsInited;
}
bool AdsMax::open(AdFormat format, const AdPlacementFull& placement, int, int) {
  const std::string& unit = placement.adECPM.list.at(placement.adECPM.idxCurrEcpm).adsId;
  // Checked again right before showing, as the film may be gone since it was loaded. False means
  // that nothing was opened.
  if (format == AdFormat::gift && !auction->isFilmReady(unit)) return false;
  auction->show(format, unit);
  return true;
}

void AdsMax::hear(const AdReport& report) {
  auto of = [&](auto& table) {
    // Looking at the front is enough, since fill makes just one placement for each kind. A report
    // on a unit that isn't in its list is dropped.
    bool isOurs = !table.empty() && table.front().adECPM.isContainAdId(report.adsId);
    return isOurs ? &table.front() : nullptr;
  };
  if (report.format == AdFormat::banner) {
    if (AdPlacementBanner* placement = of(dicPLBanner)) hearBanner(report, *placement);
    return;
  }
  bool isGift = report.format == AdFormat::gift;
  AdPlacementFull* placement = of(isGift ? dicPLGift : dicPLFull);
  if (!placement) return;
  if (report.news == AdNews::loaded) (isGift ? giftAdNetwork : fullAdNetwork) = report.network;
  // The report is const and knows only the unit, so a copy gets the placement's name for the base
  // class.
  AdReport named = report;
  named.placement = placement->placement;
  hearFull(named);
}

void AdsMax::logPaid(const AdReport& report) {
  FIRhelper::logEventAdsPaidMax(
      {report.adsId, report.adsId, report.network, report.kind, report.revenue, auction->country(), report.networkPlacement});
  if (report.format == AdFormat::banner) {
    FIRhelper::logEvent("show_ads_bn");
    FIRhelper::logEvent("show_ads_bn_nm_6");
  } else if (report.format == AdFormat::gift || !isFull2) {
    // A paid rewarded ad logs show_ads_total_imp, show_ads_reward_imp and show_ads_reward_imp_6.
    // An interstitial does likewise with its own name, but not when isFull2 is set; the paid event
    // above is logged in any case.
    std::string name = report.format == AdFormat::gift ? "show_ads_reward_imp" : "show_ads_full_imp";
    FIRhelper::logEvent("show_ads_total_imp");
    FIRhelper::logEvent(name);
    FIRhelper::logEvent(name + "_6");
  }
}

// --- the banner --------------------------------------------------------------------------------------------------------------------------
void AdsMax::loadBanner(const std::string& name, bool, AdCallBack report) {
  AdPlacementBanner* placement = getPlBanner(name, 0);
  if (!placement || !isAdsInited || placement->adECPM.list.empty()) {
    if (placement) placement->isShow = false;
    if (report) report(AD_State::AD_LOAD_FAIL);
    return;
  }
  placement->cbLoad = std::move(report);
  // There is one banner at a time: the old one goes before its id is overwritten, as it couldn't
  // be reached afterwards.
  if (!banner.empty()) auction->destroyBanner(banner);
  banner = placement->adECPM.list[0].adsId;
  placement->isloaded = true;  // it is there, and fills itself
  auction->createBanner(banner, placement->posBanner == 0);
  if (AdsHelper* ads = AdsHelper::Instance(); ads && placement->isShow) ads->banners->hideOtherBanner(adsType);
  // Also called when the banner isn't to be shown: put then hides the new one, which goes on
  // loading out of sight.
  put(*placement);
}
bool AdsMax::showBanner(const std::string& name, bool, int pos, int width, AdCallBack report, float, bool) {
  AdPlacementBanner* placement = getPlBanner(name, 0);
  if (placement) {
    placement->posBanner = pos;
    // Set before loadBanner, which reads position and isShow when it places the new banner. False
    // means that it is still to load and report will hear of it; true means that it was put on the
    // screen at once, and report isn't called.
    placement->isShow = true;
    bnWidth = width;
  }
  if (!placement || !placement->isloaded) {
    loadBanner(name, false, std::move(report));
    return false;
  }
  put(*placement);
  return true;
}
void AdsMax::put(const AdPlacementBanner& placement) {
  constexpr int kNarrowest = 10, kUsual = 320, kTablet = 728;
  if (!placement.isShow) return auction->hideBanner(banner);
  // A width of 10 or more is taken as it is. Anything less, such as 0 or -1, gives 320, or 728 on
  // an iPad; below -1 the flag is set as well.
  auction->fitBanner(banner, bnWidth < -1, bnWidth >= kNarrowest ? bnWidth : SdkUtil::isiPad() ? kTablet : kUsual);
  auction->moveBanner(banner, placement.posBanner == 0);
  auction->showBanner(banner);
}

void AdsMax::hideBanner() {
  // isShow has to be cleared too, or the next report of a loaded ad would put the banner back on
  // the screen.
  for (AdPlacementBanner& placement : dicPLBanner) placement.isShow = false;
  if (!banner.empty()) auction->hideBanner(banner);
}
void AdsMax::destroyBanner() {
  hideBanner();
  for (AdPlacementBanner& placement : dicPLBanner) placement.isloaded = false;
  // The id is emptied before the service destroys the banner, so a report that comes meanwhile
  // finds none.
  if (!banner.empty()) auction->destroyBanner(std::exchange(banner, ""));
}

void AdsMax::hearBanner(const AdReport& report, AdPlacementBanner& placement) {
  if (report.news == AdNews::click) {
    if (SDKManager* sdk = SDKManager::Instance()) sdk->onClickAd();
  } else if (report.news == AdNews::paid) {
    logPaid(report);
  } else if (report.news == AdNews::loaded && !banner.empty()) {
    answer(placement, AD_State::AD_LOAD_OK);
    AdsHelper* ads = AdsHelper::Instance();
    if (ads) ads->banners->onBannerLoadOk(adsType);
    if (banner.empty()) return;  // whoever heard of it had it destroyed
    // Others give way only if this network's banner is the current one; otherwise a late load
    // would hide the one in use.
    if (ads && placement.isShow && ads->banners->bnCurrShow == adsType) ads->banners->hideOtherBanner(adsType);
    put(placement);
  } else if (report.news == AdNews::loadFail && !banner.empty()) {
    constexpr double kPause = 1;
    runOnMain(
        [type = adsType] {
          if (AdsHelper* ads = AdsHelper::Instance()) ads->banners->onBannerLoadFail(type);
        },
        kPause);
    // Nobody waits for an answer, so this was a later refill. The banner is kept and isShow stays,
    // so the next loaded ad brings it back.
    if (!placement.cbLoad) return auction->hideBanner(banner);  // until it is filled again
    // Destroyed before the answer: whoever hears it may load a new banner at once, and that one
    // must not be destroyed.
    destroyBanner();
    answer(placement, AD_State::AD_LOAD_FAIL);
  }
}
