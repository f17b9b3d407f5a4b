// The ad at the start of the game: when it comes, and that the game is always given back.
#include "base/saved.h"
#include "engine/core/json.h"
#include "engine/core/time.h"
#include "engine/input/input.h"
#include "engine/state/settings.h"
#include "sdk/ad_layer.h"
#include "sdk/game_helper.h"
#include "sdk/plugin.h"
#include "sdk/sdk_manager.h"
#include "tests/engine/world_fixture.h"

namespace {
// Drives the ad at the start of the game through a fake ad layer whose answers the test sets.
// SetUp() registers the layer, start() builds the SDK objects from JSON, and the tests then let
// time pass and hand ad states to the callback the layer kept. What they watch is the freeze, the
// overlay and the flag that allows an ad on return. The layer, the input and the settings outlive
// a test, so TearDown() puts them back.
struct FirstAd : WorldTest {
  struct Ads : AdLayer {
    bool ready = true, removed = false;
    // Kept from showFull(), so a test can report states when it likes. It also tells whether the
    // ad has been asked for, as it is empty until then.
    AdCallBack report;
    int isShowOpenAds(bool) override { return 2; }
    bool isRemoveAds(int) override { return removed; }
    bool isFull4Show(const std::string& placement, bool) override { return ready && placement == "full_splash"; }
    bool showFull(const std::string&, int, AdCallBack cb, const FullOptions&) override {
      if (ready) report = std::move(cb);
      return ready;
    }
  } ads;

  void SetUp() override {
    WorldTest::SetUp();
    settings().close();
    setAdLayer(&ads);
    ads.currConfig.OpenAdIsShowFirstOpen = 2;
    ads.currConfig.OpenAdTimeWaitShowFirst = 20;
    saved::write("cf_show_first_open", 0);
  }
  void TearDown() override {
    input() = Input();
    // The layer is a member of the fixture, so the global pointer to it has to go before the
    // fixture does.
    setAdLayer(nullptr);
    WorldTest::TearDown();
    settings().close();
  }
  SDKManager& start(int type) {
    ads.currConfig.OpenAdShowtype = type;
    // The type goes both into the layer's configuration and into the saved values, so the two
    // can't disagree.
    saved::write("cf_open_ad_type", type);
    saved::write("mem_gl_count_play", 0);
    // This tree is a mere original: instantiate() puts a copy into the world, and the original
    // dies when start() returns. The overlay begins inactive, so a test that finds it active knows
    // that the SDK turned it on.
    std::unique_ptr<Object> sdk(buildObject(
        parseJson(
            R"({ "SDKManager": { "flagShowSplashLoading": 0, "PopupShowFirstAds": "Overlay" }, "GameHelper": {}, "children": [ { "name": "Overlay", "active": false } ] })",
            "test"),
        "test", "Sdk"));
    instantiate(*sdk);
    frames(1);
    return *SDKManager::Instance();
  }
};
}  // namespace

TEST_F(FirstAd, AnInterstitialIsAnnouncedAndTheGameStandsStillUntilItEnds) {
  Freeze pause;
  pause.hold();  // by the player, as in a battle
  for (AD_State end : {AD_State::AD_CLOSE, AD_State::AD_SHOW_FAIL, AD_State::AD_CLOSE2, AD_State::AD_SHOW_FAIL2}) {
    // start() is called in each turn, so the SDK of the turn before must be gone first. The
    // listener below is added after this, since its Battle object lives in the world too.
    world().clear();
    ads.report = nullptr;
    std::string told;
    SDKManager::CBPauseGame.listen(make("Battle"), [&](bool paused) { told += paused ? "frozen " : "free "; });
    SDKManager& sdk = start(1);
    // The overlay comes first and the ad later: after half a second the layer hasn't been asked,
    // after one and a half it has.
    pass(0.5f);
    EXPECT_TRUE(sdk.PopupShowFirstAds->active());
    EXPECT_FALSE(ads.report);
    pass(1);
    ASSERT_TRUE(ads.report);
    ads.report(AD_State::AD_SHOW);
    EXPECT_FALSE(sdk.PopupShowFirstAds->active());
    ads.report(end);
    // The end is reported twice on purpose. The game must be told "free" once, and the second
    // report must not undo the player's own pause.
    ads.report(end);
    EXPECT_EQ(told, "frozen free ");
    EXPECT_TRUE(frozen()) << "the player's pause is his own";
  }
}

TEST_F(FirstAd, NothingLeavesTheGameFrozen) {
  start(1);
  // After one second the game is already frozen, though the ad is still to come. If ads are
  // removed in this gap, the freeze has to be lifted without any report from the layer.
  pass(1);
  EXPECT_TRUE(frozen());
  ads.removed = true;  // bought meanwhile, on another device
  pass(1);
  EXPECT_FALSE(frozen());

  ads.removed = false;
  for (bool comes : {false, true}) {
    world().clear();
    start(1);
    pass(2);
    ASSERT_TRUE(frozen());
    if (comes) ads.report(AD_State::AD_SHOW);
    // Without AD_SHOW before it, this state frees the game at once. After AD_SHOW the ad may be on
    // the screen, so the freeze stays.
    ads.report(AD_State::AD_SHOW_MISS_CB);
    EXPECT_EQ(frozen(), comes) << "one that was promised and never came";
    if (!comes) continue;
    input().pressPointer(0, {10, 10}, true);
    frames(10);
    EXPECT_TRUE(frozen()) << "a tap on the ad";
    // No closing state is ever reported here, so the game has to free itself. A pointer pressed
    // ten frames ago wasn't enough, four seconds more are.
    pass(4);
    EXPECT_FALSE(frozen()) << "its end was never reported";
  }
}

TEST_F(FirstAd, WhoComesBackFromAnAdsLinkSeesNoOther) {
  ads.ready = false;
  SDKManager& sdk = start(1);
  // A reference, so each check below reads the helper's present value.
  bool& allowed = GameHelper::Instance()->isAlowShowOpen;
  sdk.onClickAd();
  // Without a pause of the app the block ends by itself between two and three seconds after the
  // click. With one it lasts through the five seconds away, and ends between 0.2 and 0.5 seconds
  // after the return.
  pass(2);
  EXPECT_FALSE(allowed);
  pass(1);
  EXPECT_TRUE(allowed) << "it had no link";
  sdk.onClickAd();
  world().appPause(true);
  pass(5);
  EXPECT_FALSE(allowed);
  world().appPause(false);
  pass(0.2f);
  EXPECT_FALSE(allowed);
  pass(0.3f);
  EXPECT_TRUE(allowed);
}
