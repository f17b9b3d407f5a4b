// What fights beside the player's tank: drones, summoned cars and towers, and ground that he set on fire.
#include "battle/player/hover_drone.h"
#include "battle/units/projectile.h"
#include "data/data_manager.h"
#include "engine/core/need.h"
#include "tests/battle/run_fixture.h"

// A short adventure is started, a drone, drill or shot is set against enemies that hardly can die,
// and the loss of their health shows what struck and how often. A test equips its drones or
// chooses its tank first and then calls begin, which starts the run; dummy and drop need the
// player and the map that begin brings. Frames are stepped one by one where single hits have to be
// told apart.
class HelpersTest : public RunTest {
 protected:
  void SetUp() override {
    RunTest::SetUp();
    DataManager::CurrentTank = "Tank_1";
  }
  void begin() {
    start(GameMode::ADVENTURE, 3);
    waves().spawnState = SpawnState::End;
    pass(1);
  }
  // The enemy gets 1 << 28, or 268435456, as its health, so no test here uses it up. It has 1.5
  // seconds to come to rest before the stun, which then keeps it in place. AddToList enters it in
  // the map's list of enemies, as it didn't come out of a wave.
  BaseTank& dummy(float away) {
    constexpr int kMuch = 1 << 28;
    Object& made = instantiate(Template::named("Units/Enemies/Heavy"), player().object->position() + vec2(away, 1), 0, map().object);
    auto& enemy = *made.get<BaseTank>();
    made.get<BaseEnemy>()->InitializedStarts(kMuch, 1, EWaveType::Main);
    map().AddToList(enemy, enemy.type);
    pass(1.5f);
    enemy.TakeStun();
    return enemy;
  }
  std::vector<BaseDroneNew*> drones() { return map().object->all<BaseDroneNew>(); }
  Projectile& drop(const char* shot, vec2 at) {
    auto& made = *instantiate(Template::named(shot), at, 0, map().object).get<Projectile>();
    made.Init({0, -1}, 1000, 5, player().layerTarget, player().object->layer, {});
    return made;
  }
};

TEST_F(HelpersTest, EachDroneFiresAtWhoComes) {
  for (Drone& drone : PlayerDrone::all()) {
    SCOPED_TRACE(drone.keyData);
    // The text names the tank and the place on it, so it has to match the CurrentTank that SetUp
    // chose. It is emptied again after the battle, otherwise the next turn would count two drones.
    drone.EquipPosition() = "Tank_1,0";
    begin();
    ASSERT_EQ(drones().size(), 1u);
    BaseTank& enemy = dummy(11);
    int before = enemy.currentHealth;
    pass(5);
    EXPECT_LT(enemy.currentHealth, before);
    game().BackMenu(false);
    drone.EquipPosition() = "";
    pass(0.5f);
  }
}

TEST_F(HelpersTest, DronesFollowTheTankDieWithItAndComeAgain) {
  PlayerDrone::all()[0].EquipPosition() = "Tank_1,0";
  PlayerDrone::all()[7].EquipPosition() = "Tank_1,1";
  begin();
  // The jump of 30 is more than three times the distance of 9 allowed below, so drones that stay
  // where they were fail.
  player().object->setPosition(player().object->position() + vec2(30, 3));
  pass(6);
  ASSERT_EQ(drones().size(), 2u);
  for (BaseDroneNew* drone : drones()) EXPECT_LT(glm::distance(drone->object->position(), player().object->position()), 9);
  vec2 place = player().object->position();
  // Nothing but the flag is set here, so the drones have to go by it and not by a call of Death.
  player().isDeath = true;
  pass(0.2f);
  EXPECT_TRUE(drones().empty());
  map().InitPlayer(place, 1);
  pass(1);
  EXPECT_EQ(drones().size(), 2u);
}

TEST_F(HelpersTest, TheAirshipsShellsComeDownWhereAnEnemyStandsNearOrFar) {
  PlayerDrone::GetDrone(RewardType::DRONE_6)->EquipPosition() = "Tank_1,0";
  begin();
  Object& obstacle = instantiate(Template::named("Units/Air/Urchin"), player().object->position() + vec2(5, 2), 0, map().object);
  need<BaseEnemy>(obstacle).InitializedStarts(1 << 28, 1, EWaveType::Obs);  // nobody aims at it
  for (float away : {7.0f, 12.0f, 17.0f}) {
    SCOPED_TRACE(away);
    BaseTank& enemy = dummy(away);
    pass(4);  // the first ones find the way
    int hits = 0;
    // Hits are counted as frames in which health fell, so two shells that land in the same frame
    // count as one. 11 * 60 frames are eleven seconds at sixty a second.
    for (int i = 0, before = enemy.currentHealth; i < 11 * 60; ++i, before = enemy.currentHealth) {
      frames(1);
      hits += enemy.currentHealth < before;
    }
    EXPECT_GE(hits, 4) << "of five";
    enemy.Death(true);
    pass(4);
  }
}

TEST_F(HelpersTest, TheDrillBitesWhoStandsAgainstItAsHardAsItsTankIsStrong) {
  DataManager::CurrentTank = "Tank_11";
  begin();
  BaseTank& enemy = dummy(4);
  for (int damage : {1000, 20000}) {
    player().damage = damage;
    int before = enemy.currentHealth;
    pass(2);
    // A bite takes 0.35 of the tank's damage, so the loss divided by that is the number of bites.
    // With a damage of 1000 a bite takes 350, and five bites in the two seconds make 1750. The
    // second turn with 20000 shows that a drill already at work takes up the new damage.
    float bites = float(before - enemy.currentHealth) / (0.35f * float(damage));
    EXPECT_GE(bites, 4.9f);
    EXPECT_LE(bites, 6.1f);
  }
  player().Death(false);
  int before = enemy.currentHealth;
  pass(1);
  EXPECT_EQ(enemy.currentHealth, before);
}

TEST_F(HelpersTest, BurningGroundHurtsAgainAndAgainWhoStandsThere) {
  begin();
  BaseTank& enemy = dummy(12);
  drop("Units/Shots/FireSeed", enemy.object->position() + vec2(-3.2f, 1));
  // The seed needs this time to fall and set the ground on fire, so that the count covers burning
  // alone.
  pass(0.7f);
  int hits = 0;
  for (int i = 0, before = enemy.currentHealth; i < 120; ++i, before = enemy.currentHealth) {
    frames(1);
    hits += enemy.currentHealth < before;
  }
  EXPECT_GE(hits, 7);
  EXPECT_LE(hits, 11) << "five times a second";
}

TEST_F(HelpersTest, LightningStrikesTheNearestFirstAndEachOnce) {
  begin();
  // The far enemy comes first in the row and the near one second, so the order of the list differs
  // from the order in which they should be struck.
  std::vector<BaseTank*> row{&dummy(13), &dummy(8)};
  int full = row[0]->currentHealth;
  auto& bolt =
      *instantiate(Template::named("Units/Shots/ChainBolt"), player().object->position() + vec2(2, 1), 0, map().object).get<Projectile>();
  bolt.Init({1, 0}, 1000, 20, player().layerTarget, 0, {});
  // The loop ends with the first frame in which the far enemy is hurt, and by then the near one
  // must have lost its 1000. If the bolt ends without reaching the far one, the last check of the
  // test fails instead.
  while (row[0]->currentHealth == full && bolt.flying()) {
    frames(1);
    if (row[0]->currentHealth < full) {
      EXPECT_EQ(row[1]->currentHealth, full - 1000);
    }
  }
  pass(1);
  for (BaseTank* enemy : row) EXPECT_EQ(enemy->currentHealth, full - 1000);
}
