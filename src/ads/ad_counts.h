// What is counted of interstitials and films that pay: how many the day still has, how many there ever were, and what the makers are told.
#pragma once
#include "base/saved.h"

struct ObjectAdsCf;

namespace adCounts {
inline const Saved<int> fullsLeft{"mem_ads_count_showFull", 0}, giftsLeft{"mem_ads_count_showGift", 0};  // today
inline const Saved<int> fullsSeen{"count_full_4_point", 0}, giftsSeen{"count_gift_4_point", 0};          // ever

void beginDay(const ObjectAdsCf& config);  // if it is one
int64_t sinceFirstOpen();                  // milliseconds; the first call begins them
void logShown(bool isFull, const std::string& placement);
}  // namespace adCounts
