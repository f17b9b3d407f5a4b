// How many of an offer a player can take: what he can pay, what is left, and what he types.
#include "menus/shop/trade_popup.h"

#include "data/data_manager.h"
#include "engine/ui/button.h"
#include "engine/ui/input_field.h"
#include "engine/ui/label.h"
#include "tests/ui/game_scene.h"

TEST_F(GameSceneTest, TradesAsManyAsCanBePaidAndAreLeft) {
  // The purse of this test. The popup reads and charges it only through the two functions passed
  // in open.
  int owned = 37, taken = 0;
  auto& popup = *screens().ShowUI<TradeItemPopup>(UIName::TRADEITEM, kKeepTopBar, 1);
  auto open = [&](int claimable) {
    // One trade costs 5 and gives 2 gems and 10 gold.
    popup.Initialized({5, {}, {{RewardType::GEM, 2}, {RewardType::GOLD, 10}}}, claimable,
                      {[&] { return owned; }, [&](int cost) { owned -= cost; }}, [&](int amount) { taken = amount; });
    frames(2);
  };
  auto type = [&](const std::string& text) {
    popup.textInput->ended(text);
    return popup.tradeAmount();
  };
  open(3);
  // 37 / 5 would pay for 7, but only 3 are left, so the smaller number counts.
  EXPECT_EQ(type("999"), 3);
  EXPECT_FALSE(popup.addAllTradeItem->interactable);
  EXPECT_EQ(type("0"), 1);
  EXPECT_EQ(type("-4"), 1);
  EXPECT_EQ(type("2x"), 1) << "no number changes nothing";
  popup.addAllTradeItem->press();
  EXPECT_EQ(popup.priceText->text, "15");
  int gems = DataManager::GetGem(), gold = DataManager::GetGold();
  // The second press must do nothing: 37 - 3 * 5 leaves 22, not 7.
  popup.buyButton->press();
  popup.buyButton->press();
  EXPECT_EQ(taken, 3);
  EXPECT_EQ(owned, 22) << "paid once";
  EXPECT_EQ(DataManager::GetGem() - gems, 6);
  EXPECT_EQ(DataManager::GetGold() - gold, 30);

  // Less than the price of one. Here even a typed 1 becomes 0, although the lowest amount is
  // otherwise 1.
  owned = 4;
  popup.object->setActive(true);
  open(9);
  EXPECT_EQ(type("1"), 0);
  popup.buyButton->press();
  EXPECT_EQ(owned, 4) << "nothing for nothing";
}
