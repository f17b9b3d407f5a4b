// The driver of a tank on the lane: forward until somebody is ahead, then it stands and fires. Every now and then it looks where its shots
// went, and when none has struck it moves up or back a little.
#pragma once
#include "engine/core/object.h"

class PlayerController;

class AICharacter : public Component {
 public:
  static AICharacter& make(PlayerController& tank);
  inline static AICharacter& (*m_fac_character)(PlayerController& tank) = make;  // gives a tank on the lane its driver
  void ActionAIFixupdate();                                                      // each physics step
  void OnCbProjectile(bool struck, vec2 at);

 private:
  enum class EStateMove { moveForward, moveBackward, stopMove, moveForwardAttack };

  void drive(int way);  // 1 forward, -1 back
  void change(EStateMove next);
  void moveCtrl();
  void decide();
  void findEnemyTarget();
  void attack();
  bool hasTarget() const;
  float distance() const;  // to the nearest point of its target; below 0 that is behind
  float ahead(float from, float to) const;

  Ref<PlayerController> player;
  Ref<Component> target;  // a tank or a castle
  EStateMove state = EStateMove::moveForward;
  float curTime = 0;      // in this state
  bool isTarget = false;  // the last shot that it heard of has struck somebody
  bool m_canDetect = true;
  vec2 tfPos{0, 0};  // where that shot went
  float initSpawn = 0;
  bool charged[2] = {false, false};  // its power guns fire until they are empty, and again when they are full
};
