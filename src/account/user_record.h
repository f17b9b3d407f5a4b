// One player as the server keeps him: who he is, what he owns, and his progress. It is his own save, and what others see of him. Its large
// parts travel as JSON texts inside it.
#pragma once
#include "data/gift_data.h"
#include "data/tanks.h"

struct DataDroneInfor {
  RewardType droneType = RewardType::NONE;
  int level = 1;
  std::string equipInTank;  // as Drone::EquipPosition
};

namespace ownGuild {  // which the guilds keep
inline const Saved<std::string> id{"guild_id", "", travels};
inline const Saved<int> role{"permission_in_guild", -1, travels}, bossDamage{"dame_attack_guild_boss", 0, travels};  // damage of today
}  // namespace ownGuild

struct DataUserInfor {  // names and order as they are sent
  std::string status;
  int id = 0;
  std::string fbId, gameCenterId, googleId, userId, name, country;
  int level = 1, avaId = 0, frameId = 0, sumStar = 0, eloCommander = 1000;
  int64_t timeShieldStart = 0, timeShieldEnd = 0;
  std::string userTanks, userResources, userDrones, userPlayerPrefs, verApp;
  int pointActivityInGuild = 0;
  std::string guildId;
  int dameAttackBoss = 0, permissionInGuild = -1;

  // What the texts say, once Init has read them. None: absent, or no sense.
  std::optional<std::vector<DataTankInfor>> tanks;
  std::optional<std::vector<DataDroneInfor>> drones;
  std::optional<Gifts> resources;
  std::shared_ptr<const Json> playerPrefs;

  bool check();  // what came from others
  void Init();
  bool whole() const { return tanks && drones && resources && playerPrefs; }

  static DataUserInfor ofPlayer();                 // his own, as others may see it
  static DataUserInfor withSave();                 // and with all that another machine needs
  void SynData() const;                            // the player becomes this one
  static int GetPower(const DataUserInfor& data);  // of the tanks that the record lists
  int shownPower() const;                          // the player's own is the home screen's, with all that adds to it
};
