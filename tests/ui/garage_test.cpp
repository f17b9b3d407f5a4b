// What the garage asks and gives.
#include "data/data_manager.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "garage/tank_evolution.h"
#include "garage/upgrade_ui.h"
#include "tests/ui/game_scene.h"

namespace {
class Garage : public GameSceneTest {
 protected:
  // Opens the garage with this tank chosen and gives it two frames. Calling it again brings the
  // garage back after another screen has opened.
  UpgradeUI& show(RewardType tank) {
    auto& garage = *screens().ShowUI<UpgradeUI>(UIName::UPGRADE, 0);
    garage.OnSetSelectTank(tank);
    frames(2);
    return garage;
  }
  // Adds the difference to what is there, so the player has exactly these sums afterwards.
  static void own(int gold, int gems) {
    GameRes::AddRes(RES_type::GOLD, gold - DataManager::GetGold(), "test");
    GameRes::AddRes(RES_type::CRYSTAL, gems - DataManager::GetGem(), "test");
  }
};
}  // namespace

TEST_F(Garage, UpgradesCostGoldAndEachFifthGems) {
  const Tank& tank = *PlayerTank::GetTank(RewardType::TANK_1);
  // The level is the one before the upgrade: going from 4 to 5 and from 9 to 10 costs gems, from 5
  // to 6 gold. One of the two prices is 0 in each case, so their sum is what the button shows.
  struct Case {
    int level, gold, gems;
  };
  for (auto [level, gold, gems] : {Case{4, 0, 10}, {5, 500, 0}, {9, 0, 20}}) {
    SCOPED_TRACE(level);
    tank.level() = level;
    // One short of the price. max() keeps the kind that isn't asked for at 0 instead of -1: {4, 0,
    // 10} gives no gold and 9 gems.
    own(std::max(0, gold - 1), std::max(0, gems - 1));
    UpgradeUI& garage = show(RewardType::TANK_1);
    EXPECT_EQ(garage.price->text, std::to_string(gold + gems));
    garage.upgrade->press();
    EXPECT_EQ(tank.level(), level) << "one short";
    own(gold, gems);
    show(RewardType::TANK_1).upgrade->press();  // the shop has opened
    frames(1);
    EXPECT_EQ(tank.level(), level + 1);
    // Nothing is left of either kind, so exactly the price was taken.
    EXPECT_EQ(DataManager::GetGold() + DataManager::GetGem(), 0);
    EXPECT_EQ(garage.level->text, std::to_string(level + 1) + "/50");
  }
  // 50 is the last level: with plenty of both kinds the button must neither raise it nor take
  // anything.
  tank.level() = 50;
  own(1000000, 1000000);
  UpgradeUI& garage = show(RewardType::TANK_1);
  EXPECT_TRUE(garage.maxOb->active());
  garage.upgrade->press();
  EXPECT_EQ(tank.level(), 50);
  EXPECT_EQ(DataManager::GetGold(), 1000000);
}

TEST_F(Garage, AnUpgradeGivesWhatItPromises) {
  const Tank& tank = *PlayerTank::GetTank(RewardType::TANK_1);
  DataManager::Vip = 5;  // adds to the damage
  // Stands in for the islands with a bonus of 3 percent. The function is shared by the program, so
  // the old one is kept and put back at the end.
  auto isles = std::exchange(DataManager::islandStats, [](float value, EStats) { return value * 0.03f; });
  for (int level : {1, 10, 33}) {  // the second one leaps
    SCOPED_TRACE(level);
    tank.level() = level;
    tank.evolveLevel() = 2;
    own(1000000, 1000000);
    UpgradeUI& garage = show(RewardType::TANK_1);
    // Taken before the upgrade. What was promised must be the true difference between the whole
    // numbers before and after, with the bonuses and the rounding in it.
    int damage = tank.GetDamage(), hp = tank.GetHp();
    std::string more = garage.damageNext->text, tougher = garage.hpNext->text;
    garage.upgrade->press();
    EXPECT_EQ(more, "+" + std::to_string(tank.GetDamage() - damage));
    EXPECT_EQ(tougher, "+" + std::to_string(tank.GetHp() - hp));
  }
  DataManager::islandStats = isles;
}

TEST_F(Garage, TanksCostGoldGemsOrFilms) {
  for (RewardType type : {RewardType::TANK_3, RewardType::TANK_9}) {
    const Tank& tank = *PlayerTank::GetTank(type);
    // The price is all gold or all gems, so the other one is 0 and the sums for one short and for
    // enough are built as in the upgrade test.
    int gold = tank.unlockType == UnlockType::COIN ? tank.price : 0, gems = tank.price - gold;
    SCOPED_TRACE(tank.keyData);
    UpgradeUI& garage = show(type);
    own(std::max(0, gold - 1), std::max(0, gems - 1));
    garage.unlock->press();
    EXPECT_FALSE(tank.isUnlock());
    own(gold, gems);
    // Bought on the second try, the tank also becomes the one in use, and the button for upgrades
    // takes the place of the one for buying.
    show(type).unlock->press();
    frames(1);
    EXPECT_TRUE(tank.isUnlock());
    EXPECT_EQ(DataManager::GetGold() + DataManager::GetGem(), 0);
    EXPECT_EQ(&PlayerTank::GetCurrentTank(), &tank);
    EXPECT_TRUE(garage.upgrade->object->active());
  }
  addFilms();
  const Tank& tank = *PlayerTank::GetTank(RewardType::TANK_7);
  // Starting at 2 leaves the tank two films short of its price.
  for (int i = 2; i < tank.price; ++i) tank.AddViews();
  UpgradeUI& garage = show(RewardType::TANK_7);
  // One film is left for the day. The first press uses it up and adds a view; the second must add
  // none. The first day ends one view short, the second reaches the price and unlocks the tank.
  DataManager::CountAdsWatchTankInDay = 1;
  for (bool enough : {false, true}) {
    for (int i = 0; i < 2; ++i) {  // the second time none is left for the day
      garage.unlock->press();
      // Long enough for the film to run to its end.
      pass(6);
      EXPECT_EQ(tank.NumberOfAdsView(), tank.price - !enough);
    }
    EXPECT_EQ(tank.isUnlock(), enough);
    // As if the next day had come, with one film to watch again.
    DataManager::CountAdsWatchTankInDay = 1;
  }
}

TEST_F(Garage, StarsGoOnInASecondColour) {
  struct Case {
    RewardType tank;
    int evolution;
    const char* row;  // as the pictures stand in starLooks
  };
  for (auto [type, evolution, row] : {Case{RewardType::TANK_1, 1, "1000000000"},
                                      {RewardType::TANK_12, 2, "1111100000"},
                                      {RewardType::TANK_21, 2, "2211111000"},
                                      {RewardType::TANK_21, 4, "2222111110"},
                                      {RewardType::TANK_21, 5, "2222211111"}}) {
    PlayerTank::GetTank(type)->evolveLevel() = evolution;
    UpgradeUI& garage = show(type);
    // Spells the row of stars as digits, each the place of the star's picture in starLooks. Tank
    // 21 goes from "2222111110" at evolution 4 to "2222211111" at 5: the empty star fills and one
    // more takes the second colour. A picture that isn't in the list gives a digit past its end,
    // so the rows differ.
    std::string seen;
    for (Ref<Image> star : garage.starImages)
      seen += char('0' + (std::find(garage.starLooks.begin(), garage.starLooks.end(), star->picture) - garage.starLooks.begin()));
    EXPECT_EQ(seen, row) << nameOf(type) << " evolved to " << evolution;
  }
}

TEST_F(Garage, TheLessonWaitsForAnUpgrade) {
  // Enough for the first upgrade, which the lesson asks for.
  own(100, 0);
  DataManager::TutorialUpgrade = 1;
  UpgradeUI& garage = show(RewardType::TANK_1);
  // While the lesson is on, this button must do nothing. It works again once the upgrade is made.
  garage.nextTank->press();
  EXPECT_TRUE(garage.upgradeTutorial->active());
  EXPECT_TRUE(garage.userText->active()) << "still the first tank";
  garage.upgrade->press();
  EXPECT_FALSE(garage.upgradeTutorial->active());
  garage.nextTank->press();
  EXPECT_FALSE(garage.userText->active()) << "the next tank isn't the one in use";
}

TEST_F(Garage, TheEvolveLessonWaitsForItsTank) {
  Tank& first = PlayerTank::all()[0];
  DataManager::TutorialUpgrade = 2;
  // Just enough cards for the first evolution of the first tank, so the lesson has its reason. It
  // must still wait while another tank is in use.
  GameRes::AddRes(first.evoCardType, first.evolveResource[0], "test");
  const Tank& other = *PlayerTank::GetTank(RewardType::TANK_3);
  other.UnLock();
  // The cast gives both entries the same type, without which the list has none.
  for (const Tank* used : {&other, static_cast<const Tank*>(&first)}) {
    DataManager::CurrentTank = used->keyData;
    auto& garage = *screens().ShowUI<UpgradeUI>(UIName::UPGRADE, 0);
    frames(2);
    EXPECT_EQ(garage.evolveTutorial->active(), used == &first);
    EXPECT_TRUE(garage.userText->active()) << "it shows the tank in use";
    // Closed, so that ShowUI() opens it afresh for the other tank.
    garage.Hide(false);
  }
  UpgradeUI& garage = show(first.rewardType);
  garage.elvoveBtn->press();
  frames(1);
  EXPECT_TRUE(garage.evolution->evolveTutorial->activeInTree()) << "the hand goes on to the button";
  garage.evolution->evolveBtn->press();
  frames(1);
  // Refreshing must not bring the hand back once the evolution is done.
  garage.evolution->refresh();
  EXPECT_FALSE(garage.evolution->evolveTutorial->active());
}
