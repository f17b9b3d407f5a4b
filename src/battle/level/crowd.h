// Ground units push each other softly, so that nobody stands inside another: the player and whoever is ahead of him, and enemies among
// themselves once they have arrived. Who is behind the player passes through, and some never take part.
#pragma once
#include "engine/core/ref.h"

class LevelData;
class PlayerController;

// Each physics step: of the campaign, and of one side of the lane battle.
void keepApart(LevelData& map);
void keepApart(const std::vector<Ref<PlayerController>>& side);
