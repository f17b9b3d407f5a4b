// A button for each event on the left, the chosen one on the right.
#include "menus/events/event_hub.h"

#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/lists.h"
#include "events/event_manager.h"
#include "menus/events/event_panels.h"
#include "menus/events/event_quests.h"
#include "menus/events/event_scene.h"
#include "menus/offers/gift_month.h"
#include "menus/offers/promo_manager.h"
#include "sdk/languages.h"
#include "server/mg_time.h"
#include "ui/badges.h"
#include "ui/loading_panel.h"
#include "ui/ui_manager.h"

// Winter's is listed even when its server doesn't say where.
static EEventType placeOf(const EventData& event) {
  // Other events without a type keep NONE, and openEvents() lists none of that type.
  bool winter = event.eventType == EEventType::NONE && event.eventCollectionUse == RewardType::EVENT_COLLECTION_NOEL;
  return winter ? EEventType::MONTHLY : event.eventType;
}
// Something can be claimed in it.
static bool waits(const EventData& event) {
  // A reward counts when it is both reached and unclaimed.
  auto ready = [](const EventGiftBase& gift) { return gift.IsComplete() && gift.CanClaim(); };
  bool fills = event.eventName == EEventName::EVENT_FILL;
  // Rewards for filling up count only in events of that name. Quests count only for an event that
  // has a place in the list, as without a button the player couldn't get to them.
  return (fills && std::ranges::any_of(event.EventGifts, ready)) || (placeOf(event) != EEventType::NONE && EventQuestUI::waits(event));
}
static const EnterBadge eventBadge(UIName::EVENT, [] {
  return UIGiftMonth::waits() || std::any_of(EventManager::list().begin(), EventManager::list().end(), waits);
});

class EventButton : public Component {
 public:
  Part<Image> picture;
  Part<Label> name, time;
  Part<Object> chosen, badge;
};
COMPONENT(EventButton, Component, picture, name, time, chosen, badge)

class UIEvent : public UIBase {
 public:
  Ref<RecycleList> contentLeft;
  Ref<EventSceneUI> uiEventScene;
  Ref<EventRankUI> uiRank;
  Ref<RewardRankEventUI> uiRewardEvent;
  Ref<EventQuestUI> uiQuests;
  Ref<PopupBuyCollectionUI> popupBuyCollectionUI;
  Ref<UIGiftMonth> uiGiftMonth;
  Ref<Button> getmoreBtn, rankBtn, rewardRankBtn, questBtn, btnTryConectInternet;
  Ref<Object> notInterNet, uiGiftCode;

  void SetUp() override;
  void Show() override;
  void Hide(bool hasShowOutAnim = false) override;
  void RefreshUI() override;
  void Back() override;
  void onFrame(float) override;

  void choose(int id);

 private:
  void completed();
  void offerTank();
  void button(EventButton& cell, int index);
  // What can lie over the chosen event, in the order in which Back() closes it. The calendar and
  // the gift codes aren't among them: they are pages of the list, which choose() switches.
  std::vector<Object*> panels() const { return {uiRank->object, uiRewardEvent->object, uiQuests->object, popupBuyCollectionUI->object}; }

  std::vector<int> listed;  // ids: those of a day first, then of a week, a month, special ones
  // The chosen one is an id from the list, below zero for the two fixed pages. The visits are
  // counted only while the winter offer is active.
  int chosen = 0, visits = 0;
};
COMPONENT(UIEvent, UIBase, contentLeft, uiEventScene, uiRank, uiRewardEvent, uiQuests, popupBuyCollectionUI, uiGiftMonth, getmoreBtn,
          rankBtn, rewardRankBtn, questBtn, btnTryConectInternet, notInterNet, uiGiftCode)

static constexpr int kMonthlyGift = -1, kGiftCode = -2;  // in the list of events, after them

// Brings the events up to date first, then goes through them once for each type, so that those of
// one type keep their order among themselves. The two fixed pages are appended, so the list is
// never empty.
static std::vector<int> openEvents() {
  std::vector<int> ids;
  EventManager::UpdateEvent();
  for (EEventType type : {EEventType::DAILY, EEventType::WEEKLY, EEventType::MONTHLY, EEventType::SPECIAL})
    for (const EventData& event : EventManager::list())
      if (placeOf(event) == type) ids.push_back(event.eventId);
  ids.insert(ids.end(), {kMonthlyGift, kGiftCode});
  return ids;
}

void UIEvent::SetUp() {
  UIBase::SetUp();
  // These listeners are set once and read the chosen id at the click, so they follow the choice
  // without being set again.
  getmoreBtn->click.listen(*this, [this] { popupBuyCollectionUI->Show(chosen); });
  rankBtn->click.listen(*this, [this] { uiRank->Show(chosen); });
  rewardRankBtn->click.listen(*this, [this] { uiRewardEvent->Show(chosen); });
  questBtn->click.listen(*this, [this] { uiQuests->Show(chosen); });
  btnTryConectInternet->click.listen(*this, [this] {
    UIManager::Instance()->ShowUI<LoadingPanel>(UIName::LOADING, kKeepTopBar, 2)->Init();
    MGTime::Instance()->RequestTimeOnline([self = Ref<UIEvent>(this)] {
      // The loading panel belongs to the manager and must go even when this screen no longer
      // exists, so it is hidden before the test of self.
      UIManager::Instance()->HideUI(UIName::LOADING);
      if (self) self->RefreshUI();
    });
  });
}

// The newest event opens. Only who knows of none waits for the server, and not for long.
void UIEvent::Show() {
  constexpr float kLongest = 5;
  UIBase::Show();
  contentLeft->fill = [this](Object& cell, int i) { button(*cell.get<EventButton>(), i); };
  // Forgets the choice of the last visit, so that completed() picks anew.
  chosen = 0;
  completed();
  // The two fixed pages are there in any case, so a size of two means that no event is known.
  bool empty = listed.size() == 2;
  if (empty) UIManager::Instance()->ShowUI<LoadingPanel>(UIName::LOADING, kKeepTopBar, 2)->Initialized(kLongest);
  getEventData([self = Ref<UIEvent>(this), empty] {
    if (empty) UIManager::Instance()->HideUI(UIName::LOADING);
    // The answer may come when the screen is gone or closed; a toast or a refresh would then be
    // out of place.
    if (!self || !self->object->activeInTree()) return;
    if (!EventManager::IsEventAble()) UIManager::Instance()->ShowToast(whyNoEvent());
    self->RefreshUI();
  });
  pushDataEventUser();
  getEventRankData();
  offerTank();
}
// The winter event's own, at the first visit and then at each third.
void UIEvent::offerTank() {
  constexpr int kEach = 3;
  const PromoData* tank = PromoManager::of(PromoType::ChristmasPack);
  // The count goes up only if the tests before it hold. So 0, 3 and 6 show the offer, and visits
  // without an active one don't use up a turn.
  if (tank && PromoManager::IsActive(*tank) && visits++ % kEach == 0) PromoManager::ShowPopupPromo(*tank);
}
void UIEvent::completed() {
  listed = openEvents();
  // The list gets its new size before choose() below refills it.
  contentLeft->show(int(listed.size()));
  // True as well when nothing is chosen yet, or when the chosen event has ended.
  bool gone = std::find(listed.begin(), listed.end(), chosen) == listed.end();
  if (gone) {  // and what lies over it
    for (Object* panel : panels()) panel->setActive(false);
    UIManager::Instance()->HideUI(UIName::TRADEITEM);
  }
  // The highest id counts as the newest: of 12, 15, 9, -1 and -2 it is 15. With no event it is -1,
  // the calendar, because the fixed pages have ids below zero.
  choose(gone ? *std::max_element(listed.begin(), listed.end()) : chosen);
}
void UIEvent::Hide(bool hasShowOutAnim) {
  PromoManager::HidePopupPromo();
  UIBase::Hide(hasShowOutAnim);
}
void UIEvent::Back() {
  for (Object* panel : panels())
    if (panel->active()) return panel->setActive(false);
  UIBase::Back();
}

void UIEvent::RefreshUI() {
  if (!object->activeInTree()) return;
  // If events came or went, the list is built again, and completed() does the choosing itself.
  // Otherwise the same buttons are filled again and the choice stays.
  if (listed != openEvents()) return completed();
  contentLeft->refill();
  choose(chosen);
  if (uiQuests->object->active()) uiQuests->Refresh();
}
void UIEvent::choose(int id) {
  chosen = id;
  // Null for the two fixed pages, so the tests of event below also hide the buttons that make
  // sense only for an event.
  const EventData* event = EventManager::GetEventData(id);
  uiGiftMonth->object->setActive(id == kMonthlyGift);
  uiGiftCode->setActive(id == kGiftCode);
  uiEventScene->object->setActive(id >= 0);
  if (id == kMonthlyGift) uiGiftMonth->setupUI();
  for (Ref<Button> ranking : {rankBtn, rewardRankBtn}) ranking->object->setActive(event && !event->EventRankGifts.empty());
  questBtn->object->setActive(event && !EventQuestUI::of(*event).empty());
  questBtn->object->child("Badge")->setActive(event && EventQuestUI::waits(*event));
  notInterNet->setActive(event && MGTime::Instance() && !MGTime::Instance()->statusOnline);
  uiEventScene->Init(id);
  // The mark of the chosen one has to move from the old button to the new.
  contentLeft->refill();
}
// One that ends while it is looked at goes.
void UIEvent::onFrame(float) {
  // The fixed pages have ids below zero and don't end. This comes before the loop, which then goes
  // through the new list.
  if (chosen >= 0 && !EventManager::GetEventData(chosen)) completed();
  // Only the times are written in each frame. Rows that have no cell at the moment are passed
  // over, and so are the fixed pages.
  for (size_t i = 0; i < listed.size(); ++i)
    if (Object* cell = contentLeft->at(int(i)))
      if (const EventData* event = EventManager::GetEventData(listed[i])) cell->get<EventButton>()->time->text = event->timeText();
}
void UIEvent::button(EventButton& cell, int index) {
  int id = listed.at(size_t(index));
  const EventData* event = EventManager::GetEventData(id);
  cell.chosen->setActive(id == chosen);
  cell.picture->picture = event ? event->look() : Picture::named(id == kGiftCode ? "Events/codes" : "Events/calendar");
  cell.name->text =
      event ? event->text("key_des_btn_left") : MutilLanguage::getStringWithKey(id == kGiftCode ? "Free_gift_code" : "Daily_sign");
  // The cell may have belonged to an event before, and onFrame() writes no time for a fixed page,
  // so an old one would stay.
  if (!event) cell.time->text.clear();
  cell.badge->setActive(event ? waits(*event) : id == kMonthlyGift && UIGiftMonth::waits());
  Button& button = *cell.get<Button>();
  // The cell is filled again and again; without this the listeners would pile up and choose former
  // events too.
  button.click.clear();
  // Holds the id and not the index, as the list may have changed its order by the click.
  button.click.listen(*this, [this, id] { choose(id); });
}

void openEvents(EEventName kind) {
  UIManager& screens = *UIManager::Instance();
  screens.Open(UIName::EVENT, 0, 2);
  auto* hub = screens.GetUIActive<UIEvent>(UIName::EVENT);
  // Comes after the opening, because Show() makes its own choice. Without such an event that
  // choice stays.
  if (const EventData* event = EventManager::GetEventData(kind); event && hub) hub->choose(event->eventId);
}
