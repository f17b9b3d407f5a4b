/*
 * Plays one side of a match by the rule named in way. A call of lead asks the match for at most
 * one card, and often for none. It either picks by a plain rule over the side's own cards, or goes
 * to answer, which weighs them against the enemies on the lane with the help of against. For the
 * way "answer", duels must have been filled before.
 */
#include "lane/leader.h"

#include "battle/player/player_controller.h"
#include "battle/units/castle.h"

using Match = LevelDataModeCommander;
using Card = Match::Card;

// --- single rules ------------------------------------------------------------------------------------------------------------------------
static float costOf(const Card& card) { return card.manaSpawn; }
static float healthOf(const Card& card) { return float(PlayerTank::GetTank(card.tank.tankType)->GetHp(card.tank.levelTank, 1)); }
// The greatest value wins, hence the minus: costs 3 and 5 become -3 and -5, and the 3 is taken.
static const std::map<std::string_view, float (*)(const Card&)> kRules{// the card with the most comes first
                                                                       {"cheapest", [](const Card& card) { return -costOf(card); }},
                                                                       {"dearest", costOf},
                                                                       {"sturdiest", healthOf}};

bool LaneLeader::knows(std::string_view way) {
  return way == "answer" || way == "kinds" || way == "tap" || way == "highest" || kRules.contains(way);
}

static void keepHighest(std::vector<const Card*>& cards) {
  constexpr size_t kTwo = 2;
  auto height = [](const Card* card) { return std::pair(int(PlayerTank::ofRecord(card->tank.tankType).level()), card->manaSpawn); };
  // Full ties stay in deck order. The size is capped because growing a shorter list would fill it
  // with null pointers.
  std::ranges::stable_sort(cards, std::greater<>(), height);
  cards.resize(std::min(cards.size(), kTwo));
}
void LaneLeader::lead(Match& match, int side) {
  if (way == "answer" || way == "kinds") return answer(match, side);
  bool taps = way == "tap" || way == "highest";
  std::vector<const Card*> cards;
  for (const Card& card : match.sides[side].cards) cards.push_back(&card);
  if (way == "highest") keepHighest(cards);
  // The rule ways keep rested cards that can't be paid yet, so a dear one is waited for: canPlay
  // below holds it back until the mana is there.
  std::erase_if(cards, [&](const Card* card) { return taps ? !match.canPlay(side, *card) : !card->canSpawn; });
  if (cards.empty()) return;
  const Card* next = taps ? dice.pick(cards) : *std::ranges::max_element(cards, {}, [&](auto* card) { return kRules.at(way)(*card); });
  if (match.canPlay(side, *next)) match.playCard(side, next->tank.tankType);
}

// --- deciding ----------------------------------------------------------------------------------------------------------------------------
// As the cards say: who stops whom, and among others who costs more.
static float byKinds(const Tank& own, const Tank& other) {
  constexpr float kEachMana = 0.1f;
  LaneKind kind = own.statsCM.kind, others = other.statsCM.kind;
  if (stops(kind, others) || stops(others, kind)) return stops(kind, others) ? 1 : -1;
  return kEachMana * float(own.statsCM.manaSpawn - other.statsCM.manaSpawn);
}
float LaneLeader::against(const PlayerController& enemy, RewardType own) const {
  constexpr float kWounded = 0.8f;
  float lost = 1 - float(enemy.currentHealth) / float(enemy.maxHealth);
  RewardType other = enemy.tankInfor.tankType;
  float duel = 0;
  if (own != other) duel = way == "kinds" ? byKinds(PlayerTank::ofRecord(own), PlayerTank::ofRecord(other)) : duels.at({own, other});
  // An enemy with 40 of 100 health has lost 0.6, which adds 0.48: a duel of -0.4 becomes 0.08 and
  // counts as won.
  return duel + kWounded * lost;
}
void LaneLeader::answer(Match& match, int index) {
  constexpr float kClearly = 0.5f, kWorth = 3;  // a clear win is worth more mana than a close one
  constexpr float kNear = 0.75f, kSaved = 0.7f;
  const Match::Side &own = match.sides[index], &others = match.sides[1 - index];
  float home = own.castle->object->position().x, near = kNear * std::abs(others.castle->object->position().x - home);
  auto away = [home](const PlayerController* tank) { return std::abs(tank->object->position().x - home); };
  std::vector<const PlayerController*> enemies;
  for (const Ref<PlayerController>& tank : others.tanks)
    if (tank && !tank->isDeath && away(&*tank) <= near) enemies.push_back(&*tank);
  std::ranges::sort(enemies, {}, away);
  const Card *best = nullptr, *dearest = nullptr;
  for (const Card& card : own.cards)
    if (match.canPlay(index, card) && (!dearest || card.manaSpawn > dearest->manaSpawn)) dearest = &card;
  for (size_t i = 0; i < enemies.size() && !best; ++i) {
    float most = 0;
    for (const Card& card : own.cards) {
      if (!match.canPlay(index, card)) continue;
      // Winning by 0.5 at 4 mana gives 1.5 - 4 = -2.5, winning by 0.1 at 3 mana gives 0.3 - 3 =
      // -2.7, so the dearer card is played.
      float wins = against(*enemies[i], card.tank.tankType), value = kWorth * std::min(wins, kClearly) - float(card.manaSpawn);
      // Values are usually below zero, so the first winning card must be taken without comparing
      // it to most.
      if (wins > 0 && (!best || value > most)) best = &card, most = value;
    }
  }
  // With manaMax at 25 this begins at 17.5 mana.
  if (!best && own.curMana >= kSaved * match.manaMax) best = dearest;
  if (best) match.playCard(index, best->tank.tankType);
}
