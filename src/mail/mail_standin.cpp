// The server's mail: a welcome for each new player, and another letter every third day.
#include "engine/core/time.h"
#include "mail/mail.h"
#include "sdk/languages.h"
#include "server/standin/standin.h"
#include "server/standin/stored.h"

namespace {
struct Letter {
  std::string text;  // a key: that of its title has "_title" behind it
  Gifts gifts;
};
}  // namespace
static const Letter& letter(int64_t number) {
  using R = RewardType;
  static const Letter welcome{"mail_welcome", {{R::GOLD, 500}, {R::GEM, 10}}};
  static const Letter later[] = {
      {"mail_workshop", {{R::GOLD, 400}}}, {"mail_advice", {}}, {"mail_harbour", {{R::GEM, 15}}}, {"mail_hunters", {}}};
  return number == 0 ? welcome : later[(number - 1) % std::size(later)];
}

static Database& known() { return storedPlayers("mail-server.db", "CREATE TABLE player (id TEXT PRIMARY KEY, joined INT)"); }
[[maybe_unused]] static const bool moves =
    (onPlayerMoved.listenForever([](auto& from, auto& to) {  // the former one may play on, and isn't welcomed once more
      known().run("INSERT OR IGNORE INTO player SELECT ?, joined FROM player WHERE id = ?", to, from);
    }),
     true);

// When the server first heard of a player, in seconds.
static int64_t joined(const std::string& userId, int64_t now) {
  if (userId.empty() || userId.size() > 64) throw std::runtime_error("no player's id");
  Database& players = known();
  players.run("INSERT INTO player VALUES (?1, ?2) ON CONFLICT (id) DO UPDATE SET joined = ?2 WHERE joined > ?2", userId, now);
  players.rows(
      "SELECT joined FROM player WHERE id = ?", [&](Database::Row row) { now = row.number(0); }, userId);
  return now;
}

static const ServerAnswer mails{"/api/allmails", [](const ServerQuestion& asked) {
                                  constexpr int64_t kDay = 86'400, kEach = 3 * kDay, kKept = 7 * kDay;
                                  int64_t now = clocks().utc / 1000, first = joined(asked.query.at("userid"), now);
                                  MailData data{1, {}};
                                  for (int64_t i = (now - first) / kEach; i >= 0 && now - (first + i * kEach) < kKept; --i) {
                                    MailInfo mail;
                                    mail.mailCreateDate = first + i * kEach;
                                    mail.id = int(mail.mailCreateDate / 60);
                                    for (auto& [code, texts] : MutilLanguage::all())
                                      mail.languages[code] = {texts.at(letter(i).text + "_title"), texts.at(letter(i).text)};
                                    mail.mailTile = mail.languages["default"].title;
                                    mail.mailDesc = mail.languages["default"].text;
                                    mail.mailGift = MasterHelper::JsonSerializeObject(letter(i).gifts);
                                    data.allMails.insert(data.allMails.begin(), mail);
                                  }
                                  return data;
                                }};
