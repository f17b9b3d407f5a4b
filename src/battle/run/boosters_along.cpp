#include "battle/run/boosters_along.h"

#include "data/name_ctrl.h"
#include "data/rewards.h"
#include "sdk/game_res.h"

// Saved with the stock, and in the same record: neither a kill nor another machine finds one without the other.
static const SavedEach<int> kept{"boosters_along_*", 0, travels};
static Saved<int> along(RewardType booster) { return kept(GameRes::nameOfRes(booster)); }

int boostersAlong::count(RewardType booster) { return std::max<int>(0, along(booster)); }
void boostersAlong::take(RewardType booster) {
  boosterOf(booster)->Use();
  along(booster) += 1;
}
bool boostersAlong::use(RewardType booster) {
  if (count(booster) == 0) return false;
  along(booster) -= 1;
  return true;
}
void boostersAlong::giveBack() {
  for (const BaseBoosterData& booster : boosters())
    if (int unused = count(booster.dataType)) {
      along(booster.dataType) = 0;
      GameRes::AddRes(booster.dataType, unused, NameCtrl::UnusedBooster);
    }
}
