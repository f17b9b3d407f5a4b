// Every unit in a real battle, on its flat first stretch.
#include "battle/drops/item_manager.h"
#include "battle/units/base_attack.h"
#include "battle/units/projectile.h"
#include "data/tanks.h"
#include "enemies/ground/single_enemy.h"
#include "engine/input/input.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "tests/enemies/real_battle.h"

namespace {
class Battlefield : public RealBattle {
 protected:
  void SetUp() override {
    WorldTest::SetUp();
    start(1);
    map().planeHealer = {};
    ItemManager::Instance()->SetListDropItem({});  // gold stays for the next one that falls
    pass(1);
  }
  // Far more than any attack takes, so nobody dies by chance, and any loss shows as health below
  // kMuch.
  static void strengthen(BaseTank& tank) { tank.maxHealth = tank.currentHealth = kMuch; }

  // Stands `away` ahead of the player and a little above the ground, with health that lasts. A
  // test that wants it to die calls Death or gives it new health.
  SingleEnemy& enemy(Template unit, float away) {
    Object& made = instantiate(unit, player().object->position() + vec2(away, 1), 0, map().object);
    auto& enemy = *made.get<SingleEnemy>();
    enemy.InitializedStarts(kMuch, 100, EWaveType::Main);
    map().AddToList(enemy, enemy.type);
    return enemy;
  }
  static bool isUnit(Template unit) {
    bool own = unit.path().find('.') == std::string_view::npos;  // else a skeleton
    return own && unit.path() != "Units/Enemies/Base" && unit.get<SingleEnemy>();
  }
};
}  // namespace

TEST_F(Battlefield, EachSkillOfEachEnemyHurts) {
  for (Template unit : templatesIn("Units/Enemies")) {
    if (!isUnit(unit)) continue;
    for (size_t skill = 0; skill < unit.get<SingleEnemy>()->skillCf.size(); ++skill) {
      SCOPED_TRACE(std::string(unit.path()) + ", skill " + std::to_string(skill));
      strengthen(player());
      int before = objects();
      // Two beyond the radius in which it notices the player, so it first has to drive up by
      // itself. The radius is read from the template, as the enemy doesn't exist yet.
      SingleEnemy& shooter = enemy(unit, unit.get<SingleEnemy>()->detectRadius + 2);
      // As its one skill, this is what it must use, so a harmless skill can't hide behind another.
      shooter.skillCf = {shooter.skillCf[skill]};
      // Some blow themselves up within these ten seconds, so it is asked whether it still exists
      // before it is told to die.
      Ref<SingleEnemy> alive = &shooter;
      pass(10);
      EXPECT_LT(player().currentHealth, kMuch);
      if (alive) alive->Death(true);
      pass(10);  // shots and pieces go
      EXPECT_EQ(objects(), before);
    }
  }
}

TEST_F(Battlefield, ASawThatDiesInItsCutHurtsNoMore) {
  strengthen(player());
  SingleEnemy& saw = enemy(Template::named("Units/Enemies/Saw"), 3);
  frames(2);
  // Fired by hand, so that the cut is surely going on when the saw dies two frames later.
  saw.skillCf[0]->attackType->OnShoot(100, 0, false, saw.layerTarget);
  frames(2);
  int left = player().currentHealth;
  ASSERT_LT(left, kMuch);
  saw.Death(true);
  pass(1);
  EXPECT_EQ(player().currentHealth, left);
}

TEST_F(Battlefield, MissilesKeepToTheWayThatWasDrawn) {
  for (bool leaves : {false, true}) {
    strengthen(player());
    SingleEnemy& siege = enemy(Template::named("Units/Enemies/Siege"), 14);
    siege.skillCf = {siege.skillCf[2]};
    // At 1.8 seconds the way is drawn, and the player may go 6 back. At 2.5 nothing has hit yet.
    // By 5.5 the missiles have come down where he was, so they hurt just the one who stayed.
    pass(1.8f);
    if (leaves) player().object->setPosition(player().object->position() - vec2(6, 0));
    pass(0.7f);
    EXPECT_EQ(player().currentHealth, kMuch) << "there is time to leave";
    pass(3);
    EXPECT_EQ(player().currentHealth == kMuch, leaves);
    siege.Death(true);
    pass(4);
  }
}

TEST_F(Battlefield, AStrikeEndsOnlyItsOwnStun) {
  strengthen(player());
  SingleEnemy& siege = enemy(Template::named("Units/Enemies/Siege"), 14);
  siege.skillCf = {siege.skillCf[2]};
  // The siege stuns itself for its strike, and this waits for that moment.
  for (int i = 0; i < 300 && !siege.isStun; ++i) frames(1);
  ASSERT_TRUE(siege.isStun);
  // A second stun falls into the first. When the strike is over, after less than 4 seconds, it may
  // take back its own but not this one.
  siege.TakeStun();
  pass(4);
  EXPECT_TRUE(siege.isStun);
  siege.StopStun();
  EXPECT_FALSE(siege.isStun);
}

TEST_F(Battlefield, ALightTankThatWasThrownStandsOnItsWheelsAgain) {
  // Small ones and others are mixed on purpose: a small one is stunned and flies, while the others
  // must not be stunned at all.
  for (const char* name : {"Scout", "Buggy", "Mortar", "Snail", "Heavy"}) {
    SCOPED_TRACE(name);
    SingleEnemy& thrown = enemy(Template::named(std::string("Units/Enemies/") + name), 16);
    pass(2);
    float from = thrown.object->position().x;
    thrown.ThrownAway(1);
    bool light = thrown.type == TypeEnemy::SMALL;
    EXPECT_EQ(thrown.isStun, light);
    pass(1.8f);
    if (light) {
      // Anywhere from 3 to 13 ahead will do, since the ground and the bounce decide the rest.
      EXPECT_NEAR(thrown.object->position().x - from, 8, 5);
    }
    pass(5);
    EXPECT_FALSE(thrown.isStun);
    EXPECT_LT(std::abs(thrown.object->angle()), 30);
    thrown.Death(true);
    pass(4);
  }
}

TEST_F(Battlefield, EachSkillOfEachTankHurts) {
  for (Template unit : templatesIn("Units/Tanks")) {
    std::string path(unit.path());
    // The key is the last part of the path: "Units/Tanks/Tank_1" gives "Tank_1". Templates that
    // belong to no tank give null and are left out.
    Tank* tank = PlayerTank::byKey(path.substr(path.rfind('/') + 1));
    if (!tank) continue;
    tank->prefabTankDir = path;
    // InitPlayer builds the tank that is current, so the key and its path have to be set first.
    DataManager::CurrentTank = tank->keyData;
    map().InitPlayer(player().object->position(), 1);
    pass(1);
    // Kept aside because the loop below replaces the player's own list with one skill at a time.
    Skills main = player().skillCf, special = player().specialSkillConfig;
    // The numbers run through both lists: with 3 main skills, 0 to 2 are those, and from 3 on the
    // special one is fired.
    for (size_t skill = 0; skill < main.size() + special.size(); ++skill) {
      SCOPED_TRACE(path + ", skill " + std::to_string(skill));
      strengthen(player());
      int before = objects();
      SingleEnemy& dummy = enemy(Template::named("Units/Enemies/Heavy"), 12);
      pass(1.5f);
      dummy.TakeStun();
      if (skill < main.size()) player().skillCf = {main[skill]};
      // Asked in every frame for about ten seconds. The tank's own pauses decide how many of these
      // calls become shots.
      for (int i = 0; i < 600; ++i) {
        skill < main.size() ? player().NewAttack(0) : player().SpecialSkill();
        frames(1);
      }
      EXPECT_LT(dummy.currentHealth, kMuch);
      dummy.Death(true);
      pass(10);
      EXPECT_EQ(objects(), before);
    }
  }
}

TEST_F(Battlefield, ClawsCutWhoComesCloseOnceABlow) {
  DataManager::CurrentTank = "Tank_19";
  map().InitPlayer(player().object->position(), 1);
  pass(1);
  strengthen(player());
  player().skillCf[0]->attackType->dameRate = 0;
  SingleEnemy& dummy = enemy(Template::named("Units/Enemies/Heavy"), 12);
  pass(1.5f);
  dummy.TakeStun();
  // Counts the frames in which the health fell, not the amount. `before` is renewed after each
  // frame, so a blow that hurt in several frames would count several times.
  auto cuts = [&] {
    int count = 0;
    for (int i = 0, before = dummy.currentHealth; i < 180; ++i, before = dummy.currentHealth) {
      player().NewAttack(0);
      frames(1);
      count += dummy.currentHealth < before;
    }
    return count;
  };
  EXPECT_EQ(cuts(), 0) << "out of their reach";
  // From 12 away to 5, within reach. Three seconds hold two or three blows, so a higher count
  // means that one blow cuts more than once.
  dummy.object->setPosition(player().object->position() + vec2(5, 0));
  int count = cuts();
  EXPECT_GE(count, 2);
  EXPECT_LE(count, 3);
}

TEST_F(Battlefield, EnemiesKeepTheirDistanceAndComeBack) {
  Template scout = Template::named("Units/Enemies/Scout");
  strengthen(player());
  SingleEnemy& far = enemy(scout, 24);
  float x = player().object->position().x;
  // A newcomer can't be hurt at first, and that must hold for flames too, although they bypass
  // this check.
  EXPECT_FALSE(far.CheckCanTakeDamage(0)) << "it has just come";
  far.TakeDamgeFlame(kMuch);  // beams and flames don't ask
  EXPECT_EQ(far.currentHealth, kMuch);
  pass(6);
  EXPECT_TRUE(far.CheckCanTakeDamage(0));
  float away = far.object->position().x - x;
  EXPECT_GT(away, 6) << "it stops";
  EXPECT_LT(away, 18) << "where it can fire";
  pass(1);
  // Having stopped, it must stay there and not creep on or swing to and fro.
  EXPECT_NEAR(far.object->position().x - x, away, 0.5f);

  // Set down 4 from the player, it has to widen that to more than 5 within a second.
  far.object->setPosition(vec2(x + 4, far.object->position().y));
  pass(1);
  EXPECT_GT(far.object->position().x, x + 5) << "too close: it backs off";

  // Left behind, far below, and less far below: the last shows that 60 down already counts as
  // fallen. The second after each return lets it settle before it is moved again.
  for (vec2 lost : {vec2(x - 21, 1), vec2(x + 10, -300), vec2(x + 10, -60)}) {
    far.object->setPosition(lost);
    pass(0.5f);
    EXPECT_GT(far.object->position().x, x + 20) << "left behind, or fallen out of the world: it comes from ahead again";
    EXPECT_GT(far.object->position().y, -10);
    pass(1);
  }
}

TEST_F(Battlefield, EachFindsAPlaceOfItsOwn) {
  strengthen(player());
  std::vector<SingleEnemy*> all;
  // The faster ones come later and catch up, so they have to find a place beside those that
  // already stand.
  for (const char* name : {"Snail", "Buggy", "Cannon", "Heavy"}) {  // the slowest first
    all.push_back(&enemy(Template::named("Units/Enemies/" + std::string(name)), 30));
    pass(2);
  }
  pass(10);
  std::sort(all.begin(), all.end(), [](SingleEnemy* a, SingleEnemy* b) { return a->object->position().x < b->object->position().x; });
  for (size_t i = 1; i < all.size(); ++i) {
    Box left = all[i - 1]->get<Collider>()->box(), right = all[i]->get<Collider>()->box();
    // Neighbours may overlap by less than a third of the narrower one: with widths of 3 and 4, by
    // less than 1. Sorted by place, it is enough to compare each with the one before.
    EXPECT_LT(left.max.x - right.min.x, std::min(left.size().x, right.size().x) / 3) << i;
  }
}

TEST_F(Battlefield, TheFirstEveningBringsFiveNewEnemiesAndEachLaterOneAnother) {
  LevelManager& levels = *LevelManager::Instance();
  const LevelSO& themes = *levels.dataLevel;
  std::set<std::string_view> met;
  // Drops empty templates and those that are not in the levels' own list. A set keeps the rest, so
  // repeated meetings don't add up.
  auto meet = [&](const Template& enemy) {
    if (enemy && std::ranges::count(levels.listEnemy, enemy)) met.insert(enemy.path());
  };
  for (int level = 5; level <= 104; ++level) {
    levels.levelIndex = level;
    // The choice is random, so each level is drawn 50 times, both singly and as whole waves, to
    // let every enemy that is allowed turn up.
    for (int i = 0; i < 50; ++i) {
      for (TypeEnemy kind : {TypeEnemy::SMALL, TypeEnemy::MEDIUM, TypeEnemy::BIG}) meet(levels.GetRandomEnemy(kind));
      for (const EnemyWave& wave : themes.GenDataWave(level, ELevelDiff::HARD, *themes.GetDataThemeLevel(level), levels.notYet(level)))
        for (const Template& enemy : wave.enemy) meet(enemy);
    }
    if (level % 8 != 0) continue;
    // Checked at every eighth level: 5 at level 8, 5 + 2 = 7 at 16, and 5 + 13 = 18 at 104, which
    // is also the most there are.
    EXPECT_EQ(met.size(), level == 8 ? 5 : std::min(5 + level / 8, 18)) << "level " << level;
  }
}

TEST_F(Battlefield, LevelShotsPassBelowALookout) {
  SingleEnemy& dummy = enemy(Template::named("Units/Enemies/Lookout"), 12);
  pass(1.5f);
  dummy.TakeStun();
  for (int i = 0; i < 300; ++i) {
    player().NewAttack(0);
    frames(1);
  }
  // Not even one of five seconds of shots may touch it, so the health is compared exactly.
  EXPECT_EQ(dummy.currentHealth, kMuch);
}

TEST_F(Battlefield, NobodyIsSafeBelowALookout) {
  SingleEnemy& lookout = enemy(Template::named("Units/Enemies/Lookout"), 4);
  frames(30);
  Box tank = player().get<Collider>()->box();
  vec2 muzzle = lookout.FirePoint->position(), way = lookout.GetDirectionAttack(0);
  // Follows the line of fire to the middle of the tank: from (4, 3) along (-1, -0.5) to x = 0 it
  // is 3 + 0.5 * -4 = 1. That height has to lie within the tank, and 0.2 below its top so that it
  // doesn't just graze it.
  float passes = muzzle.y + way.y / way.x * (tank.centre().x - muzzle.x);
  EXPECT_LT(passes, tank.max.y - 0.2f);
  EXPECT_GT(passes, tank.min.y);
}

TEST_F(Battlefield, BombsCountOnceHoweverTheyEnd) {
  Template ram = Template::named("Units/Enemies/Ram");
  strengthen(player());
  int kills = battle.enemyKill;
  enemy(ram, 10);
  pass(8);
  EXPECT_EQ(battle.enemyKill, kills + 1) << "it blew itself up";
  int health = player().currentHealth;
  EXPECT_EQ(health, kMuch - 500) << "the tank takes the hit, not the ground";

  SingleEnemy& second = enemy(ram, 10);
  // The stun is the sign that it has stopped and is about to burst, so it is shot at the last
  // moment.
  for (int i = 0; i < 600 && !second.isStun; ++i) frames(1);
  ASSERT_TRUE(second.isStun) << "it stands and glows";
  second.TakeDamage(kMuch, {1, 0}, 0);
  pass(3);
  // One kill for the bomb that burst and one for the bomb that was shot. Three seconds leave time
  // for a late blast, which would count again or cost health.
  EXPECT_EQ(battle.enemyKill, kills + 2);
  EXPECT_EQ(player().currentHealth, health) << "shot in time, it does no harm";
}

TEST_F(Battlefield, AWreckFiresNoMore) {
  strengthen(player());
  SingleEnemy& shooter = enemy(Template::named("Units/Enemies/Rockets"), 14);
  // Waits for the first rocket, so that the shooter dies in the middle of its volley. Without one
  // in the air the test would prove nothing.
  for (int i = 0; i < 600 && !find<Projectile>(); ++i) frames(1);
  ASSERT_TRUE(find<Projectile>());
  size_t flying = map().object->all<Projectile>().size();
  shooter.Death(true);
  pass(0.8f);
  // Those already flying may land meanwhile, so there can be fewer but not more.
  EXPECT_LE(map().object->all<Projectile>().size(), flying) << "the rest of its volley stays in the tubes";
}

TEST_F(Battlefield, WhoIsRammedFliesAwayFromThePlayerAndStaysOnItsWheels) {
  SingleEnemy& rammed = enemy(Template::named("Units/Enemies/Scout"), 12);
  pass(2);
  float x = rammed.object->position().x;
  rammed.TakeDamage(1, {0, 0}, -200);
  pass(0.3f);
  EXPECT_GT(rammed.object->position().x, x + 0.5f);
  // Looks every tenth of a second for two seconds, since it could tip over and right itself in
  // between. The remainder turns 350 into -10.
  for (int i = 0; i < 20; ++i, pass(0.1f)) ASSERT_LT(std::abs(std::remainder(rammed.object->angle(), 360.0f)), 60);
}

TEST_F(Battlefield, AllStandStillWhileABossIsShown) {
  strengthen(player());
  SingleEnemy& comes = enemy(Template::named("Units/Enemies/Scout"), 40);
  pass(2);
  battle.subState = SubState::INTROBOSS;
  // The first second is for coming to a halt, and the next one is measured.
  pass(1);
  float x = comes.object->position().x;
  pass(1);
  EXPECT_NEAR(comes.object->position().x, x, 0.3f);
}

// Both sides hit when the player drives up to an enemy and pushes on.
TEST_F(Battlefield, WhoAimsWinsAtTouchingDistance) {
  constexpr float kLongest = 30, kHits = 10, kFrame = 1 / 60.0f;
  auto hold = [](Control control, bool held) { input().hold(control, Input::robot, held); };
  // Steers like a player with two keys: it compares the barrel's direction with the line to the
  // enemy's middle. At 5 degrees too low it holds up. Within one degree it lets go of both, so the
  // barrel doesn't tremble.
  auto aim = [&](SingleEnemy& at) {
    vec2 now = player().GetDirectionAttack(0), way = at.get<Collider>()->box().centre() - player().FirePoint->position();
    float off = degrees(std::atan2(way.y, way.x) - std::atan2(now.y, now.x));
    hold(Control::up, off > 1);
    hold(Control::down, off < -1);
  };
  vec2 home = player().object->position();
  for (const char* tank : {"Tank_1", "Tank_14", "Tank_17"}) {
    DataManager::CurrentTank = tank;
    for (Template unit : templatesIn("Units/Enemies")) {
      if (!isUnit(unit) || unit.get<SingleEnemy>()->isSuicide) continue;
      SCOPED_TRACE(std::string(tank) + " against " + std::string(unit.path()));
      map().InitPlayer(home, 1);
      pass(1);
      strengthen(player());
      Ref<SingleEnemy> other = &enemy(unit, 10);
      // Started a second time to replace the endless health by ten hits of this tank: with a
      // damage of 50, that is 500.
      other->InitializedStarts(int(kHits * float(player().damage)), 100, EWaveType::Main);
      pass(1.1f);
      hold(Control::right, true);
      pass(2);
      hold(Control::fire, true);
      float seconds = 0;
      // Ends when the enemy is gone or dying, or after 30 seconds, which the check below takes as
      // a defeat.
      for (; seconds < kLongest && other && !other->isDeath; seconds += kFrame) {
        aim(*other);
        frames(1);
      }
      // Held keys would stay down for the next pair, so all four are let go, whoever won.
      for (Control control : {Control::right, Control::fire, Control::up, Control::down}) hold(control, false);
      // Set TABLE in the environment to see how even the fights are. The enemies were started with
      // a damage of 100, so dividing by it gives the number of hits.
      if (getenv("TABLE"))
        std::printf("%-8s %-30s %4.1f s, hurt by %4.1f hits\n", tank, std::string(unit.path()).c_str(), seconds,
                    float(kMuch - player().currentHealth) / 100);
      EXPECT_LT(seconds, kLongest);
      EXPECT_LT(player().currentHealth, kMuch);
      if (other && !other->isDeath) other->Death(true);
      pass(4);
    }
  }
}
