/*
 * Brings what a plugin reports from its own threads to the main thread as an AdReport. open lists
 * the bridge and gives the plugin a callback that holds just its number; the callback queues hear,
 * which checks method and format, reads placement and unit, lets readMore add what depends on the
 * news, and raises onReport. An unknown method, or one that doesn't fit the format, ends there
 * without a report.
 */
#include "ads/networks/ads_bridge.h"

#include "engine/core/time.h"

// Threads of plugins know a bridge by its number only.
static std::vector<Ref<AdsBridge>>& opened() {
  static std::vector<Ref<AdsBridge>> all;
  return all;
}

void AdsBridge::open(const char* pluginClass) {
  // Entries are appended and not taken out, so the number taken before push_back stays this
  // bridge's index.
  size_t number = opened().size();
  opened().push_back(this);
  plugin = ::plugin().create(pluginClass, [number](const std::string& method, const PluginArguments& arguments) {
    // Method and arguments are copied, since the references may be gone when the main thread gets
    // to them.
    runOnMain([number, method, arguments] {
      if (AdsBridge* bridge = opened()[number].get()) bridge->hear(method, arguments);
    });
  });
}
PluginValue AdsBridge::call(const std::string& method, const PluginArguments& arguments) {
  return plugin ? plugin->call(method, arguments) : PluginValue();
}

void AdsBridge::hear(const std::string& method, const PluginArguments& arguments) {
  auto bit = [](AdFormat format) { return 1 << int(format); };
  // With eight formats kAll is 255, and kGift is 1 << 5, that is 32.
  static const int kAll = bit(AdFormat::count) - 1, kGift = bit(AdFormat::gift),
                   kScreen = bit(AdFormat::nativeFull) | bit(AdFormat::full) | kGift | bit(AdFormat::openAd);
  struct Kind {
    const char* method;
    AdNews news;
    int formats;  // others don't report it
  };
  static const Kind kKinds[] = {{"onLoaded", AdNews::loaded, kAll},      {"onLoadFail", AdNews::loadFail, kAll},
                                {"onShowed", AdNews::showed, kAll},      {"onShowFail", AdNews::showFail, kScreen},
                                {"onClick", AdNews::click, kAll},        {"onImpresstion", AdNews::impression, kAll},
                                {"onRewarded", AdNews::rewarded, kGift}, {"onDismissed", AdNews::dismissed, kAll},
                                {"onPaidEvent", AdNews::paid, kAll},     {"onDesTroyAd", AdNews::rewarded, kGift}};
  const Kind* kind = std::find_if(std::begin(kKinds), std::end(kKinds), [&](const Kind& one) { return one.method == method; });
  int format = std::get<int>(arguments.at(0));
  // The range is tested before the number is used as a shift.
  if (kind == std::end(kKinds) || format < 0 || format >= int(AdFormat::count) || !(kind->formats & bit(AdFormat(format)))) return;

  AdReport report{kind->news, AdFormat(format), std::get<std::string>(arguments.at(1)), std::get<std::string>(arguments.at(2))};
  readMore(report, arguments);
  onReport(report);
}
void AdsBridge::readMore(AdReport& report, const PluginArguments& arguments) const {
  if (report.news == AdNews::loadFail || report.news == AdNews::showFail) report.err = std::get<std::string>(arguments.at(3));
  if (report.news != AdNews::paid) return;
  report.precisionType = std::get<int>(arguments.at(3));
  report.currencyCode = std::get<std::string>(arguments.at(4));
  report.valueMicros = std::get<int64_t>(arguments.at(5));
}
