// Bosses that walk on legs instead of wheels. What carries them are hidden wheels; the legs go along (stepping_legs.h).
#include "battle/player/player_controller.h"
#include "enemies/bosses/boss_base.h"

class BossCrab : public BossBase {
 public:
  void RbMovement() override { walk(moveSpeed); }
};

// Never lets the player stay behind it.
class BossLongLegs : public BossCrab {
 public:
  void RbMovement() override {
    if (playerController && object->position().x < playerController->object->position().x) MoveRight();
    BossCrab::RbMovement();
  }
};

COMPONENT(BossCrab, BossBase)
COMPONENT(BossLongLegs, BossCrab)
