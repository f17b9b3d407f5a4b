/*
 * Draws one event and lets the player act on it. Init stores the event's id, fills the header and
 * picks a list: a track of milestones for a fill event, a stall of offers for an exchange event.
 * Rows are filled later by a callback from the list, and clicks come later still, so both look the
 * event up again by id instead of keeping a pointer to it. RefreshEvent repeats Init with the
 * stored id, which redraws without starting the list over as long as the number of rows is the
 * same.
 */
#include "menus/events/event_scene.h"

#include <numeric>

#include "data/data_manager.h"
#include "data/name_ctrl.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/lists.h"
#include "engine/ui/skeleton_view.h"
#include "events/event_manager.h"
#include "menus/shop/trade_popup.h"
#include "ui/reward_list.h"
#include "ui/text_mutil.h"
#include "ui/ui_manager.h"

COMPONENT(EventSceneUI, Component, eventName, eventTime, description, valueCollectionTxt, picture, iconEventCollection, previewGraphic,
          fillRewards, exchangeRewards, sceneEvent, sceneNotEvent)

class EventMilestone : public Component {
 public:
  Part<Image> fill, mark;
  Part<Label> number;
  Part<RewardListUI> gifts;
  Part<Object> ready, done;
  Part<Button> claim;
};
COMPONENT(EventMilestone, Component, fill, mark, number, gifts, ready, done, claim)

class EventOffer : public Component {
 public:
  Part<RewardListUI> gifts;
  Part<Label> left, price;
  Part<Image> currency;
  Part<Object> done;
  Part<Button> buy;
};
COMPONENT(EventOffer, Component, gifts, left, price, currency, done, buy)

// The dearest offer first, and the lowest milestone.
static std::vector<int> inOrder(const EventData& event) {
  // Holds indexes into EventGifts, not the gifts, so that a row can still name its gift after
  // sorting. Requirements of 10, 50 and 20 give 1, 2, 0 in an exchange event and 0, 2, 1 in a fill
  // event. The sort is stable: equal requirements keep the order of the data.
  std::vector<int> order(event.EventGifts.size());
  std::iota(order.begin(), order.end(), 0);
  bool dearest = event.eventName == EEventName::EVENT_EXCHANGE;
  std::stable_sort(order.begin(), order.end(), [&](int a, int b) {
    int one = event.EventGifts[size_t(a)].require, other = event.EventGifts[size_t(b)].require;
    return dearest ? one > other : one < other;
  });
  return order;
}

void EventSceneUI::Init(int eventId) {
  // Stores the new id and compares the old one with it. RefreshEvent passes the stored id, so
  // there this is false, and neither the preview nor the scroll position is set anew.
  bool other = std::exchange(id, eventId) != eventId;
  const EventData* event = id ? EventManager::GetEventData(id) : nullptr;
  sceneEvent->setActive(event);
  sceneNotEvent->setActive(!event);
  if (!event) return;
  eventName->text = event->text("key_title_event");
  description->text = event->text("key_des_event");
  picture->picture = event->look();
  iconEventCollection->picture = ItemData::GetIcon(event->eventCollectionUse);
  valueCollectionTxt->text = std::to_string(EventManager::GetAllEventCollection(event->eventCollectionUse));
  if (other) preview(*event);

  bool fills = event->eventName == EEventName::EVENT_FILL;
  fillRewards->object->setActive(fills);
  exchangeRewards->object->setActive(event->eventName == EEventName::EVENT_EXCHANGE);
  RecycleList& list = fills ? *fillRewards : *exchangeRewards;
  // An event of neither kind ends up with exchangeRewards here, which was just switched off, so
  // nothing is listed for it.
  if (!list.object->active()) return;
  std::vector<int> order = inOrder(*event);
  // The order is copied into the callback, as the local one is gone when rows are filled. By then
  // the event may have ended or have fewer gifts, so both are checked before the index is used.
  list.fill = [this, order, fills](Object& row, int i) {
    const EventData* event = EventManager::GetEventData(id);
    if (!event || order[size_t(i)] >= int(event->EventGifts.size())) return;
    fills ? FillEventGiftUI(*row.get<EventMilestone>(), *event, order[size_t(i)])
          : ExchangeEventGiftUI(*row.get<EventOffer>(), *event, order[size_t(i)]);
  };
  if (!other && list.count() == int(order.size())) return list.refill();
  list.show(int(order.size()));
  // CanClaim says that a gift wasn't taken yet, not that it was reached, so this finds the first
  // milestone still to be taken. The list jumps to the row before it: with the first three taken,
  // index 3 is found and row 2 is jumped to. In a stall nothing matches and the list stays at its
  // start.
  auto open = std::find_if(order.begin(), order.end(), [&](int i) { return fills && event->EventGifts[size_t(i)].CanClaim(); });
  if (open != order.end() && open != order.begin()) list.jumpTo(int(open - order.begin()) - 1);
}
void EventSceneUI::RefreshEvent() { Init(id); }
void EventSceneUI::onFrame(float) {
  const EventData* event = id ? EventManager::GetEventData(id) : nullptr;
  eventTime->text = event ? event->timeText() : "";
}
void EventSceneUI::preview(const EventData& event) {
  // A preview that isn't a tank, or a tank that isn't found, falls back to the player's current
  // tank, with -1 for its level.
  bool isTank = event.eventPreview && startsWith(event.eventPreview->tankPreview, "TANK_");
  const Tank* tank = isTank ? PlayerTank::GetTank(event.eventPreview->tankPreview) : nullptr;
  PlayerTank::dress(*previewGraphic, tank ? *tank : PlayerTank::GetCurrentTank(), tank ? event.eventPreview->levelEvo : -1);
}

// --- a milestone -------------------------------------------------------------------------------------------------------------------------
void EventSceneUI::FillEventGiftUI(EventMilestone& row, const EventData& event, int index) {
  const EventGiftBase& gift = event.EventGifts[size_t(index)];
  // The bar of a row covers just the stretch from the next lower requirement to its own. With
  // milestones at 10, 30 and 60 and a total of 40, the row of 30 gets 30/20, cut to 1, and the row
  // of 60 gets 10/30, a third.
  int total = EventManager::GetAllEventCollection(event.eventCollectionUse), before = 0;
  for (const EventGiftBase& other : event.EventGifts)
    if (other.require < gift.require) before = std::max(before, other.require);
  bool reached = gift.IsComplete(), claimed = !gift.CanClaim();
  row.fill->amount = std::clamp(float(total - before) / float(gift.require - before), 0.0f, 1.0f);
  row.mark->picture = Picture::named(reached ? "UI/round-green" : "UI/round-grey");
  row.number->text = std::to_string(gift.require);
  row.gifts->Initialized(giftsOf(gift.gifts), false, claimed);
  row.ready->setActive(reached && !claimed);
  row.done->setActive(claimed);
  row.claim->object->setActive(reached && !claimed);
  // A row is filled again on each refresh. Without this, old listeners would pile up and one click
  // would run several claims, perhaps for another milestone.
  row.claim->click.clear();
  row.claim->click.listen(*this, [this, index] {
    const EventData* event = EventManager::GetEventData(id);
    if (!event) return RefreshEvent();
    // The gift is copied, so it stays valid whatever claiming does to the event's list. Its state
    // is read again because it may have changed since the row was drawn.
    const EventGiftBase gift = event->EventGifts.at(size_t(index));
    if (!gift.IsComplete() || !gift.CanClaim()) return;
    gift.Claim();
    DataManager::ReceiveGift(true, false, NameCtrl::EventFill, {}, drawnGifts(gift.gifts));
  });
}

// --- an offer of the stall ---------------------------------------------------------------------------------------------------------------
void EventSceneUI::ExchangeEventGiftUI(EventOffer& row, const EventData& event, int index) {
  const EventGiftBase& gift = event.EventGifts[size_t(index)];
  // With 5 on offer and 2 taken, 3 are left and the label reads 3/5. The floor of 0 covers a count
  // of taken ones above the amount.
  int left = std::max(0, gift.resAmount - gift.GetResInventory());
  row.gifts->Initialized(giftsOf(gift.gifts), false, left == 0);
  UIExtention::SetText(row.left.get(), "Inventory_x", {std::to_string(left) + "/" + std::to_string(gift.resAmount)});
  row.done->setActive(left == 0);
  row.buy->object->setActive(left > 0);
  row.price->text = std::to_string(gift.require);
  row.currency->picture = ItemData::GetIcon(event.eventCollectionUse);
  row.buy->click.clear();
  row.buy->click.listen(*this, [this, index] {
    const EventData* event = EventManager::GetEventData(id);
    if (!event) return RefreshEvent();
    const EventGiftBase gift = event->EventGifts.at(size_t(index));
    RewardType currency = event->eventCollectionUse;
    int left = gift.resAmount - gift.GetResInventory();
    if (left <= 0) return;
    // Checks the price of a single one; how many are bought is settled in the popup, which gets
    // the number left as its limit.
    if (EventManager::GetAllEventCollection(currency) < gift.require) return UIManager::Instance()->ShowToast("Not_enough");
    // The popup works on after this click has returned, so its callbacks hold the currency and the
    // gift by value. The first reads the balance, the second pays, and the last books how many
    // were taken.
    auto* trade = UIManager::Instance()->ShowUI<TradeItemPopup>(UIName::TRADEITEM, kKeepTopBar, 2);
    trade->Initialized({gift.require, ItemData::GetIcon(currency), drawnGifts(gift.gifts)}, left,
                       {[currency] { return EventManager::GetAllEventCollection(currency); },
                        [currency](int cost) { EventManager::MinusEventCollection(currency, cost); }},
                       [gift](int taken) { gift.AddResInventory(taken); });
  });
}
