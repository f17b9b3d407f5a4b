// The run's mode and state. The menus choose the mode, then start a run here; the battle acts only while the state is PLAYING.
#pragma once
#include "base/singleton.h"
#include "battle/battle.h"
#include "data/config_stats.h"

class GameManager : public Singleton<GameManager> {
 public:
  int stepTutorial = -1;  // of the first battle; -1: it is over
  Pause pauseScreen;

  // What the battle knows, under the names by which screens know it.
  GameMode& gameMode = battle.gameMode;
  const GameState& gameState = battle.state();
  SubState& subState = battle.subState;
  Ref<PlayerController>& Player = battle.Player;

  void PlayMode(GameMode mode, int level, bool showAd);  // on its easiest difficulty
  void PlayGame(int level, bool showAd);                 // level 0 or below: the campaign's
  void NextLevel();
  void Retry();
  void BackMenu(bool isShowAds);
  void ShowRevive();
  int CurrLevel() const;  // of the mode
  static bool CanPlayNextLevel(int level) { return ConfigStats::MaxLevel >= level; }

  // And what rooms below the battle do.
  static void SaveMailData();
  static bool CheckMailIsRead();
  static void CheckTimeSync();
  static std::string Convert(int num);

  void onCreate() override;
  void onStart() override;
};

void playNextRaid();  // the campaign's next level
