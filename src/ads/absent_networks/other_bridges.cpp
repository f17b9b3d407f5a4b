/*
 * Brings the events of four ad plugins into the one form of AdReport. Each bridge opens its plugin
 * by class name and sends it orders by method name; answers come back to hear as a name and a list
 * of arguments, from which a report is made for onReport. Arguments are read by position and type,
 * so a list of another shape throws.
 */
#include "ads/absent_networks/other_bridges.h"

COMPONENT(AdsMaxMyBridge, AdsBridge)
COMPONENT(AdsMyTargetBridge, OneOfEachBridge)
COMPONENT(AdsMyYandexBridge, OneOfEachBridge)
COMPONENT(MyAdsOpenBridge, AdsBridge)

static std::string text(const PluginArguments& arguments, size_t i) { return std::get<std::string>(arguments.at(i)); }

void AdsMaxMyBridge::Initialize() {
  open("trovik.plugin.myads.adsmax.AdsMaxMy");
  call("Initialize", {});
}
void AdsMaxMyBridge::hear(const std::string& method, const PluginArguments& arguments) {
  AdFormat format = AdFormat(std::get<int>(arguments.at(0)));
  if (format == AdFormat::openAd || format == AdFormat::nativeFull) AdsBridge::hear(method, arguments);
}
// Loaded news takes its network from index 3 and then goes on to the base. Paid news ends here,
// with its own layout up to index 7, where the revenue must be a double, for std::get throws on
// another type.
void AdsMaxMyBridge::readMore(AdReport& report, const PluginArguments& arguments) const {
  if (report.news == AdNews::loaded || report.news == AdNews::paid) report.network = text(arguments, 3);
  if (report.news != AdNews::paid) return AdsBridge::readMore(report, arguments);
  report.kind = text(arguments, 4);  // then its own name for the placement
  report.networkPlacement = text(arguments, 6);
  report.revenue = std::get<double>(arguments.at(7));
}

void OneOfEachBridge::Initialize() {
  open(pluginClass());
  call("Initialize", {});
}
// A name is a format followed by news: onGiftReward gives gift and rewarded, onFullLoadFail gives
// full and loadFail. Names that fit neither table are dropped.
void OneOfEachBridge::hear(const std::string& method, const PluginArguments& arguments) {
  static const std::pair<std::string, AdFormat> kFormats[] = {
      {"onBanner", AdFormat::banner}, {"onFull", AdFormat::full}, {"onGift", AdFormat::gift}};
  static const std::map<std::string, AdNews> kNews = {
      {"Loaded", AdNews::loaded},         {"LoadFail", AdNews::loadFail},      {"Open", AdNews::showed},
      {"Showed", AdNews::showed},         {"FailedToShow", AdNews::showFail},  {"Click", AdNews::click},
      {"Impression", AdNews::impression}, {"Impresstion", AdNews::impression}, {"Reward", AdNews::rewarded},
      {"Close", AdNews::dismissed},       {"Dismissed", AdNews::dismissed},    {"PaidEvent", AdNews::paid}};
  for (const auto& [prefix, format] : kFormats) {
    if (!method.starts_with(prefix)) continue;
    auto found = kNews.find(method.substr(prefix.size()));
    if (found == kNews.end()) return;
    // The format and two empty texts go in front, so the plugin's own first argument becomes index
    // 3 for readMore.
    PluginArguments all = {int(format), std::string(), std::string()};
    all.insert(all.end(), arguments.begin(), arguments.end());
    AdReport report{found->second, format};
    readMore(report, all);
    return onReport(report);
  }
}

void MyAdsOpenBridge::load(const std::string& path, bool isCache) {
  constexpr size_t kShortest = 5;
  // Only the length is looked at: four characters fail without the plugin being asked.
  if (path.size() >= kShortest)
    call("load", {path, isCache});
  else
    onReport({AdNews::loadFail, AdFormat::openAd, "", "", "Path not correct"});
}
void MyAdsOpenBridge::hear(const std::string& method, const PluginArguments& arguments) {
  static const std::map<std::string, AdNews> kNews = {
      {"onLoaded", AdNews::loaded}, {"onLoadFail", AdNews::loadFail}, {"onStart", AdNews::showed}, {"onClose", AdNews::dismissed}};
  if (auto found = kNews.find(method); found != kNews.end())
    onReport({found->second, AdFormat::openAd, "", "", arguments.empty() ? "" : text(arguments, 0)});
}
