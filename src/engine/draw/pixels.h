// Pixels in memory: what the screen shows, a downloaded picture, or a drawing at one size.
#pragma once
#include "engine/core/basics.h"

struct Pixels {
  int width = 0, height = 0;
  std::vector<uint8_t> rgba;  // straight alpha, row by row from the top

  Pixels() = default;
  Pixels(int width, int height) : width(width), height(height), rgba(size_t(width) * height * 4) {}
  static Pixels decode(std::string_view pngOrJpeg);  // empty when it is neither, broken, or larger than 8192 on a side

  explicit operator bool() const { return width > 0; }
  uint8_t* at(int x, int y) { return &rgba[(size_t(y) * width + x) * 4]; }
  const uint8_t* at(int x, int y) const { return &rgba[(size_t(y) * width + x) * 4]; }

  std::string png(bool alpha = true) const;
  std::string jpeg() const;
  bool save(const std::string& file, bool alpha = true) const;  // as PNG, or as .jpg; false, with a line in the log, when it can't
};

// What the head of a PNG or JPEG says, without reading the rest; 0, 0 for anything else.
vec2 encodedSize(std::string_view pngOrJpeg);
std::string readWhole(const std::string& file);

struct SDL_Surface;
Pixels fromSurface(SDL_Surface* from);  // which it frees; none gives none
