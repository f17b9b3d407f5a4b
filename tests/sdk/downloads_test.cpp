/*
 * Serves one small picture from a local server and asks for it seven times in a row, five times as
 * a texture and twice as a file. All seven must be answered from two fetches at most. The answers
 * are gathered while the loop runs world().frame().
 */
#include "sdk/downloads.h"

#include <gtest/gtest.h>
#include <httplib.h>

#include <thread>

#include "engine/core/world.h"
#include "engine/draw/pixels.h"
#include "engine/outside/http.h"

TEST(Downloads, APictureThatManyAskForIsFetchedOnce) {
  // Atomic because the server's threads count while the test's thread reads.
  std::atomic<int> fetched = 0;
  httplib::Server server;
  server.Get("/icon.png", [&](auto&, auto& answer) {
    ++fetched;
    answer.set_content(Pixels(4, 4).png(), "image/png");
  });
  int port = server.bind_to_any_port("127.0.0.1");
  std::thread thread([&] { server.listen_after_bind(); });
  setenv("no_proxy", "127.0.0.1", 1);

  int got = 0;
  std::string address = "http://127.0.0.1:" + std::to_string(port) + "/icon.png";
  for (int i = 0; i < 5; ++i) ImageLoader::loadImageTexture(address, [&](Picture picture) { got += picture.size() == vec2(4, 4); });
  for (int i = 0; i < 2; ++i) DownLoadUtil::downloadImg(address, "", [&](int state) { got += state == 1; });
  // Waits about four seconds at most, so a lost answer fails the test instead of hanging it.
  for (int i = 0; i < 2000 && got < 7; ++i) {
    std::this_thread::sleep_for(std::chrono::milliseconds(2));
    world().frame();
  }
  EXPECT_EQ(got, 7);
  EXPECT_LE(fetched, 2);  // pictures and files wait in rows of their own

  // The client is stopped first. Then server.stop() ends the listening, without which join() would
  // wait forever.
  stopHttp();
  server.stop();
  thread.join();
  world().clear();
}
