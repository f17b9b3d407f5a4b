// One run, from its start to its end: counts kills, offers the one revive, and ends exactly once, as won or lost.
#pragma once
#include "base/singleton.h"
#include "battle/battle.h"
#include "battle/units/contracts.h"
#include "data/config_stats.h"
#include "engine/core/event.h"
#include "engine/core/routine.h"

class PlayerController;

inline Event<> onSecondChance;  // the tank is back

class GameplayCtrl : public Singleton<GameplayCtrl> {
 public:
  bool isRevive = false;  // the one revive of this run was used
  bool refused = false;   // and not wanted: the player has looked at his wreck long enough

  void onCreate() override;
  void StartGame(int level);
  void clearMapToNewGame();
  void EnemyBeKill(EWaveType waveType);
  void OnRevive();                        // the player's tank died
  void HandleSecondChance(float hpRate);  // it comes back with this share of its health
  void OnGameWin() { end(true); }
  void OnGameLose() { end(false); }

 private:
  void end(bool isWin);
  Routine delayShowPopupGameover(float timeDelay, bool isWin);
  Routine settleDeath(Ref<PlayerController> dead);
  Routine offerRevive(Ref<PlayerController> dead);

  Running ending;
  Pause forRevive{false};  // from the tank's death until it is decided; time goes on
};
