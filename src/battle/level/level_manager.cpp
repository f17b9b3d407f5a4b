#include "battle/level/level_manager.h"

#include "battle/level/level_data.h"
#include "battle/level/module.h"
#include "battle/level/spawn_enemy_ctl.h"
#include "battle/run/game_manager.h"
#include "battle/run/item_manager.h"
#include "battle/units/base_tank.h"
#include "engine/core/random.h"
#include "engine/core/time.h"

COMPONENT(LevelManager, Singleton<LevelManager>, levelDiffCtrl, listEnemy, listBoss, listPlaneEnemy, backGround, ground, scenery, groundCf)
RECORD(Scenery, pictures)
RECORD(GroundChoice, index, minLevel, maxLevel)

void LevelManager::onCreate() {
  Singleton::onCreate();
  levelDiffCtrl.Setup();
  ChooseDiffLevel(GameMode::ADVENTURE, ELevelDiff::EASY);  // until the player chooses
  for (Template enemy : listEnemy) dicEnemyTank[enemy.get<BaseTank>()->type].push_back(enemy);
  allModule = templatesIn("Level/Module");
  MilitaryRankSO::starTotal = [self = Ref<LevelManager>(this)] {
    return self ? self->levelDiffCtrl.GetDataGroup(GameMode::ADVENTURE).GetStarTotal() : 0;
  };
}
Object* LevelManager::mapObject() {
  LevelManager* manager = IfExists();
  return manager && manager->currentMap ? manager->currentMap->object : nullptr;
}

void LevelManager::ChooseDiffLevel(GameMode mode, ELevelDiff diff) { currentLeveDiff = levelDiffCtrl.GetDataGroup(mode).GetData(diff); }
bool LevelManager::PassLevelDiff() {
  return levelDiffCtrl.GetDataGroup(GameManager::Instance()->gameMode).PassLevelDiff(levelIndex, currentLeveDiff.dataType);
}
int LevelManager::GetWaveCount() const { return currentMap ? currentMap->spawnEnemy->nextWave : 0; }
vec2 LevelManager::GetSpawnPoint() const { return currentMap->spawnEnemy->spawnPoint(); }

// --- the level ---------------------------------------------------------------------------------------------------------------------------
void LevelManager::InitLevel(int number) {
  uint64_t seed = std::hash<std::string>()(newGuid());
  playRandom() = Random(seed);
  levelIndex = number;
  switch (GameManager::Instance()->gameMode) {
    case GameMode::ADVENTURE:
      level = formulas::currentLevel(number, currentLeveDiff.dataType);
      break;
    case GameMode::SURVIVAL:
      level = formulas::survivalLevel();
      break;
    default:
      level = formulas::bossLevel();
  }
  getLevelData(number);
  if (ItemManager* items = ItemManager::IfExists()) items->SetListDropItem(level);
  currentMap->seed = seed;
  currentMap->InitLevel();
  damageBossMode = chestAmount = 0;
  timePlayBoss = 90;
}

struct LevelPath {
  const char *own, *empty;  // the first is followed by the level's number
};
static LevelPath pathOf(GameMode mode) {
  switch (mode) {
    case GameMode::SURVIVAL:
      return {"Level/Survival/Level_S ", "Level/Survival/Level_Empty"};
    case GameMode::BOSSFIGHT:
      return {"Level/BossFight/Level_B ", "Level/BossFight/Level_Empty"};
    case GameMode::BOSSGUILD:
      return {"Level/BossGuild/Level/Level ", "Level/BossGuild/Level_Empty"};
    case GameMode::MazeOfDeath:
      return {"Level/BossMoD/Level/Level ", "Level/BossMoD/Level_Empty"};
    default:
      return {"Level/Adventure/Level_A ", "Level/Adventure/Level_Empty"};
  }
}
// A level of its own, when there is one for this number; else the mode's empty one, with ground laid out for it.
void LevelManager::getLevelData(int number) {
  LevelPath path = pathOf(GameManager::Instance()->gameMode);
  std::string own = path.own + std::to_string(number);
  bool made = Template::exists(own);
  currentMap = instantiate(Template::named(made ? own : path.empty)).get<LevelData>();
  activeModule.clear();
  if (made) {
    for (Module* module : currentMap->object->all<Module>()) {
      module->Initialized();
      dress(*module);
      activeModule.push_back(module);
    }
  } else {
    GenIdBackGround();
  }
  currentMap->spawnEnemy->Initialized(level, number);
  if (!made) GenerateModule();
}
void LevelManager::GenIdBackGround() {
  groundIndex = playRandom().range(0, int(backGround.size()));
  for (const GroundChoice& row : groundCf)
    if (row.minLevel <= levelIndex && levelIndex <= row.maxLevel) {
      groundIndex = row.index;
      return;
    }
}
void LevelManager::GenerateBackGround() {
  if (curGround) destroy(*curGround);
  Object& made = *new Object("Background");
  made.setParent(mapObject(), false);
  made.setPosition(vec2(0, 3));
  made.add<Backdrop>().look = backGround.at(groundIndex);
  curGround = &made;
}

// --- the ground --------------------------------------------------------------------------------------------------------------------------
void LevelManager::dress(Module& module) {
  module.setLook(ground.at(groundIndex));
  if (groundIndex < int(scenery.size())) module.scatter(scenery[groundIndex].pictures);
}
Module& LevelManager::SpawnModule(int index, vec2 point, bool toTheRight) {
  Module& module = *instantiate(allModule.at(index), currentMap->object).get<Module>();
  module.Initialized();
  dress(module);
  module.object->setPosition(point - (toTheRight ? module.topLeft : module.topRight));
  return module;
}
Module& LevelManager::anyModule(vec2 point, bool toTheRight) {
  int count = int(allModule.size());
  return SpawnModule(count > 1 ? playRandom().range(1, count) : 0, point, toTheRight);
}
static vec2 leftEnd(Module& module) { return module.object->position() + module.topLeft; }
static vec2 rightEnd(Module& module) { return module.object->position() + module.topRight; }

void LevelManager::GenerateModule() {
  constexpr int LengthFistSpawn = 2;
  constexpr float kBelowStart = 1.25f;
  Module& first = SpawnModule(0, currentMap->PointSpawn->position() - vec2(0, kBelowStart), true);
  if (ConfigStats::cfUnlimitBackward) {
    if (first.object->children().size() > 1) first.object->children()[1]->setActive(false);  // the barrier on the left
    activeModule.push_back(&anyModule(leftEnd(first), false));
  }
  activeModule.push_back(&first);
  for (int i = 0; i < LengthFistSpawn; ++i) activeModule.push_back(&anyModule(rightEnd(*activeModule.back()), true));
  lastMoveCheck = gameTime();
}
void LevelManager::OnPlayerMove(vec2 position) {
  constexpr float kPause = 3, kAhead = 300, kBehind = 150;
  if (gameTime() - lastMoveCheck < kPause || activeModule.empty()) return;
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
Template LevelManager::GetRandomEnemy(TypeEnemy enemyType, int idEnemy) {
  const std::vector<Template>* list = enemyType == TypeEnemy::PLANE ? &listPlaneEnemy : &dicEnemyTank[enemyType];
  for (TypeEnemy standIn : {TypeEnemy::BIG, TypeEnemy::MEDIUM, TypeEnemy::SMALL})  // for what isn't there yet
    if (list->empty()) list = &dicEnemyTank[standIn];
  int among = int(list->size());
  if (idEnemy < 0 && list != &listPlaneEnemy) among = playRandom().range(0, among);  // on the ground lower ones come more often
  if (idEnemy < 0) idEnemy = playRandom().range(0, among);
  return list->at(std::min(size_t(idEnemy), list->size() - 1));
}
Template LevelManager::GetBoss(int number) const {
  constexpr int kKeptOut = 11;  // the last ones of the list come elsewhere
  int count = int(listBoss.size()), index = number - 1;
  if (count == 0) return {};
  if (index >= count) index %= std::max(1, count - kKeptOut);
  return listBoss[std::clamp(index, 0, std::max(0, count - kKeptOut))];
}
