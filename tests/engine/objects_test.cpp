/*
 * Checks how objects and components live, refer to each other, get copied, sit in the tree and are
 * read from JSON. Nearly all of it runs through one component, Diarist, whose hooks write "name
 * hook" into a shared diary, so the order of calls across several objects can be compared as one
 * list. Worlds advance by frames(n), while destroying, copying and switching on or off are checked
 * directly after the call. Mistakes in assets are collected as text and fetched with takeErrors.
 */
#include "engine/core/json.h"
#include "engine/core/log.h"
#include "engine/core/scene.h"
#include "tests/engine/world_fixture.h"

namespace {
// Global rather than a member, because entries must outlive the components that wrote them and
// keep the order across objects.
std::vector<std::string> diary;

// Not a Component itself, so a Ref<Hurtable> has to reach a component through a second base class.
class Hurtable {
 public:
  virtual ~Hurtable() = default;
  virtual void hurt() = 0;
};

class Diarist : public Component, public Hurtable {
 public:
  // Doubles as a switch: "throw" and "die" change what onFrame does, other texts do nothing.
  std::string word;
  Ref<Object> gun;
  Ref<Hurtable> friendRef;
  std::vector<Ref<Diarist>> all;

  void note(const char* what) { diary.push_back(object->name + " " + what); }
  void onCreate() override { note("create"); }
  void onEnable() override { note("enable"); }
  void onDisable() override { note("disable"); }
  void onStart() override { note("start"); }
  void onStep(float) override { steps++; }
  void onFrame(float) override {
    // Counted before the word is looked at, so a frame that throws or destroys still counts.
    frames++;
    if (word == "throw") throw std::runtime_error("on purpose");
    if (word == "die") destroy(*object);
  }
  void onDestroy() override { note("destroy"); }
  void hurt() override { note("hurt"); }

  int steps = 0, frames = 0;
};
// The listed fields can be written in JSON under these names; steps and frames are left out, being
// mere counters.
COMPONENT(Diarist, Component, word, gun, friendRef, all)

class ObjectsTest : public WorldTest {
 protected:
  void SetUp() override {
    WorldTest::SetUp();
    // Cleared after the base set-up, so entries left by an earlier test can't shift the expected
    // lists.
    diary.clear();
  }
};
}  // namespace

TEST_F(ObjectsTest, HooksRunInOrderAndOnlyWhileActive) {
  Object parent("Parent");
  Object* child = new Object("Child");
  child->setParent(&parent, false);
  parent.add<Diarist>();
  child->add<Diarist>();
  // The diary then holds one create and one enable per name, so the original, built without make,
  // has run no hooks. All creates come before the first enable, parents before children.
  Object& copy = instantiate(parent);
  auto below = copy.child("Child")->get<Diarist>();
  EXPECT_EQ(diary, (std::vector<std::string>{"Parent create", "Child create", "Parent enable", "Child enable"}));
  frames(6);
  EXPECT_EQ(below->frames, 6);
  EXPECT_EQ(below->steps, 5);
  // Drops whatever the frames added, such as start entries. The list below has no start either, so
  // switching an object on again doesn't start it a second time.
  diary.clear();
  copy.setActive(false);
  frames(3);
  EXPECT_EQ(below->frames, 6);
  EXPECT_FALSE(copy.child("Child")->activeInTree());
  copy.setActive(true);
  frames(1);
  // No frame follows, so the disable and destroy entries must be written before destroy returns:
  // the whole tree is disabled first, then destroyed.
  destroy(copy);
  EXPECT_EQ(diary, (std::vector<std::string>{"Parent disable", "Child disable", "Parent enable", "Child enable", "Parent disable",
                                             "Child disable", "Parent destroy", "Child destroy"}));
}

TEST_F(ObjectsTest, ReferencesToTheDestroyedReadAsNone) {
  Object& object = make("Tank");
  Ref<Hurtable> victim = object.add<Diarist>();
  Ref<Object> ref = object;
  victim->hurt();
  destroy(object);
  EXPECT_FALSE(victim);
  EXPECT_FALSE(ref);
  // A call through an empty reference throws instead of reaching freed memory.
  EXPECT_THROW(victim->hurt(), std::logic_error);
  frames(1);
  Object& other = make("Other");  // may take the same memory
  EXPECT_FALSE(ref == &other);
}

TEST_F(ObjectsTest, OneFailingComponentStopsNoOther) {
  // Made before Good, so the exception comes while another component may still be waiting for its
  // turn.
  make("Bad").add<Diarist>().word = "throw";
  Diarist& good = make("Good").add<Diarist>();
  frames(2);
  EXPECT_EQ(good.frames, 2);
  EXPECT_NE(takeErrors().find("Diarist::onFrame of Bad: on purpose"), std::string::npos);
}

TEST_F(ObjectsTest, AComponentMayDestroyItsOwnObject) {
  Object& object = make("Shot");
  // Here destroy runs inside the object's own onFrame; the second frame then has to cope with its
  // absence.
  object.add<Diarist>().word = "die";
  Ref<Object> ref = object;
  frames(2);
  EXPECT_FALSE(ref);
}

TEST_F(ObjectsTest, CopiesPointIntoThemselves) {
  Object original("Tank");
  auto* gun = new Object("Gun");
  gun->setParent(&original, false);
  Diarist& a = original.add<Diarist>();
  Diarist& b = gun->add<Diarist>();
  Object& outside = make("Outside");
  a.gun = gun;
  a.friendRef = &b;
  // References inside the copied tree, also those in a list, must lead to the copy's own parts,
  // while b.gun leads outside and must stay as it is.
  a.all = {&a, &b};
  b.gun = &outside;
  Object& copy = instantiate(original, {5, 2});
  Diarist* own = copy.get<Diarist>();
  EXPECT_EQ(own->gun.get(), copy.child("Gun"));
  own->friendRef->hurt();
  EXPECT_EQ(diary.back(), "Gun hurt");
  EXPECT_EQ(own->all[0].get(), own);
  EXPECT_EQ(own->all[1].get(), copy.child("Gun")->get<Diarist>());
  EXPECT_EQ(own->all[1]->gun.get(), &outside);
  EXPECT_EQ(copy.position(), vec2(5, 2));
}

TEST_F(ObjectsTest, PlacesInTheWorld) {
  Object& parent = make("Parent");
  parent.setLocalPosition(vec2(10, 5));
  parent.setScale(vec2(-2, 2));
  parent.setLocalAngle(90);
  Object& child = make("Child", &parent);
  child.setLocalPosition(vec2(1, 0));
  // The local (1, 0) is scaled by (-2, 2) to (-2, 0), turned by 90 degrees to (0, -2) and moved by
  // (10, 5), which gives (10, 3).
  EXPECT_NEAR(child.position().x, 10, 1e-5);
  EXPECT_NEAR(child.position().y, 3, 1e-5);
  child.setPosition(vec2(3, 4));
  EXPECT_NEAR(child.position().x, 3, 1e-5);
  EXPECT_NEAR(child.position().y, 4, 1e-5);
  child.setAngle(30);
  EXPECT_NEAR(child.angle(), 30, 1e-4);
  // Leaving the parent keeps the place, angle and mirroring in the world, so the local values have
  // to take over what the parent contributed.
  child.setParent(nullptr);
  EXPECT_NEAR(child.position().x, 3, 1e-4);
  EXPECT_NEAR(child.angle(), 30, 1e-3);
  EXPECT_LT(child.worldScale().x, 0);
}

TEST_F(ObjectsTest, MistakesInAssetsNameTheirPlace) {
  struct {
    const char *json, *message;
  } cases[] = {
      {R"({"Diaryst": {}})", R"(unknown component "Diaryst"; did you mean "Diarist"?)"},
      {R"({"Diarist": {"wrod": "x"}})", R"(Test: Tank.Diarist: Diarist has no field "wrod"; did you mean "word"?)"},
      {R"({"Diarist": {"word": 3}})", "Test: Tank.Diarist.word: expected a text"},
      {R"({"Diarist": {"gun": "Gum"}})", R"(Test: Tank.Diarist.gun: there is no object "Gum")"},
      {R"({"Sprite": {"picture": "Icons/stra"}})", R"(there is no picture "Icons/stra"; did you mean "Icons/star"?)"},
      {R"({"extends": "Kit/Buton"})", R"(extends "Kit/Buton", which doesn't exist; did you mean "Kit/Button"?)"},
      {R"({"layer": "Enmy"})", R"(unknown layer "Enmy"; did you mean "Enemy"?)"},
  };
  for (auto& [json, message] : cases) {
    // A mistake is reported, not thrown, and the result belongs to the caller. Taking the errors
    // in each round keeps one case from passing on another's message.
    delete buildObject(parseJson(json, "Test"), "Test", "Tank");
    std::string errors = takeErrors();
    EXPECT_NE(errors.find(message), std::string::npos) << errors;
  }
}

TEST_F(ObjectsTest, UnwrittenReferencesFindTheirNamesake) {
  std::unique_ptr<Object> tank(
      buildObject(parseJson(R"({"Diarist": {"friendRef": "Gun"}, "children": [{"name": "Gun", "Diarist": {}}]})", "Test"), "Test", "Tank"));
  // The JSON doesn't mention gun; it is filled from the child called "Gun", whereas friendRef
  // names that object and gets the Hurtable on it.
  EXPECT_EQ(tank->get<Diarist>()->gun.get(), tank->child("Gun"));
  EXPECT_TRUE(tank->get<Diarist>()->friendRef);
}
