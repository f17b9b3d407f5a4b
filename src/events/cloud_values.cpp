// What the player's record carries of timed events. It may be applied before the events are known: then it waits for them.
#include "base/cache_file.h"
#include "base/cloud_save.h"
#include "base/numbers.h"
#include "data/data_manager.h"
#include "engine/core/json.h"
#include "events/event_manager.h"
#include "events/event_player_prefs.h"

namespace prefs = EventPlayerPrefs;

namespace {
// Index i means the same event in each list, because states() pushes to all of them once per event
// and synEventData() reads them with one index. listCacheClaimGiftRank stands apart: it is one
// text for the whole record.
struct DataEventUser {  // side by side, an event each
  std::vector<int> listEventId, listCollectionValue;
  std::vector<RewardType> listCollectionType;
  std::vector<std::string> listStateGift, listStateGiftVip;  // "1,0,": claimed or not
  std::vector<int> listStateVip, listIndexTask;
  std::string listCacheClaimGiftRank;
};
}  // namespace
RECORD(DataEventUser, listEventId, listCollectionValue, listCollectionType, listStateGift, listStateGiftVip, listStateVip, listIndexTask,
       listCacheClaimGiftRank)

static const char* const kFile = "cache_event_syn_data.gggdet";

// The free rewards set the number of flags for the "vip" row too, which fits the pass because
// EventData::Init() makes both rows equally long. With two rewards and only the first claimed, the
// flags are 1 and 0.
static std::string claims(const std::string& list, const EventData& event) {
  std::vector<int> claimed;
  for (size_t i = 0; i < event.EventGifts.size(); ++i)
    claimed.push_back(prefs::ClaimEventGift(list, event.eventCollectionUse, event.eventId, event.eventName, int(i)));
  return cloudSave::commaText(claimed);
}
static Json states() {
  // Events that have closed leave the list here, so the record doesn't name them.
  EventManager::UpdateEvent();
  DataEventUser all;
  for (const EventData& event : EventManager::list()) {
    all.listEventId.push_back(event.eventId);
    all.listCollectionValue.push_back(prefs::EventAllCollection(event.eventCollectionUse));
    all.listCollectionType.push_back(event.eventCollectionUse);
    all.listStateGift.push_back(claims("", event));
    all.listStateGiftVip.push_back(event.EventVipGifts.empty() ? "" : claims("vip", event));
    all.listStateVip.push_back(prefs::UnlockVip(event.eventId, event.eventName));
    all.listIndexTask.push_back(prefs::IndexTask(event.eventId));
  }
  all.listCacheClaimGiftRank = prefs::CacheClaimdGiftRankEvent;
  return toJson(all);
}

// Of an event that is over nothing is needed any more.
static void synEventData(const DataEventUser& all, size_t i) {
  const EventData* event = EventManager::GetEventData(all.listEventId[i]);
  if (!event) return;
  auto number = [&](const std::vector<int>& list) { return cloudSave::at(list, i); };
  auto claim = [&](const std::string& list, const std::vector<std::string>& states) {
    std::vector<int> claimed = i < states.size() ? S_ParseString::ParseStringToInt(states[i], ',') : std::vector<int>();
    // The shorter side sets the limit: flags 1,0,1 for an event that now has two rewards set
    // rewards 0 and 1, and the third flag is dropped. Without an entry in the record nothing is
    // touched.
    for (size_t gift = 0; gift < std::min(claimed.size(), event->EventGifts.size()); ++gift)
      prefs::ClaimEventGift(list, event->eventCollectionUse, event->eventId, event->eventName, int(gift)) = claimed[gift] == 1;
  };
  claim("", all.listStateGift);
  claim("vip", all.listStateGiftVip);
  bool vip = number(all.listStateVip) == 1;
  prefs::UnlockVip(event->eventId, event->eventName) = vip;
  // The gift for unlocking counts as claimed whenever the premium row is unlocked, so restoring a
  // record doesn't offer it again.
  prefs::ClaimEventGift("first_unlock", event->eventCollectionUse, event->eventId, event->eventName, 0) = vip;
  int total = std::max(0, number(all.listCollectionValue));
  prefs::EventAllCollection(event->eventCollectionUse) = total;
  // Both amounts must be written: settleTotals() can later copy the event's own amount over the
  // currency's total, and a total alone would be lost.
  prefs::EventCollection(event->eventId, event->eventName, event->eventCollectionUse) = total;
  prefs::IndexTask(event->eventId) = std::max(0, number(all.listIndexTask));
}
void replayEventsOfRecord() {
  if (DataManager::HasSynEventData || !EventManager::IsEventAble()) return;
  // Set before loading, so a missing file counts as done too. While no events are known the flag
  // stays false, and a later call tries again.
  DataManager::HasSynEventData = true;
  auto all = S_BinaryU::LoadClassData<DataEventUser>(kFile);
  if (!all) return;
  for (size_t i = 0; i < all->listEventId.size(); ++i) synEventData(*all, i);
  prefs::CacheClaimdGiftRankEvent = all->listCacheClaimGiftRank;
}

static const CloudValue eventRecord{
    "dataEvent", 12, states, [](const Json& record) {
      DataEventUser all;
      DataManager::HasSynEventData = true;
      if (!cloudSave::has(record, "dataEvent") || fromJson(all, record["dataEvent"], "dataEvent", JsonRules::Lenient) > 0) return;
      // The flag turns false only once the file is saved, which lets the replay run. If saving
      // fails it stays true, and an older file isn't applied instead.
      DataManager::HasSynEventData = !S_BinaryU::SaveClassData(all, kFile);
      replayEventsOfRecord();
    }};
// How much he has of each currency, and the first event that uses it: for whoever looks at the record.
static Json ofCurrencies(int (*value)(const EventData&)) {
  Json all;
  // The three lists below walk the events in the same order and skip repeated currencies the same
  // way, so their entries line up by position.
  std::set<RewardType> met;
  EventManager::UpdateEvent();
  for (const EventData& event : EventManager::list())
    if (met.insert(event.eventCollectionUse).second) all.push_back(value(event));
  return all;
}
// For values that are written into the record but have nothing to apply when it is read.
static void nothing(const Json&) {}
static const CloudValue currencies[] = {
    {"collectionType", 12, [] { return ofCurrencies([](auto& event) { return int(event.eventCollectionUse); }); }, nothing},
    {"collectionValues", 12,
     [] { return ofCurrencies([](auto& event) { return int(prefs::EventAllCollection(event.eventCollectionUse)); }); }, nothing},
    {"idEvent", 12, [] { return ofCurrencies([](auto& event) { return event.eventId; }); }, nothing}};
// This version has no such things.
static const CloudKeys ofOthers{"*event_gift_progress_*", "e_index_quest_*", "event_is_active_pack*"};
