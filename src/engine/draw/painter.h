// Draws pictures, shapes and text, in the order of the calls, as few batches. Coordinates are in a world with y upwards that the view
// maps to pixels; pixels count from the lower left, as pointers do. Screen::beginFrame gives one, drawables receive it.
#pragma once
#include <array>
#include <span>
#include <unordered_map>

#include "engine/core/basics.h"
#include "engine/draw/picture.h"

struct TextBlock;
struct SDL_Renderer;

// Turns, scales and moves points of a plane: where something is in its parent, or how the world lies on the screen.
struct Affine {
  vec2 x{1, 0}, y{0, 1}, at{0, 0};  // where the axes and the origin go

  Affine() = default;
  Affine(vec2 x, vec2 y, vec2 at) : x(x), y(y), at(at) {}
  Affine(const mat4& place) : x(place[0]), y(place[1]), at(place[3]) {}
  static Affine moved(vec2 at) { return {{1, 0}, {0, 1}, at}; }

  vec2 operator()(vec2 p) const { return at + x * p.x + y * p.y; }
  Affine operator*(const Affine& inner) const { return {x * inner.x.x + y * inner.x.y, x * inner.y.x + y * inner.y.y, (*this)(inner.at)}; }
  float scale() const { return std::sqrt(std::abs(x.x * y.y - x.y * y.x)); }
};

// Lower left, lower right, upper right, upper left.
using Corners = std::array<vec2, 4>;
inline Corners cornersOf(const Affine& place, const Box& area) {
  return {place(area.min), place({area.max.x, area.min.y}), place(area.max), place({area.min.x, area.max.y})};
}

enum class Blend { normal, add };  // add: glows; shares a batch with normal art

struct Vertex {
  vec2 at{0, 0};
  vec2 uv{0, 0};  // in the picture: 0, 0 is its lower left and 1, 1 its upper right; beyond that it repeats
  Color color = {};
};

// A cross-section of a ribbon: a line, a track, the edge of the ground.
struct RibbonPoint {
  vec2 low{0, 0}, high{0, 0};
  float along = 0;  // how often the picture was repeated up to here
  Color color = {};
};

// What lies of a repeating picture's triangles within one of its repeats. For ground that stays as it is, which is cut only once.
struct Tile {
  Box box;
  std::vector<Vertex> vertices;
  std::vector<int> indices;
};

class Painter {
 public:
  vec2 size() const { return size_; }  // of the screen, in pixels
  void setView(const Affine& worldToPixels) { view_ = worldToPixels; }
  const Affine& view() const { return view_; }
  float pixelsPerUnit() const { return view_.scale(); }

  // What lies outside isn't drawn. Nested clips: take the one before, and set it again afterwards.
  void setClip(const Box& pixels) { clip_ = pixels; }
  void clearClip() { clip_ = {{0, 0}, size_}; }
  const Box& clip() const { return clip_; }

  // part: of the picture, as fractions from its lower left.
  void quad(Picture picture, const Corners& corners, Color tint = {}, Blend blend = Blend::normal, Box part = {{0, 0}, {1, 1}});
  void picture(Picture picture, const Affine& place, const Box& area, Color tint = {}, Blend blend = Blend::normal) {
    quad(picture, cornersOf(place, area), tint, blend);
  }
  // Corners keep their size, sides and middle stretch. border: left, bottom, right and top, in the picture's own units.
  void nineSlice(Picture picture, const Affine& place, const Box& area, vec4 border, Color tint = {}, Blend blend = Blend::normal,
                 float unitsPerPictureUnit = 1);
  // Repeats the picture over the area, from its lower left; tile: the size of one. offset: scrolls, in tiles.
  void tiled(Picture picture, const Affine& place, const Box& area, vec2 tile, Color tint = {}, Blend blend = Blend::normal,
             vec2 offset = {0, 0});
  void ribbon(Picture picture, std::span<const RibbonPoint> points, Blend blend = Blend::normal);
  // Without a picture: plain colours. Three indices a triangle.
  void triangles(Picture picture, std::span<const Vertex> vertices, std::span<const int> indices, Blend blend = Blend::normal);
  static std::vector<Tile> cutIntoTiles(std::span<const Vertex> vertices, std::span<const int> indices);
  void tile(Picture picture, const Tile& tile, float size);  // size: units that the picture takes

  void box(const Affine& place, const Box& area, Color color, Blend blend = Blend::normal);
  // With smooth edges; they lie so many pixels further outwards.
  void polygon(std::span<const vec2> convex, Color color, Blend blend = Blend::normal, float outwards = 0);
  // Around a shape that goes counterclockwise: fades in over the first pixel outwards. width: in pixels.
  void outline(std::span<const vec2> convex, float width, Color color);
  void line(vec2 from, vec2 to, float width, Color color, Blend blend = Blend::normal);

  // The block's upper left corner lies at the place's origin.
  void text(const TextBlock& block, const Affine& place, Color tint = {});

  int drawCalls() const { return drawCalls_; }  // of the last frame

  Painter();  // Screen makes the only one
  ~Painter();
  void begin(vec2 size);
  void flush(SDL_Renderer* renderer);

 private:
  struct Corner;
  struct Shape;
  struct Batch;
  struct Glyph;

  // These take places in pixels and premultiplied colours.
  void part(const Spot& spot, const Corners& corners, const Box& part, const Color& color);
  void repeated(const Spot& spot, const Shape& shape);
  void add(int page, const Shape& shape);
  void add(Batch& batch, const Corner& corner) const;
  bool cuts(const Box& pixels) const;  // the clip goes through them
  void letters(const TextBlock& block, const Affine& toPixels, const Color& tint, bool outline);
  Batch& batchFor(int page, const Box& bounds);
  const Glyph* glyph(int symbol, int size, int outline);
  int letterSize(float pixels);

  Affine view_;
  Box clip_;
  vec2 size_{0, 0};
  int drawCalls_ = 0;
  std::vector<std::unique_ptr<Batch>> batches_;
  size_t used_ = 0;
  std::unordered_map<uint64_t, Glyph> glyphs_;
  std::array<uint32_t, 257> sizesSeen_{};
  std::vector<vec2> at_, inner_, outer_;  // of the polygon that is being drawn
  std::vector<Corner> outline_;
  std::vector<int> outlineIndices_;
};
