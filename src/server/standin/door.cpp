#include "server/standin/door.h"

#include <microhttpd.h>
#include <netinet/in.h>
#include <openssl/sha.h>
#include <sys/socket.h>

#include <list>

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

static std::string header(MHD_Connection* from, const char* name) {
  const char* value = MHD_lookup_connection_value(from, MHD_HEADER_KIND, name);
  return value ? value : "";
}
static std::map<std::string, std::string> queryOf(MHD_Connection* from) {
  std::map<std::string, std::string> query;
  auto add = [](void* to, MHD_ValueKind, const char* key, size_t keySize, const char* value, size_t size) noexcept {
    (*static_cast<decltype(query)*>(to))[{key, keySize}] = value ? std::string(value, size) : "";
    return MHD_YES;
  };
  MHD_get_connection_values_n(from, MHD_GET_ARGUMENT_KIND, add, &query);
  return query;
}
static HttpAnswer refusal(int status, const std::string& why = "") {
  HttpAnswer answer;
  answer.status = status;
  answer.body = why;
  return answer;
}
static HttpAnswer answerTo(Database& keys, const ServerQuestion& asked, const std::string& authorization) {
  constexpr std::string_view kBearer = "Bearer ";
  clocks().utc = std::chrono::duration_cast<std::chrono::milliseconds>(std::chrono::system_clock::now().time_since_epoch()).count();
  clocks().real = std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();  // there are no frames
  std::string key = authorization.starts_with(kBearer) ? authorization.substr(kBearer.size()) : "";
  for (const std::string& id : whoAsks(asked))
    if (!mayAsk(keys, id, key, asked)) return refusal(403, kNotThisPlayer);
  return StandIn::answer(asked);
}
static MHD_Result send(MHD_Connection* to, const HttpAnswer& answer) {
  MHD_Response* response =
      MHD_create_response_from_buffer(answer.body.size(), const_cast<char*>(answer.body.data()), MHD_RESPMEM_MUST_COPY);
  if (!response) return MHD_NO;
  MHD_add_response_header(response, "Content-Type", "text/plain; charset=utf-8");
  MHD_add_response_header(response, "Connection", "close");
  for (auto& [name, value] : answer.headers) MHD_add_response_header(response, name.c_str(), value.c_str());
  MHD_Result sent = MHD_queue_response(to, unsigned(answer.status), response);
  MHD_destroy_response(response);
  return sent;
}

// What the library calls. It is written in C, which no exception may pass.
// This comes once the headers are there, then with each part of the body, and at its end.
static MHD_Result onQuestion(void* keys, MHD_Connection* from, const char* path, const char*, const char*, const char* part, size_t* size,
                             void** begun) noexcept {
  constexpr size_t kLongest = 1 << 20;
  try {
    if (!*begun) {
      *begun = new std::string;
      if (!header(from, "Content-Encoding").empty()) return send(from, refusal(415));  // nobody here unpacks it
      return MHD_YES;
    }
    std::string& body = *static_cast<std::string*>(*begun);
    if (*size) {
      if (body.size() + *size > kLongest) return MHD_NO;
      body.append(part, std::exchange(*size, 0));
      return MHD_YES;
    }
    ServerQuestion asked{path, queryOf(from), std::move(body), header(from, kProofHeader)};
    return send(from, answerTo(*static_cast<Database*>(keys), asked, header(from, "Authorization")));
  } catch (...) {
    logException("a question to the server");
    return send(from, refusal(500));
  }
}
static void onAnswered(void*, MHD_Connection*, void** begun, MHD_RequestTerminationCode) noexcept {
  delete static_cast<std::string*>(*begun);
}
// Whoever falls silent is sent away by the library. Those who go on a byte at a time go once others need the room.
static void onVisit(void* all, MHD_Connection* from, void**, MHD_ConnectionNotificationCode what) noexcept {
  constexpr size_t kMost = 256;
  auto& lines = *static_cast<std::list<int>*>(all);  // the oldest first
  int line = MHD_get_connection_info(from, MHD_CONNECTION_INFO_CONNECTION_FD)->connect_fd;
  if (what == MHD_CONNECTION_NOTIFY_CLOSED) return void(lines.remove(line));
  lines.push_back(line);
  if (lines.size() <= kMost) return;
  shutdown(lines.front(), SHUT_RDWR);
  lines.pop_front();
}

int standinDoor::serve(int wanted) {
  files::makeFolder(files::folder());
  std::string file = files::folder() + "/server-keys.db";
  std::optional<Database> keys;
  try {
    keys.emplace(file, "CREATE TABLE player (id TEXT PRIMARY KEY, key TEXT)");
  } catch (const std::runtime_error& error) {  // with a new one, anybody could come first and speak for another
    std::fprintf(stderr, "%s, which tells who may speak for whom, can't be read (%s).\n", file.c_str(), error.what());
    return 1;
  }
  standIn::isShared = true;
  constexpr unsigned kPatience = 5, kMostLines = 512;  // seconds; lines that end have yet to be closed
  std::list<int> lines;
  sockaddr_in here{AF_INET, htons(uint16_t(wanted)), {htonl(INADDR_LOOPBACK)}, {}};
  MHD_Daemon* door =
      MHD_start_daemon(MHD_USE_EPOLL, 0, nullptr, nullptr, onQuestion, &*keys, MHD_OPTION_SOCK_ADDR, &here, MHD_OPTION_CONNECTION_TIMEOUT,
                       kPatience, MHD_OPTION_CONNECTION_LIMIT, kMostLines, MHD_OPTION_NOTIFY_CONNECTION, onVisit, &lines,
                       MHD_OPTION_NOTIFY_COMPLETED, onAnswered, nullptr, MHD_OPTION_END);
  if (!door) {
    std::fprintf(stderr, "Port %d is taken, or closed to this user.\n", wanted);
    return 1;
  }
  std::printf("http://127.0.0.1:%d\n", int(MHD_get_daemon_info(door, MHD_DAEMON_INFO_BIND_PORT)->port));
  std::fflush(stdout);
  while (MHD_run_wait(door, -1) == MHD_YES) {  // on this thread: the answers are those of a game, which has one
  }
  std::fputs("The server can't hear anybody any more.\n", stderr);
  return 1;
}
