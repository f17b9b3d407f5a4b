/*
 * Draws what chests, random gifts and beaten enemies contain. Gifts come from groups of rows in
 * which a row may name another group, and chests combine cards picked from such groups with
 * amounts from fixed ranges. Battle drops use a table of sets: one set is chosen for the level,
 * and one item of it falls to at most one enemy. The draws only return their results and credit
 * nothing to the player. Between battles two things carry over, the step between chest levels and
 * the level of the last opened chest.
 */
#include "data/rewards.h"

#include "data/data_manager.h"
#include "data/formulas.h"
#include "engine/core/json.h"
#include "engine/core/log.h"

using RewardGroup = BDataGroup<RewardRow, RewardType, RewardType>;
using RewardTable = BDataCtrl<RewardGroup, RewardType>;
RECORD(RewardRow, dataType, change, MinAmount, MaxAmount)
RECORD(RewardGroup, groupType, change, initDataGroup)
ENUM(EDropSetItem, SET_DROP_ITEM_NONE, SET_DROP_ITEM_NORMAL, SET_DROP_ITEM_RARE, SET_DROP_ITEM_EPIC)
RECORD(DropItem, rewardType, amount, chance)
RECORD(SetDropItem, setItemType, change, dropItems)
RECORD(BaseBoosterData, dataType, price)

using R = RewardType;

// Enemies of the campaign drop chests: from which level on, and how many levels lie between two.
static const Saved<bool> cfCanDropChest{"cf_can_drop_item", false, remote};
// Chests come only above this level, not at it.
static const Saved<int> cfLevelDropChest{"cf_level_drop_chest", 3, remote};
static const Saved<int> cfStepLevelDropChestMin{"cf_step_level_drop_chest_min", 2, remote},
    cfStepLevelDropChestMax{"cf_step_level_drop_chest_max", 3, remote};

static RewardTable& table() {
  // The table is read and set up once, at the first use, before anyone can look up a group in it.
  static RewardTable all = [] {
    RewardTable read;
    read.initListGroup = readTable<std::vector<RewardGroup>>("Tables/rewards");
    read.Setup();
    return read;
  }();
  return all;
}

std::optional<GiftData> RewardData::GetLoopGiftDataRandom(RewardType group) {
  // No value means that the type isn't a group, which lets grant try this on every gift.
  if (!table().Has(group)) return std::nullopt;
  RewardRow row = table().GetDataGroup(group).GetDataRandom();
  RewardType type = row.dataType;
  // A drawn row may name a group again, so this goes on until a plain type is reached. The amount
  // still comes from the first row's range, whatever the inner rows say. The limit turns a circle
  // in the table into an error instead of an endless loop.
  for (int i = 0; table().Has(type); ++i) {
    if (i > 20) throw std::logic_error("the groups of Tables/rewards.json lead in a circle");
    type = table().GetDataGroup(type).GetDataRandom().dataType;
  }
  return GiftData{type, playRandom().range(row.MinAmount, row.MaxAmount)};
}

// --- chests ------------------------------------------------------------------------------------------------------------------------------
static int among(int low, int high) { return playRandom().range(low, high + 1); }

// Shuffling and cutting gives different rows each time, so a card repeats only if the groups list
// it twice. Every row is equally likely here. The result may be shorter than count, or empty, and
// callers must cope with that.
static std::vector<RewardType> cards(std::initializer_list<RewardType> groups, size_t count) {
  std::vector<RewardType> pool;
  for (RewardType group : groups)
    if (table().Has(group))
      for (const RewardRow& row : table().GetDataGroup(group).initDataGroup) pool.push_back(row.dataType);
  S_RandomU::Shuffle(pool);
  if (pool.size() < count) logError("Tables/rewards.json has too few cards for a chest");
  pool.resize(std::min(pool.size(), count));
  return pool;
}

static Gifts dropChest() {
  static constexpr RewardType kBands[][2] = {{R::EVOLUTION_CARD_TYPE_C, R::EVOLUTION_CARD_TYPE_D},
                                             {R::EVOLUTION_CARD_TYPE_B, R::EVOLUTION_CARD_TYPE_D},
                                             {R::EVOLUTION_CARD_TYPE_A, R::EVOLUTION_CARD_TYPE_C},
                                             {R::EVOLUTION_CARD_TYPE_S, R::EVOLUTION_CARD_TYPE_B},
                                             {R::EVOLUTION_CARD_TYPE_SSS, R::EVOLUTION_CARD_TYPE_A}};
  int level = GameRes::GetLevel(Level_type::Normal);
  // Levels 15 to 24 give band 1, 25 to 34 band 2, and 45 to 54 band 4, the last row. Everything
  // outside 15 to 54 uses band 0, which keeps the index within the table.
  int band = level < 15 || level >= 55 ? 0 : (level - 5) / 10;
  Gifts gifts;
  // Both groups of the band go into one pool, so the three cards may all come from the same group.
  for (RewardType card : cards({kBands[band][0], kBands[band][1]}, 3)) gifts.push_back({card, among(1, 5)});
  gifts.push_back({R::GEM, among(1, 3)});
  gifts.push_back({R::GOLD, formulas::goldInChest(among(1000, 2999))});
  return gifts;
}

Gifts RewardData::GetGiftChest(RewardType chest) {
  auto card = [](int low, int high) {
    int amount = among(low, high);
    auto drawn = cards({R::EVOLUTION_CARD_TANK_RANDOM}, 1);
    // Plain tank cards stand in when the group has no rows, so the chest still holds the promised
    // number.
    return GiftData{drawn.empty() ? R::EVOLUTION_CARD_TANK : drawn[0], amount};
  };
  auto gold = [](int low, int high) { return formulas::goldInChest(among(low, high)); };
  switch (chest) {
    case R::CHEST_COMMON:
      return {card(20, 30), {R::EVOLUTION_CARD_TANK, among(10, 14)}, {R::GOLD, gold(3000, 5000)}};
    case R::CHEST_EPIC:
      return {card(50, 80), {R::EVOLUTION_CARD_TANK, among(20, 30)}, {R::GOLD, gold(3000, 5000)}};
    case R::CHEST_SPECIAL:
      return {card(100, 150), {R::EVOLUTION_CARD_TANK, among(40, 50)}, {R::GOLD, gold(3000, 5000)}};
    case R::CHEST_SUPPER:
      return {card(150, 300), {R::EVOLUTION_CARD_TANK, among(100, 199)}, {R::GOLD, gold(30000, 50000)}};
    case R::CHEST_FREE_1:
      return {{R::GOLD, formulas::goldForFilm(gold(1500, 3000))}, {R::GEM, among(7, 15)}};
    case R::CHEST_FREE_2: {
      // Only the type of the booster is used, its drawn amount isn't. ITEM_HP takes its place if
      // the group is missing from the table.
      auto booster = GetLoopGiftDataRandom(R::ITEM_BOOSTER_RANDOM);
      return {card(5, 15), {R::GEM, among(7, 15)}, {booster ? booster->rewardType : R::ITEM_HP, among(0, 1)}};
    }
    case R::CHEST_FREE_3:
      return {card(100, 150), {R::GOLD, formulas::goldForFilm(gold(1500, 3000))}};
    case R::CHEST_DROP:
      return dropChest();
    default:
      // A type that is no chest gives an empty list, not an error.
      return {};
  }
}

// --- drops -------------------------------------------------------------------------------------------------------------------------------
static std::vector<SetDropItem>& dropSets() {
  static auto sets = readTable<std::vector<SetDropItem>>("Tables/drops");
  return sets;
}
static const SetDropItem& setOf(EDropSetItem type) {
  for (const SetDropItem& set : dropSets())
    if (set.setItemType == type) return set;
  logWarning("Not set item " + nameOf(type) + ". You need set-up");
  // The first set serves for one that isn't in the table. With no sets at all, at throws.
  return dropSets().at(0);
}
// Nobody gets a second one by beginning a battle anew, nor those of old levels afterwards: each win makes the campaign's level a new one.
static const Saved<int> chestAtLevel{"level_of_last_chest", 0, travels};
void openedDroppedChest() { chestAtLevel = GameRes::GetLevel(Level_type::Normal); }
// With the last chest opened at level 12 and the campaign still there, level 12 and a replay of
// level 4 are both refused. Once 12 is won the campaign is at 13, and level 13 is allowed again.
static bool hadChest(int level) {
  int now = GameRes::GetLevel(Level_type::Normal);
  if (chestAtLevel > now) chestAtLevel = now;   // a damaged one
  return std::min(level, now) <= chestAtLevel;  // a revenge may lie beyond the campaign
}
static const SetDropItem& chooseSet(int level) {
  // A negative level stands for no campaign level: any set may come, by its chance, and the rules
  // for chests don't apply.
  if (level < 0) {
    tables::sortByChance(dropSets());
    return tables::byChance(dropSets());
  }
  int step = DataManager::stepLevelDropChest;
  // Zero is handled apart since a remainder by it is undefined. With a step of 3 and chests
  // allowed above level 3, the first due levels are 6 and 9.
  bool due = step == 0 ? level == 0 : level % step == 0;
  if (!due || level <= cfLevelDropChest || !cfCanDropChest || hadChest(level)) return setOf(EDropSetItem::SET_DROP_ITEM_NONE);
  // Drawn anew only when a chest is due, so the distance to the next one varies. This already
  // happens when the drops are planned, not when the chest is opened.
  DataManager::stepLevelDropChest = among(cfStepLevelDropChestMin, cfStepLevelDropChestMax);
  return setOf(EDropSetItem::SET_DROP_ITEM_RARE);
}

// Returns one entry for each enemy in order, an empty DropItem where nothing falls. The one item
// is chosen beforehand and copied, so a later sort of the sets can't change it.
std::vector<DropItem> dropsOfLevel(int levelIndex, int enemies) {
  constexpr int kForcedAfter = 5;  // enemies that dropped nothing
  const std::vector<DropItem>& items = chooseSet(levelIndex).dropItems;
  std::optional<DropItem> waiting;
  if (!items.empty()) waiting = items[playRandom().range(0, int(items.size()))];
  std::vector<DropItem> drops;
  for (int i = 0, missed = 0; i < enemies; ++i) {
    bool last = i == enemies - 1;
    // The chance is in per cent and rolled anew for each enemy. After five misses the sixth drops
    // for certain, unless it is the last, which never drops anything. A battle of six enemies can
    // thus end without a drop.
    bool drop = !last && waiting && (playRandom().range(0.0f, 100.0f) <= waiting->chance || missed == kForcedAfter);
    drops.push_back(drop ? *waiting : DropItem{});
    if (drop)
      waiting.reset();
    else
      ++missed;
  }
  return drops;
}

// --- boosters ----------------------------------------------------------------------------------------------------------------------------
const std::vector<BaseBoosterData>& boosters() {
  static const auto all = readTable<std::vector<BaseBoosterData>>("Tables/boosters");
  return all;
}
// The pointer leads into a table that is never changed after reading, so it may be kept. Null
// means that the type is no booster.
const BaseBoosterData* boosterOf(RewardType type) {
  for (const BaseBoosterData& booster : boosters())
    if (booster.dataType == type) return &booster;
  return nullptr;
}
int BaseBoosterData::GetBooster() const { return GameRes::getRes(dataType); }
void BaseBoosterData::Use(int value) const {
  // Does nothing for zero or a negative value, which would otherwise add boosters, or when none is
  // left.
  if (value > 0 && HasBooster()) GameRes::AddRes(dataType, -value, "use_item");
}
