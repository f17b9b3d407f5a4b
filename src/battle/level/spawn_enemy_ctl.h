// Brings the enemies of a run, wave by wave: the next one comes when the player drives on or waits too long, and is over when as many
// enemies are beaten as have come. After the last one the run is won; in survival it comes again and again.
#pragma once
#include "data/formulas.h"
#include "engine/core/layers.h"
#include "engine/core/object.h"
#include "engine/core/routine.h"
#include "engine/core/template.h"

class BaseEnemy;

enum class SpawnState { Spawning, Watting, Counting, End };  // Watting: for the last of the wave to be beaten

class SpawnEnemyCtl : public Component {
 public:
  vec2 offsetSpawnEnemy{28, 20};  // from the player: below there, on the ground, they come
  vec2 offsetSpawnPlane{25, 7};   // from the camera
  LayerMask layerGround;
  float timeDelayFirstWave = 2;

  struct Wave {
    std::vector<Template> enemy;  // one for each slot, once it was chosen
    std::vector<TypeSpawn> typeSpawn;
    std::vector<TankStats> listTank;
    float rate = 0;  // seconds between two
  };
  std::vector<Wave> waves;
  int nextWave = 0;
  SpawnState spawnState = SpawnState::Counting;
  bool isBossWave = false;

  virtual vec2 spawnPoint() const;
  virtual void Initialized(const Level& level, int number);
  vec2 pointSpawnPlane() const;
  vec2 pointSpawnWarning() const;
  int GetEnemyCount() const;
  static void SetEnemyStartsDiff(int& damage, int& hp);  // by the campaign's difficulty

  // Which kind comes next: from the wave's chances, or of the raided island's garrison.
  TypeEnemy GetRandomTypeEnemy(const std::vector<TypeSpawn>& rates, bool planes) const;
  TypeEnemy kindOfIsland();

  void onFrame(float time) override;

 private:
  void makeWaves(const Level& record);
  void makeBossWave(const Level& record);
  bool waveIsOver();
  void WaveComplete();
  void win();
  Routine spawnWave(int index);
  TypeEnemy chooseKind(const Wave& wave, bool planes);
  Object& SpawnEnemy(Template enemy, TypeEnemy type);
  void spawnBoss(int number, TankStats stats);

  int level = 0, miniBoss = -1;
  int needed = 0;  // kills until the wave is over
  float lastPlayerPoint = 0, posNextWave = 0, timeNextWave = 0, waveCD = 0, searchCD = 1;
};
