// In a row of a ranking: its child "Medal" shows the cup of the first three places. False for all others.
#pragma once

class Object;

bool showMedal(Object& row, int place);
