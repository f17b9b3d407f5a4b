// Weapons that are more than a gun. Flames and thunder burn as long as their power lasts, and only while they are fired; mines, grenades,
// bombs and missiles hurt whom they should, once.
#include "battle/attacks/spike.h"
#include "battle/player/power_guns.h"
#include "battle/units/base_attack.h"
#include "engine/core/json.h"
#include "engine/core/time.h"
#include "engine/core/tween.h"
#include "engine/stage/line.h"
#include "tests/battle/battle_fixture.h"

namespace {
// A target that never dies and only keeps count. Both ways of being hurt end in the same sum, and
// a hit of zero damage isn't counted as one.
class Burnt : public Component, public CanTakeDamage {
 public:
  int taken = 0, times = 0;
  bool CheckCanTakeDamage(int) const override { return true; }
  void TakeDamage(int damage, vec2, float) override { TakeDamgeFlame(damage); }
  void TakeDamgeFlame(int damage) override {
    taken += damage;
    times += damage > 0;
  }
};
COMPONENT(Burnt, Component)

class WeaponTest : public BattleTest {
 protected:
  // Several colliders on one object show whether a weapon hurts a unit once or once for each
  // collider it finds.
  Burnt& enemy(vec2 at, int colliders = 1) {
    Object& object = make("Enemy");
    object.layer = layerNumber("Enemy");
    object.setPosition(at);
    for (int i = 0; i < colliders; ++i) object.add<CircleCollider>().radius = 0.5f;
    return object.add<Burnt>();
  }
  Object& built(const std::string& json, vec2 at) {
    // The built object is only the pattern for the copy and is freed on return.
    std::unique_ptr<Object> original(buildObject(Json::parse(json), "a test", "Built"));
    return instantiate(*original, at);
  }
  // Flies from there in that direction, with a damage of 100.
  Projectile& shot(const std::string& kind, const std::string& fields, vec2 at, vec2 way) {
    // The null takes away the Projectile that the Shell brings along, so that the kind under test
    // is the one that get finds.
    Projectile& made = *built(R"({ "extends": "Units/Shots/Shell", "CircleCollider": { "radius": 0.3 }, "Projectile": null, ")" + kind +
                                  R"(": { "sprBullet": "Look", )" + fields + " } }",
                              at)
                            .get<Projectile>();
    made.Init(way, 100, 1, layerMask({"Enemy", "Ground"}), 0, nullptr);
    return made;
  }
};

class PowerGunTest : public WeaponTest {
 protected:
  void SetUp() override {
    BattleTest::SetUp();
    flatGround();
    player = built(R"({ "extends": "Units/Tanks/Tank_1",
      "PlayerController": { "thunder": "Guns/Thunder", "flameGun": "Guns/Flames" },
      "children": [ { "name": "Guns", "children": [
        { "name": "Muzzle", "at": [3, 1], "children": [ { "name": "Ahead", "at": [1, 0] }, { "name": "Jet", "Particles": { "effect": "Effects/dust", "playOnEnable": false } } ] },
        { "name": "Flames", "FlameGunAttack": { "FirePoint": "Guns/Muzzle", "RootBarrel": "Guns/Muzzle/Ahead", "VFXFlame": "Guns/Muzzle/Jet", "damageArea": [4, 2], "layerTarget": ["Enemy"] } },
        { "name": "Thunder", "ThunderAttack": { "FirePoint": "Guns/Muzzle", "MidlePoint": "Guns/Muzzle/Ahead", "m_LineRenderer": "Bolt" },
          "children": [ { "name": "Bolt", "active": false, "Line": {} } ] } ] } ] })",
                   vec2(0, 1.2f))
                 .get<PlayerController>();
    battle.Player = player;
    player->Initialized();
    // 101 rather than 100, so that the weakened shares of the thunder aren't whole numbers and
    // their rounding shows.
    player->damage = 101;
    player->skillCf.clear();  // no shells
    flames().damage = 8;
    // The thunder does no harm unless a test turns it up, so what the enemies take comes from the
    // flames.
    thunder().dameRate = 0;
    pass(0.5f);
  }
  FlameGunAttack& flames() { return *player->flameGun; }
  ThunderAttack& thunder() { return *player->thunder; }
  // Measured from the tank, wherever it has come to rest on the ground.
  Burnt& ahead(vec2 away, int colliders = 1) { return enemy(player->object->position() + away, colliders); }
  // Plays a button held down for that many frames. It never lets go: the flag stays set
  // afterwards, which the tests of stun and pause rely on.
  void hold(int count) {
    player->isHoldShoot = true;
    for (int i = 0; i < count; ++i) {
      player->OnHoldAttack();
      frames(1);
    }
  }

  Ref<PlayerController> player;
};
}  // namespace

TEST_F(PowerGunTest, FlamesGrowAndBurnEachOnceAFrame) {
  Burnt &near = ahead({4, 1}, 3), &far = ahead({7.2f, 1});
  hold(15);
  EXPECT_GE(near.times, 3);
  EXPECT_LE(near.times, 15) << "not once for each of its colliders";
  // Each hit is worth exactly the 8 set above, so nothing else has hurt it.
  EXPECT_EQ(near.taken, near.times * 8);
  // After 35 frames in all the fire must not have reached 7.2 ahead, and after 50 it must have.
  hold(20);
  EXPECT_EQ(far.times, 0) << "the fire isn't there yet";
  hold(15);
  EXPECT_GT(far.times, 0);
}

TEST_F(PowerGunTest, FlamesGoOutWhenNobodyFiresThem) {
  Burnt& near = ahead({4, 1});
  hold(20);
  player->TakeStun();  // nobody lets go of the button
  hold(2);
  // Counted after two more frames, which leaves the flames time to go out.
  int before = near.times;
  hold(60);
  EXPECT_EQ(near.times, before);
  EXPECT_FALSE(thunder().m_LineRenderer->object->active());
}

TEST_F(PowerGunTest, APauseNeitherBurnsNorFillsThem) {
  Burnt& near = ahead({4, 1});
  hold(40);
  float left = flames().powerAttack, charge = thunder().powerAttack;
  int taken = near.taken;
  Freeze pause;
  pause.hold();
  // Held frames during the pause must not use up power, and the frames without a call after them
  // must not refill it.
  hold(60);
  EXPECT_FLOAT_EQ(flames().powerAttack, left) << "the button is still held";
  frames(60);
  EXPECT_FLOAT_EQ(flames().powerAttack, left);
  EXPECT_FLOAT_EQ(thunder().powerAttack, charge);
  EXPECT_EQ(near.taken, taken);
}

TEST_F(PowerGunTest, TheyRunEmptyAndFillUpAtRest) {
  hold(130);
  EXPECT_LE(flames().powerAttack, 0);
  EXPECT_FALSE(flames().active);
  EXPECT_EQ(player->BulletReloadRate(), 0);
  player->OnEndAttack();
  pass(0.4f);
  // A little over half is back after 0.4 seconds. After 0.9 it must be exactly 1, so the filling
  // stops at the top.
  EXPECT_NEAR(player->BulletReloadRate(), 0.55f, 0.03f);
  pass(0.5f);
  EXPECT_EQ(player->BulletReloadRate(), 1);
}

TEST_F(PowerGunTest, ThunderJumpsToFourAndWeakens) {
  // With the flames harmless and the thunder at its full rate, the numbers below are the thunder's
  // alone.
  flames().damage = 0;
  thunder().dameRate = 1;
  // The reach is wide enough for all five, so the fifth is spared by the limit on jumps and not by
  // its distance.
  player->autoAttackBound.x = 60;
  std::vector<Burnt*> enemies;
  for (float away : {2.5f, 8.0f, 15.0f, 20.0f, 25.0f}) enemies.push_back(&ahead({away, 3}));
  hold(1);
  std::vector<int> taken;
  for (Burnt* each : enemies) taken.push_back(each->taken);
  // Each jump loses a fifth of the first damage, and fractions are cut off: 101, then 80.8, 60.6
  // and 40.4 become 80, 60 and 40.
  EXPECT_EQ(taken, (std::vector{101, 80, 60, 40, 0})) << "the first stands beside the barrel";
  EXPECT_EQ(thunder().m_LineRenderer->points.size(), 5);
}

// --- shots -------------------------------------------------------------------------------------------------------------------------------
TEST_F(WeaponTest, AMineCountsDownWhereItLands) {
  flatGround();
  Burnt& near = enemy({1.2f, 0.5f});
  shot("Mine", R"("LifeTime": 5, "timeDelay": 1, "explosionRadius": 3)", {0, 1}, {0, -1});
  pass(1);
  EXPECT_EQ(near.taken, 0);
  pass(1);
  EXPECT_EQ(near.times, 1);
  pass(4);
  EXPECT_EQ(near.times, 1);
  EXPECT_FALSE(find<Projectile>());
}
// Both mines fly straight through the enemy's place with gravity off. The one that may wait passes
// without harm, the other goes off at the touch.
TEST_F(WeaponTest, OnlyAContactMineGoesOffInFlight) {
  for (bool waits : {true, false}) {
    Burnt& met = enemy({2, 20});
    Projectile& mine =
        shot("Mine", std::string(R"("LifeTime": 2, "explosionRadius": 2, "canDelay": )") + (waits ? "true" : "false"), {0, 20}, {12, 0});
    mine.get<Body>()->gravityScale = 0;
    pass(1);
    EXPECT_EQ(met.times, waits ? 0 : 1);
    destroy(*met.object);
    // Long enough for the waiting mine to be gone before the next round begins.
    pass(2);
  }
}

// The damage is 100 divided by the distance, and at most four times 100: 50 at 2, 200 at 0.5, 25
// at 4, and 400 where the division would run away.
TEST_F(WeaponTest, AGrenadeHurtsTheNearerTheMore) {
  struct {
    float distance;
    int hurt;
  } cases[] = {{2, 50}, {0.5f, 200}, {4, 25}, {0, 400}};
  // The victim stands above the grenade at the given distance, while the wall to the right stops
  // the flight almost at once, so the distance hardly changes.
  for (auto [distance, hurt] : cases) {
    Burnt& victim = enemy({0, 20 + distance}, 2);
    Object& wall = make("Wall");  // it strikes this one, which can't be hurt
    wall.layer = layerNumber("Ground");
    wall.setPosition({0.9f, 20});
    wall.add<CircleCollider>().radius = 0.5f;
    Projectile& grenade = shot("Grenade", R"("delayExPlosion": 0.2, "explosionRadius": 5)", {0, 20}, {1, 0});
    grenade.get<Body>()->gravityScale = 0;
    pass(1);
    EXPECT_NEAR(victim.taken, hurt, 2) << distance;
    EXPECT_EQ(victim.times, 1) << "not for each of its colliders";
    destroy(*victim.object);
    destroy(wall);
    pass(3);
    EXPECT_FALSE(find<Projectile>());
  }
}

TEST_F(WeaponTest, AClusterBombOpensByItsClockOrWhereItStrikes) {
  for (bool strikes : {false, true}) {
    // The enemy stands either in the bomb's way or far out of its reach, so that one round tests
    // the strike and the other the clock.
    Burnt& victim = enemy({strikes ? 2.0f : 50.0f, 20});
    Object& sky = make("Sky");
    // The bomb is itself a child of the sky, hence one less.
    auto splinters = [&] { return sky.children().size() - 1; };
    Projectile& bomb =
        shot("BulletsHatch", R"("timeExplode": 0.8, "miniBullet": "Units/Shots/Shell", "miniBulletNum": 6)", {0, 20}, {10, 0});
    bomb.get<Body>()->gravityScale = 0;
    bomb.object->setParent(&sky);
    pass(0.5f);
    // Half a second is before the clock's 0.8, so by now it may have opened only if it struck. At
    // 0.9 seconds both must be open.
    EXPECT_EQ(splinters() >= 6, strikes);
    EXPECT_EQ(victim.taken >= 100, strikes);
    pass(0.4f);
    EXPECT_GE(splinters(), 6);
    destroy(victim);
    pass(5);
    EXPECT_FALSE(find<Projectile>());
  }
}

// The enemy is 4 above the line of flight, far more than both radii together (0.8), so a straight
// missile would miss. At the start it is about 10.8 away, within the search range of 12.
TEST_F(WeaponTest, AMissileBendsTowardsWhomItPasses) {
  Burnt& aside = enemy({10, 24});
  shot("SmartMissle2D", R"("LifeTime": 3, "m_searchRange": 12, "m_guidanceIntensity": 2)", {0, 20}, {16, 0}).get<Body>()->gravityScale = 0;
  pass(2);
  EXPECT_EQ(aside.taken, 100);
}

TEST_F(WeaponTest, AMissileThatWasOnlyPushedOffSeesAsFar) {
  // The torpedo leaves straight upwards from the aim, and the enemy is 11 to the side and about 15
  // away, so it is hit only if the torpedo sees that far and turns.
  Burnt& far = enemy({11, 31});
  Object& pod = built(R"({ "children": [ { "name": "Aim", "at": [0, 1] } ], "ConeHommingMissleAttack": { "bullet": "Units/Shots/Torpedo",
    "speed": 2, "shootOrigin": ".", "gunPoint": "Aim" } })",
                      {0, 20});
  pod.get<BaseAttack>()->OnShoot(100, 0, false, layerMask({"Enemy"}));
  pass(3);
  EXPECT_EQ(far.taken, 100);
}

TEST_F(WeaponTest, ABeamBurnsNobodyWhileTheGameStandsStill) {
  Burnt& victim = enemy({5, 20});
  Object& gun = built(R"({ "children": [ { "name": "Aim", "at": [1, 0] }, { "name": "Beam", "active": false, "Line": {} } ],
    "LaserFixedDir": { "shootOrigin": ".", "gunPoint": "Aim", "lineRenderer": "Beam", "laserDuration": 1 } })",
                      {0, 20});
  gun.get<BaseAttack>()->OnShoot(100, 0, false, layerMask({"Enemy"}));
  // Each round has one frame that runs and one that stands still. The pause ends with its round,
  // and the last check shows that the beam did burn in between.
  for (int i = 0; i < 60; ++i) {
    frames(1);
    int burnt = victim.times;
    Freeze pause;
    pause.hold();
    frames(1);
    ASSERT_EQ(victim.times, burnt);
  }
  EXPECT_GT(victim.times, 5);
}

// With equal limits the height is fixed at 2. It waits 0.1 and grows for 0.2, so it is full at
// 0.32. Its second ends at 1.3: at 1.42 it is still there, fading, and at 1.62 it is gone.
TEST_F(WeaponTest, AGrownSpikeStandsAndFades) {
  Ref<Spike> spike = built(R"({ "layer": "AlliesProjectile", "Body": { "kind": "Kinematic" }, "Sprite": { "picture": "Shots/shell" },
    "Spike": { "delay": 0.1, "scaleDuration": 0.2, "duration": 1, "heightMin": 2, "heightMax": 2 } })",
                           {0, 20})
                         .get<Spike>();
  spike->Initialized(75, 1, layerMask({"Enemy"}), 0, nullptr);
  pass(0.32f);
  EXPECT_NEAR(spike->object->scale().x, 2, 0.01f);
  pass(1.1f);
  EXPECT_TRUE(spike);
  pass(0.2f);
  EXPECT_FALSE(spike);
}

// A template that gives an inherited weapon another kind must take the old one away, or that one goes on firing.
TEST_F(WeaponTest, NoUnitHasTwoWeaponsInOnePlace) {
  for (Template unit : templatesIn("Units")) {
    if (unit.path().find('.') != std::string::npos || !unit.get<BaseAttack>()) continue;  // no skeletons
    // A copy is searched with all its children, since a unit may carry several weapons as long as
    // each has its own object.
    for (BaseAttack* attack : instantiate(unit).all<BaseAttack>()) {
      int here = 0;
      // The cast also counts weapons of any class derived from BaseAttack, which a comparison of
      // exact types would miss.
      for (Component* other : attack->object->components()) here += dynamic_cast<BaseAttack*>(other) != nullptr;
      EXPECT_EQ(here, 1) << unit.path() << ": " << attack->object->name;
    }
    world().clear();
  }
}

// --- volleys -----------------------------------------------------------------------------------------------------------------------------
TEST_F(WeaponTest, HomingMissilesFindWhoFliesAndWaveShotsKeepTheirWay) {
  flatGround();
  Burnt& flies = enemy({14, 9});
  Object& guns = built(R"({ "children": [ { "name": "Muzzle", "children": [ { "name": "Behind", "at": [-1, 0] } ] },
    { "name": "Homing", "HomingMissle": { "bullet": "Units/Shots/Rocket", "speed": 24, "layerDetect": ["Enemy"], "shootOrigin": "Muzzle", "gunPoint": "Muzzle/Behind" } },
    { "name": "Waves", "SinceWave": { "bullet": "Units/Shots/Bullet", "speed": 1300, "frequency": 16, "magnitude": 7, "shootOrigin": "Muzzle", "gunPoint": "Muzzle/Behind" } } ] })",
                       {0, 2});
  guns.child("Homing")->get<BaseAttack>()->OnShoot(100, 0, false, layerMask({"Enemy", "Ground"}));
  pass(2);
  EXPECT_EQ(flies.taken, 100);
  // Level with the muzzle, unlike the first enemy at 9, so the wave shot must swing about its line
  // and not drift off it.
  Burnt& stands = enemy({14, 2});
  guns.child("Waves")->get<BaseAttack>()->OnShoot(100, 0, false, layerMask({"Enemy", "Ground"}));
  pass(2);
  EXPECT_EQ(stands.taken, 100);
  pass(3);
  EXPECT_FALSE(find<Projectile>());
}
