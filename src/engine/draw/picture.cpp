#include "engine/draw/picture.h"

#include <SDL2/SDL_image.h>

#include <cstring>
#include <deque>
#include <iterator>

#include "engine/core/assets.h"
#include "engine/core/log.h"
#include "engine/draw/atlas.h"

struct Raster {
  float scale;
  Spot spot;
};
struct PictureData {
  std::string path;
  uint32_t number = 0;  // of its present use; those made while the game runs leave their place to later ones
  bool read = false;
  std::string drawing;  // the text of an SVG file, from its first attributes on
  Pixels pixels;        // of all others, while they are few: those of files are read again when needed
  std::string file;
  bool smooth = true;
  vec2 size{0, 0};
  std::vector<Raster> rasters;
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

// Where an attribute's value stands in a tag; 0, 0 when it has none of that name.
std::pair<size_t, size_t> attributeIn(std::string_view tag, std::string_view name) {
  for (size_t at = 1; (at = tag.find(name, at)) != tag.npos; at += name.size()) {
    size_t quote = at + name.size() + 1;
    if (!isspace(uint8_t(tag[at - 1])) || quote >= tag.size() || tag[quote - 1] != '=') continue;
    size_t end = tag.find(tag[quote], quote + 1);
    if (end != tag.npos) return {quote + 1, end};
  }
  return {0, 0};
}
std::vector<float> numbersIn(std::string_view tag, std::string_view name) {
  auto [from, to] = attributeIn(tag, name);
  std::string text(tag.substr(from, to - from));
  std::replace(text.begin(), text.end(), ',', ' ');
  std::istringstream in(text);
  return {std::istream_iterator<float>(in), {}};
}

// The library that draws them takes a gradient's "0.5" for half a pixel, where half of the shape is meant: "50%" is clear to it.
void gradientsInPercent(std::string& svg) {
  for (size_t at = 0; (at = svg.find("Gradient", at)) != svg.npos; ++at) {
    size_t begin = svg.rfind('<', at), end = svg.find('>', at);
    if (begin == svg.npos || end == svg.npos || svg[begin + 1] == '/') continue;
    std::string tag = svg.substr(begin, end - begin);
    if (tag.find("userSpaceOnUse") != tag.npos) continue;
    for (const char* name : {"x1", "y1", "x2", "y2", "cx", "cy", "r", "fx", "fy"}) {
      auto [from, to] = attributeIn(tag, name);
      std::vector<float> value = numbersIn(tag, name);
      if (value.size() == 1 && tag[to - 1] != '%') tag.replace(from, to - from, std::to_string(value[0] * 100) + "%");
    }
    svg.replace(begin, end - begin, tag);
  }
}

// Keeps the drawing without its head, so that render can ask for any width and height. Its units are those of the view box.
void readDrawing(PictureData& data, std::string content) {
  size_t from = content.find("<svg"), end = content.find('>', std::min(from, content.size()));
  if (end == content.npos) return;
  std::string tag = content.substr(from + 4, end - from - 4);
  std::vector<float> box = numbersIn(tag, "viewBox");
  if (box.size() == 4) {
    data.size = {box[2], box[3]};
  } else if (auto width = numbersIn(tag, "width"), height = numbersIn(tag, "height"); !width.empty() && !height.empty()) {
    data.size = {width[0], height[0]};
    tag += " viewBox=\"0 0 " + std::to_string(width[0]) + " " + std::to_string(height[0]) + "\"";
  }
  for (const char* name : {"width", "height", "preserveAspectRatio"})
    if (auto [first, last] = attributeIn(tag, name); last) tag.erase(first - 2 - strlen(name), last + 3 + strlen(name) - first);
  data.drawing = tag + content.substr(end);
  gradientsInPercent(data.drawing);
}

bool isSize(vec2 size) { return size.x > 0 && size.y > 0 && size.x <= 8192 && size.y <= 8192; }

// So that a mistake is seen: a chequered square.
void substitute(PictureData& data) {
  data.drawing.clear();
  data.file.clear();
  data.pixels = Pixels(64, 64);
  for (int y = 0; y < 64; ++y)
    for (int x = 0; x < 64; ++x) {
      uint8_t on = (x / 16 + y / 16) % 2 ? 255 : 0;
      std::copy_n(std::array<uint8_t, 4>{on, 0, on, 255}.data(), 4, data.pixels.at(x, y));
    }
  data.size = {64, 64};
  data.rasters.clear();
}

void read(PictureData& data) {
  if (std::exchange(data.read, true)) return;
  data.file = assetFile(data.path, {".svg", ".png"});
  std::string content = readWhole(data.file);
  if (data.file.ends_with(".svg")) {
    readDrawing(data, std::move(content));
  } else {
    data.size = encodedSize(content);
  }
  if (isSize(data.size)) return;
  if (data.file.empty())
    logError("there is no picture \"" + data.path + "\"");
  else
    logError(data.file + ": not a picture, or without a viewBox");
  substitute(data);
}

void premultiply(Pixels& pixels) {
  for (size_t i = 0; i < pixels.rgba.size(); i += 4)
    for (int part = 0; part < 3; ++part) pixels.rgba[i + part] = uint8_t((pixels.rgba[i + part] * pixels.rgba[i + 3] + 127) / 255);
}

// Halves the sides; each pixel becomes the mean of four. Premultiplied.
Pixels halved(const Pixels& from) {
  Pixels to(std::max(from.width / 2, 1), std::max(from.height / 2, 1));
  for (int y = 0; y < to.height; ++y)
    for (int x = 0; x < to.width; ++x)
      for (int part = 0; part < 4; ++part) {
        int right = std::min(2 * x + 1, from.width - 1), below = std::min(2 * y + 1, from.height - 1);
        int sum = from.at(2 * x, 2 * y)[part] + from.at(right, 2 * y)[part] + from.at(2 * x, below)[part] + from.at(right, below)[part];
        to.at(x, y)[part] = uint8_t((sum + 2) / 4);
      }
  return to;
}

// At this many pixels a unit. A drawing that turns out to be broken is reported and replaced.
Pixels render(PictureData& data, float scale) {
  if (!data.drawing.empty()) {
    vec2 size = glm::max(glm::ceil(data.size * scale - 0.01f), vec2(1));
    std::string head = "<svg width=\"" + std::to_string(int(size.x)) + "\" height=\"" + std::to_string(int(size.y)) + "\"";
    std::string drawing = head + " preserveAspectRatio=\"none\"" + data.drawing;
    SDL_RWops* source = SDL_RWFromConstMem(drawing.data(), int(drawing.size()));
    Pixels pixels = fromSurface(IMG_LoadSVG_RW(source));
    SDL_RWclose(source);
    if (pixels) return pixels;
  } else if (data.pixels) {
    return data.pixels;
  } else if (Pixels pixels = Pixels::decode(readWhole(data.file))) {
    return pixels;
  }
  logError(data.file + ": the picture is broken");
  substitute(data);
  return data.pixels;
}

// Few steps, so that a growing picture isn't drawn anew in each frame; 1 is one of them.
float scaleStep(const PictureData& data, float wanted) {
  float largest = 4096 / std::max(data.size.x, data.size.y);
  if (data.drawing.empty()) return std::min(1.0f, std::exp2(std::ceil(std::log2(wanted) - 0.01f)));
  return std::min(largest, std::exp2(std::ceil(std::log2(wanted) * 3 - 0.05f) / 3));
}
PictureData* makeData() {
  if (unused.empty()) unused.push_back(&madeByTheGame().emplace_back());
  PictureData* data = unused.back();
  unused.pop_back();
  data->read = true;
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
  PictureData* data = makeData();
  data->smooth = smooth;
  data->size = vec2(pixels.width, pixels.height);
  data->pixels = std::move(pixels);
  return {data, data->number};
}
Picture Picture::fromDrawing(std::string svg) {
  PictureData* data = makeData();
  readDrawing(*data, std::move(svg));
  if (!isSize(data->size)) {
    logError("a drawing made by the game has no viewBox");
    substitute(*data);
  }
  return {data, data->number};
}
void Picture::free() {
  if (!*this || !data->path.empty()) return;
  for (Raster& raster : data->rasters) atlas().remove(raster.spot);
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
vec2 Picture::size() const {
  if (!*this) return {0, 0};
  read(*data);
  return data->size;
}
Pixels Picture::pixels(float scale) const {
  if (!*this) return {};
  read(*data);
  return render(*data, scale);
}

const Spot* Picture::spot(float wanted, Repeat repeat) const {
  if (!*this || !atlas().ready()) return nullptr;
  read(*data);
  float scale = scaleStep(*data, std::max(wanted, 1e-3f));
  std::vector<Raster>& rasters = data->rasters;
  const Raster* best = nullptr;
  for (const Raster& r : rasters)
    if (r.spot.repeat == repeat && r.scale >= scale * 0.99f && r.scale < scale * 2 && atlas().has(r.spot))
      if (!best || r.scale < best->scale) best = &r;
  if (best) return &best->spot;

  Pixels pixels = render(*data, scale);
  premultiply(pixels);
  if (data->drawing.empty())
    for (float size = 1; size > scale * 1.5f; size /= 2) pixels = halved(pixels);
  std::erase_if(rasters, [](const Raster& r) { return !atlas().has(r.spot); });
  rasters.push_back({scale, atlas().add(pixels, repeat, data->smooth)});
  return &rasters.back().spot;
}
