/*
 * Checks, books and pays for what a member buys or earns, with costs and rewards read from
 * guildTables(), his counts kept in GuildManager and goods moved by DataManager. Upgrading,
 * praying and claiming share one order: check, write the new count, then take the price or hand
 * out the gifts. A static initialiser also installs DataManager::guildStats, through which stats
 * draw on the tech levels bought here.
 */
#include "guild/benefits.h"

#include "data/data_manager.h"
#include "events/event_data.h"
#include "guild/guild_manager.h"

static bool canPay(const Gifts& price) {
  return std::ranges::all_of(price, [](const GiftData& each) { return DataManager::GetResourceAmount(each.rewardType) >= each.amount; });
}
// Takes the price by value, so that turning its amounts negative leaves the table that it came
// from alone.
static void pay(Gifts price, const char* where) {
  for (GiftData& each : price) each.amount = -each.amount;
  DataManager::ReceiveGift(false, false, where, {}, price);
}

// --- tech --------------------------------------------------------------------------------------------------------------------------------
static constexpr const char* kTech = "update_guild_tech";

// The table must have a line for the type asked for, as the result of the search is dereferenced
// at once.
const DataGroupGuildTech& guildTech::line(EGuildTechType type) {
  return *std::ranges::find(guildTables().tech, type, &DataGroupGuildTech::type);
}
// A saved level beyond the table counts as the last one, so that level - 1 stays a valid index.
int guildTech::level(EGuildTechType type) { return std::clamp(int(GuildManager::techLevel(type)), 0, int(line(type).data.size())); }
float guildTech::amount(EGuildTechType type, int level) { return level > 0 ? line(type).data.at(size_t(level) - 1).techAmount : 0; }
// With 5 levels in the table and level 2 reached, the price is levels[2], the third entry; at
// level 5 the list is empty.
Gifts guildTech::price(EGuildTechType type) {
  const std::vector<DataGuildTech>& levels = line(type).data;
  size_t next = size_t(level(type));
  return next < levels.size() ? levels[next].requireResource : Gifts();
}
guildTech::Answer guildTech::upgrade(EGuildTechType type) {
  if (GuildManager::levelsToUnlock(type) > 0) return Answer::locked;
  if (level(type) >= int(line(type).data.size())) return Answer::highest;
  // Taken before the level rises, because price() goes by the present level.
  Gifts cost = price(type);
  if (!canPay(cost)) return Answer::tooDear;
  GuildManager::techLevel(type) = level(type) + 1;
  pay(cost, kTech);
  return Answer::done;
}
Gifts guildTech::spent() {
  Gifts all;
  for (const DataGroupGuildTech& line : guildTables().tech)
    for (int i = 0; i < level(line.type); ++i)
      for (const GiftData& cost : line.data[size_t(i)].requireResource) addGift(all, cost);
  return all;
}
guildTech::Answer guildTech::reset(bool free) {
  // Summed up first, as the levels that it is reckoned from are set to 0 below.
  Gifts back = spent();
  // With nothing to give back, neither a free turn nor gems are spent.
  if (back.empty()) return Answer::locked;
  if (free) {
    if (GuildManager::freeRefreshes <= 0) return Answer::tooDear;
    GuildManager::freeRefreshes -= 1;
  } else {
    int gems = guildTables().priceRefresh;
    if (DataManager::GetGem() < gems) return Answer::tooDear;
    DataManager::AddGem(-gems, 0, "refresh_guild_tech", true);
  }
  for (const DataGroupGuildTech& line : guildTables().tech) GuildManager::techLevel(line.type) = 0;
  DataManager::ReceiveGift(true, false, kTech, {}, back);
  return Answer::done;
}

static float brings(EGuildTechType type) { return guildTech::amount(type, guildTech::level(type)); }
// Runs once at program start; the constant is there to have the hook installed.
[[maybe_unused]] static const bool benefitHooks = [] {
  DataManager::guildStats = [](float value, GuildBonus type) {
    using enum EGuildTechType;
    if (DataManager::mode() == GameMode::COMMANDER) return 0.0f;
    // Returns the gain, not the new value: 200 with a tech amount of 5 gives 10. Shield seconds
    // below are a plain amount and ignore the value.
    if (type == GuildBonus::Dame) return value * brings(AddDAME) / 100;
    if (type == GuildBonus::ShieldSeconds) return brings(AddShield);
    return value * (brings(AddHP) + brings(PercentHP)) / 100;
  };
  return true;
}();

// --- prayers -----------------------------------------------------------------------------------------------------------------------------
bool mayPray(const DataGuildPray& prayer, bool byFilm) {
  // Prayers by film and paid ones are counted apart, each against its own limit, and a film needs
  // no resources.
  int most = byFilm ? prayer.maxPrayByAdsInday : prayer.maxPrayInday;
  return GuildManager::prayers(prayer.type, byFilm) < most && (byFilm || canPay({prayer.resourcesNeed}));
}
void pray(const DataGuildPray& prayer, bool byFilm) {
  if (!mayPray(prayer, byFilm)) return;
  GuildManager::prayers(prayer.type, byFilm) += 1;
  if (!byFilm) pay({prayer.resourcesNeed}, "pray_guild");
  DataManager::ReceiveGift(true, false, "pray_guild", {}, prayer.resourcesReceived);
}

// --- achievements ------------------------------------------------------------------------------------------------------------------------
bool canClaimAchievement(const DataGroupArchievementGuild& group, int step) {
  ETypeArchievementGuild type = group.typeArchievement;
  return GuildManager::achievementClaim(type, step) == 0 && GuildManager::achievementPoints(type) >= group.data.at(size_t(step)).require;
}
void claimAchievement(const DataGroupArchievementGuild& group, int step) {
  if (!canClaimAchievement(group, step)) return;
  // Marked before the gifts go out, so that a second call finds the step claimed.
  GuildManager::achievementClaim(group.typeArchievement, step) = 1;
  DataManager::ReceiveGift(true, false, "achievement_guild", {}, group.data.at(size_t(step)).gifts);
}
bool achievementWaits() {
  if (!GuildManager::InGuild()) return false;
  for (const DataGroupArchievementGuild& group : guildTables().achievements)
    for (int step = 0; step < int(group.data.size()); ++step)
      if (canClaimAchievement(group, step)) return true;
  return false;
}
