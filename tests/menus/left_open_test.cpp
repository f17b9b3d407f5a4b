// What stands open in the menus when a battle begins.
#include "battle/run/game_manager.h"
#include "engine/ui/button.h"
#include "menus/offers/gift_codes.h"
#include "menus/offers/promo_manager.h"
#include "server/standin/standin.h"
#include "tests/battle/whole_game_fixture.h"

// Each test leaves something open or under way, begins a battle and looks at what is still there.
class LeftOpen : public WholeGameTest {
 protected:
  void TearDown() override {
    StandIn::test = ServerTest::ok;
    WholeGameTest::TearDown();
  }
  Object* offer() { return screens().rootOb.at(2)->child("OfferPopup"); }
  // The menus are hidden before the mode starts; an offer hangs apart from them and has to go as
  // well.
  void fight() {
    screens().HideAll();
    GameManager::Instance()->PlayMode(GameMode::ADVENTURE, 1, false);
  }
};

TEST_F(LeftOpen, AnOfferGoesWhenABattleBegins) {
  PromoManager::ShowPopupPromo(*PromoManager::of(PromoType::StarterPack));
  pass(0.1f);
  ASSERT_TRUE(offer());
  fight();
  pass(0.1f);
  EXPECT_FALSE(offer());
}

TEST_F(LeftOpen, TheSlotMachineGoesWhileItTurns) {
  UIBase& slots = screens().ShowUI(UIName::SLOTMACHINE, 0);
  pass(0.1f);
  int gems = 100;
  DataManager::AddGem(gems, 0, "test", true);
  slots.object->child("Machine/Buttons/Gems")->get<Button>()->press();
  pass(0.1f);
  // The gems are gone, so the machine really turns when the battle begins. The wait then outlasts
  // the turn, whose gifts must not pop up.
  ASSERT_LT(DataManager::GetGem(), gems);
  fight();
  pass(4);
  EXPECT_FALSE(slots.object->activeInTree());
  EXPECT_FALSE(shown(UIName::GIFTPOPUP));
}

TEST_F(LeftOpen, ALateGiftCodeDoesntCoverTheBattle) {
  // The answer comes only after the battle has begun. The gold must still be credited, but without
  // the popup.
  StandIn::test = ServerTest::late;
  screens().ShowUI(UIName::EVENT, 0);
  int gold = DataManager::GetGold();
  giftCodes::redeem("HELLOTANK", [](giftCodes::Outcome) {});
  fight();
  pass(12);
  EXPECT_GE(DataManager::GetGold(), gold + 1000);
  EXPECT_FALSE(shown(UIName::GIFTPOPUP));
}
