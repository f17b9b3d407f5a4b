/*
 * Watches the boss's state each frame and answers two states once each: at Changing it sends the
 * feet to their rest places, at Scorpion it starts the walk of SteppingLegs.
 */
#include "enemies/bosses/legs_animation.h"

#include "battle/units/aid.h"
#include "engine/core/tween.h"

COMPONENT(LegsAnimation, SteppingLegs, _Scorpion, legsInit)

void LegsAnimation::onStart() {
  if (!_Scorpion) _Scorpion = getInParents<BossScorpion>();
}
void LegsAnimation::onFrame(float) {
  constexpr float kGlide = 2;
  if (!startingSetup && is(BossScorpion::StateBoss::Changing)) {
    startingSetup = true;
    for (size_t i = 0; i < legTargets.size(); ++i) {
      // Feet and rest places pair up by index, so legsInit needs an entry for each foot.
      vec2 rest = legsInit[i]->position();
      RayHit ground = groundBelow(rest, raycastRange);
      moveInWorld(*legTargets[i], ground ? ground.point : rest, kGlide);
      turnTo(*legTargets[i], legsInit[i]->localAngle(), kGlide);
    }
  }
  if (!initFirstTimes && walks()) {
    initFirstTimes = true;
    run(Walk());
  }
}

vec2 LegsAnimation::footing(vec2 aim) const {
  constexpr float kAbove = 5;  // where the ground rises
  // Started above the aim, the ray also meets a slope that is higher than the aim.
  RayHit ground = groundBelow(aim + vec2(0, kAbove), kUnlimited);
  return ground ? ground.point : aim;
}
