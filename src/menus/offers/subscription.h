// Days with a gift each. The player begins them in the offer's popup, and on each of them the home screen gives that day's gift.
#pragma once
#include "data/gift_data.h"

namespace subscription {
struct Length {
  int days = 0;
  GivenGifts gift;  // a day's
};
const std::vector<Length>& lengths();

void begin(const Length& length);  // unless one runs
bool runs();
int64_t end();  // Unix milliseconds; 0: none runs

bool waits();  // today's gift
void giveToday();
}  // namespace subscription
