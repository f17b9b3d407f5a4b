// Many boss fights one after the other, each left in its middle.
#include <malloc.h>

#include "battle/level/level_data.h"
#include "tests/battle/run_fixture.h"

class ManyBossFights : public RunTest {
 protected:
  static int objects() {
    int sum = 0;
    auto count = [&](auto& self, const Object& from) -> void {
      ++sum;
      for (const Object* child : from.children()) self(self, *child);
    };
    for (const Object* root : world().roots()) count(count, *root);
    return sum;
  }
  void fight(int number) {
    start(GameMode::BOSSFIGHT, number % 12 + 1);
    player().spawnCD = 0;  // he can be hurt
    player().maxHealth = player().currentHealth = 1 << 29;
    PlayerController::distanceMove += 30;  // far enough for him to come
    ASSERT_TRUE(until([&] { return !enemies().empty(); }, 10));
    pass(25);  // after its entry
    hurt += player().currentHealth < 1 << 29;
    game().BackMenu(false);
    frames(3);
  }
  int hurt = 0;
};

TEST_F(ManyBossFights, LeaveNoObjectsAndNoMemory) {
  constexpr int kFights = 100, kWarm = 36;
  constexpr size_t kMost = 3 << 20;  // bytes
  int before = 0;
  size_t used = 0;
  for (int i = 0; i < kFights; ++i) {
    ASSERT_NO_FATAL_FAILURE(fight(i));
    if (i == kWarm) before = objects(), used = mallinfo2().uordblks;
  }
  EXPECT_GT(hurt, kFights / 2) << "they must have fought";
  EXPECT_EQ(objects(), before);
  EXPECT_LT(mallinfo2().uordblks, used + kMost);
}
