/*
 * Reads numbers from texts, rounds them and writes them in short forms; the functions share no
 * state.
 */
#include "base/numbers.h"

#include <charconv>

std::vector<int> S_ParseString::ParseStringToInt(std::string_view text, char separator) {
  std::vector<int> numbers;
  if (text.empty()) return numbers;
  while (true) {
    std::string_view piece = text.substr(0, text.find(separator));
    std::string_view bare = piece;
    while (!bare.empty() && std::isspace((unsigned char)bare.front())) bare.remove_prefix(1);
    while (!bare.empty() && std::isspace((unsigned char)bare.back())) bare.remove_suffix(1);
    // from_chars knows a minus but no plus, so one plus is taken off here. "+-5" keeps it and is
    // refused.
    if (bare.size() > 1 && bare[0] == '+' && bare[1] != '-') bare.remove_prefix(1);
    int number;
    auto [end, error] = std::from_chars(bare.data(), bare.data() + bare.size(), number);
    // What was read so far is kept: "1,2,x,4" gives 1 and 2. A number too large for an int ends
    // the list as well.
    if (error != std::errc() || end != bare.data() + bare.size() || bare.empty()) return numbers;
    numbers.push_back(number);
    if (piece.size() == text.size()) return numbers;
    text.remove_prefix(piece.size() + 1);
  }
}

float S_Mathf::Round(float value, int decimals) {
  float power = std::pow(10.0f, float(decimals));
  return std::nearbyintf(value * power) / power;
}

std::string shortNumber(int number) {
  struct Unit {
    int size;
    const char* letter;
  };
  for (Unit unit : {Unit{1000000000, "b"}, {1000000, "m"}, {1000, "k"}}) {
    if (number < unit.size) continue;
    int rest = number % unit.size;
    std::string text = std::to_string(number / unit.size);
    // Below a tenth the rest is dropped, as its leading zero would be lost: 1050 is "1k", not
    // "1.5k". For 1234567 the rest 234567 / 10000 gives 23, so "1.23m".
    if (rest >= unit.size / 10) text += "." + std::to_string(rest / (unit.size / 100));
    return text + unit.letter;
  }
  return std::to_string(number);
}

std::string clockText(int64_t milliseconds) {
  // Negative times show as 00:00:00; hours aren't wrapped into days.
  int64_t seconds = std::max<int64_t>(0, milliseconds / 1000);
  char text[32];
  std::snprintf(text, sizeof text, "%02d:%02d:%02d", int(seconds / 3600), int(seconds / 60 % 60), int(seconds % 60));
  return text;
}
