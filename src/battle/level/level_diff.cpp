#include "battle/level/level_diff.h"

#include "sdk/game_res.h"

RECORD(LevelDiff, dataType, change, buffDameRate, buffHpRate)
RECORD(LevelDiffGroup, groupType, change, initDataGroup)
RECORD(LevelDiffCtrl, initListGroup)

static int bestOf(GameMode mode, int level) { return std::clamp<int>(LevelDiffGroup::passed(mode, level), 0, int(ELevelDiff::HARD)); }

int LevelDiffGroup::DiffPassedLevel(int level) const {
  int best = bestOf(groupType, level);
  if (best <= 0 && level < GameRes::GetLevel(Level_type::Normal)) UnLockNextLevelDiff(level, ELevelDiff::EASY);
  return best;
}
void LevelDiffGroup::UnLockNextLevelDiff(int level, ELevelDiff diff) const {
  GetStarTotal();  // first: it may fill in this very level
  int best = bestOf(groupType, level);
  if (best >= int(diff)) return;
  starTotal += int(diff) - best;
  passed(groupType, level) = int(diff);
}
bool LevelDiffGroup::PassLevelDiff(int level, ELevelDiff diff) const {
  if (DiffPassedLevel(level) >= int(diff)) return false;
  UnLockNextLevelDiff(level, diff);
  return true;
}

// The first total is the sum of what is stored. Levels that were passed before anything was stored are filled in then: a star each.
int LevelDiffGroup::GetStarTotal() const {
  if (!starTotal.exists()) {
    int sum = 0;
    for (int level = 1; level <= GameRes::GetLevel(Level_type::Normal); ++level) sum += bestOf(groupType, level);
    starTotal = sum;
    SumStar(1);
  }
  return starTotal;
}
int LevelDiffGroup::SumStar(int min, int max) const {
  int last = std::min(max == -1 ? ConfigStats::MaxLevel.get() : max, GameRes::GetLevel(Level_type::Normal)), sum = 0;
  for (int level = min; level <= last; ++level) sum += DiffPassedLevel(level);
  return sum;
}
