// Bosses on legs: how they step, change, and let go of the player.
#include "enemies/bosses/boss_scorpion.h"
#include "enemies/bosses/stepping_legs.h"
#include "engine/core/json.h"
#include "engine/physics/collider.h"
#include "engine/skeleton/skeleton.h"
#include "engine/stage/particles.h"
#include "tests/enemies/real_battle.h"

namespace {
class LegBosses : public RealBattle {
 protected:
  void SetUp() override {
    WorldTest::SetUp();
    start(2);
    player().maxHealth = player().currentHealth = 1 << 29;
  }
  // The ray begins 3 above the point and is 10 long, so it finds ground from 3 above to 7 below. A
  // foot sunk a little into the ground still gets the right height.
  static float groundHeight(vec2 at) {
    static const LayerMask ground = layerMask({"Ground"});
    return castRay(at + vec2(0, 3), {0, -1}, 10, ground).point.y;
  }
  template <class Boss>
  Boss& comes(const char* unit, float away, int health) {
    auto& boss = *instantiate(Template::named(unit), player().object->position() + vec2(away, 1), 0, map().object).get<Boss>();
    boss.InitializedStarts(health, 100, EWaveType::Main);
    map().AddToList(boss, boss.type);
    return boss;
  }
};
}  // namespace

TEST_F(LegBosses, OneFootStepsAndTheOthersStayWhereTheyAre) {
  for (const char* unit : {"Units/Bosses/Crab", "Units/Bosses/Strider"}) {
    SCOPED_TRACE(unit);
    auto& boss = comes<BossBase>(unit, 24, 1 << 29);
    pass(3);
    auto& feet = boss.object->getInChildren<SteppingLegs>()->legTargets;
    // The hundredth allows for rounding, so a foot that rests on the ground doesn't count as
    // raised.
    auto lifted = [](vec2 foot) { return foot.y - groundHeight(foot) > 0.01f; };
    // Until the first frame has passed this holds no real positions, which is why the check for
    // sliding leaves out frame 0.
    std::vector<vec2> stood(feet.size());
    std::vector<int> steps(feet.size());
    float x = boss.object->position().x;
    for (int frame = 0; frame < 120; ++frame, frames(1)) {
      int inTheAir = 0;
      for (size_t i = 0; i < feet.size(); ++i) {
        vec2 foot = feet[i]->position();
        bool up = lifted(foot), before = lifted(stood[i]);
        // A foot may move while it is in the air, so two frames are compared just when it was down
        // in both.
        if (!up && !before && frame) {
          ASSERT_LT(glm::distance(foot, stood[i]), 0.001f) << "it doesn't slide";
        }
        // Counts the moments of lifting, not the frames in the air: a step that lasts 20 frames
        // adds 1.
        steps[i] += up && !before;
        inTheAir += up;
        stood[i] = foot;
      }
      ASSERT_LE(inTheAir, 1);
    }
    EXPECT_LT(boss.object->position().x, x - 2);
    for (int count : steps) EXPECT_GT(count, 0) << "each foot takes part";
    boss.Death(true);
    pass(4);
  }
}

TEST_F(LegBosses, TheScorpionChangesOnTheHitAfterHalfItsHealthAndNothingHurtsItMeanwhile) {
  using State = BossScorpion::StateBoss;
  auto& boss = comes<BossScorpion>("Units/Bosses/Scorpion", 14, 1000);
  pass(8);
  // 1000 - 600 leaves 400, already below half, and yet it stays a tank. The next hit, down to 390,
  // finds it below half and begins the change.
  boss.TakeDamage(600, {0, 0}, 0);
  EXPECT_EQ(boss.stateBoss(), State::Tank) << "one great blow doesn't begin it";
  boss.TakeDamage(10, {0, 0}, 0);
  ASSERT_EQ(boss.stateBoss(), State::Changing);
  EXPECT_EQ(boss.currentHealth, 390);
  EXPECT_FALSE(boss.CheckCanTakeDamage(0));
  // Flames are tried as well as the check above, since they take another way to the health. The
  // 390 must still be there after the wait.
  boss.TakeDamgeFlame(100);
  int turns = boss.TurnAttack();
  float x = boss.object->position().x;
  // Up to 7.2 seconds it neither attacks nor moves nor loses health. The 0.4 seconds that follow
  // must bring the new form, so a change of another length needs both numbers adjusted.
  pass(7.2f);
  EXPECT_EQ(boss.currentHealth, 390);
  EXPECT_EQ(boss.TurnAttack(), turns);
  EXPECT_NEAR(boss.object->position().x, x, 0.3f);
  pass(0.4f);
  ASSERT_EQ(boss.stateBoss(), State::Scorpion);
  EXPECT_TRUE(boss.CheckCanTakeDamage(0));
  // 900 frames are about 15 seconds, long enough for several attacks of the new form. The turns
  // are compared afterwards, so a boss that did nothing would not pass.
  for (int i = 0; i < 900; ++i, frames(1)) ASSERT_NE(boss.skeletonAnimation->current()->name, "Shoot") << "that was the tank's";
  EXPECT_GT(boss.TurnAttack(), turns + 2);
}

TEST_F(LegBosses, EachSkillStrikesWhoStandsStill) {
  for (const char* unit : {"Units/Bosses/Crab", "Units/Bosses/Strider", "Units/Bosses/Scorpion"})
    for (size_t skill = 0; skill < Template::named(unit).get<BossBase>()->skillCf.size(); ++skill) {
      SCOPED_TRACE(std::string(unit) + ", skill " + std::to_string(skill));
      auto& boss = comes<BossBase>(unit, 20, 1000);
      auto scorpion = boss.object->get<BossScorpion>();
      pass(8);
      // Skills from indexSkill on belong to the second form. The first blow brings 1000 to 500 and
      // the second to 499, which starts the change, and 8 seconds let it finish.
      if (scorpion && int(skill) >= scorpion->indexSkill) {
        boss.UpdateHealth(500, 0, 0);
        boss.UpdateHealth(1, 0, 0);
        pass(8);
      }
      // With the same skill in all places, it doesn't matter which one the boss picks.
      for (auto& each : boss.skillCf) each = boss.skillCf[skill];
      pass(3);  // what was in the air before
      // Filled up after the wait, so that hits by earlier skills don't count for this one.
      player().currentHealth = player().maxHealth;
      // A skill may hold the player instead of hurting, so a stun in any frame counts as a strike.
      // It is gathered frame by frame because it may be over by the end.
      bool stunned = false;
      for (int i = 0; i < 900; ++i, frames(1)) stunned |= player().isStun;
      EXPECT_TRUE(stunned || player().currentHealth < player().maxHealth);
      boss.Death(true);
      pass(4);
    }
}

TEST_F(LegBosses, APinchEndsWithTheCrab) {
  auto& crab = comes<BossBase>("Units/Bosses/Crab", 9, 1000);
  for (int i = 0; i < 3600 && !player().isStun; ++i) frames(1);
  ASSERT_TRUE(player().isStun) << "it catches who stands still";
  // The crab is destroyed outright, without Death, so the player must be let go by the removal
  // itself.
  destroy(*crab.object);
  frames(1);
  EXPECT_FALSE(player().isStun);
}

TEST_F(LegBosses, ALegThatStandsStillReachesTheGroundOrStaysBelowItsRoot) {
  vec2 body = player().object->position() + vec2(6, 3);
  float ground = groundHeight(body - vec2(0, 3));
  // With a stretch of 9 the foot keeps its own place, 3 to the side of the root. With 4 it ends
  // straight below the root. In both cases it hovers 0.5 above the ground, as offset2Surface says.
  for (auto [stretch, x] : {std::pair("9", 3.0f), std::pair("4", 0.0f)}) {
    std::string leg = R"({ "children": [ { "name": "RootLeg" },
      { "name": "End", "at": [3, -1], "LegAboveSurface": { "RootLeg": "RootLeg", "offset2Surface": 0.5, "maxLegStretch": )" +
                      std::string(stretch) + " } } ] }";
    std::unique_ptr<Object> original(buildObject(Json::parse(leg), "a test", "Leg"));
    Object& made = instantiate(*original, body, 0, map().object);
    frames(1);
    const Object& end = *made.child("End");
    EXPECT_NEAR(end.position().y, ground + 0.5f, 0.01f);
    EXPECT_NEAR(end.position().x, body.x + x, 0.01f);
    // The remainder makes 270 and -90 the same angle, so it doesn't matter how the turn is stored.
    EXPECT_NEAR(std::remainder(end.angle() - 270, 360.0f), 0, 0.5f);
  }
}

TEST_F(LegBosses, TheCalledTowersLegsStandOnAnySlope) {
  // High above the level's own ground, so that the rays, 10 long, meet this slope and nothing
  // below it.
  vec2 hill = player().object->position() + vec2(20, 40);
  for (float rise : {-0.5f, -0.2f, 0.0f, 0.3f, 0.5f}) {
    SCOPED_TRACE(rise);
    Object& ground = *new Object("Slope");
    ground.setParent(map().object);
    ground.layer = layerNumber("Ground");
    ground.setPosition(hill);
    // The edge runs through the hill's middle: with a rise of 0.5 it climbs from -5 to 5 over a
    // width of 20.
    ground.add<EdgeCollider>().points = {{-10, -10 * rise}, {10, 10 * rise}};
    Object& tower = instantiate(Template::named("Units/Drones/Tower"), hill + vec2(0, 1.8f), 0, map().object);
    tower.get<BaseEnemy>()->InitializedStarts(1000, 1, EWaveType::Sub);
    pass(3);
    vec2 behind = tower.child("MainBody/Legs/Behind")->position(), ahead = tower.child("MainBody/Legs/Ahead")->position();
    for (vec2 foot : {behind, ahead}) EXPECT_NEAR(foot.y, groundHeight(foot), 0.02f);
    EXPECT_NEAR(ahead.x - behind.x, 1.6f, 0.01f);
    // The feet stand 1.6 apart, so on a rise of 0.5 the one ahead is 0.8 higher.
    EXPECT_NEAR(ahead.y - behind.y, 1.6f * rise, 0.02f);
    EXPECT_LT(std::abs(tower.position().x - hill.x), 1) << "it doesn't slide down meanwhile";
    destroy(tower);
    destroy(ground);
    frames(1);
  }
}

TEST_F(LegBosses, TheDragonSteamsWhileItDrives) {
  auto& dragon = comes<BossBase>("Units/Bosses/Dragon", 30, 1 << 29);
  auto steam = dragon.object->child("MainBody/Figure/Chimney")->get<Particles>();
  int driving = 0, standing = 0;
  for (int i = 0, since = 0; i < 1200; ++i, frames(1)) {
    // Frames since it last drove. Steam may linger for 60 of them after a stop and counts as wrong
    // from the 61st on.
    since = dragon.horizontalMove == 0 ? since + 1 : 0;
    driving += since == 0 && steam->isPlaying();
    standing += since > 60 && steam->isPlaying();
  }
  EXPECT_GT(driving, 60);
  EXPECT_EQ(standing, 0);
}
