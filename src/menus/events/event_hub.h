// All timed events that the player may join.
#pragma once
#include "events/event_data.h"

void openEvents(EEventName kind);  // at the one of that kind, if there is one
