// From a task to where it is done.
#pragma once
#include "data/event_tasks.h"
#include "events/event_data.h"

void GoToPlay(ETaskName task);
void GoToPlay(ELinkGoTo link, ETaskName task);  // as a quest names it; the task tells which tank
