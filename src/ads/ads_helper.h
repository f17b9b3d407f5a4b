// The game asks here for every ad: by the name of its place, and with a callback for how it went. Whether one may show now, and which
// network brings it, is decided by the configuration, in the class that the kind of ad has behind this door. What fills the screen tells
// AD_SHOW, then AD_REWARD_OK or _FAIL when it is a film that pays, and at last one closing state; nothing comes after that.
#pragma once
#include "ads/placement_rules.h"
#include "engine/core/event.h"
#include "engine/core/object.h"
#include "sdk/ad_layer.h"

class AdNetworks;
class AdScreen;
class AdsBase;
class Banners;
class Films;
class Interstitials;
class RemovedAds;

enum class AD_BANNER_POS { TOP, BOTTOM, CENTER, TOPDOWN };

class AdsHelper : public Component, public AdLayer {
 public:
  AdsHelper();
  ~AdsHelper() override;
  static AdsHelper* Instance();

  // Networks, each in its slot. Of the main one the second form is in use, as long as the first is there too.
  Ref<AdsBase> adsAdmob, adsAdmobMy, adsAdmobMyLower, adsIron, adsApplovinMax, adsApplovinMaxMy, adsApplovinMaxLow, adsMyTarget,
      adsMyYandex, adsToponMe;
  std::string OpenAdIdAndroid;
  bool isFullLoadStart = false, isGiftLoadStart = false, isFullLoadWhenClose = false, isGiftLoadWhenClose = false;

  inline static Event<int> CBShowFullGift;  // 1 an interstitial shows, 2 a film that pays

  // --- films that pay. 0: one shows, or the player needs none and has his reward; -1 not now, -2 none is there, -3 another ad shows, -4
  // they are off. Below 0 nothing is reported.
  int showGift(const std::string& placement, int level, AdCallBack report);
  void loadGift4ThisTurn(const std::string& placement, int level, AdCallBack report);
  bool isGift4Show(const std::string& placement, bool isAll);

  // --- interstitials. False: none showed, and nothing is reported.
  bool showFull(const std::string& placement, int level, AdCallBack report, const FullOptions& how = {}) override;
  void loadFull4ThisTurn(const std::string& placement, bool isSplash, int level, int typeImg, bool ischecknumover,
                         AdCallBack report) override;
  bool isFull4Show(const std::string& placement, bool isAll) override;
  bool showFullLower(const std::string& placement, AdCallBack report) override;

  bool isShowing();  // or is about to

  // --- banners
  void showBanner(const std::string& placement, AD_BANNER_POS location, int orien, bool isCollapse, int width, float dxCenter);
  bool showBannerCollapse(const std::string& placement, const std::string& bnPlReplace, AD_BANNER_POS location, int orien, int width,
                          float dxCenter, int dfFlagShow, int lvShow);
  void loadBannerCollapse(const std::string& placement, int dfFlagShow, int lvShow);
  void showBannerRect(const std::string& placement, AD_BANNER_POS location, float width, float dxCenter, float dyVertical, int dfFlagShow);
  void hideBanner();
  static void noBanner();  // hides it, if there are ads at all
  void hideBannerCollapse(bool isDestroy);
  void hideBannerRect();

  // --- the ad at the start, and native ones
  int isShowOpenAds(bool isShowFirst) override;
  void showNative(const std::string& placement, Object* view, bool stillShowWhenRmAd, int dfShow);  // or hides the view

  // --- without ads
  bool isRemoveAds(int flagCheckGift) override;
  bool comeUnasked();                                 // interstitials or banners, to this player
  bool hasFilmsToday();                               // else there are new ones tomorrow
  void setRemoveAds(int flag, int hours, int start);  // the hours add up, and 0 is for good
  void resetAdsSub();
  void removeAdsWithTimeInterval(int hours, std::function<void(bool)> done) override;

  // --- configuration
  void configWithRegion(bool iSFromFir) override;
  void parserConfigAdsPlacement(const std::string& text) override;
  AdCfPlacement* getCfAdsPlacement(const std::string& placement, int dfValue);  // made when missing; below 0: none then
  int placementFlag(const std::string& placement, int initial) override { return getCfAdsPlacement(placement, initial)->flagShow; }
  void setUnitId(const std::string& network, const std::string& format, const std::string& id) override;
  void setCfNtFull(const std::string& numbers) override;
  void checkChangeSpecialCon() override;

  void initAds();
  void onAdsInitSuc();                              // the networks are ready
  void clearCurrAds(const std::string& placement);  // drops what was loaded for it

  void onCreate() override;
  void onStart() override;
  void onFrame(float seconds) override;
  void onDestroy() override;

  // Behind the door. Networks report to them, and they ask each other; features have no business there.
  const std::unique_ptr<AdNetworks> networks;
  const std::unique_ptr<RemovedAds> removed;
  const std::unique_ptr<AdScreen> screen;
  const std::unique_ptr<Interstitials> interstitials;
  const std::unique_ptr<Films> films;
  const std::unique_ptr<Banners> banners;

 private:
  PlacementRules listAdCf;
};
