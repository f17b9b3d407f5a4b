#include "rankings/rankings.h"

#include "engine/state/files.h"
#include "server/reply.h"
#include "server/standin/standin.h"
#include "tests/data/player_fixture.h"
#include "tests/temporary_folder.h"

class Rankings : public PlayerTest {
 protected:
  void SetUp() override {
    PlayerTest::SetUp();
    files::useFolder(folder.path);
  }
  void TearDown() override {
    StandIn::test = ServerTest::ok;
    files::useFolder(before);
    PlayerTest::TearDown();
  }
  std::vector<Infor> ask(EClickRankType type) {
    int calls = 0;
    rankings::request(type, [&] { ++calls; });
    pass(11);
    EXPECT_EQ(calls, 1);
    return rankings::known(type).data;
  }

  TemporaryFolder folder;
  std::string before = files::folder();
};

TEST_F(Rankings, HoldThePlayerWhereHisScorePutsHim) {
  GameRes::SetLevel(Level_type::Normal, 900);
  DataManager::SurvivalHighScore = 900;
  DataManager::BossModeHighScore = 9'000'000;
  using T = EClickRankType;
  std::pair<T, int Infor::*> all[] = {{T::RANK_LEVEL, &Infor::level},
                                      {T::RANK_POWER, &Infor::power},
                                      {T::RANK_SURVIVAL, &Infor::highscore_survival},
                                      {T::RANK_BOSSMODE, &Infor::highscoreBoss}};
  for (auto [type, score] : all) {
    std::vector<Infor> players = ask(type);
    ASSERT_EQ(players.size(), 100u);
    EXPECT_TRUE(std::is_sorted(players.begin(), players.end(), [&](auto& a, auto& b) { return a.*score > b.*score; }));
    EXPECT_GT(players[20].*score, players[80].*score);
    EXPECT_EQ(players[0].userId == GameRes::PlayerId(), type != T::RANK_POWER) << int(type);
  }
}

TEST_F(Rankings, AreAskedForOnceADayAndAgainAfterAFailure) {
  constexpr auto kLevel = EClickRankType::RANK_LEVEL;
  auto leader = [&] { return ask(kLevel).at(0).level; };
  for (ServerTest server : {ServerTest::refuse, ServerTest::silent, ServerTest::nonsense}) {
    StandIn::test = server;
    EXPECT_TRUE(ask(kLevel).empty()) << nameOf(server);
  }
  StandIn::test = ServerTest::ok;
  int first = leader();
  GameRes::SetLevel(Level_type::Normal, 800);
  EXPECT_EQ(leader(), first) << "the one that is known";
  clocks().utc -= kDay;
  EXPECT_EQ(leader(), 800) << "the last time lies ahead: the clock was wrong";
  GameRes::SetLevel(Level_type::Normal, 801);
  clocks().utc += kDay + kHour;
  StandIn::test = ServerTest::refuse;
  EXPECT_EQ(leader(), 800) << "an old one is better than none";
  StandIn::test = ServerTest::ok;
  EXPECT_EQ(leader(), 801);
  files::remove("file_cache_rank_level.berty");
  EXPECT_EQ(leader(), 801) << "it was lost";
}

TEST_F(Rankings, OfOthersAreLookedThrough) {
  auto came = readReply<PlayerDataRank>(
      R"({"data": [{"userId": "a", "name": "two\nlines and more", "country": "vietnam, of course", "level": -5, "power": 1e99}, {"name": "nobody"}, null]})");
  ASSERT_TRUE(came);
  ASSERT_EQ(came->data.size(), 1u);
  EXPECT_EQ(came->data[0].name, "two lines and ");
  EXPECT_EQ(came->data[0].country, "vietnam");
  EXPECT_EQ(came->data[0].level, 0);
  EXPECT_GT(came->data[0].power, 0);
  for (const char* text : {"", "null", "[]", R"({"data": 5})"}) EXPECT_FALSE(readReply<PlayerDataRank>(text)) << text;
  EXPECT_TRUE(readReply<PlayerDataRank>(R"({"data": null})")->data.empty());
}
