// Finding an opponent, what a raid brings, what others take, and what the player's island gives him.
#include "battle/level/raid.h"
#include "engine/core/json.h"
#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/state/database.h"
#include "engine/state/files.h"
#include "island/mg_pvp.h"
#include "island/raid_store.h"
#include "server/standin/standin.h"
#include "tests/data/player_fixture.h"
#include "tests/temporary_folder.h"

// Follows raids from the search for an opponent to the points won or lost, and tries the server's
// store of players by itself. The fixture adds one MGPvP component; a test starts a raid with Play
// or searchAnother, lets time go on with pass where an answer has to come, and reports the outcome
// through onRaidOver. Points, progress, shields and island are static in MGPvP, so tests set and
// read them directly, and a second component meets the same values. Raids by others reach the
// player's island through learn.
class Raids : public PlayerTest {
 protected:
  void SetUp() override {
    PlayerTest::SetUp();
    GameRes::SetLevel(Level_type::Normal, 6);
    raids = &make("Raids").add<MGPvP>();
    pass(1);
  }
  // The server's mood is static and outlives the test, so without this the next test would meet a
  // server that refuses or stays silent.
  void TearDown() override {
    StandIn::test = ServerTest::ok;
    PlayerTest::TearDown();
  }
  // The opponent's island is built up to its full price, which makes him count as hard. The
  // revenge flag is cleared before keep, so that he is kept as the opponent of an ordinary raid.
  void meetSomebodyHard() {
    DataUser hard = DataUser::SetBossData(3);
    hard.progressIsland = islands::GetDataIsland(hard.idIsland).require();
    raids->Play(&hard);
    raid().isRevenge = false;
    raids->keep();
  }
  MGPvP* raids = nullptr;
};

TEST_F(Raids, EverySearchEndsWithAnOpponentWhoDefendsHimself) {
  for (ServerTest server : {ServerTest::ok, ServerTest::refuse, ServerTest::late, ServerTest::silent, ServerTest::nonsense}) {
    SCOPED_TRACE(nameOf(server));
    StandIn::test = server;
    for (int i = 0; i < 5; ++i) {
      raids->Play();
      pass(26);
      // A search may end in an error when the server fails; GetFakeUser then has to supply an
      // opponent, after which the state must be the same as after a good answer.
      if (raids->requestState == MGPvP::ERequestState::ERROR) raids->GetFakeUser();
      ASSERT_EQ(raids->requestState, MGPvP::ERequestState::SUCCESS);
      EXPECT_FALSE(raid().currentUserAttack.name.empty());
      EXPECT_FALSE(raid().currentIslandAttack->typeEnemySpawn.empty());
    }
  }
}

TEST_F(Raids, AnOpponentStaysUntilHeIsBeatenOrAnotherIsLookedFor) {
  // Waits for the search to end, falls back on a made-up opponent after an error, and keeps
  // whoever was found, so that the next Play can meet him again.
  auto found = [&] {
    pass(26);
    if (raids->requestState == MGPvP::ERequestState::ERROR) raids->GetFakeUser();
    raids->keep();
    return raids->currentUserAttack.userId;
  };
  raids->Play();
  std::string first = found();
  raids->Play();  // he left the battle
  EXPECT_EQ(found(), first);
  EXPECT_FALSE(raids->hasLost());
  // A lost raid doesn't change the opponent, it just sets hasLost. That stays until searchAnother
  // brings somebody else.
  onRaidOver(false);
  raids->Play();
  EXPECT_EQ(found(), first);
  EXPECT_TRUE(raids->hasLost());
  raids->searchAnother();
  std::string second = found();
  EXPECT_NE(second, first);
  EXPECT_FALSE(raids->hasLost());
  // After a win Play by itself looks for somebody new, with no need of searchAnother.
  onRaidOver(true);
  raids->Play();
  EXPECT_NE(found(), second);
}

TEST_F(Raids, WhoeverLosesIsOfferedSomebodyEasier) {
  meetSomebodyHard();
  // One step easier after each loss, from the hard opponent at the start down to easy, where it
  // stays. No time passes between the search and the checks, so the easier opponent has to be
  // there at once.
  for (ELevelDiff expected : {ELevelDiff::NORMAL, ELevelDiff::EASY, ELevelDiff::EASY}) {
    onRaidOver(false);
    std::string before = raids->currentUserAttack.userId;
    raids->searchAnother();
    const DataUser& now = raids->currentUserAttack;
    EXPECT_NE(now.userId, before);
    EXPECT_TRUE(raids->isFakeData);
    EXPECT_EQ(islands::ConvertProgressIslandToLevel(now.idIsland, now.progressIsland).diff, expected);
  }
}

TEST_F(Raids, WhoeverHasWonThreeTimesMakesRoom) {
  meetSomebodyHard();
  // Here Play is called without searchAnother. The same hard opponent comes back after the first
  // and second loss; the third brings a normal one, and a single loss against him doesn't make it
  // easier again.
  for (ELevelDiff expected : {ELevelDiff::HARD, ELevelDiff::HARD, ELevelDiff::NORMAL, ELevelDiff::NORMAL}) {
    onRaidOver(false);
    raids->Play();
    raids->keep();
    const DataUser& now = raids->currentUserAttack;
    EXPECT_EQ(islands::ConvertProgressIslandToLevel(now.idIsland, now.progressIsland).diff, expected);
  }
}

TEST_F(Raids, AWinBringsPointsAndALossNothing) {
  for (int shields : {0, 1}) {
    raids->Play();
    pass(5);
    // Set after the search has ended, so that it applies to the opponent who was found. With a
    // shield a win still brings at least 200 points, but takes nothing from him; without one it
    // brings at least 450.
    raids->currentUserAttack.shieldAmount = shields;
    int before = MGPvP::PointIsland;
    onRaidOver(true);
    int won = MGPvP::PointIsland - before;
    EXPECT_EQ(won, raid().pointEarnToBuildHouse);
    EXPECT_GE(won, shields ? 200 : 450);
    EXPECT_EQ(raid().pointMinus > 0, shields == 0);
  }
  raids->Play();
  int before = MGPvP::PointIsland;
  onRaidOver(false);
  EXPECT_EQ(MGPvP::PointIsland, before);
}

TEST_F(Raids, BuildingSpendsAllPointsAndPaysForFinishedIslands) {
  // The price of island 0 and 100 more: the island is finished and pays its chest and stars, and
  // the 100 go into island 1. The second call at the end has no points to spend and so brings no
  // chest.
  MGPvP::PointIsland = islands::GetDataIsland(0).require() + 100;
  Building building = MGPvP::SetupToBuild();
  EXPECT_EQ(MGPvP::PointIsland, 0);
  EXPECT_EQ(MGPvP::IslandId, 1);
  EXPECT_EQ(MGPvP::IslandProgress, 100);
  EXPECT_EQ(MGPvP::StarAmount, 58);
  EXPECT_FALSE(building.lastChest.empty());
  EXPECT_GT(DataManager::islandBonus(1000, EStats::HP), 0);
  EXPECT_TRUE(MGPvP::SetupToBuild().lastChest.empty());
}

TEST_F(Raids, TheFirstIslandsBringTanks) {
  for (RewardType tank : {RewardType::TANK_5, RewardType::TANK_6, RewardType::TANK_11}) {
    // Exactly the price of the island he stands on, so each round finishes one island and the next
    // round starts on the one after it.
    MGPvP::PointIsland = islands::GetDataIsland(MGPvP::IslandId).require();
    MGPvP::SetupToBuild();
    EXPECT_TRUE(PlayerTank::GetTank(tank)->isUnlock()) << nameOf(tank);
  }
}

// A raid takes at most what lies in the house, once for each attacker, and asking again changes nothing.
TEST_F(Raids, OthersTakeWhatLiesInTheHouseOnce) {
  // The first 400 points are a finished house, which raids can't touch; the 250 above them lie in
  // the house being built and are all that can be taken.
  MGPvP::IslandProgress = 400 + 250;
  MGPvP::ShieldAmount = 1;
  RaidStore players("");
  std::vector<DataUser> others = players.similar("", 0);
  // Each index stands for another raider with an id of his own. Status 1 is a raid that got
  // through, 2 one that a shield held off.
  auto attack = [&](int by, int status, int minus) {
    DataUser user = others[by];
    user.statusAttack = status;
    user.pointMinus = minus;
    user.timeAttack = clocks().utc;
    return user;
  };
  struct Case {
    std::vector<DataUser> attackers;
    int progress, meter, shields;
  };
  // The cases build on each other, as the island isn't reset between them. Raider 0 is sent twice
  // and counts once; raider 1 then takes 90, from 650 to 560. Two raids held off use up the one
  // shield and don't take the number below zero. The last asks for 600 but gets the 160 that are
  // left above 400.
  for (const Case& c : {Case{{}, 650, 600, 1},
                        {{attack(0, 1, 80)}, 650, 250, 1},
                        {{attack(0, 1, 80), attack(1, 1, 0)}, 560, 160, 1},
                        {{attack(2, 2, 50), attack(3, 2, 50), attack(1, 1, 90)}, 560, 160, 0},
                        {{attack(4, 1, 600)}, 400, 0, 0}}) {
    MGPvP::learn(c.attackers);
    EXPECT_EQ(MGPvP::IslandProgress, c.progress);
    EXPECT_EQ(MGPvP::ProgressIslandToFix, c.meter);
    EXPECT_EQ(MGPvP::ShieldAmount, c.shields);
  }
  // Raiders 0 to 4, each of them once, although 0 and 1 were sent twice.
  EXPECT_EQ(MGPvP::LoadCacheAttackHistory().size(), 5u);
  EXPECT_TRUE(MGPvP::HasOtherAttack);
}

TEST_F(Raids, ADamagedHistoryIsMendedAndEnds) {
  DataUser odd, ahead;
  odd.userId = "odd";
  odd.statusAttack = 7;
  odd.idIsland = INT32_MAX;
  odd.timeAttack = clocks().utc;
  ahead.userId = "ahead";
  ahead.timeAttack = INT64_MAX;
  // Written straight to the file, past the checks of learn. Of the three the one from the far
  // future and the empty one are dropped; the odd one stays, with its status set to 2 and its
  // island brought down to at most 200.
  S_BinaryU::SaveData(std::vector{odd, ahead, DataUser()}, "file_cache_attack_history.bde");
  MGPvP::learn({});
  auto history = MGPvP::LoadCacheAttackHistory();
  ASSERT_EQ(history.size(), 1u);
  EXPECT_EQ(history[0].statusAttack, 2);
  EXPECT_LE(history[0].idIsland, 200);
  EXPECT_FALSE(MGPvP::HasOtherAttack);  // nobody new
  // Eight days later the raid that was mended is too old to be kept.
  clocks().utc += 8 * 86'400'000ll;
  MGPvP::learn({});
  EXPECT_TRUE(MGPvP::LoadCacheAttackHistory().empty());
}

// Each raid counts once, however the clock is turned between the times at which the game asks.
TEST_F(Raids, TurningTheClockBringsNoRaidTwice) {
  MGPvP::IslandProgress = 400 + 300;
  MGPvP::ProgressIslandToFix = 300;
  DataUser attacker = RaidStore("").similar("", 0).at(0);
  attacker.statusAttack = 1;
  attacker.pointMinus = 80;
  int64_t today = clocks().utc;
  attacker.timeAttack = today - kHour;
  // Two days back the raid lies in the future, and eight days on it is old enough to drop out of
  // the history. Neither may make it count anew when the clock returns: 700 - 80 = 620 has to hold
  // all the way.
  for (int64_t turned : {0 * kDay, -2 * kDay, 0 * kDay, 8 * kDay, 0 * kDay, 400 * kDay, -400 * kDay, 0 * kDay}) {
    clocks().utc = today + turned;
    MGPvP::learn({attacker});
    EXPECT_EQ(MGPvP::IslandProgress, 620) << turned / kDay;
  }
}
// Ten raids on the way, and one shield.
TEST_F(Raids, AShieldHoldsOffOneRaid) {
  RaidStore players("");
  DataUser me = players.similar("", 0).at(0);
  me.userId = "me";
  me.idIsland = 1;
  me.shieldAmount = 1;
  players.save(me);
  players.playOn("me", clocks().utc);
  // The second call lets six days go by since the first, which gives the server time for several
  // raids of its own.
  players.playOn("me", clocks().utc + 6 * kDay);
  int held = 0, lost = 0;
  for (const DataUser& raid : players.attackers("me", 0)) held += raid.statusAttack == 2, lost += raid.statusAttack == 1;
  EXPECT_EQ(held, 1);
  EXPECT_GT(lost, 1);
}
TEST_F(Raids, WhoGoesOnUnderAnotherIdIsThereOnce) {
  RaidStore players("");
  DataUser me = players.similar("", 0).at(0);
  for (const char* id : {"former", "me"}) {  // his game speaks for itself before the server hears that both are one
    me.userId = id;
    // So many stars put both ids at the top, so a former id that was left over would stand in
    // second place, where the last check looks.
    me.sumStar = 1'000'000;
    players.save(me);
  }
  players.move("former", "me");
  auto all = players.ranking();
  EXPECT_EQ(all.at(0).userId, "me");
  EXPECT_NE(all.at(1).userId, "former");
}
TEST_F(Raids, ThePlayerStandsInTheRankingWhereHisStarsPutHimNow) {
  constexpr int kStars[] = {80, 50, 50, 30}, kNowhere = 4;
  // Stars are the present ones, not those in the list. With 50 as before he keeps place 2 ahead of
  // his equal, but coming up from 30 to 50 he goes behind both who have 50, to place 4. If he
  // isn't listed and has 1 star, he comes after all four, at 5.
  for (auto [listed, stars, place] : {std::tuple{1, 50, 2}, {3, 50, 4}, {3, 90, 1}, {kNowhere, 50, 4}, {kNowhere, 1, 5}}) {
    std::vector<DataUser> ranking(std::size(kStars));
    for (int i = 0; i < int(ranking.size()); ++i) {
      ranking[size_t(i)].userId = i == listed ? GameRes::PlayerId() : "other";
      ranking[size_t(i)].sumStar = kStars[i];
      ranking[size_t(i)].rank = i + 1;
    }
    MGPvP::StarAmount = stars;
    EXPECT_EQ(MGPvP::joinRanking(ranking).rank, place) << listed << " " << stars;
  }
}
TEST_F(Raids, TheServersOwnRaidsEndWhenTheClockIsTurned) {
  RaidStore players("");
  DataUser me = players.similar("", 0).at(0);
  me.userId = "me";
  me.idIsland = 1;
  players.save(me);
  int64_t today = clocks().utc;
  auto raidsOn = [&](int64_t turned) {
    players.playOn("me", today + turned);
    return players.attackers("me", today + turned - 7 * kDay).size();
  };
  // Gives the store a time to go on from, three days back, so that the next call has days in which
  // raids can happen.
  raidsOn(-3 * kDay);
  EXPECT_GT(raidsOn(0), 0u);
  EXPECT_GT(raidsOn(20 * kDay), 0u);
  EXPECT_EQ(raidsOn(0), 0u) << "those of today were over, and the others are yet to come";
}

TEST_F(Raids, ADamagedIslandIsMended) {
  MGPvP::IslandId = INT32_MAX;
  MGPvP::IslandProgress = -5;
  MGPvP::PointIsland = INT32_MAX;
  // A new component finds the damaged static values, as a start of the game would, and has to
  // bring the island number back into range.
  make("Again").add<MGPvP>();
  EXPECT_LE(MGPvP::IslandId, 200);
  // The largest int as points must neither overflow nor carry him on without end, so progress has
  // to stay positive and the island below 300.
  MGPvP::SetupToBuild();
  EXPECT_GT(MGPvP::IslandProgress, 0);
  EXPECT_LT(MGPvP::IslandId, 300);
}

TEST_F(Raids, ADamagedServerFileMakesRoomForANewOne) {
  TemporaryFolder folder;
  std::string before = files::folder();
  files::useFolder(folder.path);
  { RaidStore players(folder.path + "/raid-server.db"); }
  // The store above lives in a block of its own, so it is closed before its file is read and
  // overwritten.
  std::string bytes = files::read("raid-server.db").value();
  // The first 4096 bytes stay as they were, so the damage begins further in. The range needs a
  // file of at least 12288 bytes.
  std::fill(bytes.begin() + 4096, bytes.begin() + 12288, 'x');
  files::write("raid-server.db", bytes);
  bool isSaved = false;
  MGPvP::SaveDataUser([&](bool saved) { isSaved = saved; });
  pass(1);
  EXPECT_TRUE(isSaved);
  EXPECT_NE(takeErrors().find("kept as"), std::string::npos);
  files::useFolder(before);
}

TEST_F(Raids, WhoWasAwayFindsThatHeWasAttacked) {
  MGPvP::IslandProgress = 700;
  MGPvP::SaveDataUser();
  raids->RequestAttackHistory();
  pass(1);
  clocks().utc += 86'400'000;
  // The day that went by since the first request is enough for a raid and for asking again. The
  // request right after this one is turned away as too soon.
  raids->RequestAttackHistory([](MGPvP::Asked asked) { EXPECT_EQ(asked, MGPvP::Asked::done); });
  pass(1);
  EXPECT_GE(MGPvP::LoadCacheAttackHistory().size(), 1u);
  raids->RequestAttackHistory([](MGPvP::Asked asked) { EXPECT_EQ(asked, MGPvP::Asked::tooSoon); });
}

TEST_F(Raids, TheIdleChestFillsForTwoDays) {
  MGPvP::idleChest();
  // After 19 minutes there is nothing to claim yet; the minute that follows completes the first
  // 20, which bring 80 gold, 1 gem and 20 points.
  clocks().utc += 19 * 60'000;
  EXPECT_FALSE(MGPvP::claimIdleChest());
  clocks().utc += 60'000;
  auto chest = MGPvP::idleChest();
  EXPECT_EQ(std::tuple(chest.gold.now, chest.gem.now, chest.point.now), std::tuple(80, 1, 20));
  clocks().utc += 7 * 86'400'000ll;
  chest = MGPvP::idleChest();
  // Seven days bring no more than two: 48 hours are 144 times 20 minutes, so 144 * 80 = 11520
  // gold, 144 gems and 144 * 20 = 2880 points.
  EXPECT_EQ(std::tuple(chest.gold.now, chest.gem.now, chest.point.now), std::tuple(11'520, 144, 2880));
  EXPECT_TRUE(MGPvP::claimIdleChest());
  EXPECT_EQ(MGPvP::PointIsland, 2880);
  EXPECT_FALSE(MGPvP::claimIdleChest());
}

TEST(RaidStore, NobodyCanFillTheAnswersOfOthers) {
  RaidStore players("");
  DataUser user = players.similar("", 0).at(0);
  user.userId = "hostile";
  user.userTanks = std::string(100'000, 'x');
  EXPECT_ANY_THROW(players.save(user));
  user.userTanks.clear();
  players.save(user);
  // Fifty raids by one player on the same target, each at another time, leave a single entry.
  for (int i = 0; i < 50; ++i) players.attack("hostile", "me", 1, 90, 1000 + i);
  EXPECT_EQ(players.attackers("me", 0).size(), 1u);
}

TEST(RaidStore, OfAnOlderVersionGrowsFromWhereItWas) {
  TemporaryFolder folder;
  std::string path = folder.path + "/raid-server.db";
  {
    Database old(path,
                 "CREATE TABLE player (id TEXT PRIMARY KEY, stars INT, made INT, record TEXT, seen INT DEFAULT 0, attacked INT DEFAULT 0);"
                 "CREATE TABLE attack (target TEXT, attacker TEXT, status INT, minus INT, time INT)");
    for (int island : {0, 90})  // the second is further than the best are now
      old.run("INSERT INTO player (id, stars, made, record) VALUES (?1, ?2, 1, ?3)", std::to_string(island), int64_t(60 * island),
              Json{{"userId", std::to_string(island)}, {"idIsland", island}, {"sumStar", 60 * island}}.dump());
  }
  auto ranking = RaidStore(path).ranking();
  ASSERT_EQ(ranking.size(), 2u);
  // The player from island 90 keeps his 60 * 90 = 5400 stars, while the one who stood at 0 has
  // gained some since the store was opened.
  EXPECT_EQ(ranking[0].sumStar, 5400);
  EXPECT_GT(ranking[1].sumStar, 0);
}

TEST(RaidStore, FindsOpponentsAmongAHundredThousandAtOnce) {
  RaidStore players("");
  DataUser user = players.similar("", 0).at(0);
  for (int i = 0; i < 100'000; ++i) {
    user.userId = "stored" + std::to_string(i);
    // 100,000 players over 4000 numbers of stars make 25 for each number, and the searches below
    // ask for 0 to 3800, all within that range.
    user.sumStar = i % 4000;
    players.save(user);
  }
  auto best = std::chrono::steady_clock::duration::max();  // others use this machine too
  for (int i = 0; i < 20; ++i) {
    auto began = std::chrono::steady_clock::now();
    EXPECT_GE(players.similar("stored7", i * 200).size(), 25u);
    best = std::min(best, std::chrono::steady_clock::now() - began);
  }
#ifdef __SANITIZE_ADDRESS__
  // The address sanitizer slows everything down, so a build with it gets ten times as long.
  constexpr auto kMost = std::chrono::milliseconds(50);
#else
  constexpr auto kMost = std::chrono::milliseconds(5);
#endif
  EXPECT_LT(best, kMost);
}
