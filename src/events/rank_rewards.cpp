/*
 * Fills a recycled list with one row per reward tier, deriving each range of places from the tier
 * before it.
 */
#include "events/rank_rewards.h"

#include "engine/ui/label.h"
#include "engine/ui/lists.h"
#include "ui/reward_list.h"

COMPONENT(RewardScrollViewCM, Component, places)

void RewardScrollViewCM::Initialized(const std::vector<EventRankGift>& tiers) {
  RecycleList& list = *get<RecycleList>();
  list.fill = [this, tiers](Object& row, int i) {
    const EventRankGift& tier = tiers.at(size_t(i));
    // Tiers must be sorted by require, the last place they cover: 1, 3 and 10 give "1", "2 - 3"
    // and "4 - 10".
    int first = i == 0 ? 1 : tiers[size_t(i) - 1].require + 1;
    std::string text = std::to_string(first);
    if (first < tier.require) (text += " - ") += std::to_string(tier.require);
    row.child("Trophy")->setActive(places && i == 0);
    row.child("Places")->get<Label>()->text = places ? text : "";
    row.child("Gifts")->get<RewardListUI>()->Initialized(giftsOf(tier.gifts), false);
  };
  list.show(int(tiers.size()));
}
