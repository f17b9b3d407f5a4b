// What all tank-like units do: health, what befalls them, and how they choose and time their attacks.
#include "battle/units/base_attack.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/skeleton/skeleton.h"
#include "engine/stage/particles.h"
#include "tests/battle/battle_fixture.h"

namespace {
// A unit that counts what happens to it.
class Dummy : public BaseTank {
 public:
  int deaths = 0;
  std::vector<int> fired;  // the skills, in their order

  // Counts before passing the call on, so a second death of the same unit would show.
  void Death(bool destroyOndeath) override {
    ++deaths;
    BaseTank::Death(destroyOndeath);
  }
  using BaseTank::currentSkill;
};
class Gun : public BaseAttack {
 public:
  int shots = 0, lastDamage = 0;
  // Records the shot and launches nothing, so a test sees just which skill fired and with what
  // damage.
  void OnShoot(int damage, float, bool, LayerMask) override {
    ++shots;
    lastDamage = damage;
  }
};
COMPONENT(Dummy, BaseTank)
COMPONENT(Gun, BaseAttack)

class TankTest : public BattleTest {
 protected:
  // Has no gravity, because the tests that use it lay no ground. maxHealth is set before
  // Initialized(), and the health cases count on a start with the full 100.
  Dummy& unit() {
    Object& object = make("Unit");
    object.add<Body>().gravityScale = 0;
    Dummy& made = object.add<Dummy>();
    made.maxHealth = 100;
    made.moveSpeed = 1;
    made.Initialized();
    return made;
  }
  // Appends a skill to the unit, so the order of the calls is the order of the turns. The delay is
  // the wait that follows the skill's own shot.
  Gun& gun(Dummy& unit, float delay = 0) {
    Gun& made = make("Gun", unit.object).add<Gun>();
    auto skill = std::make_shared<SkillConfig>();
    skill->attackType = &made;
    skill->delay = delay;
    unit.skillCf.push_back(skill);
    return made;
  }
};
}  // namespace

TEST_F(TankTest, HealthStaysWithinItsBoundsAndOneHitKillsOnce) {
  // The hits of a case land on one unit. {60, -30} heals: 100 - 60 + 30 = 70, while {-50} stays at
  // 100. In {100, 20} the second hit finds the unit dead. In the last case a health that went
  // below zero would leave the range of int at the second hit.
  struct {
    std::vector<int> hits;
    int health, deaths;
  } cases[] = {
      {{99}, 1, 0}, {{100}, 0, 1}, {{150}, 0, 1}, {{100, 20}, 0, 1}, {{-50}, 100, 0}, {{60, -30}, 70, 0}, {{INT32_MAX, INT32_MAX}, 0, 1}};
  for (auto& [hits, health, deaths] : cases) {
    Dummy& t = unit();
    for (int hit : hits) t.TakeDamage(hit, {0, 0}, 0);
    EXPECT_EQ(t.currentHealth, health);
    EXPECT_EQ(t.deaths, deaths);
    EXPECT_EQ(t.CheckCanTakeDamage(0), deaths == 0);
  }
}

TEST_F(TankTest, ASlowOfHalfHalvesItsSpeedUntilItEnds) {
  flatGround();
  PlayerController& t = tank({-400, 1.2f});
  // Drives for 1.5 s before it measures, so that getting up to speed doesn't count.
  auto speed = [&] {
    t.MoveRight();
    pass(1.5f);
    float from = t.object->position().x;
    pass(1);
    return t.object->position().x - from;
  };
  float usual = speed();
  t.TakeSlow(60, 80);
  t.TakeSlow(3, 50);  // replaces the one before
  EXPECT_NEAR(speed() / usual, 0.5f, 0.02f);
  // The slow lasts 3 s, and speed() has used 2.5 of them. With 0.4 s after the pause it is at 2.9
  // and holds; 0.2 s more end it.
  Freeze pause;
  pause.hold();
  pass(5);
  pause.release();
  pass(0.4f);
  EXPECT_TRUE(t.isSlow) << "a pause doesn't count";
  pass(0.2f);
  EXPECT_FALSE(t.isSlow);
  EXPECT_NEAR(speed() / usual, 1, 0.02f);
}

TEST_F(TankTest, APushThrowsItBackAndCanBeRenewed) {
  Dummy& t = unit();
  t.TakeDamage(1, {0, 0}, 300);
  EXPECT_TRUE(t.isKnockBack);
  pass(0.1f);
  EXPECT_LT(t.velocity().x, -1);
  EXPECT_GT(t.velocity().y, 0);
  // The second push comes 2 s after the first. The next check is 1 s after the second, and the
  // last one 2.6 s after it.
  pass(1.9f);
  t.TakeDamage(1, {0, 0}, -600);
  pass(1);
  EXPECT_GT(t.velocity().x, 1) << "a negative one pushes it ahead";
  EXPECT_TRUE(t.isKnockBack) << "counted from the last push";
  pass(1.6f);
  EXPECT_FALSE(t.isKnockBack);
}

TEST_F(TankTest, SkillsComeInTurnAndWaitForEachOther) {
  Dummy& t = unit();
  // The first call fires the first gun, whose delay of 1 s blocks the second call. After 1.01 s
  // the second gun fires, and as its delay is 0 the third follows at once. That one's 0.5 s must
  // pass before the turn returns to the first.
  Gun* guns[] = {&gun(t, 1), &gun(t, 0), &gun(t, 0.5f)};
  EXPECT_EQ(t.BulletReloadRate(), 1) << "it is ready before its first shot";
  auto shots = [&] { return std::vector<int>{guns[0]->shots, guns[1]->shots, guns[2]->shots}; };
  t.NewAttack(0);
  t.NewAttack(0);
  EXPECT_EQ(shots(), (std::vector<int>{1, 0, 0}));
  pass(0.5f);
  EXPECT_NEAR(t.BulletReloadRate(), 0.5f, 0.01f);
  pass(0.51f);
  t.NewAttack(0);
  t.NewAttack(0);
  EXPECT_EQ(shots(), (std::vector<int>{1, 1, 1}));
  pass(0.51f);
  t.NewAttack(0);
  EXPECT_EQ(shots(), (std::vector<int>{2, 1, 1}));
}

TEST_F(TankTest, RandomSkillsRarelyComeThreeTimesInARow) {
  playRandom() = Random(5);
  Dummy& t = unit();
  t.isRandom = true;
  Gun *a = &gun(t), *b = &gun(t);
  int row = 0, longest = 0, last = -1;
  for (int i = 0; i < 2000; ++i) {
    int before = a->shots;
    t.NewAttack(0);
    // Neither gun has a delay, so each call fires one of them: if the count of a didn't rise, it
    // was b.
    int now = a->shots > before ? 0 : 1;
    row = now == last ? row + 1 : 1;
    last = now;
    longest = std::max(longest, row);
  }
  EXPECT_EQ(a->shots + b->shots, 2000);
  EXPECT_NEAR(a->shots, 1000, 120);
  EXPECT_LE(longest, 3) << "one repeat is allowed, the next is drawn again";
}

TEST_F(TankTest, AnimationsFireTheSkillThatTheyBelongTo) {
  flatGround();
  PlayerController& t = tank({0, 1.2f});
  Gun &main = t.object->add<Gun>(), &special = t.object->add<Gun>();
  t.skillCf[0]->attackType = &main;
  t.specialSkillConfig[0]->attackType = &special;
  t.OnHoldAttack();
  EXPECT_EQ(main.shots, 0) << "only when the barrel goes off";
  pass(0.1f);
  EXPECT_EQ(main.shots, 1);
  t.SpecialSkill();
  // The second call comes while the first one's animation still runs and must not add a shot.
  t.SpecialSkill();
  pass(1.2f);
  EXPECT_EQ(special.shots, 1);
  EXPECT_EQ(main.shots, 1);
  EXPECT_EQ(special.lastDamage, t.damage);
  EXPECT_EQ(t.skeletonAnimation->current()->name, "Idle");
  EXPECT_FALSE(t.skeletonAnimation->current(1)) << "its track is free again";
}
