#include "data/data_manager.h"
#include "engine/ui/button.h"
#include "island/build_sequence.h"
#include "island/mg_pvp.h"
#include "island/view_ui.h"
#include "tests/ui/game_scene.h"

struct IslandScreen : GameSceneTest {};

// He finished the island in the result of his raid, has points left from elsewhere, and is quick.
TEST_F(IslandScreen, TheChestOfAFinishedIslandComesBeforeMoreIsBuilt) {
  MGPvP::IslandProgress = islands::GetDataIsland(0).require() - 50;
  MGPvP::PointIsland = 500;
  MGPvP::Instance()->unseenChest = MGPvP::SetupToBuild(100).lastChest;
  auto& view = *screens().ShowUI<UIViewIsland>(UIName::ViewIsland, 0);
  frames(2);
  view.btnBuild->press();
  pass(2);
  ASSERT_TRUE(shown(UIName::CHEST_OPEN_UI));
  for (int i = 0; i < 20 && !view.panels->active(); ++i) escape(), pass(1);  // the chest, and the tank in it
  EXPECT_TRUE(view.panels->active());
  EXPECT_FALSE(view.build->building()) << "under the panels";
  view.btnBuild->press();
  pass(1);
  EXPECT_TRUE(view.build->building());
}
