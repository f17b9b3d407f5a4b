// How much stronger enemies are on each difficulty, by mode, and the best difficulty that the player has passed each level on.
#pragma once
#include "base/tables.h"
#include "data/config_stats.h"
#include "data/formulas.h"

struct LevelDiff : BData<ELevelDiff> {
  float buffDameRate = 1, buffHpRate = 1;
};

struct LevelDiffGroup : BDataGroup<LevelDiff, ELevelDiff, GameMode> {
  int DiffPassedLevel(int level) const;  // 0: never. A level below the current one counts as passed on EASY from then on
  void UnLockNextLevelDiff(int level, ELevelDiff diff) const;
  bool PassLevelDiff(int level, ELevelDiff diff) const;  // true when it is the best so far
  int GetStarTotal() const;
  int SumStar(int min, int max = -1) const;  // of the levels from min on; -1: all

  static Saved<int> passed(GameMode mode, int level) { return {"level_diff_pass" + nameOf(mode) + "_" + std::to_string(level), 0}; }
  inline static const Saved<int> starTotal{"star_total", 0};
};

struct LevelDiffCtrl : BDataCtrl<LevelDiffGroup, GameMode> {};
