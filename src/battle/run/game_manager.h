// The run's mode and state. The menus choose the mode, then start a run here; the battle acts only while the state is PLAYING.
#pragma once
#include "base/numbers.h"
#include "base/singleton.h"
#include "data/config_stats.h"
#include "engine/core/time.h"
#include "mail/mail.h"
#include "server/time_check.h"

class AICharacter;
class PlayerController;

enum class GameState { MENU, PLAYING, PAUSE, GAMEOVER };
enum class SubState { NONE, INTROBOSS };  // the camera shows a boss: everybody stands still

// What the first battle teaches, in this order. A hint stays until the player has done what it shows; once he has aimed, the first enemy
// comes close and gives the hint to fire.
enum class TutorialStep { over = -1, start, driveHint, driven, aimHint, aimed, fireHint };

class GameManager : public Singleton<GameManager> {
 public:
  GameMode gameMode = GameMode::ADVENTURE;
  GameState gameState = GameState::MENU;
  SubState subState = SubState::NONE;
  Ref<PlayerController> Player;  // of the current run; a revive replaces it
  TutorialStep stepTutorial = TutorialStep::over;

  Freeze timeStop;                                          // held while the pause screen is up
  AICharacter& (*m_fac_character)(PlayerController& tank);  // gives a tank on the lane its driver

  void PlayMode(GameMode mode, int level, bool showAd);  // on its easiest difficulty
  void PlayGame(int level, bool showAd);                 // level 0 or below: the campaign's
  void NextLevel();
  void Retry();
  void BackMenu(bool isShowAds);
  void ShowRevive();
  int CurrLevel() const;  // of the mode
  static bool CanPlayNextLevel(int level) { return ConfigStats::MaxLevel >= level; }

  // What rooms below the battle do, under the names by which screens know it.
  static void SaveMailData() { mailData().SaveMailData(); }
  static bool CheckMailIsRead() { return mailData().CheckMailIsRead(); }
  static void CheckTimeSync() { timeCheck::CheckTimeSync(); }
  static std::string Convert(int num) { return shortNumber(num); }

  GameManager();
  void onCreate() override;
  void onStart() override;
};
