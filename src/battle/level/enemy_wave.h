// One wave of a run, ready to come.
#pragma once
#include "data/formulas.h"
#include "engine/core/template.h"

struct EnemyGroup {                 // one after another
  std::vector<Template> enemy;      // of each slot, once it was chosen
  std::vector<TankStats> listTank;  // of each slot
  float delay = 0, rate = 0;        // seconds before the first, and between two
};
struct Obstacle {
  Template unit;
  TankStats stats;
  float offset = 0;  // beyond the place where enemies come
};
struct EnemyWave : EnemyGroup {      // over when as many are beaten as have come ...
  std::vector<TypeSpawn> typeSpawn;  // chances of what comes in a slot without a template
  EnemyGroup side;                   // ... but nobody waits for these,
  std::vector<Obstacle> obstacles;   // nor for what floats in the way
};
