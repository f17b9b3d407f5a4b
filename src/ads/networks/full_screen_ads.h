// What fills the screen: interstitials and films, with their placements. A request to load asks the units of its placement one after
// another.
#pragma once
#include "ads/networks/ads_base.h"
#include "ads/networks/ads_bridge.h"

class FullScreenAds : public AdsBase {
 public:
  using BaseWithoutFields = AdsBase;

  int getFullLoaded(const std::string& placement) override;
  void clearCurrFull(const std::string& placement) override;
  void loadFull(const std::string& placement, AdCallBack) override;
  bool showFull(const std::string& placement, bool isShow2, float timeDelay, AdCallBack) override;
  int getGiftLoaded(const std::string& placement) override;
  void clearCurrGift(const std::string& placement) override;
  void loadGift(const std::string& placement, AdCallBack) override;
  bool showGift(const std::string& placement, float timeDelay, AdCallBack) override;

 protected:
  // What the network's own software does. False: it can't, and reports nothing.
  virtual bool ask(AdFormat format, const std::string& placement, const std::string& unit) = 0;
  virtual bool open(AdFormat format, const AdPlacementFull& placement, int timeClose, int timeDelay) = 0;
  virtual void drop(AdFormat, const std::string&) {}  // what it has for a placement
  virtual void logPaid(const AdReport& report) = 0;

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

  bool wasPaid = false;  // the last film; what else is reported of it doesn't count for the next
};
