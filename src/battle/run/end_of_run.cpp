// What a run's end pays, and which screen follows.
#include "ads/ads_helper.h"
#include "battle/hud/win_ui.h"
#include "battle/level/level_manager.h"
#include "battle/presentation/audio_manager.h"
#include "battle/run/game_manager.h"
#include "battle/run/gameplay_ctrl.h"
#include "data/data_manager.h"
#include "data/formulas.h"
#include "data/name_ctrl.h"
#include "data/quests.h"
#include "engine/core/time.h"
#include "sdk/reports.h"
#include "server/mg_pvp.h"
#include "ui/curtain.h"
#include "ui/ui_manager.h"

// The level is read from LevelManager at the time of the call, so this has to run before another
// level is set up.
static void logResult(const char* mode, LevelPassStatus status) {
  eventLog().logLevel(LevelManager::Instance()->levelIndex, mode, 0, int(status), 0, "");
}
static void logSession(const char* mode) {
  constexpr int kRun = 8;
  eventLog().logSessionMode(LevelManager::Instance()->levelIndex, mode, GameRes::timeStartGame, GameRes::timeEndGame, kRun);
}

// --- campaign ----------------------------------------------------------------------------------------------------------------------------
static void grantWin() {
  // Sums first, then the old stock, then the payment: the win screen takes its numbers later from
  // the fields of MGPvP, not from the formulas again.
  LevelManager& levels = *LevelManager::Instance();
  int level = levels.levelIndex;
  int gold = formulas::GetGoldPassLevel(level, levels.currentLeveDiff.dataType);
  MGPvP::coinEarn = gold + int(DataManager::islandBonus(float(gold), EStats::GoldWin));
  MGPvP::gemEarn = formulas::GetGemPassLevel(level);
  MGPvP::evoEarn = formulas::GetEvolveCardLevel(level);
  // Read before AddRes, or the old amounts would already contain what this win brings.
  MGPvP::lastGold = DataManager::GetGold();
  MGPvP::lastGem = DataManager::GetGem();
  GameRes::AddRes(RES_type::CRYSTAL, MGPvP::gemEarn, NameCtrl::WinCampain);
  GameRes::AddRes(RES_type::GOLD, MGPvP::coinEarn, NameCtrl::WinCampain);
  GameRes::AddRes(RewardType::EVOLUTION_CARD_TANK, MGPvP::evoEarn, NameCtrl::WinCampain);
  QuestManager::AddWeeklyQuestProgress(WeeklyQuestType::PASSCAMPAIN);
  QuestManager::SetBeginnerQuestProgress(EBeginnerQuestType::PassLevelCampain);
  QuestManager::AddAchievementProgress(AchievementType::PASSADVENTURE);
  levels.PassLevelDiff();
  if (DataManager::TutorialUpgrade == 0) DataManager::TutorialUpgrade = 1;  // there is gold now: the garage teaches to use it
  // With the counter at 7, a win in level 7 moves it to 8, while a win in level 5 leaves it at 7.
  if (level == GameRes::GetLevel(Level_type::Normal)) GameRes::IncreaseLevel(Level_type::Normal);  // an old one again changes nothing
}
static void showWin() {
  // Asked twice, since the curtain calls back later: the player may have gone home or begun
  // another run before it covers the screen, and his new map must not be cleared.
  if (GameManager::Instance()->gameState != GameState::GAMEOVER) return;
  UIChangeScene::cover([] {
    if (GameManager::Instance()->gameState != GameState::GAMEOVER) return;
    GameplayCtrl::Instance()->clearMapToNewGame();
    UIManager::Instance()->ShowUI<UIWin>(UIName::WIN, 0)->SetCoinEarn(MGPvP::coinEarn, MGPvP::gemEarn, MGPvP::evoEarn);
  });
}

// After an advertisement, when one shows; and in any case after a while, since one may never report that it is over.
static void showLose() {
  constexpr float kPatience = 45;
  // Shared by all copies of the callback, which outlive this function: the advertisement and the
  // timer can both call, and only the first one may open the screen.
  auto shown = std::make_shared<bool>(false);
  auto show = [shown] {
    if (std::exchange(*shown, true) || GameManager::Instance()->gameState != GameState::GAMEOVER) return;
    UIManager::Instance()->ShowUI(UIName::LOSE, 0);
  };
  auto over = [show](AD_State state) {
    // Several states tell of an end or a failure, and each opens the screen. Other states are
    // passed over, as the advertisement may still be running.
    for (AD_State end : {AD_State::AD_CLOSE, AD_State::AD_SHOW_FAIL, AD_State::AD_CLOSE2, AD_State::AD_SHOW_FAIL2})
      if (state == end) show();
  };
  AdsHelper* ads = AdsHelper::Instance();
  // If nothing could be shown, the screen comes at once. Otherwise it waits for the callback, or
  // for the 45 seconds at the longest.
  if (ads && ads->showFull("endame", GameRes::GetLevel(Level_type::Normal), over))
    runOnMain(show, kPatience);
  else
    show();
  // Logged without waiting for the screen, so a defeat is counted even if the player leaves during
  // the advertisement.
  logSession("campaign");
  logResult("campaign", LevelPassStatus::Lose);
}

// A win is paid and logged before the first wait, so a player who leaves during that second has
// his reward already. A defeat pays nothing here.
Routine GameplayCtrl::OnEndPvP(bool isWin) {
  if (isWin) {
    grantWin();
    logResult("campaign", LevelPassStatus::Win);
    logSession("campaign");
    UIManager::Instance()->ShowUI(UIName::ShowTextVictory2Lose, kKeepTopBar, 2);
  }
  if (AudioManager* audio = AudioManager::IfExists()) isWin ? audio->PlayWin2Fx() : audio->PlayLose2Fx();
  co_await seconds(1);
  isWin ? showWin() : showLose();
}

// --- the other modes ---------------------------------------------------------------------------------------------------------------------
static void endSurvival() {
  // Survival has no defeat: however the run ended, the waves reached decide the pay, the counter
  // goes up and the result is logged as a win.
  int wave = LevelManager::Instance()->GetWaveCount();
  UIManager::Instance()
      ->ShowUI<UIEndSurvival>(UIName::ENDSURVIVAl, 0)
      ->SetCoinEarn(wave, formulas::GetGoldPassSurvival(wave), formulas::GetGemPassSurvival(wave));
  GameRes::IncreaseLevel(Level_type::Survival);
  logResult("survival", LevelPassStatus::Win);
  logSession("survival");
}

void GameplayCtrl::EndRun(bool isWin) {
  switch (GameManager::Instance()->gameMode) {
    case GameMode::ADVENTURE:
      // Kept in `ending`, so that StartGame can stop it before the result screen breaks into the
      // next run.
      ending = run(OnEndPvP(isWin));
      break;
    case GameMode::SURVIVAL:
      endSurvival();
      break;
    default:
      GameManager::Instance()->BackMenu(true);  // the other modes bring their own screens
  }
}
