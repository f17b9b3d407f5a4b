// Each day somebody has attacked the player, server or not: the fights stand in Tables/lane-attacks, as the robot once fought them.
#pragma once
#include "lane/match_record.h"

RecordDataMatchCM attackOfDay(int64_t day, DataUserInfor attacker, DataUserInfor defender, int64_t time);
