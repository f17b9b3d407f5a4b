// Tanks of the lane battle: each fights from either side, and a fight that is played again is the same.
#include "battle/level/crowd.h"
#include "battle/presentation/camera_controller.h"
#include "battle/units/castle.h"
#include "engine/core/need.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "tests/battle/battle_fixture.h"

namespace {
// Tanks and castles of two sides are put on one flat lane, left to fight by themselves, and their
// health and places are compared. Side 0 stands on the left and drives right, side 1 is its mirror
// image, so tests multiply x by facing to use the same numbers for both. Battles draw their
// chances from playRandom, which is seeded wherever a result has to come out the same. Whatever a
// round has placed is destroyed before the next, with some seconds for shots still in the air.
class LaneTest : public BattleTest {
 protected:
  void SetUp() override {
    BattleTest::SetUp();
    battle.gameMode = GameMode::COMMANDER;
    CameraController::seesAll = true;
    flatGround();
  }
  // Side, layer, masks and direction have to agree: a tank of side 1 lies on the layer Enemy,
  // looks for Player and heads for -1. The mask strikes also holds the ground and the other side's
  // shots. With drives false the tank keeps its place and serves as a target or a bystander.
  PlayerController& send(int side, const Tank& tank, float x, bool drives = true) {
    auto& made = need<PlayerController>(instantiate(PlayerController::prefab(tank, 1), vec2(x, 1.2f)));
    LayerMask others = side ? layerMask({"Player"}) : layerMask({"Enemy"});
    LayerMask strikes = side ? layerMask({"Player", "AlliesProjectile", "Ground"}) : layerMask({"Enemy", "EnemiesProjectile", "Ground"});
    made.Initialized(side, {tank.rewardType, 20, 1}, side ? "Enemy" : "Player", strikes, others, side ? -1 : 1, drives, 0);
    return made;
  }
  Castle& castle(int side, float x) {
    auto& made = need<Castle>(instantiate(Template::named("Level/CommanderMode/Castle_" + std::to_string(side)), vec2(x, 0)));
    made.Init(side, 10'000'000);
    return made;
  }
};
}  // namespace

class EachTankOnTheLane : public LaneTest, public testing::WithParamInterface<int> {};

TEST_P(EachTankOnTheLane, HurtsTanksAndCastlesFromEitherSideAndNeverItsOwn) {
  constexpr float kApart = 45, kSeconds = 16;
  const Tank& kind = PlayerTank::all().at(GetParam());
  for (int side : {0, 1})
    for (bool siege : {false, true}) {
      SCOPED_TRACE((side ? "from the right, against a " : "from the left, against a ") + std::string(siege ? "castle" : "tank"));
      float facing = side ? -1 : 1;
      // The same seed before each round lets side and target make the difference, not chance.
      playRandom() = Random(7);
      PlayerController& tank = send(side, kind, 0);
      // The friend stands 12 ahead, between the tank and its target at 45, and the castle 6
      // behind. Shots have to pass the friend without harm, which the checks for full health below
      // prove.
      PlayerController& friendly = send(side, PlayerTank::all().at(0), 12 * facing, false);
      Castle& own = castle(side, -6 * facing);
      Castle* fortress = siege ? &castle(1 - side, kApart * facing) : nullptr;
      PlayerController* enemy = siege ? nullptr : &send(1 - side, PlayerTank::all().at(0), kApart * facing, false);
      // Ten million is what castle() gives as well, so that the target outlives the sixteen
      // seconds and the whole damage can be read off.
      if (enemy) enemy->maxHealth = enemy->currentHealth = 10'000'000;
      pass(kSeconds);
      // Dividing by the tank's own damage makes weak and strong kinds comparable: a loss of 5000
      // to a tank with a damage of 1000 is 5 and passes, 4000 is 4 and fails.
      float hurt = (siege ? fortress->m_maxHp - fortress->curHp : float(enemy->maxHealth - enemy->currentHealth)) / float(tank.damage);
      // With TABLE set in the environment the measured values are printed for comparing the tanks;
      // the checks stay the same.
      if (getenv("TABLE"))
        std::printf("%-8s %s %-6s  hurt %5.1f  stands %5.1f away, angle %.0f\n", kind.keyData.c_str(), side ? "right" : "left",
                    siege ? "castle" : "tank", hurt, kApart - tank.object->position().x * facing, tank.object->angle());
      EXPECT_GT(hurt, 4) << "times its damage";
      EXPECT_EQ(friendly.currentHealth, friendly.maxHealth);
      EXPECT_EQ(own.curHp, own.m_maxHp);
      for (Object* each : {tank.object, friendly.object, own.object, siege ? fortress->object : enemy->object}) destroy(*each);
      pass(6);  // until the last shot is gone
    }
}
INSTANTIATE_TEST_SUITE_P(Lane, EachTankOnTheLane, testing::Range(0, int(PlayerTank::all().size())));

TEST_F(LaneTest, BlowsSoundLikeOnesOwnOnTheLeftAndLikeArmourOnTheRight) {
  const Tank& kind = PlayerTank::all().at(0);
  EXPECT_TRUE(send(0, kind, 0, false).hearsBlows());
  EXPECT_FALSE(send(1, kind, 30, false).hearsBlows());
}

TEST_F(LaneTest, ACastleFallsOnceAndThenNothingStopsForIt) {
  Castle& fortress = castle(1, 20);
  PlayerController& tank = send(0, PlayerTank::all().at(0), 0, false);
  int fell = 0;
  fortress.onFallen.listen(fortress, [&] { ++fell; });
  EXPECT_EQ(tank.FindEnemy(), &fortress);
  // This leaves a health of 1. The flame takes it to -4 and fells the castle, and the blow after
  // it must change nothing: otherwise the health would be -9 or onFallen would come twice.
  fortress.TakeDamage(int(fortress.m_maxHp) - 1, {1, 0}, 5);
  EXPECT_FALSE(fortress.isDeath);
  fortress.TakeDamgeFlame(5);
  fortress.TakeDamage(5, {1, 0}, 0);
  EXPECT_EQ(fell, 1);
  EXPECT_EQ(fortress.curHp, -4);
  // The tank is asked again only after a moment, so it may take a few frames to lose sight of the
  // ruin.
  pass(0.1f);
  EXPECT_EQ(tank.FindEnemy(), nullptr);
}

TEST_F(LaneTest, TanksOfOneSideStandBesideEachOther) {
  for (int side : {0, 1}) {
    float facing = side ? -1 : 1;
    Castle& fortress = castle(1 - side, 45 * facing);
    std::vector<Ref<PlayerController>> tanks;
    for (int i = 0; i < 4; ++i) {
      tanks.push_back(&send(side, PlayerTank::all().at(0), 0));
      // All four start at the same place, two seconds apart at sixty frames a second. keepApart
      // runs before each frame, as it has to correct the tanks again and again while they drive.
      for (int frame = 0; frame < 120; ++frame) keepApart(tanks), frames(1);
    }
    for (int frame = 0; frame < 900; ++frame) keepApart(tanks), frames(1);
    std::vector<float> places;
    for (Ref<PlayerController> tank : tanks) places.push_back(tank->object->position().x * facing);
    // Only after sorting are neighbours in the list neighbours on the lane, and a difference can't
    // be negative. Places of 0, 3, 6 and 9 pass, while 0, 2, 6 and 9 fail at the second.
    std::sort(places.begin(), places.end());
    for (size_t i = 1; i < places.size(); ++i) EXPECT_GT(places[i] - places[i - 1], 2.5f) << places[i];
    destroy(*fortress.object);
    for (Ref<PlayerController> tank : tanks) destroy(*tank->object);
    pass(6);
  }
}

// What it looks like, when it began and what was fought before must not matter.
TEST_F(LaneTest, AFightThatIsPlayedAgainIsTheSame) {
  // The fight starts on a tick that 30 divides, so that whatever happens every few ticks meets
  // both fights at the same point if its interval divides 30. The seed is set after this wait,
  // since frames in between might draw numbers.
  auto fight = [this] {
    while (clocks().ticks % 30) frames(1);
    playRandom() = Random(11);
    std::vector<Ref<PlayerController>> tanks;
    std::vector<Castle*> castles{&castle(0, 0), &castle(1, 60)};
    std::vector<double> seen;
    int next = 0;
    for (int second = 0; second < 60; ++second) {
      // Every four seconds one tank joins each side, which makes thirty in a minute. next * 5 % 21
      // gives 0, 5, 10, 15, 20, 4 and so on; as 5 and 21 share no factor, 21 different kinds come
      // before one returns.
      if (second % 4 == 0)
        for (int side : {0, 1}) tanks.push_back(&send(side, PlayerTank::all().at(size_t(next++ * 5 % 21)), side ? 63.0f : -3.0f));
      pass(1);
      // Tanks fall during the fight, and their Ref is then empty. Skipping them shortens the
      // record, so a tank that dies a second earlier in one fight shows up as well.
      for (Ref<PlayerController> tank : tanks)
        if (tank) seen.insert(seen.end(), {tank->object->position().x, tank->object->position().y, double(tank->currentHealth)});
      for (Castle* each : castles) seen.push_back(each->curHp);
    }
    for (Ref<PlayerController> tank : tanks)
      if (tank) destroy(*tank->object);
    for (Castle* each : castles) destroy(*each->object);
    pass(8);
    return seen;
  };
  std::vector<double> first = fight();
  // Between the fights the clock moves on and looksRandom, which is for appearances, is drawn from
  // 77 times. If either reached into the fight, the second record would differ.
  pass(1234.5f);
  for (int i = 0; i < 77; ++i) looksRandom().next();
  std::vector<double> again = fight();
  // mismatch stops at the end of the shorter record, so the sizes are compared too. The index
  // tells when the fights parted: a small one means early.
  size_t same = std::mismatch(first.begin(), first.end(), again.begin(), again.end()).first - first.begin();
  EXPECT_EQ(same, first.size()) << "of so many places and healths";
  EXPECT_EQ(first.size(), again.size());
}
