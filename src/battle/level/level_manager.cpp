/*
 * Builds a run and keeps ground under the player. onCreate sorts the enemy templates by kind;
 * InitLevel seeds the random numbers, settles number and theme, gets the waves, creates the
 * level's root with its ground and hands over to LevelData, which asks back for the background.
 * Enemies are chosen in stages: notYet tells who is still to come, enemiesOf filters a kind by
 * that, comers orders the rest and GetRandomEnemy draws from them. Many of these steps share
 * levelIndex, groundIndex and curDataTheme, so the order in InitLevel matters.
 */
#include "battle/level/level_manager.h"

#include "battle/battle.h"
#include "battle/level/battle_mode.h"
#include "battle/level/level_data.h"
#include "battle/level/module.h"
#include "battle/level/raid.h"
#include "battle/level/spawn_enemy_ctl.h"
#include "battle/presentation/camera_controller.h"
#include "battle/presentation/weather.h"
#include "battle/units/base_tank.h"
#include "data/records.h"
#include "engine/core/need.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/state/settings.h"

COMPONENT(LevelManager, Singleton<LevelManager>, levelDiffCtrl, listEnemy, listMiniBoss, listPlaneEnemy, backGround, ground, scenery,
          dayTimes, groundCf, dataLevel)
RECORD(Scenery, pictures, color, weather, ownLight)
RECORD(DayTime, sky, land, far, badWeather)
RECORD(GroundChoice, index, minLevel, maxLevel)

void LevelManager::onCreate() {
  Singleton::onCreate();
  // Comes before ChooseDiffLevel, which already reads a record from these groups.
  levelDiffCtrl.Setup();
  ChooseDiffLevel(GameMode::ADVENTURE, ELevelDiff::EASY);  // until the player chooses
  for (Template enemy : listEnemy) {
    TypeEnemy type = need<BaseTank>(enemy).type;
    dicEnemyTank[type].push_back(enemy);
    if (type == TypeEnemy::SMALL) dicEnemyTank[TypeEnemy::MEDIUM].push_back(enemy);  // nearly all whom an island sends are of that kind
  }
  for (const BossData& boss : bosses())
    if (boss.prefabBoss) dicEnemyTank[TypeEnemy::BOSS].push_back(boss.prefabBoss);
  dicEnemyTank[TypeEnemy::MINI_BOSS] = listMiniBoss;
  dicEnemyTank[TypeEnemy::PLANE] = listPlaneEnemy;
  allModule = templatesIn("Level/Module");
  settings().remove(LevelDiffGroup::starTotal.key);  // older versions counted one star for any rise: it is summed up anew
  // The callback may outlive the manager, so it holds a Ref and answers 0 once the manager is
  // gone.
  MilitaryRankSO::starTotal = [self = Ref<LevelManager>(this)] {
    return self ? self->levelDiffCtrl.GetDataGroup(GameMode::ADVENTURE).GetStarTotal() : 0;
  };
}

// Has to be called before InitLevel, which passes the chosen dataType on to the mode.
// PassLevelDiff later stores that same dataType for levelIndex.
void LevelManager::ChooseDiffLevel(GameMode mode, ELevelDiff diff) { currentLeveDiff = levelDiffCtrl.GetDataGroup(mode).GetData(diff); }
bool LevelManager::PassLevelDiff() {
  return levelDiffCtrl.GetDataGroup(currentMode().mode).PassLevelDiff(levelIndex, currentLeveDiff.dataType);
}
int LevelManager::GetWaveCount() const { return currentMap ? currentMap->spawnEnemy->nextWave : 0; }
// Needs a map, while GetWaveCount answers 0 without one.
vec2 LevelManager::GetSpawnPoint() const { return currentMap->spawnEnemy->spawnPoint(); }

// --- the level ---------------------------------------------------------------------------------------------------------------------------
void LevelManager::InitLevel(int number) {
  const BattleMode& mode = currentMode();
  CameraController::seesAll = mode.seesAll;
  uint64_t seed = mode.seed ? mode.seed() : std::hash<std::string>()(newGuid());
  // Has to come before the draws below, so that a mode with a fixed seed gets the same map number
  // again.
  playRandom() = Random(seed);
  if (mode.maps) {
    // A mode with maps ignores the number it was given: with 5 maps it becomes 0 to 4.
    number = playRandom().range(0, mode.maps);
    GenIdBackGround();
  }
  levelIndex = number;
  curDataTheme = themeOf(number);
  themeModules.clear();
  if (curDataTheme && !curDataTheme->pathLoadModule.empty()) themeModules = templatesIn(curDataTheme->pathLoadModule);
  level = mode.level(number, currentLeveDiff.dataType);
  // Uses level, levelIndex and curDataTheme from the lines above, and sets currentMap for those
  // below.
  getLevelData(number);
  onLevelBuilt(currentMap->spawnEnemy->ordinaryEnemies);
  currentMap->seed = seed;
  currentMap->InitLevel();
  damageBossMode = chestAmount = 0;
  timePlayBoss = 90;
}

// None: its waves come from its record. Two levels of four have a theme, those in the middle between two bosses; but whoever takes revenge
// meets the garrison of that island.
const DataThemeLevel* LevelManager::themeOf(int number) const {
  const BattleMode& mode = currentMode();
  // Numbers 2, 3, 6 and 7 qualify; 4, 5, 8 and 9 don't. Without a theme themeModules stays empty,
  // and anyModule turns to the common pieces.
  bool inTurn = number % 4 == 2 || number % 4 == 3;
  if (!mode.hasThemes || !inTurn || raid().isRevenge || !ConfigStats::CheckNewGamePlay(mode.mode)) return nullptr;
  return dataLevel->GetDataThemeLevel(number);
}
// A level of its own, when there is one for this number; else the mode's empty one, with ground laid out for it.
void LevelManager::getLevelData(int number) {
  const BattleMode& mode = currentMode();
  std::string own = mode.ownLevel + std::to_string(number);
  bool made = Template::exists(own);
  currentMap = need<LevelData>(instantiate(Template::named(made ? own : mode.emptyLevel)));
  battle.map = currentMap->object;
  activeModule.clear();
  if (made) {
    // These pieces already stand in their places and only need their look. They are listed so that
    // OnPlayerMove can build on from their ends.
    for (Module* module : currentMap->object->all<Module>()) {
      module->Initialized();
      dress(*module);
      activeModule.push_back(module);
    }
  } else {
    // Must come before GenerateModule, because dress takes the look and light of new pieces from
    // groundIndex.
    GenIdBackGround();
  }
  currentMap->spawnEnemy->Initialized(level, number);
  if (!made) GenerateModule();
}
constexpr int kLevelsEachLandscape = 2;
int LevelManager::landscapeOf(int level) const {
  // Both bounds belong to the row, and where rows overlap the first one wins.
  for (const GroundChoice& row : groundCf)
    if (row.minLevel <= level && level <= row.maxLevel) return row.index;
  // With 5 landscapes, levels 1 and 2 get index 0, 3 and 4 get 1, and level 11 is back at 0.
  return std::max(0, level - 1) / kLevelsEachLandscape % std::max(1, int(backGround.size()));
}
DayTime LevelManager::dayTime() const {
  int level = currentMode().isRaid ? levelIndex : GameRes::GetLevel(Level_type::Normal);
  // With 5 landscapes a round takes 10 levels: 1 to 10 have the first day time, 11 to 20 the
  // second. Outside raids the player's own progress counts, not the level being played.
  size_t round = size_t(std::max(0, level - 1)) / kLevelsEachLandscape / std::max<size_t>(1, backGround.size());
  if (dayTimes.empty()) return {};
  DayTime now = dayTimes[round % dayTimes.size()];
  if (groundIndex < int(scenery.size())) now.land = mix(now.land, Color(), scenery[groundIndex].ownLight);
  return now;
}
void LevelManager::GenIdBackGround() {
  // In a raid the level fixes the landscape, so playing it again shows the same one. Other modes
  // draw it, and a theme with a landscape of its own overrides either.
  groundIndex = currentMode().isRaid ? landscapeOf(levelIndex) : playRandom().range(0, int(backGround.size()));
  if (curDataTheme && curDataTheme->landscape >= 0) groundIndex = curDataTheme->landscape % int(backGround.size());
}
void LevelManager::GenerateBackGround() {
  if (curGround) destroy(*curGround);
  Object& made = *new Object("Background");
  made.setParent(mapObject(), false);
  made.setPosition(vec2(0, 3));
  DayTime now = dayTime();
  Backdrop& land = made.add<Backdrop>();
  land.look = backGround.at(groundIndex);
  land.far = now.far;
  land.skyLight = now.sky;
  land.light = now.land;
  if (now.badWeather && groundIndex < int(scenery.size()) && scenery[groundIndex].weather) letFall(scenery[groundIndex].weather, made);
  curGround = &made;
}

// --- the ground --------------------------------------------------------------------------------------------------------------------------
void LevelManager::dress(Module& module) {
  Color light = dayTime().land;
  module.setLook(ground.at(groundIndex), light);
  if (groundIndex < int(scenery.size())) module.scatter(scenery[groundIndex].pictures, scenery[groundIndex].color * light);
}
Module& LevelManager::SpawnModule(Template piece, vec2 point, bool toTheRight) {
  Module& module = *instantiate(piece, currentMap->object).get<Module>();
  module.Initialized();
  dress(module);
  // Puts the near top corner exactly on the point. With topLeft at (-10, 2) and the point at (50,
  // 0), the piece goes to (60, -2), and leftEnd gives (50, 0) again.
  module.object->setPosition(point - (toTheRight ? module.topLeft : module.topRight));
  return module;
}
Module& LevelManager::anyModule(vec2 point, bool toTheRight) {
  if (!themeModules.empty()) return SpawnModule(playRandom().pick(themeModules), point, toTheRight);
  // Piece 0 is the one GenerateModule starts with, so it is left out of the draw unless there is
  // no other.
  int count = int(allModule.size());
  return SpawnModule(allModule.at(count > 1 ? playRandom().range(1, count) : 0), point, toTheRight);
}
static vec2 leftEnd(Module& module) { return module.object->position() + module.topLeft; }
static vec2 rightEnd(Module& module) { return module.object->position() + module.topRight; }

void LevelManager::GenerateModule() {
  constexpr int LengthFistSpawn = 2;
  constexpr float kBelowStart = 1.25f, kCutsShort = 28;
  constexpr int kLearns = 4;  // so many levels of the campaign stay flat for two waves; later ones have hills from the second wave on
  // From level 5 of a raid the first piece is moved 28 to the left, so its end, where the drawn
  // pieces begin, is that much nearer.
  float behind = currentMode().isRaid && levelIndex > kLearns ? kCutsShort : 0;
  Module& first = SpawnModule(allModule.at(0), currentMap->PointSpawn->position() - vec2(behind, kBelowStart), true);
  if (ConfigStats::cfUnlimitBackward) {
    if (first.object->children().size() > 1) first.object->children()[1]->setActive(false);  // the barrier on the left
    // Goes in before the first piece: activeModule has to run from left to right, since
    // OnPlayerMove takes its front and back for the ends of the ground.
    activeModule.push_back(&anyModule(leftEnd(first), false));
  }
  activeModule.push_back(&first);
  for (int i = 0; i < LengthFistSpawn; ++i) activeModule.push_back(&anyModule(rightEnd(*activeModule.back()), true));
  lastMoveCheck = gameTime();
}
void LevelManager::OnPlayerMove(vec2 position) {
  constexpr float kPause = 3, kAhead = 300, kBehind = 150;
  // After a change the ground rests for 3 seconds. GenerateModule sets the same clock, so this
  // holds for a new level, too.
  if (gameTime() - lastMoveCheck < kPause || activeModule.empty()) return;
  // With the right end at 500, a player at 250 has 250 left, so a piece is added. One goes from
  // the far end in exchange, which keeps the number of pieces constant. The new one comes first,
  // as it is placed against the old end.
  if (rightEnd(*activeModule.back()).x - position.x < kAhead) {
    activeModule.push_back(&anyModule(rightEnd(*activeModule.back()), true));
    destroy(*activeModule.front()->object);
    activeModule.erase(activeModule.begin());
    lastMoveCheck = gameTime();
  }
  if (ConfigStats::cfUnlimitBackward && position.x - leftEnd(*activeModule.front()).x < kBehind) {
    activeModule.insert(activeModule.begin(), &anyModule(leftEnd(*activeModule.front()), false));
    destroy(*activeModule.back()->object);
    activeModule.pop_back();
    lastMoveCheck = gameTime();
  }
}

// --- enemies -----------------------------------------------------------------------------------------------------------------------------
// Two open the campaign. The first evening brings one more every second level, and each evening after it, of eight levels, another one.
std::vector<Template> LevelManager::notYet(int level) const {
  constexpr int kFirst = 2, kEvening = 8;
  // Level 1 has 2 enemies, level 3 has 3, level 9 has 2 + 4 + 1 = 7 and level 17 has 8. What is
  // returned is the rest of listEnemy, cut at its end when the count goes beyond it.
  int passed = std::max(0, level - 1), come = kFirst + std::min(passed, kEvening) / 2 + passed / kEvening;
  return {listEnemy.begin() + std::min(size_t(come), listEnemy.size()), listEnemy.end()};
}
std::vector<Template> LevelManager::enemiesOf(TypeEnemy kind, int level) const {
  std::vector<Template> later = notYet(level), come;
  for (TypeEnemy each : {kind, TypeEnemy::BIG, TypeEnemy::MEDIUM, TypeEnemy::SMALL}) {  // a smaller one for what isn't there yet
    auto all = dicEnemyTank.find(each);
    if (all == dicEnemyTank.end()) continue;
    // Only enemies from listEnemy can be held back; templates that stand just in the plane or boss
    // tables pass at any level.
    std::ranges::copy_if(all->second, std::back_inserter(come), [&](const Template& enemy) { return !std::ranges::count(later, enemy); });
    if (!come.empty()) break;
  }
  return come;
}
// Whom a level sends, the most frequent ones first. One leads: the newest for some levels, then another every second level. The one
// before it comes most often, then the leader, and the rest in turn.
std::vector<Template> LevelManager::comers(TypeEnemy kind, int level) const {
  constexpr int kNew = 4;
  constexpr size_t kPlaces = 12;
  std::vector<Template> all = enemiesOf(kind, level), list;
  size_t known = all.size(), turn = size_t(std::max(0, level - 1)) / 2;
  // More known than four levels ago means that the last one in the list is new, so it leads.
  // Otherwise the lead moves on by one every two levels.
  size_t leads = known > enemiesOf(kind, level - kNew).size() ? known - 1 : turn % known;
  for (size_t i = 0; i < kPlaces; ++i) {
    // At level 7 with 5 known and index 4 leading, the first places go to 3, 4, 2, 1 and 0. With
    // fewer than three known there is no rest, and the two places alternate.
    size_t before = i < 2 || known < 3 ? 1 - i % 2 : 2 + (i + size_t(level)) % (known - 2);  // so many places before that one
    // Adding kPlaces * known keeps the unsigned difference from wrapping below zero and doesn't
    // change the remainder.
    list.push_back(all[(leads + kPlaces * known - before) % known]);
  }
  return list;
}
Template LevelManager::GetRandomEnemy(TypeEnemy enemyType, int idEnemy) {
  constexpr int kAll = 1 << 20, kLevelsEachWave = 2;
  std::vector<Template> list = enemiesOf(enemyType, kAll);
  // An index past the end gives the last one: 9 in a list of 4 gives index 3. The list is built
  // for a level so high that nobody is held back.
  if (idEnemy >= 0) return list.at(std::min(size_t(idEnemy), list.size() - 1));
  if (enemyType == TypeEnemy::PLANE || enemyType == TypeEnemy::BOSS || enemyType == TypeEnemy::MINI_BOSS) return playRandom().pick(list);
  // An endless run has no level that rises, so each wave counts as two levels on top of the
  // player's progress.
  int level = currentMode().endless ? GameRes::GetLevel(Level_type::Normal) + kLevelsEachWave * GetWaveCount() : levelIndex;
  list = comers(enemyType, level);
  // The first draw limits the second: if it gives 6, only places 0 to 5 remain. This is why comers
  // puts the most frequent ones in front.
  return list[size_t(playRandom().range(0, playRandom().range(0, int(list.size()))))];  // lower places come more often
}
Template LevelManager::GetBoss(int number) {
  const std::vector<Template>& bosses = dicEnemyTank[TypeEnemy::BOSS];
  // With 5 bosses, number 6 brings the first one again; 0 counts as 1.
  return bosses.at(size_t(std::max(0, number - 1)) % bosses.size());
}
