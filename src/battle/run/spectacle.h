// Until then, in game time, something is worth watching: the end of a run waits for it.
#pragma once

inline double seenUntil = 0;
