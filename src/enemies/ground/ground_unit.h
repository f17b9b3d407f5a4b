// How enemies on wheels find their way: they drive towards the player, climb what is in between, keep away or come close, and come back
// from ahead when they were left behind or fell out of the world.
#pragma once
#include "enemies/enemy_tank.h"

class GroundUnit : public EnemyTank {
 public:
  float detectRadius = 14;  // how near somebody must be to be fired at
  LayerMask layerPlayer;
  vec2 offset{0, 0};  // of the level ray that looks for him, from the muzzle
  float rayLen = 20;
  float tooClose = 6;  // from here on it backs off

  void StopStun() override;
  void ThrownAway(float way) override;
  void onStep(float time) override;

 protected:
  virtual void AIBot() = 0;  // each step, once it has arrived
  bool rests() const;
  void halt();  // its wheels too
  void comeBack(vec2 player, bool charges);
  void keepDistance(vec2 player, LayerMask targets, bool charges);  // charges: never backs off
  void stunned();

  float moveRadius = 0;        // how far its muzzle keeps away
  bool lastHitGround = false;  // it has climbed: from then on it looks over hills before it stops

 private:
  void toSpawnPoint();
  Routine flight(float way);

  int stuns = 0;  // one may end while another lasts
};
