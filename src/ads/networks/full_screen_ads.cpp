/*
 * Takes each full-screen placement through loading, showing and closing. load starts with the
 * first unit and tryNext moves on after a failure, until hearFull gets an ad or tryLoad gives up;
 * show opens a loaded ad through begin, and end clears it, answers the caller and has the next one
 * loaded. The state is in the placement: isLoading and isloaded decide which calls go on, cbLoad
 * and cbShow hold whoever waits. A subclass does the real asking and opening and has to pass its
 * plugin's reports to hearFull, or a request stays open.
 */
#include "ads/networks/full_screen_ads.h"

#include "engine/core/time.h"
#include "sdk/fir_helper.h"

// A format not named here lands among the interstitials, so banner reports have to be sorted out
// before hearFull.
AdPlacements<AdPlacementFull>& FullScreenAds::table(AdFormat format) {
  if (format == AdFormat::openAd) return dicPLOpenAd;
  if (format == AdFormat::nativeFull) return dicPLNtFull;
  return format == AdFormat::gift ? dicPLGift : dicPLFull;
}

int FullScreenAds::getFullLoaded(const std::string& placement) { return isReady(getPlFull(placement, true)); }
void FullScreenAds::clearCurrFull(const std::string& placement) { clearCurr(AdFormat::full, placement, getPlFull(placement, true)); }
void FullScreenAds::loadFull(const std::string& placement, AdCallBack report) {
  load(AdFormat::full, getPlFull(placement, false), std::move(report));
}
bool FullScreenAds::showFull(const std::string& placement, bool isShow2, float timeDelay, AdCallBack report) {
  isFull2 = isShow2;
  return show(AdFormat::full, getPlFull(placement, true), std::move(report), timeDelay);
}

int FullScreenAds::getGiftLoaded(const std::string& placement) { return isReady(getPlGift(placement)); }
void FullScreenAds::clearCurrGift(const std::string& placement) { clearCurr(AdFormat::gift, placement, getPlGift(placement)); }
void FullScreenAds::loadGift(const std::string& placement, AdCallBack report) {
  load(AdFormat::gift, getPlGift(placement), std::move(report));
}
bool FullScreenAds::showGift(const std::string& placement, float timeDelay, AdCallBack report) {
  return show(AdFormat::gift, getPlGift(placement), std::move(report), timeDelay);
}

// --- loading -----------------------------------------------------------------------------------------------------------------------------
void FullScreenAds::answer(AdPlacementBase& placement, AD_State state) {
  // The callback is taken out before it runs, so a request is answered once and the callback may
  // start a new load that keeps its own.
  if (AdCallBack report = std::exchange(placement.cbLoad, nullptr)) report(state);
}

int FullScreenAds::isReady(const AdPlacementFull* placement) {
  if (!placement || !placement->isloaded) return 0;
  // With idxHighPriority 1, an ad of unit 0 or 1 gives 2 and one of unit 2 gives 1; at -1 none
  // counts as dear.
  return placement->isAdHigh && placement->adECPM.idxHighPriority >= placement->adECPM.idxCurrEcpm ? 2 : 1;
}
void FullScreenAds::clearCurr(AdFormat format, const std::string& asked, AdPlacementFull* placement) {
  if (isReady(placement) != 1) return;
  drop(format, asked);
  placement->isloaded = placement->isAdHigh = false;
}

void FullScreenAds::load(AdFormat format, AdPlacementFull* placement, AdCallBack report) {
  if (!placement) {
    if (report) report(AD_State::AD_LOAD_FAIL);
    return;
  }
  if (placement->isloaded || placement->isLoading) return;
  placement->cbLoad = std::move(report);
  isNew[int(format)] = false;
  placement->countLoad = placement->adECPM.idxCurrEcpm = 0;
  tryLoad(format, *placement);
}

void FullScreenAds::tryLoad(AdFormat format, AdPlacementFull& placement) {
  AdECPMs& units = placement.adECPM;
  if (units.idxCurrEcpm >= int(units.list.size())) units.idxCurrEcpm = 0;
  // Units 0 to 2 with toTryLoad 1: each is asked once, then after the pause countLoad is 1 and the
  // request fails. With 2, unit 2 gets a second turn before that.
  placement.isLoading = !units.list.empty() && placement.countLoad < toTryLoad;
  placement.isloaded = false;
  placement.isAdHigh = units.idxCurrEcpm <= units.idxHighPriority;
  if (placement.isLoading && ask(format, placement.placement, units.list[units.idxCurrEcpm].adsId)) return;
  // Cleared before the answer, or a load started from the callback would be turned away.
  placement.isLoading = false;
  answer(placement, AD_State::AD_LOAD_FAIL);
}

// A unit had none. The last one is asked again after a while, as often as the network may try.
void FullScreenAds::tryNext(AdFormat format, AdPlacementFull& placement) {
  AdECPMs& units = placement.adECPM;
  if (units.idxCurrEcpm + 1 < int(units.list.size())) {
    // isNew is kept per format, and exchange clears it, so the list is started over once and not
    // at each failure.
    units.idxCurrEcpm = std::exchange(isNew[int(format)], false) ? 0 : units.idxCurrEcpm + 1;
    return tryLoad(format, placement);
  }
  constexpr double kPause = 1;
  runOnMain(
      [self = Ref(this), format, &placement] {
        // An ad may have come during the pause, which clears isLoading. self is tested first
        // because the placement lives inside it.
        if (!self || !placement.isLoading) return;
        ++placement.countLoad;
        self->tryLoad(format, placement);
      },
      kPause);
}

// --- showing -----------------------------------------------------------------------------------------------------------------------------
// Answers come after what is being done now.
static void tell(const AdCallBack& report, const std::vector<AD_State>& states) {
  for (AD_State state : states)
    if (report) runOnMain([report, state] { report(state); });
}
static std::vector<AD_State> failed(AdFormat format) {
  if (format == AdFormat::gift) return {AD_State::AD_REWARD_FAIL, AD_State::AD_SHOW_FAIL};
  return {AD_State::AD_SHOW_FAIL};
}

bool FullScreenAds::show(AdFormat format, AdPlacementFull* placement, AdCallBack report, float delay, int timeClose, int timeDelay) {
  if (!placement || !placement->isloaded) return false;
  // Without a delay the return value says whether it opened. With one, true is a promise, and a
  // failure comes through the callback.
  if (delay <= 0) return begin(format, *placement, report, timeClose, timeDelay);
  runOnMain(
      [self = Ref(this), format, placement, report, timeClose, timeDelay] {
        if (!self || self->begin(format, *placement, report, timeClose, timeDelay)) return;
        tell(report, failed(format));
        self->loadNext(format, placement->placement);
      },
      delay);
  return true;
}
bool FullScreenAds::begin(AdFormat format, AdPlacementFull& placement, const AdCallBack& report, int timeClose, int timeDelay) {
  if (!open(format, placement, timeClose, timeDelay)) {
    placement.isloaded = false;  // or it would be offered again and again
    return false;
  }
  // Done only after open succeeded, so a failed try leaves the earlier callback where it is.
  tell(std::exchange(placement.cbShow, report), failed(format));  // one that was promised before and never came
  if (format == AdFormat::gift) wasPaid = false;
  return true;
}

// It has gone, or could not show.
void FullScreenAds::end(AdFormat format, const std::string& name, const std::vector<AD_State>& how) {
  if (AdPlacementFull* placement = table(format).find(name)) {
    placement->isloaded = false;
    // Emptied here, so a second report of the end has nobody left to tell.
    tell(std::exchange(placement->cbShow, nullptr), how);
  }
  loadNext(format, name);
}
void FullScreenAds::loadNext(AdFormat format, const std::string& name) { format == AdFormat::gift ? onGiftClose(name) : onFullClose(name); }

// --- what the plugin reports -------------------------------------------------------------------------------------------------------------
void FullScreenAds::hearFull(const AdReport& report) {
  AdFormat format = report.format;
  AdPlacementFull* placement = table(format).find(report.placement);
  bool isNative = format == AdFormat::nativeFull;
  switch (report.news) {
    case AdNews::loaded:
      if (placement) {
        placement->isLoading = isNew[int(format)] = false;
        placement->isloaded = true;
        answer(*placement, AD_State::AD_LOAD_OK);
      }
      if (isNative) FIRhelper::logEvent(placement ? "admob_nt_rq1" : "admob_nt_rq2");
      break;
    case AdNews::loadFail:
      // A failure that comes when nothing is loading any more must not start another round.
      if (placement && placement->isLoading) tryNext(format, *placement);
      break;
    case AdNews::showed:
      if (placement) tell(placement->cbShow, {AD_State::AD_SHOW});
      break;
    case AdNews::showFail:
      end(format, report.placement, failed(format));
      break;
    case AdNews::rewarded:
      // The reward is noted here and told at dismissal. One that comes after a paid film was
      // dismissed is ignored until begin clears wasPaid, or the next film would count as earned
      // unseen.
      if (!wasPaid) isRewardCom = true;
      break;
    case AdNews::dismissed:
      if (format == AdFormat::gift) {
        bool isPaid = std::exchange(isRewardCom, false);
        wasPaid |= isPaid;
        end(format, report.placement, {isPaid ? AD_State::AD_REWARD_OK : AD_State::AD_REWARD_FAIL, AD_State::AD_CLOSE});
      } else {
        end(format, report.placement, {AD_State::AD_CLOSE});
      }
      break;
    case AdNews::impression:
      if (isNative) FIRhelper::logEvent("admob_nt_imp");
      break;
    case AdNews::click:
      if (isNative) FIRhelper::logEvent(isFullNt2 ? "show_ads_full2_nt_click" : "show_ads_full_nt_click");
      break;
    case AdNews::paid:
      logPaid(report);
      break;
  }
}
