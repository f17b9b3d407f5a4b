/*
 * Builds the waves of a run and brings them on one at a time. Initialized makes the list from the
 * theme, the level's record or a single boss; onFrame then leads spawnState from Counting through
 * Spawning to Watting and back, until win ends it. The routines spawnWave and spawnSide run across
 * many frames and share `waves` and spawnState with it. A wave is over when battle.enemyKill
 * reaches `needed`; both count over the whole run, so a main enemy who is missed in the count
 * would hold up all that follows.
 */
#include "battle/level/spawn_enemy_ctl.h"

#include "ads/ads_helper.h"
#include "battle/battle.h"
#include "battle/level/battle_mode.h"
#include "battle/level/level_data.h"
#include "battle/level/level_manager.h"
#include "battle/level/raid.h"
#include "battle/player/player_controller.h"
#include "battle/presentation/camera_controller.h"
#include "battle/units/enemy_death.h"
#include "data/opponents.h"
#include "data/records.h"
#include "engine/core/need.h"
#include "engine/core/random.h"
#include "engine/physics/physics.h"
#include "engine/stage/camera.h"

COMPONENT(SpawnEnemyCtl, Component, offsetSpawnEnemy, offsetSpawnPlane, layerGround, timeDelayFirstWave)

static float within(Span span) { return playRandom().range(span.least, span.most); }

// --- the run's waves ---------------------------------------------------------------------------------------------------------------------
void SpawnEnemyCtl::Initialized(const Level& record, int number) {
  level = number;
  PlayerController::distanceMove = lastPlayerPoint = 0;
  const BattleMode& mode = currentMode();
  if (mode.boss) {
    makeBossWave(record);
  } else {
    bool first = number == 1 && !mode.endless;
    waveCD = first ? 0.45f : timeDelayFirstWave;
    posNextWave = first ? 0 : within(mode.firstWave);
    // At 0 the first wave needs no driving: it comes once waveCD has fallen below zero. makeWaves
    // changes this for themed waves, so it has to be called afterwards.
    timeNextWave = 0;
    makeWaves(record);
  }
  battle.enemyCount = GetEnemyCount();
  // How many kinds kindOfIsland may still take from the garrison, less one: -1 below level 4, 1 at
  // level 4, 3 at level 12, and 5 from level 20 on.
  miniBoss = number < 4 ? -1 : std::min(number / 4, 5);
  needed = waves.empty() ? 0 : int(waves[0].enemy.size());
}
void SpawnEnemyCtl::makeWaves(const Level& record) {
  const LevelManager& levels = *LevelManager::Instance();
  if (const DataThemeLevel* theme = levels.curDataTheme)
    waves = levels.dataLevel->GenDataWave(level, levels.currentLeveDiff.dataType, *theme, levels.notYet(level));
  // Without a theme, or when it yields no waves, the level's own record is used instead.
  themed = !waves.empty();
  if (themed) {  // they come as soon as the player drives, and only then
    waveCD = 0;
    timeNextWave = -std::numeric_limits<float>::infinity();
  } else {
    makeRecordWaves(record);
    if (currentMode().endless && ConfigStats::CheckNewGamePlay(currentMode().mode)) levels.dataLevel->SendSurvivors(waves);
  }
  // Counted before the boss wave is added, which keeps the boss out of it.
  ordinaryEnemies = GetEnemyCount();
  addBossWave();
}
void SpawnEnemyCtl::makeRecordWaves(const Level& record) {
  constexpr int kTutorialEnemy = 2;
  // The templates stay empty here; spawnWave chooses the kind when that enemy's turn comes.
  for (const WaveData& wave : record.listWave)
    waves.push_back({{std::vector<Template>(wave.listTank.size()), wave.listTank, 0, within({1, 3})}, wave.typeSpawns, {}, {}});
  if (currentMode().isRaid && level == 1)
    waves.at(0).enemy.at(0) = LevelManager::Instance()->GetRandomEnemy(TypeEnemy::SMALL, kTutorialEnemy);
}
// With bossEach 4, level 8 gets one more wave with a single place and the stats of boss 2, while
// level 6 gets none.
void SpawnEnemyCtl::addBossWave() {
  int each = currentMode().bossEach;
  if (!each || level % each != 0) return;
  waves.push_back({{std::vector<Template>(1), {formulas::CalculatorBossStats(level / each)}, 0, 0}, {}, {}, {}});
}
// One set of stats serves all places, since spawnWave takes the last entry when the list is
// shorter than the wave.
void SpawnEnemyCtl::makeBossWave(const Level& record) {
  waveCD = 0.5f;
  const WaveData& first = record.listWave.at(0);
  waves = {{{std::vector<Template>(first.listTank.size()), {currentMode().boss(1)}, 0, within({1.5f, 4})}, first.typeSpawns, {}, {}}};
}
int SpawnEnemyCtl::GetEnemyCount() const {
  int sum = 0;
  for (const EnemyWave& wave : waves) sum += int(wave.enemy.size());
  return sum;
}

// --- one after another -------------------------------------------------------------------------------------------------------------------
void SpawnEnemyCtl::onCreate() {
  // Whoever has been reported leaves the list, so that countForgetful doesn't count him a second
  // time.
  onEnemyDeath.listen(*this, [this](auto&, BaseEnemy& enemy) { std::erase(awaited, &enemy); });
}
// Whoever is dead or gone without a word counts all the same, or his wave would never end.
void SpawnEnemyCtl::countForgetful() {
  // Goes through a copy, because the listener above may erase from `awaited` while deaths are
  // being reported.
  for (Ref<BaseEnemy> enemy : std::vector(awaited))
    if (auto* tank = dynamic_cast<BaseTank*>(enemy.get()); tank && tank->isDeath) reportDeath(*enemy);
  // A Ref is null once its enemy is gone; each one still in the list adds a kill.
  battle.enemyKill += int(std::erase(awaited, nullptr));
}
void SpawnEnemyCtl::onFrame(float time) {
  if (battle.gameState() != GameState::PLAYING || !battle.Player || waves.empty()) return;
  countForgetful();
  if (spawnState == SpawnState::Watting) {
    if (!waveIsOver()) return;
    WaveComplete();
  }
  float left = waveCD;
  // Below zero, waveCD tells how long the player has been waiting. It goes on falling only in
  // Counting, so the time spent on spawning or fighting a wave doesn't use up his patience.
  if (left <= 0) {
    if (spawnState != SpawnState::Counting) return;
    // With a patience of 8 seconds timeNextWave is -8: the wave comes when the player has driven
    // posNextWave further, or when waveCD drops below -8. Themed waves have minus infinity there,
    // which leaves only the driving.
    if (PlayerController::distanceMove > lastPlayerPoint + posNextWave || left < timeNextWave) {
      run(spawnWave(nextWave));
      return;
    }
  }
  waveCD = left - time;
}
bool SpawnEnemyCtl::waveIsOver() {
  // Looks at the kills about every tenth of a second. The sum is for the whole run: waves of 3 and
  // 5 enemies are over at 3 and at 8 kills.
  searchCD -= kFrameTime;
  if (searchCD > 0) return false;
  searchCD = 0.1f;
  return battle.enemyKill >= needed;
}
void SpawnEnemyCtl::WaveComplete() {
  spawnState = SpawnState::Counting;
  const BattleMode& mode = currentMode();
  bool last = nextWave + 1 >= int(waves.size());
  if (last && !mode.endless) return win();
  // In an endless mode the index stays on the last wave, which then comes again, and its size is
  // added to `needed` once more.
  if (!last) ++nextWave;
  needed += int(waves[nextWave].enemy.size());
  lastPlayerPoint = PlayerController::distanceMove;
  if (!themed) {
    posNextWave = within(mode.nextWave);
    timeNextWave = -within(mode.patience);
  }
  waveCD = 0;
  if (last) return;
  bool revenge = raid().isRevenge && raid().currentIslandAttack;
  // Call it only when currentIslandAttack is set, as it reads the optional unchecked; `revenge`
  // sees to that.
  auto bossHere = [] {
    const auto& kinds = raid().currentIslandAttack->typeEnemySpawn;
    return std::find(kinds.begin(), kinds.end(), TypeEnemy::BOSS) != kinds.end();
  };
  // Only the last wave can hold the boss: in a revenge if the island's garrison has one, otherwise
  // on each fourth level.
  isBossWave = nextWave + 1 == int(waves.size()) && (revenge ? bossHere() : level % 4 == 0);
}
void SpawnEnemyCtl::win() {
  // Set before anyone is told, so that a side group still waiting in spawnSide brings nobody else.
  spawnState = SpawnState::End;
  if (auto cleared = currentMode().cleared) cleared(*battle.Player);
  onWavesBeaten();
}

// --- one wave ----------------------------------------------------------------------------------------------------------------------------
Routine SpawnEnemyCtl::spawnWave(int index) {
  bool onlyBoss = currentMode().boss;
  if (onlyBoss) isBossWave = true;
  spawnState = SpawnState::Spawning;
  // Obstacles and the side group don't wait for the delay of the main group.
  spawnObstacles(index);
  run(spawnSide(index));
  if (waves[index].delay > 0) co_await seconds(waves[index].delay);
  constexpr int kTogether = 3;
  bool planes = true;
  for (size_t i = 0; i < waves[index].enemy.size(); ++i) {
    // How many main enemies came before this one in the whole run. In a second wave of five after
    // one of three, `needed` is 8; for i = 2 that makes 5, and he waits until 3 are beaten, so
    // that no more than three are there together.
    int came = needed - int(waves[index].enemy.size() - i);
    if (themed)  // some are large: the next one comes when there is room
      co_await until([came] { return came - battle.enemyKill < kTogether; });
    EnemyWave& wave = waves[index];
    // Enemies beyond the end of the list share its last stats, so it needs at least one entry.
    TankStats stats = wave.listTank.at(std::min(i, wave.listTank.size() - 1));
    // In a boss wave the last place belongs to the boss, whatever its template says.
    if (isBossWave && i + 1 == wave.enemy.size()) {
      spawnBoss(bossNumber(), stats);
      break;
    }
    if (!wave.enemy[i]) {
      TypeEnemy kind = chooseKind(wave, planes);
      // The choice is written into the wave, so a last wave that repeats brings the same kinds
      // again.
      wave.enemy[i] = LevelManager::Instance()->GetRandomEnemy(kind);
      if (kind == TypeEnemy::PLANE) planes = false;
    }
    bool tutorial = i == 0 && index == 0 && level == 1 && currentMode().isRaid;
    SpawnEnemy(wave.enemy[i], stats, EWaveType::Main, 0, tutorial);
    co_await seconds(wave.rate);
  }
  // Only now may the wave be judged, when all of its main group have come.
  spawnState = SpawnState::Watting;
}
// Side enemies are neither in `awaited` nor in `needed`, so the wave can end without them. The
// state is checked after each wait because the run may have been won, or a boss wave begun, in the
// meantime.
Routine SpawnEnemyCtl::spawnSide(int index) {
  for (size_t i = 0; i < waves[index].side.enemy.size(); ++i) {
    co_await seconds(i == 0 ? waves[index].side.delay : waves[index].side.rate);
    if (spawnState == SpawnState::End || isBossWave) co_return;  // too late
    Template enemy = waves[index].side.enemy[i];
    SpawnEnemy(enemy ? enemy : LevelManager::Instance()->GetRandomEnemy(TypeEnemy::SMALL), waves[index].side.listTank[i], EWaveType::Sub);
  }
}
void SpawnEnemyCtl::spawnObstacles(int index) {
  for (const Obstacle& each : waves[index].obstacles) SpawnEnemy(each.unit, each.stats, EWaveType::Obs, each.offset);
}

// A garrison takes precedence over the wave's own chances.
TypeEnemy SpawnEnemyCtl::chooseKind(const EnemyWave& wave, bool planes) {
  bool island = raid().currentIslandAttack && !raid().currentIslandAttack->typeEnemySpawn.empty();
  return island ? kindOfIsland() : GetRandomTypeEnemy(wave.typeSpawn, planes);
}
// The raided island has its own garrison. Bosses only come last, and big ones in the second half, a few of them.
TypeEnemy SpawnEnemyCtl::kindOfIsland() {
  const std::vector<TypeEnemy>& kinds = raid().currentIslandAttack->typeEnemySpawn;
  int pick = playRandom().range(0, int(kinds.size()));
  auto ordinary = [](TypeEnemy kind) { return kind != TypeEnemy::BOSS; };
  TypeEnemy kind = kinds[pick];
  if (kind == TypeEnemy::BOSS) {
    // A drawn boss gives way to the nearest other kind before him, or else after him: from small,
    // boss, plane with pick 1 it becomes small. A garrison of nothing but bosses keeps him.
    auto before = std::find_if(kinds.rend() - pick, kinds.rend(), ordinary);
    auto after = std::find_if(kinds.begin() + pick, kinds.end(), ordinary);
    kind = before != kinds.rend() ? *before : after != kinds.end() ? *after : kind;
  }
  // Early waves bring medium ones and leave the budget alone: of five waves, that is the first
  // two.
  if (miniBoss < 0 || nextWave < int(waves.size()) / 2) return TypeEnemy::MEDIUM;
  --miniBoss;
  return kind;
}
TypeEnemy SpawnEnemyCtl::GetRandomTypeEnemy(const std::vector<TypeSpawn>& rates, bool planes) const {
  int roll = playRandom().range(0, 100);
  // The rates are rising limits for one roll: with 30 and 50, rolls 0 to 29 take the first entry,
  // 30 to 49 the second, and the rest are small. The first wave has no planes.
  for (const TypeSpawn& entry : rates)
    if (roll < entry.rate && planes && !(nextWave == 0 && entry.type == TypeEnemy::PLANE)) return entry.type;
  return TypeEnemy::SMALL;
}

void SpawnEnemyCtl::SpawnEnemy(Template enemy, TankStats stats, EWaveType type, float further, bool tutorial) {
  // `stats` is a copy, so the wave keeps its unscaled numbers and a repeat doesn't scale them
  // twice.
  SetEnemyStartsDiff(stats.tankDmg, stats.tankHp);
  auto& comer = need<BaseEnemy>(SpawnEnemy(enemy, further));
  comer.isTutorialEnemy = tutorial;
  comer.InitializedStarts(stats.tankHp, stats.tankDmg, type);
  if (type == EWaveType::Main) awaited.push_back(&comer);
}
Object& SpawnEnemyCtl::SpawnEnemy(Template enemy, float further) {
  // Whatever has no BaseTank comes through the air, placed from the camera; `further` moves only
  // those on the ground.
  bool flies = !enemy.get<BaseTank>();
  Object& made = instantiate(enemy, flies ? pointSpawnPlane() : spawnPoint(further), 0, object);
  LevelManager::Instance()->currentMap->AddToList(dynamic_cast<Component&>(need<BaseEnemy>(made)), TypeEnemy::NONE);
  return made;
}
void SpawnEnemyCtl::SetEnemyStartsDiff(int& damage, int& hp) {
  const LevelDiff& difficulty = LevelManager::Instance()->currentLeveDiff;
  // In a raid the opponent counts too: 100 hp with a rate of 1.5 and a strength of 1.2 makes 180
  // before formulas::strength.
  float suited = currentMode().isRaid ? opponents::strength() : 1;
  damage = formulas::strength(float(damage) * difficulty.buffDameRate * suited);
  hp = formulas::strength(float(hp) * difficulty.buffHpRate * suited);
}

// --- bosses ------------------------------------------------------------------------------------------------------------------------------
int SpawnEnemyCtl::bossNumber() const { return currentMode().boss ? level : level / 4; }
void SpawnEnemyCtl::SetBossStatsDiff(int number, TankStats& stats) {
  SetEnemyStartsDiff(stats.tankDmg, stats.tankHp);
  stats.tankHp = formulas::strength(float(stats.tankHp) * ConfigStats::BossHpRate(number));
  stats.tankDmg = formulas::strength(float(stats.tankDmg) * ConfigStats::BossDamageRate(number));
}
void SpawnEnemyCtl::spawnBoss(int number, TankStats stats) {
  bool onlyBoss = currentMode().boss;
  // In the campaign the boss's stats come from his number, not from the wave.
  if (!onlyBoss) stats = formulas::CampaignBossStats(number);
  SetBossStatsDiff(number, stats);
  AdsHelper::noBanner();
  Object& made = SpawnEnemy(LevelManager::Instance()->GetBoss(number));
  auto& boss = need<BaseEnemy>(made);
  boss.InitializedStarts(stats.tankHp, stats.tankDmg, EWaveType::Main);
  // The SpawnEnemy used here doesn't enter anybody in `awaited`, so the boss has to be added by
  // hand.
  awaited.push_back(&boss);
  CameraController::Instance()->IntroBoss(made, 6, onlyBoss ? 2 : 1.25f, boss.introTime());
}

// --- places ------------------------------------------------------------------------------------------------------------------------------
vec2 SpawnEnemyCtl::spawnPoint(float further) const {
  constexpr float kOutOfSight = 3;  // beyond the edge of very wide screens
  vec2 player = battle.Player->object->position();
  bool far = currentMode().bossReturns;
  float times = far ? 3 : isBossWave ? 1.75f : 1, length = far || isBossWave ? 200 : float(playRandom().range(140, 160));
  vec2 above = player + times * offsetSpawnEnemy;
  // With the default offset and the player at x 10, an ordinary enemy comes at 38, or at 43 if the
  // view reaches to 40.
  above.x = std::max(above.x, Camera::main()->view().max.x + kOutOfSight) + further;
  // A little above the ground that the ray hits; where it hits none, the place is reckoned from
  // the player alone.
  if (RayHit ground = castRay(above, {0, -1}, length, layerGround)) return ground.point + vec2(0, far ? 2 : 2.5f);
  return player + currentMode().withoutGround * offsetSpawnEnemy;
}
vec2 SpawnEnemyCtl::pointSpawnPlane() const { return Camera::main()->object->position() + offsetSpawnPlane; }
vec2 SpawnEnemyCtl::pointSpawnWarning() const {
  Box view = Camera::main()->view();
  return {view.max.x - 1.5f, view.min.y + 0.75f * view.size().y};
}
