#include "data/opponents.h"

#include "data/formulas.h"

static const Saved<bool> suited{"cf_suited_opponents", false, remote};
static constexpr int kWhole = 1000, kWeakest = kWhole / 5, kStrongest = 30 * kWhole;
static const Saved<int> thousandths{"opponents_strength", kWhole, travels};

static int sound() {  // a damaged one counts as none
  int saved = thousandths;
  return saved >= kWeakest && saved <= kStrongest ? saved : kWhole;
}
float opponents::strength() { return suited ? float(sound()) / kWhole : 1; }
void opponents::fought(int level, bool isWin) {
  constexpr int kFirst = 11;  // before that a player learns, and buys his first tanks
  if (!suited || level < kFirst) return;
  double now = moved(double(sound()) / kWhole, isWin, wanted(ofPlayer(level), level));
  thousandths = int(std::lround(std::clamp<double>(now * kWhole, kWeakest, kStrongest)));
}

// --- the rules ---------------------------------------------------------------------------------------------------------------------------
double opponents::ofPlayer(int level) {
  const Tank* best = nullptr;
  double most = 0;
  for (const Tank& tank : PlayerTank::all())
    if (double strength = tank.isUnlock() ? tank.strengthAt(tank.level()) : 0; strength > most) most = strength, best = &tank;
  if (!best) return 1;
  int damage = best->GetDamage(), first = 0, second = 0;
  for (const Drone& drone : PlayerDrone::all()) {
    int adds = drone.isUnlock() ? drone.damageBeside(damage, drone.level()) : 0;
    second = std::max(second, std::min(first, adds));
    first = std::max(first, adds);
  }
  TankStats enemy = formulas::tankStatsInWave(1, level)[0];
  return std::sqrt((double(damage) + first + second) * best->GetHp() / (double(enemy.tankDmg) * enemy.tankHp));
}
double opponents::wanted(double player, int level) {
  constexpr double kFollows = 0.85;  // 1: whatever is bought is worth nothing here; 0: they don't care how strong he is
  constexpr double kMost = 1.2;      // for who has far less than others
  constexpr double kShare = 0.25;    // of the player, who meets many
  double usual = 0.52 * std::pow(level, 0.75);
  return std::max(1.0, kShare * std::min(usual * std::pow(player / usual, kFollows), kMost * player));
}
double opponents::moved(double from, bool isWin, double wanted) {
  constexpr double kNearer = 0.2, kRelief = 0.1;
  return isWin ? from + kNearer * (wanted - from) : from * (1 - kRelief);
}
