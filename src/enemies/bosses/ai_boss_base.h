// Moves a boss to and fro before the player: it comes near, stands and fires, and looks for another place when its shots don't strike.
// Distances are along x; the boss stands to the right of the player.
#pragma once
#include "engine/core/basics.h"

class BossBase;

class AiBossBase {
 public:
  explicit AiBossBase(BossBase& boss);
  virtual ~AiBossBase() = default;
  virtual void Update(float time);
  virtual void OnCbProjectile(bool, vec2) {}

 private:
  enum class Move { stands, comes, backsOff, shiftsLeft, shiftsRight };

  void stop();
  void go(Move move, float until);
  void drive();
  void check(float distance, float time);
  void standing(float distance, float time);
  void shifted(float distance, float time);
  int lost() const;  // by the player, since it last stopped
  bool unhurt() const;
  bool near() const;

  BossBase& boss;
  Move move = Move::stands;
  bool holds = false;  // after a shift
  float limit = 30, comeFrom = 12;
  float timeStop = 5, patience = -1;  // it looks for its place at once when somebody is near already
  int healthPlayerOnStop = 0;
  double lastAimed;
  float aimsEach = 0.2f;
};
