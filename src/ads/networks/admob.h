// The main network. Remote configuration names its placements and their units; one unit of each kind comes with the game.
#pragma once
#include "ads/networks/admob_full_screen.h"

class AdsAdmobMy : public AdmobFullScreen {
 public:
  bool isBannerHigh = false;  // a banner of a dear unit drives out those of other networks

  std::string getname() override { return "adsmobMy"; }
  void AdsAwake() override { isEnable = true; }
  void InitAds() override;
  void checkFloorInitRemote() override;
  void setCfNtFull(const std::string& numbers) override;

  void loadOpenAd(const std::string& placement, AdCallBack) override;
  bool showOpenAd(const std::string& placement, bool isShow2, bool isDelay, AdCallBack) override;
  void loadNativeFull(const std::string& placement, AdCallBack) override;
  bool showNativeFull(const std::string&, bool isShow2, int timeClose, int timeDelay, bool isAutoCloseWhenClick, AdCallBack) override;
  bool showNative(const std::string&, AdsNativeObject*, bool isRefresh, AdCallBack) override;

  void loadBanner(const std::string& placement, bool isCollapse, AdCallBack) override;
  bool showBanner(const std::string& placement, bool isCollapse, int pos, int width, AdCallBack, float dxCenter, bool highP) override;
  void hideBanner() override { hide(AdFormat::banner); }
  void destroyBanner() override { hide(AdFormat::banner); }
  void loadCollapseBanner(const std::string& placement, AdCallBack) override;
  bool showCollapseBanner(const std::string& placement, const std::string& plBnReplace, int pos, int width, float dxCenter,
                          AdCallBack) override;
  void hideCollapseBanner() override { hide(AdFormat::bannerCl); }
  void destroyCollapseBanner() override;
  void loadRectBanner(const std::string& placement, AdCallBack) override;
  bool showRectBanner(const std::string& placement, int pos, float width, float dxCenter, float dyVertical, AdCallBack) override;
  void hideRectBanner() override { hide(AdFormat::bannerRect); }
  void destroyRectBanner() override { hide(AdFormat::bannerRect); }

  void onStart() override;

 protected:
  AdmobBridge* bridge() const override { return AdsAdmobMyBridge::Instance(); }

 private:
  void hear(const AdReport& report);

  void initNative();
  void initNativeFull();

  AdPlacements<AdPlacementBanner>& banners(AdFormat format);
  void loadUnits(AdFormat format, AdPlacementBanner* placement, AdCallBack report);
  void tryLoad(AdFormat format, AdPlacementBanner& placement);
  void tryNext(AdFormat format, AdPlacementBanner& placement);
  void reload(AdFormat format, AdPlacementBanner& placement);
  void reloadInTime(AdFormat format, const AdPlacementBanner& placement);
  bool put(AdFormat format, AdPlacementBanner* placement, int pos, AdCallBack report, const std::function<bool(const std::string&)>& ask);
  void hide(AdFormat format);
  void putNormalInstead(const AdPlacementBanner& placement, int pos);
  void hearBanner(const AdReport& report);
  void onLoaded(AdFormat format, AdPlacementBanner& placement);
  void onFolded(const AdPlacementBanner& placement);

  bool isShowHighPriorityBanner = false;  // only dear units were asked for

  // The collapsible banner, as it was asked for last.
  std::string clPlCurrShow;
  int bnClWidth = 0;
  float bnClDxCenter = 0;
  int flagChangecl2Nm = -1;  // after it was folded: 1 it is loaded anew in time, 2 a normal one takes its place
  bool isShowingCollapse = false;
  enum { none, loaded, clicked } statusShowCl = none;
  int StatusClViewShow = 0;  // how often it is unfolded now

  bool isdoinit = true;
};
