// Questions about the player's collection: commander cards, drones, today's bosses, the maze.
#include "base/cloud_save.h"
#include "base/numbers.h"
#include "data/data_manager.h"
#include "data/records.h"
#include "engine/core/json.h"
#include "engine/core/random.h"

// A stored choice wins. Without one the first unlocked tanks stand in, in the order of the
// collection and up to the configured number; they aren't stored, so the answer changes as tanks
// are unlocked.
std::vector<int> DataManager::GetCurrentListCardTank() {
  std::vector<int> cards = S_ParseString::ParseStringToInt(currentListCardTankPlayer.get(), ',');
  if (!cards.empty()) return cards;
  for (Tank& tank : PlayerTank::all())
    if (tank.isUnlock() && int(cards.size()) < ConfigStats::cfMaxChooseCardTank) cards.push_back(int(tank.rewardType));
  return cards;
}
void DataManager::SetCurrentListCardTank(const std::vector<int>& cards) {
  std::string text;
  // Each number is followed by a comma, the last one too: 3 and 7 become "3,7,".
  for (int card : cards) text += std::to_string(card) + ",";
  currentListCardTankPlayer = text;
}
// An empty side is skipped, so the list holds none to two drones and a place in it doesn't tell
// the side.
std::vector<Drone*> DataManager::GetCurrentDrone() {
  std::vector<Drone*> drones;
  for (int side : {0, 1})
    if (Drone* drone = PlayerTank::GetCurrentTank().GetDrone(side)) drones.push_back(drone);
  return drones;
}
Picture DataManager::GetFrameCard(Rality rality) {
  std::string path = "Sprites/UI/FrameTank/Rality_" + nameOf(rality);
  return Picture::named(Picture::exists(path) ? path : "Sprites/UI/FrameTank/default");
}
int DataManager::CountTankReachLevel(int minLevel) {
  auto& tanks = PlayerTank::all();
  return int(std::count_if(tanks.begin(), tanks.end(), [&](const Tank& tank) { return tank.level() >= minLevel; }));
}

// --- bosses ------------------------------------------------------------------------------------------------------------------------------
static const Saved<std::string> bossActive{"boss_active", ""};
static const CloudValue bossRecord{"listBossActive", 1, [] { return Json(DataManager::listBossActive()); },
                                   [](const Json& all) {
                                     // A record without exactly two numbers leaves the pair on
                                     // this device as it is.
                                     if (std::vector<int> bosses = cloudSave::numbers(all, "listBossActive"); bosses.size() == 2)
                                       bossActive = cloudSave::commaText(bosses);
                                   }};
// Asking may write: unless exactly two numbers are stored, a new pair is drawn, saved and read
// back.
std::vector<int> DataManager::listBossActive() {
  std::vector<int> bosses = S_ParseString::ParseStringToInt(bossActive.get(), ',');
  if (bosses.size() == 2) return bosses;
  GenBossData();
  return S_ParseString::ParseStringToInt(bossActive.get(), ',');
}
// The range widens with the days played.
void DataManager::GenBossData() {
  // Never beyond the number of bosses: with ten of them, three days give min(3, 8) + 2 = 5, and
  // twenty days give 10. Before the second day the pair stays 1 and 2.
  int a = 1, b = 2, highest = std::min(int(totalDayLogin), int(bosses().size()) - 2) + 2;
  if (totalDayLogin >= 2 && highest >= 3) {
    a = playRandom().range(1, highest);
    // Drawn again until the two differ. The check above for at least 3 leaves two numbers to
    // choose from, so this ends.
    do b = playRandom().range(1, highest);
    while (a == b);
  }
  // The smaller one goes first: 5 and 2 are stored as "2,5".
  bossActive = std::to_string(std::min(a, b)) + "," + std::to_string(std::max(a, b));
}

// --- the maze ----------------------------------------------------------------------------------------------------------------------------
static const Saved<int> mazeStage{"idx_boss_maze_of_death", 0, travels};
static int lastStage() { return int(mazeStages().size()) - 1; }
int DataManager::GetIdxBossMoD() { return std::clamp(int(mazeStage), 0, lastStage()); }
// A step is held within the stages before it is stored; a value put in its place is stored as
// given and held within them on reading.
void DataManager::SetIdxBossMoD(int value, bool isAdd) { mazeStage = isAdd ? std::clamp(GetIdxBossMoD() + value, 0, lastStage()) : value; }
bool DataManager::WinAllBossMazeOfDeath() { return GetIdxBossMoD() >= lastStage(); }
