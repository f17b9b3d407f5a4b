// The server's answers about guilds. Twenty are always there, whose members play on, and others look for a guild: also for the player's.
#include "account/stored_users.h"
#include "data/data_manager.h"
#include "data/records.h"
#include "engine/core/json.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "guild/guild_manager.h"
#include "server/standin/rivals.h"
#include "server/standin/standin.h"
#include "server/standin/stored.h"

// Answers the game's guild questions from a local database. Each question first lets the stored
// guilds live on to the present, then runs its own handler; both change the tables as one unit. A
// guild's record is kept as JSON, while who sits in it and who asks to join are rows of their own,
// read afresh and joined to the record just before it is sent. Helpers such as sit, note and
// addPoints change the record in memory, so their callers must keep it afterwards.
static constexpr int64_t kStep = 10 * kMinute;        // they live on in steps of ten minutes
static constexpr int kInGuilds = 380, kMadeUp = 500;  // the others look for one
static constexpr int kEnough = 18;                    // made-up members of a player's own guild
static constexpr const char* kComrade = "commander-";

using Role = EPermissionGuild;
namespace {
struct Motto {
  std::string name, description;
};
RECORD(Motto, name, description)
struct Seat {
  // A row of the seat table. The order of the fields matters: rows and lone users are turned into
  // seats by position. The role is an EPermissionGuild as a number, points add up from the day he
  // sat down, and damage begins anew each day.
  std::string user;
  int role = 0, points = 0, damage = 0;
  bool madeUp() const { return user.starts_with(kComrade); }
};
}  // namespace

// --- what is kept ------------------------------------------------------------------------------------------------------------------------
static Database& guilds() {
  // The user is the key of a seat, so nobody can sit in two guilds, but a request is keyed by user
  // and guild, so he can ask many at once. The one row of lived tells up to when all guilds have
  // been played on; without it they are still to be founded.
  return storedPlayers("guild-server.db",
                       "CREATE TABLE guild (id TEXT PRIMARY KEY, record TEXT); CREATE TABLE lived (until INT);"
                       "CREATE TABLE seat (user TEXT PRIMARY KEY, guild TEXT, role INT, points INT, damage INT);"
                       "CREATE TABLE request (user TEXT, guild TEXT, time INT, PRIMARY KEY (user, guild))");
}
// When a player's id changes, his seat and requests follow him. OR IGNORE leaves a row as it was
// where the new id already has one under the same key. The comma expression is there to attach the
// listener while statics are initialised.
[[maybe_unused]] static const bool moves = (onPlayerMoved.listenForever([](const std::string& from, const std::string& to) {
  Database& db = guilds();
  db.run("UPDATE OR IGNORE seat SET user = ? WHERE user = ?", to, from);
  db.run("UPDATE OR IGNORE request SET user = ? WHERE user = ?", to, from);
}),
                                            true);
// None if there is no such guild, or if its record can't be read. The members and requests in it
// are still to be filled in; sent does that.
static std::optional<GuildData> guildOf(Database& db, const std::string& id) {
  std::optional<GuildData> found;
  db.rows(
      "SELECT record FROM guild WHERE id = ?", [&](Database::Row row) { found = MasterHelper::JsonDeserialize<GuildData>(row.text(0)); },
      id);
  return found;
}
// Writes the whole record over the stored one, so an older copy would undo what was changed since
// it was read. It has to be called with the plain record, before sent adds members to a copy.
static void keep(Database& db, const GuildData& guild) {
  db.run("INSERT OR REPLACE INTO guild VALUES (?, ?)", guild.id, MasterHelper::JsonSerializeObject(guild));
}
static Seat seat(Database::Row row) { return {row.text(0), int(row.number(1)), int(row.number(2)), int(row.number(3))}; }
// The highest role comes first, then the most points. Others build on this order: live takes the
// first seat for the leader, leave hands the guild to it, and lookAfter finds the highest made-up
// member with a plain search.
static std::vector<Seat> seatsOf(Database& db, const std::string& guild) {
  std::vector<Seat> all;
  db.rows(
      "SELECT user, role, points, damage FROM seat WHERE guild = ? ORDER BY role DESC, points DESC, user",
      [&](Database::Row row) { all.push_back(seat(row)); }, guild);
  return all;
}
static std::string guildIdOf(Database& db, const std::string& user) {
  std::string id;
  db.rows(
      "SELECT guild FROM seat WHERE user = ?", [&](Database::Row row) { id = row.text(0); }, user);
  return id;
}
// Those who asked first come first, so they get the free seats when there are too few for all.
static std::vector<std::string> askingFor(Database& db, const std::string& guild) {
  std::vector<std::string> all;
  db.rows(
      "SELECT user FROM request WHERE guild = ? ORDER BY time", [&](Database::Row row) { all.push_back(row.text(0)); }, guild);
  return all;
}
static Role roleIn(const std::vector<Seat>& seats, const std::string& user) {
  auto found = std::ranges::find(seats, user, &Seat::user);
  return found == seats.end() ? Role::None : Role(found->role);
}

// The log is grouped by days: before the first entry of a day goes one at its midnight, without
// content, as a heading. This changes the record in memory and leaves keeping it to the caller.
static void note(GuildData& guild, const char* key, const std::string& name, int64_t now) {
  constexpr size_t kMost = 100;
  int64_t day = now - now % kDay;
  if (guild.guildLog.empty() || guild.guildLog.back().time < day) guild.guildLog.push_back({day, ""});
  // The brackets make a string of the right side first; key + " " would add two pointers and not
  // compile.
  guild.guildLog.push_back({now, key + (" " + name)});  // each member reads it in his language
  while (guild.guildLog.size() > kMost) guild.guildLog.erase(guild.guildLog.begin());
  // Dropping the oldest entries can take a day's heading away and leave its entries. The oldest
  // one left is then turned into the heading: an entry of 14:20 becomes one at 0:00 of the same
  // day, and its own text is given up.
  if (!guild.guildLog.front().content.empty()) guild.guildLog.front() = {guild.guildLog.front().time / kDay * kDay, ""};
}
static std::string nameOf(const std::string& user) {
  auto known = storedUser(user);
  return known && !known->name.empty() ? known->name : "...";
}
// Taking a seat ends all his requests, also those to other guilds, so that no second guild can
// take him in later. Points and damage start at 0. The seat is written at once but the log entry
// is in memory, so the caller has to keep the guild.
static void sit(Database& db, GuildData& guild, const std::string& user, Role role, int64_t now) {
  db.run("DELETE FROM request WHERE user = ?", user);
  db.run("INSERT OR REPLACE INTO seat VALUES (?, ?, ?, 0, 0)", user, guild.id, int64_t(role));
  note(guild, "guild_log_joined", nameOf(user), now);
}
// levelPoint counts within the current level, and what is left over goes into the next. If level 1
// requires 100 and level 2 requires 200, then 350 points at level 1 lead to level 3 with 50 left.
// At the last level it just grows. Levels count from 1, so a level of 0 would read outside the
// table.
static void addPoints(GuildData& guild, int points, int64_t now) {
  const auto& levels = guildTables().levels;
  guild.pointActivity += points;
  guild.levelPoint += points;
  while (guild.level < int(levels.size()) && guild.levelPoint >= levels[size_t(guild.level) - 1].require) {
    // Has to come before the ++ in the next line, for the points to take off are those of the
    // level being left.
    guild.levelPoint -= levels[size_t(guild.level) - 1].require;
    note(guild, "guild_log_level", std::to_string(++guild.level), now);
  }
}

// Day 0 of the clock was a Thursday, three days after a Monday; adding them makes weeks change on
// Mondays. Monday the 5th of January 1970 is day 4, and 4 + 3 = 7 begins week 1. All of it is in
// UTC.
static int64_t weekOf(int64_t time) { return (time + 3 * kDay) / kWeek; }  // from Monday on
static float daysOfWeek(int64_t time) { return float((time + 3 * kDay) % kWeek) / kDay; }
// What its made-up members do to the bosses in a day. The best guilds are full or closed: players come to others, and find those ahead.
static int damageADay(const GuildData& guild, int madeUp, const Rivals& rivals) {
  constexpr int kFoundedByPlayers = 10'000;  // their numbers begin there
  int number = std::atoi(guild.id.c_str() + 1);
  // The score is shared out over kEnough comrades, so a player's guild with 9 made-up members does
  // half of what 18 would do, and one without any does nothing.
  if (number >= kFoundedByPlayers) return rivals.score(0.3) / kEnough * madeUp;
  bool takesNobody = guild.maxMember < 30 || guild.verificationType == int(EGuildVerification::UnableToJoin);
  // The number in the id spreads the guilds out. G1112 has the remainder 12: if it takes nobody,
  // it gets 0.88 + 0.12 = 1.0, where the cap begins; if it is open, 0.2 + 0.24 = 0.44. Open guilds
  // end at 0.58, well below the closed ones.
  return rivals.score(takesNobody ? std::min(1.0, 0.88 + number % 20 * 0.01) : 0.2 + number % 20 * 0.02);
}
// The week's first bosses are fought at once, or the first player who comes on a Monday would put his guild ahead of all.
static constexpr float kMondayRush = 1;  // days
// The busiest do more than a day's quests bring, and most do less: so a player has comrades ahead and behind.
static float pointsADay(const std::string& comrade) {
  constexpr float kLeast = 20, kMost = 190;
  // The seed is made from the name, so a comrade is as busy in one step as in the next and nothing
  // need be stored for it. Squaring pulls most of them down: a zeal of 0.5 gives 20 + 170 * 0.25 =
  // 62.5 points a day, not 105.
  float zeal = Random(std::hash<std::string>()(comrade)).range(0.0f, 1.0f);
  return kLeast + (kMost - kLeast) * zeal * zeal;
}

// --- the twenty, and how all of them live on ---------------------------------------------------------------------------------------------
static void found(Database& db, const Rivals& rivals, int64_t now) {
  // A fixed seed: a new database gets the same sizes, looks and points again, and just the times
  // depend on when it is made.
  Random chance(20);
  int next = 0;
  int number = 0;
  for (const Motto& motto : readTable<std::vector<Motto>>("Tables/guild-names")) {
    GuildData guild;
    guild.id = "G" + std::to_string(1001 + number * 37);
    guild.name = motto.name;
    guild.description = motto.description;
    guild.avaId = number % 12;
    guild.frameId = chance.range(0, 6);
    guild.backgroundId = chance.range(0, 6);
    guild.createTime = now - chance.range(30, 400) * kDay;
    int members = chance.range(5, 26);
    guild.maxMember = number % 7 == 3 ? members : 30;  // some are full
    guild.verificationType = number % 3 == 2 ? int(EGuildVerification::VerificationNeeded) : number % 9 == 4 ? 1 : 0;
    // Gives 1, 9, 17 and 25 in turn, so there are guilds for beginners among them.
    guild.rqMinLevel = number % 4 ? 1 + number % 4 * 8 : 1;
    // 7 and 380 have no common divisor, so next * 7 % 380 meets each comrade once before any comes
    // again: 0, 7, 14 and so on, and 5 at next = 55. With the limit on next, nobody is seated
    // twice.
    for (int i = 0; i < members && next < kInGuilds; ++i, ++next) {
      // Not in the order of their strength: each has some of the best.
      std::string user = kComrade + std::to_string(next * 7 % kInGuilds);
      // Of 20 members, the first is the leader, the next 2 are coleaders, the next 3 elders, and
      // the other 14 plain members.
      Role role = i == 0 ? Role::Leader : i < 1 + members / 10 ? Role::Coleader : i < 1 + members / 4 ? Role::Elder : Role::Member;
      db.run("INSERT OR REPLACE INTO seat VALUES (?, ?, ?, ?, ?)", user, guild.id, int64_t(role), int64_t(chance.range(0, 900)),
             int64_t(0));
    }
    constexpr int kTimes = 12;  // their log tells of a month in which they grew
    int points = members * chance.range(60, 420);
    // The points come in 12 equal parts, and the levels they reach fill the log. The first lies 12
    // * 53 hours back, which is 26.5 days and so after the founding, at least 30 days ago. As 53
    // hours are two days and five hours, the entries fall at different times of day.
    for (int before = kTimes; before > 0; --before) addPoints(guild, points / kTimes, now - before * 53 * kHour);
    // What the guild would have done since Monday, with the rush: 3.5 days' worth on a Wednesday
    // at noon. The cap keeps the float within an int, for converting a greater one is undefined.
    guild.dameAttackBoss = int(std::min(2e9f, float(damageADay(guild, members, rivals)) * (daysOfWeek(now) + kMondayRush)));
    keep(db, guild);
    ++number;
  }
  db.run("INSERT INTO lived VALUES (?)", now);
}

// A made-up leader looks after the players in his guild: he takes them in and promotes them, but throws nobody out.
static void lookAfter(Database& db, GuildData& guild, const std::vector<Seat>& seats, int64_t now) {
  constexpr int kElder = 300, kColeader = 1500;  // points that earn the role
  // The highest made-up member acts, but must be a coleader at least. Without one nothing happens
  // here, and requests wait for a player to answer them.
  auto boss = std::ranges::find_if(seats, [](const Seat& one) { return one.madeUp() && Role(one.role) >= Role::Coleader; });
  if (boss == seats.end()) return;
  int room = guild.maxMember - int(seats.size());
  for (const std::string& user : askingFor(db, guild.id))
    if (room-- > 0) sit(db, guild, user, Role::Member, now);
  for (const Seat& one : seats) {
    Role earned = one.points >= kColeader ? Role::Coleader : one.points >= kElder ? Role::Elder : Role::Member;
    // Skips comrades, players who have the earned role or a higher one already, and roles not
    // below that of the boss. So nobody loses a role here. A plain member with 320 points becomes
    // an elder, and a coleader as boss makes no other coleaders.
    if (one.madeUp() || int(earned) <= one.role || earned >= Role(boss->role)) continue;
    db.run("UPDATE seat SET role = ? WHERE user = ?", int64_t(earned), one.user);
    note(guild, "guild_log_promoted", nameOf(one.user), now);
  }
}
// A guild that a player leads is found by others, soon by the first, then by fewer. False: nobody more will come.
static bool attract(Database& db, GuildData& guild, Random& chance, int64_t now) {
  // Requests waiting at once in a guild that wants to check them. Beyond that nobody asks until
  // the player has answered some.
  constexpr int kWaiting = 4;
  std::vector<Seat> seats = seatsOf(db, guild.id);
  std::vector<std::string> asking = askingFor(db, guild.id);
  bool open = guild.verificationType == int(EGuildVerification::AnyoneCanJoin);
  if (guild.verificationType == int(EGuildVerification::UnableToJoin) || int(seats.size()) >= std::min(kEnough, guild.maxMember))
    return false;
  if (!open && asking.size() >= kWaiting) return false;
  int known = int(seats.size() + asking.size());
  // True without a newcomer: this step brings nobody, but the caller goes on to the next. The
  // larger the guild, the rarer a draw of 0 or 1 out of twice its size; with ten known it is about
  // one step in ten. Up to two known, no step is skipped.
  if (known > 2 && chance.range(0, known * 2) > 1) return true;
  auto hasNamesake = [&](const std::string& name) {
    auto isCalled = [&](const std::string& user) { return nameOf(user) == name; };
    return std::ranges::any_of(seats, isCalled, &Seat::user) || std::ranges::any_of(asking, isCalled);
  };
  // Looks among the comrades who got no seat at the founding. One who asks already is passed over
  // too, as he finds his own name among those asking. Ten misses count as nobody left, which ends
  // the search for this pass.
  for (int tries = 0; tries < 10; ++tries) {
    std::string user = kComrade + std::to_string(chance.range(kInGuilds, kMadeUp));
    auto player = storedUser(user);
    if (!player || player->level < guild.rqMinLevel || !guildIdOf(db, user).empty() || hasNamesake(player->name)) continue;
    if (open)
      sit(db, guild, user, Role::Member, now);
    else
      db.run("INSERT OR IGNORE INTO request VALUES (?, ?, ?)", user, guild.id, now);
    return true;
  }
  return false;
}
// Plays one guild on from before to now, which must lie within one day except that before may be
// the last moment of the day ahead. bringUpToDate cuts the time that way.
static void live(Database& db, GuildData& guild, const Rivals& rivals, int steps, int64_t before, int64_t now) {
  constexpr int kPointsEach = 12, kMostSteps = 100;
  constexpr float kFights = 2;  // of a member, in a day
  // Guild and step make the seed, so the guilds differ from each other and each pass draws anew.
  Random chance(std::hash<std::string>()(guild.id + std::to_string(now / kStep)));
  std::vector<Seat> seats = seatsOf(db, guild.id);
  bool newDay = before / kDay != now / kDay, newWeek = weekOf(before) != weekOf(now);
  // Must come before the fights below, or the new day's damage would be wiped as well. The guild's
  // own total goes on until Monday.
  if (newDay) db.run("UPDATE seat SET damage = 0 WHERE guild = ?", guild.id);
  if (newWeek) guild.dameAttackBoss = 0;  // on Monday all begin anew
  int madeUp = int(std::ranges::count_if(seats, &Seat::madeUp));
  float days = float(steps * kStep) / kDay;
  // Shares a day's damage among all the fights expected in it: 10 comrades at 2 fights each get a
  // twentieth per fight. The max avoids dividing by zero in a guild of players alone.
  float damageEach = float(damageADay(guild, madeUp, rivals)) / (kFights * float(std::max(1, madeUp)));
  int64_t played = before;
  for (const Seat& one : seats) {
    if (!one.madeUp()) continue;
    played += (now - before) / madeUp;  // one after the other
    // Turns a fraction into whole times that are right on average: 2.3 gives 2, and 3 in about
    // three of ten cases. In a single step of ten minutes, one who makes 144 points a day gets 144
    // / 144 / 12 = 0.083, so he earns something in about one step of twelve. Plain rounding would
    // leave him at 0 for ever.
    auto often = [&](float times) { return int(times) + (chance.range(0.0f, 1.0f) < times - std::floor(times)); };
    int points = often(pointsADay(one.user) * days / kPointsEach) * chance.range(kPointsEach / 2, kPointsEach * 3 / 2 + 1),
        fights = often(kFights * (days + (newWeek ? kMondayRush : 0))),
        damage = int(std::min(2e9f, float(fights) * damageEach * chance.range(0.5f, 1.5f)));
    if (!points && !damage) continue;
    db.run("UPDATE seat SET points = points + ?, damage = damage + ? WHERE user = ?", int64_t(points), int64_t(damage), one.user);
    addPoints(guild, points, played);
    // Added in 64 bits, since two large ints could overflow before the limit is applied.
    guild.dameAttackBoss = int(std::min<int64_t>(int64_t(guild.dameAttackBoss) + damage, INT32_MAX));
  }
  bool hasPlayers = std::ranges::any_of(seats, [](const Seat& one) { return !one.madeUp(); });
  // Newcomers look just for a guild whose first seat, the leader's, is a player's. hasPlayers is
  // tested before it and so ensures that there is a first seat. After a long absence at most 100
  // steps count.
  for (int i = 0; i < std::min(steps, kMostSteps) && hasPlayers && !seats.front().madeUp(); ++i)
    if (!attract(db, guild, chance, now)) break;
  // The seats are read again because points were earned and comrades may have joined since the
  // first reading.
  lookAfter(db, guild, seatsOf(db, guild.id), now);
  keep(db, guild);
}
static std::vector<GuildData> allGuilds(Database& db) {
  std::vector<GuildData> all;
  db.rows("SELECT record FROM guild ORDER BY id", [&](Database::Row row) {
    if (auto guild = MasterHelper::JsonDeserialize<GuildData>(row.text(0))) all.push_back(*guild);
  });
  return all;
}
static void bringUpToDate(Database& db) {
  int64_t now = clocks().utc, until = 0;
  db.rows("SELECT until FROM lived", [&](Database::Row row) { until = row.number(0); });
  // Up to a week ahead, nothing is played until the clock has caught up; otherwise those days
  // would be counted twice.
  bool lived = until > now && until - now <= kWeek;  // through this already, before the clock was turned back
  if (until && (lived || now / kStep == until / kStep)) return;
  Rivals rivals = Rivals::today(Ranked::guildBosses);
  db.together([&] {
    if (!until) return found(db, rivals, now);
    // Day by day, for each has sums of its own. When the clock was turned far back, they go on from here.
    for (int64_t from = std::max(until, now - kWeek), end; from < now; from = end) {
      // Ends a pass at the last moment of a day. From 22:05 to 1:25 there are two, of 11 and 9
      // steps. The + 1 matters when from is such a last moment: it moves on to the next day, where
      // without it the end would be from again and the loop would stand still.
      end = std::min(now, (from + 1) / kDay * kDay + kDay - 1);
      int steps = int(end / kStep - from / kStep);
      for (GuildData& guild : allGuilds(db)) live(db, guild, rivals, steps, from, end);
    }
    db.run("UPDATE lived SET until = ?", now);
  });
}

// --- what is sent ------------------------------------------------------------------------------------------------------------------------
// As members may see each other: how strong, but not what they own.
static DataUserInfor shown(const std::string& user, const std::string& guild, const Seat& seat) {
  // One who isn't stored still appears, with an empty record around his id and seat.
  DataUserInfor record = storedUser(user).value_or(DataUserInfor());
  record.userId = user;
  record.guildId = guild;
  record.userResources = record.userPlayerPrefs = "";
  record.permissionInGuild = seat.role;
  record.pointActivityInGuild = seat.points;
  record.dameAttackBoss = seat.damage;
  return record;
}
// Works on a copy, so members and requests get into the reply but not into the database. Strangers
// don't get the log, the notice or the requests.
static GuildData sent(Database& db, GuildData guild, bool toMember) {
  guild.status = 1;
  for (const Seat& one : seatsOf(db, guild.id)) guild.members.push_back(shown(one.user, guild.id, one));
  if (toMember) {
    for (const std::string& user : askingFor(db, guild.id)) guild.memberRequestJoin.push_back(shown(user, "", {user, int(Role::None)}));
  } else {
    guild.guildLog.clear();
    guild.noti = "";
  }
  return guild;
}
// A reply that is just a status. 1 is done and 2 refused; -1 means that he isn't in the guild, but
// for one who wants to join, that his request waits.
static GuildData verdict(int status) {
  GuildData guild;
  guild.status = status;
  return guild;
}
static std::vector<GuildData> sentAll(Database& db, std::vector<GuildData> guilds) {
  for (GuildData& guild : guilds) guild = sent(db, std::move(guild), false);
  return guilds;
}

// --- coming and going --------------------------------------------------------------------------------------------------------------------
static GuildData join(Database& db, const std::string& user, const std::string& wanted) {
  std::string own = guildIdOf(db, user);
  // Who has a guild already gets that one, whichever he wanted, so asking again after being taken
  // in does no harm.
  if (auto guild = guildOf(db, own)) return sent(db, *guild, true);
  auto known = storedUser(user);
  int level = known ? known->level : 1;
  int64_t now = clocks().utc;
  int status = 2;
  // An open guild takes him at once, and the first that fits ends the search. In the other mode
  // the loop goes on: with no guild wanted in particular, he asks every one that fits, and the
  // first to accept him ends the other requests through sit.
  auto tryAll = [&](EGuildVerification mode) -> std::optional<GuildData> {
    for (GuildData& guild : allGuilds(db)) {
      bool takes = guild.verificationType == int(mode) && guild.rqMinLevel <= level && int(seatsOf(db, guild.id).size()) < guild.maxMember;
      if (!takes || (!wanted.empty() && guild.id != wanted)) continue;
      if (mode == EGuildVerification::AnyoneCanJoin) {
        sit(db, guild, user, Role::Member, now);
        keep(db, guild);
        return sent(db, guild, true);
      }
      db.run("INSERT OR IGNORE INTO request VALUES (?, ?, ?)", user, guild.id, now);
      status = -1;
    }
    return std::nullopt;
  };
  if (auto joined = tryAll(EGuildVerification::AnyoneCanJoin)) return *joined;
  tryAll(EGuildVerification::VerificationNeeded);
  return verdict(status);
}
static std::string create(Database& db, const std::string& user, GuildData guild) {
  if (guild.name.empty() || !guildIdOf(db, user).empty()) return "-1";
  GuildData made;
  // Starts far above the ids of the first guilds, and damageADay tells by this number who founded
  // it. Drawn again until it is free.
  do made.id = "G" + std::to_string(looksRandom().range(10'000, 1'000'000));
  while (guildOf(db, made.id));
  // Just what a founder may choose is taken over. Level, points and size stay at their defaults,
  // whatever was sent.
  made.name = guild.name, made.description = guild.description;
  made.avaId = guild.avaId, made.frameId = guild.frameId, made.backgroundId = guild.backgroundId;
  made.rqMinLevel = guild.rqMinLevel, made.verificationType = guild.verificationType;
  made.createTime = clocks().utc;
  sit(db, made, user, Role::Leader, made.createTime);
  keep(db, made);
  return made.id;
}
static void leave(Database& db, const std::string& user, const char* key) {
  // Read before the seat is deleted, for the seat is what leads to the guild.
  auto guild = guildOf(db, guildIdOf(db, user));
  db.run("DELETE FROM seat WHERE user = ?", user);
  if (!guild) return;
  std::vector<Seat> left = seatsOf(db, guild->id);
  if (left.empty()) {
    db.run("DELETE FROM guild WHERE id = ?", guild->id);
    db.run("DELETE FROM request WHERE guild = ?", guild->id);
    return;
  }
  // If the leader went, the first of the rest follows him: the highest role, and among equals the
  // most points.
  if (Role(left[0].role) != Role::Leader) db.run("UPDATE seat SET role = ? WHERE user = ?", int64_t(Role::Leader), left[0].user);
  note(*guild, key, nameOf(user), clocks().utc);
  keep(db, *guild);
}

// --- what members do ---------------------------------------------------------------------------------------------------------------------
static GuildData answerRequest(Database& db, GuildData guild, Role sender, const std::string& user, bool accept) {
  if (sender == Role::None) return verdict(-1);
  std::vector<std::string> asking = askingFor(db, guild.id), meant;
  // Keeps those who really ask. One who has been taken in elsewhere has no request left, so a late
  // yes can't pull him out of there.
  for (const std::string& one : asking)
    if (user.empty() || one == user) meant.push_back(one);
  int room = guild.maxMember - int(seatsOf(db, guild.id).size());
  bool may = sender >= Role::Coleader && !(accept && room <= 0);
  if (may) {
    for (const std::string& one : meant) {
      // A no ends the request to this guild alone, while a yes, through sit, ends all of his. With
      // 2 free seats and 3 accepted, the first two get in, the third goes on waiting, and the
      // status is still 1.
      if (!accept)
        db.run("DELETE FROM request WHERE user = ? AND guild = ?", one, guild.id);
      else if (room-- > 0)
        sit(db, guild, one, Role::Member, clocks().utc);
    }
    keep(db, guild);
  }
  GuildData reply = sent(db, guild, true);
  reply.status = may ? 1 : 2;
  return reply;
}
static DataUserInfor changeMember(Database& db, GuildData guild, const Seat& sender, const std::string& user, int step) {
  enum { kKick = 3, kPromote, kDemote };
  DataUserInfor reply;
  std::vector<Seat> seats = seatsOf(db, guild.id);
  Role own = Role(sender.role), other = roleIn(seats, user);
  reply.userId = user;
  if (own != Role::None && other == Role::None) return reply.status = "-1", reply;
  bool may = step == kDemote ? GuildManager::mayDemote(own, other) : step < kDemote && GuildManager::mayRemove(own, other);
  // On refusal the reply names the sender and his role instead of the member, so the game learns
  // what he really is.
  if (!may) {
    reply.userId = sender.user;
    reply.permissionInGuild = sender.role;
    return reply.status = "2", reply;
  }
  reply.status = "1";
  if (step == kKick) {
    // leave reads and keeps the record itself. The copy held here is old after that, hence the
    // return before anything keeps it.
    leave(db, user, "guild_log_removed");
    return reply;
  }
  reply.permissionInGuild = int(other) + (step == kPromote ? 1 : -1);
  db.run("UPDATE seat SET role = ? WHERE user = ?", int64_t(reply.permissionInGuild), user);
  // Only a leader stands above a coleader, so this is the leader handing over: he steps down
  // himself, or there would be two.
  if (Role(reply.permissionInGuild) == Role::Leader)
    db.run("UPDATE seat SET role = ? WHERE user = ?", int64_t(Role::Coleader), sender.user);
  if (step == kPromote) note(guild, "guild_log_promoted", nameOf(user), clocks().utc), keep(db, guild);
  return reply;
}
// A game that heard no answer sends the same again, under the same number.
static bool isCounted(Database& db, const std::string& user, const char* kind, const std::string& number) {
  if (number.empty()) return false;
  db.run("CREATE TABLE IF NOT EXISTS counted (user TEXT, kind TEXT, number TEXT, PRIMARY KEY (user, kind))");
  bool known = false;
  db.rows(
      "SELECT 1 FROM counted WHERE user = ? AND kind = ? AND number = ?", [&](Database::Row) { known = true; }, user, std::string(kind),
      number);
  db.run("INSERT OR REPLACE INTO counted VALUES (?, ?, ?)", user, std::string(kind), number);
  return known;
}
// What the game sends is held to what one can do, not refused: it would send it for ever.
static GuildData contribute(Database& db, GuildData guild, const Seat& sender, int points, int damage, const std::string& number) {
  constexpr int kMostPoints = 500, kMostDamage = 200'000'000;
  if (Role(sender.role) == Role::None) return verdict(-1);
  // A repeat adds nothing but is still answered like the first, so that the game can stop sending
  // it.
  if (isCounted(db, sender.user, damage ? "damage" : "points", number)) points = damage = 0;
  points = std::clamp(points, 0, kMostPoints);
  damage = std::clamp(damage, 0, kMostDamage);
  db.run("UPDATE seat SET points = points + ?, damage = MIN(damage + ?, 2000000000) WHERE user = ?", int64_t(points), int64_t(damage),
         sender.user);
  addPoints(guild, points, clocks().utc);
  guild.dameAttackBoss = int(std::min<int64_t>(int64_t(guild.dameAttackBoss) + damage, INT32_MAX));
  keep(db, guild);
  int64_t byPlayers = 0;
  // Read after the update above, so this damage is in it. Comrades are left out, as their damage
  // comes from the rivals' scores already.
  for (const Seat& one : seatsOf(db, guild.id)) byPlayers += one.madeUp() ? 0 : one.damage;
  Rivals::meet(Ranked::guildBosses, int(std::min<int64_t>(byPlayers, INT32_MAX)));
  guild.status = 1;
  // After keep, so that the log is missing in the reply and not in the database.
  guild.guildLog.clear();
  return guild;
}

// --- the answers -------------------------------------------------------------------------------------------------------------------------
static std::string text(const ServerQuestion& asked, const char* key) {
  auto found = asked.query.find(key);
  return found == asked.query.end() ? "" : found->second;
}
static int number(const ServerQuestion& asked, const char* key) {
  // 0 if the key is missing or no number. The limits come before the cast: 3000000000 becomes
  // 2147483647 and doesn't turn negative.
  return int(std::clamp<long long>(std::atoll(text(asked, key).c_str()), INT32_MIN, INT32_MAX));
}
namespace {
struct Asking {  // who, and the guild that he speaks of, if it's his
  Asking(Database& db, const ServerQuestion& asked) : user(asked.query.at("userId")) {
    auto named = asked.query.find("guildId");
    // He may name a guild that isn't his. It is loaded all the same, but his seat stays at None,
    // so handlers have to look at the role and not just at the guild. If isMember is true, there
    // is a guild.
    guild = guildOf(db, named == asked.query.end() ? guildIdOf(db, user) : named->second);
    seat = {user, int(Role::None)};
    if (!guild) return;
    for (const Seat& one : seatsOf(db, guild->id))
      if (one.user == user) seat = one;
  }
  bool isMember() const { return seat.role != int(Role::None); }

  std::string user;
  std::optional<GuildData> guild;
  Seat seat;
};

// All that an answer changes, or nothing: half of it would be a guild without a leader, or a seat in none.
struct Answer : ServerAnswer {
  template <class Make>
  Answer(const std::string& path, Make make)
      : ServerAnswer(path, [make](const ServerQuestion& asked) {
          if (asked.query.at("userId").empty()) throw std::runtime_error("nobody asks");
          Database& db = guilds();
          // Done as a unit of its own before the handler's, so the handler sees the guilds as they
          // are now, and the time they lived stays stored even if it fails.
          bringUpToDate(db);
          std::invoke_result_t<Make, Database&, const ServerQuestion&> reply;
          db.together([&] { reply = make(db, asked); });
          return reply;
        }) {}
};
}  // namespace

static const Answer answers[] = {
    {"/api/tank/createguild",
     [](Database& db, const ServerQuestion& asked) {
       auto wanted = MasterHelper::JsonDeserialize<GuildData>(asked.body);
       return wanted && wanted->check() ? create(db, asked.query.at("userId"), *wanted) : std::string("-1");
     }},
    {"/api/tank/guildinfor",
     [](Database& db, const ServerQuestion& asked) {
       Asking from(db, asked);
       return from.isMember() ? sent(db, *from.guild, true) : verdict(-1);
     }},
    {"/api/tank/requestjoinguild",
     [](Database& db, const ServerQuestion& asked) { return join(db, asked.query.at("userId"), asked.query.at("guildId")); }},
    {"/api/tank/getacceptjoinguild",
     [](Database& db, const ServerQuestion& asked) {
       Asking from(db, asked);
       if (from.isMember()) return sent(db, *from.guild, true);
       bool waits = false;
       db.rows(
           "SELECT guild FROM request WHERE user = ?", [&](Database::Row) { waits = true; }, from.user);
       // Waiting is told from not waiting: with no request left and no seat, he was turned down or
       // the guild is gone.
       return verdict(waits ? -1 : 2);
     }},
    {"/api/tank/requestleaveguild",
     [](Database& db, const ServerQuestion& asked) {
       leave(db, asked.query.at("userId"), "guild_log_left");
       return verdict(1);
     }},
    {"/api/tank/updateuseringuild",
     [](Database& db, const ServerQuestion& asked) {
       Asking from(db, asked);
       // One path for three kinds of question: above 2 a member is changed, 1 and 2 accept or
       // decline requests, and 0, also when it is missing, brings points or damage. The replies
       // are of different types, so each is made into text here.
       int step = number(asked, "status");
       if (step > 2) {
         std::string user = asked.query.at("userrequest");
         GuildData guild = from.guild.value_or(GuildData());
         return MasterHelper::JsonSerializeObject(changeMember(db, guild, from.seat, user, step));
       }
       if (!from.guild) return MasterHelper::JsonSerializeObject(verdict(-1));
       return MasterHelper::JsonSerializeObject(
           step > 0 ? answerRequest(db, *from.guild, Role(from.seat.role), asked.query.at("userrequest"), step == 1)
                    : contribute(db, *from.guild, from.seat, number(asked, "pointActivityInGuild"), number(asked, "dameAttackBoss"),
                                 text(asked, "number")));
     }},
    {"/api/tank/updateguild",
     [](Database& db, const ServerQuestion& asked) {
       Asking from(db, asked);
       if (!from.isMember()) return verdict(-1);
       GuildData& guild = *from.guild;
       auto noti = asked.query.find("noti");
       auto edited = MasterHelper::JsonDeserialize<GuildData>(asked.body);
       // With a notice in the query, a coleader is enough and nothing else is changed. Otherwise
       // the body is an edited guild, for which he must be the leader.
       bool may = noti != asked.query.end() ? from.seat.role >= int(Role::Coleader)
                                            : Role(from.seat.role) == Role::Leader && edited && edited->check() && !edited->name.empty();
       if (may && noti != asked.query.end()) {
         guild.noti = noti->second;
         guild.check();
       } else if (may) {
         guild.name = edited->name, guild.description = edited->description;
         guild.avaId = edited->avaId, guild.frameId = edited->frameId, guild.backgroundId = edited->backgroundId;
         guild.rqMinLevel = edited->rqMinLevel, guild.verificationType = edited->verificationType;
       }
       if (may) keep(db, guild);
       // Also after a refusal the reply holds the guild as it is stored, so the game can drop an
       // edit that didn't count.
       GuildData reply = sent(db, guild, true);
       reply.status = may ? 1 : 2;
       return reply;
     }},
    {"/api/tank/getrequestjoinguild",
     [](Database& db, const ServerQuestion& asked) {
       Asking from(db, asked);
       std::vector<DataUserInfor> users;
       if (from.isMember())
         for (const std::string& user : askingFor(db, from.guild->id)) users.push_back(shown(user, "", {user, int(Role::None)}));
       return users;
     }},
    {"/api/tank/rankbydameattackbossguild",
     [](Database& db, const ServerQuestion&) {
       std::vector<GuildData> all = allGuilds(db);
       // Stable, so guilds with equal damage stay in the order of their ids and don't change
       // places between two questions.
       std::ranges::stable_sort(all, std::greater<>(), &GuildData::dameAttackBoss);
       return sentAll(db, all);
     }},
    {"/api/tank/listshortguilddata",
     [](Database& db, const ServerQuestion&) {
       std::vector<GuildData> all;
       for (const GuildData& guild : allGuilds(db)) {
         // Id and name are enough for a search, and no seats have to be read for them.
         all.emplace_back().id = guild.id;
         all.back().name = guild.name;
       }
       return all;
     }},
    {"/api/tank/listguild", [](Database& db, const ServerQuestion& asked) {
       const std::string& key = asked.query.at("guildKey");
       std::vector<GuildData> all = allGuilds(db);
       if (!key.empty()) std::erase_if(all, [&](const GuildData& guild) { return !guild.called(key); });
       return sentAll(db, all);
     }}};
