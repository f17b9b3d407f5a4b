// The scorpion's legs: while it changes its feet glide to the ground, then they step.
#include "battle/attacks/aid.h"
#include "enemies/bosses/boss_scorpion.h"
#include "enemies/bosses/stepping_legs.h"
#include "engine/core/tween.h"

class LegsAnimation : public SteppingLegs {
 public:
  Ref<BossScorpion> _Scorpion;        // the one above, unless told
  std::vector<Ref<Object>> legsInit;  // where the feet come down first

  void onStart() override;
  void onFrame(float) override;

 protected:
  bool walks() const override { return is(BossScorpion::StateBoss::Scorpion); }
  vec2 footing(vec2 aim) const override;

 private:
  bool is(BossScorpion::StateBoss state) const { return _Scorpion->stateBoss() == state; }
  bool startingSetup = false, initFirstTimes = false;
};
COMPONENT(LegsAnimation, SteppingLegs, _Scorpion, legsInit)

void LegsAnimation::onStart() {
  if (!_Scorpion) _Scorpion = getInParents<BossScorpion>();
}
void LegsAnimation::onFrame(float) {
  constexpr float kGlide = 2;
  if (!startingSetup && is(BossScorpion::StateBoss::Changing)) {
    startingSetup = true;
    for (size_t i = 0; i < legTargets.size(); ++i) {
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
  RayHit ground = groundBelow(aim + vec2(0, kAbove), kUnlimited);
  return ground ? ground.point : aim;
}
