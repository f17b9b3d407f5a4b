// The game's clock with and without the network, and the makers' event log.
#include "data/config_stats.h"
#include "engine/outside/device.h"
#include "engine/state/files.h"
#include "sdk/game_helper.h"
#include "server/event_log.h"
#include "server/standin/standin.h"
#include "tests/data/player_fixture.h"
#include "tests/temporary_folder.h"

class ServerClock : public PlayerTest {
 protected:
  void TearDown() override {
    // StandIn::test is shared by all tests of the program, so it is put back for the next one.
    StandIn::test = ServerTest::ok;
    PlayerTest::TearDown();
  }
};

TEST_F(ServerClock, OfTheNetworkCantBeTurnedByThePlayer) {
  // The clock must not fall back on the device's time while the server refuses: it stays offline,
  // and even IsNewDay(0) is false.
  ConfigStats::cfUseTimeOnline = true;
  StandIn::test = ServerTest::refuse;
  MGTime& clock = make("Clock").add<MGTime>();
  int known = 0;
  clock.onFirstTime.listenForever([&] { ++known; });
  pass(3);
  EXPECT_FALSE(clock.statusOnline);
  EXPECT_FALSE(clock.IsNewDay(0)) << "nothing is known yet";
  StandIn::test = ServerTest::ok;
  // Nobody tells the clock to ask again. It does so by itself within these seconds, and
  // onFirstTime fires once.
  pass(12);
  ASSERT_TRUE(clock.statusOnline);
  EXPECT_EQ(known, 1);
  int64_t before = clock.GetCurrentUtcTime();
  EXPECT_NEAR(double(before), double(clocks().utc), 15'000);
  // The device's clock jumps five days ahead, but the network's time may move only by the two
  // seconds that pass: 2000 ms, give or take 50.
  clocks().utc += 5 * kDay;
  pass(2);
  EXPECT_NEAR(double(clock.GetCurrentUtcTime() - before), 2000, 50);
}

// An event that didn't arrive waits in a file that reads back, whatever is in it.
TEST_F(ServerClock, EventsWaitUntilTheServerTakesThem) {
  TemporaryFolder folder;
  std::string before = files::folder();
  files::useFolder(folder.path);
  LogEventApi log;
  // No address is saved under mem_url_log yet, so the event isn't put in line.
  log.logLevel(3, "campaign", 0, 3, 12, "no address");
  pass(1);
  EXPECT_TRUE(log.waiting().empty());

  make("Device").add<GameHelper>();
  frames(3);
  saved::write("mem_url_log", std::string("/nowhere"));
  // The second text holds ";s;", which parts the fields in log.dat, and a line break, which ends a
  // record there. Both have to survive the way through the file.
  for (const char* where : {"a \"quoted\" place", "two;s;parts\nand lines"}) log.logLevel(3, "campaign", 0, 3, 12, where);
  pass(1);
  ASSERT_EQ(log.waiting().size(), 2u);
  EXPECT_NE(takeErrors().find("no answer to /nowhere"), std::string::npos);
  EXPECT_NE(log.waiting()[0].url.find("deviceid=" + device::id() + "&"), std::string::npos) << log.waiting()[0].url;
  // This one stands for the next start of the game: it knows just what readLog() finds in the
  // file.
  LogEventApi next;
  next.readLog();
  ASSERT_EQ(next.waiting().size(), 2u);
  EXPECT_EQ(next.waiting()[1].jsonData, log.waiting()[1].jsonData);
  EXPECT_NE(next.waiting()[0].jsonData.find(R"("where":"a \"quoted\" place")"), std::string::npos) << next.waiting()[0].jsonData;

  next.pushMemLog();
  pass(1);
  EXPECT_EQ(next.waiting()[0].tryCount, 1) << "it stays, and nothing else was tried";
  EXPECT_EQ(next.waiting()[1].tryCount, 0);
  // Takes away the messages of the failed second try.
  takeErrors();
  files::useFolder(before);
}

TEST_F(ServerClock, EventsOfAnEarlierStartWaitWithTheNewOnes) {
  TemporaryFolder folder;
  std::string before = files::folder();
  files::useFolder(folder.path);
  // A record left by an earlier start: one line, its fields parted by ";s;". The log below never
  // calls readLog(), yet its own event has to be added to this record and not replace it.
  files::write("log.dat", "5;s;0;s;/api/logLevel?gameid=1;s;{}\n");
  saved::write("mem_url_log", std::string("/api"));
  StandIn::test = ServerTest::refuse;
  LogEventApi log;
  log.logLevel(3, "campaign", 0, 3, 12, "");
  pass(1);
  LogEventApi next;
  next.readLog();
  EXPECT_EQ(next.waiting().size(), 2u);
  StandIn::test = ServerTest::ok;
  // At 0 nothing is sent, though the server would answer, and both events stay in line.
  saved::write("mem_flag_log", 0);
  next.pushMemLog();
  pass(1);
  EXPECT_EQ(next.waiting().size(), 2u) << "the makers want none now";
  saved::write("mem_flag_log", 1);
  // No one calls pushMemLog() here. The new event gets through and the two waiting ones go with
  // it, so the line ends up empty.
  next.logLevel(3, "campaign", 0, 3, 12, "");
  pass(1);
  EXPECT_TRUE(next.waiting().empty());
  files::useFolder(before);
}
