// Lays out text: line breaks, wrapping, shrinking to fit, spans of colour and size. Needs no display, so tests can measure it.
// Painter::text draws the result. Letters that one font lacks come from the next one. Arabic and Hebrew run from right to left.
#pragma once
#include "engine/core/basics.h"

enum class Align { left, centre, right };

struct TextStyle {
  float size = 34;  // height of the letters' line, in the units that it is drawn in
  Color color = {};
  float outline = 0;  // width
  Color outlineColor = Color::hex(0x1b2030);
  Align align = Align::left;
  float wrap = 0;         // lines break at this width; 0: only where the text says so
  vec2 fit{0, 0};         // the text shrinks until it is no larger; 0: any size
  float lineSpacing = 1;  // times the font's own
  bool spans = false;     // <color=#48ff45>, <color=orange>, <size=30> and their ends mean something; else they show as typed
};

struct TextBlock {
  struct Glyph {
    vec2 at{0, 0};  // on the baseline, from the block's upper left corner, y upwards
    float size = 0, advance = 0;
    Color color = {};
    int symbol = 0;          // the letter and its font
    int from = 0, to = 0;    // in the text, in bytes
    bool leftwards = false;  // it runs from right to left
  };
  struct Line {
    float left = 0, width = 0, baseline = 0;  // the baseline counts from the top downwards, so it is below 0
    int first = 0, count = 0;                 // of its glyphs
    int from = 0, to = 0;                     // in the text, in bytes
  };
  vec2 size{0, 0};
  std::vector<Glyph> glyphs;  // of each line from left to right
  std::vector<Line> lines;
  float shrunk = 1;  // to fit
  float outline = 0;
  Color outlineColor = {};
};

TextBlock layoutText(std::string_view utf8, const TextStyle& style);

// For a name that is put into a sentence: each keeps its own direction.
std::string keptApart(std::string part);
