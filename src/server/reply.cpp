#include "server/reply.h"

void makeLine(std::string& text, int letters) {
  std::string line;
  for (unsigned char c : text) {
    bool begins = (c & 0xc0) != 0x80;
    if (begins && letters-- == 0) break;
    line += c < ' ' || c == 127 ? ' ' : char(c);
  }
  text = std::move(line);
}
