// Who attacked the player's island while he was away, and how he stands among the others.
#include "base/cloud_save.h"
#include "data/server_clock.h"
#include "engine/core/time.h"
#include "island/mg_pvp.h"
#include "island/raid_calls.h"
#include "server/throttle.h"

static constexpr auto kHistory = "file_cache_attack_history.bde", kRanking = "file_cache_ranking.bde";
static const CloudKeys raidRecord{kHistory};  // last week's raids must not strike again
static const Saved<int64_t> historyAsked{"last_time_request_AttackHistory", 0}, rankingAsked{"last_time_request_Ranking", 0};

std::vector<DataUser> MGPvP::LoadCacheAttackHistory() { return DataUser::in(kHistory); }
std::vector<DataUser> MGPvP::LoadCacheRanking() { return DataUser::in(kRanking); }

// It takes a shield, or points from the house that is being built: never more than lie in it, nor more than the repair meter holds.
static void suffer(DataUser& attacker) {
  constexpr int kUsual = 90;
  if (attacker.statusAttack == 2 && MGPvP::ShieldAmount > 0) MGPvP::ShieldAmount -= 1;
  attacker.pointsLost = 0;
  if (attacker.statusAttack != 1) return;
  int inHouse = islands::houseInProgress(islands::GetDataIsland(MGPvP::IslandId), MGPvP::IslandProgress).points;
  int before = std::min<int>(MGPvP::ProgressIslandToFix, inHouse);
  int after = std::clamp(MGPvP::ProgressIslandToFix - (attacker.pointMinus > 0 ? attacker.pointMinus : kUsual), 0,
                         std::min(inHouse, MGPvP::MAX_PROGRESS_FIXED));
  MGPvP::ProgressIslandToFix = after;
  attacker.pointsLost = std::max(0, before - after);
  MGPvP::IslandProgress -= attacker.pointsLost;
  MGPvP::PointsToRepair += attacker.pointsLost;
}
// What the server still lists is remembered whatever the clock says, or it would count again once that is set right.
void MGPvP::learn(const std::vector<DataUser>& attackers) {
  std::vector<DataUser> history = DataUser::in(kHistory);
  int64_t now = serverClock::online() ? serverClock::now() : clocks().utc;
  size_t forgotten = std::erase_if(history, [&](const DataUser& raid) {
    bool ofThisWeek = raid.timeAttack > now - kWeek && raid.timeAttack <= now;
    return !ofThisWeek && std::none_of(attackers.begin(), attackers.end(),
                                       [&](const DataUser& one) { return one.userId == raid.userId && one.timeAttack == raid.timeAttack; });
  });
  size_t before = history.size();
  for (DataUser attacker : attackers) {
    bool known = std::any_of(history.begin(), history.end(), [&](const DataUser& one) { return one.userId == attacker.userId; });
    if (known || attacker.timeAttack <= now - kWeek) continue;
    suffer(attacker);
    history.push_back(attacker);
  }
  if (history.size() > before) MGPvP::HasOtherAttack = true;
  if (forgotten > 0 || history.size() > before) S_BinaryU::SaveData(history, kHistory);
}

void MGPvP::RequestAttackHistory(std::function<void(Asked)> callback) {
  if (!callback) callback = [](Asked) {};
  if (isThrottled(historyAsked, 10 * kMinute)) return callback(Asked::tooSoon);
  APIRequestAttackHistory::Instance().Request(IslandId, [callback](const std::optional<std::vector<DataUser>>& attackers) {
    if (!attackers) return callback(Asked::failed);
    historyAsked = clocks().utc;
    int shields = ShieldAmount;
    learn(*attackers);
    if (ShieldAmount != shields) SaveDataUser();  // what the server heard at the start holds no more
    callback(Asked::done);
  });
}
void MGPvP::RequestRanking(std::function<void(Asked)> callback) {
  if (!callback) callback = [](Asked) {};
  if (isThrottled(rankingAsked, 60 * kMinute)) return callback(Asked::tooSoon);
  APIRequestRanking::Instance().Request(IslandId, StarAmount, [callback](const std::optional<std::vector<DataUser>>& ranking) {
    if (!ranking) return callback(Asked::failed);
    rankingAsked = clocks().utc;
    S_BinaryU::SaveData(*ranking, kRanking);
    callback(Asked::done);
  });
}
// He stands where his stars put him now; the list may be an hour old, or from a server that hasn't heard of him yet.
DataUser MGPvP::joinRanking(std::vector<DataUser>& ranking) {
  constexpr size_t kListed = 100;
  DataUser me = DataUser::GetMyData();
  auto mine = std::ranges::find(ranking, me.userId, &DataUser::userId);
  if (mine != ranking.end() && mine->sumStar == me.sumStar) {
    me.rank = mine->rank;
    return me;
  }
  if (mine != ranking.end()) ranking.erase(mine);
  auto at = std::ranges::find_if(ranking, [&](const DataUser& user) { return user.sumStar < me.sumStar; });
  me.rank = int(at - ranking.begin()) + 1;
  if (at != ranking.end() || ranking.size() < kListed) ranking.insert(at, me);
  for (size_t i = 0; i < ranking.size(); ++i) ranking[i].rank = int(i) + 1;
  return me;
}
