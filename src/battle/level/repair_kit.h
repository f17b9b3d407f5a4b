// A crate that a friendly plane drops. Shot once, it heals the player's tank; the first two are free, and taken by driving over them too,
// later ones cost a film.
#pragma once
#include "battle/units/contracts.h"
#include "engine/core/object.h"

class RepairKit : public Component, public CanTakeDamage {
 public:
  int healPercent = 50;
  Ref<Object> parachute;  // until it has landed
  Ref<Object> glow;       // while shots find it
  Ref<Object> film;       // on those that cost one

  bool CheckCanTakeDamage(int) const override { return !asking; }
  void TakeDamage(int, vec2, float) override { OnActive(); }
  void TakeDamgeFlame(int) override { OnActive(); }
  void onCreate() override;
  void onTouch(Collider& other) override;
  void onFrame(float) override;  // one that was left behind makes room for the next

 private:
  void OnActive();
  void Heal();
  void Rest();
  bool Wanted() const;
  void Aim();
  bool IsFree() const;
  bool asking = false;  // one film at a time
  bool paid = false;
  int aimedAt = 0;  // the layer on which shots find it
};
