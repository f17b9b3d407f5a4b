// When a day, a week or a month is over. Days are those of UTC; weeks begin on Monday.
#include "data/data_manager.h"
#include "data/quests.h"
#include "data/server_clock.h"

static int64_t midnight(int64_t time) { return time / kDay * kDay; }
static int64_t device() { return SdkUtil::CurrentTimeMilis(); }
static int weekday(int64_t time) { return int((time / kDay + 4) % 7); }  // Sunday is 0; the first day of 1970 was a Thursday

int64_t DataManager::StartOfWeek(int64_t time, int firstDay) { return time - (weekday(time) - firstDay + 7) % 7 * kDay; }
void DataManager::SetNewDay() {
  totalDayLogin += 1;
  lastDayLogin = serverClock::now();
}
void DataManager::SetNewWeek() { lastWeekLogin = StartOfWeek(midnight(serverClock::now())); }

// The month is a cycle of 28 gifts, by the calendar or by the days on which the game was played.
int DataManager::GetIndexDayInMonth() {
  if (!ConfigStats::cfResetMonthGiftByTime) return std::max(0, int(lastMonthLoginCount));
  return std::max(0, int((midnight(device()) - lastMonthLogin) / kDay));  // a clock that was set back must not lead below the first
}
bool DataManager::IsNewMonth() {
  return GetIndexDayInMonth() > 27 || (ConfigStats::cfResetMonthGiftByTime && serverClock::isAhead(lastMonthLogin, device()));
}
void DataManager::SetNewMonth() {
  if (ConfigStats::cfResetMonthGiftByTime)
    lastMonthLogin = midnight(device());
  else
    lastMonthLoginCount = 0;
}
// A gift that wasn't taken waits.
void DataManager::SetNewDayInMonth() {
  if (ConfigStats::cfResetMonthGiftByTime) return;
  int day = GetIndexDayInMonth();
  if (QuestManager::monthlyClaim(day) != 0) lastMonthLoginCount = day + 1;
}

DataManager::Time DataManager::lastTimePostDataUserInfor() { return {"last_time_post_data_user_infor", device()}; }

static const Saved<int64_t> lastSpin{"last_spin_time", 0, travelsAs("lastSpinTime")};
DataManager::Time DataManager::lastSpinTime() { return {lastSpin.key, device() - 20 * kHour}; }  // none: it is free
void DataManager::SetLastSpin() { lastSpinTime() = serverClock::online() ? serverClock::now() : device(); }
bool DataManager::IsFreeSpin() {
  return serverClock::online() &&
         (serverClock::now() - lastSpinTime() >= 20 * kHour || serverClock::isAhead(lastSpinTime(), serverClock::now()));
}
int64_t DataManager::GetWaitTimeSpin() { return 20 * kHour - (serverClock::now() - lastSpinTime()); }

void DataManager::ResetCountKillBossInDay() {
  for (int boss = 0; boss < 30; ++boss)
    if (KillsOfBossInDay(boss).exists()) KillsOfBossInDay(boss) = 0;
}
void DataManager::ResetTurnAttackCMOnNewDay() {
  CountAdsWatchAttackCMInDay = ConfigStats::cfTurnWatchAdsAttackCMInDay;
  CountTurnFreeAttackCMInDay = ConfigStats::cfTurnFreeAttackCMInDay;
  CountTurnAttackByGemInDay = 0;
}
