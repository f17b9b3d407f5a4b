/*
 * Runs the real game scene and opens, hides and refreshes its screens through one manager, along
 * with the top bar, the toasts and the curtain that hang on it. Each test starts with the home
 * screen open and moves time on by frames or seconds, since animations, refreshes and toasts go on
 * only then. The manager keeps a list of screens, and being on it isn't the same as being visible.
 * Several tests break, destroy or interrupt a screen on purpose to see that the others carry on.
 */
#include "data/data_manager.h"
#include "engine/core/log.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/kit.h"
#include "engine/ui/label.h"
#include "engine/ui/lists.h"
#include "engine/ui/pointing.h"
#include "engine/ui/rect.h"
#include "home/main_ui.h"
#include "sdk/languages.h"
#include "sdk/plugin.h"
#include "sdk/sdk_manager.h"
#include "tests/temporary_folder.h"
#include "tests/ui/game_scene.h"
#include "ui/bars.h"
#include "ui/curtain.h"
#include "ui/toast.h"
#include "ui/watch_film.h"

namespace {
struct Screens : GameSceneTest {};

// A screen that does something while all screens refresh, and counts how often it is shown.
class MeddlingScreen : public UIBase {
 public:
  std::function<void()> onRefresh;
  // Shared by all instances and kept from test to test, so whoever counts sets it to 0 first.
  inline static int shown = 0;
  void Show() override { ++shown; }
  void RefreshUI() override {
    if (onRefresh) onRefresh();
  }
};
COMPONENT(MeddlingScreen, UIBase)
}  // namespace

TEST_F(Screens, HomeIsOpenFromTheStart) {
  EXPECT_TRUE(shown(UIName::MAIN));
  EXPECT_TRUE(screens().topUI->object->activeInTree());
  EXPECT_TRUE(screens().controllerUI->object->activeInTree());
}

TEST_F(Screens, ATabHidesTheOneBefore) {
  screens().ShowUI(UIName::UPGRADE, 0);
  EXPECT_FALSE(shown(UIName::MAIN));
  EXPECT_TRUE(shown(UIName::UPGRADE));
  screens().ShowUI(UIName::MAIL, 0);  // no tab: it lies above
  EXPECT_TRUE(shown(UIName::UPGRADE));
}

TEST_F(Screens, AreListedOnceAndStandInFront) {
  UIBase& mail = screens().ShowUI(UIName::MAIL);
  screens().ShowUI(UIName::SETTING);
  // Showing it again moves it to the end of its siblings, in front of SETTING, but doesn't list it
  // twice: a single HideUI is enough to take it off.
  screens().ShowUI(UIName::MAIL);
  EXPECT_EQ(mail.object->parent()->children().back(), mail.object);
  screens().HideUI(UIName::MAIL);
  EXPECT_EQ(screens().GetUIActive(UIName::MAIL), nullptr);
}

TEST_F(Screens, WaitingGiftsAndTheCurtainLieAboveAllOthers) {
  // Names the screen that a touch in the middle would meet. It lets a frame pass first, so that
  // what was just opened or closed counts, then climbs from the frontmost element to the screen
  // that holds it.
  auto top = [this] {
    frames(1);
    return nameOf(elementsAt(canvasToScreen({0, 0})).front()->getInParents<UIBase>()->uiName);
  };
  screens().ShowUI(UIName::LOADING);
  DataManager::showGifts({}, false, {});
  // Opened last, and still it must not cover the gifts.
  screens().ShowUI(UIName::LUCKY_SPIN, kKeepTopBar, 2);
  EXPECT_EQ(top(), "GIFTPOPUP");
  screens().HideUI(UIName::GIFTPOPUP);
  EXPECT_EQ(top(), "LOADING");
  UIChangeScene::cover([] { DataManager::showGifts({}, false, {}); });
  // The curtain calls its function about half a second after it starts and is gone before 1.4 s.
  // So at 0.7 s the gifts are open behind it, and at 1.7 s they are in front.
  pass(0.7f);
  EXPECT_EQ(top(), "ChangeScene");
  pass(1);
  EXPECT_EQ(top(), "GIFTPOPUP");
}

TEST_F(Screens, AreFetchedWithoutShowing) {
  UIBase& mail = screens().GetUI(UIName::MAIL);
  EXPECT_FALSE(mail.object->active());
  // GetUIActive finds a screen that was only fetched: it asks whether it is on the list, not
  // whether it is seen.
  EXPECT_EQ(screens().GetUIActive(UIName::MAIL), &mail);
}

TEST_F(Screens, ShownAgainWhileTheyLeaveStay) {
  UIBase& mail = screens().ShowUI(UIName::MAIL);
  // With true it leaves by an animation, which is still running 0.2 s later. Showing it then has
  // to call that off, or its end would switch the screen off again.
  mail.Hide(true);
  pass(0.2f);
  EXPECT_TRUE(mail.object->active());
  screens().ShowUI(UIName::MAIL);
  pass(1);
  EXPECT_TRUE(shown(UIName::MAIL));
}

TEST_F(Screens, MayHideEachOtherWhileAllRefresh) {
  UIBase& mail = screens().ShowUI(UIName::MAIL);
  auto& meddler = mail.object->add<MeddlingScreen>();
  // A hidden screen is no longer kept, so HideAll may take the mail screen away, and the meddler
  // on it, while the meddler's own RefreshUI is still running.
  mail.isCache = false;
  screens().ShowUI(UIName::SETTING);
  meddler.onRefresh = [this] { screens().HideAll(); };
  meddler.RefreshUI();
  screens().RefreshUI();
  EXPECT_EQ(screens().GetUIActive(UIName::SETTING), nullptr);
}

TEST_F(Screens, ShowWhatHasChangedOnceNothingIsHeldBack) {
  auto films = [this] { return screens().GetUIActive<MainUI>(UIName::MAIN)->countFreeGem->text; };
  DataManager::CountFreeGemInDay = 3;
  frames(1);
  EXPECT_EQ(films(), "3/5");
  DataManager::TutorialSpinSMC = 0;  // a free turn
  UIBase& slots = screens().ShowUI(UIName::SLOTMACHINE, kKeepTopBar, 1);
  frames(1);
  slots.object->child("Middle/Machine/Buttons/Free")->get<Button>()->press();
  // While one screen holds back, no other refreshes either: the home screen goes on saying 3/5
  // although the value is 2, and catches up when the reels stand still.
  EXPECT_TRUE(slots.holdsBack());
  DataManager::CountFreeGemInDay = 2;
  pass(1);
  EXPECT_EQ(films(), "3/5") << "the reels still turn";
  pass(6);
  EXPECT_EQ(films(), "2/5");
}

TEST_F(Screens, ThatFailKeepNoOtherFromShowingWhatHasChanged) {
  screens().HideAll();
  // Shown ahead of the home screen, so that the one that fails is already there when home is due
  // to refresh.
  UIBase& mail = screens().ShowUI(UIName::MAIL, kKeepTopBar, 1);
  auto& home = *screens().ShowUI<MainUI>(UIName::MAIN, 0);
  frames(1);
  // Without its list the mail screen fails in RefreshUI. That must end up in the log under its
  // name and not stop the round.
  destroy(*mail.object->getInChildren<RecycleList>()->object);
  DataManager::CountFreeGemInDay = 3;
  frames(1);
  EXPECT_EQ(home.countFreeGem->text, "3/5");
  EXPECT_NE(takeErrors().find("RefreshUI of MAIL"), std::string::npos);
}

TEST_F(Screens, GiveWayToThePanelBeforeThem) {
  auto& before = make("Before", screens().rootOb[0].get()).add<MeddlingScreen>();
  MeddlingScreen::shown = 0;
  UIBase& mail = screens().ShowUI(UIName::MAIL);
  // Hiding a screen shows its previousPanel, so the count goes from 0 to 1.
  mail.previousPanel = &before;
  mail.Hide();
  EXPECT_EQ(MeddlingScreen::shown, 1);
  screens().ShowUI(UIName::MAIL);
  world().clear();  // nothing is shown again while all ends
  EXPECT_EQ(MeddlingScreen::shown, 1);
}

TEST_F(Screens, HideAllCopesWithDestroyedOnes) {
  // Destroyed without being hidden, so nobody has told the manager to take it off the list.
  destroy(*screens().ShowUI(UIName::MAIL).object);
  screens().ShowUI(UIName::SETTING);
  screens().HideAll();
  EXPECT_EQ(screens().GetUIActive(UIName::SETTING), nullptr);
  EXPECT_TRUE(screens().ShowUI(UIName::MAIL).object->active());  // a fresh one
}

TEST_F(Screens, TheTopBarKeepsHidesOrChangesItsGroup) {
  TopUI& bar = *screens().topUI;
  screens().ShowUI(UIName::MAIL, kHideTopBar);
  EXPECT_FALSE(bar.object->active());
  EXPECT_TRUE(shown(UIName::MAIN));  // hiding the bar leaves the home screen on the list
  // Keeping means leaving the bar as it is: it was hidden, so it stays hidden. A number, as below,
  // brings it back with the group of that number.
  screens().ShowUI(UIName::MAIL, kKeepTopBar);
  EXPECT_FALSE(bar.object->active());
  screens().ShowUI(UIName::MAIL, 1);
  EXPECT_TRUE(bar.object->child("evoCard")->active());
}

TEST_F(Screens, TheTopBarEndsAtTheLatestAmount) {
  pass(0.1f);
  DataManager::OnAddCoin(0, 100, 0.5f, false);
  // Comes while the first amount is still being counted up over half a second. That count must not
  // run on and leave 100 in the end.
  DataManager::OnAddCoin(100, 150, 0, false);
  pass(2);
  EXPECT_EQ(screens().topUI->coin->number->text, "150");
}

TEST_F(Screens, ATopBarThatWasHiddenShowsWhatIsOwned) {
  DataManager::AddCoin(70, 0.5f, "test", true);
  // Hides the bar while it is still counting up to 70; shown again, it has to catch up with what
  // is owned.
  screens().SetTopUI(false);
  pass(1);
  screens().SetTopUI(true);
  pass(1);
  EXPECT_EQ(screens().topUI->coin->number->text, "70");
}

TEST_F(Screens, SettingsNameTheLanguageThatShowsWhateverTheDeviceSpeaks) {
  MutilLanguage::Instance().setLang("de");
  Object& settings = *screens().ShowUI(UIName::SETTING).object;
  EXPECT_EQ(settings.child("Frame/Body/Language/Next")->getInChildren<Label>()->text, "English");
  // The language belongs to a single shared object and would stay for the tests that follow.
  MutilLanguage::Instance().setLang("default");
}

// --- toasts ------------------------------------------------------------------------------------------------------------------------------
static int toastsMoving(UIToast& toasts) {
  int moving = 0;
  for (HoldToast* toast : toasts.object->all<HoldToast>()) moving += toast->moving();
  return moving;
}
// The first note comes at 0 s, and the one at 0.5 s is refused. ShowToast knows no such wait, only
// that the same words don't come twice, so "yes" and "no" make it 3. At 1.1 s a note may come
// again, which makes 4, all still moving.
TEST_F(Screens, ToastsComeAtOnceAndNotesAtMostOnceASecond) {
  UIToast& toasts = *screens().uiToast;
  pass(1);
  toasts.GetNoti("ok");
  pass(0.5f);
  toasts.GetNoti("ok");
  EXPECT_EQ(toastsMoving(toasts), 1);
  for (const char* text : {"yes", "no", "no"}) screens().ShowToast(text);
  EXPECT_EQ(toastsMoving(toasts), 3) << "the same words don't lie over each other";
  pass(0.6f);
  toasts.GetNoti("ok");
  EXPECT_EQ(toastsMoving(toasts), 4);
  Freeze pause;
  pause.hold();
  pass(2);
  EXPECT_EQ(toastsMoving(toasts), 0) << "they go on while the battle stands still";
}
TEST_F(Screens, InterruptedToastsAreUsedAgain) {
  UIToast& toasts = *screens().uiToast;
  for (int i = 0; i < 4; ++i) {
    // Longer than the second that must lie between two notes, so that each round really shows one.
    pass(1.1f);
    toasts.GetNoti("ok");
    pass(0.2f);
    // Switching the object off stops a toast halfway, before it has come to its end. It must still
    // be free for the next note, or each round would add a copy.
    toasts.object->setActive(false);
    toasts.object->setActive(true);
  }
  EXPECT_LE(toasts.object->all<HoldToast>().size(), 2u);  // the example and one copy
}
TEST_F(Screens, ASignShowsAsLongAsNothingCanBeSaved) {
  TemporaryFolder data;
  // A folder, and not an empty one, takes the name of the file that the database writes beside
  // itself, so nothing can be saved until it is removed.
  std::filesystem::create_directories(data.path + "/settings.db-wal/in the way");
  settings().open(data.path);
  frames(1);
  EXPECT_TRUE(screens().uiToast->notSaved->active());
  EXPECT_NE(takeErrors(), "");
  std::filesystem::remove_all(data.path + "/settings.db-wal");
  clocks().real += 10;
  settings().set("gold", 5);
  settings().flush();
  frames(1);
  EXPECT_FALSE(screens().uiToast->notSaved->active());
  // The settings outlive this test, but the folder they were opened in belongs to it.
  settings().close();
}

TEST_F(Screens, AQuestionShowsTheButtonsThatDoSomething) {
  UIToast& toasts = *screens().uiToast;
  int yes = 0;
  // The left button is given nothing to do and therefore stays hidden.
  toasts.ShowPopNoti("ok", "", {}, [&] { ++yes; });
  EXPECT_FALSE(toasts.btnLeft->object->active());
  toasts.btnRight->press();
  EXPECT_EQ(yes, 1);
  EXPECT_TRUE(toasts.popupNoti->active());  // whoever asked closes it
}
TEST_F(Screens, EscapeClosesAPopupOfTheServices) {
  addFilms();
  SDKManager::Instance()->showRate();
  frames(2);
  auto top = [] { return elementsAt(canvasToScreen({0, 0})).front()->path(); };
  EXPECT_NE(top().find("PopupRate"), std::string::npos);
  escape();
  EXPECT_EQ(top().find("PopupRate"), std::string::npos);
  EXPECT_TRUE(shown(UIName::MAIN));
}

TEST_F(Screens, EscapeLeavesAFilmAndNotTheScreenBelow) {
  addFilms();
  screens().ShowUI(UIName::SETTING);
  // Leaving early must not count as watching, so the callback that would bring the reward may not
  // run.
  watchFilm("shop", [] { FAIL() << "it wasn't watched to its end"; });
  pass(2);
  ASSERT_EQ(pluginViews, 1);
  escape();
  pass(5);
  EXPECT_EQ(pluginViews, 0);
  EXPECT_TRUE(shown(UIName::SETTING));
}

TEST_F(Screens, EscapeRefusesAQuestionAndLeavesTheScreenBelow) {
  UIToast& toasts = *screens().uiToast;
  screens().ShowUI(UIName::SETTING);
  // Escape stands for the left button. The question is closed by that button's own function, not
  // by Escape itself.
  toasts.ShowPopNoti(
      "ok", "", [&] { toasts.HidePopupNoti(); }, [] { FAIL() << "it was confirmed"; });
  escape();
  EXPECT_FALSE(toasts.popupNoti->active());
  EXPECT_TRUE(shown(UIName::SETTING));
}

// --- curtain -----------------------------------------------------------------------------------------------------------------------------
TEST_F(Screens, TheCurtainChangesThemWhileItIsClosed) {
  auto* curtain = screens().GetUI<UIChangeScene>(UIName::ChangeScene, 2);
  int calls = 0;
  Freeze pause;  // as by Escape, when a battle begins behind it: it must open all the same
  // Runs between 0.4 and 0.6 s, when the halves have met and nothing behind can be seen. It
  // freezes the game and then fails; the curtain must log the mistake, open in spite of both and
  // be gone by 1.4 s.
  curtain->onWait = [&] {
    ++calls;
    pause.hold();
    EXPECT_NEAR(curtain->imgLeft->at.x, 0, 1);
    throw std::runtime_error("a mistake behind the curtain");
  };
  curtain->Show();
  pass(0.4f);
  EXPECT_EQ(calls, 0);
  pass(0.2f);
  EXPECT_EQ(calls, 1);
  EXPECT_NE(takeErrors().find("a mistake behind the curtain"), std::string::npos);
  pass(0.8f);
  EXPECT_FALSE(curtain->object->active());
}
