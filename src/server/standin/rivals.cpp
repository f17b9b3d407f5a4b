#include "server/standin/rivals.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "engine/core/random.h"
#include "engine/core/time.h"
#include "server/standin/stored.h"

namespace {
struct Rule {
  double first;  // the best one's score on the first day
  double ahead;  // what he aims at, measured by the best real player: more than 1 where luck lets that one leap
};
}  // namespace
static const Rule& ruleOf(Ranked by) {
  static constexpr Rule all[] = {{180, 1},            // level
                                 {120'000, 1.1},      // power
                                 {60, 1.2},           // survival
                                 {15'000'000, 1.2},   // bosses
                                 {60'000, 1},         // island
                                 {20'000'000, 2.5}};  // guildBosses: a player's guild has others in it
  return all[int(by)];
}
static double byTimeAlone(Ranked by, int days) {
  constexpr double kEachDay = 0.01;
  return ruleOf(by).first * (1 + kEachDay * days);
}

int Rivals::score(double talent) const {
  double score = byTimeAlone(by, days) * talent * talent * std::pow(zeal / 1000.0, std::pow(talent, 4));
  return 1 + int(std::min(score, 2e9));
}
Rivals Rivals::tomorrow(int bestPlayer, int gain) const {
  constexpr double kMostInADay = 1.2, kEvenings = 2;  // his lead is what that player wins in so many
  double wanted = 1000 * (bestPlayer * ruleOf(by).ahead + kEvenings * gain) / byTimeAlone(by, days + 1);
  double most = std::max(kMostInADay, std::sqrt(wanted / zeal));  // more, where one comes who is far ahead already
  return {by, days + 1, std::max(zeal, int(std::min(wanted, zeal * most)))};
}

std::vector<double> talentsFor(Ranked by, int players) {
  Random chance(uint64_t(by) + 1);
  std::vector<double> gifts, talents(players);
  for (int i = 0; i < players; ++i) gifts.push_back(i + chance.range(0.0f, 0.2f * float(players)));
  std::vector<int> order(players);
  std::iota(order.begin(), order.end(), 0);
  std::ranges::stable_sort(order, {}, [&](int i) { return gifts[i]; });
  for (int place = 0; place < players; ++place) talents[order[place]] = (place + 1.0) / players;
  return talents;
}

// --- on the server -----------------------------------------------------------------------------------------------------------------------
static Database& stored() {
  return storedPlayers("rivals-server.db",
                       "CREATE TABLE rivals (ranked INT PRIMARY KEY, day INT, days INT, zeal INT, best INT, before INT)");
}
Rivals Rivals::today(Ranked by) {
  constexpr int64_t kMost = 30;  // who set his clock to another year doesn't find them there when he sets it right
  int64_t today = clocks().utc / kDay, day = 0, best = 0, before = 0;
  Rivals rivals{by};
  Database& db = stored();
  db.rows(
      "SELECT day, days, zeal, best, before FROM rivals WHERE ranked = ?",
      [&](Database::Row row) {
        day = row.number(0), best = row.number(3), before = row.number(4);
        if (day) rivals.days = int(row.number(1)), rivals.zeal = int(row.number(2));
      },
      int64_t(by));
  if (day >= today && day - today <= kMost) return rivals;  // ahead: the clock was turned back, and they have climbed for these days
  int64_t passed = day ? std::clamp<int64_t>(today - day, 0, kMost) : 0, gain = before && passed ? (best - before) / passed : 0;
  for (; passed > 0; --passed) rivals = rivals.tomorrow(int(best), int(gain));
  db.run(
      "INSERT INTO rivals VALUES (?1, ?2, ?3, ?4, 0, 0) ON CONFLICT (ranked) DO UPDATE SET day = ?2, days = ?3, zeal = ?4, before = best",
      int64_t(by), today, int64_t(rivals.days), int64_t(rivals.zeal));
  return rivals;
}
void Rivals::meet(Ranked by, int score) {
  stored().run("INSERT INTO rivals VALUES (?1, 0, 0, 0, ?2, 0) ON CONFLICT (ranked) DO UPDATE SET best = ?2 WHERE best < ?2", int64_t(by),
               int64_t(score));
}
