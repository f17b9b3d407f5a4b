#include "engine/draw/atlas.h"

#include <SDL2/SDL.h>

#include "engine/core/log.h"

namespace {
constexpr uint32_t kPeriod = 300;  // frames

// The picture with an edge around it, so that smooth scaling never mixes in a neighbour.
Pixels withEdge(const Pixels& from, Repeat repeat) {
  constexpr int edge = Atlas::kEdge;
  Pixels to(from.width + 2 * edge, from.height + 2 * edge);
  auto wrapped = [](int i, int size) { return ((i % size) + size) % size; };
  for (int y = 0; y < to.height; ++y) {
    int row = y - edge;
    if (repeat != Repeat::both && (row < 0 || row >= from.height)) continue;
    row = wrapped(row, from.height);
    std::copy_n(from.at(0, row), from.width * 4, to.at(edge, y));
    if (repeat == Repeat::none) continue;
    for (int x = 0; x < edge; ++x) {
      std::copy_n(from.at(wrapped(x - edge, from.width), row), 4, to.at(x, y));
      std::copy_n(from.at(wrapped(x, from.width), row), 4, to.at(edge + from.width + x, y));
    }
  }
  return to;
}
}  // namespace

Atlas& atlas() {
  static Atlas it;
  return it;
}

void Atlas::start(SDL_Renderer* renderer) { renderer_ = renderer; }
void Atlas::stop() {
  for (Page& page : pages_) drop(page);
  renderer_ = nullptr;
}
void Atlas::drop(Page& page) {
  if (page.texture) SDL_DestroyTexture(page.texture);
  page = {};
}
int Atlas::pages() const {
  return int(std::count_if(pages_.begin(), pages_.end(), [](const Page& page) { return page.texture; }));
}

void Atlas::newFrame() {
  if (++frame_ % kPeriod) return;
  ++period_;
  for (Page& page : pages_) {
    if (!page.texture) continue;
    bool full = page.top > kPageSize / 2;
    bool stale = page.shared ? full && page.drawn < kPageSize * kPageSize / 4 : frame_ - page.lastUsed >= kPeriod;
    if (stale) drop(page);
    page.drawn = 0;
  }
}

void Atlas::use(const Spot& spot) {
  Page& page = pages_[spot.page];
  page.lastUsed = frame_;
  if (std::exchange(spot.period, period_) != period_) page.drawn += spot.area;
}

int Atlas::newPage(int width, int height, bool shared, bool smooth) {
  SDL_Texture* texture = SDL_CreateTexture(renderer_, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, width, height);
  if (!texture) {
    logError(std::string("no memory for pictures: ") + SDL_GetError());
    return -1;
  }
  auto premultiplied = SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD,
                                                  SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
  if (SDL_SetTextureBlendMode(texture, premultiplied)) SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_BLEND);
  SDL_SetTextureScaleMode(texture, smooth ? SDL_ScaleModeLinear : SDL_ScaleModeNearest);
  pages_.push_back({texture, shared, 0, {}, 0, frame_});
  return int(pages_.size()) - 1;
}

int Atlas::sharedPage() {
  for (size_t i = pages_.size(); i-- > 0;)
    if (pages_[i].texture && pages_[i].shared) return int(i);
  return newSharedPage();
}
int Atlas::newSharedPage() {
  int page = newPage(kPageSize, kPageSize, true, true);
  if (page < 0) return page;
  std::vector<uint32_t> white(8 * 8, 0xffffffff);
  SDL_Rect area{0, 0, 8, 8};
  SDL_UpdateTexture(pages_[page].texture, &area, white.data(), 8 * 4);
  pages_[page].top = 8;
  return page;
}

bool Atlas::findRoom(Page& page, int width, int height, int& x, int& y) {
  Shelf* best = nullptr;
  for (Shelf& shelf : page.shelves)
    if (shelf.height >= height && shelf.height <= height * 5 / 4 + 4 && shelf.used + width <= kPageSize)
      if (!best || shelf.height < best->height) best = &shelf;
  if (!best) {
    if (page.top + height > kPageSize) return false;
    best = &page.shelves.emplace_back(Shelf{page.top, height, 0});
    page.top += height;
  }
  x = std::exchange(best->used, best->used + width);
  y = best->y;
  return true;
}

bool Atlas::findRoom(int width, int height, int& page, int& x, int& y) {
  for (page = 0; page < int(pages_.size()); ++page)
    if (pages_[page].texture && pages_[page].shared && findRoom(pages_[page], width, height, x, y)) return true;
  page = -1;
  return false;
}

Spot Atlas::add(const Pixels& pixels, Repeat repeat, bool smooth) {
  Pixels padded = withEdge(pixels, repeat);
  int page = -1, x = 0, y = 0;
  bool shared = smooth && padded.width <= kLargest && padded.height <= kLargest;
  if (!shared) {
    page = newPage(padded.width, padded.height, false, smooth);
  } else if (!findRoom(padded.width, padded.height, page, x, y)) {
    page = newSharedPage();
    if (page >= 0) findRoom(pages_[page], padded.width, padded.height, x, y);
  }
  if (page < 0) return {};

  SDL_Rect area{x, y, padded.width, padded.height};
  SDL_UpdateTexture(pages_[page].texture, &area, padded.rgba.data(), padded.width * 4);
  vec2 whole = shared ? vec2(kPageSize) : vec2(padded.width, padded.height);
  vec2 size(pixels.width, pixels.height);
  vec2 lowerLeft(float(x + kEdge), float(y + kEdge + pixels.height));
  return {page, lowerLeft / whole, vec2(size.x, -size.y) / whole, 1.0f / size, repeat, padded.width * padded.height};
}

void Atlas::remove(const Spot& spot) {
  if (has(spot) && !isShared(spot.page)) drop(pages_[spot.page]);
}
