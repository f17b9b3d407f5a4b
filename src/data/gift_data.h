// One reward: what, and how much. Lists of it travel from every feature that hands something out to the grant, the popups and the saves.
#pragma once
#include <string>
#include <vector>

#include "base/reward_type.h"
#include "engine/core/type.h"
#include "engine/draw/picture.h"

struct GiftData {
  RewardType rewardType = RewardType::NONE;
  int amount = 0;

  Picture Icon() const;      // from the item table
  std::string Name() const;  // in the player's language
};
using Gifts = std::vector<GiftData>;
void addGift(Gifts& all, const GiftData& gift);  // to one of its kind, if there is one

// What a table gives away. It names the gold of the first level; whoever reads it gets as much as that is worth by now.
struct GivenGifts {
  Gifts onFirstLevel;

  operator Gifts() const;
};
template <>
struct TypeFor<GivenGifts> {  // written as the list that it holds
  using type = ListType<GiftData>;
};

// The item table: an icon and a name for every kind of reward that can be shown.
struct ItemData {
  static bool has(RewardType type);
  static Picture GetIcon(RewardType type);
  static std::string GetItemName(RewardType type);
};
bool startsWith(RewardType type, std::string_view prefix);  // rules go by the names: "CHEST_", "TANK_", "EVOLUTION_CARD_TANK_" ...
