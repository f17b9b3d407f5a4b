// Draws skeletons into PNG files, off screen. units_figures.sh builds and runs it.
//   portraits SIZE [SKELETON SKIN FILE]...                         each filling its square, on nothing
//   sheet FILE COLUMNS CELL_W CELL_H PIXELS_A_UNIT [SKELETON:SKIN:ANIMATION:TIME]...    side by side, standing on a line
#include "src/precompiled.h"

#include "engine/draw/painter.h"
#include "engine/draw/screen.h"
#include "engine/skeleton/skeleton_figure.h"

// An empty part between two marks is kept, one at the very end is not: "a::b" gives three parts,
// "a:b:" only two.
static std::vector<std::string> parted(const std::string& text, char mark) {
  std::vector<std::string> parts;
  std::stringstream stream(text);
  for (std::string part; std::getline(stream, part, mark);) parts.push_back(part);
  return parts;
}

// What the screen shows has no alpha: it is told from the same drawing on black and on white.
static Pixels onNothing(vec2 size, const std::function<void(Painter&)>& draw) {
  Pixels both[2];
  // draw is called twice and must draw the same both times, or the difference between the two
  // would pass for transparency.
  for (int white = 0; white < 2; ++white) {
    Painter* painter = screen().beginFrame(white ? Color{1, 1, 1, 1} : Color{0, 0, 0, 1});
    draw(*painter);
    screen().endFrame();
    both[white] = screen().capture();
    screen().present();
  }
  Pixels out(int(size.x), int(size.y));
  for (int y = 0; y < out.height; ++y)
    for (int x = 0; x < out.width; ++x) {
      const uint8_t *black = both[0].at(x, y), *white = both[1].at(x, y);
      int light = 0;
      // White shines through by as much as alpha is short of 255, and black adds nothing. Half
      // transparent red is 128, 0, 0 on black and 255, 127, 127 on white: the difference is 127,
      // so alpha is 128.
      for (int i = 0; i < 3; ++i) light = std::max(light, white[i] - black[i]);
      int alpha = 255 - light;
      // On black the colour is already dimmed by alpha, and this undoes it: 128 * 255 / 128 = 255.
      // Rounding may lead past 255, hence the limit; where alpha is 0 there is no colour to find
      // and nothing to divide by.
      for (int i = 0; i < 3; ++i) out.at(x, y)[i] = uint8_t(alpha ? std::min(255, black[i] * 255 / alpha) : 0);
      out.at(x, y)[3] = uint8_t(alpha);
    }
  return out;
}

static void portraits(int size, const std::vector<std::string>& list) {
  screen().open(ScreenMode::offscreen, size, size);
  // Takes three words at a time; one or two left over at the end are passed over.
  for (size_t i = 0; i + 2 < list.size(); i += 3) {
    SkeletonFigure figure;
    figure.data = SkeletonData::named(list[i]);
    figure.skin = list[i + 1];
    figure.initialise();
    Box box = figure.setUpBounds();
    // The longer side fills the square but for 3 pixels at either end: at size 256, a box of 100
    // by 200 units is drawn at 250 / 200 = 1.25 pixels a unit.
    float scale = (size - 6) / std::max(box.size().x, box.size().y);
    vec2 middle = (box.min + box.max) * 0.5f;
    // Brings the middle of the box, not the skeleton's origin, to the middle of the square.
    Affine view{{scale, 0}, {0, scale}, vec2(size * 0.5f) - middle * scale};
    onNothing(vec2(size), [&](Painter& painter) {
      painter.setView(view);
      figure.draw(painter, Affine());
    }).save(list[i + 2]);
  }
}

static void sheet(const std::vector<std::string>& words) {
  int columns = std::stoi(words[1]);
  vec2 cell{std::stof(words[2]), std::stof(words[3])};
  float scale = std::stof(words[4]);
  // main has made sure of the first five words, so this can't fall below zero. Rows are rounded
  // up: 7 figures in 3 columns need (7 + 2) / 3 = 3.
  size_t count = words.size() - 5, rows = (count + columns - 1) / columns;
  screen().open(ScreenMode::offscreen, int(cell.x) * columns, int(cell.y * rows));
  std::vector<std::unique_ptr<SkeletonFigure>> figures;
  for (size_t i = 0; i < count; ++i) {
    auto what = parted(words[5 + i], ':');
    // Words may leave out what comes last; the missing parts are then empty and skipped below.
    what.resize(4);
    auto& figure = *figures.emplace_back(std::make_unique<SkeletonFigure>());
    // A word without a skeleton leaves its cell free. The figure is in the list all the same, so
    // that figures[i] stays in step with cell i.
    if (what[0].empty()) continue;
    figure.data = SkeletonData::named(what[0]);
    if (!what[1].empty()) figure.skin = what[1];
    figure.animation = "";
    figure.initialise();
    if (!what[2].empty()) figure.play(what[2]);
    if (!what[3].empty()) figure.advance(std::stof(what[3]));
  }
  Painter* painter = screen().beginFrame({0.56f, 0.72f, 0.8f, 1});
  for (size_t i = 0; i < count; ++i) {
    // y grows upwards, so the first row is counted down from the top edge. With 3 columns, figure
    // 4 stands in column 1 of row 1, the second of each.
    vec2 corner{cell.x * float(i % columns), screen().size().y - cell.y * float(i / columns + 1)};
    painter->setView({{scale, 0}, {0, scale}, corner + vec2(cell.x * 0.5f, cell.y * 0.08f)});
    // Half a cell in the skeleton's units, so that the strip of ground is as wide as the cell at
    // any scale. Its upper edge is y = 0, where the figure stands.
    float half = cell.x * 0.5f / scale;
    painter->box(Affine(), {{-half, -1}, {half, 0}}, {0.42f, 0.6f, 0.38f, 1});
    figures[i]->draw(*painter, Affine());
  }
  screen().endFrame();
  screen().capture(words[0]);
}

int main(int count, char** words) {
  // Without the program's own name. Too few words or an unknown first one end in 2; after drawing,
  // main runs off its end, which returns 0.
  std::vector<std::string> list(words + 1, words + count);
  if (list.size() > 1 && list[0] == "portraits")
    portraits(std::stoi(list[1]), {list.begin() + 2, list.end()});
  else if (list.size() > 5 && list[0] == "sheet")
    sheet({list.begin() + 1, list.end()});
  else
    return 2;
}
