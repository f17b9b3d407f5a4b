#include "menus/wheel/spin_ui.h"

#include "data/data_manager.h"
#include "engine/ui/button.h"
#include "tests/ui/game_scene.h"

TEST_F(GameSceneTest, TheFreeTurnOfTheLessonIsOne) {
  for (bool hasItsTank : {true, false}) {
    SCOPED_TRACE(hasItsTank);
    if (hasItsTank)
      PlayerTank::all()[1].UnLock();
    else
      PlayerTank::all()[1].DefaultValue();
    DataManager::SetLastSpin();
    DataManager::TutorialSpin = 2;
    auto& screen = *screens().ShowUI<UISpin>(UIName::LUCKY_SPIN, 0, 1);
    frames(2);
    ASSERT_TRUE(screen.freeSpinButton->object->active());
    screen.freeSpinButton->press();
    frames(1);
    EXPECT_FALSE(screen.freeSpinButton->object->active());
    pass(7);
  }
}
