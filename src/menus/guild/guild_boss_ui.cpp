// The guild's bosses of the day, the ranking of the guilds by damage, and how a fight ended.
#include "base/numbers.h"
#include "battle/hud/trial_ends.h"
#include "battle/level/level_manager.h"
#include "battle/run/game_manager.h"
#include "data/event_tasks.h"
#include "data/records.h"
#include "data/server_clock.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/lists.h"
#include "engine/ui/skeleton_view.h"
#include "events/event_manager.h"
#include "events/rank_rewards.h"
#include "home/new_day.h"
#include "menus/guild/guild_card.h"
#include "menus/guild/member_row.h"
#include "sound/audio_manager.h"
#include "ui/bars.h"
#include "ui/loading_panel.h"
#include "ui/medal.h"
#include "ui/reward_list.h"
#include "ui/text_mutil.h"
#include "ui/toast.h"
#include "ui/ui_manager.h"

// Can be null while there is no such event. It is looked up on each use because event data may be
// loaded again in between.
static const EventData* guildEvent() { return EventManager::GetEventData(EEventName::EVENT_GUILD); }

// Pages through today's bosses and starts the fight against the one shown. curBossIdx is a place
// in today's list, not the number of a boss.
class UIGuildBoss : public GuildPanel {
 public:
  Ref<Button> btnNext, btnBack, btnAttack, btnRanking, btnReward;
  Ref<Label> bossName, eventTime, txtTimeResetAttackBoss, txtCountAttack, txtTotalDameYou, txtTotalDameGuild;
  Ref<Object> arena, ojLockEvent;
  Ref<SkeletonView> skeletonGraphic;
  Ref<RecycleList> dailyReward;

  void onStart() override;
  void Show() override;
  void RefreshUI() override;
  void onFrame(float) override;

 private:
  void onClickAttack();
  int curBossIdx = 0;
};
COMPONENT(UIGuildBoss, GuildPanel, btnNext, btnBack, btnAttack, btnRanking, btnReward, bossName, eventTime, txtTimeResetAttackBoss,
          txtCountAttack, txtTotalDameYou, txtTotalDameGuild, arena, ojLockEvent, skeletonGraphic, dailyReward)

void UIGuildBoss::onStart() {
  // May step past either end; RefreshUI brings the index back into range.
  auto turn = [this](int by) {
    curBossIdx += by;
    RefreshUI();
  };
  btnNext->click.listen(*this, [turn] { turn(1); });
  btnBack->click.listen(*this, [turn] { turn(-1); });
  btnAttack->click.listen(*this, [this] { onClickAttack(); });
  btnRanking->click.listen(*this, [] { UIGuild::open("Ranking"); });
  btnReward->click.listen(*this, [] { UIGuild::open("Rewards"); });
}
void UIGuildBoss::Show() {
  curBossIdx = 0;
  RefreshUI();
  // What is known already is drawn at once; the refresh follows when the event data has come.
  getEventData(UIGuild::refresh);
}
void UIGuildBoss::RefreshUI() {
  std::vector<int> today = GuildManager::GetListBossInday();
  arena->setActive(!today.empty());
  ojLockEvent->setActive(today.empty());
  UIExtention::SetText(ojLockEvent->get<Label>(), whyNoEvent());
  if (today.empty()) {
    constexpr float kAgain = 30;
    // Without bosses the event data is asked for again after 30 seconds. The answer leads back
    // here, so it goes on until there are some, and the test for a pending call keeps several
    // refreshes from starting several timers.
    if (!pending("Again")) later("Again", kAgain, [] { getEventData(UIGuild::refresh); });
    return;
  }
  // Must come after the test for an empty list, since clamp needs an upper bound that isn't below
  // 0. The entries of today are themselves indexes into bosses().
  curBossIdx = std::clamp(curBossIdx, 0, int(today.size()) - 1);
  const BossData& boss = bosses().at(size_t(today[size_t(curBossIdx)]));
  skeletonGraphic->become(SkeletonData::named(boss.bossSkeletonDir), boss.animName);
  UIExtention::SetText(bossName.get(), boss.name);
  btnBack->object->setActive(curBossIdx > 0);
  btnNext->object->setActive(curBossIdx + 1 < int(today.size()));
  int turns = std::max(0, int(GuildManager::turnsLeft()));
  btnAttack->interactable = turns > 0;
  txtCountAttack->text = std::to_string(turns) + "/" + std::to_string(ConfigStats::cfMaxTurnAttackBossGuildInDay);
  UIExtention::SetText(txtTotalDameYou.get(), "total_dame_you_deal_x", {shortNumber(GuildManager::DameAttackGuildBoss)});
  UIExtention::SetText(txtTotalDameGuild.get(), "total_dame_guild_deal_x", {shortNumber(GuildManager::myGuildData().dameAttackBoss)});

  const std::vector<EventGiftBase>& tiers = guildEvent()->EventGuildBoss->dailyGift;
  // Cells can be filled after the event data has changed, so the event and the index are checked
  // again here.
  dailyReward->fill = [](Object& cell, int i) {
    const EventData* event = guildEvent();
    if (!event || !event->EventGuildBoss || i >= int(event->EventGuildBoss->dailyGift.size())) return;
    const std::vector<EventGiftBase>& all = event->EventGuildBoss->dailyGift;
    // The last tier has no upper end, so it names the requirement of the tier before it. With 100,
    // 500 and 900 the cells say 100, 500 and above 500. A single tier falls back to its own
    // number.
    bool last = i + 1 == int(all.size());
    UIExtention::SetText(cell.child("Damage")->get<Label>(), last ? "damage_above_x" : "total_dame_boss_x",
                         {shortNumber(all[size_t(last ? std::max(0, i - 1) : i)].require)});
    cell.child("Gifts")->get<RewardListUI>()->Initialized(giftsOf(all[size_t(i)].gifts), false);
  };
  // The tiers are the same for each boss, so turning the page leaves the list where it is.
  if (dailyReward->count() != int(tiers.size())) dailyReward->show(int(tiers.size()));
}
void UIGuildBoss::onFrame(float) {
  const EventData* event = guildEvent();
  if (!event) return;
  eventTime->text = event->timeText();
  UIExtention::SetText(txtTimeResetAttackBoss.get(), "Boss_reset_x", {serverClock::leftToday()});
}
void UIGuildBoss::onClickAttack() {
  const EventData* event = guildEvent();
  std::vector<int> today = GuildManager::GetListBossInday();
  // The button may have been drawn before the day or the turns changed. In that case the panel is
  // redrawn instead of starting a fight.
  if (!event || today.empty() || GuildManager::turnsLeft() <= 0) return RefreshUI();
  if (event->status == EEventStatus::CLOSE_EVENT) return UIManager::Instance()->uiToast->GetNoti("event_has_end");
  if (event->status == EEventStatus::PREVIEW_EVENT) return UIManager::Instance()->uiToast->GetNoti("event_hasnt_start");
  if (!event->isRunning()) return;
  GuildManager::beginFight();
  // The list was fetched anew and may be shorter than the one drawn, hence the clamp. PlayMode
  // gets the boss counted from 1: index 4 is passed as 5.
  int boss = today[size_t(std::clamp(curBossIdx, 0, int(today.size()) - 1))];
  UIManager::Instance()->HideAll();
  GameManager::Instance()->PlayMode(GameMode::BOSSGUILD, boss + 1, false);
}

// --- the ranking -------------------------------------------------------------------------------------------------------------------------
class UIGuildRankDameBoss : public GuildPanel {
 public:
  Ref<RecycleList> list;
  Ref<Object> none;
  void Show() override;
  void RefreshUI() override;

 private:
  void jumpToOwn();
};
COMPONENT(UIGuildRankDameBoss, GuildPanel, list, none)

static int ownPlace() {  // from 0 on; -1: none
  // Searches the whole ranking by id. A player without a guild, or with one that isn't ranked,
  // gets -1, so callers must test for that before using it as a row.
  const std::vector<GuildData>& all = GuildManager::rankByDameAttackBoss();
  auto own = std::ranges::find(all, GuildManager::GuildId.get(), &GuildData::id);
  return own == all.end() ? -1 : int(own - all.begin());
}
void UIGuildRankDameBoss::Show() {
  // Only a first visit, with no ranking at hand, is covered by the loading panel. Later the known
  // ranking is shown while the new one is on its way.
  bool first = GuildManager::rankByDameAttackBoss().empty();
  if (first) UIManager::Instance()->ShowUI<LoadingPanel>(UIName::LOADING, kKeepTopBar, 2)->Init();
  RefreshUI();
  jumpToOwn();
  // Hidden until the answer is there, so that an empty list isn't taken for an empty ranking while
  // it loads.
  none->setActive(false);
  // The place is noted in the capture, before the new ranking arrives, so that the callback can
  // tell whether it moved.
  GuildManager::requestRank([self = Ref<UIGuildRankDameBoss>(this), first, before = ownPlace()] {
    // Comes before the test of self: if the panel was closed in the meantime, the loading panel
    // must still go away.
    if (first) UIManager::Instance()->HideUI(UIName::LOADING);
    UIGuild::refresh();
    if (!self || !self->object->activeInTree()) return;
    self->none->setActive(GuildManager::rankByDameAttackBoss().empty());
    if (ownPlace() != before) self->jumpToOwn();  // else he may look at others by now
  });
}
void UIGuildRankDameBoss::jumpToOwn() {
  constexpr int kAhead = 2;  // are seen, of those just before it
  // Place 10 puts row 8 at the jump, so two rivals stay in view; for places 0 and 1 it stops at
  // row 0.
  if (int own = ownPlace(); own >= 0) list->jumpTo(std::max(0, own - kAhead));
}
void UIGuildRankDameBoss::RefreshUI() {
  list->fill = [](Object& row, int i) {
    const std::vector<GuildData>& all = GuildManager::rankByDameAttackBoss();
    if (i >= int(all.size())) return;
    const GuildData& guild = all[size_t(i)];
    showRow(row, guild);
    // Where showMedal shows a medal, the number is left out. Places count from 1, rows from 0.
    row.child("Place")->get<Label>()->text = showMedal(row, i + 1) ? "" : std::to_string(i + 1);
    row.child("Mine")->setActive(guild.id == GuildManager::GuildId.get());
    row.child("Damage")->get<Label>()->text = shortNumber(guild.dameAttackBoss);
    showJoin(*row.child("Join")->get<Button>(), guild);
    // These two are switched off for a player without a guild, whose row needs the space for the
    // join button.
    for (const char* covered : {"Power", "Activity"}) row.child(covered)->setActive(GuildManager::InGuild());
  };
  showAgain(*list, int(GuildManager::rankByDameAttackBoss().size()));
}

// Shows the player's guild next to the gifts for the places of the ranking. It is drawn once in
// Show and has no refresh of its own.
class UIRewardRankingGuild : public GuildPanel {
 public:
  Ref<RewardScrollViewCM> rewardScrollView;
  Ref<Object> emblem;
  Ref<Label> txtName, whose;
  void Show() override;
};
COMPONENT(UIRewardRankingGuild, GuildPanel, rewardScrollView, emblem, txtName, whose)

void UIRewardRankingGuild::Show() {
  const EventData* event = guildEvent();
  showEmblem(*emblem, GuildManager::myGuildData());
  txtName->text = GuildManager::myGuildData().name;
  int badges = EventManager::GetAllEventCollection(RewardType::EVENT_COLLECTION_GUILD);
  // With at least one badge the text speaks of a sure reward, otherwise of a possible one.
  UIExtention::SetText(whose.get(), badges > 0 ? "guild_week_sure" : "guild_week_reward", {std::to_string(badges)});
  // Without an event an empty list is passed, so that no gifts of an earlier one stay on show.
  rewardScrollView->Initialized(event ? event->EventRankGifts : std::vector<EventRankGift>());
}

// --- the end of a fight ------------------------------------------------------------------------------------------------------------------
class UIEndGuildBoss : public UIBase {
 public:
  Ref<Button> next, home, upgrade;
  Ref<Label> totalDameText, timeText;
  Ref<RewardListUI> rewardList;

  void SetUp() override;
  void Show() override;
  void Hide(bool hasShowOutAnim = false) override;
  void Back() override { next->press(); }
};
COMPONENT(UIEndGuildBoss, UIBase, next, home, upgrade, totalDameText, timeText, rewardList)

void UIEndGuildBoss::SetUp() {
  UIBase::SetUp();
  next->click.listen(*this, [this] {
    // The order matters: the battle gives way to the menu, the guild screen opens in it, and then
    // showBoss turns that screen to the bosses.
    GameManager::Instance()->BackMenu(true);
    UIManager::Instance()->Open(UIName::GUILD, 0, 1);
    UIGuild::showBoss();
    Hide();
  });
  home->click.listen(*this, [this] {
    GameManager::Instance()->BackMenu(true);
    Hide();
  });
  upgrade->click.listen(*this, [this] { clickUpgrade(*this); });
}
void UIEndGuildBoss::Show() {
  constexpr float kFight = 90;
  UIBase::Show();
  TopUI::showPlusButtons(false);  // there is no way back here from the shop
  const LevelManager& levels = *LevelManager::Instance();
  // timePlayBoss is the time left of 90 seconds. With 25 left the fight lasted 65, shown as 01:05.
  // The floor of 0 covers a clock that stands above 90.
  int damage = levels.damageBossMode, lasted = std::max(0, int(kFight - levels.timePlayBoss));
  newDay::begin();  // midnight may have passed: the damage counts for today, as on the server
  onEventTask(ETaskName::CHALLENGE_BOSS_GUILD, 1);
  // The gifts are worked out from this fight's damage before that damage is posted; keep the two
  // in this order.
  Gifts gifts = GuildManager::GetDailyGiftAttackBoss(damage);
  GuildManager::PostDameAttackGuildBossInDay(damage);
  // A fight that earns nothing hides the list, and ReceiveGift below is skipped as well.
  rewardList->object->setActive(!gifts.empty());
  rewardList->Initialized(gifts, true);
  if (!gifts.empty()) DataManager::ReceiveGift(false, false, "win_boss", {}, gifts);
  later("Jingle", 0.4f, [] { audio().PlayEndUI(true); });
  char time[16];
  std::snprintf(time, sizeof time, "%02d:%02d", lasted / 60, lasted % 60);
  timeText->text = time;
  totalDameText->text = shortNumber(damage);
}
// Takes back what Show and the fight left behind: sounds, battle music and the hidden plus
// buttons. A way out that skips this would leave the menu without those buttons.
void UIEndGuildBoss::Hide(bool hasShowOutAnim) {
  audio().StopSoundFx();
  audio().PlayGameplayBg(0);
  TopUI::showPlusButtons(true);
  UIBase::Hide(hasShowOutAnim);
}
