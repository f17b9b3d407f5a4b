/*
 * Lays out UTF-8 text as lines of placed glyphs. The text first becomes characters, with marks
 * such as <color=red> taken out and the direction of each letter found by FriBidi; these are then
 * joined into units, each drawn as one symbol. Setter breaks the units into lines, puts each line
 * in its visual order and aligns them all. Units measure in shares of the font size, so when the
 * block is too large for its limits, the same units are set again at smaller scales. Byte
 * positions refer to the text as given, marks included, all the way through.
 */
#include "engine/draw/text.h"

#include <fribidi.h>

#include <numeric>

#include "engine/core/utf8.h"
#include "engine/draw/fonts.h"

namespace {
// --- characters --------------------------------------------------------------------------------------------------------------------------
struct Range {
  char32_t from, to;
};
template <size_t N>
bool isIn(char32_t c, const Range (&ranges)[N]) {
  for (const Range& r : ranges)
    if (c >= r.from && c <= r.to) return true;
  return false;
}

// Belong to the letter before them.
constexpr Range kMarks[] = {{0x300, 0x36f},   {0x483, 0x489},   {0x591, 0x5c7},   {0x610, 0x61a},   {0x64b, 0x65f},   {0x900, 0x903},
                            {0x93a, 0x94f},   {0x951, 0x957},   {0x962, 0x963},   {0x981, 0x983},   {0x9bc, 0x9cd},   {0xe31, 0xe31},
                            {0xe34, 0xe3a},   {0xe47, 0xe4e},   {0xeb1, 0xeb1},   {0xeb4, 0xebc},   {0xec8, 0xecd},   {0x1ab0, 0x1aff},
                            {0x1dc0, 0x1dff}, {0x200c, 0x200d}, {0x20d0, 0x20ff}, {0x3099, 0x309a}, {0xfe00, 0xfe0f}, {0xfe20, 0xfe2f}};
// Join their neighbours, so that a word of them is drawn as one. The digits of Arabic don't: numbers run from left to right.
constexpr Range kJoined[] = {{0x590, 0x65f},   {0x66d, 0x6ef},   {0x6fa, 0x8ff},   {0x904, 0xdff},
                             {0x1000, 0x109f}, {0x1780, 0x17ff}, {0xfb1d, 0xfdff}, {0xfe70, 0xfefc}};
// Show nothing: controls, marks of direction, byte order.
constexpr Range kSilent[] = {{0, 0x1f}, {0x7f, 0x9f}, {0xad, 0xad}, {0x200b, 0x200f}, {0x202a, 0x202e}, {0x2060, 0x206f}, {0xfeff, 0xfeff}};
// Written without spaces: a line may end after each letter.
constexpr Range kUnspaced[] = {{0xe01, 0xeff},   {0x1100, 0x11ff}, {0x2e80, 0x9fff}, {0xa000, 0xa4cf},
                               {0xac00, 0xd7ff}, {0xf900, 0xfaff}, {0xff00, 0xffef}};
// Closing signs, small kana and the like, which may not begin a line; the next list holds what may
// not end one. unitsOf asks both before it allows a break between two letters.
constexpr std::u32string_view kNotFirst =
    U"、。，．・：；？！゛゜ーぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮ々）］｝〕〉》」』】”’!%),.:;?]}…ะาำๅๆฯ";
constexpr std::u32string_view kNotLast = U"（［｛〔〈《「『【“‘([{$เแโใไ";

// --- spans -------------------------------------------------------------------------------------------------------------------------------
struct Look {
  Color color;
  float size;
};

// Takes a name in small letters, #rrggbb or #rrggbbaa, and leaves color alone when it returns
// false. "#ff000080" splits into ff0000 and an alpha of 128 / 255, about 0.5.
bool parseColor(std::string_view text, Color& color) {
  static const std::map<std::string_view, uint32_t> names = {
      {"white", 0xffffff},  {"black", 0x000000}, {"red", 0xff0000},  {"green", 0x008000},   {"blue", 0x0000ff},    {"yellow", 0xffff00},
      {"orange", 0xffa500}, {"cyan", 0x00ffff},  {"aqua", 0x00ffff}, {"magenta", 0xff00ff}, {"fuchsia", 0xff00ff}, {"purple", 0x800080},
      {"grey", 0x808080},   {"gray", 0x808080},  {"lime", 0x00ff00}, {"brown", 0xa52a2a},   {"silver", 0xc0c0c0}};
  if (auto found = names.find(text); found != names.end()) return color = Color::hex(found->second), true;
  if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9)) return false;
  // With eight hexadecimal digits at most, stoul below can neither throw nor exceed 32 bits.
  if (text.find_first_not_of("0123456789abcdefABCDEF", 1) != text.npos) return false;
  uint32_t value = uint32_t(std::stoul(std::string(text.substr(1)), nullptr, 16));
  color = text.size() == 7 ? Color::hex(value) : Color::hex(value >> 8, (value & 255) / 255.0f);
  return true;
}

// A stack of looks. kinds has a 'c' or an 's' for each open mark, so looks is always one longer
// and now() has something to return. A mark that is never closed holds to the end of the text.
class Spans {
 public:
  explicit Spans(Look first) : looks{first} {}
  const Look& now() const { return looks.back(); }

  // Reads a mark at this place and returns its length; 0 when there is none, so that the text shows as typed.
  size_t read(std::string_view text) {
    // The closing bracket must come within 40 bytes, so a lone '<' in a long text costs little.
    size_t end = text.substr(0, 40).find('>');
    if (end == text.npos) return 0;
    std::string_view mark = text.substr(1, end - 1);
    Look look = now();
    if (mark == "/color" || mark == "/size") {
      // Only the innermost mark can be closed: "</color>" right after "<size=40>" stays as text.
      if (kinds.empty() || kinds.back() != mark[1]) return 0;
      looks.pop_back();
      kinds.pop_back();
      return end + 1;
    }
    // Without a '=', find gives npos, which plus 1 is 0: value is then the whole mark, and neither
    // test below accepts it.
    std::string_view value = mark.substr(std::min(mark.size(), mark.find('=') + 1));
    if (value.size() > 1 && value.front() == '"' && value.back() == '"') value = value.substr(1, value.size() - 2);
    if (mark.starts_with("color=")) {
      if (!parseColor(value, look.color)) return 0;
    } else if (mark.starts_with("size=")) {
      if (value.empty() || value.size() > 4 || value.find_first_not_of("0123456789") != value.npos) return 0;
      look.size = std::stof(std::string(value));
    } else {
      return 0;
    }
    // look began as a copy of the current one, so a size within a colour keeps that colour.
    looks.push_back(look);
    kinds.push_back(mark[0]);
    return end + 1;
  }

 private:
  std::vector<Look> looks;
  std::string kinds;
};

// --- letters -----------------------------------------------------------------------------------------------------------------------------
struct Character {
  char32_t c;
  Look look;
  int from, to;  // bytes of the text
  // Odd for what runs from right to left, more than 1 for what lies within it; its own, and that of its paragraph.
  FriBidiLevel level = 0, base = 0;
};

// The comparison spares most text the look into FriBidi's tables.
bool runsLeft(char32_t c) { return c >= 0x590 && FRIBIDI_IS_RTL(fribidi_get_bidi_type(c)); }

// A paragraph has the direction of its first letter that has one.
void findDirections(std::span<Character> paragraph) {
  std::vector<FriBidiChar> letters;
  for (const Character& letter : paragraph) {
    bool forces = letter.c >= 0x202a && letter.c <= 0x202e;  // or a player's name could turn around what follows it
    letters.push_back(forces ? 0x200b : letter.c);
  }
  const int count = int(letters.size());
  std::vector<FriBidiCharType> types(count);
  std::vector<FriBidiBracketType> brackets(count);
  std::vector<FriBidiLevel> levels(count);
  fribidi_get_bidi_types(letters.data(), count, types.data());
  fribidi_get_bracket_types(letters.data(), count, types.data(), brackets.data());
  // ON leaves the direction to be found from the letters; FriBidi writes what it found back into
  // base.
  FriBidiParType base = FRIBIDI_PAR_ON;
  if (!fribidi_get_par_embedding_levels_ex(types.data(), brackets.data(), count, &base, levels.data())) throw std::bad_alloc();
  for (int i = 0; i < count; ++i) {
    Character& letter = paragraph[i];
    letter.level = levels[i];
    letter.base = FRIBIDI_DIR_TO_LEVEL(base);
    FriBidiChar mirrored;  // brackets open towards the text
    // Glyphs are placed from left to right even here, so a '(' in such a run has to be drawn as
    // ')'.
    if (letter.level % 2 && fribidi_get_mirror_char(letter.c, &mirrored)) letter.c = mirrored;
  }
}

std::vector<Character> charactersOf(std::string_view text, const TextStyle& style) {
  std::vector<Character> letters;
  Spans spans({style.color, style.size});
  bool anyRunsLeft = false;
  for (size_t at = 0; at < text.size();) {
    // When read() finds no valid mark it returns 0, and the '<' goes on below as an ordinary
    // letter.
    if (style.spans && text[at] == '<')
      if (size_t length = spans.read(text.substr(at))) {
        at += length;
        continue;
      }
    int from = int(at);
    char32_t c = readLetter(text, at);
    // A space that doesn't break becomes an ordinary one here, so a line may end at it too.
    letters.push_back({c == '\t' || c == 0xa0 ? ' ' : c, spans.now(), from, int(at)});
    anyRunsLeft |= runsLeft(c);
  }
  // Levels are 0 from the start, which is right for text that runs wholly to the right.
  if (!anyRunsLeft) return letters;
  auto isBreak = [](const Character& letter) { return letter.c == '\n'; };
  // Each paragraph finds its own direction; the line breaks between them stay at level 0.
  for (auto first = letters.begin(); first != letters.end();) {
    auto end = std::find_if(first, letters.end(), isBreak);
    if (first != end) findDirections({first, end});
    first = end == letters.end() ? end : end + 1;
  }
  return letters;
}

// What is drawn at once: a letter with its marks, or a word of letters that join.
struct Unit : Character {
  int symbol = -1;
  float advance = 0;  // with the kerning to the next one
  bool space = false, newline = false, mayEnd = false;
};

std::vector<Unit> unitsOf(const std::vector<Character>& text) {
  std::vector<Unit> units;
  std::string letters;
  char32_t before = 0;
  for (const Character& letter : text) {
    const char32_t c = letter.c;
    Unit unit{letter};
    if (c == '\n') {
      unit.newline = true;
      units.push_back(unit);
      before = 0;
      continue;
    }
    // before is 0 until a unit has been added and after each line break, and 0 lies in no joined
    // range, so units.back() exists whenever it is reached. A change of level parts a word, since
    // its halves may stand in different places.
    bool joins = isIn(c, kMarks) || (isIn(c, kJoined) && isIn(before, kJoined) && letter.level == units.back().level);
    // After the test for joining, because 0x200c and 0x200d are in both lists: behind a letter
    // they must reach the symbol. What is skipped doesn't change before, so letters on both sides
    // of it can still join.
    if (!joins && isIn(c, kSilent)) continue;
    // A mark with no letter to sit on, at the start or after a space, becomes a unit itself. So
    // does what follows once the letters have reached 200 bytes.
    if (joins && before && before != ' ' && letters.size() < 200) {
      addLetter(letters, c);
      // The symbol is replaced by that of the longer word each time a letter joins.
      units.back().symbol = symbolFor(letters);
      units.back().to = letter.to;
    } else {
      letters.clear();
      addLetter(letters, c);
      unit.symbol = symbolFor(letters);
      unit.space = c == ' ' || c == 0x3000;
      unit.mayEnd = unit.space || c == '-' || c == 0x2013 || c == 0x2014;
      // The permission to break belongs to the unit before c. In "日本。" a line may end after 日, but
      // not after 本, as 。 may not come first.
      if (!units.empty() && (isIn(c, kUnspaced) || isIn(before, kUnspaced)) && !unit.space && kNotFirst.find(c) == kNotFirst.npos &&
          kNotLast.find(before) == kNotLast.npos)
        units.back().mayEnd = true;
      units.push_back(unit);
    }
    before = c;
  }
  // In a second pass, as a unit's symbol is final only when its last letter has joined. Kerning is
  // left out where size or level changes, and in runs to the left, where the next unit doesn't
  // stand on the right.
  for (size_t i = 0; i < units.size(); ++i) {
    Unit& unit = units[i];
    if (unit.newline) continue;
    unit.advance = symbol(unit.symbol).advance;
    const Unit* next = i + 1 < units.size() && !units[i + 1].newline ? &units[i + 1] : nullptr;
    if (next && next->look.size == unit.look.size && next->level == unit.level && unit.level % 2 == 0)
      unit.advance += kerning(unit.symbol, next->symbol);
  }
  return units;
}

// --- lines -------------------------------------------------------------------------------------------------------------------------------
class Setter {
 public:
  Setter(const std::vector<Unit>& units, const TextStyle& style, float scale) : units(units), style(style), scale(scale) {}

  TextBlock run(size_t textLength) {
    size_t first = 0;
    // At least once, so that empty text also has a line, and with it a height. Each round passes
    // at least one unit or line break, so it comes to an end.
    do {
      size_t end = endOfLine(first);
      addLine(first, end, textLength);
      if (end < units.size() && units[end].newline) {
        first = end + 1;
        if (first == units.size()) addLine(first, first, textLength);  // the text ends with a line break
      } else {
        first = end;
      }
    } while (first < units.size());
    align();
    block.shrunk = scale;
    block.outline = style.outline * scale;
    block.outlineColor = style.outlineColor;
    return std::move(block);
  }

 private:
  // Where the next line begins, or its line break: after the last place that fits, or inside a word that is too long.
  size_t endOfLine(size_t first) const {
    float width = 0;
    size_t place = first;
    for (size_t i = first; i < units.size(); ++i) {
      const Unit& unit = units[i];
      if (unit.newline) return i;
      width += unit.advance * unit.look.size * scale;
      // Spaces may stick out beyond the edge, and the first unit is taken however wide it is. With
      // a wrap of 100 and "ab cd" at 30 a letter, the space ends at 90 and makes 3 the place; c
      // would reach 120, so the next line begins at 3.
      if (style.wrap > 0 && width > style.wrap + 0.01f && !unit.space && i > first) return place > first ? place : i;
      if (unit.mayEnd) place = i + 1;
    }
    return units.size();
  }

  // The units of a line as they stand, from left to right.
  std::vector<int> orderOf(size_t first, size_t end) const {
    std::vector<int> order(end - first);
    std::iota(order.begin(), order.end(), int(first));
    if (std::none_of(units.begin() + first, units.begin() + end, [](const Unit& unit) { return unit.level > 0; })) return order;
    std::vector<FriBidiCharType> types;
    std::vector<FriBidiLevel> levels;
    for (size_t i = first; i < end; ++i) {
      // FriBidi moves white space at a line's end to the paragraph's own level, so it has to know
      // which units are spaces. It rearranges the indices in order together with the levels.
      types.push_back(units[i].space ? FRIBIDI_TYPE_WS : FRIBIDI_TYPE_ON);
      levels.push_back(units[i].level);
    }
    FriBidiParType base = units[first].base ? FRIBIDI_PAR_RTL : FRIBIDI_PAR_LTR;
    if (!fribidi_reorder_line(0, types.data(), int(types.size()), 0, base, levels.data(), nullptr, order.data())) throw std::bad_alloc();
    return order;
  }

  void addLine(size_t first, size_t end, size_t textLength) {
    TextBlock::Line line;
    line.first = int(block.glyphs.size());
    line.from = first < units.size() ? units[first].from : int(textLength);
    line.to = end > first ? units[end - 1].to : line.from;
    // An empty line is as high as the style's own size; any other goes by its tallest unit.
    float tallest = first < end ? 0 : style.size, x = 0;
    size_t last = end;  // spaces at the end don't count: they stick out, on the left where that is the end
    while (last > first && units[last - 1].space) --last;
    // In a paragraph that runs left, the spaces at the end come first from the left. Starting at
    // minus their width, say -20 for two of 10, puts the first visible unit at 0.
    for (size_t i = last; i < end && units[first].base; ++i) x -= units[i].advance * units[i].look.size * scale;
    for (int i : orderOf(first, end)) {
      const Unit& unit = units[i];
      float size = unit.look.size * scale, advance = unit.advance * size;
      block.glyphs.push_back({{x, 0}, size, advance, unit.look.color, unit.symbol, unit.from, unit.to, unit.level % 2 != 0});
      x += advance;
      if (i < int(last)) line.width = x;
      tallest = std::max(tallest, unit.look.size);
    }
    tallest *= scale;
    float height = tallest * fontHeight();
    line.count = int(end - first);
    // y grows upwards, so lines further down have lower baselines. The height below leaves out the
    // spacing after the last line: two lines of 20 with a spacing of 1.5 take 30 + 20 = 50.
    line.baseline = -(bottom + tallest * fontAscent());
    block.size.y = bottom + height;
    bottom += height * style.lineSpacing;
    block.lines.push_back(line);
  }

  void align() {
    for (const TextBlock::Line& line : block.lines) block.size.x = std::max(block.size.x, line.width);
    // Needs all lines, as the widest may exceed wrap. A line of 120 in a room of 200 moves by 40
    // when centred and by 80 when set right; then the block is as wide as the room, not as its
    // widest line.
    float room = std::max(block.size.x, style.wrap), share = style.align == Align::left ? 0 : style.align == Align::centre ? 0.5f : 1;
    if (share > 0) block.size.x = room;
    for (TextBlock::Line& line : block.lines) {
      line.left = (room - line.width) * share;
      for (int i = line.first; i < line.first + line.count; ++i) block.glyphs[i].at += vec2(line.left, line.baseline);
    }
  }

  const std::vector<Unit>& units;
  const TextStyle& style;
  float scale;
  float bottom = 0;
  TextBlock block;
};

bool fits(const TextBlock& block, const TextStyle& style) {
  float widest = 0;
  // Not block.size.x, which can be the whole wrap width when the text isn't aligned left.
  for (const TextBlock::Line& line : block.lines) widest = std::max(widest, line.width);
  return (style.fit.x <= 0 || widest <= style.fit.x + 0.01f) && (style.fit.y <= 0 || block.size.y <= style.fit.y + 0.01f);
}
}  // namespace

TextBlock layoutText(std::string_view utf8, const TextStyle& style) {
  std::vector<Unit> units = unitsOf(charactersOf(utf8, style));
  TextBlock block = Setter(units, style, 1).run(utf8.size());
  if (fits(block, style)) return block;
  float fitting = 0.05f, tooLarge = 1;
  // Eight halvings narrow 0.05 to 1 down to steps of about 0.004. Each try breaks the lines anew,
  // since smaller letters fit more into the same wrap. fitting is a scale that was tried and
  // fitted, or else still 0.05, which is used even if the text is too large at it.
  for (int i = 0; i < 8; ++i) {
    float middle = (fitting + tooLarge) / 2;
    (fits(Setter(units, style, middle).run(utf8.size()), style) ? fitting : tooLarge) = middle;
  }
  return Setter(units, style, fitting).run(utf8.size());
}

std::string keptApart(std::string part) {
  bool runs = false;
  for (size_t at = 0; at < part.size();) runs |= runsLeft(readLetter(part, at));
  // U+2068 and U+2069 isolate the part, so its direction doesn't reorder the text around it. Both
  // are in kSilent, so they show nothing, but they add three bytes each to the positions.
  return runs ? "\u2068" + part + "\u2069" : part;
}
