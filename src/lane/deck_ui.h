// Which tanks go into the lane battle: the chosen ones above, all others below. A tap moves a card, and the deck is saved at once.
#pragma once
#include "engine/core/event.h"
#include "ui/ui_base.h"

class CopyList;
class Label;
struct DataTankInfor;

void showCard(Object& card, const DataTankInfor& tank, bool isUnlock = true);
std::vector<DataTankInfor> deckOf(const std::optional<std::vector<DataTankInfor>>& tanks);  // those that fight

class UIChooseTank : public UIBase {
 public:
  Ref<CopyList> slotChooses, slotNotChooses, cards;
  Ref<Label> mana, damage, health;  // of the whole deck

  void SetUp() override { UIBase::SetUp(); }
  void Show() override;
  void Hide(bool hasShowOutAnim = false) override;

  Event<> onChanged;

 private:
  void Init();
  void onClickCardTank(int tank);
  void arrange(bool animated);
  void put(int tank, Object& slot, bool animated);
  void showStrength();
  int chosenCount() const;

  std::vector<int> chosen, others;  // tanks by their place in the garage. Chosen: an empty slot is kNone
};
