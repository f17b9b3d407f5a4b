// The calls of the AdMob plugin.
#pragma once
#include <array>

#include "ads/networks/ads_bridge.h"

class AdmobBridge : public AdsBridge {
 public:
  void Initialize() { call("Initialize", {}); }
  void setCfNtFull(const std::array<int, 5>& numbers);

  // Whatever is asked for a placement is reported under its name.
  void load(AdFormat format, const std::string& placement, const std::string& adsId);
  void clearCurr(AdFormat format, const std::string& placement);

  // Whether it comes. Native ones may be closed after timeClose seconds and wait for timeDelay milliseconds.
  bool showFull(AdFormat format, const std::string& placement, int timeClose, int timeDelay);
  bool showBanner(AdFormat format, const std::string& placement, int pos, int width, int orien, float dxCenter);
  bool showBannerRect(const std::string& placement, int pos, float width, float dxCenter, float dyVertical);
  void hide(AdFormat format);
  void destroy(AdFormat format);

 protected:
  void begin() override { open("trovik.plugin.myads.adsmob.AdsAdmobMy"); }

 private:
  PluginValue ask(const char* what, AdFormat format, const PluginArguments& arguments);
};

// Two objects of the plugin, which know nothing of each other: the main network's, and that of the cheap interstitials.
class AdsAdmobMyBridge : public FirstBridge<AdsAdmobMyBridge, AdmobBridge> {};
class AdsAdmobMyLowBridge : public FirstBridge<AdsAdmobMyLowBridge, AdmobBridge> {};
