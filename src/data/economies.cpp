// Energy, the rating of the lane battle, and VIP.
#include "base/lists.h"
#include "base/numbers.h"
#include "base/remote_keys.h"
#include "data/data_manager.h"
#include "data/records.h"
#include "data/server_clock.h"
#include "engine/core/log.h"
#include "sdk/fir_helper.h"

// Works out energy, rating changes and VIP progress from a few values in DataManager. Energy is
// stored as an amount plus the moment at which it would have been 0; spending and adding go
// through setEnergy, which moves both together, and UpdateEnergy derives the amount again from
// that moment. Settings are parsed before they serve as divisors. VIP points are turned into
// levels one after another, and the level then selects the row that gives the bonuses. The time
// used here is the server's when online and the device's otherwise.
static int64_t now() { return serverClock::online() ? serverClock::now() : SdkUtil::CurrentTimeMilis(); }

// --- energy: below 100 it follows from a clock alone, which tells when it would have been 0 ----------------------------------------------
static const Saved<std::string> cfEnergyIncreatePerTime{"cf_energy_increate_per_time", "3-300000", remote};  // amount-milliseconds
static const Saved<std::string> cfEnergyUseInMode{"cf_energy_use_in_mode", "5,5,5,", remote};                // what a run costs, by mode
// Used until a valid setting is parsed: one energy per minute.
static int64_t energyIncrease = 1, timeIncreaseEnergy = 60'000;
static std::vector<int> listEnergyUse;

void DataManager::parseEnergyConfig() {
  std::string text = cfEnergyIncreatePerTime;
  std::vector<int> pair = S_ParseString::ParseStringToInt(text, '-');
  // Both numbers serve as divisors later, so anything below 1 is refused and the previous pair
  // stays in force.
  if (pair.size() == 2 && pair[0] >= 1 && pair[1] >= 1) {
    energyIncrease = pair[0];
    timeIncreaseEnergy = pair[1];
  } else {
    logWarning("no energy setting: " + text);
  }
  listEnergyUse = S_ParseString::ParseStringToInt(cfEnergyUseInMode.get(), ',');
}
static const OnRemote newEnergySettings[] = {{cfEnergyIncreatePerTime.key, DataManager::parseEnergyConfig},
                                             {cfEnergyUseInMode.key, DataManager::parseEnergyConfig}};
void DataManager::SetupEnergy() {
  constexpr int64_t kWrongClock = 300'000;
  // Offline, now() is the device's own time and the difference would be 0, so this one-time check
  // waits for the server.
  if (serverClock::online() && !HasResetEnergy) {
    HasResetEnergy = true;
    if (std::abs(now() - SdkUtil::CurrentTimeMilis()) >= kWrongClock) LastTimeSetEnergy = now();
  }
  // A moment above 0 means energy was set up before; only a first start goes on to the full 100.
  if (LastTimeSetEnergy > 0) return;
  LastTimeSetEnergy = now() - timeIncreaseEnergy * (100 / energyIncrease);
  EnergyInGame = 100;
}

// Dates the moment of zero back by the time this energy takes to grow: at 3 per 300000 ms, 40
// energy puts it 4,000,000 ms before now.
static void setEnergy(float energy) {
  DataManager::EnergyInGame = energy;
  DataManager::LastTimeSetEnergy = std::max<int64_t>(0, now() - int64_t(energy / energyIncrease * timeIncreaseEnergy));
}
// Amounts of 100 or more are left alone, so gifts above the limit aren't cut. Below it whole
// points count: 250 s at 3 per 300 s make 2.5, hence 2.
void DataManager::UpdateEnergy() {
  if (!serverClock::online() || EnergyInGame >= 100) return;
  // Rebuilds the moment from the energy held; a negative sinceEmpty would be clamped to 0 and wipe
  // it out.
  if (serverClock::isAhead(LastTimeSetEnergy, now())) setEnergy(EnergyInGame);
  double sinceEmpty = double(now() - LastTimeSetEnergy);
  EnergyInGame = float(std::clamp(std::trunc(sinceEmpty * energyIncrease / timeIncreaseEnergy), 0.0, 100.0));
}
int DataManager::GetEnergyUse(GameMode mode) { return size_t(mode) < listEnergyUse.size() ? listEnergyUse[int(mode)] : 0; }
bool DataManager::UseEnergy(GameMode mode) {
  int cost = GetEnergyUse(mode);
  // Must come before the comparison, so that energy grown since the last update can be spent.
  UpdateEnergy();
  if (EnergyInGame < cost) return false;
  setEnergy(EnergyInGame - cost);
  return true;
}
void DataManager::AddEnergy(int energy) {
  OnAddEnergy();
  setEnergy(EnergyInGame + energy);
}

// --- the rating --------------------------------------------------------------------------------------------------------------------------
constexpr int kBeginner = 1400;  // below it one wins much and loses little
int DataManager::GetAddEloCM(int own, int enemy) {
  return own < kBeginner ? playRandom().range(80, 100) : 20 + std::max((enemy - own) / 20, -15);
}
// From 1400 on a loss costs 5 to 35: 1500 against 1600 loses 15, against 1100 it loses 35.
int DataManager::GetMinusEloCM(int own, int enemy) { return own < kBeginner ? 1 : 20 + std::clamp((own - enemy) / 20, -15, 15); }
void DataManager::ResetElo() {
  int lowest = INT32_MAX;
  for (const DataRankPvP& band : rankBands()) lowest = std::min(lowest, band.min);
  if (eloRankCommander >= lowest) eloRankCommander = lowest;
}

// --- VIP ---------------------------------------------------------------------------------------------------------------------------------
static const UserProperty vipProperty{"vip", [] { return std::to_string(DataManager::Vip); }};
void DataManager::AddPointVip(float price) { addVipPoints(GetPointVipFromPrice(price)); }
// levels[level] holds the price of the next level, and the rest carries over: with prices 10 and
// 20, 35 points from level 0 reach level 2 and leave 5. The table must not be empty.
void DataManager::addVipPoints(int amount) {
  const std::vector<DataVip>& levels = vipLevels();
  int64_t points = int64_t(PointVip) + amount;
  int before = std::clamp(int(Vip), 0, int(levels.size())), level = before;  // a restored save may know more levels: it keeps its own
  while (level < int(levels.size()) && points >= levels[level].requirePoint) {
    points -= levels[level].requirePoint;
    VipReached(++level) = true;
  }
  if (level > before) Vip = level;
  PointVip = int(std::clamp<int64_t>(points, 0, levels[std::min(level, int(levels.size()) - 1)].requirePoint));
}
static const DataVip* current() {
  int level = std::min(int(DataManager::Vip), int(vipLevels().size()));
  return level <= 0 ? nullptr : &vipLevels()[level - 1];
}
float DataManager::GetRateBuffDame() { return current() ? current()->buffDame : 0; }
int DataManager::GetBonusAttackBoss() { return current() ? current()->bonusTurnBoss : 0; }

// Each level brings its own time, in whatever order they are claimed.
void DataManager::SetActiveBonusMonthlyGift(int64_t timespan) {
  // Time left of the earlier claims; the inner min keeps a clock set back from yielding more than
  // was granted. Must be read before both fields are overwritten.
  int64_t all = TimeSpanBonusMonthlyGift, left = std::max<int64_t>(0, std::min(all, LastTimeActiveVip + all - now()));
  TimeSpanBonusMonthlyGift = left + timespan;
  LastTimeActiveVip = now();
}
bool DataManager::HasVipBonusMonthlyGift() {
  return serverClock::online() && Vip > 0 && now() >= LastTimeActiveVip && LastTimeActiveVip + TimeSpanBonusMonthlyGift >= now();
}
Gifts DataManager::GetBonusMonthlyGift(Gifts gifts) {
  if (HasVipBonusMonthlyGift())
    for (GiftData& gift : gifts) gift.amount *= 2;
  return gifts;
}
