// The tank pass: a road of levels with a free and a premium reward each. Its tasks give points, and points give levels.
#pragma once
#include "events/event_data.h"

namespace tankPass {
const EventData* event();  // the one that is known, complete, and not closed

struct Progress {
  int level = 0, points = 0, step = 1;  // points of the step to the next level
};
Progress progress(const EventData& pass);

bool canClaim(const EventData& pass, const EventGiftBase& gift);  // also whether the premium row is open, for one of its rewards
bool HasGiftCanClaim(const EventData& pass);
bool HasTaskCanClaim(const EventData& pass);
Gifts ClaimAll(const EventData& pass);  // marks all that can be claimed; what they bring

std::vector<EventGiftBase> getListVipGiftUnlock(const EventData& pass);  // premium rewards of levels that were reached
Gifts unlockVip(const EventData& pass);                                  // opens the premium row; what that brings at once

void claimTask(const EventData& pass, const Task& task, int step);  // adds its points, and passes a level at most
void claimTasks(const EventData& pass);                             // all that are finished, and all levels that they fill
void AddProgressAllTask(int value);                                 // points for something else; passes as many levels as they fill
void addLevels(const EventData& pass, int amount);                  // bought

// A tenth more of what a run paid, while the pass runs with its premium row open.
Gifts GetBonusGift(const Gifts& rootGift);
}  // namespace tankPass
