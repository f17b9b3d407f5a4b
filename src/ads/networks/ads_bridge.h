// The way to an ad plugin. Calls go down to one object of its class; what that reports, from threads of its own, is raised here on the main
// thread and in the same order. Reports that nobody listens to are lost.
#pragma once
#include "engine/core/event.h"
#include "engine/core/object.h"
#include "sdk/plugin.h"

enum class AdFormat { banner, bannerCl, bannerRect, nativeFull, full, gift, nativeCl, openAd, count };  // by the plugins' numbers
enum class AdNews { loaded, loadFail, showed, showFail, impression, click, rewarded, dismissed, paid };

struct AdReport {
  AdNews news;
  AdFormat format;
  std::string placement{}, adsId{};
  std::string err{};  // of a failure

  // What it brought: how sure the network is, and the value in millionths.
  int precisionType = 0;
  std::string currencyCode{};
  int64_t valueMicros = 0;

  // Where many networks bid for each ad: who won, how he calls its kind and place, and the value in dollars.
  std::string network{}, kind{}, networkPlacement{};
  double revenue = 0;
};

class AdsBridge : public Component {
 public:
  using BaseWithoutFields = Component;

  Event<const AdReport&> onReport;

 protected:
  virtual void begin() {}                                                         // when it is the one of its kind
  void open(const char* pluginClass);                                             // throws when there is no such plugin
  PluginValue call(const std::string& method, const PluginArguments& arguments);  // nothing happens without a plugin
  static bool isYes(const PluginValue& answer) { return answer == PluginValue(true); }

  // Plugins differ in how they tell the same: the whole report, or only what follows kind, placement and unit.
  virtual void hear(const std::string& method, const PluginArguments& arguments);
  virtual void readMore(AdReport& report, const PluginArguments& arguments) const;

 private:
  std::unique_ptr<PluginObject> plugin;
};

// The first of a kind that a scene makes is the one.
template <class T, class Base>
class FirstBridge : public Base {
 public:
  static T* Instance() { return live.get(); }
  void onCreate() override {
    if (live) return;
    live = static_cast<T*>(this);
    this->begin();
  }

 private:
  inline static Ref<T> live;
};
