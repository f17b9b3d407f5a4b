// No ad leaves the game frozen, mute, paid twice or unpaid: each outcome, at each kind of place.
#include "base/saved.h"
#include "battle/run/game_manager.h"
#include "battle/run/gameplay_ctrl.h"
#include "engine/audio/mixer.h"
#include "sdk/plugin.h"
#include "sdk/sdk_manager.h"
#include "tests/battle/whole_game_fixture.h"
#include "ui/watch_film.h"

namespace {
// Runs the whole game against each simulated outcome and checks that it is always handed back.
// allowAll() lifts the limits on ads and loads them, then a test sets adTest, asks for an ad and
// waits long enough for the worst case. After that it looks at the payment, the views left open,
// the freeze and the sound. Cases follow one another in the same game, so each must leave it fit
// for the next.
class AdOutcomes : public WholeGameTest {
 protected:
  void allowAll(int second) {
    ObjectAdsCf& config = ads().currConfig;
    // Moves the clock and sets waits to 0 and counts to 99, so that no limit keeps an ad away and
    // the outcome under test decides.
    clocks().utc += 60'000;  // or the last one was just now
    config.maskAdsStatus = 15;
    config.full2TypeShow = second;
    config.giftDeltatime = config.full2Deltatime = 0;
    config.fullTotalOfday = config.giftTotalOfday = 99;
    for (const char* left : {"mem_ads_count_showFull", "mem_ads_count_showGift"}) saved::write(left, 99);
    ads().loadFull4ThisTurn("endgame", false, 9, 0, false, {});
    pass(1);
  }
  AdsHelper& ads() { return *AdsHelper::Instance(); }
  void watch() {
    watchFilm("shop", [this] { ++paid; });
  }
  bool isHeard() {
    // A short sound is given three seconds. If the mixer still stood still, the sound would not
    // have ended by then.
    SoundSource source;
    source.playOnce(Sound::named("Sounds/coin"));
    pass(3);
    return !source.isPlaying();
  }
  int paid = 0;
};
}  // namespace

TEST_F(AdOutcomes, TheGameIsGivenBackAndFilmsPayOnce) {
  struct Place {
    const char* what;
    std::function<void()> ask;
    bool pays = false;
  };
  const Place kPlaces[] = {{"a film", [this] { watch(); }, true},
                           {"between screens", [this] { ads().showFull("endgame", 9, {}, {.isAllowShow2 = true}); }},
                           {"back in the game", [] { SDKManager::Instance()->showFullSplash(false); }}};
  for (int second = 0; second <= 6; ++second)
    for (int i = 0; i < int(AdTest::count); ++i)
      for (const Place& place : kPlaces) {
        AdTest how = AdTest(i);
        SCOPED_TRACE(nameOf(how) + " for " + place.what + ", second ads " + std::to_string(second));
        allowAll(second);
        // Held through the whole ad. An ad that released more than its own freeze would free the
        // game here, and one that kept its own would show after pause.release().
        Freeze pause;
        pause.hold();  // by the player, as in a battle
        // Set after allowAll(), so the loading done there still goes by the setting before it.
        adTest = how;
        paid = 0;
        place.ask();
        pass(7);
        // A silent ad was accepted and never reports anything, so the game has to give up waiting
        // for it within these seven seconds.
        EXPECT_FALSE(how == AdTest::silent && ads().isShowing());
        pass(43);
        // The outcomes for which a film pays. None is among them, so the player is paid then as
        // well, while a film that was refused, failed, stayed silent or was left early pays
        // nothing. One that reports twice must still pay once.
        bool comes = how == AdTest::ok || how == AdTest::late || how == AdTest::none || how == AdTest::twice || how == AdTest::belated;
        EXPECT_EQ(paid, place.pays && comes);
        EXPECT_EQ(pluginViews, 0);
        EXPECT_FALSE(ads().isShowing());
        EXPECT_FALSE(SDKManager::Instance()->PopupShowFirstAds->active());
        EXPECT_TRUE(frozen());
        pause.release();
        EXPECT_FALSE(frozen());
        EXPECT_TRUE(isHeard());

        adTest = AdTest::ok;
        paid = 0;
        // A bad outcome must not block what follows, so an ordinary film is watched right after
        // it.
        watch();
        pass(20);
        EXPECT_EQ(paid, 1) << "the next film";
      }
}

TEST_F(AdOutcomes, ALostRunAlwaysLeadsOn) {
  pass(8);
  for (int second : {0, 1, 6})
    for (int i = 0; i < int(AdTest::count); ++i) {
      AdTest how = AdTest(i);
      SCOPED_TRACE(nameOf(how) + ", second ads " + std::to_string(second));
      allowAll(second);
      GameManager::Instance()->PlayMode(GameMode::ADVENTURE, 2, false);
      pass(1);
      adTest = how;
      GameplayCtrl::Instance()->OnGameLose();
      // The losing screen has to be there within these times: 8 seconds for an ad that stays
      // silent, 40 for a belated one and 20 for the others.
      pass(how == AdTest::belated ? 40 : how == AdTest::silent ? 8 : 20);
      EXPECT_TRUE(shown(UIName::LOSE));
      adTest = AdTest::ok;
      pass(20);
      EXPECT_FALSE(frozen());
      GameManager::Instance()->BackMenu(false);
      // Hidden before the next turn, or the old screen would pass for the new one.
      screens().HideUI(UIName::LOSE);
    }
}
