// Authors make mistakes: a template may lack what the battle counts on. It says so, and the battle goes on.
#include "battle/drops/item_manager.h"
#include "battle/units/player_death.h"
#include "engine/core/log.h"
#include "tests/battle/run_fixture.h"

// Templates and tanks are robbed of something that the battle uses, and the battle is then played
// on. The errors are read from the log with takeErrors and have to name the file and what it
// lacks, while the run goes on as before.
class BrokenUnits : public RunTest {
 protected:
  const Template noBody = Template::named("Units/Parts/Slash");
};

TEST_F(BrokenUnits, PiecesAndCoinsWithoutABodyAreTold) {
  start(GameMode::ADVENTURE, 1);
  ItemManager::Instance()->dropItemPrefab = noBody;
  ASSERT_TRUE(until([&] { return !enemies().empty(); }, 10));
  beatWave();
  EXPECT_NE(takeErrors().find("Slash.json has no Body"), std::string::npos);

  Object wreck("Wreck");
  wreck.add<PlayerDeath>().PartClone = noBody;
  wreck.get<PlayerDeath>()->Body = {Picture::named("Icons/gold")};
  instantiate(wreck);
  EXPECT_NE(takeErrors().find("Slash.json has no Sprite"), std::string::npos);
  EXPECT_EQ(battle.gameState(), GameState::PLAYING);
}

TEST_F(BrokenUnits, TheRobotFightsWithATankThatHasNoGun) {
  start(GameMode::ADVENTURE, 1);
  player().skillCf.clear();
  // There is nothing to compare at the end: the test passes if the robot gets through five seconds
  // of fighting without shells.
  make("Robot").add(*componentType("RobotFighter"));
  ASSERT_TRUE(until([&] { return !enemies().empty(); }, 10));
  pass(5);
}
