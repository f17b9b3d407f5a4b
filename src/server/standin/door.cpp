#include "server/standin/door.h"

#include <httplib.h>
#include <openssl/sha.h>

#include "base/cache_file.h"
#include "engine/core/time.h"
#include "engine/state/database.h"
#include "engine/state/files.h"
#include "server/standin/standin.h"

static std::string hashed(const std::string& key) {
  unsigned char hash[SHA256_DIGEST_LENGTH];
  SHA256(reinterpret_cast<const unsigned char*>(key.data()), key.size(), hash);
  std::string text;
  for (unsigned char byte : hash) (text += "0123456789abcdef"[byte >> 4]) += "0123456789abcdef"[byte & 15];
  return text;
}
// As games name their players. Those whom the stand-in makes up have plainer ids, and nobody may speak for them.
static bool isFromGame(const std::string& userId) {
  return userId.size() == 36 && userId.find_first_not_of("0123456789abcdef-") == userId.npos;
}
// Players' ids are known to others. The first key that comes with one may speak for it, and later the last one that came with a proof.
static bool mayAsk(Database& keys, const std::string& userId, const std::string& key, const ServerQuestion& asked) {
  if (userId.empty()) return true;
  if (key.size() < 32 || !isFromGame(userId)) return false;
  keys.run("INSERT OR IGNORE INTO player VALUES (?, ?)", userId, hashed(key));
  std::string known;
  keys.rows(
      "SELECT key FROM player WHERE id = ?", [&](Database::Row row) { known = row.text(0); }, userId);
  if (known == hashed(key)) return true;
  if (!standIn::provesPlayer || !standIn::provesPlayer(asked, userId)) return false;
  keys.run("UPDATE player SET key = ? WHERE id = ?", hashed(key), userId);
  return true;
}
namespace {
struct Sender {
  std::string userId;
};
RECORD(Sender, userId)
}  // namespace
// All for whom it speaks: one may stand in the address, and another in the record. That is read as its answer will read it.
static std::vector<std::string> whoAsks(const ServerQuestion& asked) {
  if (asked.path == "/api/tank/getuserinfo") return {};  // about anybody, by anybody
  if (asked.path == "/api/tank/recordCM") {              // to whom it was played against
    auto sender = asked.query.find("sender");
    return {sender == asked.query.end() ? "?" : sender->second};
  }
  std::vector<std::string> ids;
  for (const char* name : {"userId", "userid"})
    if (auto found = asked.query.find(name); found != asked.query.end()) ids.push_back(found->second);
  if (auto sender = MasterHelper::JsonDeserialize<Sender>(asked.body)) ids.push_back(sender->userId);
  return ids;
}

int standinDoor::serve(int wanted) {
  files::makeFolder(files::folder());
  Database keys(files::folder() + "/server-keys.db", "CREATE TABLE player (id TEXT PRIMARY KEY, key TEXT)");
  std::mutex one;  // the answers are those of a game, which has one thread
  httplib::Server server;
  server.set_payload_max_length(1 << 20);
  server.set_keep_alive_max_count(1);  // or a few games that are idle keep all others waiting
  auto answer = [&](const httplib::Request& request, httplib::Response& response) {
    constexpr std::string_view kBearer = "Bearer ";
    std::lock_guard lock(one);
    clocks().utc = std::chrono::duration_cast<std::chrono::milliseconds>(std::chrono::system_clock::now().time_since_epoch()).count();
    ServerQuestion asked{request.path, {}, request.body, request.get_header_value(kProofHeader)};
    for (auto& [key, value] : request.params) asked.query[key] = value;
    std::string key = request.get_header_value("Authorization");
    key = key.starts_with(kBearer) ? key.substr(kBearer.size()) : "";
    std::vector<std::string> ids = whoAsks(asked);
    if (!std::all_of(ids.begin(), ids.end(), [&](const std::string& id) { return mayAsk(keys, id, key, asked); })) {
      response.status = 403;
      response.set_content(kNotThisPlayer, "text/plain");
      return;
    }
    HttpAnswer made = StandIn::answer(asked);
    response.status = made.status;
    for (auto& [name, value] : made.headers) response.set_header(name, value);
    response.set_content(made.body, "text/plain; charset=utf-8");
  };
  server.Get(".*", answer);
  server.Post(".*", answer);
  int listens = wanted ? server.bind_to_port("127.0.0.1", wanted) ? wanted : 0 : server.bind_to_any_port("127.0.0.1");
  if (listens > 0) std::printf("http://127.0.0.1:%d\n", listens), std::fflush(stdout);
  bool served = listens > 0 && server.listen_after_bind();
  return served ? 0 : 1;
}
