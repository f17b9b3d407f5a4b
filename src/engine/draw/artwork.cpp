#include "engine/draw/artwork.h"

#include <SDL2/SDL_image.h>

#include <cstring>
#include <iterator>

namespace {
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
}  // namespace

// Keeps the drawing without its head, so that any width and height can be asked for.
Artwork Artwork::fromDrawing(std::string svg) {
  Artwork art;
  size_t from = svg.find("<svg"), end = svg.find('>', std::min(from, svg.size()));
  if (end == svg.npos) return art;
  std::string tag = svg.substr(from + 4, end - from - 4);
  std::vector<float> box = numbersIn(tag, "viewBox");
  if (box.size() == 4) {
    art.size = {box[2], box[3]};
  } else if (auto width = numbersIn(tag, "width"), height = numbersIn(tag, "height"); !width.empty() && !height.empty()) {
    art.size = {width[0], height[0]};
    tag += " viewBox=\"0 0 " + std::to_string(width[0]) + " " + std::to_string(height[0]) + "\"";
  }
  for (const char* name : {"width", "height", "preserveAspectRatio"})
    if (auto [first, last] = attributeIn(tag, name); last) tag.erase(first - 2 - strlen(name), last + 3 + strlen(name) - first);
  art.drawing = tag + svg.substr(end);
  gradientsInPercent(art.drawing);
  return art;
}

Artwork Artwork::fromFile(const std::string& file) {
  std::string content = readWhole(file);
  Artwork art;
  if (file.ends_with(".svg"))
    art = fromDrawing(std::move(content));
  else
    art.size = encodedSize(content);
  art.file = file;
  return art;
}

Artwork Artwork::substitute() {
  Artwork art;
  art.pixels = Pixels(64, 64);
  for (int y = 0; y < 64; ++y)
    for (int x = 0; x < 64; ++x) {
      uint8_t on = (x / 16 + y / 16) % 2 ? 255 : 0;
      std::copy_n(std::array<uint8_t, 4>{on, 0, on, 255}.data(), 4, art.pixels.at(x, y));
    }
  art.size = {64, 64};
  return art;
}

Pixels Artwork::draw(float scale) const {
  if (drawing.empty()) return pixels ? pixels : Pixels::decode(readWhole(file));
  vec2 pixels = glm::max(glm::ceil(size * scale - 0.01f), vec2(1));
  std::string head = "<svg width=\"" + std::to_string(int(pixels.x)) + "\" height=\"" + std::to_string(int(pixels.y)) + "\"";
  std::string whole = head + " preserveAspectRatio=\"none\"" + drawing;
  SDL_RWops* source = SDL_RWFromConstMem(whole.data(), int(whole.size()));
  Pixels drawn = fromSurface(IMG_LoadSVG_RW(source));
  SDL_RWclose(source);
  return drawn;
}

Pixels Artwork::prepare(float scale, Repeat repeat) const {
  Pixels drawn = draw(scale);
  if (!drawn) return drawn;
  premultiply(drawn);
  if (drawing.empty())
    for (float now = 1; now > scale * 1.5f; now /= 2) drawn = halved(drawn);
  return withEdge(drawn, repeat);
}

Pixels withEdge(const Pixels& from, Repeat repeat) {
  constexpr int edge = kPictureEdge;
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
