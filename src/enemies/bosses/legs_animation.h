// The scorpion's legs: while it changes its feet glide to the ground, then they step.
#pragma once
#include "enemies/bosses/boss_scorpion.h"
#include "enemies/bosses/stepping_legs.h"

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
