// When waves come, who comes, and how a run of them ends.
#include "battle/presentation/camera_controller.h"
#include "battle/units/enemy_death.h"
#include "engine/stage/camera.h"
#include "engine/stage/stage.h"
#include "sound/audio_manager.h"
#include "tests/battle/run_fixture.h"

using WavesTest = RunTest;

TEST_F(WavesTest, FirstByTimeThenByDrivingAndEndByKills) {
  // The first wave comes between 1.5 and 2.5 seconds after the start. Each later one stays away
  // for ten seconds after the last is beaten, then appears within 0.2 seconds once the distance
  // has grown. The battle must still be on before the last wave is beaten, and over right after.
  start(GameMode::ADVENTURE, 2);
  pass(1.5f);
  EXPECT_TRUE(enemies().empty());
  pass(1);
  EXPECT_FALSE(enemies().empty()) << "the first wave comes by itself";
  size_t count = waves().waves.size();
  for (size_t wave = 1; wave < count; ++wave) {
    beatWave();
    EXPECT_EQ(waves().nextWave, int(wave));
    pass(10);
    EXPECT_TRUE(enemies().empty()) << "the next one waits for the player";
    PlayerController::distanceMove += 2;
    pass(0.2f);
    EXPECT_FALSE(enemies().empty());
  }
  EXPECT_EQ(battle.gameState(), GameState::PLAYING);
  beatWave();
  EXPECT_EQ(battle.gameState(), GameState::GAMEOVER);
  EXPECT_EQ(battle.enemyKill, battle.enemyCount);
}

// Also those who leave no gold, drift away or are no tanks.
TEST_F(WavesTest, ALevelOfAnyOneKindCanBeWon) {
  for (const char* kind : {"Enemies/Sapper", "Enemies/Beetle", "Air/Urchin", "Air/Bomber"}) {
    SCOPED_TRACE(kind);
    start(GameMode::ADVENTURE, 2);
    // Replaces the enemies in place, so each wave keeps its size and its stats still match.
    for (EnemyWave& wave : waves().waves) std::fill(wave.enemy.begin(), wave.enemy.end(), Template::named("Units/" + std::string(kind)));
    for (size_t left = waves().waves.size(); left > 0; --left) {
      PlayerController::distanceMove += 2;
      pass(3);
      beatWave();
      // Waits until the wave counts as beaten before the next turn adds distance.
      ASSERT_TRUE(until([&] { return waves().spawnState != SpawnState::Watting; }, 30));
    }
    EXPECT_EQ(battle.gameState(), GameState::GAMEOVER);
    EXPECT_EQ(battle.enemyKill, battle.enemyCount);
  }
}

TEST_F(WavesTest, WhoeverIsGoneWithoutAWordCountsTooAndOnlyOnce) {
  start(GameMode::ADVENTURE, 5);
  ASSERT_TRUE(until([&] { return waves().spawnState == SpawnState::Watting; }, 60));
  std::vector<BaseTank*> all = enemies();
  ASSERT_GE(all.size(), 2u);
  // Marks them dead without reporting it, so the waves have to notice by themselves. One of them
  // even loses its object, and its pointer in the list must not be used after that.
  for (BaseTank* silent : all) silent->isDeath = true;
  destroy(*all[0]->object);
  pass(1.2f);
  EXPECT_EQ(battle.enemyKill, int(all.size()));
  EXPECT_EQ(waves().nextWave, 1);
  // This one still exists and was counted already, so its late report must add nothing.
  reportDeath(dynamic_cast<BaseEnemy&>(*all[1]));
  EXPECT_EQ(battle.enemyKill, int(all.size())) << "it says it late";
}

TEST_F(WavesTest, EnemiesAppearOutOfSightOnEveryScreen) {
  // A very wide screen, a 4:3 one and a 16:9 one. The size is set before the level starts, and the
  // spawn point must lie more than two units beyond the right edge of the view.
  for (vec2 size : {vec2(2560, 1080), vec2(1440, 1080), vec2(1920, 1080)}) {
    SCOPED_TRACE(size.x);
    setScreenSize(size);
    start(GameMode::ADVENTURE, 2);
    ASSERT_TRUE(until([&] { return !enemies().empty(); }, 5));
    EXPECT_GT(waves().spawnPoint().x, Camera::main()->view().max.x + 2);
  }
}

TEST_F(WavesTest, SurvivalRepeatsItsLastWaveAndWaitsForEach) {
  start(GameMode::SURVIVAL, 1);
  // Cut to two waves, so the turns after the second must repeat it: turns 1, 2 and 3 all expect
  // the size of waves[1].
  waves().waves.resize(2);
  int size = int(waves().waves[1].enemy.size());
  for (int wave = 0; wave < 4; ++wave) {
    ASSERT_TRUE(until([&] { return !enemies().empty(); }, 9)) << "wave " << wave << " comes without driving";
    ASSERT_TRUE(until([&] { return waves().spawnState == SpawnState::Watting; }, 60));
    // Longer than the nine seconds in which a wave has to come once the field is empty, so one
    // that came by time alone would show up here.
    pass(12);
    if (wave > 0) {
      EXPECT_EQ(int(enemies().size()), size) << "no other wave comes while this one lives";
    }
    beatWave();
  }
  EXPECT_EQ(battle.gameState(), GameState::PLAYING);
}

TEST_F(WavesTest, SurvivalsMusicChangesWithEveryThirdWaveAndABossEndsTheChange) {
  start(GameMode::SURVIVAL, 1);
  pass(1);
  Sound heard = audio().currentMusic();
  for (int beaten = 1; beaten <= 6; ++beaten) {
    // Sets the wave number by hand instead of fighting. Of the six values only 3 and 6 may change
    // the music.
    waves().nextWave = beaten;
    pass(2);
    // Keeps the sound of the previous round in before and stores the present one for the next
    // round.
    Sound before = std::exchange(heard, audio().currentMusic());
    EXPECT_EQ(heard != before, beaten % 3 == 0) << "after wave " << beaten;
  }
  // The boss music starts half a second into a change to another battle track. Three seconds later
  // it must still be playing, so the change may not finish over it.
  audio().ChangeBattleBg();
  pass(0.5f);
  audio().PlayBossBg();
  pass(3);
  EXPECT_EQ(audio().currentMusic(), Sound::named("Sounds/boss"));
}

TEST_F(WavesTest, AHigherDifficultyBringsStrongerEnemies) {
  auto firstEnemy = [&](ELevelDiff difficulty) {
    LevelManager::Instance()->ChooseDiffLevel(GameMode::ADVENTURE, difficulty);
    game().PlayGame(3, false);
    frames(2);
    EXPECT_TRUE(until([&] { return !enemies().empty(); }, 5));
    return std::pair(enemies().at(0)->damage, enemies().at(0)->maxHealth);
  };
  auto easy = firstEnemy(ELevelDiff::EASY), hard = firstEnemy(ELevelDiff::HARD);
  EXPECT_GT(hard.first, easy.first);
  EXPECT_GT(hard.second, easy.second);
}

TEST_F(WavesTest, OpponentsWhoSuitThePlayerAreInTheCampaignAlone) {
  settings().set("opponents_strength", 3000);
  struct {
    int switched;
    GameMode mode;
    int times;
  } cases[] = {{0, GameMode::ADVENTURE, 1}, {1, GameMode::ADVENTURE, 3}, {1, GameMode::SURVIVAL, 1}};
  // With the switch on, 100 damage and 1000 health become 300 and 3000 in ADVENTURE. The survival
  // case differs from that one in battle.gameMode alone and must leave the numbers as they are,
  // just as the switch turned off does.
  for (auto& [switched, mode, times] : cases) {
    settings().set("cf_suited_opponents", switched);
    battle.gameMode = mode;
    LevelManager::Instance()->ChooseDiffLevel(GameMode::ADVENTURE, ELevelDiff::EASY);
    int damage = 100, health = 1000;
    SpawnEnemyCtl::SetEnemyStartsDiff(damage, health);
    TankStats boss{100, 1000, 1};
    SpawnEnemyCtl::SetBossStatsDiff(1, boss);
    for (auto& [of, is] : {std::pair(100, damage), {1000, health}, {100, boss.tankDmg}, {1000, boss.tankHp}}) EXPECT_EQ(is, times * of);
  }
}

TEST_F(WavesTest, WithoutAWayBackTheTankStillDrives) {
  settings().set("cf_unlimited_backward", 0);
  start(GameMode::ADVENTURE, 2);
  auto drive = [&](Control way) {
    input().hold(way, Input::robot, true);
    pass(4);
    input().hold(way, Input::robot, false);
    return player().object->position().x;
  };
  // The order matters: from is read before the tank drives left in the second initializer.
  float from = player().object->position().x, left = drive(Control::left);
  EXPECT_LT(left, from - 1);
  EXPECT_GT(left, from - 12) << "there the wall stands";
  EXPECT_GT(drive(Control::right), from + 5);

  // Puts the tank far behind the wall. After four seconds it must still be near road height and
  // not have fallen.
  player().object->setPosition(vec2(from - 60, 0));  // where the road has ended
  pass(4);
  EXPECT_NEAR(player().object->position().y, 0, 3);
}

TEST_F(WavesTest, EveryFourthLevelEndsWithABoss) {
  start(GameMode::ADVENTURE, 12);
  // Skips to the wave before the last, so that the boss wave is the next to come.
  waves().nextWave = int(waves().waves.size()) - 2;
  EXPECT_EQ(waves().waves.back().enemy.size(), 1u);
  pass(3);
  // Far more kills than the level needs so far, so the wave before the boss counts as beaten.
  battle.enemyKill = 1000;  // the wave before
  ASSERT_TRUE(until([&] { return waves().isBossWave; }, 60));
  for (BaseTank* enemy : enemies()) kill(*enemy);
  PlayerController::distanceMove += 2;
  pass(0.2f);
  ASSERT_EQ(enemies().size(), 1u);
  // Level 12 has the third boss, as 12 / 4 = 3.
  EXPECT_EQ(enemies()[0]->maxHealth, formulas::CampaignBossStats(3).tankHp);
  EXPECT_EQ(battle.subState, SubState::INTROBOSS);

  start(GameMode::ADVENTURE, 13);
  EXPECT_GT(waves().waves.back().enemy.size(), 1u);
}

TEST_F(WavesTest, KindsFollowTheChancesAndOnlyOneAircraftComes) {
  start(GameMode::ADVENTURE, 2);
  // The chances are running totals: BIG takes the first 50 of 100 and MEDIUM the rest up to 100.
  std::vector<TypeSpawn> planes{{100, TypeEnemy::PLANE}}, mixed{{50, TypeEnemy::BIG}, {100, TypeEnemy::MEDIUM}};
  EXPECT_EQ(waves().GetRandomTypeEnemy(planes, true), TypeEnemy::SMALL) << "none in the first wave";
  // Past the first wave a plane may come, but just where the second argument allows it. Where it
  // doesn't, or the list is empty, the choice falls back to SMALL.
  waves().nextWave = 1;
  EXPECT_EQ(waves().GetRandomTypeEnemy(planes, true), TypeEnemy::PLANE);
  EXPECT_EQ(waves().GetRandomTypeEnemy(planes, false), TypeEnemy::SMALL);
  EXPECT_EQ(waves().GetRandomTypeEnemy({}, true), TypeEnemy::SMALL);
  int big = 0;
  for (int i = 0; i < 1000; ++i) big += waves().GetRandomTypeEnemy(mixed, true) == TypeEnemy::BIG;
  // About five standard deviations to each side, so chance alone hardly ever fails this.
  EXPECT_NEAR(big, 500, 80);
}

TEST_F(WavesTest, AnIslandSendsItsGarrisonInTheSecondHalf) {
  start(GameMode::ADVENTURE, 8);
  using enum TypeEnemy;
  auto five = [&](std::vector<TypeEnemy> kinds) {
    // A new island for each call, so the big ones sent before don't count against the next five.
    raid().currentIslandAttack = RaidIsland{1, kinds};
    std::vector<TypeEnemy> came;
    for (int i = 0; i < 5; ++i) came.push_back(waves().kindOfIsland());
    return came;
  };
  EXPECT_EQ(five({BOSS, BIG}), std::vector(5, MEDIUM));
  // From here on the garrison comes: three BIG ones, then MEDIUM again. BOSS is on the list too
  // but isn't sent in this wave.
  waves().nextWave = int(waves().waves.size()) / 2;
  EXPECT_EQ(five({BOSS, BIG}), (std::vector{BIG, BIG, BIG, MEDIUM, MEDIUM})) << "bosses only come last, and a level sends few big ones";
}
