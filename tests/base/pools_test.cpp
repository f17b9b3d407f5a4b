/*
 * Tests pools that hand out copies of a template and take them back, alone or in a list found by
 * key, and then a small state machine. The pools load their template from a temporary asset folder
 * holding one Spark, which the fixture sets up before each test and swaps back afterwards.
 */
#include "base/pools.h"

#include <fstream>

#include "base/state_machine.h"
#include "engine/core/assets.h"
#include "tests/engine/world_fixture.h"
#include "tests/temporary_folder.h"

namespace {
class Spark : public Component {};
class Sparks : public T_Pool<Spark> {};
using PoolsByName = T_PoolList<Spark, std::string>;
class Shots : public PoolsByName {};
}  // namespace
COMPONENT(Spark, Component)
COMPONENT(Sparks, T_Pool<Spark>)
COMPONENT(Shots, PoolsByName)

struct Pools : WorldTest {
  void SetUp() override {
    WorldTest::SetUp();
    std::ofstream(own.path + "/Spark.json") << R"({ "Spark": {} })";
    setAssetFolder(own.path);
  }
  void TearDown() override {
    WorldTest::TearDown();
    // The asset folder is shared by the whole program, so later tests would otherwise look in the
    // temporary one.
    setAssetFolder(before);
  }
  TemporaryFolder own;
  // Filled when the fixture is constructed, before SetUp changes the folder.
  std::string before = assetFolder();
};

TEST_F(Pools, TheOldestThatStillLivesComesFirst) {
  Sparks& pool = make("Pool").add<Sparks>();
  pool.prefab = Template::named("Spark");
  Object& other = make("Other");
  Spark &a = pool.GetPoolObject(), &b = pool.GetPoolObject(&other), &c = pool.GetPoolObject();
  for (Spark* each : {&a, &b, &c, &c}) pool.Remove(*each);
  EXPECT_EQ(pool.listPool.count(), 3) << "c was given back twice";
  // The destroyed spark is still first in line, so the pool has to skip it and give b.
  destroy(*a.object);
  EXPECT_EQ(&pool.GetPoolObject(), &b);
  EXPECT_TRUE(b.object->activeInTree());
  EXPECT_EQ(&pool.GetPoolObject(&other), &c);
  EXPECT_EQ(c.object->parent(), &other);
}
TEST_F(Pools, FillAndTrim) {
  Sparks& pool = make("Pool").add<Sparks>();
  pool.prefab = Template::named("Spark");
  std::vector<Ref<Spark>> sparks;
  for (int i = 0; i < 5; ++i) sparks.push_back(pool.GetPoolObject());
  for (auto& spark : sparks) pool.Remove(*spark);
  pool.initPrefab = 3;
  pool.ResetPool(false);
  EXPECT_EQ(pool.listPool.count(), 5);
  // Trimming starts with the oldest: of five, the first two go and the third stays. Without the
  // flag, above, nothing is removed.
  pool.ResetPool(true);
  EXPECT_EQ(pool.listPool.count(), 3);
  EXPECT_FALSE(sparks[1]);
  EXPECT_TRUE(sparks[2]);
  pool.initPrefab = 4;
  pool.ResetPool(true);
  EXPECT_EQ(pool.listPool.count(), 4);
}
TEST_F(Pools, AnUnknownKeyChangesNothing) {
  Shots& pools = make("Pools").add<Shots>();
  // Both rows have the key "light", and the first one counts: the second has no template to copy.
  pools.prefabs = {{Template::named("Spark"), "light", 2, false, {}}, {{}, "light", 9, true, {}}};
  Spark& shot = pools.GetPoolObject("light");
  EXPECT_THROW(pools.Remove("heavy", shot), std::out_of_range);
  // The key must be looked up before the shot is switched off.
  EXPECT_TRUE(shot.object->active());
  pools.ResetPool("light", true);
  EXPECT_EQ(pools.prefabs[0].listPool.count(), 2);
}

// A move that isn't allowed changes nothing, but an allowed move to a state that was never added
// throws and leaves the current one.
TEST(StateMachine, GoesWhereItMay) {
  enum State { A, B, C, Unknown };
  std::string entered;
  bool open = false;
  T_StateCtrl<State> machine(A);
  machine.AddState(A);
  machine.AddState(B, [&] { entered += "b"; });
  machine.AddState(C, [&] { entered += "c"; });
  machine.Transition(A, B, [&] { return open; });
  machine.Transition(A, B);  // the first condition stays
  machine.Transition(A, C);
  machine.Transition(A, Unknown);
  machine.Transition(B, C);

  machine.ChangeState(A);
  machine.ChangeState(B);
  EXPECT_THROW(machine.ChangeState(Unknown), std::out_of_range);
  EXPECT_EQ(machine.CurrentState, A);
  EXPECT_EQ(entered, "");
  open = true;
  // One call takes both steps, A to B and B to C, hence "bc".
  machine.ChangeAbleState();
  EXPECT_EQ(machine.CurrentState, C);
  EXPECT_EQ(entered, "bc");
}
