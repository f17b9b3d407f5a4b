// What is kept of each timed event. The keys bear its id, so that none finds what an earlier one left; only currencies are shared.
#pragma once
#include "base/saved.h"
#include "engine/core/type.h"
#include "events/event_data.h"

namespace EventPlayerPrefs {
template <class... Parts>
std::string key(const Parts&... parts) {
  std::ostringstream text;
  (text << ... << parts);
  return text.str();
}

// Of a fetched list: whether it adds to the one that is kept, and whether an event that is known is replaced whole.
inline const Saved<bool> AbleUpdateEventData{"event_able_update_data", true}, cfUpdateAllEvent{"cf_event_update_all", false};

inline Saved<int> EventAllCollection(RewardType currency) { return {key("event_all_collection_0_", int(currency)), 0}; }
inline Saved<int> EventCollection(int id, EEventName kind, RewardType currency) {
  return {key("event_collection_", id, "_", int(kind), "_", int(currency)), 0};
}

// --- rewards: of the list "", "vip" or "first_unlock"
inline Saved<bool> ClaimEventGift(const std::string& list, RewardType currency, int id, EEventName kind, int gift) {
  return {key(list, "event_gift_claim", nameOf(currency), "_", id, "_", int(kind), "_", gift), false};
}
inline Saved<int> EventResInventory(const std::string& list, RewardType currency, int id, EEventName kind, int gift) {
  return {key(list, "event_res_inventory_", nameOf(currency), "_", id, "_", int(kind), "_", gift), 0};
}

// --- rankings
inline const Saved<std::string> CacheClaimdGiftRankEvent{"cache_claimd_gift_rank_event",
                                                         ""};  // events whose reward was handed out: "7,12,"
bool CanReceiveGiftRank(int id);
void ClaimRankGift(int id);
inline Saved<bool> UpdateLastEventRanking(int id) { return {key("event_player_rank_update_", id), false}; }  // the final score was sent

// --- the tank pass
inline Saved<bool> UnlockVip(int id, EEventName kind) { return {key("event_vip_collection_", id, "_", int(kind)), false}; }
inline Saved<int> IndexTask(int id) { return {key("idx_task", id), 0}; }  // its level, from 0 on
inline Saved<int> ProgressOneTask(int id, ETaskName task) { return {key("progress_one_task", id, "_", int(task)), 0}; }
inline Saved<int> IndexOneTask(int id, ETaskName task) { return {key("idx_one_task", id, "_", int(task)), 0}; }  // the step it is at
inline Saved<bool> ClaimOneTask(int id, ETaskName task, int step) {
  return {key("can_claim_one_task_", id, "_", int(task), "_", step), false};
}
}  // namespace EventPlayerPrefs
