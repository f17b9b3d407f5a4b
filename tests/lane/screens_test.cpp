// What the player sees of a lane battle, and what his finger does there.
#include "account/account.h"
#include "account/stored_users.h"
#include "battle/level/level_manager.h"
#include "battle/presentation/camera_controller.h"
#include "data/data_manager.h"
#include "engine/app/robot.h"
#include "engine/stage/camera.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/lists.h"
#include "lane/battle_ui.h"
#include "lane/deck.h"
#include "lane/deck_ui.h"
#include "lane/lobby_ui.h"
#include "lane/match.h"
#include "lane/tank_card.h"
#include "sdk/game_res.h"
#include "tests/ui/game_scene.h"

// Drives the game by finger and button. The input is shared by the tests, so it is cleared both
// before and after each of them.
class LaneScreens : public GameSceneTest {
 protected:
  void SetUp() override {
    GameSceneTest::SetUp();
    input() = Input();
  }
  void TearDown() override {
    input() = Input();
    GameSceneTest::TearDown();
  }
  // Starts a new round of input after each frame, so that a press or a lift belongs to one frame.
  void live(int n = 1) {
    for (int i = 0; i < n; ++i) frames(1), input().beginFrame();
  }
  // Returns where the view's middle is afterwards.
  float drag(vec2 from, vec2 to) {
    constexpr int kSteps = 10;
    input().pressPointer(0, from, true), live();
    // The finger goes in ten steps with a frame after each, as a real one would: from 960 to 100
    // that is 86 pixels at a time. A single jump would leave out the frames in between.
    for (int i = 1; i <= kSteps; ++i) input().movePointer(0, from + (to - from) * (float(i) / kSteps)), live();
    // The 60 frames after lifting let the view come to rest before its place is read.
    input().liftPointer(0), live(60);
    return CameraController::Instance()->cameraMain->object->position().x;
  }
};

TEST_F(LaneScreens, AFingerMovesTheViewToTheEndsOfTheLaneButNotFromACard) {
  constexpr float kMiddle = 30, kFree = 4, kEnough = 0.1f;  // units
  Robot::act("match");
  live(5);
  screens().GetUIActive<UIGameplayeModeCommander>(UIName::GAMEPLAY_COMMANDER)->btnSkip->press();
  live(90);
  // This drag begins on the cards at the bottom. It goes far to the side, but the view must stay
  // at 30.
  EXPECT_NEAR(drag({960, 150}, {300, 600}), kMiddle, kEnough);
  // Pulling to the left moves the view to the right, up to 34. The next drag starts from there and
  // must cross the whole way to 26, stopping at each end although the finger goes further.
  EXPECT_NEAR(drag({960, 600}, {100, 600}), kMiddle + kFree, kEnough);
  EXPECT_NEAR(drag({960, 600}, {1900, 600}), kMiddle - kFree, kEnough);
}

TEST_F(LaneScreens, ATapCountsThatComesAMomentTooEarly) {
  Robot::act("match"), live(5);
  auto& screen = *screens().GetUIActive<UIGameplayeModeCommander>(UIName::GAMEPLAY_COMMANDER);
  screen.btnSkip->press(), live(90);
  auto& side = dynamic_cast<LevelDataModeCommander&>(*LevelManager::Instance()->currentMap).sides[0];
  LevelDataModeCommander::Card& card = side.cards[0];
  // The tap with 3 mana missing comes first and must be forgotten: no tank after 60 frames. With
  // 0.4 missing the mana grows enough shortly after the tap, and the one tank comes.
  for (float missing : {3.0f, 0.4f}) {
    // Lifts the card's rest, so that mana is the one thing in the way.
    card.canSpawn = true;
    side.curMana = float(card.manaSpawn) - missing;
    screen.m_holdCard->item(0).get<Button>()->press(), live(60);
    EXPECT_EQ(side.tanks.size(), missing < 1 ? 1u : 0u) << missing;
  }
}

TEST_F(LaneScreens, NoMenuStaysOpenOverAMatch) {
  screens().ShowUI(UIName::DAILY_GIFT, 0, 1), live(5);
  Robot::act("match"), live(5);
  EXPECT_TRUE(shown(UIName::GAMEPLAY_COMMANDER));
  EXPECT_FALSE(shown(UIName::DAILY_GIFT));
}

TEST_F(LaneScreens, AMatchThatIsLeftByClosingTheGameIsLostOnce) {
  Robot::act("match");
  live(60);
  // The match is cut off without leave(), as when the game is closed, so the defeat has to be
  // found afterwards from what was stored.
  world().clear();
  auto loading = loadScene("Scenes/Game");
  while (!loading->done) live();
  // The defeat is counted by the time the menu is open. Opening it a second time must not count it
  // again.
  for (int i = 0; i < 2; ++i) {
    screens().ShowUI(UIName::MODE_COMMANDER, 0), live(5);
    EXPECT_EQ(int(DataManager::loseStreakCM), 1);
    screens().HideUI(UIName::MODE_COMMANDER), live(5);
  }
}

TEST_F(LaneScreens, ACardShowsRankAndEvolutionAlsoWhenItIsUsedAgain) {
  TankCardUI& card = *instantiate(Template::named("Prefabs/UI/TankCard"), screens().object).get<TankCardUI>();
  struct Case {
    Rality rank;
    int evolution, stars, second;
  };
  // The same card is filled three times, from many stars to few and to many again. Stars left over
  // from the tank before would show in the second row, with 1 star and none of the second sort.
  for (Case c : {Case{Rality::SSS, 3, 5, 3}, {Rality::D, 1, 1, 0}, {Rality::S, 2, 5, 1}}) {
    auto tank = std::ranges::find(PlayerTank::all(), c.rank, &Tank::rality);
    card.Init({tank->rewardType, 20, c.evolution});
    int second = 0;
    for (int i = 0; i < card.holdStar->count(); ++i) second += card.holdStar->item(i).get<Image>()->picture.path() == "Icons/star-second";
    EXPECT_EQ(card.holdStar->count(), c.stars);
    EXPECT_EQ(second, c.second);
  }
}

TEST_F(LaneScreens, TheDeckMissesAStrongerTankUntilItIsIn) {
  auto& tanks = PlayerTank::all();
  // Unlocked tanks go into the deck while there is room, so these five fill it. The third is at
  // level 1 to be the clear weakest.
  for (size_t i = 0; i < 5; ++i) {
    tanks[i].UnLock();
    tanks[i].level() = i == 2 ? 1 : 10;
  }
  EXPECT_FALSE(strongerStaysOut());
  Tank& strong = tanks.back();
  strong.UnLock();  // the deck is full
  strong.level() = 30;
  EXPECT_TRUE(strongerStaysOut());
  std::vector<int> deck = DataManager::GetCurrentListCardTank();
  // Swaps the strong tank in for the weakest at the same place, so the deck stays at five.
  std::ranges::replace(deck, int(tanks[2].rewardType), int(strong.rewardType));
  DataManager::SetCurrentListCardTank(deck);
  EXPECT_FALSE(strongerStaysOut()) << "the weakest made room";
  tanks[5].UnLock();
  tanks[5].level() = 11;
  EXPECT_FALSE(strongerStaysOut()) << "all fight as one: that changes next to nothing";
  deck.pop_back();
  DataManager::SetCurrentListCardTank(deck);
  EXPECT_FALSE(strongerStaysOut()) << "there is room, but for nobody stronger";
}

TEST_F(LaneScreens, OpponentsAreChosenForTheDeckAsItIsNow) {
  for (size_t i : {1, 2}) PlayerTank::all()[i].UnLock();
  account::postDataUser(false), live(60);
  // Counts the cards in the record on the server and not in the game, because opponents are chosen
  // by what the server knows. Init() turns the stored text into tanks first.
  auto cards = [] {
    DataUserInfor known = storedUser(GameRes::PlayerId()).value();
    known.Init();
    return deckOf(known.tanks).size();
  };
  ASSERT_EQ(cards(), 3u);
  auto& lobby = *screens().ShowUI<UIModeCommander>(UIName::MODE_COMMANDER, 0);
  live(5);
  lobby.uiChooseTank->Show(), live(5);
  lobby.uiChooseTank->cards->item(1).get<Button>()->press(), live(5);
  // The test doesn't post the deck again. Changing it on the screen has to send it, or the server
  // would still count 3.
  lobby.uiChooseTank->Hide(), live(60);
  EXPECT_EQ(cards(), 2u);
}
