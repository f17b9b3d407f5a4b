// What has opened since the player was here last is seen to open: a button pops in, with a mark that goes when it is pressed or its screen is left.
#pragma once
#include "engine/core/object.h"

void popIn(Object& button, int inTurn);  // one after another
