// The ape, the rhinoceros and the fortress: what is easily broken in how they walk and strike.
#include "battle/drops/item_manager.h"
#include "battle/units/base_attack.h"
#include "battle/units/projectile.h"
#include "enemies/bosses/boss_base.h"
#include "tests/battle/battle_fixture.h"

namespace {
// Bosses here choose no attacks from skillCf. A test sets them down, starts single attacks itself
// and reads the tank's health.
class Beasts : public BattleTest {
 protected:
  static constexpr int kHealth = 1'000'000;

  BossBase& comes(const std::string& name, float x) {
    auto& boss = *instantiate(Template::named("Units/Bosses/" + name), vec2(x, 1.2f)).get<BossBase>();
    boss.InitializedStarts(1000, 100, EWaveType::Main);
    // The boss gets two frames to start up before its skills are taken away. It still moves by
    // itself afterwards.
    frames(2);
    boss.skillCf.clear();  // the tests strike themselves
    return boss;
  }
  PlayerController& target(float x) {
    PlayerController& player = tank({x, 1});
    // So much health that no blow kills the tank, and the loss can be compared to the point.
    player.maxHealth = player.currentHealth = kHealth;
    return player;
  }
  // Starts an attack with damage 100 and speed 10 at the player's layer. The path must name a
  // child that has a BaseAttack, as neither is checked.
  static void strike(BossBase& boss, const char* attack) {
    boss.object->child(attack)->get<BaseAttack>()->OnShoot(100, 10, false, layerMask({"Player"}));
  }
};
}  // namespace

TEST_F(Beasts, FeetStandOnTheGroundWhileTheBodyWalks) {
  // Walking left from 0, the ape climbs 5 over a stretch of 15, crosses level ground and goes down
  // again over 20, so the feet meet both slopes.
  ground({{-500, 0}, {-60, 0}, {-40, 5}, {-25, 5}, {-10, 0}, {500, 0}});
  target(-200);
  BossBase& ape = comes("Gorilla", 0);
  Object* feet[] = {findObject("FootNear"), findObject("FootFar")};
  float from = ape.object->position().x;
  vec2 last[2] = {};
  int steps = 0;
  for (int i = 0; i < 60 * 20; ++i) {
    ape.MoveLeft();
    frames(1);
    int moving = 0;
    for (int k : {0, 1}) {
      vec2 at = feet[k]->position();
      // The ray starts 3 above the foot, so it finds the ground even when the foot has sunk in a
      // little. Up to 0.5 below the surface is allowed.
      RayHit below = castRay(at + vec2(0, 3), {0, -1}, 20, layerMask({"Ground"}));
      ASSERT_GT(at.y, below.point.y - 0.5f) << "no foot sinks in";
      // A foot counts as moving if its place differs at all from the frame before; steps then
      // counts the frames in which at least one foot moved.
      moving += at != last[k];
      last[k] = at;
    }
    steps += moving > 0;
    // The middle between the feet belongs 1 to the right of the body, hence the 1 taken off. The
    // first 120 frames are let through while the walk gets going.
    float behind = (last[0].x + last[1].x) / 2 - ape.object->position().x - 1;
    ASSERT_LT(i < 120 ? 0 : std::abs(behind), 3) << "they keep up";
  }
  EXPECT_LT(ape.object->position().x, from - 30);
  EXPECT_GT(steps, 100);
  EXPECT_LT(steps, 60 * 20) << "between steps both stand still";
}

TEST_F(Beasts, GetUpSteepHills) {
  // The hill rises 16 over 35, and the goal at -50 lies 5 beyond its top, so a boss that sticks at
  // the edge fails too.
  ground({{-500, 16}, {-45, 16}, {-10, 0}, {500, 0}});
  target(-300);
  for (const char* name : {"Gorilla", "Rhino", "Strider"}) {
    BossBase& boss = comes(name, 0);
    for (int i = 0; i < 60 * 30 && boss.object->position().x > -50; ++i) boss.MoveLeft(), frames(1);
    EXPECT_LT(boss.object->position().x, -50) << name;
    destroy(*boss.object);
  }
}

TEST_F(Beasts, ChargeGoesWhereItsPreyStood) {
  flatGround();
  for (bool flees : {false, true}) {
    PlayerController& player = target(0);
    BossBase& rhino = comes("Rhino", 12);
    pass(1);
    strike(rhino, "Charge");
    // The tank leaves only after the charge has begun. The rhinoceros must still end near 5, as if
    // its prey stood at 0, and do no harm.
    if (flees) player.object->setPosition(vec2(-12, player.object->position().y));
    pass(2.5f);
    EXPECT_EQ(player.currentHealth == kHealth, flees);
    EXPECT_NEAR(rhino.object->position().x, 5, 2.5f);
    // The charge must give the body back as Dynamic, or the boss would no longer move like others
    // afterwards.
    EXPECT_EQ(rhino.get<Body>()->kind, BodyKind::Dynamic);
    strike(rhino, "Charge");
    pass(1.2f);
    rhino.Death(true);  // in full career
    pass(1);
    // Death in mid-charge has to win: the end of the charge must not turn the dead body Dynamic
    // again.
    EXPECT_EQ(rhino.get<Body>()->kind, BodyKind::Static);
    destroy(*rhino.object);
    destroy(*player.object);
    frames(1);
  }
}

TEST_F(Beasts, ChargeEndsBeforeWhoDrivesTowardsIt) {
  flatGround();
  PlayerController& player = target(0);
  BossBase& rhino = comes("Rhino", 12);
  pass(1);
  strike(rhino, "Charge");
  // The tank is now at 4, in the way of a charge meant for 0. The rhinoceros must stop more than 4
  // short of it, about 8, where it otherwise runs on to about 5.
  player.object->setPosition(vec2(4, player.object->position().y));
  pass(2.5f);
  EXPECT_LT(player.currentHealth, kHealth);
  EXPECT_GT(rhino.object->position().x, player.object->position().x + 4);
}

TEST_F(Beasts, KeepTheirDistance) {
  flatGround();
  PlayerController& player = target(0);
  BossBase& giant = comes("Colossus", 32);
  auto away = [&] { return giant.object->position().x - player.object->position().x; };
  // First waits until the boss sets out, then until it stops. With the second wait alone, a boss
  // that hasn't started yet would pass for one that has arrived.
  for (int i = 0; i < 1200 && giant.horizontalMove == 0; ++i) frames(1);
  for (int i = 0; i < 1200 && giant.horizontalMove != 0; ++i) frames(1);
  float stopped = away();
  pass(3);
  EXPECT_NEAR(away(), stopped, 2) << "it stands where it means to";
  player.object->setPosition(vec2(giant.object->position().x - 6, 1));
  float farthest = 0;
  // The greatest distance in 20 seconds counts, since the boss may come closer again after backing
  // off.
  for (int i = 0; i < 20; ++i) pass(1), farthest = std::max(farthest, away());
  EXPECT_GT(farthest, 15) << "it backs off";
}

TEST_F(Beasts, BackOffFromWhoCameUpToThemWhileTheyEntered) {
  flatGround();
  target(0);
  BossBase& hedgehog = comes("MiniHedgehog", 6);
  pass(12);
  EXPECT_GT(hedgehog.object->position().x, 12);
}

TEST_F(Beasts, BrokenGroundHurtsOnce) {
  flatGround();
  PlayerController& player = target(0);
  BossBase& ape = comes("Gorilla", 7.5f);
  strike(ape, "Skills/Smash");
  frames(2);
  // Read two frames after the blow; the 3 seconds that follow would show any further harm.
  int once = player.currentHealth;
  EXPECT_LT(once, kHealth);
  pass(3);
  EXPECT_EQ(player.currentHealth, once);
}

TEST_F(Beasts, FistGivesABeatingUnlessItIsPutOut) {
  flatGround();
  for (bool putOut : {false, true}) {
    PlayerController& player = target(0);
    Object& fist = instantiate(Template::named("Units/Shots/Fist"), vec2(8, 1.5f));
    auto& flies = *fist.get<Projectile>();
    flies.Init({-1, 0}, 600, 12, layerMask({"Player"}), 0, nullptr);
    // From 8 away at speed 12 the fist needs about two thirds of a second, so after two frames it
    // is still on its way and can be put out.
    frames(2);
    if (putOut) flies.TakeDamage(1, {1, 0}, 0);
    pass(3);
    EXPECT_EQ(player.currentHealth, putOut ? kHealth : kHealth - 600);
    destroy(*player.object);
    frames(1);
  }
}

TEST_F(Beasts, EyeBurnsAgainAfterItWasInterrupted) {
  flatGround();
  PlayerController& player = target(0);
  BossBase& fortress = comes("Fortress", 12);
  Object& squad = *fortress.object->child("Skills/Squad");
  // The squad is switched off so that only the eye can harm the tank.
  squad.setActive(false);
  // The eye is cut off after 2 and after 5 seconds and struck again at once. The 0 stands last and
  // lets the third beam run to its end, which shows that nothing is left stuck.
  for (float interrupted : {2.0f, 5.0f, 0.0f}) {
    player.currentHealth = kHealth;
    strike(fortress, "Skills/Eye");
    if (interrupted > 0) {
      pass(interrupted);
      fortress.object->setActive(false);
      frames(1);
      fortress.object->setActive(true);
      continue;
    }
    pass(9);
    EXPECT_LT(player.currentHealth, kHealth);
    int after = player.currentHealth;
    pass(2);
    EXPECT_EQ(player.currentHealth, after) << "it ends";
  }
}

TEST_F(Beasts, FortressStandsAndGoesOnWithNoHaltedRun) {
  flatGround();
  target(0);
  destroy(*ItemManager::Instance());  // gold needs a display to fly to
  Pause halted(false);
  halted.hold();
  BossBase& fortress = comes("Fortress", 12);
  // The arrival of the fortress must not end a halt that somebody else still holds.
  EXPECT_EQ(battle.gameState(), GameState::PAUSE);
  halted.release();
  vec2 at = fortress.object->position();
  auto bombs = [] {
    int count = 0;
    // Only living sappers count, so the limit of two is on those about at one time, not on all
    // that ever came.
    for (Object* o : world().roots()) count += o->name == "Sapper" && !o->get<BaseTank>()->isDeath;
    return count;
  };
  int most = 0;
  for (int i = 0; i < 30; ++i) {
    pass(1);
    most = std::max(most, bombs());
  }
  EXPECT_GT(most, 0);
  EXPECT_LE(most, 2);
  EXPECT_EQ(fortress.object->position(), at);
}

TEST_F(Beasts, FollowWhoDrivesOff) {
  flatGround();
  PlayerController& player = target(0);
  BossBase& rhino = comes("Rhino", 30);
  rhino.UpdateHealth(1, 0, 0);  // from now on it keeps away farther
  for (int i = 0; i < 4; ++i) {
    pass(35);  // nothing strikes: it has tried another place, and waits there
    // Each round measures from where the boss stands now, as it has moved since the last. The tank
    // is set 30 to the left, and the boss must come more than 5 closer within 6 seconds.
    float x = rhino.object->position().x;
    player.object->setPosition(vec2(x - 30, 1));
    pass(6);
    EXPECT_LT(rhino.object->position().x, x - 5);
  }
}
