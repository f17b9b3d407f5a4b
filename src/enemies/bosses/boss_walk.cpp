#include "enemies/bosses/boss_base.h"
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
  void OnIdle() override {
    way = horizontalMove;
    skeletonAnimation->play(gait(way), true);  // from its start, even when it plays already
  }

 private:
  static const char* gait(float way) { return way > 0 ? "Run_back" : way < 0 ? "Run" : "Idle"; }

  float way = 0;
};
COMPONENT(BossWalk, BossBase)
