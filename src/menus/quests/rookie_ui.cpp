// The first seven days: each opens quests of its own, and their points open rewards for the week.
#include "data/data_manager.h"
#include "data/name_ctrl.h"
#include "data/quests.h"
#include "data/server_clock.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/lists.h"
#include "menus/quests/quest_row.h"
#include "server/mg_time.h"
#include "sound/audio_manager.h"
#include "ui/badges.h"
#include "ui/loading_panel.h"
#include "ui/text_mutil.h"
#include "ui/ui_manager.h"

// Shows the quests of one chosen day, the row of days and the prizes for points earned over the
// week. Days are counted from zero in the tables and in dayIdx, while dayIndexbeginnerQuest()
// counts from one, so a day is open when its index is below that number. RefreshUI redraws the
// days, the prizes and the chosen day's quests together. The badge on the home button uses the
// same tests as the screen, so both agree on what waits.
static const std::vector<DataGroupBeginnerQuest>& days() { return QuestManager::tables().dataBeginnerQuest; }
static const std::vector<MilestoneGift2>& prizes() { return QuestManager::tables().beginnerQuestMilestoneGift; }
static bool HasNoti(size_t day) {
  const auto& quests = days().at(day).dataQuest;
  // On the third day the indices 0, 1 and 2 pass; a later day gives no sign even if its quests are
  // already complete.
  return int(day) < QuestManager::dayIndexbeginnerQuest() &&
         std::any_of(quests.begin(), quests.end(), [](auto& quest) { return quest.IsComplete() && quest.CanClaim(); });
}
// A saved claim of 0 means not taken yet. Both the badge and the tap on a chest ask this.
static bool canOpen(size_t prize) {
  return QuestManager::beginnerQuestMilestones >= prizes().at(prize).require && QuestManager::beginnerMilestoneClaim(int(prize)) == 0;
}
static const EnterBadge rookieQuestBadge(UIName::ROOKIE_QUEST, [] {
  for (size_t i = 0; i < days().size(); ++i)
    if (HasNoti(i)) return true;
  for (size_t i = 0; i < prizes().size(); ++i)
    if (canOpen(i)) return true;
  return false;
});

class UIBeginnerQuest : public UIBase {
 public:
  Ref<CopyList> holdDayBtn, holdMilestoneBtn;
  Ref<RecycleList> scrollBeginnerQuest;
  Ref<Image> imgMilstoneProgress;
  Ref<Label> txtMilestone, txtTimeReset;
  Ref<Object> preview;

  void Show() override {
    UIBase::Show();
    scrollBeginnerQuest->fill = [this](Object& row, int i) { row.get<QuestRow>()->show(quests.at(size_t(i)), *this); };
    preview->setActive(false);
    // Shows what is known at once; if the clock isn't online yet, the same call runs again after
    // the answer, as the day may turn out to be another.
    showToday();
    if (MGTime* clock = MGTime::Instance(); clock && !clock->statusOnline) {
      UIManager::Instance()->ShowUI<LoadingPanel>(UIName::LOADING, kKeepTopBar, 2)->Init();
      clock->RequestTimeOnline([self = Ref<UIBeginnerQuest>(this)] {
        // The loading panel goes first, whether or not the time came, or it would stay over the
        // screen after a failure.
        UIManager::Instance()->HideUI(UIName::LOADING);
        if (!serverClock::online()) UIManager::Instance()->ShowToast("no_connect");
        // The screen may be gone by the time the answer comes.
        if (self) self->showToday();
      });
    }
  }
  void RefreshUI() override;

 private:
  void showToday() {
    // Keeps dayIdx inside the table: with seven days, day 0 gives index 0 and day 9 gives index 6.
    // The table needs at least one day.
    dayIdx = std::clamp(QuestManager::dayIndexbeginnerQuest(), 1, int(days().size())) - 1;
    RefreshUI();
  }
  void showDay(int day);
  static float fill(int points);
  int dayIdx = 0;
  std::vector<ShownQuest> quests;
};
COMPONENT(UIBeginnerQuest, UIBase, holdDayBtn, holdMilestoneBtn, scrollBeginnerQuest, imgMilstoneProgress, txtMilestone, txtTimeReset,
          preview)

void UIBeginnerQuest::RefreshUI() {
  if (!object->activeInTree()) return;
  int today = QuestManager::dayIndexbeginnerQuest(), points = QuestManager::beginnerQuestMilestones;
  holdDayBtn->show(int(days().size()), [&](Object& cell, int day) {
    bool open = day < today;
    UIExtention::SetText(cell.child("Text")->get<Label>(), "Day_x", {std::to_string(day + 1)});
    cell.child("Lock")->setActive(!open);
    cell.child("Badge")->setActive(HasNoti(size_t(day)));
    cell.child("Chosen")->setActive(day == dayIdx);
    Button& button = *cell.get<Button>();
    button.interactable = open;
    button.click.clear();
    button.click.listen(*this, [this, day] {
      dayIdx = day;
      // Empties the list so that the new day is laid out afresh, even with the same number of
      // quests.
      scrollBeginnerQuest->show(0);
      RefreshUI();
    });
  });
  holdMilestoneBtn->show(int(prizes().size()), [&](Object& chest, int i) {
    const MilestoneGift2& prize = prizes()[size_t(i)];
    Saved<int> claimed = QuestManager::beginnerMilestoneClaim(i);
    chest.get<QuestChest>()->show(
        prize.require, points >= prize.require, claimed == 0, prize.rewards, *preview,
        [i, claimed, &prize] {
          // Tested again at the tap, since the chest keeps the state it was drawn with.
          if (!canOpen(size_t(i))) return;
          claimed = 1;
          DataManager::ReceiveGift(true, false, NameCtrl::BeginnerQuestMilestone, {}, prize.rewards);
          audio().PlayReceiveRewardFx();
        },
        *this);
  });
  showDay(dayIdx);
  imgMilstoneProgress->amount = fill(points);
  txtMilestone->text = std::to_string(points);
  int left = QuestManager::rookieDaysLeft();
  UIExtention::SetText(txtTimeReset.get(), left > 0 ? "time_rm_x_day" : "tasks_over", {std::to_string(left)});
}
void UIBeginnerQuest::showDay(int day) {
  quests.clear();
  // A day that isn't open yet leaves the list empty.
  if (day < QuestManager::dayIndexbeginnerQuest())
    for (const DataBeginnerQuest& quest : days()[size_t(day)].dataQuest) {
      if (!quest.canBeDone()) continue;
      // CanClaim() stands for open: it turns false once the reward is taken, and the row then
      // counts as done.
      quests.push_back({quest.description, quest.Progress(), quest.require, quest.milestonePoint, quest.gift, quest.CanClaim(), [&quest] {
                          if (!quest.IsComplete() || !quest.CanClaim()) return;
                          quest.Claim();
                          DataManager::ReceiveGift(false, false, "beginner_quest", {}, quest.gift);
                          audio().PlayReceiveRewardFx();
                        }});
      // With no days left an unfinished quest loses its claim button, but a finished one can still
      // be claimed.
      quests.back().over = QuestManager::rookieDaysLeft() == 0;
    }
  sortQuests(quests);
  int count = int(quests.size());
  scrollBeginnerQuest->count() == count ? scrollBeginnerQuest->refill() : scrollBeginnerQuest->show(count);
}
// Each reward has the same share of the bar, however far apart they are.
float UIBeginnerQuest::fill(int points) {
  int before = 0;
  for (size_t i = 0; i < prizes().size(); ++i) {
    int next = prizes()[i].require;
    // With prizes at 20, 50 and 100, 35 points are halfway through the second part: (1 + 15 / 30)
    // / 3 = 0.5.
    if (points < next) return (float(i) + float(points - before) / float(next - before)) / float(prizes().size());
    before = next;
  }
  // Past the last prize the bar stays full.
  return 1;
}
