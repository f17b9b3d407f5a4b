// Builds the battlefield of a run: the level's root, the ground that grows with the player, the background. Also the tables of templates
// from which the waves take their enemies.
#pragma once
#include "base/singleton.h"
#include "battle/level/level_diff.h"
#include "battle/level/level_so.h"
#include "engine/core/event.h"
#include "engine/core/template.h"
#include "engine/stage/backdrop.h"
#include "engine/stage/ground.h"
#include "engine/stage/particles.h"

class LevelData;
class Module;

struct Scenery {  // what stands along the way, and what falls there in bad weather
  std::vector<Picture> pictures;
  Color color;
  Preset<Effect> weather;
  float ownLight = 0;  // 1: never darker than by day
};
struct DayTime {  // of a round through all landscapes
  Color sky, land;
  Preset<BackdropLook> far;  // a sky of its own, or what hangs in it
  bool badWeather = false;
};
struct GroundChoice {  // these levels always have this look
  int index = 0, minLevel = 0, maxLevel = 0;
};

inline Event<int> onLevelBuilt;  // with so many enemies, but for its boss

class LevelManager : public Singleton<LevelManager> {
 public:
  LevelDiffCtrl levelDiffCtrl;
  std::vector<Template> listEnemy;  // on the ground, as the player meets them; the third small one opens the first battle
  std::vector<Template> listMiniBoss, listPlaneEnemy;  // bosses stand in their table
  std::vector<Preset<BackdropLook>> backGround;
  std::vector<Preset<GroundLook>> ground;
  std::vector<Scenery> scenery;   // of each ground
  std::vector<DayTime> dayTimes;  // one after another: who has seen all landscapes sees them again in another light
  std::vector<GroundChoice> groundCf;
  Preset<LevelSO> dataLevel = Preset<LevelSO>::named("Tables/themes");

  Ref<LevelData> currentMap;
  Level level;                                   // the run's waves ...
  const DataThemeLevel* curDataTheme = nullptr;  // ... unless it has a theme
  int levelIndex = 0, groundIndex = 0;
  int chestAmount = 0, damageBossMode = 0;  // of a boss run
  float timePlayBoss = 0;                   // seconds left
  int countLose = 0;                        // in a row
  LevelDiff currentLeveDiff;

  void InitLevel(int level);
  void ChooseDiffLevel(GameMode mode, ELevelDiff diff);
  bool PassLevelDiff();  // remembers the run's difficulty for its level, when it is the best so far
  int GetWaveCount() const;
  vec2 GetSpawnPoint() const;
  void OnPlayerMove(vec2 position);  // the ground grows ahead, and goes behind
  void GenerateBackGround();
  int landscapeOf(int level) const;  // of the campaign: a new one every two levels
  DayTime dayTime() const;           // of the run, as it is in its landscape

  Template GetRandomEnemy(TypeEnemy enemyType, int idEnemy = -1);  // somebody who has come by now, unless he is named
  std::vector<Template> notYet(int level) const;                   // who comes later: all thought-out waves ask this, too
  Template GetBoss(int number);                                    // from 1, in rounds

  void onCreate() override;

 private:
  std::vector<Template> enemiesOf(TypeEnemy kind, int level) const;
  std::vector<Template> comers(TypeEnemy kind, int level) const;
  const DataThemeLevel* themeOf(int number) const;
  void getLevelData(int number);
  void GenIdBackGround();
  void GenerateModule();
  void dress(Module& module);
  Module& SpawnModule(Template piece, vec2 point, bool toTheRight);
  Module& anyModule(vec2 point, bool toTheRight);

  std::vector<Template> allModule, themeModules;
  std::vector<Ref<Module>> activeModule;  // from left to right
  std::map<TypeEnemy, std::vector<Template>> dicEnemyTank;
  Ref<Object> curGround;
  double lastMoveCheck = -10;
};
