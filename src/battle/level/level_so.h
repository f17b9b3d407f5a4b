// The second way to make levels, for the modes that the setting cf_new_gameplay names: a level takes one of its theme's wave sets, and
// chance and difficulty make the waves of a run of it. assets/Tables/themes.json holds them all.
#pragma once
#include "battle/level/enemy_wave.h"

struct DataOneWave {
  int numOfEnemy = 0;                   // on the lowest difficulty
  float delayStart = 0, timeSpawn = 1;  // seconds before the first, and between two; a side group's first waits like the others
  std::vector<Template> enemies;        // each that comes is one of these
};
struct DataObsWave {
  Template obstacle;
  float offset = 0;  // beyond the place where enemies come
};
struct DataWave {
  DataOneWave mainWave, subWave;  // only the main one has to be beaten, so all in it must report their end
  std::vector<DataObsWave> obs;
};
struct DataWaveLevel {
  int fromLevel = 0;  // not before
  std::vector<DataWave> waves;
};
struct DataThemeLevel {
  std::string name;
  int landscape = -1;          // a place in the level manager's looks; -1: as in any other level
  float strength = 1;          // of all who come, beside that of other levels
  std::string pathLoadModule;  // a folder of terrain; none: all pieces
  std::vector<DataWaveLevel> dataWaveLevel;
};

struct LevelSO {
  static constexpr const char* kKind = "themes";
  static constexpr const char* kEnding = ".json";

  int levelPerTheme = 8;
  std::vector<DataThemeLevel> dataThemeLevel;
  std::vector<DataWaveLevel> dataWaveLevel1_2;  // of the first levels, in turn
  std::vector<DataWaveLevel> survival;          // one after another, by chance; `fromLevel` counts waves

  const DataThemeLevel* GetDataThemeLevel(int level) const;  // none when there are no themes
  // Without the boss. Where all of a group are among those who haven't come yet, its places stay empty, for anybody.
  std::vector<EnemyWave> GenDataWave(int level, ELevelDiff difficulty, const DataThemeLevel& theme,
                                     const std::vector<Template>& notYet = {}) const;
  void SendSurvivors(std::vector<EnemyWave>& waves) const;  // who comes in these, which have their strengths already
};
