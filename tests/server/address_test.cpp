// With an address set, requests go to a real server: here one on this machine.
#include <gtest/gtest.h>
#include <httplib.h>

#include <thread>

#include "engine/core/log.h"
#include "engine/core/world.h"
#include "engine/outside/device.h"
#include "engine/state/files.h"
#include "engine/state/settings.h"
#include "server/single_ton_api.h"
#include "tests/temporary_folder.h"

namespace {
// Notes what it was asked: "POST /api/hello?a=b KEY body".
struct WebServer {
  // One handler serves GET and POST on every path. It runs on the server's own threads, so what it
  // notes in last is guarded by the lock that asked() takes too.
  WebServer() {
    auto take = [this](const httplib::Request& asked, httplib::Response& answer) {
      std::lock_guard lock(guard);
      last = asked.method + " " + asked.target + " " + asked.get_header_value("Authorization") + " " + asked.body;
      answer.set_header("Date", date);
      answer.set_content(text, "text/plain");
      answer.status = status;
      // This comes after the status is set, as set_redirect() puts its own status in place of it.
      if (!leadsTo.empty()) answer.set_redirect(leadsTo);
    };
    server.Get(".*", take);
    server.Post(".*", take);
    // The system picks a free port, so two of these servers can run side by side. The port is
    // known before the thread starts, so url() is right as soon as the constructor returns.
    port = server.bind_to_any_port("127.0.0.1");
    thread = std::thread([this] { server.listen_after_bind(); });
    while (!server.is_running()) std::this_thread::yield();
  }
  ~WebServer() {
    // stop() ends the listening in the thread. Without it join() would wait forever.
    server.stop();
    thread.join();
  }
  std::string url() const { return "http://127.0.0.1:" + std::to_string(port); }
  std::string asked() {
    std::lock_guard lock(guard);
    return last;
  }

  // Change them only between requests.
  std::string text = "12", date = "Sun, 06 Nov 1994 08:49:37 GMT", leadsTo;
  int status = 200;

 private:
  std::string last;
  std::mutex guard;
  httplib::Server server;
  int port = 0;
  std::thread thread;
};

// Post() puts its fields into the query and leaves the body empty, while Send() puts JSON into the
// body. The 10 is the time limit in seconds.
struct APIHello : SingleTonApi<APIHello, int64_t> {
  void Post(CallBack done) { PostRequest("/api/hello", {{"name", "a b&c"}, {"page", "0"}}, 10, std::move(done)); }
  void Send(CallBack done) { PostJson("/api/hello", {}, "{\"a\": 1}", 10, std::move(done)); }
  void Get(const std::string& path, CallBack done) { GetRequest(path, {}, 10, std::move(done)); }
};
}  // namespace

class ServerAddress : public testing::Test {
 protected:
  void SetUp() override {
    // A proxy set for the machine running the tests must not get the requests meant for these
    // local servers.
    setenv("no_proxy", "127.0.0.1", 1);
    // The settings are closed before the folder changes, here and in TearDown(), so none stay open
    // across the change.
    settings().close();
    before = files::folder();
    files::useFolder(folder.path);
    ApiManager::serverBaseUrl = server.url();
  }
  void TearDown() override {
    // Requests end first, while the world and both servers are still there: the servers are
    // members, which go only after TearDown().
    stopHttp();
    world().clear();
    settings().close();
    files::useFolder(before);
  }
  // What came, or -1. Fails unless it came exactly once, after the call.
  template <class Ask>
  int64_t answerTo(Ask ask) {
    // The callback writes into came, with -1 for an empty reply. It has to be empty right after
    // ask(), since no callback may run inside the call that asked.
    std::vector<int64_t> came;
    ask([&](const std::optional<int64_t>& number) { came.push_back(number.value_or(-1)); });
    EXPECT_TRUE(came.empty());
    // Replies come over a real connection but are handed out by frames, so each round sleeps 2 ms
    // and runs one frame. 4000 rounds give a reply at least 8 seconds.
    for (int i = 0; i < 4000 && came.empty(); ++i) {
      std::this_thread::sleep_for(std::chrono::milliseconds(2));
      world().frame();
    }
    // A few frames more, in which a second callback would show.
    for (int i = 0; i < 5; ++i) world().frame();
    EXPECT_EQ(came.size(), 1u);
    return came.empty() ? 0 : came[0];
  }
  int64_t get(const std::string& path) {
    return answerTo([&](auto done) { APIHello::Instance().Get(path, done); });
  }
  int64_t pageTime() {
    // The success flag is dropped, as a failure already shows in the time, which is then -1.
    return answerTo([](auto done) { ApiManager::getTimeOnline([=](bool, int64_t time) { done(time); }, 5); });
  }

  TemporaryFolder folder;
  std::string before;
  WebServer server, other;
};

TEST_F(ServerAddress, RequestsArriveAsTheServerReadsThem) {
  EXPECT_EQ(answerTo([](auto done) { APIHello::Instance().Post(done); }), 12);
  // " Bearer " is 8 characters long with its spaces, and 64 of key follow. The key is cut out of
  // the first request and expected in the later ones, which shows that it stays the same.
  std::string key = server.asked().substr(server.asked().find(" Bearer "), 8 + 64);
  EXPECT_EQ(server.asked(), "POST /api/hello?name=a%20b%26c&page=0" + key + " ");
  EXPECT_EQ(answerTo([](auto done) { APIHello::Instance().Send(done); }), 12);
  EXPECT_EQ(server.asked(), "POST /api/hello" + key + " {\"a\": 1}") << "the same key";
  EXPECT_EQ(get("/api/hello"), 12);
  EXPECT_EQ(server.asked(), "GET /api/hello" + key + " ");
}

TEST_F(ServerAddress, OnlyTheServerLearnsThePlayersKey) {
  // The redirect must not be followed: the request fails, and the other server hears nothing.
  server.leadsTo = other.url() + "/x";
  EXPECT_EQ(get("/leads-away"), -1) << "what proves who he is would go along";
  EXPECT_EQ(other.asked(), "");
  ApiManager::timePageUrl = other.url() + "/page";
  EXPECT_EQ(pageTime(), 784'111'777'000);
  // Two spaces at the end, because both the Authorization header and the body are empty.
  EXPECT_EQ(other.asked(), "GET /page  ");
  ApiManager::serverBaseUrl = std::string("http://127.0.0.1");  // which the other's address begins with
  answerTo([&](auto done) { ApiManager::send({.url = other.url() + "/y"}, [=](bool, auto&) { done(1); }); });
  EXPECT_EQ(other.asked(), "GET /y  ");
}

TEST_F(ServerAddress, EveryFailureIsOneCallback) {
  for (int status : {404, 500}) {
    server.status = status;
    EXPECT_EQ(get("/api/hello"), -1) << status;
  }
  server.status = 200;
  server.text = "";
  EXPECT_EQ(get("/api/hello"), -1);
  for (const char* date : {"", "yesterday"}) {
    server.date = date;
    EXPECT_EQ(pageTime(), -1) << date;
  }
  for (const char* address : {"http://127.0.0.1:1", "no address", "file://"}) {
    ApiManager::serverBaseUrl = std::string(address);
    EXPECT_EQ(get("/etc/hostname"), -1) << address;
  }
}

TEST_F(ServerAddress, WithoutAPlaceForTheKeyNothingIsSent) {
  // With a plain file where the folder should be, nothing can be written below it, so a new key
  // can't be kept. The request then ends before it reaches the server.
  std::ofstream(folder.path + "/file") << "no folder";
  files::useFolder(folder.path + "/file");
  EXPECT_EQ(get("/api/hello"), -1);
  EXPECT_EQ(server.asked(), "");
  EXPECT_FALSE(takeErrors().empty());
}

TEST_F(ServerAddress, RepliesAreKeptForThoseWhoWantThem) {
  auto ask = [&](bool isgetCache) {
    std::string reply;
    answerTo([&](auto done) {
      // done(1) only tells answerTo() that the callback came. The text itself gets out through
      // reply.
      auto take = [&reply, done](bool, const std::string& text) { reply = text, done(1); };
      ApiManager::send({.url = server.url() + "/news"}, take, isgetCache, true);
    });
    return reply;
  };
  server.text = "old news";
  EXPECT_EQ(ask(true), "old news");
  server.text = "fresh news";
  // While the network is reachable the kept reply wins over the server's newer one. ask(false)
  // passes the kept reply by in either case.
  EXPECT_EQ(ask(true), device::networkReachable() ? "old news" : "fresh news");
  EXPECT_EQ(ask(false), "fresh news");
}
