// A turtle that comes as a spinning ball behind a shield of two halves. Hits push the shield's bar to and fro; the half that gives way
// first decides which turtle comes out, the red or the blue one, each with skills of its own. Only then can its health be hurt. Its origin
// is the middle of the ball.
#pragma once
#include "enemies/bosses/boss_base.h"

struct TurtleForm {
  Ref<Skeleton> figure;
  std::vector<vec2> outline;           // of its collider
  std::vector<std::string> hideSlots;  // real wheels roll there
};

class BossTurtle : public BossBase {
 public:
  enum class BossForms { Ball, Changing, Red, Blue };

  std::vector<TurtleForm> forms;    // ball, red, blue
  Ref<Object> PointRed, PointBlue;  // the middles of the shield's halves; they don't spin
  Ref<PlayerDeath> FXBreakRedShield, FXBreakBlueShield;
  int indexSkillSplit1 = 0, indexSkillSplit2 = 0;  // the first skills of the red and the blue form; the ball has those before them
  float SpeedRot = 10;                             // of the ball: 5 degrees a frame for each
  Ref<Object> ObjHealthBallBar;
  Ref<Sprite> sprBallHealth;  // the red half's share

  BossForms GetBossForm() const { return bossForms; }
  static vec2 standing(vec2 point);  // where its middle is when it stands there
  void carry(bool carried);          // an attack moves it: neither its own way nor the ground counts
  void StunDone() { isStun = false; }

  void Initialized() override;
  void RbMovement() override;
  bool givesWay() const override { return !carried && BossBase::givesWay(); }
  void TakeStun() override;
  void TakeDamage(int damage, vec2 direc, float knockBack) override;
  void TakeDamgeFlame(int damage) override;
  void Death(bool destroyOndeath) override;
  void NewAttack(int evLevel) override;
  void OnIdle() override;

  void onStart() override { Initialized(); }
  void onFrame(float time) override;

 private:
  void InitForms(BossForms form);
  void UpdateBallHealth(int damage);
  void HealthBarBall();
  void OnTransform();

  BossForms bossForms = BossForms::Ball;
  int ballHealth = 0;
  float currentBallHealth = 0;
  bool carried = false;
};
