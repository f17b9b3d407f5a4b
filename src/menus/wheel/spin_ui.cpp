/*
 * Lets the player turn a prize wheel, takes the payment for the turn and hands over the prize.
 * Each way to pay settles its cost first and then starts the wheel, which answers with two events:
 * at the start the landing piece is saved in `owed`, at the end that piece's prize is given and
 * `owed` goes back to -1. A turn that the game didn't live to see end is thus paid out in the next
 * SetUp. ChangeState fits the buttons, counts and first piece to the player's data, and onFrame
 * calls it again when these have moved on.
 */
#include "menus/wheel/spin_ui.h"

#include "base/numbers.h"
#include "battle/run/game_manager.h"
#include "data/data_manager.h"
#include "data/event_tasks.h"
#include "data/name_ctrl.h"
#include "data/quests.h"
#include "data/server_clock.h"
#include "data/tanks.h"
#include "engine/ui/button.h"
#include "engine/ui/kit.h"
#include "engine/ui/label.h"
#include "menus/wheel/picker_wheel.h"
#include "sdk/fir_helper.h"
#include "sdk/game_res.h"
#include "sdk/languages.h"
#include "ui/text_mutil.h"
#include "ui/ui_manager.h"
#include "ui/watch_film.h"

COMPONENT(UISpin, UIBase, priceSpin, wheel, gems, ticketTxt, priceTxt, timeFree, adsSpinFree, freeSpinButton, ticketSpinButton,
          goldSpinButton, adsSpinButton, faster)

static constexpr int kLessonTapped = 2, kLessonOver = 3;
// A prize that the player hasn't got yet: the game may end while the wheel turns.
static const Saved<int> owed{"spin_landing", -1, travels};
// Tanks are found by their place in PlayerTank::all(), so a new order there would change the
// lesson and the first piece.
static bool secondTankOwned() { return PlayerTank::all()[1].isUnlock(); }
static int tickets() { return GameRes::getRes(RES_type::SPINTICKET); }
static std::string ticketsHeld() {  // a bare number would be the price, and "x10" spends ten at the slots
  return MutilLanguage::getStringWithKey("Inventory_x", StateCapText::None, FormatText::F_String, {std::to_string(tickets())});
}

void UISpin::SetUp() {
  UIBase::SetUp();
  freeSpinButton->click.listen(*this, [this] { SpinFree(); });
  ticketSpinButton->click.listen(*this, [this] { SpinTicket(); });
  goldSpinButton->click.listen(*this, [this] { SpinGem(); });
  adsSpinButton->click.listen(*this, [this] { SpinAds(); });
  faster->click.listen(*this, [this] { wheel->hurry(); });
  wheel->OnSpinStart.listen(*this, [this] {
    // The wheel must have chosen its piece before it sends this event, as the saved number is what
    // gets paid.
    owed = wheel->landingPiece();
    QuestManager::AddWeeklyQuestProgress(WeeklyQuestType::SPIN);
    QuestManager::AddAchievementProgress(AchievementType::SPIN);
    ChangeState();
  });
  wheel->OnSpinEnd.listen(*this, [this](int) { OnSpinEnd(); });
  priceTxt->text = std::to_string(priceSpin);
  // 0 or more means that a turn was begun and its prize not given. The wheel needs its pieces by
  // now, as OnSpinEnd reads them.
  if (owed >= 0) OnSpinEnd();
}
void UISpin::Show() {
  UIBase::Show();
  ChangeState();
  GameManager::CheckTimeSync();
}
void UISpin::Hide(bool hasShowOutAnim) {
  if (!wheel->isSpinning()) UIBase::Hide(hasShowOutAnim);
}
// The first Back during a turn speeds the wheel up instead of leaving, since Hide does nothing
// until it stops.
void UISpin::Back() { wheel->isSpinning() ? wheel->hurry() : UIBase::Back(); }

// --- what can be done now ----------------------------------------------------------------------------------------------------------------
void UISpin::ChangeState() {
  // The cheapest way wins: with a free spin and three tickets just the free button shows, then the
  // ticket button, and gems and films come when both have run out.
  bool free = DataManager::TutorialSpin == kLessonTapped || DataManager::IsFreeSpin(), ticket = !free && tickets() > 0;
  freeSpinButton->object->setActive(free);
  ticketSpinButton->object->setActive(ticket);
  for (Ref<Button> paid : {goldSpinButton, adsSpinButton}) paid->object->setActive(!free && !ticket);
  timeFree->object->setActive(!free);
  int films = DataManager::CountAdsSpinInDay;
  for (Ref<Button> button : {freeSpinButton, ticketSpinButton, goldSpinButton}) button->interactable = !wheel->isSpinning();
  adsSpinButton->interactable = !wheel->isSpinning() && films > 0;
  gems->set(DataManager::GetGem(), false);
  ticketTxt->text = ticketsHeld();
  UIExtention::SetText(adsSpinFree.get(), "Free_x", {std::to_string(films) + "/5"});
  showCountdown();

  // The first piece is a tank that the player still lacks.
  if (wheel->isSpinning()) return;
  // Reached with the wheel at rest, so the prize can't change while the wheel turns towards it.
  WheelPiece& first = wheel->pieces.at(0);
  bool second = secondTankOwned(), third = PlayerTank::all()[2].isUnlock();
  // With index 0 and the second tank missing, neither case holds and the piece stays as it was set
  // up. Index 1 brings the third tank even before the second is owned.
  if ((DataManager::spinSpecialGiftIndex == 1 || second) && !third)
    first.rewardType = RewardType::TANK_3;
  else if (DataManager::spinSpecialGiftIndex != 0 || (second && third))
    first.rewardType = RewardType::GEM, first.amount = 200;
  for (int i = 0; i < int(wheel->pieces.size()); ++i) wheel->Redraw(i);  // gold is worth more by now
}
void UISpin::showCountdown() {
  if (!serverClock::online()) return UIExtention::SetValue(timeFree.get(), "----");
  UIExtention::SetText(timeFree.get(), "Free_in_x", {clockText(DataManager::GetWaitTimeSpin())});
}
void UISpin::onFrame(float) {
  bool news = ticketTxt->text != ticketsHeld() || gems->amount != DataManager::GetGem();  // doubled prizes
  // The test of the button keeps ChangeState from running in each frame once the free spin is on
  // show.
  if (news || (DataManager::IsFreeSpin() && !freeSpinButton->object->active() && !wheel->isSpinning()))
    ChangeState();
  else
    showCountdown();
}

// --- the wheel turns ---------------------------------------------------------------------------------------------------------------------
void UISpin::spin(const char* event, int piece) {
  onEventTask(ETaskName::SPIN, 1);
  FIRhelper::logEvent(event);
  wheel->Spin(piece);
}
void UISpin::SpinFree() {
  bool lesson = DataManager::TutorialSpin <= kLessonTapped;
  // Moved on before the wheel starts, because ChangeState runs from OnSpinStart and would take the
  // lesson for another free spin.
  if (lesson) DataManager::TutorialSpin = kLessonOver;
  DataManager::SetLastSpin();
  // The lesson lands on piece 0 for a player without the second tank; otherwise -1 leaves it to
  // chance.
  spin("spin_free_click", lesson && !secondTankOwned() ? 0 : -1);
}
void UISpin::SpinTicket() {
  if (tickets() < 1) return;
  DataManager::AddTicket(-1, NameCtrl::Spin);
  spin("spin_ticket_click");
}
void UISpin::SpinGem() {
  if (DataManager::GetGem() < priceSpin) return UIManager::Instance()->ShowToast("not_enough_gems");
  DataManager::AddGem(-priceSpin, 0, NameCtrl::Spin, true);
  spin("spin_gold_click");
}
void UISpin::SpinAds() {
  if (DataManager::CountAdsSpinInDay < 1) return;
  FIRhelper::logEvent("spin_ads_click");
  // The film may outlast this screen, so the callback holds a Ref and tests it before use.
  watchFilm("spin", [self = Ref<UISpin>(this)] {
    DataManager::CountAdsSpinInDay -= 1;
    // The film is used up either way. If the wheel can't turn now, a ticket takes the place of the
    // spin, and the task is counted when that ticket is spent.
    if (!self || !self->wheel->running() || self->wheel->isSpinning()) return DataManager::AddTicket(1, NameCtrl::Spin);  // for later
    onEventTask(ETaskName::SPIN, 1);
    self->wheel->Spin();
  });
}
void UISpin::OnSpinEnd() {
  // The clamp keeps a number saved with a longer list inside this one: 9 becomes 7 when there are
  // eight pieces.
  const GiftData prize = wheel->pieces.at(std::clamp(int(owed), 0, int(wheel->pieces.size()) - 1)).prize();
  // Cleared before the gift is given, so that nothing set off by the gift can pay the same turn
  // twice.
  owed = -1;
  DataManager::ReceiveGift(true, true, NameCtrl::Spin, {}, {prize});
  ChangeState();
}
