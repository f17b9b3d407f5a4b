// Our own ad network, as an adapter meets it: what it answers and reports in each outcome, and how it treats the game meanwhile.
#include "ads/simulated/simulated_ads.h"

#include <thread>

#include "ads/simulated/ad_views.h"
#include "engine/core/time.h"
#include "engine/ui/button.h"
#include "engine/ui/rect.h"
#include "sdk/plugin.h"
#include "tests/engine/world_fixture.h"

namespace {
// Calls the simulated network by method names, as an adapter would, and compares what it answers
// with what it reports. The listener runs on another thread and adds each message to one text;
// tests pass time before they read it. A test loads an ad, waits, shows it and then checks the
// reports, the freeze and the number of open views. The outcome comes from the global adTest,
// which TearDown() sets back.
const std::string kPlacement = "gift_default", kUnit = "ca-app-pub-1";
enum { kCollapsible = 1, kFilm = 5 };

struct SimulatedAds : WorldTest {
  std::unique_ptr<PluginObject> ads;
  std::string reports;

  void SetUp() override {
    WorldTest::SetUp();
    ads = plugin().create("trovik.plugin.myads.adsmob.AdsAdmobMy",
                          [this, main = std::this_thread::get_id()](const std::string& method, const PluginArguments& arguments) {
                            // Messages come from a thread that isn't the game's, each with the
                            // placement and the unit as its second and third arguments.
                            EXPECT_NE(std::this_thread::get_id(), main);
                            EXPECT_EQ(std::get<std::string>(arguments.at(1)), kPlacement);
                            EXPECT_EQ(std::get<std::string>(arguments.at(2)), kUnit);
                            bool isEnd = method == "onRewarded" || method == "onDismissed";
                            EXPECT_FALSE(isEnd && frozen()) << "the game goes on before it hears of the end";
                            // Drops the "on" in front, so onLoaded is written down as "Loaded ".
                            reports += method.substr(2) + " ";
                          });
  }
  void TearDown() override {
    adTest = AdTest::ok;
    // The plugin's object goes while the world it shows its views in is still there.
    ads.reset();
    WorldTest::TearDown();
  }
};
}  // namespace

TEST_F(SimulatedAds, AFilmGoesAsItsOutcomeSays) {
  const std::string kCame = "Loaded Showed Impresstion PaidEvent ";
  struct Case {
    AdTest how;
    // What showGift() returns, which is not whether an ad appears: a silent film and a failing one
    // are both accepted. One that ends early is dismissed without a reward, and with twice each
    // message comes double.
    bool accepted;
    std::string reports;
  };
  for (const Case& c : {Case{AdTest::ok, true, kCame + "Rewarded Dismissed "},
                        {AdTest::refuse, false, "Loaded "},
                        {AdTest::late, true, kCame + "Rewarded Dismissed "},
                        {AdTest::silent, true, "Loaded "},
                        {AdTest::none, false, "LoadFail "},
                        {AdTest::fails, true, "Loaded ShowFail "},
                        {AdTest::early, true, kCame + "Dismissed "},
                        {AdTest::twice, true,
                         "Loaded Loaded Showed Showed Impresstion Impresstion PaidEvent PaidEvent Rewarded Rewarded Dismissed Dismissed "},
                        {AdTest::belated, true, kCame + "Rewarded Dismissed "}}) {
    SCOPED_TRACE(nameOf(c.how));
    adTest = c.how;
    reports.clear();
    ads->call("loadGift", {kPlacement, kUnit});
    pass(0.2f);
    EXPECT_EQ(std::get<bool>(ads->call("showGift", {kPlacement})), c.accepted);
    pass(0.5f);
    // Half a second after showing, some outcomes have an ad open and others don't. The freeze has
    // to agree with the reports whichever it is.
    EXPECT_EQ(frozen(), reports.find("PaidEvent") != reports.npos) << "while it shows, and only then";
    pass(20);
    EXPECT_EQ(reports, c.reports);
    EXPECT_EQ(pluginViews, 0);
    // A refused or silent film is still loaded, and must not be there for the next case.
    ads->call("clearCurrGift", {kPlacement});
  }
}

TEST_F(SimulatedAds, AFilmThatIsLeftEarlyPaysNothingAndAnInterstitialCantBe) {
  for (std::string kind : {"Gift", "Full"}) {
    ads->call("load" + kind, {kPlacement, kUnit});
    pass(0.2f);
    ads->call("show" + kind, {kPlacement, 0});
    pass(1);
    Button& close = *find<AdView>()->close;
    // After one second a film already has its close button, an interstitial doesn't. Closing the
    // film frees the game and brings no reward.
    EXPECT_EQ(close.object->active(), kind == "Gift");
    if (kind == "Gift") close.press();
    pass(0.1f);
    EXPECT_EQ(frozen(), kind == "Full");
    EXPECT_EQ(reports.find("Rewarded"), std::string::npos);
  }
}

TEST_F(SimulatedAds, TheSecondOfAPairFollowsTheFirst) {
  for (const char* load : {"loadFull", "loadNativeFull"}) ads->call(load, {kPlacement, kUnit});
  pass(0.2f);
  ads->call("showFull", {kPlacement, 0});
  // Asked for while the first is open, so it has to wait: four seconds later there is still one
  // view. Closing that one opens the second, which again makes one.
  ads->call("showNativeFull", {kPlacement, 1, 2000});
  pass(4);
  EXPECT_EQ(pluginViews, 1);
  find<AdView>()->close->press();
  pass(0.2f);
  ASSERT_EQ(pluginViews, 1);
  EXPECT_EQ(find<AdView>()->length, 1) << "it may be closed as soon as was asked";
  pass(10);
  EXPECT_FALSE(frozen());
}

TEST_F(SimulatedAds, TheTopOfTheScreenMakesRoomForABanner) {
  Object& row = make("Row");
  row.add<Rect>().at = {0, -20};
  row.add<BelowBanner>();
  auto show = [&] { return std::get<bool>(ads->call("showBannerCl", {kPlacement, 0, 320, 1, false, 0.0f})); };
  // Refused because nothing is loaded, yet the request is remembered: after loading, the banner
  // appears without being asked for again.
  EXPECT_FALSE(show()) << "it comes when it is loaded";
  ads->call("loadBannerCl", {kPlacement, kUnit});
  pass(0.2f);
  // The row stood at -20 and has been pushed down past -100 to make room. Hiding the banner puts
  // it back exactly where it was.
  EXPECT_LT(row.get<Rect>()->at.y, -100);
  EXPECT_TRUE(find<AdBanner>()->isUnfolded());
  pass(10);
  EXPECT_FALSE(find<AdBanner>()->isUnfolded());
  // Folding up is reported as "Dismissed", though the banner itself stays.
  EXPECT_EQ(reports, "Loaded Showed Impresstion PaidEvent Dismissed ");
  EXPECT_TRUE(show());
  frames(2);
  EXPECT_FALSE(find<AdBanner>()->isUnfolded()) << "only the first lies over the game";
  ads->call("hideBannerCl", {});
  frames(2);
  EXPECT_EQ(row.get<Rect>()->at.y, -20);
}
