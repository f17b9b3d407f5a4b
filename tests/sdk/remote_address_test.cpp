// Remote configuration from an address of its own.
#include <httplib.h>

#include <thread>

#include "base/saved.h"
#include "engine/core/assets.h"
#include "engine/core/log.h"
#include "engine/outside/http.h"
#include "engine/state/settings.h"
#include "sdk/services.h"
#include "tests/engine/world_fixture.h"

namespace {
// Runs a server on a free local port and points the saved address of the remote configuration at
// it. Each test decides through fetch() what the server sends.
struct RemoteAddress : WorldTest {
  httplib::Server server;
  std::thread thread;
  std::string body;

  void SetUp() override {
    WorldTest::SetUp();
    settings().close();
    setenv("no_proxy", "127.0.0.1", 1);
    // The handler reads body on the server's thread at the time of the request, so body has to be
    // set before a fetch begins.
    server.Get("/config.json", [this](auto&, auto& answer) { answer.set_content(body, "application/json"); });
    // Binding comes before the thread starts, because the system picks the port and the address
    // needs it.
    saved::write("cf_remote_address", "http://127.0.0.1:" + std::to_string(server.bind_to_any_port("127.0.0.1")) + "/config.json");
    thread = std::thread([this] { server.listen_after_bind(); });
    while (!server.is_running()) std::this_thread::yield();
  }
  void TearDown() override {
    // The thread has to be joined before the members go: destroying a running std::thread ends the
    // program.
    stopHttp();
    server.stop();
    thread.join();
    WorldTest::TearDown();
    settings().close();
  }
  // False means either a reported failure or no answer within about four seconds.
  bool fetch(const std::string& sent) {
    body = sent;
    std::optional<bool> came;
    remoteValues().fetch([&](bool ok, const std::string&) { came = ok; });
    for (int i = 0; i < 2000 && !came; ++i) {
      std::this_thread::sleep_for(std::chrono::milliseconds(2));
      world().frame();
    }
    return came.value_or(false);
  }
};
}  // namespace

TEST_F(RemoteAddress, TakesACopyOfTheGamesFileAndFallsBackToThatOnlyBeforeTheFirstOne) {
  // Counts as a success although the document is unreadable: nothing had come before, so the
  // game's own file is used, where the value is 3. The error names the address and the line.
  EXPECT_TRUE(fetch("no configuration"));
  EXPECT_NE(takeErrors().find("/config.json:1"), std::string::npos);
  EXPECT_EQ(remoteValues().text("time_splash_scr"), "3");

  std::ifstream file(assetFile("Remote/config", {".json"}));
  std::string copy((std::istreambuf_iterator<char>(file)), {});
  // The 20 characters are the key with its quotes, the colon, the space and the 3. If the game's
  // file is spaced differently or holds another value, find() fails and replace() throws.
  copy.replace(copy.find("\"time_splash_scr\": 3"), 20, "\"time_splash_scr\": 7");
  EXPECT_TRUE(fetch(copy));
  EXPECT_EQ(remoteValues().text("time_splash_scr"), "7");

  // Now that a good copy has come, a bad one is a failure and the 7 stays, rather than going back
  // to the file's 3.
  EXPECT_FALSE(fetch("no configuration"));
  takeErrors();
  EXPECT_EQ(remoteValues().text("time_splash_scr"), "7");
}
