// What single attacks of bosses promise, on flat ground.
#include "battle/units/base_attack.h"
#include "battle/units/projectile.h"
#include "enemies/bosses/boss_base.h"
#include "engine/core/json.h"
#include "engine/skeleton/skeleton.h"
#include "tests/battle/battle_fixture.h"

namespace {
// Large enough to outlast any attack here, yet an int still has room to add to it.
constexpr int kMuch = 1 << 29;

// The boss's own firing is put off, so harm to the tank comes from the one skill a test fires.
class BossAttacks : public BattleTest {
 protected:
  void SetUp() override {
    BattleTest::SetUp();
    flatGround();
    player = &tank({0, 1});
    player->maxHealth = player->currentHealth = kMuch;
    // With spawnCD at 0 the tank can be hurt from the start.
    player->spawnCD = 0;
  }
  BossBase& comes(const char* name, float away, int health = kMuch) {
    auto& boss = *instantiate(Template::named(std::string("Units/Bosses/") + name), {away, 1}).get<BossBase>();
    boss.InitializedStarts(health, 100, EWaveType::Main);
    frames(1);
    // Set after the first frame. Unlike clearing skillCf, this leaves the skills in place for
    // fire() to pick from.
    boss.spawnCD = 1e9f;  // it fires only when told
    return boss;
  }
  // The number is an index into skillCf and isn't checked, so the boss must have that many skills.
  // Speed and targets are the boss's own.
  static void fire(BossBase& boss, int skill) { boss.skillCf[skill]->attackType->OnShoot(100, boss.speedBullet, false, boss.layerTarget); }

  PlayerController* player = nullptr;
};
}  // namespace

TEST_F(BossAttacks, GunsHitTheHullFromNearAndFar) {
  for (const char* name : {"Colossus", "Devil", "Hydra"})
    for (float away : {8.0f, 12.0f, 16.0f}) {
      SCOPED_TRACE(name + std::string(", ") + std::to_string(away));
      BossBase& boss = comes(name, away);
      // The guns get 180 frames to turn towards the tank, as the shot goes where they point.
      for (int i = 0; i < 180; ++i, frames(1)) boss.aimAtPlayer();
      player->currentHealth = kMuch;
      fire(boss, 0);
      pass(2.5f);
      EXPECT_LT(player->currentHealth, kMuch);
      destroy(*boss.object);
      // The tank may have been pushed, so it goes back to 0 for the next distance, and a second
      // passes for remaining shots to go.
      player->object->setPosition(vec2(0, 1));
      pass(1);
    }
}

TEST_F(BossAttacks, AHeadBreaksOnceAndTheOtherTakesItsTurns) {
  BossBase& boss = comes("Hydra", 14, 101);
  // Half as much again is added to the maximum, rounded down: 101 + 50 = 151, while the boss
  // starts with 101.
  EXPECT_EQ(boss.maxHealth, 151);
  EXPECT_EQ(boss.currentHealth, 101);
  // 101 - 74 leaves 27, and both heads are whole. The flame takes one more, and at 26 a head
  // breaks and slot 2 gets the same skill as slot 0. The last 26 bring death.
  boss.TakeDamage(74, {0, 0}, 0);
  EXPECT_NE(boss.skillCf[0], boss.skillCf[2]);
  boss.TakeDamgeFlame(1);
  EXPECT_EQ(boss.skillCf[0], boss.skillCf[2]);
  int broken = 0;
  // Either head may be the one that breaks, so only the number of broken pieces is checked.
  for (const char* piece : {"MainBody/Broken1", "MainBody/Broken2"}) broken += boss.object->child(piece)->active();
  EXPECT_EQ(broken, 1);
  EXPECT_FALSE(boss.isDeath);
  boss.TakeDamage(26, {0, 0}, 0);
  EXPECT_TRUE(boss.isDeath);
}

TEST_F(BossAttacks, ABarrageStrikesWhoStandsStillAndMissesWhoDrivesOn) {
  BossBase& boss = comes("Colossus", 20);
  fire(boss, 4);
  pass(6);
  EXPECT_LT(player->currentHealth, kMuch);
  player->currentHealth = kMuch;
  fire(boss, 4);
  // The tank moves 1.5 seconds after the order to fire. By then the places to be hit must be
  // settled, or the barrage would follow it to 13.
  pass(1.5f);
  player->object->setPosition(vec2(13, 1));
  pass(5);
  EXPECT_EQ(player->currentHealth, kMuch);
}

TEST_F(BossAttacks, ItsBreathEndsWithTheDragon) {
  BossBase& boss = comes("Dragon", 9);
  // The event is raised by hand in place of the animation, which starts the breath at a known
  // moment.
  boss.skeletonAnimation->events("OnFire", 0);
  pass(2.3f);
  EXPECT_LT(player->currentHealth, kMuch);
  boss.Death(false);
  int left = player->currentHealth;
  pass(2);
  EXPECT_EQ(player->currentHealth, left);
}

TEST_F(BossAttacks, HypnosisEndsWithWhoeverCastIt) {
  // The caster goes in two ways: by Death, which leaves its object in the world, or destroyed
  // outright. Both must free the tank within a frame.
  for (bool shotDown : {true, false}) {
    BossBase& boss = comes("Hydra", 9);
    fire(boss, 1);
    pass(2.5f);
    ASSERT_TRUE(player->isHypnosis);
    if (shotDown)
      boss.Death(false);  // or the tank would roll backwards out of a won battle
    else
      destroy(*boss.object);
    frames(1);
    EXPECT_FALSE(player->isHypnosis);
    if (shotDown) destroy(*boss.object);
  }
}

TEST_F(BossAttacks, AFireballBurstsOnceAndIsGone) {
  BossBase& boss = comes("Hydra", 12);
  fire(boss, 2);
  int hits = 0;
  // health holds the lowest value seen, so each frame with a further loss counts as one hit. A
  // ball that burst twice would bring the count above 2.
  for (int i = 0, health = kMuch; i < 600; ++i, frames(1))
    if (player->currentHealth < health) health = player->currentHealth, ++hits;
  EXPECT_EQ(hits, 2) << "one for each ball";
  EXPECT_FALSE(find<Projectile>());
}

TEST_F(BossAttacks, ImpulsesHurtOnceEachAndSlowShotsSlow) {
  BossBase& boss = comes("Colossus", 14);
  std::unique_ptr<Object> gun(
      buildObject(parseJson(R"({ "Electrical_ImpulsesAttack": { "prefImpulse": "Units/Shots/Impulse", "bullTotal": 3, "shootDelay": 0.3,
      "gunPoint": "." } })",
                            "test"),
                  "test", "Gun"));
  // The attack is used without a boss: the built object serves as the pattern, and a copy of it
  // fires at the Colossus standing 3 further on.
  auto& impulses = *instantiate(*gun, {11, 2}).get<BaseAttack>();
  impulses.OnShoot(100, 0, false, layerMask({"Enemy"}));
  pass(3);
  // Three impulses of 100 each; one that hurt on every frame of contact would take more than 300.
  EXPECT_EQ(boss.currentHealth, kMuch - 300);
  EXPECT_FALSE(find<Projectile>());

  std::unique_ptr<Object> shell(buildObject(
      parseJson(R"({ "layer": "EnemiesProjectile", "Body": { "gravityScale": 0 }, "BulletSlow": {} })", "test"), "test", "Shell"));
  // At speed 10 from 5 away the shell arrives in about half a second, so the check at 0.6 falls
  // while the slowness still lasts.
  instantiate(*shell, {5, 1}).get<Projectile>()->Init({-1, 0}, 10, 10, layerMask({"Player"}), 0, {});
  pass(0.6f);
  EXPECT_TRUE(player->isSlow);
}

TEST_F(BossAttacks, AShockWaveThrowsWhoeverStaysInsideUntilItsUnitDies) {
  struct Case {
    float away;
    bool hurts, dies;
  };
  // A boss 3 away on either side and one 9 away hurt and throw the tank; 13 is out of reach. In
  // the last case the tank is within reach, but the boss dies before the wave strikes.
  for (Case each : {Case{3, true, false}, {-3, true, false}, {9, true, false}, {13, false, false}, {9, false, true}}) {
    SCOPED_TRACE(each.away);
    player->object->setPosition(vec2(0, 1));
    player->currentHealth = kMuch;
    BossBase& boss = comes("Strider", each.away);
    fire(boss, 3);
    pass(1.1f);
    EXPECT_EQ(player->currentHealth, kMuch) << "there is time to leave";
    if (each.dies) boss.Death(false);
    pass(1.5f);
    EXPECT_EQ(player->currentHealth < kMuch, each.hurts);
    // Counts positive when the tank flew away from the boss, on whichever side it stands: boss at
    // 3 and tank at -2 give 2, and so do boss at -3 and tank at 2.
    float thrown = -player->object->position().x * (each.away > 0 ? 1 : -1);
    EXPECT_EQ(thrown > 0.5f, each.hurts);
    EXPECT_LT(thrown, 9);
    destroy(*boss.object);
    pass(3);
  }
}
