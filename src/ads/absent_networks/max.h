// A service that has many networks bid for each ad. What it needs of the service's own software stands here; no game has that yet, and
// without it there are no ads.
#pragma once
#include "ads/networks/full_screen_ads.h"

class AdAuction {
 public:
  virtual ~AdAuction() = default;

  Event<> onReady;
  Event<const AdReport&> onReport;  // on the main thread; it names the unit, and no placement

  virtual void start(const std::string& key) = 0;
  virtual std::string country() = 0;
  virtual void load(AdFormat format, const std::string& unit) = 0;
  virtual void show(AdFormat format, const std::string& unit) = 0;
  virtual bool isFilmReady(const std::string& unit) = 0;

  // A banner loads as soon as it is made, and is filled anew from time to time.
  virtual void createBanner(const std::string& unit, bool isAtTop) = 0;
  virtual void fitBanner(const std::string& unit, bool isAdaptive, int width) = 0;  // in points; an adaptive one is as wide as the screen
  virtual void moveBanner(const std::string& unit, bool isAtTop) = 0;
  virtual void showBanner(const std::string& unit) = 0;
  virtual void hideBanner(const std::string& unit) = 0;
  virtual void destroyBanner(const std::string& unit) = 0;
};

class AdsMax : public FullScreenAds {
 public:
  inline static AdAuction* auction = nullptr;

  std::string getname() override { return "max"; }
  void AdsAwake() override { isEnable = true; }
  void InitAds() override;
  int getGiftLoaded(const std::string& placement) override;

  void loadBanner(const std::string& placement, bool isCollapse, AdCallBack) override;
  bool showBanner(const std::string& placement, bool isCollapse, int pos, int width, AdCallBack, float dxCenter, bool highP) override;
  void hideBanner() override;
  void destroyBanner() override;

  void onStart() override;

 protected:
  bool ask(AdFormat format, const std::string& placement, const std::string& unit) override;
  bool open(AdFormat format, const AdPlacementFull& placement, int timeClose, int timeDelay) override;
  void logPaid(const AdReport& report) override;

 private:
  void begin();
  void hear(const AdReport& report);
  void hearBanner(const AdReport& report, AdPlacementBanner& placement);
  void put(const AdPlacementBanner& placement);

  bool isAdsInited = false;
  std::string banner;  // the unit of the one that was made
  int bnWidth = 0;     // below -1 adaptive; small ones mean the usual width
};
