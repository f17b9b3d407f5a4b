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
#include "ui/ui_manager.h"

class MilitaryRankInfo : public UIBase {
 public:
  Ref<RecycleList> allItems;

  void Show() override;
  void RefreshUI() override;

 private:
  void row(Object& cell, int index);
  void OnClickClaim();
};

COMPONENT(MilitaryRankInfo, UIBase, allItems)

static const std::vector<MilitaryRank>& ranks() { return MilitaryRankSO::militaryRank(); }
static int currentRank() { return MilitaryRankSO::CurrentMilitaryRankLevel(); }
static std::string amountOf(const MilitaryRank& rank, RewardType type) {
  for (const GiftData& gift : rank.rewardDailys)
    if (gift.rewardType == type) return std::to_string(gift.amount);
  return "0";
}

void MilitaryRankInfo::Show() {
  UIBase::Show();
  allItems->fill = [this](Object& cell, int index) { row(cell, index); };
  allItems->show(int(ranks().size()));
  allItems->jumpTo(std::max(0, currentRank() - 1));
}
void MilitaryRankInfo::RefreshUI() { allItems->refill(); }

void MilitaryRankInfo::row(Object& cell, int index) {
  const MilitaryRank& rank = ranks()[index];
  bool reached = index <= currentRank(), current = index == currentRank();
  cell.child("Current")->setActive(current);
  Image& icon = *cell.child("Icon")->get<Image>();
  icon.picture = rank.militaryIcon;
  icon.color = reached ? Color() : Color(0.45f, 0.5f, 0.6f, 0.9f);
  cell.child("Name")->get<Label>()->text = rank.getMilitaryName();
  UIExtention::SetText(cell.child("Power")->get<Label>(), "rank_power_x", {std::to_string(rank.buffDame)});
  for (auto [place, type] : {std::pair{"Gold", RewardType::GOLD}, {"Gems", RewardType::GEM}}) {
    Label* amount = cell.child(place)->child("Amount")->get<Label>();
    if (current)
      amount->text = amountOf(rank, type);
    else
      UIExtention::SetText(amount, "freq_day", {amountOf(rank, type)});
  }
  Object& stars = *cell.child("Stars");
  stars.setActive(!reached);
  stars.child("Amount")->get<Label>()->text = std::to_string(rank.requireStar + 1);
  Button& claim = *cell.child("Claim")->get<Button>();
  claim.object->setActive(current && !DataManager::isClaimMilitaryInDay);
  cell.child("Done")->setActive(current && DataManager::isClaimMilitaryInDay);
  claim.click.clear();
  claim.click.listen(*this, [this] { OnClickClaim(); });
}
void MilitaryRankInfo::OnClickClaim() {
  if (DataManager::isClaimMilitaryInDay) return;
  DataManager::isClaimMilitaryInDay = true;
  DataManager::ReceiveGift(true, false, NameCtrl::Military, {}, ranks()[currentRank()].rewardDailys);
  if (AudioManager* audio = AudioManager::IfExists()) audio->PlaySFX(audio->upgradeTank);
  FIRhelper::logEvent("get_gift_military");
  UIManager::Instance()->RefreshUI();
}
