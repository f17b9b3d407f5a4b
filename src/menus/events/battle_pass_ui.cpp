// The tank pass as a road: a column for each level, its free reward above, its premium one below. The last level is always in sight.
#include "data/data_manager.h"
#include "data/name_ctrl.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/lists.h"
#include "engine/ui/skeleton_view.h"
#include "events/event_manager.h"
#include "events/pass_progress.h"
#include "menus/events/go_to_play.h"
#include "menus/events/pass_popups.h"
#include "server/mg_time.h"
#include "sound/audio_manager.h"
#include "ui/badges.h"
#include "ui/reward_list.h"
#include "ui/text_mutil.h"
#include "ui/ui_base.h"

// Without a pass the first test ends the condition, so the two others never get a null event.
static const EnterBadge battlePassBadge(UIName::BATTLEPASS, [] {
  const EventData* pass = tankPass::event();
  return pass && (tankPass::HasGiftCanClaim(*pass) || tankPass::HasTaskCanClaim(*pass));
});

// One reward of a level. Of ready, lock and done exactly one is on after gift() has filled the
// cell: not open is lock, open and claimed is done, open and unclaimed is ready.
class PassGift : public Component {
 public:
  Part<RewardListUI> gifts;
  Part<Object> ready, lock, done;
};
COMPONENT(PassGift, Component, gifts, ready, lock, done)

class PassLevel : public Component {
 public:
  Part<Image> mark;
  Part<Label> number;
  Part<PassGift> free, premium;
};
COMPONENT(PassLevel, Component, mark, number, free, premium)

class UIBattlePass : public UIBase {
 public:
  Ref<Object> content, sceneNotEvent, lockPremium, taskMark;
  // Both stand outside the recycled list and are filled by the same level() as its columns.
  Ref<PassLevel> holdLastGift, milestoneLevel;
  Ref<RecycleList> holdGift;
  Ref<Label> eventName, eventTime, txtDesEvent;
  Ref<Image> picture;
  Ref<PassProgress> progress;
  Ref<SkeletonView> previewGraphic;
  Ref<Button> opentEventQuestBtn, btnPurchaseLevel, btnUnlockPremiumPass, btnClaimAll, btnPlayAdventure;
  Ref<UIPopupTaskBattlePass> uiQuest;
  Ref<UIPopupTankPassVip> uiPopupUnlockVip;
  Ref<PopupPurchaseLevel> uiPurchaseLevel;

  void SetUp() override;
  void Show() override;
  void RefreshUI() override;
  void Back() override;
  void onFrame(float) override;

 private:
  void level(PassLevel& column, int index);
  void gift(PassGift& cell, const EventData& pass, const EventGiftBase& data);
  void showMilestone();
  void ClaimAll();
  // Back() closes the first open one in this order.
  std::vector<Object*> popups() const { return {uiQuest->object, uiPopupUnlockVip->object, uiPurchaseLevel->object}; }
  // The milestone is the index of the level drawn in milestoneLevel; -1 makes showMilestone() draw
  // it anew. A shown of 0 makes the next refresh jump to the player's level.
  int milestone = -1, shown = 0;  // the pass in sight
};
COMPONENT(UIBattlePass, UIBase, content, sceneNotEvent, lockPremium, holdLastGift, milestoneLevel, taskMark, holdGift, eventName, eventTime,
          txtDesEvent, picture, progress, previewGraphic, opentEventQuestBtn, btnPurchaseLevel, btnUnlockPremiumPass, btnClaimAll,
          btnPlayAdventure, uiQuest, uiPopupUnlockVip, uiPurchaseLevel)

void UIBattlePass::SetUp() {
  UIBase::SetUp();
  opentEventQuestBtn->click.listen(*this, [this] { uiQuest->Show(); });
  btnPurchaseLevel->click.listen(*this, [this] { uiPurchaseLevel->Show(); });
  btnUnlockPremiumPass->click.listen(*this, [this] { uiPopupUnlockVip->Show(); });
  btnClaimAll->click.listen(*this, [this] { ClaimAll(); });
  btnPlayAdventure->click.listen(*this, [] { GoToPlay(ETaskName::COMPLETE_ADVENTURE); });
  // Whatever a popup reports as changed redraws the whole screen, as it can alter the level, the
  // lock and the buttons alike.
  for (Event<>* changed : {&uiQuest->changed, &uiPopupUnlockVip->changed, &uiPurchaseLevel->changed})
    changed->listen(*this, [this] { RefreshUI(); });
}
void UIBattlePass::Show() {
  UIBase::Show();
  for (Object* popup : popups()) popup->setActive(false);
  // The list needs its fill before RefreshUI() gives it a count.
  holdGift->fill = [this](Object& column, int i) { level(*column.get<PassLevel>(), i); };
  shown = 0;
  RefreshUI();
  // The pass depends on the time, so an offline clock asks again. The answer may come after the
  // screen is gone, hence the Ref that is tested first.
  if (MGTime* clock = MGTime::Instance(); clock && !clock->statusOnline)
    clock->RequestTimeOnline([self = Ref<UIBattlePass>(this)] {
      if (self) self->RefreshUI();
    });
}
void UIBattlePass::Back() {
  // One step back closes one popup; the screen itself goes only when none is open.
  for (Object* popup : popups())
    if (popup->active()) return popup->setActive(false);
  UIBase::Back();
}

void UIBattlePass::RefreshUI() {
  // The popups and the clock can call this while the screen is hidden; Show() refreshes it anyway.
  if (!object->activeInTree()) return;
  const EventData* pass = tankPass::event();
  content->setActive(pass);
  sceneNotEvent->setActive(!pass);
  if (!pass) {
    for (Object* popup : popups()) popup->setActive(false);
    return;
  }
  bool premium = pass->IsUnclockVip(), waits = tankPass::HasGiftCanClaim(*pass);
  eventName->text = pass->text("key_title_event");
  txtDesEvent->text = pass->text("key_des_event");
  picture->picture = pass->look();
  lockPremium->setActive(!premium);
  taskMark->setActive(tankPass::HasTaskCanClaim(*pass));
  // There must be a level left to buy. With 50 levels an index of 48 gives 49 < 50 and shows the
  // button, 49 gives 50 < 50 and hides it.
  btnPurchaseLevel->object->setActive(ConfigStats::cfUsePurchaseLevelBattlePass && pass->isRunning() &&
                                      pass->GetIndexTask() + 1 < int(pass->EventGifts.size()));
  btnPlayAdventure->object->setActive(pass->isRunning());
  btnClaimAll->object->setActive(waits);
  // Never together with the button that claims all: the offer appears once nothing waits to be
  // claimed.
  btnUnlockPremiumPass->object->setActive(!waits && !premium);

  progress->show(*pass);

  // The list holds all levels but the last, which has its own column. With 50 levels it has 49
  // columns, for the indexes 0 to 48, and holdLastGift gets 49. So a pass needs at least one
  // level, and as many premium rewards as free ones.
  int last = int(pass->EventGifts.size()) - 1;
  if (holdGift->count() != last) holdGift->show(last);
  // Jumps only when another pass comes into sight or after Show(), so that a refresh after a claim
  // leaves the road where the player has moved it. Two earlier columns stay in view: index 7 jumps
  // to 5, index 1 to 0.
  if (std::exchange(shown, pass->eventId) != pass->eventId) holdGift->jumpTo(std::max(0, pass->GetIndexTask() - 2));
  holdGift->refill();
  level(*holdLastGift, last);
  const std::vector<GiftEvent>& end = pass->EventVipGifts.at(size_t(last)).gifts;
  // The preview is the first tank among the premium rewards of the last level; without one it is
  // hidden.
  auto tank = std::find_if(end.begin(), end.end(), [](const GiftEvent& gift) { return startsWith(gift.eventRewardType, "TANK_"); });
  previewGraphic->object->setActive(tank != end.end());
  if (tank != end.end())
    if (const Tank* prize = PlayerTank::GetTank(tank->eventRewardType)) PlayerTank::dress(*previewGraphic, *prize, 1);
  // The claims may have changed though the milestone is the same, so its column must be drawn
  // again.
  milestone = -1;
  showMilestone();
}

// --- levels ------------------------------------------------------------------------------------------------------------------------------
void UIBattlePass::level(PassLevel& column, int index) {
  const EventData* pass = tankPass::event();
  // A column can be asked for when the pass is gone or has fewer levels; it then stays as it was.
  if (!pass || index >= int(pass->EventGifts.size())) return;
  int now = pass->GetIndexTask();
  // With now at 4, the columns 0 to 3 are green, 4 is orange and the rest grey. The number on them
  // is one higher, so the orange one reads 5.
  column.mark->picture = Picture::named(index < now ? "UI/round-green" : index == now ? "UI/round-orange" : "UI/round-grey");
  column.number->text = std::to_string(index + 1);
  gift(*column.free, *pass, pass->EventGifts[size_t(index)]);
  gift(*column.premium, *pass, pass->EventVipGifts[size_t(index)]);
}
void UIBattlePass::gift(PassGift& cell, const EventData& pass, const EventGiftBase& data) {
  cell.object->setActive(!data.gifts.empty());
  // An empty m_key marks a free reward. A premium one needs the unlocked pass besides the
  // completed level. What is open but can't be claimed any more counts as claimed.
  bool open = data.IsComplete() && (data.m_key.empty() || pass.IsUnclockVip()), claimed = open && !data.CanClaim();
  cell.gifts->Initialized(giftsOf(data.gifts), false, claimed);
  cell.ready->setActive(open && !claimed);
  cell.lock->setActive(!open);
  cell.done->setActive(claimed);
  Button& claim = *cell.get<Button>();
  claim.interactable = true;
  // Cells are used again for other levels and filled at each refresh, so the former listener must
  // go, or one click would claim for several levels.
  claim.click.clear();
  // Keeps the place and the row, not the reward, since the event may have changed by the time of
  // the click. The giftId must therefore be the position in its list.
  claim.click.listen(*this, [this, index = size_t(data.giftId), premium = !data.m_key.empty()] {
    const EventData* pass = tankPass::event();
    if (!pass) return RefreshUI();
    // A copy, so that its rewards are still at hand after Claim() for the window that shows them.
    const EventGiftBase data = (premium ? pass->EventVipGifts : pass->EventGifts).at(index);
    // A locked or claimed cell can be clicked as well, and ends here.
    if (!tankPass::canClaim(*pass, data)) return;
    data.Claim();
    audio().PlayReceiveRewardFx();
    DataManager::ReceiveGift(true, false, NameCtrl::BattlePass, {}, drawnGifts(data.gifts));
  });
}
// Each tenth level is a milestone. The next one beyond what can be seen stands beside the last, unless it is that: then the road is wider.
void UIBattlePass::showMilestone() {
  constexpr int kEach = 10;
  constexpr float kOne = 248, kBoth = 472;  // that stand beside the road
  // The count of the list is also the index of the last level. With 6 as the last visible index,
  // (6 / 10 + 1) * 10 - 1 gives 9, the tenth level. The max keeps a negative index from counting
  // backwards.
  int last = holdGift->count(), next = std::min(last, (std::max(0, holdGift->last()) / kEach + 1) * kEach - 1);
  // The milestone may be in sight already: with 9 as the last visible index the line above gives 9
  // again, so 19 is taken, or the last level if that comes sooner.
  if (next <= holdGift->last()) next = std::min(last, next + kEach);
  bool beside = next < last;
  milestoneLevel->object->parent()->setActive(beside);
  holdGift->get<Rect>()->margin.z = beside ? kBoth : kOne;
  // This runs in each frame, so the column is drawn only when the milestone moves or was reset to
  // -1.
  if (std::exchange(milestone, next) != next) level(*milestoneLevel, next);
}
void UIBattlePass::ClaimAll() {
  const EventData* pass = tankPass::event();
  Gifts all = pass ? tankPass::ClaimAll(*pass) : Gifts{};
  // Without a pass, or with nothing to claim, there is neither a window nor a sound.
  if (all.empty()) return;
  DataManager::ReceiveGift(true, false, NameCtrl::BattlePass, {}, all);
  audio().PlayReceiveRewardFx();
}
void UIBattlePass::onFrame(float) {
  const EventData* pass = tankPass::event();
  // Whether the content is on tells what the last refresh found. A pass that begins or ends while
  // the screen is open differs from it and causes one refresh, which makes them equal again.
  if (bool(pass) != content->active()) return RefreshUI();
  if (!pass) return;
  eventTime->text = pass->timeText();
  showMilestone();
}
