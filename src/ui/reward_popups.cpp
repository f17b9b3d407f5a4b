/*
 * Runs two reward popups whose films end in a callback that may come late. UIGiftPopup gives a
 * tank its own showing before the other gifts, and grants the same gifts again after a film.
 * UIInGameGift grants on claiming and keeps its plain gifts saved until it hides. In both, a
 * shared flag made anew for each showing tells a late callback whether its gifts were taken
 * already, and the caller learns of the end through a callback run after the base Hide().
 */
#include "ui/reward_popups.h"

#include "base/cache_file.h"
#include "data/data_manager.h"
#include "data/name_ctrl.h"
#include "data/tanks.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "engine/ui/skeleton_view.h"
#include "sound/audio_manager.h"
#include "ui/new_tank.h"
#include "ui/reward_list.h"
#include "ui/share_button.h"
#include "ui/text_mutil.h"
#include "ui/ui_manager.h"
#include "ui/watch_film.h"

COMPONENT(UIGiftPopup, UIBase, x2Button, nameItem, dayText, rewardList, skeletonGraphic, handWatchAds, share)
COMPONENT(UIInGameGift, UIBase, claimButton, adsClaimButton, listDefGift, listAdsGift)

static void chime() { audio().PlayReceiveRewardFx(); }

void UIGiftPopup::SetUp() {
  UIBase::SetUp();
  x2Button->click.listen(*this, [this] { OnX2Click(); });
  Ref moment = skeletonGraphic->getInParents<NewTank>();
  moment->get<Button>()->click.listen(*this, [this, moment] {
    if (moment->seen()) Hide();
  });
}
void UIGiftPopup::Show() {  // empty until its caller fills it: what it showed last isn't given again
  UIBase::Show();
  curGiftData.clear();
  doubled = std::make_shared<bool>(false);
  rewardList->Initialized({}, false);
  x2Button->object->setActive(false);
  share->object->setActive(false);
}
bool UIGiftPopup::showTank(const Gifts& gifts) {
  const Tank* tank = PlayerTank::GetTank(gifts.at(0).rewardType);
  NewTank& moment = *Ref(skeletonGraphic->getInParents<NewTank>());
  moment.object->setActive(tank);
  rewardList->object->setActive(!tank);
  share->object->setActive(tank);
  if (!tank) return false;
  moment.show(*tank);
  share->about = MutilLanguage::getStringWithKey(tank->name);
  UIExtention::SetText(nameItem.get(), tank->name);
  return true;
}
// Two rows hold twelve, or twice as many small ones.
static void makeRoom(RewardListUI& list, size_t gifts) {
  constexpr vec2 kRoom{1495, 442};
  float scale = gifts > 12 ? 0.85f : 1.3f;
  list.object->setScale(scale);
  // Divided by the scale, so that the list fills the same room either way: 1150 by 340 at 1.3
  // comes to 1495 by 442.
  list.get<Rect>()->size = kRoom / scale;
}
void UIGiftPopup::ShowGift(std::function<void()> onHide, bool isShowX2, const Gifts& gifts) {
  auto tank = std::find_if(gifts.begin(), gifts.end(), [](const GiftData& gift) { return PlayerTank::GetTank(gift.rewardType); });
  if (tank != gifts.end() && gifts.size() > 1) {  // it has its own moment, before the rest
    Gifts rest = gifts;
    rest.erase(rest.begin() + (tank - gifts.begin()));
    auto next = [onHide = std::move(onHide), isShowX2, rest] { DataManager::showGifts(onHide, isShowX2, rest); };
    // For gold, a tank and gems this shows the tank alone, without doubling; its Hide() then runs
    // next, which passes on gold and gems with the caller's callback and isShowX2.
    return ShowGift(next, false, {*tank});
  }
  curGiftData = gifts;
  doubled = std::make_shared<bool>(false);
  hideCb = std::move(onHide);
  bool isTank = !gifts.empty() && showTank(gifts);
  if (!isTank) {
    chime();
    UIExtention::SetText(nameItem.get(), "Reward");
    makeRoom(*rewardList, gifts.size());
    rewardList->Initialized(gifts, true);
  }
  x2Button->object->setActive(isShowX2 && !isTank);
  std::string shown = ConfigStats::cfShowFreeReward;
  if (handWatchAds) handWatchAds->setActive(shown.find("giftpopup,") != std::string::npos);
}
void UIGiftPopup::OnX2Click() {
  const char* where = uiName == UIName::GIFTSUBPOPUP ? NameCtrl::SubGiftX2 : "x2_gift";
  watchFilm("gift_popup", [self = Ref<UIGiftPopup>(this), where, gifts = curGiftData, taken = doubled] {
    // At most one grant for each showing, even if two films were started.
    if (std::exchange(*taken, true)) return;
    DataManager::ReceiveGift(false, false, where, {}, gifts);
    tellInFight(gifts);
    // The flag's identity marks the showing: ShowGift() makes a new one, so a late film still
    // grants its gifts but leaves the popup alone.
    if (!self || self->doubled != taken) return;  // it shows another gift by now
    chime();
    Gifts both = gifts;
    // Doubles without overflow: 30 becomes 60, and a sum beyond INT_MAX stops there.
    for (GiftData& gift : both) gift.amount += std::min(gift.amount, INT_MAX - gift.amount);
    self->rewardList->Initialized(both, false);
    self->x2Button->object->setActive(false);
  });
}
// What follows may show this popup again, for the next gift: then it stays.
void UIGiftPopup::Hide(bool hasShowOutAnim) {
  // Taken out first, since the callback may show this popup again and set a new one; for the same
  // reason it runs after the base Hide().
  auto after = std::exchange(hideCb, nullptr);
  UIBase::Hide(hasShowOutAnim);
  if (after) after();
}

static const Saved<std::string> unclaimed{"open_chest_gifts", "", travels};

void UIInGameGift::GrantUnclaimed() {
  auto gifts = MasterHelper::JsonDeserialize<Gifts>(unclaimed);
  // Emptied before granting, so that the gifts can't be granted from it again.
  unclaimed = "";
  if (gifts && !gifts->empty()) DataManager::ReceiveGift(true, false, "gift_in_game_claim", {}, *gifts);
}
void UIInGameGift::SetUp() {
  UIBase::SetUp();
  claimButton->click.listen(*this, [this] { claim(defGiftData, "gift_in_game_claim"); });
  adsClaimButton->click.listen(*this, [this] {
    watchFilm("drop_chest_in_game", [self = Ref<UIInGameGift>(this), taken = taken, plain = defGiftData, gifts = adsGiftData]() mutable {
      constexpr const char* kWhere = "gift_in_game_claim_ads";
      // The plain gifts weren't claimed yet, so the richer ones are given in their place.
      if (!*taken && self) return self->claim(gifts, kWhere);
      // With 50 taken of 150, another 100 is due. This pairs entries by index, so plain must be as
      // long as gifts and in the same order.
      for (size_t i = 0; i < gifts.size(); ++i) gifts[i].amount -= plain[i].amount;  // he took those while the film was late
      std::erase_if(gifts, [](const GiftData& gift) { return gift.amount <= 0; });
      DataManager::ReceiveGift(false, false, kWhere, {}, gifts);
      tellInFight(gifts);
    });
  });
}
void UIInGameGift::Show() {  // empty, too
  UIBase::Show();
  defGiftData.clear();
  adsGiftData.clear();
  taken = std::make_shared<bool>(false);
  listDefGift->Initialized({}, false);
  listAdsGift->Initialized({}, false);
}
void UIInGameGift::Back() { claimButton->press(); }  // or the gifts would stay behind
void UIInGameGift::Initialized(const Gifts& plain, const Gifts& richer, std::function<void()> onHide) {
  defGiftData = plain;
  adsGiftData = richer;
  cbHide = std::move(onHide);
  taken = std::make_shared<bool>(false);
  // Kept on record while the popup is open, for GrantUnclaimed() after a game that ended early.
  unclaimed = MasterHelper::JsonSerializeObject(plain);
  chime();
  listAdsGift->Initialized(richer, true);
  listDefGift->Initialized(plain, true);
}
void UIInGameGift::claim(const Gifts& gifts, const char* where) {
  *taken = true;
  // Granted before Hide() wipes the saved gifts.
  DataManager::ReceiveGift(false, false, where, {}, gifts);
  audio().PlaySFX(audio().upgradeTank);
  Hide();
}
void UIInGameGift::Hide(bool hasShowOutAnim) {
  unclaimed = "";
  UIBase::Hide(hasShowOutAnim);
  if (auto after = std::exchange(cbHide, nullptr)) after();
}
