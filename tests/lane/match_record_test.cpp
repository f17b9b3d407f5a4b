// Records of matches come from other players' machines: only whole ones count.
#include "lane/match_record.h"

#include <filesystem>

#include "base/cache_file.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/state/files.h"
#include "lane/day_attacks.h"
#include "server/reply.h"
#include "server/standin/standin.h"
#include "tests/data/player_fixture.h"

class MatchRecord : public PlayerTest {
 protected:
  static constexpr int kHostile = 2000;  // changed records

  // The account id is set so that a test can see it removed on the way. Init() follows userTanks
  // because it reads the list of tanks from that text.
  static DataUserInfor user(const char* id, std::vector<DataTankInfor> tanks) {
    DataUserInfor user;
    user.userId = user.name = id;
    user.googleId = "his account";
    user.userTanks = MasterHelper::JsonSerializeObject(tanks);
    user.Init();
    return user;
  }
  // The numbers are picked to show a field that is too narrow: 70'000 and 69'999 don't fit into 16
  // bits, and -77 and -1 come back wrong if the sign is lost. SaveByte() comes last, as it packs
  // the fields into data.
  static RecordDataMatchCM match(int64_t start = 1) {
    RecordDataMatchCM match;
    match.randSeed = -77;
    match.timeStartGame = start;
    match.endFrame = 70'000;
    match.idxUserWin = 1;
    match.Users = {user("a", {{RewardType::TANK_1, 4, 1, true}}), user("b", {{RewardType::TANK_2, 5, 1, true}})};
    match.actions = {{0, 10, RewardType::TANK_1, 1}, {1, 69'999, RewardType::TANK_2, -1}};
    match.SaveByte();
    return match;
  }
};

TEST_F(MatchRecord, SaysTheSameOnTheOtherSide) {
  RecordDataMatchCM sent = match(), came;
  // The bytes alone go across. check() has to fill the other fields from them, besides judging
  // whether they are whole.
  came.data = sent.data;
  ASSERT_TRUE(came.check());
  EXPECT_EQ(came.randSeed, -77);
  EXPECT_EQ(came.endFrame, 70'000u);
  EXPECT_EQ(came.idxUserWin, 1);
  ASSERT_EQ(came.actions.size(), 2u);
  EXPECT_EQ(came.actions[1].idxFrame, 69'999u);
  EXPECT_EQ(came.actions[1].dicMove, -1);
  EXPECT_EQ(came.Users[1].name, "b");
  EXPECT_EQ(came.Users[0].googleId, "") << "by which he could pass for the player";
  EXPECT_LT(sent.data.size(), 3000u);
}
TEST_F(MatchRecord, ThatMakesNoSenseIsLeftOut) {
  const RecordDataMatchCM sound = match();
  // Changes a copy of a sound record and tells whether check() refuses it. As nothing else
  // differs, a refusal is owed to that change.
  auto broken = [&](auto change) {
    RecordDataMatchCM other = sound;
    change(other.data);
    return !other.check();
  };
  // Cuts the record at every fifth length from 0 on, so that it ends in the middle of many
  // different fields.
  for (size_t length = 0; length < sound.data.size(); length += 5)
    EXPECT_TRUE(broken([&](auto& data) { data.resize(length); })) << "cut to " << length;
  for (auto [at, value] : {std::pair(0, 2), {1, 13}, {2, 255}, {19, 2}, {21, 2}, {26, int(RewardType::TANK_2)}})
    EXPECT_TRUE(broken([&, at = at, value = value](auto& data) { data[size_t(at)] = uint8_t(value); })) << at;
  EXPECT_TRUE(broken([&](auto& data) { data[14] = 0x80; })) << "begun before time itself";
}
// Whatever comes, it ends, and what is left of it can be shown and fought.
TEST_F(MatchRecord, FromHostileHandsDoesNoHarm) {
  const std::string sound = MasterHelper::JsonSerializeObject(FileCacheRecordDataMatchCM{"", {}, {match()}});
  const std::vector<uint8_t> bytes = match().data;
  // Things that a number in the text may be replaced with: values beyond the range of 8, 32 or 64
  // bits, and pieces of JSON of another type or left open.
  const char* const values[] = {"-1", "0",  "255",  "256", "99999999999999999999", "-2147483648", "1e308", "null",
                                "[]", "{}", "\"\"", "[[[["};
  ::Random chance(3);
  // Goes through a record as the game would and holds it to the limits that the rest relies on: no
  // more tanks than there are, no more in use than a deck takes, no negative power. At the end it
  // must survive being packed and checked again. It takes a copy, since UpdateCache() and
  // SaveByte() change it.
  auto look = [](FileCacheRecordDataMatchCM all) {
    all.UpdateCache(604'800'000);
    for (RecordDataMatchCM& match : all.record) {
      for (DataUserInfor& user : match.Users) {
        EXPECT_LE(user.tanks->size(), PlayerTank::all().size());
        EXPECT_LE(std::ranges::count(*user.tanks, true, &DataTankInfor::usedModeCommander), ConfigStats::cfMaxChooseCardTank);
        EXPECT_GE(DataUserInfor::GetPower(user), 0);
      }
      match.SaveByte();
      EXPECT_TRUE(match.check());
    }
  };
  // Every round tries both ways in: the bytes of one match, and the JSON reply that holds a list
  // of them. The random numbers start from a fixed seed, so a failure comes again in the next run.
  for (int i = 0; i < kHostile; ++i) {
    RecordDataMatchCM other{.data = bytes};
    for (int change = chance.range(1, 5); change > 0; --change) {
      // The result is used as an index, so range() has to leave out its upper end.
      size_t at = size_t(chance.range(0, int(other.data.size())));
      if (chance.range(0, 3)) {  // a number in the text about the players, or a byte
        other.data[at] = uint8_t(chance.range(0, 256));
        continue;
      }
      while (at < other.data.size() && !std::isdigit(other.data[at])) ++at;
      // One digit makes way for the whole value: a level of 4 may become 255, or 14 become 2554.
      // This also changes the length of the text. With no digit left, at stands at the end,
      // nothing is erased and the value is appended.
      std::string_view value = chance.pick(values);
      if (at < other.data.size()) other.data.erase(other.data.begin() + long(at));
      other.data.insert(other.data.begin() + long(at), value.begin(), value.end());
    }
    // A refused record is a good outcome as well. Those that pass must keep the limits in look().
    if (other.check()) look({"", {}, {other}});

    std::string reply = sound;
    size_t at = size_t(chance.range(0, int(reply.size())));
    // Near the end fewer characters may be left than the count asks for; std::string::replace then
    // takes what there is.
    reply.replace(at, size_t(chance.range(0, 9)), chance.pick(values));
    if (auto all = readReply<FileCacheRecordDataMatchCM>(reply)) look(*all);
  }
}
TEST_F(MatchRecord, APlayerWithTooMuchOfEverythingIsCutToSize) {
  std::vector<DataTankInfor> tanks;
  // 255 tanks of 21 types bring each type at least 12 times, with the highest level, a negative
  // evolution and all of them in use. One of each type may stay, and 5 in the deck.
  for (int i = 0; i < 255; ++i) tanks.push_back({PlayerTank::all()[size_t(i) % 21].rewardType, INT32_MAX, -1, true});
  DataUserInfor giant = user("giant", tanks);
  giant.eloCommander = INT32_MAX;
  ASSERT_TRUE(giant.check());
  EXPECT_EQ(giant.tanks->size(), 21u);
  EXPECT_EQ(std::ranges::count(*giant.tanks, true, &DataTankInfor::usedModeCommander), 5);
  // Even against the highest rating an int can hold, the change has to stay below 1000 and must
  // not overflow into something huge.
  EXPECT_LT(DataManager::GetAddEloCM(2000, giant.eloCommander), 1000);
}
TEST_F(MatchRecord, TheNewestAreKept) {
  FileCacheRecordDataMatchCM all;
  // Of the starts 1 to 21 the last five stay, 17 to 21.
  for (int64_t start = 1; start <= 21; ++start) all.AddRecord(match(start));
  ASSERT_EQ(all.record.size(), 5u);
  EXPECT_EQ(all.record[0].timeStartGame, 17);
  FileCacheRecordDataMatchCM more;
  more.record = {match(21), match(22), match(22)};
  // Adding a list skips what is there already: 21 is known and 22 comes twice, so one record is
  // added. This way of adding doesn't cut back to five, hence 6.
  all.AddRecord(more);
  EXPECT_EQ(all.record.size(), 6u);
  // At this time 17 is a week and 1 ms old, 18 exactly a week and 19 just under it. The first to
  // stay is 19, so an age equal to the limit is already too old.
  clocks().utc = 604'800'000 + 18;
  all.UpdateCache(604'800'000);
  EXPECT_EQ(all.record[0].timeStartGame, 19);
}
TEST_F(MatchRecord, AttacksFollowAPlayerWhoGoesOnUnderAnotherId) {
  // It starts now instead of at the default of 1, because old attacks are dropped from the log.
  RecordDataMatchCM attack = match(clocks().utc);
  std::string body(attack.data.begin(), attack.data.end());
  auto attacksOn = [](const char* id) {
    auto log = readReply<FileCacheRecordDataMatchCM>(StandIn::answer({"/api/tank/battlelogCM", {{"userid", id}}, ""}).body);
    return log ? log->record.size() : 0;
  };
  EXPECT_EQ(StandIn::answer({"/api/tank/recordCM", {{"userid", "b"}, {"sender", "a"}}, body}).body, "1");
  EXPECT_EQ(attacksOn("b"), 1u);
  // The attack must move to the new id and not be copied: 0 under the old one, 1 under the new.
  onPlayerMoved("b", "moved");
  EXPECT_EQ(attacksOn("b"), 0u);
  EXPECT_EQ(attacksOn("moved"), 1u);
}
TEST_F(MatchRecord, AnAttackOfTheDayThatCantBeFoughtLeavesNothing) {
  DayAttack attack;
  EXPECT_FALSE(attack.begin(user("a", {}), user("b", {}))) << "there is no game to fight it";
  // This program starts and ends at once with a failure. So begin() succeeds, take() has no match
  // to give, and the folder for the attack must be gone all the same.
  DayAttack::game = "/bin/false";
  ASSERT_TRUE(attack.begin(user("a", {}), user("b", {})));
  EXPECT_FALSE(attack.take(7));
  EXPECT_FALSE(std::filesystem::exists(files::folder() + "/lane-attack"));
  DayAttack::game.clear();
}
