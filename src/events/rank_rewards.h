// What each place of a ranking brings, as a list.
#pragma once
#include "engine/core/object.h"
#include "events/event_data.h"

class RewardScrollViewCM : public Component {
 public:
  bool places = true;  // no: everybody gets the same

  void Initialized(const std::vector<EventRankGift>& tiers);
};
