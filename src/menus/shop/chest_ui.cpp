// The chests of the shop: four for gems, three for films. One that the player holds already opens for nothing.
#include "data/data_manager.h"
#include "data/name_ctrl.h"
#include "data/quests.h"
#include "data/rewards.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "ui/badges.h"
#include "ui/chest_open_ui.h"
#include "ui/text_mutil.h"
#include "ui/ui_manager.h"
#include "ui/watch_film.h"

namespace {
// In the table below just one of gems and films is above zero, and that decides how a chest is
// paid for.
struct ChestKind {
  RewardType type;
  int gems, films;
};
const Saved<int> filmsWatched{"count_ads_free_chest", 0, travelsAs("countAdsFreeChest")};  // towards the best of the free ones
// The order is that of the cards in openChestBtn, which are matched by index, so there can be no
// more than seven. The table is built at each call and so follows the config. The floor of 1
// matters: with films at 0 the last chest would count as one for gems, at a price of 0.
std::array<ChestKind, 7> kinds() {
  using R = RewardType;
  return {{{R::CHEST_COMMON, 60, 0},
           {R::CHEST_EPIC, 120, 0},
           {R::CHEST_SPECIAL, 240, 0},
           {R::CHEST_SUPPER, 1000, 0},
           {R::CHEST_FREE_1, 0, 1},
           {R::CHEST_FREE_2, 0, 1},
           {R::CHEST_FREE_3, 0, std::max<int>(1, ConfigStats::cfAdsFreeChest)}}};
}
}  // namespace
static const EnterBadge shopBadge(UIName::SHOP, [] {  // one that was won waits to be opened
  // Kept in a local, since each call of kinds() returns a new array and begin and end must belong
  // to the same one.
  auto all = kinds();
  return std::any_of(all.begin(), all.end(), [](const ChestKind& kind) { return DataManager::GetChestData(kind.type) > 0; });
});

class ChestUI : public Component {
 public:
  std::vector<Ref<Object>> openChestBtn;  // a card for each kind

  void onStart() override {
    for (size_t i = 0; i < openChestBtn.size(); ++i) button(i).click.listen(*this, [this, i] { click(i); });
    updateUI();
  }
  void onEnable() override { updateUI(); }

 private:
  Button& button(size_t i) const { return *openChestBtn[i]->child("Buy")->get<Button>(); }

  void updateUI() {
    for (size_t i = 0; i < openChestBtn.size(); ++i) {
      const ChestKind kind = kinds()[i];
      Object& card = *openChestBtn[i];
      int held = DataManager::GetChestData(kind.type);
      card.child("Icon")->get<Image>()->picture = ItemData::GetIcon(kind.type);
      card.child("Amount")->get<Label>()->text = ItemData::GetItemName(kind.type);
      Label* price = button(i).object->child("Text")->get<Label>();
      // With a chest in hand the button tells how many are held instead of a price, so the icon
      // beside the price goes.
      button(i).object->child("Icon")->setActive(held == 0);
      // A held chest comes before any price, as in click(). For a chest of 3 films with 1 watched
      // the text is "1/3"; one that needs a single film just says to watch.
      if (held > 0)
        UIExtention::SetText(price, "Open_x_chest", {std::to_string(held)});
      else if (kind.gems)
        price->text = std::to_string(kind.gems);
      else if (kind.films > 1)
        price->text = std::to_string(filmsWatched) + "/" + std::to_string(kind.films);
      else
        UIExtention::SetText(price, "watch");
    }
  }

  void click(size_t i) {
    const ChestKind kind = kinds()[i];
    if (DataManager::GetChestData(kind.type) > 0) {
      DataManager::MinusChestData(kind.type, 1);
      onOpenChest(kind.type);
    } else if (kind.films) {
      // The kind is copied and onOpenChest is static, so the film counts and the chest opens even
      // if the shop has gone; only the redraw asks for self.
      watchFilm("chest", [self = Ref<ChestUI>(this), kind] {
        // Of 3 films, the first two move the count to 1 and 2; the third finds 2 + 1 >= 3, sets it
        // back to 0 and opens the chest. With >= a count left above a lowered config still opens.
        // A chest for one film is full at once and leaves the count alone.
        bool full = filmsWatched + 1 >= kind.films;
        if (kind.films > 1) filmsWatched = full ? 0 : filmsWatched + 1;
        if (full) onOpenChest(kind.type);
        if (self) self->updateUI();
      });
    } else if (DataManager::GetGem() >= kind.gems) {
      DataManager::AddGem(-kind.gems, 0, NameCtrl::Chest, true);
      onOpenChest(kind.type);
    } else {
      UIManager::Instance()->ShowToast("not_enough_gems");
    }
    // After a held chest or a payment this shows the new state. On the film's path it may run
    // before the film is over, so the callback redraws for itself.
    updateUI();
  }
  static void onOpenChest(RewardType type) {
    QuestManager::SetBeginnerQuestProgress(EBeginnerQuestType::CountOpentChest);
    Gifts gifts = RewardData::GetGiftChest(type);
    std::erase_if(gifts, [](const GiftData& gift) { return gift.amount == 0; });  // a booster isn't in each of them
    // Given before anything is shown, so the opening screen only presents what the player already
    // has. In a fight that screen is passed over and the gifts are told there instead.
    DataManager::ReceiveGift(false, false, NameCtrl::Chest, {}, gifts);
    if (UIManager::Instance()->inFight()) return tellInFight(gifts);
    UIManager::Instance()->ShowUI<ChestOpenUI>(UIName::CHEST_OPEN_UI, 0, 2)->OpenGift(gifts, type);
  }
};
COMPONENT(ChestUI, Component, openChestBtn)
