/*
 * Turns pictures, plain shapes and text into triangles and gathers them in batches, for one draw
 * call each. Coordinates, except those of outline(), go through view_ into pixels that count up
 * from the bottom; shapes are cut at clip_, and batchFor() finds a batch that may still take them.
 * begin() empties the batches, flush() sends them in order. Colours are multiplied by their alpha
 * beforehand, and plain shapes use the white spot of the shared pages, so that they can join the
 * batches of small pictures and letters.
 */
#include "engine/draw/painter.h"

#include <SDL2/SDL.h>

#include "engine/draw/atlas.h"
#include "engine/draw/fonts.h"
#include "engine/draw/screen.h"
#include "engine/draw/text.h"

constexpr int kPlain = -1;  // instead of a page: any that has a white spot
constexpr int kLine = -2;   // the same, for places in its white lines

struct Painter::Corner {
  vec2 at{0, 0}, uv{0, 0};
  Color color;
};
struct Painter::Shape {  // convex
  // A cut adds at most one corner to a convex shape. A repeated quad needs the most room: 4
  // corners, and up to 4 more each from the clip, from the edges of a repeat and from the clip in
  // add(), make 16.
  std::array<Corner, 16> corners;
  int count = 0;

  void add(const Corner& corner) {
    if (count < int(corners.size())) corners[count++] = corner;
  }
  Box bounds() const {
    Box box{corners[0].at, corners[0].at};
    for (int i = 1; i < count; ++i) box = {glm::min(box.min, corners[i].at), glm::max(box.max, corners[i].at)};
    return box;
  }
  // Keeps what lies on the side where the distance isn't below 0.
  template <class Distance>
  void cut(Distance distance) {
    // Walks round the edges, keeps corners whose distance is 0 or more and puts a new one where an
    // edge changes sides: from 3 to -1 it lies at t = 3 / 4. The signs differ there, so the
    // divisor can't be 0. Position, uv and colour are mixed alike.
    Shape kept;
    for (int i = 0; i < count; ++i) {
      const Corner &a = corners[i], &b = corners[(i + 1) % count];
      float from = distance(a), to = distance(b);
      if (from >= 0) kept.add(a);
      if ((from >= 0) == (to >= 0)) continue;
      float t = from / (from - to);
      kept.add({a.at + (b.at - a.at) * t, a.uv + (b.uv - a.uv) * t, mix(a.color, b.color, t)});
    }
    *this = kept;
  }
  void cut(const Box& box) {
    cut([&](const Corner& c) { return c.at.x - box.min.x; });
    cut([&](const Corner& c) { return box.max.x - c.at.x; });
    cut([&](const Corner& c) { return c.at.y - box.min.y; });
    cut([&](const Corner& c) { return box.max.y - c.at.y; });
  }
  // Calls with each piece that lies within one repeat of the picture, and with that one's number; uv counts from its lower left.
  template <class Call>
  void eachRepeat(bool both, Call call) const {
    constexpr int kMost = 2000;  // a tile of no size would never end
    if (count < 3) return;
    vec2 low = corners[0].uv, high = low;
    for (int i = 1; i < count; ++i) low = glm::min(low, corners[i].uv), high = glm::max(high, corners[i].uv);
    // The tolerance keeps rounding from adding a sliver of the next repeat: uv from 0.99999 to 2.3
    // gives repeats 1 and 2, but not 0. There is at least one repeat, even when uv doesn't change.
    vec2 from = glm::floor(low + 1e-4f), to = glm::max(glm::ceil(high - 1e-4f), from + 1.0f);
    // When the picture repeats across only, v isn't cut, so the transparent border that ribbon()
    // adds beyond 0 and 1 survives.
    if (!both) from.y = 0, to.y = 1;
    // Written as a negation so that NaN is turned away too.
    if (!((to.x - from.x) * (to.y - from.y) <= kMost)) return;
    for (float y = from.y; y < to.y; ++y)
      for (float x = from.x; x < to.x; ++x) {
        Shape piece = *this;
        if (low.x < x) piece.cut([&](const Corner& c) { return c.uv.x - x; });
        if (high.x > x + 1) piece.cut([&](const Corner& c) { return x + 1 - c.uv.x; });
        if (both && low.y < y) piece.cut([&](const Corner& c) { return c.uv.y - y; });
        if (both && high.y > y + 1) piece.cut([&](const Corner& c) { return y + 1 - c.uv.y; });
        for (int i = 0; i < piece.count; ++i) piece.corners[i].uv -= vec2(x, y);
        if (piece.count > 2) call(piece, int(x), int(y));
      }
  }
};
struct Painter::Batch {
  int page = 0;
  Box bounds;
  std::vector<SDL_Vertex> vertices;
  std::vector<int> indices;
};
struct Painter::Glyph {
  Spot spot;
  vec2 at{0, 0}, size{0, 0};  // of its pixels, from the place on the baseline
};

Painter::Painter() = default;
Painter::~Painter() = default;

namespace {
// Light that is added covers nothing, so its alpha is 0.
Color premultiplied(const Color& c, Blend blend) { return {c.r * c.a, c.g * c.a, c.b * c.a, blend == Blend::add ? 0 : c.a}; }

Box boundsOf(const Corners& c) {
  return {glm::min(glm::min(c[0], c[1]), glm::min(c[2], c[3])), glm::max(glm::max(c[0], c[1]), glm::max(c[2], c[3]))};
}
bool isInside(const Box& inner, const Box& outer) { return outer.contains(inner.min) && outer.contains(inner.max); }
float cross(vec2 a, vec2 b) { return a.x * b.y - a.y * b.x; }
}  // namespace

void Painter::begin(vec2 size) {
  for (size_t i = 0; i < used_; ++i) batches_[i]->vertices.clear(), batches_[i]->indices.clear();  // of a frame that is drawn once more
  used_ = 0;
  size_ = size;
  view_ = {};
  clearClip();
}

void Painter::flush(SDL_Renderer* renderer) {
  drawCalls_ = 0;
  for (size_t i = 0; i < used_; ++i) {
    Batch& batch = *batches_[i];
    // Every shared page has the white spot and the lines, so the choice can wait until now. If no
    // page can be made the number is negative, and the batch is left out.
    if (batch.page == kPlain) batch.page = atlas().sharedPage();
    if (batch.page >= 0 && !batch.indices.empty()) {
      SDL_RenderGeometry(renderer, atlas().texture(batch.page), batch.vertices.data(), int(batch.vertices.size()), batch.indices.data(),
                         int(batch.indices.size()));
      ++drawCalls_;
    }
    batch.vertices.clear();
    batch.indices.clear();
  }
  used_ = 0;
}

// One of the last batches takes it when nothing drawn since lies in its way: texts and pictures may then come from two pages in turn.
Painter::Batch& Painter::batchFor(int page, const Box& bounds) {
  constexpr size_t kOpen = 8;
  if (page == kLine) page = kPlain;
  auto joins = [](int plain, int other) { return plain == kPlain && other >= 0 && atlas().isShared(other); };
  // Goes back over the last 8 batches. One that fits takes the shape; one that doesn't, but
  // overlaps it, ends the search, since joining a still earlier batch would put the shape beneath
  // what was drawn after it.
  for (size_t i = used_; i-- > 0 && i + kOpen >= used_;) {
    Batch& batch = *batches_[i];
    if (batch.page == page || joins(page, batch.page) || joins(batch.page, page)) {
      // A batch of plain shapes takes on the first shared page that joins it; its uv are right
      // there too.
      if (batch.page == kPlain) batch.page = page;
      batch.bounds = {glm::min(batch.bounds.min, bounds.min), glm::max(batch.bounds.max, bounds.max)};
      return batch;
    }
    if (batch.bounds.overlaps(bounds)) break;
  }
  if (used_ == batches_.size()) batches_.push_back(std::make_unique<Batch>());
  Batch& batch = *batches_[used_++];
  batch.page = page;
  batch.bounds = bounds;
  return batch;
}

// At the screen's edges too: where drawing falls to the processor, one corner beyond them slows down its whole batch.
bool Painter::cuts(const Box& pixels) const { return !isInside(pixels, clip_); }

static SDL_Color bytesOf(const Color& c) {
  auto part = [](float share) { return uint8_t(std::clamp(share, 0.0f, 1.0f) * 255 + 0.5f); };
  return {part(c.r), part(c.g), part(c.b), part(c.a)};
}
void Painter::add(Batch& batch, const Corner& c) const {
  // SDL counts y from the top, the painter from the bottom.
  batch.vertices.push_back({{c.at.x, size_.y - c.at.y}, bytesOf(c.color), {c.uv.x, c.uv.y}});
}
void Painter::add(int page, const Shape& from) {
  if (from.count < 3) return;
  Box bounds = from.bounds();
  if (!bounds.overlaps(clip_)) return;
  Shape clipped;
  const Shape* shape = &from;
  if (cuts(bounds)) {
    clipped = from;
    clipped.cut(clip_);
    if (clipped.count < 3) return;
    shape = &clipped;
    bounds = clipped.bounds();
  }
  Batch& batch = batchFor(page, bounds);
  int first = int(batch.vertices.size());
  for (int i = 0; i < shape->count; ++i) {
    const Corner& c = shape->corners[i];
    // Plain shapes get the uv of the white spot, whatever theirs were; those of kLine keep the
    // ones they came with.
    add(batch, page == kPlain ? Corner{c.at, Atlas::white(), c.color} : c);
  }
  // A fan from the first corner, which is right for convex shapes only: four corners give 0 1 2
  // and 0 2 3.
  for (int i = 2; i < shape->count; ++i) batch.indices.insert(batch.indices.end(), {first, first + i - 1, first + i});
}

// --- pictures ----------------------------------------------------------------------------------------------------------------------------
// Where the picture ends, the quad goes on for one more, transparent pixel: that makes turned edges smooth.
void Painter::part(const Spot& spot, const Corners& c, const Box& part, const Color& color) {
  // The extra pixel is added only on sides where the part reaches the picture's own edge, so the
  // pieces of a nine-slice meet without overlapping. A whole picture 10 pixels wide runs from -0.1
  // to 1.1; the edge kept around it on the page is what is sampled there.
  vec2 size = part.size(), more = glm::min(spot.texel / size, vec2(1));
  if (!(size.x > 0 && size.y > 0)) return;
  float left = part.min.x <= 0 ? -more.x : 0, right = part.max.x >= 1 ? 1 + more.x : 1;
  float bottom = part.min.y <= 0 ? -more.y : 0, top = part.max.y >= 1 ? 1 + more.y : 1;
  Shape shape;
  for (vec2 at : {vec2(left, bottom), vec2(right, bottom), vec2(right, top), vec2(left, top)}) {
    vec2 low = c[0] + (c[1] - c[0]) * at.x, high = c[3] + (c[2] - c[3]) * at.x;
    shape.add({low + (high - low) * at.y, spot.place(part.min + size * at), color});
  }
  atlas().use(spot);
  add(spot.page, shape);
}

void Painter::quad(Picture picture, const Corners& corners, Color tint, Blend blend, Box area) {
  Corners c = {view_(corners[0]), view_(corners[1]), view_(corners[2]), view_(corners[3])};
  if (!boundsOf(c).overlaps(clip_)) return;
  Color color = premultiplied(tint, blend);
  if (picture == Picture()) {
    Shape shape;
    for (vec2 at : c) shape.add({at, {}, color});
    return add(kPlain, shape);
  }
  vec2 size = picture.size() * area.size();
  // The longer of two opposite sides decides the scale, in pixels per unit of the picture: 200
  // pixels across for 100 units ask for 2.
  float across = std::max(glm::distance(c[0], c[1]), glm::distance(c[3], c[2])),
        up = std::max(glm::distance(c[0], c[3]), glm::distance(c[1], c[2]));
  if (!(size.x > 0 && size.y > 0)) return;
  if (const Spot* spot = picture.spot(std::max(across / size.x, up / size.y), Repeat::none)) part(*spot, c, area, color);
}

void Painter::nineSlice(Picture picture, const Affine& place, const Box& area, vec4 border, Color tint, Blend blend, float unit) {
  Affine to = view_ * place;
  vec2 size = picture.size();
  if (!boundsOf(cornersOf(to, area)).overlaps(clip_) || size.x <= 0) return;
  const Spot* spot = picture.spot(to.scale() * unit, Repeat::none);
  if (!spot) return;
  // A box too small for its corners shrinks them.
  vec2 low(border.x, border.y), high(border.z, border.w), room = area.size() / glm::max((low + high) * unit, vec2(1e-6f));
  // With 30 units of room and borders of 20 and 20, room is 0.75: both become 15, and the middle
  // column, now empty, is skipped below. The uv stay as they are, so the corners shrink whole.
  unit *= std::min({room.x, room.y, 1.0f});
  std::array<vec2, 4> at = {area.min, area.min + low * unit, area.max - high * unit, area.max};
  std::array<vec2, 4> uv = {vec2(0), low / size, 1.0f - high / size, vec2(1)};
  Color color = premultiplied(tint, blend);
  for (int y = 0; y < 3; ++y)
    for (int x = 0; x < 3; ++x) {
      Box piece{{at[x].x, at[y].y}, {at[x + 1].x, at[y + 1].y}};
      if (piece.size().x <= 0 || piece.size().y <= 0) continue;
      part(*spot, cornersOf(to, piece), {{uv[x].x, uv[y].y}, {uv[x + 1].x, uv[y + 1].y}}, color);
    }
}

void Painter::repeated(const Spot& spot, const Shape& whole) {
  Shape shape = whole;
  if (!isInside(shape.bounds(), clip_)) shape.cut(clip_);  // or much would be cut that nobody sees
  atlas().use(spot);
  // Here uv still count in repeats. They become places on the page after the cut, since beyond the
  // picture's edge its neighbours may lie.
  shape.eachRepeat(spot.repeat == Repeat::both, [&](Shape& piece, int, int) {
    for (int i = 0; i < piece.count; ++i) piece.corners[i].uv = spot.place(piece.corners[i].uv);
    add(spot.page, piece);
  });
}

// Sorts the pieces of triangles by the repeat they lie in, so that tile() can draw them without
// cutting at repeats again. Positions and colours stay as given, before view and alpha are
// applied. Triangles come out grouped by repeat, not in the order of the indices.
std::vector<Tile> Painter::cutIntoTiles(std::span<const Vertex> vertices, std::span<const int> indices) {
  std::map<std::pair<int, int>, Tile> tiles;
  for (size_t i = 0; i + 2 < indices.size(); i += 3) {
    Shape triangle;
    for (int k = 0; k < 3; ++k) triangle.add({vertices[indices[i + k]].at, vertices[indices[i + k]].uv, vertices[indices[i + k]].color});
    triangle.eachRepeat(true, [&](const Shape& piece, int x, int y) {
      Tile& tile = tiles[{x, y}];
      Box box = piece.bounds();
      tile.box = tile.vertices.empty() ? box : Box{glm::min(tile.box.min, box.min), glm::max(tile.box.max, box.max)};
      int first = int(tile.vertices.size());
      for (int c = 0; c < piece.count; ++c) tile.vertices.push_back({piece.corners[c].at, piece.corners[c].uv, piece.corners[c].color});
      for (int c = 2; c < piece.count; ++c) tile.indices.insert(tile.indices.end(), {first, first + c - 1, first + c});
    });
  }
  std::vector<Tile> all;
  for (auto& [place, tile] : tiles) all.push_back(std::move(tile));
  return all;
}

void Painter::tile(Picture picture, const Tile& tile, float size) {
  Box bounds = boundsOf(cornersOf(view_, tile.box));
  if (!bounds.overlaps(clip_)) return;
  const Spot* spot = picture ? picture.spot(pixelsPerUnit() * size / std::min(picture.size().x, picture.size().y), Repeat::both) : nullptr;
  // A picture without a spot is left out; the plain way would show a bare colour in its place.
  if (!spot && picture != Picture()) return;
  if (spot) atlas().use(*spot);
  // The white spot is set here because the uncut way below writes straight into the batch, past
  // the add() that would set it.
  auto corner = [&](const Vertex& v) {
    return Corner{view_(v.at), spot ? spot->place(v.uv) : Atlas::white(), premultiplied(v.color, Blend::normal)};
  };
  int page = spot ? spot->page : kPlain;
  if (!cuts(bounds)) {
    Batch& batch = batchFor(page, bounds);
    int first = int(batch.vertices.size());
    for (const Vertex& v : tile.vertices) add(batch, corner(v));
    for (int i : tile.indices) batch.indices.push_back(first + i);
    return;
  }
  // Triangles that the clip may cut no longer share corners, so each one goes through add() alone.
  for (size_t i = 0; i + 2 < tile.indices.size(); i += 3) {
    Shape triangle;
    for (int k = 0; k < 3; ++k) triangle.add(corner(tile.vertices[tile.indices[i + k]]));
    add(page, triangle);
  }
}

void Painter::tiled(Picture picture, const Affine& place, const Box& area, vec2 tile, Color tint, Blend blend, vec2 offset) {
  Affine to = view_ * place;
  Corners c = cornersOf(to, area);
  if (!boundsOf(c).overlaps(clip_) || !(tile.x > 0 && tile.y > 0)) return;
  const Spot* spot = picture.spot(to.scale() * std::max(tile.x / picture.size().x, tile.y / picture.size().y), Repeat::both);
  if (!spot) return;
  // How often the picture fits: an area of 100 by 50 with tiles of 20 by 25 gives 5 by 2. The
  // offset shifts where it begins, in repeats as well.
  vec2 count = area.size() / tile;
  Color color = premultiplied(tint, blend);
  Shape shape;
  shape.add({c[0], offset, color});
  shape.add({c[1], offset + vec2(count.x, 0), color});
  shape.add({c[2], offset + count, color});
  shape.add({c[3], offset + vec2(0, count.y), color});
  repeated(*spot, shape);
}

void Painter::ribbon(Picture picture, std::span<const RibbonPoint> points, Blend blend) {
  if (points.size() < 2) return;
  float thickest = 0;
  for (const RibbonPoint& p : points) thickest = std::max(thickest, glm::distance(p.low, p.high));
  // One scale serves the whole ribbon, chosen for its thickest place, so that its pieces share a
  // spot.
  const Spot* spot = picture ? picture.spot(thickest * pixelsPerUnit() / picture.size().y, Repeat::across) : nullptr;
  if (!spot && picture != Picture()) return;
  float edge = spot ? spot->texel.y : 0;  // one transparent pixel more on both sides, as for quads
  auto corner = [&](const RibbonPoint& p, float v) {
    return Corner{view_(p.low + (p.high - p.low) * v), {p.along, v}, premultiplied(p.color, blend)};
  };
  for (size_t i = 0; i + 1 < points.size(); ++i) {
    const RibbonPoint &a = points[i], &b = points[i + 1];
    Shape shape;
    shape.add(corner(a, -edge));
    shape.add(corner(b, -edge));
    shape.add(corner(b, 1 + edge));
    shape.add(corner(a, 1 + edge));
    if (!shape.bounds().overlaps(clip_)) continue;
    spot ? repeated(*spot, shape) : add(kPlain, shape);
  }
}

void Painter::triangles(Picture picture, std::span<const Vertex> vertices, std::span<const int> indices, Blend blend) {
  if (vertices.empty() || indices.size() < 3) return;
  Box bounds{view_(vertices[0].at), view_(vertices[0].at)}, uv{vertices[0].uv, vertices[0].uv};
  for (const Vertex& v : vertices) {
    vec2 at = view_(v.at);
    bounds = {glm::min(bounds.min, at), glm::max(bounds.max, at)};
    uv = {glm::min(uv.min, v.uv), glm::max(uv.max, v.uv)};
  }
  if (!bounds.overlaps(clip_)) return;

  const Spot* spot = nullptr;
  bool repeats = !isInside(uv, {vec2(-1e-4f), vec2(1 + 1e-4f)});
  if (picture != Picture()) {
    vec2 size = picture.size();
    float scale = 0;  // as the largest triangle wants it
    for (size_t i = 0; i + 2 < indices.size(); i += 3) {
      const Vertex &a = vertices[indices[i]], &b = vertices[indices[i + 1]], &c = vertices[indices[i + 2]];
      // The root of a ratio of areas is a ratio of lengths: a triangle of 400 over 100 of the
      // picture asks for 2, times the pixels per unit. Triangles that have next to no area in uv
      // tell nothing about the scale and are passed over.
      float shown = std::abs(cross(b.at - a.at, c.at - a.at)), of = std::abs(cross((b.uv - a.uv) * size, (c.uv - a.uv) * size));
      if (of > 1e-6f) scale = std::max(scale, std::sqrt(shown / of) * pixelsPerUnit());
    }
    spot = picture.spot(scale, repeats ? Repeat::both : Repeat::none);
    if (!spot) return;
    atlas().use(*spot);
  }
  for (size_t i = 0; i + 2 < indices.size(); i += 3) {
    Shape shape;
    for (int k = 0; k < 3; ++k) {
      const Vertex& v = vertices[indices[i + k]];
      // Without repeats, uv become places on the page at once; otherwise they stay as they are for
      // repeated().
      shape.add({view_(v.at), spot && !repeats ? spot->place(v.uv) : v.uv, premultiplied(v.color, blend)});
    }
    spot&& repeats ? repeated(*spot, shape) : add(spot ? spot->page : kPlain, shape);
  }
}

// --- plain shapes ------------------------------------------------------------------------------------------------------------------------
void Painter::box(const Affine& place, const Box& area, Color color, Blend blend) {
  Corners corners = cornersOf(place, area);
  vec2 side = view_(corners[1]) - view_(corners[0]);
  // A box along the pixel rows is drawn as a plain quad without a fading edge; a turned one gets
  // that edge from polygon().
  bool upright = std::abs(side.x) < 0.01f || std::abs(side.y) < 0.01f;
  upright ? quad({}, corners, color, blend) : polygon(corners, color, blend);
}

// Full colour half a pixel inside the edge, none half a pixel outside.
void Painter::polygon(std::span<const vec2> convex, Color color, Blend blend, float outwards) {
  int count = int(convex.size());
  if (count < 3) return;
  at_.resize(count), inner_.resize(count), outer_.resize(count);
  float area = 0;
  for (int i = 0; i < count; ++i) at_[i] = view_(convex[i]);
  // Twice the signed area. Its sign tells which way round the corners run, so that away() points
  // outwards for both.
  for (int i = 0; i < count; ++i) area += cross(at_[i], at_[(i + 1) % count]);
  auto away = [&](vec2 from, vec2 to) {
    vec2 way = to - from;
    float length = glm::length(way) * (area < 0 ? -1.0f : 1.0f);
    return length == 0 ? vec2(0) : vec2(way.y, -way.x) / length;
  };
  Box bounds{at_[0], at_[0]};
  vec2 before = away(at_[count - 1], at_[0]);
  for (int i = 0; i < count; ++i) {
    vec2 after = away(at_[i], at_[(i + 1) % count]);
    // Moves a corner so that both its sides move by the wanted distance: at a right angle the
    // normals (0, -1) and (1, 0) give (1, -1). The lower bound of 0.25 limits how far a sharp
    // corner reaches.
    vec2 way = (before + after) / std::max(1 + glm::dot(before, after), 0.25f);
    inner_[i] = at_[i] + way * (outwards - 0.5f);
    outer_[i] = at_[i] + way * (outwards + 0.5f);
    bounds = {glm::min(bounds.min, outer_[i]), glm::max(bounds.max, outer_[i])};
    before = after;
  }
  if (!bounds.overlaps(clip_)) return;
  Color full = premultiplied(color, blend), none{0, 0, 0, 0};
  if (!cuts(bounds)) {
    Batch& batch = batchFor(kPlain, bounds);
    int first = int(batch.vertices.size());
    SDL_FPoint white{Atlas::white().x, Atlas::white().y};
    SDL_Color within = bytesOf(full), beyond{0, 0, 0, 0};
    for (int i = 0; i < count; ++i) {
      batch.vertices.push_back({{inner_[i].x, size_.y - inner_[i].y}, within, white});
      batch.vertices.push_back({{outer_[i].x, size_.y - outer_[i].y}, beyond, white});
    }
    // Counted from first, inner corners have even numbers and outer ones odd; two triangles a side
    // make the fading rim.
    for (int i = 0; i < count; ++i) {
      int here = first + 2 * i, next = first + 2 * ((i + 1) % count);
      for (int corner : {here, here + 1, next + 1, here, next + 1, next}) batch.indices.push_back(corner);
    }
    // Level slices from the top: the graphics card touches less of the screen for them than for a fan.
    int top = int(std::max_element(at_.begin(), at_.end(), [](vec2 a, vec2 b) { return a.y < b.y; }) - at_.begin());
    // Goes down both sides in turn: with 5 corners and the top one being 0, the order is 0 1 4 2
    // 3, and three in a row make a triangle.
    auto corner = [&](int i) { return first + 2 * ((top + (i % 2 ? (i + 1) / 2 : count - i / 2)) % count); };
    for (int i = 0; i + 2 < count; ++i)
      for (int k : {0, 1, 2}) batch.indices.push_back(corner(i + k));
    return;
  }
  // At the clip each piece is cut by itself, because a Shape holds no more than 16 corners and a
  // polygon may have more.
  for (int i = 0; i < count; ++i) {
    int next = (i + 1) % count;
    Shape edge, middle;
    for (auto& [place, shade] : {std::pair(inner_[i], full), {outer_[i], none}, {outer_[next], none}, {inner_[next], full}})
      edge.add({place, {}, shade});
    add(kPlain, edge);
    // The middle is a fan from corner 0; the two sides that touch it span no triangle.
    if (i == 0 || next == 0) continue;
    for (vec2 place : {inner_[0], inner_[i], inner_[next]}) middle.add({place, {}, full});
    add(kPlain, middle);
  }
}

// Draws a line around a shape whose points are in pixels already and run counterclockwise, since
// it lies to the right of their way. The inner ring takes the uv at one end of a white line on the
// page, the outer ring those at the other, so the fading comes from the texture and needs no extra
// triangles.
void Painter::outline(std::span<const vec2> convex, float width, Color color) {
  constexpr float kBlunt = 0.45f;  // cosine of the turn up to which a corner stays pointed
  outline_.clear(), outlineIndices_.clear();
  width += 0.5f;
  auto [in, out] = Atlas::across(width);
  Color full = premultiplied(color, Blend::normal);
  Box bounds{vec2(INFINITY), vec2(-INFINITY)};
  auto add = [&](vec2 at, vec2 uv) {
    outline_.push_back({at, uv, full});
    return int(outline_.size()) - 1;
  };
  int count = int(convex.size()), before = -1, last = -1;  // the corner before, and the furthest one outside
  if (count < 3) return;
  // Joins a new outer point to the one before. At the same corner that is one triangle, part of a
  // fan; at the next corner a second one completes the strip between the two.
  auto join = [&](int corner, int outside) {
    if (last >= 0) outlineIndices_.insert(outlineIndices_.end(), {before, last, outside});
    if (last >= 0 && before != corner) outlineIndices_.insert(outlineIndices_.end(), {before, outside, corner});
    before = corner, last = outside;
  };
  for (int i = 0; i < count; ++i) {
    vec2 a = convex[(i + count - 1) % count], b = convex[i], c = convex[(i + 1) % count];
    if (a == b || b == c) continue;
    vec2 from = glm::normalize(b - a), to = glm::normalize(c - b);
    int corner = add(b, in);
    auto reach = [&](vec2 way) {
      bounds = {glm::min(bounds.min, b + way), glm::max(bounds.max, b + way)};
      join(corner, add(b + way, out));
    };
    if (float along = glm::dot(from, to); along > kBlunt) {
      // The sum of both normals, divided by 1 + cosine, keeps the width along both sides: straight
      // on, the sum is 2 long and the divisor 2.
      reach(vec2(from.y + to.y, -from.x - to.x) * (width / (1 + along)));
      continue;
    }
    float angle = std::atan2(-from.x, from.y), turn = std::atan2(cross(from, to), glm::dot(from, to));
    // A turn of less than 1.6, a little more than a right angle, gets two outer points, and a
    // sharper one gets three.
    int steps = 1 + int(std::abs(turn) / 1.6f);
    for (int k = 0; k <= steps; ++k) reach(vec2(std::cos(angle + turn * k / steps), std::sin(angle + turn * k / steps)) * width);
  }
  if (outline_.size() < 6 || !bounds.overlaps(clip_)) return;
  // Entries 0 and 1 are the first corner and its first outer point; joining them closes the ring.
  join(0, 1);
  if (!cuts(bounds)) {
    Batch& batch = batchFor(kLine, bounds);
    int first = int(batch.vertices.size());
    for (const Corner& c : outline_) this->add(batch, c);
    for (int i : outlineIndices_) batch.indices.push_back(first + i);
    return;
  }
  for (size_t i = 0; i < outlineIndices_.size(); i += 3) {
    Shape triangle;
    for (int k = 0; k < 3; ++k) triangle.add(outline_[outlineIndices_[i + k]]);
    this->add(kLine, triangle);
  }
}

void Painter::line(vec2 from, vec2 to, float width, Color color, Blend blend) {
  vec2 way = to - from;
  float length = glm::length(way), thinnest = 1 / std::max(pixelsPerUnit(), 1e-6f);
  if (length == 0) return;
  // A line thinner than a pixel is drawn one pixel wide and fainter: a quarter of a pixel gets a
  // quarter of the alpha.
  if (width < thinnest) color.a *= std::exchange(width, thinnest) / thinnest;
  vec2 side = vec2(-way.y, way.x) * (width / (2 * length));
  polygon(Corners{from - side, to - side, to + side, from + side}, color, blend);
}

// --- text --------------------------------------------------------------------------------------------------------------------------------
const Painter::Glyph* Painter::glyph(int symbol, int size, int outline) {
  // Size and outline have 12 bits each in the key; letterSize() ends at 256, and letters() limits
  // the outline to 64.
  Glyph& glyph = glyphs_[uint64_t(symbol) << 24 | uint64_t(size) << 12 | uint64_t(outline)];
  bool known = glyph.size.x < 0 || atlas().has(glyph.spot);
  if (!known) {
    Letter letter = drawLetter(symbol, size, outline);
    // A width of -1 marks a letter without pixels, such as a space, so that it isn't drawn anew
    // each time. When a page was dropped, has() fails and the letter is drawn and added again.
    glyph.size = letter.pixels ? vec2(letter.pixels.width, letter.pixels.height) : vec2(-1);
    glyph.at = vec2(letter.left, letter.bottom);
    if (letter.pixels) glyph.spot = atlas().add(withEdge(letter.pixels, Repeat::none));
  }
  return atlas().has(glyph.spot) ? &glyph : nullptr;
}

// Letters are drawn at the very size that is shown, which makes them crisp. While text grows or shrinks, a few sizes serve all of it.
int Painter::letterSize(float pixels) {
  constexpr int kLargest = 256;
  int exact = std::clamp(int(std::lround(pixels)), 1, kLargest);
  uint32_t before = std::exchange(sizesSeen_[exact], atlas().frame());
  // A size asked for in this frame or the last is taken as it is. While the screen moves, a new
  // one is rounded up to thirds of a power of two: 41 to 50 pixels share 51.
  bool steady = before + 1 >= atlas().frame() || !screen().moving();
  return steady ? exact : std::clamp(int(std::ceil(std::exp2(std::ceil(std::log2(pixels) * 3) / 3))), 1, kLargest);
}

void Painter::letters(const TextBlock& block, const Affine& to, const Color& tint, bool outline) {
  float scale = to.scale();
  bool upright = std::abs(to.x.y) + std::abs(to.y.x) < scale * 1e-3f && to.x.x > 0 && std::abs(to.x.x - to.y.y) < scale * 1e-3f;
  vec2 origin = glm::round(to.at);
  for (const TextBlock::Glyph& letter : block.glyphs) {
    float wanted = letter.size * scale;
    if (!(wanted > 0.5f)) continue;
    int size = letterSize(wanted);
    // Measured at the drawn size, not the wanted one, because place scales letter and outline
    // together.
    int edge = outline ? std::clamp(int(std::lround(block.outline * float(size) / letter.size)), 1, 64) : 0;
    const Glyph* glyph = this->glyph(letter.symbol, size, edge);
    if (!glyph) continue;
    Affine place(to.x * (letter.size / size), to.y * (letter.size / size), to(letter.at));
    // On whole pixels, and the same ones wherever the text moves.
    if (upright && std::abs(wanted - size) <= 0.5f) place = Affine::moved(origin + glm::round(to(letter.at) - to.at));
    Color color = (outline ? block.outlineColor.withAlpha(block.outlineColor.a * letter.color.a) : letter.color) * tint;
    part(glyph->spot, cornersOf(place, {glyph->at, glyph->at + glyph->size}), {{0, 0}, {1, 1}}, premultiplied(color, Blend::normal));
  }
}

void Painter::text(const TextBlock& block, const Affine& place, Color tint) {
  Affine to = view_ * place;
  if (block.lines.empty()) return;
  float over = block.outline + (block.glyphs.empty() ? 0 : block.glyphs[0].size);  // accents and slopes reach beyond the block
  // Text runs down from its origin, so the block spans -size.y to 0.
  if (!boundsOf(cornersOf(to, {{-over, -block.size.y - over}, {block.size.x + over, over}})).overlaps(clip_)) return;
  // The outlines of the whole block come first, or one could cover the letter next to it.
  if (block.outline > 0) letters(block, to, tint, true);
  letters(block, to, tint, false);
}
