// Banners at the edge of the screen during a run. A normal one is asked of one network after another; a collapsible one can be opened over
// the game, and a normal one stands in where it may not show. Asked for before the networks are ready, they come when these are.
#pragma once
#include "ads/ads_helper.h"

class AdBanner;
class AdNetworks;
class RemovedAds;

class Banners : public Trackable {
 public:
  explicit Banners(AdsHelper& helper);

  void showBanner(const std::string& placement, AD_BANNER_POS location, int orien, bool isCollapse, int width, float dxCenter);
  void hideBanner();
  void destroyBanner();

  bool showBannerCollapse(const std::string& placement, const std::string& bnPlReplace, AD_BANNER_POS location, int orien, int width,
                          float dxCenter, int dfFlagShow, int lvShow);
  void loadBannerCollapse(const std::string& placement, int dfFlagShow, int lvShow);
  void hideBannerCollapse(bool isDestroy);

  void showBannerRect(const std::string& placement, AD_BANNER_POS location, float width, float dxCenter, float dyVertical, int dfFlagShow);
  void hideBannerRect();

  // What networks tell.
  void onAdsInitSuc();
  void onBannerLoadOk(int type);
  void onBannerLoadFail(int type);
  void hideOtherBanner(int type);
  int bnOrien = 0, bnCurrShow = -1;  // 1 landscape; the network that was asked last
  bool isBannerClExpand = false;

 private:
  bool isOff() const;
  void showBNCircle();
  void watchBanner();
  void showOwn();
  bool mayCollapse(AdCfPlacement& rule, int lvShow);

  AdsHelper& helper;
  ObjectAdsCf& config;
  AdNetworks& networks;
  RemovedAds& removed;

  struct Banner {  // as it was asked for
    std::string placement, replacement;
    AD_BANNER_POS position = AD_BANNER_POS::TOP;
    bool isCollapse = false, waits = false;
    float width = 0, dxCenter = 0, dyVertical = 0;
  } normal, collapsible, rectangle;
  Ref<AdBanner> backdrop;  // of the normal one
  bool isInitSuc = false;  // the networks are ready
  bool isShowBanner = false, bnIsCl = false, isLoadBannerok = false;
  std::vector<int> triesBanner;  // networks still to be asked
  int idxBNShowCircle = 0;       // whose turn it is
  int deltaloverCountCl = 100;   // requests since the last collapsible one; the first of all passes
  int statusLoadBanner = 0;      // 1 loaded, -1 failed
  int64_t tbnLoadFail = 0, tbnLoadOk = 0;
};
