// The ordinary enemy of the waves: drives towards the player, keeps its distance, fires when the player is in reach, and comes back from
// ahead when it was left behind.
#pragma once
#include "enemies/ground/ground_unit.h"

class SingleEnemy : public GroundUnit, public IDropItem {
 public:
  std::vector<std::string> hideSlots;  // of the skeleton: real wheels roll in the battle
  float rdDetect = 2;                  // how much its reach varies from one to the next
  float escapeSpeed = 6;               // units a second, away from the player: any tank catches up
  bool isSuicide = false;              // charges, and blows itself up
  float hpRate = 1;                    // armour: its health, beside that of others in its wave
  bool seeksCover = false;             // stays where a hill hides it: it shoots over hills
  float leaps = 0;                     // seconds from one leap to the next; 0: it stays on its wheels
  float retreats = 0;                  // seconds after an attack in which it backs off, before it comes again
  float lowersGun = 0;                 // degrees below level, towards a tank that is close; 0: never

  void InitializedStarts(int hp, int damage, EWaveType waveType) override;
  bool CheckCanTakeDamage(int) const override { return !isDeath && spawnCD <= 0; }
  bool givesWay() const override { return BaseTank::givesWay() && !isSuicide && spawnCD <= 0; }
  bool worthAShot() const override { return CheckCanTakeDamage(0); }
  void TakeDamage(int damage, vec2 direc, float knockBack) override;
  void TakeDamgeFlame(int damage) override;
  void MotorMovement() override;
  void TakeStun() override { stunned(); }
  void GunRecoil() override;
  KillQuest killQuest() const override { return KillQuest::Enemy; }

  void onStart() override;
  void onFrame(float) override;
  void onStep(float time) override;

 private:
  void chooseDistance();
  void AIBot() override;
  bool hidden(vec2 player) const;
  void leap();
  void lowerGun(float time);
  bool lead();  // the tutorial's part
  void SelfDestruct();

  float untilLeap = 1;
  float carriesGun = 0, gunAngle = 0;  // degrees below level: usually, and now
  float stand = 0;                     // how far its middle keeps away: each has a place of its own, or they would stand in one another
  float half = 0;                      // of its width
};
