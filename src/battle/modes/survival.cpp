// Survival: wave after wave, each stronger, until the tank is lost. The waves beaten are paid.
#include "battle/battle.h"
#include "battle/hud/trial_ends.h"
#include "battle/level/battle_mode.h"
#include "battle/level/level_manager.h"
#include "battle/modes/mode_log.h"
#include "data/data_manager.h"
#include "data/event_tasks.h"
#include "data/quests.h"
#include "engine/core/random.h"
#include "events/event_manager.h"
#include "ui/ui_manager.h"

// The flag is ignored: however the run ended, it is paid by its wave count and logged as a win.
static Routine endSurvival(bool) {
  constexpr const char* kReason = "win_survival";
  int wave = LevelManager::Instance()->GetWaveCount();
  int gold = formulas::GetGoldPassSurvival(wave), gems = formulas::GetGemPassSurvival(wave);
  // The record counts enemies killed while the pay counts waves. The max keeps a poorer run from
  // lowering it.
  DataManager::SurvivalHighScore = std::max(int(DataManager::SurvivalHighScore), battle.enemyKill);
  RunPay pay = payRun(gold, gems, kReason);
  // The upper bound of a whole-number range is left out, so these draw 6 to 10 and 3 to 6.
  pay.ofEvents = EventManager::eachInBattle(playRandom().range(6, 11), playRandom().range(3, 7));
  // The gifts are drawn once and kept in pay, so the amounts credited here are the same ones that
  // the end screen is given.
  for (const GiftData& gift : pay.ofEvents) EventManager::AddEventCollection(gift.rewardType, gift.amount);
  onEventTask(ETaskName::WIN_SURVIVAL, 1);
  UIManager::Instance()->ShowUI<UIEndSurvival>(UIName::ENDSURVIVAl, 0)->SetCoinEarn(pay);
  GameRes::IncreaseLevel(Level_type::Survival);
  logResult("survival", LevelPassStatus::Win);
  logSession("survival");
  co_return;
}

// A static object, built at program start, that ties survival's names, its level source and
// endSurvival together. The level function ignores both of its arguments and asks the formula
// alone, so a chosen number or difficulty changes nothing here.
static const EnterMode survivalMode({.mode = GameMode::SURVIVAL,
                                     .logName = "survival",
                                     .ownLevel = "Level/Survival/Level_S ",
                                     .emptyLevel = "Level/Survival/Level_Empty",
                                     .level = [](int, ELevelDiff) { return formulas::survivalLevel(); },
                                     .counter = Level_type::Survival,
                                     .prepare = [] { QuestManager::AddWeeklyQuestProgress(WeeklyQuestType::PLAYSURVIVAL); },
                                     .endless = true,
                                     .firstWave = {0.25f, 1},
                                     .nextWave = {0.25f, 0.75f},
                                     .patience = {4, 8},
                                     .endDelay = 0.45f,
                                     .end = endSurvival,
                                     .whenLeft = "leave_survival"});
