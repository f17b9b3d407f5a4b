// The ways to further ad plugins. No network goes them yet: until one calls Initialize, they ask nothing and have nothing.
#pragma once
#include <array>

#include "ads/networks/ads_bridge.h"

// Ads at the start and native interstitials, for which many networks bid.
class AdsMaxMyBridge : public FirstBridge<AdsMaxMyBridge, AdsBridge> {
 public:
  void Initialize();  // throws when the game has no such plugin, like those below
  void setCfNtFull(const std::array<int, 5>& numbers) { call("setCfNtFull", PluginArguments(numbers.begin(), numbers.end())); }
  void setTestDevices(const std::string& devices) { call("setTestDevices", {devices}); }
  void loadOpenAd(const std::string& placement, const std::string& adsId) { call("loadOpenAd", {placement, adsId}); }
  bool showOpenAd(const std::string& placement) { return isYes(call("showOpenAd", {placement})); }
  void loadNativeFull(const std::string& placement, const std::string& adsId) { call("loadNativeFull", {placement, adsId}); }
  bool showNativeFull(const std::string& placement, int timeClose, int timeDelay) {
    return isYes(call("showNativeFull", {placement, timeClose, timeDelay}));
  }

 protected:
  void hear(const std::string& method, const PluginArguments& arguments) override;
  void readMore(AdReport& report, const PluginArguments& arguments) const override;
};

// Plugins that keep one ad of each kind, and know no placements.
class OneOfEachBridge : public AdsBridge {
 public:
  void Initialize();
  void addTestDevice(const std::string& deviceId) { call("addTestDevice", {deviceId}); }
  void setTestMode(bool isTestMode) { call("setTestMode", {isTestMode}); }
  void setBannerPos(int pos, int width, float dxCenter) { call("setBannerPos", {pos, width, dxCenter}); }
  void showBanner(const std::string& adsId, int pos, int width, int orien, bool iPad, float dxCenter) {
    call("showBanner", {adsId, pos, width, orien, iPad, dxCenter});
  }
  void hideBanner() { call("hideBanner", {}); }
  void clearCurrFull() { call("clearCurrFull", {}); }
  void loadFull(const std::string& adsId) { call("loadFull", {adsId}); }
  bool showFull() { return isYes(call("showFull", {})); }
  void clearCurrGift() { call("clearCurrGift", {}); }
  void loadGift(const std::string& adsId) { call("loadGift", {adsId}); }
  bool showGift() { return isYes(call("showGift", {})); }

 protected:
  virtual const char* pluginClass() const = 0;
  void hear(const std::string& method, const PluginArguments& arguments) override;
};
class AdsMyTargetBridge : public FirstBridge<AdsMyTargetBridge, OneOfEachBridge> {
  const char* pluginClass() const override { return "trovik.plugin.myads.mytarget.AdsMyTarget"; }
};
class AdsMyYandexBridge : public FirstBridge<AdsMyYandexBridge, OneOfEachBridge> {
  const char* pluginClass() const override { return "trovik.plugin.myads.myyandex.AdsMyYandex"; }
};

// Ads of our own at the start, from a file or an address.
class MyAdsOpenBridge : public FirstBridge<MyAdsOpenBridge, AdsBridge> {
 public:
  void Initialize() { open("trovik.plugin.myopenads.MyAdsOpen"); }
  void load(const std::string& path, bool isCache);  // a path that can't be one fails before this returns
  bool show(const std::string& path, int flagBtNo, int isFull) { return isYes(call("show", {path, flagBtNo, isFull})); }
  void loadAndShow(const std::string& path, bool isCache, int flagBtNo, int isFull) {
    call("loadAndShow", {path, isCache, flagBtNo, isFull});
  }

 protected:
  void hear(const std::string& method, const PluginArguments& arguments) override;
};
