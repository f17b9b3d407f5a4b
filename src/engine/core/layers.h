// Layers of objects, by name and number, and which of them meet. One table for the whole game: assets/layers.json.
#pragma once
#include <string>
#include <string_view>
#include <vector>

int layerNumber(std::string_view name);  // -1 when there is none
std::string layerName(int layer);
std::vector<std::string> layerNames();

// A set of layers; bit n stands for layer n. Files write it as a list of names.
struct LayerMask {
  int32_t bits = 0;

  static constexpr LayerMask all() { return {-1}; }
  bool has(int layer) const { return (bits >> layer) & 1; }
  bool operator==(const LayerMask&) const = default;
};
LayerMask layerMask(std::initializer_list<std::string_view> names);

enum class Meeting : uint8_t { Nothing, Felt, Solid };  // felt: reported without a push
Meeting layersMeet(int a, int b);
