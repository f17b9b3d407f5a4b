/*
 * Turns encoded pictures into rows of RGBA bytes and back, leaving the work on PNG and JPEG to
 * SDL_image. On the way in, the size is read from the head first, so that bytes of another kind,
 * or of too large a picture, are refused before SDL decodes them. On the way out, PNG and JPEG
 * share one encoder that writes to memory, and saving puts its result in a file.
 */
#include "engine/draw/pixels.h"

#include <SDL2/SDL_image.h>

#include "engine/core/log.h"

// The high byte comes first, as both formats have it. Past the end it gives 0, so a head that was
// cut off needs no check of its own.
static int number16(std::string_view bytes, size_t at) {
  return at + 1 < bytes.size() ? uint8_t(bytes[at]) << 8 | uint8_t(bytes[at + 1]) : 0;
}

vec2 encodedSize(std::string_view bytes) {
  // A side of a PNG takes four bytes. When the upper two aren't 0 it is at least 65536, and 1e9
  // makes decode refuse it.
  if (bytes.starts_with("\x89PNG\r\n\x1a\n"))
    return number16(bytes, 16) || number16(bytes, 20) ? vec2(1e9f) : vec2(number16(bytes, 18), number16(bytes, 22));
  if (!bytes.starts_with("\xff\xd8")) return {0, 0};
  // A segment's length counts its own two bytes but not the marker's: with a length of 16 the next
  // one is 18 further on.
  for (size_t at = 2; at + 9 < bytes.size() && uint8_t(bytes[at]) == 0xff; at += 2 + number16(bytes, at + 2)) {
    uint8_t kind = bytes[at + 1];
    bool frame = kind >= 0xc0 && kind <= 0xcf && kind != 0xc4 && kind != 0xc8 && kind != 0xcc;
    if (frame) return {number16(bytes, at + 7), number16(bytes, at + 5)};
  }
  return {0, 0};
}

Pixels fromSurface(SDL_Surface* from) {
  SDL_Surface* surface = from ? SDL_ConvertSurfaceFormat(from, SDL_PIXELFORMAT_RGBA32, 0) : nullptr;
  SDL_FreeSurface(from);
  if (!surface) return {};
  Pixels pixels(surface->w, surface->h);
  // Row by row, as SDL may pad its rows: pitch can be more than width * 4.
  for (int y = 0; y < pixels.height; ++y)
    std::copy_n(static_cast<const uint8_t*>(surface->pixels) + size_t(y) * surface->pitch, pixels.width * 4, pixels.at(0, y));
  SDL_FreeSurface(surface);
  return pixels;
}

Pixels Pixels::decode(std::string_view bytes) {
  vec2 size = encodedSize(bytes);
  if (size.x < 1 || size.y < 1 || size.x > 8192 || size.y > 8192) return {};
  return fromSurface(IMG_Load_RW(SDL_RWFromConstMem(bytes.data(), int(bytes.size())), 1));
}

static std::string encoded(const Pixels& pixels, bool alpha, int (*write)(SDL_Surface*, SDL_RWops*)) {
  if (!pixels) return "";
  int width = pixels.width, height = pixels.height;
  auto* data = const_cast<uint8_t*>(pixels.rgba.data());
  SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(data, width, height, 32, width * 4, SDL_PIXELFORMAT_RGBA32);
  if (!alpha) {
    SDL_Surface* opaque = SDL_ConvertSurfaceFormat(surface, SDL_PIXELFORMAT_RGB24, 0);
    SDL_FreeSurface(std::exchange(surface, opaque));
  }
  std::string bytes(size_t(width) * height * 4 + 65536, '\0');  // PNG never grows by more
  SDL_RWops* to = SDL_RWFromMem(bytes.data(), int(bytes.size()));
  bool done = surface && write(surface, to) == 0;
  bytes.resize(done ? size_t(SDL_RWtell(to)) : 0);
  SDL_RWclose(to);
  SDL_FreeSurface(surface);
  return bytes;
}
std::string Pixels::png(bool alpha) const {
  return encoded(*this, alpha, [](SDL_Surface* surface, SDL_RWops* to) { return IMG_SavePNG_RW(surface, to, 0); });
}
std::string Pixels::jpeg() const {
  constexpr int kQuality = 88;
  return encoded(*this, false, [](SDL_Surface* surface, SDL_RWops* to) { return IMG_SaveJPG_RW(surface, to, 0, kQuality); });
}

bool Pixels::save(const std::string& file, bool alpha) const {
  std::string bytes = file.ends_with(".jpg") ? jpeg() : png(alpha);
  std::ofstream out(file, std::ios::binary);
  out << bytes;
  // Closed before the test, so that a failure to write out the last bytes counts too.
  out.close();
  if (out && !bytes.empty()) return true;
  logError(file + ": the picture could not be written");
  return false;
}

std::string readWhole(const std::string& file) {
  std::ifstream in(file, std::ios::binary);
  return {std::istreambuf_iterator<char>(in), {}};
}
