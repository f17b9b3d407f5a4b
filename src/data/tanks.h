// The tanks and drones of the game, and how far the player has come with each. What a tank is stands in assets/Tables/tanks.json; the
// progress is kept in the settings under keys that begin with its keyData.
#pragma once
#include "base/reward_type.h"
#include "base/saved.h"
#include "data/config_stats.h"
#include "engine/audio/sound.h"
#include "engine/draw/picture.h"
#include "engine/skeleton/skeleton_data.h"

class SkeletonFigure;

// How a tank or drone is obtained.
enum class UnlockType { NONE, COIN, GEM, DAILYLOGIN, SPIN, IN_APP, WATCH_ADS, EVENT_PVP, EVENT, UNLOCK_ISLAND };

struct TankStats {
  int tankDmg = 0, tankHp = 0;
  float tankAtkSpeed = 1;

  int CalculatorDmg(int level, Rality rality) const;
  int CalculatorHp(int level, Rality rality) const;
};
// Sturdy ones outlast long guns, which hit hunters before they arrive; hunters break the sturdy.
enum class LaneKind { none, sturdy, longGun, hunter };
bool stops(LaneKind one, LaneKind other);
Picture pictureOf(LaneKind kind);
struct TankStatsCommander {  // in the lane battle
  float timeSpawnTank = 0;
  uint8_t manaSpawn = 20, manaDrop = 5;
  float rateHp = 1, rateDamage = 1, rateSpeed = 1, ratedelayAttack = 1, rateMoterSpeed = 1;
  LaneKind kind = LaneKind::none;
  float sees = 18;  // so far ahead it stops and fires for whoever is there
};

// What tanks and drones have in common.
struct Machine {
  std::string name;  // a text's key
  std::string keyData;
  SkeletonData skeletonData;
  UnlockType unlockType = UnlockType::NONE;
  Rality rality = Rality::D;
  int price = 0;  // gold, gems, or ads to watch
  int levelStart = 0;
  TankStats stats;
  TankStatsCommander statsCM;
  RewardType rewardType = RewardType::NONE;

  Saved<int> level() const { return {keyData + "_Level", 1}; }
  void Upgrade() const { level() += 1; }
  bool isUnlock() const;
  inline static const SavedEach<int> adsViews{"*_count_ads_views", 0, travels};
  int NumberOfAdsView() const { return adsViews(keyData); }
  void AddViews() const { adsViews(keyData) += 1; }
  bool CheckAdsView() const { return NumberOfAdsView() >= price; }

  // In the lane battle these differ from tank to tank; elsewhere they change nothing.
  float GetSpeed(float usual) const;
  float GetMoterSpeed(float usual) const;
  float GetRateDelaySkill() const;
};

struct DataTankInfor {  // one that somebody owns, and how far it has come
  RewardType tankType = RewardType::NONE;
  int levelTank = 1, evolveLevel = 1;
  bool usedModeCommander = false;  // a card of the lane battle
};

struct Drone;
struct Tank : Machine {
  SkeletonData skeletonDataVer2;    // from evolution level 2 on, when there is one
  std::vector<Picture> avatars;     // by evolution level
  std::string prefabTankDir;        // the battle's template; the evolved one is beside it, with "_v2"
  std::vector<int> evolveResource;  // cards for each step; as many as there are evolution levels
  Sound AudioMove;
  RewardType evoCardType = RewardType::NONE;

  Saved<int> evolveLevel() const { return {keyData + "_Evolve_Level", 1}; }
  inline static const SavedEach<int> skins{"*_Skin_Selected", -1, travels};
  Saved<int> skinSelected() const { return skins(keyData); }
  void UnLock() const;              // and adds it to the commander's cards while there is room
  void DefaultValue() const;        // as in a new game
  int island() const;               // of those that come with complete islands: with which, counted from 1
  Drone* GetDrone(int side) const;  // 0 left, 1 right; none when nothing is fitted there

  int GetDamage() const { return damageAt(level(), evolveLevel()); }  // the player's own, with all bonuses
  int GetHp() const { return hpAt(level(), evolveLevel()); }
  int damageAt(int level, int evolveLevel) const;  // the same, once it has come that far
  int hpAt(int level, int evolveLevel) const;
  double strengthAt(int level) const;                   // both together
  int GetDamageTank(int level, int evolveLevel) const;  // for rankings
  int GetDamage(int level, int evolveLevel) const;      // another player's
  int GetHp(int level, int evolveLevel) const;
  Picture avatar(int evolveLevel) const;
};

struct Drone : Machine {
  Picture avatar;
  std::string prefabDroneDir;

  Saved<std::string> EquipPosition() const { return {keyData + "DroneEquipPosition", ","}; }  // "Tank_1,0"
  Tank* GetOwner() const;
  void UnLock() const { saved::write(keyData + "_Unlock", 1); }
  void DefaultValue() const;

  int GetDamage() const { return stats.CalculatorDmg(level() + levelStart, rality); }
  int GetHp() const { return stats.CalculatorHp(level() + levelStart, rality); }
  int GetDamage(int level) const;
  int GetHp(int level) const;
  int damageBeside(int tankDamage, int level) const;  // what it really does: a tenth of its tank's, grown by its own level
};

class PlayerTank {
 public:
  static std::vector<Tank>& all();
  static Tank& GetCurrentTank();                                              // an unknown one reads as the first
  inline static const Saved<std::string> unvisited{"new_tank", "", travels};  // won, but not looked at in the garage yet
  static void lend(const Tank& tank);                                         // for one raid: a task asks for it
  static void takeBack();                                                     // then he drives his own again
  static Tank* GetTank(RewardType tankType);                                  // by its reward, TANK_5; none when there is no such tank
  static Tank& ofRecord(RewardType tankType);  // another player's; one that this version doesn't know reads as the first
  static Tank* byKey(const std::string& keyData);
  static const Tank* next();       // to save for, or to win: stronger than the one in use; none when there is no such tank
  static void UpdateTankData();    // takes over what remote configuration says of unlocking, rarity, price and first level
  static void ReturnLostLevels();  // to who won a tank when it still began stronger: once
  static int SumPower();

  static int GetEvoCard(int id);
  static RewardType GetEvoCardType(int id);
  static int GetPriceTank(Rality rality);  // gems in place of a tank that one has

  // Dresses a figure as the tank at an evolution level; -1: the player's.
  static void dress(SkeletonFigure& figure, const Tank& tank, int evolveLevel = -1);
};
class PlayerDrone {
 public:
  static std::vector<Drone>& all();
  static Drone* GetDrone(RewardType type);
};
