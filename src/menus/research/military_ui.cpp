// The military ranks, by the stars of the player's islands. The rank that he holds pays him once a day.
#include "data/data_manager.h"
#include "data/name_ctrl.h"
#include "data/records.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/lists.h"
#include "island/mg_pvp.h"
#include "sdk/fir_helper.h"
#include "sound/audio_manager.h"
#include "ui/text_mutil.h"
#include "ui/ui_base.h"

// Lists the military ranks, one row each, and pays the daily reward of the current one. The list
// calls row() through its fill callback, both on showing and on refilling, so a row takes its
// whole look from the rank's index and the saved claim flag. Rows up to the current rank are in
// full colour, later ones are dimmed and show the stars that they need. Only the current row
// offers the claim.
class MilitaryRow : public Component {
 public:
  Part<Image> icon;
  Part<Label> name, power, gold, gems, needs;
  Part<Object> current, stars, done;
  Part<Button> claim;
};
COMPONENT(MilitaryRow, Component, icon, name, power, gold, gems, needs, current, stars, done, claim)

class MilitaryRankInfo : public UIBase {
 public:
  Ref<RecycleList> allItems;

  void Show() override;
  void RefreshUI() override;

 private:
  void row(MilitaryRow& cell, int index);
  void OnClickClaim();
};

COMPONENT(MilitaryRankInfo, UIBase, allItems)

static const std::vector<MilitaryRank>& ranks() { return MilitaryRankSO::militaryRank(); }
static int currentRank() { return MilitaryRankSO::CurrentMilitaryRankLevel(); }
static std::string amountOf(const MilitaryRank& rank, RewardType type) {
  // Takes the first gift of the type; a rank without one shows 0.
  for (const GiftData& gift : Gifts(rank.rewardDailys))
    if (gift.rewardType == type) return std::to_string(gift.amount);
  return "0";
}

void MilitaryRankInfo::Show() {
  UIBase::Show();
  allItems->fill = [this](Object& cell, int index) { row(*cell.get<MilitaryRow>(), index); };
  allItems->show(int(ranks().size()));
  // Leaves the rank before the current one in view as well; at rank 0 the list starts at its top.
  allItems->jumpTo(std::max(0, currentRank() - 1));
}
void MilitaryRankInfo::RefreshUI() { allItems->refill(); }

void MilitaryRankInfo::row(MilitaryRow& cell, int index) {
  const MilitaryRank& rank = ranks()[index];
  // The claim flag belongs to the day and not to a rank, so it counts for the current row alone.
  bool reached = index <= currentRank(), current = index == currentRank(), taken = current && DataManager::isClaimMilitaryInDay;
  cell.current->setActive(current);
  cell.icon->picture = rank.militaryIcon;
  cell.icon->color = reached ? Color() : Color(0.45f, 0.5f, 0.6f, 0.9f);
  cell.name->text = rank.getMilitaryName();
  UIExtention::SetText(cell.power.get(), "rank_power_x", {std::to_string(rank.buffDame)});
  for (auto [amount, type] : {std::pair{&cell.gold, RewardType::GOLD}, {&cell.gems, RewardType::GEM}}) {
    // What can be taken now is a plain amount; other rows say that it comes per day.
    if (current && !taken)
      (*amount)->text = amountOf(rank, type);
    else
      UIExtention::SetText(amount->get(), "freq_day", {amountOf(rank, type)});
  }
  cell.stars->setActive(!reached);
  // requireStar is the last count that isn't enough: 30 shows 31.
  cell.needs->text = std::to_string(rank.requireStar + 1);
  cell.claim->object->setActive(current && !taken);
  cell.done->setActive(taken);
  cell.claim->click.clear();
  cell.claim->click.listen(*this, [this] { OnClickClaim(); });
}
void MilitaryRankInfo::OnClickClaim() {
  if (DataManager::isClaimMilitaryInDay) return;
  // Set before the gift is granted, so another tap is turned away by the check above.
  DataManager::isClaimMilitaryInDay = true;
  DataManager::ReceiveGift(true, false, NameCtrl::Military, {}, ranks()[currentRank()].rewardDailys);
  audio().PlaySFX(audio().upgradeTank);
  FIRhelper::logEvent("get_gift_military");
}
