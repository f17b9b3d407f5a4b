#include "enemies/bosses/boss_base.h"
#include "engine/physics/body.h"
#include "engine/skeleton/skeleton.h"

// A boss on feet: between attacks its body moves as it walks. The feet themselves are planted by a SpineFootPlanter.
class BossWalk : public BossBase {
 public:
  void onFrame(float time) override {
    BossBase::onFrame(time);
    if (isDeath || horizontalMove == way) return;
    TrackEntry* now = skeletonAnimation->current();
    if (now && now->name == gait(way)) OnIdle();  // no attack is playing
  }
  // Feet don't roll: else it would race downhill, and throw over whoever stands there.
  void RbMovement() override {
    constexpr float kFastest = 9;
    BossBase::RbMovement();
    if (wheelsDown() == 0) return;
    for (Ref<Body> part : bodies())
      if (float speed = glm::length(part->velocity()); speed > kFastest) part->setVelocity(part->velocity() * (kFastest / speed));
  }
  void OnIdle() override {
    way = horizontalMove;
    skeletonAnimation->play(gait(way), true);  // from its start, even when it plays already
  }

 private:
  static const char* gait(float way) { return way > 0 ? "Run_back" : way < 0 ? "Run" : "Idle"; }

  float way = 0;
};
COMPONENT(BossWalk, BossBase)
