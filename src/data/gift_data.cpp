/*
 * Answers what a reward looks like and is called, from one item table that is read on first use
 * and then kept. GiftData passes its own type to ItemData, and both getters go through one lookup
 * that logs a missing entry and falls back on an empty item. Apart from that, rewards of the same
 * kind are merged into a list here.
 */
#include "data/gift_data.h"

#include "engine/core/json.h"
#include "engine/core/log.h"
#include "sdk/languages.h"

RECORD(GiftData, rewardType, amount)

namespace {
struct Item {
  Picture icon;
  std::string name;  // a text's key
};
}  // namespace
RECORD(Item, icon, name)

static const std::map<RewardType, Item>& items() {
  static const auto all = readTable<std::map<RewardType, Item>>("Tables/items");
  return all;
}
static const Item& itemOf(RewardType type) {
  static const Item unknown;
  auto found = items().find(type);
  if (found == items().end()) {
    std::string name = nameOf(type);
    logError("Tables/items.json has no " + name);
    return unknown;
  }
  return found->second;
}
bool ItemData::has(RewardType type) { return items().contains(type); }
Picture ItemData::GetIcon(RewardType type) { return itemOf(type).icon; }
std::string ItemData::GetItemName(RewardType type) { return MutilLanguage::getStringWithKey(itemOf(type).name); }
Picture GiftData::Icon() const { return ItemData::GetIcon(rewardType); }
std::string GiftData::Name() const { return ItemData::GetItemName(rewardType); }

bool startsWith(RewardType type, std::string_view prefix) { return nameOf(type).starts_with(prefix); }
void addGift(Gifts& all, const GiftData& gift) {
  auto same = std::find_if(all.begin(), all.end(), [&](const GiftData& each) { return each.rewardType == gift.rewardType; });
  if (same == all.end()) return all.push_back(gift);
  // Summed in 64 bits and capped: 2,000,000,000 + 500,000,000 gives 2,147,483,647.
  same->amount = int(std::min<int64_t>(INT32_MAX, int64_t(same->amount) + gift.amount));
}
