// What a step in the garage costs.
#pragma once
#include <string>

class Button;

struct Price {
  bool gems;
  int amount;

  bool affordable() const;
  bool take(const std::string& where) const;  // false when the player has too little: he is told what is missing, and may go to the shop
};

void tellCost(Button& button, const std::string& icon);  // by its look: gems, a film, or gold
