// What an evolution takes, and where drones fly.
#include "data/data_manager.h"
#include "data/formulas.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "engine/ui/pointing.h"
#include "garage/drone_ui.h"
#include "garage/tank_evolution.h"
#include "tests/ui/game_scene.h"

class GaragePanels : public GameSceneTest {
 protected:
  void SetUp() override {
    GameSceneTest::SetUp();
    // Both lessons count as over, so they don't get in the way of the buttons.
    DataManager::TutorialUpgrade = 2;
    DataManager::TutorialEvolve = 2;
  }
  void press(const std::string& path) {
    Sight seen = findByPath(path);
    // ASSERT leaves only this function, and the test that called it goes on.
    ASSERT_TRUE(seen.object) << path;
    seen.object->get<Button>()->press();
    frames(2);
  }
  static void setCards(const Tank& tank, int own, int general) {
    // Adds the difference, which may be negative, so that the player ends up with exactly this
    // many cards, whatever the last case left.
    GameRes::AddRes(tank.evoCardType, own - GameRes::getRes(tank.evoCardType), "test");
    GameRes::AddRes(RewardType::EVOLUTION_CARD_TANK, general - GameRes::getRes(RewardType::EVOLUTION_CARD_TANK), "test");
  }
};

TEST_F(GaragePanels, AnEvolutionTakesTheTanksOwnCardsFirst) {
  Tank& tank = PlayerTank::GetCurrentTank();
  int need = tank.evolveResource[0];
  // The tank's own cards go first and the general ones fill the gap. With 3 own and need general
  // ones, need - 3 are taken and 3 stay. With need - 4 general ones the sum is need - 1, so
  // nothing is taken at all. The second evolution isn't to be had at level 39 but is at 40, and at
  // the third step 500 cards change nothing.
  struct Case {
    int level, evolved, own, general;  // before
    int ownLeft, generalLeft, now;
  } cases[] = {{1, 1, need, 10, 0, 10, 2},
               {1, 1, 3, need, 0, 3, 2},
               {1, 1, 3, need - 4, 3, need - 4, 1},
               {39, 2, 500, 0, 500, 0, 2},
               {40, 2, 500, 0, 500 - tank.evolveResource[1], 0, 3},
               {50, 3, 500, 0, 500, 0, 3}};
  for (const Case& each : cases) {
    SCOPED_TRACE(std::to_string(each.level) + " " + std::to_string(each.own));
    tank.level() = each.level;
    tank.evolveLevel() = each.evolved;
    setCards(tank, each.own, each.general);
    UIBase& garage = screens().ShowUI(UIName::UPGRADE, 0);
    frames(2);
    auto& panel = *garage.object->child("Evolution")->get<TankEvolution>();
    panel.object->setActive(true);
    panel.Initialized(tank);
    frames(1);
    // The second click must not take cards again, even where many are left.
    panel.evolveBtn->click();  // as often as he likes
    panel.evolveBtn->click();
    EXPECT_EQ(tank.evolveLevel(), each.now);
    EXPECT_EQ(GameRes::getRes(tank.evoCardType), each.ownLeft);
    EXPECT_EQ(GameRes::getRes(RewardType::EVOLUTION_CARD_TANK), each.generalLeft);
    garage.Hide(false);
  }
}

TEST_F(GaragePanels, ADroneFliesInOnePlaceAndEachPlaceHasOne) {
  std::vector<Drone>& drones = PlayerDrone::all();
  Tank& tank = PlayerTank::GetCurrentTank();
  drones[0].UnLock();
  drones[1].UnLock();
  // A place is written as the tank's key, a comma and the number of the place. Drone 1 begins on
  // another tank and drone 0 in the place it will take.
  drones[1].EquipPosition() = "Tank_3,1";
  drones[0].EquipPosition() = tank.keyData + ",0";
  screens().ShowUI(UIName::UPGRADE, 0);
  frames(2);
  press("Features/DroneLeft");
  press("Drones/All/" + drones[1].keyData);
  press("Drones/Buttons/Select");
  // One choice moves two drones: drone 1 leaves its place on Tank_3, and drone 0, which had this
  // place, is left without a tank.
  EXPECT_EQ(tank.GetDrone(0), &drones[1]);
  EXPECT_EQ(PlayerTank::byKey("Tank_3")->GetDrone(1), nullptr);
  EXPECT_EQ(drones[0].GetOwner(), nullptr);
}

TEST_F(GaragePanels, ADroneCountsByItsTank) {
  const Tank& tank = PlayerTank::GetCurrentTank();
  for (const Drone& drone : PlayerDrone::all()) drone.UnLock();
  screens().ShowUI(UIName::UPGRADE, 0);
  frames(2);
  press("Features/DroneLeft");
  struct Case {
    int drone;
    double first, grown;  // shares of the tank's damage: as it is bought, and fully upgraded
  };
  // Drone 0 starts with a tenth of the tank's damage, so a tank with 200 would give 20. The panel
  // shows whole numbers, hence the tolerance of 1.
  for (auto [drone, first, grown] : {Case{0, 0.1, 0.23}, {7, 0.71, 2.12}}) {
    const Drone& each = PlayerDrone::all()[size_t(drone)];
    press("Drones/All/" + each.keyData);
    auto& panel = *findByPath("Drones").object->get<DroneUI>();
    EXPECT_NEAR(std::stoi(panel.damage->text), tank.GetDamage() * first, 1);
    // The level is set behind the panel's back, so the panel has to be told to refresh.
    each.level() = formulas::GetMaxLevelDroneUpgrade(each.rality);
    panel.refresh();
    EXPECT_NEAR(std::stoi(panel.damage->text), tank.GetDamage() * grown, tank.GetDamage() * 0.02) << each.keyData;
  }
}
