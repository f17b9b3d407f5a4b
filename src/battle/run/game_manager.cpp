/*
 * Leads the game from the menu into a run and back. The mode is set in `battle` first, since the
 * start reads its rules from there: which preparation runs, which screen is shown, which counter
 * gives the level. Next level and retry keep the mode and go through the same start as a fresh
 * choice. Both the start and the way home return unused boosters, so none stays behind when a run
 * is cut short.
 */
#include "battle/run/game_manager.h"

#include "ads/ads_helper.h"
#include "base/numbers.h"
#include "battle/level/battle_mode.h"
#include "battle/level/level_manager.h"
#include "battle/level/raid.h"
#include "battle/run/boosters_along.h"
#include "battle/run/gameplay_ctrl.h"
#include "data/data_manager.h"
#include "engine/app/robot.h"
#include "events/event_manager.h"
#include "mail/mail.h"
#include "server/time_check.h"
#include "ui/ui_manager.h"

COMPONENT(GameManager, Singleton<GameManager>)

void GameManager::SaveMailData() { mailData().SaveMailData(); }
bool GameManager::CheckMailIsRead() { return mailData().CheckMailIsRead(); }
void GameManager::CheckTimeSync() { timeCheck::CheckTimeSync(); }
std::string GameManager::Convert(int num) { return shortNumber(num); }

void GameManager::onCreate() {
  Singleton::onCreate();
  battle.leave();
  battle.subState = SubState::NONE;
  battle.gameMode = GameMode::ADVENTURE;
  // A function rather than a value, so that the data layer asks for the mode at each use. Without
  // a manager, or at the menu, it gets the campaign.
  DataManager::modeOfRun = [] {  // at home no battle adds to a tank or takes from it any more
    return IfExists() && battle.gameState() != GameState::MENU ? battle.gameMode : GameMode::ADVENTURE;
  };
  Robot::teach("battle", [](const Robot::Words& words) {  // battle SURVIVAL 1
    GameMode mode;
    // Thrown for an unknown name, before any run has been touched.
    if (!enumFromName(words.at(1), mode)) throw std::runtime_error("there is no mode " + words[1]);
    Instance()->PlayMode(mode, std::stoi(words.at(2)), false);
  });
}
// Whatever a closed game left half done is put right here, before a menu can start a new run.
void GameManager::onStart() {
  if (DataManager* data = DataManager::IfExists()) data->Setup();
  PlayerTank::takeBack();  // the game was closed in that fight
  boostersAlong::giveBack();
  mailData().Load();
  EventManager::SetEventGame(EventManager::LoadEventCache());
}

// --- runs --------------------------------------------------------------------------------------------------------------------------------
void GameManager::PlayMode(GameMode mode, int level, bool showAd) {
  battle.gameMode = mode;
  LevelManager::Instance()->ChooseDiffLevel(mode, ELevelDiff::EASY);
  PlayGame(level, showAd);
}
void GameManager::PlayGame(int level, bool showAd) {
  boostersAlong::giveBack();  // of a run that this one cuts short
  battle.begin();
  // For callers that don't choose a level, such as a start with 0: the campaign's counter decides,
  // whatever the mode.
  if (level <= 0) level = GameRes::GetLevel(Level_type::Normal);
  // Before `prepare`, so that a mode's own preparation works on a clean state and not on the
  // island of a raid given up.
  if (!currentMode().isRaid) raid().currentIslandAttack.reset();  // a raid that was left
  if (auto prepare = currentMode().prepare) prepare();
  GameplayCtrl::Instance()->StartGame(level);
  if (AdsHelper* ads = AdsHelper::Instance(); ads && showAd) ads->showFull("play_level", GameRes::GetLevel(Level_type::Normal), {});
}
int GameManager::CurrLevel() const { return GameRes::GetLevel(currentMode().counter); }
void GameManager::NextLevel() { PlayGame(CurrLevel(), false); }
// The mode stays as it is, and the level is the one last set up, not the counter's, so an old
// level can be repeated.
void GameManager::Retry() { PlayGame(LevelManager::Instance()->levelIndex, true); }
bool GameManager::PayForRun(GameMode mode) {
  // Where runs cost nothing, UseEnergy isn't called at all.
  if (!ConfigStats::cfUseEnergy || DataManager::UseEnergy(mode)) return true;
  UIManager::Instance()->ShowToast("not_enough_energy");
  return false;
}
bool playNextRaid() {
  // Paid before either way is taken, so a refusal leaves the present screen and run alone.
  if (!GameManager::PayForRun(GameMode::ADVENTURE)) return false;
  // When a search step is set, it takes over and has to start the raid itself.
  if (raidSteps.search)
    raidSteps.search();
  else
    GameManager::Instance()->PlayMode(GameMode::ADVENTURE, GameRes::GetLevel(Level_type::Normal), true);
  return true;
}

// The pause goes first, or the menu would open with time still held. The battle's screen is found
// through the mode, which must therefore not change before it is hidden.
void GameManager::BackMenu(bool isShowAds) {
  pauseScreen.release();
  battle.leave();
  PlayerTank::takeBack();
  boostersAlong::giveBack();
  UIManager& screens = *UIManager::Instance();
  screens.HideUI(currentMode().hud);
  GameplayCtrl::Instance()->clearMapToNewGame();
  screens.ShowUI(UIName::MAIN, 0);
  if (AdsHelper* ads = AdsHelper::Instance(); ads && isShowAds)
    ads->showFull("endgame", GameRes::GetLevel(Level_type::Normal), {}, {.isAllowShow2 = true});
}
void GameManager::ShowRevive() {
  // The offer comes late, and the run may have ended while it was waiting.
  if (battle.gameState() == GameState::GAMEOVER) return;
  AdsHelper::noBanner();
  UIManager::Instance()->ShowUI(UIName::SECOND_CHANCE, 0);
}
