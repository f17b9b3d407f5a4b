// The ads' settings: their texts, and the way through the settings store.
#include "engine/core/json.h"
#include "sdk/ad_layer.h"
#include "tests/data/player_fixture.h"

using AdsConfig = PlayerTest;

TEST_F(AdsConfig, BeginsWithItsDefaultsAndSurvivesTheStore) {
  ObjectAdsCf config;
  config.loadFromPlayerPrefs();
  EXPECT_EQ(config.bnStep.circle, std::vector<int>{3});
  EXPECT_EQ(config.fullStep.rest, (std::vector<int>{0, 10}));
  EXPECT_EQ(config.full2Step.rest, (std::vector<int>{60, 61, 21, 10}));
  EXPECT_EQ(config.nativeStepShow, (std::vector<int>{0, 10}));
  EXPECT_EQ(config.fullDeltatime, 30'000);

  config.fullTimeStart = 30'000;
  config.verShowBanner = 7;
  // Of these four entries the first alone is kept. Those with equal ends, a negative last number
  // or a letter for a number are dropped.
  config.parserIntervalnumoverShow("5,20,2;7,7,1;8,9,-1;x,1,1", true);
  config.stepShowBanner = "nothing of use";
  config.saveAllConfig();
  // Held as 30,000 in memory, written as 30 and multiplied again on loading. Other readers of this
  // key have to expect seconds.
  EXPECT_EQ(saved::read("cf_fullTimeStart", 0), 30) << "kept in seconds";
  EXPECT_EQ(saved::read("cf_fullNumover", std::string()), "5,20,2");
  ObjectAdsCf next;
  next.loadFromPlayerPrefs();
  EXPECT_EQ(next.fullTimeStart, 30'000);
  EXPECT_EQ(next.verShowBanner, 7);
  EXPECT_EQ(next.bnStep.circle, std::vector<int>{3}) << "an order that names nobody is none";
}

TEST_F(AdsConfig, ReadsOrdersOfNetworks) {
  struct Case {
    std::string text;
    std::vector<int> circle, rest;
  };
  for (const Case& c : std::vector<Case>{{"cir:3,x,0#re:", {3, 0}, {}}, {"re:5", {1}, {5}}, {"", {1}, {2}}, {"cir:8#re:0", {8}, {0}}}) {
    ObjectAdsCf config;
    // A known order goes in first, to show what the next text leaves alone: "re:5" keeps the
    // circle {1} and an empty text keeps both, while a bare "re:" empties the rest. Entries that
    // aren't numbers are skipped.
    config.parSerStepFull("cir:1#re:2");
    config.parSerStepFull(c.text);
    EXPECT_EQ(config.fullStep.circle, c.circle) << c.text;
    EXPECT_EQ(config.fullStep.rest, c.rest) << c.text;
  }
  // With this flag and the country "ru", 8 in the circle is replaced by 3 and appears at the end
  // of the rest instead.
  adLayer().statusLogicIron = 1;
  ObjectAdsCf there;
  there.countrycode = "ru";
  there.parSerStepBN("cir:8,3#re:0");
  EXPECT_EQ(there.bnStep.circle, (std::vector<int>{3, 3}));
  EXPECT_EQ(there.bnStep.rest, (std::vector<int>{0, 8}));
  // The ad layer is shared, so the flag is put back for later tests.
  adLayer().statusLogicIron = 0;
}

TEST_F(AdsConfig, LevelsHaveOrdersOfTheirOwn) {
  ObjectAdsCf config;
  // Each part is first level, last level and order, both ends included. Level 10 lies in 1 to 10
  // and in 8 to 50, and the earlier part wins; 11 falls to the second and 51 to none. The part
  // that begins with "x" is dropped.
  config.parserFullStepLevelShow("1;10;cir:3#re:0&8;50;cir:0#re:3&x;2;cir:9");
  ASSERT_TRUE(config.GetStepLevelShowfull(10));
  EXPECT_EQ(config.GetStepLevelShowfull(10)->order.circle, std::vector<int>{3});
  EXPECT_EQ(config.GetStepLevelShowfull(11)->order.circle, std::vector<int>{0});
  EXPECT_FALSE(config.GetStepLevelShowfull(51));
}

TEST_F(AdsConfig, AQuoteInASpecialConditionLosesNothing) {
  ObjectAdsCf config;
  // The condition is stored as text, so the quotes inside the order have to be escaped on saving
  // and restored on loading.
  config.parSerSpecial({{"data", {{{"start", 1}, {"end", 5}, {"full", "cir:\"3\""}}}}});
  config.saveAllConfig();
  ObjectAdsCf next;
  next.loadFromPlayerPrefs();
  ASSERT_EQ(next.listSpecialShow.size(), 1u);
  EXPECT_EQ(next.listSpecialShow[0].stepFull, "cir:\"3\"");
}
