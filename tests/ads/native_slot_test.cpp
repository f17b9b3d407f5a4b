// Places inside screens for native ads, and for other games until there are any.
#include "ads/native_slot.h"

#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "sdk/fir_helper.h"
#include "tests/data/player_fixture.h"

// Tests the place a native ad has inside a screen, which shows other games until an ad comes.
// SetUp() saves a list of two games, A and B, and slot() builds a wrapper with a view holding a
// name, a picture and a button. The tests then move the clock, report ad states or hide a slot,
// and look at the name shown and at whether the button takes taps. Slots on the screen together
// affect one another through their layers.
class NativeSlot : public PlayerTest {
 protected:
  void SetUp() override {
    PlayerTest::SetUp();
    promoGames::begin();
    saved::write("cf_game_promo", std::string(R"({"games":[
      {"name":"A","pkg":"a","appid":"","icon":"Icons/star","link":"","ad_h":"Icons/gem","des":"about A"},
      {"name":"B","pkg":"b","appid":"","icon":"Icons/star","link":"","ad_h":"Icons/gold","des":""}]})"));
  }
  AdsNativeWrapper& slot(int layer) {
    Object& object = make("Slot");
    // Inactive while it is put together, so that the wrapper starts with its view, layer and
    // refresh time already set.
    object.setActive(false);
    AdsNativeWrapper& made = object.add<AdsNativeWrapper>();
    Object& view = make("View", &object);
    view.setActive(false);
    AdsNativeObject& seen = view.add<AdsNativeObject>();
    seen.contentImg = &view.add<Image>();
    seen.headlineTxt = &make("Name", &view).add<Label>();
    seen.btntGame = &view.add<Button>();
    made.adNativeObject = &seen;
    made.layerObject = layer;
    // Less than the 20 seconds that a game stays at the least, so 15 seconds later the first game
    // must still be there.
    made.timeRefresh = 10;
    object.setActive(true);
    frames(3);
    return made;
  }
  static std::string name(AdsNativeWrapper& slot) { return slot.adNativeObject->headlineTxt->text; }
  static bool takesTaps(AdsNativeWrapper& slot) { return slot.adNativeObject->btntGame->enabled(); }
  void later(int seconds) {
    // The clock jumps ahead while the game itself runs for 1.1 seconds, enough for the slot to
    // notice that its time is up.
    clocks().utc += seconds * 1000;
    pass(1.1f);
  }
};

TEST_F(NativeSlot, ShowsOtherGamesInTurnUntilAnAdComes) {
  AdsNativeWrapper& one = slot(-1);
  ASSERT_TRUE(one.adNativeObject->object->active());
  EXPECT_EQ(name(one), "A");
  later(15);
  EXPECT_EQ(name(one), "A") << "none changes sooner than after 20 seconds";
  {
    Freeze pause;
    pause.hold();
    // A frozen game changes nothing, but the time still counts: one second after the pause ends, B
    // appears.
    later(30);
    EXPECT_EQ(name(one), "A");
  }
  later(1);
  EXPECT_EQ(name(one), "B");
  one.onNative(AD_State::AD_LOAD_OK);
  // Once an ad has loaded, its view takes the taps and the game's button is off. A later failure
  // doesn't bring the games back, even after a minute.
  EXPECT_TRUE(one.adNativeObject->adTakesTaps() && !takesTaps(one));
  one.onNative(AD_State::AD_LOAD_FAIL);
  later(60);
  EXPECT_FALSE(takesTaps(one)) << "the place stays the ad's";
}

TEST_F(NativeSlot, OnlyTheTopmostLayerTakesTaps) {
  // Layer -1 goes above layer 3. The two slots on 3 share a layer, so neither stands in the
  // other's way, and both get their taps back when the popup is hidden.
  AdsNativeWrapper &a = slot(3), &popup = slot(-1), &b = slot(3);
  EXPECT_TRUE(takesTaps(popup) && !takesTaps(a) && !takesTaps(b));
  popup.object->setActive(false);
  EXPECT_TRUE(takesTaps(a) && takesTaps(b));
}

TEST_F(NativeSlot, IsEmptyWithoutAGameToShow) {
  saved::write("cf_game_promo", std::string());
  // slot() makes the view inactive, so this checks that nothing has turned it on.
  EXPECT_FALSE(slot(-1).adNativeObject->object->active());
}
