/*
 * Checks when a new day begins and what it resets, counts up or leaves alone. A day passes in one
 * of two ways: a test moves the saved lastDayLogin back and calls newDay::begin itself, or it
 * changes the clock and lets frames run until the home screen notices. The fixture has already
 * loaded that screen, so the first day is counted before a test starts and totalDayLogin stands at
 * 1.
 */
#include "home/new_day.h"

#include "data/data_manager.h"
#include "data/quests.h"
#include "engine/core/time.h"
#include "server/standin/standin.h"
#include "tests/ui/game_scene.h"

namespace {
struct NewDay : GameSceneTest {
  // In milliseconds, like lastDayLogin and the clock's utc.
  static constexpr int64_t kDay = 86'400'000;
};
}  // namespace

TEST_F(NewDay, BeginsOnceHoweverManyDaysPassed) {
  EXPECT_EQ(DataManager::totalDayLogin, 1);  // the home screen has begun the first one
  EXPECT_EQ(QuestManager::dayIndexbeginnerQuest(), 1);
  EXPECT_EQ(QuestManager::GetDailyQuestProgress(DailyQuestType::LOGIN), 1);
  EXPECT_FALSE(newDay::begin());
  QuestManager::setDayIndexbeginnerQuest(0);  // as in a game from before these quests
  // No day begins, yet the call isn't idle: it still moves the beginner quests from day 0 to day
  // 1.
  EXPECT_FALSE(newDay::begin());
  EXPECT_EQ(QuestManager::dayIndexbeginnerQuest(), 1);
  EXPECT_EQ(QuestManager::GetBeginnerQuestProgress(EBeginnerQuestType::Login), 2);

  DataManager::CountFreeGemInDay = 0;
  DataManager::isDailyGiftClaim = true;
  // Three days are made up for in one step: totalDayLogin goes from 1 to 2, not to 4.
  DataManager::lastDayLogin = DataManager::lastDayLogin - 3 * kDay;
  EXPECT_TRUE(newDay::begin());
  EXPECT_EQ(DataManager::totalDayLogin, 2);
  EXPECT_EQ(DataManager::CountFreeGemInDay, 5);
  EXPECT_FALSE(DataManager::isDailyGiftClaim);
  EXPECT_EQ(QuestManager::GetDailyQuestProgress(DailyQuestType::LOGIN), 1);  // begun anew
  EXPECT_EQ(QuestManager::GetAchievementProgress(AchievementType::LOGIN), 2);
}

TEST_F(NewDay, TheMonthBeginsWithOneGiftWhateverCountsItsDays) {
  ConfigStats::cfResetMonthGiftByTime = true;  // switched on in the middle of a day
  newDay::begin();
  EXPECT_EQ(DataManager::GetIndexDayInMonth(), 0);
  ConfigStats::cfResetMonthGiftByTime = false;
  // The lowest int there is: taking 1 from it, or turning its sign, would overflow.
  DataManager::lastMonthLoginCount = INT32_MIN;  // a damaged save
  QuestManager::monthlyClaim(0) = 1;
  DataManager::lastDayLogin = DataManager::lastDayLogin - 3 * kDay;
  newDay::begin();
  EXPECT_EQ(DataManager::GetIndexDayInMonth(), 1);
}

TEST_F(NewDay, BeginsAtHomeAtMidnight) {
  DataManager::isDailyGiftClaim = true;
  clocks().utc += kDay;
  frames(2);
  EXPECT_EQ(DataManager::totalDayLogin, 2);
  EXPECT_FALSE(DataManager::isDailyGiftClaim);
}

// Also across the end of a month: a day is more than its number.
TEST_F(NewDay, BeginsOnceThoughTheClockIsPutRight) {
  constexpr int64_t kFirstOfMarch = 1'740'787'200'000, kHour = 3'600'000;
  // The clock shows 23:00 on 28 February, midnight, 23:00 again and 01:00. These are four moments
  // but two days, so the count may only go from 1 to 3.
  for (int64_t time : {kFirstOfMarch - kHour, kFirstOfMarch, kFirstOfMarch - kHour, kFirstOfMarch + kHour}) {
    clocks().utc = time;
    frames(2);
  }
  EXPECT_EQ(DataManager::totalDayLogin, 3);  // the test began in June
}

TEST_F(NewDay, BeginsAtHomeOnceTheNetworkHasToldTheTime) {
  // Set before the scene loads, so that loading already meets a server that answers late.
  ConfigStats::cfUseTimeOnline = true;
  StandIn::test = ServerTest::late;
  auto loading = loadScene("Scenes/Game");
  for (int i = 0; i < 600 && !loading->done; ++i) frames(1);
  DataManager::lastDayLogin = DataManager::lastDayLogin - 3 * kDay;
  // The saved day is three days old by now, but nothing may begin before the answer is there.
  pass(1);
  EXPECT_EQ(DataManager::totalDayLogin, 1);
  pass(5);
  EXPECT_EQ(DataManager::totalDayLogin, 2);
  // This setting outlives the test, and the next one needs a server that answers.
  StandIn::test = ServerTest::ok;
}
