// Banners. The plugin keeps one of each kind and shows it as soon as it has one, so it is asked to show before anything is loaded, too.
#include "ads/ad_clock.h"
#include "ads/ads_helper.h"
#include "ads/banners.h"
#include "ads/networks/admob.h"
#include "engine/core/time.h"
#include "sdk/fir_helper.h"
#include "sdk/sdk_manager.h"

// Each kind has a timer name of its own, so cancelling the renewal of one kind leaves the others
// running.
static const char* timerOf(AdFormat format) {  // until one that shows is renewed
  return format == AdFormat::banner ? "renew" : format == AdFormat::bannerCl ? "renewCl" : "renewRect";
}
// Any format but the first two ends up at the table of rectangles, so callers must pass a banner
// format. The types 0, 1 and 2 given to getPlBanner pick the same three tables.
AdPlacements<AdPlacementBanner>& AdsAdmobMy::banners(AdFormat format) {
  return format == AdFormat::banner ? dicPLBanner : format == AdFormat::bannerCl ? dicPLCl : dicPLRect;
}

// --- loading -----------------------------------------------------------------------------------------------------------------------------
void AdsAdmobMy::loadBanner(const std::string& placement, bool, AdCallBack report) {
  loadUnits(AdFormat::banner, getPlBanner(placement, 0), std::move(report));
}
void AdsAdmobMy::loadCollapseBanner(const std::string& placement, AdCallBack report) {
  loadUnits(AdFormat::bannerCl, getPlBanner(placement, 1), std::move(report));
}
void AdsAdmobMy::loadRectBanner(const std::string& placement, AdCallBack report) {
  loadUnits(AdFormat::bannerRect, getPlBanner(placement, 2), std::move(report));
}

void AdsAdmobMy::loadUnits(AdFormat format, AdPlacementBanner* placement, AdCallBack report) {
  if (!placement) {
    if (report) report(AD_State::AD_LOAD_FAIL);
    return;
  }
  // The report is stored before the check for a running load. Whoever asks meanwhile is answered
  // by that load, and the report that waited before is replaced.
  if (report) placement->cbLoad = std::move(report);
  if (placement->isLoading) return;
  isNew[int(format)] = false;
  placement->adECPM.idxCurrEcpm = 0;
  // A renewal still waiting would start a second load on top of this one.
  cancel(timerOf(format));
  tryLoad(format, *placement);
}
void AdsAdmobMy::tryLoad(AdFormat format, AdPlacementBanner& placement) {
  AdECPMs& units = placement.adECPM;
  // The index outlives changes to the list, so it is brought back into range before it is used.
  if (units.idxCurrEcpm >= int(units.list.size())) units.idxCurrEcpm = 0;
  AdmobBridge* plugin = bridge();
  // The mark is set before the plugin is asked, because hearBanner heeds a failure only while the
  // placement is loading. Without a plugin or units the load fails at once.
  placement.isLoading = plugin && !units.list.empty();
  placement.isloaded = false;
  if (!placement.isLoading) return answer(placement, AD_State::AD_LOAD_FAIL);
  AdECPMItem& unit = units.list[units.idxCurrEcpm];
  if (format != AdFormat::banner) unit.timeShow = 0;
  plugin->load(format, placement.placement, unit.adsId);
}

// A unit had none. After the last one a normal banner takes the place of a collapsible one.
void AdsAdmobMy::tryNext(AdFormat format, AdPlacementBanner& placement) {
  AdECPMs& units = placement.adECPM;
  bool isLast = units.idxCurrEcpm + 1 >= int(units.list.size());
  // With three units and the index at 1, the next is 2. If isNew is set, the search starts over at
  // 0 instead, and the flag is used up by that.
  int next = isLast || std::exchange(isNew[int(format)], false) ? 0 : units.idxCurrEcpm + 1;
  // Units up to and including idxHighPriority are the dear ones. If it is 1 and the next unit is
  // 2, the search ends here although the list goes on.
  bool isTooCheap = format == AdFormat::banner && isShowHighPriorityBanner && next > units.idxHighPriority;
  if (!isLast && !isTooCheap) {
    units.idxCurrEcpm = next;
    return tryLoad(format, placement);
  }
  units.idxCurrEcpm = 0;
  placement.isLoading = false;
  // The report is taken out of the placement first, so it is called once, and a load it starts can
  // leave a new one there.
  runOnMain([self = Ref(this), format, isLast, &placement, report = std::exchange(placement.cbLoad, nullptr)] {
    AdsHelper* ads = AdsHelper::Instance();
    if (!self || !ads) return;
    if (report) report(AD_State::AD_LOAD_FAIL);
    // Stopping short of the cheap units does not count as a failure here; only a list tried to its
    // end does.
    if (isLast && format == AdFormat::banner) ads->banners->onBannerLoadFail(self->adsType);
    if (format == AdFormat::bannerCl && !self->isShowingCollapse) self->putNormalInstead(placement, placement.posBanner);
  });
}

// The one that shows stays until the plugin has the next.
void AdsAdmobMy::reload(AdFormat format, AdPlacementBanner& placement) {
  constexpr double kPause = 0.1;
  // Marked as loading during the pause already, so that a loadUnits in between only leaves its
  // report and starts no second load.
  placement.isLoading = true;
  cancel(timerOf(format));
  runOnMain(
      [self = Ref(this), format, &placement] {
        if (!self) return;
        placement.adECPM.idxCurrEcpm = 0;
        self->tryLoad(format, placement);
      },
      kPause);
}
void AdsAdmobMy::reloadInTime(AdFormat format, const AdPlacementBanner& placement) {
  constexpr int kShortest = 5;
  const ObjectAdsCf& config = adLayer().currConfig;
  int after = format == AdFormat::bannerCl ? config.timeAutoReloadBannerCl : config.timeAutoReloadBanner;
  cancel(timerOf(format));
  // The old timer is cancelled before this check, so a setting of 4 also ends a renewal that was
  // waiting, while 5 starts a new one.
  if (after < kShortest) return;
  // The placement is looked up again by name when the time comes, rather than held by pointer
  // while the timer runs.
  later(timerOf(format), float(after), [this, format, name = placement.placement] {
    if (AdPlacementBanner* shown = banners(format).find(name)) reload(format, *shown);
  });
}

// --- showing -----------------------------------------------------------------------------------------------------------------------------
bool AdsAdmobMy::showBanner(const std::string& name, bool, int pos, int width, AdCallBack report, float dxCenter, bool highP) {
  // Set before put, since put may start a load and tryNext reads the flag when a unit fails.
  isShowHighPriorityBanner = highP;
  return put(AdFormat::banner, getPlBanner(name, 0), pos, std::move(report), [&](const std::string& placement) {
    return bridge()->showBanner(AdFormat::banner, placement, pos, width, AdsHelper::Instance()->banners->bnOrien, dxCenter);
  });
}
bool AdsAdmobMy::showCollapseBanner(const std::string& name, const std::string&, int pos, int width, float dxCenter, AdCallBack report) {
  AdCfPlacement* rule = AdsHelper::Instance()->getCfAdsPlacement(name, -1);
  // onFolded decides by this number what follows the folding; without a rule it is -1 and nothing
  // follows. Width and offset are kept for the normal banner that putNormalInstead may show later.
  flagChangecl2Nm = rule ? rule->flagShow : -1;
  clPlCurrShow = name;
  bnClWidth = width;
  bnClDxCenter = dxCenter;
  return put(AdFormat::bannerCl, getPlBanner(name, 1), pos, std::move(report), [&](const std::string& placement) {
    return bridge()->showBanner(AdFormat::bannerCl, placement, pos, width, AdsHelper::Instance()->banners->bnOrien, dxCenter);
  });
}
bool AdsAdmobMy::showRectBanner(const std::string& name, int pos, float width, float dxCenter, float dyVertical, AdCallBack report) {
  return put(AdFormat::bannerRect, getPlBanner(name, 2), pos, std::move(report),
             [&](const std::string& placement) { return bridge()->showBannerRect(placement, pos, width, dxCenter, dyVertical); });
}

// Shows what the plugin has, and loads if there is nothing yet. False means only that no banner is
// there now: the placement stays wanted, and the report then goes with the load. The ask function
// may use the bridge unchecked, because it is called after the check here.
bool AdsAdmobMy::put(AdFormat format, AdPlacementBanner* placement, int pos, AdCallBack report,
                     const std::function<bool(const std::string&)>& ask) {
  if (!placement || !bridge()) {
    if (report) report(AD_State::AD_LOAD_FAIL);
    return false;
  }
  // onLoaded reads this to tell whether a finished load is on screen, so it has to be set before
  // any loading starts.
  placement->isShow = true;
  placement->posBanner = pos;
  std::vector<AdECPMItem>& units = placement->adECPM.list;
  auto unit = std::find_if(units.begin(), units.end(), [](const AdECPMItem& one) { return one.isLoaded; });
  // The plugin has to be asked first: with the operands swapped it would never hear of the wish
  // while no unit is loaded.
  bool isThere = ask(placement->placement) && unit != units.end();
  if (isThere && format == AdFormat::banner) AdsHelper::Instance()->banners->hideOtherBanner(adsType);
  if (isThere && format == AdFormat::bannerCl) isShowingCollapse = true;
  if (placement->isLoading || !isThere) {
    loadUnits(format, placement, std::move(report));
    return false;
  }
  // timeShow is in seconds and the clock in milliseconds. With timeReloadBanner at 30, a unit
  // shown at second 1000 is replaced from second 1030 on. A younger one gets a timer only if none
  // is pending, so showing it again and again does not put off its renewal.
  if (adClock::since(unit->timeShow * 1000) >= int64_t(adLayer().currConfig.timeReloadBanner) * 1000)
    reload(format, *placement);
  else if (!pending(timerOf(format)))
    reloadInTime(format, *placement);
  if (report) report(AD_State::AD_SHOW);
  return true;
}

void AdsAdmobMy::hide(AdFormat format) {
  cancel(timerOf(format));
  // The whole table is cleared, since the plugin has one banner of a kind, whichever placement
  // asked for it. A load under way goes on, but when it ends it starts no timer.
  for (AdPlacementBanner& one : banners(format)) one.isShow = false;
  if (format == AdFormat::bannerCl) isShowingCollapse = false;
  if (AdmobBridge* plugin = bridge()) plugin->hide(format);
}
void AdsAdmobMy::destroyCollapseBanner() {
  hide(AdFormat::bannerCl);
  if (AdmobBridge* plugin = bridge()) plugin->destroy(AdFormat::bannerCl);
}
void AdsAdmobMy::putNormalInstead(const AdPlacementBanner& placement, int pos) {
  AdsHelper* ads = AdsHelper::Instance();
  // Read before the collapsible one is put away, because hide clears isShow and the wish would be
  // lost.
  bool isWanted = placement.isShow;
  ads->hideBannerCollapse(false);
  if (isWanted) ads->showBanner(placement.getPlacement, AD_BANNER_POS(pos), ads->banners->bnOrien, false, bnClWidth, bnClDxCenter);
}

// --- what the plugin reports -------------------------------------------------------------------------------------------------------------
void AdsAdmobMy::hearBanner(const AdReport& report) {
  AdFormat format = report.format;
  bool isCl = format == AdFormat::bannerCl;
  AdsHelper* ads = AdsHelper::Instance();
  // None is found if the name is not in the table; the cases that need a placement check for that.
  AdPlacementBanner* placement = banners(format).find(report.placement);
  if (!ads) return;
  switch (report.news) {
    case AdNews::loaded:
      if (placement) onLoaded(format, *placement);
      break;
    case AdNews::loadFail:
      // A failure that comes when nothing is loading must not move the index on to another unit.
      if (placement && placement->isLoading) tryNext(format, *placement);
      break;
    case AdNews::showed:
      if (!isCl) break;
      ads->banners->isBannerClExpand = true;
      // Unfolding is counted and logged only until the banner is clicked; the next load sets the
      // status back to loaded.
      if (statusShowCl != loaded) break;
      ++StatusClViewShow;
      // With type 0 the renewal rests while the banner is unfolded; onFolded may start it again.
      if (ads->currConfig.typeAutoReloadBannerCl == 0) cancel(timerOf(AdFormat::bannerCl));
      FIRhelper::logEvent("show_ads_banner_cletr");
      break;
    case AdNews::dismissed:
      if (isCl && placement) onFolded(*placement);
      break;
    case AdNews::click:
      if (SDKManager* sdk = SDKManager::Instance()) sdk->onClickAd();
      if (isCl) statusShowCl = clicked;
      break;
    case AdNews::impression:
      // Only a dear unit drives out the others: with idxHighPriority at 1, those at 0 and 1 do,
      // the one at 2 does not.
      if (format == AdFormat::banner && placement && isBannerHigh && ads->statusLogicIron > 0 &&
          placement->adECPM.idxCurrEcpm <= placement->adECPM.idxHighPriority)
        ads->banners->hideOtherBanner(adsType);
      break;
    case AdNews::paid: {
      // Indexed by the number of the format, so the order must match that of the three banner
      // formats.
      static const char* const kEvents[] = {"show_ads_bn_nm_0", "show_ads_bn_cl_0", "show_ads_bn_rect_0"};
      FIRhelper::logEventAdsPaidAdmob(int(format), report.adsId, report.precisionType, report.currencyCode, report.valueMicros);
      FIRhelper::logEvent("show_ads_bn");
      FIRhelper::logEvent(kEvents[int(format)]);
      break;
    }
    default:
      break;
  }
}

void AdsAdmobMy::onLoaded(AdFormat format, AdPlacementBanner& placement) {
  AdsHelper* ads = AdsHelper::Instance();
  bool isCl = format == AdFormat::bannerCl;
  if (isCl) statusShowCl = loaded;
  // The unit is marked only for a load that was asked for here. A further report of the same kind
  // finds the flag cleared and leaves units and timers alone.
  if (std::exchange(placement.isLoading, false)) {
    isNew[int(format)] = false;
    AdECPMItem& unit = placement.adECPM.list.at(placement.adECPM.idxCurrEcpm);
    unit.isLoaded = true;
    // Kept in seconds; put multiplies by 1000 again. A banner loaded while hidden gets neither a
    // time nor a timer.
    if (placement.isShow) unit.timeShow = adClock::now() / 1000;
    if (placement.isShow) reloadInTime(format, placement);
    if (placement.isShow && isCl) isShowingCollapse = true;
  }
  placement.isloaded = true;
  // The others are hidden only if this network is the current one, so a late load does not drive
  // out the banner that took over.
  if (format == AdFormat::banner && placement.isShow && ads->banners->bnCurrShow == adsType) ads->banners->hideOtherBanner(adsType);
  answer(placement, AD_State::AD_LOAD_OK);
  if (format != AdFormat::bannerRect) ads->banners->onBannerLoadOk(adsType);
}

void AdsAdmobMy::onFolded(const AdPlacementBanner& placement) {
  AdsHelper* ads = AdsHelper::Instance();
  ads->banners->isBannerClExpand = false;
  // An unfolding after a click is not counted but its folding arrives here all the same, so the
  // count is held at 0.
  StatusClViewShow = std::max(0, StatusClViewShow - 1);
  if (!placement.isShow) return;  // it went together with the screen that wanted it
  if (flagChangecl2Nm == 2) {
    cancel(timerOf(AdFormat::bannerCl));
    putNormalInstead(placement, placement.posBanner != 0);
  } else if (flagChangecl2Nm == 1 && ads->currConfig.typeAutoReloadBannerCl == 0 && StatusClViewShow == 0) {
    // Only the last folding starts the timer: with two unfolded, the first brings the count to 1
    // and nothing happens, the second brings it to 0.
    reloadInTime(AdFormat::bannerCl, placement);
  }
}
