// The ordinary enemy of the waves: drives towards the player, keeps its distance, fires when the player is in reach, and comes back from
// ahead when it was left behind.
#pragma once
#include "battle/units/base_tank.h"

class SingleEnemy : public BaseTank, public BaseEnemy, public IDropItem {
 public:
  std::vector<std::string> hideSlots;  // of the skeleton: real wheels roll in the battle
  float detectRadius = 14;             // how near the player must be to be fired at ...
  float rdDetect = 2;                  // ... and how much that varies from one to the next
  LayerMask layerPlayer;
  vec2 offset{0, 0};  // of the level ray that looks for the player, from the muzzle
  float rayLen = 20;
  float escapeSpeed = 9.5f;  // units a second, away from the player: faster than any tank, or it would be overtaken
  bool isSuicide = false;    // charges, and blows itself up

  EWaveType WaveType() const override { return waveType; }
  void InitializedStarts(int hp, int damage, EWaveType waveType) override;
  bool CheckCanTakeDamage(int) const override { return !isDeath && spawnCD <= 0; }
  bool givesWay() const override { return BaseTank::givesWay() && !isSuicide && spawnCD <= 0; }
  bool worthAShot() const override { return CheckCanTakeDamage(0); }
  void TakeDamage(int damage, vec2 direc, float knockBack) override;
  void TakeDamgeFlame(int damage) override;
  void MotorMovement() override;
  void TakeStun() override;
  void GunRecoil() override;
  void Death(bool destroyOndeath) override;
  void DropItem() override;

  void onStart() override;
  void onFrame(float) override;
  void onStep(float time) override;

 private:
  bool rests() const;
  void halt();
  void chooseDistance();
  void AIBot();
  bool lead();  // the tutorial's part
  void comeBack(vec2 player);
  void SelfDestruct();
  void keepDistance(vec2 player);
  void toSpawnPoint();

  EWaveType waveType = EWaveType::Main;
  float moveRadius = 0;        // how far its muzzle keeps away from the player
  float tooClose = 6;          // from here on it backs off; each at its own distance, or they would stand in one another
  float stand = 0;             // and its middle
  bool lastHitGround = false;  // it has climbed: from then on it looks over hills before it stops
};
