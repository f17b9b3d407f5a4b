/*
 * Sends requests through small API classes to StandIn, which answers, refuses, delays, keeps
 * silent or talks nonsense as StandIn::test says. A reply is read into records, looked through by
 * their check(), and handed to a callback or a co_await in a later frame; a failure arrives as an
 * empty optional. StandIn::test is shared, so the fixture sets it back to ok after each test. The
 * last tests call throttles and HTTP dates directly, with the clock set by hand.
 */
#include "data/config_stats.h"
#include "engine/core/log.h"
#include "engine/core/time.h"
#include "sdk/game_res.h"
#include "server/http_date.h"
#include "server/single_ton_api.h"
#include "server/standin/standin.h"
#include "server/throttle.h"
#include "tests/engine/world_fixture.h"

// --- the example of docs/server.md -------------------------------------------------------------------------------------------------------
namespace {
struct FoundPlayer {
  std::string name;
  int level = 0;

  // Runs on a record as it is read. It may mend the fields; false drops the record from a list, or
  // refuses the whole reply if the record came alone.
  bool check();
};

class APIFindPlayers : public SingleTonApi<APIFindPlayers, std::vector<FoundPlayer>> {
 public:
  Reply<std::vector<FoundPlayer>> Request(const std::string& name, CallBack callBack = {}) {
    return PostRequest("/api/findplayers", {{"name", name}, {"country", country()}}, 10, std::move(callBack));
  }
};

// These fields are read from a reply and written into the answer below. Case doesn't matter, so
// "Name" fills name, and a field not listed here, such as "new", is passed over.
RECORD(FoundPlayer, name, level)

bool FoundPlayer::check() {
  // Line breaks become spaces and the name is cut to 14 characters: "Ann\nwith far too long a
  // name" ends up as "Ann with far t".
  makeLine(name, 14);
  return level >= 1 && level <= ConfigStats::MaxLevel;
}

// Being a global object, it is in place before the first test runs. The name comes out of the
// query unescaped and goes back as the first player's.
const ServerAnswer players{"/api/findplayers", [](const ServerQuestion& asked) {
                             return std::vector<FoundPlayer>{{asked.query.at("name"), 7}, {"Rusty", 5}};
                           }};

// --- another, which sends what it was sent -----------------------------------------------------------------------------------------------
class APIEcho : public SingleTonApi<APIEcho, int64_t> {
 public:
  // The 0 sets no time limit, so the general one of 60 seconds holds.
  void Request(const std::string& text, CallBack callBack) { PostJson("/api/echo", {}, text, 0, std::move(callBack)); }
};
const ServerAnswer echo{"/api/echo", [](const ServerQuestion& asked) { return asked.body; }};
}  // namespace

class ServerRequest : public WorldTest {
 protected:
  void TearDown() override {
    StandIn::test = ServerTest::ok;
    WorldTest::TearDown();
  }
  // Seconds until the callback, -1 when it didn't come in two minutes; then again as long for one too many.
  double answered(const std::function<void(std::function<void()>)>& ask) {
    // ask() gets a function to call when its answer is there. The time is taken at that moment and
    // counted from before the call, so a reply at the next frame gives nearly 0.
    int calls = 0;
    double began = realTime(), at = -1;
    ask([&] {
      ++calls;
      at = realTime() - began;
    });
    EXPECT_EQ(calls, 0) << "inside the call";
    pass(120);
    EXPECT_EQ(calls, 1);
    return at;
  }
};

TEST_F(ServerRequest, EndsOnceInALaterFrameHoweverTheServerIs) {
  struct Case {
    ServerTest server;
    bool answers;
    double after;
  };
  // The numbers are seconds. Refusal and nonsense fail at once, a late server succeeds after 4,
  // and a silent one is given up after the 10 that APIFindPlayers allows.
  for (auto [server, answers, after] : {Case{ServerTest::ok, true, 0}, Case{ServerTest::refuse, false, 0}, Case{ServerTest::late, true, 4},
                                        Case{ServerTest::silent, false, 10}, Case{ServerTest::nonsense, false, 0}}) {
    StandIn::test = server;
    // The names from the structured binding can't be captured directly with every compiler, so
    // answers is copied into a variable of the lambda's own.
    double at = answered([&, answers = answers](auto done) {
      // The name is full of characters with a meaning in a query. If one weren't escaped, the name
      // sent back would differ.
      APIFindPlayers::Instance().Request("Tom & Co=1?%41", [=](const std::optional<std::vector<FoundPlayer>>& came) {
        ASSERT_EQ(came.has_value(), answers);
        done();
        if (!came) return;
        EXPECT_EQ(came->at(0).name, "Tom & Co=1?%41");
        EXPECT_EQ(came->at(1).name, "Rusty");
      });
    });
    EXPECT_NEAR(at, after, 0.1) << nameOf(server);
  }
  StandIn::test = ServerTest::silent;
  double at = answered([](auto done) { APIEcho::Instance().Request("1", [=](auto&) { done(); }); });
  EXPECT_NEAR(at, 60, 0.1) << "no time limit of its own";
}

TEST_F(ServerRequest, EachCallbackGetsItsOwnReplyAndOneThatThrowsRunsOnce) {
  std::vector<int64_t> came;
  for (const char* text : {"1", "2", "3"})
    APIEcho::Instance().Request(text, [&](const std::optional<int64_t>& number) {
      came.push_back(number.value_or(-1));
      // The second callback throws after it has noted its number. It must not run again, and the
      // third must still get its reply.
      if (number == 2) throw std::runtime_error("as a callback may");
      // Asked from inside a callback, so its reply may come only after those already under way: 1,
      // 2, 3, then 4.
      if (number == 1) APIEcho::Instance().Request("4", [&](auto& next) { came.push_back(*next); });
    });
  pass(1);
  EXPECT_EQ(came, (std::vector<int64_t>{1, 2, 3, 4}));
  EXPECT_NE(takeErrors().find("as a callback may"), std::string::npos);
}

TEST_F(ServerRequest, IsNotAnsweredToWhoeverTookThePlayersPlace) {
  // Starts as 0 and not empty, so that a callback bringing nothing differs from one that never
  // came.
  std::optional<int64_t> came = 0;
  APIEcho::Instance().Request("1", [&](const std::optional<int64_t>& number) { came = number; });
  // The player changes while the request is under way. The callback still runs, but without the
  // reply that was meant for the player before.
  GameRes::SetPlayerId("another");
  pass(1);
  EXPECT_FALSE(came);
}

// Two requests in a row: the first reply gives the names, the second is refused and gives
// "nobody". The routine goes on in later frames, so the vector behind names has to outlive it.
static Routine greet(std::vector<std::string>* names) {
  auto asked = APIFindPlayers::Instance().Request("Ada");
  auto& came = co_await asked;
  for (const FoundPlayer& player : *came) names->push_back(player.name);
  StandIn::test = ServerTest::refuse;
  auto again = APIFindPlayers::Instance().Request("Ada");
  if (!co_await again) names->push_back("nobody");
}
TEST_F(ServerRequest, IsAwaitedInARoutine) {
  std::vector<std::string> names;
  // The routine gets as far as the first co_await and stops there, so no name is in the list until
  // time passes.
  run(make("Host"), greet(&names));
  EXPECT_TRUE(names.empty());
  pass(1);
  EXPECT_EQ(names, (std::vector<std::string>{"Ada", "Rusty", "nobody"}));

  names.clear();
  StandIn::test = ServerTest::late;
  Object& gone = make("Host");
  run(gone, greet(&names));
  // The late reply would come after 4 seconds, but the object that carries the routine is gone by
  // then. The routine must not go on, so the list stays empty over all 10.
  destroy(gone);
  pass(10);
  EXPECT_TRUE(names.empty());
}

TEST_F(ServerRequest, RepliesAreLookedThroughAtTheDoor) {
  // Of three players two are left: the first has the name mended, the second falls out for level
  // 0, and the third's level is read as 4 though it came as a text.
  auto players = readReply<std::vector<FoundPlayer>>(
      R"([{"Name": "Ann\nwith far too long a name", "level": 3, "new": []}, {"name": "nobody", "level": 0}, {"name": "Ted", "level": "4"}])");
  ASSERT_EQ(players->size(), 2u);
  EXPECT_EQ(players->at(0).name, "Ann with far t");
  EXPECT_EQ(players->at(1).level, 4);
  EXPECT_FALSE(readReply<FoundPlayer>(R"({"level": -1})"));
  // What isn't a list gives no reply at all. A field of the wrong kind, like a level that is an
  // object, also spoils the whole list, whereas a failed check() costs just the one record.
  for (const char* text : {"", "null", "[", "{}", R"([{"level": {}}])"}) EXPECT_FALSE(readReply<std::vector<FoundPlayer>>(text)) << text;

  EXPECT_EQ(readReply<int64_t>("1700000000000\n"), 1'700'000'000'000);
  // 4294967297 is 2^32 + 1 and would turn into 1 if it were cut down to 32 bits.
  for (const char* text : {"", "1.7e12", "\"5\"", "<html>", "4294967297"}) EXPECT_FALSE(readReply<int>(text)) << text;
}

TEST_F(ServerRequest, ThrottlesEndInTimeAndWhenTheClockWasWrong) {
  constexpr int64_t kNow = 1'750'000'000'000, kHour = 3'600'000;
  clocks().utc = kNow;
  // A last time of 0 never holds anything back. Otherwise the wait includes its last millisecond:
  // exactly an hour ago is still throttled, one millisecond more is not. A last time in the future
  // doesn't count, else a clock once set too far ahead would block for as long as it was wrong.
  EXPECT_FALSE(isThrottled(0, kHour));
  EXPECT_TRUE(isThrottled(kNow, kHour));
  EXPECT_TRUE(isThrottled(kNow - kHour, kHour));
  EXPECT_FALSE(isThrottled(kNow - kHour - 1, kHour));
  EXPECT_FALSE(isThrottled(kNow + 1, kHour));
}

TEST_F(ServerRequest, TheTimeComesFromThePagesDate) {
  // A whole second, as an HTTP date has no smaller parts: only so does the same number come back.
  clocks().utc = 784'111'777'000;
  std::vector<int64_t> times;
  auto note = [&](bool success, int64_t time) {
    EXPECT_EQ(success, time >= 0);
    times.push_back(time);
  };
  ApiManager::getTimeOnline(note, 5);
  pass(0.1f);
  StandIn::test = ServerTest::nonsense;
  ApiManager::getTimeOnline(note, 5);
  pass(0.1f);
  EXPECT_EQ(times, (std::vector<int64_t>{784'111'777'000, -1}));

  EXPECT_EQ(httpDate(784'111'777'000), "Sun, 06 Nov 1994 08:49:37 GMT");
  EXPECT_EQ(readHttpDate("Sun, 06 Nov 1994 08:49:37 GMT"), 784'111'777'000);
  // Each of the dates is wrong in one way: a day with one digit, a weekday that doesn't fit, a day
  // that February lacks, a zone other than GMT.
  for (const char* text : {"", "yesterday", "Sun, 6 Nov 1994 08:49:37 GMT", "Mon, 06 Nov 1994 08:49:37 GMT",
                           "Wed, 30 Feb 1994 08:49:37 GMT", "Sun, 06 Nov 1994 08:49:37 CET"})
    EXPECT_FALSE(readHttpDate(text)) << text;
}
