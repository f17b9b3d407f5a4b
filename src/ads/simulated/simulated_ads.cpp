/*
 * Plays the part of an ad plugin: it takes calls by name, shows views of its own and reports back
 * through the listener. A placement is loaded, then shown; full-screen ads open later through a
 * timer, banners at once or when their ad has loaded. loaded, promised and banners carry the state
 * between calls, and adTest bends the course to play out failures. The ad at the start is apart
 * from this: openAd answers plugin methods of its own, and OpenAdOnReturn asks the game for it
 * when the app comes back.
 */
#include "ads/simulated/simulated_ads.h"

#include <future>

#include "ads/simulated/ad_views.h"
#include "engine/app/robot.h"
#include "engine/core/template.h"
#include "engine/ui/button.h"
#include "sdk/plugin.h"

// How ads behave: refuse makes show answer false, none makes loads fail, late adds 5 seconds
// before a full-screen ad opens, silent lets its show answer true and then reports nothing, fails
// reports onShowFail instead of opening a view, early ends the view unseen after 1 second, twice
// doubles what tell sends, belated holds back the reward and the dismissal by 10 seconds.
ENUM(AdTest, ok, refuse, late, silent, none, fails, early, twice, belated)

namespace {
constexpr double kLoading = 0.1, kLate = 5, kBelated = 10;  // seconds of real time
constexpr float kLeftAfter = 1;
const int kPrecision = 1;
const std::string kCurrency = "USD";
constexpr int64_t kWorth = 1500;  // millionths, made up

// By the numbers that reports have, and by the words that calls have.
enum Format { kBanner, kCollapsible, kRectangle, kNativeFull, kFull, kFilm, kOpen = 7 };
// The word is the tail of a method name: "showBannerCl" is show for kCollapsible. Whole names are
// compared, so "Banner" doesn't catch it.
constexpr std::pair<const char*, Format> kFormats[] = {
    {"Banner", kBanner}, {"BannerCl", kCollapsible}, {"BannerRect", kRectangle}, {"NativeFull", kNativeFull}, {"Full", kFull},
    {"Gift", kFilm},     {"OpenAd", kOpen}};

AdView& showView(const char* path, std::function<void(bool seen)> onEnd) {
  AdView& view = *instantiate(Template::named(path)).getInChildren<AdView>();
  view.onEnd = std::move(onEnd);
  if (adTest == AdTest::early)
    runOnMain(
        [left = Ref(view)] {
          if (left) left->end(false);
        },
        kLeftAfter);
  return view;
}

class SimulatedAds final : public PluginObject, public Trackable {
 public:
  explicit SimulatedAds(PluginListener listener) : listener(std::move(listener)) {}
  ~SimulatedAds() override {
    for (auto& [format, banner] : banners) take(banner);
  }
  PluginValue call(const std::string& method, const PluginArguments& arguments) override;

 private:
  // Copied into the callbacks, so a report names the unit that was loaded then, even if a later
  // load replaces it.
  struct Ad {
    Format format;
    std::string placement, id;
  };
  struct Banner {  // as it was asked for last
    std::string placement;
    int where = 0;
    float width = 0;
    vec2 offset{0, 0};
    // Stays set until hide, so that a banner asked for too early appears when its ad has loaded,
    // and a later load renews it.
    bool wanted = false;
    int shown = 0;  // how many there have been
    Ref<AdBanner> view;
  };

  PluginValue load(Format format, const PluginArguments& arguments);
  PluginValue show(Format format, const PluginArguments& arguments);
  PluginValue hide(Format format, const PluginArguments& arguments);
  PluginValue destroy(Format format, const PluginArguments& arguments);
  PluginValue clearCurr(Format format, const PluginArguments& arguments);

  void open(const Ad& ad, int promise, int closedAfter);
  bool put(Format format, Banner& banner);
  static void take(Banner& banner) {
    if (AdBanner* view = banner.view.get()) ::destroy(*view->object);
  }
  void after(double seconds, std::function<void()> action);
  void tell(const char* method, const Ad& ad, const PluginArguments& more = {});

  PluginListener listener;
  using Place = std::pair<Format, std::string>;
  std::map<Place, std::string> loaded;  // the units of each placement
  std::map<Place, int> promised;        // how often it was: an ad that was asked for again before it came comes once
  std::map<Format, Banner> banners;
};

// Needed only for its initialiser, which registers the plugin class and the robot's word when the
// program starts.
[[maybe_unused]] const bool added = [] {
  addPluginClass("trovik.plugin.myads.adsmob.AdsAdmobMy",
                 [](PluginListener listener) { return std::make_unique<SimulatedAds>(std::move(listener)); });
  Robot::teach("ad", [](const Robot::Words& words) {
    if (!enumFromName(words.at(1), adTest))
      throw std::runtime_error("an ad can be ok, refuse, late, silent, none, fails, early, twice or belated");
  });
  return true;
}();

// --- what is asked -----------------------------------------------------------------------------------------------------------------------
PluginValue SimulatedAds::call(const std::string& method, const PluginArguments& arguments) {
  using Deed = PluginValue (SimulatedAds::*)(Format, const PluginArguments&);
  static const std::pair<std::string, Deed> kDeeds[] = {{"load", &SimulatedAds::load},
                                                        {"show", &SimulatedAds::show},
                                                        {"hide", &SimulatedAds::hide},
                                                        {"destroy", &SimulatedAds::destroy},
                                                        {"clearCurr", &SimulatedAds::clearCurr}};
  for (const auto& [word, deed] : kDeeds)
    for (auto [name, format] : kFormats)
      if (method == word + name) return (this->*deed)(format, arguments);
  bool isKnown = method == "Initialize" || method == "setCfNtFull" || method == "setTestDevices";
  // Throws, so that a misspelt call shows; the three names above are accepted and do nothing.
  if (!isKnown) throw std::runtime_error("the plugin has no method " + method);
  return {};
}

PluginValue SimulatedAds::load(Format format, const PluginArguments& arguments) {
  Ad ad{format, std::get<std::string>(arguments.at(0)), std::get<std::string>(arguments.at(1))};
  after(kLoading, [this, ad] {
    if (adTest == AdTest::none) return tell("onLoadFail", ad, {"there is no ad"});
    loaded[{ad.format, ad.placement}] = ad.id;
    tell("onLoaded", ad);
    // Looked up by format, but put goes by the banner's own placement, and does nothing if the
    // banner isn't wanted.
    if (auto banner = banners.find(ad.format); banner != banners.end()) put(ad.format, banner->second);
  });
  return {};
}
PluginValue SimulatedAds::clearCurr(Format format, const PluginArguments& arguments) {
  loaded.erase({format, std::get<std::string>(arguments.at(0))});
  return {};
}

PluginValue SimulatedAds::show(Format format, const PluginArguments& arguments) {
  std::string placement = std::get<std::string>(arguments.at(0));
  // Relies on the order of Format, where the three banners come first. They answer whether one
  // shows now.
  if (format <= kRectangle) {
    Banner& banner = banners[format];
    banner.placement = placement;
    banner.where = std::get<int>(arguments.at(1));
    banner.wanted = true;
    if (format == kRectangle) {
      banner.width = std::get<float>(arguments.at(2));
      banner.offset = {std::get<float>(arguments.at(3)), std::get<float>(arguments.at(4))};
    } else {
      // These two formats bring the width as an int and a sideways offset at place 5; the
      // rectangle brings floats at 2 to 4. std::get wants the exact type.
      banner.width = float(std::get<int>(arguments.at(2)));
      banner.offset = {std::get<float>(arguments.at(5)), 0};
    }
    return put(format, banner);
  }
  // The ad stays in loaded until its view has ended or failed, so a second show before that can
  // also answer true; promised sorts them out.
  auto found = loaded.find({format, placement});
  if (found == loaded.end() || adTest == AdTest::refuse) return false;
  if (adTest == AdTest::silent) return true;

  int closedAfter = format == kNativeFull ? std::get<int>(arguments.at(1)) : 0;
  int milliseconds = format == kNativeFull ? std::get<int>(arguments.at(2)) : format == kFull ? std::get<int>(arguments.at(1)) : 0;
  after(milliseconds / 1000.0 + (adTest == AdTest::late ? kLate : 0),
        [this, ad = Ad{format, placement, found->second}, promise = ++promised[{format, placement}], closedAfter] {
          open(ad, promise, closedAfter);
        });
  return true;
}

// --- what fills the screen ---------------------------------------------------------------------------------------------------------------
void SimulatedAds::open(const Ad& ad, int promise, int closedAfter) {
  constexpr double kSoon = 0.1;
  // Two shows before the first opens make promises 1 and 2; the first finds 2 and gives up, the
  // second opens.
  if (promise != promised[{ad.format, ad.placement}]) return;
  if (pluginViews > 0) return after(kSoon, [=, this] { open(ad, promise, closedAfter); });  // a second one follows the first
  if (adTest == AdTest::fails) {
    loaded.erase({ad.format, ad.placement});
    return tell("onShowFail", ad, {"it can't be shown"});
  }
  AdView& view = showView(ad.format == kFilm ? "Ads/Film" : "Ads/Full", [self = Ref(this), ad](bool seen) {
    if (!self) return;
    // The ad is used up as soon as the view ends, with belated too; only the reports wait.
    self->loaded.erase({ad.format, ad.placement});
    // The bare pointer holds because after runs its action only while the object lives.
    self->after(adTest == AdTest::belated ? kBelated : 0, [ads = self.get(), ad, seen] {
      // The reward goes before the dismissal, and only for a film that counts as seen.
      if (ad.format == kFilm && seen) ads->tell("onRewarded", ad);
      ads->tell("onDismissed", ad);
    });
  });
  if (closedAfter > 0) view.length = float(closedAfter);
  view.picture->click.listen(*this, [this, ad] { tell("onClick", ad); });
  tell("onShowed", ad);
  tell("onImpresstion", ad);
  tell("onPaidEvent", ad, {kPrecision, kCurrency, kWorth});
}

// --- banners -----------------------------------------------------------------------------------------------------------------------------
// A new ad takes the place of the one that shows. Only the first of a collapsible banner opens over the game.
bool SimulatedAds::put(Format format, Banner& banner) {
  auto found = loaded.find({format, banner.placement});
  if (!banner.wanted || found == loaded.end() || adTest == AdTest::refuse || adTest == AdTest::silent) return false;
  Ad ad{format, banner.placement, found->second};
  // Must be read before take, which destroys the old view.
  bool isFirst = !banner.view;
  take(banner);
  static const std::map<Format, std::vector<const char*>> kViews = {
      {kBanner, {"Ads/Banner", "Ads/BannerBosses", "Ads/BannerTanks"}}, {kCollapsible, {"Ads/BannerCl"}}, {kRectangle, {"Ads/BannerRect"}}};
  const auto& views = kViews.at(format);
  // The count walks round the list: for plain banners 0, 1, 2, 3 give Banner, BannerBosses,
  // BannerTanks and Banner again.
  AdBanner& view = *instantiate(Template::named(views[size_t(banner.shown++) % views.size()])).getInChildren<AdBanner>();
  banner.view = view;
  view.put(banner.where, banner.width, banner.offset);
  view.picture->click.listen(*this, [this, ad] { tell("onClick", ad); });
  if (!isFirst) view.keepFolded();
  // Listened to only now, so that folding a replacement just above doesn't report a dismissal.
  view.folded.listen(*this, [this, ad] { tell("onDismissed", ad); });
  // Whether it is open is noted here, as the sheet may fold before the reports go.
  after(0, [this, ad, isOpen = view.isUnfolded()] {
    if (isOpen) tell("onShowed", ad);
    tell("onImpresstion", ad);
    tell("onPaidEvent", ad, {kPrecision, kCurrency, kWorth});
  });
  return true;
}
PluginValue SimulatedAds::hide(Format format, const PluginArguments&) {
  Banner& banner = banners[format];
  banner.wanted = false;
  take(banner);
  return {};
}
PluginValue SimulatedAds::destroy(Format format, const PluginArguments& arguments) {
  hide(format, arguments);
  // Goes further than hide, which keeps the ads for a later show: here each placement of the
  // format must load again.
  std::erase_if(loaded, [&](const auto& one) { return one.first.first == format; });
  return {};
}

// --- reports -----------------------------------------------------------------------------------------------------------------------------
void SimulatedAds::after(double seconds, std::function<void()> action) {
  runOnMain(
      [self = Ref(this), action = std::move(action)] {
        // Checked when the time has come; that's why actions may hold a bare this.
        if (self) action();
      },
      seconds);
}
// From another thread, as plugins do. The main one waits for it, so that each play repeats exactly.
void SimulatedAds::tell(const char* method, const Ad& ad, const PluginArguments& more) {
  PluginArguments arguments{int(ad.format), ad.placement, ad.id};
  arguments.insert(arguments.end(), more.begin(), more.end());
  // get waits for the other thread, so the references in the lambda stay valid, and what the
  // listener throws comes out here. A listener that waited for the main thread in turn would leave
  // both standing still.
  for (int i = 0; i < (adTest == AdTest::twice ? 2 : 1); ++i) std::async(std::launch::async, [&] { listener(method, arguments); }).get();
}

// --- the ad at the start, and when the player comes back ---------------------------------------------------------------------------------
struct OpenAd {
  std::string unit;  // without one there is none
  int pause = 0;     // seconds between two
  std::optional<double> last;
  bool isAllowed = true, isRemoved = false;

  bool isLoaded() const { return !unit.empty() && !isRemoved && adTest != AdTest::none; }
  void show() {
    if (!isLoaded() || !isAllowed || adTest == AdTest::refuse || adTest == AdTest::silent) return;
    // The pause counts from the opening, not from the close. An interstitial that the game shows
    // instead doesn't set it.
    last = realTime();
    showView("Ads/Full", [](bool) { sendPluginMessage("onShowOpenNative", "onAdClose"); });
    sendPluginMessage("onShowOpenNative", "onFirstAdOpen");
    sendPluginMessage("onAdImpressionOpenNative", "");
    // Gives "1;USD;1500", the three pieces that onOpenAdPaidEvent takes apart.
    sendPluginMessage("onOpenAdPaidEvent", std::to_string(kPrecision) + ";" + kCurrency + ";" + std::to_string(kWorth));
  }
} openAd;

[[maybe_unused]] const bool answers = [] {
  addPluginMethod("configAppOpenAd", [](const PluginArguments& arguments) -> PluginValue {
    openAd.pause = std::get<int>(arguments.at(4));
    // New settings end the running pause, so the next return to the game is due at once.
    openAd.last.reset();
    openAd.unit = std::get<std::string>(arguments.at(5));
    return {};
  });
  addPluginMethod("setAllowShowOpen", [](const PluginArguments& arguments) -> PluginValue {
    openAd.isAllowed = std::get<bool>(arguments.at(0));
    return {};
  });
  addPluginMethod("setRemoveAds4OpenAds", [](const PluginArguments& arguments) -> PluginValue {
    openAd.isRemoved = std::get<int>(arguments.at(1)) != 0;
    return {};
  });
  addPluginMethod("isOpenAdLoaded", [](const PluginArguments&) -> PluginValue { return openAd.isLoaded(); });
  addPluginMethod("showAppOpenAd", [](const PluginArguments&) -> PluginValue {
    openAd.show();
    return {};
  });
  return true;
}();

// Asks the game, which may prefer another one.
struct OpenAdOnReturn : Component {
  void onAppPause(bool away) override {
    bool isDue = !openAd.last || realTime() - *openAd.last >= openAd.pause;
    // away is false on the way back. refuse and silent aren't checked here, so the game is still
    // asked, and show then does nothing.
    if (!away && isDue && openAd.isAllowed && openAd.isLoaded()) sendPluginMessage("showOpenAd", "");
  }
};
COMPONENT(OpenAdOnReturn, Component)
}  // namespace
