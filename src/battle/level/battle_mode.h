// What is special about each way to play: where its levels come from, how its enemies arrive, what the player sees, how it ends and pays.
// A mode is one record in a file of its own, in whatever room it lives, and enters itself:
//   static const EnterMode survivalMode({.mode = GameMode::SURVIVAL, .logName = "survival", .endless = true, ...});
// The rest of the battle asks currentMode() and never compares names.
#pragma once
#include "data/formulas.h"
#include "engine/core/routine.h"
#include "sdk/game_res.h"
#include "ui/ui_name.h"

class PlayerController;

struct Span {
  float least = 0, most = 0;
};

struct BattleMode {
  GameMode mode{};
  std::string logName = "";  // in the makers' event log, when a run starts

  // Its levels.
  std::string ownLevel = "", emptyLevel = "";  // resource paths; the first is followed by the level's number, and need not exist
  Level (*level)(int number, ELevelDiff difficulty) = nullptr;
  Level_type counter = Level_type::Normal;  // the player's count from which the next run takes its level
  void (*prepare)() = nullptr;              // before the battle is built
  uint64_t (*seed)() = nullptr;             // all chance follows from it; none: any
  int maps = 0;                             // one of so many is played, whatever the level
  bool isRaid = false;                      // against another player: both are shown, gold lies on the way, a new player is taught
  bool hasDifficulties = false;             // the chosen one makes enemies stronger
  bool hasThemes = false;                   // its levels can be made the second way: level_so.h

  // Its enemies.
  bool endless = false;                                                  // after the last wave it comes again
  int bossEach = 0;                                                      // every so many levels end with a boss
  Span firstWave{0.1f, 0.3f}, nextWave{0.5f, 1.5f}, patience{100, 100};  // seconds driven until a wave comes, or waited
  void (*cleared)(const PlayerController& player) = nullptr;             // the last wave was beaten

  // Those with nothing but a boss.
  TankStats (*boss)(int turn) = nullptr;  // its strength; none: it has ordinary waves
  bool bossReturns = false;               // beaten, it comes again, stronger: what counts is the damage within the time
  float withoutGround = 2;                // how far ahead enemies come where no ground was found, in times of the usual way

  // What the player sees.
  UIName hud = UIName::GAMEPLAY;
  bool seesAll = false;  // the camera shows the whole field, so nothing is out of sight

  // Its end.
  float endDelay = 0.25f;                 // seconds
  Routine (*end)(bool isWin) = nullptr;   // pays and shows what follows
  std::string whenLeft = "leave_battle";  // a text's key: what it means to go home in the middle
};

const BattleMode& modeNamed(GameMode name);
const BattleMode& currentMode();  // of the run, or of the next one

struct EnterMode {
  explicit EnterMode(BattleMode mode);
};
