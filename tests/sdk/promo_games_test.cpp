// Which other game comes next, and what is remembered of taps.
#include "sdk/promo_games.h"

#include "sdk/fir_helper.h"
#include "sdk/sdk_manager.h"
#include "tests/data/player_fixture.h"

namespace {
// Gives the same document whatever key is asked for, and its fetch doesn't call back. The
// catalogue thus changes when announce() sets games and has them parsed.
struct Told : RemoteValues {
  std::string games;
  void fetch(std::function<void(bool, const std::string&)>) override {}
  std::string text(const std::string&) const override { return games; }
};
// The text in more goes in just before the closing brace, so it must begin with a comma. The
// default names a picture for wide ads, and an empty one makes a game without it. The quotes in
// the name check that escapes are read.
std::string game(const std::string& package, const std::string& more = R"(, "ad_h": "Icons/star")") {
  return R"({ "pkg": ")" + package + R"(", "name": "The \"Great\" )" + package +
         R"(", "appid": "", "icon": "Icons/star,Icons/gem", "link": null, "des": "")" + more + "}";
}
}  // namespace

class OtherGames : public PlayerTest {
 protected:
  void SetUp() override {
    PlayerTest::SetUp();
    // The values must be in place before begin() and the first parse.
    useRemoteValues(&told);
    FIRhelper::isFetchConfig = 1;
    promoGames::begin();
  }
  void TearDown() override {
    // told is a member and isFetchConfig is static: the one must be let go before it is destroyed,
    // the other put back for later tests.
    useRemoteValues(nullptr);
    FIRhelper::isFetchConfig = 0;
    PlayerTest::TearDown();
  }
  // Builds the document and parses it at once. An error in a game is thrown through to the caller.
  void announce(int version, std::vector<std::string> games) {
    std::string list;
    for (const std::string& one : games) list += (list.empty() ? "" : ",") + one;
    told.games = R"({ "ver": )" + std::to_string(version) + R"(, "games": [)" + list + "] }";
    promoGames::parserPromo();
  }
  static std::string packages(const std::vector<PromoGameOb>& games) {
    std::string all;
    for (const PromoGameOb& game : games) all += game.pkg + " ";
    return all;
  }
  static std::string package(const promoGames::Pick& game) { return game ? game->pkg : "none"; }
  Told told;
};

TEST_F(OtherGames, TheCatalogueChangesOnlyWithANewGameOrAHigherVersion) {
  announce(1, {game("a"), game("b")});
  EXPECT_EQ(promoGames::getGamePromo()->name, R"(The "Great" a)");
  // The same version with a game already known changes nothing, so "a" stays. Below, "c" is new
  // and the whole list is replaced, even though the version is still 1.
  announce(1, {game("b")});
  EXPECT_EQ(packages(promoGames::getListGamePromo(9)), "a b ");
  announce(1, {game("c"), game("b")});
  EXPECT_EQ(packages(promoGames::getListGamePromo(9)), "c b ");
  // The second game has no fields, and the parse throws. The old list stays and version 2 isn't
  // used up, as the next announcement with that number takes effect.
  EXPECT_ANY_THROW(announce(2, {game("d"), "{}"}));
  EXPECT_EQ(packages(promoGames::getListGamePromo(9)), "c b ") << "a mistake empties nothing";
  // A higher version counts even when it names no games, which is how a catalogue is emptied.
  announce(2, {});
  EXPECT_EQ(package(promoGames::getGamePromo()), "none");
  EXPECT_EQ(packages(promoGames::getListGamePromo(9)), "");
}

TEST_F(OtherGames, ListsShowThoseOfTheOtherListToo) {
  announce(1, {game("tank")});
  auto& sdk = make("SDK").add<SDKManager>();
  sdk.flagShowSplashLoading = 2;
  // "tank" is in both lists and must be shown once, after which "plane" is added from the other
  // list.
  for (const char* id : {"tank", "plane"}) {
    MoreGameOb more;
    more.gameId = id;
    sdk.listMoreGame.push_back(more);
  }
  EXPECT_EQ(packages(promoGames::getListGamePromo(9)), "tank plane ");
  EXPECT_EQ(package(promoGames::nextGamePromo()), "tank") << "buttons keep to the catalogue";
}

TEST_F(OtherGames, TakeTurnsAndRestForADayOnceTapped) {
  announce(1, {game("tank"), game("tanks"), game("boat")});
  std::string seen = package(promoGames::getGamePromo());
  // Three steps after the first of three games lead back to the start.
  for (int i = 0; i < 3; ++i) seen += " " + package(promoGames::nextGamePromo());
  EXPECT_EQ(seen, "tank tanks boat tank");

  // A tapped game is left out of the turns for a day. The comparison must be of whole names, or
  // "tanks" would rest along with "tank".
  promoGames::onClickPromoGame(*promoGames::getGameHasIcon());  // tank
  seen = package(promoGames::getGamePromo());
  for (int i = 0; i < 2; ++i) seen += " " + package(promoGames::nextGamePromo());
  EXPECT_EQ(seen, "tanks boat tanks") << "one whose name begins alike isn't meant";
  EXPECT_EQ(packages(promoGames::getListGamePromo(3)), "tanks boat tank ") << "lists are filled up with it";
  // A list shorter than the choice moves on with each call: "tanks" first, then "boat".
  EXPECT_EQ(packages(promoGames::getListGamePromo(1)), "tanks ");
  EXPECT_EQ(packages(promoGames::getListGamePromo(1)), "boat ");

  // A second more than the full day, after which begin() is called again and "tank" may come back.
  clocks().utc += kDay + 1000;
  promoGames::begin();
  seen.clear();
  for (int i = 0; i < 3; ++i) seen += package(promoGames::nextGamePromo()) + " ";
  // The spaces around the name keep "tanks" from passing for "tank".
  EXPECT_NE((" " + seen).find(" tank "), seen.npos) << seen;
}

TEST_F(OtherGames, InNativeAdsHaveThePictureThatFits) {
  // All but "b" have a picture for wide ads and none has one for tall ads. So the tall request
  // finds nothing, and the wide ones pass over "b".
  announce(1, {game("a"), game("b", ""), game("c")});
  using enum MyAdNativeOrient;
  EXPECT_EQ(package(promoGames::getGame4Native(Vertical)), "none");
  std::string seen;
  for (int i = 0; i < 3; ++i) {
    clocks().utc += 20'000;
    seen += package(promoGames::getGame4Native(Horizontal)) + " ";
  }
  EXPECT_EQ(seen, "a c a ");
  // A tap on a native ad puts the game to rest as well: "c" is out and "a" is what remains.
  promoGames::onclickNativePromo(*promoGames::getGame4Native(Horizontal));  // c
  clocks().utc += 20'000;
  EXPECT_EQ(package(promoGames::getGame4Native(Horizontal)), "a");
}
