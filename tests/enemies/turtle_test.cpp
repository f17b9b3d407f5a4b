// The turtle's two-coloured shield, and what its forms promise.
#include "enemies/bosses/boss_turtle.h"

#include "battle/units/base_attack.h"
#include "tests/battle/battle_fixture.h"

using Forms = BossTurtle::BossForms;

class Turtle : public BattleTest {
 protected:
  void SetUp() override {
    BattleTest::SetUp();
    flatGround();
    player = &tank({0, 1});
    player->spawnCD = 0;
  }
  BossTurtle& comes(int health, const char* name = "Units/Bosses/Turtle") {
    auto& boss = *instantiate(Template::named(name), {14, 1}).get<BossTurtle>();
    boss.InitializedStarts(health, 10, EWaveType::Main);
    frames(1);
    boss.spawnCD = 1e9f;  // it fires only when told
    return boss;
  }
  // Goes straight to the attack, past the boss's countdown and its choice of skill, so a test
  // decides what is fired and when.
  static void fire(BossTurtle& boss, int skill) { boss.skillCf[skill]->attackType->OnShoot(10, boss.speedBullet, false, boss.layerTarget); }

  PlayerController* player = nullptr;
};

TEST_F(Turtle, TheHalfThatGivesWayDecidesItsForm) {
  struct {
    int health, damage;
    bool nearRed;
    Forms form;
  } cases[] = {{1000, 124, true, Forms::Ball},
               {1000, 125, true, Forms::Blue},
               {1000, 125, false, Forms::Red},
               {1000, 900, false, Forms::Red},
               {3, 1, false, Forms::Blue}};
  for (auto& each : cases) {
    SCOPED_TRACE(each.health + each.damage);
    BossTurtle& boss = comes(each.health);
    // Set before the damage, because the place of the hit decides which half takes it.
    boss.hitPoint = (each.nearRed ? boss.PointRed : boss.PointBlue)->position();
    boss.TakeDamage(each.damage, {0, 0}, 0);
    EXPECT_EQ(boss.GetBossForm(), each.form);
    EXPECT_EQ(boss.currentHealth, each.health) << "the shield takes it all";
    boss.TakeDamgeFlame(1);
    // The comparison counts as 0 or 1: the flame takes nothing from a ball and one point from an
    // opened turtle, 1000 to 999.
    EXPECT_EQ(boss.currentHealth, each.health - (each.form != Forms::Ball));
    destroy(*boss.object);
    frames(1);
  }
}

TEST_F(Turtle, EachTurtleShowsAnotherForm) {
  for (auto [name, form] : {std::pair("Units/Bosses/Turtle", Forms::Red), std::pair("Units/Bosses/TurtleBlue", Forms::Blue)}) {
    BossTurtle& boss = comes(1000, name);
    // No hit point is set here, so the form comes from the template.
    boss.TakeDamage(125, {0, 0}, 0);
    EXPECT_EQ(boss.GetBossForm(), form);
    destroy(*boss.object);
    frames(1);
  }
}

TEST_F(Turtle, FallsOutOfItsLeapWhenItsShieldBreaks) {
  BossTurtle& boss = comes(1000);
  for (int skill : {0, 1}) {
    fire(boss, skill);
    // Stops as soon as it is 6 high, so the shield below is broken in the middle of a leap and not
    // on the ground.
    for (int i = 0; i < 480 && boss.object->position().y < 6; ++i) frames(1);
    EXPECT_GE(boss.object->position().y, 6);
    EXPECT_FALSE(boss.givesWay());
  }
  boss.TakeDamage(500, {0, 0}, 0);
  pass(4);
  // Below 5 it has come down from the leap, and above 2 it has not sunk into the ground.
  EXPECT_LT(boss.object->position().y, 5);
  EXPECT_GT(boss.object->position().y, 2);
  EXPECT_TRUE(boss.givesWay());
  EXPECT_FALSE(boss.isStun);
}

TEST_F(Turtle, UnrolledItSoonFiresAndLeavesNoMarks) {
  BossTurtle& boss = comes(1000);
  fire(boss, 0);
  pass(2.5f);
  ASSERT_TRUE(findObject("TurtleMark"));
  boss.NewAttack(0);  // what it does as a ball takes long
  boss.TakeDamage(500, {0, 0}, 0);
  // Undoes the endless countdown that it came with, so it may now fire by itself. The 2.5 seconds
  // are the longest it may take, whatever the ball was still busy with.
  boss.spawnCD = 0;
  pass(2.5f);
  EXPECT_FALSE(findObject("TurtleMark"));
  EXPECT_GT(boss.TurnAttack(), 0);
}

TEST_F(Turtle, LandsOnWhoStandsStillAndLeavesAPauseAlone) {
  BossTurtle& boss = comes(1000);
  player->maxHealth = player->currentHealth = 1000;
  fire(boss, 0);
  pass(8);
  EXPECT_LT(player->currentHealth, 1000);
  pass(8);
  // The player stands at 0, so the turtle has to move on past 6 after its landing.
  EXPECT_GT(boss.object->position().x, player->object->position().x + 6) << "it doesn't stay in him";
  // A turtle that arrives after the battle has ended must leave the game's state as it is.
  battle.end();
  comes(1000);
  EXPECT_EQ(battle.gameState(), GameState::GAMEOVER);
}

TEST_F(Turtle, RollsOnAfterAStun) {
  // Made 60 away and not by comes(), so it has room to roll and keeps its own countdown.
  auto& boss = *instantiate(Template::named("Units/Bosses/Turtle"), {60, 1}).get<BossTurtle>();
  boss.InitializedStarts(1000, 10, EWaveType::Main);
  pass(5);
  ASSERT_LT(boss.horizontalMove, 0);
  boss.TakeStun();
  pass(1);
  float x = boss.object->position().x;
  // The stun is ended by hand after a second. Then it must cover more than 3 to the left in two
  // seconds, which it can't if its speed stayed at zero.
  boss.StunDone();
  pass(2);
  EXPECT_LT(boss.object->position().x, x - 3);
}
