// What each mode tells the makers' event log when a run is over.
#pragma once
#include "sdk/reports.h"

void logResult(const char* mode, LevelPassStatus status);
void logSession(const char* mode);
