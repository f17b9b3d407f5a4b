// Keeps a squad of small tanks in the field for as long as its unit lives. It begins by itself: no skill has to fire it.
#include "battle/battle.h"
#include "battle/units/base_attack.h"
#include "battle/units/base_tank.h"
#include "engine/core/need.h"

class SuicideTankAttack : public BaseAttack {
 public:
  float firstDelay = 0;
  float hpRate = 0.1f;  // of its unit's health
  int tankCount = 0;    // at once
  Template SuicideTank;
  Ref<Object> PointSpawn;

  void onStart() override { OnShoot(0, 0, false, {}); }
  void OnShoot(int, float, bool, LayerMask) override { run(OnShootRoutine()); }

 private:
  Routine OnShootRoutine() {
    co_await seconds(firstDelay);
    while (true) {
      co_await seconds(shootDelay);
      if (bossBase->isDeath) co_return;
      std::erase_if(ListsMiniTank, [](Ref<BaseTank> tank) { return !tank || tank->isDeath; });
      if (int(ListsMiniTank.size()) < tankCount) SpawnTank();
    }
  }
  void SpawnTank() {
    Object& made = instantiate(SuicideTank, PointSpawn->position(), 0, mapObject());
    need<BaseEnemy>(made).InitializedStarts(int(hpRate * bossBase->maxHealth), int(dameRate * bossBase->damage), EWaveType::Sub);
    ListsMiniTank.push_back(made.get<BaseTank>());
    if (isPlaySound) playShot();
  }

  std::vector<Ref<BaseTank>> ListsMiniTank;
};
COMPONENT(SuicideTankAttack, BaseAttack, firstDelay, hpRate, tankCount, SuicideTank, PointSpawn)
