// Numbers as texts and lists of them, and rounding to decimals.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

struct S_ParseString {
  static std::vector<int> ParseStringToInt(std::string_view text, char separator);  // up to the first piece that is no number
};

struct S_Mathf {
  static float Round(float value, int decimals = 0);  // halves go to the even neighbour
};

std::string shortNumber(int number);          // 1.23k, 2.14b
std::string clockText(int64_t milliseconds);  // 07:05:09
