// An enemy with the body of a tank. All die in the same way; what it leaves behind and which quests count it is said as contracts.h tells.
#pragma once
#include "battle/units/base_tank.h"

class EnemyTank : public BaseTank, public BaseEnemy {
 public:
  EWaveType WaveType() const override { return waveType; }
  void InitializedStarts(int hp, int damage, EWaveType waveType) override;
  void Death(bool destroyOndeath) override;

 private:
  EWaveType waveType = EWaveType::Sub;
};
