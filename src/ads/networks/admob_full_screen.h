// What fills the screen, by way of the AdMob plugin. A request to load asks the units of its placement one after another.
#pragma once
#include "ads/networks/admob_bridge.h"
#include "ads/networks/ads_base.h"

class AdmobFullScreen : public AdsBase {
 public:
  using BaseWithoutFields = AdsBase;

  int getFullLoaded(const std::string& placement) override;
  void clearCurrFull(const std::string& placement) override;
  void loadFull(const std::string& placement, AdCallBack) override;
  bool showFull(const std::string& placement, bool isShow2, float timeDelay, AdCallBack) override;

 protected:
  virtual AdmobBridge* bridge() const = 0;  // none: there are no ads

  static void answer(AdPlacementBase& placement, AD_State state);  // to whoever had it loaded

  static int isReady(const AdPlacementFull* placement);  // 2: an ad of a dear unit
  void clearCurr(AdFormat format, const std::string& asked, AdPlacementFull* placement);
  void load(AdFormat format, AdPlacementFull* placement, AdCallBack report);
  bool show(AdFormat format, AdPlacementFull* placement, AdCallBack report, float delay = 0, int timeClose = 0, int timeDelay = 0);
  void hearFull(const AdReport& report);

  bool isNew[int(AdFormat::count)] = {};  // other units came while one was loading: the first of them is next

 private:
  AdPlacements<AdPlacementFull>& table(AdFormat format);
  void tryLoad(AdFormat format, AdPlacementFull& placement);
  void tryNext(AdFormat format, AdPlacementFull& placement);
  bool begin(AdFormat format, AdPlacementFull& placement, const AdCallBack& report, int timeClose, int timeDelay);
  void end(AdFormat format, const std::string& placement, const std::vector<AD_State>& how);
  void loadNext(AdFormat format, const std::string& placement);
  void logPaid(const AdReport& report);

  bool wasPaid = false;  // the last film; what else is reported of it doesn't count for the next
};
