#include "ui/reward_popups.h"

#include "ads/ads_helper.h"
#include "battle/presentation/audio_manager.h"
#include "data/data_manager.h"
#include "data/tanks.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "engine/ui/skeleton_view.h"
#include "ui/reward_list.h"
#include "ui/text_mutil.h"

COMPONENT(UIGiftPopup, UIBase, x2Button, nameItem, rewardList, skeletonGraphic, handWatchAds)
COMPONENT(UIInGameGift, UIBase, claimButton, adsClaimButton, listDefGift, listAdsGift)

static void watch(const char* placement, std::function<void()> rewarded) {
  if (AdsHelper* ads = AdsHelper::Instance())
    ads->showGift(placement, GameRes::LevelCommon(), [rewarded](AD_State state) {
      if (state == AD_State::AD_REWARD_OK) rewarded();
    });
}

void UIGiftPopup::SetUp() {
  UIBase::SetUp();
  x2Button->click.listen(*this, [this] { OnX2Click(); });
}
bool UIGiftPopup::showTank(const Gifts& gifts) {
  const Tank* tank = gifts.size() == 1 && startsWith(gifts[0].rewardType, "TANK_") ? PlayerTank::GetTank(gifts[0].rewardType) : nullptr;
  skeletonGraphic->object->setActive(tank);
  rewardList->object->setActive(!tank);
  if (!tank) return false;
  PlayerTank::dress(*skeletonGraphic, *tank);
  UIExtention::SetText(nameItem.get(), tank->name);
  return true;
}
void UIGiftPopup::ShowGift(std::function<void()> onHide, bool isShowX2, const Gifts& gifts) {
  curGiftData = gifts;
  hideCb = std::move(onHide);
  bool isTank = showTank(gifts);
  if (!isTank) {
    UIExtention::SetText(nameItem.get(), "Reward");
    rewardList->Initialized(gifts, true);
  }
  x2Button->object->setActive(isShowX2 && !isTank);
  std::string shown = ConfigStats::cfShowFreeReward;
  if (handWatchAds) handWatchAds->setActive(shown.find("giftpopup,") != std::string::npos);
}
void UIGiftPopup::OnX2Click() {
  watch("gift_popup", [self = Ref<UIGiftPopup>(this)] {
    if (!self || !self->x2Button->object->active()) return;
    DataManager::ReceiveGift(false, false, "x2_gift", {}, self->curGiftData);
    Gifts both = self->curGiftData;
    for (GiftData& gift : both) gift.amount *= 2;
    self->rewardList->Initialized(both, false);
    self->x2Button->object->setActive(false);
  });
}
// What follows may show this popup again, for the next gift: then it stays.
void UIGiftPopup::Hide(bool hasShowOutAnim) {
  auto after = std::exchange(hideCb, nullptr);
  UIBase::Hide(hasShowOutAnim);
  if (after) after();
}

void UIInGameGift::SetUp() {
  UIBase::SetUp();
  claimButton->click.listen(*this, [this] { claim(defGiftData, "gift_in_game_claim"); });
  adsClaimButton->click.listen(*this, [this] {
    watch("drop_chest_in_game", [self = Ref<UIInGameGift>(this)] {
      if (self && self->object->active()) self->claim(self->adsGiftData, "gift_in_game_claim_ads");
    });
  });
}
void UIInGameGift::Initialized(const Gifts& plain, const Gifts& richer, std::function<void()> onHide) {
  defGiftData = plain;
  adsGiftData = richer;
  cbHide = std::move(onHide);
  listAdsGift->Initialized(richer, false);
  listDefGift->Initialized(plain, false);
}
void UIInGameGift::claim(const Gifts& gifts, const char* where) {
  DataManager::ReceiveGift(false, false, where, {}, gifts);
  if (AudioManager* audio = AudioManager::IfExists()) audio->PlaySFX(audio->upgradeTank);
  Hide();
}
void UIInGameGift::Hide(bool hasShowOutAnim) {
  UIBase::Hide(hasShowOutAnim);
  if (auto after = std::exchange(cbHide, nullptr)) after();
}
