// What an enemy left on the battlefield: it lies there for a moment, then flies to the player's tank, which takes it by touch. A chest
// opens at once, and the battle waits while the player chooses. ItemManager lets it fall.
#pragma once
#include "data/gift_data.h"
#include "engine/core/object.h"

class DropItemFlyIntoCharater : public Component {
 public:
  GiftData giftData;
  float speed = 13;
  bool CanClaim = false;  // not in its first moment, so that it is seen

  void onStart() override;
  void onStep(float) override;
  void onTouching(Collider& other) override;

 private:
  static void openChest();
};
