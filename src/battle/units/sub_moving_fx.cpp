// A second effect of a tank that drives, beside its dirt. One that doesn't loop comes in puffs, and each is heard.
#include "battle/units/base_tank.h"
#include "engine/stage/particles.h"
#include "sound/audio_manager.h"

class PlaySubMovingFX : public Component {
 public:
  Ref<BaseTank> baseTank;  // the one above, unless told
  Ref<Particles> SubMovingFX;
  Sound puff;

  void onCreate() override {
    if (!baseTank) baseTank = getInParents<BaseTank>();
  }
  void onFrame(float) override {
    if (baseTank->horizontalMove == 0 || baseTank->isDeath) return SubMovingFX->stop();
    if (SubMovingFX->isPlaying()) return;
    SubMovingFX->play();
    audio().PlaySFX(puff);
  }
};
COMPONENT(PlaySubMovingFX, Component, baseTank, SubMovingFX, puff)
