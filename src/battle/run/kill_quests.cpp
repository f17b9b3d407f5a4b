// The quests that ask for kills.
#include "battle/level/battle_mode.h"
#include "battle/units/enemy_death.h"
#include "data/event_tasks.h"
#include "data/quests.h"
#include "data/tanks.h"

static void countForTank() {
  using enum ETaskName;
  // Each task stands for one tank, and only the task of the tank now driven moves on.
  for (ETaskName task : {USE_TANK_1, USE_TANK_2, USE_TANK_3, USE_TANK_4, USE_TANK_5})
    if (tankOf(task) == &PlayerTank::GetCurrentTank()) onEventTask(task, 1);
}
static void advance(KillQuest quest) {
  // Comes before the cases below, so any kill with a quest counts for the tank, even a boss
  // outside a raid, which brings no boss quest.
  if (quest != KillQuest::None) countForTank();
  if (quest == KillQuest::Enemy) {
    QuestManager::AddDailyQuestProgress(DailyQuestType::KILLENEMY);
    QuestManager::AddWeeklyQuestProgress(WeeklyQuestType::KILLENEMY);
    QuestManager::AddAchievementProgress(AchievementType::KILLENEMY);
    QuestManager::SetBeginnerQuestProgress(EBeginnerQuestType::KillEnemy);
  }
  if (quest == KillQuest::Boss && currentMode().isRaid) {
    QuestManager::AddWeeklyQuestProgress(WeeklyQuestType::KILLBOSS);
    QuestManager::AddDailyQuestProgress(DailyQuestType::KILLBOSS);
  }
}
// The variable exists only to register the listener while the program loads; nobody has to call
// this file.
[[maybe_unused]] static const bool counts = (onEnemyDeath.listenForever([](auto&, BaseEnemy& enemy) { advance(enemy.killQuest()); }), true);
