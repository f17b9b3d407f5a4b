// The robot in the lane battle. "lane 20" plays twenty matches in which the computer leads both sides, each with a deck of chance, then
// each record once more: castles that differ at its end fail the play. "lane again" does that with the matches that are kept, also those of
// an earlier run.
// To weigh tanks, "lane 100 once" plays each match only once, and writes a line for it. So do "lane 100 mirror", where both sides have the
// same deck, "lane 100 left 7 right 1,4,12", with those tanks, and "lane 100 plan", where the left side is led as a thinking player would.
// "lane 10 real" is what the player himself meets: his own tanks, against those whom the server names.
// "match 40" begins one against the computer, for the robot's own taps: his tanks have that level, those of the other one 20.
#include <sstream>

#include "base/cache_file.h"
#include "battle/level/level_manager.h"
#include "battle/player/player_controller.h"
#include "battle/run/game_manager.h"
#include "battle/units/castle.h"
#include "data/data_manager.h"
#include "engine/app/robot.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/core/template.h"
#include "engine/core/time.h"
#include "engine/state/settings.h"
#include "lane/commander.h"
#include "lane/match.h"

namespace {
class LaneRobot : public Component {
 public:
  int matches = 10, level = 20;
  bool mirror = false, beginner = false;                              // the latter: the right side has only the first tank
  bool isAgain = false, once = false, plans = false, isReal = false;  // the last: the player himself, against whom the server names
  std::vector<int> chosen[2];                                         // places in the garage; none: by chance
  inline static bool over = true;

  void onStart() override { run(isAgain ? again() : live()); }
  void onFrame(float) override;
  void play(int ownLevel);

 private:
  Routine live();
  Routine again();
  Routine match();
  Routine replay(RecordDataMatchCM played);
  DataUserInfor user(const char* id, const std::vector<int>& deck) const;
  std::vector<int> deck();
  void lead(LevelDataModeCommander& battle);
  void tell();

  Ref<LevelDataModeCommander> fought;
  int sent[2] = {}, ahead = 0, turns = 0;  // cards; who is ahead, and how often that changed
  float first = 0;                         // second of the left side's first card
  std::string outcome;
  bool won = false, byTime = false;
  int drifted = 0;
  Random dice{playRandom().next()};
};
COMPONENT(LaneRobot, Component)

std::vector<int> LaneRobot::deck() {
  std::vector<int> all;
  for (int i = 0; i < int(PlayerTank::all().size()); ++i) all.push_back(i);
  dice.shuffle(all);
  all.resize(size_t(dice.range(3, 6)));
  return all;
}
DataUserInfor LaneRobot::user(const char* id, const std::vector<int>& deck) const {
  DataUserInfor user;
  user.userId = user.name = id;
  user.country = "us";
  std::vector<DataTankInfor> tanks;
  for (int i : deck) tanks.push_back({PlayerTank::all()[size_t(i)].rewardType, level, 1, true});
  user.userTanks = MasterHelper::JsonSerializeObject(tanks);
  user.userDrones = "[]";
  user.Init();
  return user;
}
// One match with five cards on each side, as a player begins it.
void LaneRobot::play(int ownLevel) {
  auto& manager = *DataMG_ModeCommander::Instance();
  std::swap(level, ownLevel);
  LevelDataModeCommander::player = user("Ada", {0, 3, 8, 13, 19});
  std::swap(level, ownLevel);
  manager.userAttack = user("Commander Bruno", {1, 5, 9, 14, 20});
  manager.PlayMatch();
}
Routine LaneRobot::match() {
  co_await until([] { return bool(mapObject()); });
  auto* battle = dynamic_cast<LevelDataModeCommander*>(LevelManager::Instance()->currentMap.get());
  battle->isPlayIntro = false;
  if (once) fought = battle;
  sent[0] = sent[1] = ahead = turns = 0, first = 0;
  battle->onSpawn.listen(*this, [this, battle](int side, Ref<PlayerController>) {
    if (side == 0 && sent[0] == 0) first = battle->maxTimeInGame - battle->timeInGame;
    ++sent[side];
  });
  battle->onEnded.listen(*this, [this, battle](bool isWin) {
    float left = battle->sides[0].castle->curHp, right = battle->sides[1].castle->curHp;
    won = isWin;
    byTime = left > 0 && right > 0;
    char text[80];
    std::snprintf(text, sizeof text, "%.9g and %.9g after %u steps", double(left), double(right), battle->countFrame);
    outcome = text;
  });
  co_await until([] { return ::battle.gameState() != GameState::PLAYING; });
  co_await realSeconds(2.5f);
}
void LaneRobot::onFrame(float) {
  if (!fought) return;
  float difference = fought->sides[0].castle->curHp - fought->sides[1].castle->curHp;
  if (int now = (difference > 0) - (difference < 0); now && now != ahead) turns += std::exchange(ahead, now) != 0;
  if (plans) lead(*fought);
}
// Two tanks together beat two that come one by one, and the sturdier one goes first. Whoever comes near is answered at once, and the bar
// never stays full.
void LaneRobot::lead(LevelDataModeCommander& battle) {
  constexpr float kNear = 25, kNearlyFull = 0.8f;
  const LevelDataModeCommander::Side& own = battle.sides[0];
  std::vector<const LevelDataModeCommander::Card*> ready;  // the costliest first
  for (const auto& card : own.cards)
    if (card.canSpawn) ready.push_back(&card);
  std::ranges::sort(ready, std::greater(), [](const auto* card) { return card->manaSpawn; });
  auto near = [](const LevelDataModeCommander::Side& side) {
    return std::ranges::count_if(
        side.tanks, [](const Ref<PlayerController>& tank) { return tank && !tank->isDeath && tank->object->position().x < kNear; });
  };
  if (own.cards.size() == 1 || near(battle.sides[1]) > near(own) || own.curMana > kNearlyFull * battle.manaMax) {
    auto card = std::ranges::find_if(ready, [&](const auto* each) { return battle.canPlay(0, *each); });
    if (card != ready.end()) battle.playCard(0, (*card)->tank.tankType);
    return;
  }
  auto health = [this](const auto* card) { return PlayerTank::GetTank(card->tank.tankType)->GetHp(level, 1); };
  for (size_t i = 0; i < ready.size(); ++i)
    for (size_t j = i + 1; j < ready.size(); ++j) {
      if (own.curMana < float(ready[i]->manaSpawn + ready[j]->manaSpawn)) continue;
      auto [behind, front] = std::minmax(ready[i], ready[j], [&](auto* a, auto* b) { return health(a) < health(b); });
      battle.playCard(0, front->tank.tankType);
      battle.playCard(0, behind->tank.tankType);
      return;
    }
}
static std::vector<int> tanksOf(const std::string& numbers) {  // "1,4,12"
  std::vector<int> deck;
  std::istringstream each(numbers);
  for (std::string tank; std::getline(each, tank, ',');) deck.push_back(std::stoi(tank) - 1);
  return deck;
}
static std::string numbersOf(const LevelDataModeCommander::Side& side) {
  std::string text;
  for (const auto& card : side.cards)
    text += (text.empty() ? "" : ",") + std::to_string(PlayerTank::GetTank(card.tank.tankType) - PlayerTank::all().data() + 1);
  return text;
}
void LaneRobot::tell() {
  const LevelDataModeCommander& battle = *fought;
  auto health = [&](int side) { return int(100 * std::max(0.0f, battle.sides[side].castle->curHp) / battle.sides[side].castle->m_maxHp); };
  char text[200];
  std::snprintf(text, sizeof text, "lane: %s %s %s castles %d %d seconds %.0f cards %d %d first %.1f turns %d",
                numbersOf(battle.sides[0]).c_str(), won ? "beats" : "loses-to", numbersOf(battle.sides[1]).c_str(), health(0), health(1),
                battle.countFrame / 50.0, sent[0], sent[1], double(first), turns);
  logInfo(text);
}
// How each match ended stays in the settings: the game may be closed and opened before it is played again.
static std::string keyOf(const RecordDataMatchCM& match) { return "lane_outcome_" + std::to_string(match.timeStartGame); }

Routine LaneRobot::replay(RecordDataMatchCM played) {
  DataMG_ModeCommander::Instance()->OnWatchRecord(played);
  co_await run(match());
  std::string first(settings().get(keyOf(played), std::string_view()));
  if (outcome == first) co_return;
  ++drifted;
  logError("lane: the replay of a match drifted: castles " + first + ", and then " + outcome);
}
Routine LaneRobot::live() {
  auto& manager = *DataMG_ModeCommander::Instance();
  LevelDataModeCommander::computerPlaysBoth = !plans;
  int wins = 0, cards = 0, ties = 0;
  for (int i = 0; i < matches; ++i) {
    if (isReal) {
      manager.GetUser();
      co_await until([] { return DataMG_ModeCommander::Instance()->requestState != DataMG_ModeCommander::ERequestState::WAITING; });
    } else {
      std::vector<int> mine = chosen[0].empty() ? deck() : chosen[0];
      std::vector<int> others = beginner ? std::vector{0} : mirror ? mine : chosen[1].empty() ? deck() : chosen[1];
      LevelDataModeCommander::player = user("robot", mine);
      manager.userAttack = user("other", others);
    }
    manager.PlayMatch();
    co_await run(match());
    wins += won;
    ties += byTime;
    RecordDataMatchCM played = manager.history().record.back();
    cards += int(played.actions.size());
    settings().set(keyOf(played), std::string_view(outcome));
    if (once)
      tell();
    else
      co_await run(replay(played));
    GameManager::Instance()->BackMenu(false);
  }
  logInfo("lane: " + std::to_string(matches) + " matches, left won " + std::to_string(wins) + ", " + std::to_string(ties) + " by time, " +
          std::to_string(cards / std::max(1, matches)) + " cards each, " + std::to_string(drifted) + " drifted");
  LevelDataModeCommander::computerPlaysBoth = false;
  LevelDataModeCommander::player.reset();
  over = true;
}
Routine LaneRobot::again() {
  auto known = DataMG_ModeCommander::Instance()->history().record;
  for (const RecordDataMatchCM& match : known) co_await run(replay(match));
  logInfo("lane: " + std::to_string(known.size()) + " matches again, " + std::to_string(drifted) + " drifted");
  GameManager::Instance()->BackMenu(false);
  over = true;
}
}  // namespace

static const bool laneWords = [] {
  Robot::teach("lane", [](const Robot::Words& words) {
    LaneRobot& robot = instantiate(Object("LaneRobot")).add<LaneRobot>();
    for (size_t i = 1; i < words.size(); ++i) {
      const std::string& word = words[i];
      bool isDeck = word == "left" || word == "right";
      robot.mirror |= word == "mirror";
      robot.beginner |= word == "beginner";
      robot.isAgain |= word == "again";
      robot.plans |= word == "plan";
      robot.isReal |= word == "real";
      robot.once |= word == "once" || word == "mirror" || word == "plan" || word == "real" || isDeck;
      if (std::isdigit(word[0])) robot.matches = std::stoi(word);
      if (isDeck) robot.chosen[word == "right"] = tanksOf(words.at(++i));
    }
    LaneRobot::over = false;
  });
  Robot::teach("match", [](const Robot::Words& words) { LaneRobot().play(words.size() > 1 ? std::stoi(words[1]) : 20); });
  Robot::teachQuestion("lane", [](const Robot::Words&) { return LaneRobot::over; });  // "until lane over 99999"
  return true;
}();
