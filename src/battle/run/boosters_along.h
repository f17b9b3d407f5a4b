// Boosters that the player took into this run: they are paid already, and used before the rest of his stock. What he didn't use goes back
// to it with the run's end, or at the next start when the game was closed in the middle.
#pragma once
#include "base/reward_type.h"

namespace boostersAlong {
int count(RewardType booster);
void take(RewardType booster);  // one of the stock
bool use(RewardType booster);   // false: none came along
void giveBack();
}  // namespace boostersAlong
