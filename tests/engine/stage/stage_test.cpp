// Draws small worlds off screen and looks at the pixels.
#include "engine/stage/stage.h"
#include "engine/core/assets.h"
#include "engine/core/json.h"
#include "engine/core/log.h"
#include "engine/draw/painter.h"
#include "engine/draw/screen.h"
#include "engine/physics/collider.h"
#include "engine/stage/backdrop.h"
#include "engine/stage/camera.h"
#include "engine/stage/ground.h"
#include "engine/stage/line.h"
#include "engine/stage/particles.h"
#include "engine/stage/solids.h"
#include "engine/stage/sprite.h"
#include "tests/engine/world_fixture.h"

namespace {
// Written as 0xRRGGBB, the form that at() returns.
constexpr uint32_t kRed = 0xff0000, kGreen = 0x00ff00, kBlue = 0x0000ff, kBlack = 0;

// A view of 20 by 10 units around the origin, ten pixels each.
class Stage : public WorldTest {
 protected:
  // The base set-up comes first, since the camera is made in its world. A size of 5 is half the
  // height of the view: 10 units on 100 pixels.
  void SetUp() override {
    WorldTest::SetUp();
    ASSERT_TRUE(screen().open(ScreenMode::offscreen, 200, 100));
    setScreenSize({200, 100});
    camera = &make("Camera").add<Camera>();
    camera->size = 5;
  }
  // The screen and its size are shared by all tests, so the usual size is put back for those that
  // follow.
  void TearDown() override {
    screen().close();
    setScreenSize({1920, 1080});
    WorldTest::TearDown();
  }
  // Gives a plain coloured rectangle, with its size in units. The position is local, so it counts
  // from the parent where there is one.
  Sprite& box(uint32_t color, vec2 at, vec2 size, Object* parent = nullptr) {
    Sprite& sprite = make("Box", parent).add<Sprite>();
    sprite.color = Color::hex(color);
    sprite.size = size;
    sprite.object->setLocalPosition(at);
    return sprite;
  }
  // The capture has to come after endFrame, when the picture is complete. Tests call this again
  // after each change, because at() reads the last shot and not the world.
  void shoot() {
    Painter* painter = screen().beginFrame();
    drawStage(*painter);
    screen().endFrame();
    shot = screen().capture();
  }
  // Turns a place in the view into a pixel, with rows counted downwards: (4.8, 2) is column 148,
  // row 29. The floor keeps negative places in the right pixel: -0.05 becomes column 99, where
  // cutting off the fraction would give 100. Places must lie within -10 to 10 and -5 to 5, without
  // the upper ends, and count from the camera's middle once it has moved.
  uint32_t at(vec2 world) const {
    const uint8_t* p = shot.at(100 + int(std::floor(world.x * 10)), 49 - int(std::floor(world.y * 10)));
    return uint32_t(p[0] << 16 | p[1] << 8 | p[2]);
  }
  Ref<Camera> camera;
  Pixels shot;
};

class PlainCanvas : public CanvasBase {
 public:
  // Uses the same scale and middle as the camera in SetUp, so at() reads canvases too.
  void begin(Painter& painter) override { painter.setView({{10, 0}, {0, 10}, {100, 50}}); }
};
COMPONENT(PlainCanvas, CanvasBase)
class Rolling : public Component {
 public:
  // Goes one unit a step whatever the step's length, so its speed shows the step rate.
  void onStep(float) override { object->setPosition(object->position() + vec2(1, 0)); }
};
COMPONENT(Rolling, Component)
}  // namespace

// It only orders them at first, and is drawn once more: what was drawn until then mustn't show through.
TEST_F(Stage, AFrameThatLacksManyPicturesHasThemAll) {
  screen().close();
  ASSERT_TRUE(screen().open(ScreenMode::unseen, 200, 100));
  box(0xffffff, {0, 4}, {20, 2}).color.a = 0.5f;
  for (int x = -10; x < 10; ++x) {
    // The number becomes the radius of a small circle in the corner, so that all twenty drawings
    // differ and none can stand in for another. The middle, where the test looks, stays green.
    std::string place = std::to_string(x + 10);  // none is another's
    box(0xffffff, {float(x) + 0.5f, 0}, {1, 1}).picture = Picture::fromDrawing(
        "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 290 290'><path d='M0 0H290V290H0Z' fill='#00ff00'/><circle r='" + place +
        "'/></svg>");
  }
  shoot();
  for (int x = -10; x < 10; ++x) EXPECT_EQ(at({float(x) + 0.5f, 0}), kGreen) << x;
  // White at half opacity over black gives 128 when drawn once; a second layer on top of the first
  // would give about 191.
  EXPECT_NEAR(int(at({0, 4}) & 255), 128, 1);
}

TEST_F(Stage, DrawsByLayerThenOrderThenTreeAndCanvasesLast) {
  Sprite& first = box(kRed, {0, 0}, {4, 4});
  Sprite& second = box(kGreen, {1, 0}, {4, 4});
  shoot();
  // With equal layer and order, the one made later lies on top.
  EXPECT_EQ(at({0, 0}), kGreen);
  first.order = 1;
  shoot();
  EXPECT_EQ(at({0, 0}), kRed);
  // The layer outweighs the order, which is still higher for the first box.
  second.sorting = Sorting::front;
  shoot();
  EXPECT_EQ(at({0, 0}), kGreen);
  EXPECT_EQ(camera->objectAt(camera->toScreen({0, 0})), second.object);
  // The first box covers x from -2 to 2 and the second from -1 to 3, so at -1.5 there is just the
  // first to hit.
  EXPECT_EQ(camera->objectAt(camera->toScreen({-1.5f, 0})), first.object);

  Object& canvas = make("Canvas");
  canvas.add<PlainCanvas>();
  box(kBlue, {0, 0}, {1, 1}, &canvas);
  camera->object->setPosition(vec2(50, 0));  // moves the world, not the canvas
  shoot();
  EXPECT_EQ(at({0, 0}), kBlue);
  EXPECT_EQ(at({1, 0}), kBlack);
}

TEST_F(Stage, CamerasShowTheirLayersInTheirPartOfTheScreen) {
  box(kRed, {0, 0}, {100, 100});
  Sprite& hidden = box(kGreen, {0, 0}, {100, 100});
  hidden.object->layer = layerNumber("UI");
  camera->sees = layerMask({"Default"});
  Camera& map = make("Map").add<Camera>();
  map.order = 1;
  map.sees = layerMask({"UI"});
  // The viewport is given in parts of the screen, counted from the lower left: columns 150 to 200
  // in the upper half. That is why the colour changes between 4.8 and 5.2 at height 2, but not at
  // height -1.
  map.viewport = {{0.75f, 0.5f}, {1, 1}};
  shoot();
  EXPECT_EQ((std::array{at({0, 0}), at({4.8f, 2}), at({5.2f, 2}), at({5.2f, -1})}), (std::array{kRed, kRed, kGreen, kRed}));
  EXPECT_EQ(map.toScreen(map.toWorld({160, 60})), vec2(160, 60));
}

TEST_F(Stage, ShowsMovementBetweenTwoStepsAndJumpsAtOnce) {
  Object& rolling = make("Rolling");
  rolling.add<Rolling>();
  pass(1);
  // Column 3 of the matrix holds the position.
  float before = shownPlace(rolling)[3].x;
  for (int i = 0; i < 12; ++i) {  // 5 steps in 6 frames, yet it moves evenly
    frames(1);
    float now = shownPlace(rolling)[3].x;
    // 50 steps a second at one unit each, spread over 60 frames, is 0.833 units a frame. Showing
    // the last step as it is would give 1 in most frames and 0 in some.
    EXPECT_NEAR(now - before, 50 / 60.0f, 0.001f);
    before = now;
  }
  // A place set from outside the steps is shown at once, not approached from the old one.
  rolling.setPosition(vec2(-500, 0));
  EXPECT_EQ(shownPlace(rolling)[3].x, -500);
}

TEST_F(Stage, SpritesFillFromTheirSideAndFlashWhite) {
  Sprite& bar = box(0x400000, {0, 0}, {10, 2});
  // A quarter of the 10 by 2 bar is 2.5 wide or 0.5 high. Filling to the right covers x from -5 to
  // -2.5, so -4 is shown and -2 is not; the two round ways begin at the top.
  bar.fill = 0.25f;
  struct {
    FillWay way;
    vec2 shown, hidden;
  } cases[] = {{FillWay::right, {-4, 0}, {-2, 0}},          {FillWay::left, {4, 0}, {2, 0}},
               {FillWay::up, {0, -0.8f}, {0, 0.2f}},        {FillWay::down, {0, 0.8f}, {0, -0.2f}},
               {FillWay::clockwise, {4, 0.5f}, {-4, 0.5f}}, {FillWay::counterclockwise, {-4, 0.5f}, {4, 0.5f}}};
  for (auto& c : cases) {
    bar.fillWay = c.way;
    shoot();
    EXPECT_EQ(at(c.shown), 0x400000u) << nameOf(c.way);
    EXPECT_EQ(at(c.hidden), kBlack) << nameOf(c.way);
  }
  flash(*bar.object, 0.05f);
  shoot();
  // The loop ended with the counterclockwise way, which fills the upper left quarter, so this
  // point is covered.
  EXPECT_GT(at({-4, 0.5f}), 0x800000u);
  pass(0.1f);
  shoot();
  EXPECT_EQ(at({-4, 0.5f}), 0x400000u);
}

TEST_F(Stage, LinesCoverTheirCornersOnceAndRoundly) {
  Line& line = make("Line").add<Line>();
  line.points = {{-6, -3}, {0, 3}, {6, -3}};
  line.width = 2;
  line.color = line.endColor = {1, 0, 0, 0.5f};
  shoot();
  uint32_t side = at({-3, 0});
  // Half opacity gives 128 if each place is painted once; overlapping sections would be brighter
  // at the corner.
  EXPECT_NEAR(int(side >> 16), 128, 2);
  for (vec2 p : {vec2(0, 3.7f), vec2(0, 3), vec2(0, 2), vec2(-6.3f, -3.3f)}) EXPECT_EQ(at(p), side) << p.x << ", " << p.y;
  // The sections meet at a right angle and are 1 wide to each side: a round corner ends at y = 4,
  // a pointed one at about 4.41.
  EXPECT_EQ(at({0, 4.2f}), kBlack);  // a pointed corner would reach this far
}

TEST_F(Stage, GroundIsDrivenOnWhereItIsSeen) {
  Object& object = make("Ground");
  object.add<EdgeCollider>();
  Ground& ground = object.add<Ground>();
  // A zigzag of 401 points from x = -2000 to 2000, with odd ones at 2 and even ones at -2.
  for (int i = 0; i <= 400; ++i) ground.points.push_back({vec2(i * 10 - 2000, i % 2 ? 2 : -2)});
  ground.rebuild();
  auto solid = [&] {  // the pieces that it is made of, joined
    std::vector<vec2> all;
    for (EdgeCollider* piece : object.all<EdgeCollider>())
      all.insert(all.end(), piece->points.begin() + (all.empty() || piece->points.empty() ? 0 : 1), piece->points.end());
    return all;
  };
  EXPECT_EQ(solid(), ground.edge());
  EXPECT_FLOAT_EQ(ground.heightAt(-10), 2);
  // Beyond the last point the ground keeps that point's height.
  EXPECT_FLOAT_EQ(ground.heightAt(9999), -2);
  float steepest = 0;  // of the turns between two sections
  for (size_t i = 2; i < ground.edge().size(); ++i) {
    vec2 a = glm::normalize(ground.edge()[i - 1] - ground.edge()[i - 2]), b = glm::normalize(ground.edge()[i] - ground.edge()[i - 1]);
    // Rounding can lift the dot product slightly above 1, where acos has no result.
    steepest = std::max(steepest, degrees(std::acos(std::min(1.0f, glm::dot(a, b)))));
  }
  EXPECT_LT(steepest, 8);

  // Looks at two places far apart, as the drawing has to follow the camera. at() counts from the
  // camera, heightAt from the world's origin, hence the sum.
  for (float away : {0.0f, 1500.0f}) {
    camera->object->setPosition(vec2(away, 0));
    shoot();
    for (float x : {-9.0f, -4.0f, 3.0f, 8.0f}) {
      EXPECT_EQ(at({x, ground.heightAt(away + x) + 0.2f}), kBlack) << x;
      EXPECT_EQ(at({x, ground.heightAt(away + x) - 0.2f}), 0xffffffu) << x;
    }
  }
  // Point 200 is the one at x = 0. The change has to reach the heights and the colliders, both
  // through rebuild.
  ground.points[200].at.y = 4;
  ground.rebuild();
  EXPECT_FLOAT_EQ(ground.heightAt(0), 4);
  EXPECT_EQ(solid(), ground.edge());
}

TEST_F(Stage, ParticlesEndInTimeWhetherSeenOrNot) {
  Particles& seen = playEffect("Effects/explosion-small", {0, 0});
  Particles& unseen = playEffect("Effects/explosion-small", {900, 0});
  // These turn empty when their object is destroyed, while the plain references above mustn't be
  // used after that.
  Ref<Particles> both[] = {&seen, &unseen};
  pass(0.1f);
  shoot();
  EXPECT_NE(at({0, 0}), kBlack);
  pass(0.5f);
  for (auto& each : both) EXPECT_TRUE(each && each->isPlaying());
  pass(0.2f);
  for (auto& each : both) EXPECT_FALSE(each);  // the objects are gone with their last particle

  Object& tank = make("Tank");
  playEffect("Effects/explosion-small", tank);
  tank.setActive(false);
  tank.setActive(true);
  EXPECT_EQ(tank.children().size(), 0u);  // hidden while it burns, or each would stay for ever

  Particles& smoke = make("Smoke").add<Particles>();
  smoke.effect = Preset<Effect>::named("Effects/smoke");
  smoke.play();
  pass(5);
  EXPECT_TRUE(smoke.isPlaying());
  // Stopping ends the supply, but smoke already in the air lives on: some is left after 0.8 s and
  // none after 1 s.
  smoke.stop();
  pass(0.8f);
  EXPECT_TRUE(smoke.isPlaying());
  pass(0.2f);
  EXPECT_FALSE(smoke.isPlaying());
}

TEST_F(Stage, ParticlesThatStayInTheWorldFormATrail) {
  Particles& smoke = make("Rocket").add<Particles>();
  smoke.effect = Preset<Effect>::named("Effects/smoke");
  smoke.play();
  for (int i = 0; i < 30; ++i) {
    smoke.object->setPosition(vec2(-5 + i * 0.33f, 0));
    frames(1);
    shoot();
  }
  // The rocket ends near x = 4.6. Smoke that moved along with it would leave the places behind it
  // black, and nothing may show ahead at 7.
  for (float x : {-2.0f, 0.0f, 2.0f, 4.0f}) EXPECT_NE(at({x, 0}), kBlack) << x;
  EXPECT_EQ(at({7, 0}), kBlack);
}

TEST_F(Stage, SolidsHideEachOtherAndFillFromBelow) {
  camera->setEnabled(false);
  Object& scene = make("Scene");
  Diorama& diorama = scene.add<Diorama>();
  Object& eye = make("Eye", &scene);
  // The eye looks along z from 10, so a larger z is nearer to it.
  eye.setLocalPosition(vec3(0, 1, 10));
  diorama.eye = &eye;
  // Makes a solid of one part. Its place is the middle of its base: the floor at -0.5, 0.5 high,
  // has its top at 0.
  auto solid = [&](const char* name, vec3 place, vec3 size, Color color) -> Solid& {
    Solid& s = make(name, &scene).add<Solid>();
    s.object->setLocalPosition(place);
    s.parts.resize(1);
    s.parts[0].size = size;
    s.parts[0].color = color;
    return s;
  };
  // The floor's middle is nearer than the house that stands on it.
  solid("Floor", {0, -0.5f, 4}, {20, 0.5f, 10}, Color::hex(kBlue));
  Solid& house = solid("House", {0, 0, 0}, {2, 2, 2}, Color::hex(kRed));
  solid("Hidden", {0, 0, -3}, {1, 1, 1}, Color::hex(kGreen));
  auto colorAt = [&](vec3 world) {
    vec2 p = diorama.toScreen(world);
    // toScreen counts y from below and the shot counts rows from above.
    const uint8_t* c = shot.at(int(p.x), 99 - int(p.y));
    return Color{c[0] / 255.0f, c[1] / 255.0f, c[2] / 255.0f, 1};
  };
  shoot();
  // Channels are compared with each other rather than with exact colours, so that shading doesn't
  // matter.
  EXPECT_GT(colorAt({0, 0.3f, 1}).r, 2 * colorAt({0, 0.3f, 1}).b);
  EXPECT_GT(colorAt({0, 0, 4}).b, 2 * colorAt({0, 0, 4}).r);
  EXPECT_EQ(diorama.objectAt(diorama.toScreen({0, 0.5f, 1})), house.object);
  // The house isn't on the layer asked for, so nothing is hit.
  EXPECT_EQ(diorama.objectAt(diorama.toScreen({0, 0.5f, 1}), layerMask({"UI"})), nullptr);

  house.fill = 0.5f;
  shoot();
  EXPECT_GT(colorAt({0, 0.7f, 1}).r, 2 * colorAt({0, 0.7f, 1}).b);
  // Half of the 2 units is filled, up to y = 1. Above that the red is gone from the wall, and its
  // channels are nearly equal.
  EXPECT_NEAR(colorAt({0, 1.3f, 1}).r, colorAt({0, 1.3f, 1}).b, 0.25f);

  // A door in the wall that is turned away, nearer than the house's middle.
  Solid& barn = solid("Barn", {4, 0, -2}, {2, 2, 10}, Color::hex(kRed));
  SolidPart& door = barn.parts.emplace_back();
  // Counted from the barn, so the door is at (5, 0, 2), on the right wall. The eye at x = 0 sees
  // the barn's front and left side, and red must cover the door.
  door.at = {1, 0, 4};
  door.size = {0.2f, 1, 1};
  door.color = Color::hex(kGreen);
  shoot();
  EXPECT_GT(colorAt({5, 0.5f, 2}).r, 2 * colorAt({5, 0.5f, 2}).g);

  vec3 ground;
  ASSERT_TRUE(diorama.onGround(diorama.toScreen({2, 0, 3}), 0, ground));
  // A place on the ground must survive the way to the screen and back.
  EXPECT_LT(glm::distance(ground, vec3(2, 0, 3)), 0.001f);
  EXPECT_FALSE(diorama.onGround({100, 90}, 0, ground));  // the sky
}

TEST(Values, GradientsAndCurvesReadTheirShortForms) {
  Gradient gradient;
  EXPECT_EQ(fromJson(gradient, Json::parse(R"(["#000000", "#ff0000", "#ff000000"])"), "test"), 0);
  // Three colours without times stand at 0, 0.5 and 1, so 0.25 is halfway from black to red. Eight
  // digits end with the opacity, which is halfway to 0 at 0.75.
  EXPECT_EQ(gradient.at(0.25f), (Color{0.5f, 0, 0, 1}));
  EXPECT_EQ(gradient.at(0.75f), (Color{1, 0, 0, 0.5f}));
  Gradient again;
  EXPECT_EQ(fromJson(again, toJson(gradient), "test"), 0);
  EXPECT_EQ(again.at(0.75f).r, 1);

  Curve curve;
  EXPECT_EQ(fromJson(curve, Json::parse("[[0, 0], [0.2, 1], [1, 0]]"), "test"), 0);
  EXPECT_FLOAT_EQ(curve.at(0.2f), 1);
  // The curve must not swing past its keys between them.
  for (int i = 0; i <= 100; ++i) EXPECT_TRUE(curve.at(i / 100.0f) >= 0 && curve.at(i / 100.0f) <= 1) << i;
  // fromJson returns the number of mistakes: one here, as 0.2 comes after 0.5.
  EXPECT_EQ(fromJson(curve, Json::parse("[[0.5, 0], [0.2, 1]]"), "test"), 1);
  EXPECT_NE(takeErrors().find("must rise"), std::string::npos);
}

template <class Record>
static void checkAll() {
  std::vector<std::string> all = assetsIn("", Record::kEnding);
  // Without this, a wrong ending would find no files and the test would pass without checking a
  // thing.
  EXPECT_FALSE(all.empty());
  for (const std::string& path : all) EXPECT_EQ(Preset<Record>::named(path).problems(), 0) << path;
}
TEST(Assets, EveryEffectAndLandscapeIsWithoutMistakes) {
  checkAll<Effect>();
  checkAll<GroundLook>();
  checkAll<BackdropLook>();
}
