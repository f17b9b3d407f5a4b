#pragma once
#include "engine/core/basics.h"

// Where a foot finds ground around a point: first it feels leaning into the way of the body, then against it. The point itself over a hole.
vec2 groundNear(vec2 point, vec2 up, vec2 velocity, float range);
