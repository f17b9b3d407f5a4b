// An earlier scorpion: it changes only at a third of its health, keeps its distance then, and sets its feet as the ground lies.
#include "enemies/bosses/legs_animation.h"
#include "prototypes/workshop/leg_probe.h"
#include "prototypes/workshop/workshop.h"

class Test_Boss11_Scorpion : public BossScorpion, public Exhibit {
 public:
  void Initialized() override {
    changesAt = 3;
    scorpionMoveSpeed = 2 * moveSpeed;
    reachChanged = detectRadius;
    BossScorpion::Initialized();
  }
  void TakeDamage(int damage, vec2 direction, float push) override {
    if (stateBoss() != StateBoss::Changing) BossScorpion::TakeDamage(damage, direction, push);
  }
  std::string state() const override {
    constexpr const char* kNames[] = {"Tank", "Changing", "Scorpion"};
    return kNames[int(stateBoss())];
  }
};
COMPONENT(Test_Boss11_Scorpion, BossScorpion)

// Stands on the skeleton, which leans with it.
class Test_LegAnimation : public LegsAnimation {
 public:
  Test_LegAnimation() { evenly = bodyOrientation = true; }

 protected:
  vec2 footing(vec2 aim) const override { return groundNear(aim + velocity * velocityMultiplier, object->up(), velocity, raycastRange); }
};
COMPONENT(Test_LegAnimation, LegsAnimation)
