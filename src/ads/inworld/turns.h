// Providers take turns, by their numbers, as configuration says: "0,1,0".
#pragma once
#include <algorithm>

#include "base/pieces.h"

// Those of the text that are there; all, when it names none.
inline std::vector<int> turnsOf(const std::string& text, const std::vector<int>& there) {
  std::vector<std::string> numbers = pieces(text, ',');
  if (numbers.empty()) return there;
  std::vector<int> turns;
  for (const std::string& piece : numbers)
    if (auto number = wholeNumber(piece); number && std::ranges::count(there, *number)) turns.push_back(*number);
  return turns;
}
inline int nextOf(const std::vector<int>& turns, size_t& index) {
  size_t current = index < turns.size() ? index : 0;
  index = (current + 1) % turns.size();
  return turns[current];
}
