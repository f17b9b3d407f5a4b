// An attack that rams: hurts what its collider touches. Bosses are not pushed away.
#pragma once
#include "battle/units/base_attack.h"

class Countersink : public BaseAttack {
 public:
  void onTouch(Collider& other) override;

 private:
  double lastTimeAttack = -1;
};
