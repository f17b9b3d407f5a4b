// Records of matches come from other players' machines: only whole ones count.
#include "lane/match_record.h"

#include "base/cache_file.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "lane/day_attacks.h"
#include "tests/data/player_fixture.h"

class MatchRecord : public PlayerTest {
 protected:
  static DataUserInfor user(const char* id, std::vector<DataTankInfor> tanks) {
    DataUserInfor user;
    user.userId = user.name = id;
    user.googleId = "his account";
    user.userTanks = MasterHelper::JsonSerializeObject(tanks);
    user.Init();
    return user;
  }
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
  auto broken = [&](auto change) {
    RecordDataMatchCM other = sound;
    change(other.data);
    return !other.check();
  };
  for (size_t length = 0; length < sound.data.size(); length += 5)
    EXPECT_TRUE(broken([&](auto& data) { data.resize(length); })) << "cut to " << length;
  for (auto [at, value] : {std::pair(0, 2), {1, 13}, {2, 255}, {19, 2}, {21, 2}, {26, int(RewardType::TANK_2)}})
    EXPECT_TRUE(broken([&, at = at, value = value](auto& data) { data[size_t(at)] = uint8_t(value); })) << at;
  ::Random chance(3);
  for (int i = 0; i < 2000; ++i) {  // whatever comes, it ends
    RecordDataMatchCM other = sound;
    for (int change = 0; change < 4; ++change) other.data[size_t(chance.range(0, int(other.data.size())))] = uint8_t(chance.range(0, 256));
    other.check();
  }
}
TEST_F(MatchRecord, TheNewestAreKept) {
  FileCacheRecordDataMatchCM all;
  for (int64_t start = 1; start <= 21; ++start) all.AddRecord(match(start));
  ASSERT_EQ(all.record.size(), 5u);
  EXPECT_EQ(all.record[0].timeStartGame, 17);
  FileCacheRecordDataMatchCM more;
  more.record = {match(21), match(22), match(22)};
  all.AddRecord(more);
  EXPECT_EQ(all.record.size(), 6u);
  clocks().utc = 604'800'000 + 18;
  all.UpdateCache(604'800'000);
  EXPECT_EQ(all.record[0].timeStartGame, 19);
}
TEST_F(MatchRecord, EachDaysAttackOnThePlayerIsSound) {
  for (int64_t day = 20'000; day < 20'012; ++day) {
    RecordDataMatchCM attack = attackOfDay(day, user("a", {}), user("b", {}), 7);
    EXPECT_TRUE(attack.check()) << "day " << day;
    EXPECT_EQ(attack.Users[1].name, "b");
    EXPECT_FALSE(attack.actions.empty());
  }
}
