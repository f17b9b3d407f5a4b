// What is kept of each timed event. The keys bear its id, so that none finds what an earlier one left; only currencies are shared.
#pragma once
#include "base/saved.h"
#include "engine/core/type.h"
#include "events/event_data.h"

namespace EventPlayerPrefs {
// Of a fetched list: whether it adds to the one that is kept, and whether an event that is known is replaced whole.
inline const Saved<bool> AbleUpdateEventData{"event_able_update_data", true, remote},
    cfUpdateAllEvent{"cf_event_update_all", false, remote};

inline const SavedEach<int> EventAllCollection{"event_all_collection_0_*", 0, travels};  // by currency
inline const SavedEach<int> EventCollection{"event_collection_*", 0, travels};           // by id, kind and currency

// --- rewards: of the list "", "vip" or "first_unlock"
inline const SavedEach<bool> claims{"*event_gift_claim*", false, travels};
inline Saved<bool> ClaimEventGift(const std::string& list, RewardType currency, int id, EEventName kind, int gift) {
  return claims(list, nameOf(currency), id, kind, gift);
}
inline const SavedEach<int> exchanges{"*event_res_inventory_*", 0, travels};
inline Saved<int> EventResInventory(const std::string& list, RewardType currency, int id, EEventName kind, int gift) {
  return exchanges(list, nameOf(currency), id, kind, gift);
}

// --- rankings
// Events whose reward was handed out: "7,12,".
inline const Saved<std::string> CacheClaimdGiftRankEvent{"cache_claimd_gift_rank_event", "", travels};
bool CanReceiveGiftRank(int id);
void ClaimRankGift(int id);
inline const SavedEach<bool> UpdateLastEventRanking{"event_player_rank_update_*", false, travels};  // by id: the final score was sent

// --- quests
inline const SavedEach<int> EventQuestProgress{"event_quest_progress*", 0, travels};  // by id, kind and task
inline const SavedEach<bool> EventClaim{"event_quest_claim_*", false, travels};       // and by the quest's place

// --- the tank pass
inline const SavedEach<bool> UnlockVip{"event_vip_collection_*", false, travels};   // by id and kind
inline const SavedEach<int> IndexTask{"idx_task*", 0, travels};                     // by id: its level, from 0 on
inline const SavedEach<int> ProgressOneTask{"progress_one_task*", 0, travels};      // by id and task
inline const SavedEach<int> IndexOneTask{"idx_one_task*", 0, travels};              // the step it is at
inline const SavedEach<bool> ClaimOneTask{"can_claim_one_task_*", false, travels};  // and by step
}  // namespace EventPlayerPrefs
