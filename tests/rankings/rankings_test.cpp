#include "rankings/rankings.h"

#include "engine/state/files.h"
#include "server/reply.h"
#include "server/standin/standin.h"
#include "tests/data/player_fixture.h"
#include "tests/temporary_folder.h"

class Rankings : public PlayerTest {
 protected:
  // The folder is switched before a test asks for anything, so that ranking files such as
  // file_cache_rank_level.berty land in the temporary folder.
  void SetUp() override {
    PlayerTest::SetUp();
    files::useFolder(folder.path);
  }
  // StandIn::test is static and would carry a refusing server into the next test if one ended
  // early. The old folder has to be back in use before the member folder is destroyed.
  void TearDown() override {
    StandIn::test = ServerTest::ok;
    files::useFolder(before);
    PlayerTest::TearDown();
  }
  // The callback must come exactly once within pass(11), also when the server refuses, stays
  // silent or sends nonsense. Its flag is ignored: what counts is the list known afterwards, which
  // may be an older one or empty.
  std::vector<Infor> ask(EClickRankType type) {
    int calls = 0;
    rankings::request(type, [&](bool) { ++calls; });
    pass(11);
    EXPECT_EQ(calls, 1);
    return rankings::known(type).data;
  }

  TemporaryFolder folder;
  // Initialised while the fixture is constructed, hence before SetUp switches folders, so it holds
  // the folder to return to.
  std::string before = files::folder();
};

TEST_F(Rankings, HoldThePlayerWhereHisScorePutsHim) {
  GameRes::SetLevel(Level_type::Normal, 900);
  DataManager::SurvivalHighScore = 900;
  DataManager::BossModeHighScore = 90'000'000;
  using T = EClickRankType;
  // Pairs each ranking with the field it is sorted by, so that one loop can check all four through
  // a pointer to member.
  std::pair<T, int Infor::*> all[] = {{T::RANK_LEVEL, &Infor::level},
                                      {T::RANK_POWER, &Infor::power},
                                      {T::RANK_SURVIVAL, &Infor::highscore_survival},
                                      {T::RANK_BOSSMODE, &Infor::highscoreBoss}};
  for (auto [type, score] : all) {
    std::vector<Infor> players = ask(type);
    ASSERT_EQ(players.size(), 100u);
    // Sorted from high to low; equal neighbours are allowed.
    EXPECT_TRUE(std::is_sorted(players.begin(), players.end(), [&](auto& a, auto& b) { return a.*score > b.*score; }));
    // A list of equal scores would pass as sorted, so the 21st must also be truly above the 81st.
    EXPECT_GT(players[20].*score, players[80].*score);
    // Level, survival and boss scores were set high enough above to lead. Power was not, so there
    // somebody else must be first.
    EXPECT_EQ(players[0].userId == GameRes::PlayerId(), type != T::RANK_POWER) << int(type);
  }
}

namespace {
constexpr int kRankings = 4;
// kScores, kPaths and kWon in playAnEvening share one index: 0 is level, 1 power, 2 survival, 3
// boss. A change of order has to be made in all three.
constexpr int Infor::*kScores[kRankings] = {&Infor::level, &Infor::power, &Infor::highscore_survival, &Infor::highscoreBoss};
constexpr const char* kPaths[kRankings] = {"tank/rankbylevel", "tank/rankbypower", "tank/rankbyhighscore/ranksurvival",
                                           "rankbyhighscoreboss"};

struct Player {  // a real one, on a server that others use too
  std::string name;
  // How many evenings the test means to play. The loops read it; playAnEvening doesn't count it
  // down.
  int evenings;
  Infor now = {};

  // Adds one evening's gain and sends the new totals, not the gain, as text. After 30 evenings the
  // level sent is 30 * 8 = 240.
  void playAnEvening() {
    constexpr int kWon[kRankings] = {8, 6'000, 3, 800'000};
    for (int by = 0; by < kRankings; ++by) now.*kScores[by] += kWon[by];
    auto text = [&](int by) { return std::to_string(now.*kScores[by]); };
    StandIn::answer({"/api/tank/savedata",
                     {{"userid", name},
                      {"name", name},
                      {"country", "fr"},
                      {"level", text(0)},
                      {"power", text(1)},
                      {"highscore_survival", text(2)},
                      {"highscore_boss", text(3)}},
                     ""});
  }
};
std::vector<Infor> madeUpIn(int ranking) {
  auto all = readReply<PlayerDataRank>(StandIn::answer({std::string("/api/") + kPaths[ranking], {}, ""}).body).value().data;
  std::erase_if(all, [](const Infor& one) { return !one.userId.starts_with("Player_"); });
  return all;
}
}  // namespace

// One plays for a month, another joins him for the last ten evenings, and the third is new.
TEST_F(Rankings, HaveSomebodyJustAheadOfEveryPlayerAndSomebodyJustBehind) {
  Player players[] = {{"veteran", 30}, {"middling", 10}, {"beginner", 1}};
  std::map<std::string, int> before[kRankings];
  for (int day = 1; day <= 30; ++day, clocks().utc += kDay) {
    for (Player& player : players) {
      // Lets each begin late enough to end on day 30: the middling one skips 20 days and starts on
      // day 21, the beginner plays on day 30 alone.
      if (day <= 30 - player.evenings) continue;
      player.playAnEvening();
      for (int by = 0; by < kRankings; ++by) {
        SCOPED_TRACE(player.name + " on day " + std::to_string(day) + " " + kPaths[by]);
        std::vector<Infor> others = madeUpIn(by);
        auto score = kScores[by];
        int own = player.now.*score;
        // With scores falling, this is the first rival strictly below the player. It must not be
        // the first of the list, or nobody would be ahead, nor the end, or nobody would be behind.
        auto behind = std::ranges::find_if(others, [&](const Infor& one) { return one.*score < own; });
        ASSERT_NE(behind, others.begin());
        ASSERT_NE(behind, others.end());
        // On day 30 the veteran's level is 240, so the one ahead may have 313 at most and the one
        // behind 167 at least. The 1 gives room to small scores: around 3 the bounds are 4.9 and
        // 1.1.
        EXPECT_LE((*(behind - 1)).*score, own * 1.3 + 1);
        EXPECT_GE((*behind).*score, own * 0.7 - 1);
        for (const Infor& one : others) {
          // A rival seen for the first time is entered with his present score, so the checks below
          // hold for him. Later ones compare with the previous sight, which the reference then
          // updates.
          int& known = before[by].try_emplace(one.userId, one.*score).first->second;
          EXPECT_GE(one.*score, known) << "nobody shrinks";
          EXPECT_LE(one.*score, known * 1.25 + 1) << "and nobody leaps";
          // The veteran plays daily and is first in the array, so the day's growth may show up in
          // his round. The other two ask on the same day and must find the same scores.
          EXPECT_TRUE(&player == players || one.*score == known) << "they grow once a day, however many ask";
          known = one.*score;
        }
      }
    }
  }
}
TEST_F(Rankings, AreLedForADayByWhoPlaysMoreThanUsual) {
  Player player{"veteran", 40};
  auto best = [] { return madeUpIn(0)[0].level; };
  // The ranking is asked for each day before the player's evening, and the result is dropped:
  // asking is what matters here. The clock moves after the last evening too, so the next line
  // looks at a new day.
  for (int day = 1; day <= player.evenings; ++day, clocks().utc += kDay) best(), player.playAnEvening();
  EXPECT_GT(best(), player.now.level);
  // Three evenings in one day take the level from 320 to 344. The rivals have had their growth for
  // the day, so the player leads until the clock moves on.
  for (int evenings = 0; evenings < 3; ++evenings) player.playAnEvening();
  EXPECT_LT(best(), player.now.level);
  clocks().utc += kDay;
  EXPECT_GT(best(), player.now.level);
}
TEST_F(Rankings, CatchUpInAWeekWithWhoComesFarAhead) {
  Player player{"with an old save", 1};
  player.now.power = 14'000'000;
  player.playAnEvening();
  // One evening makes the power 14,006,000, so on the first day the best rival must still be below
  // 140,060.
  EXPECT_LT(madeUpIn(1)[0].power, player.now.power / 100);
  // Nobody asks during these seven days, so the growth for all of them has to be made up on the
  // next request.
  clocks().utc += 7 * kDay;
  EXPECT_GT(madeUpIn(1)[0].power, player.now.power);
}
TEST_F(Rankings, ClimbOnceForEachDayHoweverTheClockIsTurned) {
  auto best = [] { return madeUpIn(3)[0].highscoreBoss; };
  Player{"veteran", 1}.playAnEvening();
  int first = best();
  clocks().utc += kDay;
  int second = best();
  EXPECT_GT(second, first);
  // Goes a day back, asks there, and returns. Three such rounds must not count as new days, or the
  // best score would rise above second.
  for (int i = 0; i < 3; ++i) clocks().utc -= kDay, best(), clocks().utc += kDay;
  EXPECT_EQ(best(), second);
  clocks().utc += kDay;
  EXPECT_GT(best(), second);
}

TEST_F(Rankings, AreAskedForOnceADayAndAgainAfterAFailure) {
  constexpr auto kLevel = EClickRankType::RANK_LEVEL;
  auto leader = [&] { return ask(kLevel).at(0).level; };
  // Nothing is known yet, so each kind of failure leaves an empty list. None may count as the
  // day's request, or the good server below would not be asked.
  for (ServerTest server : {ServerTest::refuse, ServerTest::silent, ServerTest::nonsense}) {
    StandIn::test = server;
    EXPECT_TRUE(ask(kLevel).empty()) << nameOf(server);
  }
  StandIn::test = ServerTest::ok;
  int first = leader();
  GameRes::SetLevel(Level_type::Normal, 800);
  EXPECT_EQ(leader(), first) << "the one that is known";
  // The saved list now carries a time in the future. Without a check for that, it would be kept
  // until the clock had caught up.
  clocks().utc -= kDay;
  EXPECT_EQ(leader(), 800) << "the last time lies ahead: the clock was wrong";
  GameRes::SetLevel(Level_type::Normal, 801);
  // An hour past the full day since the list with 800 came, so it is due for renewal.
  clocks().utc += kDay + kHour;
  StandIn::test = ServerTest::refuse;
  EXPECT_EQ(leader(), 800) << "an old one is better than none";
  StandIn::test = ServerTest::ok;
  // The refused request before this did not use up the day: the next one goes out at once and
  // brings 801.
  EXPECT_EQ(leader(), 801);
  files::remove("file_cache_rank_level.berty");
  EXPECT_EQ(leader(), 801) << "it was lost";
}

TEST_F(Rankings, OfOthersAreLookedThrough) {
  // Three entries come in and one is kept: the one without a userId and the null are dropped. The
  // line break in the name becomes a space and the name is cut at 14 characters, the negative
  // level becomes 0, and a power far beyond an int must stay positive.
  auto came = readReply<PlayerDataRank>(
      R"({"data": [{"userId": "a", "name": "two\nlines and more", "country": "vietnam, of course", "level": -5, "power": 1e99}, {"name": "nobody"}, null]})");
  ASSERT_TRUE(came);
  ASSERT_EQ(came->data.size(), 1u);
  EXPECT_EQ(came->data[0].name, "two lines and ");
  EXPECT_EQ(came->data[0].country, "vietnam");
  EXPECT_EQ(came->data[0].level, 0);
  EXPECT_GT(came->data[0].power, 0);
  // Text that isn't an object with a list gives no reply at all, whereas a null list below counts
  // as a reply with nobody in it.
  for (const char* text : {"", "null", "[]", R"({"data": 5})"}) EXPECT_FALSE(readReply<PlayerDataRank>(text)) << text;
  EXPECT_TRUE(readReply<PlayerDataRank>(R"({"data": null})")->data.empty());
}
