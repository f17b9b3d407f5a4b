/*
 * Checks the shipped templates for mistakes, then writes small templates into a temporary asset
 * folder and builds objects from them. The components declared here offer fields of several kinds:
 * texts, numbers, lists, records, templates and parts. The tests compare the built objects with
 * the JSON, and the logged or thrown messages with the place of each mistake. Scene loading is
 * driven frame by frame at the end.
 */
#include <gmock/gmock.h>

#include "engine/core/assets.h"
#include "engine/core/layers.h"
#include "engine/core/log.h"
#include "engine/core/need.h"
#include "engine/core/scene.h"
#include "tests/engine/world_fixture.h"
#include "tests/temporary_folder.h"

// Loads everything: a wrong name in any template is found here, with its place.
TEST(Assets, EveryTemplateIsWithoutMistakes) {
  for (const std::string& path : assetsIn("", ".json")) {
    // What is skipped holds data and not templates. "Langs" has no slash, so it matches any path
    // that begins with these letters.
    bool isData = path.find('.') != path.npos || path == "layers";
    for (const char* folder : {"Tables/", "Langs", "Remote/", "LocalNotify/"}) isData |= path.starts_with(folder);
    if (isData) continue;
    EXPECT_EQ(checkTemplate(path), 0) << path;
  }
}

namespace {
class Crew : public Component {
 public:
  std::string name;
  int size = 1;
  std::vector<int> ranks;
  Template car;
};
COMPONENT(Crew, Component, name, size, ranks, car)
class NightCrew : public Crew {
 public:
  int lamps = 0;
};
// Lists just its own field; the inherited ones can still be written under "NightCrew", as "size"
// is below.
COMPONENT(NightCrew, Crew, lamps)

struct Post {
  Ref<Object> place;
};
RECORD(Post, place)
class Watch : public Component {
 public:
  // Records are held by shared pointers, so two copies of a template could end up with the same
  // one. The first test checks that they don't.
  std::vector<std::shared_ptr<Post>> posts;
};
COMPONENT(Watch, Component, posts)

// Templates written by the test itself, in a folder that takes the place of assets/.
class TemplatesTest : public WorldTest {
 protected:
  void SetUp() override {
    WorldTest::SetUp();
    // The templates below use layer names such as "Ground", so the real list of layers has to be
    // in the new folder too.
    std::filesystem::copy(before + "/layers.json", own.path);
    setAssetFolder(own.path);
  }
  void TearDown() override {
    WorldTest::TearDown();
    setAssetFolder(before);
  }
  void write(const std::string& name, const std::string& text) { std::ofstream(assetFolder() + "/" + name + ".json") << text; }

  TemporaryFolder own;
  // Read when the fixture is built, before SetUp() points the assets elsewhere.
  std::string before = assetFolder();
};
}  // namespace

TEST_F(TemplatesTest, EachCopyHasItsOwnRecords) {
  write("watch", R"({"Watch": {"posts": [{"place": "Tower"}]}, "children": [{"name": "Tower"}]})");
  Object& first = instantiate(Template::named("watch"));
  Object& second = instantiate(Template::named("watch"));
  // The name "Tower" must lead to the tower of the same copy, not to that of the first one made.
  EXPECT_EQ(first.get<Watch>()->posts[0]->place, first.child("Tower"));
  EXPECT_EQ(second.get<Watch>()->posts[0]->place, second.child("Tower"));
}

TEST_F(TemplatesTest, ExtendingChangesOnlyWhatIsWritten) {
  write("base", R"({"layer": "Ground", "Crew": {"name": "a", "size": 4, "ranks": [1, 2, 3]},
                    "children": [{"name": "Gun", "at": [1, 2], "Crew": {}}, {"name": "Hat"}]})");
  // A child whose name exists in the base is changed and not added: Gun keeps its place, gets an
  // angle and loses its Crew through null. "New" matches nothing and is added, with a Gun of its
  // own from the base.
  write("child", R"({"extends": "base", "Crew": {"size": 5, "ranks": [9]}, // a comment
                     "children": [{"name": "Gun", "angle": 30, "Crew": null}, {"name": "New", "extends": "base"}]})");
  Object& tank = instantiate(Template::named("child"));
  Crew* crew = tank.get<Crew>();
  EXPECT_EQ(tank.name, "child");
  EXPECT_EQ(tank.layer, layerNumber("Ground"));
  EXPECT_EQ(crew->name, "a");
  EXPECT_EQ(crew->size, 5);
  // A list is replaced as a whole: [9] takes the place of [1, 2, 3] and isn't merged into it.
  EXPECT_EQ(crew->ranks, std::vector<int>{9});
  ASSERT_EQ(tank.children().size(), 3u);
  EXPECT_EQ(tank.child("Gun")->position(), vec2(1, 2));
  EXPECT_FLOAT_EQ(tank.child("Gun")->angle(), 30);
  EXPECT_EQ(tank.child("Gun")->get<Crew>(), nullptr);
  EXPECT_EQ(tank.child("New/Gun")->position(), vec2(1, 2));
}

TEST_F(TemplatesTest, ADerivedComponentTakesThePlaceOfItsBaseWithItsFields) {
  write("day", R"({"Crew": {"name": "a", "size": 4}})");
  write("night", R"({"extends": "day", "NightCrew": {"size": 2, "lamps": 3}})");
  write("new", R"({"extends": "day", "Crew": null, "NightCrew": {"lamps": 1}})");
  Object& night = instantiate(Template::named("night"));
  ASSERT_EQ(night.components().size(), 1u);
  NightCrew* crew = night.get<NightCrew>();
  // The name comes from the base's Crew, size 2 replaces its 4, and lamps is new.
  EXPECT_EQ(std::tuple(crew->name, crew->size, crew->lamps), std::tuple("a", 2, 3));
  EXPECT_EQ(instantiate(Template::named("new")).get<NightCrew>()->name, "") << "it was taken away first";
}

TEST_F(TemplatesTest, MissingAndBrokenFiles) {
  write("broken", "{\n  \"name\": \"a\"\n  \"keep\": \"b\"\n}");
  EXPECT_THROW(instantiate(Template::named("broken")), std::runtime_error);
  EXPECT_NE(takeErrors().find("broken.json:3:"), std::string::npos);
  EXPECT_THROW(instantiate(Template::named("nothing")), std::runtime_error);
  EXPECT_THROW(instantiate(Template::named("../secret")), std::runtime_error);
  takeErrors();
}

TEST_F(TemplatesTest, EachMistakeIsOneLineWithItsPlace) {
  std::string deep;
  // 30,000 levels that are opened and not closed: the reader has to give up with a message and not
  // run out of stack.
  for (int i = 0; i < 30'000; ++i) deep += "{\"children\": [";
  struct Case {
    std::string text, message;
  };
  int number = 0;
  for (auto& [text, message] : {Case{R"({"name": 5})", ".json: name: expected a text"},
                                {R"({"children": {"name": "a"}})", ": children are"},
                                {R"({"children": [{"name": "Rim", "WheelJoint": {}}]})", ".Rim: WheelJoint needs a CircleCollider"},
                                {R"({"extends": "parent", "children": [{"name": 5}]})", ".name: expected a text"},
                                {R"({"Ground": {"points": [{"at": [0, 0]}, {"at": [3e9, 0]}]}})", ".Ground.points[1].at: too far away"},
                                {deep, ".json:1: too long, or too deep"}}) {
    std::string name = "mistake" + std::to_string(++number);
    // Only the case that extends "parent" uses this file; its message has to come from the
    // extending template.
    write("parent", R"({"children": [{"name": "a"}]})");
    write(name, text);
    EXPECT_EQ(checkTemplate(name), 1);
    std::string errors = takeErrors();
    EXPECT_NE(errors.find(name), std::string::npos) << errors;
    EXPECT_NE(errors.find(message), std::string::npos) << errors;
    EXPECT_EQ(std::count(errors.begin(), errors.end(), '\n'), 1) << errors;
  }
}

TEST_F(TemplatesTest, AMistakeIsToldWithTheFileInWhichItStands) {
  write("wheel", R"({"Crew": {"size": "four"}})");
  write("cart", R"({"children": [{"name": "Front", "extends": "wheel"}]})");
  instantiate(Template::named("cart"));
  // The message names wheel.json and starts its path at "wheel", though the template asked for was
  // the cart. The line break in front requires an earlier line in the log.
  EXPECT_NE(takeErrors().find("\nwheel.json: wheel.Crew.size: expected a number\n"), std::string::npos);
}

namespace {
class Drill : public Component {
 public:
  // The object in the test has no Crew, so this throws in each frame.
  void onFrame(float) override { need<Crew>(*this).size++; }
};
COMPONENT(Drill, Component)
}  // namespace
TEST_F(TemplatesTest, APartThatIsMissedInEachFrameIsOneLine) {
  write("yard", R"({"children": [{"name": "Square", "Drill": {}}]})");
  instantiate(Template::named("yard"));
  frames(5);
  // All five errors are counted, but repeats of the same text are written once.
  EXPECT_EQ(errorCount(), 5);
  EXPECT_EQ(takeErrors(), "exception in Drill::onFrame of yard/Square: yard.json: Square has no {anonymous}::Crew (yard/Square)\n");
}

// Whoever looks up a part need not ask whether it is there: what it is missing from is told, with the closest name.
TEST_F(TemplatesTest, AMissingPartIsToldWithItsTemplate) {
  write("row", R"({"children": [{"name": "Bar", "children": [{"name": "Fill"}]}]})");
  write("list", R"({"children": [{"name": "Cell", "extends": "row"}]})");
  Object& cell = *instantiate(Template::named("list")).child("Cell");
  // With a new name, the object no longer matches its template. The messages must still name
  // row.json, and show the current name only in the path.
  cell.name = "7";
  struct Case {
    std::function<void()> use;
    std::string message;
  };
  for (auto& [use, message] :
       {Case{[&] { cell.child("Bra")->setActive(false); }, "row.json has no \"Bra\"; did you mean \"Bar\"? (list/7)"},
        {[&] { cell.child("Bar/Fil"); }, "row.json: Bar has no \"Fil\"; did you mean \"Fill\"? (list/7/Bar)"},
        {[&] { cell.get<Crew>()->size = 1; }, "row.json has no {anonymous}::Crew (list/7)"}})
    EXPECT_THAT(use, testing::ThrowsMessage<std::runtime_error>(message));
  // findChild() and a bare get() are the ways to ask without an error; it is using the missing
  // component through the arrow that throws.
  EXPECT_FALSE(cell.findChild("Bra"));
  EXPECT_FALSE(cell.get<Crew>());
}

namespace {
class Cart : public Component {
 public:
  // A part is looked up below the cart by its field's name: wheel wants a child "Wheel", and crew
  // a child "Crew" that also has that component.
  Part<Object> wheel;
  Part<Crew> crew;
};
COMPONENT(Cart, Component, wheel, crew)
}  // namespace
TEST_F(TemplatesTest, PartsAreThereOrReported) {
  write("whole-cart", R"({"Cart": {}, "children": [{"name": "Wheel"}, {"name": "Crew", "Crew": {}}]})");
  EXPECT_EQ(checkTemplate("whole-cart"), 0);
  write("broken-cart", R"({"Cart": {}, "children": [{"name": "Weel"}, {"name": "Crew"}]})");
  // One mistake for each part: "Weel" is only close to the wanted name, and the object "Crew" is
  // there but lacks the component.
  EXPECT_EQ(checkTemplate("broken-cart"), 2);
  EXPECT_EQ(takeErrors(),
            "broken-cart.json: broken-cart.Cart.wheel: there is no such object below it; did you mean \"Weel\"?\n"
            "broken-cart.json: broken-cart.Cart.crew: \"Crew\" has no such component\n");
}

TEST_F(TemplatesTest, ScenesChangeWhenAllowed) {
  write("car", "{}");
  write("one", R"({"children": [{"name": "A", "keep": true}, {"name": "B"}]})");
  write("two", R"({"children": [{"name": "C", "Crew": {"car": "car"}}]})");
  auto load = loadScene("one");
  frames(3);
  EXPECT_TRUE(load->done);
  load = loadScene("two");
  // Loading may finish, but the change of scene has to wait: progress reaches 1 while B is still
  // there.
  load->allowed = false;
  frames(20);
  EXPECT_EQ(load->progress, 1);
  EXPECT_FALSE(load->done);
  EXPECT_TRUE(findObject("B"));
  load->allowed = true;
  frames(2);
  EXPECT_TRUE(load->done);
  // A is marked "keep" and outlives the change; B isn't and goes.
  EXPECT_TRUE(findObject("A"));
  EXPECT_FALSE(findObject("B"));
  EXPECT_TRUE(findObject("C"));

  load = loadScene("nothing");
  frames(3);
  EXPECT_TRUE(load->failed);
  EXPECT_TRUE(findObject("C")) << "the old scene stays when there is no new one";
  EXPECT_NE(takeErrors(), "");
}
