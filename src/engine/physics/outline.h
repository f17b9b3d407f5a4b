// Cuts outlines with dents into pieces that the simulation can take: convex, of at most 8 points.
#pragma once
#include "engine/core/basics.h"

std::vector<std::vector<vec2>> convexPieces(std::vector<vec2> outline);  // none when it crosses itself or has no area
