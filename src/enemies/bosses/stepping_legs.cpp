/*
 * Walk runs once a physics step: it measures the body's speed, lifts a foot if none is in the air,
 * leans the body, puts the planted feet back where they stood, and carries the lifted one towards
 * its goal. The index moving ties these together: it is -1 while all feet stand, so a new step
 * waits until the last one has landed.
 */
#include "enemies/bosses/stepping_legs.h"

#include "base/vectors.h"

COMPONENT(SteppingLegs, Component, legTargets, stepSize, smoothness, stepHeight, raycastRange, velocityMultiplier, offsetUp, evenly,
          bodyOrientation)

// Each time after the body has moved, or planted feet would be drawn as if they slid along.
Routine SteppingLegs::Walk() {
  for (Ref<Object> foot : legTargets) feet.push_back({object->toLocal(foot->position()), foot->position()});
  for (lastMiddle = middle();; co_await nextStep()) {
    if (!walks()) continue;
    watchSpeed();
    if (moving < 0) beginStep();
    if (bodyOrientation && feet.size() > 1) lean();
    for (int i = 0; i < int(feet.size()); ++i)
      if (i != moving) legTargets[i]->setPosition(feet[i].planted);
    if (moving < 0) continue;
    Foot& foot = feet[moving];
    // With smoothness 8 and evenly off, the foot is above its goal at step 8 (8/8), still at a
    // third of stepHeight, and is set down at step 9. With evenly on it has gone 8/9 by then.
    float share = float(++passed) / float(smoothness + evenly), lift = std::sin(kPi * float(passed) / float(smoothness + 1));
    bool there = passed > smoothness;
    legTargets[moving]->setPosition(there ? goal : mix(foot.planted, goal, share) + object->up() * stepHeight * lift);
    if (there) foot.planted = goal, moving = -1;
  }
}

void SteppingLegs::watchSpeed() {
  constexpr float kStill = 0.000025f;
  // A running average: with smoothness 8 the newest movement counts for one ninth.
  velocity = (middle() - lastMiddle + lastVelocity * float(smoothness)) / float(smoothness + 1);
  glm::length(velocity) < kStill ? velocity = lastVelocity : lastVelocity = velocity;
  lastMiddle = middle();
}

// The foot that is farthest from its place, along the body.
void SteppingLegs::beginStep() {
  constexpr float kMostAhead = 1.5f;
  vec2 up = object->up(), ahead = velocity * velocityMultiplier;
  float farthest = stepSize;
  for (int i = 0; i < int(feet.size()); ++i) {
    vec2 off = object->toWorld(feet[i].home) + ahead - feet[i].planted;
    // The part along the body's up is taken out, so height alone makes no foot step.
    float distance = glm::length(off - up * glm::dot(off, up));
    if (distance > farthest) farthest = distance, moving = i;
  }
  if (moving < 0) return;
  passed = 0;
  vec2 home = object->toWorld(feet[moving].home);
  goal = footing(home + (home - feet[moving].planted) * std::min(glm::length(ahead), kMostAhead) + ahead);
}

void SteppingLegs::lean() {
  // Feet at (0, 0) and (2, 0) give along (1, 0) and an up of (0, 1); in the other order the body
  // would turn upside down.
  vec2 along = Normalized(legTargets[1]->position() - legTargets[0]->position()), now = object->up();
  object->setPlace(object->position(), mix(now, {-along.y, along.x}, 1 / float(smoothness + 1)));
}
