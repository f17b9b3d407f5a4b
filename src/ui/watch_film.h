// A reward for a film: shows one, and calls once it was watched to its end, or tells the player that there is none. The call may come late,
// when whoever asked is gone or shows something else: hold a Ref to it, and give what was promised all the same.
#pragma once
#include <functional>

#include "data/gift_data.h"

bool hasFilmsToday();
void tellNoFilm();  // and whether it helps to wait
void watchFilm(const char* placement, std::function<void()> rewarded);
void tellInFight(const Gifts& gifts);  // a reward that shows by itself elsewhere
