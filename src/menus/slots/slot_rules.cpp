/*
 * Reads the chip table once, on first use, and serves prices and rewards from it. For the reels,
 * result fills a grid and uses wins to test its middle row. For the payout, draw picks one
 * weighted pack per chip, gathers the gifts in one list and passes that through goldOfLevel once,
 * at the end.
 */
#include "menus/slots/slot_rules.h"

#include "data/formulas.h"
#include "data/rewards.h"
#include "engine/core/json.h"
#include "engine/core/random.h"
#include "events/event_data.h"

ENUM(ESlotMachineChip, CHIP_1, CHIP_2, CHIP_3)

namespace {
struct GiftSlotMachine {
  float change = 0;  // in percent; all of a chip's are 100
  Gifts gifts;
};
struct Chip {
  std::vector<GiftSlotMachine> gifts;
  std::vector<slotRules::PriceChipData> prices;
};
using slotRules::PriceChipData;
}  // namespace
RECORD(GiftSlotMachine, change, gifts)
RECORD(PriceChipData, Amount, Price)
RECORD(Chip, gifts, prices)

static const Chip& of(ESlotMachineChip chip) {
  static const std::string file = "Tables/slot-machine";
  static const auto all = readTable<std::map<ESlotMachineChip, Chip>>(file);
  return all.at(chip);
}
const std::vector<PriceChipData>& slotRules::prices(ESlotMachineChip chip) { return of(chip).prices; }

SlotGrid slotRules::result(int symbols, bool first) {
  constexpr int kMiddle = 1;
  SlotGrid grid;
  for (auto& reel : grid)
    for (int& symbol : reel) symbol = playRandom().range(0, symbols);
  // The new symbol is the first reel's plus an offset from 1 to symbols - 1, so it can't be the
  // same again: of 5 symbols, three 4s and an offset of 2 give 1.
  if (!first && wins(grid)) grid[kReels - 1][kMiddle] = (grid[0][kMiddle] + playRandom().range(1, symbols)) % symbols;
  return grid;
}
bool slotRules::wins(const SlotGrid& grid) { return grid[0][1] == grid[1][1] && grid[1][1] == grid[2][1]; }

Gifts slotRules::draw(ESlotMachineChip chip, int chips) {
  Gifts all;
  for (int i = 0; i < chips; ++i) {
    float roll = playRandom().range(0.0f, 100.0f);
    const std::vector<GiftSlotMachine>& packs = of(chip).gifts;
    // With changes of 50, 30 and 20, a roll of 65 falls to 15, then to -15, and stops at the
    // second pack. The last pack takes whatever is left, so rounding can't lead past the end.
    size_t pack = 0;
    while (pack + 1 < packs.size() && (roll -= packs[pack].change) >= 0) ++pack;
    for (const GiftData& gift : packs.at(pack).gifts) {
      std::optional<GiftData> drawn;
      if (!startsWith(gift.rewardType, "CHEST_")) drawn = RewardData::GetLoopGiftDataRandom(gift.rewardType);
      addGift(all, {drawn ? drawn->rewardType : gift.rewardType, gift.amount});
    }
  }
  return formulas::goldOfLevel(all);
}
