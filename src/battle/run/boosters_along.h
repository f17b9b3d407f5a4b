// Boosters that the player took into this run: they are paid already, and used before the rest of his stock.
#pragma once
#include "base/reward_type.h"

inline std::vector<RewardType> boostersAlong;
