// Messages of the device's plugin about ads.
#include "ads/plugin_messages.h"

#include "ads/ads_helper.h"
#include "ads/simulated/ad_views.h"
#include "base/saved.h"
#include "engine/core/json.h"
#include "engine/state/settings.h"
#include "sdk/game_helper.h"
#include "sdk/plugin.h"
#include "sdk/sdk_manager.h"
#include "tests/engine/world_fixture.h"

namespace {
// Sends the game what the device's plugin would send, and checks what it does and remembers.
// SetUp() builds the SDK with its helpers from JSON and runs a frame, so that the instances exist
// before a test uses them. One test pauses and resumes the app to see whether an ad opens, the
// other sends messages by name and lets frames pass until they are delivered.
struct PluginMessages : WorldTest {
  void SetUp() override {
    WorldTest::SetUp();
    settings().close();
    std::unique_ptr<Object> sdk(buildObject(
        parseJson(
            R"({ "SDKManager": { "flagShowSplashLoading": 0 }, "GameHelper": {}, "AdsHelper": {}, "GameAdsHelperBridge": {}, "OpenAdOnReturn": {} })",
            "test"),
        "test", "Sdk"));
    instantiate(*sdk);
    frames(1);
  }
  void TearDown() override {
    WorldTest::TearDown();
    settings().close();
  }
};
}  // namespace

TEST_F(PluginMessages, WhoComesBackMaySeeAnAdUnlessHeComesFromOne) {
  // Away and back at once, then half a second for an ad to open. A view still open from before
  // would count as well, so the earlier ad must have closed by itself.
  auto comesBack = [this] {
    world().appPause(true);
    world().appPause(false);
    pass(0.5f);
    return find<AdView>() != nullptr;
  };
  EXPECT_FALSE(comesBack()) << "the configuration wants none";
  AdsHelper& ads = *AdsHelper::Instance();
  ads.currConfig.OpenAdShowat = 1;
  ads.currConfig.OpenAdShowtype = 3;
  ads.currConfig.OpenadLvshow = 0;
  ads.currConfig.OpenAdDelTimeOpen = 30;
  ads.OpenAdIdAndroid = "ca-app-pub-1";
  // Called once the configuration and the ad's id are in place.
  ads.configWithRegion(false);
  SDKManager::Instance()->onClickAd();
  EXPECT_FALSE(comesBack());
  // The click on an ad blocks the return right after it; one second later the block is gone.
  pass(1);
  EXPECT_TRUE(comesBack());
  // With a gap of 30 seconds between ads, about 16 seconds after the last one is too soon. The
  // next 20 bring it to about 36, which is enough.
  pass(15);
  EXPECT_FALSE(comesBack()) << "there was one a moment ago";
  pass(20);
  EXPECT_TRUE(comesBack());
}

TEST_F(PluginMessages, ConsentIsRememberedAndTold) {
  std::string told;
  GameHelper::CBRequestGDPR.listen(*AdsHelper::Instance(),
                                   [&](int status, const std::string& text) { told += std::to_string(status) + text + " "; });
  sendPluginMessage("AndroidCBOnShowCMP", "shown");
  sendPluginMessage("AndroidCBCMP", "yes");
  frames(2);
  // The first message arrives as status 0 and the second as 1, each with its text, and in the
  // order they were sent.
  EXPECT_EQ(told, "0shown 1yes ");
  EXPECT_EQ(saved::read("mem_show_CMP", 0), 1);
  // The cases share one saved value, so "2" has to turn it into -1 and "status 3" has to turn that
  // into 1. The number is found even with a word in front of it.
  for (auto [answer, kept] : {std::pair("", 0), {"2", -1}, {"status 3", 1}}) {
    sendPluginMessage("requestIDFACallBack", answer);
    frames(2);
    EXPECT_EQ(saved::read("user_allow_track_ads", 0), kept);
  }
}
