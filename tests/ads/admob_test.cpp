// The main network between the facade and a plugin that the test plays, which reports from threads of its own.
#include "ads/networks/admob.h"

#include <thread>

#include "ads/ads_helper.h"
#include "ads/banners.h"
#include "ads/networks/admob_low.h"
#include "tests/data/player_fixture.h"

namespace {
using S = AD_State;
using States = std::vector<S>;
// Each value is its position, from 0 to 7, and goes first in every report, so an entry put in the
// middle would renumber those behind it.
enum { kBanner, kCollapsible, kRectangle, kNativeFull, kFull, kGift, kNativeCl, kOpen };  // as plugins number them

// Writes a value so that int and float can be told apart: 320 as an int gives "320", 2.5 as a
// float gives "25/10". A number that reaches the plugin in the wrong one of these types therefore
// fails the comparison.
std::string text(const PluginValue& value) {
  if (auto number = std::get_if<int>(&value)) return std::to_string(*number);
  if (auto number = std::get_if<float>(&value)) return std::to_string(int(*number * 10)) + "/10";
  if (auto yes = std::get_if<bool>(&value)) return *yes ? "yes" : "no";
  return std::get<std::string>(value);
}

// Plays the plugin: create hands out an object that writes down what it is asked, and keeps the
// listener through which a test reports back.
struct Plugin : PluginClasses {
  // Fetched while the fixture is constructed, before SetUp puts this object in place, so it refers
  // to what was there before and call can pass on to it.
  PluginClasses& device = plugin();
  // Holds the listener of the latest create only; whoever needs an earlier one must copy it before
  // another bridge is made.
  PluginListener listener;
  std::vector<std::string> calls;
  bool shows = true;

  struct Ads : PluginObject {
    explicit Ads(Plugin& plugin) : plugin(plugin) {}
    PluginValue call(const std::string& method, const PluginArguments& arguments) override {
      // Written down before the answer is given, so a refused show is found in calls too.
      std::string all = method;
      for (const PluginValue& one : arguments) all += " " + text(one);
      plugin.calls.push_back(all);
      return method.starts_with("show") ? PluginValue(plugin.shows) : PluginValue();
    }
    Plugin& plugin;
  };
  PluginValue call(const std::string& name, const std::string& method, const PluginArguments& arguments) override {
    return device.call(name, method, arguments);
  }
  // The class name is ignored, so the main and the low network write into the same calls. Each
  // object refers back to this Plugin, which must outlive it.
  std::unique_ptr<PluginObject> create(const std::string&, PluginListener to) override {
    listener = std::move(to);
    return std::make_unique<Ads>(*this);
  }
};
}  // namespace

// Runs the facade and its network against the plugin played here. A test calls start first, since
// facade and ads are null until then.
class AdmobTest : public PlayerTest {
 protected:
  void SetUp() override {
    PlayerTest::SetUp();
    usePlugin(&network);
  }
  void TearDown() override {
    // The game is taken down while network is still in place; only then is the pointer withdrawn,
    // before the member behind it dies with the fixture.
    PlayerTest::TearDown();
    usePlugin(nullptr);
  }
  // After the configuration is there.
  void start(const std::function<void(ObjectAdsCf&)>& configure = {}) {
    Object& sdk = make("Sdk");
    // The object sleeps while its components are added, so the facade's pointers and the saved
    // configuration are set before setActive(true) lets them begin.
    sdk.setActive(false);
    facade = &sdk.add<AdsHelper>();
    sdk.add<AdsAdmobMyBridge>();
    ads = &sdk.add<AdsAdmobMy>();
    facade->adsAdmob = facade->adsAdmobMy = ads;
    if (configure) {
      ObjectAdsCf config;
      config.loadFromPlayerPrefs();
      configure(config);
      config.saveAllConfig();
    }
    sdk.setActive(true);
    frames(1);
    taken();
  }
  // Format, placement and a unit name come first, in this order, and more goes behind them. The
  // join ensures that the listener has been called before the frame runs in which the report is
  // delivered, and keeps the captured references valid.
  void report(const std::string& method, int format, const std::string& placement, const PluginArguments& more = {}) {
    PluginArguments arguments = {format, placement, std::string("unit")};
    arguments.insert(arguments.end(), more.begin(), more.end());
    std::thread([&] { network.listener(method, arguments); }).join();
    frames(1);
  }
  void fail(int format, const std::string& placement) { report("onLoadFail", format, placement, {std::string("none")}); }
  AdCallBack hear() {
    return [this](S state) { heard.push_back(state); };
  }
  std::vector<std::string> taken() { return std::exchange(network.calls, {}); }
  States told() { return std::exchange(heard, {}); }
  static std::vector<std::string> ids(const AdPlacementBase* placement) {
    std::vector<std::string> all;
    for (const AdECPMItem& item : placement->adECPM.list) all.push_back(item.adsId);
    return all;
  }

  Plugin network;
  AdsHelper* facade = nullptr;
  AdsAdmobMy* ads = nullptr;
  States heard;
};
using Calls = std::vector<std::string>;
const std::string kOwnGift = "ca-app-pub-0000000000000000/0000000006", kOwnFull = "ca-app-pub-0000000000000000/0000000005";

// --- units -------------------------------------------------------------------------------------------------------------------------------
TEST_F(AdmobTest, UnitsAreAskedInTurnAndTheLastAgainAfterASecond) {
  // An entry is a name, a number and the units, parted by semicolons; "#" parts entries. So "dear"
  // is asked first, then "fair".
  start([](ObjectAdsCf& config) { config.adCfPlacementGift = "gift_revive,0,dear;fair"; });
  ads->loadGift("gift_revive", hear());
  ads->loadGift("gift_revive", hear());  // it is on its way already
  // This failure leads to "fair" without a wait. The two loadGift calls share one request and
  // later hear a single AD_LOAD_OK.
  fail(kGift, "gift_revive");
  EXPECT_EQ(taken(), (Calls{"loadGift gift_revive dear", "loadGift gift_revive fair"}));
  report("onLoaded", kGift, "gift_revive");
  EXPECT_EQ(told(), States{S::AD_LOAD_OK});
  EXPECT_EQ(ads->getGiftLoaded("gift_revive"), 1);

  // No entry bears this name, so gift_default is used with its one unit. With nothing left to go
  // on to, the failure is held back: at 0.9 seconds nothing is heard, at 1.1 AD_LOAD_FAIL comes,
  // and the plugin was asked once.
  ads->loadGift("gift_other", hear());
  fail(kGift, "gift_default");
  pass(0.9f);
  EXPECT_EQ(told(), States{});
  ads->loadGift("gift_other", hear());  // still the same request
  pass(0.2f);
  EXPECT_EQ(told(), States{S::AD_LOAD_FAIL});
  EXPECT_EQ(taken(), Calls{"loadGift gift_default " + kOwnGift});
  ads->loadGift("gift_other", hear());
  EXPECT_EQ(taken().size(), 1u) << "a new request begins anew";
}

TEST_F(AdmobTest, RemoteConfigurationChangesWhatIsAskedWhileItLoads) {
  start([](ObjectAdsCf& config) { config.adCfPlacementGift = "gift_revive,0,dear;fair"; });
  ads->loadGift("gift_revive", hear());
  fail(kGift, "gift_revive");
  facade->currConfig.adCfPlacementGift = "gift_revive,1,fair;dear";
  ads->checkFloorInitRemote();
  EXPECT_EQ(ids(ads->getPlGift("gift_revive")), (Calls{"dear", "fair"})) << "only another order: no change";

  // A new unit rebuilds the list: the new ones in their order, then "dear", which was there
  // before. When "fair", still on its way, fails, loading goes to the front of the new list, to
  // "best", and not to "dear" behind it.
  facade->currConfig.adCfPlacementGift = "gift_revive,1,best;fair";
  ads->checkFloorInitRemote();
  EXPECT_EQ(ids(ads->getPlGift("gift_revive")), (Calls{"best", "fair", "dear"}));
  taken();
  fail(kGift, "gift_revive");
  EXPECT_EQ(taken(), Calls{"loadGift gift_revive best"});
  report("onLoaded", kGift, "gift_revive");
  EXPECT_EQ(ads->getGiftLoaded("gift_revive"), 2) << "a dear one";
}

TEST_F(AdmobTest, APlacementWithoutUsableUnitsSaysSo) {
  start([](ObjectAdsCf& config) {
    config.adCfPlacementFull = "full_win,1,a;b;c;d#full_lose,1,another-form";
    config.adCfPlacementGift = "gift_revive,1,a;b;c;d";
    config.adCfPlacementRect = "rect_home,1,a;b;c;d";
  });
  ads->loadFull("full_win", hear());
  ads->loadFull("full_lose", hear());
  ads->loadGift("gift_revive", hear());
  ads->loadRectBanner("rect_home", hear());
  ads->loadCollapseBanner("cl_play", hear());  // not even a default one
  EXPECT_EQ(told(), States(5, S::AD_LOAD_FAIL));
  EXPECT_EQ(taken(), Calls{});
}

TEST_F(AdmobTest, PlacementsAreMadeFromTheConfigurationAndWhatTheGameBrings) {
  start([](ObjectAdsCf& config) {
    // One entry may name two placements: full_default and full_win share their units. full_lose is
    // dropped because "many" is no number, and the doubled "fair" of full_end is kept once.
    config.adCfPlacementFull = "full_default;full_win,2,dear;fair#full_lose,many,dear;fair#full_end,3,fair;fair";
    config.adCfPlacementNative = "nt_shop,1,dear;fair";
  });
  // Though made from the same entry as full_win, full_default gets a fallback unit at its end and
  // -1 instead of 2.
  struct Case {
    const char* name;
    Calls units;
    int dear;
  } cases[] = {{"full_default", {"dear", "fair", kOwnFull}, -1}, {"full_win", {"dear", "fair"}, 2}, {"full_end", {"fair"}, 3}};
  ASSERT_EQ(ads->dicPLFull.size(), std::size(cases)) << "one has no priority";
  for (const Case& one : cases) {
    EXPECT_EQ(ids(ads->dicPLFull.find(one.name)), one.units) << one.name;
    EXPECT_EQ(ads->dicPLFull.find(one.name)->adECPM.idxHighPriority, one.dear) << one.name;
  }
  EXPECT_EQ(ids(ads->getPlNtFull("full_2_win", false)), ids(ads->getPlNtFull("win", false)));
  EXPECT_EQ(ids(ads->getPlNt("nt_shop_more")), (Calls{"dear", "fair"}));
}

// --- how a show goes ---------------------------------------------------------------------------------------------------------------------
TEST_F(AdmobTest, EachFilmIsPaidAsItWasWatched) {
  // Each row plays two films, because what the first leaves behind shows in how the second is
  // paid. In "paid late" the reward comes after an unpaid close: it isn't heard there, but the
  // next film, which is only dismissed, is paid. In "all twice" the first film had its reward
  // already, so the late one is lost.
  struct Case {
    const char* what;
    std::vector<const char*> first;
    States heard;
    std::vector<const char*> second;  // the film after it
    S paid;
  } cases[] = {
      {"watched",
       {"onShowed", "onRewarded", "onDismissed"},
       {S::AD_SHOW, S::AD_REWARD_OK, S::AD_CLOSE},
       {"onDismissed"},
       S::AD_REWARD_FAIL},
      {"left early", {"onShowed", "onDismissed"}, {S::AD_SHOW, S::AD_REWARD_FAIL, S::AD_CLOSE}, {"onDismissed"}, S::AD_REWARD_FAIL},
      {"could not show", {"onShowFail"}, {S::AD_REWARD_FAIL, S::AD_SHOW_FAIL}, {"onRewarded", "onDismissed"}, S::AD_REWARD_OK},
      {"all twice",
       {"onRewarded", "onRewarded", "onDismissed", "onDismissed", "onRewarded"},
       {S::AD_REWARD_OK, S::AD_CLOSE},
       {"onDismissed"},
       S::AD_REWARD_FAIL},
      {"paid late", {"onDismissed", "onRewarded"}, {S::AD_REWARD_FAIL, S::AD_CLOSE}, {"onDismissed"}, S::AD_REWARD_OK}};
  start();
  auto film = [&](const std::vector<const char*>& reports) {
    ads->loadGift("gift_revive", {});
    report("onLoaded", kGift, "gift_default");
    EXPECT_TRUE(ads->showGift("gift_revive", 0, hear()));
    for (const char* method : reports)
      report(method, kGift, "gift_default",
             method == std::string("onShowFail") ? PluginArguments{std::string("broken")} : PluginArguments());
    return told();
  };
  for (const Case& one : cases) {
    EXPECT_EQ(film(one.first), one.heard) << one.what;
    EXPECT_EQ(film(one.second), (States{one.paid, S::AD_CLOSE})) << "after one " << one.what;
  }
}

TEST_F(AdmobTest, WhatThePluginRefusesIsLoadedAnew) {
  start();
  facade->isFullLoadWhenClose = true;
  auto load = [&] {
    ads->loadFull("full_win", {});
    report("onLoaded", kFull, "full_default");
    taken();
  };
  load();
  network.shows = false;
  // Without a delay the plugin is asked within the call, so the refusal is the return value and no
  // state is told.
  EXPECT_FALSE(ads->showFull("full_win", false, 0, hear()));
  EXPECT_EQ(ads->getFullLoaded("full_win"), 0);

  load();
  // With a delay the answer is given before the plugin is asked: the call comes between 0.4 and
  // 0.6 seconds, and the refusal has to go through the callback.
  EXPECT_TRUE(ads->showFull("full_win", false, 0.5f, hear())) << "nobody knows yet";
  pass(0.4f);
  EXPECT_EQ(taken(), Calls{});
  pass(0.2f);
  EXPECT_EQ(taken(), Calls{"showFull full_default 0"});
  EXPECT_EQ(told(), States{S::AD_SHOW_FAIL});
  EXPECT_EQ(ads->getFullLoaded("full_win"), 0);

  network.shows = true;
  load();
  EXPECT_TRUE(ads->showFull("full_win", false, 0, hear()));
  EXPECT_TRUE(ads->showFull("full_win", false, 0, {})) << "the first was promised and didn't come";
  frames(1);
  EXPECT_EQ(told(), States{S::AD_SHOW_FAIL});
}

TEST_F(AdmobTest, ReportsComeOnTheMainThreadAndNotAfterTheGameHasGoneOn) {
  start();
  ads->loadFull("full_win", [this, main = std::this_thread::get_id()](S state) {
    EXPECT_EQ(std::this_thread::get_id(), main);
    heard.push_back(state);
  });
  PluginListener old = network.listener;
  // Leaves out the frame that report would add, so that the moment before the delivery can be
  // looked at.
  std::thread([&] { old("onLoaded", {kFull, std::string("full_default"), std::string("unit")}); }).join();
  EXPECT_EQ(told(), States{});
  frames(1);
  EXPECT_EQ(told(), States{S::AD_LOAD_OK});

  // Building everything again replaces network.listener, but old still leads to the first bridge.
  // Its report must not mark an ad of the new network as loaded.
  world().clear();
  start();
  std::thread([&] { old("onLoaded", {kFull, std::string("full_default"), std::string("unit")}); }).join();
  frames(1);
  EXPECT_EQ(ads->getFullLoaded("full_win"), 0) << "an ad of a plugin that is no more";
  report("onLoaded", 8, "full_default");  // no such kind
}

TEST_F(AdmobTest, ThePluginGetsItsArgumentsInOrder) {
  start([](ObjectAdsCf& config) {
    config.adCfPlacementCollapse = "cl_default,1,unit-c";
    config.adCfPlacementRect = "rect_default,1,unit-r";
  });
  facade->banners->bnOrien = 1;
  // A show needs an ad, so these kinds are loaded beforehand. The banners are not, which is why
  // their shows are followed by a load.
  for (int format : {kNativeFull, kFull, kGift, kOpen})
    report("onLoaded", format, format == kOpen ? "openad_default" : format == kGift ? "gift_default" : "full_default");
  // A field that can't be read and a list that is too short differ: "1,x,3,4,5" is sent with 105
  // in place of x, "1,2,3" isn't sent at all. clearCurrFull passes its name on unchanged, while
  // the shows use the default placement. The rectangle's 300 becomes a float, hence "3000/10".
  std::pair<std::function<void()>, Calls> cases[] = {
      {[&] { ads->setCfNtFull("1,x,3,4,5"); }, {"setCfNtFull 1 105 3 4 5"}},
      {[&] { ads->setCfNtFull("1,2,3"); }, {}},
      {[&] { ads->showNativeFull("win", false, 5, 2000, true, {}); }, {"showNativeFull full_default 5 2000"}},
      {[&] { ads->showOpenAd("win", false, false, {}); }, {"showOpenAd openad_default"}},
      {[&] { ads->showGift("gift_x", 0, {}); }, {"showGift gift_default"}},
      {[&] { ads->clearCurrFull("full_x"); }, {"clearCurrFull full_x"}},
      {[&] { ads->loadNativeFull("full_2_x", {}); }, {"loadNativeFull full_2_default ca-app-pub-0000000000000000/0000000003"}},
      {[&] { ads->showBanner("bn_x", false, 1, 320, {}, 2.5f, false); },
       {"showBanner bn_default 1 320 1 no 25/10", "loadBanner bn_default ca-app-pub-0000000000000000/0000000002 no"}},
      {[&] { ads->showCollapseBanner("cl_x", "bn_x", 0, 320, 2.5f, {}); },
       {"showBannerCl cl_default 0 320 1 no 25/10", "loadBannerCl cl_default unit-c no"}},
      {[&] { ads->showRectBanner("rect_x", 2, 300, 1.5f, 0.5f, {}); },
       {"showBannerRect rect_default 2 3000/10 15/10 5/10", "loadBannerRect rect_default unit-r"}},
      {[&] { ads->destroyBanner(); }, {"hideBanner"}},
      {[&] { ads->destroyCollapseBanner(); }, {"hideBannerCl", "destroyBannerCl"}}};
  for (auto& [act, calls] : cases) {
    taken();
    act();
    EXPECT_EQ(taken(), calls);
  }
}

TEST_F(AdmobTest, CheapInterstitialsHaveUnitsAndAPluginObjectOfTheirOwn) {
  const std::string kA = "ca-app-pub-a", kB = "ca-app-pub-b", kC = "ca-app-pub-c", kCheap = "ca-app-pub-0000000000000000/0000000004";
  saved::write("mem_ad_placement_low", "full_default,1," + kA + ";" + kB);
  start();
  // The low bridge made below replaces network.listener, so this one is copied first; from then on
  // report speaks to the low network.
  PluginListener main = network.listener;
  Object& object = make("Low");
  object.add<AdsAdmobMyLowBridge>();
  auto* low = &object.add<AdsAdmobMyLow>();
  facade->adsAdmobMyLower = low;
  frames(1);
  EXPECT_EQ(ids(low->getPlFull("full_2_win", false)), (Calls{kA, kB, kCheap}));
  saved::write("mem_ad_placement_low", "full_default,1," + kC + "#full_2_default,1," + kB);
  facade->configWithRegion(true);
  EXPECT_EQ(ids(low->getPlFull("full_win", false)), (Calls{kC, kA, kB, kCheap}));
  // kB now leads by its own entry, kA remains from the earlier copy, and kC of full_default is
  // absent.
  EXPECT_EQ(ids(low->getPlFull("full_2_win", false)), (Calls{kB, kA, kCheap})) << "configured, no copy";

  taken();
  low->loadFull("full_win", hear());
  EXPECT_EQ(taken(), Calls{"loadFull full_default " + kC});
  std::thread([&] { main("onLoaded", {kFull, std::string("full_default"), std::string("unit")}); }).join();
  frames(1);
  EXPECT_EQ(low->getFullLoaded("full_win"), 0) << "the main network's";
  report("onLoaded", kFull, "full_default");
  EXPECT_TRUE(facade->showFullLower("full_win", hear()));
  report("onDismissed", kFull, "full_default");
  low->loadGift("gift_win", hear());
  low->loadBanner("bn_win", false, hear());
  EXPECT_EQ(told(), (States{S::AD_LOAD_OK, S::AD_CLOSE, S::AD_LOAD_FAIL, S::AD_LOAD_FAIL}));
}

// --- banners -----------------------------------------------------------------------------------------------------------------------------
TEST_F(AdmobTest, ABannerThatWasSeenForLongIsLoadedAnewWhenItShowsAgain) {
  start();
  auto show = [&] { return ads->showBanner("bn_play", false, 0, 320, hear(), 0, false); };
  EXPECT_FALSE(show());
  EXPECT_FALSE(show()) << "it is loading";
  report("onLoaded", kBanner, "bn_default");
  EXPECT_EQ(told(), States{S::AD_LOAD_OK});
  ads->hideBanner();
  taken();
  EXPECT_TRUE(show());
  pass(0.2f);
  EXPECT_EQ(taken(), Calls{"showBanner bn_default 0 320 0 no 0/10"});
  // Moves the clock by a minute without playing it; the show after it makes two plugin calls where
  // the one before made one.
  clocks().utc += 60'000;
  EXPECT_TRUE(show());
  pass(0.2f);
  EXPECT_EQ(taken().size(), 2u);
  EXPECT_EQ(told(), (States{S::AD_SHOW, S::AD_SHOW}));
}

TEST_F(AdmobTest, ABannerThatShowsIsRenewedInTime) {
  start([](ObjectAdsCf& config) { config.timeAutoReloadBanner = 10; });
  ads->showBanner("bn_play", false, 0, 320, {}, 0, false);
  const Calls again{"loadBanner bn_default ca-app-pub-0000000000000000/0000000002 no"};
  for (int i = 0; i < 2; ++i) {
    // The limit of 10 lies between the 9 and 11 seconds waited. The second round shows that the
    // count starts again with the new banner.
    report("onLoaded", kBanner, "bn_default");
    pass(9);
    taken();
    pass(2);
    EXPECT_EQ(taken(), again);
  }
  report("onLoaded", kBanner, "bn_default");
  ads->hideBanner();
  taken();
  pass(11);
  EXPECT_EQ(taken(), Calls{}) << "nobody sees it";
  ads->showBanner("bn_play", false, 0, 320, {}, 0, false);
  taken();
  pass(11);
  EXPECT_EQ(taken(), again) << "in the next battle, too";
}

TEST_F(AdmobTest, ANormalBannerTakesThePlaceOfACollapsibleOne) {
  start([](ObjectAdsCf& config) { config.adCfPlacementCollapse = "cl_play,1,dear;fair"; });
  facade->onAdsInitSuc();
  auto has = [&](const std::string& call) {
    // Takes the calls out, so each question covers what came since the last one. The space in
    // "showBanner " keeps showBannerCl from matching.
    Calls calls = taken();
    return std::any_of(calls.begin(), calls.end(), [&](const std::string& one) { return one.starts_with(call); });
  };
  auto show = [&] { ads->showCollapseBanner("cl_play", "bn_play", 1, 320, 0, {}); };
  facade->getCfAdsPlacement("cl_play", 2);  // once it was folded

  show();
  // The first failure goes on to "fair". Only when that fails too does the normal banner come, at
  // the position and width the collapsible one was asked for.
  fail(kCollapsible, "cl_play");
  EXPECT_FALSE(has("showBanner "));
  fail(kCollapsible, "cl_play");
  EXPECT_TRUE(has("showBanner bn_default 1 320")) << "there was none";

  for (bool isLeft : {false, true}) {
    show();
    report("onLoaded", kCollapsible, "cl_play");
    report("onShowed", kCollapsible, "cl_play");
    if (isLeft) ads->hideCollapseBanner();
    taken();
    report("onDismissed", kCollapsible, "cl_play");
    EXPECT_EQ(has("showBanner bn_default 1 320"), !isLeft) << "not on the screen after it";
  }
}

TEST_F(AdmobTest, ACollapsibleBannerIsLoadedAnewInTimeButNotWhileItIsUnfolded) {
  start([](ObjectAdsCf& config) {
    config.adCfPlacementCollapse = "cl_play,1,unit-c";
    config.timeAutoReloadBannerCl = 10;
    config.typeAutoReloadBannerCl = 0;
  });
  facade->getCfAdsPlacement("cl_play", 1);
  ads->showCollapseBanner("cl_play", "bn_play", 1, 320, 0, {});
  report("onLoaded", kCollapsible, "cl_play");
  report("onShowed", kCollapsible, "cl_play");
  taken();
  // Unfolded since onShowed, the banner outlasts the limit of 10 without a load. After
  // onDismissed, which folds it, the same 11 seconds bring one.
  pass(11);
  EXPECT_EQ(taken(), Calls{});
  report("onDismissed", kCollapsible, "cl_play");
  pass(11);
  EXPECT_EQ(taken(), Calls{"loadBannerCl cl_play unit-c no"});
}
