// From launch to the game: what is counted, and which prompts follow the splash.
#include "base/saved.h"
#include "engine/core/scene.h"
#include "engine/core/time.h"
#include "engine/state/settings.h"
#include "sdk/game_helper.h"
#include "sdk/prompts.h"
#include "sdk/sdk_manager.h"
#include "sdk/splash.h"
#include "tests/engine/world_fixture.h"

namespace {
struct Start : WorldTest {
  void SetUp() override {
    WorldTest::SetUp();
    settings().close();
  }
  void TearDown() override {
    WorldTest::TearDown();
    settings().close();
  }
  // Plays a fresh start of the program: the world is emptied and the start scene loaded, while the
  // saved settings stay. That is how a second launch finds what the first one left. Use the result
  // only until the next launch, which clears the world again. Without a time given, the clock
  // starts at 0.
  SDKManager& launch(int64_t utc = 0) {
    world().clear();
    clocks().utc = utc;
    auto loading = loadScene("Scenes/Start");
    while (!loading->done && !loading->failed) frames(1);
    frames(1);
    return *SDKManager::Instance();
  }
};
}  // namespace

TEST_F(Start, LaunchesAndDaysAreCounted) {
  EXPECT_EQ(launch().counSessionGame, 1);
  EXPECT_TRUE(SDKManager::Instance()->flagNewDay);
  EXPECT_EQ(saved::read("mem_ver_app_ins", -1), 8);
  // The same moment as the first launch, so the session is counted but the day isn't.
  EXPECT_EQ(launch().counSessionGame, 2);
  EXPECT_FALSE(SDKManager::Instance()->flagNewDay);

  // The fifteen years from 1970 have 5,479 days, so day 5,787 lies 308 days into 1985.
  constexpr int64_t kDay = 86'400'000, kIn1985 = 5787 * kDay;
  EXPECT_TRUE(launch(kIn1985).flagNewDay);
  EXPECT_EQ(saved::read("mem_year_4new", 0), 1985);
  EXPECT_FALSE(launch(kIn1985 - kDay).flagNewDay) << "a clock that was set back begins no new day";
  // A year far ahead would otherwise keep each real day from counting as new. The launch below
  // also has to replace it, or the one after would see a new day again.
  saved::write("mem_year_4new", 31969);
  EXPECT_TRUE(launch(kIn1985).flagNewDay) << "a date from a wrong clock holds nothing up";
  EXPECT_FALSE(launch(kIn1985).flagNewDay);
}

TEST_F(Start, ASecondRootGivesWay) {
  SDKManager& first = launch();
  // Loads the scene a second time without clearing the world. The manager already there must stay
  // the instance, and no further session may be counted.
  auto again = loadScene("Scenes/Start");
  while (!again->done) frames(1);
  EXPECT_EQ(SDKManager::Instance(), &first);
  EXPECT_EQ(first.counSessionGame, 1);
}

TEST_F(Start, DoesntWaitAsLongAsItIsTold) {
  // However large the saved time is, the splash must be gone after pass(15).
  saved::write("time_splash_scr", 3000);
  launch();
  ASSERT_TRUE(find<SplashLoadingCtr>());
  pass(15);
  EXPECT_FALSE(find<SplashLoadingCtr>());
}

TEST_F(Start, PromptsFollowTheSplashOnce) {
  struct Case {
    int wanted, done;
    bool language, age;
    int doneAfter;
  };
  // A wanted 1 asks for the language, 2 for the age and 3 for both, one per launch. A done 0 means
  // that nothing was shown, 1 that the language was, and 2 that all is over. So 3 shows the
  // language first and leaves 1; the next launch shows the age and leaves 2.
  for (Case c : {Case{0, 0, false, false, 2},
                 {1, 0, true, false, 1},
                 {3, 0, true, false, 1},
                 {2, 0, false, true, 2},
                 {3, 1, false, true, 2},
                 {1, 1, false, false, 1},
                 {3, 2, false, false, 2}}) {
    SCOPED_TRACE("wanted " + std::to_string(c.wanted) + ", done " + std::to_string(c.done));
    SDKManager& sdk = launch();
    // Written after the launch, so that starting can't alter them, and before the end of the
    // splash, when they decide the prompt.
    saved::write("cf_show_langage", c.wanted);
    saved::write("mem_show_langage", c.done);
    bool over = false;
    SDKManager::CBFinishShowLanAge.listen(sdk, [&over](int) { over = true; });
    sdk.onSplashFinishLoding(true);
    EXPECT_EQ(find<WrapperChoiseLang>() != nullptr, c.language);
    EXPECT_EQ(find<WrapperChoiseAge>() != nullptr, c.age);
    EXPECT_EQ(saved::read("mem_show_langage", 0), c.doneAfter);
    // Without a prompt the callback comes at once; with one it has to wait for the player's
    // choice.
    EXPECT_EQ(over, !c.language && !c.age);
  }
}

TEST_F(Start, ALevelThatTheLastLaunchLeftIsReported) {
  // Starting a level saves a mark that stays if the program ends in the middle of it. The next
  // launch finds the mark and resets it to 0.
  launch().onPlayGame(7, LevelPassStatus::Play, "home", "boss", 2);
  EXPECT_EQ(saved::read("mem_status_play", 0), 1);
  launch();
  EXPECT_EQ(saved::read("mem_status_play", 0), 0);
}

TEST_F(Start, RatingIsOfferedAtWholeLevels) {
  SDKManager& sdk = launch();
  // The list is compared number by number. A plain search of the text would find level 2 inside
  // "22".
  saved::write("mem_lv_showrate", std::string("4,22"));
  EXPECT_TRUE(sdk.isShowRate(22));
  EXPECT_TRUE(sdk.isShowRate(4));
  EXPECT_FALSE(sdk.isShowRate(2));
  EXPECT_TRUE(sdk.showRate());
  find<PopupRateCtl>()->onClickRate();  // without a star: it is over all the same
  EXPECT_FALSE(sdk.showRate());
}

TEST_F(Start, AddressesOfOtherGamesSurviveTheirList) {
  MoreGameOb game{
      .gameName = "Tanks; and more", .icon = "https://x.io/a,b.png", .gameId = "com.x", .playAbleAds = "https://x.io/p", .linkStore = ""};
  MoreGameOb read;
  ASSERT_TRUE(read.fromString(game.toText()));
  // The name contains a semicolon, yet the text must not, while the name still comes back whole.
  // In the icon's address the comma stays written as %2C.
  EXPECT_EQ(game.toText().find(';'), std::string::npos);
  EXPECT_EQ(read.gameName, game.gameName);
  EXPECT_EQ(read.icon, "https://x.io/a%2Cb.png");

  // Over a million commas, each of which needs escaping. Work that went through the whole text
  // again for each one would take far too long.
  game.gameName = std::string(1 << 20, ',');
  ASSERT_TRUE(read.fromString(game.toText()));  // in no time
  EXPECT_EQ(read.gameName, game.gameName);
}
