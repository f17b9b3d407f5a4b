// What fills the screen, by way of the AdMob plugin.
#pragma once
#include "ads/networks/admob_bridge.h"
#include "ads/networks/full_screen_ads.h"

class AdmobFullScreen : public FullScreenAds {
 protected:
  virtual AdmobBridge* bridge() const = 0;  // none: there are no ads

  bool ask(AdFormat format, const std::string& placement, const std::string& unit) override;
  bool open(AdFormat format, const AdPlacementFull& placement, int timeClose, int timeDelay) override;
  void drop(AdFormat format, const std::string& placement) override;
  void logPaid(const AdReport& report) override;
};
