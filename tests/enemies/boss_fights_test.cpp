// Many boss fights one after the other, each left in its middle; and small bosses beside a big one.
#include <malloc.h>

#include "battle/hud/gameplay_ui.h"
#include "battle/level/level_data.h"
#include "engine/ui/image.h"
#include "tests/battle/run_fixture.h"
#include "ui/ui_manager.h"

// Each fight is started and left through the game's own calls, so whatever it fails to clean up
// adds up over the fights.
class ManyBossFights : public RunTest {
 protected:
  static int objects() {
    int sum = 0;
    // The lambda is handed to itself as its first argument, since it can't call itself by name.
    // Each root counts along with all that hangs below it.
    auto count = [&](auto& self, const Object& from) -> void {
      ++sum;
      for (const Object* child : from.children()) self(self, *child);
    };
    for (const Object* root : world().roots()) count(count, *root);
    return sum;
  }
  void fight(int number) {
    // The levels go round from 1 to 12: fight 11 is level 12, and fight 12 is level 1 again.
    start(GameMode::BOSSFIGHT, number % 12 + 1);
    player().spawnCD = 0;  // he can be hurt
    player().maxHealth = player().currentHealth = 1 << 29;
    PlayerController::distanceMove += 30;  // far enough for him to come
    ASSERT_TRUE(until([&] { return !enemies().empty(); }, 10));
    pass(25);  // after its entry
    // Adds one for a fight in which the tank lost health, so the test can tell that the bosses
    // fought at all.
    hurt += player().currentHealth < 1 << 29;
    game().BackMenu(false);
    frames(3);
  }
  int hurt = 0;
};

TEST_F(ManyBossFights, LeaveNoObjectsAndNoMemory) {
  // Fights 0 to 35 go through all twelve levels three times, so what is loaded once and kept is
  // there before the first reading. That is taken after fight 36.
  constexpr int kFights = 100, kWarm = 36;
  constexpr size_t kMost = 3 << 20;  // bytes
  int before = 0;
  size_t used = 0;
  for (int i = 0; i < kFights; ++i) {
    // A fatal failure inside fight() only leaves that function; this makes it end the test as
    // well.
    ASSERT_NO_FATAL_FAILURE(fight(i));
    if (i == kWarm) before = objects(), used = mallinfo2().uordblks;
  }
  EXPECT_GT(hurt, kFights / 2) << "they must have fought";
  EXPECT_EQ(objects(), before);
  // Memory may grow by 3 MiB over the remaining 63 fights, while the count of objects must match
  // exactly.
  EXPECT_LT(mallinfo2().uordblks, used + kMost);
}

class BossDisplay : public RunTest {
 protected:
  BaseTank& comes(const char* name, float away) {
    Object& made = instantiate(Template::named(name), player().object->position() + vec2(away, 1), 0, map().object);
    made.get<BaseEnemy>()->InitializedStarts(1000, 10, EWaveType::Main);
    return *made.get<BaseTank>();
  }
};

TEST_F(BossDisplay, ASmallBossBesideItDoesNotCount) {
  start(GameMode::ADVENTURE, 3);
  // The waves are over, so no other enemy comes between the units set down here.
  waves().spawnState = SpawnState::End;
  pass(1);
  BaseTank& boss = comes("Units/Bosses/Colossus", 25);
  pass(0.1f);
  boss.UpdateHealth(500, 0, 0);
  BaseTank& small = comes("Units/Bosses/MiniToad", 14);
  pass(0.1f);
  small.UpdateHealth(100, 0, 0);
  pass(1);
  // The bar must show the Colossus with 500 of 1000. The toad, hurt later and down to 100, would
  // give 0.1.
  EXPECT_NEAR(UIManager::Instance()->GetUIActive<GameplayUI>(UIName::GAMEPLAY)->hpBossFill->amount, 0.5f, 0.01f);
}

TEST_F(BossDisplay, ASmallBossWaitsWhileTheBigOneIsShown) {
  start(GameMode::ADVENTURE, 3);
  waves().spawnState = SpawnState::End;
  pass(1);
  BaseTank& small = comes("Units/Bosses/MiniToad", 40);
  pass(5);
  battle.subState = SubState::INTROBOSS;
  // The toad gets a second to come to rest before its place is noted. After that it may drift by
  // 0.3 at most until the introduction ends, and then it must walk on to the left.
  pass(1);
  float x = small.object->position().x;
  pass(2);
  EXPECT_NEAR(small.object->position().x, x, 0.3f);
  battle.subState = SubState::NONE;
  pass(2);
  EXPECT_LT(small.object->position().x, x - 2);
}
