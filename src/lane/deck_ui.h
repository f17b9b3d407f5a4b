// Which tanks go into the lane battle: the chosen ones above, all others below. A tap moves a card, and the deck is saved at once.
#pragma once
#include "base/reward_type.h"
#include "engine/core/event.h"
#include "ui/ui_base.h"

class Button;
class CopyList;
class Label;

class DeckStrength : public Component {  // what a deck costs on average, and does in all on the lane, where costs even tanks out
 public:
  Ref<Label> mana, damage, health;

  void show(const std::vector<RewardType>& deck);
};
class UIChooseTank : public UIBase {
 public:
  Ref<CopyList> slotChooses, slotNotChooses, cards;
  Ref<DeckStrength> strength;
  Ref<Label> about;
  Ref<Button> fillBtn;

  void SetUp() override;
  void Show() override;
  void Hide(bool hasShowOutAnim = false) override;

  Event<> onChanged;

 private:
  void Init();
  void sort();  // as the saved deck says
  void changed();
  void fill();
  void tell();
  void onClickCardTank(int tank);
  void arrange(bool animated);
  void put(int tank, Object& slot, bool animated);
  std::vector<RewardType> deck() const;

  bool isOther = false;             // than the server knows
  std::vector<int> chosen, others;  // tanks by their place in the garage. Chosen: an empty slot is kNone
};
