// Random rewards: what a chest holds, which card a "card of rarity A" becomes, and what enemies drop. Tables: rewards, drops.
#pragma once
#include <optional>

#include "base/tables.h"
#include "data/gift_data.h"

struct Level;

struct RewardRow : BData<RewardType> {  // dataType may be the key of another group
  int MinAmount = 1, MaxAmount = 2;     // the upper one isn't reached
};
struct RewardData {
  // Any of the group, followed through the groups that it names. None when there is no such group.
  static std::optional<GiftData> GetLoopGiftDataRandom(RewardType group);
  static Gifts GetGiftChest(RewardType chest);  // anew each time; empty for what is no chest
};

struct DropItem {
  RewardType rewardType = RewardType::NONE;  // NONE: nothing drops
  int amount = 0;
  float chance = 100;
};
enum class EDropSetItem { SET_DROP_ITEM_NONE = -1, SET_DROP_ITEM_NORMAL, SET_DROP_ITEM_RARE, SET_DROP_ITEM_EPIC };
struct SetDropItem {
  EDropSetItem setItemType{};
  float change = 0;
  std::vector<DropItem> dropItems;
};
// One drop for each enemy of a campaign level, in the order in which they fall. The last one never drops anything.
std::vector<DropItem> dropsOfLevel(int levelIndex, int enemies);
void openedDroppedChest();  // no level up to the campaign's brings another one

// Boosters chosen before a run.
struct BaseBoosterData {
  RewardType dataType = RewardType::NONE;
  int price = 0;  // gems

  int GetBooster() const;
  bool HasBooster() const { return GetBooster() > 0; }
  void Use(int value = 1) const;
};
const std::vector<BaseBoosterData>& boosters();
const BaseBoosterData* boosterOf(RewardType type);
