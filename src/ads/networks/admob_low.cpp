/*
 * Starts the second plugin object, passes its interstitial reports on to the full screen logic and
 * fills the table of units from a saved setting.
 */
#include "ads/networks/admob_low.h"

#include "base/saved.h"
#include "sdk/ad_settings.h"

COMPONENT(AdsAdmobMyLow, AdmobFullScreen)

void AdsAdmobMyLow::onStart() {
  fullAdNetwork = giftAdNetwork = "admob";
  if (AdmobBridge* plugin = bridge()) {
    plugin->Initialize();
    plugin->onReport.listen(*this, [this](const AdReport& report) {
      if (report.format == AdFormat::full) hearFull(report);
    });
  }
  checkFloorInitRemote();
}

// Its units have a setting of their own, which remote configuration writes.
void AdsAdmobMyLow::checkFloorInitRemote() {
  std::string config = adKept::lowFloorUnits;
  fillTable(dicPLFull, config, AdIdsConfig::AdmobPlFullImg);
  // Comes after fillTable, since it copies from the default placement made there.
  fillSecond(dicPLFull, config);
}
