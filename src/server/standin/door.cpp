#include "server/standin/door.h"

#include <httplib.h>
#include <malloc.h>
#include <openssl/sha.h>
#include <poll.h>

#include <condition_variable>
#include <thread>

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

namespace {
// A connection with an end: the library waits anew for each byte, and takes as many as come.
class Visit : public httplib::Stream {
 public:
  explicit Visit(int line) : line(line) {}

  ssize_t read(char* to, size_t size) override {
    if (next == came) {
      ssize_t more = is_readable() ? recv(line, bytes, sizeof bytes, 0) : -1;
      if (more <= 0) return more;
      if ((taken += size_t(more)) > kMost) return -1;
      next = 0;
      came = size_t(more);
    }
    size = std::min(size, came - next);
    std::memcpy(to, bytes + next, size);
    next += size;
    return ssize_t(size);
  }
  ssize_t write(const char* from, size_t size) override {
    if (!std::exchange(answers, true)) end = Clock::now() + kPatience;
    return is_writable() ? send(line, from, size, MSG_NOSIGNAL) : -1;
  }
  bool is_readable() const override { return waitFor(POLLIN); }
  bool is_writable() const override { return waitFor(POLLOUT); }
  void get_remote_ip_and_port(std::string&, int&) const override {}
  void get_local_ip_and_port(std::string&, int&) const override {}
  int socket() const override { return line; }

 private:
  using Clock = std::chrono::steady_clock;
  static constexpr std::chrono::seconds kPatience{5};
  static constexpr size_t kMost = 1 << 20;

  bool waitFor(short what) const {
    auto left = std::chrono::duration_cast<std::chrono::milliseconds>(end - Clock::now()).count();
    pollfd one{line, what, 0};
    return left > 0 && poll(&one, 1, int(left)) > 0;
  }

  int line;
  Clock::time_point end = Clock::now() + kPatience;
  bool answers = false;
  char bytes[4096];
  size_t next = 0, came = 0, taken = 0;
};

// Each has a thread, which mostly waits. It ends with the visit: the library's stay, with all the memory that a hostile request made them
// use.
class Visits : public httplib::TaskQueue {
 public:
  void enqueue(std::function<void()> visit) override {
    constexpr int kMost = 256;
    std::unique_lock lock(guard);
    left.wait(lock, [this] { return inside < kMost; });
    ++inside;
    std::thread([this, visit = std::move(visit)] {
      visit();
      std::lock_guard lock(guard);
      --inside;
      left.notify_all();
    }).detach();
  }
  void shutdown() override {
    std::unique_lock lock(guard);
    left.wait(lock, [this] { return inside == 0; });
  }

 private:
  std::mutex guard;
  std::condition_variable left;
  int inside = 0;
};

class Door : public httplib::Server {
 public:
  Door() {
    mallopt(M_ARENA_MAX, 2);  // or each thread would keep memory of its own
    new_task_queue = [] { return new Visits; };
    set_socket_options([](int socket) {  // a port belongs to one server, and is free again once that has gone
      int yes = 1;
      setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    });
    set_pre_routing_handler([](const httplib::Request& request, httplib::Response& response) {
      if (!request.has_header("Content-Encoding")) return HandlerResponse::Unhandled;
      response.status = 415;  // a small body that unpacks to a huge one
      return HandlerResponse::Handled;
    });
  }
  void letQueue() { ::listen(svr_sock_, SOMAXCONN); }  // the library has room for five, and whoever finds none waits for seconds

 private:
  bool process_and_close_socket(int socket) override {
    Visit visit(socket);
    bool closed = false, answered = process_request(visit, true, closed, {});
    shutdown(socket, SHUT_RDWR);
    close(socket);
    return answered;
  }
};
}  // namespace

int standinDoor::serve(int wanted) {
  files::makeFolder(files::folder());
  std::string file = files::folder() + "/server-keys.db";
  std::optional<Database> opened;
  try {
    opened.emplace(file, "CREATE TABLE player (id TEXT PRIMARY KEY, key TEXT)");
  } catch (const std::runtime_error& error) {  // with a new one, anybody could come first and speak for another
    std::fprintf(stderr, "%s, which tells who may speak for whom, can't be read (%s).\n", file.c_str(), error.what());
    return 1;
  }
  Database& keys = *opened;
  standIn::isShared = true;
  std::mutex one;  // the answers are those of a game, which has one thread
  Door server;
  auto answer = [&](const httplib::Request& request, httplib::Response& response) {
    constexpr std::string_view kBearer = "Bearer ";
    std::lock_guard lock(one);
    clocks().utc = std::chrono::duration_cast<std::chrono::milliseconds>(std::chrono::system_clock::now().time_since_epoch()).count();
    clocks().real = std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();  // there are no frames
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
  if (listens <= 0) {
    std::fprintf(stderr, "Port %d is taken, or closed to this user.\n", wanted);
    return 1;
  }
  server.letQueue();
  std::printf("http://127.0.0.1:%d\n", listens);
  std::fflush(stdout);
  return server.listen_after_bind() ? 0 : 1;
}
