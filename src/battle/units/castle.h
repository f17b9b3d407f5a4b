// The base of one side of the lane battle. The other side's shots wear it down; it shows how far, and breaks apart at the end.
#pragma once
#include "battle/units/contracts.h"
#include "engine/core/event.h"
#include "engine/core/object.h"
#include "engine/core/tween.h"

class Particles;
class PlayerDeath;

class Castle : public Component, public CanTakeDamage {
 public:
  Ref<Object> look, ruin;          // before and after its fall
  std::vector<Ref<Object>> scars;  // cracks, smoke and fire: they appear one by one as its health goes
  Ref<Particles> m_fxDeath;
  Ref<PlayerDeath> m_playerDeath;

  int teamId = 0;  // 0 left, 1 right
  bool isDeath = false;
  bool holds = false;            // whatever strikes it: in a replay only the record lets it fall
  float curHp = 1, m_maxHp = 1;  // the first may go below 0
  Event<> onFallen;

  void Init(int side, int hp);

  bool CheckCanTakeDamage(int) const override { return !isDeath; }
  void TakeDamage(int damage, vec2, float) override;
  void TakeDamgeFlame(int damage) override;

 private:
  void showScars();
  void Death();
  Tween jolt;
};
