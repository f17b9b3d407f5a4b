// Rain, snow or sand over all that the camera sees, behind whoever fights.
#pragma once
#include "engine/stage/particles.h"

void letFall(const Preset<Effect>& weather, Object& under);  // gone with that object
