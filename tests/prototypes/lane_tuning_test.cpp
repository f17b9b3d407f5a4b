// The developers' panel in the lobby of the lane battle.
#include "prototypes/workshop/lane_tuning.h"

#include "engine/core/scene.h"
#include "engine/state/settings.h"
#include "engine/ui/button.h"
#include "tests/engine/world_fixture.h"

// Applying writes into the shared list of tanks, so the fixture keeps a copy and puts it back
// after the world is gone. The settings are closed on both sides, because the panel's values live
// there.
class LaneTuningTest : public WorldTest {
 protected:
  void SetUp() override {
    WorldTest::SetUp();
    settings().close();
    tanks = PlayerTank::all();
  }
  void TearDown() override {
    WorldTest::TearDown();
    settings().close();
    PlayerTank::all() = tanks;
  }
  std::vector<Tank> tanks;
};

TEST_F(LaneTuningTest, LookingChangesNothingAndApplyingChangesEachTankOnlyByItsOwnValues) {
  ASSERT_FALSE(Template::named("Prefabs/UI/Screen/UIModeCommander").get<Test_UIModeCommander>()) << "the player has no such panel";
  settings().set("test_cf_rate_hp_TankCMTANK_2_0", 0.5f);
  auto load = loadScene("Scenes/LaneTuning");
  while (!load->done) frames(1);
  pass(1);
  auto* panel = find<Test_UIModeCommander>();
  ASSERT_TRUE(panel);
  // Opening the panel and switching sides fills its fields again. That must not write anything:
  // the stored 0.5 stays, and tank 1 gets no entry.
  panel->openBtn->press();
  frames(2);
  panel->sides->select(1);
  frames(2);
  panel->sides->select(0);
  frames(2);
  EXPECT_EQ(settings().get("test_cf_rate_hp_TankCMTANK_2_0", 0.0f), 0.5f);
  EXPECT_FALSE(settings().has("test_cf_rate_hp_TankCMTANK_1_0"));

  EXPECT_TRUE(Test_UIModeCommander::isUsed(RewardType::TANK_5, 0));
  EXPECT_FALSE(Test_UIModeCommander::isUsed(RewardType::TANK_6, 0));
  // A tick is refused while the deck is full; taking TANK_5 off makes room for TANK_6.
  EXPECT_FALSE(Test_UIModeCommander::CheckTickToggle(true, RewardType::TANK_6, 0)) << "the deck is full";
  EXPECT_TRUE(Test_UIModeCommander::CheckTickToggle(false, RewardType::TANK_5, 0));
  EXPECT_TRUE(Test_UIModeCommander::CheckTickToggle(true, RewardType::TANK_6, 0));

  panel->applyBtn->press();
  // Only the value stored for tank 2 may change. Its neighbour keeps a rate of 1, and its own
  // other values stay too.
  EXPECT_EQ(PlayerTank::GetTank(RewardType::TANK_1)->statsCM.rateHp, 1);
  EXPECT_EQ(PlayerTank::GetTank(RewardType::TANK_2)->statsCM.rateHp, 0.5f);
  EXPECT_EQ(PlayerTank::GetTank(RewardType::TANK_2)->statsCM.manaSpawn, 20);
}
