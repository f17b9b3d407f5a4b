/*
 * Fills a row of cells from a list of gifts, with an icon, an amount and a rank by reward type,
 * and can let them pop in one by one.
 */
#include "ui/reward_list.h"

#include "engine/core/tween.h"
#include "engine/ui/kit.h"
#include "engine/ui/label.h"
#include "engine/ui/lists.h"

COMPONENT(RewardListUI, Component, cells)

static Rank rankOf(RewardType type) {
  switch (type) {
    case RewardType::GOLD:
      return Rank::orange;
    case RewardType::GEM:
      return Rank::blue;
    case RewardType::SpinTicket:
      return Rank::green;
    default:
      return Rank::violet;
  }
}

void RewardListUI::onCreate() {
  if (!cells) cells = get<CopyList>();
}
void RewardListUI::Initialized(const Gifts& gifts, bool isTween, bool isTaken) {
  cells->show(int(gifts.size()), [&](Object& cell, int i) {
    const GiftData& gift = gifts[i];
    cell.getInChildren<RewardCell>()->set(gift.Icon(), isTaken ? "" : std::to_string(gift.amount), rankOf(gift.rewardType));
    if (Object* name = cell.findChild("Name")) name->get<Label>()->text = gift.Name();
    // A tween left from an earlier showing would go on changing the scale set next.
    stopTweens(cell);
    cell.setScale(isTween ? 0 : 1);
    // Each starts 0.2 seconds after the one before: the third, i = 2, at 0.4.
    if (isTween) scaleTo(cell, 1, 0.25f).ease(Ease::OutBack).delay(0.2f * float(i)).realTime();
  });
}
