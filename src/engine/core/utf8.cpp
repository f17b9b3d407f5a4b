#include "engine/core/utf8.h"

static bool continues(char byte) { return (uint8_t(byte) & 0xc0) == 0x80; }

char32_t readLetter(std::string_view text, size_t& at) {
  uint8_t first = text[at++];
  int more = first < 0x80                    ? 0
             : first >= 0xc2 && first < 0xe0 ? 1
             : first >= 0xe0 && first < 0xf0 ? 2
             : first >= 0xf0 && first < 0xf5 ? 3
                                             : -1;
  if (more < 0) return 0xfffd;
  char32_t c = more ? first & (0x3f >> more) : first;
  for (int i = 0; i < more; ++i) {
    if (at >= text.size() || !continues(text[at])) return 0xfffd;
    c = c << 6 | (uint8_t(text[at++]) & 0x3f);
  }
  bool wrong = c > 0x10ffff || (c >= 0xd800 && c < 0xe000) || (more == 2 && c < 0x800) || (more == 3 && c < 0x10000);
  return wrong ? 0xfffd : c;
}
void addLetter(std::string& text, char32_t c) {
  if (c < 0x80) return text.push_back(char(c));
  int more = c < 0x800 ? 1 : c < 0x10000 ? 2 : 3;
  text.push_back(char((0xff00 >> (more + 1) & 0xff) | c >> (6 * more)));
  while (more--) text.push_back(char(0x80 | (c >> (6 * more) & 0x3f)));
}

size_t letterBefore(std::string_view text, size_t at) {
  while (at > 0 && continues(text[--at])) {
  }
  return at;
}
size_t letterAfter(std::string_view text, size_t at) {
  if (at < text.size()) ++at;
  while (at < text.size() && continues(text[at])) ++at;
  return at;
}
int letterCount(std::string_view text) {
  return int(std::count_if(text.begin(), text.end(), [](char c) { return !continues(c); }));
}

static bool isBlank(char32_t c) {
  static constexpr std::pair<char32_t, char32_t> kBlanks[] = {{0, ' '},         {0x7f, 0xa0},     {0xad, 0xad},     {0x34f, 0x34f},
                                                              {0x115f, 0x1160}, {0x1680, 0x1680}, {0x180b, 0x180e}, {0x2000, 0x200f},
                                                              {0x2028, 0x202f}, {0x205f, 0x206f}, {0x2800, 0x2800}, {0x3000, 0x3000},
                                                              {0x3164, 0x3164}, {0xfe00, 0xfe0f}, {0xfeff, 0xfeff}, {0xffa0, 0xffa0}};
  return std::ranges::any_of(kBlanks, [c](auto range) { return c >= range.first && c <= range.second; });
}
std::string_view trimmed(std::string_view text) {
  size_t from = text.size(), to = 0;
  for (size_t at = 0; at < text.size();) {
    size_t letter = at;
    if (isBlank(readLetter(text, at))) continue;
    from = std::min(from, letter);
    to = at;
  }
  return from < to ? text.substr(from, to - from) : std::string_view();
}
