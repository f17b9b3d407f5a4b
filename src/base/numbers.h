// Numbers as texts and lists of them, rounding to decimals, and the game's odd test of layer masks.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

struct S_ParseString {
  static std::vector<int> ParseStringToInt(std::string_view text, char separator);  // up to the first piece that is no number
  static std::string GetString(std::string text, char separator);                   // without the separators
};

struct S_Mathf {
  static float Round(float value, int decimals = 0);  // halves go to the even neighbour
  static float Floor(float value, int decimals = 0);
  static float Ceil(float value, int decimals = 0);
};

std::string shortNumber(int number);          // 1.23k, 2.14b
std::string clockText(int64_t milliseconds);  // 07:05:09

// True when one mask lies wholly in the other. An empty mask matches everything, and a negative one ("all layers") only others with its
// bit.
bool HasLayer(int a, int b);
