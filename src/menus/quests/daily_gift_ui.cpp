// A gift on each of the first seven days on which one plays; the last is a tank. After them it shows the gifts of the month.
#include "data/data_manager.h"
#include "data/name_ctrl.h"
#include "data/server_clock.h"
#include "engine/core/json.h"
#include "engine/core/time.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/rect.h"
#include "home/new_day.h"
#include "menus/offers/gift_month.h"
#include "sound/audio_manager.h"
#include "ui/badges.h"
#include "ui/main_button.h"
#include "ui/text_mutil.h"
#include "ui/ui_manager.h"

static Gifts giftData() {
  static const std::string file = "Tables/daily-gifts";
  static const auto all = readTable<GivenGifts>(file);
  return all;
}
static int today() { return DataManager::totalDayLogin; }
static bool waits() { return today() >= 1 && today() <= int(giftData().size()) && !DataManager::isDailyGiftClaim; }
static bool isOver() { return today() > int(giftData().size()) || (today() == int(giftData().size()) && !waits()); }
static const Saved<int> missed{"daily_gifts_missed", 0, travels};  // a bit for each day on which none was taken
static int bitOf(int day) { return 1 << std::clamp(day, 0, 30); }
static const EnterBadge dailyGiftBadge(UIName::DAILY_GIFT, [] { return waits() || (isOver() && UIGiftMonth::waits()); });

class UIDailyGift : public UIBase {
 public:
  std::vector<Ref<Button>> claimButton;  // a day each
  Ref<Label> about, title;
  Ref<Rect> frame;
  Ref<Object> week;
  Ref<UIGiftMonth> month;

  void SetUp() override {
    UIBase::SetUp();
    for (size_t i = 0; i < claimButton.size(); ++i) claimButton[i]->click.listen(*this, [this, i] { ClaimGift(int(i) + 1); });
  }
  void Show() override {
    UIBase::Show();
    choose(isOver());
    RefreshUI();
  }
  void onFrame(float) override {
    if (waits()) return UIExtention::SetText(about.get(), "daily_gift_about");
    UIExtention::SetText(about.get(), "daily_gift_next_x", {serverClock::leftToday()});
  }
  void RefreshUI() override {
    if (today() > int(giftData().size())) choose(true);  // the week may end while it is open
    if (month->object->active()) return month->setupUI();
    for (size_t i = 0; i < claimButton.size() && i < giftData().size(); ++i) {
      int day = int(i) + 1;
      Object& cell = *claimButton[i]->object;
      UIExtention::SetText(cell.child("Day")->get<Label>(), "Day_x", {std::to_string(day)});
      cell.child("Icon")->get<Image>()->picture = giftData()[i].Icon();
      bool isToday = day == today() && waits(), taken = day <= today() && !isToday && !(missed & bitOf(day));
      const GiftData gift = giftData()[i];
      std::string sum = taken ? "" : std::to_string(gift.amount);  // given gold has grown since
      cell.child("Amount")->get<Label>()->text = gift.amount > 1 ? sum : gift.Name();
      cell.get<MainButton>()->setEnabled(isToday);
      cell.child("Today")->setActive(isToday);
      cell.child("Done")->setActive(taken);
    }
  }

 private:
  void choose(bool over) {
    week->setActive(!over);
    month->object->setActive(over);
    frame->size = over ? vec2(1460, 956) : vec2(1320, 800);
    UIExtention::SetText(title.get(), over ? "Daily_sign" : "daily_gift");
  }
  void ClaimGift(int day) {
    if (day != today() || !waits()) return;
    DataManager::isDailyGiftClaim = true;
    missed = missed & ~bitOf(day);
    DataManager::ReceiveGift(true, true, NameCtrl::DailyGift,
                             [self = Ref<UIDailyGift>(this)] {
                               if (self) self->Hide();
                             },
                             {giftData().at(size_t(day) - 1)});
    audio().PlayReceiveRewardFx();
  }
};
COMPONENT(UIDailyGift, UIBase, claimButton, about, title, frame, week, month)

// It opens by itself on a new day, once the home screen is free; but not when the game is new: then the first battle comes first.
static void openWhenFree() {
  constexpr double kLook = 0.6;
  UIManager* screens = UIManager::IfExists();
  newDay::giftOpens = screens && waits();
  if (!newDay::giftOpens) return;
  if (!screens->InFront(UIName::MAIN)) return runOnMain(openWhenFree, kLook);
  newDay::giftOpens = false;
  screens->ShowUI(UIName::DAILY_GIFT, kKeepTopBar, 2);
}
[[maybe_unused]] static const bool opens = (newDay::onFirstLoginInDay.listenForever([] {
  constexpr double kHomeStands = 0.6;
  missed = missed | bitOf(today());  // until it is taken
  newDay::giftOpens = !DataManager::firstLogin;
  if (newDay::giftOpens) runOnMain(openWhenFree, kHomeStands);
}),
                                            true);
