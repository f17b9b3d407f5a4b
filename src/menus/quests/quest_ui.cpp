// Quests of the day and of the week with their chests, and achievements.
#include "data/data_manager.h"
#include "data/formulas.h"
#include "data/name_ctrl.h"
#include "data/quests.h"
#include "data/server_clock.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/lists.h"
#include "guild/guild_manager.h"
#include "menus/quests/quest_row.h"
#include "server/time_check.h"
#include "sound/audio_manager.h"
#include "ui/text_mutil.h"
#include "ui/ui_base.h"

// Turns the quest tables into ShownQuest rows for the chosen tab and lets QuestRow draw them
// through the list's fill callback. RefreshUI rebuilds the rows, sorts them, then sets the chests
// and the marks on the tabs. The rows' callbacks keep references into the tables, while the list
// reads quests by index, so that vector has to match the count given to the list. Claims test the
// saved state again at the tap before they grant. The countdown is written anew on each frame.
class UIQuest : public UIBase {
 public:
  Ref<Tabs> tabs;
  std::vector<Ref<Object>> marks;  // on the tabs: something waits there
  Ref<RecycleList> list;
  Ref<Object> milestones, preview;
  Ref<Image> progressBar;
  Ref<Label> resetTime;

  void SetUp() override {
    UIBase::SetUp();
    tabs->changed.listen(*this, [this](int) {
      // Emptying the list first makes RefreshUI lay it out with show() instead of refill(), even
      // when the new tab has as many quests as the old one.
      list->show(0);
      RefreshUI();
    });
  }
  void Show() override {
    UIBase::Show();
    list->fill = [this](Object& row, int i) { row.get<QuestRow>()->show(quests.at(size_t(i)), *this); };
    preview->setActive(false);
    RefreshUI();
    timeCheck::CheckTimeSync();
  }
  void RefreshUI() override;
  void onFrame(float) override;

 private:
  enum { kDaily, kWeekly, kAchievements };
  void showMilestones(bool daily);
  std::vector<ShownQuest> quests;
};
COMPONENT(UIQuest, UIBase, tabs, marks, list, milestones, preview, progressBar, resetTime)

static void granted(const char* where, const Gifts& gifts, bool popup) {
  DataManager::ReceiveGift(popup, false, where, {}, gifts);
  audio().PlayReceiveRewardFx();
}
// IsClaim() is true while the reward is still to be taken, so it fills the open field. The gifts
// are worked out once here, and the claim pays the same amount as the row shows. also runs after
// the quest is marked and before the gifts are granted.
template <class Quest>
static ShownQuest shown(const Quest& quest, const char* where, std::function<void()> also) {
  Gifts gifts = formulas::goldOfLevel({{quest.rewardType, quest.amount}});
  return {quest.description, quest.Progress(), quest.require, quest.milestonePoint, gifts, quest.IsClaim(), [&quest, gifts, where, also] {
            // The row may be older than the saved state, so a second tap before a redraw must stop
            // here.
            if (!quest.IsComplete() || !quest.IsClaim()) return;
            quest.Claim();
            also();
            granted(where, gifts, false);
          }};
}
static ShownQuest shown(const AchievementData& tier) {
  return {tier.description, tier.Progress(), tier.require, 0, tier.giftData, tier.IsClaim(), [&tier] {
            if (!tier.IsComplete() || !tier.IsClaim()) return;
            tier.Claim();
            granted(NameCtrl::Achievement, tier.giftData, false);
          }};
}
// Of each achievement what was claimed, and the tier that the player is at.
static std::vector<ShownQuest> achievements() {
  std::vector<ShownQuest> all;
  QuestManager::CountTanks();
  bool hasPage = !QuestManager::fanPageUrl.get().empty();
  for (const AchievementDataGroup& group : QuestManager::tables().achievementDataGroup)
    for (const AchievementData& tier : group.achievementData) {
      if (tier.questType == AchievementType::FOLLOWFANPAGE && !hasPage && !tier.IsComplete()) break;  // nobody could do it
      all.push_back(shown(tier));
      // With tier 1 claimed and tier 2 not, the group gives tiers 1 and 2 and hides tier 3.
      if (tier.IsClaim()) break;
    }
  return all;
}

void UIQuest::RefreshUI() {
  if (!object->activeInTree()) return;
  const QuestTables& tables = QuestManager::tables();
  quests.clear();
  if (tabs->selected == kDaily)
    for (const DailyQuestData& quest : tables.dailyQuestData)
      quests.push_back(shown(quest, NameCtrl::DailyQuest, [&quest] {
        GuildManager::PostLevelPoint(quest.milestonePoint);
        QuestManager::AddAchievementProgress(AchievementType::DAILIQUEST);
      }));
  else if (tabs->selected == kWeekly)
    for (const WeeklyQuestData& quest : tables.weeklyQuestData) {
      if (quest.canBeDone()) quests.push_back(shown(quest, NameCtrl::WeeklyQuest, [] {}));
    }
  else
    quests = achievements();
  sortQuests(quests);
  constexpr float kEdge = 44, kChests = 200;
  // The chests take 200 of the top margin: 244 on the quest tabs, 44 on achievements.
  list->get<Rect>()->margin.y = kEdge + (tabs->selected == kAchievements ? 0 : kChests);
  list->count() == int(quests.size()) ? list->refill() : list->show(int(quests.size()));
  milestones->setActive(tabs->selected != kAchievements);
  if (milestones->active()) showMilestones(tabs->selected == kDaily);
  // In the order of the tabs, as marks is read by the same index; it may hold at most three.
  bool waits[] = {QuestManager::HasDailyQuestActive(), QuestManager::HasWeeklyQuestActive(), QuestManager::HasAchievementActive()};
  for (size_t i = 0; i < marks.size(); ++i) marks[i]->setActive(waits[i]);
}
void UIQuest::showMilestones(bool daily) {
  constexpr int kEach = 25, kFull = 100;
  const QuestTables& tables = QuestManager::tables();
  int points = daily ? QuestManager::dailyMilestone : QuestManager::weeklyMilestone;
  // 50 points fill half the bar, and anything above 100 leaves it full.
  progressBar->amount = std::min(1.0f, float(points) / kFull);
  const std::vector<MilestoneGift>& chests = daily ? tables.dailyMilestoneGift : tables.weeklyMilestoneGift;
  // At most four chests, which open at 25, 50, 75 and 100 points.
  for (size_t i = 0; i < chests.size() && i < 4; ++i) {
    int number = int(i) + 1;
    Gifts gifts = chests[i].rewards;
    // The last chest of the day also holds the gifts of a running event; eventCollection may be
    // unset, so it is tested before the call.
    if (daily && i + 1 == chests.size() && QuestManager::eventCollection)
      for (const GiftData& more : QuestManager::eventCollection()) gifts.push_back(more);
    auto claimed = daily ? QuestManager::dailyMilestoneClaim(number) : QuestManager::weeklyMilestoneClaim(number);
    milestones->child("Chests")->children().at(i)->get<QuestChest>()->show(
        number * kEach, points >= number * kEach, claimed == 0, gifts, *preview,
        [claimed, gifts, daily] {
          // The chest decided that it was ready when it was drawn; this stops a second payment
          // from the same drawing.
          if (claimed != 0) return;
          claimed = 1;
          granted(daily ? NameCtrl::DailyMilestone : NameCtrl::WeeklyMilestone, gifts, true);
        },
        *this);
  }
}
// To the same midnight at which they begin anew.
void UIQuest::onFrame(float) {
  // Day 0 of Unix time was a Thursday, so day 4 was the first Monday. At noon on day 6 the week is
  // 2.5 days old and 4.5 are left.
  constexpr int64_t kMonday = 4 * kDay;
  resetTime->object->setActive(tabs->selected != kAchievements);
  int64_t now = serverClock::now();
  int64_t left = tabs->selected == kDaily ? kDay - now % kDay : kWeek - (now - kMonday) % kWeek;
  // Without the server's time the countdown would rest on an unconfirmed clock, so dashes stand in
  // for it.
  UIExtention::SetText(resetTime.get(), "reset_in_x", {serverClock::online() ? timeLeftText(left) : "----"});
}
