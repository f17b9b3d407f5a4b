// The robot in the lane battle. "lane 20" plays twenty matches in which the computer leads both sides, each with a deck of chance, then
// each record once more: castles that differ at its end fail the play. "lane again" does that with the matches that are kept, also those of
// an earlier run.
// To weigh tanks, "lane 100 once" plays each match only once, and writes a line for it. So do "lane 100 mirror", where both sides have the
// same deck, and "lane 100 left 7 right 1,4,12", with those tanks. A word of LaneLeader tells how the left side is led: "lane 100 mirror
// answer". "lane 1 duels" writes how each tank does against each other one. "lane 10 real" is what the player himself meets: his own tanks,
// against those whom the server names, eight a day. "lane 1 given" fights the attack of the day.
// "match 40" begins one against the computer, for the robot's own taps: his tanks have that level, those of the other one 20.
#include <numeric>
#include <sstream>

#include "account/account.h"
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
#include "lane/day_attacks.h"
#include "lane/leader.h"
#include "lane/match.h"

namespace {
class LaneRobot : public Component {
 public:
  int matches = 10, level = 20;
  bool mirror = false;
  bool isAgain = false, once = false, isReal = false, isGiven = false;  // the last: the player himself, against whom the server names
  std::string way;                                                      // in which the left side is led; none: by the computer
  std::vector<int> chosen[2];                                           // places in the garage; none: by chance
  inline static bool over = true;

  void onStart() override { run(isAgain ? again() : live()); }
  void onFrame(float) override;
  void play(int ownLevel);

 private:
  Routine live();
  Routine again();
  Routine nextDay(bool passes);
  Routine match();
  Routine replay(RecordDataMatchCM played);
  DataUserInfor user(const char* id, const std::vector<int>& deck) const;
  std::vector<int> deck();
  Routine fightDuels();
  Routine duel(LevelDataModeCommander& battle, RewardType left, RewardType right);
  void tellDuels();
  void tell();

  Ref<LevelDataModeCommander> fought;
  int sent[2] = {}, ahead = 0, turns = 0;  // cards; who is ahead, and how often that changed
  float first = 0;                         // second of the left side's first card
  std::string outcome;
  bool won = false, byTime = false;
  int drifted = 0;
  LaneLeader leader;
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
  if (!way.empty()) leader.lead(*fought, 0);
}
// Each pair once, in the middle of the lane, where no castle helps.
Routine LaneRobot::fightDuels() {
  std::vector<int> all(PlayerTank::all().size());
  std::iota(all.begin(), all.end(), 0);
  LevelDataModeCommander::player = user("robot", all);
  DataMG_ModeCommander::Instance()->userAttack = user("other", all);
  LevelDataModeCommander::computerPlays[1] = false;
  DataMG_ModeCommander::Instance()->PlayMatch();
  co_await until([] { return bool(mapObject()); });
  auto* battle = dynamic_cast<LevelDataModeCommander*>(LevelManager::Instance()->currentMap.get());
  battle->isPlayIntro = false;
  co_await until([battle] { return battle->countFrame > 0; });
  for (const auto& side : battle->sides) side.castle->holds = true;
  for (size_t i = 0; i < all.size(); ++i)
    for (size_t j = i + 1; j < all.size(); ++j) {
      bool turned = (i + j) % 2;
      co_await run(duel(*battle, PlayerTank::all()[turned ? j : i].rewardType, PlayerTank::all()[turned ? i : j].rewardType));
    }
  GameManager::Instance()->BackMenu(false);
  LevelDataModeCommander::computerPlays[1] = true;
}
Routine LaneRobot::duel(LevelDataModeCommander& battle, RewardType left, RewardType right) {
  constexpr float kFromMiddle = 20;
  constexpr uint32_t kLongest = 3000;  // steps
  for (int i : {0, 1}) {
    LevelDataModeCommander::Side& side = battle.sides[i];
    side.curMana = battle.manaMax;
    for (auto& card : side.cards) card.canSpawn = true;
    battle.playCard(i, i == 0 ? left : right);
  }
  co_await until([&battle] { return !battle.sides[0].tanks.empty() && !battle.sides[1].tanks.empty(); });
  Ref<PlayerController> tanks[] = {battle.sides[0].tanks[0], battle.sides[1].tanks[0]};
  float middle = (battle.sides[0].castle->object->position().x + battle.sides[1].castle->object->position().x) / 2;
  for (int i : {0, 1}) tanks[i]->object->setPosition(vec2(middle + (i == 0 ? -kFromMiddle : kFromMiddle), 1));
  battle.countFrame = 0;
  co_await until([&battle, first = tanks[0], second = tanks[1]] {
    return !first || !second || first->isDeath || second->isDeath || battle.countFrame > kLongest;
  });
  float rest[2];
  for (int i : {0, 1}) {
    rest[i] = tanks[i] && !tanks[i]->isDeath ? float(tanks[i]->currentHealth) / float(tanks[i]->maxHealth) : 0;
    if (tanks[i]) destroy(*tanks[i]->object);
    battle.sides[i].tanks.clear();
  }
  LaneLeader::duels[{left, right}] = rest[0] - rest[1];
  LaneLeader::duels[{right, left}] = rest[1] - rest[0];
  co_await seconds(0.5f);  // until the last shots are gone
}
void LaneRobot::tellDuels() {
  for (const Tank& own : PlayerTank::all()) {
    std::string line = "duels:";
    for (const Tank& other : PlayerTank::all()) {
      char text[8];
      std::snprintf(text, sizeof text, " %4d", int(std::lround(100 * LaneLeader::duels[{own.rewardType, other.rewardType}])));
      line += text;
    }
    logInfo(line);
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
  logInfo(text + (isReal ? " rating " + std::to_string(DataManager::eloRankCommander) : ""));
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
// So many matches a day, or nobody would be left to attack.
static constexpr int kADay = 8;
Routine LaneRobot::nextDay(bool passes) {
  if (passes) Robot::act("clock +1d");
  account::postDataUser(false);  // the server chooses by his tanks as they are now
  co_await realSeconds(1);
}
Routine LaneRobot::live() {
  auto& manager = *DataMG_ModeCommander::Instance();
  if (way == "answer" || way == "duels") co_await run(fightDuels());
  if (way == "duels") {
    tellDuels();
    over = true;
    co_return;
  }
  leader.way = way;
  LevelDataModeCommander::computerPlays[0] = way.empty();
  int wins = 0, cards = 0, ties = 0;
  for (int i = 0; i < matches; ++i) {
    if (isGiven) {
      auto players = S_BinaryU::LoadClassData<RecordDataMatchCM>(DayAttack::kPlayers);
      if (!players || !players->check()) throw std::runtime_error("nobody is there to fight");
      LevelDataModeCommander::player = players->Users[0];
      manager.userAttack = players->Users[1];
    } else if (isReal) {
      if (i % kADay == 0) co_await run(nextDay(i > 0));
      manager.GetUser();
      co_await until([] { return DataMG_ModeCommander::Instance()->requestState != DataMG_ModeCommander::ERequestState::WAITING; });
    } else {
      std::vector<int> mine = chosen[0].empty() ? deck() : chosen[0];
      std::vector<int> others = mirror ? mine : chosen[1].empty() ? deck() : chosen[1];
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
  LevelDataModeCommander::computerPlays[0] = false;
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
      robot.isAgain |= word == "again";
      if (LaneLeader::knows(word) || word == "duels") robot.way = word;
      robot.isReal |= word == "real";
      robot.isGiven |= word == "given";
      robot.once |= word == "once" || word == "mirror" || word == "real" || word == "given" || !robot.way.empty() || isDeck;
      if (std::isdigit(word[0])) robot.matches = std::stoi(word);
      if (isDeck) robot.chosen[word == "right"] = tanksOf(words.at(++i));
    }
    LaneRobot::over = false;
  });
  Robot::teach("match", [](const Robot::Words& words) { LaneRobot().play(words.size() > 1 ? std::stoi(words[1]) : 20); });
  Robot::teachQuestion("lane", [](const Robot::Words&) { return LaneRobot::over; });  // "until lane over 99999"
  return true;
}();
