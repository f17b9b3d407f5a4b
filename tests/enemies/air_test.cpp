// All that flies, in a real battle over a tank that stands still, and what helps the tank.
#include "ads/ads_helper.h"
#include "ads/simulated/simulated_ads.h"
#include "base/saved.h"
#include "battle/drops/item_manager.h"
#include "battle/level/repair_kit.h"
#include "battle/player/helper_skills.h"
#include "battle/units/projectile.h"
#include "enemies/air/base_plane.h"
#include "enemies/ground/single_enemy.h"
#include "engine/core/time.h"
#include "engine/stage/camera.h"
#include "tests/enemies/real_battle.h"

namespace {
// The tests read harm as any fall of the tank's health below kMuch. maxHealth is raised along with
// it, as a repair crate heals by a share of the maximum.
class Air : public RealBattle {
 protected:
  void SetUp() override {
    WorldTest::SetUp();
    start(2);
    ItemManager::Instance()->SetListDropItem({});  // gold stays for the next one that falls
    pass(2);
    player().maxHealth = player().currentHealth = kMuch;
  }
  // Puts a tank 9 ahead of the player and anything else at the point where planes enter, then
  // hands it to the map's list as a PLANE before its health and wave type are set. The result is a
  // plain reference, so a test in which the unit may vanish by itself must keep it in a Ref.
  static Object& comes(Template unit, int health, EWaveType type = EWaveType::Main) {
    vec2 place = unit.get<BaseTank>() ? player().object->position() + vec2(9, 1) : map().spawnEnemy->pointSpawnPlane();
    Object& made = instantiate(unit, place, 0, map().object);
    map().AddToList(dynamic_cast<Component&>(*made.get<BaseEnemy>()), TypeEnemy::PLANE);
    made.get<BaseEnemy>()->InitializedStarts(health, 100, type);
    return made;
  }
};
}  // namespace

TEST_F(Air, EachHurtsWhoStandsStillCountsOnceAndLeavesNothingBehind) {
  // Without a healer no repair crate comes to mend the tank or to upset the count of objects.
  map().planeHealer = {};
  for (Template unit : templatesIn("Units/Air")) {
    if (unit.path().find('.') != std::string_view::npos || unit.path() == "Units/Air/AirStrike" || !unit.get<BaseEnemy>()) continue;
    SCOPED_TRACE(std::string(unit.path()));
    player().currentHealth = kMuch;
    int before = objects(), kills = battle.enemyKill;
    // The Ref turns false once the object is destroyed. That tells a plane that flew off by
    // itself, which adds no kill, from one that has yet to be shot down.
    Ref<Object> enemy = &comes(unit, kMuch);
    pass(17);
    EXPECT_LT(player().currentHealth, kMuch);
    int beaten = enemy ? 1 : 0;  // the bomber has left
    // The second blow falls on a unit that the first has already killed, and enemyKill must still
    // rise by one only. The Ref is asked each time, as the object may be gone.
    for (int twice = 0; twice < 2; ++twice)
      if (enemy) enemy->get<CanTakeDamage>()->TakeDamgeFlame(kMuch);  // flames don't ask whether it lives
    pass(22);
    EXPECT_FALSE(enemy);
    // 22 seconds are enough for wreck, shots and effects to go, so even one object left over fails
    // here.
    EXPECT_EQ(objects(), before);
    EXPECT_EQ(battle.enemyKill, kills + beaten);
  }
}

TEST_F(Air, APauseHoldsThemStill) {
  Object& wasp = comes(Template::named("Units/Air/Wasp"), kMuch);
  Object& sight = *wasp.child("MainBody/Figure/Sight");
  // Ten pauses, half a second of flight apart, catch the wasp in different poses.
  for (int i = 0; i < 10; ++i) {
    pass(0.5f);
    Freeze pause;
    pause.hold();
    // One halted frame goes by before the pose is noted, so only movement during the pause itself
    // counts. The comparison after 30 more frames is exact.
    frames(1);
    vec2 aims = sight.position();
    float leans = wasp.angle();
    frames(30);
    ASSERT_EQ(sight.position(), aims);
    ASSERT_EQ(wasp.angle(), leans);
  }
}

TEST_F(Air, WhoHoversStaysAheadOfATankThatDrivesOn) {
  for (const char* name : {"Units/Air/Zeppelin", "Units/Air/Wasp"}) {
    Object& plane = comes(Template::named(name), kMuch);
    pass(3);
    float from = player().object->position().x;
    for (int i = 0; i < 8 * 60; ++i) {
      // The order to drive is given anew before each frame.
      player().horizontalMove = 1;
      frames(1);
      ASSERT_GT(plane.position().x, player().object->position().x + 3) << name << " at frame " << i;
    }
    // Shows that the tank really drove; staying ahead of one that stood still would prove nothing.
    EXPECT_GT(player().object->position().x, from + 30);
    plane.get<BasePlane>()->Death(true);
  }
}

TEST_F(Air, ARaiderThatNobodyShootsEndsItsWaveByItself) {
  int kills = battle.enemyKill;
  // With so little health to share out, rounding could leave the raider with none, and it would
  // begin dead.
  Ref<Object> raider = &comes(Template::named("Units/Air/Raider"), 3);
  EXPECT_EQ(raider->get<BasePlane>()->currentHealth, 1) << "never none from the start";
  // No shot is fired here, yet the raider must be gone in time and count as a kill, unlike a
  // bomber that merely leaves.
  pass(45);
  EXPECT_FALSE(raider);
  EXPECT_EQ(battle.enemyKill, kills + 1);
}

TEST_F(Air, TheZeppelinCrossesWithBombsAndNobodyWaitsForItsReturn) {
  map().planeHealer = {};
  int before = objects();
  auto& ship = *comes(Template::named("Units/Air/Zeppelin"), kMuch).get<BasePlane>();
  auto inSight = [&] { return Camera::main()->view().contains(ship.object->position()); };
  pass(3);
  for (int i = 0; i < 20; ++i, pass(1)) ASSERT_TRUE(inSight()) << "alone it stays";

  // The 1000 serves as a mark: when the ship returns it must lack exactly this much, so it was
  // neither healed nor replaced while away.
  ship.TakeDamage(1000, {0, 0}, 0);
  // With no skills left, harm to the tank can come from the bombs alone, since the Heavy's damage
  // is set to 0 as well.
  ship.skillCf.clear();  // but for its bombs
  pass(3);
  // In the first round the Heavy lives on: the ship is still away 6 seconds after leaving but back
  // after 14. In the second the Heavy dies 2 seconds after the ship has left, and the ship must be
  // back within 4 more.
  for (bool othersStay : {true, false}) {
    Object& other = comes(Template::named("Units/Enemies/Heavy"), kMuch);
    other.get<BaseTank>()->damage = 0;
    player().currentHealth = kMuch;
    // Waits at most 1200 frames for the ship to leave the view; the assertion after it tells a
    // departure from a wait that ran out.
    for (int i = 0; i < 20 * 60 && inSight(); ++i) frames(1);
    ASSERT_FALSE(inSight());
    EXPECT_LT(player().currentHealth, kMuch);
    pass(2);
    EXPECT_FALSE(ship.worthAShot());
    if (!othersStay) other.get<BaseTank>()->Death(true);
    pass(4);
    EXPECT_EQ(inSight(), !othersStay);
    pass(8);
    EXPECT_TRUE(inSight());
    EXPECT_EQ(ship.currentHealth, ship.maxHealth - 1000);
    // The Heavy must go before the next round brings its own, or the ship would still have company
    // when that one dies.
    if (othersStay) other.get<BaseTank>()->Death(true);
  }
  // A unit of the Sub type must send the ship off on its bombing run just as one of the Main type
  // does.
  Object& other = comes(Template::named("Units/Enemies/Heavy"), kMuch, EWaveType::Sub);  // its fleet
  other.get<BaseTank>()->damage = 0;
  player().currentHealth = kMuch;
  // Stops at the first hit, so the ship is killed in the middle of its run and the bombs still
  // about must vanish too.
  for (int i = 0; i < 20 * 60 && player().currentHealth == kMuch; ++i) frames(1);
  EXPECT_LT(player().currentHealth, kMuch);
  ship.Death(true);  // among its bombs
  other.get<BaseTank>()->Death(true);
  pass(12);
  EXPECT_EQ(objects(), before);
}

TEST_F(Air, OfTwoZeppelinsOneAlwaysStays) {
  map().planeHealer = {};
  Object& one = comes(Template::named("Units/Air/Zeppelin"), kMuch);
  Object& other = comes(Template::named("Units/Air/Zeppelin"), kMuch);
  pass(5);
  auto inSight = [](Object& ship) { return Camera::main()->view().contains(ship.position()); };
  bool left = false;
  for (int i = 0; i < 50; ++i, pass(1)) {
    ASSERT_TRUE(inSight(one) || inSight(other));
    // Remembers whether either ship was ever out of view. Without this the test would also pass if
    // both just hovered for the whole 50 seconds.
    left |= !inSight(one) || !inSight(other);
  }
  EXPECT_TRUE(left);
}

TEST_F(Air, TheFlyingBoatBringsACrateThatHealsWhenShot) {
  ASSERT_TRUE(map().planeHealer);
  // Gives the flying boat up to 2400 frames to drop its crate and goes on as soon as there is one.
  for (int i = 0; i < 40 * 60 && !find<RepairKit>(); ++i) frames(1);
  Ref<RepairKit> kit = find<RepairKit>();
  ASSERT_TRUE(kit);
  pass(5);
  ASSERT_TRUE(kit);
  EXPECT_NEAR(kit->object->position().y, player().object->position().y, 3) << "it has landed";
  player().currentHealth = kMuch;
  // The tank's targets follow its health only when a frame has run, hence one frame after each
  // change.
  frames(1);
  EXPECT_FALSE(player().layerTarget.has(kit->object->layer)) << "a stray shot would waste it";
  player().currentHealth = 100;
  frames(1);
  EXPECT_TRUE(player().layerTarget.has(kit->object->layer)) << "else no shot finds it";
  kit->TakeDamage(1, {0, 0}, 0);
  // The crate gives a quarter of maxHealth on top of what is left: 100 becomes kMuch / 4 + 100.
  EXPECT_EQ(player().currentHealth, kMuch / 4 + 100);
  pass(0.1f);
  EXPECT_FALSE(kit);

  player().currentHealth = 100;
  // This crate appears right at the tank and must heal by touch, without a shot.
  Ref<Object> onTheWay = &instantiate(Template::named("Units/Air/RepairKit"), player().object->position(), 0, map().object);
  pass(0.2f);
  EXPECT_FALSE(onTheWay) << "the tank stands on it";
  EXPECT_GT(player().currentHealth, 100);

  Object& paid = instantiate(Template::named("Units/Air/RepairKit"), player().object->position() + vec2(12, 3), 0, map().object);
  // The crate's layer as it was made. A refused film takes the crate out of the tank's targets for
  // a while, and 7 seconds later it must have this layer again.
  int aimedAt = paid.layer;
  // After these settings a shot only makes the crate offer a film: offers() turns true and the
  // health stays at 100.
  Saved<int>{"free_repair_kit", 0} = 2;
  Saved<int>{"mem_ads_count_showGift", 0} = 9;
  adTest = AdTest::refuse;
  player().currentHealth = kMuch;
  pass(2);
  EXPECT_FALSE(player().layerTarget.has(paid.layer)) << "a stray shot would call a film for nothing";
  player().currentHealth = 100;
  pass(0.1f);
  EXPECT_EQ(paid.layer, aimedAt);
  paid.get<RepairKit>()->TakeDamage(1, {0, 0}, 0);
  EXPECT_TRUE(paid.get<RepairKit>()->offers());
  paid.get<RepairKit>()->Watch();
  EXPECT_EQ(player().currentHealth, 100) << "there is no film to pay with";
  EXPECT_FALSE(player().layerTarget.has(paid.layer)) << "it doesn't stop the next shots";
  pass(7);
  EXPECT_EQ(paid.layer, aimedAt);

  adTest = AdTest::late;
  paid.get<RepairKit>()->TakeDamage(1, {0, 0}, 0);
  pass(5);
  EXPECT_EQ(player().currentHealth, 100) << "a shot alone starts no film";
  paid.get<RepairKit>()->Watch();
  // The crate goes while its film is still running, so the reward must reach the tank without
  // touching the crate.
  destroy(paid);
  pass(12);
  EXPECT_GT(player().currentHealth, 100) << "the film was watched, though the crate was left behind";
  // adTest outlives this test, so it is put back for those that follow.
  adTest = AdTest::ok;
}

TEST_F(Air, NoCrateFallsBehindWhoeverStandsBeforeTheTank) {
  Ref<Object> boss = &comes(Template::named("Units/Bosses/Rhino"), kMuch);
  for (int i = 0; i < 40 * 60 && !find<RepairKit>(); ++i) {
    // The health is filled up before each frame, so the boss can't finish the tank while the crate
    // is awaited.
    player().currentHealth = kMuch;
    frames(1);
  }
  Ref<RepairKit> kit = find<RepairKit>();
  ASSERT_TRUE(kit && boss);
  EXPECT_LT(kit->object->position().x, boss->position().x) << "where no shot reaches it";
}

TEST_F(Air, NobodyFiresAtAWreck) {
  comes(Template::named("Units/Air/Wasp"), kMuch);
  pass(12);
  // Proves that the wasp does fire at a living tank, else the silence afterwards would mean
  // nothing.
  EXPECT_LT(player().currentHealth, kMuch);
  player().isDeath = true;
  pass(3);  // what was in the air
  // Looks every tenth of a second for 6 seconds, so that a short-lived shot is hardly missed.
  for (int i = 0; i < 60; ++i) {
    pass(0.1f);
    ASSERT_FALSE(find<Projectile>());
  }
}

TEST_F(Air, TheShieldSwallowsAllHarmUntilThreeSecondsAfterTheLastPress) {
  auto helpers = player().getInChildren<HelperSkills>();
  ASSERT_TRUE(helpers);
  helpers->PressSkill(SkillHelp::Shield);
  // The second press comes at 2.9 seconds, so the shield must last until 5.9 and not end at 3. The
  // bubble is looked at after 4.9 seconds, blows are swallowed at 5.8 and hurt again at 6.1.
  pass(2.9f);
  helpers->PressSkill(SkillHelp::Shield);
  pass(2);
  EXPECT_GT(helpers->shield->child("Bubble")->scale().x, 0.9f) << "it is seen as long as it lasts";
  pass(0.9f);
  EXPECT_FALSE(player().hearsBlows()) << "the shield has a sound of its own";
  player().TakeDamage(100, {1, 0}, 0);
  player().TakeDamgeFlame(100);
  EXPECT_EQ(player().currentHealth, kMuch);
  pass(0.3f);
  EXPECT_TRUE(player().hearsBlows());
  player().TakeDamage(100, {1, 0}, 0);
  EXPECT_EQ(player().currentHealth, kMuch - 100);
}

TEST_F(Air, TheAirStrikeHitsAllThatStandAheadAndNotThePlayer) {
  int before = objects();
  std::vector<Ref<BaseTank>> enemies;
  for (float away : {9.0f, 14.0f, 19.0f}) {
    Object& made = instantiate(Template::named("Units/Enemies/Heavy"), player().object->position() + vec2(away, 1), 0, map().object);
    // The second number is 0 here, not 100 as in comes(), since the tank must end the test with
    // its health untouched.
    made.get<BaseEnemy>()->InitializedStarts(kMuch, 0, EWaveType::Main);
    enemies.push_back(made.get<BaseTank>());
  }
  pass(1.5f);
  // Stunned, the three stay about where they stand until the strike arrives.
  for (Ref<BaseTank> enemy : enemies) enemy->TakeStun();
  player().getInChildren<HelperSkills>()->PressSkill(SkillHelp::AirStrike);
  pass(6);
  for (Ref<BaseTank> enemy : enemies) {
    // The loss must exceed the player's damage, so that a single hit from the tank's own gun
    // doesn't pass for the strike.
    EXPECT_LT(enemy->currentHealth, kMuch - player().damage) << enemy->object->position().x - player().object->position().x;
    enemy->Death(true);
  }
  EXPECT_EQ(player().currentHealth, kMuch);
  pass(10);
  EXPECT_EQ(objects(), before);
}

TEST_F(Air, AMineThatWasTouchedOnceGoesOffOnce) {
  Object& made = instantiate(Template::named("Units/Shots/AirMine"), player().object->position() + vec2(2, 1), 0, map().object);
  auto& mine = *made.get<Projectile>();
  // The same mine is set up twice: first against enemies, when the tank beside it must not set it
  // off, then against the player. From then on it still flies after 0.2 seconds and has burst by
  // 1.2.
  mine.Init({0, 0}, 1000, 0, layerMask({"Enemy"}), 0, {});
  pass(1.5f);
  EXPECT_TRUE(mine.flying()) << "it isn't meant for him";
  mine.Init({0, 0}, 1000, 0, layerMask({"Player"}), 0, {});
  pass(0.2f);
  EXPECT_TRUE(mine.flying());
  pass(1);
  // The health after the blast is kept, as a second blast in the next 2 seconds would lower it
  // further.
  int health = player().currentHealth;
  EXPECT_LT(health, kMuch);
  pass(2);
  EXPECT_EQ(player().currentHealth, health);
}
