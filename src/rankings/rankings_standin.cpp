// The server's rankings: whoever told his scores, and the made-up players of the raids.
#include "data/config_stats.h"
#include "island/raid_store.h"
#include "rankings/rankings.h"
#include "server/standin/rivals.h"
#include "server/standin/standin.h"
#include "server/standin/stored.h"

// Made anew at each call: ids, names and countries come from the raids, then climb fills one score
// after another, giving player i the score for talent i. Only the level has an upper bound.
static std::vector<Infor> madeUp() {
  std::vector<Infor> all;
  for (const DataUser& user : RaidStore::ofServer().madeUp()) all.push_back({user.userId, user.name, user.country});
  auto climb = [&all](Ranked by, int Infor::*score, int most = INT32_MAX) {
    Rivals rivals = Rivals::today(by);
    std::vector<double> talents = talentsFor(by, int(all.size()));
    for (size_t i = 0; i < all.size(); ++i) all[i].*score = std::min(rivals.score(talents[i]), most);
  };
  climb(Ranked::level, &Infor::level, ConfigStats::MaxLevel);
  climb(Ranked::power, &Infor::power);
  climb(Ranked::survival, &Infor::highscore_survival);
  climb(Ranked::bosses, &Infor::highscoreBoss);
  return all;
}
// The order of the columns matters: best() reads them by number, 0 to 6, and savedata inserts
// without naming them. It is also the order of the fields of Infor.
static Database& scores() {
  return storedPlayers("rankings-server.db",
                       "CREATE TABLE player (id TEXT PRIMARY KEY, name TEXT, country TEXT, power INT, level INT, survival INT, boss INT)");
}
// score and column must mean the same value, as the rows are picked by one and sorted by the
// other. A column can't be a bound parameter, so its name is joined into the SQL; it has to be a
// literal from the table of answers.
static PlayerDataRank best(int Infor::*score, const std::string& column) {
  constexpr size_t kShown = 100;
  PlayerDataRank ranking;
  ranking.status = 1;
  Database& players = scores();
  // A hundred stored players are enough, since none below them could be among the first hundred of
  // the merged list. Whoever raises kShown must raise this limit too.
  players.rows(("SELECT * FROM player ORDER BY " + column + " DESC LIMIT 100").c_str(), [&](Database::Row row) {
    auto number = [&](int at) { return int(row.number(at)); };
    ranking.data.push_back({row.text(0), row.text(1), row.text(2), number(3), number(4), number(5), number(6)});
  });
  for (Infor& player : madeUp()) ranking.data.push_back(std::move(player));
  // Stable, so that at equal scores a stored player stays ahead of a made-up one, having been put
  // in first.
  std::stable_sort(ranking.data.begin(), ranking.data.end(), [&](const Infor& a, const Infor& b) { return a.*score > b.*score; });
  // The min keeps a short list short: 30 players stay 30 and aren't filled up with empty ones.
  ranking.data.resize(std::min(ranking.data.size(), kShown));
  return ranking;
}

[[maybe_unused]] static const bool moves =
    (onPlayerMoved.listenForever([](auto& from, auto& to) {
      // If the new id already has a row, the update is ignored and that row stays; the delete then
      // removes the old one. If the update went through, the delete finds nothing.
      scores().run("UPDATE OR IGNORE player SET id = ? WHERE id = ?", to, from);
      scores().run("DELETE FROM player WHERE id = ?", from);
    }),
     true);

static const ServerAnswer answers[] = {
    {"/api/tank/rankbylevel", [](const ServerQuestion&) { return best(&Infor::level, "level"); }},
    {"/api/tank/rankbypower", [](const ServerQuestion&) { return best(&Infor::power, "power"); }},
    {"/api/tank/rankbyhighscore/ranksurvival", [](const ServerQuestion&) { return best(&Infor::highscore_survival, "survival"); }},
    {"/api/rankbyhighscoreboss", [](const ServerQuestion&) { return best(&Infor::highscoreBoss, "boss"); }},
    {"/api/tank/savedata", [](const ServerQuestion& asked) {
       // Throws when a key is missing or its text is no number, so nothing is stored from such a
       // question.
       auto number = [&](const char* key) { return std::stoi(asked.query.at(key)); };
       Infor player{asked.query.at("userid"), asked.query.at("name"),       asked.query.at("country"), number("power"),
                    number("level"),          number("highscore_survival"), number("highscore_boss")};
       // check() also changes the player: what is stored and passed on below are the mended
       // scores.
       if (!player.check()) throw std::runtime_error("scores that make no sense");
       Database& players = scores();
       // Replaces the whole row of this id, even if the new scores are lower.
       players.run("INSERT OR REPLACE INTO player VALUES (?, ?, ?, ?, ?, ?, ?)", player.userId, player.name, player.country, player.power,
                   player.level, player.highscore_survival, player.highscoreBoss);
       Rivals::meet(Ranked::level, player.level);
       Rivals::meet(Ranked::power, player.power);
       Rivals::meet(Ranked::survival, player.highscore_survival);
       Rivals::meet(Ranked::bosses, player.highscoreBoss);
       return R"({"status": 1})";
     }}};
