// Whoever drives into enemies pushes them, and feels their weight.
#include "engine/core/need.h"
#include "tests/battle/battle_fixture.h"

class CrowdTest : public BattleTest {
 protected:
  // How fast the player gets on, in units a second, with these ahead of him on level ground, or at the foot of a hill.
  float speed(std::vector<const char*> enemies, int way = 1, float hill = 0) {
    TearDown();
    SetUp();
    ground({{-500, 0}, {8, 0}, {500, 492 * hill}});
    auto& map = need<LevelData>(instantiate(Template::named("Level/Survival/Level_Empty")));
    LevelManager::Instance()->currentMap = &map;
    battle.map = map.object;
    PlayerController& player = tank({0, 1.2f});
    float x = 5;
    for (const char* name : enemies) {
      auto& enemy = need<BaseEnemy>(instantiate(Template::named(std::string("Units/Enemies/") + name), vec2(x, 1.2f)));
      map.AddToList(dynamic_cast<Component&>(enemy), TypeEnemy::NONE);
      enemy.InitializedStarts(1 << 30, 1, EWaveType::Main);
      x += 4;
    }
    player.maxHealth = player.currentHealth = 1 << 30;
    pass(1.5f);
    player.horizontalMove = float(way);
    pass(3);
    float from = player.object->position().x;
    pass(4);
    return (player.object->position().x - from) / 4 * float(way);
  }
};

TEST_F(CrowdTest, WhoeverIsPushedHasWeight) {
  float free = speed({}), small = speed({"Buggy"}), heavy = speed({"Heavy"}), three = speed({"Buggy", "Scout", "Buggy"});
  EXPECT_GT(free, 7);
  EXPECT_LT(small, free / 2);
  EXPECT_LT(heavy, small);
  EXPECT_LT(three, heavy / 2);
  EXPECT_GT(three, 0.2f) << "nobody gets stuck";
  EXPECT_GT(speed({"Heavy"}, -1), 7) << "one can always get away";
}

TEST_F(CrowdTest, NobodyHoldsThePlayerUpOnAHill) {
  constexpr float kSteep = 0.36f;  // as it gets on the way
  for (const char* enemy : {"Scout", "Snail", "Heavy"}) EXPECT_GT(speed({enemy}, 1, kSteep), 0.3f) << enemy;
  EXPECT_GT(speed({"Heavy"}, -1, kSteep), 7);
}
