// Where the player stands among others.
#include "menus/social/leaderboard.h"
#include "base/cache_file.h"
#include "data/data_manager.h"
#include "engine/state/files.h"
#include "engine/ui/label.h"
#include "engine/ui/lists.h"
#include "engine/ui/pointing.h"
#include "server/standin/standin.h"
#include "tests/temporary_folder.h"
#include "tests/ui/game_scene.h"

TEST_F(GameSceneTest, ThePlayerStandsBehindHisEquals) {
  TemporaryFolder folder;
  std::string before = files::folder();
  files::useFolder(folder.path);
  // With the server refusing, the board can only show the ranking saved below.
  StandIn::test = ServerTest::refuse;
  PlayerDataRank ranking;
  for (int level : {50, 40, 40, 30}) ranking.data.push_back({"user" + std::to_string(ranking.data.size()), "Ada", "fr", 0, level});
  ranking.data[0].name = "Zoë the Second";
  // The player's own row is out of date. It must be replaced by his present level of 40 and not
  // listed twice: behind 50, 40 and 40 he is fourth, and the list has five rows.
  ranking.data.push_back({GameRes::PlayerId(), "old me", "fr", 0, 20});
  S_BinaryU::SaveClassData(ranking, "file_cache_rank_level.berty");
  saved::write("game_res_lv_normal", 40);
  UIBase& popup = screens().ShowUI(UIName::LEADERBOARD, 0);
  frames(2);
  auto& board = *popup.object->getInChildren<Leaderboard>();
  board.TruthRanking(EClickRankType::RANK_LEVEL);
  frames(2);
  EXPECT_EQ(board.user->child("Place")->get<Label>()->text, "4");
  EXPECT_EQ(board.rankScrollView->count(), 5);
  // Cut after nine characters, not bytes: the ë takes two bytes in UTF-8, so counting bytes would
  // end before the S.
  EXPECT_TRUE(findByText("Zoë the S...").object);
  // Only the level ranking was saved, so there is neither a place nor a list to show.
  board.TruthRanking(EClickRankType::RANK_POWER);  // nobody told yet
  EXPECT_EQ(board.user->child("Place")->get<Label>()->text, "--");
  EXPECT_TRUE(board.notConnect->active());
  // This fixture doesn't know of the switched server and folder, so the test puts both back
  // itself.
  StandIn::test = ServerTest::ok;
  files::useFolder(before);
}

TEST_F(GameSceneTest, AHundredAreListed) {
  TemporaryFolder folder;
  std::string before = files::folder();
  files::useFolder(folder.path);
  StandIn::test = ServerTest::refuse;
  PlayerDataRank ranking;
  // Levels run from 200 down to 101.
  for (int i = 0; i < 100; ++i) ranking.data.push_back({"user" + std::to_string(i), "Ada", "fr", 0, 200 - i});
  S_BinaryU::SaveClassData(ranking, "file_cache_rank_level.berty");
  auto& board = *screens().ShowUI(UIName::LEADERBOARD, 0).object->getInChildren<Leaderboard>();
  // Level 20 is below everyone listed, so the exact place is unknown. At 150 there are 51 rows
  // from 200 down to 150, and the player stands behind his equal, at 52. The list keeps its 100
  // rows in both cases.
  for (auto& [level, place] : std::map<int, std::string>{{20, "100+"}, {150, "52"}}) {
    saved::write("game_res_lv_normal", level);
    board.TruthRanking(EClickRankType::RANK_LEVEL);
    frames(2);
    EXPECT_EQ(board.user->child("Place")->get<Label>()->text, place);
    EXPECT_EQ(board.rankScrollView->count(), 100) << place;
  }
  StandIn::test = ServerTest::ok;
  files::useFolder(before);
}

TEST_F(GameSceneTest, RankingsThatDidntComeAreAskedForAgain) {
  TemporaryFolder folder;
  std::string before = files::folder();
  files::useFolder(folder.path);
  // The refused round must not be remembered as an answer: opening the board again has to ask
  // again and take the notice away.
  for (ServerTest server : {ServerTest::refuse, ServerTest::ok}) {
    StandIn::test = server;
    UIBase& popup = screens().ShowUI(UIName::LEADERBOARD, 0);
    pass(5);
    EXPECT_EQ(popup.object->getInChildren<Leaderboard>()->notConnect->active(), server == ServerTest::refuse);
    popup.Hide();
  }
  files::useFolder(before);
}
