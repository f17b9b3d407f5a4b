// A template may lack any of its parts: its screen opens without it or is closed again, and the player gets home.
#include "battle/drops/battle_chest.h"
#include "battle/player/player_controller.h"
#include "battle/run/game_manager.h"
#include "data/data_manager.h"
#include "engine/core/log.h"
#include "tests/battle/whole_game_fixture.h"
#include "ui/bars.h"

using MissingParts = GameSceneTest;

// Goes depth first and lists a parent ahead of its children; top itself is left out. The pointers
// are good only until the first destroy, so the list is gathered anew for each part that is taken
// away.
static std::vector<Object*> allBelow(Object& top) {
  std::vector<Object*> all;
  auto gather = [&](auto& self, Object& o) -> void {
    for (Object* child : o.children()) all.push_back(child), self(self, *child);
  };
  gather(gather, top);
  return all;
}

TEST_F(MissingParts, CostAScreenAtMost) {
  constexpr size_t kEach = 23;  // of all parts: which ones differs from screen to screen
  DataManager::TutorialUpgrade = 2;
  size_t part = 0;
  int closed = 0;
  for (int number = 0; number < 70; ++number) {
    UIName name = UIName(number);
    if (name == UIName::MAIN || !screenAsset(name) || !UIManager::IsBuilt(name)) continue;
    // part runs through the parts of all screens as if they were laid end to end. A screen with 50
    // parts loses number 0, then 23, then 46, one in each round; 69 - 50 = 19 is where the next
    // screen starts. If that one has only 10 parts, it loses none and hands on 9.
    for (;; part += kEach) {
      UIBase& screen = screens().GetUI(name, 1);
      std::vector<Object*> parts = allBelow(*screen.object);
      if (part >= parts.size()) {
        part -= parts.size();
        break;
      }
      SCOPED_TRACE(parts[part]->path());
      // Turns false once the object is destroyed, which tells below whether a failed ShowUI has
      // also done away with its screen.
      Ref<Object> shown = screen.object;
      destroy(*parts[part]);
      try {
        screens().ShowUI(name, kKeepTopBar, 1);
      } catch (const std::exception&) {  // as from a button
        ++closed;
        EXPECT_FALSE(shown);
      }
      frames(2);
      screens().HideAll();
      // A screen that opened in spite of the gap is destroyed here, so that GetUI builds a whole
      // one for the next round.
      if (shown) destroy(*shown);
      screens().ShowUI(UIName::MAIN, 0);
      frames(1);
      ASSERT_TRUE(this->shown(UIName::MAIN));
    }
  }
  EXPECT_GT(closed, 10);
  takeErrors();
}

TEST_F(MissingParts, LeaveNobodyInARunThatIsOver) {
  screens().HideAll();
  screens().controllerUI->Hide();  // as in a run
  destroy(*screens().GetUI(UIName::WIN).object->child("Buttons"));
  EXPECT_THROW(screens().ShowUI(UIName::WIN, 0), std::exception);
  EXPECT_FALSE(shown(UIName::WIN));
  // One frame is all the game gets to bring the player home after the failed ShowUI.
  frames(1);
  EXPECT_TRUE(shown(UIName::MAIN));
  takeErrors();
}

using MissingInABattle = WholeGameTest;
TEST_F(MissingInABattle, EndsItOnlyWhereNothingElseLeadsOn) {
  struct Case {
    UIName screen;
    const char* part;
    GameState after;
  };
  // A battle whose gift screen fails just plays on, while one whose pause screen fails ends in the
  // menu.
  for (const Case& c : {Case{UIName::INGAME_GIFT, "Plain", GameState::PLAYING}, {UIName::PAUSE, "Frame", GameState::MENU}}) {
    SCOPED_TRACE(nameOf(c.screen));
    GameManager::Instance()->PlayMode(GameMode::ADVENTURE, 2, false);
    frames(30);
    Object& broken = *screens().GetUI(c.screen, 1).object;
    broken.setActive(false);
    destroy(*broken.child(c.part));
    // GetUI has put the screen on the list. It is taken off again, so that the game itself has to
    // open it: by Escape, or by a chest that drops where the player stands.
    screens().RemoveActiveUI(c.screen);
    if (c.screen == UIName::PAUSE) {
      escape();
    } else {
      Object& chest = instantiate(Template::named("Units/Parts/Chest"), battle.Player->object->position(), 0, mapObject());
      chest.get<DropItemFlyIntoCharater>()->giftData = {RewardType::CHEST_DROP, 1};
    }
    pass(3);
    EXPECT_NE(takeErrors(), "");
    EXPECT_FALSE(shown(c.screen));
    EXPECT_EQ(battle.gameState(), c.after);
    EXPECT_FALSE(frozen());
  }
}
