// What a picture's file holds: a drawing, or pixels. It never changes, so any thread may draw it.
#pragma once
#include "engine/draw/pixels.h"

enum class Repeat { none, across, both };  // what lies beyond a picture's edges: nothing, or its other side

struct Artwork {
  std::string file;     // for messages
  std::string drawing;  // the text of an SVG file, from its first attributes on
  Pixels pixels;        // of one made while the game runs; those of files are read again when needed
  bool smooth = true;
  vec2 size{0, 0};  // in its own units: those of the drawing's view box, or pixels

  static Artwork fromFile(const std::string& file);
  static Artwork fromDrawing(std::string svg);
  static Artwork substitute();  // a chequered square, so that a mistake is seen
  bool usable() const { return size.x > 0 && size.y > 0 && size.x <= 8192 && size.y <= 8192; }

  // At so many pixels a unit, for a drawing; none when the file turns out to be broken.
  Pixels draw(float scale) const;
  // As the graphics card takes it: alpha multiplied in, an edge around it, and pixels halved until they are no more than needed.
  Pixels prepare(float scale, Repeat repeat) const;
};

constexpr int kPictureEdge = 2;  // pixels, so that smooth scaling never mixes in a neighbour
Pixels withEdge(const Pixels& pixels, Repeat repeat);
