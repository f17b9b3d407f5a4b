// Whether an ad may show, who brings it, and what is heard of it: with networks that do as they are told.
#include "ads/ads_helper.h"
#include "ads/interstitials.h"
#include "ads/loading_ads.h"
#include "ads/networks/ads_base.h"
#include "ads/removed_ads.h"
#include "ads/simulated/ad_views.h"
#include "engine/core/json.h"
#include "engine/core/template.h"
#include "engine/outside/device.h"
#include "sdk/fir_helper.h"
#include "sdk/game_helper.h"
#include "sdk/sdk_manager.h"
#include "tests/data/player_fixture.h"

namespace {
using S = AD_State;

// A network without a will of its own: the test sets what is loaded, reads what was asked, and
// keeps the callbacks to call them when and as often as it likes.
class Scripted : public AdsBase {
 public:
  // Showing doesn't clear these, so the next ad is there at once until the test says otherwise.
  bool film = false, full = false, native = false;  // loaded
  bool refuses = false;                             // says that it has one, and then shows none
  int shown = 0, asked = 0;
  // tell belongs to the latest show, tellSecond to the latest one asked with isShow2, answer to
  // the latest load or banner. A new request overwrites the callback before it.
  AdCallBack tell, tellSecond, answer;

  std::string getname() override { return "scripted"; }
  void InitAds() override {}
  void AdsAwake() override { isEnable = true; }
  void loadBanner(const std::string&, bool, AdCallBack) override {}
  bool showBanner(const std::string&, bool, int, int, AdCallBack hear, float, bool) override {
    ++asked;
    answer = std::move(hear);
    return false;
  }
  void hideBanner() override {}
  void destroyBanner() override {}
  void clearCurrFull(const std::string&) override {}
  void clearCurrGift(const std::string&) override {}
  void loadFull(const std::string&, AdCallBack hear) override { load(hear); }
  void loadGift(const std::string&, AdCallBack hear) override { load(hear); }
  bool showFull(const std::string&, bool, float, AdCallBack hear) override { return show(hear, tell); }
  bool showGift(const std::string&, float, AdCallBack hear) override { return show(hear, tell); }
  bool showNativeFull(const std::string&, bool isShow2, int, int, bool, AdCallBack hear) override {
    return show(hear, isShow2 ? tellSecond : tell);
  }
  int getFullLoaded(const std::string&) override { return full; }
  int getGiftLoaded(const std::string&) override { return film; }
  int getNativeFullLoaded(const std::string&) override { return native; }

 private:
  void load(AdCallBack& hear) {
    ++asked;
    answer = std::move(hear);
  }
  bool show(AdCallBack& hear, AdCallBack& keep) {
    // A refusal leaves the counter alone, and tell still holds the callback of the show before.
    if (refuses) return false;
    ++shown;
    keep = std::move(hear);
    return true;
  }
};
}  // namespace
COMPONENT(Scripted, AdsBase)

class AdFacade : public PlayerTest {
 protected:
  void SetUp() override {
    PlayerTest::SetUp();
    Object& sdk = make("Sdk");
    sdk.setActive(false);
    ads = &sdk.add<AdsHelper>();
    main = &sdk.add<Scripted>();
    iron = &sdk.add<Scripted>();
    // The orders in the configuration name networks by number: 3 is this one, 0 is main.
    iron->adsType = 3;
    ads->adsAdmob = ads->adsAdmobMy = main;
    ads->adsIron = iron;
    sdk.add<GameHelper>();
    sdk.setActive(true);
    frames(2);
    // Keeps a second ad out; the test about two ads turns it on with 1 and 4.
    config().full2TypeShow = 0;
  }
  ObjectAdsCf& config() { return ads->currConfig; }
  void later(int seconds) {
    clocks().utc += seconds * 1000;
    frames(1);
  }
  AdCallBack hear() {
    return [this](S state) { heard.push_back(state); };
  }
  bool full(const FullOptions& how = {}, int level = 9) { return ads->showFull("win", level, hear(), how); }
  void end(Scripted& network) {
    network.tell(S::AD_SHOW);
    network.tell(S::AD_CLOSE);
  }
  std::vector<S> taken() { return std::exchange(heard, {}); }

  AdsHelper* ads = nullptr;
  Scripted *main = nullptr, *iron = nullptr;
  std::vector<S> heard;
};
using States = std::vector<S>;

TEST_F(AdFacade, AFilmIsPaidOnceHoweverOftenItsNetworkReports) {
  // The results: 0 is a show, -1 too soon after the last, -2 no ad to show, -3 one on the screen
  // already.
  EXPECT_EQ(ads->showGift("revive", 1, hear()), -2) << "none is loaded";
  main->film = true;
  ASSERT_EQ(ads->showGift("revive", 1, hear()), 0);
  EXPECT_TRUE(ads->isShowing());
  EXPECT_EQ(ads->showGift("revive", 1, hear()), -3);
  // Of seven reports three are heard: the second AD_SHOW and AD_REWARD_OK are dropped, and so is
  // what follows the first AD_CLOSE.
  for (S state : {S::AD_SHOW, S::AD_SHOW, S::AD_REWARD_OK, S::AD_REWARD_OK, S::AD_CLOSE, S::AD_REWARD_OK, S::AD_CLOSE}) main->tell(state);
  EXPECT_EQ(taken(), (States{S::AD_SHOW, S::AD_REWARD_OK, S::AD_CLOSE}));
  EXPECT_FALSE(ads->isShowing());
  EXPECT_EQ(ads->showGift("revive", 1, hear()), -1) << "too soon";
  later(6);
  EXPECT_EQ(ads->showGift("revive", 1, hear()), 0);
}

TEST_F(AdFacade, ARefusedShowIsTakenToTheNextNetwork) {
  // iron has its turn first, says that it has a film and refuses, so main shows it. The saved
  // count falls by one, though two networks were tried.
  main->film = iron->film = iron->refuses = true;
  int before = saved::read("mem_ads_count_showGift", 0);
  EXPECT_EQ(ads->showGift("revive", 1, hear()), 0);
  EXPECT_EQ(main->shown, 1);
  EXPECT_EQ(saved::read("mem_ads_count_showGift", 0), before - 1);
  end(*main);
  later(6);
  main->refuses = true;
  taken();
  EXPECT_EQ(ads->showGift("revive", 1, hear()), -2);
  EXPECT_FALSE(ads->isShowing());
  EXPECT_EQ(saved::read("mem_ads_count_showGift", 0), before - 1) << "nothing showed, nothing is counted";
}

TEST_F(AdFacade, AnAdThatNeverComesHoldsTheScreenForThreeSeconds) {
  main->film = true;
  ads->showGift("revive", 1, hear());
  // The limit lies between 2.9 and 3.1 seconds. Giving up frees the screen but keeps the callback,
  // so a late AD_SHOW takes the screen again and its AD_CLOSE is still heard.
  pass(2.9f);
  EXPECT_TRUE(ads->isShowing());
  pass(0.2f);
  EXPECT_FALSE(ads->isShowing());
  EXPECT_EQ(taken(), States{S::AD_SHOW_MISS_CB});
  main->tell(S::AD_SHOW);
  EXPECT_TRUE(ads->isShowing()) << "it came after all";
  main->tell(S::AD_CLOSE);
  EXPECT_FALSE(ads->isShowing());
  EXPECT_EQ(taken(), (States{S::AD_SHOW, S::AD_CLOSE}));
}

TEST_F(AdFacade, ASignOfWaitingGoesWithTheAdOrAfterThreeSeconds) {
  auto& waiting = *instantiate(Template::named("Ads/LoadingAds")).child("Busy")->get<LoadingAdsCtr>();
  // 1 is sent when an ad has come, 0 when the wait ran out, between 2.9 and 3.2 seconds after the
  // second showPgr.
  std::vector<int> results;
  auto hear = [&](int result) { results.push_back(result); };
  waiting.showPgr("win", hear);
  frames(1);
  EXPECT_TRUE(waiting.object->activeInTree());
  main->full = true;
  frames(2);
  EXPECT_EQ(results, std::vector{1});
  EXPECT_FALSE(waiting.object->parent()->active());

  main->full = false;
  waiting.showPgr("win", hear);
  pass(2.9f);
  EXPECT_EQ(results.size(), 1u);
  pass(0.3f);
  EXPECT_EQ(results, (std::vector{1, 0}));
  EXPECT_FALSE(waiting.object->parent()->active());
}

TEST_F(AdFacade, AnInterstitialIsWaitedForAndThenTheOperatorsOwnComes) {
  make("Manager").add<SDKManager>();
  device::switches.network = true;
  AdCallBack own;
  // The hook is static and outlives the test, so the old one is kept and put back at the end. The
  // replacement reports AD_SHOW within the call and leaves the close to the test.
  auto before = std::exchange(Interstitials::showOwn, [&](const AdCallBack& hear) {
    own = hear;
    own(S::AD_SHOW);
    return true;
  });
  // Nothing is loaded, yet the answer is true: the request is accepted, and the game stands still
  // until an ad has come and gone.
  ASSERT_TRUE(full());
  EXPECT_TRUE(frozen());
  EXPECT_FALSE(full()) << "one is on its way";
  main->full = true;
  frames(2);
  ASSERT_EQ(main->shown, 1);
  end(*main);
  EXPECT_FALSE(frozen());
  EXPECT_EQ(taken(), (States{S::AD_SHOW, S::AD_CLOSE}));

  main->full = false;
  later(60);
  // This time no network gets an ad. The operator's own is asked for between 2.9 and 3.2 seconds,
  // and its states go to the callback that a network's would have reached.
  ASSERT_TRUE(full());
  pass(2.9f);
  EXPECT_FALSE(own);
  pass(0.3f);
  ASSERT_TRUE(own);
  EXPECT_TRUE(ads->isShowing());
  own(S::AD_CLOSE);
  EXPECT_FALSE(ads->isShowing());
  EXPECT_EQ(taken(), (States{S::AD_SHOW, S::AD_CLOSE}));

  Interstitials::showOwn = [](const AdCallBack&) { return false; };
  later(60);
  ASSERT_TRUE(full());
  pass(3.2f);
  EXPECT_EQ(taken(), States{S::AD_SHOW_FAIL}) << "whoever asked must go on";
  device::switches.network = false;
  later(60);
  EXPECT_FALSE(full()) << "there is nothing to wait for";
  EXPECT_EQ(taken(), States{});
  device::switches.network.reset();
  Interstitials::showOwn = before;
}

TEST_F(AdFacade, NetworksTakeTurns) {
  main->film = iron->film = true;
  // Iron first, then main, then from the front again. The place in the circle must outlast each
  // film for 3, 0, 3, 0 to come out.
  config().giftStep = {{3, 0}, {}};
  std::vector<int> order;
  for (int i = 0; i < 4; ++i) {
    int before = main->shown;
    ASSERT_EQ(ads->showGift("revive", 1, hear()), 0);
    order.push_back(main->shown > before ? 0 : 3);
    end(main->shown > before ? *main : *iron);
    later(6);
  }
  EXPECT_EQ(order, (std::vector<int>{3, 0, 3, 0}));
}

TEST_F(AdFacade, LoadingGoesOnToTheNextNetworkUntilOneHasAnAd) {
  // main is asked only once iron has failed, and the caller hears one AD_LOAD_FAIL at the end
  // instead of one from each network.
  ads->loadGift4ThisTurn("revive", 1, hear());
  ASSERT_EQ(iron->asked, 1);
  EXPECT_EQ(main->asked, 0);
  iron->answer(S::AD_LOAD_FAIL);
  ASSERT_EQ(main->asked, 1);
  main->answer(S::AD_LOAD_FAIL);
  EXPECT_EQ(taken(), States{S::AD_LOAD_FAIL});
  ads->loadGift4ThisTurn("revive", 1, hear());
  iron->answer(S::AD_LOAD_OK);
  EXPECT_EQ(taken(), States{S::AD_LOAD_OK});
}

// What lets an interstitial through, and what doesn't.
TEST_F(AdFacade, InterstitialsPassTheirGates) {
  // given prepares a game that has just been set up, how is the request then made, and shows tells
  // whether it may pass. The lambdas reach ads, main and config() through the fixture, so they act
  // on the current case's objects and not on those from when the table was built.
  struct Case {
    const char* what;
    std::function<void()> given;
    bool shows;
    FullOptions how = {};
  };
  // Shows one, ends it and moves the clock. Where time counts, 20 seconds are refused and 40 pass;
  // a clock two hours back gives a negative gap and must not block.
  auto after = [this](int seconds) {
    full();
    end(*main);
    later(seconds);
  };
  for (const Case& c :
       std::vector<Case>{{"nothing in the way", [] {}, true},
                         {"below the first level", [&] { config().fullLevelStart = 10; }, false},
                         {"before its launch",
                          [&] {
                            make("Manager").add<SDKManager>();
                            config().fullSessionStart = 99;
                          },
                          false},
                         {"too early in the game's life", [&] { config().fullTimeStart = 600'000; }, false},
                         {"none left today", [&] { config().fullTotalOfday = 0; }, false},
                         {"masked off", [&] { config().maskAdsStatus = 4; }, false},
                         {"bought off", [&] { ads->setRemoveAds(1, 0, 0); }, false},
                         {"off for a day", [&] { ads->setRemoveAds(1, 24, 0); }, false},
                         {"the first hours", [&] { ads->removed->setStartTimeNoAds(); }, false},
                         {"its placement is off", [&] { ads->parserConfigAdsPlacement(R"({"full_lose,full_win": {"flag": 0}})"); }, false},
                         {"in a run", [] {}, false, {.typeShowOnPlaying = 1}},
                         {"in a run, which is allowed", [&] { config().fullShowPlaying = 1; }, true, {.typeShowOnPlaying = 1}},
                         {"soon after another, where time counts", [&] { after(20); }, false, {.isCheckDeltaTime = true}},
                         {"soon after another, where it doesn't", [&] { after(20); }, true},
                         {"long after another", [&] { after(40); }, true, {.isCheckDeltaTime = true}},
                         {"the clock was set back", [&] { after(-7200); }, true, {.isCheckDeltaTime = true}},
                         {"one in three requests: the second",
                          [&] {
                            // With 3 the first request shows. The one tested here is the second
                            // after that show and is refused; in the next case it is the third and
                            // passes.
                            config().fullDefaultNumover = 3;
                            full({.ischecknumover = true});
                            end(*main);
                            full({.ischecknumover = true});
                          },
                          false,
                          {.ischecknumover = true}},
                         {"one in three requests: the third",
                          [&] {
                            config().fullDefaultNumover = 3;
                            full({.ischecknumover = true});
                            end(*main);
                            full({.ischecknumover = true});
                            full({.ischecknumover = true});
                          },
                          true,
                          {.ischecknumover = true}}}) {
    // gtest sets the fixture up once for the whole table, so each case takes the last game down
    // and builds its own. main->full must come after SetUp, which makes new networks.
    TearDown();
    SetUp();
    main->full = true;
    c.given();
    EXPECT_EQ(full(c.how), c.shows) << c.what;
  }
}

TEST_F(AdFacade, OfTwoAdsOnlyTheLastEndIsReported) {
  main->full = main->native = true;
  // With 1 both ads are open together. The second's start is told as AD_SHOW2, but its close isn't
  // told while the first is open; AD_CLOSE comes, and the screen is free, when the last one ends.
  config().full2TypeShow = 1;
  ASSERT_TRUE(full({.isAllowShow2 = true}));
  ASSERT_TRUE(main->tellSecond);
  main->tell(S::AD_SHOW);
  main->tellSecond(S::AD_SHOW);
  main->tellSecond(S::AD_CLOSE);
  EXPECT_TRUE(ads->isShowing());
  main->tell(S::AD_CLOSE);
  EXPECT_FALSE(ads->isShowing());
  EXPECT_EQ(taken(), (States{S::AD_SHOW, S::AD_SHOW2, S::AD_CLOSE}));

  later(100);
  config().full2TypeShow = 4;  // after the first has ended
  main->tellSecond = nullptr;
  ASSERT_TRUE(full({.isAllowShow2 = true}));
  EXPECT_FALSE(main->tellSecond);
  // The close of the first ad asks for the second and isn't told, since the end is still to come.
  // When the second fails, AD_SHOW_FAIL2 is the last state and the screen is free.
  main->tell(S::AD_SHOW);
  main->tell(S::AD_CLOSE);
  ASSERT_TRUE(main->tellSecond);
  main->tellSecond(S::AD_SHOW_FAIL);
  EXPECT_EQ(taken(), (States{S::AD_SHOW, S::AD_SHOW_FAIL2}));
  EXPECT_FALSE(ads->isShowing());
}

TEST_F(AdFacade, WhoBoughtAllAdsOffHasHisRewardAtOnce) {
  ads->setRemoveAds(1, 0, 0);
  main->film = true;
  EXPECT_EQ(ads->showGift("revive", 1, hear()), 0);
  EXPECT_EQ(main->shown, 1) << "films he asks for still come";
  end(*main);
  taken();
  // With 4 the reward is told without a film: AD_REWARD_OK comes alone, with neither AD_SHOW nor
  // AD_CLOSE around it.
  ads->setRemoveAds(4, 0, 0);
  EXPECT_EQ(ads->showGift("revive", 1, hear()), 0);
  EXPECT_EQ(taken(), States{S::AD_REWARD_OK});
  ads->resetAdsSub();
  EXPECT_FALSE(ads->isRemoveAds(1));
  EXPECT_TRUE(ads->isRemoveAds(0));
}

TEST_F(AdFacade, BoughtTimeWithoutAdsAddsUp) {
  for (int hour : {0, 1}) {
    later(3600 * hour);
    ads->setRemoveAds(1, 2, 0);
  }
  // Two hours bought at the start and two more an hour later last until hour four, three hours
  // after the second purchase. A minute before that, after 10740 seconds, ads are still off; 120
  // seconds later they are back.
  constexpr int kAlmost = 3 * 3600 - 60;
  for (bool isOver : {false, true}) {
    later(isOver ? 120 : kAlmost);
    pass(6);
    EXPECT_NE(ads->isRemoveAds(0), isOver);
  }
}

TEST_F(AdFacade, OnlyANewDayBringsNewFilms) {
  main->film = true;
  config().giftDeltatime = 0;
  config().giftTotalOfday = 2;
  // The steps add up to the days 0, 1, 0, 1, -29 and -28. Going back a day and returning brings
  // nothing, as day 1 was used already. The jump of 30 days back brings nothing either, but the
  // day after it counts as new, so a clock once far ahead doesn't stop films for good.
  for (auto [days, films] : {std::pair(0, 2), {1, 2}, {-1, 0}, {1, 0}, {-30, 0}, {1, 2}}) {
    // Thirty days are 2,592,000,000 milliseconds, more than a 32-bit int holds, so the product is
    // made in 64 bits.
    clocks().utc += days * int64_t(86'400'000);
    int before = main->shown;
    while (ads->showGift("revive", 1, {}) == 0) end(*main);
    EXPECT_EQ(main->shown - before, films) << days;
  }
}

TEST_F(AdFacade, BannersWaitForTheNetworksAndGoOnToTheNext) {
  // Asked for before the networks are ready, the banner is only remembered; onAdsInitSuc then
  // turns to iron.
  ads->showBanner("ingame", AD_BANNER_POS::TOP, 1, false, 320, 0);
  EXPECT_EQ(iron->asked, 0);
  ads->onAdsInitSuc();
  ASSERT_EQ(iron->asked, 1);
  iron->answer(S::AD_LOAD_FAIL);
  ASSERT_EQ(main->asked, 1);
  ads->hideBanner();
  main->answer(S::AD_LOAD_FAIL);
  EXPECT_EQ(iron->asked + main->asked, 2) << "nobody wants it any more";

  ads->showBanner("ingame", AD_BANNER_POS::TOP, 1, false, 320, 0);
  config().OpenAdShowat = -1;
  config().maskAdsStatus = 4;
  // Showing the banner again made the third request. The new configuration ends it, so the failure
  // that arrives afterwards asks nobody.
  ads->configWithRegion(true);
  main->answer(AD_State::AD_LOAD_FAIL);
  EXPECT_EQ(iron->asked + main->asked, 3) << "there are none any more";
}

TEST_F(AdFacade, TheOperatorsOwnBannerComesWhereNoNetworkHasOne) {
  auto own = []() -> Object* {
    for (Object* root : world().roots())
      if (Object* strip = root->findChild("Strip/Own")) return strip;
    return nullptr;
  };
  ads->onAdsInitSuc();
  ads->showBanner("ingame", AD_BANNER_POS::TOP, 1, false, 320, 0);
  // While main hasn't answered, the strip exists but is inactive. Only the second failure brings
  // it up, within a few frames, and gives the top its height.
  iron->answer(S::AD_LOAD_FAIL);
  ASSERT_TRUE(own());
  EXPECT_FALSE(own()->active()) << "another may have one";
  main->answer(S::AD_LOAD_FAIL);
  frames(5);
  EXPECT_TRUE(own()->active());
  EXPECT_GT(AdBanner::heightAtTop(), 0);
  ads->showBanner("ingame", AD_BANNER_POS::TOP, 1, false, 320, 0);  // as after a while without any
  ads->hideBanner();
  frames(1);
  EXPECT_FALSE(own());
  EXPECT_EQ(AdBanner::heightAtTop(), 0);

  // Neither setting gives a picture. The strip may be missing or just out of sight, but it must
  // not take up height.
  for (const char* none : {"none", "OtherGames/missing;https://example.org"}) {
    saved::write("key_my_banner", std::string(none));
    ads->showBanner("ingame", AD_BANNER_POS::TOP, 1, false, 320, 0);
    main->answer(S::AD_LOAD_FAIL);
    iron->answer(S::AD_LOAD_FAIL);
    frames(1);
    EXPECT_FALSE(own() && own()->activeInTree()) << "nor an empty place";
    EXPECT_EQ(AdBanner::heightAtTop(), 0);
    ads->hideBanner();
  }
}

TEST_F(AdFacade, SpecialConditionsBringTheirOwnOrderAndLeaveAgain) {
  // Each condition covers a span of total play time and may bring orders of its own: 0 to 100 for
  // films, 100 to 200 for interstitials, 600 to 700 for neither. What it doesn't name goes back to
  // the usual order, and so does everything between 200 and 600.
  Json special = Json::parse(
      R"({"type": 1, "data": [{"start": 0, "end": 100, "delta": 90000, "gift": "cir:0#re:"}, {"start": 100, "end": 200, "full": "cir:0#re:"},
          {"start": 600, "end": 700, "delta": 90000}]})");
  config().parSerSpecial(special);
  SDKManager& sdk = make("Manager").add<SDKManager>();
  ads->checkChangeSpecialCon();
  EXPECT_EQ(config().giftStep.circle, std::vector<int>{0});
  EXPECT_EQ(config().fullStep.circle, std::vector<int>{3});
  sdk.totalTimePlayGame = 150;
  ads->checkChangeSpecialCon();
  EXPECT_EQ(config().giftStep.circle, std::vector<int>{3}) << "the first condition's order is gone";
  EXPECT_EQ(config().fullStep.circle, std::vector<int>{0});
  sdk.totalTimePlayGame = 500;
  ads->checkChangeSpecialCon();
  EXPECT_EQ(config().fullStep.circle, std::vector<int>{3});
  // The third condition names no order, so this usual one is read. As 9 isn't there, the circle
  // becomes 0, 3, the two networks that are, instead of staying empty.
  config().stepShowFull = "cir:9#re:";  // a network that isn't there
  sdk.totalTimePlayGame = 650;
  ads->checkChangeSpecialCon();
  EXPECT_EQ(config().fullStep.circle, (std::vector<int>{0, 3}));

  ObjectAdsCf next;
  config().saveAllConfig();
  next.loadFromPlayerPrefs();
  ASSERT_EQ(next.listSpecialShow.size(), 3u);
  EXPECT_EQ(next.listSpecialShow[0].stepGift, "cir:0#re:");
}
