// A picture by its resource path: "Units/gun-short" is assets/Units/gun-short.svg, or else .png. The handle is small and free to copy;
// the picture itself is read when it is first asked for its size or drawn. Drawings are made at the size that the screen needs.
#pragma once
#include "engine/core/basics.h"

class Ahead;
struct Artwork;
struct PictureData;
struct Pixels;
struct Spot;
enum class Repeat;

class Picture {
 public:
  static constexpr const char* kKind = "picture";

  Picture() = default;
  static Picture named(std::string_view path);
  static bool exists(std::string_view path);

  // Made while the game runs; none when it can't be read. smooth: false keeps the pixels' edges hard when it is enlarged.
  static Picture fromFile(const std::string& file);    // PNG or JPEG
  static Picture fromBytes(std::string_view encoded);  // the same, as downloaded
  static Picture fromPixels(Pixels pixels, bool smooth = true);
  static Picture fromDrawing(std::string svg);  // written by the game itself; sharp at any size
  void free();  // gives back the memory of one made while the game runs; all handles to it then read as none

  explicit operator bool() const;
  bool operator==(const Picture&) const = default;
  const std::string& path() const;       // empty for those made while the game runs
  vec2 size() const;                     // in its own units: those of the drawing, or pixels
  Pixels pixels(float scale = 1) const;  // on the processor: to trace its outline, or to save it

  void readAhead(Ahead&) const;  // other threads draw it, so that it is there when it is first shown

  // For the painter: where it lies on the graphics card, at about so many pixels a unit. While frames follow each other, one of another
  // size may take its place until other threads have drawn it. None when it was freed.
  const Spot* spot(float scale, Repeat repeat) const;

 private:
  static Picture made(Artwork art);
  Picture(PictureData* data, uint32_t number) : data(data), number(number) {}
  PictureData* data = nullptr;
  uint32_t number = 0;  // of its use of the data
};
bool takeDrawnPictures();  // from other threads, once a frame; true while there will be more
