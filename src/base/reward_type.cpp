/*
 * Applies ENUM_LIST to RewardType with the values in REWARD_TYPES.
 */
#include "base/reward_type.h"

#include "engine/core/type.h"

ENUM_LIST(RewardType, REWARD_TYPES)
