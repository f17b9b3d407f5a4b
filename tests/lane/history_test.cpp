// Which matches the player still finds in his history.
#include <filesystem>
#include <thread>

#include "account/stored_users.h"
#include "data/data_manager.h"
#include "engine/app/robot.h"
#include "engine/outside/device.h"
#include "engine/state/database.h"
#include "engine/state/files.h"
#include "lane/commander.h"
#include "lane/day_attacks.h"
#include "server/standin/standin.h"
#include "tests/ui/game_scene.h"

// The scene tests bring up the whole game, so the manager here is the one the running game uses.
class LaneHistory : public GameSceneTest {
 protected:
  DataMG_ModeCommander& manager() { return *DataMG_ModeCommander::Instance(); }
};

// The history has to leave out old matches when it is read, not delete them. Two attacks vanish
// with the clock a week ahead, a third is recorded there, and once the clock is back all 3 must
// show. If recording the third had thrown out the old ones, 1 would be left.
TEST_F(LaneHistory, OutlivesAClockThatIsTurnedForward) {
  constexpr int64_t kWeek = 604'800'000;
  Robot::act("attacked 2");
  clocks().utc += kWeek;
  EXPECT_TRUE(manager().history().record.empty());
  Robot::act("attacked 1");
  clocks().utc -= kWeek;
  EXPECT_EQ(manager().history().record.size(), 3u);
}
// Taking over the progress of another id must drop what belongs to the former player: his two
// attacks and the result that was still waiting. The attack after the switch is then the single
// one in the history.
TEST_F(LaneHistory, IsThatOfThePlayerWhoseProgressCame) {
  DataUserInfor other = DataUserInfor::withSave();
  other.userId = "other";
  // Init() comes after the new id and before SynData(), which makes this record the player's own.
  other.Init();
  Robot::act("attacked 2");
  manager().result.isNew = true;  // he closed the game in the middle of a match
  other.SynData();
  EXPECT_TRUE(manager().history().record.empty());
  EXPECT_FALSE(manager().result.isNew);
  Robot::act("attacked 1");
  EXPECT_EQ(manager().history().record.size(), 1u);
}
// The game goes on while the other process fights.
TEST_F(LaneHistory, HearsOfTheDaysAttackOnceItIsFought) {
  DataManager::eloRankCommander = 1200;
  StandIn::answer(
      {"/api/tank/saveuserinfo", {{"userid", GameRes::PlayerId()}}, MasterHelper::JsonSerializeObject(DataUserInfor::withSave())});
  // The link leads to the running test program, and the game is expected in the same folder:
  // /build/tests becomes /build/quelmora. It works on Linux alone.
  DayAttack::game = std::filesystem::read_symlink("/proc/self/exe").replace_filename("quelmora").string();
  device::switches.desktop = true;
  manager().requestBattleLog();
  frames(5);
  EXPECT_TRUE(manager().battleLog().record.empty());
  // Nothing in this loop asks for the log again, so the attack has to arrive through what the game
  // does in its frames. The sleep gives the other process real time, which frames don't; 1000
  // rounds of 20 ms bound the wait at a little over 20 seconds.
  for (int i = 0; i < 1000 && manager().newBattleLog.empty(); ++i) {
    std::this_thread::sleep_for(std::chrono::milliseconds(20));
    frames(2);
  }
  // Both are put back before the first ASSERT, which would leave the test at once and hand the
  // changed values to the tests after it.
  device::switches.desktop = false;
  DayAttack::game.clear();
  ASSERT_EQ(manager().newBattleLog.size(), 1u);
  // Users[0] is the attacker and Users[1] the one attacked.
  EXPECT_EQ(manager().newBattleLog[0].Users[1].userId, GameRes::PlayerId());

  clocks().utc += kHour;  // he is told of it when he looks, however often the game has asked meanwhile
  manager().requestBattleLog();
  frames(5);
  // An hour later the same attack is still the one new entry: asking again neither doubles it nor
  // marks it as seen.
  ASSERT_EQ(manager().newBattleLog.size(), 1u);

  // This is a copy, so the comparison of decks at the end holds even if the list changes when the
  // opponent is requested.
  DataUserInfor attacker = manager().newBattleLog[0].Users[0];
  manager().RequestAttackUser(attacker);
  frames(5);
  ASSERT_TRUE(manager().userAttack);
  EXPECT_EQ(manager().userAttack->userTanks, attacker.userTanks) << "revenge meets another deck";
}
TEST_F(LaneHistory, OfASharedServerDoesntHoldUpOthers) {
  DataManager::eloRankCommander = 1200;
  StandIn::answer(
      {"/api/tank/saveuserinfo", {{"userid", GameRes::PlayerId()}}, MasterHelper::JsonSerializeObject(DataUserInfor::withSave())});
  DayAttack::game = std::filesystem::read_symlink("/proc/self/exe").replace_filename("quelmora").string();
  standIn::isShared = true;
  // Asks the server directly, past the manager. On a shared server the first question must come
  // back at once with 0 attacks while the fight still runs; a later one finds the finished attack.
  auto attacks = [] {
    std::string answer = StandIn::answer({"/api/tank/battlelogCM", {{"userid", GameRes::PlayerId()}}, ""}).body;
    return MasterHelper::JsonDeserialize<FileCacheRecordDataMatchCM>(answer)->record.size();
  };
  EXPECT_EQ(attacks(), 0u);
  for (int i = 0; i < 1000 && attacks() == 0; ++i) std::this_thread::sleep_for(std::chrono::milliseconds(20));
  EXPECT_EQ(attacks(), 1u);
  standIn::isShared = false;
  DayAttack::game.clear();
}
TEST_F(LaneHistory, TellsOfAnAttackUntilThePlayerHasSeenIt) {
  constexpr int kLong = 400;  // frames
  Robot::act("attacked 1");
  manager().requestBattleLog();
  frames(5);
  // Does what a restart does: empties the world, loads the game scene anew and lets it run long
  // enough for the log to be asked for. The count is 1 until seeNewAttacks() is called and 0 after
  // it, so what was seen has to outlast the restart too.
  auto playAgain = [this] {
    world().clear();
    auto loading = loadScene("Scenes/Game");
    while (!loading->done) frames(1);
    frames(kLong);
    return manager().newBattleLog.size();
  };
  EXPECT_EQ(playAgain(), 1u);
  manager().seeNewAttacks();
  EXPECT_EQ(playAgain(), 0u);
}
TEST_F(LaneHistory, KeepsItsOrderAndTellsOfEachAttackOnceHoweverManyThereAre) {
  // Lets an hour go by before each question, then counts what seeNewAttacks() hands over. That
  // call also marks the attacks as seen, so 20, 1 and 0 are the new ones of each round and not the
  // length of the log.
  auto ask = [this] {
    clocks().utc += kHour;
    manager().requestBattleLog();
    frames(60);
    EXPECT_TRUE(std::ranges::is_sorted(manager().battleLog().record, {}, &RecordDataMatchCM::timeStartGame));
    return manager().seeNewAttacks().size();
  };
  Robot::act("attacked 20");
  EXPECT_EQ(ask(), 20u);
  Robot::act("attacked 1");
  EXPECT_EQ(ask(), 1u);
  EXPECT_EQ(ask(), 0u);
}

// Of somebody who was sent against the player, with one tank.
static void sendAgainst(const std::string& player, const std::string& attacker, RewardType tank, bool hasWon = false) {
  // The attacker goes in as user 0 and the player as user 1, which is why a win of the attacker is
  // written as 0. The server gets the same order through "sender" and "userid".
  DataUserInfor from, to;
  from.userId = attacker, to.userId = player;
  from.userTanks = MasterHelper::JsonSerializeObject(std::vector<DataTankInfor>{{tank, 7, 1, true}});
  to.userTanks = "[]";
  RecordDataMatchCM match{.data = {}, .timeStartGame = clocks().utc, .idxUserWin = hasWon ? 0 : 1, .Users = {from, to}};
  // Packs the fields into data, which is what gets sent. A field that is set after this call would
  // not reach the server.
  match.SaveByte();
  EXPECT_EQ(
      StandIn::answer({"/api/tank/recordCM", {{"userid", player}, {"sender", attacker}}, {match.data.begin(), match.data.end()}}).body,
      "1");
}
TEST_F(LaneHistory, ArmsAnAttackerAsHeWasForHisVictimsRevengeAlone) {
  const std::string attacker = "commander-3", usual = storedUser(attacker)->userTanks;
  // Asks for the attacker's record in the name of somebody else. The answer depends on who asks:
  // "one" and "two" each meet the single tank that was sent against them, while "three", who was
  // not attacked, meets the usual deck.
  auto met = [&](const std::string& by) {
    std::string answer = StandIn::answer({"/api/tank/getuserinfo", {{"userid", attacker}, {"sender", by}}, ""}).body;
    return MasterHelper::JsonDeserialize<DataUserInfor>(answer)->userTanks;
  };
  sendAgainst("one", attacker, RewardType::TANK_1);
  sendAgainst("two", attacker, RewardType::TANK_2);
  std::string first = met("one"), second = met("two");
  EXPECT_NE(first, second);
  for (const std::string& deck : {first, second}) EXPECT_EQ(MasterHelper::JsonDeserialize<std::vector<DataTankInfor>>(deck)->size(), 1u);
  EXPECT_EQ(met("three"), usual);
  // The decks for revenge must stay out of the stored record, as others read that one.
  EXPECT_EQ(storedUser(attacker)->userTanks, usual) << "his comrades see another power";
}
TEST_F(LaneHistory, GuardsARealAttackerWhoWasBeatenHimself) {
  DataUserInfor attacker;
  attacker.userId = "ada";
  StandIn::answer({"/api/tank/saveuserinfo", {{"userid", "ada"}}, MasterHelper::JsonSerializeObject(attacker)});
  auto hasShield = [] {
    std::string answer = StandIn::answer({"/api/tank/getuserinfo", {{"userid", "ada"}, {"sender", "one"}}, ""}).body;
    return DataMG_ModeCommander::UserHasShield(*MasterHelper::JsonDeserialize<DataUserInfor>(answer));
  };
  EXPECT_FALSE(hasShield());
  // Here "ada" is the one attacked, and the last argument lets "two" win. Her defeat has to show
  // as a shield to a third player who asks for her.
  sendAgainst("ada", "two", RewardType::TANK_1, true);
  EXPECT_TRUE(hasShield());
}
TEST_F(LaneHistory, OfTheServerLosesWhatNoLogShowsButNotToAClockThatJumps) {
  constexpr int kOld = 30, kNew = 15;
  constexpr int64_t kYear = 365 * kDay;
  {  // as an earlier version left it
    Database db(files::folder() + "/lane-server.db",
                "CREATE TABLE shield (id TEXT PRIMARY KEY, until INT); CREATE TABLE attack (target TEXT, time INT, record TEXT)");
    // These are one millisecond older than a week, just past what is kept. The block around them
    // closes the database before the server opens the same file.
    for (int i = 0; i < kOld; ++i) db.run("INSERT INTO attack VALUES ('one', ?, 'old')", clocks().utc - kWeek - 1);
  }
  auto kept = [] {
    int64_t count = 0;
    Database(files::folder() + "/lane-server.db", "").rows("SELECT COUNT(*) FROM attack", [&](Database::Row row) {
      count = row.number(0);
    });
    return count;
  };
  for (int i = 0; i < kNew; ++i) sendAgainst("one", "commander-3", RewardType::TANK_1);
  // The server clears up while it records: the 30 old rows are gone and the 15 new ones are left.
  EXPECT_EQ(kept(), kNew);
  // Added up, the clock stands a year ahead, then a year behind, then where it began. Clearing up
  // by the clock alone would take all 15 records at the first jump. At least 7 have to be left (15
  // / 2, rounded down), so losing some is allowed.
  for (int64_t jump : {kYear, -2 * kYear, kYear}) {
    clocks().utc += jump;
    sendAgainst("one", "commander-3", RewardType::TANK_1);
  }
  EXPECT_GE(kept(), kNew / 2);
}
