// A tank that becomes a scorpion: at half its health it stops, stretches its legs and rears its tail, and nothing hurts it meanwhile.
// Then it fights with other skills.
#pragma once
#include "base/state_machine.h"
#include "enemies/bosses/boss_base.h"

class BoneFollower;

class BossScorpion : public BossBase {
 public:
  enum class StateBoss { Tank, Changing, Scorpion };

  float scorpionMoveSpeed = 150;
  int indexSkill = 0;                                  // the scorpion's first skill; the tank has those before it
  std::vector<Ref<Object>> ObjLegs;                    // there only once it has legs
  std::vector<Ref<Sprite>> SprWheels;                  // seen only while it is a tank; they carry the scorpion too
  std::vector<Ref<BoneFollower>> skeletonUtilityLegs;  // the feet: the legs' bones go where these are, once it has legs

  StateBoss stateBoss() const { return form.CurrentState; }

  BossScorpion();
  void Initialized() override;
  bool CheckCanTakeDamage(int) const override { return !isDeath && stateBoss() != StateBoss::Changing; }
  void TakeDamgeFlame(int damage) override;
  void UpdateHealth(int damage, float t1, float t2) override;
  void RbMovement() override;
  void NewAttack(int evLevel) override;
  void OnIdle() override;
  void onFrame(float time) override;

 protected:
  int changesAt = 2;        // at this part of its health: a half
  float reachChanged = 15;  // detectRadius, once it has legs

 private:
  void DeactiveWheels(bool show);
  void OnTransform();
  Routine IE_WaitTransformDone(float wait);

  T_StateCtrl<StateBoss> form{StateBoss::Tank};
};
