// What members pay and get: nothing twice, and nothing for a step that was refused.
#include "guild/benefits.h"

#include "guild/guild_manager.h"
#include "tests/data/player_fixture.h"

using enum EGuildTechType;
using enum guildTech::Answer;

// These tests fill the player's purse through DataManager and then compare exact amounts, so a
// step paid for or rewarded twice shows up as a wrong number.
class GuildBenefits : public PlayerTest {
 protected:
  static int held(RewardType type) { return DataManager::GetResourceAmount(type); }
  static void give(int each) {
    for (RewardType type : {RewardType::GOLD, RewardType::GEM, RewardType::GUILD_TECH})
      DataManager::ReceiveGift(false, false, "test", {}, {{type, each}});
  }
};

TEST_F(GuildBenefits, TechOpensLineByLineAndGivesAllBack) {
  EXPECT_EQ(guildTech::upgrade(AddHP), tooDear);
  EXPECT_EQ(guildTech::level(AddHP), 0);
  give(100'000);
  // AddDAME must still be locked after nine levels, so the next loop climbs until the first answer
  // other than done. The 100,000 of each kind has to cover that whole climb and one level of
  // AddDAME.
  for (int i = 0; i < 9; ++i) EXPECT_EQ(guildTech::upgrade(AddHP), done);
  EXPECT_EQ(guildTech::upgrade(AddDAME), locked) << "nine are too few";
  while (guildTech::upgrade(AddHP) == done) continue;
  EXPECT_EQ(guildTech::upgrade(AddHP), highest);
  EXPECT_TRUE(guildTech::price(AddHP).empty());
  EXPECT_EQ(guildTech::upgrade(AddDAME), done);
  // Proves that something was really paid, or the refund checked below would mean nothing.
  EXPECT_LT(held(RewardType::GUILD_TECH), 100'000);
  EXPECT_EQ(guildTech::spent().size(), 2u) << "one entry for each kind";

  EXPECT_EQ(guildTech::reset(true), done);
  for (RewardType type : {RewardType::GOLD, RewardType::GUILD_TECH}) EXPECT_EQ(held(type), 100'000);
  EXPECT_EQ(guildTech::level(AddHP) + guildTech::level(AddDAME), 0);
  EXPECT_EQ(guildTech::reset(false), locked) << "there is nothing to give back, so nothing to pay";
  EXPECT_EQ(held(RewardType::GEM), 100'000);
  // One new level gives the reset something to return. The free reset is used up, so asking for it
  // fails even with 100,000 gems in hand.
  guildTech::upgrade(AddHP);
  EXPECT_EQ(guildTech::reset(true), tooDear) << "only the first is free";
  EXPECT_EQ(guildTech::reset(false), done);
  EXPECT_EQ(held(RewardType::GEM), 100'000 - guildTables().priceRefresh);
}

TEST_F(GuildBenefits, PrayersEndWithTheDaysTurns) {
  const DataGuildPray& prayer = guildTables().prayers[0];
  int price = prayer.resourcesNeed.amount, gift = Gifts(prayer.resourcesReceived)[0].amount;
  pray(prayer, false);
  EXPECT_EQ(held(RewardType::GUILD_TECH), 0) << "he can't pay";
  DataManager::AddCoin(100 * price, 0, "test", false);
  // Five rounds must reach both daily limits. With a limit of 3 paid prayers, 97 of the 100 prices
  // would be left.
  for (int i = 0; i < 5; ++i) pray(prayer, false), pray(prayer, true);
  EXPECT_EQ(held(RewardType::GOLD), (100 - prayer.maxPrayInday) * price);
  EXPECT_EQ(held(RewardType::GUILD_TECH), (prayer.maxPrayInday + prayer.maxPrayByAdsInday) * gift);
}

TEST_F(GuildBenefits, AchievementsPayOnce) {
  const DataGroupArchievementGuild& damage = guildTables().achievements.back();
  auto claimAll = [&] {
    for (int step = 0; step < int(damage.data.size()); ++step) claimAchievement(damage, step);
  };
  claimAll();
  EXPECT_EQ(held(RewardType::GUILD_TECH), 0);
  // The damage exactly meets the first step, and the second round of claims must add nothing.
  GuildManager::PostDameAttackGuildBossInDay(damage.data[0].require);
  for (int i = 0; i < 2; ++i) claimAll();
  EXPECT_EQ(held(RewardType::GUILD_TECH), Gifts(damage.data[0].gifts)[0].amount);
}
