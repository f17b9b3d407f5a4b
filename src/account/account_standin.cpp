// The server's answers about accounts. Each belongs to the player whose save it holds: whoever sends one that has grown from it takes his
// place, with his guild and his ranks. Another machine that asks for that save gets it under a new id, and takes his place when it sends
// it.
#include "account/account.h"
#include "account/save_marks.h"
#include "account/stored_users.h"
#include "base/cache_file.h"
#include "data/data_manager.h"
#include "engine/core/json.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "sdk/account_code.h"
#include "sdk/sign_in.h"
#include "server/standin/standin.h"
#include "server/standin/stored.h"
#include "ui/just_opened.h"

static Database& players() {
  Database& db =
      storedPlayers("account-server.db",
                    "CREATE TABLE player (id TEXT PRIMARY KEY, record TEXT); CREATE TABLE account (id TEXT PRIMARY KEY, player TEXT)");
  db.run(
      "CREATE TABLE IF NOT EXISTS held (account TEXT, player TEXT, PRIMARY KEY (account, player))");  // ever: he may still play somewhere
  return db;
}
template <class... Keys>
static std::string text(Database& db, const char* sql, const Keys&... keys) {
  std::string found;
  db.rows(
      sql, [&](Database::Row row) { found = row.text(0); }, keys...);
  return found;
}
static std::string ownerOf(Database& db, const std::string& account) {
  return text(db, "SELECT player FROM account WHERE id = ?", account);
}
// An account that holds nothing yet goes on from what its player has stored before, which may be another account's by now.
static std::string holderOf(Database& db, const std::string& account, const std::string& asking) {
  std::string owner = ownerOf(db, account);
  return owner.empty() ? asking : owner;
}
static std::optional<DataUserInfor> recordOf(Database& db, const std::string& player) {
  return MasterHelper::JsonDeserialize<DataUserInfor>(text(db, "SELECT record FROM player WHERE id = ?", player));
}
static void keep(Database& db, const DataUserInfor& record) {
  db.run("INSERT OR REPLACE INTO player VALUES (?, ?)", record.userId, MasterHelper::JsonSerializeObject(record));
}

// --- two players from elsewhere, whose accounts can be signed in to here -----------------------------------------------------------------
static DataUserInfor madeUp(const std::string& account, const std::string& name, int level, int tankLevel, int gold, int gems) {
  DataUserInfor user = DataUserInfor();
  user.googleId = account;
  user.userId = "made-up-" + account;
  user.name = name;
  user.country = "default";
  user.level = level;
  user.userTanks = MasterHelper::JsonSerializeObject(
      std::vector<DataTankInfor>{{RewardType::TANK_1, tankLevel, 2, true}, {RewardType::TANK_2, tankLevel / 2, 1, true}});
  user.userDrones = "[]";
  user.userResources = "{\"resource\":" + MasterHelper::JsonSerializeObject(Gifts{{RewardType::GOLD, gold}, {RewardType::GEM, gems}}) + "}";
  user.userPlayerPrefs =
      R"({"totalDayLogin":9,"lastDayLogin":1749000000000,"TutorialControl":1,"TutorialUpgrade":2,"TutorialEvolve":4,"TutorialSpin":3,"firstLogin":false,"others":)" +
      Json{{shownLevels::home.key, level}, {shownLevels::tabs.key, level}, {shownLevels::told.key, level}}.dump() + "}";
  return user;
}
static void settle(Database& db) {
  if (!madeUpAccounts::exist() || !ownerOf(db, "stronger").empty()) return;
  for (const DataUserInfor& user : {madeUp("stronger", "Brigadier", 28, 30, 24'000, 310), madeUp("weaker", "Recruit", 3, 4, 900, 20)}) {
    keep(db, user);
    db.run("INSERT INTO account VALUES (?, ?)", user.googleId, user.userId);
  }
}

// --- the answers -------------------------------------------------------------------------------------------------------------------------
static std::string accountOf(const ServerQuestion& asked) {
  for (const char* known : {"stronger", "weaker", "free"})
    if (madeUpAccounts::exist() && asked.proof == madeUpAccounts::proofOf(known)) return known;
  auto code = accountCode::read(asked.proof);
  return code ? accountCode::idOf(*code) : "";
}
static DataUserInfor withoutAccounts(DataUserInfor record) {
  record.fbId = record.gameCenterId = record.googleId = "";
  return record;
}
// Others see how he plays, but neither by which accounts he signs in nor what he owns.
static DataUserInfor forOthers(DataUserInfor record) {
  record.userResources = record.userPlayerPrefs = "";
  return withoutAccounts(std::move(record));
}

static auto& moreUsers() {
  static std::vector<std::function<std::optional<DataUserInfor>(const std::string&)>> all;
  return all;
}
EnterUsers::EnterUsers(std::function<std::optional<DataUserInfor>(const std::string& id)> find) { moreUsers().push_back(std::move(find)); }
std::optional<DataUserInfor> storedUser(const std::string& id) {
  for (auto& find : moreUsers())
    if (auto user = find(id)) return user;
  Database& db = players();
  settle(db);
  auto record = recordOf(db, id);
  return record ? std::optional(forOthers(*record)) : std::nullopt;
}

// --- who can be met in the lane battle ---------------------------------------------------------------------------------------------------
static void enterLane(Database& db, const DataUserInfor& player) {
  constexpr size_t kLongest = 8192;  // two hundred of them have to fit into an answer
  auto tanks = MasterHelper::JsonDeserialize<std::vector<DataTankInfor>>(player.userTanks);
  std::string record = MasterHelper::JsonSerializeObject(forOthers(player));
  if (tanks && std::ranges::any_of(*tanks, &DataTankInfor::usedModeCommander) && record.size() <= kLongest)
    db.run("INSERT OR REPLACE INTO commander VALUES (?, ?, ?, ?)", player.userId, player.eloCommander, clocks().utc, record);
  else
    db.run("DELETE FROM commander WHERE id = ?", player.userId);
}
// An earlier server's players are entered once, in the order in which they saved.
static Database& withCommanders() {
  Database& db = players();
  if (!text(db, "SELECT name FROM sqlite_schema WHERE name = 'commander'").empty()) return db;
  db.together([&] {
    db.run("CREATE TABLE commander (id TEXT PRIMARY KEY, rating INT, saved INT, record TEXT)");  // as others see him
    db.run("CREATE INDEX commander_rating ON commander (rating)");
    db.run("CREATE INDEX commander_saved ON commander (saved)");
    db.rows("SELECT record FROM player ORDER BY rowid", [&](Database::Row row) {
      if (auto player = MasterHelper::JsonDeserialize<DataUserInfor>(row.text(0))) enterLane(db, *player);
    });
  });
  return db;
}
template <class... Values>
static std::vector<DataUserInfor> commanders(const char* sql, const Values&... values) {
  std::vector<DataUserInfor> all;
  withCommanders().rows(
      sql,
      [&](Database::Row row) {
        if (auto record = MasterHelper::JsonDeserialize<DataUserInfor>(row.text(0))) all.push_back(std::move(*record));
      },
      values...);
  return all;
}
std::vector<DataUserInfor> bestCommanders() {
  return commanders("SELECT record FROM commander WHERE saved >= ? ORDER BY rating DESC LIMIT 200", laneSeasonBegan(clocks().utc));
}
std::vector<DataUserInfor> latestCommanders() { return commanders("SELECT record FROM commander ORDER BY saved DESC LIMIT 200"); }

// --- how a season ended: whoever saves in the next one begins anew there -----------------------------------------------------------------
static constexpr int64_t kSeason = 28 * kDay;
int64_t laneSeasonBegan(int64_t now) {
  constexpr int64_t kBefore = 24 * kDay;  // how old one was on the first day of 1970
  return now - (now + kBefore) % kSeason;
}
static Database& withFinalRatings(Database& db) {
  db.run("CREATE TABLE IF NOT EXISTS final_rating (id TEXT, season INT, rating INT, PRIMARY KEY (season, id))");
  return db;
}
// Before his next save replaces it.
static void keepFinalRating(Database& db, const std::string& player) {
  int64_t rating = 0, saved = INT64_MAX;
  db.rows(
      "SELECT rating, saved FROM commander WHERE id = ?", [&](Database::Row row) { rating = row.number(0), saved = row.number(1); },
      player);
  if (saved < laneSeasonBegan(clocks().utc))
    withFinalRatings(db).run("INSERT OR REPLACE INTO final_rating VALUES (?, ?, ?)", player, laneSeasonBegan(saved), rating);
}
std::vector<DataUserInfor> bestCommandersOf(int64_t season) {
  std::vector<DataUserInfor> all;
  withFinalRatings(withCommanders())
      .rows(
          "SELECT id, rating FROM commander WHERE saved >= ?1 AND saved < ?2 UNION ALL "
          "SELECT id, rating FROM final_rating WHERE season = ?1 ORDER BY rating DESC LIMIT 200",
          [&](Database::Row row) {
            DataUserInfor& player = all.emplace_back();
            player.userId = row.text(0);
            player.eloCommander = int(row.number(1));
          },
          season, season + kSeason);
  return all;
}

// Whoever lost his machine's key shows by his account that he is that player.
[[maybe_unused]] static const bool proves = (
    standIn::provesPlayer =
        [](const ServerQuestion& asked, const std::string& player) {
          std::string account = accountOf(asked);
          return !account.empty() &&
                 !text(players(), "SELECT player FROM held WHERE player = ?1 AND account = ?2", player, account).empty();
        },
    true);

// What an account holds is replaced only by a save that has grown from it.
static bool mayReplace(const DataUserInfor& held, const DataUserInfor& save) {
  std::string last = saveMarks::lastOf(held);
  return last == save.userId || std::ranges::count(saveMarks::of(save), last);  // the first: one from before marks were kept
}

// His guild, his ranks and his raids follow, each in a file of its own. If the server ends meanwhile, or a file can't be written now, the
// next save goes on with it: in the same order, for one who moved on since moves on again.
static void followMoved(Database& db) {
  db.run("CREATE TABLE IF NOT EXISTS moving (former TEXT, later TEXT)");
  std::vector<std::pair<std::string, std::string>> all;
  db.rows("SELECT former, later FROM moving ORDER BY rowid", [&](Database::Row row) { all.push_back({row.text(0), row.text(1)}); });
  bool isDone = true;
  for (auto& [former, later] : all) {
    isDone = onPlayerMoved(former, later) && isDone;
    if (isDone) db.run("DELETE FROM moving WHERE former = ? AND later = ?", former, later);
  }
}
static DataUserInfor forSender(const ServerQuestion& asked) {
  DataUserInfor user = storedUser(asked.query.at("userid")).value_or(DataUserInfor());
  auto sender = asked.query.find("sender");
  onUserAsked(sender == asked.query.end() ? "" : sender->second, user);
  return user;
}

static const ServerAnswer answers[] = {
    {"/api/tank/saveuserinfo",
     [](const ServerQuestion& asked) {
       auto record = MasterHelper::JsonDeserialize<DataUserInfor>(asked.body);
       if (!record || record->userId != asked.query.at("userid")) throw std::runtime_error("that is no record of this player");
       Database& db = withCommanders();
       settle(db);
       followMoved(db);
       DataUserInfor reply;
       reply.userId = record->userId;
       std::string account = accountOf(asked), holder = holderOf(db, account, record->userId);
       if (!account.empty()) db.run("INSERT OR IGNORE INTO held VALUES (?, ?)", account, record->userId);
       if (auto held = recordOf(db, holder); held && !mayReplace(*held, *record)) return reply.status = account::kOtherProgress, reply;
       db.together([&] {
         keepFinalRating(db, record->userId);
         keep(db, *record);
         enterLane(db, *record);
         if (account.empty()) return;
         db.run("INSERT OR REPLACE INTO account VALUES (?, ?)", account, record->userId);
         if (holder == record->userId) return;
         keepFinalRating(db, holder);
         withFinalRatings(db).run("UPDATE OR IGNORE final_rating SET id = ? WHERE id = ?", record->userId, holder);
         db.run("DELETE FROM final_rating WHERE id = ?", holder);
         db.run("DELETE FROM player WHERE id = ? AND id NOT IN (SELECT player FROM account)", holder);
         db.run("DELETE FROM commander WHERE id = ? AND id NOT IN (SELECT id FROM player)", holder);
         db.run("INSERT INTO moving VALUES (?, ?)", holder, record->userId);
       });
       followMoved(db);
       return reply;
     }},
    {"/api/tank/v2/sociallogin",
     [](const ServerQuestion& asked) {
       std::string account = accountOf(asked);
       if (account.empty()) return std::string("-1");
       Database& db = players();
       settle(db);
       std::string player = asked.query.at("userid"), holder = holderOf(db, account, player);
       return std::string(holder == player || !recordOf(db, holder) ? "0" : "1");
     }},
    {"/api/tank/syndatauser",
     [](const ServerQuestion& asked) {
       enum { kMine, kTheirs, kLook };
       std::string account = accountOf(asked);
       Database& db = players();
       settle(db);
       auto record = recordOf(db, holderOf(db, account, asked.query.at("userid")));
       if (!record) return std::string();  // which nobody can read
       if (std::stoi(asked.query.at("status")) == kTheirs) record->userId = newGuid();
       return MasterHelper::JsonSerializeObject(withoutAccounts(*record));
     }},
    {"/api/tank/getuserinfo", forSender},
};
