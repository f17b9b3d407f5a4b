/*
 * Hands gifts to a new player and checks both what the store then holds and what the popup was
 * told to show. The fixture puts its own hook in the popup's place and keeps the last list of
 * gifts, which the tests read as text. Gifts go through DataManager, which may turn a random or
 * already owned reward into another one first. Tests with several cases empty the store between
 * them, so that every case starts from nothing.
 */
#include "data/quests.h"
#include "data/rewards.h"
#include "engine/core/log.h"
#include "player_fixture.h"

using R = RewardType;
using D = DataManager;

class Grant : public PlayerTest {
 protected:
  // The base fixture comes first, since it sets up the world in which make() puts the settings
  // object. The hook leaves the closing callback alone.
  void SetUp() override {
    PlayerTest::SetUp();
    make("Config").add<ConfigStats>();
    D::showGifts = [this](D::Callback, bool, const Gifts& gifts) { shown = gifts; };
  }
  // The hook holds a pointer to this fixture and the listeners may refer to a test's locals, so
  // both must go before these do.
  void TearDown() override {
    D::showGifts = nullptr;
    D::OnAddCoin.clear();
    PlayerTest::TearDown();
  }
  void give(Gifts gifts, bool isUpdateUI = true) { D::ReceiveGift2(true, false, "test", {}, isUpdateUI, std::move(gifts)); }
  std::string seen() {
    std::string text;
    for (const GiftData& gift : shown) text += nameOf(gift.rewardType) + " " + std::to_string(gift.amount) + ",";
    return text;
  }
  Gifts shown;
};

TEST_F(Grant, EveryKindHasItsCounter) {
  struct {
    R type;
    const char* key;
  } cases[] = {{R::GOLD, "game_res_gold"},
               {R::GEM, "game_res_crystal"},
               {R::SpinTicket, "game_res_spinticket"},
               {R::CHIP_SLOTMACHINE_3, "player_chip_smc_CHIP_3"},
               {R::CHEST_EPIC, "player_chest_data_CHEST_EPIC"},
               {R::CHEST_DROP, "player_chest_data_CHEST_DROP"},
               {R::EVOLUTION_CARD_TANK, "game_res_evolution_card_tank"},
               {R::EVOLUTION_CARD_TANK_21, "game_res_evolution_card_tank_21"},
               {R::ITEM_HP, "game_res_item_hp"},
               {R::GOLD_CM, "game_res_gold_cm"},
               {R::POINT_VIP, ""}};
  for (auto& [type, key] : cases) {
    settings().close();
    // Two gifts of one kind must add up to 7 in the store, but stay two entries in the popup.
    give({{type, 3}, {type, 4}});
    EXPECT_EQ(settings().get(key, 0), *key ? 7 : 0) << nameOf(type);
    EXPECT_EQ(seen(), nameOf(type) + " 3," + nameOf(type) + " 4,");
    if (type == R::CHEST_DROP || type == R::POINT_VIP) continue;  // counted elsewhere, or not here
    D::SetResource(type, 2, "test");
    EXPECT_EQ(D::GetResourceAmount(type), 2) << nameOf(type);
  }
  // This kind has two counters: a gift goes to player_chest_data_CHEST_DROP, while SetResource
  // writes game_res_chest_drop. That is why the loop leaves it out.
  D::SetResource(R::CHEST_DROP, 1, "test");
  EXPECT_EQ(settings().get("game_res_chest_drop", 0), 1);
}

TEST_F(Grant, ADroneThatHeHasBecomesItsPrice) {
  const Drone& drone = *PlayerDrone::GetDrone(R::DRONE_2);
  give({{R::DRONE_2, 1}});
  EXPECT_TRUE(drone.isUnlock());
  EXPECT_EQ(seen(), "DRONE_2 1,");
  // The drone is owned by now, so an amount of 2 pays its price twice. The sum leaves open whether
  // gold or gems are paid.
  give({{R::DRONE_2, 2}});
  EXPECT_EQ(D::GetGold() + D::GetGem(), 2 * drone.price) << "two letters that are claimed at once";
}

TEST_F(Grant, ARandomRewardBecomesOneThatCounts) {
  // The player must get a definite kind, and the popup must name the same one that was counted,
  // with the amount unchanged.
  std::pair<R, const char*> cases[] = {{R::EVOLUTION_CARD_TYPE_A, "EVOLUTION_CARD_TANK_"},
                                       {R::EVOLUTION_CARD_TANK_RANDOM, "EVOLUTION_CARD_TANK_"},
                                       {R::EVOLUTION_CARD_DRONE_RANDOM, "EVOLUTION_CARD_DRONE"},
                                       {R::ITEM_BOOSTER_RANDOM, "ITEM_"}};
  for (auto& [random, kind] : cases) {
    give({{random, 3}});
    ASSERT_EQ(shown.size(), 1u);
    EXPECT_EQ(shown[0].amount, 3);
    EXPECT_NE(shown[0].rewardType, random);
    EXPECT_TRUE(startsWith(shown[0].rewardType, kind)) << nameOf(random);
    EXPECT_EQ(D::GetResourceAmount(shown[0].rewardType), 3);
    settings().close();
  }
}

TEST_F(Grant, OwnedTanksBecomeMoney) {
  // COIN and GEM tanks return their price in that currency. For DAILYLOGIN and SPIN the price of
  // 5000 plays no part: the sums are 3000 and 200 gems. NONE pays nothing and shows the tank
  // itself.
  struct {
    UnlockType unlockType;
    Rality rality;
    const char* shown;
    int gold, gems;
  } cases[] = {{UnlockType::COIN, Rality::C, "GOLD 5000,", 5000, 0},
               {UnlockType::GEM, Rality::C, "GEM 5000,", 0, 5000},
               {UnlockType::DAILYLOGIN, Rality::SSS, "GEM 3000,", 0, 3000},
               {UnlockType::SPIN, Rality::C, "GEM 200,", 0, 200},
               {UnlockType::NONE, Rality::C, "TANK_5 1,", 0, 0}};
  Tank& tank = *PlayerTank::GetTank(R::TANK_5);
  const Tank before = tank;
  for (auto& c : cases) {
    settings().close();
    tank.unlockType = c.unlockType;
    tank.rality = c.rality;
    tank.price = 5000;
    tank.UnLock();
    give({{R::TANK_5, 1}});
    EXPECT_EQ(seen(), c.shown);
    EXPECT_EQ(D::GetGold(), c.gold) << c.shown;
    EXPECT_EQ(D::GetGem(), c.gems) << c.shown;
    EXPECT_EQ(D::CurrentTank.get(), "Tank_5");
  }
  // Emptying the store doesn't undo changes to the shared list of tanks, so the record is put back
  // by hand.
  tank = before;

  settings().close();
  // At level 50 the first tank outdoes the new one, which therefore stays in the garage.
  PlayerTank::all()[0].level() = 50;
  give({{R::TANK_5, 1}});
  EXPECT_EQ(D::CurrentTank.get(), "Tank_1") << "a weaker one isn't put on by itself";

  settings().close();
  give({{R::TANK_2, 1}});
  EXPECT_TRUE(PlayerTank::GetTank(R::TANK_2)->isUnlock());
  EXPECT_EQ(seen(), "TANK_2 1,");
  give({{R::TANK_2, 1}});
  EXPECT_EQ(D::spinSpecialGiftIndex, 2) << "counted whether it was new or not";
}

TEST_F(Grant, EventsComeBeforeTheStore) {
  std::string told;
  D::OnAddCoin.listenForever([&](int from, int to, float, bool) {
    // Reads the stored gold inside the event: "0>100 at 0" means that listeners hear of the new
    // sum while the store still has the old one.
    told += std::to_string(from) + ">" + std::to_string(to) + " at " + std::to_string(D::GetGold()) + ";";
  });
  give({{R::GOLD, 100}});
  give({{R::GOLD, -50}});
  EXPECT_EQ(told, "0>100 at 0;100>50 at 100;");
  EXPECT_EQ(QuestManager::GetAchievementProgress(AchievementType::SPENDGOLD), 50);
  give({{R::GOLD, -20}}, false);
  EXPECT_EQ(D::GetGold(), 30);
  EXPECT_EQ(QuestManager::GetAchievementProgress(AchievementType::SPENDGOLD), 50) << "without the display nothing counts as spent";
  // 30 and twice the largest int must stop at the largest int and not wrap.
  give({{R::GOLD, INT32_MAX}, {R::GOLD, INT32_MAX}});
  EXPECT_EQ(D::GetGold(), INT32_MAX);
}

TEST_F(Grant, GoesOnWithoutAPopup) {
  D::showGifts = nullptr;
  int closed = 0;
  // With no popup to close, the grant has to run the callback itself. With false as the first
  // argument the callback isn't run, yet the gems arrive both times.
  D::ReceiveGift(true, false, "test", [&] { ++closed; }, {{R::GEM, 5}});
  EXPECT_EQ(closed, 1);
  D::ReceiveGift(false, false, "test", [&] { ++closed; }, {{R::GEM, 5}});
  EXPECT_EQ(closed, 1);
  EXPECT_EQ(D::GetGem(), 10);
}
