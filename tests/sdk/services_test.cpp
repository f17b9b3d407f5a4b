// Analytics, remote configuration and the device's answers, with services that the test plays.
#include <httplib.h>

#include <chrono>
#include <fstream>
#include <thread>

#include "base/saved.h"
#include "engine/core/assets.h"
#include "engine/core/time.h"
#include "engine/outside/http.h"
#include "engine/state/settings.h"
#include "sdk/ad_layer.h"
#include "sdk/fir_helper.h"
#include "sdk/game_helper.h"
#include "sdk/plugin.h"
#include "sdk/prompts.h"
#include "sdk/remote_config.h"
#include "sdk/sdk_manager.h"
#include "tests/engine/world_fixture.h"

namespace {
// Keeps the callback in ready instead of calling it, so that a test chooses when analytics becomes
// available. A helper must have started and asked first, as calling an empty std::function throws.
// Of an event's parameters, the first one's value is noted.
struct Analytics : AnalyticsService {
  std::function<void(const std::string&)> ready;
  std::vector<std::string> sent;

  void checkDependencies(std::function<void(const std::string&)> done) override { ready = std::move(done); }
  void send(const std::string& name, const EventParameters& parameters) override {
    sent.push_back(name + (parameters.empty() ? "" : " " + parameters[0].second));
  }
  // Grows with each call, so a property that is set twice shows up twice.
  std::string properties;
  void setUserProperty(const std::string& name, const std::string& value) override { properties += name + "=" + value + " "; }
};
// Fails at once and within the call to fetch, and gives an empty text for a key that isn't set.
// Tests fill values and call parseRemoteConfig() themselves.
struct Values : RemoteValues {
  std::map<std::string, std::string> values;
  void fetch(std::function<void(bool, const std::string&)> done) override { done(false, "Failure"); }
  std::string text(const std::string& key) const override { return values.contains(key) ? values.at(key) : ""; }
};
// Counts how often the configuration is applied in place of applying it.
struct Ads : AdLayer {
  int configured = 0;
  void configWithRegion(bool) override { ++configured; }
};

struct Services : WorldTest {
  Analytics analytics;
  Values remote;
  Ads ads;

  void SetUp() override {
    WorldTest::SetUp();
    settings().close();
    useAnalyticsService(&analytics);
    useRemoteValues(&remote);
    setAdLayer(&ads);
  }
  // The world is taken down while the services are still registered, so objects that end can still
  // reach them.
  void TearDown() override {
    WorldTest::TearDown();
    useAnalyticsService(nullptr);
    useRemoteValues(nullptr);
    setAdLayer(nullptr);
    settings().close();
  }
};
}  // namespace

TEST_F(Services, AFirstStartWithoutTheOperatorsValuesTakesTheGamesOwn) {
  useRemoteValues(nullptr);
  // Nothing is expected to listen on port 1, so the fetch fails and what the fallback does can be
  // seen.
  saved::write("cf_remote_address", std::string("http://127.0.0.1:1/config.json"));
  // As long as no remote values have ever come, the game's own make the fetch succeed. Once the
  // flag is saved, the same failure is reported as one.
  for (bool hasCome : {false, true}) {
    saved::write("remote_config_has_come", hasCome);
    std::optional<bool> ok;
    remoteValues().fetch([&](bool came, const std::string&) { ok = came; });
    for (int i = 0; i < 500 && !ok; ++i) {
      std::this_thread::sleep_for(std::chrono::milliseconds(10));
      frames(1);
    }
    // An optional without a value equals neither true nor false, so running out of time fails here
    // too.
    EXPECT_EQ(ok, !hasCome) << "what came once is remembered";
  }
  EXPECT_NE(remoteValues().text("ads_region_android"), "");
}

TEST_F(Services, EventsWaitForAnalyticsAsTheyWere) {
  make("Sdk").add<FIRhelper>();
  frames(1);
  EventParameters parameters = {{"a", "1"}};
  FIRhelper::logEvent("first");
  FIRhelper::logEvent("second", parameters);
  // Changed after the event was logged but before it is sent. The waiting event must have its own
  // copy and still say "1".
  parameters[0].second = "2";
  EXPECT_TRUE(analytics.sent.empty());
  analytics.ready("available");
  FIRhelper::logEvent("third");
  // "login" is the helper's own event and comes ahead of those that waited. They keep their order,
  // and "third" goes out after them.
  EXPECT_EQ(analytics.sent, (std::vector<std::string>{"login", "first", "second 1", "third"}));
}

TEST_F(Services, EventsComeWithWhoThePlayerIs) {
  make("Sdk").add<FIRhelper>();
  frames(1);
  // The saved number is told as a name: 3 becomes "Facebook Ads".
  saved::write("vip_idx", 2);
  saved::write("mem_mediatype", 3);
  analytics.ready("available");
  for (const char* known : {"level=1 ", "vip=2 ", "media_source=Facebook Ads "})
    EXPECT_NE(analytics.properties.find(known), std::string::npos) << known;
  analytics.properties.clear();
  // Properties are compared with what was last told. An event without a change sends none, and a
  // new level sends the level alone.
  FIRhelper::logEvent("again");
  EXPECT_EQ(analytics.properties, "") << "nothing has changed";
  saved::write("game_res_lv_normal", 2);
  FIRhelper::logEvent("won");
  EXPECT_EQ(analytics.properties, "level=2 ");
}

TEST_F(Services, ACopyOfTheOwnConfigurationMayComeFromAnAddress) {
  setenv("no_proxy", "127.0.0.1", 1);
  useRemoteValues(nullptr);
  httplib::Server server;
  // Reads the file anew for each request and sends it unchanged, so the copy must be accepted just
  // as the original is.
  server.Get("/config", [](auto&, auto& answer) {
    std::ifstream file(assetFile("Remote/config", {".json"}));
    answer.set_content(std::string(std::istreambuf_iterator<char>(file), {}), "application/json");
  });
  int port = server.bind_to_any_port("127.0.0.1");
  std::thread serves([&] { server.listen_after_bind(); });
  while (!server.is_running()) std::this_thread::yield();
  saved::write("cf_remote_address", "http://127.0.0.1:" + std::to_string(port) + "/config");
  std::string came;
  remoteValues().fetch([&](bool, const std::string& status) { came = status; });
  // Waits about eight seconds at most. An empty status means that no answer has come yet.
  for (int i = 0; i < 4000 && came.empty(); ++i) {
    std::this_thread::sleep_for(std::chrono::milliseconds(2));
    frames(1);
  }
  stopHttp();
  server.stop();
  serves.join();
  EXPECT_EQ(came, "Success");
  EXPECT_NE(remoteValues().text("ads_region_android"), "");
}

TEST_F(Services, AdsByCountryApplyInTheDocumentsOrder) {
  // The country has to be known before the parse, since it decides which blocks apply.
  make("Sdk").add<GameHelper>().countryCode = "vn";
  remote.values["ads_region_android"] =
      R"({"default": {"fullDeltatime": 30, "fullTotalOfday": 9}, "vn,th": {"fullDeltatime": "45", "giftDeltatime": 9e9}, "us": {"fullTotalOfday": 1}})";
  remote.values["time_splash_scr"] = "5";
  parseRemoteConfig();
  EXPECT_EQ(ads.currConfig.fullDeltatime, 45'000);
  EXPECT_EQ(ads.currConfig.fullTotalOfday, 9);
  EXPECT_EQ(ads.currConfig.giftDeltatime, INT_MAX);
  EXPECT_EQ(ads.currConfig.countrycode, "vn");
  EXPECT_EQ(saved::read("time_splash_scr", 3), 5);
}
TEST_F(Services, AParseEndsWhereADocumentIsWrong) {
  bool complete = false;
  Object& listener = make("Listener");
  FIRhelper::CBGetconfig.listen(listener, [&] { complete = true; });
  // A number where special conditions belong ends the parse. The total read before it stays at 7,
  // but time_splash_scr isn't saved, so the default of 3 comes back, and listeners aren't told
  // that the configuration is complete.
  remote.values["ads_region_android"] = R"({"default": {"fullTotalOfday": 7, "special_con": 3}})";
  remote.values["time_splash_scr"] = "5";
  parseRemoteConfig();
  EXPECT_EQ(ads.currConfig.fullTotalOfday, 7);
  EXPECT_EQ(saved::read("time_splash_scr", 3), 3);
  EXPECT_FALSE(complete);
}
TEST_F(Services, PlacementsAreJoined) {
  remote.values["cf_ids_placement"] =
      R"({"cf_full": {"full_default": {"idx_high_priority": 2, "list": "L1"}, "full_win": {"list": "L2"}}})";
  parseRemoteConfig();
  EXPECT_EQ(ads.currConfig.adCfPlacementFull, "full_default,2,L1#full_win,-1,L2");
}

TEST_F(Services, OtherGamesThatWereTakenBackStayAway) {
  make("Manager").add<SDKManager>();
  // Each call replaces the document and parses again, and the saved list carries over from one
  // call to the next.
  auto kept = [&](const char* document) {
    remote.values["cf_more_game_android"] = document;
    parseRemoteConfig();
    return saved::read("my_more_game_data_mem", std::string());
  };
  EXPECT_NE(
      kept(R"({"id": 1, "games": [{"name": "Boats", "icon": "", "gameId": "b", "playAbleAds": "", "isStatic": 0, "linkStore": ""}]})"), "");
  // A newer document without any games clears the saved list instead of leaving the old games in
  // it.
  EXPECT_EQ(kept(R"({"id": 2})"), "");
}

TEST_F(Services, TheFirstCountryAppliesTheAdConfiguration) {
  GameHelper& helper = make("Sdk").add<GameHelper>();
  // The code is kept in small letters. The same country coming again, here already in small
  // letters, must not apply the configuration a second time.
  helper.HandleGetCountryCode("US");
  EXPECT_EQ(ads.configured, 1);
  EXPECT_EQ(saved::read("mem_countryCode", std::string()), "us");
  helper.HandleGetCountryCode("us");
  EXPECT_EQ(ads.configured, 1);
}

TEST_F(Services, ThePluginGetsItsArgumentsInOrder) {
  // Remembers the last call alone, so each check has to follow its call directly.
  struct Listener : PluginClasses {
    std::string method;
    PluginArguments arguments;
    PluginValue call(const std::string&, const std::string& name, const PluginArguments& all) override {
      method = name;
      arguments = all;
      return {};
    }
  } listener;
  usePlugin(&listener);
  GameHelperAndroid::configAppOpenAd(4, -1, 1, 30, "id");
  // The activity goes in ahead of the caller's own arguments, while showAppOpenAd passes its flag
  // alone. The Java side takes them by position.
  EXPECT_EQ(listener.arguments, (PluginArguments{Activity(), 4, -1, 1, 30, std::string("id")}));
  GameHelperAndroid::showAppOpenAd(true);
  EXPECT_EQ(listener.arguments, PluginArguments{true});
  GameHelperAndroid::showCMP(false);
  EXPECT_EQ(listener.method, "ShowconsentCMP");
  // The listener is a local variable and must be unregistered before the test returns.
  usePlugin(nullptr);
}

TEST_F(Services, ThePushTokenIsKept) {
  make("Sdk").add<FIRhelper>();
  // A new token replaces the old one, but an empty one is ignored and leaves "second" in place.
  for (const char* token : {"first", "second", ""}) sendPluginMessage("OnTokenReceived", token);
  frames(2);
  EXPECT_EQ(saved::read("get_gcm_id", std::string()), "second");
}

TEST(Reminders, OneForEachTimeOfDay) {
  // The first and third share 8:30, and the first is kept. Keys are padded to two digits: 8 and 30
  // give "08:30", 20 and 5 give "20:05".
  NotifyObject notices{1, {{1, 8, 30, "", "first", ""}, {2, 20, 5, "", "", ""}, {3, 8, 30, "", "second", ""}}};
  auto byTime = notices.getGroupNoti();
  // Checked ahead of the lookups, because operator[] adds an entry for a time that is missing.
  EXPECT_EQ(byTime.size(), 2u);
  EXPECT_EQ(byTime["08:30"].titleNoti, "first");
  EXPECT_EQ(byTime["20:05"].id, 2);
}
