// What the slot machine shows and what it pays. The two have nothing to do with each other: each chip draws a reward of its own, and the
// symbols are only for the eye.
#pragma once
#include "data/data_manager.h"

constexpr int kReels = 3, kRows = 3;
using SlotGrid = std::array<std::array<int, kRows>, kReels>;  // symbols, from the top

namespace slotRules {
// Only the very first spin may show three of a kind on the middle row.
SlotGrid result(int symbols, bool first);
bool wins(const SlotGrid& grid);

struct PriceChipData {
  int Amount = 1, Price = 10;  // gems
};
const std::vector<PriceChipData>& prices(ESlotMachineChip chip);
Gifts draw(ESlotMachineChip chip, int chips);  // a pack for each, like ones together
}  // namespace slotRules
