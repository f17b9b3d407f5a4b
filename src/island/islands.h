// The rules of islands: what their houses cost and give, whom one meets there, and how building goes on from house to house. No screen and
// no saved value is touched here.
#pragma once
#include "island/records.h"

struct LevelStats {  // how hard a raid is
  int level = 1;
  ELevelDiff diff = ELevelDiff::EASY;
};
struct HouseInProgress {
  int index = 0;  // the number of houses when all are finished
  int points = 0;
};
struct BuildState {
  int idIsland = 0, progress = 0, stars = 0;  // progress: of the whole island
};

namespace islands {
constexpr int kFarthest = 200;     // decades of play, and few enough to walk through
DataIsland GetDataIsland(int id);  // designed ones first, then generated ones without end
HouseInProgress houseInProgress(const DataIsland& island, int progress);
int GetCurrentIdxHouse(int idIsland, int progress);  // the last one when all are finished
BuildState AddProgressIsland(BuildState from, int points);
std::vector<TypeEnemy> garrison(const DataIsland& island, int progress);
int pointsBuilt(int idIsland, int progress);  // since the first island
LevelStats ConvertProgressIslandToLevel(int idIsland, int progress);
int levelOfRevenge(int campaignLevel, const BuildState& own, const BuildState& theirs);
std::vector<GroupStats> SetCurrentStats(int idIsland, int progress);  // all that the houses so far add
std::vector<GroupStats> GetStatsIsland(int idIsland);                 // what each of its houses adds
}  // namespace islands
