// A single boss, somewhere on the way. In the boss fight it comes back stronger after each defeat, until the time is up; in the maze one
// victory leads to the next boss.
#include "battle/modes/boss_fights.h"

#include "battle/hud/trial_ends.h"
#include "battle/level/battle_mode.h"
#include "battle/level/level_manager.h"
#include "battle/modes/mode_log.h"
#include "data/data_manager.h"
#include "data/event_tasks.h"
#include "data/quests.h"
#include "data/records.h"
#include "ui/ui_manager.h"

// However it ended, the fight counts as one of the day's attempts, and each chest is paid.
static Routine endFight(bool) {
  constexpr int kExperience = 5000;
  const LevelManager& levels = *LevelManager::Instance();
  int gold = formulas::GetGoldPassBossLevel(levels.chestAmount), gems = formulas::GetGemPassBossLevel(levels.chestAmount);
  DataManager::KillsOfBossInDay(curBoss + 1) += 1;
  DataManager::ExpBossMode += kExperience;
  DataManager::BossModeHighScore = std::max(int(DataManager::BossModeHighScore), levels.damageBossMode);
  QuestManager::SetBeginnerQuestProgress(EBeginnerQuestType::WinBossMode);
  QuestManager::AddAchievementProgress(AchievementType::PASSBOSSMODE);
  onEventTask(ETaskName::WIN_BOSSMODE, 1);
  RunPay pay = payRun(gold, gems, "win_boss_fight");
  UIManager::Instance()->ShowUI<UIEndBossFight>(UIName::BOSSMODE, 0)->SetCoinEarn(pay);
  GameRes::IncreaseLevel(Level_type::BossFight);
  logResult("boss_mode", LevelPassStatus::Win);
  logSession("boss_fight");
  co_return;
}
// A victory leads one stage up, and after the last to the first again; a defeat always does.
static Routine endMaze(bool isWin) {
  const DataMazeOfDeath& stage = mazeStages().at(size_t(DataManager::GetIdxBossMoD()));
  if (isWin) {
    DataManager::WinAllBossMazeOfDeath() ? DataManager::SetIdxBossMoD(0, false) : DataManager::SetIdxBossMoD(1, true);
    DataManager::ReceiveGift(false, false, "win_maze_of_death", {}, stage.rewards);
  } else {
    DataManager::SetIdxBossMoD(0, false);
  }
  UIManager::Instance()->ShowUI<UIEndMazeOfDeath>(UIName::EndMazeOfDeath, 0)->SetReward(isWin, stage);
  GameRes::IncreaseLevel(Level_type::BossMoD);
  logResult("maze_of_death", isWin ? LevelPassStatus::Win : LevelPassStatus::Lose);
  logSession("maze_of_death");
  co_return;
}
static Level level(int, ELevelDiff) { return formulas::bossLevel(); }

static const EnterMode bossFight({.mode = GameMode::BOSSFIGHT,
                                  .logName = "boss_mode",
                                  .ownLevel = "Level/BossFight/Level_B ",
                                  .emptyLevel = "Level/BossFight/Level_Empty",
                                  .level = level,
                                  .boss = formulas::CalculatorStatsBossMode,
                                  .bossReturns = true,
                                  .withoutGround = 3,
                                  .end = endFight,
                                  .whenLeft = "leave_boss_fight"});
static const EnterMode maze({.mode = GameMode::MazeOfDeath,
                             .ownLevel = "Level/BossMoD/Level/Level ",
                             .emptyLevel = "Level/BossMoD/Level_Empty",
                             .level = level,
                             .boss = formulas::CalculatorStatsBossMoD,
                             .end = endMaze,
                             .whenLeft = "leave_maze"});
