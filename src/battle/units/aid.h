// What attacks have in common: whose turn a skill is, who was hit, and when the next bit of a continuous damage is due.
#pragma once
#include "battle/units/contracts.h"
#include "engine/core/layers.h"
#include "engine/physics/physics.h"

// One of the skills from first on up to, but not with, end. The same one may come twice in a row, and hardly ever more often; repeats
// counts that for the unit.
int anySkill(int now, int first, int end, int& repeats);

// Everyone once who lets himself be hurt, however many of his colliders were found.
struct Target {
  CanTakeDamage* who;
  Collider* where;
};
std::vector<Target> targetsAmong(const std::vector<Collider*>& found, int fromLayer);

// Seconds since a gameTime() that was noted, exact to the tick: a mere difference rounds otherwise the longer the game runs.
double secondsSince(double moment);

// Whoever fights, without the ground and the shots that a unit's own shots strike too.
LayerMask unitsAmong(LayerMask targets);

// The directions of a fan of shots: each next one aims a little higher. Without a fixed spacing each draws its own.
std::vector<vec2> fanOf(int shots, vec2 middle, float spacing, bool isRandom);

// A blast there: the light enemies around fly off.
void throwLight(vec2 from, float radius);

// Below that point; none over a hole.
RayHit groundBelow(vec2 point, float reach = 200);

// Counts up to tick, and then tells once that it is due.
struct TickTimer {
  float passed = 0;
  bool due(float time, float tick) {
    if (passed < tick) {
      passed += time;
      return false;
    }
    passed = 0;
    return true;
  }
};
