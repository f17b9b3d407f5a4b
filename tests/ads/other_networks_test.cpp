// The networks beside the main one, as the game has them.
#include "ads/ads_helper.h"
#include "ads/networks/ads_base.h"
#include "ads/simulated/simulated_ads.h"
#include "engine/core/template.h"
#include "tests/data/player_fixture.h"

namespace {
using S = AD_State;
using States = std::vector<S>;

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
  EXPECT_EQ(facade.currConfig.fullStep.circle, (std::vector<int>{0, 10}));
  struct Case {
    AdTest how;
    States heard;
  } cases[] = {{AdTest::ok, {S::AD_LOAD_OK, S::AD_SHOW, S::AD_CLOSE}},      {AdTest::refuse, {S::AD_LOAD_OK}},
               {AdTest::late, {S::AD_LOAD_OK, S::AD_SHOW, S::AD_CLOSE}},    {AdTest::none, {S::AD_LOAD_FAIL}},
               {AdTest::fails, {S::AD_LOAD_OK, S::AD_SHOW_FAIL}},           {AdTest::early, {S::AD_LOAD_OK, S::AD_SHOW, S::AD_CLOSE}},
               {AdTest::belated, {S::AD_LOAD_OK, S::AD_SHOW, S::AD_CLOSE}}, {AdTest::silent, {S::AD_LOAD_OK}}};
  for (const Case& one : cases)
    for (int type : {0, 10}) {
      SCOPED_TRACE(nameOf(one.how) + std::string(" from ") + std::to_string(type));
      adTest = one.how;
      AdsBase& ads = *facade.getAdsFromId(type);
      ads.clearCurrFull("full_default");
      ads.loadFull("full_default", hear());
      pass(1.5f);
      bool comes = ads.showFull("full_default", false, 0, hear());
      pass(20);
      EXPECT_EQ(comes, one.how != AdTest::refuse && one.how != AdTest::none);
      EXPECT_EQ(std::exchange(heard, {}), one.heard);
    }
}

TEST_F(OtherNetworks, WhoAsksAnAbsentOneIsAnsweredAtOnce) {
  for (const char* name : {"AdsAdmob", "AdsIron", "AdsMaxMy", "AdsMyTarget", "AdsMyYandex", "AdsToponMe"}) {
    SCOPED_TRACE(name);
    auto& ads = dynamic_cast<AdsBase&>(make(name).add(*componentType(name)));
    EXPECT_FALSE(ads.isEnable);
    ads.loadBanner("bn_play", false, hear());
    ads.loadFull("full_win", hear());
    ads.loadNativeFull("full_win", hear());
    ads.loadOpenAd("full_win", hear());
    ads.loadGift("gift_win", hear());
    ads.showBanner("bn_play", false, 0, 320, hear(), 0, false);
    EXPECT_EQ(std::exchange(heard, {}), States(6, S::AD_LOAD_FAIL));
    EXPECT_FALSE(ads.showFull("full_win", false, 0, hear()) || ads.showGift("gift_win", 0, hear()));
    EXPECT_EQ(heard, States{});
  }
}
