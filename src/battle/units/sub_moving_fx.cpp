// A second effect of a tank that drives, beside its dirt.
#include "battle/units/base_tank.h"
#include "engine/stage/particles.h"

class PlaySubMovingFX : public Component {
 public:
  Ref<BaseTank> baseTank;  // the one above, unless told
  Ref<Particles> SubMovingFX;

  void onCreate() override {
    if (!baseTank) baseTank = getInParents<BaseTank>();
  }
  void onFrame(float) override {
    if (baseTank->horizontalMove == 0 || baseTank->isDeath)
      SubMovingFX->stop();
    else if (!SubMovingFX->isPlaying())
      SubMovingFX->play();
  }
};
COMPONENT(PlaySubMovingFX, Component, baseTank, SubMovingFX)
