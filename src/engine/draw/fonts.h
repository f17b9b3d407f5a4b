// The fonts behind all text: one chain, in which each letter comes from the first font that has it. Used by the text layout, which
// measures letters without a display, and by the painter, which has them drawn at the size in pixels that the screen needs.
#pragma once
#include "engine/draw/pixels.h"

// A letter with the marks that belong to it, in its font. Lengths are shares of the text size.
struct Symbol {
  std::string text;
  int font = -1;  // none has it
  float advance = 0;
};

struct Letter {  // as drawn: white, with premultiplied alpha
  Pixels pixels;
  int left = 0, bottom = 0;  // of the pixels, from the place on the baseline where the letter begins
};

int symbolFor(std::string_view text);  // the same text has the same number
const Symbol& symbol(int number);
float kerning(int before, int after);

float fontAscent();                                    // from the top of a line to its baseline
float fontHeight();                                    // from one baseline to the next
Letter drawLetter(int symbol, int size, int outline);  // in pixels
