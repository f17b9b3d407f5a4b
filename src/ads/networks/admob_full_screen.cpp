/*
 * Carries the requests of the full screen logic to the AdMob plugin and logs what its ads earn.
 * Without a bridge, asking and opening return false and dropping does nothing.
 */
#include "ads/networks/admob_full_screen.h"

#include "sdk/fir_helper.h"

bool AdmobFullScreen::ask(AdFormat format, const std::string& placement, const std::string& unit) {
  AdmobBridge* plugin = bridge();
  // False means that nothing was asked of the plugin. The form of the unit is checked for all
  // kinds but rewarded ones.
  if (!plugin || (format != AdFormat::gift && unit.find("ca-app-pub") == unit.npos)) return false;
  plugin->load(format, placement, unit);
  return true;
}
bool AdmobFullScreen::open(AdFormat format, const AdPlacementFull& placement, int timeClose, int timeDelay) {
  AdmobBridge* plugin = bridge();
  return plugin && plugin->showFull(format, placement.placement, timeClose, timeDelay);
}
void AdmobFullScreen::drop(AdFormat format, const std::string& placement) {
  if (AdmobBridge* plugin = bridge()) plugin->clearCurr(format, placement);
}

// The second of two counts as income, but not as one more ad.
void AdmobFullScreen::logPaid(const AdReport& report) {
  constexpr int kOpenAdPaid = 10;
  bool isGift = report.format == AdFormat::gift, isOpen = report.format == AdFormat::openAd,
       isNative = report.format == AdFormat::nativeFull;
  FIRhelper::logEventAdsPaidAdmob(isOpen ? kOpenAdPaid : int(report.format), report.adsId, report.precisionType, report.currencyCode,
                                  report.valueMicros);
  // The income is logged above this line, so a second ad still counts there. Rewarded ads have no
  // second.
  if (!isGift && (isOpen ? isOpenAd2 : isNative ? isFullNt2 : isFull2)) return;
  std::string name = isGift ? "show_ads_reward_imp" : "show_ads_full_imp";
  FIRhelper::logEvent("show_ads_total_imp");
  FIRhelper::logEvent(name);
  // A native ad of network 0 gives "show_ads_full_imp_0_nt".
  FIRhelper::logEvent(name + "_" + std::to_string(adsType) + (isOpen ? "_oad" : isNative ? "_nt" : ""));
}
