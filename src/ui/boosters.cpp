// Boosters to take into the next run: a strip of slots, for the home screen and the map, and the popup that sells what is missing.
#include "ui/boosters.h"

#include "data/data_manager.h"
#include "data/name_ctrl.h"
#include "data/rewards.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "ui/text_mutil.h"
#include "ui/ui_manager.h"
#include "ui/watch_film.h"

COMPONENT(BoosterCtrlUI, Component, boosters)
COMPONENT(BoosterObjectUI, Component, boosterImage, chooseBoosterImage, icBuyBooster, boosterText, btnBooster)
COMPONENT(BuyBoosterPopup, UIBase, item, amount, about, priceText, getAdsButton, buyButton)

static bool isChosen(RewardType type) {
  auto& list = DataManager::listUseBooster;
  return std::find(list.begin(), list.end(), type) != list.end();
}

void BoosterCtrlUI::SetUpBooster() {
  // Slots and boosters are paired by place, as far as the shorter list goes; a slot beyond it is
  // left as it was.
  for (size_t i = 0; i < boosters.size() && i < ::boosters().size(); ++i) boosters[i]->SetUpBoosterUI(::boosters()[i].dataType);
}

void BoosterObjectUI::onStart() {
  btnBooster->click.listen(*this, [this] { onChooseBooster(); });
}
void BoosterObjectUI::SetUpBoosterUI(RewardType type) {
  kind = type;
  int held = boosterOf(kind)->GetBooster();
  // With none left it can't stay chosen, or the list would name a booster that the player doesn't
  // have.
  if (held <= 0) std::erase(DataManager::listUseBooster, kind);
  bool chosen = isChosen(kind);
  // A chosen one is taken off the number: held 3 and chosen shows 2. Held 1 and chosen leaves 0,
  // so the number is hidden, but the buying mark stays away because one is held.
  int left = held - chosen;
  boosterImage->picture = ItemData::GetIcon(kind);
  boosterText->text = std::to_string(left);
  boosterText->object->setActive(left > 0);
  chooseBoosterImage->setActive(chosen);
  icBuyBooster->setActive(held <= 0);
}
void BoosterObjectUI::onChooseBooster() {
  if (boosterOf(kind)->GetBooster() <= 0) {
    UIManager::Instance()->ShowUI<BuyBoosterPopup>(UIName::BUY_BOOSTER_POPUP, 0, 1)->Initialized(kind, [self = Ref<BoosterObjectUI>(this)] {
      // Runs when the popup closes. HasBooster is asked again, or closing without buying would
      // open the popup anew; self is tested because the slot may have gone meanwhile.
      if (self && boosterOf(self->kind)->HasBooster()) self->onChooseBooster();
    });
    return;
  }
  auto& list = DataManager::listUseBooster;
  if (isChosen(kind))
    std::erase(list, kind);
  else
    list.push_back(kind);
  DataManager::SaveListUseBooster();
  for (BoosterCtrlUI* strip : UIManager::Instance()->object->all<BoosterCtrlUI>()) strip->SetUpBooster();  // home's and the map's
}

void BuyBoosterPopup::SetUp() {
  UIBase::SetUp();
  buyButton->click.listen(*this, [this] { BuyItemClick(); });
  getAdsButton->click.listen(*this, [this] {
    // offer is copied at the click, so the film pays out what was on view then, even if the popup
    // has closed or shows another item.
    watchFilm(NameCtrl::BuyBooster, [self = Ref<BuyBoosterPopup>(this), offer = offer] {
      DataManager::ReceiveGift(false, false, NameCtrl::BuyBooster, {}, {offer});
      tellInFight({offer});
      if (self && self->object->active()) self->Hide();
    });
  });
}
void BuyBoosterPopup::Initialized(RewardType type, std::function<void()> onHide) {
  offer = {type, 1};
  hideCallback = std::move(onHide);
  item->picture = offer.Icon();
  amount->text = offer.Name();
  UIExtention::SetText(about.get(), type == RewardType::ITEM_HP       ? "about_repair"
                                    : type == RewardType::ITEM_SHIELD ? "about_shield"
                                                                      : "about_air_strike");
  priceItem = boosterOf(type)->price;
  priceText->text = std::to_string(priceItem);
}
void BuyBoosterPopup::BuyItemClick() {
  // Having exactly the price is enough; with less, nothing is taken or given.
  if (DataManager::GetGem() < priceItem) return UIManager::Instance()->ShowToast("not_enough_gems");
  DataManager::AddGem(-priceItem, 0, NameCtrl::BuyBooster, true);
  give();
}
void BuyBoosterPopup::give() {
  // Given before Hide, because Hide calls the slot back and that asks whether a booster is held.
  DataManager::ReceiveGift(false, false, NameCtrl::BuyBooster, {}, {offer});
  Hide();
}
void BuyBoosterPopup::Hide(bool hasShowOutAnim) {
  // Taken out first, so it runs once at most and may open this popup again with a new callback,
  // which this call then leaves alone.
  auto after = std::exchange(hideCallback, nullptr);
  UIBase::Hide(hasShowOutAnim);
  if (after) after();
}
