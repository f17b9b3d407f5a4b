/*
 * Ties the guild records to their names in JSON, loads the guild tables and mends records that
 * come from outside. check() brings texts and numbers into the ranges that the rest of the code
 * expects, partly by the sizes of the tables. The other methods look up members and names, merge a
 * fresh answer into a kept record and add up power.
 */
#include "guild/guild_data.h"

#include "engine/core/json.h"
#include "sdk/languages.h"
#include "server/reply.h"

ENUM(EPermissionGuild, None, Member, Elder, Coleader, Leader)
ENUM(EGuildVerification, AnyoneCanJoin, UnableToJoin, VerificationNeeded)
ENUM(ETypeArchievementGuild, ReachLevel, ReachRank, TotalDameAttackBoss)
ENUM(EGuildTechType, AddHP, AddDAME, AddShield, PercentHP)
ENUM(EGuildPrayType, Basic, Advanced, Legendary)
RECORD(DataGuildLog, time, content)
RECORD(AchievementGuild, type, index, point)
RECORD(GuildData, status, verApp, id, name, description, noti, avaId, frameId, backgroundId, maxMember, level, levelPoint, rqMinLevel,
       pointActivity, dameAttackBoss, createTime, guildLog, achievements, verificationType, members, memberRequestJoin)
RECORD(DataGuildLevel, require)
RECORD(DataArchievementGuild, require, gifts)
RECORD(DataGroupArchievementGuild, typeArchievement, keyDes, data)
RECORD(DataGuildTech, techAmount, requireResource)
RECORD(DataGroupGuildTech, type, keyDes, shortDes, data)
RECORD(DataGuildPray, type, keyTitle, maxPrayInday, maxPrayByAdsInday, resourcesReceived, resourcesNeed)
RECORD(GuildTables, priceCreateGuild, priceRefresh, levels, achievements, tech, prayers, avatars, frames, backgrounds)

const GuildTables& guildTables() {
  // Read on the first call and kept, so references into the tables stay valid.
  static const auto all = readTable<GuildTables>("Tables/guild");
  return all;
}

// Mends instead of rejecting, and so returns true whatever it found.
bool GuildData::check() {
  constexpr int kLargest = 100, kMost = 2'000'000'000;
  makeLine(name, 20);
  // A name of nothing but spaces ends up empty: the first erase removes it whole, and in the
  // second npos + 1 wraps to 0.
  name.erase(0, name.find_first_not_of(' '));
  name.erase(name.find_last_not_of(' ') + 1);
  makeText(description, 200);
  makeText(noti, 300);
  // With 5 pictures an id of 9 becomes 4; with none it becomes 0.
  auto within = [](int& id, const std::vector<Picture>& pictures) { id = std::clamp(id, 0, std::max(0, int(pictures.size()) - 1)); };
  within(avaId, guildTables().avatars);
  within(frameId, guildTables().frames);
  within(backgroundId, guildTables().backgrounds);
  maxMember = std::clamp(maxMember, 1, kLargest);
  level = std::clamp(level, 1, std::max(1, int(guildTables().levels.size())));
  for (int* sum : {&levelPoint, &pointActivity, &dameAttackBoss}) *sum = std::clamp(*sum, 0, kMost);
  verificationType = std::clamp(verificationType, 0, int(EGuildVerification::VerificationNeeded));
  rqMinLevel = std::max(rqMinLevel, 1);
  isSound(members);
  isSound(memberRequestJoin);
  for (DataGuildLog& entry : guildLog) makeLine(entry.content, 200);
  return true;
}
const DataUserInfor* GuildData::member(const std::string& userId) const {
  auto found = std::ranges::find(members, userId, &DataUserInfor::userId);
  return found == members.end() ? nullptr : &*found;
}
// Returns the guild's own spelling, not the key's, so that a search can send it on; the id is
// tried first.
const std::string* GuildData::called(const std::string& key) const {
  auto low = [](const std::string& text) { return capitalised(text, StateCapText::AllLow); };
  for (const std::string* own : {&id, &name})
    if (low(*own) == low(key)) return own;
  return nullptr;
}
// The fresh record must be another object, since this one is moved from before the copy.
void GuildData::UpdateGuild(const GuildData& fresh) {
  GuildData before = std::move(*this);
  *this = fresh;
  status = before.status;
  verApp = before.verApp;
  id = before.id;
  maxMember = before.maxMember;
  createTime = before.createTime;
  achievements = before.achievements;
}
int GuildData::power() const {
  // Added in 64 bits and capped, so that many strong members can't overflow the int.
  int64_t sum = 0;
  for (const DataUserInfor& user : members) sum += DataUserInfor::GetPower(user);
  return int(std::min<int64_t>(sum, INT32_MAX));
}
