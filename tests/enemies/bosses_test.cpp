// Every boss in a real battle: each skill must be able to hurt, and nothing of it stays behind.
#include "enemies/bosses/boss_base.h"

#include "battle/level/level_data.h"
#include "battle/level/level_manager.h"
#include "battle/level/spawn_enemy_ctl.h"
#include "battle/player/player_controller.h"
#include "battle/run/game_manager.h"
#include "battle/run/item_manager.h"
#include "data/data_manager.h"
#include "engine/core/scene.h"
#include "engine/physics/physics.h"
#include "tests/engine/world_fixture.h"

namespace {
constexpr int kMuch = 1 << 29;

class Bosses : public WorldTest {
 protected:
  void SetUp() override {
    WorldTest::SetUp();
    startPhysics();
    auto load = loadScene("Scenes/Battle");
    while (!load->done && !load->failed) frames(1);
    DataManager::TutorialControl = 1;
    GameManager::Instance()->PlayGame(2, false);
    frames(1);
    map().spawnEnemy->spawnState = SpawnState::End;
    map().planeHealer = {};
    ItemManager::Instance()->SetListDropItem({});  // gold stays for the next one that falls
  }
  static LevelData& map() { return *LevelManager::Instance()->currentMap; }
  static PlayerController& player() { return *GameManager::Instance()->Player; }
  static int below(const Object& from) {
    int sum = 1;
    for (const Object* child : from.children()) sum += below(*child);
    return sum;
  }
  BossBase& comes(Template unit) {
    Object& made = instantiate(unit, player().object->position() + vec2(14, 1), 0, map().object);
    auto& boss = *made.get<BossBase>();
    boss.InitializedStarts(kMuch, 100, EWaveType::Main);
    map().AddToList(boss, boss.type);
    return boss;
  }
};
}  // namespace

TEST_F(Bosses, EachFightsAndLeavesNothingBehind) {
  for (Template unit : templatesIn("Units/Bosses")) {
    if (unit.path().find('.') != std::string_view::npos || unit.path() == "Units/Bosses/Base" || !unit.get<BossBase>()) continue;
    SCOPED_TRACE(std::string(unit.path()));
    player().maxHealth = player().currentHealth = kMuch;
    int before = below(*map().object) - below(*player().object);
    Ref<BossBase> boss = &comes(unit);
    pass(40);
    EXPECT_LT(player().currentHealth, kMuch) << "it hurts who stands still";
    ASSERT_TRUE(boss);
    EXPECT_GT(boss->TurnAttack(), 2);
    boss->UpdateHealth(boss->maxHealth + 1, 0, 0);
    boss->UpdateHealth(boss->maxHealth + 1, 0, 0);
    pass(12);
    EXPECT_FALSE(boss);
    EXPECT_FALSE(player().isStun || player().isHypnosis);
    EXPECT_EQ(below(*map().object) - below(*player().object), before);
  }
}

TEST_F(Bosses, WhoIsLeftBehindOrFellComesFromAhead) {
  BossBase& boss = comes(Template::named("Units/Bosses/Rhino"));
  pass(4);
  for (vec2 lost : {vec2(-21, 1), vec2(10, -60)}) {
    boss.object->setPosition(player().object->position() + lost);
    pass(0.2f);
    vec2 away = boss.object->position() - player().object->position();
    EXPECT_GT(away.x, 20);
    EXPECT_GT(away.y, -10);
  }
}
