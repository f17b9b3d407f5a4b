// The root of a level: places the player's tank, knows where it comes back after a revive, and lists the enemies that are alive.
#pragma once
#include "battle/units/contracts.h"
#include "data/formulas.h"
#include "engine/core/layers.h"
#include "engine/core/object.h"
#include "engine/core/routine.h"
#include "engine/core/template.h"

class BaseAdCanvasObject;
class BaseTank;
class PlayerController;
class SpawnEnemyCtl;

class LevelData : public Component {
 public:
  Ref<SpawnEnemyCtl> spawnEnemy;
  Ref<Object> PointSpawn;
  vec2 offsetRevive{0, 15};  // from the player: below there, on the ground, is where it comes back
  LayerMask layerGround;
  Template planeHealer;  // friendly: crosses the screen now and then, and drops a repair kit
  float boostEach = 25;  // seconds

  std::vector<Ref<BaseTank>> ListEnemy;
  std::vector<Ref<BaseEnemy>> ListPlane;
  vec2 revivePoint{0, 0};
  uint64_t seed = 0;

  void onCreate() override;
  virtual void InitLevel();
  virtual void InitPlayer(vec2 spawnPoint, float hpRate);
  void SpawnBoostItem();  // unless one is there already
  void AddToList(Component& enemy, TypeEnemy type);
  void RemoveToList(Component& enemy, TypeEnemy type);
  bool enemyBetween(float left, float right) const;  // on the ground, alive
  void AdMixPosChange(float way);                    // the player's tank moved: billboards seem farther away than the ground

  void onFrame(float) override;
  void onStep(float) override;
  void onDestroy() override;

 private:
  Routine place();
  void GenAdMix(vec2 sPoint);
  void InitDrone(PlayerController& player);
  void bringBack(PlayerController& player);
  Ref<Object> lastBoostItem;
  std::vector<Ref<BaseAdCanvasObject>> baseAdCanvasObjects;
  float lastPointX = 0;  // of the player's tank
  float untilBoost = 0;
  float untilLook = 0;  // for the place where the player would be revived
};
