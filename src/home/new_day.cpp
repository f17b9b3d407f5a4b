/*
 * Resets what is counted by the day, and by the week and month when these turn, and fires the
 * day's events between those steps. begin() is called over and over, so each step has its own
 * guard: IsNewDay(), IsNewMonth(), or a beginner quest index of 0.
 */
#include "home/new_day.h"

#include "battle/battle.h"
#include "data/data_manager.h"
#include "data/quests.h"
#include "events/event_manager.h"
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
  // The resets come before the login is counted, or they would wipe it.
  QuestManager::ResetDailyAllQuestProgress();
  QuestManager::AddDailyQuestProgress(DailyQuestType::LOGIN);
  QuestManager::AddAchievementProgress(AchievementType::LOGIN);
  QuestManager::SetBeginnerQuestProgress(EBeginnerQuestType::Login);
}

// Returns at once within the same month, so beginDay() and begin() may both call it in one pass.
static void beginMonth() {
  if (!DataManager::IsNewMonth()) return;
  DataManager::SetNewMonth();
  QuestManager::ResetAllMonthlyGift();
}
static void beginDay(const MGTime& clock) {
  DataManager::SetNewDayInMonth();
  beginMonth();
  newDay::onGuild();
  DataManager::SetNewDay();
  refillDailyCounters();
  beginQuests();
  DataManager::ResetCountKillBossInDay();
  newDay::onFirstLoginInDay();
  // Cleared after onFirstLoginInDay, so its listeners still find the old value.
  DataManager::firstLogin = false;
  DataManager::GenBossData();
  if (clock.IsNewWeek(DataManager::lastWeekLogin)) {
    DataManager::SetNewWeek();
    QuestManager::ResetAllWeeklyQuestProgress();
  }
  DataManager::ResetTurnAttackCMOnNewDay();
  newDay::onCommanderShop();
  forgetWhenEventsWereAsked();  // a new one may have been announced
  newDay::begun();
}

bool newDay::begin() {
  MGTime* clock = MGTime::Instance();
  if (!clock || !clock->statusOnline) return false;
  bool isNew = clock->IsNewDay(DataManager::lastDayLogin);
  if (isNew) beginDay(*clock);
  beginMonth();                                      // its gifts may go by the calendar from now on
  // A new day has already raised the index from 0 to 1 in beginQuests(), so this branch is for a
  // day that had begun earlier.
  if (QuestManager::dayIndexbeginnerQuest() == 0) {  // these quests were switched on in the middle of a day
    QuestManager::setDayIndexbeginnerQuest(1);
    QuestManager::SetBeginnerQuestProgress(EBeginnerQuestType::Login);
  }
  return isNew;
}

// Among the managers of the game's scene.
class NewDay : public Component {
 public:
  void onFrame(float) override {
    if (battle.gameState() == GameState::MENU) newDay::begin();
  }
};
COMPONENT(NewDay, Component)
