/*
 * Checks the interface elements by building small trees from JSON and touching them with simulated
 * fingers. build() hangs a tree under the canvas made in SetUp() unless it gets another parent.
 * press(), move() and lift() put one pointer event into the shared input state and run a frame on
 * it, so a test is a series of touches followed by a look at the result. Positions are in canvas
 * units, with zero in the middle and y upwards.
 */
#include "engine/core/json.h"
#include "engine/core/log.h"
#include "engine/input/input.h"
#include "engine/stage/camera.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/control_button.h"
#include "engine/ui/follow.h"
#include "engine/ui/image.h"
#include "engine/ui/input_field.h"
#include "engine/ui/joystick.h"
#include "engine/ui/label.h"
#include "engine/ui/layout.h"
#include "engine/ui/lists.h"
#include "engine/ui/motion.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/slider.h"
#include "tests/engine/world_fixture.h"

namespace {
class UiTest : public WorldTest {
 protected:
  void SetUp() override {
    WorldTest::SetUp();
    setScreenSize({1920, 1080});
    input() = Input();
    canvas = &make("Canvas");
    canvas->add<Canvas>();
  }
  void TearDown() override {
    input() = Input();
    WorldTest::TearDown();
    setScreenSize({1920, 1080});
  }

  // The tree parsed from the JSON is just a pattern that dies when build() returns; instantiate()
  // makes the copy that joins the world, and the reference handed back is to that copy.
  Object& build(const char* json, Object* parent = nullptr) {
    std::unique_ptr<Object> original(buildObject(parseJson(json, "test"), "test", "Built"));
    return instantiate(*original, parent ? parent : canvas);
  }
  // The world runs on the input the test has just set, and beginFrame() follows. What is set after
  // a frame() reaches the world in the next one.
  void frame() {
    world().frame();
    input().beginFrame();
  }
  void press(vec2 at, int finger = 0) { input().pressPointer(finger, canvasToScreen(at), true), frame(); }
  void move(vec2 at, int finger = 0) { input().movePointer(finger, canvasToScreen(at)), frame(); }
  void lift(int finger = 0) { input().liftPointer(finger), frame(); }
  void tap(vec2 at) { press(at), lift(); }

  Object* canvas = nullptr;
};
}  // namespace

TEST_F(UiTest, RectanglesLieWhereTheirAnchorsSay) {
  Object& parent = build(R"({ "Rect": { "at": [100, 50], "size": [400, 200] } })");
  struct {
    const char* rect;
    vec2 middle, size;  // seen from the parent's middle
  } cases[] = {
      {R"({ "size": [40, 20] })", {0, 0}, {40, 20}},
      {R"({ "anchors": "top", "at": [0, -10], "size": [40, 20] })", {0, 80}, {40, 20}},
      {R"({ "anchors": "bottomRight", "at": [-10, 10], "size": [40, 20] })", {170, -80}, {40, 20}},
      {R"({ "anchors": "topRight", "pivot": [0.5, 0.5], "size": [40, 20] })", {200, 100}, {40, 20}},
      {R"({ "anchors": "stretch", "margin": 15 })", {0, 0}, {370, 170}},
      {R"({ "anchors": "stretch", "margin": [10, 20, 30, 40], "at": [5, 0] })", {-5, -10}, {360, 140}},
      {R"({ "anchors": "stretchTop", "at": [0, -5], "size": [0, 30] })", {0, 80}, {400, 30}},
      {R"({ "anchors": [0.25, 0, 0.75, 1] })", {0, 0}, {200, 200}},
  };
  // The pivot goes with the anchors unless it is given: "top" with at -10 and a height of 20 has
  // its middle at 100 - 10 - 10 = 80, while "topRight" with a pivot of 0.5 has it on the corner
  // itself. The four margins are left, bottom, right, top: 10 and 30 leave 360 of 400 and move the
  // middle by -10, which the 5 of "at" makes -5.
  for (auto& c : cases) {
    Object& object = build((std::string(R"({ "Rect": )") + c.rect + "}").c_str(), &parent);
    EXPECT_EQ(vec2(object.localPosition()), c.middle) << c.rect;  // at once, without a frame
    EXPECT_EQ(object.get<Rect>()->fullSize(), c.size) << c.rect;
    EXPECT_EQ(object.position(), c.middle + vec2(100, 50)) << c.rect;
  }
  // The children follow with the next frame. The right edge is now at 300, so the third child
  // stands at 300 - 10 - 20 = 270.
  parent.get<Rect>()->size = {600, 200};
  frame();
  EXPECT_EQ(vec2(parent.children()[1]->localPosition()), vec2(0, 80));
  EXPECT_EQ(vec2(parent.children()[2]->localPosition()), vec2(270, -80));
}

TEST_F(UiTest, WideScreensKeepTheHeightAndTabletsTheWidth) {
  struct {
    vec2 pixels, canvas;
  } cases[] = {{{1920, 1080}, {1920, 1080}},
               {{2400, 1080}, {2400, 1080}},
               {{1440, 1080}, {1920, 1440}},
               {{960, 540}, {1920, 1080}},
               {{800, 480}, {1920, 1152}}};
  // One canvas unit is the smaller of width / 1920 and height / 1080 in pixels. For 800 by 480
  // that is 800 / 1920, so the 480 pixels become 1152 units.
  for (auto& c : cases) {
    setScreenSize(c.pixels);
    EXPECT_EQ(canvasSize(), c.canvas);
    EXPECT_EQ(canvasToScreen({0, 0}), c.pixels * 0.5f);
    EXPECT_EQ(screenToCanvas(c.pixels), c.canvas * 0.5f);
  }
}

TEST_F(UiTest, PopupsAreLargerOnTabletsAndFollowTheFinger) {
  Object& popup = build(R"({ "Rect": { "anchors": "stretch" }, "Enlarge": { "needs": [140, 1080], "frame": "Frame" }, "children": [
    { "name": "Frame", "Rect": { "size": [1000, 900] }, "children": [
      { "name": "List", "Rect": { "size": [400, 500] }, "Image": {}, "ScrollView": {},
        "children": [ { "name": "Content", "Rect": { "anchors": "stretchTop", "size": [0, 2000] } } ] } ] } ] })");
  struct {
    vec2 pixels;
    float frame, scale;
  } cases[] = {{{1920, 1080}, 1000, 1}, {{2400, 1080}, 1000, 1}, {{1440, 1080}, 1460, 1.2f}, {{1440, 1080}, 1000, 4 / 3.0f}};
  Rect& frameRect = *popup.child("Frame")->get<Rect>();
  // The scale is the smaller of canvas height / 1080 and canvas width / (frame width + 140). At
  // 1440 by 1080 pixels the canvas is 1920 by 1440: a frame of 1460 gives 1920 / 1600 = 1.2, while
  // one of 1000 is held by the height at 1440 / 1080.
  for (auto& c : cases) {
    setScreenSize(c.pixels);
    frameRect.size.x = c.frame;
    frame();
    EXPECT_NEAR(popup.scale().x, c.scale, 1e-4f);
    EXPECT_NEAR(popup.get<Rect>()->fullSize().x * c.scale, canvasSize().x, 0.01f);  // its edges stay those of the screen
  }
  // The last case still stands, with a scale of 4/3. The finger goes 300 canvas units, which are
  // 225 inside the popup, so the content stays under the finger.
  press({0, 0});
  for (int i = 1; i <= 5; ++i) move({0, i * 60});
  EXPECT_NEAR(popup.child("Frame/List")->get<ScrollView>()->offset().y, 300 / (4 / 3.0f), 0.01f);
  lift();
}

// A copy of something that already stood somewhere follows its new parent; something placed on purpose stays there.
TEST_F(UiTest, CopiesAndMovedObjectsFindTheirPlace) {
  Object& small = build(R"({ "Rect": { "size": [100, 100] } })");
  Object& large = build(R"({ "Rect": { "at": [300, 0], "size": [500, 500] } })");
  Object& corner = build(R"({ "Rect": { "anchors": "topRight", "size": [10, 10] } })", &small);
  // In the small parent the middle was at 50 - 5 = 45; the copy has to work its place out anew,
  // 250 - 5 = 245.
  EXPECT_EQ(vec2(instantiate(corner, &large).localPosition()), vec2(245, 245));
  EXPECT_EQ(instantiate(corner, vec2(310, 20), 0, &large).position(), vec2(310, 20));
  vec2 before = corner.position();
  corner.setParent(&large);
  frame();
  EXPECT_EQ(corner.position(), before);
  small.get<Rect>()->goTo({-50, 70});
  EXPECT_EQ(small.position(), vec2(-50, 70));
}

TEST_F(UiTest, TheTopmostElementTakesTheTap) {
  Object& below = build(R"({ "name": "Below", "Rect": { "size": [300, 300] }, "Image": {}, "Button": {} })");
  Object& above = build(R"({ "name": "Above", "Rect": { "at": [100, 0], "size": [100, 100] }, "Image": {},
                             "children": [ { "name": "Text", "Label": { "text": "Buy" } } ] })");
  int taps = 0;
  below.get<Button>()->click.listen(below, [&] { ++taps; });
  below.get<Button>()->click.listen(below, [&] { ++taps; });
  frame();
  tap({0, 0});
  EXPECT_EQ(taps, 2);
  tap({100, 0});
  EXPECT_EQ(taps, 2);
  EXPECT_EQ(elementsAt(canvasToScreen({100, 0})), (std::vector<Object*>{&above, &below}));
  press({0, 0});  // slides off before it is lifted
  move({0, 400});
  lift();
  EXPECT_EQ(taps, 2);

  EXPECT_EQ(findByPath("Canvas/Below").middle, vec2(960, 540));
  // coveredBy judges the middle alone: the upper element begins at x = 50, so it hides part of
  // this one without covering it. Moved to (0, 0) below, it does.
  EXPECT_EQ(findByPath("Below").coveredBy, "");
  EXPECT_EQ(findByText("Buy").object.get(), above.child("Text"));
  EXPECT_FALSE(findByText("Sell").object);
  above.get<Rect>()->at = {0, 0};
  frame();
  EXPECT_EQ(findByPath("Below").coveredBy, "Canvas/Above");
  above.add<Group>().tappable = false;
  frame();
  EXPECT_EQ(findByPath("Below").coveredBy, "");
}

TEST_F(UiTest, ACanvasAboveGoesBeforeOneBelow) {
  Object& first = build(R"({ "name": "First", "Canvas": { "order": 5 }, "Rect": {}, "Image": {} })");
  Object& second = build(R"({ "name": "Second", "Rect": {}, "Image": {} })");
  frame();
  EXPECT_EQ(elementsAt({960, 540}), (std::vector<Object*>{&first, &second}));
}

TEST_F(UiTest, ADisabledButtonTakesTheTapAndDoesNothing) {
  Object& behind = build(R"({ "Rect": { "size": [300, 300] }, "Image": {}, "Button": {} })");
  Object& front = build(R"({ "Rect": {}, "Image": {}, "Button": { "interactable": false } })");
  int taps = 0;
  for (Object* each : {&behind, &front}) each->get<Button>()->click.listen(*each, [&] { ++taps; });
  frame();
  tap({0, 0});
  EXPECT_EQ(taps, 0);
  front.get<Button>()->interactable = true;
  tap({0, 0});
  EXPECT_EQ(taps, 1);
}

TEST_F(UiTest, OfEqualTextsTheOneThatCanBeTappedIsFound) {
  Object& works = build(R"({ "Rect": {}, "Image": {}, "Button": {}, "children": [ { "name": "Text", "Label": { "text": "Buy" } } ] })");
  build(
      R"({ "Rect": { "at": [300, 0] }, "Image": {}, "Button": { "interactable": false }, "children": [ { "Label": { "text": "Buy" } } ] })");
  build(R"({ "Rect": { "at": [600, 0] }, "Label": { "text": "Buy" } })");
  frame();
  // Three texts read the same, and the one on the working button wins. What comes back is the
  // object with the text, not the button.
  EXPECT_EQ(findByText("Buy").object.get(), works.child("Text"));
  works.get<Button>()->interactable = false;
  EXPECT_TRUE(findByText("Buy").disabled);
}

TEST_F(UiTest, ButtonsWorkAndMoveWhileTheGameIsFrozen) {
  Object& button = build(R"({ "Rect": {}, "Image": {}, "Button": {} })");
  bool tapped = false;
  button.get<Button>()->click.listen(button, [&] { tapped = true; });
  // The hold lasts over the press, the lift and the frames after them, so the click and the
  // button's change of scale both have to do without the game's time.
  Freeze freeze;
  freeze.hold();
  press({0, 0});
  frames(10);
  EXPECT_FLOAT_EQ(button.scale().x, 0.94f);
  lift();
  EXPECT_TRUE(tapped);
  frames(20);
  EXPECT_FLOAT_EQ(button.scale().x, 1);
}

TEST_F(UiTest, EachFingerHasItsOwnElement) {
  Object& left = build(R"({ "Rect": { "at": [-300, 0] }, "Image": {}, "PointerEvents": {} })");
  Object& right = build(R"({ "Rect": { "at": [300, 0] }, "Image": {}, "PointerEvents": {} })");
  std::string diary;
  auto note = [&](Object& object, const char* name) {
    auto& events = *object.get<PointerEvents>();
    // name is captured by value, because the parameter of note() is gone when a finger comes down;
    // the diary belongs to the test and still exists then.
    events.down.listen(object, [&, name](const Touch&) { diary += name + std::string("+ "); });
    events.up.listen(object, [&, name](const Touch&) { diary += name + std::string("- "); });
  };
  note(left, "left");
  note(right, "right");
  frame();
  press({-300, 0}, 1);
  press({300, 0}, 2);
  lift(1);
  frame();
  EXPECT_FALSE(pointerOnUi(1));
  EXPECT_TRUE(pointerOnUi(2));
  lift(2);
  EXPECT_EQ(diary, "left+ right+ left- right- ");
}

TEST_F(UiTest, ThumbsShareAControlAndSlideToTheNext) {
  build(R"({ "Rect": { "at": [-300, 0] }, "Image": {}, "ControlButton": { "control": "left" } })");
  build(R"({ "Rect": { "at": [-150, 0] }, "Image": {}, "ControlButton": { "control": "right" } })");
  build(R"({ "Rect": { "at": [300, 0] }, "Image": {}, "Button": {} })");
  auto held = [](bool left, bool right) { return input().held(Control::left) == left && input().held(Control::right) == right; };
  frame();
  press({-300, 0}, 0);
  press({-310, 0}, 1);
  lift(0);
  EXPECT_TRUE(held(true, false));
  move({-150, 0}, 1);
  EXPECT_TRUE(held(false, true));
  // Neither an empty spot nor a plain button is a control, so the control reached last stays held
  // until the lift.
  for (vec2 elsewhere : {vec2(-150, 300), vec2(300, 0)}) {
    move(elsewhere, 1);
    EXPECT_TRUE(held(false, true)) << "a thumb that strays holds on";
  }
  lift(1);
  EXPECT_TRUE(held(false, false));
}

TEST_F(UiTest, AStickAndAListFollowOneFingerAndThenTheNext) {
  Object& stick = build(R"({ "Rect": { "at": [-500, 0], "size": [400, 400] }, "Image": {}, "Joystick": { "reach": 100, "wanders": true },
    "children": [ { "name": "Plate", "Rect": {}, "children": [ { "name": "Knob" } ] } ] })");
  Object& list = build(R"({ "Rect": { "at": [300, 0], "size": [400, 500] }, "Image": {}, "ScrollView": {},
    "children": [ { "name": "Content", "Rect": { "size": [400, 2000] }, "Image": {}, "Button": {} } ] })");
  frame();
  auto direction = [&] { return stick.get<Joystick>()->direction(); };
  press({-500, 0}, 0);
  move({-450, 0}, 0);
  press({-600, 100}, 1);
  move({-600, 50}, 1);
  EXPECT_EQ(direction(), vec2(0.5f, 0));
  lift(0);
  EXPECT_EQ(direction(), vec2(0, 0));
  // The second finger takes over from where it stood when the first was lifted, y = 50, and not
  // from where it came down, y = 100. So 80 gives 30 of a reach of 100, not -20.
  move({-600, 80}, 1);
  EXPECT_EQ(direction(), vec2(0, 0.3f));
  lift(1);

  auto offset = [&] { return list.get<ScrollView>()->offset().y; };
  press({300, 0}, 0);
  move({300, 100}, 0);
  press({350, 0}, 1);
  move({350, 50}, 1);
  EXPECT_EQ(offset(), 100);
  lift(0);
  // The lift may throw the list on, so its offset is read again. After that the second finger
  // alone moves it, by 80 - 50 = 30, and no throw adds to that.
  float thrown = offset();
  move({350, 80}, 1);
  EXPECT_EQ(offset(), thrown + 30);
}

TEST_F(UiTest, WhatIsDraggedIsNotClicked) {
  Object& area = build(R"({ "Rect": { "size": [500, 500] }, "Image": {}, "PointerEvents": {} })");
  auto& events = *area.get<PointerEvents>();
  int clicks = 0;
  events.drag.listen(area, [](const Touch&) {});
  events.click.listen(area, [&](const Touch&) { ++clicks; });
  frame();
  for (float furthest : {5, 100}) {  // a finger never holds quite still
    // Both rounds end where they began, so the furthest point between decides. Five units are
    // still a click; 100 are a drag, and the count stays at the 1 of the first round.
    press({0, 0});
    move({furthest, 0});
    move({0, 0});
    lift();
    EXPECT_EQ(clicks, 1) << furthest;
  }
}

TEST_F(UiTest, AListScrollsWithAFewCells) {
  Object& view = build(R"({ "Rect": { "size": [400, 500] }, "Image": {}, "ScrollView": {}, "RecycleList": { "spacing": 10 },
    "children": [ { "name": "Content", "Rect": {},
      "children": [ { "name": "Cell", "Rect": { "anchors": "stretchTop", "size": [0, 90] }, "Image": {}, "Button": {} } ] } ] })");
  auto& list = *view.get<RecycleList>();
  std::set<Object*> used;
  int clicks = 0;
  list.fill = [&](Object& cell, int index) {
    EXPECT_EQ(cell.name, std::to_string(index));
    // A cell is filled again when it serves another row. The set adds the listener once per cell;
    // without it, a cell that served three rows would count one click three times.
    if (used.insert(&cell).second) cell.get<Button>()->click.listen(cell, [&] { ++clicks; });
  };
  list.show(1000);
  frame();
  // A row takes 90 + 10 = 100 units, so the window of 500 shows rows 0 to 4. Its top edge is at
  // 250, which puts the middle of row 1 at 105.
  EXPECT_EQ(list.first(), 0);
  EXPECT_EQ(list.last(), 4);
  EXPECT_EQ(list.at(1)->position(), vec2(0, 250 - 100 - 45));

  press({0, 0});  // on a cell: the list takes the finger over, and no cell is clicked
  for (int i = 1; i <= 5; ++i) move({0, i * 60});
  EXPECT_EQ(view.get<ScrollView>()->offset().y, 300);
  EXPECT_EQ(list.first(), 3);
  lift();
  EXPECT_EQ(clicks, 0);
  frames(5);
  EXPECT_GT(view.get<ScrollView>()->offset().y, 320);  // thrown
  frames(300);

  list.jumpTo(999);
  frame();
  EXPECT_EQ(list.last(), 999);
  EXPECT_NEAR(list.at(999)->position().y, -250 + 45, 0.01f);
  EXPECT_LE(used.size(), 12u);
  list.at(999)->get<Button>()->press();
  EXPECT_EQ(clicks, 1);

  frame();  // what is scrolled out of the window can't be tapped
  list.jumpTo(0);
  // Scrolled by 50, row 0 reaches up to 300, past the window's edge at 250. The point at 255 is on
  // the row's rectangle but outside the window.
  view.get<ScrollView>()->scrollTo({0, 50});
  frame();
  EXPECT_EQ(elementsAt(canvasToScreen({0, 255})), std::vector<Object*>());
  list.show(0);
  EXPECT_EQ(list.first(), -1);
}

TEST_F(UiTest, CopyListsReuseTheirCopies) {
  Object& row = build(R"({ "Rect": { "size": [900, 100] }, "Layout": { "spacing": 10 }, "CopyList": {}, "children": [ { "Rect": {} } ] })");
  auto& list = *row.get<CopyList>();
  list.show(3, [](Object& item, int index) { item.name = "item" + std::to_string(index); });
  frame();
  EXPECT_EQ(list.item(0).name, "item0");
  // Three items of 100 with gaps of 10 stand at -110, 0 and 110; the child they are copied from
  // takes no place.
  EXPECT_EQ(vec2(list.item(2).localPosition()), vec2(110, 0));
  Object* second = &list.item(1);
  // Without a function the items stay as they were filled. The two left stand at -55 and 55; the
  // third copy is switched off but kept, at index 3 behind the child from the JSON.
  list.show(2);
  frame();
  EXPECT_EQ(&list.item(1), second);
  EXPECT_EQ(vec2(second->localPosition()), vec2(55, 0));
  EXPECT_FALSE(row.children()[3]->active());
}

TEST_F(UiTest, LayoutsArrangeAndFit) {
  struct {
    const char* layout;
    std::vector<vec2> places;
    vec2 size;
  } cases[] = {
      {R"({ "spacing": 20 })", {{-120, 0}, {0, 0}, {120, 0}}, {500, 300}},
      {R"({ "align": "topLeft", "padding": [10, 0, 0, 5] })", {{-190, 95}, {-90, 95}, {10, 95}}, {500, 300}},
      {R"({ "flow": "column", "align": "top" })", {{0, 100}, {0, 0}, {0, -100}}, {500, 300}},
      {R"({ "flow": "grid", "columns": 2, "cell": [100, 100], "spacing": [10, 10] })", {{-55, 55}, {55, 55}, {0, -55}}, {500, 300}},
      {R"({ "flow": "grid", "columns": 2, "rows": 1, "cell": [100, 100] })", {{-100, 0}, {0, 0}, {100, 0}}, {500, 300}},
      {R"({ "padding": 10, "fitWidth": true, "fitHeight": true })", {{-100, 0}, {0, 0}, {100, 0}}, {320, 120}},
  };
  // Padding is left, bottom, right, top: "topLeft" puts the first item at -250 + 10 + 50 = -190
  // and 150 - 5 - 50 = 95. The last row of a grid is centred by itself, so a single item has x =
  // 0. With 2 columns and 1 row the limit on rows wins, and three items share the row. The fitted
  // size is 3 * 100 + 2 * 10 = 320 by 100 + 2 * 10 = 120.
  for (auto& c : cases) {
    std::string json =
        std::string(R"({ "Rect": { "size": [500, 300] }, "Layout": )") + c.layout +
        R"(, "children": [ { "Rect": {} }, { "Rect": {} }, { "name": "Badge", "Rect": { "loose": true } }, { "Rect": {} } ] })";
    Object& object = build(json.c_str());
    frame();
    EXPECT_EQ(object.get<Rect>()->fullSize(), c.size) << c.layout;
    std::vector<vec2> places;
    for (Object* child : object.children())
      if (child->name != "Badge") places.push_back(child->localPosition());
    EXPECT_EQ(places, c.places) << c.layout;
  }
}

TEST_F(UiTest, TextShrinksUntilNothingIsCutOff) {
  const char* texts[] = {"OK", "Sofort kostenlos herunterladen und spielen", "Получить награду прямо сейчас", "Two\nlines"};
  for (const char* text : texts)
    for (bool wrap : {false, true}) {
      Object& object = build(R"({ "Rect": { "size": [220, 60] }, "Label": {} })");
      Label& label = *object.get<Label>();
      label.text = text;
      label.wrap = wrap;
      frame();
      EXPECT_LE(label.block().size.x, 220.5f) << text;
      EXPECT_LE(label.block().size.y, 60.5f) << text;
      EXPECT_GT(label.block().size.x, 20) << text;
    }
  // Beside an icon, the text takes what it needs, or what is left.
  Object& row = build(R"({ "Rect": { "size": [300, 60] }, "Layout": { "spacing": 10, "padding": [10, 0, 10, 0] },
    "children": [ { "name": "Icon", "Rect": { "size": [50, 50] } }, { "name": "Text", "Label": { "hug": true, "text": "Go" } } ] })");
  frame();
  Rect& text = rectOf(*row.child("Text"));
  EXPECT_LT(text.fullSize().x, 100);
  // What is left for the long text is the row less its padding, the icon and the gap: 300 - 20 -
  // 50 - 10 = 220.
  row.child("Text")->get<Label>()->text = texts[1];
  frame();
  EXPECT_NEAR(text.fullSize().x, 220, 3);
}

TEST_F(UiTest, SlidersTogglesAndTabsTellWhatChanged) {
  Object& slider = build(R"({ "Rect": { "size": [200, 50] }, "Image": {}, "Slider": { "high": 10, "whole": true } })");
  std::vector<float> values;
  slider.get<Slider>()->changed.listen(slider, [&](float v) { values.push_back(v); });
  frame();
  // The slider runs from -100 to 100. The middle is 5; 41 is at 141 / 200, so 7.05, which becomes
  // 7; 500 is past the end and stops at 10. The lift tells nothing new, but set() does tell its
  // value.
  press({0, 0});
  move({41, 0});
  move({500, 0});
  lift();
  slider.get<Slider>()->set(3);
  EXPECT_EQ(values, (std::vector<float>{5, 7, 10, 3}));
  destroy(slider);

  Object& tabs = build(R"({ "Rect": { "size": [500, 100] }, "Layout": {}, "Tabs": { "pages": ["A", "B"] }, "children": [
    { "Rect": {}, "Image": {}, "Toggle": {}, "children": [ { "name": "A" } ] }, { "Rect": {}, "Image": {}, "Toggle": {}, "children": [ { "name": "B" } ] } ] })");
  std::vector<int> chosen;
  tabs.get<Tabs>()->changed.listen(tabs, [&](int i) { chosen.push_back(i); });
  frame();
  // The toggles stand at -50 and 50, so this is index 1. The second tap, on the chosen one, tells
  // nothing.
  tap({50, 0});
  tap({50, 0});
  EXPECT_EQ(chosen, std::vector<int>{1});
  EXPECT_FALSE(tabs.children()[0]->get<Toggle>()->on);
  EXPECT_TRUE(tabs.children()[1]->children()[0]->active());
  EXPECT_FALSE(tabs.children()[0]->children()[0]->active());
}

TEST_F(UiTest, AnInputFieldTakesLettersUpToItsLimit) {
  Object& object = build(R"({ "Rect": { "size": [300, 80] }, "Image": {}, "InputField": { "limit": 4 },
    "children": [ { "name": "Typed", "Rect": { "size": [280, 60] }, "Label": { "align": "left" }, "children": [ { "name": "Caret" } ] } ] })");
  std::string ended;
  object.get<InputField>()->ended.listen(object, [&](const std::string& text) { ended = text; });
  frame();
  input().typed = "x";
  frame();
  tap({0, 0});
  EXPECT_TRUE(typingText());
  // A backspace takes a whole letter, though "ë" is two bytes in UTF-8. "Zé!!" is four letters in
  // five bytes, so the limit of 4 counts letters.
  input().typed = "Zoë\b\bé!!";
  frame();
  // Even with the caret at the start, a full field refuses more and pushes nothing out.
  input().keysPressed = {"Home"};
  frame();
  input().typed = "__";
  frame();
  EXPECT_EQ(object.get<InputField>()->text, "Zé!!");
  tap({0, 400});
  EXPECT_EQ(ended, "Zé!!");
  EXPECT_FALSE(typingText());
  tap({0, 0});
  EXPECT_TRUE(typingText());
  input().keysPressed = {"Escape"};
  frame();
  EXPECT_FALSE(typingText()) << "or no key leads out of the screen";
}

TEST_F(UiTest, TheCaretGoesWhereTheLineIsTapped) {
  struct Case {
    const char* text;
    float x;  // as a share of the line, from the left
    const char* result;
    float y = 0;  // as a share of the block, from its middle
  };
  // Hebrew runs from right to left, so the left end of its line is the end of the text. In a block
  // of two lines, -0.25 is the middle of the lower line and 0.25 that of the upper.
  for (const Case& c : {Case{"abcd", 0, "|abcd"},
                        {"abcd", 0.5f, "ab|cd"},
                        {"abcd", 1, "abcd|"},
                        {"אב גד", 0, "אב גד|"},
                        {"אב גד", 1, "|אב גד"},
                        {"ab\ncd", 0, "ab\n|cd", -0.25f},
                        {"ab\ncd", 1, "ab|\ncd", 0.25f}}) {
    Object& object = build(R"({ "Rect": { "size": [300, 80] }, "Image": {}, "InputField": {},
      "children": [ { "name": "Typed", "Rect": { "size": [280, 60] }, "Label": { "align": "left" } } ] })");
    object.get<InputField>()->set(c.text);
    frame();
    // The label is 280 wide and aligned left, so its line begins at -140. The shares are of the
    // block that the letters take up.
    tap(vec2(-140, 0) + vec2(c.x, c.y) * object.child("Typed")->get<Label>()->block().size);
    input().typed = "|";
    frame();
    EXPECT_EQ(object.get<InputField>()->text, c.result);
    destroy(object);
    frame();
  }
}

TEST_F(UiTest, ElementsFollowTheWorldAndTweensMoveThem) {
  Object& eye = make("Eye");
  eye.add<Camera>().size = 10;
  eye.setPosition(vec2(100, 0));
  Object& tank = make("Tank");
  tank.setPosition(vec2(105, 2));
  Object& bar = build(R"({ "Rect": {}, "FollowWorld": { "offset": [0, 50] } })");
  bar.get<FollowWorld>()->target = &tank;
  frame();
  // The camera's size is half the height it shows: 1080 units for 20 of the world, so 54 for one.
  // The tank is 5 to the right and 2 up, which makes 270 and 108, and the offset adds 50.
  EXPECT_NEAR(bar.position().x, 270, 0.01f);
  EXPECT_NEAR(bar.position().y, 158, 0.01f);

  Object& box = build(R"({ "Rect": { "anchors": "top", "at": [0, 100] }, "Image": { "amount": 0 }, "Label": { "text": "0" } })");
  slideYTo(*box.get<Rect>(), -60, 0.5f);
  fillTo(*box.get<Image>(), 1, 0.5f);
  // The target is beyond 32 bits and beyond what a float holds exactly, so a count kept in either
  // would end on another text.
  countTo(*box.get<Label>(), 10, 2'000'000'000'000, 0.5f);
  pass(0.5f);
  EXPECT_EQ(vec2(box.localPosition()), vec2(0, 540 - 110));
  EXPECT_EQ(box.get<Image>()->amount, 1);
  EXPECT_EQ(box.get<Label>()->text, "2000000000000");
}

TEST_F(UiTest, WhatAppearsEndsAsItWasAuthored) {
  auto look = [](Object& object) { return std::pair(vec2(object.scale()), object.get<Group>()->alpha); };
  Object& original = build(R"({ "Rect": {}, "scale": [-2, 2], "Group": { "alpha": 0.5 }, "Appear": { "seconds": 0.2 } })");
  const auto authored = std::pair(vec2(-2, 2), 0.5f);
  // Three frames are a quarter of the 0.2 seconds, so the original is copied while it looks unlike
  // itself. The copy must still end with the authored look, and the mirrored x must keep its sign.
  pass(0.05f);
  EXPECT_NE(look(original), authored);
  Object& copy = instantiate(original, canvas);
  pass(0.3f);
  EXPECT_EQ(look(original), authored);
  EXPECT_EQ(look(copy), authored);
  // A scale set while the object is off becomes the one to end at. Switched off again after one
  // frame, it must be left with that 3 and not with the scale reached so far.
  original.setActive(false);
  original.setScale(vec2(3));
  original.setActive(true);
  frame();
  original.setActive(false);
  EXPECT_EQ(vec2(original.scale()), vec2(3));
}

TEST_F(UiTest, WhatIsScaledToNothingTakesNoTapsUntilItGrows) {
  Object& below = build(R"({ "Rect": {}, "Image": {}, "Button": {} })");
  Object& above = build(R"({ "Rect": { "at": [500, 0] }, "Image": {}, "Button": {}, "scale": 0 })");
  std::string taps;
  below.get<Button>()->click.listen(below, [&] { taps += "below "; });
  above.get<Button>()->click.listen(above, [&] { taps += "above "; });
  frame();
  // While its scale is 0, the element at 500 takes neither the tap on its own place nor the one
  // meant for the element below.
  tap({0, 0});
  tap({500, 0});
  above.setScale(vec2(1));
  tap({0, 0});
  tap({500, 0});
  EXPECT_EQ(taps, "below below above ");
}

TEST_F(UiTest, AListHiddenWhileItIsDraggedComesBackInOrder) {
  Object& view = build(R"({ "Rect": { "size": [400, 500] }, "Image": {}, "ScrollView": {},
    "children": [ { "name": "Content", "Rect": { "size": [400, 2000] } } ] })");
  frame();
  press({0, 100});
  // The finger pulls the content past its top end, which makes the offset negative. The lift then
  // comes while the view is off; if the view went on following the finger, the content would stay
  // pulled and not return to 0.
  for (int i = 0; i < 5; ++i) move({0, 100 - i * 40});
  EXPECT_LT(view.get<ScrollView>()->offset().y, -20);
  view.setActive(false);
  lift();
  view.setActive(true);
  frames(120);
  EXPECT_EQ(view.get<ScrollView>()->offset().y, 0);
}
