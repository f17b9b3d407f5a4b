// A deck fights as one, whatever levels its tanks have come to.
#include "lane/deck.h"

#include "data/data_manager.h"
#include "data/formulas.h"
#include "sdk/remote_config.h"
#include "sdk/services.h"
#include "tests/data/player_fixture.h"

// Checks that fightAsOne brings the cards of a deck close to each other in strength without
// changing much what the deck is worth as a whole. The fixture fetches the remote values and then
// parses them, as the strength of a tank at its level depends on them. Each test builds a list of
// tanks, evens it out in place and looks at the levels that come of it.
class LaneDeck : public PlayerTest {
 protected:
  void SetUp() override {
    PlayerTest::SetUp();
    remoteValues().fetch([](bool, const std::string&) {});  // how strong tanks are at their levels
    parseRemoteConfig();
  }
};

TEST_F(LaneDeck, FightsAsOne) {
  using enum RewardType;
  struct Case {
    const char* about;
    std::vector<DataTankInfor> tanks;
    double spread;  // the strongest card against the weakest one: every tenth level is a leap
  };
  for (const Case& c :
       {Case{"all alike", {{TANK_1, 20, 1, true}, {TANK_4, 20, 1, true}, {TANK_16, 20, 1, true}}, 1.01},
        {"two high ones", {{TANK_1, 1, 1, true}, {TANK_3, 2, 1, true}, {TANK_13, 45, 1, true}, {TANK_17, 60, 1, true}}, 1.1},
        {"evolved", {{TANK_1, 30, 3, true}, {TANK_4, 12, 1, true}, {TANK_8, 25, 2, true}}, 1.7},
        {"alone", {{TANK_9, 37, 2, true}}, 1}}) {
    SCOPED_TRACE(c.about);
    std::vector<DataTankInfor> tanks = c.tanks;
    // The last field is false, so this tank isn't in the deck and must keep its level.
    tanks.push_back({TANK_2, 7, 1, false});
    double before = strengthOf(deckOf(tanks));
    fightAsOne(tanks);
    EXPECT_EQ(tanks.back().levelTank, 7) << "it stays at home";
    std::vector<DataTankInfor> deck = deckOf(tanks);
    auto [weakest, strongest] = std::ranges::minmax(deck, {}, [](const DataTankInfor& tank) { return strengthOf(tank); });
    EXPECT_LE(strengthOf(strongest), c.spread * strengthOf(weakest));
    // Evening out moves levels between cards; the strength of the whole deck may change by at most
    // 30 percent.
    EXPECT_NEAR(strengthOf(deck) / before, 1, 0.3);
    std::vector<DataTankInfor> again = tanks;
    fightAsOne(again);  // as those do who meet his record again
    for (size_t i = 0; i < tanks.size(); ++i) {
      EXPECT_EQ(again[i].levelTank, tanks[i].levelTank);
      EXPECT_EQ(tanks[i].evolveLevel, i < c.tanks.size() ? c.tanks[i].evolveLevel : 1);
      // Holds for the tanks that are all alike and for the one alone: with nothing to even out,
      // each level stays as it was.
      if (i < c.tanks.size() && c.spread <= 1.01) {
        EXPECT_EQ(tanks[i].levelTank, c.tanks[i].levelTank);
      }
    }
  }
}
TEST_F(LaneDeck, NoCardGoesBeyondWhatItsTankCanReach) {
  // The second card is so strong that the first can't catch up, so it has to stop exactly at the
  // highest level its rarity allows.
  std::vector<DataTankInfor> tanks{{RewardType::TANK_1, 1, 1, true}, {RewardType::TANK_17, 100, 5, true}};
  fightAsOne(tanks);
  EXPECT_EQ(tanks[0].levelTank, formulas::GetMaxLevelUpgrade(PlayerTank::ofRecord(RewardType::TANK_1).rality));
}
