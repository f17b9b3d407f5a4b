/*
 * Runs a span of days with one gift a day, kept in three saved values: the number of days, the
 * moment it began and the moment of the last gift. Whether it runs, which day it is and when it
 * ends are worked out from these and the server clock on demand, so no step is needed to close it.
 * The popup picks a length from the table and begins it; after that, waits tells whether a gift is
 * due and giveToday hands it out. While a span runs, the popup shows its state and its button just
 * closes it.
 */
#include "menus/offers/subscription.h"

#include "account/save_marks.h"
#include "data/data_manager.h"
#include "data/name_ctrl.h"
#include "data/server_clock.h"
#include "engine/core/json.h"
#include "engine/outside/device.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "server/mg_time.h"
#include "sound/audio_manager.h"
#include "ui/reward_list.h"
#include "ui/reward_popups.h"
#include "ui/store.h"
#include "ui/text_mutil.h"
#include "ui/ui_manager.h"

using subscription::Length;
RECORD(Length, days, gift)

// --- the rules ---------------------------------------------------------------------------------------------------------------------------
static const Saved<int> length{"subscription_days", 0, travels};
static const Saved<int64_t> firstDay{"subscription_first_day", 0, travels}, lastGift{"subscription_last_gift", 0, travels};

// Read once and kept, so pointers to its entries stay valid. taken and the popup compare and
// subtract such pointers.
const std::vector<Length>& subscription::lengths() {
  static const std::string file = "Tables/subscriptions";
  static const auto all = readTable<std::vector<Length>>(file);
  return all;
}
// Matches by the number of days, so two entries with equal days could not be told apart. Null when
// nothing was begun or the table no longer has that length, and then runs is false as well.
static const Length* taken() {
  for (const Length& each : subscription::lengths())
    if (each.days == length) return &each;
  return nullptr;
}
// Both moments are cut to whole days before subtracting, so the day changes at midnight of the
// server clock and not 24 hours after the start. Begun late on day 100, it is already day 2 early
// on day 101.
static int64_t today() { return serverClock::now() / kDay - firstDay / kDay + 1; }  // 1 is the first
// The lower bound catches a clock that stands before the first day.
bool subscription::runs() { return taken() && today() >= 1 && today() <= length; }
// The first moment after the last day: 7 days begun on day 100 end as day 107 starts, when today
// would give 8.
int64_t subscription::end() { return runs() ? (firstDay / kDay + length) * kDay : 0; }

void subscription::begin(const Length& chosen) {
  if (runs()) return;
  length = chosen.days;
  firstDay = serverClock::now();
}
bool subscription::waits() { return runs() && MGTime::Instance() && MGTime::Instance()->IsNewDay(lastGift); }
void subscription::giveToday() {
  if (!waits()) return;
  // Marked before the gift is handed out, so a call that comes in meanwhile finds nothing waiting.
  lastGift = serverClock::now();
  saveMarks::withoutPlaying([] { DataManager::ReceiveGift(false, false, NameCtrl::Promo, {}, taken()->gift); });
  UIManager* screens = UIManager::IfExists();
  // The gift has been given by now; without screens just the popup is left out.
  if (!screens) return;
  auto& popup = *screens->ShowUI<UIGiftPopup>(UIName::GIFTSUBPOPUP);
  popup.ShowGift({}, true, taken()->gift);
  UIExtention::SetText(popup.dayText.get(), "offer_sub_day_x", {std::to_string(today()), std::to_string(length)});
}

// --- its popup ---------------------------------------------------------------------------------------------------------------------------
// Pages on the web, for whoever runs the game. Without an address there is no button.
static const Saved<std::string> terms{"terms_url", "", remote}, privacy{"privacy_url", "", remote};

class SubPack : public UIBase {
 public:
  std::vector<Ref<Button>> tabButton;  // one for each length
  std::vector<Picture> tabIc;          // selected, and not
  Ref<Object> tabs, crate;             // nobody has to choose among gifts
  Ref<Label> subText, note;
  Ref<RewardListUI> daily, total;
  Ref<Button> buyButton, termsButton, privacyButton;

  void SetUp() override {
    UIBase::SetUp();
    for (auto [button, page] : {std::pair(termsButton, &terms), {privacyButton, &privacy}}) {
      button->object->setActive(!page->get().empty());
      // The address is read again at the tap, while the button's visibility is settled once, in
      // SetUp.
      button->click.listen(*this, [page = page] { device::openAddress(*page); });
    }
    // The table needs at least as many lengths as there are tabs, or at() throws.
    for (size_t i = 0; i < tabButton.size(); ++i) {
      UIExtention::SetText(tabButton[i]->object->child("Text")->get<Label>(), "x_days",
                           {std::to_string(subscription::lengths().at(i).days)});
      // A tap on the tab that is already selected counts as a tap on the main button.
      tabButton[i]->click.listen(*this, [this, i] { i == currentTab ? OnClickBuy() : OnChangeTab(i); });
    }
    buyButton->click.listen(*this, [this] { OnClickBuy(); });
    tabs->setActive(Store::connected);
    crate->setActive(!Store::connected);
    // Opens at the running length, whose index is its distance from the table's start. Otherwise
    // it is the last tab with a store and the first without one, where the tabs are hidden.
    OnChangeTab(subscription::runs() ? size_t(taken() - subscription::lengths().data()) : Store::connected ? tabButton.size() - 1 : 0);
  }

 private:
  void OnChangeTab(size_t tab) {
    currentTab = tab;
    const Length& chosen = subscription::lengths().at(tab);
    std::string days = std::to_string(chosen.days);
    bool runs = subscription::runs();
    if (runs && taken() == &chosen)
      UIExtention::SetText(subText.get(), "offer_sub_day_x", {std::to_string(today()), days});
    else
      UIExtention::SetText(subText.get(), Store::connected ? "offer_sub_premium_x" : "offer_sub_gift_x", {days});
    UIExtention::SetText(note.get(), runs ? "offer_sub_runs" : "offer_free");
    // A copy, so that multiplying leaves the table alone: 50 a day for 7 days shows 350 in total.
    Gifts all = chosen.gift;
    for (GiftData& gift : all) gift.amount *= chosen.days;
    daily->Initialized(chosen.gift, false);
    total->Initialized(all, false);
    for (size_t i = 0; i < tabButton.size(); ++i) tabButton[i]->get<Image>()->picture = tabIc.at(i == tab ? 0 : 1);
    UIExtention::SetText(buyButton->object->child("Text")->get<Label>(), runs ? "ok" : "take");
  }
  void OnClickBuy() {
    // Asked before begin, after which runs would be true and the sound would be lost.
    if (!subscription::runs()) audio().PlaySFX(audio().upgradeTank);
    subscription::begin(subscription::lengths().at(currentTab));
    Hide();
  }
  size_t currentTab = 0;
};
COMPONENT(SubPack, UIBase, tabButton, tabIc, tabs, crate, subText, note, daily, total, buyButton, termsButton, privacyButton)
