/*
 * Runs three popups over the tank pass: claiming its tasks, buying its premium row and buying
 * levels. The pass can end or be followed by another while one of them is open or a purchase is
 * under way, so it is fetched again through tankPass::event() in each click and callback. What the
 * player gains goes through tankPass and DataManager first; then the popup raises changed, so that
 * whoever listens can redraw.
 */
#include "menus/events/pass_popups.h"

#include "data/data_manager.h"
#include "data/name_ctrl.h"
#include "data/tanks.h"
#include "engine/core/json.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/lists.h"
#include "engine/ui/skeleton_view.h"
#include "events/event_manager.h"
#include "events/pass_progress.h"
#include "events/tank_pass.h"
#include "menus/events/event_panels.h"
#include "menus/events/event_quests.h"
#include "ui/reward_list.h"
#include "ui/store.h"
#include "ui/text_mutil.h"
#include "ui/ui_manager.h"

COMPONENT(UIPopupTaskBattlePass, Component, holdQuest, progress, how)
COMPONENT(UIPopupTankPassVip, Component, holdFirstGift, holdGiftVip, reached, btnBuy, ojChristmas, ojTet)
COMPONENT(PopupPurchaseLevel, Component, btnChoosePurchase, rewardListUI, btnBuy)

// --- tasks -------------------------------------------------------------------------------------------------------------------------------
void UIPopupTaskBattlePass::onStart() { closes(*this); }

void UIPopupTaskBattlePass::Show() {
  object->setActive(true);
  holdQuest->show(0);
  Refresh();
}
// Of each task the steps up to the one it is at. One that was finished in time can be claimed as long as the pass is there.
void UIPopupTaskBattlePass::Refresh() {
  const EventData* pass = tankPass::event();
  if (!pass) return object->setActive(false);
  progress->show(*pass);
  tankPass::Progress now = tankPass::progress(*pass);
  // Levels count from 0, so with 30 gifts the last level is 29. The pass is full when that level
  // is reached and its points are filled as well.
  bool full = now.level + 1 == int(pass->EventGifts.size()) && now.points >= now.step;
  const char* rules = pass->isRunning()                             ? full ? "pass_is_full" : "win_campaign_to_get_x_point"
                      : pass->status == EEventStatus::PREVIEW_EVENT ? "tasks_soon"
                                                                    : "tasks_over";
  UIExtention::SetText(how.get(), rules, {std::to_string(ConfigStats::cfPointErnBattlePass)});
  std::vector<ShownQuest> steps;
  for (size_t i = 0; i < pass->EventTasks.size(); ++i) {
    const Task& task = pass->EventTasks[i];
    if (!canBeDone(task.taskName)) continue;
    // Starts at the current step and goes down to 0: at step 2 of 4 the rows are 2, 1, 0. The
    // limit keeps a step past the end on the last one, and a task without steps gives -1, so the
    // loop doesn't run.
    for (int step = std::min(task.CurTask(pass->eventId), int(task.taskData.size()) - 1); step >= 0; --step)
      steps.push_back(shown(*pass, i, step));
  }
  showQuests(*holdQuest, std::move(steps), *this);
}
ShownQuest UIPopupTaskBattlePass::shown(const EventData& pass, size_t index, int step) {
  const Task& task = pass.EventTasks[index];
  const TaskData& data = task.taskData[size_t(step)];
  ShownQuest quest = questOf(pass, task.taskName, task.keyDes, data.require);
  quest.open = task.CanClaim(pass.eventId, step);
  // A finished step shows its own requirement, so its bar stands full instead of showing the
  // task's running count.
  quest.progress = task.IsComplete(pass.eventId, step) ? data.require : task.progress(pass.eventId);
  quest.gifts = {{pass.eventCollectionUse, data.collection}};
  // Keeps index and step, not a reference to the task, because the row may outlive this pass data.
  // Refresh runs even if the pass is gone; it then hides the popup.
  quest.claim = [this, index, step] {
    if (const EventData* pass = tankPass::event()) tankPass::claimTask(*pass, pass->EventTasks.at(index), step);
    Refresh();
    changed();
  };
  return quest;
}

// --- the premium row ---------------------------------------------------------------------------------------------------------------------
static Gifts allOf(const std::vector<EventGiftBase>& gifts) {
  Gifts all;
  for (const EventGiftBase& gift : gifts)
    for (const GiftData& each : giftsOf(gift.gifts)) addGift(all, each);
  return all;
}
// The id in the store holds the event's id, so each pass has a pack of its own: event 12 sells
// pass_12, and levelPack makes pass_12_0 of it for the first offer.
static std::string vipPack(const EventData& pass) { return "pass_" + std::to_string(pass.eventId); }

void UIPopupTankPassVip::onStart() {
  // Counts towards the VIP points after the purchase. It is a constant of this code, not read from
  // the store.
  constexpr float kPrice = 9.99f;
  closes(*this);
  btnBuy->click.listen(*this, [this] {
    const EventData* pass = tankPass::event();
    if (!pass || pass->IsUnclockVip()) return;
    // The store may answer long after the click. The id is compared so that a purchase for one
    // pass can't unlock the next, and self is tested because the popup may be gone. Unlocking and
    // the gifts don't depend on self, so they go through without the popup.
    Store::buy(vipPack(*pass), [self = Ref<UIPopupTankPassVip>(this), id = pass->eventId] {
      const EventData* pass = tankPass::event();
      if (!pass || pass->eventId != id) return UIManager::Instance()->ShowToast("event_not_running");
      Gifts gifts = tankPass::unlockVip(*pass);
      DataManager::AddPointVip(kPrice);
      if (self) self->object->setActive(false);
      DataManager::ReceiveGift(true, false, NameCtrl::BattlePass, {}, gifts);
      if (self) self->changed();
    });
  });
}
void UIPopupTankPassVip::Show() {
  for (auto [dress, currency] : {std::pair(ojChristmas, RewardType::EVENT_COLLECTION_NOEL), {ojTet, RewardType::EVENT_COLLECTION_TET}}) {
    const EventData* holiday = EventManager::GetEventData(currency);
    dress->setActive(holiday && holiday->isRunning());
  }
  const EventData* pass = tankPass::event();
  object->setActive(pass && !pass->IsUnclockVip());
  if (!pass) return;
  Gifts waiting = allOf(tankPass::getListVipGiftUnlock(*pass));
  holdFirstGift->Initialized(giftsOf(pass->EventFirstGiftVip->gifts), false);
  holdGiftVip->Initialized(waiting, false);
  reached->setActive(!waiting.empty());
  // While no premium gifts wait for levels already reached, the tank of the event's preview is
  // shown as the prize, if the event names one that is found.
  const Tank* last = pass->eventPreview ? PlayerTank::GetTank(pass->eventPreview->tankPreview) : nullptr;
  auto prize = object->child("Frame/Prize")->get<SkeletonView>();
  prize->object->setActive(waiting.empty() && last);
  if (last) PlayerTank::dress(*prize, *last, pass->eventPreview->levelEvo);
}

// --- levels for sale ---------------------------------------------------------------------------------------------------------------------
namespace {
// An offer's place in the table is also the number of its button and the end of its id in the
// store. Moving a row therefore changes what an existing pack gives.
struct DataPurchaseLevel {
  int amount = 1;
  float price = 0;  // in a store; decides the points that it adds to the VIP level
};
}  // namespace
RECORD(DataPurchaseLevel, amount, price)
static const std::vector<DataPurchaseLevel>& offers() {
  // Read on the first call and kept from then on.
  static const std::string file = "Tables/pass-levels";
  static const auto all = readTable<std::vector<DataPurchaseLevel>>(file);
  return all;
}
static std::string levelPack(const EventData& pass, int offer) { return vipPack(pass) + "_" + std::to_string(offer); }

void PopupPurchaseLevel::onStart() {
  closes(*this);
  for (size_t i = 0; i < btnChoosePurchase.size(); ++i) btnChoosePurchase[i]->click.listen(*this, [this, i] { choose(int(i)); });
  btnBuy->click.listen(*this, [this] {
    const EventData* pass = tankPass::event();
    if (!pass || m_idx < 0) return;
    if (!pass->isRunning()) return UIManager::Instance()->ShowToast("event_not_running");
    // The offer is copied at the click, so choosing another one before the store answers doesn't
    // change what is added.
    Store::buy(levelPack(*pass, m_idx), [self = Ref<PopupPurchaseLevel>(this), id = pass->eventId, offer = offers().at(size_t(m_idx))] {
      const EventData* pass = tankPass::event();
      // Levels count only while the same pass still runs, so both are tested again when the store
      // answers.
      if (!pass || pass->eventId != id || !pass->isRunning()) return UIManager::Instance()->ShowToast("event_not_running");
      tankPass::addLevels(*pass, offer.amount);
      DataManager::AddPointVip(offer.price);
      if (!self) return;
      self->object->setActive(false);
      self->changed();
    });
  });
}
void PopupPurchaseLevel::Show() {
  object->setActive(tankPass::event());
  m_idx = -1;
  for (size_t i = 0; i < btnChoosePurchase.size(); ++i)
    UIExtention::SetText(btnChoosePurchase[i]->object->child("Text")->get<Label>(), "key_purchase_x_level",
                         {std::to_string(offers().at(i).amount)});
  // Goes from the last to the first, and choose leaves m_idx alone when an offer isn't left. With
  // offers 0 to 2 and 0 already taken, m_idx becomes 2, then 1, and stays 1. If none is left it
  // remains -1 and the buy button is locked.
  for (int i = int(btnChoosePurchase.size()) - 1; i >= 0; --i) choose(i);  // the smallest that is left
}
// One that was taken, or would lead past the last level, can't be chosen.
void PopupPurchaseLevel::choose(int offer) {
  const EventData* pass = tankPass::event();
  if (!pass) return;
  int level = pass->GetIndexTask(), last = int(pass->EventGifts.size()) - 1;
  // With 30 gifts the last level is 29. From level 27 an offer of 2 just fits, while one of 5
  // would end at 32 and is locked.
  auto left = [&](int i) { return level + offers().at(size_t(i)).amount <= last && Store::canBuy(levelPack(*pass, i)); };
  if (left(offer)) m_idx = offer;
  for (size_t i = 0; i < btnChoosePurchase.size(); ++i) {
    btnChoosePurchase[i]->interactable = left(int(i));
    btnChoosePurchase[i]->object->child("Tick")->setActive(int(i) == m_idx);
  }
  btnBuy->interactable = m_idx >= 0;
  Gifts all;
  // Starts at level 0, not at the current one, so gifts of earlier levels that weren't taken yet
  // are part of the preview too. The test of m_idx stands in the condition so that offers() isn't
  // read at -1.
  for (int i = 0; m_idx >= 0 && i <= level + offers()[size_t(m_idx)].amount; ++i)
    for (const EventGiftBase* gift : {&pass->EventGifts[size_t(i)], &pass->EventVipGifts[size_t(i)]})
      if (gift->CanClaim() && (gift->m_key.empty() || pass->IsUnclockVip()))
        for (const GiftData& each : giftsOf(gift->gifts)) addGift(all, each);
  // At most six are shown. Taking the smaller number keeps resize from adding empty gifts to a
  // shorter list.
  all.resize(std::min<size_t>(all.size(), 6));
  rewardListUI->Initialized(all, false);
}
