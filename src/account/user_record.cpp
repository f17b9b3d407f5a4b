/*
 * Turns the player's state into a record and a record back into the player's state. On the way
 * out, tanks, drones, resources and the save are written as JSON texts; on the way in, Init reads
 * these texts into the parsed fields, check brings those within the game's limits, and SynData
 * writes them over what the player has. A part whose text couldn't be read stays without a value,
 * and each later step passes over it. The texts themselves are left as they came.
 */
#include "account/user_record.h"

#include "account/own_record.h"
#include "base/app_version.h"
#include "base/cache_file.h"
#include "base/cloud_save.h"
#include "data/formulas.h"
#include "data/records.h"
#include "engine/core/json.h"
#include "sdk/game_helper.h"
#include "server/reply.h"

namespace {
struct DataUserResources {
  Gifts resource;
};
}  // namespace
RECORD(DataDroneInfor, droneType, level, equipInTank)
RECORD(DataUserResources, resource)
RECORD(DataUserInfor, status, id, fbId, gameCenterId, googleId, userId, name, country, level, avaId, frameId, sumStar, eloCommander,
       timeShieldStart, timeShieldEnd, userTanks, userResources, userDrones, userPlayerPrefs, verApp, pointActivityInGuild, guildId,
       dameAttackBoss, permissionInGuild)

// --- the player's own --------------------------------------------------------------------------------------------------------------------
DataUserInfor DataUserInfor::ofPlayer() {
  auto me = recordOfPlayer<DataUserInfor>();
  me.level = GameRes::GetLevel(Level_type::Normal);
  me.sumStar = MilitaryRankSO::starTotal ? MilitaryRankSO::starTotal() : 0;
  me.eloCommander = DataManager::eloRankCommander;
  me.verApp = std::to_string(kAppVersion);
  me.guildId = ownGuild::id;
  me.dameAttackBoss = ownGuild::bossDamage;
  me.permissionInGuild = ownGuild::role;
  std::vector<int> cards = DataManager::GetCurrentListCardTank();
  std::vector<DataTankInfor> tanks;
  for (const Tank& tank : PlayerTank::all())
    if (tank.isUnlock())
      tanks.push_back({tank.rewardType, tank.level(), tank.evolveLevel(), std::ranges::find(cards, int(tank.rewardType)) != cards.end()});
  std::vector<DataDroneInfor> drones;
  for (const Drone& drone : PlayerDrone::all())
    if (drone.isUnlock()) drones.push_back({drone.rewardType, drone.level(), drone.EquipPosition()});
  me.userTanks = MasterHelper::JsonSerializeObject(tanks);
  me.userDrones = MasterHelper::JsonSerializeObject(drones);
  // Has to come after the texts are set, since the parsed tanks and drones are read from them.
  me.Init();
  return me;
}
// NONE is left out, so it is neither written into a record nor reset by one. The fixed order makes
// equal holdings give equal texts.
static std::vector<RewardType> resourceKinds() {  // ascending, and NONE last
  std::vector<RewardType> all;
  for (auto& [name, value] : enumNames(typeid(RewardType)))
    if (RewardType(value) != RewardType::NONE) all.push_back(RewardType(value));
  std::sort(all.begin(), all.end());
  return all;
}
DataUserInfor DataUserInfor::withSave() {
  DataUserInfor me = ofPlayer();
  DataUserResources held;
  // Only amounts above 0 are written. SynData sets each kind that is missing from the list to 0,
  // so nothing is lost by it.
  for (RewardType type : resourceKinds())
    if (int amount = DataManager::GetResourceAmount(type); amount > 0) held.resource.push_back({type, amount});
  me.userResources = MasterHelper::JsonSerializeObject(held);
  // With the replace handler, bytes that aren't valid UTF-8 are exchanged; the default one would
  // throw. Both texts are set after ofPlayer has run Init, so the parsed resources and playerPrefs
  // don't show them until Init runs again.
  me.userPlayerPrefs = cloudSave::read().dump(-1, ' ', false, Json::error_handler_t::replace);  // a damaged file may hold anything
  return me;
}

// --- others' -----------------------------------------------------------------------------------------------------------------------------
void DataUserInfor::Init() {
  Json prefs = parseJson(userPlayerPrefs);
  playerPrefs = prefs.is_object() ? std::make_shared<const Json>(std::move(prefs)) : nullptr;
  drones = MasterHelper::JsonDeserialize<std::vector<DataDroneInfor>>(userDrones);
  tanks = MasterHelper::JsonDeserialize<std::vector<DataTankInfor>>(userTanks);
  auto held = MasterHelper::JsonDeserialize<DataUserResources>(userResources);
  resources = held ? std::optional(held->resource) : std::nullopt;
}
// Tanks that this version doesn't know stay out, and none is there twice, or beyond what it can reach.
bool DataUserInfor::check() {
  // Too long an id refuses the whole record, before anything in it is changed; numbers out of
  // range are only brought back into it.
  constexpr size_t kLongestId = 64;
  constexpr int kHighestRating = 10'000;  // who beats him would gain a share of it
  for (const std::string* id : {&userId, &fbId, &gameCenterId, &googleId})
    if (id->size() > kLongestId) return false;
  makeLine(name, 14);
  makeLine(country, 7);
  level = std::clamp(level, 1, int(ConfigStats::MaxLevel));
  sumStar = std::max(sumStar, 0);
  eloCommander = std::clamp(eloCommander, 0, kHighestRating);
  // The lists are read here and corrected below, so the limits hold for the parsed fields alone,
  // not for userTanks and the other texts.
  Init();
  if (tanks) {
    std::set<RewardType> known;
    // An unknown type must go first, as the loop below dereferences what GetTank finds. Of two
    // entries for one tank the first stays, because the second insert into the set fails.
    std::erase_if(*tanks,
                  [&](const DataTankInfor& each) { return !PlayerTank::GetTank(each.tankType) || !known.insert(each.tankType).second; });
    int cards = 0;
    for (DataTankInfor& each : *tanks) {
      const Tank& tank = *PlayerTank::GetTank(each.tankType);
      // Only tanks that are marked as chosen raise the count. With a limit of 2, the third marked
      // one in the list stays but loses its mark.
      each.usedModeCommander = each.usedModeCommander && ++cards <= ConfigStats::cfMaxChooseCardTank;
      each.levelTank = std::clamp(each.levelTank, 1, formulas::GetMaxLevelUpgrade(tank.rality));
      each.evolveLevel = std::clamp(each.evolveLevel, 1, int(tank.evolveResource.size()));
    }
  }
  if (drones) {
    std::erase_if(*drones, [](const DataDroneInfor& each) { return !PlayerDrone::GetDrone(each.droneType); });
    for (DataDroneInfor& each : *drones)
      each.level = std::clamp(each.level, 1, formulas::GetMaxLevelDroneUpgrade(PlayerDrone::GetDrone(each.droneType)->rality));
  }
  if (resources)
    for (GiftData& held : *resources) held.amount = std::max(held.amount, 0);
  return true;
}
int DataUserInfor::GetPower(const DataUserInfor& data) {
  // Summed in 64 bits and cut at INT32_MAX, so that many strong tanks can't overflow into a
  // negative power. Types that this version doesn't know add nothing.
  int64_t sum = 0;
  if (data.tanks)
    for (const DataTankInfor& each : *data.tanks)
      if (const Tank* tank = PlayerTank::GetTank(each.tankType)) sum += tank->GetDamageTank(each.levelTank, each.evolveLevel);
  return int(std::min<int64_t>(sum, INT32_MAX));
}
int DataUserInfor::shownPower() const { return userId == GameRes::PlayerId() ? PlayerTank::SumPower() : GetPower(*this); }

// --- the player becomes this one ---------------------------------------------------------------------------------------------------------
template <class Machines, class Infos>
static void takeMachines(Machines& machines, const Infos& infos, auto typeOf, auto take) {
  for (auto& machine : machines) {
    auto found = std::ranges::find(infos, machine.rewardType, typeOf);
    found == infos.end() ? machine.DefaultValue() : take(machine, *found);
  }
}
// Expects a record whose texts Init has read. A part without a value leaves what the player has,
// while an empty list is a statement: with no tanks in it, every tank goes back to its default.
void DataUserInfor::SynData() const {
  GameRes::SetPlayerId(userId);
  if (GameHelper* device = GameHelper::Instance()) device->countryCode = country;
  if (!name.empty()) GameRes::SetPlayerName(name);
  DataManager::avatarId = avaId;
  DataManager::frameId = frameId;
  // An empty id says nothing about the account, so the one that is kept here stays.
  for (auto& [kept, came] :
       {std::pair(DataManager::FacebookId, fbId), {DataManager::GameCenterId, gameCenterId}, {DataManager::GoogleId, googleId}})
    if (!came.empty()) kept = came;
  DataManager::eloRankCommander = eloCommander;
  // Comes before the level, tanks, drones and resources, so that these fields of the record win
  // over anything that the save sets for them.
  if (playerPrefs) cloudSave::apply(*playerPrefs);
  GameRes::SetLevel(Level_type::Normal, level);
  if (tanks) {
    std::vector<int> cards;
    takeMachines(PlayerTank::all(), *tanks, &DataTankInfor::tankType, [&](const Tank& tank, const DataTankInfor& info) {
      if (info.usedModeCommander) cards.push_back(int(tank.rewardType));
      tank.UnLock();
      tank.level() = info.levelTank;
      tank.evolveLevel() = info.evolveLevel;
    });
    DataManager::SetCurrentListCardTank(cards);
    // The tank in use may have just been locked again. The strongest unlocked one takes its place;
    // locked ones count as -1, below any damage that isn't negative.
    if (!PlayerTank::GetCurrentTank().isUnlock()) {
      auto strength = [](const Tank& tank) { return tank.isUnlock() ? tank.GetDamageTank(tank.level(), tank.evolveLevel()) : -1; };
      DataManager::CurrentTank = std::ranges::max_element(PlayerTank::all(), {}, strength)->keyData;
    }
  }
  if (drones)
    takeMachines(PlayerDrone::all(), *drones, &DataDroneInfor::droneType, [](const Drone& drone, const DataDroneInfor& info) {
      drone.UnLock();
      drone.level() = info.level;
      drone.EquipPosition() = info.equipInTank;
    });
  if (resources)
    for (RewardType type : resourceKinds()) {
      auto held = std::ranges::find(*resources, type, &GiftData::rewardType);
      DataManager::SetResource(type, held == resources->end() ? 0 : held->amount, "syn_data");
    }
  // Last, when all values are in place: what is written to the files is then the new player's
  // state as a whole.
  cloudSave::taken();
  cloudSave::writeFiles();
}
