/*
 * Switches on every research node in table order and checks that the value promised beforehand is
 * exactly the value reached.
 */
#include "data/records.h"
#include "player_fixture.h"

static float ofTank(TypeTech type) {
  const Tank& tank = PlayerTank::GetCurrentTank();
  return type == TypeTech::Hp ? float(tank.GetHp()) : type == TypeTech::Damage ? float(tank.GetDamage()) : TechData::share(type);
}

class Research : public PlayerTest {};
TEST_F(Research, BringsWhatItPromises) {
  for (const TechDataInfo& node : TechData::allDataInfos()) {
    SCOPED_TRACE(nameOf(node.typeTech) + " " + std::to_string(node.level));
    float before = ofTank(node.typeTech), promised = TechData::with(node, ofTank);
    EXPECT_GT(promised, before);
    // Asking must leave the node off again.
    EXPECT_EQ(ofTank(node.typeTech), before) << "it was only asked";
    // Nodes stay on, so each later one is measured on top of those before it.
    node.isActive() = true;
    EXPECT_EQ(ofTank(node.typeTech), promised);
  }
  EXPECT_EQ(TechData::count(), int(TechData::allDataInfos().size()));
}
