// Whom a search for an opponent finds, and how it ends when there is nobody.
#include "account/account.h"
#include "base/cache_file.h"
#include "engine/state/files.h"
#include "lane/commander.h"
#include "lane/deck.h"
#include "server/standin/standin.h"
#include "server/standin/stored.h"
#include "tests/data/player_fixture.h"
#include "tests/temporary_folder.h"

// Works with the manager alone, without a scene. Each test has its own folder, so neither known
// opponents nor the server's players carry over to the next.
class LaneSearch : public PlayerTest {
 protected:
  void SetUp() override {
    PlayerTest::SetUp();
    // The folder is changed before the manager is made, so that whatever the manager reads or
    // writes is in the new one.
    files::useFolder(folder.path);
    manager = &make("Lane").add<DataMG_ModeCommander>();
  }
  void TearDown() override {
    StandIn::test = ServerTest::ok;
    files::useFolder(before);
    PlayerTest::TearDown();
  }
  std::string find(float patience = 11) {
    // The search must let go of the opponent found before, or a failed one would return his id
    // instead of an empty string.
    manager->GetUser();
    pass(patience);
    return manager->userAttack ? manager->userAttack->userId : "";
  }

  TemporaryFolder folder;
  // Set when the fixture is built, which is before SetUp() changes the folder, so TearDown() can
  // go back to it.
  std::string before = files::folder();
  DataMG_ModeCommander* manager = nullptr;
};

TEST_F(LaneSearch, TakesWhoIsKnownAndNobodyTwiceInTwoHours) {
  DataUserModeCommander known;
  for (const char* id : {"guarded", "first", "second"}) known.data.push_back({}), known.data.back().userId = id;
  // A shield that ends at this very moment still guards. The clock for utc stands still during
  // pass(), which the exact times below rely on too.
  known.data[0].timeShieldEnd = clocks().utc;
  S_BinaryU::SaveClassData(known, "file_cache_user_commander.ttbc");
  // With the server refusing, opponents can come from the file alone.
  StandIn::test = ServerTest::refuse;
  EXPECT_EQ(find(), "first");
  EXPECT_EQ(find(), "first") << "no match came of it";
  clocks().utc += 100'000;  // so long it was fought
  manager->AddUserCacheHasAttack(*manager->userAttack);
  clocks().utc -= 100'000;
  // The shield is made endless, so that the guarded one doesn't turn up when the clock goes on by
  // two hours.
  known.data[0].timeShieldEnd = INT64_MAX;
  S_BinaryU::SaveClassData(known, "file_cache_user_commander.ttbc");
  EXPECT_EQ(find(), "second");
  manager->AddUserCacheHasAttack(*manager->userAttack);
  EXPECT_EQ(find(), "");
  EXPECT_EQ(manager->requestState, DataMG_ModeCommander::ERequestState::ERROR);
  clocks().utc += 2 * kHour;
  // Exactly two hours after he was found he is still barred, and one millisecond later he is free.
  // If the time counted from the end of the fight, it would take another 100 seconds.
  EXPECT_EQ(find(), "");
  clocks().utc += 1;
  EXPECT_EQ(find(), "first") << "counted from when he was found";
}

TEST_F(LaneSearch, EndsWhateverTheServerDoes) {
  using enum DataMG_ModeCommander::ERequestState;
  // A refusal, silence and an unreadable answer must each end in ERROR within the 11 seconds that
  // find() waits. A late answer still counts as success.
  for (ServerTest server : {ServerTest::refuse, ServerTest::silent, ServerTest::nonsense}) {
    StandIn::test = server;
    EXPECT_EQ(find(), "") << nameOf(server);
    EXPECT_EQ(manager->requestState, ERROR) << nameOf(server);
  }
  StandIn::test = ServerTest::late;
  EXPECT_NE(find(), "");
  EXPECT_EQ(manager->requestState, SUCCESS);
  // Finding somebody uses up the easy first opponent.
  EXPECT_FALSE(DataManager::IsFirstAttackCM);
}

TEST_F(LaneSearch, TheFirstOpponentIsEasyWhoeverElsePlays) {
  DataUserInfor strong = DataUserInfor::ofPlayer();
  strong.userId = "strong";
  // Level 60 at evolution 3 is far above the limit of 10 below, so meeting him would fail the
  // test.
  strong.userTanks = MasterHelper::JsonSerializeObject(std::vector<DataTankInfor>{{RewardType::TANK_1, 60, 3, true}});
  StandIn::answer({"/api/tank/saveuserinfo", {{"userid", "strong"}}, MasterHelper::JsonSerializeObject(strong)});
  find();
  ASSERT_TRUE(manager->userAttack);
  for (const DataTankInfor& tank : *manager->userAttack->tanks) EXPECT_LE(tank.levelTank, 10);
}

TEST_F(LaneSearch, MeetsThoseWhoAreNearThePlayerNow) {
  DataUserModeCommander before;
  before.data.push_back({});
  before.data[0].userId = "of an earlier run";
  // This opponent in the file must not be preferred to what the server offers. Once the server has
  // answered, a refusal brings back the one it offered.
  S_BinaryU::SaveClassData(before, "file_cache_user_commander.ttbc");
  DataManager::IsFirstAttackCM = false;
  std::string first = find();
  EXPECT_TRUE(first.starts_with("commander-")) << first;
  StandIn::test = ServerTest::refuse;
  EXPECT_EQ(find(), first) << "he is known already";

  // Ten victories later he meets better ones, but nobody brings five kinds of tanks against his single one.
  StandIn::test = ServerTest::ok;
  DataManager::eloRankCommander = 1500;
  std::string later = find();
  EXPECT_NE(later, first);
  ASSERT_TRUE(manager->userAttack);
  EXPECT_NEAR(manager->userAttack->eloCommander, 1500, 200);
  // At most two tanks in use, as the player has a single one, though his rating would allow
  // stronger decks.
  EXPECT_LE(std::ranges::count_if(*manager->userAttack->tanks, &DataTankInfor::usedModeCommander), 2);
}

TEST_F(LaneSearch, MeetsTanksLikeHisOwnAlsoAfterAnUpgrade) {
  DataManager::IsFirstAttackCM = false;
  const Tank& rookie = PlayerTank::all()[0];
  for (auto [level, evolution] : {std::pair(25, 1), {45, 2}}) {
    rookie.level() = level;
    rookie.evolveLevel() = evolution;
    // Tells the server of the new level before the search, and pass(1) gives this time to arrive.
    // With the old record the second round would bring tanks near level 25 instead of 45.
    account::postDataUser(false);
    pass(1);
    ASSERT_NE(find(), "");
    for (const DataTankInfor& tank : *manager->userAttack->tanks) {
      EXPECT_NEAR(tank.levelTank, level, 6);
      EXPECT_EQ(tank.evolveLevel, evolution);
    }
  }
}

TEST_F(LaneSearch, MeetsDecksAsStrongAsHisOwnNotAsHigh) {
  for (size_t i : {1, 2, 3, 4}) PlayerTank::all()[i].UnLock();  // new ones, beside a rookie that has come far
  for (int level : {45, 34}) {                                  // 34: his deck is just below a leap
    PlayerTank::all()[0].level() = level;
    account::postDataUser(false);
    pass(1);
    std::vector<DataTankInfor> deck = deckOf(DataUserInfor::ofPlayer().tanks);
    // His deck is one high tank and four new ones. In a match they fight as one, so its strength
    // is taken after levelling and not from the highest tank.
    fightAsOne(deck);
    for (auto [rating, least, most] : {std::tuple(1000, 0.6, 0.9), {1650, 0.8, 1.25}, {1900, 1, 1.4}}) {
      // Asks the server directly to get the whole list it offers, not the one opponent the manager
      // picks. The "0" turns off the easy first opponent.
      ServerQuestion asked{"/api/tank/getuserattackCM",
                           {{"userid", GameRes::PlayerId()}, {"eloCommander", std::to_string(rating)}, {"isFirstAttack", "0"}},
                           ""};
      auto came = MasterHelper::JsonDeserialize<DataUserModeCommander>(StandIn::answer(asked).body);
      double sum = 0;
      for (DataUserInfor& user : came->data) user.Init(), sum += strengthOf(deckOf(user.tanks));
      // The average strength of the opponents as a share of his own: five who add up to 400
      // against his 100 give 0.8. The share has to rise with the rating, from weaker ones at 1000
      // to at least his equals at 1900.
      double others = sum / double(came->data.size()) / strengthOf(deck);
      EXPECT_GT(others, least) << rating;
      EXPECT_LT(others, most) << rating;
    }
  }
}

TEST_F(LaneSearch, MeetsWhoeverSuitsHimThoughHisRecordIsAbsurd) {
  DataUserInfor odd = DataUserInfor::ofPlayer();
  // The highest possible level and evolution, stored under the player's own id. Choosing others to
  // suit him must neither overflow nor come out empty: at least 100 are expected.
  odd.userTanks = MasterHelper::JsonSerializeObject(std::vector<DataTankInfor>{{RewardType::TANK_1, INT32_MAX, INT32_MAX, true}});
  StandIn::answer({"/api/tank/saveuserinfo", {{"userid", odd.userId}}, MasterHelper::JsonSerializeObject(odd)});
  manager->requestRanking();
  pass(1);
  EXPECT_GT(manager->ranking().data.size(), 99u);
}

TEST_F(LaneSearch, StandsInARankingWithAllWhoPlay) {
  DataUserInfor other = DataUserInfor::ofPlayer();
  other.userId = "other";
  other.eloCommander = 1500;
  other.userTanks = MasterHelper::JsonSerializeObject(std::vector<DataTankInfor>{{RewardType::TANK_1, 60, 3, true}});
  StandIn::answer({"/api/tank/saveuserinfo", {{"userid", "other"}}, MasterHelper::JsonSerializeObject(other)});
  manager->requestRanking();
  pass(1);
  int place = 0;
  std::vector<DataUserInfor> all = manager->ranked(place);
  auto found = std::ranges::find(all, "other", &DataUserInfor::userId);
  ASSERT_NE(found, all.end());
  // The place counts from 1 and the list from 0, hence the + 1. With his 1500 points the other has
  // to stand before the player.
  EXPECT_LT(found - all.begin() + 1, place);
}
TEST_F(LaneSearch, KnowsWhoPlaysAmongThousands) {
  constexpr int kPlayers = 1000, kLeft = 300;  // the first are as good as the best, and haven't played since last season
  // Stores a player with his rating at the present time of the clock, which is what tells later
  // whether he still plays.
  auto save = [](int number, int rating) {
    DataUserInfor player;
    player.userId = "player " + std::to_string(number);
    player.eloCommander = rating;
    player.userTanks = MasterHelper::JsonSerializeObject(std::vector<DataTankInfor>{{RewardType::TANK_1, 20, 1, true}});
    StandIn::answer({"/api/tank/saveuserinfo", {{"userid", player.userId}}, MasterHelper::JsonSerializeObject(player)});
  };
  auto listed = [](const char* path) {
    ServerQuestion asked{path, {{"userid", "me"}, {"eloCommander", "4000"}, {"isFirstAttack", "0"}}, ""};
    std::set<std::string> ids;
    auto came = MasterHelper::JsonDeserialize<DataUserModeCommander>(StandIn::answer(asked).body);
    for (const DataUserInfor& user : came->data) ids.insert(user.userId);
    return ids;
  };
  // Goes back a whole season for the 300 who have left, and then forward by the same amount.
  clocks().utc -= 28 * kDay;
  for (int i = 0; i < kLeft; ++i) save(i, 4000);
  clocks().utc += 28 * kDay;
  // Ratings fall from 3700 for player 300 to 3001 for player 999. One millisecond between them
  // gives each his own time.
  for (int i = kLeft; i < kPlayers; ++i) ++clocks().utc, save(i, 4000 - i);
  ++clocks().utc, save(7, 3950);  // is back
  std::set<std::string> best = listed("/api/tank/getrankcommander"), met = listed("/api/tank/getuserattackCM");
  // Player 300 is the best of those who stayed. Player 7 counts again because he was saved anew,
  // while player 8 has 4000 points, more than either, but is still away. Both the ranking and the
  // search must see it so.
  EXPECT_TRUE(best.contains("player 300") && best.contains("player 7"));
  EXPECT_FALSE(best.contains("player 8"));
  EXPECT_TRUE(met.contains("player 7"));
  EXPECT_FALSE(met.contains("player 8"));
}
TEST_F(LaneSearch, KnowsThePlayersOfAnEarlierServer) {
  {
    // The file is written before the server is first asked, and the block closes it. The table
    // holds just an id and the record, so the rating has to be read out of the record.
    Database db(files::folder() + "/account-server.db",
                "CREATE TABLE player (id TEXT PRIMARY KEY, record TEXT); CREATE TABLE account (id TEXT PRIMARY KEY, player TEXT)");
    DataUserInfor player;
    player.userId = "earlier", player.eloCommander = 4000;
    player.userTanks = MasterHelper::JsonSerializeObject(std::vector<DataTankInfor>{{RewardType::TANK_1, 20, 1, true}});
    db.run("INSERT INTO player VALUES ('earlier', ?)", MasterHelper::JsonSerializeObject(player));
  }
  for (const char* path : {"/api/tank/getrankcommander", "/api/tank/getuserattackCM"}) {
    ServerQuestion asked{path, {{"userid", "me"}, {"eloCommander", "4000"}, {"isFirstAttack", "0"}}, ""};
    EXPECT_NE(StandIn::answer(asked).body.find("earlier"), std::string::npos) << path;
  }
}
TEST_F(LaneSearch, FindsSomebodyForWhoClimbsFastAndThenLosesAllDay) {
  constexpr int64_t kFirstMonday = 4, kSeason = 28;  // days
  constexpr int kAttacks = 9;
  int64_t today = clocks().utc / kDay;
  // Day 4 after the start of 1970 is a Monday. If today is day 20000, it is day 4 of its season
  // (19996 % 28), and the sum gives 20026, which is day 2 of the next one. Whatever the date, the
  // test runs two days into a season.
  clocks().utc = (today - (today - kFirstMonday) % kSeason + kSeason + 2) * kDay;  // when a season has just begun
  DataManager::IsFirstAttackCM = false;
  DataManager::eloRankCommander = 1500;
  // The clock stands still, so whoever was attacked stays barred for two hours. Nine rounds
  // therefore need nine different opponents who suit a high rating with a beginner's deck.
  for (int i = 0; i < kAttacks; ++i) {
    ASSERT_NE(find(), "") << i;
    manager->AddUserCacheHasAttack(*manager->userAttack);
  }
}
