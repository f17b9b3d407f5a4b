// Raised when something changed that screens may show and no setting holds. Cache files raise it by themselves; whoever changes what only
// memory knows does it here. Settings need nobody: the store counts their changes.
#pragma once
#include "engine/core/event.h"

inline Event<> dataChanged;
