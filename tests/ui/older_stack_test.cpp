/*
 * Drives two stacks, one of screens and one of popups. Of the screens only the top one is active,
 * and finishing it leads back to the one below. Popups lie over the screen with one shared shade
 * right beneath the topmost, and the screen has no control as long as one is open. The fixture
 * builds pages and popups by hand, inactive at first, and collects what their callbacks say in one
 * string, so that their order can be compared.
 */
#include "ui/older_stack.h"

#include "engine/core/time.h"
#include "engine/skeleton/clip_player.h"
#include "tests/engine/world_fixture.h"

namespace {
// Goes up and down by one, so that 1 means control was given once more than it was taken; a call
// made twice would show as 2 or -1.
class Page : public BaseScreen {
 public:
  int control = 0;
  void onEnableControl() override { ++control; }
  void onDisableControl() override { --control; }
};
}  // namespace
COMPONENT(Page, BaseScreen)

struct OlderStack : WorldTest {
  Page& page(const char* name) {
    Page& made = make(name, ScreenManager::Instance().object).add<Page>();
    made.object->setActive(false);
    // Keeps the object alive once it is hidden, so that a test can still look at it.
    made.isCache = true;
    return made;
  }
  BasePopup& popup(const char* name) {
    BasePopup& made = make(name, PopupManager::Instance().object).add<BasePopup>();
    made.object->setActive(false);
    made.isCache = true;
    return made;
  }
  void animate(StackedUI& one) {
    for (const char* part : {"Lid", "Glow"}) make(part, one.object);
    one.object->add<ClipPlayer>().clips = ClipData::named("Samples/chest");
    // One clip serves both ways, so coming and going each take length seconds.
    one.showClip = one.hideClip = "Open";
    length = one.get<ClipPlayer>()->length("Open");
    // An ASSERT in a helper leaves only the helper: the test that called it goes on.
    ASSERT_GT(length, 0.1f);
  }
  float length = 0;
  std::string said;
  StackedUI::Callback say(const char* what) {
    return [this, what] { said += what; };
  }
};

TEST_F(OlderStack, ScreensLeadBackToWhereOneCameFrom) {
  Page &a = page("A"), &b = page("B"), &c = page("C");
  a.Show();
  b.Show();
  c.Show();
  EXPECT_FALSE(a.isShowed() || b.isShowed());
  // The order was A, B, C and becomes A, C, B. So finishing B leads to C, and finishing C leads to
  // A.
  b.Show();  // further down already: it comes to the top, and nobody is lost
  EXPECT_FALSE(c.object->active());
  b.Finish(say("b"));
  EXPECT_EQ(ScreenManager::Instance().currentScreen(), &c);
  EXPECT_TRUE(c.object->active());
  c.Finish();
  EXPECT_TRUE(a.object->active());
  EXPECT_EQ(said, "b");
  EXPECT_EQ(a.control, 1);
  EXPECT_EQ(b.control, 0);
}

TEST_F(OlderStack, PopupsGoBeforeTheNextOneComes) {
  Page& screen = page("Screen");
  screen.Show();
  BasePopup &a = popup("A"), &b = popup("B"), &c = popup("C");
  Object& shade = *PopupManager::Instance().transparent;
  auto isAbove = [](Component& upper, Object& lower) { return upper.object->sibling() == lower.sibling() + 1; };
  animate(a);
  a.Show(say("a+"), say("a-"));
  EXPECT_EQ(screen.control, 0);
  EXPECT_TRUE(shade.active() && isAbove(a, shade));
  pass(length + 0.1f);
  // a has come in fully by now. This call sends it away, and b waits until its clip has ended,
  // hence "a-" before "b+".
  b.Show(say("b+"));
  EXPECT_FALSE(b.object->active()) << "a is still going";
  pass(length + 0.1f);
  EXPECT_EQ(said, "a+a-b+");
  EXPECT_FALSE(a.object->active());

  // With true as the third argument b stays open and c lies over it; the shade moves up beneath c,
  // and back beneath b once c is gone.
  c.Show({}, {}, true);
  EXPECT_TRUE(b.object->active() && isAbove(c, shade));
  EXPECT_TRUE(PopupManager::Instance().SequenceHidePopup());
  EXPECT_TRUE(isAbove(b, shade));
  EXPECT_EQ(screen.control, 0);
  // Destroyed without Hide, the last popup must still take the shade with it and give control back
  // to the screen.
  destroy(*b.object);
  EXPECT_FALSE(shade.active());
  EXPECT_EQ(screen.control, 1);
}

TEST_F(OlderStack, OneThatIsShownAgainWhileItGoesStays) {
  BasePopup& a = popup("A");
  animate(a);
  // Now the end of hiding destroys the popup, so a hide that went on after the second Show would
  // cost it its life.
  a.isCache = false;
  Ref<BasePopup> alive = a;
  a.Show();
  pass(1);
  a.Hide();
  pass(length / 2);
  a.Show();
  pass(2);
  ASSERT_TRUE(alive);
  EXPECT_TRUE(a.object->active());
  Freeze pause;
  pause.hold();
  a.Hide();
  EXPECT_FALSE(alive) << "clips would never end in a frozen game";
}
