// A ladder of rewards that is bought once. Each island that the player finishes brings him one step up.
#include "base/cloud_save.h"
#include "data/data_manager.h"
#include "data/name_ctrl.h"
#include "data/records.h"
#include "engine/core/json.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "engine/ui/lists.h"
#include "island/mg_pvp.h"
#include "ui/badges.h"
#include "ui/reward_list.h"
#include "ui/store.h"
#include "ui/text_mutil.h"
#include "ui/ui_base.h"

namespace {
struct GrowthData {
  int require = 0;  // the island that must be finished
  GivenGifts reward;
};
const Saved<bool> isActiveGrowthPack{"is_active_growth_pack", false};
}  // namespace
RECORD(GrowthData, require, reward)
static const std::vector<GrowthData>& steps() {
  static const std::string file = "Tables/growth";
  static const auto all = readTable<std::vector<GrowthData>>(file);
  return all;
}
// Keys count from 1, so step 0 is growth_data_claim1.
static Saved<int> open(size_t step) { return {"growth_data_claim" + std::to_string(step + 1), 1}; }  // 0 once it was claimed
// Without the key in the record, the present value is the fallback and stays.
static const CloudValue active{
    "isActiveGrowthPack", 18, [] { return Json(int(isActiveGrowthPack)); },
    [](const Json& all) { isActiveGrowthPack = cloudSave::number(all, "isActiveGrowthPack", int(isActiveGrowthPack)) == 1; }};
static const CloudList states{"listStateGrowthPack", 18, [] { return steps().size(); }, open};
// Strictly below: a step that requires 3 waits once IslandId is 4. The pack must also be bought
// and the step unclaimed.
static bool stepWaits(size_t step) { return isActiveGrowthPack && steps().at(step).require < MGPvP::IslandId && open(step) != 0; }
static const EnterBadge growthPackBadge(UIName::GROWTH_PACK, [] {
  for (size_t i = 0; i < steps().size(); ++i)
    if (stepWaits(i)) return true;
  return false;
});

// Lists the steps and sells access to their claims. The saved flags hold the state; rows are
// redrawn from them, and a claim is checked again by stepWaits.
class GrowthPack : public UIBase {
 public:
  Ref<RecycleList> scrollRect;
  Ref<Button> btnBuy;
  Ref<Label> txtTotalGem, txtTotalVip;
  float price = 9.99f;

  void SetUp() override {
    UIBase::SetUp();
    btnBuy->click.listen(*this, [this] {
      // The callback holds the price and not the screen, which may be gone when the purchase ends.
      Store::buy("growth_pack", [price = price] {
        isActiveGrowthPack = true;
        DataManager::AddPointVip(price);
      });
    });
  }
  void Show() override {
    UIBase::Show();
    scrollRect->fill = [this](Object& row, int i) { show(row, size_t(i)); };
    scrollRect->show(int(steps().size()));
    RefreshUI();
    // Finds the first unclaimed step, or the last one if none is left. Testing next + 1 first also
    // keeps an empty table from being read.
    size_t next = 0;
    while (next + 1 < steps().size() && open(next) == 0) ++next;
    scrollRect->jumpTo(int(next));
  }
  void RefreshUI() override {
    if (!object->activeInTree()) return;
    int gems = 0;
    // Gems of the whole ladder are summed, claimed steps included.
    for (const GrowthData& step : steps())
      for (const GiftData& gift : Gifts(step.reward)) gems += gift.rewardType == RewardType::GEM ? gift.amount : 0;
    UIExtention::SetText(txtTotalGem.get(), "total_gem_grow_pack", {std::to_string(gems)});
    UIExtention::SetText(txtTotalVip.get(), "total_vip_grow_pack", {std::to_string(DataManager::GetPointVipFromPrice(price))});
    btnBuy->object->setActive(!isActiveGrowthPack);
    constexpr float kEdge = 44, kButton = 142;
    // Leaves room for the buy button: 186 while unbought, 44 afterwards.
    scrollRect->get<Rect>()->margin.y = kEdge + (isActiveGrowthPack ? 0 : kButton);
    scrollRect->refill();
  }

 private:
  void show(Object& row, size_t index) {
    const GrowthData& step = steps().at(index);
    bool done = step.require < MGPvP::IslandId, claimed = open(index) == 0;
    // require counts from 0, the text from 1.
    UIExtention::SetText(row.child("Island")->get<Label>(), "island_x", {std::to_string(step.require + 1)});
    row.child("Name")->get<Label>()->text = Chapter::GetNameChapter(step.require);
    row.child("Gifts")->get<RewardListUI>()->Initialized(step.reward, false, claimed);
    row.child("Ready")->setActive(stepWaits(index));
    row.child("Lock")->setActive(!claimed && !isActiveGrowthPack);
    row.child("Done")->setActive(claimed);
    Button& claim = *row.child("Claim")->get<Button>();
    // Hidden until the pack is bought; afterwards visible but dead until the island is finished.
    claim.object->setActive(!claimed && isActiveGrowthPack);
    claim.interactable = done;
    // Rows are reused, so the listener of an earlier step is removed first.
    claim.click.clear();
    // Takes the index and not the row, since a recycled row may show another step by then.
    claim.click.listen(*this, [index] {
      if (!stepWaits(index)) return;
      // Closed before the gift is given, so a second click finds nothing waiting.
      open(index) = 0;
      DataManager::ReceiveGift(true, false, NameCtrl::GrowthPack, {}, steps().at(index).reward);
    });
  }
};
COMPONENT(GrowthPack, UIBase, scrollRect, btnBuy, txtTotalGem, txtTotalVip, price)
