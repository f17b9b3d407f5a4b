/*
 * Keeps the tank and drone catalogue and works out damage, health and price from it together with
 * the player's saved progress. Both tables are read on first use and then stay in memory, where
 * remote settings may overwrite a few fields of a tank. Progress isn't in these objects: it is
 * read from the settings by keyData at each call, so a copied tank shows the same level as the one
 * in the list. Damage and health start from the level curve, gain something for evolution, then
 * the bonuses or lane battle rates that suit the caller. Since the game mode is asked for on each
 * call, the same tank can give different numbers in different modes.
 */
#include "data/tanks.h"

#include "base/cloud_save.h"
#include "base/remote_keys.h"
#include "data/data_manager.h"
#include "data/formulas.h"
#include "data/records.h"
#include "engine/core/ahead.h"
#include "engine/core/json.h"
#include "engine/core/log.h"
#include "engine/skeleton/skeleton_figure.h"
#include "sdk/game_res.h"

ENUM(UnlockType, NONE, COIN, GEM, DAILYLOGIN, SPIN, IN_APP, WATCH_ADS, EVENT_PVP, EVENT, UNLOCK_ISLAND)
ENUM(LaneKind, none, sturdy, longGun, hunter)
RECORD(TankStats, tankDmg, tankHp, tankAtkSpeed)
RECORD(TankStatsCommander, timeSpawnTank, manaSpawn, manaDrop, rateHp, rateDamage, rateSpeed, ratedelayAttack, rateMoterSpeed, kind, sees)
RECORD(Tank, name, keyData, skeletonData, skeletonDataVer2, avatars, unlockType, rality, price, levelStart, stats, statsCM, prefabTankDir,
       evolveResource, AudioMove, rewardType, evoCardType)
RECORD(DataTankInfor, tankType, levelTank, evolveLevel, usedModeCommander)
RECORD(Drone, name, keyData, skeletonData, avatar, unlockType, rality, price, levelStart, stats, statsCM, prefabDroneDir, rewardType)

bool stops(LaneKind one, LaneKind other) {
  using enum LaneKind;
  // A closed circle of three: each kind stops exactly one other. Equal kinds, or none on either
  // side, stop nothing, so false both ways round means that neither has the advantage.
  return (one == sturdy && other == longGun) || (one == longGun && other == hunter) || (one == hunter && other == sturdy);
}
Picture pictureOf(LaneKind kind) {
  // Indexed by the number of the kind, so the order must be that of LaneKind.
  constexpr const char* kPictures[] = {"", "Icons/shield", "Icons/aim", "Icons/hunter"};
  return kind == LaneKind::none ? Picture() : Picture::named(kPictures[int(kind)]);
}
static bool inLaneBattle() { return DataManager::mode() == GameMode::COMMANDER; }

// --- both --------------------------------------------------------------------------------------------------------------------------------
bool Machine::isUnlock() const { return unlockType == UnlockType::NONE || saved::read(keyData + "_Unlock", 0) == 1; }
float Machine::GetSpeed(float usual) const { return inLaneBattle() ? statsCM.rateSpeed * usual : usual; }
float Machine::GetMoterSpeed(float usual) const { return inLaneBattle() ? statsCM.rateMoterSpeed * usual : usual; }
float Machine::GetRateDelaySkill() const { return inLaneBattle() ? statsCM.ratedelayAttack : 1; }

// --- tanks -------------------------------------------------------------------------------------------------------------------------------
void Tank::UnLock() const {
  // Written before the look at the cards: a full list, or a card that is already in it, ends the
  // method early, but the tank is won all the same.
  saved::write(keyData + "_Unlock", 1);
  std::vector<int> cards = DataManager::GetCurrentListCardTank();
  if (int(cards.size()) >= ConfigStats::cfMaxChooseCardTank || std::find(cards.begin(), cards.end(), int(rewardType)) != cards.end())
    return;
  cards.push_back(int(rewardType));
  DataManager::SetCurrentListCardTank(cards);
}
void Tank::DefaultValue() const {
  saved::write(keyData + "_Unlock", 0);
  level() = 1;
  evolveLevel() = 1;
}
int Tank::island() const {
  const std::vector<Tank>& all = PlayerTank::all();
  // Counts from the start of the list up to and including this tank, so the second tank of that
  // unlock type gets 2. It works by address: call it only on an element of PlayerTank::all(),
  // never on a copy.
  return int(std::count_if(all.data(), this + 1, [](const Tank& tank) { return tank.unlockType == UnlockType::UNLOCK_ISLAND; }));
}
Drone* Tank::GetDrone(int side) const {
  // The link is stored with the drone alone, as "Tank_1,0", so the tank has to search for it by
  // the same text.
  for (Drone& drone : PlayerDrone::all())
    if (drone.EquipPosition().get() == keyData + "," + std::to_string(side)) return &drone;
  return nullptr;
}
// Past the last picture the last one stays: with three pictures, evolution 5 shows the third.
Picture Tank::avatar(int evolve) const { return avatars.empty() ? Picture() : avatars[std::clamp(evolve, 1, int(avatars.size())) - 1]; }

// Each evolution adds the bare values again, or an eighth of what the tank's levels have made of them, so that it is always worth its
// cards. Settings from elsewhere may make a tank stronger than a number can say.
static float evolved(int curve, int base, int evolve) { return float(curve + int64_t(std::max(base, curve / 8)) * (evolve - 1)); }
// Turning a float that is out of range into an int is undefined, hence the limits just inside
// those of int.
static int whole(float value) { return int(std::clamp(value, -2e9f, 2e9f)); }

int Tank::damageAt(int lv, int evolve) const {
  float base = evolved(stats.CalculatorDmg(lv + levelStart, rality), stats.tankDmg, evolve);
  float rank = float(MilitaryRankSO::CurrentMilitaryRank().buffDame) / 100;
  // The shares are added up before they are applied, so they don't multiply each other: with base
  // 1000 and shares of 0.1, 0.05 and 0.05 this is 1200. The island's and guild's parts are
  // likewise reckoned from base, not from the raised sum.
  float sum = (DataManager::GetRateBuffDame() + rank + TechData::share(TypeTech::Damage)) * base + base +
              DataManager::islandBonus(base, EStats::Dame) + DataManager::guildBonus(base, GuildBonus::Dame);
  if (DataManager::mode() == GameMode::BOSSFIGHT) sum += DataManager::islandBonus(base, EStats::DmgBossMode);
  return whole(sum);
}
int Tank::hpAt(int lv, int evolve) const {
  float base = evolved(stats.CalculatorHp(lv + levelStart, rality), stats.tankHp, evolve);
  return whole(base + TechData::share(TypeTech::Hp) * base + DataManager::islandBonus(base, EStats::HP) +
               DataManager::guildBonus(base, GuildBonus::HP));
}
// A product of two ints that may each reach two thousand million, so it is formed in double. The
// evolution is the player's present one, also when another level is asked for.
double Tank::strengthAt(int lv) const { return double(damageAt(lv, evolveLevel())) * hpAt(lv, evolveLevel()); }
int Tank::GetDamageTank(int lv, int evolve) const {
  float base = evolved(stats.CalculatorDmg(lv + levelStart, rality), stats.tankDmg, evolve);
  // Leaves out military rank, island and guild, so it can be lower than damageAt for the same
  // level.
  return whole((DataManager::GetRateBuffDame() + TechData::share(TypeTech::Damage)) * base + base);
}
static int ofOther(int curve, int base, int evolve, float rate) {
  // Each evolution adds a fifth of the bare value: curve 500, base 100 and evolution 3 give 540.
  // In the lane battle a rate of 1.5 makes that 810. This player's own bonuses stay out, as the
  // tank may be somebody else's.
  float value = curve + base * (evolve - 1) * 0.2f;
  return whole(inLaneBattle() ? value * rate : value);
}
int Tank::GetDamage(int lv, int evolve) const {
  return ofOther(stats.CalculatorDmg(lv, rality), stats.tankDmg, evolve, statsCM.rateDamage);
}
int Tank::GetHp(int lv, int evolve) const { return ofOther(stats.CalculatorHp(lv, rality), stats.tankHp, evolve, statsCM.rateHp); }

std::vector<Tank>& PlayerTank::all() {
  // The lookups below hand out pointers and references into this vector, so its elements may be
  // changed, but adding or removing any would leave those dangling.
  static auto tanks = readTable<std::vector<Tank>>("Tables/tanks");
  return tanks;
}
Tank* PlayerTank::byKey(const std::string& keyData) {
  for (Tank& tank : all())
    if (tank.keyData == keyData) return &tank;
  return nullptr;
}
Tank& PlayerTank::GetCurrentTank() {
  Tank* tank = byKey(DataManager::CurrentTank);
  // A saved key that no tank has falls back to the first one; at() throws if the table is empty.
  return tank ? *tank : all().at(0);
}
static const Saved<std::string> own{"tank_before_task", "", travels};  // while another one is lent
void PlayerTank::lend(const Tank& tank) {
  // Only the first loan notes the player's tank. A second one before takeBack would otherwise note
  // the lent tank as his own.
  if (own.get().empty()) own = DataManager::CurrentTank.get();
  DataManager::CurrentTank = tank.keyData;
}
void PlayerTank::takeBack() {
  if (own.get().empty()) return;
  DataManager::CurrentTank = own.get();
  own = "";
}
Tank* PlayerTank::GetTank(RewardType type) {
  for (Tank& tank : all())
    if (tank.rewardType == type) return &tank;
  return nullptr;
}
Tank& PlayerTank::ofRecord(RewardType type) {
  if (Tank* tank = GetTank(type)) return *tank;
  logWarning("a player's record has an unknown tank: " + nameOf(type));
  return all().at(0);
}

namespace {
struct RemoteTank {
  UnlockType unlockType = UnlockType::NONE;
  Rality rality = Rality::D;
  int price = 0, levelStart = 0;
};
}  // namespace
RECORD(RemoteTank, unlockType, rality, price, levelStart)

template <class E>
static bool isOneOf(E value) {
  // An enum read from data can hold a number that has no name, so the value is looked up among the
  // names registered with ENUM.
  auto& names = enumNames(typeid(E));
  return std::any_of(names.begin(), names.end(), [&](auto& name) { return name.second == (long long)value; });
}

// What a damaged save may hold. From here on these are trusted.
static void mendSaved() {
  constexpr int kHighest = 1000;
  auto keep = [](const Saved<int>& value, int most) {
    // A level of 0 becomes 1 and one of 5000 becomes 1000. The setting is written only when it
    // changes.
    int sound = std::clamp<int>(value, 1, most);
    if (value != sound) value = sound;
  };
  for (const Tank& tank : PlayerTank::all()) {
    keep(tank.level(), kHighest);
    // A tank without evolution steps still needs an upper limit of 1, because clamp is undefined
    // when the upper limit is below the lower.
    keep(tank.evolveLevel(), std::max(1, int(tank.evolveResource.size())));
  }
  for (const Drone& drone : PlayerDrone::all()) keep(drone.level(), kHighest);
}
// The settings can arrive before there is a DataManager; then nothing is done here.
static const OnRemote newTankData{ConfigStats::tankDataConfig.key, [] {
                                    if (DataManager::IfExists()) PlayerTank::UpdateTankData();
                                  }};

void PlayerTank::UpdateTankData() {
  // Comes before the early returns, so saved levels are mended even when there are no remote
  // settings.
  mendSaved();
  std::string text = ConfigStats::tankDataConfig;
  if (text.empty()) return;
  // Read into a list of its own and checked as a whole first: one bad entry rejects everything,
  // and the catalogue is never left half changed.
  std::vector<RemoteTank> remote;
  Json json = parseJson(text);
  bool good = json.is_array() && fromJson(remote, json, ConfigStats::tankDataConfig.key, JsonRules::Lenient) == 0;
  for (const RemoteTank& tank : remote) good &= isOneOf(tank.unlockType) && isOneOf(tank.rality);
  if (!good) return logWarning("the remote tank data can't be read; the catalogue stays as it is");
  // Entries are matched by position, not by name, so the remote list must follow the order of the
  // table. A shorter list leaves the remaining tanks alone, and surplus entries are ignored.
  for (size_t i = 0; i < std::min(remote.size(), all().size()); ++i) {
    Tank& tank = all()[i];
    tank.unlockType = remote[i].unlockType;
    tank.rality = remote[i].rality;
    tank.price = remote[i].price;
    tank.levelStart = remote[i].levelStart;
  }
}

// A record from before has no mark: who takes such a one over gets his levels then.
static const Saved<bool> levelsReturned{"aurora_levels_returned", false};
// A record without the mark reads as 0 and clears the one on this device, which lets
// ReturnLostLevels run again once the record is taken over.
static const CloudValue returnedInRecord{"auroraLevelsReturned", 1, [] { return Json(int(levelsReturned)); },
                                         [](const Json& all) { levelsReturned = cloudSave::number(all, "auroraLevelsReturned", 0) == 1; }};
void PlayerTank::ReturnLostLevels() {
  constexpr int kLost = 33, kGoldOfEach = 40'000;  // what the last ones had cost
  if (levelsReturned) return;
  // Set before the tank is looked for, so who doesn't own it by now uses up his one chance too.
  levelsReturned = true;
  const Tank* aurora = GetTank(RewardType::TANK_21);
  if (!aurora || !aurora->isUnlock()) return;
  // Level 50 with a highest level of 70 wants 83 and gets 70; the 13 that don't fit are paid out
  // as 520,000 gold. The outer max keeps a level that is already above the limit from being
  // lowered.
  int level = aurora->level(), wanted = level + kLost,
      now = std::max(level, std::min(wanted, formulas::GetMaxLevelUpgrade(aurora->rality)));
  aurora->level() = now;
  if (now < wanted) DataManager::AddCoin((wanted - now) * kGoldOfEach, 0, "aurora_levels", false);
}
[[maybe_unused]] static const bool returnsAfterRecord = (cloudSave::taken.listenForever(PlayerTank::ReturnLostLevels), true);

// The nearest one that begins stronger than the tank in use is by now. Where nothing like that is for sale, the best beginning among those
// that get further.
const Tank* PlayerTank::next() {
  const Tank &used = GetCurrentTank(), *stronger = nullptr, *further = nullptr;
  // What a tank can reach at the end: highest level for its rarity and last evolution.
  auto top = [](const Tank& tank) {
    int level = formulas::GetMaxLevelUpgrade(tank.rality), evolve = int(tank.evolveResource.size());
    return double(tank.damageAt(level, evolve)) * tank.hpAt(level, evolve);
  };
  double now = used.strengthAt(used.level());
  for (const Tank& tank : all()) {
    if (tank.isUnlock()) continue;
    double first = tank.strengthAt(1);
    bool isSold = tank.unlockType == UnlockType::COIN || tank.unlockType == UnlockType::GEM;
    // Of those that begin above the present strength, the weakest wins, as the nearest goal.
    if (isSold && first > now && (!stronger || first < stronger->strengthAt(1))) stronger = &tank;
    bool getsFurther = tank.unlockType != UnlockType::EVENT_PVP && top(tank) > top(used);
    if (getsFurther && (!further || first > further->strengthAt(1))) further = &tank;
  }
  return stronger ? stronger : further;
}

int PlayerTank::SumPower() {
  // Summed in 64 bits and cut at the end, since a few very strong tanks could overflow an int.
  int64_t sum = 0;
  for (Tank& tank : all())
    if (tank.isUnlock()) sum += tank.GetDamage();
  return int(std::min<int64_t>(sum, INT32_MAX));
}
// The id is a position in the table; at() throws for one outside it.
int PlayerTank::GetEvoCard(int id) { return GameRes::getRes(all().at(id).evoCardType); }
RewardType PlayerTank::GetEvoCardType(int id) { return all().at(id).evoCardType; }
int PlayerTank::GetPriceTank(Rality rality) {
  static constexpr int kGems[] = {10, 200, 400, 1000, 2000, 3000};
  return kGems[std::clamp(int(rality), 0, 5)];
}

void PlayerTank::dress(SkeletonFigure& figure, const Tank& tank, int evolve) {
  if (evolve < 0) evolve = tank.evolveLevel();
  evolve = std::clamp(evolve, 1, std::max(1, int(tank.evolveResource.size())));
  // The second skeleton has no skin for each evolution: from evolution 2 on it wears "Level_2", or
  // its third skin if the player has chosen one and it exists. A tank that has a second skeleton
  // wears "default" on its first. Without one, evolution 3 simply means "Level_3".
  bool second = tank.skeletonDataVer2 && evolve >= 2;
  const SkeletonData& data = second ? tank.skeletonDataVer2 : tank.skeletonData;
  std::string skin = "Level_" + std::to_string(second ? 2 : evolve);
  if (second && tank.skinSelected() != -1 && data.get().skins.size() > 2)
    skin = data.get().skins[2].name;
  else if (tank.skeletonDataVer2 && !second)
    skin = "default";
  figure.become(data, "Idle", skin);
  figure.setUpPose();
  readAhead(tank.prefabTankDir + (second ? "_v2" : ""));  // it may go into battle next
}

// --- drones ------------------------------------------------------------------------------------------------------------------------------
std::vector<Drone>& PlayerDrone::all() {
  static auto drones = readTable<std::vector<Drone>>("Tables/drones");
  return drones;
}
Drone* PlayerDrone::GetDrone(RewardType type) {
  for (Drone& drone : all())
    if (drone.rewardType == type) return &drone;
  return nullptr;
}
Tank* Drone::GetOwner() const {
  std::string position = EquipPosition();
  // "Tank_1,0" is cut at the comma to "Tank_1"; the side doesn't matter here.
  return position.find(',') == position.npos ? nullptr : PlayerTank::byKey(position.substr(0, position.find(',')));
}
void Drone::DefaultValue() const {
  saved::write(keyData + "_Unlock", 0);
  level() = 1;
  EquipPosition() = std::string();
}
int Drone::GetDamage(int lv) const {
  int curve = stats.CalculatorDmg(lv + levelStart, rality);
  return inLaneBattle() ? int(curve * statsCM.rateDamage) : curve;
}
int Drone::GetHp(int lv) const {
  int curve = stats.CalculatorHp(lv + levelStart, rality);
  return inLaneBattle() ? int(curve * statsCM.rateHp) : curve;
}
// The tank's damage takes the place of the drone's own base value in the level curve, so
// stats.tankDmg plays no part. The division drops the remainder: 99 becomes 9.
int Drone::damageBeside(int tankDamage, int lv) const { return TankStats{tankDamage, 0, 1}.CalculatorDmg(lv + levelStart, rality) / 10; }
