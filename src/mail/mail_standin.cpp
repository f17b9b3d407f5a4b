// The server's mail: a welcome for each new player, and another letter every third day. Tables/letters holds them.
#include "engine/core/json.h"
#include "engine/core/time.h"
#include "mail/mail.h"
#include "server/standin/standin.h"
#include "server/standin/stored.h"

// The texts are by language code; "default" also fills the plain title and text of the mail.
struct ServerLetter {  // a row of the table
  Gifts gifts;
  std::map<std::string, MailWords> texts;
};
RECORD(ServerLetter, gifts, texts)

static Database& known() { return storedPlayers("mail-server.db", "CREATE TABLE player (id TEXT PRIMARY KEY, joined INT)"); }
[[maybe_unused]] static const bool moves =
    (onPlayerMoved.listenForever([](auto& from, auto& to) {  // the former one may play on, and isn't welcomed once more
      // If the new id is already known, its own time stays.
      known().run("INSERT OR IGNORE INTO player SELECT ?, joined FROM player WHERE id = ?", to, from);
    }),
     true);

// When the server first heard of a player, in seconds.
static int64_t joined(const std::string& userId, int64_t now) {
  if (userId.empty() || userId.size() > 64) throw std::runtime_error("no player's id");
  Database& players = known();
  // A new player gets now. A stored time is changed only if it lies after now, as when the clock
  // was set back, so the age reckoned from it can't be negative.
  players.run("INSERT INTO player VALUES (?1, ?2) ON CONFLICT (id) DO UPDATE SET joined = ?2 WHERE joined > ?2", userId, now);
  players.rows(
      "SELECT joined FROM player WHERE id = ?", [&](Database::Row row) { now = row.number(0); }, userId);
  return now;
}

// The first row is the welcome, sent once; the others take turns. With four rows, numbers 1, 2, 3,
// 4 give rows 1, 2, 3, 1. An empty table throws.
static const ServerLetter& inTurn(const std::vector<ServerLetter>& all, int64_t number) {
  return number == 0 || all.size() < 2 ? all.at(0) : all[1 + size_t(number - 1) % (all.size() - 1)];
}
static MailData lettersTo(const std::string& userId, const std::vector<ServerLetter>& letters) {
  constexpr int64_t kSecondsADay = kDay / 1000, kEach = 3 * kSecondsADay, kKept = 7 * kSecondsADay;
  int64_t now = clocks().utc / 1000, first = joined(userId, now);
  MailData data{1, {}};
  // Goes back from the newest. Ten days after joining it starts at 3, sent on day 9, then takes 2
  // from day 6, and stops at 1, whose age is exactly seven days.
  for (int64_t i = (now - first) / kEach; i >= 0 && now - (first + i * kEach) < kKept; --i) {
    const ServerLetter& letter = inTurn(letters, i);
    MailInfo mail;
    mail.mailCreateDate = first + i * kEach;
    // Made from the date alone, so the same letter has the same id at each request and the
    // player's side can recognise it.
    mail.id = int(mail.mailCreateDate / 60);
    mail.languages = letter.texts;
    mail.mailTile = mail.languages["default"].title;
    mail.mailDesc = mail.languages["default"].text;
    mail.mailGift = MasterHelper::JsonSerializeObject(letter.gifts);
    // Put in front, as the loop runs backwards: the oldest ends up first.
    data.allMails.insert(data.allMails.begin(), mail);
  }
  return data;
}
static const ServerAnswer mails{"/api/allmails", [](const ServerQuestion& asked) {
                                  return lettersTo(asked.query.at("userid"), readTable<std::vector<ServerLetter>>("Tables/letters", kAnew));
                                }};
