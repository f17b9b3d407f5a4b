// What is drawn by other threads, before it is shown or while something else takes its place. The files are the test's own.
#include "engine/core/ahead.h"

#include <chrono>
#include <thread>

#include "engine/core/assets.h"
#include "engine/draw/painter.h"
#include "engine/draw/screen.h"
#include "tests/engine/world_fixture.h"
#include "tests/temporary_folder.h"

namespace {
// Holds a template and a list of pictures in its fields, so that a JSON file can name both through
// a plain component.
class Cargo : public Component {
 public:
  Template inside;
  std::vector<Picture> crates;
};
COMPONENT(Cargo, Component, inside, crates)

class DrawnAhead : public WorldTest {
 protected:
  // The asset folder is set before the screen opens and before a test reads anything. layers.json
  // is copied because the files in the folder used before are then out of reach.
  void SetUp() override {
    WorldTest::SetUp();
    std::filesystem::copy(before + "/layers.json", own.path);
    setAssetFolder(own.path);
    ASSERT_TRUE(screen().open(ScreenMode::unseen));
  }
  void TearDown() override {
    screen().close();
    setAssetFolder(before);
    WorldTest::TearDown();
  }
  void write(const std::string& name, const std::string& text) { std::ofstream(own.path + "/" + name) << text; }
  // The middle row, from the left.
  std::vector<uint32_t> draw(Picture picture, float size) {
    // The picture lies in the lower left corner, one unit to a pixel, so the row read back is
    // exactly as long as the picture is wide.
    screen().beginFrame()->picture(picture, {}, {{0, 0}, {size, size}});
    screen().endFrame();
    Pixels shot = screen().capture();
    std::vector<uint32_t> row;
    for (int x = 0; x < int(size); ++x) {
      // Rows of a shot count from the top. With size 8 this is the fourth row above the lowest.
      const uint8_t* p = shot.at(x, shot.height - 1 - int(size / 2));
      row.push_back(uint32_t(p[0] << 16 | p[1] << 8 | p[2]));
    }
    return row;
  }
  // Asks about once a millisecond, up to 5000 times, and once more at the end. So the condition is
  // asked again after it has come true and must still hold then.
  static bool waitUntil(const std::function<bool()>& happens) {
    for (int i = 0; i < 5000 && !happens(); ++i) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    return happens();
  }

  TemporaryFolder own;
  std::string before = assetFolder();
};
}  // namespace

TEST_F(DrawnAhead, DrawsWhatATemplateNamesAndWhatTheseName) {
  // Truck names crate itself. The others are reached through Ship: hull by its skeleton, hull-gold
  // by a skin of that, spark by its particles. Truck also names itself inside, so reading has to
  // stop at what it already knows.
  const char* names[] = {"crate", "spark", "hull", "hull-gold"};
  for (int i = 0; i < 4; ++i) {
    Pixels pixels(8, 8);
    // Every fourth byte is alpha and stays opaque; the rest gives each picture a grey of its own:
    // 50, 100, 150 and 200.
    for (size_t at = 0; at < pixels.rgba.size(); ++at) pixels.rgba[at] = at % 4 == 3 ? 255 : uint8_t(50 * (i + 1));
    pixels.save(own.path + "/" + names[i] + ".png");
  }
  write("Truck.json",
        R"({ "Cargo": { "inside": "Ship" }, "children": [ { "name": "Load", "Cargo": { "inside": "Truck", "crates": ["crate"] } } ] })");
  write("Ship.json", R"({ "Skeleton": { "data": "ship" }, "children": [ { "name": "Boom", "Particles": { "effect": "boom" } } ] })");
  write("ship.skel.json", R"({ "bones": { "root": {} }, "slots": { "hull": "root" }, "skins": { "Gold": { "hull": "hull-gold" } } })");
  write("boom.fx.json", R"({ "layers": [ { "pictures": ["spark"], "burst": 1 } ] })");
  readAhead("Truck");
  frames(60);
  ASSERT_TRUE(waitUntil([] { return !takeDrawnPictures(); }));
  // With the files gone, the right greys can only come from what was read before.
  for (const char* name : names) std::filesystem::remove(own.path + "/" + name + ".png");
  for (int i = 0; i < 4; ++i) EXPECT_EQ(draw(Picture::named(names[i]), 8)[4], 0x010101u * 50 * (i + 1)) << names[i];
}

TEST_F(DrawnAhead, ALargerPictureIsShownAtOnceAndSharpSoonAfter) {
  Picture half =
      Picture::fromDrawing("<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 16 16'><path d='M0 0H8V16H0Z' fill='#ff0000'/></svg>");
  // Counts pixels that are neither pure red nor black, which are the mixed ones along the edge.
  auto blurred = [&](float size) {
    std::vector<uint32_t> row = draw(half, size);
    return std::count_if(row.begin(), row.end(), [](uint32_t c) { return c != 0xff0000 && c != 0; });
  };
  EXPECT_EQ(blurred(16), 0);
  // The first frame at 32 has to show the smaller drawing stretched. Each later question draws
  // again, until the sharp one has taken its place.
  EXPECT_GT(blurred(32), 0);
  EXPECT_TRUE(waitUntil([&] { return blurred(32) == 0; }));
}
