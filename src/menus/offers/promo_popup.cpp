// An offer's popup, and the row of those that are live on the home screen.
#include "base/numbers.h"
#include "data/tanks.h"
#include "engine/core/time.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/lists.h"
#include "engine/ui/skeleton_view.h"
#include "menus/offers/promo_manager.h"
#include "ui/reward_list.h"
#include "ui/store.h"
#include "ui/text_mutil.h"
#include "ui/ui_manager.h"

static std::string timeLeft(const PromoData& promo) {
  constexpr int64_t kHour = 3'600'000, kDay = 24 * kHour;
  int64_t end = PromoManager::endOf(promo), left = end - clocks().utc;
  if (end == 0) return "";
  return left >= kDay ? std::to_string(left / kDay) + "d:" + std::to_string(left % kDay / kHour) + "h" : clockText(left);
}
static const GiftData* tankOf(const Gifts& gifts) {
  auto tank = std::find_if(gifts.begin(), gifts.end(), [](const GiftData& gift) { return startsWith(gift.rewardType, "TANK_"); });
  return tank == gifts.end() ? nullptr : &*tank;
}

class BasePromo : public UIBase {
 public:
  Ref<Label> title, timeText;
  Ref<SkeletonView> previewGraphic;
  Ref<RewardListUI> gifts;
  Ref<Button> buyButton;

  void Initialized(const PromoData& data) {
    promo = &data;
    Gifts all = PromoManager::giftsOf(data);
    UIExtention::SetText(title.get(), data.name);
    gifts->Initialized(all, true);
    const GiftData* tank = tankOf(all);
    previewGraphic->object->setActive(tank);
    if (tank) PlayerTank::dress(*previewGraphic, *PlayerTank::GetTank(tank->rewardType), 1);
  }
  void SetUp() override {
    UIBase::SetUp();
    buyButton->click.listen(*this, [this] {
      Store::buy("promo_" + nameOf(promo->type), [self = Ref<BasePromo>(this), promo = promo] {
        if (PromoManager::everBought(promo->type)) return;
        if (self) self->Hide();
        PromoManager::bought(*promo);
      });
    });
  }
  void onFrame(float) override {
    timeText->text = timeLeft(*promo);
    if (!PromoManager::IsActive(*promo)) Hide();
  }

 private:
  const PromoData* promo = nullptr;
};
COMPONENT(BasePromo, UIBase, title, timeText, previewGraphic, gifts, buyButton)

void PromoManager::ShowPopupPromo(const PromoData& promo) {
  Object& popup = instantiate(Template::named("Prefabs/UI/OfferPopup"), UIManager::Instance()->rootOb.at(2).get());
  auto& screen = *popup.get<BasePromo>();
  screen.Show();
  screen.Initialized(promo);
}

class PromoButtons : public Component {
 public:
  Ref<CopyList> list;

  void onFrame(float) override {
    constexpr double kEach = 0.5;
    if (realTime() < next && next - realTime() <= kEach) return;
    next = realTime() + kEach;
    constexpr size_t kMost = 4;
    std::vector<const PromoData*> active = PromoManager::active();
    active.resize(std::min(active.size(), kMost));
    if (active != shown) {
      shown = active;
      list->show(int(shown.size()), [this](Object& cell, int i) {
        const PromoData& promo = *shown[size_t(i)];
        const GiftData* tank = tankOf(promo.gift);
        cell.child("Plate/Icon")->get<Image>()->picture = (tank ? *tank : promo.gift.at(0)).Icon();
        Button& button = *cell.get<Button>();
        button.click.clear();
        button.click.listen(*this, [&promo] { PromoManager::ShowPopupPromo(promo); });
      });
    }
    for (size_t i = 0; i < shown.size(); ++i) {
      std::string time = timeLeft(*shown[i]);
      Label& label = *list->item(int(i)).child("Text")->get<Label>();
      time.empty() ? UIExtention::SetText(&label, "offer") : UIExtention::SetValue(&label, time);
    }
  }

 private:
  std::vector<const PromoData*> shown;
  double next = 0;
};
COMPONENT(PromoButtons, Component, list)

// The packs in the shop.
class ShopPack : public Component {
 public:
  void onEnable() override { show(); }
  void onFrame(float) override {
    if (PromoManager::active(true) != shown) show();
  }

 private:
  void show() {
    shown = PromoManager::active(true);
    get<CopyList>()->show(int(shown.size()), [this](Object& card, int i) {
      const PromoData& promo = *shown[size_t(i)];
      UIExtention::SetText(card.child("Name")->get<Label>(), promo.name);
      const GiftData* tank = tankOf(promo.gift);
      card.child("Icon")->get<Image>()->picture = (tank ? *tank : promo.gift.at(0)).Icon();
      card.child("Gifts")->get<RewardListUI>()->Initialized(promo.gift, false);
      Button& button = *card.child("Buy")->get<Button>();
      button.click.clear();
      button.click.listen(*this, [&promo] { PromoManager::ShowPopupPromo(promo); });
    });
  }
  std::vector<const PromoData*> shown;
};
COMPONENT(ShopPack, Component)
