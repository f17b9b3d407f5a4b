/*
 * Drives quests only through the static functions of QuestManager: progress is added by kind, a
 * quest in the tables turns that into a claimable state, and claims raise the milestone points
 * that open chests. The fixture adds a ConfigStats after the base setup, and one test adds more of
 * them to see how a setting switches quests on and off. The last test loads a cloud record that
 * holds progress and claims as bare lists.
 */
#include "data/quests.h"

#include "base/cloud_save.h"
#include "engine/core/json.h"
#include "player_fixture.h"

using Q = QuestManager;
class Quests : public PlayerTest {
 protected:
  void SetUp() override {
    PlayerTest::SetUp();
    make("Config").add<ConfigStats>();
  }
};

TEST_F(Quests, ProgressIsCountedByKind) {
  Q::AddDailyQuestProgress(DailyQuestType::KILLENEMY, 40);
  Q::AddDailyQuestProgress(DailyQuestType::KILLENEMY);
  EXPECT_EQ(Q::GetDailyQuestProgress(DailyQuestType::KILLENEMY), 41) << "it goes on past what a quest needs";
  // The final false makes the call set the count instead of adding to it, so 5 followed by 3 reads
  // 3 and not 8.
  Q::AddAchievementProgress(AchievementType::UNLOCKTANK, 5, false);
  Q::AddAchievementProgress(AchievementType::UNLOCKTANK, 3, false);
  EXPECT_EQ(Q::GetAchievementProgress(AchievementType::UNLOCKTANK), 3);
  Q::AddAchievementProgress(AchievementType::SPENDGOLD, INT32_MAX);
  // Adding stops at the top of the range: 100 more on INT32_MAX must not wrap to a negative count.
  Q::AddAchievementProgress(AchievementType::SPENDGOLD, 100);
  EXPECT_EQ(Q::GetAchievementProgress(AchievementType::SPENDGOLD), INT32_MAX);
  EXPECT_EQ(Q::beginnerClaim(EBeginnerQuestType::KillEnemy, 3, 1).key, "beginner_quest_state_3KillEnemy1");
}

TEST_F(Quests, ClaimsFillChestsAndADayEmptiesThem) {
  const QuestTables& tables = Q::tables();
  EXPECT_FALSE(Q::HasQuestActive());
  int points = 0;
  for (const DailyQuestData& quest : tables.dailyQuestData) {
    // Exactly the required amount is enough to complete a quest.
    Q::AddDailyQuestProgress(quest.questType, quest.require);
    EXPECT_TRUE(quest.IsComplete() && quest.IsClaim());
    EXPECT_TRUE(Q::HasDailyQuestActive());
    quest.Claim();
    EXPECT_FALSE(quest.IsClaim());
    points += quest.milestonePoint;
  }
  EXPECT_EQ(Q::dailyMilestone, points);
  // With every quest claimed, only the chests can keep the daily part active, so it must stay so
  // until the fourth is marked.
  for (int chest = 1; chest <= 4; ++chest) {
    EXPECT_TRUE(Q::HasDailyQuestActive()) << "chest " << chest;
    Q::dailyMilestoneClaim(chest) = 1;
  }
  EXPECT_FALSE(Q::HasDailyQuestActive());

  Q::ResetDailyAllQuestProgress();
  EXPECT_EQ(Q::dailyMilestone, 0);
  EXPECT_EQ(Q::GetDailyQuestProgress(DailyQuestType::UPGRADE), 0);
  EXPECT_EQ(Q::dailyMilestoneClaim(4), 0);
  // The first daily quest is claimable again right after the reset, without progress added here.
  EXPECT_TRUE(tables.dailyQuestData[0].IsClaim());

  // Progress that reaches the second tier also covers the first, whose requirement is lower, so
  // each has to be claimed before nothing is active.
  const AchievementData& tier = tables.achievementDataGroup[0].achievementData[1];
  Q::AddAchievementProgress(tier.questType, tier.require);
  EXPECT_TRUE(Q::HasAchievementActive());
  tier.Claim();
  EXPECT_TRUE(Q::HasAchievementActive()) << "the first tier is still there";
  tables.achievementDataGroup[0].achievementData[0].Claim();
  EXPECT_FALSE(Q::HasAchievementActive());

  const DataBeginnerQuest& rookie = tables.dataBeginnerQuest[2].dataQuest[1];
  rookie.Claim();
  EXPECT_FALSE(rookie.CanClaim());
  EXPECT_EQ(Q::beginnerQuestMilestones, rookie.milestonePoint);
}

TEST_F(Quests, SwitchedOff) {
  struct {
    const char* setting;
    bool quests, rookie;
  } cases[] = {{"Quest_0,Beginner_0,", true, true},
               {"Quest_9,Beginner_8", false, true},
               {"Beginner_0", false, true},
               {"Quest_x,Beginner_0", false, false},
               {"", false, false}};
  for (auto& [setting, quests, rookie] : cases) {
    settings().close();
    // The text is written before the new ConfigStats is added, so that the component starts from
    // this case's setting.
    saved::write("cf_use_quest", std::string(setting));
    make("Config").add<ConfigStats>();
    Q::AddWeeklyQuestProgress(WeeklyQuestType::SPIN, 100);
    Q::SetBeginnerQuestProgress(EBeginnerQuestType::Login);
    Q::setDayIndexbeginnerQuest(2);
    EXPECT_EQ(Q::GetWeeklyQuestProgress(WeeklyQuestType::SPIN) > 0, quests) << setting;
    EXPECT_EQ(Q::HasQuestActive(), quests) << setting;
    EXPECT_EQ(Q::GetBeginnerQuestProgress(EBeginnerQuestType::Login) > 0, rookie) << setting;
    EXPECT_EQ(Q::dayIndexbeginnerQuest(), rookie ? 2 : 0) << setting;
  }
}

TEST_F(Quests, OfAnOlderRecordAreKnownByTheirPlace) {
  // The position alone tells the kind: index 0 is PASSADVENTURE, 8 is SPIN, 9 is KILLENEMY and 11
  // is LOGIN. Reordering would give players each other's counts between kinds.
  std::vector<int> made{40, 0, 0, 0, 0, 0, 0, 0, 8, 777, 6, 5, 4, 1};
  std::vector<std::string> claimed(made.size(), "0,0,0,0");
  // Each text holds one flag per tier, so this marks the first tier of KILLENEMY as claimed.
  claimed[9] = "1,0,0,0";
  cloudSave::apply(Json{{"listProgressAchievement", made}, {"listStateClaimAchievement", claimed}});
  using A = AchievementType;
  for (auto [kind, count] : {std::pair(A::PASSADVENTURE, 40), {A::SPIN, 8}, {A::KILLENEMY, 777}, {A::LOGIN, 5}, {A::PASSBOSSMODE, 0}})
    EXPECT_EQ(Q::GetAchievementProgress(kind), count) << nameOf(kind);
  EXPECT_EQ(Q::achievementClaim(A::KILLENEMY, 0), 1);
}
