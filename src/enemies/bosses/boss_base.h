// The frame of every large boss: a tank that is introduced before it fights, raises and lowers its gun towards the player, shows its health
// on the display instead of above itself, and is moved by an AiBossBase. In the modes where it returns, each defeat is a chest and it goes
// on at once, stronger.
#pragma once
#include "enemies/bosses/ai_boss_base.h"
#include "enemies/enemy_tank.h"
#include "engine/audio/sound.h"

class PlayerController;

class BossBase : public EnemyTank, public IDropItem {
 public:
  std::vector<std::string> hideSlots;  // of the skeleton: real wheels roll in the battle
  float introDuration = 0;             // above 0: it plays "Intro"
  Sound introFx;                       // with it
  float detectRadius = 20;
  std::vector<Ref<Line>> OtherLrs;  // further tracks

  Ref<PlayerController> playerController;
  int BossLevel = 3;

  void InitializedStarts(int hp, int damage, EWaveType waveType) override;
  float introTime() const override { return introDuration; }
  bool worthAShot() const override { return !isDeath && spawnCD <= 0; }

  void Initialized() override;
  virtual void InitAI();
  void MotorMovement() override;
  void RbMovement() override;
  void OnCBProjectile(bool struck, vec2 at) override;
  void OnTankShoot() override { aimAtPlayer(); }
  void aimAtPlayer();
  void SetTargetBarrel(vec2 point);
  void ResetHealthBar() override;
  void HealthBar(int damage, float duration) override;
  void UpdateHealth(int damage, float t1, float t2) override;
  void Death(bool destroyOndeath) override;
  KillQuest killQuest() const override { return KillQuest::Boss; }
  bool DropItem() const override { return type != TypeEnemy::BOSS; }  // a small one came in the place of an ordinary enemy

  void onStart() override;
  void onFrame(float time) override;
  void onStep(float time) override;

 protected:
  virtual void OnIntro();
  bool stillComing(float time);  // counts its entry down; the fight hasn't begun yet
  bool comeBack();               // from ahead, when it was left behind or fell out of the world: else the fight would never end
  void nextTurn();
  void lastDeath(bool destroyOndeath);
  void walk(float speed);                  // on legs: it stops and turns at once, and nothing pushes it
  void attackWithAny(int first, int end);  // of these skills; it chooses before it fires
  std::unique_ptr<AiBossBase> ai;
  int turn = 0;  // defeats from which it returned

 private:
  float pace() const { return spawnCD < 0.5f ? 1 : 0.75f; }  // it enters slowly
  float aimedHeight(float x) const;
  void ChangeAngle(float time);

  vec2 currentTarget{0, 0};
  int directMoveTaget = 0;  // of the barrel: -1 down, 1 up
  float research = 0;       // the share that the player's adds to all damage
};
