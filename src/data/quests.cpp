/*
 * Joins the quest tables, which are read once, with saved counters whose names are built from the
 * kind of quest. Reports of progress pass through one function that checks the feature switch and
 * limits the sum; a quest then compares its kind's counter with what it requires. Claiming sets a
 * flag and, for all but achievements, adds points towards milestone chests. The resets put
 * counters, flags and points back to 0, and the checks for something ready read these same values.
 */
#include "data/quests.h"

#include "data/data_manager.h"
#include "data/event_tasks.h"
#include "data/records.h"
#include "data/tanks.h"
#include "engine/core/json.h"

ENUM_LIST(DailyQuestType, DAILY_QUESTS)
ENUM_LIST(WeeklyQuestType, WEEKLY_QUESTS)
ENUM_LIST(AchievementType, ACHIEVEMENTS)
ENUM_LIST(EBeginnerQuestType, BEGINNER_QUESTS)
RECORD(DailyQuestData, questType, require, description, rewardType, amount, milestonePoint)
RECORD(WeeklyQuestData, questType, require, description, rewardType, amount, milestonePoint)
RECORD(AchievementData, require, giftData)
RECORD(AchievementDataGroup, questType, description, achievementData)
RECORD(DataBeginnerQuest, type, description, require, milestonePoint, gift)
RECORD(DataGroupBeginnerQuest, dayIndex, dataQuest)
RECORD(MilestoneGift, rewards)
RECORD(MilestoneGift2, require, rewards)
RECORD(QuestTables, dailyQuestData, weeklyQuestData, achievementDataGroup, dataBeginnerQuest, dailyMilestoneGift, weeklyMilestoneGift,
       monthlyMilestoneGift, beginnerQuestMilestoneGift)

static QuestTables readQuests() {
  auto all = readTable<QuestTables>("Tables/quests");
  for (AchievementDataGroup& group : all.achievementDataGroup)
    for (size_t i = 0; i < group.achievementData.size(); ++i) {
      AchievementData& tier = group.achievementData[i];
      // The place becomes part of the name under which the claim is saved. Putting a new tier
      // before existing ones would hand their claims to other tiers, so new ones belong at the
      // end.
      tier.ID = int(i);
      tier.questType = group.questType;
      tier.description = group.description;
    }
  for (DataGroupBeginnerQuest& day : all.dataBeginnerQuest)
    for (size_t i = 0; i < day.dataQuest.size(); ++i) {
      // Place and day go into the claim's name as well, so moving a quest within the table
      // detaches it from its saved claim.
      day.dataQuest[i].m_id = int(i);
      day.dataQuest[i].m_dayIdx = day.dayIndex;
    }
  return all;
}
const QuestTables& QuestManager::tables() {
  static const QuestTables all = readQuests();
  return all;
}

// --- progress ----------------------------------------------------------------------------------------------------------------------------
template <class Kind>
static Saved<int> progress(const char* period, Kind type) {
  // The prefix keeps kinds of the same name apart: KILLBOSS counts under "daily_quest_KILLBOSS"
  // and under "weekly_quest_KILLBOSS". Renaming a kind starts its counter from 0.
  return {period + nameOf(type), 0};
}
// Without `isAdd` the old count is left out of the sum, so the value replaces it. While the
// feature is off, a report is dropped and not made up for later.
static void change(const Saved<int>& counter, EFeatureUse feature, int value, bool isAdd) {
  if (!ConfigStats::CheckUseFeature(feature)) return;
  int64_t sum = int64_t(isAdd ? int(counter) : 0) + value;  // spent gold adds up to a lot
  // Held at the ends of the 32-bit range: 2,000,000,000 + 500,000,000 is stored as 2,147,483,647
  // and doesn't turn negative.
  counter = int(std::clamp<int64_t>(sum, INT32_MIN, INT32_MAX));
}

void QuestManager::AddDailyQuestProgress(DailyQuestType type, int value, bool isAdd) {
  change(progress("daily_quest_", type), EFeatureUse::Quest, value, isAdd);
}
void QuestManager::AddWeeklyQuestProgress(WeeklyQuestType type, int value, bool isAdd) {
  change(progress("weekly_quest_", type), EFeatureUse::Quest, value, isAdd);
}
void QuestManager::AddAchievementProgress(AchievementType type, int value, bool isAdd) {
  change(progress("achievement_quest_", type), EFeatureUse::Quest, value, isAdd);
}
void QuestManager::SetBeginnerQuestProgress(EBeginnerQuestType type, int value, bool isAdd) {
  // Once the first days are over, these counters stand still.
  if (rookieDaysLeft() == 0) return;
  change(beginnerProgress(type), EFeatureUse::Beginner, value, isAdd);
}
void QuestManager::CountTankLevels() {
  using E = EBeginnerQuestType;
  // Counted afresh and put in place of the old number, so calling this repeatedly adds nothing
  // twice. A tank of level 12 counts for both 5 and 10.
  for (auto [quest, least] : {std::pair{E::CountTankLevel5, 5},
                              {E::CountTankLevel10, 10},
                              {E::CountTankLevel15, 15},
                              {E::CountTankLevel20, 20},
                              {E::CountTankLevel25, 25},
                              {E::CountTankLevel30, 30}})
    SetBeginnerQuestProgress(quest, DataManager::CountTankReachLevel(least), false);
}
int QuestManager::GetDailyQuestProgress(DailyQuestType type) { return progress("daily_quest_", type); }
int QuestManager::GetWeeklyQuestProgress(WeeklyQuestType type) { return progress("weekly_quest_", type); }
int QuestManager::GetAchievementProgress(AchievementType type) { return progress("achievement_quest_", type); }
int QuestManager::GetBeginnerQuestProgress(EBeginnerQuestType type) { return beginnerProgress(type); }
Saved<int> QuestManager::beginnerProgress(EBeginnerQuestType type) { return progress("beginner_quest_progress_", type); }

// --- claims ------------------------------------------------------------------------------------------------------------------------------
Saved<int> QuestManager::dailyClaim(DailyQuestType type) { return {"daily_quest_Claim_" + nameOf(type), 0}; }
Saved<int> QuestManager::weeklyClaim(WeeklyQuestType type) { return {"weekly_quest_Claim_" + nameOf(type), 0}; }
Saved<int> QuestManager::achievementClaim(AchievementType type, int tier) {
  return {"achievement_quest_Claim_" + nameOf(type) + "_" + std::to_string(tier), 0};
}
// Progress is shared by kind, but a claim belongs to one quest of one day: KillEnemy in first
// place on day 2 is saved as "beginner_quest_state_2KillEnemy0".
Saved<int> QuestManager::beginnerClaim(EBeginnerQuestType type, int day, int id) {
  return {"beginner_quest_state_" + std::to_string(day) + nameOf(type) + std::to_string(id), 0};
}

template <>
int DailyQuestData::Progress() const {
  return QuestManager::GetDailyQuestProgress(questType);
}
template <>
int WeeklyQuestData::Progress() const {
  return QuestManager::GetWeeklyQuestProgress(questType);
}
template <>
bool DailyQuestData::IsClaim() const {
  return QuestManager::dailyClaim(questType) == 0;
}
template <>
bool WeeklyQuestData::IsClaim() const {
  return QuestManager::weeklyClaim(questType) == 0;
}
// Neither checks that the quest is complete nor hands out its reward, and a second call would add
// the points again. The caller has to check IsComplete and IsClaim first.
template <>
void DailyQuestData::Claim() const {
  QuestManager::dailyClaim(questType) = 1;
  QuestManager::dailyMilestone += milestonePoint;
  onEventTask(ETaskName::COMPLETE_DAILY_QUEST, 1);
}
template <>
void WeeklyQuestData::Claim() const {
  QuestManager::weeklyClaim(questType) = 1;
  QuestManager::weeklyMilestone += milestonePoint;
}

template <>
bool WeeklyQuestData::canBeDone() const {
  if (IsComplete()) return true;  // before an update closed it again
  if (questType == WeeklyQuestType::PLAYBOSSMODE) return hasOpened(UnlockFeature::BossMode);
  if (questType == WeeklyQuestType::SPIN) return hasOpened(UnlockFeature::Wheel);
  // Kinds that depend on no feature pass here.
  return questType != WeeklyQuestType::PLAYSURVIVAL || hasOpened(UnlockFeature::Survival);
}
bool DataBeginnerQuest::canBeDone() const { return type != EBeginnerQuestType::WinBossMode || hasOpened(UnlockFeature::BossMode); }
bool canBeDone(ETaskName task) {
  if (task == ETaskName::WIN_BOSSMODE) return hasOpened(UnlockFeature::BossMode);
  if (task == ETaskName::WIN_PvsP) return hasOpened(UnlockFeature::Commander);
  if (task == ETaskName::SPIN) return hasOpened(UnlockFeature::Wheel);
  // A task to use a certain tank can be done only once that tank is unlocked.
  if (const Tank* tank = tankOf(task)) return tank->isUnlock();
  return task != ETaskName::WIN_SURVIVAL || hasOpened(UnlockFeature::Survival);
}

// Null for a task that isn't about one of these five tanks.
const Tank* tankOf(ETaskName task) {
  static constexpr RewardType tanks[] = {RewardType::TANK_1, RewardType::TANK_2, RewardType::TANK_3, RewardType::TANK_4,
                                         RewardType::TANK_5};
  // Counts from USE_TANK_1, so the five tasks must stay next to each other in ETaskName and in the
  // order of the array: USE_TANK_1 + 2 leads to TANK_3.
  int number = int(task) - int(ETaskName::USE_TANK_1);
  return number < 0 || number >= int(std::size(tanks)) ? nullptr : PlayerTank::GetTank(tanks[number]);
}

int AchievementData::Progress() const { return QuestManager::GetAchievementProgress(questType); }
bool AchievementData::IsClaim() const { return QuestManager::achievementClaim(questType, ID) == 0; }
// No points here: achievements have no milestone chests.
void AchievementData::Claim() const { QuestManager::achievementClaim(questType, ID) = 1; }

int DataBeginnerQuest::Progress() const { return QuestManager::GetBeginnerQuestProgress(type); }
bool DataBeginnerQuest::CanClaim() const { return QuestManager::beginnerClaim(type, m_dayIdx, m_id) == 0; }
// As with the daily quests, the caller checks first; a repeated call would add the points again.
void DataBeginnerQuest::Claim() const {
  QuestManager::beginnerClaim(type, m_dayIdx, m_id) = 1;
  QuestManager::beginnerQuestMilestones += milestonePoint;
}

static const Saved<int> beginnerDay{"day_index_beginner_quest", 0};
int QuestManager::dayIndexbeginnerQuest() {
  // The limits keep a damaged value from overflowing the subtraction in `rookieDaysLeft`.
  return ConfigStats::CheckUseFeature(EFeatureUse::Beginner) ? std::clamp(int(beginnerDay), 0, 1'000'000) : 0;
}
void QuestManager::setDayIndexbeginnerQuest(int day) {
  if (ConfigStats::CheckUseFeature(EFeatureUse::Beginner)) beginnerDay = day;
}
int QuestManager::rookieDaysLeft() {
  int days = int(tables().dataBeginnerQuest.size());
  // With seven days in the table, day 1 leaves 7, day 7 leaves 1 and day 8 leaves 0. Day 0 would
  // give 8 and is cut to 7.
  return std::clamp(days - dayIndexbeginnerQuest() + 1, 0, days);
}

// --- resets ------------------------------------------------------------------------------------------------------------------------------
void QuestManager::ResetDailyAllQuestProgress() {
  // Goes through the kinds and not through the table, so a counter is cleared even if no quest
  // uses it at present.
  for (auto& [name, value] : enumNames(typeid(DailyQuestType))) {
    progress("daily_quest_", DailyQuestType(value)) = 0;
    dailyClaim(DailyQuestType(value)) = 0;
  }
  // Chests are numbered from 1, as in the names of their claims.
  for (size_t chest = 1; chest <= tables().dailyMilestoneGift.size(); ++chest) dailyMilestoneClaim(int(chest)) = 0;
  dailyMilestone = 0;
}
void QuestManager::ResetAllWeeklyQuestProgress() {
  for (auto& [name, value] : enumNames(typeid(WeeklyQuestType))) {
    progress("weekly_quest_", WeeklyQuestType(value)) = 0;
    weeklyClaim(WeeklyQuestType(value)) = 0;
  }
  for (size_t chest = 1; chest <= tables().weeklyMilestoneGift.size(); ++chest) weeklyMilestoneClaim(int(chest)) = 0;
  weeklyMilestone = 0;
}
void QuestManager::ResetAllMonthlyGift() {
  // Days are numbered from 0, unlike the chests above.
  for (size_t day = 0; day < tables().monthlyMilestoneGift.size(); ++day) monthlyClaim(int(day)) = 0;
}

// --- what is ready -----------------------------------------------------------------------------------------------------------------------
template <class Quests>
static bool anyReady(const Quests& quests, size_t chests, int points, Saved<int> (*claim)(int)) {
  constexpr int kPointsPerChest = 25;
  // With 80 points the first three chests are reached, at 25, 50 and 75; one of them unclaimed is
  // enough. The table gives only the number of chests, so the points for each are fixed here.
  for (size_t chest = 1; chest <= chests; ++chest)
    if (points >= int(chest) * kPointsPerChest && claim(int(chest)) == 0) return true;
  // IsClaim is true while the reward is still waiting, so this finds quests that are done but not
  // yet collected.
  return std::any_of(quests.begin(), quests.end(), [](const auto& quest) { return quest.IsComplete() && quest.IsClaim(); });
}
bool QuestManager::HasDailyQuestActive() {
  return anyReady(tables().dailyQuestData, tables().dailyMilestoneGift.size(), dailyMilestone, dailyMilestoneClaim);
}
bool QuestManager::HasWeeklyQuestActive() {
  return anyReady(tables().weeklyQuestData, tables().weeklyMilestoneGift.size(), weeklyMilestone, weeklyMilestoneClaim);
}
// Like `CountTankLevels`, it replaces the counters with a fresh count, so it may be called at any
// time and as often as needed.
void QuestManager::CountTanks() {
  using A = AchievementType;
  auto count = [](auto fits) {
    const std::vector<Tank>& tanks = PlayerTank::all();
    return int(std::count_if(tanks.begin(), tanks.end(), fits));
  };
  for (auto [type, level] : {std::pair(A::UPGRADETANKLV10, 10),
                             {A::UPGRADETANKLV20, 20},
                             {A::UPGRADETANKLV30, 30},
                             {A::UPGRADETANKLV40, 40},
                             {A::UPGRADETANKLV50, 50}})
    AddAchievementProgress(type, count([level = level](const Tank& tank) { return tank.level() >= level; }), false);
  AddAchievementProgress(A::UNLOCKTANK, count([](const Tank& tank) { return tank.isUnlock(); }), false);
  int best = 0;
  // This achievement goes by the level of the most advanced tank, not by a number of tanks.
  for (const Tank& tank : PlayerTank::all()) best = std::max(best, int(tank.level()));
  AddAchievementProgress(A::UPGRADE1TANK, best, false);
}
bool QuestManager::HasAchievementActive() {
  // The tank counters may be out of date, as they change only when counted. So this question
  // writes to the saved counters before it looks at the tiers.
  CountTanks();
  for (const AchievementDataGroup& group : tables().achievementDataGroup)
    for (const AchievementData& tier : group.achievementData)
      if (tier.IsComplete() && tier.IsClaim()) return true;
  return false;
}
bool QuestManager::HasQuestActive() {
  // Stops at the first yes, so the tanks are counted only if neither a daily nor a weekly reward
  // is waiting.
  return ConfigStats::CheckUseFeature(EFeatureUse::Quest) && (HasDailyQuestActive() || HasWeeklyQuestActive() || HasAchievementActive());
}
