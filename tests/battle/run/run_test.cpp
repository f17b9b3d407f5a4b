// A run goes on after one revive, and ends once.
#include "battle/hud/controller.h"
#include "battle/hud/gameplay_ui.h"
#include "battle/presentation/camera_controller.h"
#include "battle/run/boosters_along.h"
#include "data/data_manager.h"
#include "engine/core/need.h"
#include "engine/stage/camera.h"
#include "tests/battle/run_fixture.h"
#include "ui/ui_manager.h"

// Plays whole battles through the fixture and checks how a run pauses, resumes and ends. A test
// calls start(), forces an event with kill(), revive() or a direct call to the game, lets frames
// or seconds go by, and reads the state, the screens or the stock. The waiting matters, because
// offers, endings and the boss introduction take effect over time and not within the call. The
// later tests cover the camera, the tank's controls and the aiming hint, and one checks how
// numbers are shortened and needs no battle.
class OneRunTest : public RunTest {
 protected:
  bool offered() { return UIManager::Instance()->GetUIActive(UIName::SECOND_CHANCE); }
  // The fixture's revive screen is an empty one without buttons, so the test hides it and hands
  // over the reward itself. The share is the part of maxHealth that the tank returns with: 0.5 for
  // half, 1 for all of it.
  void revive(float share) {
    UIManager::Instance()->HideUI(UIName::SECOND_CHANCE);
    play().HandleSecondChance(share);
  }
};

TEST_F(OneRunTest, OffersOneRevive) {
  start(GameMode::ADVENTURE, 2);
  kill(player());
  // A first death stops the game at once, but the offer comes later: it is not there yet in this
  // frame and has to be there after 2.2 seconds.
  EXPECT_EQ(battle.gameState(), GameState::PAUSE);
  EXPECT_FALSE(offered());
  pass(2.2f);
  EXPECT_TRUE(offered());
  revive(0.5f);
  frames(1);
  EXPECT_EQ(battle.gameState(), GameState::PLAYING);
  EXPECT_FALSE(player().isDeath);
  // The cast cuts off the fraction, so a maxHealth of 101 would give 50.
  EXPECT_EQ(player().currentHealth, int(float(player().maxHealth) * 0.5f));
  // The one revive is spent, so this death goes straight to GAMEOVER with no pause or offer
  // between.
  kill(player());
  EXPECT_EQ(battle.gameState(), GameState::GAMEOVER);
  play().HandleSecondChance(1);
  EXPECT_EQ(battle.gameState(), GameState::GAMEOVER) << "a reward that comes after the loss";
}

TEST_F(OneRunTest, DeathDuringAPauseIsSettledWhenPlayResumes) {
  start(GameMode::ADVENTURE, 2);
  Pause halted(false);
  for (GameState after : {GameState::PAUSE, GameState::GAMEOVER}) {  // first the revive, then the loss
    halted.hold();
    kill(player());
    // Longer than the 2.2 seconds after which an offer is otherwise up, so its absence shows that
    // the death is waiting for the pause to end and not merely running late.
    pass(3);
    EXPECT_FALSE(offered());
    EXPECT_EQ(battle.gameState(), GameState::PAUSE);
    halted.release();
    frames(2);
    EXPECT_EQ(battle.gameState(), after);
    pass(2.2f);
    // Only the first round revives. That spends the chance, which is why the same steps lead to
    // GAMEOVER in the second round.
    if (after == GameState::PAUSE) revive(1);
  }
}

TEST_F(OneRunTest, EndsOnce) {
  GameRes::SetLevel(Level_type::Normal, 2);
  start(GameMode::ADVENTURE, 2);
  // Marks the revive as spent, so that the death below would count as a loss and not bring an
  // offer.
  play().isRevive = true;
  // The first ending has to stand. The death, the loss and the second win that follow must change
  // nothing: the level goes from 2 to 3 and not to 4, and no LOSE screen appears.
  play().OnGameWin();
  kill(player());
  play().OnGameLose();
  play().OnGameWin();
  pass(1);
  EXPECT_EQ(GameRes::GetLevel(Level_type::Normal), 3);
  EXPECT_FALSE(UIManager::Instance()->GetUIActive(UIName::LOSE));
}

// However the run ends, each once.
TEST_F(OneRunTest, UnusedBoostersComeBack) {
  constexpr RewardType kUsed = RewardType::ITEM_SHIELD, kKept = RewardType::ITEM_ROCKET;
  // Each entry ends a running battle in its own way and is called from the loop below, after
  // start(). The lambdas capture by reference, and the one with the revive also checks that
  // nothing is given back while the run can still go on.
  const std::pair<const char*, std::function<void()>> ends[] = {{"won", [&] { play().OnGameWin(); }},
                                                                {"lost after a revive",
                                                                 [&] {
                                                                   kill(player());
                                                                   pass(2.2f);
                                                                   revive(1);
                                                                   EXPECT_EQ(GameRes::getRes(kKept), 0) << "the run goes on";
                                                                   kill(player());
                                                                 }},
                                                                {"left", [&] { game().BackMenu(false); }},
                                                                {"cut short by another", [&] { start(GameMode::SURVIVAL, 1); }},
                                                                {"closed in the middle", [&] { game().onStart(); }}};
  for (auto& [name, end] : ends) {
    SCOPED_TRACE(name);
    DataManager::listUseBooster = {kUsed, kKept};
    // One of each is in stock before the run. start() takes them along, so the stock of the kept
    // one reads 0 during the battle.
    for (RewardType each : DataManager::listUseBooster) DataManager::SetResource(each, 1, "test");
    start(GameMode::ADVENTURE, 2);
    EXPECT_EQ(GameRes::getRes(kKept), 0);
    EXPECT_TRUE(boostersAlong::use(kUsed));
    // Only one was taken along, so a second use is refused.
    EXPECT_FALSE(boostersAlong::use(kUsed));
    end();
    pass(0.5f);
    // For the runs that are already over this is a second ending, and it must not pay again: the
    // kept booster is back once, as 1 and not 2, and the used one stays at 0.
    game().BackMenu(false);
    EXPECT_EQ(GameRes::getRes(kUsed), 0);
    EXPECT_EQ(GameRes::getRes(kKept), 1);
  }
}

TEST_F(OneRunTest, ShakesOneAtATimeAndComesToRest) {
  start(GameMode::ADVENTURE, 2);
  CameraController& camera = *CameraController::Instance();
  camera.ShakeCamera(0.5f, 1);
  pass(0.3f);
  // Asked for 0.3 seconds into a shake of 0.5. By the check at 0.6 the first is over, while this
  // one of 2 seconds would still move the camera had it been taken up.
  camera.ShakeCamera(2, 1);
  pass(0.3f);
  EXPECT_EQ(vec2(camera.cameraMain->object->localPosition()), vec2(0, 0));
}

// By a death and a revive, or by another run.
TEST_F(OneRunTest, ABossIntroductionThatIsCutShortLeavesNothingBehind) {
  for (bool byDeath : {true, false}) {
    SCOPED_TRACE(byDeath);
    start(GameMode::ADVENTURE, 2);
    auto& display = *UIManager::Instance()->GetUIActive<GameplayUI>(UIName::GAMEPLAY);
    CameraController& camera = *CameraController::Instance();
    Object& boss = instantiate(Object("Boss"), vec2(40, 10), 0, map().object);
    camera.IntroBoss(boss, 6, 1.25f, 0.5f);
    EXPECT_FALSE(display.inputObj->active());
    // Two seconds in, the camera is on the boss, which proves that the introduction is cut in its
    // middle and not after its end.
    pass(2);
    EXPECT_EQ(camera.target.get(), &boss);
    if (byDeath) {
      kill(player());
      pass(2.2f);
      revive(1);
    } else {
      start(GameMode::ADVENTURE, 3);
    }
    frames(1);
    EXPECT_EQ(battle.subState, SubState::NONE);
    EXPECT_TRUE(display.inputObj->active());
    EXPECT_FALSE(display.warning->active());
    // After a revive the same run goes on with its boss, so the bar stays. Another run has no boss
    // yet, and the bar must be gone.
    EXPECT_EQ(display.hpBoss->active(), byDeath) << "the bar of a boss that is there";
    EXPECT_EQ(camera.target.get(), player().object);
    EXPECT_EQ(camera.cameraMain->size, camera.orthographicSizeNormal);
    float size = camera.cameraMain->size;
    // Time enough for a step left over from the introduction to show itself. Neither the size nor
    // the target of the camera may change any more.
    pass(6);
    EXPECT_EQ(camera.cameraMain->size, size);
    EXPECT_EQ(camera.target.get(), player().object);
    // The other round leaves its run of level 3 going, and the introduction after the loop needs
    // that run's map.
    if (byDeath) game().BackMenu(false);
  }
  // The third way to cut it short: leaving for the menu one second in.
  CameraController::Instance()->IntroBoss(instantiate(Object("Boss"), vec2(40, 10), 0, map().object), 6, 1.25f, 0.5f);
  pass(1);
  game().BackMenu(false);
  pass(0.1f);
  EXPECT_EQ(battle.subState, SubState::NONE);
}

TEST_F(OneRunTest, TheTankStandsUntilABossHasComeAndIsFreeAgain) {
  start(GameMode::ADVENTURE, 2);
  waves().spawnState = SpawnState::End;
  Object& boss = instantiate(Object("Boss"), vec2(40, 10), 0, map().object);
  CameraController::Instance()->IntroBoss(boss, 6, 1.25f, 0.5f);
  // The key stays down through the whole test. The tank may drift by no more than 0.3 in the first
  // two seconds, and has to be over 3 further on after six more, without a new press.
  input().hold(Control::right, Input::robot, true);
  float from = player().object->position().x;
  pass(2);
  EXPECT_NEAR(player().object->position().x, from, 0.3f);
  pass(6);
  EXPECT_GT(player().object->position().x, from + 3);
  input().hold(Control::right, Input::robot, false);
}

TEST_F(OneRunTest, TheFingerShowsHowToAimAtEnemiesNotAtObstacles) {
  start(GameMode::ADVENTURE, 3);
  waves().spawnState = SpawnState::End;
  Object& raise = *find<Controller>()->raiseHint;
  // Puts one unit at an offset from the player, enters it in the map's list as the game's own
  // enemies are, holds fire and tells whether the hint came up within 8 seconds. Fire is let go
  // and the unit destroyed before it returns, so that one call doesn't affect the next.
  auto appears = [&](const char* unit, vec2 away, EWaveType type) {
    Object& made = instantiate(Template::named(unit), player().object->position() + away, 0, mapObject());
    auto& enemy = need<BaseEnemy>(made);
    // A cast to a reference throws std::bad_cast when the unit is no Component, so a wrong
    // template fails here and not later through a null pointer.
    map().AddToList(dynamic_cast<Component&>(enemy), TypeEnemy::NONE);
    enemy.InitializedStarts(1 << 30, 1, type);
    input().hold(Control::fire, Input::robot, true);
    bool shown = until([&] { return raise.active(); }, 8);
    input().hold(Control::fire, Input::robot, false);
    destroy(made);
    frames(2);
    return shown;
  };
  EXPECT_FALSE(appears("Units/Air/Urchin", {7, 5}, EWaveType::Obs));
  EXPECT_TRUE(appears("Units/Enemies/Lookout", {9, 0}, EWaveType::Main));
}

// Digits are cut and not rounded: 999999 gives 999.99k, never 1000k. Two decimals appear only from
// a tenth of the unit on, so 1099 is still 1k and 1100 is 1.10k. The last entry is the largest
// int.
TEST(NumbersTest, ShortForm) {
  for (auto [number, text] : std::map<int, const char*>{{-5, "-5"},
                                                        {999, "999"},
                                                        {1000, "1k"},
                                                        {1099, "1k"},
                                                        {1100, "1.10k"},
                                                        {1234, "1.23k"},
                                                        {999999, "999.99k"},
                                                        {1000000, "1m"},
                                                        {1234567, "1.23m"},
                                                        {1000000000, "1b"},
                                                        {2147483647, "2.14b"}})
    EXPECT_EQ(GameManager::Convert(number), text);
}

TEST_F(OneRunTest, AtHomeTanksAreWhatTheyWereBeforeTheFight) {
  start(GameMode::BOSSFIGHT, 1);
  EXPECT_EQ(DataManager::mode(), GameMode::BOSSFIGHT);
  // Going home has to put the mode back to ADVENTURE, or what is read from DataManager::mode() in
  // the menu would still be that of the boss fight.
  game().BackMenu(false);
  EXPECT_EQ(DataManager::mode(), GameMode::ADVENTURE);
}
