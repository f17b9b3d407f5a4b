/*
 * Cuts a text to a number of letters and puts a space for each control character.
 */
#include "server/reply.h"

static void clean(std::string& text, int letters, bool isLine) {
  std::string line;
  for (unsigned char c : text) {
    // Bytes 10xxxxxx continue a UTF-8 letter, so the cut falls between letters.
    bool begins = (c & 0xc0) != 0x80;
    if (begins && letters-- == 0) break;
    line += (c < ' ' && (isLine || c != '\n')) || c == 127 ? ' ' : char(c);
  }
  text = std::move(line);
}
void makeLine(std::string& text, int letters) { clean(text, letters, true); }
void makeText(std::string& text, int letters) { clean(text, letters, false); }
