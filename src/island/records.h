// The records of the raids: a player with his island, as the raid server sends and takes it, and what islands are made of.
#pragma once
#include "battle/level/raid.h"
#include "data/data_manager.h"
#include "engine/core/template.h"

struct DataUser {  // names and order as they are sent
  std::string status;
  int verApp = 0, rank = 0;
  int statusAttack = 0;    // of a raid on the player: 0 lost, 1 won, 2 won against a shield
  int64_t timeAttack = 0;  // milliseconds
  std::string fbId, gameCenterId, googleId, userId, name, country;
  int level = 0, avaId = 0, frameId = 0, sumStar = 0, power = 0;
  int idIsland = 0, progressIsland = 0, shieldAmount = 0;
  int tankUse = 0, tankLevel = 0, tankEvolution = 0, highScoreBoss = 0;
  std::string userTanks, userResources, userDrones, userPlayerPrefs;
  int pointMinus = 0;
  int pointsLost = -1;  // by this raid, as the player's own history knows it; before that was kept: pointMinus

  bool check();                                       // what came from others
  static std::vector<DataUser> in(const char* file);  // those of a cache file that make sense

  static DataUser GetMyData();
  // Made on the device: for the first levels, for islands with a boss, and when nobody was found.
  static DataUser SetStartData(int level);
  static DataUser SetBossData(int idIsland);
  static DataUser SetFakeData(int idIsland, int progressIsland);
  static DataUser SetEasierData(const DataUser& than);  // by one step of difficulty, or easy as he is

  void ease(ELevelDiff most);  // he has built less, so that he is as hard as that at most

  RaidUser shown() const { return {name, country, avaId, frameId}; }
};
struct CacheUserAttack {
  std::string userId;
  int64_t timeAttack = 0;
};

struct DataIslandComponent {  // a house
  std::string loadPath;       // below ComponentIsland/
  TypeEnemy typeEnemySpawn = TypeEnemy::SMALL;
  int require = 1000;  // build points until it is finished
  int starsObtained = 8;
  int Id = 0;
};
struct DataIsland {
  std::string loadPath;                            // below Island/
  std::vector<DataIslandComponent> dataComponent;  // in the order in which they are built
  int Id = 0;

  int require() const;  // of all its houses
};

struct DataStatsIsland {  // what a finished house adds
  std::string des;        // a text's key
  EStats type = EStats::Dame;
  float value = 0;  // a share
};
struct GroupStats {
  std::string name;
  std::vector<DataStatsIsland> data;
};
