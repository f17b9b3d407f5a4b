/*
 * Measures tanks by damage times health and turns that measure into levels and decks. strengthOf()
 * compares a tank with itself at level kEven, levelFor() goes the other way, and fightAsOne()
 * joins the two to put a deck on one strength. bestDeck() and strongerStaysOut() apply the same
 * measure to the tanks the player owns.
 */
#include "lane/deck.h"

#include "data/data_manager.h"
#include "data/formulas.h"

std::vector<DataTankInfor> deckOf(const std::optional<std::vector<DataTankInfor>>& tanks) {
  std::vector<DataTankInfor> deck = tanks.value_or(std::vector<DataTankInfor>());
  std::erase_if(deck, [](const DataTankInfor& tank) { return !tank.usedModeCommander; });
  return deck;
}

// --- how strong it is --------------------------------------------------------------------------------------------------------------------
static constexpr int kEven = 20;  // level
static double product(const Tank& tank, int level, int evolve) { return double(tank.GetDamage(level, evolve)) * tank.GetHp(level, evolve); }
// Damage and health multiply, so a tank with twice of both counts as 4, not 2.
double strengthOf(const DataTankInfor& tank) {
  const Tank& known = PlayerTank::ofRecord(tank.tankType);
  return product(known, tank.levelTank, tank.evolveLevel) / product(known, kEven, 1);
}
double strengthOf(const std::vector<DataTankInfor>& deck) {
  double sum = 0;
  for (const DataTankInfor& tank : deck) sum += strengthOf(tank);
  // An empty deck is divided by 1 and has strength 0.
  return sum / double(std::max<size_t>(1, deck.size()));
}
int levelFor(double strength, const DataTankInfor& tank) {
  const Tank& known = PlayerTank::ofRecord(tank.tankType);
  auto at = [&](int level) { return product(known, level, tank.evolveLevel); };
  double wanted = strength * product(known, kEven, 1);
  int low = 1, high = formulas::GetMaxLevelUpgrade(known.rality);
  // Relies on the product growing with the level. If even the highest level is too weak, the
  // search stops there.
  while (low < high) {  // the first that is so strong
    int middle = (low + high) / 2;
    at(middle) < wanted ? low = middle + 1 : high = middle;
  }
  // Of the two levels around the wanted value the one nearer by ratio wins. With 80 at level 9 and
  // 125 at level 10, a wanted 90 gives 9, as 90/80 is less than 125/90; 110 gives 10.
  return low > 1 && wanted / at(low - 1) < at(low) / wanted ? low - 1 : low;
}
void fightAsOne(std::vector<DataTankInfor>& tanks) {
  // Taken before the first level changes, else later cards would be matched to a shifted average.
  double strength = strengthOf(deckOf(tanks));
  for (DataTankInfor& tank : tanks)
    if (tank.usedModeCommander) tank.levelTank = levelFor(strength, tank);
}

// --- the player's ------------------------------------------------------------------------------------------------------------------------
static double strengthNow(RewardType type) {
  const Tank& tank = PlayerTank::ofRecord(type);
  return strengthOf({type, tank.level(), tank.evolveLevel()});
}
// The first pass takes the strongest of each kind, the second fills what is free regardless of
// kind. With strengths 5 and 4 of one kind, 3 of another and room for two, 5 and 3 go in.
std::vector<RewardType> bestDeck() {
  std::vector<RewardType> all, deck;
  for (const Tank& tank : PlayerTank::all())
    if (tank.isUnlock()) all.push_back(tank.rewardType);
  std::ranges::stable_sort(all, std::greater<>(), strengthNow);
  for (bool isNewKind : {true, false})
    for (RewardType type : all) {
      auto kindOf = [](RewardType each) { return PlayerTank::ofRecord(each).statsCM.kind; };
      bool has = std::ranges::find(deck, type) != deck.end(), hasKind = std::ranges::find(deck, kindOf(type), kindOf) != deck.end();
      if (has || (isNewKind && (hasKind || kindOf(type) == LaneKind::none))) continue;
      if (int(deck.size()) < ConfigStats::cfMaxChooseCardTank) deck.push_back(type);
    }
  return deck;
}
bool strongerStaysOut() {
  constexpr double kClearly = 1.1;
  auto average = [](const auto& deck) {
    double sum = 0;
    for (auto type : deck) sum += strengthNow(RewardType(type));
    return sum / double(std::max<size_t>(1, deck.size()));
  };
  return average(bestDeck()) > kClearly * average(DataManager::GetCurrentListCardTank());
}
