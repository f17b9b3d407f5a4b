// The quests that ask for kills.
#include "battle/level/battle_mode.h"
#include "battle/units/enemy_death.h"
#include "data/quests.h"

static void advance(KillQuest quest) {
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
[[maybe_unused]] static const bool counts = (onEnemyDeath.listenForever([](auto&, BaseEnemy& enemy) { advance(enemy.killQuest()); }), true);
