// What is special about the player's tank: when it can't be hurt, how it heals, dies and aims.
#include "battle/hud/controller.h"
#include "battle/units/projectile.h"
#include "engine/input/input.h"
#include "engine/skeleton/skeleton.h"
#include "tests/battle/battle_fixture.h"

namespace {
// One tank is put on flat ground and its methods are called directly, as the controls or the
// enemies would do, with time passed in between. The tests set the state of the battle where a
// rule depends on it, such as the showing of a boss, the end of the run or a step of the lesson.
// Health, death, movement and the shots found in the world then show what the tank made of it.
class PlayerTest : public BattleTest {};
}  // namespace

TEST_F(PlayerTest, NothingHurtsWhileItHeals) {
  flatGround();
  PlayerController& t = tank({0, 1.2f});
  t.maxHealth = 100;
  t.currentHealth = 30;
  t.OnHealing(50);
  EXPECT_EQ(t.currentHealth, 80);
  // Healing takes 30 to 80, and this blow of 500 falls within the time in which it protects. After
  // 0.8 seconds the protection is over: a blow of 10 leaves 70, and 100 more stops at the maximum
  // of 100.
  t.TakeDamage(500, {0, 0}, 0);
  EXPECT_EQ(t.currentHealth, 80);
  pass(0.8f);
  t.TakeDamage(10, {0, 0}, 0);
  EXPECT_EQ(t.currentHealth, 70);
  t.OnHealing(100);
  EXPECT_EQ(t.currentHealth, 100);
}

TEST_F(PlayerTest, WhileABossIsShownOnlyFlamesHurt) {
  flatGround();
  PlayerController& t = tank({0, 1.2f});
  int full = t.currentHealth;
  battle.subState = SubState::INTROBOSS;
  t.TakeDamage(10, {0, 0}, 0);
  EXPECT_EQ(t.currentHealth, full);
  // Flames come in through a method of their own, and the ban on damage during SubState::INTROBOSS
  // doesn't cover it.
  t.TakeDamgeFlame(10);
  EXPECT_EQ(t.currentHealth, full - 10);
}

TEST_F(PlayerTest, AStunnedOneStandsAndDoesNotFire) {
  flatGround();
  PlayerController& t = tank({0, 1.2f});
  t.MoveRight();
  pass(1);
  t.TakeStun();
  pass(1);
  // The place is taken a second after the stun, so that the tank may roll to a halt first; from
  // then on it has to stand.
  float x = t.object->position().x;
  t.OnHoldAttack();
  t.SpecialSkill();
  pass(1);
  EXPECT_NEAR(t.object->position().x, x, 0.05f);
  EXPECT_FALSE(find<Projectile>());
  t.StopStun();
  t.OnHoldAttack();
  pass(0.2f);
  EXPECT_TRUE(find<Projectile>());
}

TEST_F(PlayerTest, RollsOnUnhurtWhenTheRunIsOver) {
  flatGround();
  PlayerController& t = tank({0, 1.2f});
  pass(0.5f);
  battle.end();
  pass(2);
  EXPECT_GT(t.object->position().x, 5);
  // A blow as large as the full health would kill at any other time, but after battle.end() it
  // must not.
  t.TakeDamage(t.maxHealth, {0, 0}, 0);
  EXPECT_FALSE(t.isDeath);
}

TEST_F(PlayerTest, AWreckLeavesOnlyTheTankBehind) {
  flatGround();
  PlayerController& t = tank({0, 1.2f});
  pass(0.5f);
  t.TakeDamage(t.maxHealth, {0, 0}, 0);
  EXPECT_TRUE(t.isDeath);
  pass(1);
  int flying = 0;
  // The tank's own Body is left out, because it stays when the pieces have gone. Five seconds
  // later no other Body may still be active.
  for (Body* piece : t.object->all<Body>()) flying += piece->object->activeInTree() && piece != t.get<Body>();
  EXPECT_GE(flying, 4);
  pass(5);
  for (Body* piece : t.object->all<Body>()) EXPECT_TRUE(piece == t.get<Body>() || !piece->object->activeInTree()) << piece->object->path();
}

TEST_F(PlayerTest, ShotsLeaveAlongTheBarrelAtEveryAim) {
  flatGround();
  PlayerController& t = tank({0, 1.2f});
  pass(1);
  float lowest = 0, highest = 0;
  for (int way : {-1, 1}) {
    way > 0 ? t.BarrelUp() : t.BarrelDown();
    for (int i = 0; i < 5; ++i) {
      pass(0.6f);
      float aim = t.FirePoint->angle();
      lowest = std::min(lowest, aim);
      highest = std::max(highest, aim);
      t.OnHoldAttack();
      Projectile* shot = nullptr;
      // The shot may take some frames to appear, so the loop waits for up to ten of them and looks
      // after each. Catching it early matters, as its direction is compared with the barrel.
      for (int frame = 0; frame < 10 && !shot; ++frame) frames(1), shot = find<Projectile>();
      ASSERT_TRUE(shot);
      vec2 flies = shot->get<Body>()->velocity();
      EXPECT_NEAR(degrees(std::atan2(flies.y, flies.x)), aim, 2.5f);
      // Without this find could return the old shot in the next turn and compare it with a new
      // aim.
      destroy(*shot->object);
    }
  }
  EXPECT_NEAR(lowest, -10, 3);
  EXPECT_NEAR(highest, 39, 3);
}

TEST_F(PlayerTest, OnlyASkillThatItHasEndsTheLesson) {
  flatGround();
  PlayerController& t = tank({0, 1.2f});
  // exchange takes the skills out and leaves an empty set behind, so the held button has nothing
  // to set off and the lesson must stay. Once they are put back the same held button ends it.
  Skills skills = std::exchange(t.specialSkillConfig, {});
  make("Controls").add<Controller>();
  battle.gameMode = GameMode::SURVIVAL;  // here nothing else moves the lesson on
  game->stepTutorial = TutorialStep::fireHint;
  input().hold(Control::special, Input::robot, true);
  frames(2);
  EXPECT_EQ(game->stepTutorial, TutorialStep::fireHint);
  t.specialSkillConfig = skills;
  frames(2);
  EXPECT_EQ(game->stepTutorial, TutorialStep::over);
  input().hold(Control::special, Input::robot, false);
}
