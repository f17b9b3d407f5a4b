/*
 * Turns the quests of an event into rows with a text, a picture, progress, gifts, and what their
 * buttons do. Refresh() takes the quests that can be done, starts each row with questOf(), adds
 * what is special to the quest and hands them to showQuests(), which sorts them and fills the
 * list. The row's claim looks up the event and the quest again by their ids, then gives the gifts
 * through DataManager. The same choice of quests decides whether something waits to be claimed, so
 * a hidden quest lights no badge.
 */
#include "menus/events/event_quests.h"

#include "data/data_manager.h"
#include "data/name_ctrl.h"
#include "data/tanks.h"
#include "engine/ui/label.h"
#include "engine/ui/lists.h"
#include "events/event_manager.h"
#include "menus/events/event_panels.h"
#include "menus/events/go_to_play.h"
#include "sdk/languages.h"
#include "sound/audio_manager.h"
#include "ui/text_mutil.h"

COMPONENT(EventQuestUI, Component, holdQuest, how)

static Picture pictureOf(ETaskName task) {
  static const std::map<ETaskName, const char*> pictures{{ETaskName::COMPLETE_ADVENTURE, "Icons/map"},
                                                         {ETaskName::COMPLETE_DAILY_QUEST, "Icons/tick"},
                                                         {ETaskName::WIN_SURVIVAL, "Icons/flame"},
                                                         {ETaskName::WIN_PvsP, "Icons/attack"},
                                                         {ETaskName::WIN_BOSSMODE, "Icons/boss"},
                                                         {ETaskName::EXCHANGE_REWARD_EVENT, "Icons/shop"},
                                                         {ETaskName::SLOTMACHINE, "Rewards/CHIP_SLOTMACHINE_1"},
                                                         {ETaskName::SPIN, "Rewards/SpinTicket"},
                                                         {ETaskName::CHALLENGE_BOSS_GUILD, "Icons/guild"}};
  // A task that is tied to a tank shows that tank, whatever the table says. A task that is in
  // neither gets the star.
  if (const Tank* tank = tankOf(task)) return ItemData::GetIcon(tank->rewardType);
  auto found = pictures.find(task);
  return Picture::named(found == pictures.end() ? "Icons/star" : found->second);
}
ShownQuest questOf(const EventData& event, ETaskName task, const std::string& text, int require) {
  const Tank* tank = tankOf(task);
  ShownQuest quest;
  // The text can take two values: the number required, then the tank's name, which is empty for a
  // task without a tank.
  quest.text = event.text(text, {std::to_string(require), tank ? MutilLanguage::getStringWithKey(tank->name) : ""});
  quest.picture = pictureOf(task);
  quest.require = require;
  quest.over = !event.isRunning();
  // Outside the event's time the row gets no way to the game.
  if (!quest.over) quest.go = [task] { GoToPlay(task); };
  return quest;
}
void showQuests(RecycleList& list, std::vector<ShownQuest> quests, Component& listener) {
  sortQuests(quests);
  // Counted before the quests are moved into the fill below, which leaves the vector without them.
  int count = int(quests.size());
  // The fill owns the quests, because rows are drawn after this function has returned. The
  // listener is held by reference and must live as long as the list uses this fill.
  list.fill = [quests = std::move(quests), &listener](Object& row, int i) { row.get<QuestRow>()->show(quests.at(size_t(i)), listener); };
  list.count() == count ? list.refill() : list.show(count);
}

// --- of an event -------------------------------------------------------------------------------------------------------------------------
std::vector<const EventQuest*> EventQuestUI::of(const EventData& event) {
  // The pointers lead into the event's own list, so they are for use at once and not to be kept.
  std::vector<const EventQuest*> all;
  for (const EventQuest& quest : event.EventQuests)
    if (canBeDone(quest.eventQuestName)) all.push_back(&quest);
  return all;
}
bool EventQuestUI::waits(const EventData& event) {
  return std::ranges::any_of(of(event), [](const EventQuest* quest) { return quest->IsComplete() && quest->CanClaim(); });
}
void EventQuestUI::onStart() { closes(*this); }
void EventQuestUI::Show(int eventId) {
  id = eventId;
  object->setActive(true);
  // Empties the list, so that an event with as many quests as the last one isn't taken for the
  // same list and merely refilled.
  holdQuest->show(0);
  Refresh();
}
void EventQuestUI::Refresh() {
  const EventData* event = EventManager::GetEventData(id);
  if (!event) return object->setActive(false);
  // An event that isn't running is either still to come or over, and the line above the quests
  // says which.
  UIExtention::SetText(how.get(), event->isRunning()                             ? "event_quests_how"
                                  : event->status == EEventStatus::PREVIEW_EVENT ? "tasks_soon"
                                                                                 : "tasks_over");
  std::vector<ShownQuest> quests;
  for (const EventQuest* quest : of(*event)) {
    ShownQuest shown = questOf(*event, quest->eventQuestName, quest->keyDescription, quest->require);
    // Replaces the way that questOf() has set, as a quest can name its own destination.
    if (event->isRunning()) shown.go = [to = quest->eventInstructions.linkGoTo, task = quest->eventQuestName] { GoToPlay(to, task); };
    shown.progress = quest->Progress();
    shown.open = quest->CanClaim();
    // The event's currency comes first among the gifts, and a quest that brings none of it gets no
    // entry for it.
    if (quest->collection > 0) shown.gifts = {{event->eventCollectionUse, quest->collection}};
    for (const GiftData& gift : giftsOf(quest->giftsQuest)) addGift(shown.gifts, gift);
    // Keeps the quest's m_id instead of a pointer, since the events may be loaded anew while the
    // row is in sight. If the event or the quest is gone, nothing is given and the panel is drawn
    // again, or closed when there is no event.
    shown.claim = [this, place = quest->m_id] {
      const EventData* event = EventManager::GetEventData(id);
      if (!event) return Refresh();
      auto quest = std::ranges::find(event->EventQuests, place, &EventQuest::m_id);
      if (quest == event->EventQuests.end()) return Refresh();
      DataManager::ReceiveGift(false, false, NameCtrl::EventFill, {}, EventManager::claimQuest(*event, *quest));
      audio().PlayReceiveRewardFx();
    };
    quests.push_back(shown);
  }
  showQuests(*holdQuest, std::move(quests), *this);
}
