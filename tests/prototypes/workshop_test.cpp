// Prototypes as their templates have them, on the real battlefield; and the reader of boss strengths.
#include "prototypes/workshop/workshop.h"

#include <filesystem>
#include <fstream>

#include "data/formulas.h"
#include "enemies/bosses/boss_scorpion.h"
#include "enemies/bosses/stepping_legs.h"
#include "engine/core/time.h"
#include "engine/input/input.h"
#include "engine/stage/line.h"
#include "prototypes/workshop/boss_stats.h"
#include "tests/enemies/real_battle.h"
#include "tests/temporary_folder.h"

class WorkshopTest : public RealBattle {
 protected:
  // Calls WorldTest's SetUp directly and starts the battle itself. The player gets so much health
  // that the prototypes can't end the battle by killing him.
  void SetUp() override {
    WorldTest::SetUp();
    start(2);
    player().maxHealth = player().currentHealth = kMuch;
  }
  // Controls held by a test would otherwise stay pressed in the next one.
  void TearDown() override {
    input() = Input();
    WorldTest::TearDown();
  }
  // Places a prototype relative to the player and hangs it below the map.
  static Object& show(const std::string& name, vec2 away) {
    return bring(Template::named("Prototypes/Workshop/" + name), player().object->position() + away, *map().object);
  }
  // Does the first thing the prototype offers, as its button would.
  static void ask(const Object& prototype) { prototype.getInChildren<Exhibit>()->deeds().at(0).act(); }
};

TEST_F(WorkshopTest, TheOlderScorpionChangesOnTheHitAfterAThirdOfItsHealth) {
  using State = BossScorpion::StateBoss;
  auto& boss = *show("Scorpion", {14, 1}).get<BossScorpion>();
  boss.maxHealth = 300;
  pass(8);
  // A third of 300 is 100. The hit of 20 leaves 90 but changes nothing yet; the next one finds the
  // health below 100 and starts the change. It still counts, which gives 80, while the two hits
  // during the change don't.
  boss.currentHealth = 110;
  boss.TakeDamage(20, {0, 0}, 0);
  EXPECT_EQ(boss.stateBoss(), State::Tank);
  boss.TakeDamage(10, {0, 0}, 0);
  ASSERT_EQ(boss.stateBoss(), State::Changing);
  boss.TakeDamage(10, {0, 0}, 0);
  boss.TakeDamgeFlame(10);
  EXPECT_EQ(boss.currentHealth, 80);
  pass(7.5f);
  EXPECT_EQ(boss.stateBoss(), State::Scorpion);
}

TEST_F(WorkshopTest, FeetStayWithTheirBody) {
  constexpr float kFarthest = 7;
  for (const char* name : {"MoveLegs", "MyLeg", "LegsMove"}) {
    SCOPED_TRACE(name);
    input().hold(Control::right, Input::robot, name == std::string("LegsMove"));  // the others have a will of their own
    Object& walker = show(name, {24, 1});
    float from = walker.position().x;
    for (int i = 0; i < 900; ++i) {
      frames(1);
      for (int foot = 1; foot <= 4; ++foot) {
        std::string path = "Foot" + std::to_string(foot);
        // The templates differ: some keep the feet below MainBody, others directly below Figure.
        Object* figure = walker.findChild("MainBody/Figure/Legs") ? walker.child("MainBody/Figure/Legs") : walker.child("Figure");
        ASSERT_LT(std::abs(figure->child(path)->position().x - walker.position().x), kFarthest) << path;
      }
    }
    // Without this a walker that never moved would pass, as its feet would always be near.
    EXPECT_GT(std::abs(walker.position().x - from), 3);
    destroy(walker);
  }
}

TEST_F(WorkshopTest, AThrowStopsWhereTheFormulaSaysAndTimeGoesOnWithoutIt) {
  Object& prototype = show("Throw", {12, 1});
  frames(2);
  EXPECT_TRUE(frozen());
  ask(prototype);
  // The throw has to go on although the game's time is frozen, and reaching the goal doesn't end
  // the freeze. Only the prototype's removal does, a frame later.
  pass(3);
  EXPECT_TRUE(frozen());
  EXPECT_LT(glm::distance(prototype.child("Thrown")->position(), prototype.child("Goal")->position()), 0.05f);
  destroy(prototype);
  frames(1);
  EXPECT_FALSE(frozen());
}

TEST_F(WorkshopTest, AWayThatNeverGetsHighEnoughIsStillDrawn) {
  Object& prototype = instantiate(Template::named("Prototypes/Workshop/Trajectory"), player().object->position() - vec2(0, 300));
  frames(2);  // deep below the height that it is followed to
  // There is no real solution for the moment at which a height is reached that the path never gets
  // to; a careless calculation would put NaN among the points.
  for (vec2 point : prototype.child("Way")->get<Line>()->points) EXPECT_TRUE(std::isfinite(point.x) && std::isfinite(point.y));
}

// --- boss strengths ----------------------------------------------------------------------------------------------------------------------
TEST(BossNumbers, AreReplacedOnlyWhenBothFilesMakeSense) {
  namespace fs = std::filesystem;
  TemporaryFolder folder;
  fs::path before = fs::current_path();
  // The reader opens its files by bare name, so the working folder has to be the temporary one.
  fs::current_path(folder.path);
  auto put = [](const char* file, const char* text) { std::ofstream(file) << text; };
  Test_Read_WriteTxt reader;
  // Windows line ends and a last line with or without its end are all accepted.
  put("DataBossHealth.txt", "100\n200\r\n300\n");
  EXPECT_FALSE(reader.ReadFromTheFile()) << "one is missing";
  put("DataBossDamage.txt", "10\n20\n30");
  EXPECT_TRUE(reader.ReadFromTheFile());
  // Too few lines, too many, a word, and a number beyond 32 bits. Each must be refused as a whole.
  for (const char* damage : {"1\n2\n", "1\n2\n3\n4\n", "1\ntwo\n3\n", "1\n2\n99999999999\n"}) {
    put("DataBossDamage.txt", damage);
    EXPECT_FALSE(reader.ReadFromTheFile()) << damage;
  }
  // The deed replaces the strengths for the whole program, so the usual ones are kept and put
  // back.
  std::vector<BossStatData> usual = bossStats();
  put("DataBossDamage.txt", "10\n20\n30");
  reader.deeds().at(0).act();
  EXPECT_EQ(formulas::CampaignBossStats(3).tankHp, 300);
  useBossStats(usual);
  // Left before the assertion below: a failed ASSERT returns at once and would leave later tests
  // in a deleted folder.
  fs::current_path(before);
  ASSERT_EQ(reader.bossStatsDatas.size(), 3u);
  const BossStatData& last = reader.bossStatsDatas[2];
  EXPECT_EQ(last.Level, "Level 12 Boss 3");
  EXPECT_EQ(last.damage, 30);
  EXPECT_EQ(last.heath, 300);
}
