/*
 * Spins the wheel's free turn once for a player without the second tank and once for one who has
 * it, and checks that the turn is used up both times.
 */
#include "data/data_manager.h"
#include "engine/ui/button.h"
#include "menus/wheel/picker_wheel.h"
#include "menus/wheel/spin_ui.h"
#include "tests/ui/game_scene.h"

struct Wheel : GameSceneTest {};

// The lesson's free turn is there to win the second tank.
TEST_F(Wheel, TheLessonsFreeTurnComesOnceForWhoeverHasTheSecondTankToo) {
  for (bool owned : {false, true}) {
    SCOPED_TRACE(owned);
    settings().close();
    if (owned) PlayerTank::all()[1].UnLock();
    DataManager::SetLastSpin();
    DataManager::TutorialSpin = 2;
    auto& screen = *screens().ShowUI<UISpin>(UIName::LUCKY_SPIN, 0, 2);
    frames(2);
    ASSERT_TRUE(screen.freeSpinButton->object->active());
    screen.freeSpinButton->press();
    // One second more than the wheel turns, so that the prize has been given.
    pass(screen.wheel->duration + 1);
    EXPECT_TRUE(PlayerTank::all()[1].isUnlock());
    EXPECT_FALSE(screen.freeSpinButton->object->active());
    screens().HideUI(UIName::GIFTPOPUP);
    screen.Hide();
  }
}
