/*
 * Runs the player's side of raids: it finds an opponent, sets up the raid, settles the result and
 * lets the earned points be built into the island. Play and its variants clear the raid with
 * begin() and then fill it through meet(), at once or after a search on the server; over() pays
 * when the battle ends. An opponent who beat the player is kept in a file and met again until he
 * loses or the campaign level changes. Island values live in saved fields, and bonuses are summed
 * from currentStats, which has to be refreshed when island or progress change.
 */
#include "island/mg_pvp.h"

#include "account/account.h"
#include "battle/level/level_manager.h"
#include "battle/run/game_manager.h"
#include "data/formulas.h"
#include "data/name_ctrl.h"
#include "data/rewards.h"
#include "data/server_clock.h"
#include "engine/core/ahead.h"
#include "engine/core/assets.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "island/end_ui.h"
#include "island/raid_calls.h"
#include "server/mg_time.h"
#include "server/throttle.h"
#include "ui/toast.h"
#include "ui/ui_manager.h"

COMPONENT(MGPvP, Singleton<MGPvP>)

static const Saved<int64_t> lastTimeReceiveIdleChest{"last_time_receive_idlechest", 0, travels};
// The first counts down won raids to the next shield, the second searches to the next boss
// opponent. progressOnSearch is the player's own progress when the server last named opponents.
static const Saved<int> levelsToShield{"level_count_earn_shield", 3, travels}, levelsToBoss{"count_level_has_boss", 4, travels},
    progressOnSearch{"cache_progress_on_search", 0};
// Holds for one campaign level: kept() ignores an entry whose level differs from the current one.
struct KeptOpponent {
  DataUser user;
  bool made = false;
  int level = 0;  // of the campaign
  int wins = 0;   // in a row, against the player

  bool isTooStrong() const { return wins >= 3; }
};
RECORD(KeptOpponent, user, made, level, wins)
static constexpr auto kKept = "file_cache_opponent";
static constexpr auto kOpponents = "file_cache_data_user.aaaaceee", kAttacked = "file_cache_data_user_attack.aaeee";

// A cache, so GetValueStats needn't walk the islands at each call. SetCurrentStats() has to follow
// a change of IslandId or IslandProgress.
static std::vector<GroupStats> currentStats;  // what the houses so far give
static void SetCurrentStats() { currentStats = islands::SetCurrentStats(MGPvP::IslandId, MGPvP::IslandProgress); }
// What a damaged save may hold. From here on these are trusted.
static void mendSaved() {
  constexpr int kMostPoints = 1'000'000;  // thousands of raids
  // Writes only when the value is out of range, so a sound save isn't touched.
  auto keep = [](const Saved<int>& value, int most) {
    int sound = std::clamp<int>(value, 0, most);
    if (value != sound) value = sound;
  };
  keep(MGPvP::IslandId, islands::kFarthest);
  // Needs the island to be corrected first, since the limit is the cost of that very island.
  keep(MGPvP::IslandProgress, islands::GetDataIsland(MGPvP::IslandId).require());
  keep(MGPvP::StarAmount, kMostPoints);
  keep(MGPvP::PointIsland, kMostPoints);
  keep(MGPvP::ShieldAmount, MGPvP::MAX_SHIELDS);
  keep(MGPvP::ProgressIslandToFix, MGPvP::MAX_PROGRESS_FIXED);
  keep(MGPvP::PointsToRepair, kMostPoints);
}
void MGPvP::onCreate() {
  Singleton::onCreate();
  mendSaved();
  DataManager::islandStats = GetIslandStatsBonus;
  auto search = [] {
    UIManager::Instance()->HideAll();
    Instance()->Play();
  };
  auto another = [] {
    UIManager::Instance()->HideAll();
    Instance()->searchAnother();
  };
  auto again = [] { Instance()->playAgain(); };
  // Filled by position, so the order here must match the order of the fields in raidSteps.
  raidSteps = {search, another, again, [] { Instance()->meetAnyone(); }, UIIslandEnd::open, UIIslandEnd::goOn, UIIslandEnd::buildAtOnce};
  onRaidOver.listen(*this, [this](bool isWin) { over(isWin); });
}
// Takes back the functions handed out in onCreate; several of them go through Instance(), which is
// going away.
void MGPvP::onDestroy() {
  Singleton::onDestroy();
  DataManager::islandStats = {};
  raidSteps = {};
}

// No template names them, and the whole folders at once would take a long frame.
static Routine readIslandsAhead() {
  for (const char* folder : {"Island", "ComponentIsland"}) {
    std::vector<std::string> paths = assetsIn(folder, ".json");
    std::erase_if(paths, [](const std::string& path) { return path.ends_with(".fx"); });  // the templates read these
    for (const std::string& path : paths) {
      readAhead(path);
      // One path per frame spreads the reading out.
      co_await nextFrame();
    }
  }
}
void MGPvP::onStart() {
  run(readIslandsAhead());
  SetCurrentStats();
  idleChest();  // it fills from the first start on
  // Offline, idleChest() returns before it sets its start time, so it is called again once the
  // clock has a time.
  if (MGTime* clock = MGTime::Instance()) clock->onFirstTime.listen(*this, [] { idleChest(); });
  // Others see his island where his account goes on, and not once more for each machine that he has played on.
  if (!account::isElsewhere()) SaveDataUser();
  account::onStored.listen(*this, [] {
    if (account::isElsewhere()) SaveDataUser();
  });
  RequestAttackHistory();
}
void MGPvP::SaveDataUser(std::function<void(bool)> callback) {
  APIRequestSaveDataUser::Instance().Request(DataUser::GetMyData(), [callback](const std::optional<int>& answer) {
    // An answer that is missing or anything but 1 counts as failure.
    if (callback) callback(answer == 1);
  });
}

// --- the own island ----------------------------------------------------------------------------------------------------------------------
float MGPvP::GetValueStats(EStats type) {
  float sum = 0;
  for (const GroupStats& group : currentStats)
    for (const DataStatsIsland& bonus : group.data)
      if (bonus.type == type) sum += bonus.value;
  return sum;
}

// The same frame takes the points, builds with them and pays for it, so a save holds all of that or nothing.
Building MGPvP::SetupToBuild(int points) {
  // No more than the player owns can be spent, so PointIsland can't drop below zero here.
  points = std::min<int>(points, PointIsland);
  // Takes the state from before the changes, so it must come ahead of the writes below; the chest
  // and the caller need to know where building began.
  Building building{built(), PointsToRepair, points, {}};
  BuildState after = islands::AddProgressIsland(building.from, building.points);
  PointIsland -= points;
  IslandId = after.idIsland;
  IslandProgress = after.progress;
  StarAmount = after.stars;
  ProgressIslandToFix = std::min(ProgressIslandToFix + building.points, MAX_PROGRESS_FIXED);
  // The same points also mend damage: with 300 to repair, 500 points leave 0 and still count in
  // full as progress.
  PointsToRepair = std::max(0, building.toRepair - building.points);
  SetCurrentStats();

  Gifts& chest = building.lastChest;
  // One common chest for each island finished by these points, merged into a single list of gifts.
  for (int island = building.from.idIsland; island < after.idIsland; ++island)
    for (const GiftData& gift : RewardData::GetGiftChest(RewardType::CHEST_COMMON)) addGift(chest, gift);
  if (after.idIsland > building.from.idIsland) {
    for (const GiftData& tank : DataManager::TanksOfIslands(after.idIsland)) chest.push_back(tank);
    DataManager::ReceiveGift2(false, false, "chest_island", {}, false, chest);
  }
  return building;
}

bool MGPvP::CheckUnlockIdleChest(const BuildState& island) {
  constexpr int kHouses = 3;  // of the second island
  // Houses count from 0, so index 3 means that three are finished and the fourth is in progress.
  return island.idIsland > 1 || (island.idIsland == 1 && islands::GetCurrentIdxHouse(1, island.progress) >= kHouses);
}
bool MGPvP::IdleChest::ready() const { return elapsed >= 20 * kMinute; }
// More than a query: the first call with a known time starts the chest, and a start that lies in
// the future is reset to now.
MGPvP::IdleChest MGPvP::idleChest() {
  constexpr int64_t kMost = 48 * kHour;
  if (!serverClock::online()) return {};
  int64_t now = serverClock::now(), last = lastTimeReceiveIdleChest;
  if (last <= 0 || last > now) lastTimeReceiveIdleChest = last = now;  // it begins, or the clock was wrong
  IdleChest chest{.elapsed = std::min(now - last, kMost), .bonus = GetValueStats(EStats::IdleChest)};
  // The bonus is a share of the base: at 1 a minute and a bonus of 0.5, an hour gives 90.
  // Fractions are cut off. The last value is what 48 hours give, where filling stops.
  auto fill = [&](float base) {
    float perMinute = base + chest.bonus * base;
    return IdleChest::Content{perMinute, int(float(chest.elapsed) / kMinute * perMinute), int(float(kMost) / kMinute * perMinute)};
  };
  chest.gold = fill(float(formulas::goldInChest(4000)) / 1000);
  chest.gem = fill(0.05f);
  chest.point = fill(1);
  return chest;
}
bool MGPvP::claimIdleChest() {
  IdleChest chest = idleChest();
  if (!chest.ready()) return false;
  // The contents were worked out above, so setting the time back doesn't change what is paid
  // below.
  lastTimeReceiveIdleChest = serverClock::now();
  // Scrap is no gift type here: it is added directly, and the callback tells the player about it.
  PointIsland += chest.point.now;
  Gifts gifts;
  if (chest.gold.now > 0) gifts.push_back({RewardType::GOLD, chest.gold.now});
  if (chest.gem.now > 0) gifts.push_back({RewardType::GEM, chest.gem.now});
  auto tellScrap = [scrap = chest.point.now] {
    UIManager* screens = UIManager::IfExists();
    if (screens && scrap > 0) screens->uiToast->GetNoti("scrap_of_chest", std::to_string(scrap));
  };
  DataManager::ReceiveGift(true, false, NameCtrl::IdleChest, tellScrap, gifts);
  return true;
}

// --- whom one meets --------------------------------------------------------------------------------------------------------------------
static std::vector<CacheUserAttack> attackedOfLate() {
  auto list = S_BinaryU::LoadData<std::vector<CacheUserAttack>>(kAttacked).value_or(std::vector<CacheUserAttack>());
  // Entries that are no longer within the hour drop out of the returned list; the file is
  // rewritten when the next attack is added.
  std::erase_if(list, [](const CacheUserAttack& one) { return !isThrottled(one.timeAttack, kHour); });
  return list;
}
static void attacked(const std::string& userId) {
  auto list = attackedOfLate();
  list.push_back({userId, clocks().utc});
  S_BinaryU::SaveData(list, kAttacked);
}
// Mind the name: true means that this user was not attacked lately and may be chosen.
bool MGPvP::CheckUserHasAttack(const std::string& userId) {
  auto list = attackedOfLate();
  return std::none_of(list.begin(), list.end(), [&](const CacheUserAttack& one) { return one.userId == userId; });
}
// Takes one of those whom the server named.
static std::optional<DataUser> getUserCache() {
  std::vector<DataUser> users = DataUser::in(kOpponents);
  auto found = std::find_if(users.begin(), users.end(), [](const DataUser& user) { return MGPvP::CheckUserHasAttack(user.userId); });
  // When nobody is left who may be attacked, the file stays as it is and the caller has to look
  // elsewhere.
  if (found == users.end()) return std::nullopt;
  DataUser user = *found;
  users.erase(found);
  playRandom().shuffle(users);
  S_BinaryU::SaveData(users, kOpponents);
  // Noted as soon as he is picked, not when the battle ends, so the next searches within the hour
  // pass him by.
  attacked(user.userId);
  return user;
}

// --- a raid ------------------------------------------------------------------------------------------------------------------------------
void MGPvP::Play(const DataUser* userAttack) {
  // Must come first: begin() clears the raid that meet() fills. A given user makes this a revenge,
  // which skips the search.
  begin(userAttack != nullptr);
  if (userAttack) {
    attacked(userAttack->userId);
    meet(*userAttack, false);
  } else {
    SearchOtherUser();
  }
  if (UIManager* screens = UIManager::IfExists()) screens->ShowUI(UIName::SearchUser, kHideTopBar, 2);
}
void MGPvP::begin(bool isRevenge) {
  // A search still running could otherwise call meet() later and replace the opponent of the new
  // raid.
  searching.stop();
  requestState = ERequestState::NOT_REQUEST;
  raid() = {};
  raid().isRevenge = isRevenge;
  // A snapshot of the island before the raid's points arrive.
  before = {built(), PointsToRepair, CheckUnlockIdleChest()};
}
static std::optional<KeptOpponent> kept() {
  auto known = S_BinaryU::LoadData<KeptOpponent>(kKept);
  return known && known->level == GameRes::GetLevel(Level_type::Normal) && known->user.check() ? known : std::nullopt;
}
// wins is left out and starts at 0, so the easier opponent has to win three times before he counts
// as too strong.
static KeptOpponent easierThan(const KeptOpponent& before) { return {DataUser::SetEasierData(before.user), true, before.level}; }
void MGPvP::searchAnother() {
  auto before = kept();
  // Someone who has beaten the player is replaced by an easier version of himself, which the
  // search in Play() then finds as the kept one.
  S_BinaryU::SaveData(before && before->wins ? easierThan(*before) : KeptOpponent(), kKept);  // nobody: it is a search like any other
  Play();
}
void MGPvP::playAgain() {
  // hasLost() is true only with a kept opponent, so kept() can be read after it. After his third
  // win in a row the search takes over and makes him easier.
  if (!raid().isRevenge && hasLost() && kept()->isTooStrong()) return raidSteps.search();
  begin(raid().isRevenge);
  // A copy, because meet() writes to currentUserAttack while it still reads from its argument.
  meet(DataUser(currentUserAttack), isFakeData);
  GameManager::Instance()->Retry();
}
void MGPvP::keep() {
  // Saving begins again with 0 wins, so an opponent who has already won is left alone, or his
  // count would be lost.
  if (!raid().isRevenge && !hasLost())
    S_BinaryU::SaveData(KeptOpponent{currentUserAttack, isFakeData, GameRes::GetLevel(Level_type::Normal)}, kKept);
}
bool MGPvP::hasLost() const {
  auto known = kept();
  return known && known->wins && known->user.userId == currentUserAttack.userId;
}
// A run that no search led to: it has an opponent all the same, and never the last one.
void MGPvP::meetAnyone() {
  // A finished search leaves isFound set. It is used up here, so one search serves one run and the
  // next run without a search gets a new opponent.
  if (std::exchange(isFound, false)) return;
  begin(false);
  meet(DataUser::SetStartData(GameRes::GetLevel(Level_type::Normal)), true);
  // meet() has just set the flag, but this opponent didn't come from a search; left set, it would
  // let the next run keep him.
  isFound = false;
}
void MGPvP::meet(const DataUser& user, bool made) {
  currentUserAttack = user;
  isFakeData = made;
  if (made && StepTutorialPP == 0) currentUserAttack.shieldAmount = 0;  // the lesson blows up a house
  raid().currentUserAttack = user.shown();
  DataIsland island = islands::GetDataIsland(user.idIsland);
  // Who defends depends on how far the opponent's island is built, not on the player's.
  raid().currentIslandAttack = {island.Id, islands::garrison(island, user.progressIsland)};
  requestState = ERequestState::SUCCESS;
  isFound = true;
}

// The first levels and each fourth or fifth search meet somebody who was made for them.
void MGPvP::SearchOtherUser() {
  constexpr int kFirstOthers = 5, kSimilar = 1000;
  // First choice is the kept opponent, then a made one for low levels, then the boss countdown,
  // then the saved list, and last the server. Only that last way takes time; the others call
  // meet() before returning.
  if (auto known = kept()) {
    if (known->isTooStrong()) known = easierThan(*known);  // or whoever never looks for another one would be stuck
    return meet(known->user, known->made);
  }
  int level = GameRes::GetLevel(Level_type::Normal);
  if (level < kFirstOthers) return meet(DataUser::SetStartData(level), true);
  levelsToBoss -= 1;
  if (levelsToBoss <= 0) {
    levelsToBoss = playRandom().range(4, 6);
    return meet(DataUser::SetBossData(IslandId), true);
  }
  std::optional<DataUser> known = getUserCache();
  // The saved list fits while the player's progress is near what it was when it was fetched.
  // Fetched at 4000, it still serves at 4600, but not at 200 on the next island, where the
  // difference is 3800.
  if (known && std::abs(int64_t(progressOnSearch) - IslandProgress) < kSimilar) return meet(*known, false);
  searching = run(getDataUser());
}
Routine MGPvP::getDataUser() {
  constexpr float kAgain = 0.2f;
  double end = realTime() + playRandom().range(8, 11);
  // The time is checked before a request, not during it, so an answer on its way at the deadline
  // still counts.
  while (realTime() < end) {
    auto asked = APIGetUserAttack::Instance().Request(StarAmount);
    if (auto& users = co_await asked) {
      S_BinaryU::SaveData(*users, kOpponents);
      // If everybody on the new list was attacked lately, the loop goes on and asks again.
      if (auto user = getUserCache()) {
        progressOnSearch = IslandProgress;
        meet(*user, false);
        co_return;
      }
    }
    co_await realSeconds(kAgain);
  }
  requestState = ERequestState::ERROR;
}
void MGPvP::GetFakeUser() {
  // Near the player's own progress, on the same island. From 400, an offset of -700 would give
  // -300, so 0 is the lower bound.
  int progress = IslandProgress + playRandom().range(-1000, 300);
  meet(DataUser::SetFakeData(IslandId, std::max(0, progress)), true);
}

// Where the map led to the newest level, no search has found him, and the difficulty was chosen there.
void MGPvP::keepFromMap() {
  const LevelManager* levels = LevelManager::IfExists();
  int level = GameRes::GetLevel(Level_type::Normal);
  auto known = kept();
  // Replaying an older level, a revenge or an opponent who is kept already changes nothing; saving
  // the last one again would set his wins back to 0.
  if (raid().isRevenge || !levels || levels->levelIndex != level || (known && known->user.userId == currentUserAttack.userId)) return;
  KeptOpponent met{currentUserAttack, isFakeData, level};
  met.user.ease(levels->currentLeveDiff.dataType);
  S_BinaryU::SaveData(met, kKept);
}
// The result, before the battle pays for it.
void MGPvP::over(bool isWin) {
  Random& chance = playRandom();
  // Has to come before kept() is read, so that the very first loss against an opponent from the
  // map is counted as well.
  if (!isWin) keepFromMap();
  if (auto known = kept(); known && known->user.userId == currentUserAttack.userId) {
    known->wins += 1;
    // A win replaces him with an empty entry, a loss saves the higher count.
    S_BinaryU::SaveData(isWin ? KeptOpponent() : *known, kKept);
  }
  // 0 is a loss, 1 a win against an open island, 2 a win that a shield took the edge off. Only 1
  // costs the opponent points.
  statusResult = !isWin ? 0 : currentUserAttack.shieldAmount > 0 ? 2 : 1;
  raid().pointMinus = statusResult == 1 ? chance.range(70, 91) : 0;
  // A made opponent has no account that could receive the result. Losses are reported too, which
  // is why this stands before the return.
  if (!isFakeData) APIPostResultMatch::Instance().Request(currentUserAttack.userId, statusResult, raid().pointMinus);
  if (!isWin) return;
  int points = statusResult == 1 ? chance.range(450, 500) : chance.range(200, 300);
  points += int(GetIslandStatsBonus(float(points), EStats::PointWin));
  // Comes after the bonus, so the bonus shrinks as well: 480 and a bonus of 48 make 528, and a
  // repeated raid pays 26.
  if (raid().again) points /= 20;
  raid().pointEarnToBuildHouse = points;
  PointIsland += points;

  levelsToShield -= 1;
  if (levelsToShield > 0) return;
  // The countdown restarts even with a full store; then shieldEarn is 0 and the shield is not
  // carried over.
  levelsToShield = chance.range(5, 10);
  raid().shieldEarn = ShieldAmount < MAX_SHIELDS;
  ShieldAmount += raid().shieldEarn;
}
