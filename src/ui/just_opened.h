// What has opened since the player was here last is seen to open: a button pops in, with a mark that goes when it is pressed or its screen
// is left.
#pragma once
#include <set>

#include "base/saved.h"
#include "engine/core/object.h"
#include "ui/ui_name.h"

// The campaign level up to which he has seen it: on home, in the row of tabs, and in the popup that tells of a new way to play.
namespace shownLevels {
inline const Saved<int> home{"home_level", 1, travels}, tabs{"tabs_level", 1, travels}, told{"unlock_told", 1, travels};
}

inline std::set<UIName> homeLeadsTo;  // by now

void popIn(Object& button, int inTurn);  // one after another
