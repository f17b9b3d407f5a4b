/*
 * Packs pictures into textures and tells where on them each one lies. add() puts a small smooth
 * picture on a shelf of a shared page and gives other ones a page of their own; the Spot it
 * returns names the page by its place in pages_. Dropped pages stay in that list as empty entries,
 * so an old spot finds no texture and has() says that it is gone. use() counts what is drawn of a
 * page, and newFrame() judges by that what to drop. start() comes first, since pages are made with
 * its renderer.
 */
#include "engine/draw/atlas.h"

#include <SDL2/SDL.h>

#include "engine/core/log.h"

Atlas& atlas() {
  static Atlas it;
  return it;
}

void Atlas::start(SDL_Renderer* renderer) {
  renderer_ = renderer;
  full_ = false;
  SDL_RendererInfo info;
  SDL_GetRendererInfo(renderer, &info);
  // The edge takes its share on both sides: a limit of 4096 leaves 4096 - 4 = 4092 for the
  // picture.
  most = (info.max_texture_width > 0 ? std::min(info.max_texture_width, info.max_texture_height) : 2048) - 2 * kPictureEdge;
}
void Atlas::stop() {
  for (Page& page : pages_) drop(page);
  renderer_ = nullptr;
}
void Atlas::drop(Page& page) {
  if (page.texture) SDL_DestroyTexture(page.texture);
  bytes_ -= page.pixels * 4;
  page = {};
}
int Atlas::pages() const {
  return int(std::count_if(pages_.begin(), pages_.end(), [](const Page& page) { return page.texture; }));
}

void Atlas::newFrame() {
  constexpr uint32_t kPeriod = 300;  // frames
  if (++frame_ % kPeriod) return;
  ++period_;
  // Judged by the period that just ended, so the counts are cleared only afterwards. Emptied pages
  // count as 2, so that they lose to those still in memory. A page of which more than a quarter
  // was drawn stays, even beyond the budget.
  while (bytes_ > budget) {
    auto share = [](const Page& page) { return page.texture ? double(page.drawn) / double(page.pixels) : 2; };
    auto least = std::min_element(pages_.begin(), pages_.end(), [&](const Page& a, const Page& b) { return share(a) < share(b); });
    if (share(*least) > 0.25) break;  // all of it is needed
    drop(*least);
  }
  for (Page& page : pages_) page.drawn = 0;
}

void Atlas::makeRoom() {
  auto newest = std::find_if(pages_.rbegin(), pages_.rend(), [](const Page& page) { return page.texture && page.shared; });
  if (newest != pages_.rend() && newest->top > kPageSize * 3 / 4 && roomAhead() && !full_) newSharedPage();
}

void Atlas::use(const Spot& spot) {
  // A spot adds its area once a period, however often it is drawn.
  if (std::exchange(spot.period, period_) != period_) pages_[spot.page].drawn += spot.area;
}

int Atlas::newPage(int width, int height, bool shared, bool smooth) {
  SDL_Texture* texture = SDL_CreateTexture(renderer_, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, width, height);
  if (!texture) {
    if (!std::exchange(full_, true)) logError(std::string("the graphics card takes no more pictures: ") + SDL_GetError());
    return -1;
  }
  auto premultiplied = SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD,
                                                  SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
  if (SDL_SetTextureBlendMode(texture, premultiplied)) SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_BLEND);
  SDL_SetTextureScaleMode(texture, smooth ? SDL_ScaleModeLinear : SDL_ScaleModeNearest);
  pages_.push_back({texture, shared, size_t(width) * height, 0, {}});
  bytes_ += pages_.back().pixels * 4;
  return int(pages_.size()) - 1;
}

int Atlas::sharedPage() {
  for (size_t i = pages_.size(); i-- > 0;)
    if (pages_[i].texture && pages_[i].shared) return int(i);
  return newSharedPage();
}
// Beside the white spot lie lines of 1 to kWidest white pixels, each with a clear one on both sides.
constexpr int kSpot = 8, kWidest = 14;
static int lineBegin(int width) { return kSpot + (width - 1) * (width + 4) / 2; }
std::array<vec2, 2> Atlas::across(float width) {
  // Runs from the middle of one clear pixel to the middle of the other, where smooth scaling gives
  // 0: a width of 3 takes the line with 2 white pixels, from 11.5 to 14.5.
  int white = std::clamp(int(std::lround(width)) - 1, 1, kWidest);
  float from = float(lineBegin(white)) + 0.5f;
  return {vec2(from, kSpot / 2) / float(kPageSize), vec2(from + float(white + 1), kSpot / 2) / float(kPageSize)};
}
int Atlas::newSharedPage() {
  int page = newPage(kPageSize, kPageSize, true, true);
  if (page < 0) return page;
  SDL_Rect area{0, 0, lineBegin(kWidest + 1), kSpot};
  std::vector<uint32_t> pixels(size_t(area.w * area.h), 0xffffffff);
  for (int y = 0; y < area.h; ++y)
    for (int white = 1; white <= kWidest; ++white)
      pixels[y * area.w + lineBegin(white)] = pixels[y * area.w + lineBegin(white + 1) - 1] = 0;
  SDL_UpdateTexture(pages_[page].texture, &area, pixels.data(), area.w * 4);
  pages_[page].top = area.h;
  return page;
}

bool Atlas::findRoom(Page& page, int width, int height, int& x, int& y) {
  // Takes the lowest shelf that fits without wasting more than a quarter and 4 pixels: a picture
  // 20 high goes on shelves 20 to 29 high. Otherwise a new shelf of just its height begins at top.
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
  int page = -1, x = 0, y = 0, width = pixels.width, height = pixels.height;
  bool shared = smooth && width <= kLargest && height <= kLargest;
  if (!shared) {
    page = newPage(width, height, false, smooth);
  } else if (!findRoom(width, height, page, x, y)) {
    page = newSharedPage();
    if (page >= 0) findRoom(pages_[page], width, height, x, y);
  }
  if (page < 0) return {};

  SDL_Rect area{x, y, width, height};
  SDL_UpdateTexture(pages_[page].texture, &area, pixels.rgba.data(), width * 4);
  vec2 whole = shared ? vec2(kPageSize) : vec2(width, height);
  vec2 size(width - 2 * kPictureEdge, height - 2 * kPictureEdge);
  // Rows are stored from the top down, so the lower left has the greater y, and the span goes up
  // with a negative one. Both leave out the edge.
  vec2 lowerLeft(float(x + kPictureEdge), float(y + height - kPictureEdge));
  return {page, lowerLeft / whole, vec2(size.x, -size.y) / whole, 1.0f / size, repeat, width * height};
}

void Atlas::remove(const Spot& spot) {
  if (has(spot) && !isShared(spot.page)) drop(pages_[spot.page]);
}
