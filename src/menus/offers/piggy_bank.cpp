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
#include "ui/store.h"
#include "ui/text_mutil.h"
#include "ui/ui_manager.h"

using Tier = MGPiggyBank::Tier;
RECORD(Tier, minAmount, maxAmount, price)

// --- the rules ---------------------------------------------------------------------------------------------------------------------------
static const Saved<int> saving{"progress_piggybank", 0}, current{"current_id_piggybank", 0};
static const std::vector<Tier>& tiers() {
  static const std::string file = "Tables/piggy-bank";
  static const auto all = readTable<std::vector<Tier>>(file);
  return all;
}
static int last() { return int(tiers().size()) - 1; }
static int size() { return std::clamp(int(current), 0, last()); }
const Tier& MGPiggyBank::tier() { return tiers().at(size_t(size())); }
int MGPiggyBank::progress() { return std::clamp(int(saving), 0, tier().maxAmount); }
bool MGPiggyBank::IsActivePiggyBank() {
  const EventData* event = EventManager::GetEventData(EEventName::EVENT_PIGGY_BANK);
  return event && event->isRunning();
}
void MGPiggyBank::AddProgress() {
  if (IsActivePiggyBank()) saving = std::min(progress() + accumulatePerMatch, tier().maxAmount);
}
void MGPiggyBank::ClaimPiggyBank() {
  saving = 0;
  current = std::min(size() + 1, last());
}
void MGPiggyBank::ResetPiggyBank() { saving = 0, current = 0; }

[[maybe_unused]] static const bool hung = [] {
  onEventTask.listenForever([](ETaskName task, int) {
    if (task == ETaskName::COMPLETE_ADVENTURE) MGPiggyBank::AddProgress();
  });
  EventManager::onClosed.listenForever([](EEventName kind) {
    if (kind == EEventName::EVENT_PIGGY_BANK) MGPiggyBank::ResetPiggyBank();
  });
  return true;
}();

// --- on the result -----------------------------------------------------------------------------------------------------------------------
COMPONENT(BtnPiggyBank, Component, txtProgress, objLight)

void BtnPiggyBank::onStart() {
  get<Button>()->click.listen(*this, [] { UIManager::Instance()->ShowUI(UIName::PiggyBank, kKeepTopBar, 2); });
}
void BtnPiggyBank::onEnable() {
  if (!MGPiggyBank::IsActivePiggyBank()) return object->setActive(false);
  int now = MGPiggyBank::progress(), before = std::exchange(MGPiggyBank::currentProgress, now);
  objLight->setActive(MGPiggyBank::CanBuy());
  countTo(*txtProgress, before < 0 || before > now ? now : before, now, 1).delay(0.5f);
}

// --- its screen --------------------------------------------------------------------------------------------------------------------------
class UIPiggyBank : public UIBase {
 public:
  Ref<Label> txtProgress, txtDes, txtTime, txtMinAmount, txtMaxAmount, txtReceiveVip;
  Ref<Image> imgFill;
  Ref<Button> btnBuy;
  Ref<Object> objLightBuy;

  void SetUp() override {
    UIBase::SetUp();
    btnBuy->click.listen(*this, [this] { onBuyPiggyBank(); });
  }
  void Show() override {
    UIBase::Show();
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
COMPONENT(UIPiggyBank, UIBase, txtProgress, txtDes, txtTime, txtMinAmount, txtMaxAmount, txtReceiveVip, imgFill, btnBuy, objLightBuy)

void UIPiggyBank::RefreshUI() {
  if (!object->activeInTree()) return;
  const Tier& tier = MGPiggyBank::tier();
  int now = MGPiggyBank::currentProgress = MGPiggyBank::progress();
  txtProgress->text = std::to_string(now);
  if (now >= tier.maxAmount) UIExtention::SetText(txtProgress.get(), "full");
  imgFill->amount = std::min(1.0f, float(now) / float(tier.maxAmount));
  objLightBuy->setActive(MGPiggyBank::CanBuy());
  UIExtention::SetText(txtDes.get(), "des_piggy_bank_x", {std::to_string(MGPiggyBank::accumulatePerMatch)});
  UIExtention::SetText(txtMinAmount.get(), "piggy_bank_from_x", {std::to_string(tier.minAmount)});
  txtMaxAmount->text = std::to_string(tier.maxAmount);
  UIExtention::SetText(txtReceiveVip.get(), "total_vip_grow_pack", {std::to_string(DataManager::GetPointVipFromPrice(tier.price))});
}
void UIPiggyBank::onBuyPiggyBank() {
  const EventData* event = EventManager::GetEventData(EEventName::EVENT_PIGGY_BANK);
  if (!event) return;
  if (!MGPiggyBank::CanBuy()) return UIManager::Instance()->ShowToast("piggy_bank_not_full");
  std::string pack = "piggy_" + std::to_string(event->eventId);
  pack += "_" + std::to_string(MGPiggyBank::tier().maxAmount);
  Store::buy(pack, [pack] {
    Store::firstBuy(pack) = 1;  // the largest can be had again, once it is full again
    if (!MGPiggyBank::CanBuy()) return UIManager::Instance()->ShowToast("event_not_running");
    float price = MGPiggyBank::tier().price;
    Gifts gifts{{RewardType::GEM, MGPiggyBank::progress()}, {RewardType::POINT_VIP, DataManager::GetPointVipFromPrice(price)}};
    MGPiggyBank::ClaimPiggyBank();
    DataManager::AddPointVip(price);
    DataManager::ReceiveGift(true, false, NameCtrl::PiggyBank, {}, gifts);
    if (AudioManager* audio = AudioManager::IfExists()) audio->PlayReceiveRewardFx();
  });
}
