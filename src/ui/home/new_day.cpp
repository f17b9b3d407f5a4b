/*
 * Resets what lasts for a day, a month or a week when the player first comes in on a new day.
 * begin() measures the day against lastDayLogin and returns true only if it did the work, with the
 * month handled before the day's counters and quests, and the week after them.
 */
#include "ui/home/new_day.h"

#include "data/data_manager.h"
#include "data/quests.h"
#include "server/mg_time.h"

static void refillDailyCounters() {
  using D = DataManager;
  constexpr int kADay = 5;
  D::isDailyGiftClaim = false;
  D::isClaimMilitaryInDay = false;
  D::CountX4WinInDay() = ConfigStats::cfMaxCountX4WinInDay.get();
  D::CountFreeGemInDay = kADay;
  D::CountAdsSpinInDay = kADay;
  D::CountAdsWatchTankInDay = kADay;
  D::CountShowFirstIapInDay = 0;
}
static void beginQuests() {
  QuestManager::setDayIndexbeginnerQuest(QuestManager::dayIndexbeginnerQuest() + 1);
  // The reset comes before the login is counted, so that today's login goes towards the fresh
  // quests.
  QuestManager::ResetDailyAllQuestProgress();
  QuestManager::AddDailyQuestProgress(DailyQuestType::LOGIN);
  QuestManager::AddAchievementProgress(AchievementType::LOGIN);
  QuestManager::SetBeginnerQuestProgress(EBeginnerQuestType::Login);
}

bool newDay::begin() {
  MGTime* clock = MGTime::Instance();
  // Without a clock nothing is reset, and a later call can still do it.
  if (!clock || !clock->IsNewDay(DataManager::lastDayLogin)) return false;
  DataManager::SetNewDayInMonth();
  if (DataManager::IsNewMonth()) {
    DataManager::SetNewMonth();
    QuestManager::ResetAllMonthlyGift();
  }
  onGuild();
  DataManager::SetNewDay();
  refillDailyCounters();
  beginQuests();
  DataManager::ResetCountKillBossInDay();
  onFirstLoginInDay();
  DataManager::firstLogin = false;
  DataManager::GenBossData();
  if (clock->IsNewWeek(DataManager::lastWeekLogin)) {
    DataManager::SetNewWeek();
    QuestManager::ResetAllWeeklyQuestProgress();
  }
  DataManager::ResetTurnAttackCMOnNewDay();
  onCommanderShop();
  return true;
}
