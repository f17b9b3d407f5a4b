/*
 * Turns levels, waves and ralities into numbers: tank stats, upgrade prices, rewards, generated
 * enemies and bosses. Tank damage and health share one curve with the growth of late campaign
 * bosses. Enemy waves start from waveHp and waveDamage, pass through tankStatsInWave and are
 * scaled into whole levels. Gold rewards rest on goldOfWin, whose easy result also serves as the
 * yardstick for adjusting gifts to the player's level. Many sums are made in 64 bits and clamped
 * at the end, and growth lists are cached until the settings change.
 */
#include "data/formulas.h"

#include "data/data_manager.h"
#include "data/opponents.h"
#include "data/records.h"
#include "engine/state/settings.h"

ENUM(TypeEnemy, SMALL, MEDIUM, BIG, BOSS, PLANE, AIRENEMY, MINI_BOSS, NONE)
ENUM(ELevelDiff, NONE, EASY, NORMAL, HARD)
RECORD(TypeSpawn, rate, type)
RECORD(WaveData, listTank, typeSpawns)
RECORD(Level, listWave)

// --- what remote configuration may set ---------------------------------------------------------------------------------------------------
// Generated enemies.
static const Saved<int> enemyBaseDmg{"enemy_base_dmg", 60, remoteAs("cf_enemy_base_dmg")};
static const Saved<int> enemyBaseHp{"enemy_base_hp", 1000, remoteAs("cf_enemy_base_hp")};
static const Saved<float> enemyHpWaveMultiple{"enemy_hp_wave_multiple", 0.15f, remoteAs("cf_enemy_hp_wave_multiple")};  // growth per wave
static const Saved<float> enemyHpLevelMultiple{"enemy_hp_level_multiple", 0.075f, remoteAs("cf_enemy_hp_level_multiple")};
static const Saved<float> ememyDmgWaveMultiple{"enemy_dmg_wave_multiple", 0.15f, remoteAs("cf_enemy_dmg_wave_multiple")};
static const Saved<float> enemyDmgLevelMultiple{"enemy_dmg_level_multiple", 0.04f, remoteAs("cf_enemy_dmg_level_multiple")};
// Campaign gold: of the first level, more for each level, and factors at milestones.
static const Saved<int> defaultGoldPass{"default_gold_pass", 500, remoteAs("cf_default_gold_pass")};
// One entry is enough, since entry() repeats the last one: 20 gold more per level in every band of
// ten.
static const SavedList goldInMileStone{"gold_in_milestone", "20", remoteAs("cf_gold_in_milestone")};
// In thousandths, so 1000 is a factor of 1. Bands past the end of this list get a factor computed
// in goldOfWin.
static const SavedList goldRateInMileStone{"gold_rate_in_milestone", "1000", remoteAs("cf_gold_rate_in_milestone")};
// At 1 a boss adds nothing, because GetGoldOfBoss pays only the part above 1.
static const Saved<float> goldBossRate{"gold_boss_rate", 1, remoteAs("cf_gold_boss_rate")};  // of a level that ends with a boss
// What upgrades cost: gold for each level, and more in each band of them.
static const Saved<int> goldUpgradeLevel{"gold_upgrade_level", 100, remoteAs("cf_gold_upgrade_level")};
static const SavedList goldUpgradeInMileStone{"gold_upgrade_in_milestone", "25", remoteAs("cf_gold_upgrade_in_milestone")};
// Evolution cards of a win; these two are never fetched.
static const Saved<int> defaultEvolveCard{"default_evolve_card", 5}, levelAddEvolveCard{"level_default_evolve_card", 20};

// Lists of settings go on with their last entry.
static int entry(const std::vector<int>& list, int i) { return list[std::min<size_t>(i, list.size() - 1)]; }
// A plain cast of a sum that is too large could turn a price or a health value negative.
static int capped(int64_t value) { return int(std::clamp<int64_t>(value, INT32_MIN, INT32_MAX)); }

// --- the curve of damage and health ------------------------------------------------------------------------------------------------------
// Each level adds a step, and each ten levels a milestone that counts all steps so far once more. Lists that don't fit together may slow
// that down, but no upgrade makes anybody weaker.
static float milestone(const std::vector<int>& list, int i) { return size_t(i) < list.size() ? list[i] / 1000.0f : i / 10.0f + 1; }

// With base 100, a step of 4 and a first milestone of 1000, level 1 gives 100, level 9 gives 132
// and level 10 gives 164: 32 from steps, the same 32 once more, and the base.
static int curve(int base, int level, const std::vector<int>& rates, const std::vector<int>& milestones) {
  auto step = [&](int i) { return int64_t(entry(rates, i) / 1000.0f * base); };
  level = std::min(level, 100'000);  // a damaged one must not hold up the game
  // The sum starts one step below zero so that level 1 yields exactly the base.
  int64_t sum = -step(0), all = 0, highest = level > 0 ? base : 0;
  float factor = 1;
  for (int i = 0; i < level / 10; ++i) {
    sum += 9 * step(i);
    factor = milestone(milestones, i);
    all += sum - base + int64_t(factor * base);
    // Remembers the value at the start of each band; a later milestone with a smaller factor can't
    // pull the result below it.
    highest = std::max(highest, sum + all + int64_t(factor * base));
  }
  return capped(std::max(highest, sum + all + level % 10 * step(level / 10) + int64_t(factor * base)));
}
// The lists are texts among the settings: a ranking that asks for thousands of values reads them once.
struct Growth {
  // A start value that the count of changes won't reach in practice, so the first use loads the
  // lists.
  uint64_t asOf = UINT64_MAX;
  std::vector<int> rates, milestones;
};
static int curve(int base, int level, Rality rality) {
  static std::map<Rality, Growth> all;
  Growth& growth = all[rality];
  // Any change of the settings makes the count differ, and each rality then reloads its lists on
  // its next use.
  if (uint64_t now = settings().changes(); growth.asOf != now)
    growth = {now, ConfigStats::GetTankStatsRateInUpLevel(rality), ConfigStats::GetTankStatsRateInUpMileStone(rality)};
  return curve(base, level, growth.rates, growth.milestones);
}
int TankStats::CalculatorDmg(int level, Rality rality) const { return curve(tankDmg, level, rality); }
int TankStats::CalculatorHp(int level, Rality rality) const { return curve(tankHp, level, rality); }

namespace formulas {
// --- upgrades ----------------------------------------------------------------------------------------------------------------------------
int GetMaxLevelUpgrade(Rality rality) {
  static constexpr int kLevels[] = {50, 50, 60, 70, 85, 100};
  return size_t(rality) < 6 ? kLevels[int(rality)] : 100;
}
// Starts at 25 and rises by 5 with each rality, to 50 for the sixth; values out of range also get
// 50.
int GetMaxLevelDroneUpgrade(Rality rality) { return size_t(rality) < 6 ? 25 + 5 * int(rality) : 50; }

// 27 stands for nine levels at 3 each, times the band. With the default settings level 25 adds 675
// for band 1, 3 * 2 * 5 * 25 = 750 for band 2 and 2400 for the 24 levels, on top of the rality's
// default.
int GetTankUpgradeGold(int level, Rality rality) {
  std::vector<int> growth = goldUpgradeInMileStone.get();
  int band = level / 10;
  int64_t sum = 0;
  for (int i = 1; i < band; ++i) sum += 27ll * i * entry(growth, i);
  if (band > 0) sum += 3ll * band * (level % 10) * entry(growth, band);
  return std::max(0, capped(sum + ConfigStats::DefaultGoldUpgrade(rality) + int64_t(goldUpgradeLevel) * (level - 1)));
}
int GetDroneUpgradeGold(int level, Rality rality) { return capped(3ll * GetTankUpgradeGold(level, rality)); }

// A surcharge for exactly these three pairs of level and rality; any other pair adds 0.
static int lastStepGems(int level, Rality rality) {
  return level == 70 && rality == Rality::A ? 45 : level == 85 && rality == Rality::S ? 50 : level == 100 && rality == Rality::SSS ? 60 : 0;
}
// From level 5 on, every five levels add a milestone, the first five-level block being free of it:
// level 12 counts 12 / 5 - 1 = 1.
int GetTankUpgradeGem(int level, Rality rality) {
  return lastStepGems(level, rality) + ConfigStats::DefaultGemUpgrade(rality) + ConfigStats::GemUpgradeMilestone(rality) * (level / 5 - 1);
}
// Twice the tank's formula but without the free block: level 12 already counts two milestones, and
// the surcharge is doubled too.
int GetDroneUpgradeGem(int level, Rality rality) {
  return 2 *
         (lastStepGems(level, rality) + ConfigStats::DefaultGemUpgrade(rality) + ConfigStats::GemUpgradeMilestone(rality) * (level / 5));
}

// --- rewards -----------------------------------------------------------------------------------------------------------------------------
static int goldOfWin(int level, ELevelDiff difficulty) {
  // Both lists are read anew on each call; growth needs at least one entry, as growth[0] is taken
  // unchecked.
  std::vector<int> growth = goldInMileStone.get(), rates = goldRateInMileStone.get();
  int base = defaultGoldPass;
  int64_t sum = -int64_t(growth[0]), all = 0;
  float factor = 1;
  for (int i = 0; i < level / 10; ++i) {
    // Makes the computed factors grow more slowly: the divisor is 3 for bands 1 to 3, 28 for 4 and
    // 5, 53 for 6 and 7, and stops at 753.
    int slower = std::min((i - 2) / 2, 30);
    factor = size_t(i) < rates.size() ? rates[i] / 1000.0f : i / float(slower * 25 + 3) + 1;
    sum += 9ll * entry(growth, i);
    all += sum - base + int64_t(factor * base);
  }
  // With the defaults level 1 gives 500, level 9 gives 660 and level 10 gives 820, which NORMAL
  // cuts to 615 and EASY to 410.
  int value = std::max(0, capped(sum + all + int64_t(level % 10) * entry(growth, level / 10) + int64_t(factor * base)));
  return difficulty == ELevelDiff::HARD ? value : difficulty == ELevelDiff::NORMAL ? int(value * 0.75f) : int(value * 0.5f);
}
// Only the extra on top of the win: a rate of 1.5 turns a win of 820 into 410 more. A rate below 1
// makes this negative, so GetGoldPassLevel clamps the total at 0.
int GetGoldOfBoss(int level, ELevelDiff difficulty) {
  return level % 4 == 0 ? capped(int64_t(goldOfWin(level, difficulty) * (double(goldBossRate) - 1))) : 0;
}
int GetGoldPassLevel(int level, ELevelDiff difficulty) {
  return std::max(0, capped(int64_t(goldOfWin(level, difficulty)) + GetGoldOfBoss(level, difficulty)));
}
// At least 1, because goldOfLevel divides by the result for level 1.
static int64_t easyWin(int level) { return std::max(1, goldOfWin(level, ELevelDiff::EASY)); }
// Scales an amount meant for level 1 by how much an easy win has grown. With the defaults, 100 at
// level 10 becomes 100 * 410 / 250 = 164, rounded down to 160; results below 10 stay unrounded.
int goldOfLevel(int amount) {
  constexpr int kRound = 10, kMost = 2'000'000'000;
  int64_t now = std::min<int64_t>(kMost, amount * easyWin(GameRes::GetLevel(Level_type::Normal)) / easyWin(1));
  return int(now < kRound ? now : now / kRound * kRound);
}
Gifts goldOfLevel(Gifts gifts) {
  for (GiftData& gift : gifts)
    if (gift.rewardType == RewardType::GOLD) gift.amount = goldOfLevel(gift.amount);
  return gifts;
}
// An eighth is scaled, so the chest grows only once an easy win pays more than about eight times
// that of level 1.
int goldInChest(int amount) { return std::max(amount, goldOfLevel(amount / 8)); }
int goldForFilm(int gold) { return int(std::min<int64_t>(gold, 2 * easyWin(GameRes::GetLevel(Level_type::Normal)))); }
int GetGemPassLevel(int level) { return level % 4 == 0 ? 15 : 10; }
int GetEvolveCardLevel(int level) {
  // Gives 2 cards plus one per 50 levels, at most 20. The check on -149 keeps the result from
  // going negative: -150 would give -3 + 2.
  if (ConfigStats::CheckReduceResources("evolution_win_campain")) return level < -149 ? 0 : std::min(level / 50, 18) + 2;
  int step = levelAddEvolveCard;
  return defaultEvolveCard + (step ? level / step : 0) - 3;
}
// The price per chest rises itself: 250, 275, 300, so three chests give 825. The rise is 25, then
// 50 from the sixth chest, 100 from the eleventh, and at most 200.
int GetGoldPassBossLevel(int chestCount) {
  int64_t each = 225, total = 0;
  for (int i = 1; i <= chestCount; ++i) {
    int k = (i - 1) / 5;
    each += i <= 10 ? 25 * k + 25 : std::min(50 * k, 200);
    total += each;
  }
  return capped(total);
}
// Chests 1 to 8 give 1 gem each, 9 to 16 give 2, and so on; ten chests make 12.
int GetGemPassBossLevel(int chestCount) {
  int64_t each = 1, total = 0;
  for (int i = 1; i <= chestCount; ++i) {
    if (i >= 2 && i % 8 == 1) ++each;
    total += each;
  }
  return capped(total);
}

// --- enemies -----------------------------------------------------------------------------------------------------------------------------
int strength(double wanted) { return int(std::clamp(wanted, 1.0, 5e8)); }
// Level and wave each add a share of the base, they don't compound: with the defaults, wave 2 of
// level 11 has 1000 + 750 + 150 = 1900.
static int waveHp(int wave, int level) {
  int base = enemyBaseHp;
  return strength(double(base) + std::trunc(enemyHpLevelMultiple * (level - 1) * base) +
                  std::trunc(enemyHpWaveMultiple * (wave - 1) * base));
}
static int waveDamage(int wave, int level) {
  int base = enemyBaseDmg;
  return strength(double(base) + std::trunc(enemyDmgLevelMultiple * (int64_t(base) * (level - 1))) +
                  std::trunc(ememyDmgWaveMultiple * (wave - 1) * base));
}
// Every fourth level stays at three enemies in late waves. currentLevel counts in the same way,
// and scaled() can only shorten what this yields.
int EnemyInWave(int wave, int level) { return wave == 1 && level == 1 ? 2 : wave < 3 || level % 4 == 0 ? 3 : 4; }

// Damage is equal within a wave, but each further enemy has more health: from 1000 at the default
// factor, 1000, 1150, 1300.
std::vector<TankStats> tankStatsInWave(int wave, int level) {
  std::vector<TankStats> all(EnemyInWave(wave, level));
  int hp = waveHp(wave, level);
  for (size_t i = 0; i < all.size(); ++i)
    all[i] = {waveDamage(wave, level), strength(double(hp) + std::trunc(enemyHpWaveMultiple * i * hp)), 1};
  return all;
}
std::vector<TankStats> NewStatsInWave(int wave, int level, int count, float rate) {
  std::vector<TankStats> all(std::max(0, count));
  int hp = waveHp(wave, level);
  for (size_t i = 0; i < all.size(); ++i)
    all[i] = {strength(waveDamage(wave, level) * rate), strength((enemyHpWaveMultiple * i * hp + hp) * rate), 1};
  return all;
}

// The rates are running totals up to 100, not shares: level 25 gets 40, 65, 85, 100, which means
// 40, 25, 20 and 15 of the four kinds.
std::vector<TypeSpawn> GenEnemyRate(int level) {
  using T = TypeEnemy;
  struct Band {
    int below, small, medium, big, plane;  // upper bounds; 0: none of the kind
  };
  static constexpr Band kBands[] = {{4, 100, 0, 0, 0},     {8, 80, 100, 0, 0},    {12, 60, 100, 0, 0},   {16, 45, 80, 100, 0},
                                    {20, 45, 80, 90, 100}, {30, 40, 65, 85, 100}, {40, 25, 55, 85, 100}, {50, 20, 50, 85, 100},
                                    {60, 20, 45, 85, 100}, {70, 20, 45, 95, 100}, {80, 20, 45, 75, 100}, {INT32_MAX, 10, 55, 80, 100}};
  // Takes the first band above the level, so the bounds must ascend and the last one must catch
  // the rest.
  const Band& band = *std::find_if(std::begin(kBands), std::end(kBands), [&](const Band& b) { return level < b.below; });
  std::vector<TypeSpawn> mix;
  for (auto [rate, type] : {std::pair(band.small, T::SMALL), {band.medium, T::MEDIUM}, {band.big, T::BIG}, {band.plane, T::PLANE}})
    if (rate) mix.push_back({rate, type});
  return mix;
}

static std::vector<TankStats> scaled(std::vector<TankStats> from, int count, float rate) {
  from.resize(std::min<size_t>(count, from.size()));
  for (TankStats& stats : from) stats = {strength(stats.tankDmg * rate), strength(stats.tankHp * rate), 1};
  return from;
}
// The first four levels are gentler: two or three waves, stats at 0.75 and the mix of level 1,
// even on level 4, whose own band already has medium enemies. Later the difficulty sets the number
// of waves, and from level 30 stats rise by a quarter.
Level currentLevel(int level, ELevelDiff difficulty) {
  bool first = level <= 4;
  int waves = first ? (level < 3 ? 2 : 3) : int(difficulty) + 2;
  float rate = first ? 0.75f : level < 30 ? 1.0f : 1.25f;
  Level made;
  for (int i = 0; i < waves; ++i) {
    int count = i == 0 && level == 1 ? 2 : i >= 2 && level % 4 != 0 ? 4 : 3;
    made.listWave.push_back({scaled(tankStatsInWave(i + 1, level), count, rate), GenEnemyRate(first ? 1 : level)});
  }
  return made;
}
// Difficulty comes from the level alone, which climbs 5, 10, 20, 30, 55, 80 and so on; every wave
// is built as wave 1 with three enemies.
Level survivalLevel() {
  Level made;
  for (int i = 1, level = 0; i <= 99; ++i) {
    level += i <= 2 ? 5 : i <= 4 ? 10 : i <= 6 ? 25 : i <= 8 ? 35 : i <= 10 ? 50 : 65;
    made.listWave.push_back({scaled(tankStatsInWave(1, level), 3, 1), GenEnemyRate(level)});
  }
  return made;
}
Level bossLevel() { return {{WaveData{{TankStats{}}, {}}}}; }

// The tank's strength is held against an enemy's damage times health, hence the square of suited.
// The current tank keeps the player's level, as does one that wins there; others go down to a
// level they win easily that has no boss, or to 1.
int levelFor(const Tank& tank) {
  constexpr double kEasily = 30;  // times what one enemy has of both
  double suited = opponents::strength(), limit = kEasily * suited * suited;
  auto wins = [&](int level) { return tank.strengthAt(tank.level()) > limit * waveDamage(1, level) * waveHp(1, level); };
  int level = GameRes::GetLevel(Level_type::Normal);
  if (&tank == &PlayerTank::GetCurrentTank() || wins(level)) return level;
  while (level > 1 && (!wins(level) || level % 4 == 0)) --level;  // each fourth has a boss
  return level;
}

// --- bosses ------------------------------------------------------------------------------------------------------------------------------
static TankStats weakened(TankStats stats) {  // by the player's island
  // The bonus takes away at most half: of 101 damage no more than 50, and a negative bonus changes
  // nothing.
  stats.tankDmg -=
      int(std::clamp(DataManager::islandBonus(float(stats.tankDmg), EStats::ReduceDmgBossMode), 0.0f, float(stats.tankDmg / 2)));
  return stats;
}
// Each boss adds 20% of the base damage and 40% of the base health: boss 6 has k = 20, so 200 and
// 24000 before the island's reduction.
TankStats CalculatorBossStats(int boss) {
  int k = 4 * boss - 4;
  return weakened({int((k * 5 / 100.0f + 1) * 100), int((k * 10 / 100.0f + 1) * 8000), 1});
}
// Beyond the table the bosses come in further rounds: each as it was the last time, but grown since then as a strong tank grows.
TankStats CampaignBossStats(int boss) {
  constexpr int kReferenceTank = 12, kAbove = 85;
  const std::vector<BossStatData>& known = bossStats();
  int round = int(bosses().size()), beyond = std::max(0, boss - int(known.size()));
  // Goes back by whole rounds to the last boss within the table. With 20 rows and rounds of 8,
  // boss 30 is 10 beyond, so two rounds back lead to row 14; a boss in the table stays itself.
  int before = std::max(1, boss - (beyond + round - 1) / round * round);
  const BossStatData& row = known[size_t(before - 1)];
  const Tank& tank = PlayerTank::all().at(kReferenceTank);
  // Bosses go on far beyond the levels that the settings' lists are made for.
  auto strength = [&](int number) { return double(curve(tank.stats.tankDmg, tank.levelStart + kAbove + 2 * number, {40}, {1000})); };
  double grown = before < boss ? strength(boss) / strength(before) : 1;
  return weakened({capped(int64_t(row.damage * grown)), capped(int64_t(row.heath * grown)), 1});
}
// Damage grows evenly, health with the square of the turn: turn 6 gives 150 damage and 11 times
// the given health.
static TankStats boss(int turn, int hp) {
  int k = 4 * turn - 4;
  return {int((k * 5 / 100.0f + 1) * 75), int((k * (10 * turn - 10) / 100.0f + 1) * hp), 1};
}
TankStats CalculatorStatsBossMode(int turn) { return boss(turn, 1000); }
TankStats CalculatorStatsBossGuild(int turn) { return boss(turn, 3000); }
TankStats CalculatorStatsBossMoD(int turn) {
  constexpr int kBaseHP = 30'000, kBaseDamage = 250;
  float stage = float(DataManager::GetIdxBossMoD());
  float hp = ((10 * turn - 10) * (4 * turn - 4) / 100.0f + 1 + std::pow(1.3f, stage)) * kBaseHP;
  float damage = ((20 * turn - 20) / 100.0f + 1 + std::pow(1.1f, stage)) * kBaseDamage;
  // Limited while still a float, since converting one beyond the range of int is undefined.
  return {int(std::min(damage, 2e9f)), int(std::min(hp, 2e9f)), 1};
}

// Built on the average damage, not health, of the tanks of this rality, times 30. With an average
// of 100 and a step of 4, level 1 gives 3000 and level 10 gives 4920 at a milestone factor of 1.
int CalculatorHpCastle(int level, Rality rality) {
  float sum = 0;
  int count = 0;
  for (const Tank& tank : PlayerTank::all())
    if (tank.rality == rality) sum += tank.stats.tankDmg, ++count;
  // Without a tank of this rality the average would divide by zero.
  if (!count) return 0;
  float base = sum / count;
  std::vector<int> rates = ConfigStats::GetTankStatsRateInUpLevel(rality), milestones = ConfigStats::GetTankStatsRateInUpMileStone(rality);
  auto step = [&](int i) { return int(entry(rates, i) / 1000.0f * base); };
  int steps = -step(0);
  float all = 0, factor = 1;
  for (int i = 0; i < level / 10; ++i) {
    steps += 9 * step(i);
    factor = milestone(milestones, i);
    all = all + base * factor + steps - base;
  }
  return int((all + base * factor + (steps + level % 10 * step(level / 10))) * 30);
}
}  // namespace formulas

// Scaled at the moment of conversion, so the same gifts are worth more gold once the player has
// reached a higher level.
GivenGifts::operator Gifts() const { return formulas::goldOfLevel(onFirstLevel); }
