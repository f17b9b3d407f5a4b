// What a step in the garage costs.
#pragma once
#include <string>

class Button;
struct Drone;
struct Tank;

struct Price {
  bool gems;
  int amount;

  bool affordable() const;
  bool take(const std::string& where) const;  // false when the player has too little: he is told what is missing, and may go to the shop
};

// The step up from that level: each fifth costs gems.
Price upgradePrice(const Tank& tank, int level);
Price upgradePrice(const Drone& drone, int level);

void tellCost(Button& button, const std::string& icon);  // by its look: gems, a film, or gold
