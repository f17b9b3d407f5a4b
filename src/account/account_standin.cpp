// The server's answers about accounts. Each belongs to the first player who proves it. Another machine that takes his progress along
// becomes that player, under a new id that only it can use.
#include "account/stored_users.h"
#include "base/cache_file.h"
#include "data/data_manager.h"
#include "engine/core/json.h"
#include "engine/core/random.h"
#include "sdk/sign_in.h"
#include "server/standin/standin.h"
#include "server/standin/stored.h"
#include "ui/just_opened.h"

static Database& players() {
  return storedPlayers("account-server.db",
                       "CREATE TABLE player (id TEXT PRIMARY KEY, record TEXT); CREATE TABLE account (id TEXT PRIMARY KEY, player TEXT)");
}
static std::string text(Database& db, const char* sql, const std::string& key) {
  std::string found;
  db.rows(
      sql, [&](Database::Row row) { found = row.text(0); }, key);
  return found;
}
static std::string ownerOf(Database& db, const std::string& account) {
  return text(db, "SELECT player FROM account WHERE id = ?", account);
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
  if (!ownerOf(db, "stronger").empty()) return;
  for (const DataUserInfor& user : {madeUp("stronger", "Brigadier", 28, 30, 24'000, 310), madeUp("weaker", "Recruit", 3, 4, 900, 20)}) {
    keep(db, user);
    db.run("INSERT INTO account VALUES (?, ?)", user.googleId, user.userId);
  }
}

// --- the answers -------------------------------------------------------------------------------------------------------------------------
static bool isProven(const ServerQuestion& asked, const std::string& account) {
  return !account.empty() && (", " + asked.proof + ", ").find(", " + standInProof(account) + ", ") != std::string::npos;
}
static std::vector<std::string> provenAccounts(const ServerQuestion& asked) {
  std::vector<std::string> all;
  for (const char* kind : {"googleId", "fbId", "gameCenterId"})
    if (auto id = asked.query.find(kind); id != asked.query.end() && isProven(asked, id->second)) all.push_back(id->second);
  return all;
}
// Another player whose progress one of them leads to, or he himself. What leads to none becomes his.
static std::string playerOf(Database& db, const std::vector<std::string>& accounts, const std::string& player) {
  std::string found = player;
  for (const std::string& account : accounts) {
    std::string owner = ownerOf(db, account);
    if (owner.empty() || !recordOf(db, owner))
      db.run("INSERT OR REPLACE INTO account VALUES (?, ?)", account, player);
    else if (found == player)
      found = owner;
  }
  return found;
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
std::vector<DataUserInfor> storedUsers() {
  std::vector<DataUserInfor> all;
  Database& db = players();
  db.rows("SELECT record FROM player LIMIT 200", [&](Database::Row row) {
    if (auto record = MasterHelper::JsonDeserialize<DataUserInfor>(row.text(0))) all.push_back(forOthers(*record));
  });
  return all;
}

static const ServerAnswer answers[] = {
    {"/api/tank/saveuserinfo",
     [](const ServerQuestion& asked) {
       auto record = MasterHelper::JsonDeserialize<DataUserInfor>(asked.body);
       if (!record || record->userId != asked.query.at("userid")) throw std::runtime_error("that is no record of this player");
       Database& db = players();
       db.together([&] {
         settle(db);
         keep(db, *record);
         for (const std::string& account : {record->googleId, record->fbId, record->gameCenterId})
           if (isProven(asked, account)) db.run("INSERT OR IGNORE INTO account VALUES (?, ?)", account, record->userId);
       });
       DataUserInfor reply;
       reply.userId = record->userId;
       return reply;
     }},
    {"/api/tank/v2/sociallogin",
     [](const ServerQuestion& asked) {
       std::vector<std::string> accounts = provenAccounts(asked);
       std::string player = asked.query.at("userid");
       if (accounts.empty()) return std::string("-1");
       Database& db = players();
       settle(db);
       return std::string(playerOf(db, accounts, player) == player ? "0" : "1");
     }},
    {"/api/tank/syndatauser",
     [](const ServerQuestion& asked) {
       enum { kMine, kTheirs, kLook };
       std::vector<std::string> accounts = provenAccounts(asked);
       std::string player = asked.query.at("userid");
       if (accounts.empty()) return std::string();  // which nobody can read
       Database& db = players();
       settle(db);
       int status = std::stoi(asked.query.at("status"));
       if (status == kMine)
         for (const std::string& account : accounts) {
           auto other = recordOf(db, ownerOf(db, account));
           if (other && other->status == player) onPlayerMoved(other->userId, player);  // his own, and nobody ever went on there
           db.run("INSERT OR REPLACE INTO account VALUES (?, ?)", account, player);
         }
       std::string owner = playerOf(db, accounts, player);
       DataUserInfor record = recordOf(db, owner).value_or(DataUserInfor());
       if (status != kTheirs || owner == player) {
         if (record.userId.empty()) record.userId = owner;
         return MasterHelper::JsonSerializeObject(status == kLook ? withoutAccounts(record) : record);
       }
       std::string moved = newGuid();
       db.together([&] {
         for (const std::string& ended : {owner, player}) db.run("DELETE FROM player WHERE id = ?", ended);
         record.userId = moved;
         if (record.status.empty()) record.status = owner;  // until he saves there for the first time
         keep(db, record);
         db.run("UPDATE account SET player = ? WHERE player = ?", moved, owner);
       });
       onPlayerMoved(owner, moved);
       return MasterHelper::JsonSerializeObject(record);
     }},
    {"/api/tank/getuserinfo", [](const ServerQuestion& asked) { return storedUser(asked.query.at("userid")).value_or(DataUserInfor()); }}};
