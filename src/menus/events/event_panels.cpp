/*
 * Fills three panels that open over the chosen event: its ranking, the rewards for places, and the
 * purchase of its currency. Each is shown with an event's id, looks the event up in EventManager
 * and stays or becomes hidden if there is none. The ranking draws what is known at once and again
 * when the server has answered. A purchase goes through the store, whose callback adds the
 * currency and the VIP points. The ranking and the purchase keep the id rather than the event,
 * since the event may end while they wait.
 */
#include "menus/events/event_panels.h"

#include "data/data_manager.h"
#include "data/records.h"
#include "engine/core/json.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/lists.h"
#include "events/event_manager.h"
#include "events/rank_rewards.h"
#include "menus/social/leaderboard.h"
#include "ui/loading_panel.h"
#include "ui/store.h"
#include "ui/text_mutil.h"
#include "ui/ui_manager.h"

COMPONENT(EventRankUI, Component, rankScrollView, rankYou, notiRank)
COMPONENT(RewardRankEventUI, Component, imgAva, imgFrame, txtName, txtRankIndex, rewardScrollViewCM)
COMPONENT(PopupBuyCollectionUI, Component, buyBtns)

void closes(Component& panel) {
  // The panel needs a child at this path with a Button on it. The panel is also the listener.
  panel.object->child("Frame/Close")->get<Button>()->click.listen(panel, [&panel] { panel.object->setActive(false); });
}

// --- the ranking -------------------------------------------------------------------------------------------------------------------------
void EventRankUI::onStart() { closes(*this); }
void EventRankUI::Show(int eventId) {
  crOpentRank = eventId;
  object->setActive(true);
  // Empties the list, so that Init() finds another count and moves to the player's row instead of
  // keeping the old position.
  rankScrollView->show(0);
  Init();
  // One request at a time. If another event is opened meanwhile, the pending answer draws that
  // one, as Init() reads crOpentRank.
  if (isLoading) return;
  isLoading = true;
  // The loading panel is needed only when there is no ranking to show in the meantime.
  bool waits = !EventManager::GetRank(eventId);
  if (waits) UIManager::Instance()->ShowUI<LoadingPanel>(UIName::LOADING, kKeepTopBar, 2)->Initialized(8);
  pushDataEventUser();
  getEventRankData([self = Ref<EventRankUI>(this), waits](bool isHeard) {
    if (waits) UIManager::Instance()->HideUI(UIName::LOADING);
    if (!self) return;
    UIExtention::SetText(self->notiRank->get<Label>(), isHeard ? "key_noti_rank_not_update" : "no_connect");
    // Set back even when the panel is closed, or it would never ask again.
    self->isLoading = false;
    if (self->object->activeInTree()) self->Init();
  });
}
void EventRankUI::Init() {
  const EventData* event = EventManager::GetEventData(crOpentRank);
  if (!event) return object->setActive(false);
  int place = 0;
  // The list calls its fill later, too, when rows scroll into sight. The shared pointer keeps the
  // ranking alive until then and spares copies of it. The place is set by ranked().
  auto all = std::make_shared<std::vector<EventUserInfor>>(EventManager::ranked(*event, place));
  if (all->empty()) place = 0;
  notiRank->setActive(all->empty());
  Picture icon = ItemData::GetIcon(event->eventCollectionUse);
  EventUserInfor me = EventManager::mine(*event);
  rankScrollView->fill = [all, icon, id = me.userid](Object& row, int i) {
    const EventUserInfor& each = all->at(size_t(i));
    fillRankRow(row, i + 1, each.country, each.name, icon, each.collection);
    row.child("Mine")->setActive(each.userid == id);
  };
  int count = int(all->size());
  // With the same number of rows the list stays where the player has scrolled it; only a new count
  // makes it jump.
  if (rankScrollView->count() == count) {
    rankScrollView->refill();
  } else {
    constexpr int kAhead = 3;  // are seen, of those just before him
    rankScrollView->show(count);
    // The place counts from 1, rows from 0: place 20 is row 19 and jumps to 16, so three rivals
    // stand before him. Place 2 gives -2 and becomes 0. The max keeps the upper bound from falling
    // below the lower one in an empty list.
    rankScrollView->jumpTo(std::clamp(place - 1 - kAhead, 0, std::max(0, count - 1)));
  }
  fillRankRow(*rankYou, place, me.country, me.name, icon, me.collection);
}

// --- what places bring -------------------------------------------------------------------------------------------------------------------
void RewardRankEventUI::onStart() { closes(*this); }
void RewardRankEventUI::Show(int eventId) {
  const EventData* event = EventManager::GetEventData(eventId);
  object->setActive(event);
  if (!event) return;
  int place = 0;
  // Called for the place alone; the ranking that it returns isn't needed here.
  EventManager::ranked(*event, place);
  txtName->text = GameRes::PlayerName();
  imgAva->picture = AvatarData::GetAvata(DataManager::AvatarID());
  imgFrame->picture = AvatarData::GetFrame(DataManager::FrameId());
  // Place 100 is still written out, 101 becomes "100+".
  UIExtention::SetText(txtRankIndex.get(), "Ranking_x", {place > 100 ? "100+" : std::to_string(place)});
  rewardScrollViewCM->Initialized(event->EventRankGifts);
}

// --- more of a currency ------------------------------------------------------------------------------------------------------------------
namespace {
struct PriceEventCollection {
  int amount = 0;
  float price = 0;  // in a store; decides the points that it adds to the VIP level
};
}  // namespace
RECORD(PriceEventCollection, amount, price)
static const std::vector<PriceEventCollection>& packsOf(EEventName kind) {
  static const std::string file = "Tables/event-packs";
  // Read at the first call and kept. A kind without an entry makes at() throw.
  static const auto all = readTable<std::map<EEventName, std::vector<PriceEventCollection>>>(file);
  return all.at(kind);
}
// The store knows a pack by this name, such as "event_12_0" for the first of event 12. Showing and
// buying must build it alike.
static std::string nameOfPack(int eventId, size_t pack) { return "event_" + std::to_string(eventId) + "_" + std::to_string(pack); }

void PopupBuyCollectionUI::onStart() {
  closes(*this);
  for (size_t i = 0; i < buyBtns.size(); ++i) buyBtns[i]->click.listen(*this, [this, i] { take(i); });
}
void PopupBuyCollectionUI::Show(int eventId) {
  id = eventId;
  const EventData* event = EventManager::GetEventData(id);
  object->setActive(event);
  if (!event) return;
  const auto& packs = packsOf(event->eventName);
  // The buttons and the packs of the table go by the same index, so the table needs at least as
  // many packs as there are buttons.
  for (size_t i = 0; i < buyBtns.size(); ++i) {
    Object& card = *buyBtns[i]->object->parent();
    card.child("Icon")->get<Image>()->picture = ItemData::GetIcon(event->eventCollectionUse);
    card.child("Amount")->get<Label>()->text = "x" + std::to_string(packs.at(i).amount);
    buyBtns[i]->interactable = Store::canBuy(nameOfPack(id, i));
  }
}
void PopupBuyCollectionUI::take(size_t pack) {
  // Looks the event up anew at each call and keeps its own copy of the id, as the panel may show
  // another event before the store answers.
  auto running = [id = id] {
    const EventData* event = EventManager::GetEventData(id);
    return event && event->isRunning() ? event : nullptr;
  };
  if (!running()) return UIManager::Instance()->ShowToast("event_not_running");
  // The purchase counts even if the panel is gone by then; self is needed only to close it.
  Store::buy(nameOfPack(id, pack), [self = Ref<PopupBuyCollectionUI>(this), running, pack] {
    const EventData* event = running();
    if (!event) return UIManager::Instance()->ShowToast("event_not_running");
    const PriceEventCollection& bought = packsOf(event->eventName).at(pack);
    EventManager::AddEventCollection(event->eventCollectionUse, bought.amount);
    DataManager::AddPointVip(bought.price);
    if (self) self->object->setActive(false);
  });
}
