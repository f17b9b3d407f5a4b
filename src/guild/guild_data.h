// Guilds as the server keeps and sends them, and the tables that say what they are worth: levels, achievements, tech, prayers.
#pragma once
#include "account/user_record.h"

enum class EPermissionGuild { None = -1, Member, Elder, Coleader, Leader };
enum class EGuildVerification { AnyoneCanJoin, UnableToJoin, VerificationNeeded };

struct DataGuildLog {
  int64_t time = 0;     // Unix milliseconds
  std::string content;  // none: a new day begins
};

struct AchievementGuild {
  int type = 0, index = 0, point = 0;
};

struct GuildData {  // names and order as they are sent
  int status = 0;   // of an answer
  std::string verApp, id, name, description, noti;
  int avaId = 0, frameId = 0, backgroundId = 0, maxMember = 30, level = 1, levelPoint = 0, rqMinLevel = 1, pointActivity = 0,
      dameAttackBoss = 0;
  int64_t createTime = 0;
  std::vector<DataGuildLog> guildLog;
  std::vector<AchievementGuild> achievements;  // for the server alone
  int verificationType = 0;
  std::vector<DataUserInfor> members, memberRequestJoin;

  bool check();
  const DataUserInfor* member(const std::string& userId) const;  // none: he isn't in it
  const std::string* called(const std::string& key) const;       // its id or its whole name, if either is that in any case
  void UpdateGuild(const GuildData& fresh);                      // all but what it is: id, size, age
  int power() const;
};

struct DataGuildLevel {
  int require = 0;  // points until the next one
};

enum class ETypeArchievementGuild { ReachLevel, ReachRank, TotalDameAttackBoss };
struct DataArchievementGuild {
  int require = 0;
  GivenGifts gifts;
};
struct DataGroupArchievementGuild {
  ETypeArchievementGuild typeArchievement{};
  std::string keyDes;
  std::vector<DataArchievementGuild> data;
};

enum class EGuildTechType { AddHP, AddDAME, AddShield, PercentHP };
struct DataGuildTech {
  float techAmount = 0;  // per cent for kinds that begin so
  Gifts requireResource;
};
struct DataGroupGuildTech {
  EGuildTechType type{};
  std::string keyDes, shortDes;
  std::vector<DataGuildTech> data;  // a level each
};

enum class EGuildPrayType { Basic, Advanced, Legendary };
struct DataGuildPray {
  EGuildPrayType type{};
  std::string keyTitle;
  int maxPrayInday = 1, maxPrayByAdsInday = 1;
  GivenGifts resourcesReceived;
  GiftData resourcesNeed;
};

struct GuildTables {
  int priceCreateGuild = 200, priceRefresh = 50;  // gems
  std::vector<DataGuildLevel> levels;
  std::vector<DataGroupArchievementGuild> achievements;
  std::vector<DataGroupGuildTech> tech;
  std::vector<DataGuildPray> prayers;
  std::vector<Picture> avatars, frames, backgrounds;
};
const GuildTables& guildTables();
