// Starts runs and ends them: the menus choose a mode, and call here. How a run goes is known by `battle`.
#pragma once
#include "base/singleton.h"
#include "battle/battle.h"
#include "data/config_stats.h"

// What the first battle teaches, in this order. A hint stays until the player has done what it shows; once he has aimed, the first enemy
// comes close and gives the hint to fire.
enum class TutorialStep { over = -1, start, driveHint, driven, aimHint, aimed, fireHint };

class GameManager : public Singleton<GameManager> {
 public:
  TutorialStep stepTutorial = TutorialStep::over;
  Pause pauseScreen;

  void PlayMode(GameMode mode, int level, bool showAd);  // on its easiest difficulty
  void PlayGame(int level, bool showAd);                 // level 0 or below: the campaign's
  void NextLevel();
  void Retry();
  void BackMenu(bool isShowAds);
  void ShowRevive();
  int CurrLevel() const;                 // of the mode
  static bool PayForRun(GameMode mode);  // where runs cost energy; false: he has too little, and is told so
  static bool CanPlayNextLevel(int level) { return ConfigStats::MaxLevel >= level; }

  // What rooms below the battle do, under the names by which screens know it.
  static void SaveMailData();
  static bool CheckMailIsRead();
  static void CheckTimeSync();
  static std::string Convert(int num);

  void onCreate() override;
  void onStart() override;
};

bool playNextRaid();  // the campaign's next level; false: he can't pay for it
