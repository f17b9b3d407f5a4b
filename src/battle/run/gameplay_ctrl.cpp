/*
 * Carries one run from the set-up of its level to the call of its mode's own ending. Deaths, kills
 * and beaten waves arrive as events; a first death holds the run open for a revive, while a second
 * one, or the last wave, closes it. Waiting steps run as routines, and each looks at the state
 * again when it wakes, since the player may have left meanwhile. `forRevive` is what they agree
 * on: as long as it is held, the decision is still open.
 */
#include "battle/run/gameplay_ctrl.h"

#include "ads/ads_helper.h"
#include "battle/level/battle_mode.h"
#include "battle/level/level_data.h"
#include "battle/level/level_manager.h"
#include "battle/level/spawn_enemy_ctl.h"
#include "battle/player/player_controller.h"
#include "battle/run/boosters_along.h"
#include "battle/run/game_manager.h"
#include "battle/run/spectacle.h"
#include "battle/units/enemy_death.h"
#include "data/tanks.h"
#include "engine/core/template.h"
#include "engine/core/time.h"
#include "sdk/fir_helper.h"
#include "sdk/game_res.h"
#include "sdk/reports.h"
#include "sdk/sdk_manager.h"
#include "sound/audio_manager.h"
#include "ui/bars.h"
#include "ui/ui_manager.h"

COMPONENT(GameplayCtrl, Singleton<GameplayCtrl>)

static void logLevel(const char* what) {  // level_007_ADVENTURE_play
  // A longer name is cut off at 79 characters, not written past the end.
  char text[80];
  std::snprintf(text, sizeof text, "level_%03d_%s_%s", LevelManager::Instance()->levelIndex, nameOf(battle.gameMode).c_str(), what);
  FIRhelper::logEvent(text);
}

void GameplayCtrl::onCreate() {
  Singleton::onCreate();
  battle.enemyKill = battle.enemyCount = 0;
  // The listeners are bound to this object and stay for all runs, so StartGame only resets the
  // counts and flags.
  onPlayerDeath.listen(*this, [this] { OnRevive(); });
  onEnemyDeath.listen(*this, [this](auto&, BaseEnemy& enemy) { EnemyBeKill(enemy.WaveType()); });
  onWavesBeaten.listen(*this, [this] { OnGameWin(); });
}
void GameplayCtrl::clearMapToNewGame() {
  if (SDKManager* sdk = SDKManager::Instance()) sdk->leaveLevel();
  // Releasing it also calls off an offer that still waits: offerRevive finds it no longer held and
  // ends.
  forRevive.release();
  audio().StopMove(true);
  if (Ref<LevelData>& map = LevelManager::Instance()->currentMap) destroy(*map->object);
}
void GameplayCtrl::StartGame(int level) {
  // First of all, or the end of the last run could still bring its result screen over the new one.
  ending.stop();
  clearMapToNewGame();
  isRevive = refused = false;
  battle.enemyKill = 0;
  // The map has to be there before the lines below log the level's number and show its screen.
  LevelManager::Instance()->InitLevel(level);
  if (currentMode().hud == UIName::GAMEPLAY) FIRhelper::logEvent("play_" + nameOf(PlayerTank::GetCurrentTank().rewardType));
  UIManager& screens = *UIManager::Instance();
  screens.HideUI(UIName::MAIN);
  if (screens.controllerUI) screens.controllerUI->Hide();  // back with the next screen that has a tab
  screens.ShowUI(currentMode().hud, kHideTopBar);
  constexpr int kLandscape = 1, kBannerWidth = 320;
  if (AdsHelper* ads = AdsHelper::Instance(); ads && currentMode().hud == UIName::GAMEPLAY)
    ads->showBanner("ingame", AD_BANNER_POS::TOP, kLandscape, false, kBannerWidth, 0);
  logLevel("play");
  FIRhelper::logEvent("play_game");
  eventLog().logLevel(LevelManager::Instance()->levelIndex, currentMode().logName, 0, int(LevelPassStatus::Play), 0, "");
  audio().StopMusicBackground();
  GameManager::CheckTimeSync();
  GameRes::startLevel();
  if (SDKManager* sdk = SDKManager::Instance()) sdk->followLevel(LevelManager::Instance()->levelIndex, currentMode().logName, 0);
}

void GameplayCtrl::EnemyBeKill(EWaveType waveType) {
  // Only the main waves count, so units that came in another way don't add to the kills.
  if (waveType == EWaveType::Main) ++battle.enemyKill;
}

// --- death and revive --------------------------------------------------------------------------------------------------------------------
void GameplayCtrl::OnRevive() {
  LevelData* map = LevelManager::Instance()->currentMap.get();
  if (!battle.Player || !map) return;
  // Nothing is decided during a pause. The routine calls this method again once play goes on.
  if (battle.gameState() == GameState::PAUSE) {
    run(settleDeath(battle.Player));
    return;
  }
  // A tank that died behind its starting point gets no offer: with the start at x = 0 and the tank
  // at -2 the run is lost at once, unless driving back without limit is allowed.
  bool ahead = ConfigStats::cfUnlimitBackward || map->PointSpawn->position().x < battle.Player->object->position().x;
  if (isRevive || !ahead) return OnGameLose();
  if (battle.gameState() != GameState::PLAYING) return;  // it was won meanwhile
  // Held before the two seconds of waiting begin, so that an end of the run in that time can be
  // told from a revive still open.
  forRevive.hold();
  isRevive = true;
  battle.Player->isHoldShoot = false;
  run(offerRevive(battle.Player));
}
// A shot in the air may strike while the game is paused: what follows waits until play goes on.
Routine GameplayCtrl::settleDeath(Ref<PlayerController> dead) {
  co_await until([] { return battle.gameState() != GameState::PAUSE; });
  // The tank may be gone and the run over by now; then there is nothing left to settle.
  if (dead && battle.gameState() == GameState::PLAYING) OnRevive();
}
Routine GameplayCtrl::offerRevive(Ref<PlayerController> dead) {
  co_await seconds(2);
  if (!dead || !forRevive.held()) co_return;  // the player went home
  // Let go once more, as the player may have pressed fire again while his wreck was shown.
  dead->isHoldShoot = false;
  GameManager::Instance()->ShowRevive();
}
void GameplayCtrl::HandleSecondChance(float hpRate) {
  LevelData* map = LevelManager::Instance()->currentMap.get();
  // This makes a late or repeated answer harmless: the first one releases the hold, and the next
  // finds nothing to revive.
  if (!forRevive.held() || !map) return;  // the run is over
  // The new tank stands before the hold is released and before onSecondChance tells the others.
  map->InitPlayer(map->revivePoint, hpRate);
  forRevive.release();
  UIManager::Instance()->SetTopUI(false);
  onSecondChance();
}

// --- the end -----------------------------------------------------------------------------------------------------------------------------
void GameplayCtrl::end(bool isWin) {
  // Winning and losing can fall into the same moment. The first call ends the battle, and the
  // second one stops here.
  if (battle.gameState() == GameState::GAMEOVER || battle.gameState() == GameState::MENU) return;
  // Read before the release below, which would wipe it out. An end while the offer is open means
  // that the player didn't take it, so the result follows without the mode's delay.
  refused = forRevive.held();
  forRevive.release();
  battle.end();
  boostersAlong::giveBack();
  AdsHelper::noBanner();
  ending = run(delayShowPopupGameover(refused ? 0 : currentMode().endDelay, isWin));
  logLevel(isWin ? "win" : "lose");
}
Routine GameplayCtrl::delayShowPopupGameover(float timeDelay, bool isWin) {
  UIManager::Instance()->HideUI(currentMode().hud);
  GameRes::endLevel();
  if (SDKManager* sdk = SDKManager::Instance()) sdk->leaveLevel();
  co_await seconds(timeDelay);
  // Others can push `seenUntil` ahead to have something seen to its end; the condition is asked
  // anew until the time has passed it.
  co_await until([] { return gameTime() >= seenUntil; });
  // Skipped if the player went home or started again during the wait.
  if (battle.gameState() == GameState::GAMEOVER) ending = run(currentMode().end(isWin));
}
