// Ground units push each other softly, so that nobody stands inside another: the player and whoever is ahead of him, and enemies among
// themselves once they have arrived. Who is behind the player passes through, and some never take part.
#pragma once
#include "engine/core/ref.h"

class LevelData;
void keepApart(LevelData& map);  // each physics step
