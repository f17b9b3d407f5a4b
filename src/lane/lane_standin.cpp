// The server's answers about the lane battle: whom to attack, who stands where, and who attacked this player.
#include "account/stored_users.h"
#include "base/app_version.h"
#include "base/cache_file.h"
#include "data/data_manager.h"
#include "data/formulas.h"
#include "data/records.h"
#include "engine/app/robot.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/outside/device.h"
#include "lane/commander.h"
#include "lane/day_attacks.h"
#include "lane/deck.h"
#include "server/standin/rivals.h"
#include "server/standin/standin.h"
#include "server/standin/stored.h"

static constexpr int kPlayers = 100, kKnown = 500;  // ranked, and others that one meets elsewhere

// Everybody begins a season near 1000, and most of what he gains comes early. The best stay where somebody good comes after two to three
// weeks.
static float ratingOf(float skill, int64_t now) {
  float days = float(now - laneSeasonBegan(now)) / float(kDay);
  return 1000 + (1360 * skill - 300) * (1 - std::exp(-days));
}
// A hundred commanders are always there. Who stands higher has better tanks, and each has ideas of his own about a deck.
static DataUserInfor madeUp(int number, int64_t now) {
  Random chance(std::hash<std::string>()("commander " + std::to_string(number)));
  float skill = number < kPlayers ? float(kPlayers - number) / kPlayers : chance.range(0.0f, 0.8f);
  DataUserInfor user;
  user.userId = "commander-" + std::to_string(number);
  user.name = chance.pick(Name::namesUser());
  user.country = chance.pick(Name::countries());
  user.avaId = chance.range(0, int(AvatarData::avatars().size()));
  user.frameId = chance.range(0, int(AvatarData::frames().size()));
  constexpr int kFirst = 12;  // that lane battles need
  int further = Rivals::today(Ranked::level).score(skill);
  user.level = std::min(kFirst + further, int(ConfigStats::MaxLevel));
  int64_t played = now / kHour + number * 7;  // they win and lose, hour by hour
  user.eloCommander = int(ratingOf(skill, now)) + int(played * 37 % 11 - 5) * 6;
  std::vector<DataTankInfor> tanks;
  int cards = chance.range(3, 6), best = std::clamp(int(5 + skill * skill * 17), 5, int(PlayerTank::all().size()));
  std::vector<int> order;
  for (int i = 0; i < best; ++i) order.push_back(i);
  chance.shuffle(order);
  for (int i = 0; i < std::min(best, cards + 2); ++i) {
    const Tank& tank = PlayerTank::all()[size_t(order[size_t(i)])];
    int level = std::clamp(5 + further * 3 / 8 + chance.range(-3, 4), 1, formulas::GetMaxLevelUpgrade(tank.rality));
    tanks.push_back({tank.rewardType, level, std::clamp(1 + level / 20, 1, int(tank.evolveResource.size())), i < cards});
  }
  user.userTanks = MasterHelper::JsonSerializeObject(tanks);
  user.userDrones = "[]";
  user.verApp = std::to_string(kAppVersion);
  return user;
}

static Database& matches() {
  Database& db = storedPlayers(
      "lane-server.db", "CREATE TABLE shield (id TEXT PRIMARY KEY, until INT); CREATE TABLE attack (target TEXT, time INT, record TEXT)");
  db.run("CREATE INDEX IF NOT EXISTS attack_on ON attack (target, time)");
  return db;
}
// Each match that comes replaces a few old ones that no battle log shows any more: not all, for the clock may be wrong at the moment.
static void keep(Database& db, const std::string& target, int64_t time, const RecordDataMatchCM& match) {
  db.run("DELETE FROM attack WHERE rowid IN (SELECT rowid FROM attack ORDER BY rowid LIMIT 5) AND ABS(time - ?) > ?", clocks().utc, kWeek);
  db.run("INSERT INTO attack VALUES (?, ?, ?)", target, time, MasterHelper::JsonSerializeObject(match));
}
// Up to 20, the latest first.
static std::vector<RecordDataMatchCM> matchesOn(Database& db, const std::string& target) {
  std::vector<RecordDataMatchCM> all;
  db.rows(
      "SELECT record FROM attack WHERE target = ? AND time > ? ORDER BY time DESC LIMIT 20",
      [&](Database::Row row) {
        if (auto match = MasterHelper::JsonDeserialize<RecordDataMatchCM>(row.text(0))) all.push_back(*match);
      },
      target, clocks().utc - kWeek);
  return all;
}
[[maybe_unused]] static const bool moves = (onPlayerMoved.listenForever([](auto& from, auto& to) {
  Database& db = matches();
  db.run("UPDATE OR IGNORE shield SET id = ? WHERE id = ?", to, from);
  db.run("UPDATE attack SET target = ? WHERE target = ?", to, from);
}),
                                            true);
static int64_t shieldOf(Database& db, const std::string& id) {
  int64_t until = 0;
  db.rows(
      "SELECT until FROM shield WHERE id = ?", [&](Database::Row row) { until = row.number(0); }, id);
  return until;
}
static DataUserInfor opponent(Database& db, int number) {
  DataUserInfor user = madeUp(number, clocks().utc);
  user.timeShieldEnd = shieldOf(db, user.userId);
  return user;
}

static const EnterUsers commanders([](const std::string& id) -> std::optional<DataUserInfor> {
  constexpr std::string_view kBegin = "commander-";
  if (!id.starts_with(kBegin)) return std::nullopt;
  int number = std::clamp(std::atoi(id.c_str() + kBegin.size()), 0, kKnown - 1);
  return number < kPlayers ? opponent(matches(), number) : madeUp(number, clocks().utc);
});
// Who takes revenge meets the tanks by which he was attacked, and a shield if somebody else has just won there.
[[maybe_unused]] static const bool revenges = (onUserAsked.listenForever([](const std::string& by, DataUserInfor& user) {
  user.timeShieldEnd = shieldOf(matches(), user.userId);
  if (!user.userId.starts_with("commander-")) return;
  for (RecordDataMatchCM& match : matchesOn(matches(), by))
    if (match.check() && match.Users[0].userId == user.userId) return void(user.userTanks = match.Users[0].userTanks);
}),
                                               true);

struct Opponents {  // that suit a player
  double strength = 0.5;
  int evolution = 1;  // of his cards on average
  size_t cards = 1;
};
static Opponents opponentsFor(const std::string& id) {
  auto user = storedUser(id);
  if (user && !user->check()) user.reset();
  std::vector<DataTankInfor> deck = user ? deckOf(user->tanks) : std::vector<DataTankInfor>();
  if (deck.empty()) return {};
  fightAsOne(deck);
  int evolutions = 0, cards = int(deck.size());
  float mana = 0;  // that they can use in a second: a single card leaves some of it
  for (const DataTankInfor& tank : deck) {
    const TankStatsCommander& stats = PlayerTank::ofRecord(tank.tankType).statsCM;
    evolutions += tank.evolveLevel;
    mana += float(stats.manaSpawn) / stats.timeSpawnTank;
  }
  return {strengthOf(deck) * std::min(1.0f, mana), (evolutions + cards / 2) / cards, std::max<size_t>(2, deck.size())};
}
// A deck as strong as the player's own, a better one the higher he climbs, and hardly more cards than he has. Some are a little stronger
// than others: every tenth level is a leap, and just before one nobody would keep up with him.
static void fit(DataUserInfor& user, const Opponents& wanted, bool easy) {
  constexpr double kEven = 1650, kTwice = 1400;  // the rating of somebody as strong as the player; so much more doubles it
  constexpr double kEasy = 0.7;
  constexpr float kVaries = 0.3f;
  double strength = wanted.strength * (easy ? kEasy : std::max(kEasy, 1 + (user.eloCommander - kEven) / kTwice));
  if (!easy) strength *= std::exp(Random(std::hash<std::string>()(user.userId)).range(-kVaries, kVaries));
  user.Init();
  user.tanks->resize(std::min(user.tanks->size(), wanted.cards));
  for (DataTankInfor& tank : *user.tanks) {
    int evolutions = int(PlayerTank::ofRecord(tank.tankType).evolveResource.size());
    tank.evolveLevel = std::clamp(wanted.evolution, 1, std::max(1, evolutions));
    tank.levelTank = levelFor(strength, tank);
  }
  user.userTanks = MasterHelper::JsonSerializeObject(*user.tanks);
}

static int64_t apart(const DataUserInfor& user, int64_t rating) { return std::abs(user.eloCommander - rating); }

// Who has fought is attacked too: each day at least once, by somebody near his rating. A game in a window goes on meanwhile, and a server
// looks at the match when it is asked again.
static void attackToday(Database& db, const std::string& id) {
  constexpr int kFirstRating = 1000, kRivals = 7;
  static DayAttack attack;
  static std::function<bool()> underWay;
  if (underWay && attack.isFought()) std::exchange(underWay, {})();
  auto player = storedUser(id);
  int64_t now = clocks().utc, day = now / kDay;
  bool was = !player || player->eloCommander == kFirstRating;
  db.rows(
      "SELECT 1 FROM attack WHERE target = ? AND time >= ?", [&](Database::Row) { was = true; }, id, day * kDay);
  if (was) return;
  std::vector<DataUserInfor> all;
  for (int number = 0; number < kPlayers; ++number) all.push_back(madeUp(number, now));
  std::ranges::stable_sort(all, {}, [&](const DataUserInfor& user) { return apart(user, player->eloCommander); });
  DataUserInfor& attacker = all[size_t(day % kRivals)];
  fit(attacker, opponentsFor(id), false);
  if (!attack.begin(attacker, *player)) return;
  auto took = [id, time = std::max(day * kDay, now - kHour)] {
    auto match = attack.take(time);
    if (match) keep(matches(), id, time, *match);
    return match.has_value();
  };
  if (standIn::isShared) return void(underWay = took);
  if (!device::switches.desktop) return void(took());
  static std::function<void()> look;
  look = [took] {
    constexpr double kEach = 0.2;
    if (!attack.isFought()) return runOnMain(look, kEach);
    if (took()) DayAttack::onFought();
  };
  look();
}

// How a season ended whose last moment this was; one that goes on is told as it is, with the time by which it stands so.
static DataUserModeCommander rankingAt(int64_t time) {
  int64_t end = std::clamp<int64_t>(time, 0, clocks().utc);
  DataUserModeCommander all{bestCommandersOf(laneSeasonBegan(end)), end};
  for (int number = 0; number < kPlayers; ++number) all.data.push_back(madeUp(number, end));
  std::ranges::stable_sort(all.data, std::greater<>(), &DataUserInfor::eloCommander);
  return all;
}

static const ServerAnswer answers[] = {
    {"/api/tank/getuserattackCM",
     [](const ServerQuestion& asked) {
       constexpr int kNear = 200;
       constexpr size_t kLeast = 12, kMost = 15;  // the first: whoever loses all day still finds somebody
       int elo = std::stoi(asked.query.at("eloCommander"));
       bool easy = asked.query.at("isFirstAttack") == "1";
       Database& db = matches();
       std::vector<DataUserInfor> near;
       for (int number = 0; number < kPlayers; ++number) {
         DataUserInfor user = opponent(db, number);
         if (user.timeShieldEnd < clocks().utc) near.push_back(user);
       }
       for (DataUserInfor& user : easy ? std::vector<DataUserInfor>() : latestCommanders()) {
         user.timeShieldEnd = shieldOf(db, user.userId);
         if (user.userId != asked.query.at("userid") && user.timeShieldEnd < clocks().utc) near.push_back(user);
       }
       std::ranges::stable_sort(near, {}, [&](const DataUserInfor& user) { return apart(user, elo); });
       while (near.size() > kLeast && (near.size() > kMost || apart(near.back(), elo) > kNear)) near.pop_back();
       Opponents wanted = opponentsFor(asked.query.at("userid"));
       for (DataUserInfor& user : near)
         if (user.userId.starts_with("commander-")) fit(user, wanted, easy);
       if (easy) near.resize(1);
       return DataUserModeCommander{near};
     }},
    {"/api/tank/getrankcommander",
     [](const ServerQuestion& asked) {
       if (auto time = asked.query.find("time"); time != asked.query.end()) return rankingAt(std::stoll(time->second));
       DataUserModeCommander all{bestCommanders()};
       Opponents wanted = opponentsFor(asked.query.at("userid"));
       for (int number = 0; number < kPlayers; ++number) fit(all.data.emplace_back(madeUp(number, clocks().utc)), wanted, false);
       std::ranges::stable_sort(all.data, std::greater<>(), &DataUserInfor::eloCommander);
       return all;
     }},
    {"/api/tank/recordCM",
     [](const ServerQuestion& asked) {
       constexpr int64_t kShield = 7'200'000;
       constexpr size_t kLongest = 16'384;
       RecordDataMatchCM match{.data = {asked.body.begin(), asked.body.end()}};
       const std::string &target = asked.query.at("userid"), &sender = asked.query.at("sender");
       if (asked.body.size() > kLongest || !match.check() || match.Users[0].userId != sender || match.Users[1].userId != target)
         return std::string("0");
       Database& db = matches();
       if (match.idxUserWin == 0) db.run("INSERT OR REPLACE INTO shield VALUES (?, ?)", target, clocks().utc + kShield);
       keep(db, target, clocks().utc, match);
       return std::string("1");
     }},
    {"/api/tank/battlelogCM", [](const ServerQuestion& asked) {
       FileCacheRecordDataMatchCM log;
       Database& db = matches();
       attackToday(db, asked.query.at("userid"));
       log.record = matchesOn(db, asked.query.at("userid"));
       std::ranges::reverse(log.record);
       return log;
     }}};

// "attacked 5" of the robot: so many matches of the player against others, and of others against him, without one being played.
[[maybe_unused]] static const bool attackedWord = [] {
  Robot::teach("attacked", [](const Robot::Words& words) {
    constexpr uint32_t kMinute = 3000;  // steps
    Database& db = matches();
    for (int i = 0, count = std::stoi(words.at(1)); i < count; ++i) {
      DataUserInfor me = DataUserInfor::ofPlayer(), victim = opponent(db, kPlayers / 2 + i), attacker = opponent(db, kPlayers / 2 - 1 - i);
      for (DataUserInfor* user : {&victim, &attacker}) user->Init();
      int64_t time = clocks().utc - 3'725'000 * int64_t(i + 1);
      DataMG_ModeCommander::Instance()->EndRecord(
          {.data = {}, .timeStartGame = time + 1, .endFrame = kMinute, .idxUserWin = i % 2, .Users = {me, victim}});
      RecordDataMatchCM attack{.data = {}, .timeStartGame = time, .endFrame = kMinute, .idxUserWin = i % 2, .Users = {attacker, me}};
      attack.SaveByte();
      keep(db, GameRes::PlayerId(), time, attack);
    }
  });
  return true;
}();
