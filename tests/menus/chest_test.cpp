#include "tests/ui/game_scene.h"
#include "ui/chest_open_ui.h"

TEST_F(GameSceneTest, AnEmptyChestHoldsNobodyUp) {
  screens().ShowUI<ChestOpenUI>(UIName::CHEST_OPEN_UI, 0, 2)->OpenGift({});
  frames(2);
  EXPECT_FALSE(shown(UIName::CHEST_OPEN_UI));
}
