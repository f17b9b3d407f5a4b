/*
 * Keeps a bank of gems that grows with campaign wins while its event runs, and shows and sells it.
 * The saved amount and tier number are the lasting state, read through progress and tier, which
 * bring odd values into range. currentProgress is what the player last saw; the button counts up
 * from it, and both the button and the screen set it to the present amount. Emptying the bank, by
 * purchase or at the event's end, goes through empty, which tells the button through emptied.
 */
#include "menus/offers/piggy_bank.h"

#include "data/data_manager.h"
#include "data/name_ctrl.h"
#include "engine/core/json.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/motion.h"
#include "events/event_manager.h"
#include "sound/audio_manager.h"
#include "ui/celebration.h"
#include "ui/store.h"
#include "ui/text_mutil.h"
#include "ui/ui_manager.h"

using Tier = MGPiggyBank::Tier;
RECORD(Tier, minAmount, maxAmount, price)

// --- the rules ---------------------------------------------------------------------------------------------------------------------------
static const Saved<int> saving{"progress_piggybank", 0, travelsAs("ProgressPiggyBank")},
    current{"current_id_piggybank", 0, travelsAs("CurrentIdPiggyBank")};
static const std::vector<Tier>& tiers() {
  static const std::string file = "Tables/piggy-bank";
  static const auto all = readTable<std::vector<Tier>>(file);
  return all;
}
// The saved number may lie outside the table, so it is held within it; the table needs at least
// one tier.
const Tier& MGPiggyBank::tier() { return tiers().at(size_t(std::clamp(int(current), 0, int(tiers().size()) - 1))); }
int MGPiggyBank::progress() {
  constexpr int kHeldOnce = 4000;  // by the largest bank of earlier versions: what was saved there stays the player's
  return saving > kHeldOnce ? tier().maxAmount : std::max(0, int(saving));
}
bool MGPiggyBank::IsActivePiggyBank() {
  const EventData* event = EventManager::GetEventData(EEventName::EVENT_PIGGY_BANK);
  return event && event->isRunning();
}
void MGPiggyBank::AddProgress() {
  if (!IsActivePiggyBank()) return;
  // Notes the amount before adding if none was seen yet, so the button has a start to count from.
  if (currentProgress < 0) currentProgress = progress();
  // Adds up to the tier's limit and takes nothing away: with a maximum of 300, 299 becomes 300 and
  // 350 stays 350.
  saving = std::max(progress(), std::min(progress() + accumulatePerMatch, tier().maxAmount));
}
// Listeners read progress and tier at once, so both values are written before emptied fires.
static void empty(int next) {
  saving = 0;
  current = std::clamp(next, 0, int(tiers().size()) - 1);
  MGPiggyBank::emptied();
}
// Held in range before adding 1, then again in empty. With three tiers, 2 becomes 3 and then 2, so
// the last tier repeats.
void MGPiggyBank::ClaimPiggyBank() { empty(std::clamp(int(current), 0, int(tiers().size())) + 1); }
void MGPiggyBank::ResetPiggyBank() { empty(0); }

// Initialised for its side effect, which subscribes the bank to won levels and closed events at
// program start.
[[maybe_unused]] static const bool piggyBankHooks = [] {
  onEventTask.listenForever([](ETaskName task, int) {
    if (task == ETaskName::COMPLETE_ADVENTURE) MGPiggyBank::AddProgress();
  });
  EventManager::onClosed.listenForever([](const EventData& event) {
    if (event.eventName == EEventName::EVENT_PIGGY_BANK) MGPiggyBank::ResetPiggyBank();
  });
  return true;
}();

// --- on the result -----------------------------------------------------------------------------------------------------------------------
COMPONENT(Pig, Component, calm, full)
COMPONENT(BtnPiggyBank, Component, button, txtProgress, objLight, pig)

void Pig::show() {
  calm->setActive(!MGPiggyBank::CanBuy());
  full->setActive(MGPiggyBank::CanBuy());
}

static void write(Label& label, int gems) {
  label.text = std::to_string(gems);
  if (gems >= MGPiggyBank::tier().maxAmount) UIExtention::SetText(&label, "full");
}
void BtnPiggyBank::onStart() {
  button->click.listen(*this, [] { UIManager::Instance()->ShowUI(UIName::PiggyBank, kKeepTopBar, 2); });
  MGPiggyBank::emptied.listen(*this, [this] { Init(); });
}
void BtnPiggyBank::Init() {
  constexpr int kFrom = 6;  // the first victories have enough to show
  // Strictly above, so the button appears from level 7 on.
  button->object->setActive(MGPiggyBank::IsActivePiggyBank() && GameRes::GetLevel(Level_type::Normal) > kFrom);
  // The exchange marks the amount as seen, so enabling the button again does not repeat the count.
  int now = MGPiggyBank::progress(), before = std::exchange(MGPiggyBank::currentProgress, now);
  objLight->setActive(MGPiggyBank::CanBuy());
  pig->show();
  // Init can run again while effects are pending, so the earlier ones are stopped first.
  cancel("Gems");
  stopTweens(*txtProgress);
  // No count if nothing was seen yet, or if the bank did not grow, as after it was emptied.
  if (before < 0 || before >= now) return write(*txtProgress, now);
  write(*txtProgress, before);
  countTo(*txtProgress, before, now, 1).delay(1).onEnd([this, now] {
    write(*txtProgress, now);
    jump(*txtProgress->object);
  });
  later("Gems", 1, [this] { sparkle("Effects/gems", *pig->object, {0, 90}, 1.4f); });
}

// --- its screen --------------------------------------------------------------------------------------------------------------------------
class UIPiggyBank : public UIBase {
 public:
  Ref<Label> txtProgress, txtDes, txtTime, txtMinAmount, txtMaxAmount, txtReceiveVip;
  Ref<Image> imgFill;
  Ref<Button> btnBuy;
  Ref<Object> objLightBuy;
  Ref<Pig> pig;
  std::vector<Picture> spImgBuy;  // of the button: too early, and ready

  void SetUp() override {
    UIBase::SetUp();
    btnBuy->click.listen(*this, [this] { onBuyPiggyBank(); });
  }
  void Show() override {
    UIBase::Show();
    imgFill->amount = 0;
    RefreshUI();
  }
  void RefreshUI() override;
  void onFrame(float) override {
    const EventData* event = EventManager::GetEventData(EEventName::EVENT_PIGGY_BANK);
    event ? UIExtention::SetValue(txtTime.get(), event->timeText()) : Hide();
  }

 private:
  void onBuyPiggyBank();
};
COMPONENT(UIPiggyBank, UIBase, txtProgress, txtDes, txtTime, txtMinAmount, txtMaxAmount, txtReceiveVip, imgFill, btnBuy, objLightBuy, pig,
          spImgBuy)

void UIPiggyBank::RefreshUI() {
  if (!object->activeInTree()) return;
  const Tier& tier = MGPiggyBank::tier();
  int now = MGPiggyBank::currentProgress = MGPiggyBank::progress();
  write(*txtProgress, now);
  stopTweens(*imgFill);
  // A saved amount may exceed a smaller tier, hence the cap at 1.
  fillTo(*imgFill, std::min(1.0f, float(now) / float(tier.maxAmount)), 0.25f);
  objLightBuy->setActive(MGPiggyBank::CanBuy());
  pig->show();
  // CanBuy is the index: picture 0 is for too early, 1 for ready, so both must be set.
  btnBuy->get<Image>()->picture = spImgBuy.at(MGPiggyBank::CanBuy());
  UIExtention::SetText(txtDes.get(), "des_piggy_bank_x", {std::to_string(MGPiggyBank::accumulatePerMatch)});
  UIExtention::SetText(txtMinAmount.get(), "piggy_bank_from_x", {std::to_string(tier.minAmount)});
  txtMaxAmount->text = std::to_string(tier.maxAmount);
  UIExtention::SetText(txtReceiveVip.get(), "total_vip_grow_pack", {std::to_string(DataManager::GetPointVipFromPrice(tier.price))});
}
void UIPiggyBank::onBuyPiggyBank() {
  static constexpr const char* kPack = "piggy_bank";
  if (!MGPiggyBank::CanBuy()) return UIManager::Instance()->ShowToast("piggy_bank_not_full");
  Store::buy(kPack, [] {
    Store::firstBuy(kPack) = 1;  // again, as often as it was filled
    if (!MGPiggyBank::CanBuy()) return;
    // Price and gifts are taken before ClaimPiggyBank, which zeroes the amount and moves to the
    // next tier.
    float price = MGPiggyBank::tier().price;
    Gifts gifts{{RewardType::GEM, MGPiggyBank::progress()}, {RewardType::POINT_VIP, DataManager::GetPointVipFromPrice(price)}};
    MGPiggyBank::ClaimPiggyBank();
    DataManager::AddPointVip(price);
    DataManager::ReceiveGift(true, false, NameCtrl::PiggyBank, {}, gifts);
    audio().PlayReceiveRewardFx();
  });
}
