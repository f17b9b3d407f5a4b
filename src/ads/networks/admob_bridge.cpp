/*
 * Turns typed requests into calls of the plugin by name. Most go through ask, which joins a verb
 * and the name of the format, while the arguments are put together in the order the plugin's
 * method takes them. The show calls return the plugin's answer as yes or no.
 */
#include "ads/networks/admob_bridge.h"

COMPONENT(AdsAdmobMyBridge, AdmobBridge)
COMPONENT(AdsAdmobMyLowBridge, AdmobBridge)

PluginValue AdmobBridge::ask(const char* what, AdFormat format, const PluginArguments& arguments) {
  // Indexed by the number of the format, so the order must follow AdFormat. "show" with the
  // rectangle's format becomes "showBannerRect".
  static const char* const kNames[] = {"Banner", "BannerCl", "BannerRect", "NativeFull", "Full", "Gift", "NativeCl", "OpenAd"};
  return call(std::string(what) + kNames[int(format)], arguments);
}
constexpr bool kTablet = false;

void AdmobBridge::setCfNtFull(const std::array<int, 5>& numbers) { call("setCfNtFull", PluginArguments(numbers.begin(), numbers.end())); }
void AdmobBridge::load(AdFormat format, const std::string& placement, const std::string& adsId) {
  PluginArguments arguments = {placement, adsId};
  if (format == AdFormat::banner || format == AdFormat::bannerCl) arguments.emplace_back(kTablet);
  ask("load", format, arguments);
}
void AdmobBridge::clearCurr(AdFormat format, const std::string& placement) { ask("clearCurr", format, {placement}); }

bool AdmobBridge::showFull(AdFormat format, const std::string& placement, int timeClose, int timeDelay) {
  PluginArguments arguments = {placement};
  // The number of arguments depends on the format: native ones send both times, interstitials the
  // delay alone, the rest just the placement.
  if (format == AdFormat::nativeFull) arguments.emplace_back(timeClose);
  if (format == AdFormat::nativeFull || format == AdFormat::full) arguments.emplace_back(timeDelay);
  return isYes(ask("show", format, arguments));
}
bool AdmobBridge::showBanner(AdFormat format, const std::string& placement, int pos, int width, int orien, float dxCenter) {
  return isYes(ask("show", format, {placement, pos, width, orien, kTablet, dxCenter}));
}
bool AdmobBridge::showBannerRect(const std::string& placement, int pos, float width, float dxCenter, float dyVertical) {
  return isYes(ask("show", AdFormat::bannerRect, {placement, pos, width, dxCenter, dyVertical}));
}
void AdmobBridge::hide(AdFormat format) { ask("hide", format, {}); }
void AdmobBridge::destroy(AdFormat format) { ask("destroy", format, {}); }
