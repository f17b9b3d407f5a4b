// Saves gems for the player while its event runs: some for each campaign level that he wins. Bought, it gives them all, and a larger one
// takes its place.
#pragma once
#include "engine/core/object.h"

class Button;
class Label;

class MGPiggyBank {
 public:
  struct Tier {
    int minAmount = 0, maxAmount = 0;  // from when on it can be bought, and what it holds
    float price = 0;                   // in a store; decides the points that it adds to the VIP level
  };
  static constexpr int accumulatePerMatch = 20;

  static bool IsActivePiggyBank();
  static int progress();
  static const Tier& tier();
  static bool CanBuy() { return progress() >= tier().minAmount; }
  static void AddProgress();
  static void ClaimPiggyBank();
  static void ResetPiggyBank();
  inline static int currentProgress = -1;  // what the player saw last
};

// On the result of a won level.
class BtnPiggyBank : public Component {
 public:
  Ref<Label> txtProgress;
  Ref<Object> objLight;

  void onEnable() override;
  void onStart() override;
};
