// Draws small scenes off screen and looks at the pixels.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/core/log.h"
#include "engine/draw/atlas.h"
#include "engine/draw/painter.h"
#include "engine/draw/screen.h"
#include "engine/draw/text.h"

namespace {
// Packed as red, green, blue from the highest byte down, the same way at() packs a pixel, so the
// two can be compared directly.
constexpr uint32_t kRed = 0xff0000, kGreen = 0x00ff00, kBlue = 0x0000ff, kWhite = 0xffffff, kBlack = 0;

// Upper left red, upper right green, lower left blue, lower right white.
Picture quarters(int side = 16) {
  Pixels pixels(side, side);
  for (int y = 0; y < side; ++y)
    for (int x = 0; x < side; ++x) {
      // Rows of Pixels count from the top, so a small y is the upper half, while positions on the
      // screen count from below.
      uint32_t c = y < side / 2 ? (x < side / 2 ? kRed : kGreen) : (x < side / 2 ? kBlue : kWhite);
      std::copy_n(std::array<uint8_t, 4>{uint8_t(c >> 16), uint8_t(c >> 8), uint8_t(c), 255}.data(), 4, pixels.at(x, y));
    }
  return Picture::fromPixels(std::move(pixels));
}
Picture plain(uint32_t color, int width, int height) {
  Pixels pixels(width, height);
  for (int i = 0; i < width * height; ++i)
    std::copy_n(std::array<uint8_t, 4>{uint8_t(color >> 16), uint8_t(color >> 8), uint8_t(color), 255}.data(), 4, &pixels.rgba[i * 4]);
  return Picture::fromPixels(std::move(pixels));
}

// Opens a fresh offscreen screen of 200 by 100 for each test. Tests draw through shoot() and then
// look at shot and calls, which hold the last frame only.
class Draw : public testing::Test {
 protected:
  void SetUp() override { ASSERT_TRUE(screen().open(ScreenMode::offscreen, 200, 100)); }
  void TearDown() override { screen().close(); }

  void shoot(const std::function<void(Painter&)>& scene) {
    Painter* painter = screen().beginFrame();
    scene(*painter);
    screen().endFrame();
    // Read after endFrame(), so that draw calls made while the frame ends are counted too.
    calls = painter->drawCalls();
    shot = screen().capture();
  }
  // From the lower left, as everything else counts.
  uint32_t at(int x, int y) const {
    const uint8_t* p = shot.at(x, shot.height - 1 - y);
    return uint32_t(p[0] << 16 | p[1] << 8 | p[2]);
  }
  // Counts exact matches only: a pixel blended at an edge belongs to neither colour.
  int count(uint32_t color) const {
    int found = 0;
    for (int y = 0; y < shot.height; ++y)
      for (int x = 0; x < shot.width; ++x) found += at(x, y) == color;
    return found;
  }
  Pixels shot;
  int calls = 0;
};
}  // namespace

TEST_F(Draw, PutsPicturesWhereTheViewSays) {
  Picture picture = quarters();
  shoot([&](Painter& p) {
    // Ten pixels to a unit, with the origin at the middle of the screen: the first picture, from
    // (-4, -4) to (0, 0), covers (60, 10) to (100, 50).
    p.setView({{10, 0}, {0, 10}, {100, 50}});
    p.picture(picture, {}, {{-4, -4}, {0, 0}});                                                   // as it is
    p.picture(picture, Affine{{0, 1}, {-1, 0}, {4, 0}}, {{0, 0}, {4, 4}});                        // turned by 90 degrees
    p.quad(picture, cornersOf({}, {{5, 0}, {9, 4}}), {}, Blend::normal, {{0.5f, 0.5f}, {1, 1}});  // its upper right only
    p.picture(picture, {}, {{5, -4}, {9, 0}}, {1, 0, 0, 1});                                      // red light on it
  });
  EXPECT_EQ((std::array{at(65, 45), at(95, 45), at(65, 15), at(95, 15)}), (std::array{kRed, kGreen, kBlue, kWhite}));
  // The turn takes (x, y) to (4 - y, x). The red upper left corner (0, 4) lands at (0, 0), which
  // is the lower left on the screen.
  EXPECT_EQ((std::array{at(105, 85), at(135, 85), at(105, 55), at(135, 55)}), (std::array{kGreen, kWhite, kRed, kBlue}));
  EXPECT_EQ(at(155, 55), kGreen);
  // The tint multiplies: red stays, green turns black, and white turns red.
  EXPECT_EQ((std::array{at(155, 45), at(185, 45), at(185, 15)}), (std::array{kRed, kBlack, kRed}));
  EXPECT_EQ(calls, 1);
}

TEST_F(Draw, ClipsToPixelsWhateverIsDrawn) {
  Picture picture = plain(kRed, 8, 8);
  // A turn without scaling, as 0.8² + 0.6² = 1. It makes the edges slanted, so that clipping can't
  // rely on upright boxes.
  Affine turned{{0.8f, 0.6f}, {-0.6f, 0.8f}, {100, 50}};
  std::vector<RibbonPoint> ribbon = {{{0, 40}, {0, 60}, 0}, {{200, 40}, {200, 60}, 7.3f}};
  TextBlock text = layoutText("HHHHHHHHHHHH", {.size = 40, .color = Color::hex(kRed)});
  std::vector<std::function<void(Painter&)>> all = {
      [&](Painter& p) {
        p.picture(picture, turned, {{-90, -90}, {90, 90}});
      },
      [&](Painter& p) {
        p.tiled(picture, turned, {{-90, -90}, {90, 90}}, {9, 9});
      },
      [&](Painter& p) {
        p.box(turned, {{-90, -90}, {90, 90}}, Color::hex(kRed));
      },
      [&](Painter& p) { p.ribbon(picture, ribbon); },
      [&](Painter& p) {
        p.text(text, Affine::moved({0, 75}));
      },
  };
  for (size_t i = 0; i < all.size(); ++i) {
    shoot([&](Painter& p) {
      // The clip is set anew in each frame, before the drawing it is meant to cut.
      p.setClip({{70, 35}, {130, 62}});
      all[i](p);
    });
    int outside = 0;
    for (int y = 0; y < 100; ++y)
      for (int x = 0; x < 200; ++x) outside += at(x, y) != kBlack && (x < 70 || x >= 130 || y < 35 || y >= 62);
    EXPECT_EQ(outside, 0) << i;
    EXPECT_GT(count(kRed), 300) << i;
    // The first three reach 90 units from the middle and cover the whole clip, so each of its 60
    // by 27 pixels must be red. The ribbon and the letters leave gaps.
    if (i < 3) {
      EXPECT_EQ(count(kRed), 60 * 27) << i;
    }
  }
}

TEST_F(Draw, RepeatsPicturesWithoutSeams) {
  Picture picture = quarters();
  // The last argument shifts the tiles by half a picture. Pixel (14, 14) is 4 into the box: 4 / 20
  // + 0.5 = 0.7 across and 0.2 up, which is the white quarter.
  shoot([&](Painter& p) { p.tiled(picture, {}, {{10, 10}, {110, 70}}, {20, 20}, {}, Blend::normal, {0.5f, 0}); });
  EXPECT_EQ((std::array{at(14, 14), at(24, 14), at(14, 24), at(94, 64)}), (std::array{kWhite, kBlue, kGreen, kGreen}));
  // The box has 100 by 60 pixels and every one must be covered, also where two tiles meet.
  EXPECT_EQ(count(kBlack), 200 * 100 - 100 * 60);

  Picture red = plain(kRed, 16, 16);  // seams would show the ground or other colours
  std::vector<RibbonPoint> line;
  // Ten pieces, each 2.1 higher than the last. The lower edge ends at 41 and the upper one starts
  // at 60, so rows 44 to 55 lie within the ribbon all along.
  for (int i = 0; i <= 10; ++i) line.push_back({{20 + i * 16.3f, 20 + i * 2.1f}, {20 + i * 16.3f, 60 + i * 2.1f}, i * 0.77f});
  shoot([&](Painter& p) { p.ribbon(red, line); });
  for (int x = 22; x < 180; ++x)
    for (int y = 44; y < 56; ++y) ASSERT_EQ(at(x, y), kRed) << x << ", " << y;
}

TEST_F(Draw, NeighboursOnAPageStayOutOfThePicture) {
  Picture left = plain(kGreen, 16, 16), middle = plain(kRed, 16, 16), right = plain(kBlue, 16, 16);
  Affine turned{{0.8f, 0.6f}, {-0.6f, 0.8f}, {100, 50}};
  shoot([&](Painter& p) {
    // Drawn tiny and in this order first, so that all three are in use before the middle one is
    // enlarged.
    for (Picture each : {left, middle, right}) p.picture(each, {}, {{0, 0}, {1, 1}});
    // Black hides the three small pictures, whose green and blue would otherwise fail the check
    // below.
    p.box({}, {{0, 0}, {2, 2}}, {0, 0, 0, 1});
    p.picture(middle, turned, {{-40, -40}, {40, 40}});
  });
  // Slanted edges may be any shade of red, but a trace of green or blue would come from a
  // neighbour.
  for (uint8_t* p = shot.rgba.data(); p < shot.rgba.data() + shot.rgba.size(); p += 4) ASSERT_EQ(p[1] + p[2], 0);
  EXPECT_EQ(calls, 1);
}

TEST_F(Draw, ManyPicturesTextAndGlowShareADrawCall) {
  std::vector<Picture> pictures;
  for (int i = 0; i < 200; ++i) pictures.push_back(plain(uint32_t(i * 999), 20 + i % 30, 30));
  TextBlock text = layoutText("Text", {.size = 20, .outline = 2});
  // The first frame has to bring the pictures in, the later ones find them there. One draw call
  // must do for both.
  for (int frame = 0; frame < 3; ++frame) {
    shoot([&](Painter& p) {
      p.box({}, {{0, 0}, {100, 100}}, Color::hex(0x404040));
      // Twenty columns and ten rows, by whole division: picture 45 stands at (50, 20).
      for (int i = 0; i < 200; ++i) p.picture(pictures[i], Affine::moved({i % 20 * 10, i / 20 * 10}), {{0, 0}, {9, 9}});
      p.text(text, Affine::moved({50, 50}));
      // Covers the pictures with a known grey, so that the sum after the glow can be foretold.
      p.box({}, {{0, 0}, {100, 5}}, Color::hex(0x404040), Blend::normal);
      p.box({}, {{0, 0}, {100, 5}}, Color::hex(0x102030), Blend::add);
    });
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(atlas().pages(), 1);
    // Glow adds to what lies below: 0x404040 + 0x102030 = 0x506070.
    EXPECT_EQ(at(50, 2), 0x506070u);
  }
}

TEST_F(Draw, GivesPagesBackAndDrawsAgainWhatItNeeds) {
  Picture kept = plain(kGreen, 50, 50);
  std::vector<Picture> many;
  for (int i = 0; i < 12; ++i) many.push_back(plain(kRed, 900, 900));
  Picture large = plain(kBlue, 1500, 20);
  // Everything starts at the lower left and overlaps: the blue strip covers the lowest 20 rows of
  // the red ones, and the green square covers both. Hence the points checked at the end.
  auto all = [&](Painter& p) {
    for (Picture each : many) p.picture(each, {}, {{0, 0}, {900, 900}});
    p.picture(large, {}, {{0, 0}, {1500, 20}});
    p.picture(kept, {}, {{0, 0}, {50, 50}});
  };
  shoot(all);
  EXPECT_EQ(atlas().pages(), 4);
  auto pass = [&] {
    // 601 frames in which only the green picture is drawn, so that the others count as long
    // unused.
    for (int i = 0; i < 601; ++i) shoot([&](Painter& p) { p.picture(kept, {}, {{0, 0}, {50, 50}}); });
  };
  pass();
  EXPECT_EQ(atlas().pages(), 4);  // there is room enough
  // The budget belongs to the atlas and not to this test, so the old one is kept and put back
  // after the frames that need the small one.
  size_t before = std::exchange(atlas().budget, 1 << 20);
  pass();
  atlas().budget = before;
  EXPECT_LE(atlas().pages(), 1);
  EXPECT_EQ(at(25, 25), kGreen);
  // The pictures outlive their pages: drawing them must bring their pixels back without the test
  // making them again.
  shoot(all);
  EXPECT_EQ(at(100, 50), kRed);
  EXPECT_EQ(at(100, 10), kBlue);

  large.free();
  EXPECT_FALSE(large);
  EXPECT_EQ(large.size(), vec2(0, 0));
  Picture next = plain(kWhite, 10, 10);  // may take its place, which must not bring the old handle back
  EXPECT_TRUE(next);
  EXPECT_FALSE(large);
  // A freed picture draws nothing at all, not even the 0xff00ff that stands for a missing one.
  shoot([&](Painter& p) { p.picture(large, {}, {{0, 0}, {50, 50}}); });
  EXPECT_EQ(count(kBlack), 200 * 100);
}

TEST_F(Draw, DrawingsAreSharpAtEachSize) {
  Picture drawing =
      Picture::fromDrawing("<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 10 5'><path d='M0 0H5V5H0Z' fill='#ff0000'/></svg>");
  EXPECT_EQ(drawing.size(), vec2(10, 5));
  for (float scale : {1.0f, 3.0f, 16.0f}) {
    shoot([&](Painter& p) { p.picture(drawing, {}, {{0, 0}, {10 * scale, 5 * scale}}); });
    // The red half ends at 5 * scale, so at 80 for scale 16. The two pixels next to the edge may
    // be mixed, but a small drawing stretched 16 times would smear much further.
    int edge = int(5 * scale), middle = int(2 * scale);
    EXPECT_EQ(at(edge - 2, middle), kRed) << scale;
    EXPECT_EQ(at(edge + 1, middle), kBlack) << scale;
  }
}

TEST_F(Draw, OutlinesLieEvenlyAroundLetters) {
  shoot([&](Painter& p) {
    p.text(layoutText("H", {.size = 60, .outline = 5, .outlineColor = Color::hex(kRed)}), Affine::moved({50, 90}));
  });
  auto edges = [&](auto isPart) {
    // Starts inside out, with its least corner at the far end, so that the first matching pixel
    // sets both corners.
    Box box{{200, 100}, {0, 0}};
    for (int y = 0; y < 100; ++y)
      for (int x = 0; x < 200; ++x)
        if (isPart(at(x, y))) box = {glm::min(box.min, vec2(x, y)), glm::max(box.max, vec2(x, y))};
    return box;
  };
  // Only pure white counts as the letter, but any pixel that isn't black counts for the whole.
  // Softened edge pixels therefore widen the gap, which is why it may be off by about one.
  Box letter = edges([](uint32_t c) { return c == kWhite; }), all = edges([](uint32_t c) { return c != kBlack; });
  for (float gap : {letter.min.x - all.min.x, letter.min.y - all.min.y, all.max.x - letter.max.x, all.max.y - letter.max.y})
    EXPECT_NEAR(gap, 5, 1.01f);
}

TEST_F(Draw, MissingPictureIsReportedOnceAndSeen) {
  Picture none = Picture::named("Units/no-such-thing");
  // Two frames, because a report made anew in each frame would show only in the second.
  for (int i = 0; i < 2; ++i) shoot([&](Painter& p) { p.picture(none, {}, {{0, 0}, {64, 64}}); });
  EXPECT_GT(count(0xff00ff), 1000);
  EXPECT_EQ(errorCount(), 1);
  EXPECT_THAT(takeErrors(), testing::HasSubstr("Units/no-such-thing"));
}

TEST_F(Draw, WhatTheGraphicsCardCannotTakeIsReportedOnceAndReplaced) {
  Picture endless = Picture::fromPixels(Pixels(40'000, 1));
  // Reported when the picture is made, before anything draws it. Taking the errors here lets the
  // count below start from none.
  EXPECT_THAT(takeErrors(), testing::HasSubstr("too many pixels"));
  shoot([&](Painter& p) { p.picture(endless, {}, {{0, 0}, {64, 64}}); });
  EXPECT_GT(count(0xff00ff), 1000);

  // The limit is shared by all drawing, so it is kept here and put back once the last frame is
  // shot.
  int most = std::exchange(atlas().most, 100);  // what a weaker card takes is drawn smaller
  Picture wide = plain(kRed, 400, 400);
  shoot([&](Painter& p) { p.picture(wide, {}, {{0, 0}, {200, 64}}); });
  EXPECT_GT(count(kRed), 10'000);

  atlas().most = 100'000;
  Picture thread = Picture::fromDrawing("<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 8000 0.1'><path d='M0 0H8000V1H0Z'/></svg>");
  // Shown 32'000 pixels wide, four times its own width, which is more than the card takes although
  // the raised limit allows it. Only a strip of 200 by 64 is in sight.
  for (int i = 0; i < 2; ++i) shoot([&](Painter& p) { p.picture(thread, {}, {{-12'000, 0}, {20'000, 64}}); });
  atlas().most = most;
  EXPECT_EQ(errorCount(), 1);
  EXPECT_THAT(takeErrors(), testing::HasSubstr("takes no more pictures"));
  EXPECT_GT(count(0xff00ff), 1000);
}

TEST_F(Draw, NineSliceKeepsItsCorners) {
  Picture frame = quarters(40);
  // The borders of 10 keep their size, so the points checked lie in the corners. Each corner has
  // one colour, as a quarter is 20 wide.
  shoot([&](Painter& p) { p.nineSlice(frame, {}, {{20, 10}, {180, 90}}, {10, 10, 10, 10}); });
  EXPECT_EQ((std::array{at(21, 88), at(178, 88), at(21, 11), at(178, 11)}), (std::array{kRed, kGreen, kBlue, kWhite}));
  EXPECT_EQ(count(kBlack), 200 * 100 - 160 * 80);
  shoot([&](Painter& p) { p.nineSlice(frame, {}, {{20, 10}, {30, 90}}, {10, 10, 10, 10}); });  // narrower than its corners
  // Two borders of 10 don't fit into a width of 10. They must neither spill over the box nor leave
  // a hole in it.
  EXPECT_EQ(count(kBlack), 200 * 100 - 10 * 80);
}

TEST(Pictures, CanBeMeasuredWithoutAScreenAndDrawnOnceThereIsOne) {
  // There is no fixture here, so a screen left open before is closed first. Without one,
  // beginFrame() gives no painter.
  screen().close();
  EXPECT_EQ(screen().beginFrame(), nullptr);
  Picture picture = quarters();
  EXPECT_EQ(picture.size(), vec2(16, 16));
  ASSERT_TRUE(screen().open(ScreenMode::offscreen, 20, 20));
  for (int i = 0; i < 2; ++i) {
    Painter* painter = screen().beginFrame();
    ASSERT_NE(painter, nullptr);
    painter->picture(picture, {}, {{0, 0}, {20, 20}});
    screen().endFrame();
    EXPECT_EQ(screen().capture().at(2, 2)[0], 255);
    // The second round draws the same handle on the new screen, so the picture must be brought to
    // the card again.
    screen().open(ScreenMode::offscreen, 20, 20);  // a new screen knows nothing of the old one's pictures
  }
  screen().close();
}

TEST(Pictures, DownloadsAreCheckedBeforeTheyAreRead) {
  std::string png = quarters().pixels().png(), huge = png, half = png.substr(0, png.size() / 2);
  // Bytes 16 to 19 of a PNG hold its width, highest byte first: it now claims 65'536 pixels. The
  // length is given because the text contains zero bytes.
  huge.replace(16, 4, std::string("\x00\x01\x00\x00", 4));
  EXPECT_EQ(Picture::fromBytes(png).size(), vec2(16, 16));
  EXPECT_EQ(Picture::fromBytes(png).pixels().rgba, quarters().pixels().rgba);
  for (const std::string& broken : {std::string(), std::string("<html>"), huge, png.substr(0, 20), std::string("\xff\xd8\xff\xe0\x00", 5)})
    EXPECT_FALSE(Picture::fromBytes(broken)) << broken.size();
  // Nothing is expected of the result, as a reader may keep the rows it got. The call just has to
  // return.
  Picture::fromBytes(half);  // whatever could be read of it, or none
}
