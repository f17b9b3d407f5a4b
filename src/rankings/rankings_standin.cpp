// The server's rankings: whoever told his scores, and the made-up players of the raids.
#include "engine/core/random.h"
#include "island/raid_store.h"
#include "rankings/rankings.h"
#include "server/standin/standin.h"
#include "server/standin/stored.h"

// Who has built more has also fought more; but each is better at one thing than at another.
static Infor scoresOf(const DataUser& user) {
  Random talent(std::hash<std::string>()(user.userId));
  auto score = [&](float eachStar) { return int(float(user.sumStar) * eachStar * talent.range(0.7f, 1.3f)); };
  int power = 150 + score(0.8f * float(user.sumStar));  // tanks grow ever faster
  return {user.userId, user.name, user.country, power, 1 + score(0.2f), 3 + score(0.08f), score(400)};
}
static Database& scores() {
  return storedPlayers("rankings-server.db",
                       "CREATE TABLE player (id TEXT PRIMARY KEY, name TEXT, country TEXT, power INT, level INT, survival INT, boss INT)");
}
static PlayerDataRank best(int Infor::*score, const std::string& column) {
  constexpr size_t kShown = 100;
  PlayerDataRank ranking;
  ranking.status = 1;
  Database& players = scores();
  players.rows(("SELECT * FROM player ORDER BY " + column + " DESC LIMIT 100").c_str(), [&](Database::Row row) {
    auto number = [&](int at) { return int(row.number(at)); };
    ranking.data.push_back({row.text(0), row.text(1), row.text(2), number(3), number(4), number(5), number(6)});
  });
  for (const DataUser& user : RaidStore::ofServer().madeUp()) ranking.data.push_back(scoresOf(user));
  std::stable_sort(ranking.data.begin(), ranking.data.end(), [&](const Infor& a, const Infor& b) { return a.*score > b.*score; });
  ranking.data.resize(std::min(ranking.data.size(), kShown));
  return ranking;
}

[[maybe_unused]] static const bool moves =
    (onPlayerMoved.listenForever([](auto& from, auto& to) { scores().run("UPDATE OR REPLACE player SET id = ? WHERE id = ?", to, from); }),
     true);

static const ServerAnswer answers[] = {
    {"/api/tank/rankbylevel", [](const ServerQuestion&) { return best(&Infor::level, "level"); }},
    {"/api/tank/rankbypower", [](const ServerQuestion&) { return best(&Infor::power, "power"); }},
    {"/api/tank/rankbyhighscore/ranksurvival", [](const ServerQuestion&) { return best(&Infor::highscore_survival, "survival"); }},
    {"/api/rankbyhighscoreboss", [](const ServerQuestion&) { return best(&Infor::highscoreBoss, "boss"); }},
    {"/api/tank/savedata", [](const ServerQuestion& asked) {
       auto number = [&](const char* key) { return std::stoi(asked.query.at(key)); };
       Infor player{asked.query.at("userid"), asked.query.at("name"),       asked.query.at("country"), number("power"),
                    number("level"),          number("highscore_survival"), number("highscore_boss")};
       if (!player.check()) throw std::runtime_error("scores that make no sense");
       Database& players = scores();
       players.run("INSERT OR REPLACE INTO player VALUES (?, ?, ?, ?, ?, ?, ?)", player.userId, player.name, player.country, player.power,
                   player.level, player.highscore_survival, player.highscoreBoss);
       return R"({"status": 1})";
     }}};
