/*
 * Shows a month's gifts by day and hands out those whose day has come and that were not claimed
 * yet. canClaim decides this for the list, the buttons and waits, and ClaimGift asks it again
 * before giving. setupUI redraws from giftId, the chosen day, and may move it to another day that
 * is still open.
 */
#include "menus/offers/gift_month.h"

#include "data/data_manager.h"
#include "data/name_ctrl.h"
#include "data/quests.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/lists.h"
#include "sdk/fir_helper.h"
#include "sound/audio_manager.h"
#include "ui/text_mutil.h"
#include "ui/watch_film.h"

COMPONENT(UIGiftMonth, Component, holdGift, btnClaimGift, btnClaimGiftByAds, timeTxt)

static const std::vector<MilestoneGift>& monthGifts() { return QuestManager::tables().monthlyMilestoneGift; }
// Days beyond the table fall on its last gift: index 30 with 28 gifts becomes 27. The table must
// not be empty, as clamp needs its upper bound at 0 or more.
static int dayOfMonth() { return std::clamp(DataManager::GetIndexDayInMonth(), 0, int(monthGifts().size()) - 1); }
static bool canClaim(int day) { return day <= dayOfMonth() && QuestManager::monthlyClaim(day) == 0; }
static Gifts giftsOf(int day) { return DataManager::GetBonusMonthlyGift(monthGifts()[size_t(day)].rewards); }
bool UIGiftMonth::waits() {
  for (int day = 0; day <= dayOfMonth(); ++day)
    if (canClaim(day)) return true;
  return false;
}

void UIGiftMonth::onStart() {
  btnClaimGift->click.listen(*this, [this] { ClaimGift(giftId, false); });
  btnClaimGiftByAds->click.listen(*this, [this] {
    if (!canClaim(giftId)) return;
    // Day and gifts are copied before the film, because giftId and the claims can change while it
    // runs.
    watchFilm("monthly_gift", [day = giftId, gifts = giftsOf(giftId)] {
      if (canClaim(day)) return ClaimGift(day, true);
      DataManager::ReceiveGift(true, false, NameCtrl::MonthlyGift, {}, gifts);  // he took the first half meanwhile, or the month ended
    });
    FIRhelper::logEvent("get_gift_month_by_ads");
  });
}
void UIGiftMonth::setupUI() {
  if (!canClaim(giftId)) giftId = dayOfMonth();
  // Walks back from today to the latest open day. With 5 and 4 claimed and 3 open, giftId goes 5,
  // 4, 3 and stops.
  for (int day = dayOfMonth(); day >= 0 && !canClaim(giftId); --day) giftId = day;
  holdGift->show(int(monthGifts().size()), [this](Object& cell, int day) {
    const GiftData gift = Gifts(monthGifts()[size_t(day)].rewards).at(0);
    UIExtention::SetText(cell.child("Day")->get<Label>(), "Day_x", {std::to_string(day + 1)});
    cell.child("Icon")->get<Image>()->picture = gift.Icon();
    bool taken = QuestManager::monthlyClaim(day) != 0;
    cell.child("Amount")->get<Label>()->text = taken ? "" : "x" + std::to_string(gift.amount);  // given gold has grown since
    bool open = canClaim(day);
    cell.child("Today")->setActive(open);
    cell.child("Chosen")->setActive(open && day == giftId);
    cell.child("Done")->setActive(taken);
    cell.child("Vip")->setActive(open && DataManager::HasVipBonusMonthlyGift());
    Button& button = *cell.get<Button>();
    // Cells are filled again by setupUI, so old listeners must go or they would add up.
    button.click.clear();
    button.click.listen(*this, [this, day] {
      if (!canClaim(day)) return;
      giftId = day;
      setupUI();
    });
  });
  for (Ref<Button> button : {btnClaimGift, btnClaimGiftByAds}) button->object->setActive(canClaim(giftId));
  timeTxt->object->setActive(!canClaim(giftId));
}
void UIGiftMonth::ClaimGift(int day, bool doubled) {
  if (!canClaim(day)) return;
  QuestManager::monthlyClaim(day) = 1;
  Gifts gifts = giftsOf(day);
  // Doubles what giftsOf returned, bonus included.
  if (doubled)
    for (GiftData& gift : gifts) gift.amount *= 2;
  DataManager::ReceiveGift(true, false, NameCtrl::MonthlyGift, {}, gifts);
  audio().PlayReceiveRewardFx();
  FIRhelper::logEvent("get_gift_month");
}
