// The one store of quests: what the player has done of each kind, and what was claimed. The battle, the garage and the screens report to
// it. Progress is held by kind, not by quest: all quests of a kind read the same counter.
#pragma once
#include <string>

#include "base/saved.h"
#include "data/gift_data.h"

// What quests count. A new kind is a word at the end of its list here; whoever sees it happen reports it: battle/run/kill_quests.cpp.
#define DAILY_QUESTS LOGIN, KILLENEMY, KILLBOSS, COMPLETE75HP, UPGRADE, WATCH3ADS
#define WEEKLY_QUESTS PASSCAMPAIN, KILLBOSS, PLAYBOSSMODE, SPIN, PLAYSURVIVAL, KILLENEMY
#define ACHIEVEMENTS                                                                                                              \
  PASSADVENTURE, PASSBOSSMODE, UPGRADETANKLV10, UNLOCKTANK, SPIN, KILLENEMY, DAILIQUEST, LOGIN, UPGRADETANKLV20, UPGRADETANKLV30, \
      UPGRADETANKLV40, UPGRADETANKLV50, UPGRADE1TANK, SPENDGOLD, BUYTANK_9, FOLLOWFANPAGE
#define BEGINNER_QUESTS                                                                                                            \
  Login, PassLevelCampain, KillEnemy, WatchAdsGem, WinBossMode, CountEvoTank, CountTankLevel5, CountTankLevel10, CountTankLevel15, \
      CountTankLevel20, CountTankLevel25, CountTankLevel30, CountOpentChest
enum class DailyQuestType { DAILY_QUESTS };
enum class WeeklyQuestType { WEEKLY_QUESTS };
enum class AchievementType { ACHIEVEMENTS };
enum class EBeginnerQuestType { BEGINNER_QUESTS };

// A quest of a day or of a week.
template <class Kind>
struct PeriodQuest {
  Kind questType{};
  int require = 1;
  std::string description;  // a text's key; the text's place takes `require`
  RewardType rewardType = RewardType::GOLD;
  int amount = 0;
  int milestonePoint = 20;

  int Progress() const;
  bool IsComplete() const { return Progress() >= require; }
  bool IsClaim() const;  // still to be claimed
  void Claim() const;
  bool canBeDone() const;  // what it asks for has opened
};
using DailyQuestData = PeriodQuest<DailyQuestType>;
using WeeklyQuestData = PeriodQuest<WeeklyQuestType>;

struct AchievementData {  // one tier
  int require = 1;
  GivenGifts giftData;
  // From its group.
  int ID = 0;  // the tier's place
  AchievementType questType{};
  std::string description;

  int Progress() const;
  bool IsComplete() const { return Progress() >= require; }
  bool IsClaim() const;  // still to be claimed
  void Claim() const;
};
struct AchievementDataGroup {
  AchievementType questType{};
  std::string description;
  std::vector<AchievementData> achievementData;  // easiest first
};
struct DataBeginnerQuest {
  EBeginnerQuestType type{};
  std::string description;
  int require = 1, milestonePoint = 10;
  GivenGifts gift;
  // From its day.
  int m_id = 0, m_dayIdx = 1;

  int Progress() const;
  bool IsComplete() const { return Progress() >= require; }
  bool CanClaim() const;
  void Claim() const;
  bool canBeDone() const;  // as above
};
struct DataGroupBeginnerQuest {
  int dayIndex = 1;
  std::vector<DataBeginnerQuest> dataQuest;
};
struct MilestoneGift {
  GivenGifts rewards;
};
struct MilestoneGift2 {
  int require = 0;
  GivenGifts rewards;
};

struct QuestTables {
  std::vector<DailyQuestData> dailyQuestData;
  std::vector<WeeklyQuestData> weeklyQuestData;
  std::vector<AchievementDataGroup> achievementDataGroup;
  std::vector<DataGroupBeginnerQuest> dataBeginnerQuest;
  std::vector<MilestoneGift> dailyMilestoneGift, weeklyMilestoneGift;  // four chests each, at 25, 50, 75 and 100 points
  std::vector<MilestoneGift> monthlyMilestoneGift;                     // 28 days
  std::vector<MilestoneGift2> beginnerQuestMilestoneGift;
};

class QuestManager {
 public:
  static const QuestTables& tables();

  // Added to what there is, or put in its place. Ignored while the feature is off.
  static void AddDailyQuestProgress(DailyQuestType type, int value = 1, bool isAdd = true);
  static void AddWeeklyQuestProgress(WeeklyQuestType type, int value = 1, bool isAdd = true);
  static void AddAchievementProgress(AchievementType type, int value = 1, bool isAdd = true);
  static void SetBeginnerQuestProgress(EBeginnerQuestType type, int value = 1, bool isAdd = true);
  static void CountTankLevels();  // for the first days' quests: how many tanks have come how far
  static int GetDailyQuestProgress(DailyQuestType type);
  static int GetWeeklyQuestProgress(WeeklyQuestType type);
  static int GetAchievementProgress(AchievementType type);
  static int GetBeginnerQuestProgress(EBeginnerQuestType type);

  // Claims: 1 once claimed.
  static Saved<int> dailyClaim(DailyQuestType type);
  static Saved<int> weeklyClaim(WeeklyQuestType type);
  static Saved<int> achievementClaim(AchievementType type, int tier);
  static Saved<int> beginnerClaim(EBeginnerQuestType type, int day, int id);
  static Saved<int> dailyMilestoneClaim(int chest) { return {"daily_milestone_claim_" + std::to_string(chest), 0}; }  // 1 to 4
  static Saved<int> weeklyMilestoneClaim(int chest) { return {"weekly_milestone_claim_" + std::to_string(chest), 0}; }
  static Saved<int> beginnerProgress(EBeginnerQuestType type);
  static Saved<int> beginnerMilestoneClaim(int i) { return {"beginner_quest_state_milestones_" + std::to_string(i), 0}; }
  static Saved<int> monthlyClaim(int day) { return {"monthly_milestone_claim_" + std::to_string(day), 0}; }  // 0 to 27
  inline static const Saved<std::string> fanPageUrl{"fanPageUrl", ""};  // to be followed; without one nobody is asked to
  inline static const Saved<int> dailyMilestone{"daily_milestone", 0}, weeklyMilestone{"weekly_milestone", 0},
      beginnerQuestMilestones{"beginner_quest_milestones", 0};

  // The day of the first seven that the player is in; 0 before the first one, and while these quests are switched off.
  static int dayIndexbeginnerQuest();
  static void setDayIndexbeginnerQuest(int day);  // ignored while they are off
  static int rookieDaysLeft();                    // today included

  static void ResetDailyAllQuestProgress();
  static void ResetAllWeeklyQuestProgress();
  static void ResetAllMonthlyGift();

  static void CountTanks();  // for the achievements that go by how far the tanks are

  // What the last daily chest holds beside its own rewards. Set by the timed events.
  inline static std::function<Gifts()> eventCollection;

  static bool HasDailyQuestActive();  // something is ready to be claimed
  static bool HasWeeklyQuestActive();
  static bool HasAchievementActive();
  static bool HasQuestActive();
};
