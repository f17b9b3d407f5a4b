// The shop: a row of tabs, and a panel for each. What stands there is sold by components of its own: buy_buttons.cpp and chest_ui.cpp.
#include "data/config_stats.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "menus/offers/promo_manager.h"
#include "ui/badges.h"
#include "ui/store.h"
#include "ui/ui_base.h"

class ShopUI : public UIBase {
 public:
  std::vector<Ref<Button>> leftBtn;  // the first tab, for offers, hides while there are none
  std::vector<Ref<Object>> rightPanel;
  std::vector<Picture> btnSprite;  // selected, and not
  Ref<Object> chestMark;

  void SetUp() override {
    UIBase::SetUp();
    for (size_t i = 0; i < leftBtn.size(); ++i) leftBtn[i]->click.listen(*this, [this, i] { OnClickBtn(int(i)); });
  }
  void Show() override {
    UIBase::Show();
    bool offers = !PromoManager::active(PromoPlace::SHOP).empty();
    leftBtn.at(0)->object->setActive(offers);
    leftBtn.at(3)->object->setActive(ConfigStats::cfEnableBooster);
    OnClickBtn(std::max(offers ? 0 : 1, takeShopTab()));
    RefreshUI();
  }
  void RefreshUI() override { chestMark->setActive(hasBadge(UIName::SHOP)); }
  void OnClickBtn(int idx) {
    for (int i = 0; i < int(leftBtn.size()); ++i) {
      leftBtn[i]->get<Image>()->picture = btnSprite.at(i == idx ? 0 : 1);
      rightPanel[i]->setActive(i == idx);
    }
  }
};
COMPONENT(ShopUI, UIBase, leftBtn, rightPanel, btnSprite, chestMark)
