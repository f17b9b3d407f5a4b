// The networks beside the main one, as the game has them.
#include "ads/absent_networks/other_bridges.h"
#include "ads/ad_networks.h"
#include "ads/ads_helper.h"
#include "ads/networks/ads_base.h"
#include "ads/simulated/simulated_ads.h"
#include "engine/core/template.h"
#include "tests/data/player_fixture.h"

namespace {
using S = AD_State;
using States = std::vector<S>;

// Tests the ad networks through the interface they share and the bridges to their plugins. The
// states heard from loading and showing go into one list, so their order across both calls is
// checked too. One test runs two working networks through the simulated outcomes, one asks
// networks that are absent, and one replaces the plugins of three bridges with a recorder. The
// outcome in adTest is global, so TearDown() sets it back to ok.
struct OtherNetworks : PlayerTest {
  void TearDown() override {
    adTest = AdTest::ok;
    PlayerTest::TearDown();
  }
  AdCallBack hear() {
    return [this](S state) { heard.push_back(state); };
  }
  States heard;
};
}  // namespace

TEST_F(OtherNetworks, InterstitialsGoAlikeFromBothThatTakeTurns) {
  instantiate(Template::named("Ads/Ads"));
  frames(2);
  AdsHelper& facade = *AdsHelper::Instance();
  // The two types that take turns, and the same ones the loop below goes through.
  EXPECT_EQ(facade.currConfig.fullStep.circle, (std::vector<int>{0, 10}));
  struct Case {
    AdTest how;
    // A refused ad has loaded and reports nothing more, and a silent one looks the same here. What
    // tells them apart is the answer of showFull(): false for the first, true for the second.
    States heard;
  } cases[] = {{AdTest::ok, {S::AD_LOAD_OK, S::AD_SHOW, S::AD_CLOSE}},      {AdTest::refuse, {S::AD_LOAD_OK}},
               {AdTest::late, {S::AD_LOAD_OK, S::AD_SHOW, S::AD_CLOSE}},    {AdTest::none, {S::AD_LOAD_FAIL}},
               {AdTest::fails, {S::AD_LOAD_OK, S::AD_SHOW_FAIL}},           {AdTest::early, {S::AD_LOAD_OK, S::AD_SHOW, S::AD_CLOSE}},
               {AdTest::belated, {S::AD_LOAD_OK, S::AD_SHOW, S::AD_CLOSE}}, {AdTest::silent, {S::AD_LOAD_OK}}};
  for (const Case& one : cases)
    for (int type : {0, 10}) {
      SCOPED_TRACE(nameOf(one.how) + std::string(" from ") + std::to_string(type));
      adTest = one.how;
      AdsBase& ads = *facade.networks->getAdsFromId(type);
      // Some outcomes leave an ad loaded and unshown. Without this the next case would begin with
      // it.
      ads.clearCurrFull("full_default");
      ads.loadFull("full_default", hear());
      pass(1.5f);
      bool comes = ads.showFull("full_default", false, 0, hear());
      // Long enough for the slowest outcome to reach its end before the list is compared.
      pass(20);
      EXPECT_EQ(comes, one.how != AdTest::refuse && one.how != AdTest::none);
      // Takes the list and leaves it empty for the next case.
      EXPECT_EQ(std::exchange(heard, {}), one.heard);
    }
}

TEST_F(OtherNetworks, WhoAsksAnAbsentOneIsAnsweredAtOnce) {
  for (const char* name : {"AdsAdmob", "AdsIron", "AdsMaxMy", "AdsMyTarget", "AdsMyYandex", "AdsToponMe"}) {
    SCOPED_TRACE(name);
    // The component is made by its name. The cast to a reference throws if that class is no
    // AdsBase.
    auto& ads = dynamic_cast<AdsBase&>(make(name).add(*componentType(name)));
    EXPECT_FALSE(ads.isEnable);
    ads.loadBanner("bn_play", false, hear());
    ads.loadFull("full_win", hear());
    ads.loadNativeFull("full_win", hear());
    ads.loadOpenAd("full_win", hear());
    ads.loadGift("gift_win", hear());
    ads.showBanner("bn_play", false, 0, 320, hear(), 0, false);
    // Six requests, showBanner() being the sixth, and six failures, heard before a single frame
    // has run. The exchange empties the list, so the check after the show calls sees theirs alone.
    EXPECT_EQ(std::exchange(heard, {}), States(6, S::AD_LOAD_FAIL));
    EXPECT_FALSE(ads.showFull("full_win", false, 0, hear()) || ads.showGift("gift_win", 0, hear()));
    EXPECT_EQ(heard, States{});
  }
}

TEST_F(OtherNetworks, BridgesWithoutANetworkAskNothingUntilTheyAreOpened) {
  // Static, as the member functions of a local class can't use the ordinary variables of the
  // function around it.
  static PluginListener tell;
  static std::vector<std::string> calls;
  struct Plugin : PluginObject {
    PluginValue call(const std::string& method, const PluginArguments& arguments) override {
      calls.push_back(method + " " + std::to_string(arguments.size()));
      // The recorder agrees to whatever begins with "show" and answers other methods with an empty
      // value.
      return method.starts_with("show") ? PluginValue(true) : PluginValue();
    }
  };
  for (const char* name : {"adsmax.AdsMaxMy", "mytarget.AdsMyTarget", "myyandex.AdsMyYandex"})
    addPluginClass(std::string("trovik.plugin.myads.") + name, [](PluginListener listener) {
      tell = std::move(listener);
      return std::make_unique<Plugin>();
    });
  std::vector<AdReport> reports;
  // The type_identity argument carries the bridge's type, so the lambda can be called without
  // spelling out template arguments.
  auto add = [&]<class Bridge>(std::type_identity<Bridge>) -> Bridge& {
    Bridge& bridge = make("Bridge").add<Bridge>();
    EXPECT_EQ(Bridge::Instance(), &bridge);
    bridge.onReport.listen(bridge, [&](const AdReport& report) { reports.push_back(report); });
    return bridge;
  };
  auto& max = add(std::type_identity<AdsMaxMyBridge>());
  auto& target = add(std::type_identity<AdsMyTargetBridge>());
  auto& yandex = add(std::type_identity<AdsMyYandexBridge>());
  auto& own = add(std::type_identity<MyAdsOpenBridge>());
  // Each refuses, so the whole chain is evaluated, and the recorder must not have been called by
  // any of them.
  EXPECT_FALSE(max.showOpenAd("openad_default") || target.showFull() || yandex.showGift() || own.show("path", 0, 0));
  EXPECT_EQ(calls.size(), 0u);

  max.Initialize();
  EXPECT_TRUE(max.showNativeFull("full_default", 5, 0));
  const std::string kUnit = "unit", kText = "text";
  // Loading and rewards make no report on this channel: of these three messages the paid event
  // alone is in the list below.
  tell("onLoaded", {0, kText, kUnit, kText});
  tell("onRewarded", {7, kText, kUnit});
  tell("onPaidEvent", {7, kText, kUnit, std::string("bidder"), kText, kText, kText, 0.123456789012});
  // Creating a plugin replaces the listener in tell, so the messages meant for the first bridge
  // have to be sent before this.
  target.Initialize();
  tell("onBannerClick", {});
  // More than 32 bits can hold, so the amount must stay 64 bits wide all the way into valueMicros.
  tell("onFullPaidEvent", {1, std::string("USD"), int64_t(5'000'000'000)});
  EXPECT_EQ(reports.size(), 0u) << "plugins have threads of their own";
  frames(1);
  // Called after the frame that delivers the plugins' messages. Its error is reported within the
  // call, which makes it the fourth.
  own.load("path", true);
  ASSERT_EQ(reports.size(), 4u);
  EXPECT_EQ(reports[0].network, "bidder");
  EXPECT_EQ(reports[0].revenue, 0.123456789012);
  EXPECT_EQ(reports[1].news, AdNews::click);
  EXPECT_EQ(reports[2].valueMicros, 5'000'000'000);
  EXPECT_EQ(reports[3].err, "Path not correct");
  // The bridge to Yandex was never initialized and the refused calls left no trace, so three calls
  // are the whole list.
  EXPECT_EQ(calls, (std::vector<std::string>{"Initialize 0", "showNativeFull 3", "Initialize 0"}));
}
