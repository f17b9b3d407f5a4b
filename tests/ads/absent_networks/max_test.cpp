// The network of many bidders, with a service that the test plays.
#include "ads/absent_networks/max.h"

#include "ads/ads_helper.h"
#include "tests/data/player_fixture.h"

namespace {
using S = AD_State;
using States = std::vector<S>;
using Calls = std::vector<std::string>;

// Tests AdsMax against a service that writes down what it is asked and leaves the answers to the
// test. Requests go into calls as text, the test sends news with report, and what AdsMax makes of
// it arrives in heard. taken and told empty these lists as they read them, so each check sees only
// what happened since the one before. Only start answers by itself, and at once; films and banners
// wait for the test's news.
struct Service : AdAuction {
  Calls calls;
  bool isThere = true;  // the film

  void start(const std::string& key) override {
    calls.push_back("start " + key);
    onReady();
  }
  std::string country() override { return "vn"; }
  void load(AdFormat, const std::string& unit) override { calls.push_back("load " + unit); }
  void show(AdFormat, const std::string& unit) override { calls.push_back("show " + unit); }
  bool isFilmReady(const std::string&) override { return isThere; }
  void createBanner(const std::string& unit, bool isAtTop) override { calls.push_back("create " + unit + (isAtTop ? " top" : " bottom")); }
  void fitBanner(const std::string&, bool isAdaptive, int width) override {
    calls.push_back(isAdaptive ? "fit" : "fit " + std::to_string(width));
  }
  void moveBanner(const std::string&, bool isAtTop) override { calls.push_back(isAtTop ? "top" : "bottom"); }
  void showBanner(const std::string&) override { calls.push_back("show"); }
  void hideBanner(const std::string&) override { calls.push_back("hide"); }
  void destroyBanner(const std::string&) override { calls.push_back("destroy"); }
};
}  // namespace

class MaxTest : public PlayerTest {
 protected:
  void SetUp() override {
    PlayerTest::SetUp();
    AdsMax::auction = &service;
  }
  // The base goes first, while the service is still set. Only then is the pointer cleared, since
  // the service ends with the test.
  void TearDown() override {
    PlayerTest::TearDown();
    AdsMax::auction = nullptr;
  }
  // The object stays inactive until the fields are set and the facade knows the network, so that
  // the components begin with them in place.
  void start(int toTryLoad = 1) {
    Object& sdk = make("Sdk");
    sdk.setActive(false);
    facade = &sdk.add<AdsHelper>();
    ads = &sdk.add<AdsMax>();
    ads->adsType = 6;
    ads->toTryLoad = toTryLoad;
    ads->android_app_id = "key";
    ads->android_bn_id = "unit-b";
    ads->android_full_id = "unit-f";
    ads->android_gift_id = "unit-g";
    facade->adsApplovinMax = ads;
    sdk.setActive(true);
    frames(1);
  }
  // The frame lets the news take effect before the next check.
  void report(AdNews news, AdFormat format, const std::string& unit) {
    service.onReport({news, format, "", unit});
    frames(1);
  }
  void film(AdNews news) { report(news, AdFormat::gift, "unit-g"); }
  void banner(AdNews news) { report(news, AdFormat::banner, "unit-b"); }
  AdCallBack hear() {
    return [this](S state) { heard.push_back(state); };
  }
  States told() { return std::exchange(heard, {}); }
  Calls taken() { return std::exchange(service.calls, {}); }

  Service service;
  AdsHelper* facade = nullptr;
  AdsMax* ads = nullptr;
  States heard;
};

TEST_F(MaxTest, WithoutItsServiceItHasNothing) {
  AdsMax::auction = nullptr;
  start();
  ads->loadFull("full_win", hear());
  ads->loadGift("gift_win", hear());
  EXPECT_FALSE(ads->showBanner("bn_play", false, 0, 320, hear(), 0, false));
  // One for each of the three requests: full, gift and banner.
  EXPECT_EQ(told(), States(3, S::AD_LOAD_FAIL));
  EXPECT_EQ(ads->getGiftLoaded("gift_win"), 0);
  ads->destroyBanner();
}

TEST_F(MaxTest, EachFilmIsPaidAsItWasWatched) {
  start();
  EXPECT_EQ(taken(), Calls{"start key"});
  auto show = [&](std::initializer_list<AdNews> news) {
    ads->loadGift("gift_win", {});
    report(AdNews::loaded, AdFormat::gift, "unit-x");
    EXPECT_EQ(ads->getGiftLoaded("gift_win"), 0) << "somebody else's";
    film(AdNews::loaded);
    EXPECT_TRUE(ads->showGift("gift_win", 0, hear()));
    for (AdNews one : news) film(one);
    return told();
  };
  using N = AdNews;
  // The second reward comes after the film was closed and pays nothing, neither for this film nor
  // for the next, which has to earn its own.
  EXPECT_EQ(show({N::showed, N::rewarded, N::dismissed, N::rewarded}), (States{S::AD_SHOW, S::AD_REWARD_OK, S::AD_CLOSE}));
  EXPECT_EQ(show({N::showed, N::dismissed}), (States{S::AD_SHOW, S::AD_REWARD_FAIL, S::AD_CLOSE}))
      << "the late news paid for the one before";
  EXPECT_EQ(show({N::showFail}), (States{S::AD_REWARD_FAIL, S::AD_SHOW_FAIL}));

  ads->loadGift("gift_win", {});
  film(N::loaded);
  // Asked for with a delay of half a second. The film is gone by then, so the caller hears of a
  // failure instead of nothing.
  EXPECT_TRUE(ads->showGift("gift_win", 0.5f, hear()));
  service.isThere = false;
  EXPECT_EQ(ads->getGiftLoaded("gift_win"), 0);
  pass(1);
  EXPECT_EQ(told(), (States{S::AD_REWARD_FAIL, S::AD_SHOW_FAIL})) << "it was gone when its time came";
}

TEST_F(MaxTest, AUnitIsAskedAsOftenAsItMay) {
  start(3);
  pass(1);
  report(AdNews::loaded, AdFormat::full, "unit-f");  // the one for the start
  ads->clearCurrFull("full_win");
  taken();
  ads->loadFull("full_win", hear());
  // With 3 tries, the first two failures are kept quiet and followed by another load a moment
  // later. Only the third is reported, and no fourth load comes.
  for (int i = 0; i < 3; ++i) {
    EXPECT_EQ(taken(), Calls{"load unit-f"});
    EXPECT_EQ(told(), States{});
    report(AdNews::loadFail, AdFormat::full, "unit-f");
    pass(1.1f);
  }
  EXPECT_EQ(told(), States{S::AD_LOAD_FAIL});
  EXPECT_EQ(taken(), Calls{});
}

TEST_F(MaxTest, ABannerStaysAsItWasWantedWheneverItIsFilled) {
  start();
  taken();
  auto show = [&](int width) { return ads->showBanner("bn_play", false, 1, width, hear(), 0, false); };
  EXPECT_FALSE(show(0));
  // A width of 0 becomes 320, while -2 further down gives an adaptive banner.
  EXPECT_EQ(taken(), (Calls{"create unit-b bottom", "fit 320", "bottom", "show"}));
  banner(AdNews::loaded);
  EXPECT_EQ(told(), States{S::AD_LOAD_OK});
  taken();
  banner(AdNews::loadFail);
  EXPECT_EQ(taken(), Calls{"hide"});
  banner(AdNews::loaded);
  EXPECT_EQ(taken().back(), "show") << "it was only empty for a while";
  ads->hideBanner();
  banner(AdNews::loaded);
  // One hide is the call's own, the other answers the late fill: a banner that isn't wanted stays
  // hidden.
  EXPECT_EQ(taken(), (Calls{"hide", "hide"}));
  EXPECT_TRUE(show(-2));
  EXPECT_EQ(taken(), (Calls{"fit", "bottom", "show"}));

  ads->destroyBanner();
  EXPECT_FALSE(show(500)) << "there is none any more";
  taken();
  banner(AdNews::loadFail);
  // The list was last emptied at the first fill, so the failure and the fills in between weren't
  // reported to the caller.
  EXPECT_EQ(told(), States{S::AD_LOAD_FAIL});
  banner(AdNews::loaded);
  EXPECT_EQ(taken(), (Calls{"hide", "destroy"})) << "another network has been asked";
}
