// Every boss in a real battle: each skill must be able to hurt, and nothing of it stays behind.
#include "enemies/bosses/boss_base.h"

#include "battle/drops/item_manager.h"
#include "tests/enemies/real_battle.h"

namespace {
class Bosses : public RealBattle {
 protected:
  void SetUp() override {
    WorldTest::SetUp();
    start(2);
    map().planeHealer = {};
    ItemManager::Instance()->SetListDropItem({});  // gold stays for the next one that falls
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
    // Three kinds of template are passed over: paths with a dot in them, the common base, and
    // whatever carries no BossBase.
    if (unit.path().find('.') != std::string_view::npos || unit.path() == "Units/Bosses/Base" || !unit.get<BossBase>()) continue;
    SCOPED_TRACE(std::string(unit.path()));
    player().maxHealth = player().currentHealth = kMuch;
    // Counted before the boss comes, so the equal count at the end also covers its shots, marks
    // and helpers.
    int before = objects();
    // The Ref turns false once the boss is destroyed, so it can be asked after the last blow,
    // where a plain reference would dangle.
    Ref<BossBase> boss = &comes(unit);
    pass(40);
    EXPECT_LT(player().currentHealth, kMuch) << "it hurts who stands still";
    ASSERT_TRUE(boss);
    EXPECT_GT(boss->TurnAttack(), 2);
    // One such blow exceeds the full health. The second is for a boss that outlives the first.
    boss->UpdateHealth(boss->maxHealth + 1, 0, 0);
    boss->UpdateHealth(boss->maxHealth + 1, 0, 0);
    pass(12);
    EXPECT_FALSE(boss);
    EXPECT_FALSE(player().isStun || player().isHypnosis);
    EXPECT_EQ(objects(), before);
  }
}

TEST_F(Bosses, WhoIsLeftBehindOrFellComesFromAhead) {
  BossBase& boss = comes(Template::named("Units/Bosses/Rhino"));
  pass(4);
  // One place is 21 behind the player, the other 10 ahead but 60 below. From both it must be back
  // more than 20 ahead within 0.2 seconds.
  for (vec2 lost : {vec2(-21, 1), vec2(10, -60)}) {
    boss.object->setPosition(player().object->position() + lost);
    pass(0.2f);
    vec2 away = boss.object->position() - player().object->position();
    EXPECT_GT(away.x, 20);
    EXPECT_GT(away.y, -10);
  }
}
