// Which of today's two bosses is fought; each may be tried only so often a day.
#pragma once

inline int curBoss = 0;
