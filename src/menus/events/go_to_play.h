// From a task to where it is done.
#pragma once
#include "data/event_tasks.h"

void GoToPlay(ETaskName task);
