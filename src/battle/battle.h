// What everybody in a battle asks: where it is fought, which tank is the player's, and whether it goes on. It knows none of them, so that
// whatever fights can include it.
#pragma once
#include "engine/core/ref.h"
#include "engine/core/time.h"

class Object;
class PlayerController;
enum class GameMode;

enum class GameState { MENU, PLAYING, PAUSE, GAMEOVER };
enum class SubState { NONE, INTROBOSS };  // the camera shows a boss: everybody stands still

class Battle {
 public:
  Ref<Object> map;               // what belongs to the level hangs on it; none without one
  Ref<PlayerController> Player;  // of the current run; a revive replaces it
  GameMode gameMode{};           // of the run, or of the next one
  SubState subState = SubState::NONE;
  int enemyKill = 0, enemyCount = 0;  // of those who have to be beaten

  const GameState& gameState() const { return now; }
  void begin() { enter(GameState::PLAYING); }
  void end() { enter(GameState::GAMEOVER); }
  void leave() { enter(GameState::MENU); }  // it was cleared away

 private:
  friend class Pause;
  void enter(GameState next);
  GameState run = GameState::MENU, now = GameState::MENU;  // but for pauses, and with them
  int pauses = 0;
};
inline Battle battle;
inline Object* mapObject() { return battle.map.get(); }

// A reason for the battle to wait: it is in PAUSE instead of PLAYING while any is held. Most stop time as well.
class Pause {
 public:
  explicit Pause(bool stopsTime = true) : stopsTime(stopsTime) {}
  ~Pause() { release(); }

  void hold();
  void release();
  bool held() const { return held_; }

 private:
  Freeze time;
  bool stopsTime, held_ = false;
};
