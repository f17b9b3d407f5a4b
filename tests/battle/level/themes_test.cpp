// Levels that are made of a theme's wave sets.
#include "tests/battle/run_fixture.h"

namespace {
const LevelSO& campaign() { return *Preset<LevelSO>::named("Tables/themes"); }

class ThemedLevels : public RunTest {
 protected:
  void SetUp() override {
    RunTest::SetUp();
    // Names the modes whose waves are made of sets, each followed by a comma. Tests that need
    // survival overwrite it.
    settings().set("cf_new_gameplay", "adventure,");
  }
  bool driveIntoWave() {
    PlayerController::distanceMove += 1;
    return until([&] { return waves().spawnState == SpawnState::Watting; }, 60);
  }
};
}  // namespace

TEST_F(ThemedLevels, OnlyTheMainEnemiesHaveToBeBeaten) {
  // Beats each wave in two steps: first the enemies of other types die, which must not start the
  // countdown to the next wave, then beatWave deals with the main ones. At the end the kills must
  // equal the enemy count, so the others may not be in either number alone.
  start(GameMode::ADVENTURE, 6);
  pass(10);
  EXPECT_TRUE(enemies().empty()) << "they wait for the player";
  for (int wave = 0; wave < int(waves().waves.size()); ++wave) {
    EXPECT_EQ(waves().nextWave, wave);
    // These waves wait for distance, not time: the ten seconds before brought nobody.
    PlayerController::distanceMove += 1;
    pass(15);
    for (BaseTank* enemy : enemies())
      if (dynamic_cast<BaseEnemy*>(enemy)->WaveType() != EWaveType::Main) kill(*enemy);
    pass(0.5f);
    EXPECT_NE(waves().spawnState, SpawnState::Counting) << "these don't count";
    beatWave();
  }
  EXPECT_EQ(battle.gameState(), GameState::GAMEOVER);
  EXPECT_EQ(battle.enemyKill, battle.enemyCount);
}

TEST_F(ThemedLevels, SomebodyComesForThoseBesideThemWhoHaveNotComeYet) {
  start(GameMode::ADVENTURE, 6);
  // The side group of the first wave gets an empty template with valid stats. A Sub enemy must
  // turn up within five seconds all the same.
  waves().waves[0].side = {{Template()}, {TankStats{1, 100, 1}}, 0.5f, 0.5f};
  PlayerController::distanceMove += 1;
  EXPECT_TRUE(until(
      [&] {
        return std::ranges::any_of(enemies(), [](BaseTank* enemy) { return dynamic_cast<BaseEnemy*>(enemy)->WaveType() == EWaveType::Sub; });
      },
      5));
}

TEST_F(ThemedLevels, ALargeWaveComesInTurns) {
  // What a wave holds differs from start to start, so the level is started again until its first
  // wave has at least four enemies. The check for the first try comes first, because before any
  // start there is no wave to look at.
  for (int tries = 0; tries < 100 && (tries == 0 || waves().waves[0].enemy.size() < 4); ++tries) start(GameMode::ADVENTURE, 6);
  size_t size = waves().waves[0].enemy.size();
  ASSERT_GE(size, 4u);
  PlayerController::distanceMove += 1;
  auto main = [&] {
    std::vector<BaseTank*> all = enemies();
    std::erase_if(all, [](BaseTank* enemy) { return dynamic_cast<BaseEnemy*>(enemy)->WaveType() != EWaveType::Main; });
    return all;
  };
  for (size_t beaten = 0; beaten < size; ++beaten) {
    pass(10);
    // At most three main enemies are on the field, and each one beaten makes room for the next. A
    // wave of five shows 3, 3, 3, 2 and 1 of them as the kills go on.
    ASSERT_EQ(main().size(), std::min<size_t>(3, size - beaten));
    kill(*main()[0]);
  }
  pass(1);
  EXPECT_EQ(waves().nextWave, 1);
}

// Levels 2 and 7 have a theme and levels 1 and 8 have none. A higher difficulty keeps the theme,
// while a revenge raid takes it away even from level 7.
TEST_F(ThemedLevels, AreThoseBetweenTwoBosses) {
  struct Case {
    int level;
    ELevelDiff difficulty;
    bool isRevenge, themed;
  };
  for (const Case& c : {Case{1, ELevelDiff::EASY, false, false},
                        {2, ELevelDiff::EASY, false, true},
                        {7, ELevelDiff::EASY, false, true},
                        {8, ELevelDiff::EASY, false, false},
                        {7, ELevelDiff::HARD, false, true},
                        {7, ELevelDiff::EASY, true, false}}) {
    SCOPED_TRACE(c.level);
    raid().isRevenge = c.isRevenge;
    LevelManager::Instance()->ChooseDiffLevel(GameMode::ADVENTURE, c.difficulty);
    game().PlayGame(c.level, false);
    EXPECT_EQ(LevelManager::Instance()->curDataTheme != nullptr, c.themed);
  }
  // The last case leaves this true, so it is put back for whatever runs next.
  raid().isRevenge = false;
}

// Without any theme, in a mode that has none, and with the setting as it comes.
TEST_F(ThemedLevels, OthersTakeTheirRecords) {
  auto fromRecord = [&](GameMode mode) {
    start(mode, 6);
    EXPECT_EQ(waves().waves.size(), LevelManager::Instance()->level.listWave.size());
    EXPECT_TRUE(until([&] { return !enemies().empty(); }, 5)) << "the first wave comes by itself";
  };
  // Without the table of themes ADVENTURE has nothing to build sets from, although the setting
  // still names it.
  LevelManager::Instance()->dataLevel = {};
  fromRecord(GameMode::ADVENTURE);
  LevelManager::Instance()->dataLevel = Preset<LevelSO>::named("Tables/themes");
  // The table is back, but now the setting names survival alone, so ADVENTURE has to return to its
  // record. Survival must keep the record's number of waves either way.
  settings().set("cf_new_gameplay", "survival,");
  fromRecord(GameMode::SURVIVAL);
  fromRecord(GameMode::ADVENTURE);
}

// The sets tell who comes, the record how strong: as many waves as ever, each stronger.
TEST_F(ThemedLevels, SurvivalHasSetsUntilItsLastWave) {
  settings().set("cf_new_gameplay", "survival,");
  start(GameMode::SURVIVAL, 1);
  const std::vector<WaveData>& record = LevelManager::Instance()->level.listWave;
  ASSERT_EQ(waves().waves.size(), record.size());
  for (size_t w = 0; w < record.size(); ++w) {
    const EnemyWave& wave = waves().waves[w];
    ASSERT_FALSE(wave.enemy.empty()) << w;
    EXPECT_TRUE(std::all_of(wave.enemy.begin(), wave.enemy.end(), [](const Template& each) { return bool(each); })) << w;
    // Templates and stats are parallel lists: the stats at an index belong to the enemy at the
    // same index.
    EXPECT_EQ(wave.listTank.size(), wave.enemy.size());
    EXPECT_EQ(wave.listTank[0].tankHp, record[w].listTank[0].tankHp);
  }
}

// At once: the next one comes when there is room.
TEST_F(ThemedLevels, EachMainEnemyCountsWhenItIsBeaten) {
  EXPECT_EQ(Preset<LevelSO>::named("Tables/themes").problems(), 0);
  // A set, so that a unit which occurs in many waves is tried once.
  std::set<std::string> units;
  auto collect = [&](const std::vector<DataWaveLevel>& sets) {
    for (const DataWaveLevel& set : sets)
      for (const DataWave& wave : set.waves) {
        EXPECT_FALSE(wave.mainWave.enemies.empty());
        for (Template unit : wave.mainWave.enemies) units.emplace(unit.path());
        for (const DataObsWave& each : wave.obs) EXPECT_TRUE(each.obstacle.get<BaseEnemy>()) << each.obstacle.path();
      }
  };
  collect(campaign().dataWaveLevel1_2);
  collect(campaign().survival);
  for (const DataThemeLevel& theme : campaign().dataThemeLevel) collect(theme.dataWaveLevel);
  start(GameMode::ADVENTURE, 5);
  for (const std::string& unit : units) {
    SCOPED_TRACE(unit);
    int before = battle.enemyKill;
    // Made as a child of the map, a little ahead of the player and above the ground.
    Object& made = instantiate(Template::named(unit), player().object->position() + vec2(20, 3), 0, map().object);
    made.get<BaseEnemy>()->InitializedStarts(10, 1, EWaveType::Main);
    pass(1.2f);
    made.get<CanTakeDamage>()->TakeDamgeFlame(1 << 20);
    // No time passes between the blow and this check, so the kill has to be counted during the
    // damage call itself and not after some delay.
    EXPECT_EQ(battle.enemyKill, before + 1);
  }
}

TEST(WaveSets, GrowWithDifficultyAndSkipWhatCouldNeverEnd) {
  Template scout = Template::named("Units/Enemies/Scout");
  // A main group of three, a side group of one, and a group that asks for three but has no unit to
  // take them from.
  DataOneWave three{3, 0, 1, {scout}}, one{1, 0, 1, {scout}}, nobody{3, 0, 1, {}};
  LevelSO levels;
  EXPECT_EQ(levels.GetDataThemeLevel(7), nullptr);
  // The second of the four waves has no main unit and must be left out, or nobody could ever beat
  // it; hence three waves come back. The set marked 20 is empty and must not be picked for 19.
  DataThemeLevel theme{"", -1, 1, "", {{0, {{three, one, {}}, {nobody, one, {}}, {three, {}, {}}, {three, one, {}}}}, {20, {}}}};
  struct Case {
    ELevelDiff difficulty;
    std::vector<size_t> main, side;
  };
  // The last wave keeps its size on every difficulty. The first one grows from 3 to 6 to 8 main
  // enemies and from 1 to 2 to 3 beside them, while an empty side group stays empty.
  for (const Case& c : {Case{ELevelDiff::EASY, {3, 3, 3}, {1, 0, 1}},
                        {ELevelDiff::NORMAL, {6, 6, 3}, {2, 0, 1}},
                        {ELevelDiff::HARD, {8, 8, 3}, {3, 0, 1}}}) {
    std::vector<size_t> main, side;
    for (const EnemyWave& wave : levels.GenDataWave(19, c.difficulty, theme)) {
      main.push_back(wave.enemy.size());
      side.push_back(wave.side.enemy.size());
      EXPECT_EQ(wave.listTank.size(), wave.enemy.size());
      EXPECT_EQ(wave.side.listTank.size(), wave.side.enemy.size());
    }
    EXPECT_EQ(main, c.main);
    EXPECT_EQ(side, c.side);
  }
  EXPECT_TRUE(levels.GenDataWave(19, ELevelDiff::EASY, {}).empty());
}

TEST(WaveSets, DontComeAgainInTheSameEvening) {
  DataThemeLevel theme;
  // Seven sets with one wave each, of one to seven scouts, so the size of a wave tells which set
  // it came from.
  for (int size = 1; size <= 7; ++size)
    theme.dataWaveLevel.push_back({0, {{{size, 0, 1, {Template::named("Units/Enemies/Scout")}}, {}, {}}}});
  std::vector<size_t> came;
  // Each pick is made by a new LevelSO, so the memory of earlier picks can't be kept in that
  // object.
  for (int i = 0; i < 100; ++i) came.push_back(LevelSO().GenDataWave(50, ELevelDiff::EASY, theme).at(0).enemy.size());
  // Any four picks in a row must differ: the window runs from i - 3 up to and including i.
  for (size_t i = 3; i < came.size(); ++i) EXPECT_EQ(std::set(came.begin() + i - 3, came.begin() + i + 1).size(), 4) << i;
}
