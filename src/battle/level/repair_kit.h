// A crate that a friendly plane drops. Shot once, it heals the player's tank; the first two are free, and taken by driving over them too.
// Later ones cost a film: a hit only offers it, and the display's button beside the crate starts it.
#pragma once
#include "battle/units/contracts.h"
#include "engine/core/event.h"
#include "engine/core/object.h"

class RepairKit;
inline Event<RepairKit&> onKitOffered;

class RepairKit : public Component, public CanTakeDamage {
 public:
  int healPercent = 50;
  Ref<Object> parachute;  // until it has landed
  Ref<Object> glow;       // while shots find it
  Ref<Object> film;       // on those that cost one

  bool CheckCanTakeDamage(int) const override { return !offered; }
  void TakeDamage(int, vec2, float) override { OnActive(); }
  void TakeDamgeFlame(int) override { OnActive(); }
  bool offers() const { return offered; }
  void Watch();  // the film
  void onCreate() override;
  void onTouch(Collider& other) override;
  void onFrame(float) override;  // one that was left behind makes room for the next

 private:
  void OnActive();
  void Heal();
  bool Wanted() const;
  void Aim();
  bool IsFree() const;
  bool offered = false;  // for a while after a hit
  bool paid = false;
  int aimedAt = 0;  // the layer on which shots find it
};
