/*
 * Keeps the players and their raids in an SQLite database and answers from it who is similar, who
 * attacked and who leads. Beside the real players it holds made-up ones, who are created with the
 * database and build on once a day, before players are compared or ranked. When a player asks who
 * attacked him, playOn() first adds the raids that made-up players carried out since his last
 * visit. Each player is one JSON record; its stars are repeated in a column for sorting, so
 * whoever changes them has to write both.
 */
#include "island/raid_store.h"

#include "base/cache_file.h"
#include "engine/core/time.h"
#include "island/islands.h"
#include "server/standin/rivals.h"

// made is 1 for made-up players. attacked is the time up to which raids on a player have been made
// up, and 0 before his first visit.
static constexpr const char* kSchema = R"(
CREATE TABLE player (id TEXT PRIMARY KEY, stars INT, made INT, record TEXT, attacked INT DEFAULT 0);
CREATE INDEX byStars ON player (stars);
CREATE TABLE attack (target TEXT, attacker TEXT, status INT, minus INT, time INT);
CREATE INDEX byTarget ON attack (target, time))";

RaidStore::RaidStore(const std::string& path) : db(path, kSchema) {
  bool any = false;
  db.rows("SELECT 1 FROM player WHERE made = 1 LIMIT 1", [&](Database::Row) { any = true; });
  if (!any) makeUp();
}
// A record that can't be parsed is left out. The rows are collected before returning, so callers
// can update the table while they go through the result.
std::vector<DataUser> RaidStore::read(const char* sql, auto... values) {
  std::vector<DataUser> users;
  db.rows(
      sql,
      [&](Database::Row row) {
        if (auto user = MasterHelper::JsonDeserialize<DataUser>(row.text(0))) users.push_back(std::move(*user));
      },
      values...);
  return users;
}

void RaidStore::save(DataUser user) {
  if (!user.check()) throw std::runtime_error("a record that makes no sense");
  user.fbId = user.gameCenterId = user.googleId = "";  // others read this
  std::string record = MasterHelper::JsonSerializeObject(user);
  constexpr size_t kLongest = 8192;  // fifty of them have to fit into an answer
  if (record.size() > kLongest) throw std::runtime_error("a record that is too long");
  // On conflict, made and attacked keep their values: saving again doesn't start the raids on him
  // afresh.
  db.run("INSERT INTO player (id, stars, made, record) VALUES (?1, ?2, 0, ?3) ON CONFLICT (id) DO UPDATE SET stars = ?2, record = ?3",
         user.userId, user.sumStar, record);
  Rivals::meet(Ranked::island, islands::pointsBuilt(user.idIsland, user.progressIsland));
}
// The id stands in the player's row, inside his record and in both columns of the raids, and has
// to change in all of them. If the new id already has a row, OR IGNORE leaves that one as it is
// and the DELETE drops the old one; otherwise the row was renamed and the DELETE finds nothing.
void RaidStore::move(const std::string& from, const std::string& to) {
  std::vector<DataUser> known = read("SELECT record FROM player WHERE id = ?", from);
  db.together([&] {
    for (DataUser& user : known) {
      user.userId = to;
      db.run("UPDATE OR IGNORE player SET id = ?1, record = ?2 WHERE id = ?3", to, MasterHelper::JsonSerializeObject(user), from);
    }
    db.run("DELETE FROM player WHERE id = ?", from);
    db.run("UPDATE attack SET target = ?1 WHERE target = ?2", to, from);
    db.run("UPDATE attack SET attacker = ?1 WHERE attacker = ?2", to, from);
  });
}
// Once a week: the game that was attacked counts no more, and would have to read them all. A shield that held off one is gone for the next.
void RaidStore::attack(const std::string& attacker, const std::string& target, int status, int pointMinus, int64_t time) {
  // Has to run before the search for an earlier raid: what is a week old must no longer keep the
  // same attacker from counting again.
  db.run("DELETE FROM attack WHERE target = ? AND time <= ?", target, time - 7 * kDay);
  bool known = false;
  db.rows(
      "SELECT 1 FROM attack WHERE target = ? AND attacker = ?", [&](Database::Row) { known = true; }, target, attacker);
  if (known) return;
  db.run("INSERT INTO attack VALUES (?, ?, ?, ?, ?)", target, attacker, std::clamp(status, 0, 2), std::clamp(pointMinus, 0, 90), time);
  if (status != 2) return;
  // The shield count stands only in the JSON, so the record is read, changed and written back. For
  // a target without a row nothing happens.
  for (DataUser& user : read("SELECT record FROM player WHERE id = ?", target)) {
    user.shieldAmount = std::max(0, user.shieldAmount - 1);
    db.run("UPDATE player SET record = ? WHERE id = ?", MasterHelper::JsonSerializeObject(user), target);
  }
}
// Takes the nearest on both sides: for 40 stars up to 25 players from 40 upwards and up to 25 from
// 39 downwards. As one query has >= and the other <, nobody comes twice. If one side has fewer,
// the other doesn't make up for it.
std::vector<DataUser> RaidStore::similar(const std::string& userId, int stars) {
  buildOn();
  auto users = read("SELECT record FROM player WHERE stars >= ? AND id != ? ORDER BY stars LIMIT 25", stars, userId);
  for (DataUser& user : read("SELECT record FROM player WHERE stars < ? AND id != ? ORDER BY stars DESC LIMIT 25", stars, userId))
    users.push_back(std::move(user));
  chance.shuffle(users);
  return users;
}
// The inner query picks the latest 100, the outer one puts them back in order of time, oldest
// first. The join drops raids whose attacker has no row any more, and the record is the attacker's
// present one, not that of the day of the raid.
std::vector<DataUser> RaidStore::attackers(const std::string& userId, int64_t since) {
  std::vector<DataUser> users;
  db.rows(
      "SELECT * FROM (SELECT record, status, minus, time FROM attack JOIN player ON id = attacker WHERE target = ? AND time > ? "
      "ORDER BY time DESC LIMIT 100) ORDER BY time",
      [&](Database::Row row) {
        auto user = MasterHelper::JsonDeserialize<DataUser>(row.text(0));
        if (!user) return;
        user->statusAttack = int(row.number(1));
        user->pointMinus = int(row.number(2));
        user->timeAttack = row.number(3);
        users.push_back(std::move(*user));
      },
      userId, since);
  return users;
}
std::vector<DataUser> RaidStore::ranking() {
  buildOn();
  // The id decides between equal stars, so that their ranks don't change from one call to the
  // next.
  auto users = read("SELECT record FROM player ORDER BY stars DESC, id LIMIT 100");
  for (size_t i = 0; i < users.size(); ++i) users[i].rank = int(i) + 1;
  return users;
}

std::vector<DataUser> RaidStore::madeUp() { return read("SELECT record FROM player WHERE made = 1 ORDER BY rowid"); }

// --- those who are made up ---------------------------------------------------------------------------------------------------------------
static constexpr const char* kMadeUp = "Player_";
// They start with 0 stars and are raised by buildOn(). The order of insertion matters: madeUp()
// reads them back by rowid, and their position decides how far each one gets.
void RaidStore::makeUp() {
  constexpr int kPlayers = 100;
  db.together([&] {
    for (int i = 0; i < kPlayers; ++i) {
      DataUser user = DataUser::SetFakeData(0, 0);
      user.userId = kMadeUp + std::to_string(i);
      db.run("INSERT INTO player (id, stars, made, record) VALUES (?, 0, 1, ?)", user.userId, MasterHelper::JsonSerializeObject(user));
    }
  });
}
void RaidStore::buildOn() {
  int64_t today = clocks().utc / kDay;
  if (builtOn == today) return;
  Rivals rivals = Rivals::today(Ranked::island);
  db.together([&] {
    std::vector<DataUser> all = madeUp();
    for (size_t i = 0; i < all.size(); ++i) {
      DataUser& user = all[i];
      // With 100 of them the share runs from 0.01 to 1. Whoever has built 420 points and should
      // have 500 gets 80; if he should have 400 he is skipped, so nobody loses what he has built.
      int points = rivals.score(double(i + 1) / double(all.size())) - islands::pointsBuilt(user.idIsland, user.progressIsland);
      if (points <= 0) continue;
      BuildState after = islands::AddProgressIsland({user.idIsland, user.progressIsland, user.sumStar}, points);
      std::tie(user.idIsland, user.progressIsland, user.sumStar) = std::tuple(after.idIsland, after.progress, after.stars);
      db.run("UPDATE player SET stars = ?, record = ? WHERE id = ?", user.sumStar, MasterHelper::JsonSerializeObject(user), user.userId);
    }
  });
  // Set only after the writes, so that a day on which they threw is tried again at the next call.
  builtOn = today;
}
void RaidStore::playOn(const std::string& userId, int64_t now) {
  // Done before the block below, so that similar() in there finds the day's building finished and
  // doesn't start another block of writes inside it.
  buildOn();
  // What is over, or lies ahead since the clock was turned back, doesn't come again when it is turned once more.
  db.run("DELETE FROM attack WHERE target = ? AND (time <= ? OR time > ?)", userId, now - 7 * kDay, now);
  int64_t attacked = 0;
  std::optional<DataUser> player;
  db.rows(
      "SELECT record, attacked FROM player WHERE id = ?",
      [&](Database::Row row) {
        player = MasterHelper::JsonDeserialize<DataUser>(row.text(0));
        attacked = row.number(1);
      },
      userId);
  if (!player) return;
  // At the first visit, or when the clock was turned back behind the last raid, there is no time
  // span to fill: counting just starts from now.
  if (attacked == 0 || attacked > now) return db.run("UPDATE player SET attacked = ? WHERE id = ?", now, userId);

  db.together([&] {
    bool hasHouse = player->idIsland > 0 || player->progressIsland >= islands::GetDataIsland(0).dataComponent[0].require;
    // Raids older than a week would be dropped anyway. With at least 8 hours between them, this
    // also limits the loop to 21 rounds.
    attacked = std::max(attacked, now - 7 * kDay);
    // Say the last raid was at hour 0 and it is hour 30 now: steps of 10, 9 and 12 hours give
    // raids at 10 and 19, and 31 ends the loop. Only 19 has been stored, so the next visit goes on
    // from there.
    while (hasHouse && (attacked += chance.range(8, 13) * kHour) <= now) {
      auto others = similar(userId, player->sumStar);
      auto other = std::ranges::find_if(others, [](const DataUser& user) { return user.userId.starts_with(kMadeUp); });
      if (other == others.end()) break;
      // Read again in each round, because the raid before may have used up a shield.
      player = read("SELECT record FROM player WHERE id = ?", userId).at(0);
      int status = chance.chance(0.5f) ? 0 : player->shieldAmount > 0 ? 2 : 1;
      // If this attacker already has a raid on him within the week, attack() adds nothing, but the
      // time moves on all the same. Only a raid that was won without a shield takes points.
      attack(other->userId, userId, status, status == 1 ? chance.range(70, 91) : 0, attacked);
      db.run("UPDATE player SET attacked = ? WHERE id = ?", attacked, userId);
    }
  });
}
