// Shots: whom they hurt, how much, what they report, and that nothing is left of them.
#include "battle/units/projectile.h"

#include <malloc.h>

#include "battle/units/base_attack.h"
#include "battle/units/hit_sound.h"
#include "battle/units/wheels.h"
#include "engine/stage/sprite.h"
#include "tests/battle/battle_fixture.h"

namespace {
// Fires real shots at simple targets and checks who is hurt, what is reported and what remains. A
// Target adds up the damage it takes, from flames as well, and can be told to refuse it. Targets
// and shots meet at the origin, where an almost still shot bursts within a frame or so, so
// distances from there are distances from the burst. Later tests use the same world for guns that
// fire thousands of shots, for a tank's track and for the sounds of a hit.
class Target : public Component, public CanTakeDamage {
 public:
  bool accepts = true;
  int taken = 0;
  bool CheckCanTakeDamage(int) const override { return accepts; }
  void TakeDamage(int damage, vec2, float) override { taken += damage; }
  void TakeDamgeFlame(int damage) override { taken += damage; }
};
COMPONENT(Target, Component)

class ProjectileTest : public BattleTest {
 protected:
  using Reports = std::vector<bool>;

  Target& target(vec2 at, float radius = 0.3f) {
    Object& object = make("Target");
    // The layer has to be one in the mask that shot() passes to Init(), or the shot would go
    // through.
    object.layer = layerNumber("Enemy");
    object.setPosition(at);
    object.add<CircleCollider>().radius = radius;
    return object.add<Target>();
  }
  // Hardly moves from the origin.
  Projectile& shot(int damage, Reports* reports = nullptr, const std::string& path = "Units/Shots/Shell") {
    Projectile& made = *instantiate(Template::named(path), vec2(0, 0)).get<Projectile>();
    // Without gravity and at a speed of 0.01 the shot stays where it was made, so the distances in
    // the tests hold.
    made.get<Body>()->gravityScale = 0;
    // The callback keeps the pointer and not a copy, so the vector must outlive the shot's last
    // report. With null nothing is recorded.
    made.Init({1, 0}, damage, 0.01f, layerMask({"Enemy", "EnemiesProjectile", "Ground"}), 0, [reports](bool struck, vec2) {
      if (reports) reports->push_back(struck);
    });
    return made;
  }
};
}  // namespace

// The middle of the second victim is so far from where the shot bursts.
TEST_F(ProjectileTest, SplashFadesWithTheDistance) {
  // Damage falls evenly with distance: at 1 of a radius of 2 half is left, 100 to 50, and at 0.5
  // three quarters. Halves go to the even number, so 2.5 becomes 2 and 3.5 becomes 4. A middle at
  // 3 lies outside the radius, but with a size of 1.5 the edge is at 1.5 and the target is still
  // hurt. At 4 with a size of 0.3 the edge is at 3.7, and nothing reaches it.
  struct {
    int damage;
    float radius, distance, size;
    int hurt;
  } cases[] = {{100, 2, 1, 0.3f, 50}, {100, 2, 0.5f, 0.3f, 75}, {100, 2, 3, 1.5f, 33},
               {5, 2, 1, 0.3f, 2},    {7, 2, 1, 0.3f, 4},       {100, 2, 4, 0.3f, 0}};
  for (auto& [damage, radius, distance, size, hurt] : cases) {
    Projectile& p = shot(damage);
    p.explosionRadius = radius;
    Target& first = target({0, 0});
    Target& second = target({0, distance}, size);
    frames(1);
    EXPECT_EQ(first.taken, damage);
    EXPECT_EQ(second.taken, hurt) << damage << " from " << distance;
    // Everything goes before the next case, with a frame for it to take effect, or the old targets
    // would take part in the next burst.
    destroy(*first.object);
    destroy(*second.object);
    destroy(*p.object);
    frames(1);
  }
}

TEST_F(ProjectileTest, OnlyOneMoreIsHurtAndEveryCloseOneReported) {
  Reports reports;
  Projectile& p = shot(100, &reports);
  p.explosionRadius = 2;
  target({0, 0});
  // All three are within the radius of 2. The one that refuses doesn't use up the single extra
  // hit, which goes to the one below at half damage, and the one at (1, 1), about 1.4 away, is
  // spared.
  Target &refuses = target({0, 1}), &hurt = target({0, -1}), &spared = target({1, 1});
  refuses.accepts = false;
  frames(1);
  EXPECT_EQ(hurt.taken, 50);
  EXPECT_EQ(refuses.taken + spared.taken, 0);
  EXPECT_EQ(reports, (Reports{true, false, false, true})) << "struck; passes over the first and the one that refuses; hurts one more";
  // Time for the shot to run out. Its end adds a fifth and last report to the four from the burst.
  pass(4);
  EXPECT_EQ(reports.size(), 5) << "its end, once";
}

TEST_F(ProjectileTest, OneThatRefusesPutsTheShotOut) {
  Reports reports;
  shot(100, &reports);
  Target& dead = target({0, 0});
  dead.accepts = false;
  frames(2);
  EXPECT_EQ(dead.taken, 0);
  // Meeting one that refuses is not reported at the time. The only report is the false one when
  // the shot's time is over, and by then the object is gone too.
  EXPECT_TRUE(reports.empty());
  pass(3.1f);
  EXPECT_EQ(reports, Reports{false});
  EXPECT_FALSE(find<Projectile>());
}

TEST_F(ProjectileTest, ShieldsSwallowShotsAndSomeCanBeShotDown) {
  for (bool shield : {true, false}) {
    // Turns a plain shell into an enemy's shot: its layer is in the mask of the shot fired below,
    // and its collider is a trigger, which is met without being pushed. Both lie at the origin and
    // so touch at once.
    Projectile& other = *instantiate(Template::named("Units/Shots/Shell"), vec2(0, 0)).get<Projectile>();
    other.object->layer = layerNumber("EnemiesProjectile");
    other.object->add<CircleCollider>().trigger = true;
    other.get<Body>()->gravityScale = 0;
    other.canDestroysByOther = true;
    other.isShield = shield;
    other.Init(1, {}, 0, nullptr);
    Target& near = target({0, 1});
    Projectile& p = shot(100);
    frames(1);
    // This target stands 1 away, out of the shot's own reach, so damage to it can only come from a
    // burst. 38 of 100 means that the shot burst on the other one, 0 that the shield took it in.
    EXPECT_EQ(near.taken, shield ? 0 : 38) << "a swallowed one doesn't burst";
    EXPECT_EQ(other.sprBullet->object->active(), shield) << "a shield stays, any other is put out";
    for (Component* gone : std::initializer_list<Component*>{&other, &near, &p}) destroy(*gone->object);
    frames(1);
  }
}

TEST_F(ProjectileTest, NothingIsLeftOfTenThousandShots) {
  flatGround();
  Object& muzzle = make("Muzzle");
  muzzle.setPosition(vec2(0, 0.4f));
  auto& gun = make("Gun", &muzzle).add<NormalAttack>();
  Object& ahead = make("Ahead", &muzzle);
  // Slightly lower than the muzzle, so the shots slope down and end on the ground.
  ahead.setLocalPosition(vec2(1, -0.1f));
  gun.bullet = Template::named("Units/Shots/Shell");
  gun.shootOrigin = &muzzle;
  gun.gunPoint = &ahead;
  gun.speed = 30;
  // Each call of OnShoot() fires bullTotal shots, 100 here, so a count of 2000 makes 20 rounds a
  // second apart. The 8 seconds at the end let the last ones finish before anything is counted.
  auto volley = [&](int count) {
    gun.bullTotal = 100;
    for (int i = 0; i < count; i += 100) {
      gun.OnShoot(10, 0, false, layerMask({"Ground"}));
      pass(1);
    }
    pass(8);
  };
  auto objects = [] {
    size_t sum = 0;
    // A lambda can't name itself, so it is handed itself as the first argument to go down through
    // the children.
    auto add = [&](auto& self, const Object& o) -> void {
      ++sum;
      for (Object* child : o.children()) self(self, *child);
    };
    for (Object* root : world().roots()) add(add, *root);
    return sum;
  };
  auto memory = [] { return double(mallinfo2().uordblks) / 1e6; };  // MB in use; 0 under the sanitizers, which keep what was freed
  // The first 2000 fill whatever is kept for reuse, so that the measurement starts from a steady
  // state.
  volley(2000);
  size_t before = objects();
  double used = memory();
  volley(10000);
  EXPECT_EQ(objects(), before);
  // Over 10000 shots 2 MB comes to 200 bytes each, so even a small leak for every shot would show.
  EXPECT_LT(memory() - used, 2);
}

// The track runs over wheels that carry it above and below, around the front, and back below them.
TEST_F(ProjectileTest, TrackGoesOnceAroundItsWheels) {
  Object& track = *new Object("Track");
  auto wheel = [&](WheelRole role, float x) {
    Object& object = *new Object("Wheel");
    object.setParent(&track, false);
    object.setLocalPosition(vec2(x, 0));
    object.add<CircleCollider>().radius = 0.5f;
    auto& made = object.add<SingleWheel>();
    made.Type = role;
    // The end wheels are turned a quarter circle in opposite directions, and those between them
    // not at all.
    made.angleRot = role == WheelRole::back ? 90 : role == WheelRole::front ? -90 : 0;
  };
  wheel(WheelRole::back, 0);
  wheel(WheelRole::both, 1);
  wheel(WheelRole::both, 2);
  wheel(WheelRole::front, 3);
  auto& line = track.add<TrackMain>();
  // Comes after all the wheels are in place, since the path is made from them.
  line.InitTrack();
  std::vector<float> way;
  for (auto& holder : line.path()) way.push_back(holder.wheel->localPosition().x);
  // The two middle wheels appear twice, once on the way to the front and once on the way back, and
  // the end wheels once each. The start isn't repeated at the end.
  EXPECT_EQ(way, (std::vector<float>{0, 1, 2, 3, 2, 1}));
  EXPECT_EQ(line.path()[0].points.size(), 10);
  // The track was made with new and never handed to the world, so the test has to free it.
  delete &track;
}

TEST_F(ProjectileTest, AShieldIsHeardWhileItIsThereAndElseTheWoodBehindIt) {
  Target& struck = target({0, 0});
  Collider& collider = *struck.get<Collider>();
  // With no HitSound on the target or below it the result is an empty sound, which reads as false.
  EXPECT_FALSE(HitSound::of(collider));
  Object &shield = make("Shield"), &hull = make("Hull");
  Sound glow = Sound::named("Sounds/hit-shield"), wood = Sound::named("Sounds/hit-wood");
  shield.add<HitSound>().sound = glow;
  hull.add<HitSound>().sound = wood;
  // The shield is attached before the hull. While both are active the shield's sound is the
  // answer, and once it is switched off, though still attached, the search goes on to the wood.
  shield.setParent(struck.object);
  hull.setParent(struck.object);
  EXPECT_EQ(HitSound::of(collider), glow);
  shield.setActive(false);
  EXPECT_EQ(HitSound::of(collider), wood);
}
