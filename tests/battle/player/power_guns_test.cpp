// Flames and thunder: they burn as long as their power lasts, and only while they are fired.
#include "battle/attacks/power_guns.h"

#include "engine/core/json.h"
#include "engine/core/time.h"
#include "engine/stage/line.h"
#include "tests/battle/battle_fixture.h"

namespace {
// A tank with a flame gun and a thunder gun is built from JSON, and Burnt stands in for the
// enemies and adds up what reaches it. The tests fire through hold, which calls OnHoldAttack once
// before each frame, and then read Burnt or the powerAttack of the guns. SetUp gives the flames a
// damage of 8 and turns the thunder's off, so that a sum belongs to one gun; the test of the
// thunder does the reverse.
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

class PowerGunTest : public BattleTest {
 protected:
  void SetUp() override {
    BattleTest::SetUp();
    flatGround();
    // The JSON extends Tank_1, and the paths in it, such as "Guns/Muzzle", tie the guns to objects
    // of the same tree. The built object serves as the pattern that instantiate copies, and it
    // goes at the end of SetUp while the copy lives on.
    std::unique_ptr<Object> original(buildObject(Json::parse(R"({ "extends": "Units/Tanks/Tank_1",
      "PlayerController": { "thunder": "Guns/Thunder", "flameGun": "Guns/Flames" },
      "children": [ { "name": "Guns", "children": [
        { "name": "Muzzle", "at": [3, 1], "children": [ { "name": "Ahead", "at": [1, 0] }, { "name": "Jet", "Particles": { "effect": "Effects/dust", "playOnEnable": false } } ] },
        { "name": "Flames", "FlameGunAttack": { "FirePoint": "Guns/Muzzle", "RootBarrel": "Guns/Muzzle/Ahead", "VFXFlame": "Guns/Muzzle/Jet", "damageArea": [4, 2], "layerTarget": ["Enemy"] } },
        { "name": "Thunder", "ThunderAttack": { "FirePoint": "Guns/Muzzle", "MidlePoint": "Guns/Muzzle/Ahead", "m_LineRenderer": "Bolt" },
          "children": [ { "name": "Bolt", "active": false, "Line": {} } ] } ] } ] })"),
                                                 "a test", "Tank"));
    player = instantiate(*original, vec2(0, 1.2f)).get<PlayerController>();
    game->Player = player;
    player->Initialized();
    player->damage = 101;
    player->skillCf.clear();  // no shells
    flames().damage = 8;
    thunder().dameRate = 0;
    pass(0.5f);
  }
  FlameGunAttack& flames() { return *player->flameGun; }
  ThunderAttack& thunder() { return *player->thunder; }
  // Several colliders on one object let a test see whether a gun hurts an enemy once or once for
  // each collider that it touches.
  Burnt& enemy(vec2 away, int colliders = 1) {
    Object& object = make("Enemy");
    object.layer = layerNumber("Enemy");
    object.setPosition(player->object->position() + away);
    for (int i = 0; i < colliders; ++i) object.add<CircleCollider>().radius = 0.5f;
    return object.add<Burnt>();
  }
  void hold(int count) {
    // The flag stays set when hold returns, as if the finger still lay on the button. Tests that
    // need it released call OnEndAttack.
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
  Burnt &near = enemy({4, 1}, 3), &far = enemy({7.2f, 1});
  hold(15);
  EXPECT_GE(near.times, 3);
  EXPECT_LE(near.times, 15) << "not once for each of its colliders";
  // Three colliders could give up to 45 hits in 15 frames if they were counted singly. The sum
  // being times * 8 shows that no single hit was larger than the damage.
  EXPECT_EQ(near.taken, near.times * 8);
  hold(20);
  // After 35 frames in all the flames haven't come as far as 7.2, and after 50 they have: their
  // reach grows while they burn.
  EXPECT_EQ(far.times, 0) << "the fire isn't there yet";
  hold(15);
  EXPECT_GT(far.times, 0);
}

TEST_F(PowerGunTest, FlamesGoOutWhenNobodyFiresThem) {
  Burnt& near = enemy({4, 1});
  hold(20);
  player->TakeStun();  // nobody lets go of the button
  // The guns get two frames to notice the stun before the count is taken; the 60 frames after it
  // may add nothing, although OnHoldAttack is still called.
  hold(2);
  int before = near.times;
  hold(60);
  EXPECT_EQ(near.times, before);
  EXPECT_FALSE(thunder().m_LineRenderer->object->active());
}

TEST_F(PowerGunTest, APauseNeitherBurnsNorFillsThem) {
  Burnt& near = enemy({4, 1});
  hold(40);
  float left = flames().powerAttack, charge = thunder().powerAttack;
  int taken = near.taken;
  Freeze pause;
  pause.hold();
  // First the button is held through the pause, which must not use up power, then frames run
  // without any call, which must not fill it.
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
  // After 0.4 seconds at rest the display stands at 0.55. At that pace it would be full after
  // about 0.73 seconds, so at 0.9 it has to read exactly 1 and not more.
  EXPECT_NEAR(player->BulletReloadRate(), 0.55f, 0.03f);
  pass(0.5f);
  EXPECT_EQ(player->BulletReloadRate(), 1);
}

TEST_F(PowerGunTest, ThunderJumpsToFourAndWeakens) {
  flames().damage = 0;
  thunder().dameRate = 1;
  player->autoAttackBound.x = 60;
  std::vector<Burnt*> enemies;
  for (float away : {2.5f, 8.0f, 15.0f, 20.0f, 25.0f}) enemies.push_back(&enemy({away, 3}));
  hold(1);
  std::vector<int> taken;
  for (Burnt* each : enemies) taken.push_back(each->taken);
  // The damage of 101 falls by a fifth of the first blow with each jump and loses its fraction:
  // 80.8 gives 80, 60.6 gives 60 and 40.4 gives 40. The fifth enemy is out of jumps.
  EXPECT_EQ(taken, (std::vector{101, 80, 60, 40, 0})) << "the first stands beside the barrel";
  // The line has one point more than the four enemies struck.
  EXPECT_EQ(thunder().m_LineRenderer->points.size(), 5);
}
