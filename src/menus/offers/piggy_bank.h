// Saves gems for the player while its event runs: some for each campaign level that he wins. Bought, it gives them all, and a larger one
// takes its place.
#pragma once
#include "base/saved.h"
#include "engine/core/event.h"
#include "engine/core/object.h"

class Button;
class Label;

class MGPiggyBank {
 public:
  struct Tier {
    int minAmount = 0, maxAmount = 0;  // from when on it can be bought, and what it holds
    float price = 0;                   // in a store; decides the points that it adds to the VIP level
  };
  static constexpr int accumulatePerMatch = 2;

  static bool IsActivePiggyBank();
  static int progress();
  static const Tier& tier();
  static bool CanBuy() { return progress() >= tier().minAmount; }
  static void AddProgress();
  static void ClaimPiggyBank();
  static void ResetPiggyBank();
  inline static int currentProgress = -1;  // what the player saw last
  inline static Event<> emptied;           // bought, or its event is over
};

// The bank's figure, wherever it is shown.
class Pig : public Component {
 public:
  Part<Object> calm, full;

  void show();
};

// On the result of a won level: a button that is there while the event runs.
class BtnPiggyBank : public Component {
 public:
  Ref<Button> button;
  Ref<Label> txtProgress;
  Ref<Object> objLight;
  Ref<Pig> pig;

  void onEnable() override { Init(); }
  void onStart() override;

 private:
  void Init();
};
