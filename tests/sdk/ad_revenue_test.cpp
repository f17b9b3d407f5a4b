// What ads bring in, as analytics and attribution hear of it.
#include "engine/core/json.h"
#include "sdk/attribution.h"
#include "sdk/fir_helper.h"
#include "sdk/sdk_manager.h"
#include "tests/data/player_fixture.h"

namespace {
// Notes each event by name and adds the parameter called "value" when there is one, as in
// "ad_impression 0.0025". checkDependencies does not call back, so the fixture sets the ready
// state by hand.
struct Analytics : AnalyticsService {
  std::vector<std::string> sent;
  void checkDependencies(std::function<void(const std::string&)>) override {}
  void send(const std::string& name, const EventParameters& parameters) override {
    sent.push_back(name);
    for (auto& [key, value] : parameters)
      if (key == "value") sent.back() += " " + value;
  }
  void setUserProperty(const std::string&, const std::string&) override {}
};
struct Attribution : AttributionService {
  std::vector<double> revenues;
  void start(const std::string&, const std::string&) override {}
  void logEvent(const std::string&, const ReportValues&) override {}
  void logAdRevenue(const Revenue& ad) override { revenues.push_back(ad.revenue); }
};
struct EventLog : EventLogSink {
  std::vector<std::string> told;
  void logConversion(const std::string& json) override { told.push_back(json); }
};

struct AdRevenue : PlayerTest {
  Analytics analytics;
  Attribution attributed;
  void SetUp() override {
    PlayerTest::SetUp();
    useAnalyticsService(&analytics);
    useAttributionService(&attributed);
    // Stands in for the answer that Analytics above doesn't give.
    make("Sdk").add<FIRhelper>().statusInitFir = 1;
    frames(1);
    // Drops what the helper may have sent while starting, since the tests count events by
    // position.
    analytics.sent.clear();
  }
  // The services are members of the fixture, so they are taken out of use before they are
  // destroyed.
  void TearDown() override {
    useAnalyticsService(nullptr);
    useAttributionService(nullptr);
    PlayerTest::TearDown();
  }
  // One unit of value is a billionth: 2,500,000 is told as 0.0025.
  void paid(int64_t value) {
    FIRhelper::Instance()->statusInitFir = 1;
    FIRhelper::logEventAdsPaidAdmob(5, "unit", 1, "USD", value);
    frames(2);
  }
};
}  // namespace

TEST_F(AdRevenue, IsSummedUntilItIsWorthTelling) {
  paid(2'500'000);
  EXPECT_EQ(analytics.sent, std::vector<std::string>{"ad_impression 0.0025"});
  // The first payment brought an impression alone. This one brings its own impression and, as the
  // sum reaches 0.0035, the daily revenue as the third event.
  paid(1'000'000);
  ASSERT_EQ(analytics.sent.size(), 3u);
  EXPECT_EQ(analytics.sent[2], "Daily_Ads_Revenue 0.0035");
  // The sum begins again once it is told. The default of 1 tells a stored 0 from a missing entry.
  EXPECT_EQ(saved::read("mem_paid_admob_ltv", 1.0f), 0);
}
TEST_F(AdRevenue, IsToldInTheShareThatIsWanted) {
  // Half of the revenue is passed on: 3 units become 1 in whole numbers, hence 1e-9, and 0.5
  // becomes 0.25.
  saved::write("mem_va_of_ad_postfir", 50);
  saved::write("ad_va_divide", 0);  // nonsense: the usual one counts
  paid(3);
  FIRhelper::logEventAdsPaidMax({"unit", "name", "AdMob", "gift", 0.5, "vn", ""});
  EXPECT_EQ(attributed.revenues, (std::vector<double>{1e-9, 0.25, 0.25}));
}

TEST_F(AdRevenue, WhereTheInstallCameFromIsToldOnce) {
  EventLog log;
  setEventLog(&log);
  SDKManager& sdk = make("Manager").add<SDKManager>();
  auto& attribution = make("Attribution").add<AppsFlyerHelperScript>();
  attribution.onConversionDataSuccess(R"({"media_source": "some Facebook Ads", "campaign": "a \"b\""})");
  EXPECT_EQ(sdk.mediaType, 3);
  EXPECT_EQ(log.told, std::vector<std::string>{R"({"media_source ":"some Facebook Ads","campaign ":"a \"b\""})"});
  // A later answer still changes the media type, but the event log keeps its single entry.
  attribution.onConversionDataSuccess(R"({"media_source": "restricted"})");
  EXPECT_EQ(sdk.mediaType, 0);
  EXPECT_EQ(log.told.size(), 1u);
  // The log lives on this function's stack and must not stay registered.
  setEventLog(nullptr);
}
