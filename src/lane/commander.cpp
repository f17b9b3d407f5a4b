/*
 * Finds opponents for lane matches, starts matches and replays, and keeps the history, the log of
 * attacks suffered, the ranking and the shop. A search leaves its outcome in requestState and
 * userAttack, from which PlayMatch() prepares the result; EndRecord() then stores the match and
 * may send it to the defender. Histories, ranking and opponents are also written to files, so an
 * earlier answer can serve in a later run. Listeners at the end reset what belongs to a past day
 * or a former player.
 */
#include "lane/commander.h"

#include "account/account.h"
#include "base/app_version.h"
#include "base/cache_file.h"
#include "base/cloud_save.h"
#include "base/lists.h"
#include "battle/run/game_manager.h"
#include "data/data_manager.h"
#include "data/formulas.h"
#include "data/records.h"
#include "engine/core/json.h"
#include "engine/core/time.h"
#include "engine/state/files.h"
#include "home/new_day.h"
#include "lane/day_attacks.h"
#include "server/single_ton_api.h"
#include "server/throttle.h"
#include "sound/audio_manager.h"
#include "ui/ui_manager.h"

COMPONENT(DataMG_ModeCommander, Singleton<DataMG_ModeCommander>)

namespace {
// One opponent attacked lately. Each further attack raises numOfAttack and renews timeStartAttack,
// which also prolongs the life of the entry.
struct UserHasAttacked {
  int64_t timeEndShield = 0, timeStartAttack = 0;  // Unix milliseconds
  int numOfAttack = 0;
  std::string userId, name, country;
};
struct AttackedUsers {
  std::vector<UserHasAttacked> listUserHasAttacked;
};
struct LaneShop {
  int resetPrice = 50, resetsInDay = 3;
  std::vector<DataItemShopCMInDay> days;
};

// The second value is the default. patience is compared in seconds, attackCounts in milliseconds:
// 7'200'000 are two hours.
const Saved<int> attacksOnOne{"cf_key_max_turn_attack_in_user", 1}, patience{"cf_key_time_out_find_other_user_cm", 10};
const Saved<bool> asksForShield{"cf_key_able_check_user_shield_from_server", false};
const Saved<int64_t> attackCounts{"cf_key_max_time_span_attack", 7'200'000}, matchesShown{"cf_key_time_span_remove_cache_record_cm", kWeek},
    lastBattleLog{"last_time_get_battle_log_cm", 0}, lastSeenAttack{"last_seen_attack_cm", 0, travels};

constexpr const char *kUsers = "file_cache_user_commander.ttbc", *kAttacked = "file_cache_user_commander_attack.hjtbc",
                     *kHistory = "file_cache_record_match_cm.rrsqw", *kBattleLog = "file_cache_battle_log_cm.btase",
                     *kRanking = "rank_cache_mode_commander.ddte";

const CloudKeys laneRecord{kHistory, kBattleLog};

class GetDataUserModeCommander : public SingleTonApi<GetDataUserModeCommander, DataUserModeCommander> {
 public:
  // isFirstAttack stays 1 until search() has received a list with at least one user, so a failed
  // request doesn't use it up.
  Reply<DataUserModeCommander> GetData(int timeOut) {
    return PostRequest("/api/tank/getuserattackCM",
                       {{"userid", GameRes::PlayerId()},
                        {"country", country()},
                        {"eloCommander", std::to_string(DataManager::eloRankCommander)},
                        {"verApp", std::to_string(kAppVersion)},
                        {"platform", platform},
                        {"isFirstAttack", DataManager::IsFirstAttackCM ? "1" : "0"}},
                       timeOut, {});
  }
};
class GetDataUser : public SingleTonApi<GetDataUser, DataUserInfor> {
 public:
  Reply<DataUserInfor> GetData(const DataUserInfor& user, int timeOut) {
    return PostRequest("/api/tank/getuserinfo", {{"userid", user.userId}, {"country", user.country}, {"sender", GameRes::PlayerId()}},
                       timeOut, {});
  }
};
class APIGetRankCommander : public SingleTonApi<APIGetRankCommander, DataUserModeCommander> {
 public:
  Reply<DataUserModeCommander> GetData(CallBack done, std::optional<int64_t> time = {}) {
    Query query{{"userid", GameRes::PlayerId()}, {"country", country()}};
    if (time) query.push_back({"time", std::to_string(*time)});
    return PostRequest("/api/tank/getrankcommander", query, 15, std::move(done));
  }
};
class PostRecordDataCM : public SingleTonApi<PostRecordDataCM, int> {
 public:
  // The query names the defender and the sender, the body is the record itself. The string only
  // carries its bytes and isn't text.
  void PostData(const DataUserInfor& defender, const std::vector<uint8_t>& record) {
    PostJson("/api/tank/recordCM", {{"userid", defender.userId}, {"country", defender.country}, {"sender", GameRes::PlayerId()}},
             std::string(record.begin(), record.end()), 30, {});
  }
};
class GetRecordDataCM : public SingleTonApi<GetRecordDataCM, FileCacheRecordDataMatchCM> {
 public:
  void GetData(CallBack done) {
    PostRequest("/api/tank/battlelogCM", {{"userid", GameRes::PlayerId()}, {"country", country()}}, 10, std::move(done));
  }
};
}  // namespace
RECORD(UserHasAttacked, timeEndShield, timeStartAttack, numOfAttack, userId, name, country)
RECORD(AttackedUsers, listUserHasAttacked)
RECORD(DataUserModeCommander, data, time)
RECORD(DataItemShopCM, item, resAmount, price)
RECORD(DataItemShopCMInDay, data)
RECORD(LaneShop, resetPrice, resetsInDay, days)

bool DataUserModeCommander::check() { return isSound(data); }
template <class T>
static T load(const char* file) {
  // Without a stored value this gives an empty T. A type that has check() is also tested and
  // dropped when that fails; for others the test isn't compiled, so adding check() to a type is
  // enough to have it used here.
  auto known = S_BinaryU::LoadClassData<T>(file);
  if constexpr (requires(T & record) { record.check(); })
    if (known && !known->check()) known.reset();
  return known.value_or(T());
}

bool DataMG_ModeCommander::IsUnlockModeCommander() { return hasOpened(UnlockFeature::Commander) && DataManager::IsLogin(); }

void DataMG_ModeCommander::onStart() {
  account::onStored.listen(*this, [this] { near.data.clear(); });  // they are as strong as the tanks that the server knew
  run(watchBattleLog());
  run(watchSeasons());
}

// --- the opponent ------------------------------------------------------------------------------------------------------------------------
bool DataMG_ModeCommander::UserHasShield(const DataUserInfor& user) { return user.timeShieldEnd >= clocks().utc; }

// Nobody is attacked twice within two hours.
static AttackedUsers attacked() {
  auto known = load<AttackedUsers>(kAttacked);
  // The distance is taken without its sign: if the clock was set back, a start far in the future
  // would otherwise keep its entry until then. The file itself shrinks only when
  // AddUserCacheHasAttack() next saves the list.
  std::erase_if(known.listUserHasAttacked,
                [](const UserHasAttacked& user) { return std::abs(clocks().utc - user.timeStartAttack) > attackCounts; });
  return known;
}
void DataMG_ModeCommander::AddUserCacheHasAttack(const DataUserInfor& user) {
  AttackedUsers known = attacked();
  auto& list = known.listUserHasAttacked;
  auto entry = std::ranges::find(list, user.userId, &UserHasAttacked::userId);
  if (entry == list.end()) entry = list.insert(list.end(), {0, 0, 0, user.userId, user.name, user.country});
  entry->timeEndShield = user.timeShieldEnd;
  // The time at which search() ended, not that of this call.
  entry->timeStartAttack = timeStartAttack;
  entry->numOfAttack += 1;
  S_BinaryU::SaveClassData(known, kAttacked);
  // Taken from the list in memory as well, so the next search begins with others even if
  // attacksOnOne allows more than one attack.
  std::erase_if(near.data, [&](const DataUserInfor& each) { return each.userId == user.userId; });
}
static std::optional<DataUserInfor> pick(const DataUserModeCommander& users) {
  // Gives the first user in the list who passes: attacked less often than attacksOnOne allows,
  // without a shield as far as the list knows, and not the player himself.
  AttackedUsers known = attacked();
  for (const DataUserInfor& user : users.data) {
    auto entry = std::ranges::find(known.listUserHasAttacked, user.userId, &UserHasAttacked::userId);
    bool fresh = entry == known.listUserHasAttacked.end() || entry->numOfAttack < attacksOnOne;
    if (fresh && !DataMG_ModeCommander::UserHasShield(user) && user.userId != GameRes::PlayerId()) return user;
  }
  return std::nullopt;
}

void DataMG_ModeCommander::ResetRequestState() {
  // Stopped before the fields are cleared, as an old search that went on would write its own
  // outcome over them.
  searching.stop();
  requestState = ERequestState::NOT_REQUEST;
  userAttack.reset();
}
void DataMG_ModeCommander::GetUser() {
  ResetRequestState();
  searching = run(search(std::nullopt));
}
void DataMG_ModeCommander::RequestAttackUser(const DataUserInfor& user) {
  ResetRequestState();
  searching = run(search(user));
}
// Among those that the server has named for the player's tanks; when all of them were attacked, have a shield, or were left behind in the
// ranking, among new ones. Who was near the player in an earlier run serves when there is no answer.
Routine DataMG_ModeCommander::search(std::optional<DataUserInfor> only) {
  constexpr int kRequests = 3, kFar = 200;
  requestState = ERequestState::WAITING;
  isHeard = true;
  double end = realTime() + patience;
  // Whole seconds that remain, but at least 1: with 0.3 left lround gives 0, and the request still
  // gets a second.
  auto left = [end] { return std::max(1, int(std::lround(end - realTime()))); };
  int64_t rating = DataManager::eloRankCommander;
  // At a rating of 1500 a user with 1700 stays and one with 1701 goes. Only the list from before
  // is measured so, not a new answer.
  std::erase_if(near.data, [&](const DataUserInfor& user) { return std::abs(user.eloCommander - rating) > kFar; });
  // With a user given, no list is searched and the loop below is passed over.
  std::optional<DataUserInfor> found = only ? only : pick(near);
  for (int i = 0; i < kRequests && !found && realTime() < end; ++i) {
    auto asked = GetDataUserModeCommander::Instance().GetData(left());
    auto& came = co_await asked;
    isHeard = came.has_value();
    // A list in which pick() finds nobody is worth another request, up to three in all. No answer
    // or an empty list ends the asking.
    if (!came || came->data.empty()) break;
    DataManager::IsFirstAttackCM = false;
    near = *came;
    // pick() takes the first who fits, so the order decides who is attacked. The shuffled order is
    // what gets saved.
    S_RandomU::Shuffle(near.data);
    S_BinaryU::SaveClassData(near, kUsers);
    found = pick(near);
  }
  if (!found) found = pick(load<DataUserModeCommander>(kUsers));
  // A given user is asked about afresh, others only when asksForShield is set. The answer must
  // name the same user without a shield, and its data replace the old; without an answer there is
  // no opponent.
  if (found && (only || asksForShield)) {
    auto asked = GetDataUser::Instance().GetData(*found, left());
    auto& now = co_await asked;
    isHeard = now.has_value();
    bool there = now && now->userId == found->userId && !UserHasShield(*now);
    found = there ? now : std::nullopt;
  }
  userAttack = found;
  timeStartAttack = clocks().utc;
  // No wait lies between these three lines, so whoever sees SUCCESS finds userAttack and
  // timeStartAttack filled. After ERROR, isHeard tells a silent server from one that had nobody
  // suitable.
  requestState = found ? ERequestState::SUCCESS : ERequestState::ERROR;
}

// --- matches -----------------------------------------------------------------------------------------------------------------------------
static void play() {
  GameManager& game = *GameManager::Instance();
  UIManager::Instance()->HideAll();  // two fingers may have opened more than this
  battle.gameMode = GameMode::COMMANDER;
  game.PlayGame(GameRes::GetLevel(Level_type::Common), false);
  audio().PlayGameplayBg(1);
}
void DataMG_ModeCommander::PlayMatch() {
  isPlayGame = true;
  // Stays false unless something sets it later, so a match without a result isn't a win.
  result.isWin = false;
  result.eloEnemy = userAttack ? userAttack->eloCommander : 0;
  result.isNew = true;
  play();
}
void DataMG_ModeCommander::OnWatchRecord(const RecordDataMatchCM& match) {
  curRecord = match;
  // Tells a replay from a match of one's own; it is set together with curRecord before the level
  // starts.
  isPlayGame = false;
  play();
}

// Empty until first needed. recent() then reads the file and hands out the list itself, so whoever
// changes it has to save it too.
static std::optional<FileCacheRecordDataMatchCM> attacks, defences;
// The files may hold another record after this, so both lists are forgotten and read again at the
// next use.
[[maybe_unused]] static const bool forgotten = (cloudSave::taken.listenForever([] { attacks = defences = std::nullopt; }), true);
static FileCacheRecordDataMatchCM& recent(std::optional<FileCacheRecordDataMatchCM>& list, const char* file) {
  if (!list) list = load<FileCacheRecordDataMatchCM>(file);
  return *list;
}
// Age only hides a match, and newer ones push it out: a clock that is turned forward for a moment would delete them all.
static FileCacheRecordDataMatchCM shown(FileCacheRecordDataMatchCM all) {
  // all is a copy, so what is cut here remains in the list in memory and in its file.
  all.UpdateCache(matchesShown);
  return all;
}
FileCacheRecordDataMatchCM DataMG_ModeCommander::history() { return shown(recent(attacks, kHistory)); }
FileCacheRecordDataMatchCM DataMG_ModeCommander::battleLog() { return shown(recent(defences, kBattleLog)); }

void DataMG_ModeCommander::EndRecord(RecordDataMatchCM match) {
  // Comes before the copies, so that curRecord, the history and the defender get the same bytes.
  match.SaveByte();
  curRecord = match;
  FileCacheRecordDataMatchCM& all = recent(attacks, kHistory);
  all.AddRecord(match);
  S_BinaryU::SaveClassData(all, kHistory);
  // Only a win of side 0 is sent, to the defender at index 1. A repelled attack stays in the
  // player's own history.
  if (match.idxUserWin == 0) PostRecordDataCM::Instance().PostData(match.Users.at(1), match.data);
}
Routine DataMG_ModeCommander::watchBattleLog() {
  constexpr float kFirst = 5, kEach = 1800;
  co_await realSeconds(kFirst);
  // With no time stored yet, attacks of the last day count as unseen and older ones don't.
  if (!lastSeenAttack.exists()) lastSeenAttack = clocks().utc - kDay;
  for (const RecordDataMatchCM& match : battleLog().record)  // came when he played last, and he didn't look
    if (match.timeStartGame > lastSeenAttack) newBattleLog.push_back(match);
  // The wait is the loop's step, so the first request goes out 5 seconds after the start and the
  // next ones half an hour apart. The unlocking is tested in each round, as it may come while this
  // runs.
  for (;; co_await realSeconds(kEach))
    if (IsUnlockModeCommander()) requestBattleLog();
}
std::vector<RecordDataMatchCM> DataMG_ModeCommander::seeNewAttacks() {
  // Moves forward to the newest match handed out, never back. The list is given away, so a second
  // call returns nothing until more has come.
  for (const RecordDataMatchCM& match : newBattleLog) lastSeenAttack = std::max<int64_t>(lastSeenAttack, match.timeStartGame);
  return std::exchange(newBattleLog, {});
}
void DataMG_ModeCommander::requestBattleLog(std::function<void(bool isHeard)> done) {
  constexpr int64_t kEach = 1'800'000;
  // Within half an hour the stored log has to do, and done is called before this returns.
  // lastBattleLog is set only after an answer, so a failed request may be repeated at once.
  if (isThrottled(lastBattleLog, kEach)) {
    if (done) done(true);
    return;
  }
  GetRecordDataCM::Instance().GetData(
      [self = Ref<DataMG_ModeCommander>(this), done](const std::optional<FileCacheRecordDataMatchCM>& came) {
        // This object may be gone when the answer comes. Then nothing is stored, but done is still
        // told.
        if (self && came) {
          lastBattleLog = clocks().utc;
          FileCacheRecordDataMatchCM &all = recent(defences, kBattleLog), fresh = shown(*came);
          std::erase_if(fresh.record, [&](const RecordDataMatchCM& match) { return all.hasDropped(match); });  // the server still has them
          auto isIn = [](const std::vector<RecordDataMatchCM>& list, const RecordDataMatchCM& match) {
            return std::ranges::find(list, match.timeStartGame, &RecordDataMatchCM::timeStartGame) != list.end();
          };
          // A match is known by its start time. This must come before AddRecord(), after which all
          // of them would be found in the log and none would count as new.
          for (const RecordDataMatchCM& match : fresh.record)
            if (!isIn(all.record, match) && !isIn(self->newBattleLog, match)) self->newBattleLog.push_back(match);
          all.AddRecord(fresh);
          S_BinaryU::SaveClassData(all, kBattleLog);
        }
        if (done) done(came.has_value());
      });
}

// --- the ranking -------------------------------------------------------------------------------------------------------------------------
static std::optional<DataUserModeCommander> rankCache;
const DataUserModeCommander& DataMG_ModeCommander::ranking() {
  if (!rankCache) rankCache = load<DataUserModeCommander>(kRanking);
  // Refers to the cache itself: the next answer of requestRanking() replaces its content.
  return *rankCache;
}
void DataMG_ModeCommander::requestRanking(std::function<void(bool isHeard)> done) {
  constexpr int64_t kEach = 1'800'000;
  // An empty ranking is asked for again without regard to the half hour, so the first screen
  // needn't stay empty.
  if (!ranking().data.empty() && isThrottled(lastRanking, kEach)) {
    if (done) done(true);
    return;
  }
  APIGetRankCommander::Instance().GetData([done](const std::optional<DataUserModeCommander>& came) {
    if (came) {
      lastRanking = clocks().utc;
      rankCache = came;
      S_BinaryU::SaveClassData(*came, kRanking);
    }
    if (done) done(came.has_value());
  });
}
Reply<DataUserModeCommander> DataMG_ModeCommander::requestRankingAt(int64_t time) {
  // Passes by the cache and the half hour: what comes is neither saved nor seen by ranking().
  return APIGetRankCommander::Instance().GetData({}, time);
}

// --- the shop ----------------------------------------------------------------------------------------------------------------------------
static const LaneShop& shop() {
  static const LaneShop all = [] {
    auto read = readTable<LaneShop>("Tables/lane-shop");
    // The third item of the first day gets "0_2". What was bought is counted under this id, so
    // moving rows in the table hands the counts to other goods.
    for (size_t day = 0; day < read.days.size(); ++day)
      for (size_t i = 0; i < read.days[day].data.size(); ++i) read.days[day].data[i].id = std::to_string(day) + "_" + std::to_string(i);
    return read;
  }();
  return all;
}
GiftData DataItemShopCM::given() const { return formulas::goldOfLevel(Gifts{item}).front(); }
const std::vector<DataItemShopCM>& DataMG_ModeCommander::GetDataItemInShop() {
  // The days go round: with 7 in the table, a count of 9 gives day 2. A negative count is raised
  // to 0 before it becomes unsigned. The table needs at least one day, as their number is the
  // divisor.
  return shop().days.at(size_t(std::max(0, int(DataManager::totalDayLogin))) % shop().days.size()).data;
}
int DataMG_ModeCommander::PriceResetShopItem() { return shop().resetPrice; }
int DataMG_ModeCommander::MaxResetShopItem() { return shop().resetsInDay; }
void DataMG_ModeCommander::ResetDataConsumption() {
  // Goes through all days, not only today's, and writes 0 only where a count exists, so goods that
  // were never bought get no entry.
  for (const DataItemShopCMInDay& day : shop().days)
    for (const DataItemShopCM& item : day.data)
      if (Consumption(item.id).exists()) Consumption(item.id) = 0;
}

// The value doesn't matter: its initialiser hangs up the listeners once. They may be called while
// there is no DataMG_ModeCommander, hence the tests with IfExists().
[[maybe_unused]] static const bool commanderHooks = [] {
  newDay::onCommanderShop.listenForever([] {
    DataMG_ModeCommander::ResetDataConsumption();
    DataMG_ModeCommander::CountResetShopItem = 0;
  });
  DayAttack::onFought.listenForever([] {
    // Lifts the half hour's wait, so that the log is really fetched by the request below.
    lastBattleLog = 0;
    if (DataMG_ModeCommander::IfExists()) modeCommander().requestBattleLog();
  });
  cloudSave::taken.listenForever([] {  // what the former player began here isn't this one's
    for (const char* file : {kUsers, kAttacked}) files::remove(file);
    DataMG_ModeCommander::Result().isNew = false;
    if (DataMG_ModeCommander::IfExists()) modeCommander().newBattleLog.clear();
    // The half hour counted for the former player; without this the new one's log could come that
    // much later.
    lastBattleLog = 0;
  });
  return true;
}();
