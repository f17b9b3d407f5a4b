#pragma once
#include "battle/units/contracts.h"
#include "engine/core/event.h"
#include "engine/core/object.h"
class Castle : public Component, public CanTakeDamage {
 public:
  int teamId = 0; bool isDeath = false; float curHp = 0, m_maxHp = 0;
  Event<> onFallen;
  void Init(int side, int hp) { teamId = side; curHp = m_maxHp = float(hp); isDeath = false; }
  bool CheckCanTakeDamage(int) const override { return !isDeath; }
  void TakeDamage(int d, vec2, float) override { TakeDamgeFlame(d); }
  void TakeDamgeFlame(int d) override { if (isDeath) return; curHp -= float(d); if (curHp <= 0) isDeath = true, onFallen(); }
};
