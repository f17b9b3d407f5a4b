/*
 * Opens a chest without gifts, which has to close by itself, and spends exactly 60 gems in the
 * shop. Every visible button with that price is pressed, so the test doesn't depend on the shop's
 * layout.
 */
#include "data/data_manager.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "tests/ui/game_scene.h"
#include "ui/chest_open_ui.h"
#include "ui/store.h"

TEST_F(GameSceneTest, AnEmptyChestHoldsNobodyUp) {
  screens().ShowUI<ChestOpenUI>(UIName::CHEST_OPEN_UI, 0, 2)->OpenGift({});
  frames(2);
  EXPECT_FALSE(shown(UIName::CHEST_OPEN_UI));
}

TEST_F(GameSceneTest, TheLastGemsBuyAChest) {
  DataManager::AddGem(60, 0, "test", false);
  openShop(2);
  frames(3);
  UIBase& shop = *screens().GetUIActive(UIName::SHOP);
  for (Button* button : shop.object->all<Button>())
    if (Label* price = button->getInChildren<Label>(); price && price->text == "60" && button->object->activeInTree()) button->press();
  EXPECT_EQ(DataManager::GetGem(), 0);
}
