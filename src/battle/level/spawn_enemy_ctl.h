// Brings the enemies of a run, wave by wave: the next one comes when the player drives on or waits too long, and is over when as many
// enemies are beaten as have come. After the last one the run is won; in survival it comes again and again.
#pragma once
#include "battle/level/enemy_wave.h"
#include "engine/core/event.h"
#include "engine/core/layers.h"
#include "engine/core/object.h"
#include "engine/core/routine.h"

class BaseEnemy;
enum class EWaveType;

inline Event<> onWavesBeaten;  // and there are no more

enum class SpawnState { Spawning, Watting, Counting, End };  // Watting: for the last of the wave to be beaten

class SpawnEnemyCtl : public Component {
 public:
  vec2 offsetSpawnEnemy{28, 20};  // from the player: below there, on the ground, they come
  vec2 offsetSpawnPlane{25, 7};   // from the camera
  LayerMask layerGround;
  float timeDelayFirstWave = 2;

  std::vector<EnemyWave> waves;
  int ordinaryEnemies = 0;  // of all waves, but for the boss
  int nextWave = 0;
  SpawnState spawnState = SpawnState::Counting;
  bool isBossWave = false;
  bool waitsForPlayer() const { return spawnState == SpawnState::Counting && (themed || nextWave > 0); }  // to drive on

  virtual vec2 spawnPoint(float further = 0) const;
  virtual void Initialized(const Level& level, int number);
  vec2 pointSpawnPlane() const;
  vec2 pointSpawnWarning() const;
  int GetEnemyCount() const;
  static void SetEnemyStartsDiff(int& damage, int& hp);        // by the mode, and in the campaign by difficulty and opponent
  static void SetBossStatsDiff(int number, TankStats& stats);  // and by the rates of that boss

  // Which kind comes next: from the wave's chances, or of the raided island's garrison.
  TypeEnemy GetRandomTypeEnemy(const std::vector<TypeSpawn>& rates, bool planes) const;
  TypeEnemy kindOfIsland();

  void onCreate() override;
  void onFrame(float time) override;

 private:
  void makeWaves(const Level& record);
  void makeRecordWaves(const Level& record);
  void addBossWave();
  void makeBossWave(const Level& record);
  void countForgetful();
  bool waveIsOver();
  void WaveComplete();
  void win();
  Routine spawnWave(int index);
  Routine spawnSide(int index);
  void spawnObstacles(int index);
  TypeEnemy chooseKind(const EnemyWave& wave, bool planes);
  int bossNumber() const;
  void SpawnEnemy(Template enemy, TankStats stats, EWaveType type, float further = 0, bool tutorial = false);
  Object& SpawnEnemy(Template enemy, float further = 0);
  void spawnBoss(int number, TankStats stats);

  std::vector<Ref<BaseEnemy>> awaited;  // whom the waves still have to see beaten
  int level = 0, miniBoss = -1;
  bool themed = false;  // its waves were made for its theme
  int needed = 0;       // kills until the wave is over
  float lastPlayerPoint = 0, posNextWave = 0, timeNextWave = 0, waveCD = 0, searchCD = 1;
};
