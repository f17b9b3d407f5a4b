// The robot in the lane battle. "lane 20" plays twenty matches in which the computer leads both sides, each with a deck of chance, then
// each record once more: castles that differ at its end fail the play. "lane again" does that with the matches that are kept, also those of
// an earlier run. "lane 100 mirror" gives both sides the same deck, and tells who won.
// "match 40" begins one against the computer, for the robot's own taps: his tanks have that level, those of the other one 20.
#include "base/cache_file.h"
#include "battle/level/level_manager.h"
#include "battle/run/game_manager.h"
#include "battle/units/castle.h"
#include "data/data_manager.h"
#include "data/formulas.h"
#include "engine/app/robot.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/core/template.h"
#include "engine/core/time.h"
#include "engine/state/settings.h"
#include "lane/commander.h"
#include "lane/match.h"
#include "ui/ui_manager.h"

namespace {
class LaneRobot : public Component {
 public:
  int matches = 10, level = 20;
  bool mirror = false, beginner = false;  // the latter: the right side has only the first tank
  bool isAgain = false;
  inline static bool over = true;

  void onStart() override { run(isAgain ? again() : live()); }
  void play(int ownLevel);

 private:
  Routine live();
  Routine again();
  Routine match();
  Routine replay(RecordDataMatchCM played);
  DataUserInfor user(const char* id, const std::vector<int>& deck) const;
  std::vector<int> deck();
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
  co_await until([] { return bool(LevelManager::IfExists() && LevelManager::mapObject()); });
  auto* battle = dynamic_cast<LevelDataModeCommander*>(LevelManager::Instance()->currentMap.get());
  battle->isPlayIntro = false;
  battle->onEnded.listen(*this, [this, battle](bool isWin) {
    float left = battle->sides[0].castle->curHp, right = battle->sides[1].castle->curHp;
    won = isWin;
    byTime = left > 0 && right > 0;
    char text[80];
    std::snprintf(text, sizeof text, "%.9g and %.9g after %u steps", double(left), double(right), battle->countFrame);
    outcome = text;
  });
  co_await until([] { return GameManager::Instance()->gameState != GameState::PLAYING; });
  co_await realSeconds(2.5f);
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
  LevelDataModeCommander::computerPlaysBoth = true;
  int wins = 0, cards = 0, ties = 0;
  for (int i = 0; i < matches; ++i) {
    std::vector<int> mine = deck();
    DataUserInfor me = user("robot", mine);
    manager.userAttack = user("other", beginner ? std::vector{0} : mirror ? mine : deck());
    LevelDataModeCommander::player = me;
    manager.PlayMatch();
    co_await run(match());
    wins += won;
    ties += byTime;
    RecordDataMatchCM played = manager.history().record.back();
    cards += int(played.actions.size());
    settings().set(keyOf(played), std::string_view(outcome));
    if (!mirror) co_await run(replay(played));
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

static const bool taught = [] {
  Robot::teach("lane", [](const Robot::Words& words) {
    LaneRobot& robot = instantiate(Object("LaneRobot")).add<LaneRobot>();
    for (size_t i = 1; i < words.size(); ++i) {
      robot.mirror |= words[i] == "mirror";
      robot.beginner |= words[i] == "beginner";
      robot.isAgain |= words[i] == "again";
      if (std::isdigit(words[i][0])) robot.matches = std::stoi(words[i]);
    }
    LaneRobot::over = false;
  });
  Robot::teach("match", [](const Robot::Words& words) { LaneRobot().play(words.size() > 1 ? std::stoi(words[1]) : 20); });
  Robot::teachQuestion("lane", [](const Robot::Words&) { return LaneRobot::over; });  // "until lane over 99999"
  return true;
}();
