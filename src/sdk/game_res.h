// The player's id and name, the level counters, and one total for each kind of resource. Every change of a total goes through AddRes,
// which never lets it fall below zero and reports where it came from or went to.
#pragma once
#include <functional>
#include <string>

#include "base/reward_type.h"
#include "base/saved.h"

enum class Level_type { Common, Normal, Survival, BossFight, BossGuild, BossMoD };

// The service layer's own names of resources. One with the same name as a RewardType shares its total; CRYSTAL and GEM are two.
enum class RES_type {
  GOLD,
  CRYSTAL,
  HEART,
  SPINTICKET,
  SPINTICKET_SLOTMACHINE,
  EVOLUTION_CARD_TANK,
  EVOLUTION_CARD_TANK_1,
  EVOLUTION_CARD_TANK_2,
  EVOLUTION_CARD_TANK_3,
  EVOLUTION_CARD_TANK_4,
  EVOLUTION_CARD_TANK_5,
  EVOLUTION_CARD_TANK_6,
  EVOLUTION_CARD_TANK_7,
  EVOLUTION_CARD_TANK_8,
  EVOLUTION_CARD_TANK_9,
  EVOLUTION_CARD_TANK_10
};

class GameRes {
 public:
  static std::string PlayerId();  // made when first asked for
  static void SetPlayerId(const std::string& id);
  static std::string PlayerName();
  static void SetPlayerName(const std::string& name);

  inline static const Saved<int> PlayerTopLevelGlobal{"PlayerTopLevelGlobal", -1};
  inline static const Saved<int> PlayerTopPowerGlobal{"PlayerTopPowerGlobal", -1};
  inline static const Saved<int> PlayerTopBossModeGlobal{"playerTopBossModeGlobal", -1};
  inline static const Saved<int> PlayerSurvivalGlobal{"playerSurvivalGlobal", -1};

  static int LevelCommon() { return GetLevel(Level_type::Common); }  // over all kinds
  static int GetLevel(Level_type type);
  static void SetLevel(Level_type type, int level);
  static void IncreaseLevel(Level_type type);  // and the common one
  static void transLevelOld2New();             // from versions that had one counter

  static void startLevel();
  static void endLevel();
  inline static int64_t timeStartGame = 0, timeEndGame = 0;  // Unix milliseconds

  // Reading with an initial amount other than 0 stores it when there is none yet.
  static int getRes(RewardType type, int initial = 0) { return getRes(nameOfRes(type), initial); }
  static int getRes(RES_type type, int initial = 0) { return getRes(nameOfRes(type), initial); }
  static int getRes(const std::string& name, int initial = 0);
  static bool isAddRes(RES_type type, int value) { return isAddRes(nameOfRes(type), value); }
  static bool isAddRes(RewardType type, int value) { return isAddRes(nameOfRes(type), value); }
  static bool isAddRes(const std::string& name, int value);  // whether so much may be spent

  // False when more was spent than there was: the total is then empty. After a delay of game time the callback gets the total before and
  // after, and the call itself answers true.
  using Changed = std::function<void(int before, int after)>;
  static bool AddRes(const std::string& name, int value, const std::string& where, bool isLog = true, float delay = 0,
                     Changed changed = {});
  template <class Kind>
  static bool AddRes(Kind type, int value, const std::string& where, bool isLog = true, float delay = 0, Changed changed = {}) {
    return AddRes(nameOfRes(type), value, where, isLog, delay, std::move(changed));
  }
  static void finishPending();  // carries out delayed changes at once: the app pauses or ends

  static std::string nameOfRes(RewardType type);
  static std::string nameOfRes(RES_type type);
};

inline int campaignLevel() { return GameRes::GetLevel(Level_type::Normal); }
