// Today's bosses, how often each may still be fought, and what the experience from these fights has earned.
#include "base/cloud_save.h"
#include "battle/modes/boss_fights.h"
#include "battle/run/game_manager.h"
#include "data/data_manager.h"
#include "data/quests.h"
#include "data/records.h"
#include "data/server_clock.h"
#include "engine/core/json.h"
#include "engine/core/time.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/lists.h"
#include "engine/ui/skeleton_view.h"
#include "menus/social/leaderboard.h"
#include "ui/badges.h"
#include "ui/reward_list.h"
#include "ui/text_mutil.h"
#include "ui/ui_base.h"
#include "ui/ui_manager.h"

// Shows one boss at a time, the one at curBoss in today's list. That index is kept outside the
// class, where attemptsLeft and bossId read it too. LoadBossData redraws what depends on the boss;
// RefreshUI calls it and adds the level, the experience and the reward list. The ranking tab is
// left to the Leaderboard, and showTab decides when that asks the server.
class BossMapUI : public UIBase {
 public:
  Ref<SkeletonView> boss;
  Ref<Label> bossName, attempts, reset, level, exp;
  Ref<Image> expFill;
  Ref<Button> btnLeft, btnRight, btnAttack;
  Ref<RecycleList> rewardList;
  Ref<Tabs> tabs;  // rewards, ranking
  Ref<Leaderboard> board;

  static int MaxKillInDay();

  void SetUp() override;
  void Show() override;
  void RefreshUI() override;
  void onFrame(float) override;

 private:
  // Real time of the last request; negative until the first one, which showTab relies on.
  double lastTimeRefresh = -1;  // of the ranking
  void LoadBossData();
  void PlayBossMode();
  void showTab(int tab);
  void tier(Object& cell, int index);
};

COMPONENT(BossMapUI, UIBase, boss, bossName, attempts, reset, level, exp, expFill, btnLeft, btnRight, btnAttack, rewardList, tabs, board)

namespace {
// requireExp is compared with the whole experience gathered so far, not with what was earned since
// the tier before.
struct BossRewardData {
  int requireExp = 0;
  GivenGifts allGift;

  bool IsComplete() const { return DataManager::ExpBossMode >= requireExp; }
  // Ids count from 1, one more than the tier's place in the table: the first tier is saved under
  // boss_reward_data_claim_1.
  static Saved<int> open(int id) { return {"boss_reward_data_claim_" + std::to_string(id), 1}; }  // 0: claimed
};
}  // namespace
RECORD(BossRewardData, requireExp, allGift)
static const std::vector<BossRewardData>& tiers() {
  static const std::string file = "Tables/boss-tiers";
  static const auto all = readTable<std::vector<BossRewardData>>(file);
  return all;
}

// Shared by the badge and the claim button, so both follow the same rule: not yet claimed, and
// enough experience.
static bool canClaim(int id) { return BossRewardData::open(id) != 0 && tiers()[size_t(id) - 1].IsComplete(); }
static const EnterBadge bossBadge(UIName::BossMap, [] {
  for (int id = 1; id <= int(tiers().size()); ++id)
    if (canClaim(id)) return true;
  return false;
});

// Entry i belongs to tier i + 1, so the 15 entries are the ids 1 to 15.
static const CloudList claimed{"listStateClaimRewardBossMode", 14, [] { return size_t(15); },
                               [](size_t i) { return BossRewardData::open(int(i) + 1); }};

int BossMapUI::MaxKillInDay() { return 2 + DataManager::GetBonusAttackBoss(); }
// Kills are counted by the place in today's list, from 1, and not by the boss's own number. With a
// bonus of 1 there are 3 fights, and after one kill 2 are left. Neither a negative count nor too
// many kills can push the result out of range.
static int attemptsLeft() { return std::max(0, BossMapUI::MaxKillInDay() - std::max<int>(0, DataManager::KillsOfBossInDay(curBoss + 1))); }
static bool unlocked() { return hasOpened(UnlockFeature::BossMode); }
// Today's list holds numbers from 1, while bosses() is indexed from 0: number 4 gives 3. A number
// outside the table falls back to the first boss.
static int bossId() {
  int number = DataManager::listBossActive().at(size_t(curBoss));
  return number >= 1 && number <= int(bosses().size()) ? number - 1 : 0;
}

void BossMapUI::SetUp() {
  UIBase::SetUp();
  auto turn = [this](int by) {
    curBoss = std::clamp(curBoss + by, 0, int(DataManager::listBossActive().size()) - 1);
    LoadBossData();
  };
  btnLeft->click.listen(*this, [turn] { turn(-1); });
  btnRight->click.listen(*this, [turn] { turn(1); });
  btnAttack->click.listen(*this, [this] { PlayBossMode(); });
  tabs->changed.listen(*this, [this](int tab) { showTab(tab); });
}
void BossMapUI::Show() {
  UIBase::Show();
  tabs->select(0);
  rewardList->fill = [this](Object& cell, int index) { tier(cell, index); };
  rewardList->show(int(tiers().size()));
  RefreshUI();
  int next = 0;  // what can be claimed, or what comes next
  while (next + 1 < int(tiers().size()) && BossRewardData::open(next + 1) == 0) ++next;
  rewardList->jumpTo(next);
}
void BossMapUI::showTab(int tab) {
  if (tab == 0) return;
  // What is known shows at once, before any request is made.
  board->TruthRanking(EClickRankType::RANK_BOSSMODE);
  constexpr double kAgain = 300;  // while the server has none
  bool asked = lastTimeRefresh >= 0, none = rankings::known(EClickRankType::RANK_BOSSMODE).data.empty();
  // After the first request it asks again only while the ranking is empty, and then either because
  // the server didn't answer last time or because its empty answer is 300 s old.
  if (asked && (!none || (board->isHeard && realTime() - lastTimeRefresh < kAgain))) return;
  lastTimeRefresh = realTime();
  board->ask({EClickRankType::RANK_BOSSMODE});
}
void BossMapUI::RefreshUI() {
  LoadBossData();
  // The level is the first tier not yet reached. With tiers at 100 and 250 and an experience of
  // 120, that is level 2, "120/250" and a bar filled to 0.48.
  auto next = std::find_if(tiers().begin(), tiers().end(), [](const BossRewardData& tier) { return !tier.IsComplete(); });
  // With every tier reached there is no next one, so the last stays on show, with its number
  // capped and the bar full.
  if (next == tiers().end()) --next;
  UIExtention::SetText(level.get(), "Level_x", {std::to_string(next - tiers().begin() + 1)});
  std::string text = std::to_string(std::min<int>(DataManager::ExpBossMode, next->requireExp));
  text += '/';
  exp->text = text += std::to_string(next->requireExp);
  // The bar counts from zero, not from the tier before. The lower bound of 1 keeps a tier that
  // needs nothing from dividing by zero.
  expFill->amount = std::min(1.0f, float(DataManager::ExpBossMode) / float(std::max(1, next->requireExp)));
  rewardList->refill();
}

void BossMapUI::LoadBossData() {
  const BossData& data = bosses()[size_t(bossId())];
  boss->become(SkeletonData::named(data.bossSkeletonDir), data.animName);
  UIExtention::SetText(bossName.get(), data.name);
  btnLeft->object->setActive(curBoss > 0);
  btnRight->object->setActive(curBoss + 1 < int(DataManager::listBossActive().size()));
  btnAttack->interactable = unlocked() && attemptsLeft() > 0;
  UIExtention::SetText(btnAttack->getInChildren<Label>(), unlocked() ? "fight" : "campaign_level_x",
                       {std::to_string(unlockLevel(UnlockFeature::BossMode))});
  std::string left = std::to_string(attemptsLeft());
  left += '/';
  attempts->text = left += std::to_string(MaxKillInDay());
}
void BossMapUI::onFrame(float) { UIExtention::SetText(reset.get(), "Boss_reset_x", {serverClock::leftToday()}); }

void BossMapUI::PlayBossMode() {
  // Checked again at the click, because the button's state dates from the last LoadBossData.
  if (!unlocked() || attemptsLeft() <= 0) return;
  // Back to counting from 1, which is how PlayMode is given the boss here.
  int number = bossId() + 1;
  UIManager::Instance()->HideAll();
  GameManager::Instance()->PlayMode(GameMode::BOSSFIGHT, number, false);
  QuestManager::AddWeeklyQuestProgress(WeeklyQuestType::PLAYBOSSMODE);
}

// --- what the experience brings ----------------------------------------------------------------------------------------------------------
void BossMapUI::tier(Object& cell, int index) {
  const BossRewardData& data = tiers()[size_t(index)];
  int id = index + 1;
  bool claimed = BossRewardData::open(id) == 0;
  cell.child("Number")->get<Label>()->text = std::to_string(id);
  cell.child("Needs")->get<Label>()->text = std::to_string(data.requireExp);
  cell.child("Gifts")->get<RewardListUI>()->Initialized(data.allGift, false, claimed);
  Button& claim = *cell.child("Claim")->get<Button>();
  claim.object->setActive(!claimed);
  claim.interactable = data.IsComplete();
  cell.child("Done")->setActive(claimed);
  // Each refill runs this again on the same cells. Without clearing, the listeners would pile up
  // and a cell could claim a tier that it showed earlier.
  claim.click.clear();
  claim.click.listen(*this, [this, id] {
    if (!canClaim(id)) return;
    // Marked as claimed before the gift is handed out, so that canClaim already refuses another
    // click and the refill draws the row as done.
    BossRewardData::open(id) = 0;
    DataManager::ReceiveGift(true, false, "boss_reward", {}, tiers()[size_t(id) - 1].allGift);
    rewardList->refill();
  });
}
