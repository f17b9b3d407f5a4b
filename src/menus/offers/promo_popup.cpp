// An offer's popup, and the row of those that are live on the home screen.
#include "data/server_clock.h"
#include "data/tanks.h"
#include "engine/core/time.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/lists.h"
#include "engine/ui/skeleton_view.h"
#include "home/main_ui.h"
#include "menus/offers/promo_manager.h"
#include "menus/offers/subscription.h"
#include "ui/reward_list.h"
#include "ui/text_mutil.h"
#include "ui/ui_manager.h"

// An offer without an end gives an empty text. showButtons relies on that to show the bare name
// with no second line.
static std::string timeLeft(const PromoData& promo) {
  int64_t end = PromoManager::endOf(promo);
  return end == 0 ? "" : timeLeftText(end - clocks().utc);
}
// Finds the first gift whose reward name begins with TANK_. The pointer leads into the list passed
// in, so that list has to outlive it; do not pass a temporary.
static const GiftData* tankOf(const Gifts& gifts) {
  auto tank = std::find_if(gifts.begin(), gifts.end(), [](const GiftData& gift) { return startsWith(gift.rewardType, "TANK_"); });
  return tank == gifts.end() ? nullptr : &*tank;
}
// Falls back from the offer's own picture to its tank and then to the first gift. An offer without
// a picture therefore needs at least one gift, because gift[0] is read unchecked.
static Picture iconOf(const PromoData& promo) {
  if (!promo.picture.empty()) return Picture::named(promo.picture);
  const GiftData* tank = tankOf(promo.gift);
  return (tank ? *tank : promo.gift[0]).Icon();
}

// The usual popup of an offer. Initialized has to come before the first onFrame, which reads promo
// without a check; ShowPopupPromo calls both Show and Initialized in one go.
class BasePromo : public UIBase {
 public:
  Ref<Label> title, timeText, about;
  Ref<SkeletonView> previewGraphic;
  Ref<Image> picture;  // of the first gift, when there is no tank
  Ref<RewardListUI> gifts;
  Ref<Button> buyButton;

  // Keeps the address of the offer and no copy, so data must outlive the popup.
  void Initialized(const PromoData& data) {
    promo = &data;
    Gifts all = PromoManager::giftsOf(data);
    UIExtention::SetText(title.get(), data.name);
    gifts->Initialized(all, true);
    UIExtention::SetText(about.get(), data.about);
    const GiftData* tank = tankOf(all);
    previewGraphic->object->setActive(tank);
    picture->object->setActive(!tank);
    picture->picture = all.empty() ? iconOf(data) : all[0].Icon();
    if (tank) PlayerTank::dress(*previewGraphic, *PlayerTank::GetTank(tank->rewardType), 1);
  }
  void SetUp() override {
    UIBase::SetUp();
    buyButton->click.listen(*this, [this] {
      // The offer may have run out since the last frame, and then the tap must not give anything.
      if (!PromoManager::IsActive(*promo)) return;
      Hide();
      PromoManager::bought(*promo);
    });
  }
  void onFrame(float) override {
    timeText->text = timeLeft(*promo);
    if (!PromoManager::IsActive(*promo)) Hide();
  }

 private:
  const PromoData* promo = nullptr;
};
COMPONENT(BasePromo, UIBase, title, timeText, about, previewGraphic, picture, gifts, buyButton)

static Ref<UIBase> curPromoShow;
// While one popup is held, a further call does nothing, even for another offer.
void PromoManager::ShowPopupPromo(const PromoData& promo) {
  if (curPromoShow) return;  // two fingers
  curPromoShow = instantiate(Template::named(promo.prefabDir), UIManager::Instance()->rootOb.at(2).get()).get<UIBase>();
  curPromoShow->Show();
  // A prefab may carry another kind of UIBase, which then has to fill itself in; the cast gives
  // null for it.
  if (auto* offer = dynamic_cast<BasePromo*>(curPromoShow.get())) offer->Initialized(promo);
}

void PromoManager::HidePopupPromo() {
  if (curPromoShow) curPromoShow->Hide();
}

class PromoButtons : public Component {
 public:
  Ref<CopyList> list;

  void onFrame(float) override {
    constexpr double kEach = 0.5;
    // Looks twice a second. The second condition is for a clock that jumps back: with next at
    // 100.5 and the time at 3, the gap of 97.5 is more than kEach, so it looks at once instead of
    // waiting it out.
    if (realTime() < next && next - realTime() <= kEach) return;
    next = realTime() + kEach;
    openByItself();
    showButtons();
  }
  void onDisable() override {
    PromoManager::forgetQueue();
    free = 0;
    PromoManager::HidePopupPromo();  // a second finger led away from home
  }

 private:
  // Once nobody has touched the home screen's buttons for a moment: the day's gift, then at most one offer.
  void openByItself() {
    // Three clear looks half a second apart, so about a second after the first of them.
    constexpr int kFree = 3;
    // The start offers wait for the server's time. Until it is there, started stays false and the
    // next look tries again.
    if (!started && serverClock::online()) PromoManager::ShowPromoOnStart();
    started = started || serverClock::online();
    auto* home = UIManager::Instance()->GetUIActive<MainUI>(UIName::MAIN);
    bool looksAround = home && home->others->active();
    free = UIManager::Instance()->InFront(UIName::MAIN) && !looksAround ? free + 1 : 0;
    if (free < kFree) return;
    // The count stays at kFree or more while the home screen is clear, so every further look gets
    // here too. giveToday marks the day as given, which lets a later look go on to the offers.
    subscription::waits() ? subscription::giveToday() : PromoManager::ShowPromoByQueue();
  }
  void showButtons() {
    constexpr size_t kMost = 3;
    std::vector<const PromoData*> active = PromoManager::active();
    // The list is sorted by importance, so the cut drops the least important. Without min, a
    // shorter list would be padded with null pointers.
    active.resize(std::min(active.size(), kMost));
    // Cells are rebuilt when an offer came, went or changed its place; the pointers are enough to
    // tell.
    if (active != shown) {
      shown = active;
      list->show(int(shown.size()), [this](Object& cell, int i) {
        const PromoData& promo = *shown[size_t(i)];
        cell.child("Plate/Icon")->get<Image>()->picture = iconOf(promo);
        Button& button = *cell.get<Button>();
        button.click.clear();
        // The reference is to the offer itself and not to an entry of shown, so it still holds
        // after shown is replaced. The clear before it keeps a refilled cell from opening its
        // former offer as well.
        button.click.listen(*this, [&promo] { PromoManager::ShowPopupPromo(promo); });
      });
    }
    // Outside the condition above, since the time left changes while the list stays the same.
    for (size_t i = 0; i < shown.size(); ++i) {
      std::string time = timeLeft(*shown[i]);
      std::string name = MutilLanguage::getStringWithKey(shown[i]->name);
      UIExtention::SetValue(list->item(int(i)).child("Text")->get<Label>(),
                            time.empty() ? name : name + "\n<color=#ffd166>" + time + "</color>");
    }
  }

  std::vector<const PromoData*> shown;
  double next = 0;
  int free = 0;  // looks in a row that found nothing over the home screen
  bool started = false;
};
COMPONENT(PromoButtons, Component, list)

// The packs in the shop.
class ShopPack : public Component {
 public:
  void onEnable() override { show(); }
  void onFrame(float) override {
    // A tab that was already empty when it was enabled compares equal and stays put; the jump
    // below needs a change to empty.
    if (PromoManager::active(PromoPlace::SHOP) == shown) return;
    show();
    if (shown.empty()) UIManager::Instance()->ShowUI(UIName::SHOP);  // at its next tab: this one goes
  }

 private:
  void show() {
    // Set before the list is filled, because the cells read their offers from shown.
    shown = PromoManager::active(PromoPlace::SHOP);
    get<CopyList>()->show(int(shown.size()), [this](Object& card, int i) {
      const PromoData& promo = *shown[size_t(i)];
      UIExtention::SetText(card.child("Name")->get<Label>(), promo.name);
      card.child("Icon")->get<Image>()->picture = iconOf(promo);
      card.child("Gifts")->get<RewardListUI>()->Initialized(PromoManager::giftsOf(promo), false);
      Button& button = *card.child("Buy")->get<Button>();
      button.click.clear();
      button.click.listen(*this, [&promo] { PromoManager::ShowPopupPromo(promo); });
    });
  }
  std::vector<const PromoData*> shown;
};
COMPONENT(ShopPack, Component)
