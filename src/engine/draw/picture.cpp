#include "engine/draw/picture.h"

#include <chrono>
#include <deque>

#include "engine/core/assets.h"
#include "engine/core/log.h"
#include "engine/draw/atlas.h"
#include "engine/draw/order.h"
#include "engine/draw/screen.h"

// The picture at one size: on the graphics card, being drawn, or only wanted.
struct Raster {
  Spot spot;
  std::shared_ptr<Order> order;
  uint32_t since = 0, last = 0;  // the frames in which it was wanted, one after another
};
struct PictureData {
  std::string path;
  uint32_t number = 0;                 // of its present use; those made while the game runs leave their place to later ones
  std::shared_ptr<const Artwork> art;  // none until it is read
  std::array<std::map<float, Raster>, 3> rasters = {};  // by what lies beyond the edges, and by pixels a unit
};

namespace {
std::map<std::string, PictureData, std::less<>>& byPath() {
  static auto& all = *new std::map<std::string, PictureData, std::less<>>;  // until the process ends, as the handles are
  return all;
}
std::deque<PictureData>& madeByTheGame() {
  static auto& all = *new std::deque<PictureData>;
  return all;
}
std::vector<PictureData*> unused;

struct Ordered {
  PictureData* data;
  Repeat repeat;
  float size;
};
std::vector<Ordered> ordered;  // from other threads

// False when it is one already.
bool substitute(PictureData& data) {
  static const auto chequers = std::make_shared<const Artwork>(Artwork::substitute());
  for (auto& sizes : data.rasters) sizes.clear();
  return std::exchange(data.art, chequers) != chequers;
}

const Artwork& read(PictureData& data) {
  if (data.art) return *data.art;
  std::string file = assetFile(data.path, {".svg", ".png"});
  data.art = std::make_shared<Artwork>(Artwork::fromFile(file));
  if (data.art->usable()) return *data.art;
  if (file.empty())
    logError("there is no picture \"" + data.path + "\"");
  else
    logError(file + ": not a picture, or without a viewBox");
  substitute(data);
  return *data.art;
}

// Pixels a unit for a picture that is wanted at so many. Small ones know few sizes, so that a growing one isn't drawn anew in each frame;
// 1 is one of them. Large ones take time and memory: they are drawn as they are wanted, but with few more pixels than a screen has.
float sizeFor(const Artwork& art, float wanted) {
  constexpr float kLarge = Atlas::kLargest - 2 * kPictureEdge, kScreens = 1.25f, kSteps = 64;
  float longest = std::max(art.size.x, art.size.y), most = float(atlas().most) / longest;
  if (art.drawing.empty()) {  // it is only ever halved
    float size = std::min(1.0f, std::exp2(std::ceil(std::log2(wanted) - 0.01f)));
    while (size > most) size /= 2;
    return size;
  }
  float size = std::exp2(std::ceil(std::log2(wanted) * 3 - 0.05f) / 3);
  if (longest * size <= kLarge) return size;
  float enough = std::sqrt(kScreens * screen().size().x * screen().size().y / (art.size.x * art.size.y));
  return std::min(most, std::ceil(std::min(wanted, std::max(enough, kLarge / longest)) * kSteps - 0.01f) / kSteps);
}

// As most are shown: screens are laid out in 1920 x 1080 units, and the battle's are hardly larger.
float usualSize(const Artwork& art) { return sizeFor(art, std::min(screen().size().x / 1920, screen().size().y / 1080)); }

void order(PictureData& data, Repeat repeat, float size, bool shown) {
  data.rasters[int(repeat)][size].order = Order::place(data.art, size, repeat, shown);
  ordered.push_back({&data, repeat, size});
}
// Brings it to the graphics card; draws it first, unless another thread did. False when that can't be done.
bool finish(PictureData& data, Repeat repeat, float size) {
  Raster& raster = data.rasters[int(repeat)][size];
  Pixels pixels = raster.order ? raster.order->take() : data.art->prepare(size, repeat);
  raster.order.reset();
  if (!pixels) logError(data.art->file + ": the picture is broken");
  if (pixels) raster.spot = atlas().add(pixels, repeat, data.art->smooth);
  return atlas().has(raster.spot);
}

PictureData* makeData(Artwork art) {
  if (unused.empty()) unused.push_back(&madeByTheGame().emplace_back());
  PictureData* data = unused.back();
  unused.pop_back();
  data->art = std::make_shared<Artwork>(std::move(art));
  return data;
}
}  // namespace

Picture Picture::named(std::string_view path) {
  if (path.empty()) return {};
  auto found = byPath().find(path);
  if (found == byPath().end()) {
    found = byPath().try_emplace(std::string(path)).first;
    found->second.path = path;
  }
  return {&found->second, 0};
}
bool Picture::exists(std::string_view path) { return !assetFile(path, {".svg", ".png"}).empty(); }

Picture Picture::fromFile(const std::string& file) { return fromBytes(readWhole(file)); }
Picture Picture::fromBytes(std::string_view encoded) { return fromPixels(Pixels::decode(encoded)); }
Picture Picture::fromPixels(Pixels pixels, bool smooth) {
  if (!pixels) return {};
  Artwork art;
  art.smooth = smooth;
  art.size = vec2(pixels.width, pixels.height);
  art.pixels = std::move(pixels);
  return made(std::move(art));
}
Picture Picture::fromDrawing(std::string svg) { return made(Artwork::fromDrawing(std::move(svg))); }
Picture Picture::made(Artwork art) {
  if (!art.usable()) {
    logError(art.drawing.empty() ? "a picture made by the game has too many pixels" : "a drawing made by the game has no viewBox");
    art = Artwork::substitute();
  }
  PictureData* data = makeData(std::move(art));
  return {data, data->number};
}
void Picture::free() {
  if (!*this || !data->path.empty()) return;
  for (auto& sizes : data->rasters)
    for (auto& [size, raster] : sizes) atlas().remove(raster.spot);
  uint32_t next = data->number + 1;
  *data = {};
  data->number = next;
  unused.push_back(data);
}

Picture::operator bool() const { return data && data->number == number; }
const std::string& Picture::path() const {
  static const std::string none;
  return *this ? data->path : none;
}
vec2 Picture::size() const { return *this ? read(*data).size : vec2(0); }
Pixels Picture::pixels(float scale) const {
  if (!*this) return {};
  if (Pixels drawn = read(*data).draw(scale)) return drawn;
  logError(data->art->file + ": the picture is broken");
  substitute(*data);
  return data->art->pixels;
}

const Spot* Picture::spot(float wanted, Repeat repeat) const {
  constexpr float kEnough = 0.9f, kForAMoment = 0.5f;  // of the pixels that are wanted
  constexpr uint32_t kSteady = 12;                     // frames of one size: it neither grows nor shrinks
  constexpr float kSmall = 300 * 300;                  // units: drawn in no time
  constexpr std::chrono::milliseconds kMoment(2);
  if (!*this || !atlas().ready()) return nullptr;
  float size = sizeFor(read(*data), std::max(wanted, 1e-3f));
  std::map<float, Raster>& sizes = data->rasters[int(repeat)];

  auto near = sizes.end();  // the smallest that is large enough, or else the largest
  for (auto at = sizes.begin(); at != sizes.end() && (near == sizes.end() || near->first < size * kEnough); ++at)
    if (atlas().has(at->second.spot)) near = at;
  if (near != sizes.end() && near->first >= size * kEnough && near->first < size * 2) return &near->second.spot;

  uint32_t now = atlas().frame();
  std::erase_if(sizes, [&](auto& each) { return !atlas().has(each.second.spot) && !each.second.order && each.second.last + 1 < now; });
  if (screen().moving() && near != sizes.end() && near->first >= size * kForAMoment) {
    Raster& right = sizes[size];
    if (right.last + 1 < now) right.since = now;
    right.last = now;
    bool busy = std::any_of(sizes.begin(), sizes.end(), [](auto& each) { return bool(each.second.order); });
    if (!busy && (near->first < size * kEnough || now - right.since >= kSteady)) order(*data, repeat, size, true);
    return &near->second.spot;
  }
  bool small = data->art->size.x * data->art->size.y < kSmall;
  if (screen().moving() && small) size = std::max(size, usualSize(*data->art));  // it may grow
  using Time = std::chrono::steady_clock;
  Lacking* frame = screen().moving() ? Lacking::now : nullptr;
  if (frame && frame->spent > kMoment) {
    std::shared_ptr<Order> known = sizes[size].order;
    known ? known->hurry() : order(*data, repeat, size, true);
    frame->ordered = true;
    return nullptr;
  }
  Time::time_point began = Time::now();
  bool finished = finish(*data, repeat, size);
  if (frame) frame->spent += Time::now() - began;
  if (finished) return &sizes[size].spot;
  return substitute(*data) ? spot(wanted, repeat) : nullptr;
}

void Picture::readAhead(Ahead&) const {
  if (!*this || !screen().moving() || !atlas().roomAhead()) return;
  float size = usualSize(read(*data));
  auto& sizes = data->rasters[int(Repeat::none)];
  if (sizes.lower_bound(size) == sizes.end()) order(*data, Repeat::none, size, false);
}

bool takeDrawnPictures() {
  using Time = std::chrono::steady_clock;
  auto end = Time::now() + std::chrono::milliseconds(1);
  std::erase_if(ordered, [&](const Ordered& o) {
    auto& sizes = o.data->rasters[int(o.repeat)];
    auto found = sizes.find(o.size);
    if (found == sizes.end() || !found->second.order) return true;  // somebody couldn't wait
    if (!found->second.order->ready() || Time::now() > end) return false;
    if (!finish(*o.data, o.repeat, o.size)) substitute(*o.data);
    return true;
  });
  return !ordered.empty();
}
