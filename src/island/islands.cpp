/*
 * Works out what islands consist of and how points turn into houses, stars, opponents and
 * difficulty. The table is read once, its houses are sorted into building order, and ids past its
 * end get an island put together from the lists. Progress is a sum over the whole island, which
 * houseInProgress splits into a house and the points in it; building, garrisons and bonuses rest
 * on that split. The functions return copies, so callers can change what they get without touching
 * the table.
 */
#include "island/islands.h"

#include <set>

#include "engine/core/json.h"
#include "engine/core/log.h"

// Id is not among the listed fields; arrange() sets it from the position, for houses and islands
// alike.
RECORD(DataIslandComponent, loadPath, typeEnemySpawn, require, starsObtained)
RECORD(DataIsland, loadPath, dataComponent)
RECORD(DataStatsIsland, des, type, value)
RECORD(GroupStats, name, data)

namespace {
struct Authored {
  std::vector<DataIsland> dataIslandsDefault;
  // For islands beyond those: a house from each list, and the ground they stand on.
  std::vector<DataIslandComponent> houseEnemy, houseMiniBoss, housePlane, houseBoss, houseMain;
  std::vector<std::string> loadIsland;
  std::vector<GroupStats> baseStats;  // by the house's place
};
RECORD(Authored, dataIslandsDefault, houseEnemy, houseMiniBoss, housePlane, houseBoss, houseMain, loadIsland, baseStats)

// From the first one that is built to the last.
int rankOf(TypeEnemy kind) {
  using enum TypeEnemy;
  // A kind that isn't listed gets 7, the length of the list, and so sorts behind NONE.
  constexpr TypeEnemy order[] = {SMALL, MEDIUM, BIG, MINI_BOSS, PLANE, BOSS, NONE};
  return int(std::find(std::begin(order), std::end(order), kind) - std::begin(order));
}
// The sort is stable, so houses of one kind keep their order from the table. PLANE, SMALL, BIG
// becomes SMALL, BIG, PLANE with the ids 0, 1, 2, and progress is counted in that order.
void arrange(DataIsland& island, int id) {
  island.Id = id;
  auto& houses = island.dataComponent;
  std::stable_sort(houses.begin(), houses.end(),
                   [](const auto& a, const auto& b) { return rankOf(a.typeEnemySpawn) < rankOf(b.typeEnemySpawn); });
  for (size_t i = 0; i < houses.size(); ++i) houses[i].Id = int(i);
}
// Generated islands pick by id modulo the list's size, so an empty list would mean a division by
// zero. A default entry prevents that.
template <class T>
void needRow(std::vector<T>& list) {
  if (!list.empty()) return;
  logError("Tables/islands.json: each list of houses and grounds needs an entry");
  list.emplace_back();
}
const Authored& authored() {
  static const Authored all = [] {
    Authored read = readTable<Authored>("Tables/islands");
    for (auto* houses : {&read.houseEnemy, &read.houseMiniBoss, &read.housePlane, &read.houseBoss, &read.houseMain}) needRow(*houses);
    needRow(read.loadIsland);
    for (size_t i = 0; i < read.dataIslandsDefault.size(); ++i) arrange(read.dataIslandsDefault[i], int(i));
    return read;
  }();
  return all;
}
// Later lines overrule earlier ones, and what matches none keeps 20 stars and 300 per island. A
// PLANE house on island 12 costs 250 * 12 + 1000 = 4000 and gives 12 stars.
void price(DataIslandComponent& house, int id) {  // it grows with the island
  struct Price {
    int stars, each;
  };
  Price price = {20, 300};
  if (rankOf(house.typeEnemySpawn) <= rankOf(TypeEnemy::BIG)) price = {8, 200};
  if (house.typeEnemySpawn == TypeEnemy::PLANE) price = {12, 250};
  if (house.typeEnemySpawn == TypeEnemy::MINI_BOSS) price = {10, 220};
  if (house.typeEnemySpawn == TypeEnemy::BOSS) price = {15, 280};
  house.starsObtained = price.stars;
  house.require = price.each * id + 1000;
}
}  // namespace

int DataIsland::require() const {
  int sum = 0;
  for (const DataIslandComponent& house : dataComponent) sum += house.require;
  return sum;
}

DataIsland islands::GetDataIsland(int id) {
  const Authored& all = authored();
  id = std::max(0, id);
  if (size_t(id) < all.dataIslandsDefault.size()) return all.dataIslandsDefault[id];
  DataIsland made;
  // The id wraps around every list by itself: with 10 grounds and 3 planes, island 23 takes ground
  // 3 and plane 2.
  made.loadPath = all.loadIsland.at(size_t(id) % all.loadIsland.size());
  for (const auto* list : {&all.houseEnemy, &all.houseMiniBoss, &all.housePlane, &all.houseBoss, &all.houseMain}) {
    made.dataComponent.push_back(list->at(size_t(id) % list->size()));
    // Prices the copy in the new island, so the list entry stays as it was read.
    price(made.dataComponent.back(), id);
  }
  arrange(made, id);
  return made;
}
HouseInProgress islands::houseInProgress(const DataIsland& island, int progress) {
  // With costs of 1000 and 1200, a progress of 1000 gives house 1 with 0 points, since an exact
  // sum finishes a house. 2200 gives index 2, one past the last, and any surplus stays in points.
  HouseInProgress at{0, progress};
  while (at.index < int(island.dataComponent.size()) && at.points >= island.dataComponent[at.index].require)
    at.points -= island.dataComponent[at.index++].require;
  return at;
}
int islands::GetCurrentIdxHouse(int idIsland, int progress) {
  DataIsland island = GetDataIsland(idIsland);
  return std::min(houseInProgress(island, progress).index, int(island.dataComponent.size()) - 1);
}

// Whatever is left when an island is finished goes on to the next one.
BuildState islands::AddProgressIsland(BuildState state, int points) {
  DataIsland island = GetDataIsland(state.idIsland);
  HouseInProgress at = houseInProgress(island, state.progress);
  state.progress += points;
  at.points += points;
  // With costs of 1000 and 1200, 900 points on a progress of 1500 make 1400 in house 1. That
  // finishes it, its stars are added and the next island begins with 200. Houses finished earlier
  // give no stars again, because the walk starts at the one in progress. It comes to an end
  // because houses of generated islands cost at least 1000.
  for (;; at.index = 0) {
    for (; at.index < int(island.dataComponent.size()); ++at.index) {
      const DataIslandComponent& house = island.dataComponent[at.index];
      if (at.points < house.require) return state;
      at.points -= house.require;
      state.stars += house.starsObtained;
    }
    state.progress = at.points;
    island = GetDataIsland(++state.idIsland);
  }
}

std::vector<TypeEnemy> islands::garrison(const DataIsland& island, int progress) {
  using enum TypeEnemy;
  auto [house, points] = houseInProgress(island, progress);
  int count = int(island.dataComponent.size());
  // Strictly more than half: of 2000 points, 1000 isn't enough and 1001 is. The test against count
  // comes first because a finished island has no house at that index.
  bool half = house<count&& float(points)> float(island.dataComponent[house].require) * 0.5f;
  switch (house) {
    case 0:
      return half ? std::vector{MEDIUM, BIG} : std::vector{SMALL, MEDIUM};
    case 1:
      return {MINI_BOSS, MEDIUM, BIG};
    case 2:
      // With two houses, index 2 means that the island is finished, not that a third house is
      // being built. The check under case 3 does the same for three.
      return count <= 2 ? std::vector{MINI_BOSS, MEDIUM, BIG} : std::vector{MINI_BOSS, MEDIUM, BIG, PLANE};
    case 3:
      if (count <= 3) return {MINI_BOSS, SMALL, MEDIUM};
      return half ? std::vector{MINI_BOSS, MEDIUM, BIG} : std::vector{MINI_BOSS, MEDIUM, BIG, BOSS};
    default:
      return {MINI_BOSS, BIG, PLANE, BOSS};
  }
}
int islands::pointsBuilt(int idIsland, int progress) {
  // Adds the full cost of the islands before this one, so the work grows with the island's number.
  for (int id = 0; id < idIsland; ++id) progress += GetDataIsland(id).require();
  return progress;
}
LevelStats islands::ConvertProgressIslandToLevel(int idIsland, int progress) {
  constexpr float kEachLevel = 800, kEasy = 0.65f, kNormal = 0.8f;
  // The level counts points since the first island, the difficulty looks at this island alone.
  // With 2500 points before it and 1500 of 2000 on it, the level is 4000 / 800 = 5 and the share
  // 0.75 gives NORMAL.
  float share = float(progress) / float(GetDataIsland(idIsland).require());
  return {int(float(pointsBuilt(idIsland, progress)) / kEachLevel), share <= kEasy     ? ELevelDiff::EASY
                                                                    : share <= kNormal ? ELevelDiff::NORMAL
                                                                                       : ELevelDiff::HARD};
}
// As hard as the campaign is for him now, a tenth more or less by whose island has grown further.
int islands::levelOfRevenge(int campaignLevel, const BuildState& own, const BuildState& theirs) {
  // The lower bound of 1 avoids dividing by zero for a player who has built nothing. At campaign
  // level 40, 3000 points against his 2000 give 1.5, capped to 1.1, so level 44.
  float further = float(pointsBuilt(theirs.idIsland, theirs.progress)) / float(std::max(1, pointsBuilt(own.idIsland, own.progress)));
  return std::clamp(int(std::lround(float(campaignLevel) * std::clamp(further, 0.9f, 1.1f))), 1, int(ConfigStats::MaxLevel));
}

// Adds 0.01 per island to a copy of the base values, so on island 5 a bonus of 0.1 becomes 0.15. A
// house beyond the table adds nothing.
static GroupStats statsOf(int idIsland, int house) {
  constexpr float kEachIsland = 0.01f;
  const auto& base = authored().baseStats;
  GroupStats stats = size_t(house) < base.size() ? base[house] : GroupStats();
  for (DataStatsIsland& bonus : stats.data) bonus.value += kEachIsland * float(idIsland);
  return stats;
}
std::vector<GroupStats> islands::GetStatsIsland(int idIsland) {
  std::vector<GroupStats> stats;
  for (size_t house = 0; house < GetDataIsland(idIsland).dataComponent.size(); ++house) stats.push_back(statsOf(idIsland, int(house)));
  return stats;
}
// The houses of this island so far; those that it has yet to get count as on the island before.
std::vector<GroupStats> islands::SetCurrentStats(int idIsland, int progress) {
  std::vector<GroupStats> stats;
  // The house in progress counts already, not just the finished ones.
  int current = GetCurrentIdxHouse(idIsland, progress);
  for (int house = 0; house <= current; ++house) stats.push_back(statsOf(idIsland, house));
  if (idIsland == 0) return stats;
  int before = int(GetDataIsland(idIsland - 1).dataComponent.size());
  if (current + 1 < before - 1)
    for (int house = current + 1; house < before; ++house) stats.push_back(statsOf(idIsland - 1, house));
  return stats;
}
