/*
 * Checks and fills the records of players that the raids are fought against. What came from others
 * is forced into range by check(), the player's own record is read from MGPvP and his current tank
 * at the moment of asking, and opponents are made up by chance where they are made on the device.
 * Those start from anyone(), after which each maker sets the island or progress. Difficulty isn't
 * stored but follows from idIsland and progressIsland, so ease() makes somebody easier by taking
 * progress away.
 */
#include "island/records.h"

#include "account/own_record.h"
#include "data/records.h"
#include "engine/core/json.h"
#include "engine/core/random.h"
#include "island/mg_pvp.h"
#include "server/reply.h"

RECORD(DataUser, status, verApp, rank, statusAttack, timeAttack, fbId, gameCenterId, googleId, userId, name, country, level, avaId, frameId,
       sumStar, power, idIsland, progressIsland, shieldAmount, tankUse, tankLevel, tankEvolution, highScoreBoss, userTanks, userResources,
       userDrones, userPlayerPrefs, pointMinus, pointsLost)
RECORD(CacheUserAttack, userId, timeAttack)

bool DataUser::check() {
  constexpr int kMostStars = 1'000'000;
  // Only a bad id rejects the record. Other values out of range are pulled to the nearest limit,
  // so a statusAttack of 7 becomes 2.
  if (userId.empty() || userId.size() > 64) return false;
  makeLine(name, 14);
  makeLine(country, 7);                 // "gb-eng", or "default"
  fbId = gameCenterId = googleId = "";  // whoever knew them could pass for him
  rank = std::max(rank, 0);
  statusAttack = std::clamp(statusAttack, 0, 2);
  pointMinus = std::clamp(pointMinus, 0, MGPvP::MAX_PROGRESS_FIXED);
  sumStar = std::clamp(sumStar, 0, kMostStars);
  timeAttack = std::max<int64_t>(timeAttack, 0);
  shieldAmount = std::clamp(shieldAmount, 0, MGPvP::MAX_SHIELDS);
  // The island comes before the progress, whose upper limit is read from that island.
  idIsland = std::clamp(idIsland, 0, islands::kFarthest);
  progressIsland = std::clamp(progressIsland, 0, islands::GetDataIsland(idIsland).require());
  tankLevel = std::clamp(tankLevel, 1, int(ConfigStats::MaxLevel));
  tankEvolution = std::max(tankEvolution, 1);
  return true;
}

std::vector<DataUser> DataUser::in(const char* file) {
  // When nothing can be loaded the list is empty, and callers need no case for it.
  auto users = S_BinaryU::LoadData<std::vector<DataUser>>(file).value_or(std::vector<DataUser>());
  isSound(users);
  return users;
}

DataUser DataUser::GetMyData() {
  const Tank& tank = PlayerTank::GetCurrentTank();
  auto me = recordOfPlayer<DataUser>();
  me.sumStar = MGPvP::StarAmount;
  me.idIsland = MGPvP::IslandId;
  me.progressIsland = MGPvP::IslandProgress;
  me.shieldAmount = MGPvP::ShieldAmount;
  me.tankUse = int(tank.rewardType);
  me.tankLevel = tank.level();
  me.tankEvolution = tank.evolveLevel();
  me.highScoreBoss = DataManager::BossModeHighScore;
  return me;
}

// --- made on the device ------------------------------------------------------------------------------------------------------------------
static DataUser anyone(const char* id, size_t tanks) {
  Random& chance = playRandom();
  auto number = [&](const auto& list) { return chance.range(0, int(list.size())); };
  DataUser user;
  user.userId = id + std::to_string(chance.range(0, INT32_MAX));
  user.name = chance.pick(Name::namesUser());
  user.country = chance.pick(Name::countries());
  user.avaId = number(AvatarData::avatars());
  user.frameId = number(AvatarData::frames());
  // True counts as 1: about three in ten have one shield, the others none.
  user.shieldAmount = chance.chance(0.3f);
  // A choice among the first few tanks of the list; SIZE_MAX is cut to its length and so means
  // all.
  user.tankUse = int(PlayerTank::all().at(chance.range(0, int(std::min(tanks, PlayerTank::all().size())))).rewardType);
  user.tankLevel = chance.range(1, 20);
  user.tankEvolution = 1;
  return user;
}
DataUser DataUser::SetStartData(int level) {
  constexpr int kFirstTanks = 5, kEachLevel = 800;
  DataUser user = anyone("Bot_", kFirstTanks);
  user.level = level;
  user.progressIsland = level * kEachLevel;
  return user;
}
DataUser DataUser::SetBossData(int idIsland) {  // he builds the last house, where a boss defends him
  DataUser user = anyone("Bot_", SIZE_MAX);
  user.idIsland = std::max(1, idIsland - 1);
  DataIsland island = islands::GetDataIsland(user.idIsland);
  // With houses of 1000, 1000 and 1500 points he gets 2000 for the first two, and a random part of
  // the last 1500.
  int last = island.dataComponent.back().require;
  user.progressIsland = island.require() - last + playRandom().range(0, last);
  return user;
}
static ELevelDiff islandDifficulty(const DataUser& user) {
  return islands::ConvertProgressIslandToLevel(user.idIsland, user.progressIsland).diff;
}
DataUser DataUser::SetEasierData(const DataUser& than) {
  DataUser user = anyone("Bot_", SIZE_MAX);
  user.idIsland = than.idIsland;
  user.progressIsland = than.progressIsland;
  // One below EASY is no difficulty, but ease() raises it to EASY again.
  user.ease(ELevelDiff(int(islandDifficulty(than)) - 1));
  return user;
}
void DataUser::ease(ELevelDiff most) {
  // About a hundredth of the island at a time: 41 points where it takes 4000. The 1 keeps the step
  // above zero on small islands, or the loop would never end.
  int step = 1 + islands::GetDataIsland(idIsland).require() / 100;
  while (islandDifficulty(*this) > std::max(most, ELevelDiff::EASY)) progressIsland -= step;
}
DataUser DataUser::SetFakeData(int idIsland, int progressIsland) {
  DataUser user = anyone("Boss_", SIZE_MAX);
  user.idIsland = std::max(0, idIsland - 1);
  user.progressIsland = progressIsland;
  return user;
}
